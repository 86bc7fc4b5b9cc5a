/*
 * Runs one bill from its set-up to its pick-up: shows the skin that fits the premium income, works
 * out the bill's worth, throws it and frees it for a collector's flight. Init comes first, because
 * both skin and worth depend on the source. The premium factor is applied when the worth is asked
 * for, so a bill is paid by the state at that moment, not by the state when it was made.
 */
#include "hotel/money/Money.h"

#include "core/ServiceLocator.h"
#include "economy/CurrencyEvents.h"
#include "economy/ReactiveData.h"
#include "economy/Wallet.h"
#include "engine/App.h"
#include "engine/base/Log.h"
#include "engine/tween/Tween.h"
#include "hotel/GameSession.h"

namespace game {

using engine::vec3;

namespace {

constexpr float kUsualForce = 5;
constexpr float kBillMass = 1.4f;  // keeps a thrown bill within a few steps

bool IsPremiumIncomeActive() {
  const GameSession* session = ServiceLocator<GameSession>::Get();
  return session && ServiceLocator<ReactiveData>::IsRegistered() && The<ReactiveData>().PremiumIncomeActive.Value();
}

}  // namespace

Money::~Money() {
  if (_premiumIncome) _premiumIncome->Dispose();
}

void Money::Describe(engine::Fields<Money>& fields) {
  fields.Add<&Money::currency>("currency")
      .Add<&Money::rb>("rb")
      .Add<&Money::col>("col")
      .Add<&Money::defaultSkin>("defaultSkin")
      .Add<&Money::premiumSkin>("premiumSkin");
}

void Money::Init(MoneySourceTarget source, bool triggerPiggy) {
  Source = source;
  TriggerPiggy = triggerPiggy;
  UpdateSkin(IsPremiumIncomeActive());
  const GameSession* session = ServiceLocator<GameSession>::Get();
  // A second Init, as when a bill is put on a stack, refreshes only source, piggy flag and skin;
  // the first subscription stays.
  if (_premiumIncome || !session || !ServiceLocator<ReactiveData>::IsRegistered()) return;
  _premiumIncome = The<ReactiveData>().PremiumIncomeActive.SubscribeWithSkip({this, &Money::UpdateSkin});
}

void Money::UpdateSkin(bool isPremiumIncomeActive) {
  const bool isPremium = AffectedByPremiumIncome() && isPremiumIncomeActive;
  defaultSkin->SetActive(!isPremium);
  premiumSkin->SetActive(isPremium);
}

float Money::Worth(float baseValue, MoneySourceTarget source) {
  // With the premium income on, a base value of 10 is worth 20, but from Instant_Offer it stays
  // 10.
  return IsAffectedByPremiumIncome(source) && IsPremiumIncomeActive() ? baseValue * kPremiumIncome : baseValue;
}

void Money::Drop(float collectTimeout, float force) {
  // The usual force gives 5 / 1.4, about 3.6. Zero counts as a real force; only a negative one is
  // replaced.
  const float strength = (force < 0 ? kUsualForce : force) / kBillMass;
  const engine::vec2 side = engine::App::Get().random.InUnitCircle();
  // The sideways part is at most as long as the upward part, so the throw leans no more than 45
  // degrees.
  rb->Throw(vec3(side.x, 1, side.y) * strength);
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

void PayToWallet(const Price& price, const std::string& place, bool triggerPiggy) {
  The<Wallet>().Accrue(price, {.place = place, .triggersPiggyBank = triggerPiggy});
}

}  // namespace game
