#include "features/live_events/bar/PointZones.h"

#include <algorithm>

#include "core/LowerCase.h"
#include "economy/MoneySourceTarget.h"
#include "economy/ReactiveData.h"
#include "economy/progress/GameData.h"
#include "features/live_events/bar/TagPoints.h"
#include "hotel/GameSession.h"
#include "hotel/upgrades/BaseUpgrader.h"
#include "hotel/upgrades/UnlockZone.h"

namespace game::live_events {

namespace {

/// What was paid towards tags that aren't fully paid yet. Not in the event's record, since it changes in each frame of
/// a payment.
const Saved<Rewards> kHalfPaid{"EventZonesHalfPaid"};

}  // namespace

PointZones::PointZones() : EndGameZones(kHalfPaid) {}

void PointZones::OnCreated() {
  EndGameZones::OnCreated();
  _subscriptions.Add(The<ReactiveData>().ModularEventInProcess.SubscribeWithSkip({*this, [this](bool) { Refresh(); }}));
}

/// Only at the last prestige: before that, the hotel can still begin anew, with everything left to buy.
bool PointZones::AreOpen() const {
  const HotelId hotel = The<GameSession>().hotel;
  return Events().IsInProcess() && The<GameData>().IsHotelFullyUpgraded(hotel) &&
         The<GameData>().GetHotelPrestige(hotel) > 1;
}

/// Only where the tag's place stays free after the purchase: toilets and machines stand on theirs.
bool PointZones::IsFit(const BaseUpgrader& object) const {
  constexpr UpgradeEventType kinds[] = {UpgradeEventType::Zone, UpgradeEventType::Cleaner,
                                        UpgradeEventType::Restaurant};
  return object.IsFullyUpgraded() && std::ranges::count(kinds, object.upgradeEventType);
}

int PointZones::Price() const {
  const auto& costs = Events().Data().zoneCosts;
  if (costs.empty()) return 0;
  const auto row = std::ranges::find(costs, The<GameSession>().hotel, &EndGameZoneCost::hotel);
  const EndGameZoneCost& cost = row == costs.end() ? costs.at(0) : *row;
  return static_cast<int>(cost.zoneCost + cost.zoneCostStep * Events().Record().openedZones);
}

std::string PointZones::Name() const {
  return ToLower(engine::ToName(MoneySourceTarget::HuntEventEndGame)) + "_" +
         std::to_string(Events().Record().openedZones + 1);
}

const RoomUpgradeData::IconVisualInfo* PointZones::Icon() const { return &Events().Data().zoneTag; }

void PointZones::Label(UnlockZone& tag) const { tag.GetNode().GetBelow<TagPoints>(true)->SellPoints(); }

void PointZones::Opened(engine::vec3 place) {
  Events().Edit([](ModularEventsSaveData& record) { ++record.openedZones; });
  constexpr auto kKind = UpgradeEventType::ModularEventEndGame;
  The<ReactiveData>().AddEventPoints.Notify(
      {Events().Kind()->GetRewardForUpgradeByType(kKind), place, "ModularEventEndGame", kKind});
}

EventPart ZonesPart() {
  return {[](LiveEventRecord&, const EventKind&) {},
          [](LiveEventRecord&, Owed&) { EndGameZones::GiveBack(kHalfPaid); }};
}

}  // namespace game::live_events
