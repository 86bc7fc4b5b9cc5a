#pragma once

#include <string_view>

#include "economy/ReportTraits.h"
#include "economy/Rewards.h"
#include "economy/UpgradeEventType.h"

namespace game::grand_opening {

class CascadingAwardsService;
struct RewardItem;

/// Reports to the publisher about the grand opening.
namespace reports {

/// The event's part in the description of the player that all reports carry; none while the event is switched off.
std::optional<ReportTraits::Opening> Describe();

void Started(const CascadingAwardsService& event);
void Opened(const CascadingAwardsService& event);  // the player has opened the event's popup
void Ended(const CascadingAwardsService& event);
void StageOpened(const CascadingAwardsService& event, const RewardItem& item);
void TokensAdded(const CascadingAwardsService& event, UpgradeEventType kind, int level, int count);
void StageSkipped(const CascadingAwardsService& event);
void TrackBought(const CascadingAwardsService& event);
void Taken(const CascadingAwardsService& event, const RewardItem& item, const game::Rewards& paid, bool isAtEnd);

}  // namespace reports
}  // namespace game::grand_opening
