/*
 * Sets up a hotel's scene step by step and takes it down again. `Initialize` loads the bills and
 * the player, gathers the upgraders, starts the services, settles the stars, applies the look and
 * saves, and only then reports the hotel as initialized. Later steps read what earlier ones left
 * in `UpgradableObjects`, `Rooms` and `playerCharacter`, so their order matters. `_session` tells
 * whether there is something to release: it is set first in `Initialize` and cleared last in
 * `Release`.
 */
#include "hotel/HotelRoot.h"

#include <algorithm>
#include <stdexcept>

#include "core/GameEventSystem.h"
#include "core/ServiceLocator.h"
#include "economy/Wallet.h"
#include "economy/balance/RoomUpgradeData.h"
#include "economy/progress/CostsAndRewards.h"
#include "economy/progress/GameData.h"
#include "economy/progress/HotelData.h"
#include "economy/progress/StoredMoney.h"
#include "engine/App.h"
#include "engine/base/Log.h"
#include "engine/nav/Navigation.h"
#include "hotel/EventHotelUnlockHandler.h"
#include "hotel/GameSession.h"
#include "hotel/guests/CustomersController.h"
#include "hotel/guests/GuestWishesController.h"
#include "hotel/guests/Reception.h"
#include "hotel/guests/VipCustomerController.h"
#include "hotel/hud/TargetPointer.h"
#include "hotel/money/Bills.h"
#include "hotel/player/CameraController.h"
#include "hotel/player/PlayerCharacter.h"
#include "hotel/player/PlayerService.h"
#include "hotel/rooms/BarController.h"
#include "hotel/rooms/Customizator.h"
#include "hotel/rooms/Elevator.h"
#include "hotel/rooms/Hallway.h"
#include "hotel/rooms/Parking.h"
#include "hotel/rooms/Restaurant.h"
#include "hotel/rooms/RestingRoomController.h"
#include "hotel/rooms/StorageRoom.h"
#include "hotel/staff/CleaningManager.h"
#include "hotel/staff/SupplyManager.h"
#include "hotel/upgrades/ResourcesPriceDiscountHandler.h"
#include "hotel/upgrades/RoomUpgrader.h"
#include "hotel/upgrades/UpgradeEvents.h"
#include "hotel/upgrades/UpgradeHotelEvent.h"
#include "hotel/upgrades/UpgradeUnlockVisualHandler.h"
#include "hotel/upgrades/Upgraders.h"

namespace game {

namespace {

/// How many of an object's first levels the designers give away; those earn no stars. A level that is merely free at
/// the current prestige doesn't count.
int CountGifts(const std::string& objectId) {
  // The remote entry wins when there is one. Otherwise the zero costs of the unlock price are
  // counted, so costs of 0, 0 and 50 give 2. An object with neither entry has no gifts.
  if (const ObjectInfo* object = The<RemoteData>().FindObject(objectId)) return object->gifts;
  const auto price = GetRoomUnlockDataRemote(objectId);
  return price ? static_cast<int>(std::ranges::count_if(price->costs, &game::Cost::IsZero)) : 0;
}

}  // namespace

// The bills exist from construction on, so `Release` can close them without a test even if the
// setup never got as far as loading them.
HotelRoot::HotelRoot() { bills = std::make_shared<Bills>(); }

// Leaves out what the constructor and the setup fill in themselves, such as `bills`, `Rooms`,
// `playerCharacter`, `customizator` and `UpgradableObjects`.
void HotelRoot::Describe(engine::Fields<HotelRoot>& fields) {
  fields.Add<&HotelRoot::id>("id")
      .Add<&HotelRoot::spawnPlayerPosition>("spawnPlayerPosition")
      .Add<&HotelRoot::reseption>("reseption")
      .Add<&HotelRoot::storages>("storages")
      .Add<&HotelRoot::parking>("parking")
      .Add<&HotelRoot::bar>("bar")
      .Add<&HotelRoot::restaurant>("restaurant")
      .Add<&HotelRoot::pool>("pool")
      .Add<&HotelRoot::firezone>("firezone")
      .Add<&HotelRoot::elevator>("elevator")
      .Add<&HotelRoot::customizerAssetRef>("customizerAssetRef")
      .Add<&HotelRoot::customersController>("customersController")
      .Add<&HotelRoot::wishesController>("wishesController")
      .Add<&HotelRoot::vipController>("vipController")
      .Add<&HotelRoot::eventHotelUnlockHandler>("eventHotelUnlockHandler")
      .Add<&HotelRoot::mainEntrance>("mainEntrance")
      .Add<&HotelRoot::tutorialEntrance>("tutorialEntrance")
      .Add<&HotelRoot::cleanerManager>("cleanerManager")
      .Add<&HotelRoot::supplyManager>("supplyManager")
      .Add<&HotelRoot::worldCamera>("worldCamera")
      .Add<&HotelRoot::roomUpgradeCamera>("roomUpgradeCamera")
      .Add<&HotelRoot::visualUnlockHandler>("visualUnlockHandler");
}

// --- Start ---

engine::Task<> HotelRoot::Initialize(GameSession& session, PlayerService& playerService) {
  // Set before the first wait. If the hotel is disabled while it still loads, `OnDisabled` then
  // releases what exists so far, which is why `Release` tests `Rooms` and the optional parts for
  // null.
  _session = session;
  _playerService = playerService;
  GameData& game = The<GameData>();
  game.UnlockHotel(id);
  GetNode().Add<TargetPointer>();
  co_await bills->Load(GetNode(), id);
  playerCharacter = co_await playerService.CreatePlayer(GetNode(), spawnPlayerPosition->Position(), _session);
  // Has to precede `InitializeServices`, which ends by calculating target rooms from the collected
  // upgraders.
  CollectUpgraders();
  // The scene must contain a camera controller, as the result is used without a test. The player
  // must exist by now too, because the camera is given his node.
  cameraController = GetScene().Find<CameraController>(true);
  cameraController->Initialize(playerCharacter->GetNode());
  InitializeServices(session);
  for (const auto& upgrader : UpgradableObjects) upgrader->CheckCanAutoUpgrade();
  Rooms->FillApartments();
  if (visualUnlockHandler) visualUnlockHandler->Initialize(session);
  // Awaited, unlike the rebuild below: the limits are checked and purchases are listened to only
  // after it has ended.
  co_await engine::App::Get().navigation.Rebuild();
  for (const auto& upgrader : UpgradableObjects) upgrader->CheckUpgradeLimited();
  The<GameEventSystem>().Listener.Add(this, &HotelRoot::Events_Listener);
  engine::App::Get().navigation.Rebuild().Detach();  // not awaited; characters on their way then get new paths
  // May raise the hotel's level, so it comes before `ApplyDesign`, which picks the look by that
  // level.
  SettleStars();
  ApplyDesign();
  GetNode().Add<ResourcesPriceDiscountHandler>().Initialize(id, UpgradableObjects);
  game.Dirty();
  game.Save();
  // Set before the event is raised, so that a listener that asks `IsInitialized` gets true.
  isInitialized = true;
  OnInitialized.Raise();
}

// An upgrader needs a `BaseObject` on its own node, which supplies the id. One without it is
// logged and left out; a repeated id ends the whole setup with an exception, since upgraders are
// looked up by id.
void HotelRoot::CollectUpgraders() {
  for (BaseUpgrader* upgrader : GetNode().GetAllBelow<BaseUpgrader>()) {
    const auto* object = upgrader->GetNode().Get<BaseObject>();
    if (!object) {
      engine::LogError("The upgrader on '{}' belongs to no object", upgrader->GetNode().Path());
      continue;
    }
    // Tested before the upgrader joins the list, or it would find itself.
    if (FindUpgrader(*this, object->id)) throw std::runtime_error("two objects of the hotel are called " + object->id);
    UpgradableObjects.emplace_back(upgrader);
    if (NeedHotelReset) upgrader->ResetProgress();
  }
  // Clears the request while reading it, so one request resets the hotel once. The upgraders were
  // reset in the loop above; the objects and their stored money follow here.
  if (!std::exchange(NeedHotelReset, false)) return;
  for (BaseObject* object : GetNode().GetAllBelow<BaseObject>()) object->ResetProgress();
  for (const BaseObject* object : GetNode().GetAllBelow<BaseObject>(true)) {
    SetStoredMoney(object->id, engine::ToName(id), 0);  // also what was earned after the player chose to restart
  }
}

// Parts that the scene leaves unset are skipped, but entries of `storages` are used without a test
// and must be set. `Rooms` is made for each hotel, even from an empty list.
void HotelRoot::InitializeServices(GameSession& session) {
  if (cleanerManager) cleanerManager->Initialize(session);
  std::vector<engine::Ref<Room>> rooms;
  for (Room* room : GetNode().GetAllBelow<Room>(true)) rooms.emplace_back(room);
  Rooms = std::make_shared<game::Rooms>(std::move(rooms));
  // The lambda asks the helper only when it is called, so it can be handed over before
  // `CalculateRooms` fills the helper at the end of this method.
  Rooms->Initialize(session,
                    [this](const std::string& item) { return _targetRoomSearchHelper.GetSourceRoomForItem(item); });
  if (customersController) customersController->Initialize(session);
  for (const auto& storage : storages) storage->Initialize(session);
  if (supplyManager) supplyManager->Initialize(session);
  if (reseption) reseption->Initialize(session);
  if (parking) parking->Initialize(session);
  if (bar) bar->Initialize(session);
  if (restaurant) restaurant->Initialize(session);
  for (const auto& room : {pool, firezone}) {
    if (room) room->Initialize(session);
  }
  if (wishesController) wishesController->Initialize(session);
  if (vipController) vipController->Initialize(session);
  if (elevator) elevator->Initialize(session);
  if (eventHotelUnlockHandler) eventHotelUnlockHandler->Initialize(session);
  _targetRoomSearchHelper.CalculateRooms(UpgradableObjects);
}

// Without a customizer asset the house keeps the look of its scene, and `customizator` stays null.
void HotelRoot::ApplyDesign() {
  if (!customizerAssetRef.IsSet()) return;
  engine::Assets& assets = engine::App::Get().assets;
  customizator = assets.Clone(*assets.ReadPrefab(customizerAssetRef.Key()), GetNode()).Need<Customizator>();
  customizator->Initialize(GetNode());
  customizator->ApplyCustomizationByLevel(The<GameData>().GetHotelLevel(id, false));
}

// --- Stars ---

int HotelRoot::StarsOfUpgrades() const {
  // Recounts from nothing what the hotel's progress is worth: a base for its prestige plus the
  // stars of each level bought. With 1 gift and an upgrader at level 3, levels 2 and 3 count, as
  // steps 0 and 1.
  const GameData& game = The<GameData>();
  int stars = game.GetStarsCountByPrestigeLevel(id, game.GetHotelPrestige(id));
  for (const auto& upgrader : UpgradableObjects) {
    const std::string objectId = upgrader->Id();
    if (objectId.empty()) continue;
    const int free = CountGifts(objectId);
    const RoomUnlockInfo* room = The<HotelData>().GetRoomUpgrades(objectId);
    for (int level = free + 1; level <= upgrader->Level(); ++level) {
      const int step = level - free - 1;
      // The designs are listed without the gifts, so `step` and not `level` is the index. Steps
      // past the end of the list count as ordinary upgrades.
      const bool isDesigned =
          upgrader->upgradeEventType == UpgradeEventType::Room && room && step < std::ssize(room->usedItemsSequence);
      const bool isPaid =
          isDesigned && The<RoomUpgradeData>().IsPaidDesign(id, level - 1, room->usedItemsSequence[step]);
      const UpgradeEventType kind = isPaid ? UpgradeEventType::RoomRw : upgrader->upgradeEventType;
      // A negative result counts as 0 and can't lower the sum.
      stars += std::max(GetStarsForItemUpgrade(kind, level), 0);
    }
  }
  return stars;
}

/// When a new balance gives more stars than before, earlier purchases get the difference.
void HotelRoot::SettleStars() {
  GameData& game = The<GameData>();
  // The count can rise here but not fall: a stored 40 stays when the recount gives 35, and becomes
  // 45 when it gives 45.
  The<HotelData>().startsCount = std::max(The<HotelData>().startsCount, StarsOfUpgrades());
  // A loop, because the new count may be enough for several levels at once. Each round pays the
  // reward before it raises the level, and the next round compares with the target that then
  // applies.
  while (!game.IsHotelFullyUpgraded(id) && The<HotelData>().startsCount >= game.GetTargetStarsCount(id, false)) {
    for (const Price& price : GetHotelLevelReachReward()) The<Wallet>().Accrue(price, {.place = "stars_popup"});
    game.UpdateHotelLevel(id, 1);
    _session->SetHotelLevelPending(false);  // may be left over from a run that ended before the popup came
    The<GameEventSystem>().Emit(UpgradeHotelEvent{std::string(engine::ToName(id)), game.GetHotelLevel(id, true)});
  }
}

void HotelRoot::Events_Listener(const IEvent& evt) {
  // Only the unforced purchase of an object's first level rebuilds the navigation; other upgrades
  // leave it as it is.
  const auto* bought = evt.As<ItemUpgradeEvent>();
  if (bought && !bought->force && bought->item->currentLevel == 1) engine::App::Get().navigation.Rebuild().Detach();
}

// --- End ---

void HotelRoot::OnDisabled() {
  if (_session) Release();
}

// Clears `_session` at the end, so a second `OnDisabled` does nothing.
void HotelRoot::Release() {
  if (visualUnlockHandler) visualUnlockHandler->Deinitialize();
  if (Rooms) Rooms->Deinitialize();
  if (customersController) customersController->Deinitialize();
  if (supplyManager) supplyManager->Deinitialize();
  for (const auto& upgrader : UpgradableObjects) {
    if (upgrader) upgrader->Deinitialize();
  }
  bills->Close();
  The<GameEventSystem>().Listener.Remove(this, &HotelRoot::Events_Listener);
  if (_playerService) _playerService->ReleasePlayer();
  _session = nullptr;
}

}  // namespace game
