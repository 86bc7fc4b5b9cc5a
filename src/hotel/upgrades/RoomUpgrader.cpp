#include "hotel/upgrades/RoomUpgrader.h"

#include <algorithm>

#include "core/GameEventSystem.h"
#include "core/GameStateService.h"
#include "core/ServiceLocator.h"
#include "economy/Wallet.h"
#include "economy/balance/RemoteData.h"
#include "economy/balance/RoomUpgradeData.h"
#include "economy/progress/CostsAndRewards.h"
#include "economy/progress/GameData.h"
#include "economy/progress/HotelData.h"
#include "engine/App.h"
#include "engine/prefs/Preferences.h"
#include "engine/tween/Tween.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/rooms/Apartment.h"
#include "hotel/rooms/Furniture.h"
#include "hotel/rooms/Hallway.h"
#include "hotel/upgrades/Appearing.h"
#include "hotel/upgrades/RateUsTrigger.h"
#include "hotel/upgrades/UnlockZone.h"
#include "hotel/upgrades/UpgradeEvents.h"
#include "hotel/upgrades/Upgraders.h"
#include "ui/Popup.h"

namespace game {

namespace {

constexpr unsigned kCharacterLayer = 2;  // as in PlayerCharacter.json

/// Switches between the hotel's camera and the one that looks into a room while its design is chosen.
void SwitchToRoomUpgradeCamera(const Hotel& hotel, bool isUpgrade) {
  if (!hotel.roomUpgradeCamera || !hotel.worldCamera) return;
  hotel.roomUpgradeCamera->layers &= ~kCharacterLayer;  // a player standing there would hide the room
  engine::Node& from = (isUpgrade ? hotel.worldCamera : hotel.roomUpgradeCamera)->GetNode();
  engine::Node& to = (isUpgrade ? hotel.roomUpgradeCamera : hotel.worldCamera)->GetNode();
  to.SetPosition(from.Position());
  to.SetRotation(from.Rotation());
  const auto* led = from.Get<engine::CameraBrain>();
  if (auto* brain = to.Get<engine::CameraBrain>(); brain && led) brain->TakeOver(*led);
  to.SetActive(true);
  from.SetActive(false);
}

void SetActive(const std::vector<engine::Ref<engine::Node>>& nodes, bool isActive) {
  for (const auto& node : nodes) {
    if (node) node->SetActive(isActive);
  }
}

/// False on the map and while a hotel opens or closes. Choosing a design then waits, if need be until the next visit.
bool IsInHotel() { return The<GameStateService>().CurrentState() == GameStateType::Ingame; }

/// When false, the camera still shows another room, whose design has just been chosen.
bool IsCameraBack(const Hotel& hotel) { return !hotel.worldCamera || hotel.worldCamera->GetNode().IsActive(); }

/// Moves the price tag from the floor of the room, where furniture stands now, to the door.
void MoveTag(const RoomUpgrader& room) {
  if (!room.upgradeZoneRoot) return;
  if (UnlockZone* tag = room.PriceZone()) tag->MoveTo(*room.upgradeZoneRoot);
  if (engine::Node* place = room.ActiveZoneCachedTransform()) {
    place->SetPosition(room.upgradeZoneRoot->Position());
    place->SetLocalScale(room.upgradeZoneRoot->LocalScale());
  }
}

/// The furniture appears piece by piece. Only a bed in which somebody sleeps is there at once: he would lie in the air.
void Furnish(engine::Node& look, const game::Apartment* room) {
  LetAppear(look);
  const auto* bed = look.GetBelow<Bed>();
  const bool isSleptIn = room && room->CurrentState() == Apartment::ApartmentState::Busy;
  if (bed && isSleptIn) engine::CompleteTweensOf(bed->GetNode());
}

/// Designs paid with gems earn the same stars as those paid by an advert.
UpgradeEventType StarsKind(UpgradeEventType type) {
  return type == UpgradeEventType::RoomHard ? UpgradeEventType::RoomRw : type;
}

}  // namespace

void RoomUpgrader::UpgradeItemInfo::Describe(engine::Fields<UpgradeItemInfo>& fields) {
  fields.Add<&UpgradeItemInfo::objectsToEnable>("objectsToEnable");
}

void RoomUpgrader::UnlockRootsByLevel::Describe(engine::Fields<UnlockRootsByLevel>& fields) {
  fields.Add<&UnlockRootsByLevel::level>("level").Add<&UnlockRootsByLevel::upgradeItems>("upgradeItems");
}

void RoomUpgrader::Describe(engine::Fields<RoomUpgrader>& fields) {
  fields.Inherit<BaseUpgrader>()
      .Add<&RoomUpgrader::itemsToUnlockByLevel>("itemsToUnlockByLevel")
      .Add<&RoomUpgrader::showObjectsOnUnlock>("showObjectsOnUnlock")
      .Add<&RoomUpgrader::hideObjectsOnUnlock>("hideObjectsOnUnlock")
      .Add<&RoomUpgrader::upgradeCamera>("upgradeCamera")
      .Add<&RoomUpgrader::unlockZoneRoot>("unlockZoneRoot")
      .Add<&RoomUpgrader::upgradeZoneRoot>("upgradeZoneRoot")
      .Add<&RoomUpgrader::shouldUseScaleAnimation>("shouldUseScaleAnimation");
}

// --- Start ---

void RoomUpgrader::PreInitialize() {
  HideAllOptions();
  ShowBought(false);
  if (unlockZoneRoot && activateZone) activateZone->MoveTo(*unlockZoneRoot);
}

void RoomUpgrader::Initialize(std::shared_ptr<BaseUpgradeData> upgradeData) {
  PreInitialize();
  BaseUpgrader::Initialize(std::move(upgradeData));
  if (IsUnlocked()) ShowBought(true);
  ResumeChoice().Detach();
}

void RoomUpgrader::OnDisabled() {
  BaseUpgrader::OnDisabled();
  LeaveRoom();
}

/// Saved on this device only, since the player is choosing here. Another device finds the level paid, and applies it
/// without asking.
std::string RoomUpgrader::PendingKey() const {
  return "PendingUpgrade_" + Id() + "_" + std::string(engine::ToName(session->hotel));
}

/// Resumes an interrupted choice of a design. If the level is paid, the player chooses now. If not, an older release
/// took the price already, so it is refunded.
engine::Task<> RoomUpgrader::ResumeChoice() {
  engine::Preferences& store = engine::App::Get().preferences;
  const std::string oldKey = "PendingUpgrade_" + Id();
  if (store.Has(oldKey)) {
    store.SetInt(PendingKey(), store.GetInt(oldKey) == 1);
    store.Delete(oldKey);
  }
  if (store.GetInt(PendingKey()) != 1) co_return;
  const auto gift = IsUnlocked() ? nullptr : NextUpgradeCost();
  if (gift && gift->IsZero()) Upgrade(true, true);  // a free first level isn't saved, so it has to be applied again
  const auto cost = NextUpgradeCost();
  if (!cost || !cost->IsZero()) {
    if (cost) The<Wallet>().Accrue(*cost, {.place = "room_price_restore"});
    store.SetInt(PendingKey(), 0);
    co_return;
  }
  autoUpgrade = false;  // otherwise the level would be applied without asking
  if (activateZone) activateZone->SetMoneySpendBlocked(true);
  co_await engine::Until(IsInHotel);
  co_await ChooseDesign();
}

void RoomUpgrader::ResetSavedProgress() {
  BaseUpgrader::ResetSavedProgress();
  engine::App::Get().preferences.SetInt(PendingKey(), 0);
}

// --- Levels ---

void RoomUpgrader::Upgrade(bool isImmediate, bool force) {
  const RoomUpgradeData* room = RoomData();
  if (force && room && currentLevel < std::ssize(room->savedOptions)) {
    _savedUpgradeVariant = room->savedOptions[currentLevel];
  }
  if (!force && IsUnlocked()) return ChooseDesign().Detach();
  HideAllOptions();
  BaseUpgrader::Upgrade(isImmediate, force);
}

void RoomUpgrader::UpgradeActions(bool isImmediate, bool force) {
  if (IsUnlocked()) {
    ShowBought(true);
    MoveTag(*this);
  }
  ShowOption(currentLevel, _savedUpgradeVariant, isImmediate || !shouldUseScaleAnimation);
  if (force) return;
  UpgradeRoom(*session, *this, currentLevel, _savedUpgradeVariant);
  if (RoomUpgradeData* room = RoomData()) room->savedOptions.push_back(_savedUpgradeVariant);
}

void RoomUpgrader::ForceFullUpgrade() {
  MoveTag(*this);
  while (!IsFullyUpgraded()) {
    ++currentLevel;
    ShowBought(true);
    HideAllOptions();
    ShowOption(currentLevel, 0, true);
    UpgradeRoom(*session, *this, currentLevel, 0);
    The<GameEventSystem>().Emit(
        ItemUpgradeEvent{.item = *this, .force = true, .userManulUnlock = false, .canShowInter = false});
    OnItemLevelChanged.Raise(currentLevel, true);
  }
  pendingLevel = currentLevel;
  CheckUpgradeLimited();  // removes the price tag: there is nothing left to buy
}

bool RoomUpgrader::IsPremium() const {
  const RoomUpgradeData* room = RoomData();
  return room && !room->savedOptions.empty() && room->savedOptions.back() == 2;
}

void RoomUpgrader::ShowBought(bool isBought) {
  SetActive(showObjectsOnUnlock, isBought);
  SetActive(hideObjectsOnUnlock, !isBought);
}

void RoomUpgrader::HideAllOptions() {
  for (const UnlockRootsByLevel& level : itemsToUnlockByLevel) {
    for (const UpgradeItemInfo& option : level.upgradeItems) SetActive(option.objectsToEnable, false);
  }
}

void RoomUpgrader::ShowOption(int level, int optionNumber, bool isImmediate) {
  for (const UnlockRootsByLevel& row : itemsToUnlockByLevel) {
    if (row.level != level) continue;
    for (int option = 0; option < std::ssize(row.upgradeItems); ++option) {
      for (const auto& item : row.upgradeItems[option].objectsToEnable) {
        if (!item) continue;
        item->SetActive(option == optionNumber);
        if (option == optionNumber && !isImmediate) Furnish(*item, dynamic_cast<game::Apartment*>(LinkedObject()));
      }
    }
  }
}

// --- Choosing a design ---

/// Called when a level above the first is paid. The camera looks into the emptied room, where the player chooses a
/// design; only then is the level applied. Until then it is saved as owed, so it isn't lost if the popup, the hotel or
/// the game closes.
engine::Task<> RoomUpgrader::ChooseDesign() {
  engine::App::Get().preferences.SetInt(PendingKey(), 1);
  if (activateZone) activateZone->SetMoneySpendBlocked(true);
  const DesignChoice choice = MakeChoice();
  if (!CanAsk<DesignChoice>() || choice.optionsInfo.empty()) {
    DesignChosen({});
    co_return;
  }
  while (true) {
    co_await engine::Until([this, &popups = The<UIController>().PopupManager()] {
      return IsInHotel() && popups.PopupCreationAllowed() && !popups.IsBusy() && IsCameraBack(*session->Hotel);
    });
    LookIntoRoom();
    const DesignChoice::Answer chosen = co_await Ask(choice);
    The<UIController>().SetAllTouchState(true);
    if (IsInHotel()) co_return DesignChosen(chosen);
    LeaveRoom();  // something else has taken the screen: the player is asked again
  }
}

void RoomUpgrader::LookIntoRoom() {
  _isInRoom = true;
  SwitchToRoomUpgradeCamera(*session->Hotel, true);
  The<UIController>().SetIsUpgrade(true);
  The<UIController>().SetAllTouchState(false);
  if (activateZone) activateZone->Hide();
  if (upgradeCamera) upgradeCamera->GetNode().SetActive(true);
}

void RoomUpgrader::LeaveRoom() {
  if (!std::exchange(_isInRoom, false)) return;
  if (session && session->Hotel) SwitchToRoomUpgradeCamera(*session->Hotel, false);
  if (ServiceLocator<UIController>::Get()) {
    The<UIController>().SetIsUpgrade(false);
    The<UIController>().SetAllTouchState(true);
  }
  if (upgradeCamera) upgradeCamera->GetNode().SetActive(false);
}

DesignChoice RoomUpgrader::MakeChoice() {
  const int next = currentLevel + 1;
  DesignChoice choice;
  choice.roomId = Id();
  choice.roomNextNumber = next;
  if (const auto* options = The<game::RoomUpgradeData>().GetOptionsBylevel(session->hotel, currentLevel)) {
    choice.optionsInfo = options->options;
  }
  const auto rent = [&](int level, bool isPremium) {
    return The<RemoteData>().GetRoomIncomeData(level, isPremium).rentPrice.value;
  };
  const auto toTenths = [](float value) { return static_cast<float>(engine::RoundHalfEven(value * 10) / 10); };
  choice.moneyMultiplier = toTenths(rent(next, false) / rent(1, false));
  choice.premiumMoneyMultiplier = toTenths(rent(next, true) / rent(1, false));
  choice.starsReward = GetStarsForItemUpgrade(UpgradeEventType::Room, next);
  choice.rwStarsReward = GetStarsForItemUpgrade(UpgradeEventType::RoomRw, next);
  if (activateZone) choice.placement = activateZone->GetPlacement();

  const engine::Ref<RoomUpgrader> self = *this;
  choice.onPreviewed = [self, next](int option) {
    if (self) self->ShowOption(next, option, false);
  };
  choice.onOpened = [self] {
    The<UIController>().SetAllTouchState(true);
    if (!self) return;
    if (auto* apartment = dynamic_cast<game::Apartment*>(self->LinkedObject())) {
      apartment->ForceSetClean();
      apartment->SetBlocked(true);
    }
    self->HideAllOptions();
  };
  return choice;
}

void RoomUpgrader::DesignChosen(const DesignChoice::Answer& chosen) {
  if (auto* apartment = dynamic_cast<game::Apartment*>(LinkedObject())) {
    apartment->SetBlocked(false);
    apartment->ForceSetClean();
  }
  engine::App::Get().preferences.SetInt(PendingKey(), 0);
  upgradeEventType = chosen.type;
  _savedUpgradeVariant = chosen.option;
  HideAllOptions();
  if (activateZone) activateZone->SetMoneySpendBlocked(false);
  if (IsFullyUpgraded()) {  // something else has unlocked every level meanwhile
    ShowOption(currentLevel, 0, true);
  } else {
    BaseUpgrader::Upgrade(false, false);
  }
  engine::CallAfter(*this, 0.3f, [this] { LeaveRoom(); }).IgnoreTimeScale();
}

// --- Stars, zone, supplies ---

void RoomUpgrader::LaunchStars(bool isImmediate, bool force) {
  if (isImmediate || force || currentLevel == pendingLevel) return;
  const bool isFirst = std::max(pendingLevel, currentLevel) == 1 && activateZone;
  CollectStars(StarsKind(upgradeEventType), isFirst ? activateZone->GetNode().Position() : GetNode().Position(), 0.85f);
}

void RoomUpgrader::UpdateUnlockZone() {
  if (IsUnlocked()) {
    InitializeZone({std::to_string(currentLevel + 1)});
  } else {
    InitializeZone({});
  }
}

engine::vec3 RoomUpgrader::GetUnlockZonePosition() const {
  if (!upgradeZoneRoot || !unlockZoneRoot) return BaseUpgrader::GetUnlockZonePosition();
  return (IsUnlocked() ? upgradeZoneRoot : unlockZoneRoot)->Position();
}

void RoomUpgrader::TellLevel(bool isForce) {
  const auto* rateUs = GetNode().Get<RateUsTrigger>();
  const bool asksForRating = rateUs && rateUs->level == currentLevel;
  The<GameEventSystem>().Emit(
      ItemUpgradeEvent{.item = *this, .force = isForce, .canShowInter = !isForce && !asksForRating});
}

void RoomUpgrader::SetResourcesSufficiencyState(bool sufficient, std::vector<SupplyType> neededTypes, float scaler,
                                                bool immediate) {
  SufficientResources = sufficient;
  NeededRes = std::move(neededTypes);
  IncomeDecreaseCoeff = scaler;
  if (auto* apartment = dynamic_cast<game::Apartment*>(LinkedObject()))
    apartment->SetFadeActive(!sufficient, immediate);
  OnResourcesStateChanged.Raise(sufficient);
}

void RoomUpgrader::SetResourcesLimitationVisibleState(bool isVisible, bool immediate) {
  if (auto* apartment = dynamic_cast<game::Apartment*>(LinkedObject())) apartment->HideShowFade(isVisible, immediate);
}

void UpgradeRoom(GameSession& session, const BaseUpgrader& upgrader, int level, int variantNumber) {
  const std::string id = upgrader.Id();
  if (session.Hotel && session.Hotel->Rooms) session.Hotel->Rooms->Unlock(id);
  The<HotelData>().UnlockItem(id);
  if (IsRoom(upgrader.upgradeEventType)) The<HotelData>().UpgradeRoom(id, level, variantNumber);
  The<GameData>().Dirty();
}

}  // namespace game
