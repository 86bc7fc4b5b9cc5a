/*
 * Gives the bot two ways to take up offers: zones in the hotel turn into chores to walk to, and
 * timed notifications on the HUD turn into a pixel to press. `IsNowAndThen` gates both before
 * anything is searched, so most calls cost little.
 */
#include "app/sim/Offers.h"

#include <typeinfo>

#include "app/sim/InHotel.h"
#include "core/ServiceLocator.h"
#include "engine/App.h"
#include "hotel/Hotel.h"
#include "hotel/hud/NotificationWithTimer.h"
#include "hotel/upgrades/ActivateZone.h"
#include "ui/UIController.h"

namespace sim {

using namespace engine;

void AddOffers(const game::Hotel& hotel, std::vector<Chore>& chores) {
  if (!IsNowAndThen(40, 300)) return;
  for (const auto& zone : All<game::ActivateZone>(hotel)) {
    const game::ActivateZone& found = *zone;
    if (typeid(found) != typeid(game::ActivateZone)) continue;  // derived zones have other purposes
    // Captures `zone` by value, since the chore outlives this loop, and checks it before its node
    // is touched.
    const auto stands = [zone] { return zone && zone->GetNode().IsActive(); };
    chores.push_back({found.GetNode().Position(), stands});
  }
}

std::optional<vec2> FindOfferButton() {
  if (!IsNowAndThen(0.5, 60)) return std::nullopt;  // one press a minute, or the bot would do nothing but open offers
  const auto shown = game::The<game::UIController>().GetNode().GetAllBelow<game::NotificationWithTimer>();
  if (shown.empty()) return std::nullopt;
  return PixelOf(shown[App::Get().effectsRandom.Range(0, static_cast<int>(shown.size()))]->GetNode());
}

}  // namespace sim
