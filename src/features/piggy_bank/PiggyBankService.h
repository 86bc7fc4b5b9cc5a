#pragma once

#include <memory>

#include "core/GameEventSystem.h"
#include "economy/InappPopupOpenEvent.h"
#include "economy/Rewards.h"
#include "engine/task/Task.h"
#include "features/piggy_bank/Bank.h"

namespace game {
class GameSession;
}  // namespace game

namespace game::piggy_bank {

/// The bank of now, shown to the player.
struct ShowPiggyBank {
  bool opensOnTooltip = false;  // how it works, first
};

/// Says when there is a piggy bank: some days it fills while money is earned, then it rests.
class PiggyBankService : public engine::Mortal {
 public:
  using Source = InappPopupOpenEvent::OpenSource;

  PiggyBankService();
  ~PiggyBankService() override;

  engine::Event<> OnPiggyBankUnlocked;
  engine::Event<PiggyBankState> OnStateChanged;

  piggy_bank::Bank& Bank() { return _bank; }
  PiggyBankState State() const { return _bank.Record().state; }
  bool IsRunning() const { return State() == PiggyBankState::Active || State() == PiggyBankState::LastChance; }
  bool IsUnlocked() const;
  bool ShouldSellNoAds() const;
  /// What its buyer gets.
  Rewards ContentsOf(PiggyBankId id) const;
  engine::TimeSpan TimeLeft() const;

  void OpenHotel(GameSession& hotel);
  /// Goes on to the next state when it is time for it; the very first period begins with this.
  void CheckState();
  /// True once it was paid for; what is in it comes by itself.
  engine::Task<bool> Buy();
  /// Hands over what was paid for, and empties the bank in the same step.
  void Grant(PiggyBankId id, const std::string& productId);
  /// Because the player wants to see it. Ends when it is closed.
  engine::Task<> Open(Source source, bool opensOnTooltip = false);
  /// For developers: this state is over in a moment.
  void ForceEndTime();

 private:
  void ShowInTurn(Source source, float delay = 0);
  static engine::Task<> Present(GameSession& hotel, PiggyBankService& self, Source source, float delay);
  void Settle();
  engine::Task<> Unlock();
  void Tick(float);
  void SetState(PiggyBankState next);
  void BeginPeriod();
  void Rest();
  void UpdateMaxPrice();
  void ShowOnceToday();

  void Events_OnEmit(const IEvent& evt);
  void Bank_OnGemsChanged(int before, int now);

  piggy_bank::Bank _bank;
  bool _isUnlocked = false;
  engine::Ref<GameSession> _hotel;
  bool _isDue = false;  // waits for its moment to come before the player
};

}  // namespace game::piggy_bank
