#pragma once

#include <string_view>

#include "economy/ReportTraits.h"
#include "economy/UpgradeEventType.h"

namespace game::grand_opening {

class CascadingAwardsService;
struct RewardItem;

/// What the publisher hears of the grand opening.
namespace reports {

/// For the description of the player in all reports; none while there is no such event.
std::optional<ReportTraits::Opening> Describe();

void Started(const CascadingAwardsService& event);
void Opened(const CascadingAwardsService& event);  // its popup, by the player
void Ended(const CascadingAwardsService& event);
void StageOpened(const CascadingAwardsService& event, const RewardItem& item);
void TokensAdded(const CascadingAwardsService& event, UpgradeEventType kind, int level, int count);
void StageSkipped(const CascadingAwardsService& event);
void TrackBought(const CascadingAwardsService& event);
void Taken(const CascadingAwardsService& event, const RewardItem& item, bool isAtEnd);

}  // namespace reports
}  // namespace game::grand_opening
