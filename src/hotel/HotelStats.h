#pragma once

#include <functional>

#include "core/HotelId.h"
#include "economy/Cost.h"
#include "engine/scene/Node.h"
#include "engine/task/Task.h"
#include "ui/PopupBase.h"

/// The popups about a single hotel that the worlds above the hotels, such as the map, can open.
namespace game {

/// Shows how a hotel is doing, and lets the player collect what it has earned. The answer is what he wants to do next.
struct HotelStats {
  enum class Answer { None, Travel, Prestige };

  HotelId hotel = HotelId::None;
  std::function<void()> onDataUpdated;  // called when the hotel's income has changed, or its money was collected
};

/// Asks the player whether a fully upgraded hotel shall start anew with its next prestige, which raises both its prices
/// and its income.
struct PrestigeOffer {
  struct Answer {
    bool isAccepted = false;
    engine::Ref<PopupBase> popup;  // stays open until the icons of the reward have landed
    engine::Ref<engine::Node> moneyRoot, tokensRoot;
  };

  HotelId hotel = HotelId::None;
  Price money, tokens;
};

/// A hotel has begun anew.
struct UpHotelPrestigeEvent {
  HotelId hotel = HotelId::None;
};

/// Whether the player can be offered the hotel's next prestige. He must have had the lesson about prestiges, unless
/// they are enabled remotely.
bool IsPrestigeOffered(HotelId hotel);

/// Offers the player the hotel's next prestige. If he accepts and the conditions still hold, raises the prestige and
/// pays the reward. True when the hotel has to be opened anew.
engine::Task<bool> OfferPrestige(HotelId hotel);

}  // namespace game
