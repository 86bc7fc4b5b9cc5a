#include "app/sim/Offers.h"

#include <cmath>

#include "core/ServiceLocator.h"
#include "engine/App.h"
#include "features/hotel_offers/TransportController.h"
#include "hotel/Hotel.h"
#include "hotel/hud/NotificationWithTimer.h"
#include "ui/UIController.h"

namespace sim {

using namespace engine;

namespace {

/// For so many seconds of each stretch of time: now and then, and without a memory.
bool IsIn(double seconds, double stretch) { return std::fmod(App::Get().time.now, stretch) < seconds; }

template <class Offer>
void AddZonesOf(const game::Hotel& hotel, std::vector<Chore>& chores) {
  for (Offer* found : hotel.GetNode().GetAllBelow<Offer>()) {
    const auto stands = [offer = Ref(*found)] { return offer && offer->zone && offer->zone->GetNode().IsActive(); };
    if (stands()) chores.push_back({found->zone->GetNode().Position(), stands});
  }
}

}  // namespace

void AddOffers(const game::Hotel& hotel, std::vector<Chore>& chores) {
  if (!IsIn(60, 300)) return;
  AddZonesOf<game::hotel_offers::TransportOfferPoint>(hotel, chores);
}

std::optional<vec2> FindOfferButton() {
  if (!IsIn(1, 60)) return std::nullopt;  // one press: what is running stays on the HUD
  const auto* offer = game::The<game::UIController>().GetNode().GetBelow<game::NotificationWithTimer>();
  return offer ? std::optional(PixelOf(offer->GetNode())) : std::nullopt;
}

}  // namespace sim
