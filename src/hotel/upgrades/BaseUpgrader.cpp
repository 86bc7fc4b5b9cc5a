/*
 * Carries one hotel object through its levels: the saved level is restored, the zone sells the
 * next one, and each paid level is applied and announced. `Initialize` has to come first, since it
 * sets the data, session and zones handler that later calls rely on. From then on a payment
 * arrives as the zone's `OnUnlock` and leads to `Upgrade`, which either raises `currentLevel` or,
 * for a wing below its hotel level, only moves `pendingLevel` ahead. That gap later tells
 * `OnUpgradeUnlocked` to finish the paid level during the camera show instead of revealing a new
 * price tag.
 */
#include "hotel/upgrades/BaseUpgrader.h"

#include <algorithm>

#include "core/GameEventSystem.h"
#include "core/LowerCase.h"
#include "core/ServiceLocator.h"
#include "economy/balance/RemoteData.h"
#include "economy/balance/RoomUpgradeData.h"
#include "economy/progress/CostsAndRewards.h"
#include "economy/progress/GameData.h"
#include "economy/progress/HotelData.h"
#include "engine/App.h"
#include "engine/prefs/Preferences.h"
#include "hotel/BaseObject.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/player/CameraController.h"
#include "hotel/player/VirtualCameraZone.h"
#include "hotel/upgrades/LockedZone.h"
#include "hotel/upgrades/UnlockZone.h"
#include "hotel/upgrades/UpgradeEvents.h"
#include "hotel/upgrades/UpgradeLimiter.h"
#include "hotel/upgrades/UpgraderLockStateHandler.h"
#include "ui/Feedback.h"
#include "ui/VisibilityHelper.h"

namespace game {

namespace {

/// Whether the zone was revealed. Saved on this device only, so another device may reveal it again.
constexpr const char* kRevealKey = "WasLastUpgradeUnlocked";

/// The last level that the camera has pointed out as for sale.
constexpr const char* kPreviewKey = "PreviewedLevel";

engine::Preferences& Store() { return engine::App::Get().preferences; }

// The hotel's name is part of the key, so an object with the same id in two hotels keeps separate
// values.
std::string KeyOf(const char* what, const std::string& object, HotelId hotel) {
  return what + object + "_" + std::string(engine::ToName(hotel));
}

}  // namespace

// Defined here because the header only forward-declares `UpgraderLockStateHandler`, and a
// `unique_ptr` needs the complete type to destroy it.
BaseUpgrader::BaseUpgrader() = default;
BaseUpgrader::~BaseUpgrader() = default;

void BaseUpgrader::Describe(engine::Fields<BaseUpgrader>& fields) {
  fields.Add<&BaseUpgrader::activateZone>("activateZone")
      .Add<&BaseUpgrader::unlockType>("unlockType")
      .Add<&BaseUpgrader::upgradeType>("upgradeType")
      .Add<&BaseUpgrader::upgradeEventType>("upgradeEventType")
      .Add<&BaseUpgrader::analyticsPlacement>("analyticsPlacement")
      .Add<&BaseUpgrader::autoUpgrade>("autoUpgrade")
      .Add<&BaseUpgrader::previewUpgrade>("previewUpgrade");
}

void BaseUpgrader::OnEnabled() {
  // An enable before `Initialize` has finished does nothing; after that the state is checked
  // again, as `OnDisabled` has deinitialized the limiter.
  if (wasInitialized && limiter && zonesStateHandler) CheckUpgradeLimited();
}

void BaseUpgrader::OnDisabled() {
  if (limiter) limiter->Deinitialize();
}

// --- What is known of the object ---

BaseObject* BaseUpgrader::LinkedObject() const { return data ? data->target.Get() : nullptr; }

std::string BaseUpgrader::Id() const { return LinkedObject() ? LinkedObject()->id : std::string(); }

std::shared_ptr<game::Cost> BaseUpgrader::NextUpgradeCost() const {
  // Costs are indexed by the current level: at level 0, `costs[0]` is the price of level 1.
  if (IsFullyUpgraded() || !data || !data->costs || currentLevel >= std::ssize(data->costs->costs)) return nullptr;
  // Points at one entry but shares ownership of the whole `CostData`, so the entry stays valid
  // while somebody holds it, and payments change the saved record.
  return {data->costs, &data->costs->costs[currentLevel]};
}

engine::Node* BaseUpgrader::UnlockZoneRoot() const { return activateZone ? &activateZone->GetNode() : nullptr; }

std::string BaseUpgrader::RevealKey() const { return KeyOf(kRevealKey, Id(), session->hotel); }

bool BaseUpgrader::WasLastUpgradeUnlocked() const { return Store().GetInt(RevealKey()) == 1; }
void BaseUpgrader::SetWasLastUpgradeUnlocked(bool wasUnlocked) { Store().SetInt(RevealKey(), wasUnlocked); }

/// An older release kept one flag for an object in all hotels together.
void BaseUpgrader::MoveOldRevealFlag() {
  const std::string oldKey = kRevealKey + Id();
  if (!Store().Has(oldKey)) return;
  // The old value goes to the hotel that is open now. Deleting the old key afterwards keeps it
  // from overwriting newer flags at the next start.
  SetWasLastUpgradeUnlocked(Store().GetInt(oldKey) == 1);
  Store().Delete(oldKey);
}

// --- Start ---

void BaseUpgrader::Initialize(std::shared_ptr<BaseUpgradeData> upgradeData) {
  data = std::move(upgradeData);
  session = ServiceLocator<GameSession>::Get();
  // Has to precede everything that reads the reveal flag, as those readers know only the key with
  // the hotel in it.
  MoveOldRevealFlag();
  launchStarsResultDelay = 1.4f;
  ReadBalance();
  if (activateZone) PrepareZone();
  // Comes after `ReadBalance`, because the handler's context copies `limiter` and
  // `upgradeEventType`.
  InitializeZonesHandler();
  if (needReset) ResetSavedProgress();
  if (auto* room = GetNode().GetBelow<VirtualCameraZone>(true)) room->SetLinkedObject(data->target.Get());

  // Saved levels are replayed one by one: with a saved level of 3, `Upgrade` runs three times from
  // level 0. `wasInitialized` is still false meanwhile, so hotel levels aren't checked and the
  // saved reveal flag survives.
  pendingLevel = currentLevel;
  while (currentLevel < data->level && !IsFullyUpgraded()) Upgrade(true, true);
  wasInitialized = true;
  if (IsFullyUpgraded()) {
    zonesStateHandler->ForceSetState(UpgraderLockStateHandler::UnlockZoneState::FullyUpgraded);
  } else if (previewUpgrade) {
    PreviewUpgrade();
  }
}

/// The price list also says what kind of object it is, and which hotel level each step needs.
void BaseUpgrader::ReadBalance() {
  // A limiter already on the node is kept even if the object isn't on the price list; a new one is
  // added only for listed objects.
  limiter = GetNode().Get<UpgradeLimiter>();
  const ObjectInfo* object = The<RemoteData>().FindObject(Id());
  if (!object) return;
  upgradeEventType = object->kind;
  if (!limiter) limiter = GetNode().Add<UpgradeLimiter>();
  limiter->SetHotelLevels(object->hotelLevels);
}

void BaseUpgrader::PrepareZone() {
  // Names the level being sold, not the one owned: at `currentLevel` 2 the placement ends in "_3".
  activateZone->GetPlacement = [this] {
    return ToLower(engine::ToName(analyticsPlacement)) + "_" + std::to_string(currentLevel + 1);
  };
  activateZone->OnUnlock.Add(this, &BaseUpgrader::ActivateZone_OnUnlock);
  activateZone->OnItemsTransferEnded.Add(this, &BaseUpgrader::ActivateZone_OnItemsTransferEnded);
  activateZone->linkedObject = data->target;
  UpdateUnlockZone();
  const engine::Node& zone = activateZone->GetNode();
  // `EndGameZones` places its tags at this node and skips objects without one, so an upgrader with
  // no `activateZone` gets none.
  engine::Node& original = GetScene().CreateNode("CopyOfOriginal");
  original.SetPosition(zone.Position());
  original.SetRotation(zone.Rotation());
  original.SetLocalScale(zone.LocalScale());
  _activeZoneCachedTransform = original;
  activateZone->Hide();
}

void BaseUpgrader::Deinitialize() {
  if (activateZone) activateZone->Deinitialize();
}

void BaseUpgrader::InitializeZonesHandler() {
  UpgraderLockStateHandler::Ctx context;
  context.rootObject = GetNode();
  context.activateZone = activateZone;
  context.limiter = limiter;
  context.upgradeEventType = upgradeEventType;
  // The callbacks read live values at each call, whereas the limiter, event type and save id are
  // fixed when the context is filled.
  context.getZonePosition = [this] { return GetUnlockZonePosition(); };
  context.getIsFullyUpgraded = [this] { return IsFullyUpgraded(); };
  context.getLevel = [this] { return currentLevel; };
  context.itemSaveId = Id() + "_" + std::string(engine::ToName(session->hotel));
  context.getNextUpgradeCost = [this] { return NextUpgradeCost(); };
  context.onUpgradeUnlocked = [this](std::function<void()> show) { OnUpgradeUnlocked(std::move(show)); };
  context.onUpgradeZoneShownUnlocked = [this] { OnUpgradeZoneShownUnlocked(); };
  if (auto* sign = GetNode().GetBelow<LockedZone>(true)) context.lockedZone = *sign;
  zonesStateHandler = std::make_unique<UpgraderLockStateHandler>(std::move(context));
}

void BaseUpgrader::ResetSavedProgress() {
  SetWasLastUpgradeUnlocked(false);
  // If a preview of level 3 stayed on record, `PreviewUpgrade` would skip levels 1 to 3 after the
  // reset.
  Store().Delete(KeyOf(kPreviewKey, Id(), session->hotel));
  needReset = false;
}

// --- Levels ---

void BaseUpgrader::RaiseLevel(int level) {
  currentLevel = level;
  // At the last level there is no next cost, so the zone isn't set up again.
  if (NextUpgradeCost()) UpdateUnlockZone();
  if (wasInitialized) SetWasLastUpgradeUnlocked(false);  // the next zone is to be revealed anew
}

// A wing may pass through here twice for one level. Paid at level 1 too early, it gets
// `pendingLevel` 2, a zero price and its stars; once the hotel level is reached, the second call
// raises `currentLevel` to 2, and `LaunchStars` gives nothing because both numbers are equal.
void BaseUpgrader::Upgrade(bool isImmediate, bool force) {
  // Only wings (`Zone`) wait for their hotel level after they are paid; the camera shows them when it is reached.
  const bool isAllowed = !wasInitialized || zonesStateHandler->CanUnlockLevel(currentLevel);
  canUnlock = isAllowed || upgradeEventType != UpgradeEventType::Zone;
  if (canUnlock) {
    RaiseLevel(currentLevel + 1);
  } else {
    pendingLevel = currentLevel + 1;
    // The zero price is what survives a restart: `pendingLevel` then starts equal to
    // `currentLevel`, and `CheckCanAutoUpgrade` recognizes the paid level by its price.
    if (const auto cost = NextUpgradeCost()) cost->SetAllPrice(0);
    SetWasLastUpgradeUnlocked(false);  // the wing stays closed behind a sign that names the hotel level it needs
  }
  // Has to run before `pendingLevel` catches up at the end, since equal levels mean that the stars
  // were already given.
  LaunchStars(isImmediate, force);
  if (canUnlock) {
    if (!isImmediate && !force) {
      Vibrate(HapticType::MediumImpact);
      PlayMusic();
    }
    UpgradeActions(isImmediate, force);
    if (currentLevel == 1) The<HotelData>().UnlockItem(Id());
    TellLevel(force);
    OnItemLevelChanged.Raise(currentLevel, force);
  }
  if (!force) CheckUpgradeLimited();
  if (canUnlock) pendingLevel = currentLevel;
}

void BaseUpgrader::CheckCanAutoUpgrade() {
  // With prices 0, 0 and 50 from level 0, this stops at level 2. `canUnlock` ends the loop for a
  // paid wing that must wait: its price is zero and its level doesn't move, so the loop would
  // never end otherwise.
  while (wasInitialized && autoUpgrade && canUnlock) {
    const auto cost = NextUpgradeCost();
    if (!cost || !cost->IsZero()) return;
    Upgrade(true, true);
  }
}

void BaseUpgrader::CheckUpgradeLimited() {
  if (zonesStateHandler) zonesStateHandler->CheckState();
}

void BaseUpgrader::ForceFullUpgrade() {
  // Ends when a pass leaves `currentLevel` unchanged; a waiting wing would otherwise repeat
  // forever.
  for (int before = -1; !IsFullyUpgraded() && currentLevel != before;) {
    before = currentLevel;
    Upgrade(true, false);  // a wing whose hotel level isn't reached is only marked as paid
  }
}

void BaseUpgrader::ActivateZone_OnUnlock(std::string) {
  The<GameData>().Dirty();
  Upgrade(false, false);
}

void BaseUpgrader::ActivateZone_OnItemsTransferEnded(TransferableItemType type, int amount, int amountLeft) {
  // Taken from the price list, because `data->costs` holds only what is left to pay, while the
  // event reports the item's listed amount too.
  const auto price = GetRoomUnlockDataRemote(Id());
  if (!price || currentLevel >= std::ssize(price->costs)) return;
  const auto& items = price->costs[currentLevel].transferItems;
  const auto item = std::ranges::find(items, type, &TransferableItemSet::type);
  if (item == items.end()) return;
  The<GameEventSystem>().Emit(OnPlayerAddedResourcesToZone{type, amount, amountLeft, item->value,
                                                           static_cast<int>(item - items.begin()), Id()});
}

// --- Stars, zones, shows ---

void BaseUpgrader::CollectStars(UpgradeEventType type, engine::vec3 from, float delay) {
  // The higher number is the level just paid: `currentLevel` after a normal upgrade,
  // `pendingLevel` for a wing that still waits.
  const int stars = GetStarsForItemUpgrade(type, std::max(pendingLevel, currentLevel));
  if (stars <= 0) return;
  session->CollectStars(stars, from + engine::kUp * 0.5f, ToLower(engine::ToName(upgradeEventType)), delay);
}

void BaseUpgrader::LaunchStars(bool isImmediate, bool force) {
  if (isImmediate || force || !activateZone || currentLevel == pendingLevel) return;
  // `Initialize` sets the delay to 1.4; the 0.85 serves when the field is zero or negative.
  CollectStars(upgradeEventType, activateZone->GetNode().Position(),
               launchStarsResultDelay > 0 ? launchStarsResultDelay : 0.85f);
}

void BaseUpgrader::InitializeZone(std::vector<std::string> textParameters) {
  const auto cost = NextUpgradeCost();
  if (!activateZone || !cost) return;
  const auto& looks = The<RoomUpgradeData>();
  // The zone receives the shared cost itself, not a copy, so what is paid there lands in the saved
  // record.
  activateZone->Initialize(cost, looks.GetIconInfoByZoneType(NextZoneType()), data->getItemSourceRoom, textParameters);
}

void BaseUpgrader::UpdateUnlockZone() { InitializeZone({}); }

engine::vec3 BaseUpgrader::GetUnlockZonePosition() const {
  return activateZone ? activateZone->GetNode().Position() : engine::vec3(0);
}

void BaseUpgrader::TellLevel(bool isForce) {
  // Forced levels are announced as well; listeners tell them apart by `force`.
  The<GameEventSystem>().Emit(ItemUpgradeEvent{.item = *this, .force = isForce, .canShowInter = !isForce});
}

// With `pendingLevel` 2 and `currentLevel` 1 the level is already paid, so the camera show applies
// it. Otherwise the show reveals the next price tag. Both hold a `Ref`, because the upgrader may
// be destroyed before the show runs.
void BaseUpgrader::OnUpgradeUnlocked(std::function<void()> showAction) {
  if (pendingLevel > currentLevel) {
    The<GameEventSystem>().Emit(
        ShowUpgradeEvent{UnlockZoneRoot(), 0.5f, 0.5f, [self = engine::Ref<BaseUpgrader>(*this), showAction] {
                           if (self) self->Upgrade(false, false);
                           if (showAction) showAction();
                         }});
    return;
  }
  const engine::Ref<BaseUpgrader> self = *this;
  The<GameEventSystem>().Emit(ShowUpgradeUnlockEvent{
      [self] { return engine::Ref<engine::Node>(self ? self->UnlockZoneRoot() : nullptr); }, std::move(showAction),
      0.5f, upgradeEventType, [self] { return !self || self->IsZoneInsideCamFrustrum(); }, ApartmentZone});
}

void BaseUpgrader::OnUpgradeZoneShownUnlocked() { The<GameEventSystem>().Emit(ItemUpgradeUnlockedEvent{*this}); }

void BaseUpgrader::SetShouldPreviewUpgrade(bool shouldPreview) {
  if (shouldPreview == previewUpgrade) return;
  previewUpgrade = shouldPreview;
  // Before `Initialize` the wish is only remembered, since the preview needs the session for its
  // key; `Initialize` carries it out at its end.
  if (previewUpgrade && wasInitialized) PreviewUpgrade();
}

void BaseUpgrader::PreviewUpgrade() {
  const std::string shownKey = KeyOf(kPreviewKey, Id(), session->hotel);
  const int next = currentLevel + 1;
  if (GetNode().IsActive() && CanUpgrade() && Store().GetInt(shownKey) < next) {
    // The level is recorded in `onShown`, so a show that never took place can be offered again.
    // The callback copies the key and number and doesn't need the upgrader to be alive.
    The<GameEventSystem>().Emit(SimpleShowEvent{
        .target = UnlockZoneRoot(), .onShown = [=] { Store().SetInt(shownKey, next); }, .canBeQueued = true});
  }
  previewUpgrade = false;
}

bool BaseUpgrader::IsZoneInsideCamFrustrum() const {
  // With no zone or camera to test, the answer is true, as `OnUpgradeUnlocked` also answers for a
  // destroyed upgrader.
  if (!activateZone || !session->Hotel || !session->Hotel->worldCamera) return true;
  return VisibilityHelper::IsVisible(activateZone->GetNode().Position(), *session->Hotel->worldCamera);
}

}  // namespace game
