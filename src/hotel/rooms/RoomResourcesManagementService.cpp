/*
 * Compares what a hotel's stations supply with what its rooms need. Questions about any hotel are
 * answered from saved data and balance tables; for the open hotel the service also keeps a list of
 * its rooms, sets their supply state and sends the new balance over the event bus. Upgraded rooms
 * and changed stations start a new check. A room that regains its supplies can be held back as
 * lacking until the camera has shown it, and _scheduledRoomsUnlock names those rooms.
 */
#include "hotel/rooms/RoomResourcesManagementService.h"

#include <algorithm>

#include "core/Collections.h"
#include "core/GameEventSystem.h"
#include "core/ServiceLocator.h"
#include "economy/balance/BuilderConfig.h"
#include "economy/balance/RemoteData.h"
#include "economy/balance/RoomUpgradeData.h"
#include "economy/balance/TessomGameConfig.h"
#include "economy/progress/GameData.h"
#include "economy/progress/HotelData.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/HotelsController.h"
#include "hotel/rooms/Hallway.h"
#include "hotel/tutorial/TutorialService.h"
#include "hotel/upgrades/RoomUpgrader.h"
#include "hotel/upgrades/UpgradeEvents.h"
#include "hotel/upgrades/Upgraders.h"
#include "hotel/worlds/BuilderEvents.h"

namespace game {

namespace {

constexpr int kHighestLevelWithDesigns = 2;

bool AreStationsOn() { return Remote().IsBuilderOn == 1; }

}  // namespace

RoomResourcesManagementService::RoomResourcesManagementService(HotelsController& hotels) {
  // With the stations off nothing is subscribed, so _session and the room list stay empty and the
  // methods for the open hotel find nothing to do.
  if (!AreStationsOn()) return;
  hotels.OnHotelLoaded.Add(this, &RoomResourcesManagementService::HotelsController_OnHotelLoaded);
  hotels.OnHotelClosed.Add(this, &RoomResourcesManagementService::HotelsController_OnHotelClosed);
}

// --- Any hotel ---

SupplyAmounts RoomResourcesManagementService::GetRequiredResourcesForHotel(HotelId hotel) const {
  const auto saved = The<GameData>().FindHotel(hotel);
  const RemoteData* balance = The<HotelBalances>().Find(hotel);
  return AreStationsOn() && saved && balance ? SumRoomNeeds(*saved, *balance) : SupplyAmounts();
}

SupplyAmounts RoomResourcesManagementService::GetResourcesBalanceForHotel(HotelId hotel) const {
  const auto saved = The<GameData>().FindHotel(hotel);
  return saved ? GetSupplyBalance(*saved, GetRequiredResourcesForHotel(hotel)) : SupplyAmounts();
}

bool RoomResourcesManagementService::IsResourcesSufficientForBuild(HotelId hotel, SupplyType type, int value) const {
  const auto saved = The<GameData>().FindHotel(hotel);
  const SupplyAmounts supply = saved ? GetAvailableSupply(*saved) : SupplyAmounts();
  const int* available = supply.Find(type);
  // A type missing from the supplies can only meet a demand of zero.
  if (!available) return value == 0;
  const SupplyAmounts needs = GetRequiredResourcesForHotel(hotel);
  const int* need = needs.Find(type);
  // What the rooms already use counts first: with 10 available and 7 needed, 3 more fit, but 4
  // don't.
  return *available >= value + (need ? *need : 0);
}

bool RoomResourcesManagementService::IsGift(const SupplyStationConfig& station) const {
  if (The<TutorialService>().WasTutorialCompleted(TutorialStateNew::BuilderTutorial)) return false;
  const SupplyAmounts balance = GetResourcesBalanceForHotel(station.hotelId);
  const int* left = balance.Find(station.type);
  // Only a real shortage counts; a balance of exactly 0 makes no gift.
  return left && *left < 0;
}

// --- The open hotel ---

SupplyAmounts RoomResourcesManagementService::GetNextUpgradeRequirements(const std::string& itemId, bool isVip) const {
  const auto room = std::ranges::find_if(_hotelRooms, [&](const auto& each) { return each && each->Id() == itemId; });
  if (!AreStationsOn() || room == _hotelRooms.end() || (*room)->Level() > kHighestLevelWithDesigns) return {};
  const int level = (*room)->Level();
  const auto* row = The<RemoteData>().FindResources(The<HotelData>().prestigeLevel, itemId, level);
  SupplyAmounts needs;
  if (!row) return needs;
  // The condition is (level > 0 && isVip), so the first purchase takes the plain list even for a
  // vip design. Entries of the same type add up.
  for (const ResourceAmount& need : level > 0 && isVip ? row->infosVip : row->infos) needs[need.type] += need.amount;
  return needs;
}

RoomResourcesManagementService::RoomsCount RoomResourcesManagementService::GetCurrentHotelRoomsCountByStatus() const {
  RoomsCount count;
  for (const auto& room : _hotelRooms) {
    if (!room || !room->IsUnlocked()) continue;
    ++count.unlocked;
    if (!room->SufficientResources) ++count.insufficient;
  }
  return count;
}

float RoomResourcesManagementService::DecreaseCoeff() const {
  return The<RemoteData>().resourcesDecreaseRoomIncomeCoeff;
}

void RoomResourcesManagementService::CheckCurrentHotelRoomsState(bool immediate) {
  if (!_session) return;
  // Worked out from the saved hotel, so a change has an effect here only after it has been stored.
  const RoomsBySupply rooms = SortRoomsBySupply(The<HotelData>(), The<RemoteData>());
  for (const auto& room : _hotelRooms) {
    if (!room || !room->IsUnlocked()) continue;
    const auto lack = std::ranges::find(rooms.insufficient, room->Id());
    if (lack != rooms.insufficient.end()) {
      // The two lists run in parallel: the position of the room's id in one finds its missing
      // types in the other.
      const auto& lacking = rooms.lacking[lack - rooms.insufficient.begin()];
      // A room that is supplied but still scheduled falls through both branches and keeps looking
      // undersupplied until its turn comes. A coefficient of 1 restores the full income.
      room->SetResourcesSufficiencyState(false, lacking, DecreaseCoeff(), immediate);
    } else if (!Contains(_scheduledRoomsUnlock, room->Id())) {
      room->SetResourcesSufficiencyState(true, {}, 1, immediate);
    }
  }
}

void RoomResourcesManagementService::UpdateValues() {
  if (!_session) return;
  CheckCurrentHotelRoomsState();
  The<GameEventSystem>().Emit(
      OnResourcesBalanceUpdated{_session->hotel, GetResourcesBalanceForHotel(_session->hotel), nullptr, false});
}

void RoomResourcesManagementService::OnRedirectToBuilder(SupplyType type) const {
  if (_session) The<GameEventSystem>().Emit(BuilderVisit{_session->hotel, {type}});
}

void RoomResourcesManagementService::HotelsController_OnHotelLoaded(GameSession& session) {
  _session = session;
  _hotelRooms.clear();
  for (const auto& upgrader : session.Hotel->UpgradableObjects) {
    auto* room = dynamic_cast<RoomUpgrader*>(upgrader.Get());
    if (room && IsRoom(room->upgradeEventType)) _hotelRooms.emplace_back(room);
  }
  // Groups the rooms by hallway id; the stable sort keeps the order of UpgradableObjects within a
  // hallway.
  std::ranges::stable_sort(
      _hotelRooms, {}, [](const auto& room) { return room->ApartmentZone ? room->ApartmentZone->id : std::string(); });
  CheckCurrentHotelRoomsState(true);
  The<GameEventSystem>().Listener.Add(this, &RoomResourcesManagementService::Events_Listener);
  // Raised last, when the room list and the supply states are ready for listeners to read.
  OnInitedWithSession.Raise();
}

void RoomResourcesManagementService::HotelsController_OnHotelClosed(GameSession&) {
  if (_session) The<GameEventSystem>().Listener.Remove(this, &RoomResourcesManagementService::Events_Listener);
  // A callback from ShowReturn may still come after this; with no session its check returns at
  // once.
  _session = nullptr;
  _hotelRooms.clear();
  _scheduledRoomsUnlock.clear();  // the camera can't visit them any more
}

void RoomResourcesManagementService::Events_Listener(const IEvent& evt) {
  if (const auto* upgrade = evt.As<ItemUpgradeEvent>()) RoomUpgraded(*upgrade);
  if (const auto* change = evt.As<BuilderSupplyUpdateEvent>()) StationChanged(*change);
}

void RoomResourcesManagementService::RoomUpgraded(const ItemUpgradeEvent& upgrade) {
  const auto isIt = [&](const auto& room) { return room.Get() == upgrade.item.Get(); };
  // Upgrades of things other than this hotel's rooms don't change the needs and are ignored.
  if (!upgrade.item || std::ranges::none_of(_hotelRooms, isIt)) return;
  CheckCurrentHotelRoomsState();
  std::shared_ptr<MoneyFlightInfo> flight;
  // A forced upgrade gets no flight, so the counters jump to their new values.
  if (!upgrade.force) {
    flight = std::make_shared<MoneyFlightInfo>();
    flight->flightStartPoint = upgrade.item->GetNode();
    flight->useCurrentWindow = true;
  }
  The<GameEventSystem>().Emit(
      OnResourcesBalanceUpdated{_session->hotel, GetResourcesBalanceForHotel(_session->hotel), flight, true});
}

/// The camera visits a few of the rooms that get enough now, and shows how their supplies come back; in the others they
/// are back at once.
void RoomResourcesManagementService::StationChanged(const BuilderSupplyUpdateEvent& change) {
  // Taken before the check, which replaces the state and the missing types of the rooms.
  // ShowReturn needs the old types.
  std::vector<std::pair<engine::Ref<RoomUpgrader>, std::vector<SupplyType>>> lacked;
  for (const auto& room : _hotelRooms) {
    if (room && room->IsUnlocked() && !room->SufficientResources) lacked.emplace_back(room, room->NeededRes);
  }
  CheckCurrentHotelRoomsState();
  for (const auto& [room, types] : lacked) {
    // Rooms still waiting from earlier changes count too: with a limit of 3 and 2 waiting, one
    // more is shown. The rest keep the supplies that the check has just given them.
    if (std::ssize(_scheduledRoomsUnlock) >= The<RoomUpgradeData>().maxRoomsToShowResourcesUnlock) break;
    // A room already waiting is still marked as lacking, so it isn't scheduled a second time.
    if (room->SufficientResources) ShowReturn(*room, types);
  }
  const bool isInUse = change.state == SupplyStationState::None || change.state == SupplyStationState::MaxLevel;
  if (!isInUse) return;
  // No icons fly to the counters: the station stands in another world.
  The<GameEventSystem>().Emit(
      OnResourcesBalanceUpdated{change.hotel, GetResourcesBalanceForHotel(change.hotel), nullptr, false});
}

void RoomResourcesManagementService::ShowReturn(RoomUpgrader& room, const std::vector<SupplyType>& lacked) {
  // The check has just marked the room as supplied; this puts the old lack back at once, so that
  // the camera has something to show.
  room.SetResourcesSufficiencyState(false, lacked, DecreaseCoeff(), true);
  _scheduledRoomsUnlock.push_back(room.Id());
  // Keeps a copy of the id and not the room, which may no longer exist when the camera arrives.
  const auto show = [this, id = room.Id()] {
    // Has to go first, or the check would skip the room as still scheduled.
    std::erase(_scheduledRoomsUnlock, id);
    CheckCurrentHotelRoomsState();  // the room may lack something again
  };
  The<GameEventSystem>().Emit(ShowUpgradeEvent{room.GetNode(), 0, 0.5f, show});
}

}  // namespace game
