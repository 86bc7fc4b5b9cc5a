#pragma once

#include <string>

#include "economy/CurrencyData.h"
#include "economy/RewardBase.h"
#include "engine/base/OrderedMap.h"

/// What an event pays: {"Gem": 5, "PlayerSkinElf": 1}.
namespace game::live_events {

using Prizes = engine::OrderedMap<std::string, float>;
using RewardList = engine::OrderedMap<std::string, std::shared_ptr<RewardBase>>;

/// With the worth of a costume in place of one that the player has. To be settled before it is shown.
Prizes WithoutOwned(const Prizes& prizes);
/// Grants all of it at once. Gives what was granted, to be presented.
RewardList Grant(const Prizes& prizes, const std::string& place);
/// One that a popup can show; none for a name that nobody knows.
std::shared_ptr<RewardBase> ToReward(const std::string& name, float count);

}  // namespace game::live_events
