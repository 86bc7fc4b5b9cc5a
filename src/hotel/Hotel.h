#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/GameEventSystem.h"
#include "core/HotelId.h"
#include "economy/Cost.h"
#include "economy/MoneySourceTarget.h"
#include "economy/UpgradeEventType.h"
#include "engine/assets/Assets.h"
#include "engine/camera/Camera.h"
#include "engine/task/Task.h"
#include "hotel/HotelScene.h"
#include "hotel/money/LooseBills.h"
#include "hotel/rooms/Hallway.h"
#include "hotel/rooms/TargetRoomSearchHelper.h"

namespace game {
struct ReactiveData;
class PlayerCharacter;
class PlayerService;
class BaseUpgrader;
class UpgradeUnlockVisualHandler;
class CleaningManager;
class SupplyManager;

class BarController;
class Customizator;
class CustomersController;
class GuestWishesController;
class VipCustomerController;
class Elevator;
class Money;
class Parking;
class Reception;
class Restaurant;
class RestingRoomController;
class StackOfMoney;
class StorageRoom;

/// The root of a hotel's scene: brings everything in it up, in a fixed order, and is where its parts find each other.
class Hotel : public HotelScene {
 public:
  HotelId id = HotelId::None;
  engine::Ref<engine::Node> spawnPlayerPosition;
  engine::Ref<Reception> reseption;
  std::vector<engine::Ref<StorageRoom>> storages;
  engine::Ref<Parking> parking;
  engine::Ref<BarController> bar;
  engine::Ref<Restaurant> restaurant;
  engine::Ref<RestingRoomController> pool, firezone;  // whatever the guests of this hotel rest in
  engine::Ref<Elevator> elevator;
  engine::PrefabRef customizerAssetRef;  // how the house looks at each level
  engine::Ref<CustomersController> customersController;
  engine::Ref<GuestWishesController> wishesController;
  engine::Ref<VipCustomerController> vipController;
  engine::Ref<engine::Node> mainEntrance, tutorialEntrance;
  engine::Ref<CleaningManager> cleanerManager;
  engine::Ref<SupplyManager> supplyManager;
  engine::Ref<engine::Camera> worldCamera, roomUpgradeCamera;
  engine::Ref<UpgradeUnlockVisualHandler> visualUnlockHandler;

  std::unique_ptr<game::Rooms> Rooms;
  TargetRoomSearchHelper targetRoomSearchHelper;
  engine::Ref<PlayerCharacter> playerCharacter;
  engine::Ref<Customizator> customizator;
  std::vector<engine::Ref<BaseUpgrader>> UpgradableObjects;  // in the order of the scene
  bool NeedHotelReset = false;

  Hotel();
  ~Hotel() override;
  static void Describe(engine::Fields<Hotel>& fields);
  void OnDisabled() override;

  /// Ready once it can be played; then `OnInitialized` has been raised.
  engine::Task<> Initialize(GameSession& session, PlayerService& playerService);
  bool IsInitialized() const { return _isInitialized; }

  // --- Money on its way to the player ---
  /// Puts a payment on the stack of whoever earned it, as bills that fly there from `startPosition`.
  void StackMoney(StackOfMoney& stack, engine::vec3 startPosition, const Price& price, bool necessaryVisual);
  struct ThrownMoney {
    Price price;
    engine::vec3 from{0};
    MoneySourceTarget source = MoneySourceTarget::None;
    float collectDelay = 0;  // seconds until it can be picked up
    float force = -1;        // below 0: the usual one
    bool triggersPiggyBank = false;
  };
  /// Throws one bill that is worth all of it.
  void DropMoneyTips(const ThrownMoney& money);
  /// The same in several bills.
  void DropFixedMoney(const ThrownMoney& money, int bills);
  /// With the modifiers that the player's stats give.
  float CheckServeReward(float baseValue) const;
  float CheckTipsReward(float baseValue) const;
  void SetIncomeScaler(float scaler) { _incomeModifier = scaler; }
  void SetTipsScaler(float scaler) { _tipsIncomeModifier = scaler; }
  /// Of what is for sale, wings apart; 0 when there is nothing left.
  float FindHighestPrice() const;
  /// What the next thing to buy costs at most: the measure of soft-currency rewards.
  float CalculateMaxPrice() const;

  BaseUpgrader* FindUpgrader(const std::string& objectId) const;
  BaseUpgrader* FindUnlockedRoomOfType(UpgradeEventType type) const;
  void UnlockStend(const std::string& standId);
  void UnlockAll();
  void ForceShowUpgrades();
  const game::LooseBills& LooseBills() const { return _looseBills; }
  /// Between the camera of the hotel and the one that looks into a room while its design is chosen.
  void SwitchToRoomUpgradeCamera(bool isUpgrade);

 private:
  engine::Task<> LoadMoney();
  void CollectUpgraders();
  void InitializeServices(GameSession& session);
  void SettleStars();
  void ApplyDesign();
  int StarsOfUpgrades() const;
  static int CountGifts(const std::string& objectId);
  void Events_Listener(const IEvent& evt);
  Money* CreateBill(const Price& price, engine::vec3 position, MoneySourceTarget source, bool triggerPiggy);
  void Release();

  engine::Ref<GameSession> _session;
  engine::Ref<PlayerService> _playerService;
  engine::OrderedMap<game::Currency, std::shared_ptr<engine::Prefab>> _moneyTemplates;
  game::LooseBills _looseBills;
  float _incomeModifier = 1, _tipsIncomeModifier = 1;
  bool _isInitialized = false;
};

}  // namespace game
