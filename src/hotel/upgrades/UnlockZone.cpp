#include "hotel/upgrades/UnlockZone.h"

#include <algorithm>
#include <cmath>

#include "core/Collections.h"
#include "core/GameEventSystem.h"
#include "core/GameStateService.h"
#include "core/ServiceLocator.h"
#include "economy/Wallet.h"
#include "economy/balance/GamePrices.h"
#include "economy/progress/CostsAndRewards.h"
#include "economy/progress/GameData.h"
#include "engine/App.h"
#include "hotel/BaseObject.h"
#include "hotel/GameSession.h"
#include "hotel/money/MoneyCollector.h"
#include "hotel/player/CharacterCarryHandler.h"
#include "hotel/player/PlayerCharacter.h"
#include "hotel/player/PlayerMovement.h"
#include "hotel/upgrades/InteractionWithZone.h"
#include "hotel/upgrades/UnlockZonePriceView.h"
#include "hotel/upgrades/UnlockZonePricesCalculator.h"
#include "hotel/upgrades/UnlockZoneTransferableItemsReceiver.h"
#include "ui/Feedback.h"
#include "ui/Input2DListener.h"
#include "ui/UIController.h"

namespace game {

namespace {

constexpr float kBeforePayment = 0.7f;  // seconds of standing still: a player who only stops for a moment buys nothing
// seconds when only the ring around the player's feet is on the tag: he may want something else
constexpr float kBesideTag = 2;
// While bills fly to the player, he must stand here this many times longer before he pays: he may have come only for
// the bills. Waiting for the last bill wouldn't work, since at a busy desk they never stop.
constexpr float kWhileBillsFly = 4;
constexpr float kOnEdge = 0.215f;  // metres from the tag's edge: a third of the player's ring still lies on it
constexpr float kStep = 0.1f;      // metres that a buyer has to move before he pays again
constexpr float kGrowth = 0.45f;   // seconds
// seconds; each withdrawal loses part of a unit, so one in every frame of a fast display would make paying take longer
constexpr float kBetweenWithdrawals = 0.015f;

/// Whether a popup, a camera flight or a visit to another world keeps the player from moving on.
bool IsPlayerHeldUp() {
  if (The<GameStateService>().CurrentState() != GameStateType::Ingame) return true;
  const auto* interface = ServiceLocator<UIController>::Get();
  return interface && (interface->PopupManager().IsAnyOpen() || interface->InputManager().AreTouchesBlocked());
}

}  // namespace

UnlockZone::UnlockZone() = default;
UnlockZone::~UnlockZone() = default;

void UnlockZone::Describe(engine::Fields<UnlockZone>& fields) {
  fields.Inherit<ActivateZone>()
      .Add<&UnlockZone::acceleration>("acceleration")
      .Add<&UnlockZone::PopupRootPosition>("PopupRootPosition");
}

void UnlockZone::Initialize(std::shared_ptr<game::Cost> levelCost, const RoomUpgradeData::IconVisualInfo* iconInfo,
                            std::function<engine::Ref<engine::Node>(const std::string&)> getTargetItemTransform,
                            const std::vector<std::string>& stringParams) {
  if (!_wasInitialized) {
    _wasInitialized = true;
    _session = ServiceLocator<GameSession>::Get();
    _defaultScale = GetNode().LocalScale();
    _priceView = GetNode().GetBelow<UnlockZonePriceView>(true);
    _pricesCalculator = std::make_unique<UnlockZonePricesCalculator>();
    _itemsReceiver = std::make_unique<UnlockZoneTransferableItemsReceiver>();
    _itemsReceiver->Initialize(*_session, *this);
    _itemsReceiver->OnPriceChanged.Add(this, &UnlockZone::ItemsReceiver_OnPriceChanged);
  }
  _cost = std::move(levelCost);
  _getTargetItemTransform = std::move(getTargetItemTransform);
  _isUnlocked = false;
  _characterNotAddingMoney = true;
  _pricesCalculator->SetCost(_cost, FullPrice());
  const int drainSeconds = std::max(The<GamePrices>().timeToWithdrawMoney, 1);
  _savedRate = _cost->prices.empty() ? 1 : _cost->MaxValue() / static_cast<float>(drainSeconds);
  if (_priceView) {
    _priceView->Initialize(_cost, FullPrice(), iconInfo, stringParams);
    _priceView->ShowItems();
  }
  _itemsReceiver->SetCost(_cost);
}

/// The price of the level that is paid here, before anything was paid.
float UnlockZone::FullPrice() const {
  const auto price = GetRoomUnlockDataRemote(TargetId());
  const auto* upgrader = linkedObject ? linkedObject->GetNode().Get<BaseUpgrader>() : nullptr;
  const bool isKnown = price && upgrader && upgrader->currentLevel < std::ssize(price->costs);
  const game::Cost& full = isKnown ? price->costs[upgrader->currentLevel] : *_cost;
  return full.prices.empty() ? 0 : full.prices[0].value;
}

void UnlockZone::MoveTo(const engine::Node& place) {
  if (const auto* area = place.Get<engine::Collider>()) {
    triggerZone->center = area->center;
    triggerZone->size = area->size;
  }
  GetNode().SetPosition(place.Position());
  if (!_wasInitialized || _isShown) GetNode().SetLocalScale(place.LocalScale());
  _defaultScale = place.LocalScale();
}

void UnlockZone::Deinitialize() {
  Hide();
  if (_itemsReceiver) _itemsReceiver->Deinitialize();
}

void UnlockZone::Show(bool immediate, std::function<void()> onComplete) {
  engine::KillTweensOf(GetNode());
  _isShown = true;
  if (_itemsReceiver) _itemsReceiver->Show();
  if (immediate) {
    GetNode().SetLocalScale(_defaultScale);
  } else {
    _grownAt = engine::App::Get().time.now + kGrowth;
    engine::TweenVector([this] { return GetNode().LocalScale(); },
                        [this](engine::vec3 s) { GetNode().SetLocalScale(s); }, _defaultScale, kGrowth)
        .With(engine::Ease::OutBack)
        .Link(GetNode())
        .OnComplete(std::move(onComplete));
  }
}

void UnlockZone::Hide() {
  engine::KillTweensOf(GetNode());
  _isShown = false;
  GetNode().SetLocalScale(0.0f);
  if (_itemsReceiver) _itemsReceiver->Hide();
  if (_priceView) _priceView->HideAbove();
  TryShowHideResourcesPopup(false);
}

// --- Who stands there ---

void UnlockZone::OnTriggerEnter(engine::Collider& other) {
  InteractionWithZone* character = Admit(other);
  if (!character) return;
  if (!Contains(characters, engine::Ref(character))) characters.emplace_back(character);
  if (!character->Player()) return;
  _character = character->Player();
  _characterNotAddingMoney = false;
  _lastItemsInPlayerHands.Clear();
  if (_cost) _costOnZoneEnter = *_cost;
  AddOnce(_character->tagsUnderfoot, engine::Ref(*this));
}

void UnlockZone::OnTriggerExit(engine::Collider& other) {
  auto* character = other.GetNode().Get<InteractionWithZone>();
  if (!character || std::erase(characters, engine::Ref(character)) == 0) return;
  if (!character->IsPlayer()) return;
  if (_priceView) _priceView->HideAbove();
  The<GameEventSystem>().Emit(OnCharacterStoppedAddingMoneyEvent{false});
  StopActivate();
  if (_character->carryHandler) _lastItemsInPlayerHands = _character->carryHandler->ItemsInHands();
  std::erase(_character->tagsUnderfoot, engine::Ref(*this));
  _character = nullptr;
  ShowOfferPopup(false);
  TryShowHideResourcesPopup(false);
}

/// Metres from the edge of the tag; 0 on the tag.
float UnlockZone::DistanceTo(engine::vec3 feet) const {
  const engine::Bounds area = triggerZone->WorldBounds();
  feet.y = area.Center().y;
  return glm::distance(feet, glm::clamp(feet, area.min, area.max));
}

/// A player at the edge of the tag counts as standing on it only when he can pay the whole price: otherwise a passer-by
/// would lose all he has.
bool UnlockZone::CanStopAt(engine::vec3 feet) const {
  return DistanceTo(feet) <= 0 || _isPaying || (_cost && The<Wallet>().HasResouces(*_cost));
}

/// A player whose money ran out here counts as standing on it until he leaves its area.
bool UnlockZone::IsUnder(engine::vec3 feet) const {
  if (!_isShown) return false;
  return _characterNotAddingMoney || (DistanceTo(feet) <= kOnEdge && CanStopAt(feet));
}

/// Tags lie side by side in a corridor: a player who stands on two pays only the nearest. A tag where his money ran out
/// comes last once he has stepped off it.
bool UnlockZone::IsNearest() const {
  const engine::vec3 feet = _character->GetNode().Position();
  const auto order = [feet](const UnlockZone& tag) {
    const bool wasLeft = tag._characterNotAddingMoney && tag.DistanceTo(feet) > 0;
    return std::pair(wasLeft, glm::distance(tag.GetNode().Position(), feet));
  };
  const UnlockZone* nearest = nullptr;
  for (const auto& tag : _character->tagsUnderfoot) {
    if (!tag || !tag->IsUnder(feet)) continue;
    if (!nearest || order(*tag) < order(*nearest)) nearest = tag.Get();
  }
  return nearest == this;
}

void UnlockZone::FollowNearest() {
  const bool isStanding = _character && _character->movement->Speed() <= 0;
  const bool isOnTag = isStanding && CanStopAt(_character->GetNode().Position());
  const bool isForTag = isOnTag && (_isPaying || !IsPlayerHeldUp());
  const bool isCalm = isForTag && (_isPaying || !_character->moneyCollector->IsCollecting());
  _standing = isForTag ? _standing + engine::App::Get().time.delta : 0;
  _calm = isCalm ? _calm + engine::App::Get().time.delta : 0;
  if (isStanding && engine::App::Get().time.now < _grownAt) WaitForStep(*_character);
  if (_buyer && glm::distance(_buyer->GetNode().Position(), _buyerPlace) > kStep) _buyer = nullptr;
  _isNearest = _character && !_buyer && IsNearest();
  if (!_priceView) return;
  if (!_isNearest) return _priceView->HideAbove();
  // not for a player who runs across
  if (isStanding && !_characterNotAddingMoney) _priceView->ShowAbove(_defaultScale.x);
}

/// The buyer has to take a step before he pays again, even when the next tag grows under his feet.
void UnlockZone::WaitForStep(PlayerCharacter& buyer) {
  _buyer = buyer;
  _buyerPlace = buyer.GetNode().Position();
}

void UnlockZone::StopActivate() {
  ActivateZone::StopActivate();
  Pause();
  _characterNotAddingMoney = true;
}

void UnlockZone::SetMoneySpendBlocked(bool isBlocked) {
  _moneySpendBlocked = isBlocked;
  if (isBlocked && _isPaying && _character) StopActivate();
}

// --- Paying ---

/// Nothing is bought behind an open popup, since the purchase might open a popup of its own.
bool UnlockZone::CanPay() const {
  const auto* interface = ServiceLocator<UIController>::Get();
  if (interface && interface->PopupManager().IsAnyOpen()) return false;
  if (engine::App::Get().time.delta <= 0) return false;  // while time stops, everybody seems to stand still
  if (!_isNearest || !_character) return false;
  const bool isBeside = DistanceTo(_character->GetNode().Position()) > 0;
  const float wait = isBeside ? kBesideTag : kBeforePayment;
  return !_isUnlocked && _cost && !_characterNotAddingMoney && !_moneySpendBlocked &&
         (_calm >= wait || _standing >= wait * kWhileBillsFly) &&
         The<GameStateService>().CurrentState() == GameStateType::Ingame;
}

void UnlockZone::OnUpdate() {
  FollowNearest();
  if (!CanPay()) return Pause();
  if (!_isPaying) BeginPayment();
  if (!_cost->prices.empty() && _cost->MaxValue() >= 1) {
    Pay(engine::App::Get().time.delta);
  } else {
    FinishMoneyPart();
  }
}

/// The payment goes on by itself once the player has stood still again for a moment.
void UnlockZone::Pause() {
  if (!std::exchange(_isPaying, false)) return;
  if (_character) _character->SetWidthdrawVfx(false, nullptr, game::Currency::None);
  UpdateView();
}

void UnlockZone::BeginPayment() {
  _isPaying = true;
  _rate = _savedRate;
  _accumulatedValue = 0;
  if (_cost->prices.empty()) return;
  const game::Currency currency = _cost->prices[0].currency;
  _valueOnMoneyTransferStart = The<Wallet>().GetValue(currency);
  _character->SetWidthdrawVfx(true, &GetNode(), currency);
}

void UnlockZone::Pay(float seconds) {
  Pulse();
  _rate += acceleration * seconds;
  _accumulatedValue += _rate * seconds;
  _sinceWithdrawal += seconds;
  if (_accumulatedValue < 1 || _sinceWithdrawal < kBetweenWithdrawals) return;
  _sinceWithdrawal = 0;
  const float chunk = std::min(_accumulatedValue, _cost->MaxValue());
  _accumulatedValue = 0;
  Withdraw(chunk > 1 ? std::floor(chunk) : chunk);
}

void UnlockZone::Withdraw(float chunk) {
  const game::Cost taken = The<Wallet>().ContinueWithdraw(_cost->UpTo(chunk), {.place = GetPlacement()});
  The<GameData>().Dirty();
  if (taken.IsZero()) {
    The<GameEventSystem>().Emit(OnCharacterStoppedAddingMoneyEvent{true});
    StopActivate();
    TryShowHideResourcesPopup(true);
    return ShowOfferPopup(IsPopupOfferAllowed());
  }
  _cost->Decrease(taken);
  UpdateView();
}

void UnlockZone::FinishMoneyPart() {
  _cost->SetAllPrice(0);  // a remainder of less than one unit is forgiven
  The<GameEventSystem>().Emit(OnCharacterStoppedAddingMoneyEvent{false});
  StopActivate();
  if (!_cost->IsZeroResources()) return TryShowHideResourcesPopup(true);
  OnComplete();
}

void UnlockZone::OnComplete() {
  if (_cost->IsZero() && !_isUnlocked) Unlock(UpgradePaymentType::soft);
}

void UnlockZone::Unlock(UpgradePaymentType type) {
  _isUnlocked = true;
  if (_isPaying) StopActivate();
  if (_character) {
    for (const auto& tag : _character->tagsUnderfoot) {
      if (tag) tag->WaitForStep(*_character);
    }
  }
  LastUpgradeType = type;
  ShowOfferPopup(false);  // else the player could pay a second time in it, with gems
  TryShowHideResourcesPopup(false);
  PlaySound(SoundType::cash_register);
  OnUnlock.Raise(TargetId());
}

// --- Carried items ---

void UnlockZone::ItemsReceiver_OnPriceChanged() {
  UpdateView();
  const bool isPaid = _cost->IsZero() && !_isPaying && !_itemsReceiver->HasItemsInAir();
  if (isPaid || !_itemsReceiver->IsTransferInProgress()) ReportDelivered();
  if (isPaid) return OnComplete();
  if (_character) TryShowHideResourcesPopup(true);
}

/// All that was brought since the player stepped on.
void UnlockZone::ReportDelivered() {
  const auto& inHands =
      _character && _character->carryHandler ? _character->carryHandler->ItemsInHands() : _lastItemsInPlayerHands;
  for (const TransferableItemSet& before : _costOnZoneEnter.transferItems) {
    const auto now = std::ranges::find(_cost->transferItems, before.type, &TransferableItemSet::type);
    const int delivered = before.value - (now == _cost->transferItems.end() ? 0 : now->value);
    if (delivered <= 0) continue;
    const int* left = inHands.Find(before.type);
    OnItemsTransferEnded.Raise(before.type, delivered, left ? *left : 0);
  }
}

void UnlockZone::ForceSetResourcesValue(const std::vector<TransferableItemSet>& items) {
  for (const TransferableItemSet& item : items) {
    const auto due = std::ranges::find(_cost->transferItems, item.type, &TransferableItemSet::type);
    if (due == _cost->transferItems.end()) throw std::logic_error("the zone doesn't ask for " + item.ToString());
    due->value = item.value;
  }
  _itemsReceiver->RefreshItems();
  The<GameData>().Dirty();
  UpdateView();
}

void UnlockZone::UpdateView() {
  if (_priceView) _priceView->UpdateView(_isPaying);
  onValuesUpdatedEvent.Raise();
}

}  // namespace game
