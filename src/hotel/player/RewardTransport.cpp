/*
 * Shows and pays out a reward that lends a vehicle for `Count` seconds. Text and icon are looked
 * up on request, and claiming passes kind and time on to `PlayerTransportController`, which does
 * the actual lending.
 */
#include "hotel/player/RewardTransport.h"

#include "core/NumberFormat.h"
#include "core/ServiceLocator.h"
#include "economy/balance/IngameOfferData.h"
#include "hotel/player/PlayerTransportController.h"
#include "ui/LocalizedText.h"

namespace game {

std::string RewardTransport::GetCountWithFormat(bool isMinutes, float count) const {
  // -1 asks for the reward's own time. With `isMinutes`, 90 seconds become 90 / 60 = 1.5 before
  // formatting; 0 gets a text without a number.
  const float seconds = count == -1 ? Count : count;
  if (seconds == 0) return LocalizedText::GetLocalizedText("ui_reward_window_transport"_text);
  if (!isMinutes) return ToShortDecimal(seconds) + LocalizedText::GetLocalizedText("halloween_popup_time_seconds"_text);
  return ToShortDecimal(seconds / 60) + LocalizedText::GetLocalizedText("halloween_popup_time_min"_text);
}

void RewardTransport::ClaimReward(Wallet&, PlayerTransportController* transport, PlayerSkinController*,
                                  const std::string&) {
  // Without a controller, or for None, the claim has no effect.
  if (transport && TransportType != game::TransportType::None) {
    transport->OverrideTransport(TransportType, Count, true);
  }
}

bool RewardTransport::HasSameType(const RewardBase& other) const {
  const auto* vehicle = dynamic_cast<const RewardTransport*>(&other);
  // None matches nothing, not even another None.
  return vehicle && TransportType != game::TransportType::None && vehicle->TransportType == TransportType;
}

engine::SpriteRef RewardTransport::GetRewardSprite(CurrencyPlacementType) const {
  const auto* info = The<IngameOfferData>().FindTransport(TransportType);
  return info ? info->icon : engine::SpriteRef();
}

std::string RewardTransport::GetRewardDescription() const {
  return LocalizedText::GetLocalizedText("shop_popup_vehicle"_text);
}

}  // namespace game
