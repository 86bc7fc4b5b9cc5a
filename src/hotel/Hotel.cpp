/*
 * Runs one hotel from loading to closing. `Initialize` loads the bills, creates the player's
 * character, gathers the upgraders, starts the parts of the hotel and then settles stars and
 * design; later steps use what earlier ones made, so their order matters. The collected upgraders
 * serve the rest: stars, prices and lookups are worked out from that list. Payments become bills
 * that fly to a stack or drop on the floor, or go straight to the wallet when the currency has no
 * bill here. `Release` lets go of it all once, when the component is disabled.
 */
#include "hotel/Hotel.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "core/GameEventSystem.h"
#include "core/ServiceLocator.h"
#include "economy/CurrencyEvents.h"
#include "economy/Wallet.h"
#include "economy/balance/HotelsData.h"
#include "economy/balance/RoomUpgradeData.h"
#include "economy/progress/CostsAndRewards.h"
#include "economy/progress/GameData.h"
#include "economy/progress/HotelData.h"
#include "economy/progress/StoredMoney.h"
#include "engine/App.h"
#include "engine/base/Log.h"
#include "engine/nav/Navigation.h"
#include "hotel/GameSession.h"
#include "hotel/guests/CustomersController.h"
#include "hotel/guests/GuestWishesController.h"
#include "hotel/guests/Reception.h"
#include "hotel/guests/VipCustomerController.h"
#include "hotel/hud/TargetPointer.h"
#include "hotel/money/Money.h"
#include "hotel/money/StackOfMoney.h"
#include "hotel/player/CameraController.h"
#include "hotel/player/PlayerCharacter.h"
#include "hotel/player/PlayerService.h"
#include "hotel/rooms/BarController.h"
#include "hotel/rooms/Customizator.h"
#include "hotel/rooms/Elevator.h"
#include "hotel/rooms/Parking.h"
#include "hotel/rooms/Restaurant.h"
#include "hotel/rooms/RestingRoomController.h"
#include "hotel/rooms/StorageRoom.h"
#include "hotel/staff/CleaningManager.h"
#include "hotel/staff/SupplyManager.h"
#include "hotel/tutorial/TutorialService.h"
#include "hotel/upgrades/BaseUnlocker.h"
#include "hotel/upgrades/ResourcesPriceDiscountHandler.h"
#include "hotel/upgrades/RoomUpgrader.h"
#include "hotel/upgrades/UpgradeEvents.h"
#include "hotel/upgrades/UpgradeHotelEvent.h"
#include "hotel/upgrades/UpgradeUnlockVisualHandler.h"

namespace game {

namespace {

constexpr unsigned kCharacterLayer = 2;  // as in PlayerCharacter.json
constexpr float kMostBillsOfPayment = 50;

/// Of the step after this level, in money; 0 when there is none.
float PriceOf(const BaseUpgrader& upgrader, int level) {
  // `costs[level]` is the step from `level` to the next one, so level 0 asks for the price of the
  // first unlock. Only the first price of a step counts.
  const auto price = GetRoomUnlockDataRemote(upgrader.Id());
  if (!price || level >= std::ssize(price->costs) || price->costs[level].prices.empty()) return 0;
  return price->costs[level].prices[0].value;
}

}  // namespace

Hotel::Hotel() = default;
Hotel::~Hotel() = default;

void Hotel::Describe(engine::Fields<Hotel>& fields) {
  fields.Add<&Hotel::id>("id")
      .Add<&Hotel::spawnPlayerPosition>("spawnPlayerPosition")
      .Add<&Hotel::reseption>("reseption")
      .Add<&Hotel::storages>("storages")
      .Add<&Hotel::parking>("parking")
      .Add<&Hotel::bar>("bar")
      .Add<&Hotel::restaurant>("restaurant")
      .Add<&Hotel::pool>("pool")
      .Add<&Hotel::firezone>("firezone")
      .Add<&Hotel::elevator>("elevator")
      .Add<&Hotel::customizerAssetRef>("customizerAssetRef")
      .Add<&Hotel::customersController>("customersController")
      .Add<&Hotel::wishesController>("wishesController")
      .Add<&Hotel::vipController>("vipController")
      .Add<&Hotel::mainEntrance>("mainEntrance")
      .Add<&Hotel::tutorialEntrance>("tutorialEntrance")
      .Add<&Hotel::cleanerManager>("cleanerManager")
      .Add<&Hotel::supplyManager>("supplyManager")
      .Add<&Hotel::worldCamera>("worldCamera")
      .Add<&Hotel::roomUpgradeCamera>("roomUpgradeCamera")
      .Add<&Hotel::visualUnlockHandler>("visualUnlockHandler");
}

// --- Start ---

engine::Task<> Hotel::Initialize(GameSession& session, PlayerService& playerService) {
  _session = session;
  _playerService = playerService;
  GameData& game = The<GameData>();
  game.UnlockHotel(id);
  GetNode().Add<TargetPointer>();
  // Has to come before anything pays: without the templates `StackMoney` would send the amount
  // straight to the wallet.
  co_await LoadMoney();
  playerCharacter = co_await playerService.CreatePlayer(GetNode(), spawnPlayerPosition->Position(), _session);
  CollectUpgraders();
  cameraController = GetScene().Find<CameraController>(true);
  cameraController->Initialize(playerCharacter->GetNode());
  InitializeServices(session);
  for (const auto& upgrader : UpgradableObjects) upgrader->CheckCanAutoUpgrade();
  // `Rooms` is made in `InitializeServices`, so this can't move above it.
  Rooms->FillApartments();
  if (visualUnlockHandler) visualUnlockHandler->Initialize(session);
  co_await engine::App::Get().navigation.Rebuild();
  for (const auto& upgrader : UpgradableObjects) upgrader->CheckUpgradeLimited();
  // Listening starts only now, so upgrades made by the steps above don't each start a rebuild; the
  // one below covers them.
  The<GameEventSystem>().Listener.Add(this, &Hotel::Events_Listener);
  engine::App::Get().navigation.Rebuild().Detach();  // nobody walks before it is there
  // Stars come before the design, because settling may raise the level that the design is chosen
  // by.
  SettleStars();
  ApplyDesign();
  GetNode().Add<ResourcesPriceDiscountHandler>().Initialize(id, UpgradableObjects);
  game.Dirty();
  game.Save();
  _isInitialized = true;
  OnInitialized.Raise();
}

/// A bill for each currency that is paid here: the one that everybody knows, and the hotel's own.
engine::Task<> Hotel::LoadMoney() {
  std::vector<game::Currency> currencies = {game::Currency::Dollar};
  const game::Currency own = The<HotelsData>().GetCurrencyByHotel(id);
  if (own != game::Currency::Dollar) currencies.push_back(own);
  for (const game::Currency currency : currencies) {
    _moneyTemplates[currency] = co_await engine::App::Get().assets.Load<engine::Prefab>(engine::ToName(currency));
  }
}

void Hotel::CollectUpgraders() {
  for (BaseUpgrader* upgrader : GetNode().GetAllBelow<BaseUpgrader>()) {
    const auto* object = upgrader->GetNode().Get<BaseObject>();
    if (!object) {
      engine::LogError("The upgrader on '{}' belongs to no object", upgrader->GetNode().Path());
      continue;
    }
    // Ids are the key for lookups and stored progress, so two equal ones would share both.
    // `FindUpgrader` relies on what this loop admits: each listed upgrader has a `BaseObject`
    // beside it.
    if (FindUpgrader(object->id)) throw std::runtime_error("two objects of the hotel are called " + object->id);
    UpgradableObjects.emplace_back(upgrader);
    if (NeedHotelReset) upgrader->ResetProgress();
  }
  // Reads the flag and clears it in one go, so the reset happens once. The upgraders were reset in
  // the loop above; this part resets the objects and their stored money.
  if (!std::exchange(NeedHotelReset, false)) return;
  for (BaseObject* object : GetNode().GetAllBelow<BaseObject>()) object->ResetProgress();
  for (const BaseObject* object : GetNode().GetAllBelow<BaseObject>(true)) {
    SetStoredMoney(object->id, engine::ToName(id), 0);  // also what came in since the hotel was to start anew
  }
}

void Hotel::InitializeServices(GameSession& session) {
  if (cleanerManager) cleanerManager->Initialize(session);
  std::vector<engine::Ref<Room>> rooms;
  for (Room* room : GetNode().GetAllBelow<Room>(true)) rooms.emplace_back(room);
  Rooms = std::make_unique<game::Rooms>(std::move(rooms));
  // The item's room is looked up at the time of the call, so it finds what `CalculateRooms` fills
  // in at the end of this method.
  Rooms->Initialize(session,
                    [this](const std::string& item) { return targetRoomSearchHelper.GetSourceRoomForItem(item); });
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
  targetRoomSearchHelper.CalculateRooms(UpgradableObjects);
}

void Hotel::ApplyDesign() {
  if (!customizerAssetRef.IsSet()) return;
  engine::Assets& assets = engine::App::Get().assets;
  customizator = assets.Clone(*assets.ReadPrefab(customizerAssetRef.Key()), GetNode()).Need<Customizator>();
  customizator->Initialize(GetNode());
  customizator->ApplyCustomizationByLevel(The<GameData>().GetHotelLevel(id, false));
}

// --- Stars ---

/// The levels that an object starts with. One that only the prices of today make free is no gift: it gives its stars.
int Hotel::CountGifts(const std::string& objectId) {
  // The count of gifts from the remote data wins; only without such an entry are the free steps in
  // the price list counted.
  if (const ObjectInfo* object = The<RemoteData>().FindObject(objectId)) return object->gifts;
  const auto price = GetRoomUnlockDataRemote(objectId);
  return price ? static_cast<int>(std::ranges::count_if(price->costs, &game::Cost::IsZero)) : 0;
}

int Hotel::StarsOfUpgrades() const {
  const GameData& game = The<GameData>();
  int stars = game.GetStarsCountByPrestigeLevel(id, game.GetHotelPrestige(id));
  for (const auto& upgrader : UpgradableObjects) {
    const std::string objectId = upgrader->Id();
    if (objectId.empty()) continue;
    // Gifts give no stars, so counting starts after them. With 2 gifts and level 4, the loop
    // visits levels 3 and 4, whose designs are steps 0 and 1 of `usedItemsSequence`.
    const int free = CountGifts(objectId);
    const RoomUnlockInfo* room = The<HotelData>().GetRoomUpgrades(objectId);
    for (int level = free + 1; level <= upgrader->Level(); ++level) {
      const int step = level - free - 1;
      const bool isDesigned =
          upgrader->upgradeEventType == UpgradeEventType::Room && room && step < std::ssize(room->usedItemsSequence);
      const bool isPaid =
          isDesigned && The<RoomUpgradeData>().IsPaidDesign(id, level - 1, room->usedItemsSequence[step]);
      // A room level with a paid design is rated as `RoomRw`. Negative results count as 0, so no
      // upgrade can lower the sum.
      const UpgradeEventType kind = isPaid ? UpgradeEventType::RoomRw : upgrader->upgradeEventType;
      stars += std::max(GetStarsForItemUpgrade(kind, level), 0);
    }
  }
  return stars;
}

/// A balance that gives more stars than before counts for what was bought already.
void Hotel::SettleStars() {
  GameData& game = The<GameData>();
  // Takes the larger count, so a less generous balance never takes stars away.
  The<HotelData>().startsCount = std::max(The<HotelData>().startsCount, StarsOfUpgrades());
  while (!game.IsHotelFullyUpgraded(id) && The<HotelData>().startsCount >= game.GetTargetStarsCount(id, false)) {
    // Each pass grants one level with its reward, paid into the wallet at once. Several levels can
    // be caught up this way, each measured against its own target.
    for (const Price& price : GetHotelLevelReachReward()) The<Wallet>().Accrue(price, {.place = "stars_popup"});
    game.UpdateHotelLevel(id, 1);
    _session->SetHotelLevelPending(false);  // the last run may have ended before it came
    The<GameEventSystem>().Emit(UpgradeHotelEvent{std::string(engine::ToName(id)), game.GetHotelLevel(id, true)});
  }
}

void Hotel::Events_Listener(const IEvent& evt) {
  const auto* bought = evt.As<ItemUpgradeEvent>();
  // Just the first bought level rebuilds the navigation; further levels and forced upgrades leave
  // it as it is.
  if (bought && !bought->force && bought->item->currentLevel == 1) engine::App::Get().navigation.Rebuild().Detach();
}

// --- Money ---

Money* Hotel::CreateBill(const Price& price, engine::vec3 position, MoneySourceTarget source, bool triggerPiggy) {
  // Null tells the caller that this hotel has no bill for the currency. The new node hangs below
  // the hotel, so the returned pointer doesn't own it.
  const auto* bill = _moneyTemplates.Find(price.currency);
  if (!bill) return nullptr;
  engine::Node& made = engine::App::Get().assets.Clone(**bill, GetNode());
  made.SetPosition(position);
  Money& money = made.Need<Money>();
  money.Init(source, triggerPiggy);
  money.SetValue(price.value);
  return &money;
}

void Hotel::StackMoney(StackOfMoney& stack, engine::vec3 startPosition, const Price& price, bool necessaryVisual) {
  auto total = static_cast<float>(engine::RoundHalfEven(price.value));
  if (!_moneyTemplates.Contains(price.currency)) {
    return PayToWallet({price.currency, total}, PlaceOf(stack.Placement), stack.TriggerPiggy);
  }
  // Few large bills rather than thousands: each is a thing that flies and lies about.
  const float usualValue = static_cast<float>(std::max(MoneyCountInStack(), 1));
  // Rounding up keeps the number of bills at 50 or less. With a usual value of 10, a total of 105
  // gives ten bills of 10 and one of 5; a total of 1010 gives 48 bills of 21 and one of 2.
  const float billValue = std::max(usualValue, std::ceil(total / kMostBillsOfPayment));
  while (total > 0) {
    // A full stack takes the rest as a sum, without flying bills, unless the caller insists on
    // seeing them.
    if (stack.IsFull() && !necessaryVisual) return stack.Add({price.currency, total});
    const Price bill{price.currency, std::min(billValue, total)};
    stack.Add(*CreateBill(bill, startPosition, stack.Placement, stack.TriggerPiggy));
    total -= billValue;
  }
}

void Hotel::DropMoneyTips(const ThrownMoney& money) {
  const auto& [price, from, source, collectDelay, force, triggersPiggyBank] = money;
  // An amount is first offered to the bills that already lie about; a new one is made only if none
  // takes it.
  if (price.value <= 0 || _looseBills.TryAddToOne(price, from, source, triggersPiggyBank)) return;
  Money* bill = CreateBill(price, from, source, triggersPiggyBank);
  if (!bill) return PayToWallet(price, PlaceOf(source), triggersPiggyBank);  // a currency without bills
  _looseBills.Add(*bill);
  bill->Drop(collectDelay, force);
}

void Hotel::DropFixedMoney(const ThrownMoney& money, int bills) {
  auto total = static_cast<float>(engine::RoundHalfEven(money.price.value));
  // Whole shares, with the last bill taking what is left: 11 in 4 bills gives 3, 3, 3 and 2. With
  // 3 in 5 bills the share is 1, so the fourth and fifth get 0 and -1, which `DropMoneyTips`
  // ignores.
  const auto share = static_cast<float>(engine::RoundHalfEven(total / static_cast<float>(bills)));
  ThrownMoney bill = money;
  for (int i = 0; i < bills; ++i) {
    bill.price.value = i == bills - 1 ? total : std::min(share, total);
    DropMoneyTips(bill);
    total -= share;
  }
}

float Hotel::CheckServeReward(float baseValue) const {
  return static_cast<float>(engine::RoundHalfEven(baseValue * _incomeModifier));
}

float Hotel::CheckTipsReward(float baseValue) const {
  return static_cast<float>(engine::RoundHalfEven(baseValue * _tipsIncomeModifier));
}

float Hotel::FindHighestPrice() const {
  float best = 0;
  for (const auto& upgrader : UpgradableObjects) {
    const bool isForSale = upgrader->GetNode().IsActive() && upgrader->LinkedObject() && upgrader->CanUpgrade();
    // Zones are left out, so a costly zone doesn't set the highest price.
    if (isForSale && upgrader->upgradeEventType != UpgradeEventType::Zone) {
      best = std::max(best, PriceOf(*upgrader, upgrader->Level()));
    }
  }
  return best;
}

float Hotel::CalculateMaxPrice() const {
  // When nothing for sale has a price, the last entry of `unlockedRooms` stands in. At level 3 its
  // latest step is `costs[2]`, hence the level minus one; an empty list or a locked object gives
  // 0.
  if (const float best = FindHighestPrice(); best > 0) return best;
  const auto& bought = The<HotelData>().unlockedRooms;
  const BaseUpgrader* last = bought.empty() ? nullptr : FindUpgrader(bought.back()->roomId);
  return last && last->IsUnlocked() ? PriceOf(*last, last->Level() - 1) : 0;
}

// --- Looking up ---

BaseUpgrader* Hotel::FindUpgrader(const std::string& objectId) const {
  for (const auto& upgrader : UpgradableObjects) {
    if (upgrader->GetNode().Get<BaseObject>()->id == objectId) return upgrader.Get();
  }
  return nullptr;
}

BaseUpgrader* Hotel::FindUnlockedRoomOfType(UpgradeEventType type) const {
  const auto found = std::ranges::find_if(
      UpgradableObjects, [type](const auto& u) { return u->IsUnlocked() && u->upgradeEventType == type; });
  return found == UpgradableObjects.end() ? nullptr : found->Get();
}

void Hotel::UnlockStend(const std::string& standId) {
  for (StendUnlocker* unlocker : GetNode().GetAllBelow<StendUnlocker>(true)) {
    const auto* stand = unlocker->GetNode().Get<BaseObject>();
    // Stops at the first match; an unknown id changes nothing.
    if (stand && stand->id == standId) return unlocker->Unlock();
  }
}

void Hotel::UnlockAll() {
  for (const auto& upgrader : UpgradableObjects) upgrader->ForceFullUpgrade();
}

void Hotel::ForceShowUpgrades() {
  const auto& lessons = ServiceLocator<TutorialService>::Shared();
  // Without the tutorial service nothing is previewed; the second hotel also waits for its own
  // lesson.
  if (!lessons || !lessons->WasTutorialCompleted(TutorialStateNew::BuyNewRoom)) return;
  if (id == HotelId::Hotel_2 && !lessons->WasTutorialCompleted(TutorialStateNew::SecondHotelShow)) return;
  for (const auto& upgrader : UpgradableObjects) upgrader->SetShouldPreviewUpgrade(true);
}

void Hotel::SwitchToRoomUpgradeCamera(bool isUpgrade) {
  if (!roomUpgradeCamera || !worldCamera) return;
  roomUpgradeCamera->layers &= ~kCharacterLayer;  // who is just standing there would hide the room
  engine::Node& from = (isUpgrade ? worldCamera : roomUpgradeCamera)->GetNode();
  engine::Node& to = (isUpgrade ? roomUpgradeCamera : worldCamera)->GetNode();
  // The camera that takes over starts where the other one stands, and its brain takes over from
  // the other's, so the view goes on without a jump.
  to.SetPosition(from.Position());
  to.SetRotation(from.Rotation());
  const auto* led = from.Get<engine::CameraBrain>();
  if (auto* brain = to.Get<engine::CameraBrain>(); brain && led) brain->TakeOver(*led);
  // Switched on before the other goes off, so there is a camera active at each moment.
  to.SetActive(true);
  from.SetActive(false);
}

// --- End ---

void Hotel::OnDisabled() {
  // `_session` is set first in `Initialize` and cleared last in `Release`, so a hotel that never
  // started is skipped and none is released twice.
  if (_session) Release();
}

void Hotel::Release() {
  if (visualUnlockHandler) visualUnlockHandler->Deinitialize();
  // The start may have been cut short while it waited, so what it makes late can still be missing.
  if (Rooms) Rooms->Deinitialize();
  if (customersController) customersController->Deinitialize();
  if (supplyManager) supplyManager->Deinitialize();
  for (const auto& upgrader : UpgradableObjects) {
    if (upgrader) upgrader->Deinitialize();
  }
  _moneyTemplates.Clear();
  The<GameEventSystem>().Listener.Remove(this, &Hotel::Events_Listener);
  if (_playerService) _playerService->ReleasePlayer();
  _session = nullptr;
}

}  // namespace game
