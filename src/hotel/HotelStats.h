#pragma once

#include <functional>

#include "core/HotelId.h"
#include "economy/Cost.h"
#include "engine/scene/Node.h"
#include "engine/task/Task.h"
#include "ui/PopupBase.h"

/// What the worlds above the hotels ask about one of them.
namespace game {

/// Shows how a hotel is doing, and lets the player collect what it has earned. What next?
struct HotelStats {
  enum class Answer { None, Travel, Prestige };

  HotelId hotel = HotelId::None;
  std::function<void()> onDataUpdated;  // its figures have changed
};

/// Shall the hotel start anew, grander than before?
struct PrestigeOffer {
  struct Answer {
    bool isAccepted = false;
    engine::Ref<PopupBase> popup;  // stays until the icons have landed
    engine::Ref<engine::Node> moneyRoot, tokensRoot;
  };

  HotelId hotel = HotelId::None;
  Price money, tokens;
};

/// A hotel has begun anew.
struct UpHotelPrestigeEvent {
  HotelId hotel = HotelId::None;
};

/// A hotel can start anew, and the player may know. He sees the button also when he has never been taught: nobody waits
/// for a lesson that doesn't come.
bool IsPrestigeOffered(HotelId hotel);

/// Offers a hotel its next prestige, and raises and rewards it when the player wants that. Whether it may is asked
/// again then. True: the hotel is to be opened anew.
engine::Task<bool> OfferPrestige(HotelId hotel);

}  // namespace game
