#pragma once

#include <memory>
#include <optional>

#include "core/GameEventSystem.h"
#include "economy/InappPopupOpenEvent.h"
#include "economy/Rewards.h"
#include "engine/task/Task.h"
#include "features/piggy_bank/Bank.h"

namespace game {
class GameSession;
}  // namespace game

namespace game::piggy_bank {

/// Shows the current bank to the player.
struct ShowPiggyBank {
  bool opensOnTooltip = false;  // explains first how the bank works
};

/// Decides when there is a piggy bank: for some days it fills while the player earns money, then there is a pause.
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
  /// True once it was paid for; `Grant` then hands over the contents.
  engine::Task<bool> Buy();
  /// Hands over what was paid for, and empties the bank in the same step.
  void Grant(PiggyBankId id, const std::string& productId);
  /// Shows the bank. The task ends when the popup is closed.
  engine::Task<> Open(Source source, bool opensOnTooltip = false);
  /// For developers: ends the present state within seconds.
  void ForceEndTime();

 private:
  void ShowInTurn(Source source);
  static engine::Task<> Present(GameSession& hotel, PiggyBankService& self);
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
  std::optional<Source> _due;  // why the popup waits for a moment that suits the player, perhaps in the next hotel
};

}  // namespace game::piggy_bank
