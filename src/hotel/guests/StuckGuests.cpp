/*
 * Samples the guests once a second, lists those who have stood still for over 20 seconds without a
 * stay that explains it, and adds up the time of the others by stay.
 */
#include "hotel/guests/StuckGuests.h"

#include <fmt/core.h>

#include <algorithm>

#include "engine/App.h"
#include "hotel/Hotel.h"
#include "hotel/guests/Customer.h"
#include "hotel/guests/CustomersController.h"

namespace game {

namespace {

constexpr double kLongestStand = 20;  // seconds

}  // namespace

void StuckGuests::Look(const Hotel& hotel) {
  const double now = engine::App::Get().time.now;
  if (now < _nextLook) return;
  _nextLook = now + 1;
  // Built anew on each look, so guests who have gone are forgotten.
  std::map<std::uint64_t, Sight> sights;
  for (const auto& guest : hotel.customersController->Guests()) {
    if (!guest) continue;
    const engine::vec3 place = guest->GetNode().Position();
    const auto seen = _sights.find(guest->Id());
    const CustomerStay stay = guest->Stay();
    // Any movement or change of stay starts a new sight, with `since` set to now.
    const bool isStill = seen != _sights.end() && seen->second.place == place && seen->second.stay == stay;
    Sight& sight = sights[guest->Id()] = isStill ? seen->second : Sight{place, stay, now};
    if (stay != CustomerStay::None) {
      // One look counts as one second.
      ++_stays[stay][guest->Id()];
      double& longest = _longestStays[stay];
      longest = std::max(longest, now - sight.since);
      continue;
    }
    // The mark is carried over with the sight, so each standstill is listed once.
    if (sight.isReported || now - sight.since <= kLongestStand) continue;
    sight.isReported = true;
    _found.push_back(
        fmt::format("{} at {:.1f}, {:.1f} since {:.0f} s", guest->GetNode().Name(), place.x, place.z, sight.since));
  }
  _sights = std::move(sights);
}

}  // namespace game
