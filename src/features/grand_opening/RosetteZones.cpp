/*
 * Runs the zones that sell rosettes once a hotel has nothing left to upgrade in its rooms. The
 * base class EndGameZones asks the overrides here whether zones may be open, where they fit, what
 * they cost and what they give. The saved count kPaidZones ties these answers together: each
 * purchase raises it, which changes the next price and name.
 */
#include "features/grand_opening/RosetteZones.h"

#include <algorithm>

#include "core/LowerCase.h"
#include "core/ServiceLocator.h"
#include "economy/progress/GameData.h"
#include "features/grand_opening/CascadingAwardsService.h"
#include "features/grand_opening/Rosettes.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/upgrades/BaseUpgrader.h"
#include "hotel/upgrades/UnlockZone.h"
#include "hotel/upgrades/Upgraders.h"

namespace game::grand_opening {

namespace {

constexpr int kLeastPrestige = 2;

const Saved<Rewards> kHalfPaid{"CascadingEndgameHalfPaid"};

}  // namespace

RosetteZones::RosetteZones() : EndGameZones(kHalfPaid) {}

void RosetteZones::OnCreated() {
  // The zones go when the last stage opens: nobody should pay for rosettes that open nothing.
  const auto follow = [this] {
    // Runs at each change of the event. Once the event takes no more income, money already put
    // into an unfinished zone is given back.
    Refresh();
    if (!Event().IsIncomeStatus()) GiveBack(kHalfPaid);
  };
  Event().OnChanged.Add({*this, follow});
  EndGameZones::OnCreated();
  // The first run comes after the base class has done its own set-up, and covers an event that
  // already takes no income when the hotel opens.
  follow();
}

bool RosetteZones::AreOpen() const {
  const GameSession& hotel = The<GameSession>();
  if (!Event().IsIncomeStatus() || The<GameData>().GetHotelPrestige(hotel.hotel) < kLeastPrestige) return false;
  // Empty entries and things other than rooms don't hold the zones back.
  return std::ranges::all_of(hotel.Hotel->UpgradableObjects, [](const auto& upgrader) {
    return !upgrader || !IsRoom(upgrader->upgradeEventType) || upgrader->IsFullyUpgraded();
  });
}

bool RosetteZones::IsFit(const BaseUpgrader& object) const { return IsRoom(object.upgradeEventType); }

int RosetteZones::Price() const {
  const auto* cost = Event().Config().zones.Find(The<GameSession>().hotel);
  // With a first price of 100 and a step of 50, the third zone costs 200. A hotel without an entry
  // in the config gets 0.
  return cost ? cost->first + cost->step * kPaidZones.Get() : 0;
}

std::string RosetteZones::Name() const {
  return ToLower(engine::ToName(MoneySourceTarget::CascadeEndGame)) + "_" + std::to_string(kPaidZones.Get() + 1);
}

const RoomUpgradeData::IconVisualInfo* RosetteZones::Icon() const {
  return The<RoomUpgradeData>().GetIconInfoByZoneType(FloorZoneType::CascadeEndGame);
}

void RosetteZones::Label(UnlockZone& tag) const {
  // Kind and level are the same as in the token count that Opened asks for, so the sign shows what
  // the purchase brings.
  tag.GetNode().GetBelow<RosetteSign>(true)->Show(UpgradeEventType::CascadingEndGame, 0);
}

void RosetteZones::Opened(engine::vec3 place) {
  // Raised first, so AddTokens gets the number of this very zone, 1 for the first.
  kPaidZones.Set(kPaidZones.Get() + 1);
  constexpr auto kKind = UpgradeEventType::CascadingEndGame;
  Event().AddTokens(kKind, kPaidZones.Get(), Event().Config().GetTokenCount(kKind, 0), place);
}

engine::Task<> AddRosetteZones(GameSession& hotel) {
  // Checked only as the hotel opens; an event switched on later gets its zones at the next
  // opening.
  if (Event().IsEnabled()) hotel.Hotel->GetNode().Add<RosetteZones>();
  co_return;
}

}  // namespace game::grand_opening
