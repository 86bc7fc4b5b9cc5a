/*
 * Handles money as an object in the hotel, with its look, worth, throw and pick-up, and pays sums
 * to the session. `Init` records the source and sets the skin, then keeps the skin in step with
 * the premium income flag. `Drop` throws the object and allows collecting after a delay; `Take`
 * forbids it again and frees the node from physics, tweens and parent. `PayToWallet` needs no
 * money object, only the session.
 */
#include "hotel/Money.h"

#include "core/GameEventSystem.h"
#include "core/ReactiveData.h"
#include "core/ServiceLocator.h"
#include "engine/App.h"
#include "engine/base/Log.h"
#include "engine/tween/Tween.h"
#include "startup/GameData.h"
#include "startup/GameSession.h"
#include "ui/CurrencyEvents.h"
#include "ui/Wallet.h"

namespace hotel {

using engine::vec3;
using startup::GameSession;

namespace {

constexpr float kUsualForce = 5;
constexpr float kBillMass = 1.4f;  // keeps a thrown bill within a few steps

bool IsPremiumIncomeActive() {
  const GameSession* session = core::ServiceLocator<GameSession>::Get();
  return session && session->ReactiveData && session->ReactiveData->PremiumIncomeActive.Value();
}

}  // namespace

void Money::Describe(engine::Fields<Money>& fields) {
  fields.Add<&Money::currency>("currency")
      .Add<&Money::rb>("rb")
      .Add<&Money::col>("col")
      .Add<&Money::defaultSkin>("defaultSkin")
      .Add<&Money::premiumSkin>("premiumSkin");
}

void Money::Init(ui::MoneySourceTarget source, bool triggerPiggy) {
  Source = source;
  TriggerPiggy = triggerPiggy;
  UpdateSkin(IsPremiumIncomeActive());
  const GameSession* session = core::ServiceLocator<GameSession>::Get();
  // A repeated `Init` keeps the first subscription. The skin was set just above, so without a
  // session it simply stays as it is.
  if (_premiumIncome || !session || !session->ReactiveData) return;
  _premiumIncome = session->ReactiveData->PremiumIncomeActive.SubscribeWithSkip({this, &Money::UpdateSkin});
}

void Money::UpdateSkin(bool isPremiumIncomeActive) {
  const bool isPremium = AffectedByPremiumIncome() && isPremiumIncomeActive;
  defaultSkin->SetActive(!isPremium);
  premiumSkin->SetActive(isPremium);
}

float Money::Worth(float baseValue, ui::MoneySourceTarget source) {
  // With premium income active, 10 from an affected source is worth 20; without a session it stays
  // 10.
  return IsAffectedByPremiumIncome(source) && IsPremiumIncomeActive() ? baseValue * 2 : baseValue;
}

void Money::Drop(float collectTimeout, float force) {
  // A negative force asks for the usual one: 5 / 1.4 gives about 3.57. Zero is kept, and gives no
  // push.
  const float strength = (force < 0 ? kUsualForce : force) / kBillMass;
  const engine::vec2 side = engine::App::Get().random.InUnitCircle();
  rb->Throw(vec3(side.x, 1, side.y) * strength);
  // Detached, so `Drop` returns without waiting and the delay runs on by itself.
  LetCollectAfter(collectTimeout).Detach();
}

engine::Task<> Money::LetCollectAfter(float seconds) {
  co_await engine::Seconds(seconds);
  IsCanCollect = true;
}

void Money::Take() {
  _isTaken = true;
  IsCanCollect = false;
  rb->Stop();
  col->SetEnabled(false);
  engine::KillTweensOf(GetNode());  // it may still have been flying to a stack
  GetNode().SetParent(nullptr, true);
}

void PayToWallet(GameSession& session, const ui::Price& price, const std::string& place, bool triggerPiggy) {
  // The event goes out before `CollectMoney`, so that `amountBefore` is the balance without this
  // payment.
  try {
    session.Events->Emit(ui::CurrencyChangeEvent{.place = place,
                                                 .currency = price.currency,
                                                 .amount = price.value,
                                                 .amountBefore = session.GameData->wallet->GetValue(price.currency),
                                                 .triggerPiggyBank = triggerPiggy});
  } catch (const std::exception& error) {  // whatever a listener does, the money is the player's
    engine::LogError("A payment from {} was not heard by all: {}", place, error.what());
  }
  session.CollectMoney(price);
}

}  // namespace hotel
