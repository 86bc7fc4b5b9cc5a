/*
 * Drains money from the wallet while the player stands still in the zone, takes carried items
 * through _itemsReceiver, and raises OnUnlock once both parts of the price are paid.
 * OnTriggerEnter admits the payment, OnUpdate runs it frame by frame through Pay and Withdraw, and
 * FinishMoneyPart ends it; items come in separately through ItemsReceiver_OnPriceChanged. Either
 * side may finish last, so both call OnComplete, which checks the whole cost. They work on the
 * same _cost, which is lowered in place.
 */
#include "progression/UnlockZone.h"

#include <algorithm>
#include <cmath>

#include "core/ServiceLocator.h"
#include "engine/App.h"
#include "hotel/BaseObject.h"
#include "player/CharacterCarryHandler.h"
#include "player/PlayerCharacter.h"
#include "player/PlayerMovement.h"
#include "progression/InteractionWithZone.h"
#include "progression/ItemsTransferData.h"
#include "progression/UnlockZonePriceView.h"
#include "progression/UnlockZonePricesCalculator.h"
#include "progression/UnlockZoneTransferableItemsReceiver.h"
#include "startup/GameData.h"
#include "startup/GameSession.h"
#include "startup/GameStateService.h"
#include "ui/CurrencyEvents.h"
#include "ui/SoundService.h"
#include "ui/Wallet.h"

namespace progression {

UnlockZone::UnlockZone() = default;
UnlockZone::~UnlockZone() = default;

void UnlockZone::Describe(engine::Fields<UnlockZone>& fields) {
  fields.Inherit<ActivateZone>()
      .Add<&UnlockZone::acceleration>("acceleration")
      .Add<&UnlockZone::PopupRootPosition>("PopupRootPosition");
}

void UnlockZone::Initialize(std::shared_ptr<ui::Cost> levelCost, const RoomUpgradeData::IconVisualInfo* iconInfo,
                            UpgradeEventType,
                            std::function<engine::Ref<engine::Node>(const std::string&)> getTargetItemTransform,
                            const std::vector<std::string>& stringParams) {
  // The parts below are made once, however often Initialize runs; a second subscription would
  // handle each price change twice.
  if (!_wasInitialized) {
    _wasInitialized = true;
    _session = core::ServiceLocator<startup::GameSession>::Get();
    _defaultScale = GetNode().LocalScale();
    _priceView = GetNode().GetBelow<UnlockZonePriceView>(true);
    _pricesCalculator = std::make_unique<UnlockZonePricesCalculator>(_session->GameData);
    _itemsReceiver = std::make_unique<UnlockZoneTransferableItemsReceiver>();
    _itemsReceiver->Initialize(*_session, *this);
    _itemsReceiver->OnPriceChanged.Add(this, &UnlockZone::ItemsReceiver_OnPriceChanged);
  }
  _cost = std::move(levelCost);
  _getTargetItemTransform = std::move(getTargetItemTransform);
  _isUnlocked = false;
  // A player who already stands here has to step off and on again before the new price is drained.
  _characterNotAddingMoney = true;
  _pricesCalculator->SetCost(_cost, FullPrice());
  const int drainSeconds = std::max(_session->GameData->prices.timeToWithdrawMoney, 1);
  // The drain starts at what is left to pay over the configured seconds, at least one: 300 over 3
  // seconds is 100 a second.
  _savedRate = _cost->prices.empty() ? 1 : _cost->MaxValue() / static_cast<float>(drainSeconds);
  if (_priceView) {
    _priceView->Initialize(_cost, FullPrice(), iconInfo, stringParams);
    _priceView->ShowItems(*_session->GameData->itemsTransferData);
  }
  _itemsReceiver->SetCost(_cost);
}

/// Of the level that is paid here, before anything was paid.
float UnlockZone::FullPrice() const {
  const auto price = _session->GameData->GetRoomUnlockDataRemote(TargetId());
  const auto* upgrader = linkedObject ? linkedObject->GetNode().Get<BaseUpgrader>() : nullptr;
  // Costs are indexed by the level reached so far: at level 1, costs[1] is the price of level 2.
  // If the data or the upgrader is missing, or the level is beyond the list, the current cost
  // stands in. Of several prices the first one counts.
  const bool isKnown = price && upgrader && upgrader->currentLevel < std::ssize(price->costs);
  const ui::Cost& full = isKnown ? price->costs[upgrader->currentLevel] : *_cost;
  return full.prices.empty() ? 0 : full.prices[0].value;
}

void UnlockZone::Deinitialize() {
  Hide();
  if (_itemsReceiver) _itemsReceiver->Deinitialize();
}

void UnlockZone::Show(bool immediate, std::function<void()> onComplete) {
  // A tween left from the last change would go on writing the scale against this one.
  engine::KillTweensOf(GetNode());
  _isShown = true;
  if (_itemsReceiver) _itemsReceiver->Show();
  if (immediate) {
    GetNode().SetLocalScale(_defaultScale);
  } else {
    engine::TweenVector([this] { return GetNode().LocalScale(); },
                        [this](engine::vec3 s) { GetNode().SetLocalScale(s); }, _defaultScale, 0.45f)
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
  TryShowHideResourcesPopup(false);
}

// --- Who stands there ---

void UnlockZone::OnTriggerEnter(engine::Collider& other) {
  InteractionWithZone* character = Admit(other);
  if (!character) return;
  if (std::ranges::find(characters, engine::Ref(character)) == characters.end()) characters.emplace_back(character);
  if (!character->Player()) return;
  _character = character->Player();
  _characterNotAddingMoney = false;
  _lastItemsInPlayerHands.Clear();
  // A copy, so that ReportDelivered can compare it with the cost that goes down meanwhile.
  if (_cost) _costOnZoneEnter = *_cost;
}

void UnlockZone::OnTriggerExit(engine::Collider& other) {
  auto* character = other.GetNode().Get<InteractionWithZone>();
  if (!character || std::erase(characters, engine::Ref(character)) == 0) return;
  if (!character->IsPlayer()) return;
  _session->Events->Emit(OnCharacterStoppedAddingMoneyEvent{false});
  // Comes before _character is cleared, because StopActivate uses it to end the effect. The items
  // in hand are kept for deliveries that are reported after the player has left.
  StopActivate();
  if (_character->carryHandler) _lastItemsInPlayerHands = _character->carryHandler->ItemsInHands();
  _character = nullptr;
  ShowOfferPopup(false);
  TryShowHideResourcesPopup(false);
}

void UnlockZone::StopActivate() {
  ActivateZone::StopActivate();
  if (_character) _character->SetWidthdrawVfx(false, nullptr, ui::Currency::None);
  _characterNotAddingMoney = true;
  _isPaying = false;
}

void UnlockZone::SetMoneySpendBlocked(bool isBlocked) {
  _moneySpendBlocked = isBlocked;
  // Lifting the block doesn't resume a payment stopped here; the player must enter again.
  if (isBlocked && _isPaying && _character) StopActivate();
}

// --- Paying ---

bool UnlockZone::CanPay() const {
  // Walking just pauses the payment: _isPaying stays true, so it goes on at the rate reached so
  // far.
  return _isShown && !_isUnlocked && _cost && _character && !_characterNotAddingMoney && !_moneySpendBlocked &&
         _character->movement->Speed() <= 0 && _session->GameState->CurrentState() == startup::GameStateType::Ingame;
}

void UnlockZone::OnUpdate() {
  if (!CanPay()) return;
  if (!_isPaying) BeginPayment();
  // A rest below one unit isn't drained but goes to FinishMoneyPart.
  if (!_cost->prices.empty() && !_cost->IsZero() && _cost->prices[0].value >= 1) {
    Pay(engine::App::Get().time.delta);
  } else {
    FinishMoneyPart();
  }
}

void UnlockZone::BeginPayment() {
  _isPaying = true;
  _rate = _savedRate;
  _accumulatedValue = 0;
  if (_cost->prices.empty()) return;
  const ui::Currency currency = _cost->prices[0].currency;
  _valueOnMoneyTransferStart = _session->GameData->wallet->GetValue(currency);
  _character->SetWidthdrawVfx(true, &GetNode(), currency);
}

void UnlockZone::Pay(float seconds) {
  PlayHaptic();
  _rate += acceleration * seconds;
  _accumulatedValue += _rate * seconds;
  // Amounts below one are saved up for later frames.
  if (_accumulatedValue < 1) return;
  const float chunk = std::min(_accumulatedValue, _cost->prices[0].value);
  _accumulatedValue = 0;
  // Whole units are taken. With 2.6 saved up and 1.5 due, the chunk is 1.5 and 1 is asked for; the
  // 0.5 then left ends the payment in the next frame.
  Withdraw(chunk > 1 ? std::floor(chunk) : chunk);
}

void UnlockZone::Withdraw(float chunk) {
  ui::Wallet& wallet = *_session->GameData->wallet;
  const ui::Currency currency = _cost->prices[0].currency;
  const float before = wallet.GetValue(currency);
  const ui::Cost taken = wallet.ContinueWithdraw(_cost->CreateWithValue(chunk));
  _session->GameData->Dirty();
  const float amount = taken.prices.empty() ? 0 : taken.prices[0].value;
  // The wallet had nothing to give. StopActivate sets _characterNotAddingMoney, so OnUpdate
  // doesn't try again each frame.
  if (amount <= 0) {
    _session->Events->Emit(OnCharacterStoppedAddingMoneyEvent{true});
    StopActivate();
    TryShowHideResourcesPopup(true);
    return ShowOfferPopup(IsPopupOfferAllowed());
  }
  _session->Events->Emit(ui::CurrencyChangeEvent{
      .place = GetPlacement(), .currency = currency, .amount = -amount, .amountBefore = before});
  // Lowered by what the wallet gave, which needn't be the whole chunk.
  _cost->Decrease(taken);
  UpdateView();
}

void UnlockZone::FinishMoneyPart() {
  if (!_cost->prices.empty()) _cost->prices[0].value = 0;  // less than one is forgiven
  _session->Events->Emit(OnCharacterStoppedAddingMoneyEvent{false});
  StopActivate();
  UpdateView();
  // The money is paid but items are still due; their arrival completes the unlock.
  if (!_cost->IsZeroResources()) return TryShowHideResourcesPopup(true);
  OnComplete();
}

void UnlockZone::OnComplete() {
  if (_cost->IsZero() && !_isUnlocked) Unlock(UpgradePaymentType::soft);
}

void UnlockZone::Unlock(UpgradePaymentType type) {
  // Set before OnUnlock is raised, and that comes last, since a listener may call Initialize for
  // the next level, which resets the flag.
  _isUnlocked = true;
  if (_isPaying) StopActivate();
  LastUpgradeType = type;
  if (auto* sound = core::ServiceLocator<ui::SoundService>::Get()) sound->Play(ui::SoundType::cash_register);
  OnUnlock.Raise(TargetId());
}

// --- Carried items ---

void UnlockZone::ItemsReceiver_OnPriceChanged() {
  UpdateView();
  // Items still in the air hold back the unlock, and a running payment leaves it to
  // FinishMoneyPart.
  const bool isPaid = _cost->IsZero() && !_isPaying && !_itemsReceiver->HasItemsInAir();
  // Reported before OnComplete, whose listeners may replace the cost that the report compares.
  if (isPaid || !_itemsReceiver->IsTransferInProgress()) ReportDelivered();
  if (isPaid) return OnComplete();
  if (_character) TryShowHideResourcesPopup(true);
}

/// All that was brought since the player stepped on.
void UnlockZone::ReportDelivered() {
  const auto& inHands =
      _character && _character->carryHandler ? _character->carryHandler->ItemsInHands() : _lastItemsInPlayerHands;
  for (const ui::TransferableItemSet& before : _costOnZoneEnter.transferItems) {
    const auto now = std::ranges::find(_cost->transferItems, before.type, &ui::TransferableItemSet::type);
    // A type no longer in the cost counts as fully brought: 5 due on entry and 2 now give 3, no
    // entry now gives 5.
    const int delivered = before.value - (now == _cost->transferItems.end() ? 0 : now->value);
    if (delivered <= 0) continue;
    const int* left = inHands.Find(before.type);
    OnItemsTransferEnded.Raise(before.type, delivered, left ? *left : 0);
  }
}

// The values are the amounts still due, not the amounts brought, and a type that the cost lacks
// throws.
void UnlockZone::ForceSetResourcesValue(const std::vector<ui::TransferableItemSet>& items) {
  for (const ui::TransferableItemSet& item : items) {
    const auto due = std::ranges::find(_cost->transferItems, item.type, &ui::TransferableItemSet::type);
    if (due == _cost->transferItems.end()) throw std::logic_error("the zone doesn't ask for " + item.ToString());
    due->value = item.value;
  }
  _itemsReceiver->RefreshItems();
  _session->GameData->Dirty();
  UpdateView();
}

void UnlockZone::UpdateView() {
  if (_priceView) _priceView->UpdateView();
  onValuesUpdatedEvent.Raise();
}

void UnlockZone::PlayHaptic() {
  constexpr ui::HapticType kPulses[] = {ui::HapticType::Selection, ui::HapticType::LightImpact};
  // The two pulses alternate, and the index moves on when PlayVibration reports success.
  if (core::ServiceLocator<ui::VibrationService>::Get(true)->PlayVibration(kPulses[_hapticIndex])) {
    _hapticIndex = (_hapticIndex + 1) % std::size(kPulses);
  }
}

}  // namespace progression
