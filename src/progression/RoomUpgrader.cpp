/*
 * Takes a room through its levels and shows, for a level, the objects of one chosen design. The
 * first level is applied directly; a later one first goes through ChooseDesign, whose popup calls
 * back into ShowOption for previews and into DesignChosen for the decision, and then the base
 * class runs the upgrade that leads to UpgradeActions. _savedUpgradeVariant and upgradeEventType
 * carry the decision across that call. A flag in the preferences spans the time between payment
 * and decision, so that PayBackPending can return money at the next start.
 */
#include "progression/RoomUpgrader.h"

#include <algorithm>

#include "core/RateUsTrigger.h"
#include "engine/App.h"
#include "engine/prefs/Preferences.h"
#include "engine/tween/Tween.h"
#include "hotel/Apartment.h"
#include "hotel/Hotel.h"
#include "player/CameraController.h"
#include "progression/OptionsPopupData.h"
#include "progression/UnlockZone.h"
#include "progression/UpgradeEvents.h"
#include "startup/GameData.h"
#include "startup/GameSession.h"
#include "ui/CurrencyEvents.h"
#include "ui/PopupManager.h"
#include "ui/UIController.h"
#include "ui/Wallet.h"

namespace progression {

namespace {

void SetActive(const std::vector<engine::Ref<engine::Node>>& nodes, bool isActive) {
  for (const auto& node : nodes) {
    if (node) node->SetActive(isActive);
  }
}

/// The premium kinds earn the same stars.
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
  if (unlockZoneRoot && activateZone) activateZone->GetNode().SetPosition(unlockZoneRoot->Position());
}

// Hiding comes before the base class sets up: done after it, it would switch off whatever that
// step had shown. The payback comes last, because it asks for the cost of the next level, which
// depends on the level being set up.
void RoomUpgrader::Initialize(std::shared_ptr<BaseUpgradeData> upgradeData) {
  PreInitialize();
  BaseUpgrader::Initialize(std::move(upgradeData));
  if (IsUnlocked()) ShowBought(true);
  PayBackPending();
}

// The hotel is part of the key, so rooms with the same id in two hotels keep separate flags.
std::string RoomUpgrader::PendingKey() const {
  return "PendingUpgrade_" + Id() + "_" + std::string(engine::ToName(session->hotel));
}

/// The game ended while a design was being chosen: the player gets back what is left of the price, and may buy anew.
void RoomUpgrader::PayBackPending() {
  engine::Preferences& store = engine::App::Get().preferences;
  // A flag stored under the key without the hotel is carried over once and then deleted; a value
  // other than 1 becomes 0.
  const std::string oldKey = "PendingUpgrade_" + Id();
  if (store.Has(oldKey)) {
    store.SetInt(PendingKey(), store.GetInt(oldKey) == 1);
    store.Delete(oldKey);
  }
  if (store.GetInt(PendingKey()) != 1) return;
  if (const auto cost = NextUpgradeCost()) {
    for (const ui::Price& price : cost->prices) {
      session->Events->Emit(
          ui::CurrencyChangeEvent{.place = "room_price_restore",
                                  .currency = price.currency,
                                  .amount = price.value,
                                  .amountBefore = session->GameData->wallet->GetValue(price.currency)});
      session->CollectMoney(price);
    }
  }
  // Cleared once the prices are returned; left at 1, the flag would pay them again at the next
  // start.
  store.SetInt(PendingKey(), 0);
}

void RoomUpgrader::ResetSavedProgress() {
  BaseUpgrader::ResetSavedProgress();
  engine::App::Get().preferences.SetInt(PendingKey(), 0);
}

// --- Levels ---

void RoomUpgrader::Upgrade(bool isImmediate, bool force) {
  const RoomUpgradeData* room = RoomData();
  // The design of level 1 is at index 0, and currentLevel is still the level before the step:
  // going from level 1 to 2 reads savedOptions[1]. Without an entry the last variant stays in use.
  if (force && room && currentLevel < std::ssize(room->savedOptions)) {
    _savedUpgradeVariant = room->savedOptions[currentLevel];
  }
  if (!force && IsUnlocked()) return ChooseDesign();
  HideAllOptions();
  BaseUpgrader::Upgrade(isImmediate, force);
}

void RoomUpgrader::UpgradeActions(bool isImmediate, bool force) {
  if (IsUnlocked()) {
    ShowBought(true);
    if (upgradeZoneRoot && activateZone) activateZone->GetNode().SetPosition(upgradeZoneRoot->Position());
  }
  ShowOption(currentLevel, _savedUpgradeVariant, isImmediate || !shouldUseScaleAnimation);
  // Forced steps take their design from savedOptions, so going on would append it a second time.
  if (force) return;
  session->UpgradeRoom(Id(), *this, currentLevel, _savedUpgradeVariant);
  if (RoomUpgradeData* room = RoomData()) room->savedOptions.push_back(_savedUpgradeVariant);
}

// Raises the room to the top without payment or popup, with design 0 and no animation. Each level
// is reported on its own: from level 2 of 5, listeners get three events.
void RoomUpgrader::ForceFullUpgrade() {
  while (!IsFullyUpgraded()) {
    ++currentLevel;
    ShowBought(true);
    ShowOption(currentLevel, 0, true);
    session->UpgradeRoom(Id(), *this, currentLevel, 0);
    session->Events->Emit(
        ItemUpgradeEvent{.item = *this, .force = true, .userManulUnlock = false, .canShowInter = false});
  }
  pendingLevel = currentLevel;
  CheckUpgradeLimited(false);  // nobody may pay for more
}

// Judged by the design saved last: index 2, the third one, counts as premium. A room without data
// or without saved designs doesn't.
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
        // A growth still running is finished first, so that LocalScale reads the full size. Read
        // halfway, at a height of 0.4 instead of 1, it would become the new target and the object
        // would stay flat.
        engine::CompleteTweensOf(*item);
        item->SetActive(option == optionNumber);
        if (option != optionNumber || isImmediate) continue;
        const auto& looks = *session->GameData->roomUpgradeData;
        const engine::vec3 size = item->LocalScale();
        item->SetLocalScale({size.x, 0, size.z});
        engine::Tween growth = engine::ScaleAxisTo(*item, 1, size.y, looks.roomItemScaleDuration);
        if (!looks.roomItemScaleCurve.IsEmpty()) growth.With(looks.roomItemScaleCurve);
      }
    }
  }
}

// --- Choosing a design ---

/// A further level is paid. The camera goes into the room, which is emptied; the level comes with the design that the
/// player chooses there.
void RoomUpgrader::ChooseDesign() {
  // The flag is set before anything can interrupt the choice; DesignChosen clears it.
  engine::App::Get().preferences.SetInt(PendingKey(), 1);
  auto* interface = ui::UIController::Instance.Get();
  // Without an interface or a popup template nobody could choose, so the first design is taken at
  // once.
  if (!interface || !interface->PopupManager().HasTemplate(ui::PopupType::SeveralOptionsPopup)) {
    return DesignChosen(0, UpgradeEventType::Room);
  }
  session->Hotel->SwitchToRoomUpgradeCamera(true);
  interface->SetIsUpgrade(true);
  interface->SetAllTouchState(false);
  if (upgradeCamera) {
    engine::VirtualCamera& main = *session->Hotel->cameraController->virtualCamera;
    upgradeCamera->GetNode().SetPosition(main.GetNode().Position());
    upgradeCamera->GetNode().SetRotation(main.GetNode().Rotation());
    upgradeCamera->GetNode().SetActive(true);
  }

  const startup::GameData& game = *session->GameData;
  const int next = currentLevel + 1;
  const auto popup = std::make_shared<OptionsPopupData>();
  popup->session = session;
  popup->roomId = Id();
  popup->roomNextNumber = next;
  if (const auto* options = game.roomUpgradeData->GetOptionsBylevel(session->hotel, currentLevel)) {
    popup->optionsInfo = options->options;
  }
  const auto rent = [&](int level, bool isPremium) {
    return game.currentRemoteData->GetRoomIncomeData(level, isPremium).rentPrice.value;
  };
  const auto toTenths = [](float value) { return static_cast<float>(engine::RoundHalfEven(value * 10) / 10); };
  // Both factors compare with the plain rent of level 1 and are rounded to tenths: rents of 100
  // and 126 give 1.26, then 12.6, 13 and finally 1.3.
  popup->moneyMultiplier = toTenths(rent(next, false) / rent(1, false));
  popup->premiumMoneyMultiplier = toTenths(rent(next, true) / rent(1, false));
  popup->starsReward = game.GetStarsForItemUpgrade(UpgradeEventType::Room, next);
  popup->rwStarsReward = game.GetStarsForItemUpgrade(UpgradeEventType::RoomRw, next);
  if (activateZone) popup->placement = activateZone->GetPlacement();

  // The popup data may outlive the room, so each callback tests this reference before it touches
  // the room.
  const engine::Ref<RoomUpgrader> self = *this;
  popup->onPreviewClicked = [self, next](int option) {
    if (self) self->ShowOption(next, option, false);
  };
  popup->onOptionChosen = [self](int option, UpgradeEventType type) {
    if (self) self->DesignChosen(option, type);
  };
  popup->OnInitialized = [self] {
    // Comes before the test, so that touch returns even if the room is gone.
    ui::UIController::Instance->SetAllTouchState(true);
    if (!self) return;
    if (auto* apartment = dynamic_cast<hotel::Apartment*>(self->LinkedObject())) {
      apartment->ForceSetClean();
      apartment->SetBlocked(true);
    }
    self->HideAllOptions();
  };
  interface->PopupManager().CloseAll();
  // Lives as long as the popup or any request for it, wherever that waits. Gone without a choice, it leaves the first
  // design.
  const auto life = std::shared_ptr<void>(nullptr, [self, popup](void*) {
    // The deleter runs with the last copy of life, although the pointer is null. An empty
    // onOptionChosen means that a design was chosen. The popup data must not hold life itself: the
    // deleter holds the data, and the circle would keep both alive.
    if (!self || !popup->onOptionChosen) return;
    // Put off, so that the upgrade doesn't start in the middle of the destruction that led here.
    // The callback is emptied before it runs, so it can't run twice.
    engine::CallAfter(*self, 0, [popup] {
      ui::UIController::Instance->SetAllTouchState(true);
      std::exchange(popup->onOptionChosen, {})(0, UpgradeEventType::Room);
    });
  });
  interface->PopupManager().Show(ui::PopupType::SeveralOptionsPopup,
                                 [popup, life](ui::PopupBase& created) { created.Initialize(popup); });
}

void RoomUpgrader::DesignChosen(int option, UpgradeEventType type) {
  if (auto* apartment = dynamic_cast<hotel::Apartment*>(LinkedObject())) {
    apartment->SetBlocked(false);
    apartment->ForceSetClean();
  }
  engine::App::Get().preferences.SetInt(PendingKey(), 0);
  // Both are set before the base upgrade, since UpgradeActions reads the variant and LaunchStars
  // the type.
  upgradeEventType = type;
  _savedUpgradeVariant = option;
  HideAllOptions();
  // Calls the base class directly: Upgrade of this class would find the room unlocked and ask for
  // a design again.
  BaseUpgrader::Upgrade(false, false);
  engine::CallAfter(*this, 0.3f, [this] {
    if (session->Hotel) session->Hotel->SwitchToRoomUpgradeCamera(false);
    if (ui::UIController::Instance) ui::UIController::Instance->SetIsUpgrade(false);
    if (upgradeCamera) upgradeCamera->GetNode().SetActive(false);
  }).IgnoreTimeScale();
}

// --- Stars, zone, supplies ---

void RoomUpgrader::LaunchStars(bool isImmediate, bool force) {
  if (isImmediate || force || currentLevel == pendingLevel) return;
  // The higher of the two levels tells the first purchase: 0 and 1 give 1, and the stars start at
  // the zone; 1 and 2 give 2, and they start at the room.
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

void RoomUpgrader::SendAnalytics(bool isForce) {
  const auto* rateUs = GetNode().Get<core::RateUsTrigger>();
  // A level that brings up the rating request clears canShowInter, as does a forced upgrade.
  const bool asksForRating = rateUs && rateUs->level == currentLevel;
  session->Events->Emit(ItemUpgradeEvent{.item = *this, .force = isForce, .canShowInter = !isForce && !asksForRating});
}

void RoomUpgrader::SetResourcesSufficiencyState(bool sufficient, std::vector<builder::SupplyType> neededTypes,
                                                float scaler, bool immediate) {
  // This and the next fields are set before the event is raised, so that its listeners can read
  // the new values.
  SufficientResources = sufficient;
  if (auto* apartment = dynamic_cast<hotel::Apartment*>(LinkedObject()))
    apartment->SetFadeActive(!sufficient, immediate);
  NeededRes = std::move(neededTypes);
  IncomeDecreaseCoeff = scaler;
  OnResourcesStateChanged.Raise(sufficient);
}

void RoomUpgrader::SetResourcesLimitationVisibleState(bool isVisible, bool immediate) {
  if (auto* apartment = dynamic_cast<hotel::Apartment*>(LinkedObject())) apartment->HideShowFade(isVisible, immediate);
}

}  // namespace progression
