#pragma once

#include "features/piggy_bank/PiggyBankService.h"
#include "hotel/hud/CounterMoneyFlightHandler.h"
#include "hotel/hud/IconSwitcher.h"
#include "ui/SoundType.h"
#include "ui/UIEventTimer.h"

namespace game::piggy_bank {

/// Flies a gem in a high arc.
class GemFlight : public CounterMoneyFlightHandler {
 public:
  engine::Event<> OnLanded;

  static void Describe(engine::Fields<GemFlight>& fields);
  void FlyFromPlayer(int before, int now);

 protected:
  engine::vec2 CalculateFlyAwayPosition(engine::vec2 start, engine::vec2 offset) override;
  void AddSound(engine::Sequence& sequence, float firstArrival) override;

 private:
  SoundType _landingSound = SoundType::gem_flight;
};

/// The bank on the HUD, as long as there is one. With each step a gem flies into it, and breaks if it finds no room.
class PiggyBankButton : public engine::Component {
 public:
  static void Describe(engine::Fields<PiggyBankButton>& fields);
  void OnCreated() override;

 private:
  void CheckState();
  void ShowGems(int gems);
  void ShowIcon();
  void Bank_OnGemsChanged(int before, int now);
  void Bank_OnRefused();
  void Shatter();

  engine::Ref<BaseIconSwitcher> _icon;
  engine::Ref<engine::Text> _amount;
  engine::Ref<engine::Node> _counter, _fullRoot;
  engine::Ref<UIEventTimer> _timer;
  engine::Ref<GemFlight> _flight, _failFlight;
  PiggyBankFillState _lastState = PiggyBankFillState::None;
};

}  // namespace game::piggy_bank
