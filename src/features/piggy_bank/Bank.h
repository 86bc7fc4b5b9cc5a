#pragma once

#include <cstdint>

#include "core/Saved.h"
#include "engine/base/Event.h"
#include "features/piggy_bank/PiggyBankData.h"

namespace game::piggy_bank {

/// What is saved of the bank. Times are ticks since 1970 on the clock of the device.
struct BankRecord {
  PiggyBankId id = PiggyBankId::none;
  int currentBoughtCount = 0;    // in this period
  int currentIdBoughtCount = 0;  // of this bank; never more than 0 for long
  int globalBoughtCount = 0;
  int skipStreak = 0;  // periods since the last purchase or change of bank
  int eventNumber = 0;
  int collectedGems = 0;
  float currentCollectedSoft = 0;                     // the part of the next step that is earned
  std::int64_t offerStartTime = 0, offerEndTime = 0;  // while it rests: when the next period may start, and none
  std::int64_t lastDayPopupShown = 0;
  std::int64_t lastShowDate = 0;
  PiggyBankState state = PiggyBankState::None;
  bool skipCooldown = false;  // the next rest is the short one
  bool lastChanceShown = false;

  static void Describe(engine::Fields<BankRecord>& fields);
};

/// The gems in the bank: earned step by step, sold all at once. Which bank comes next depends on how the last ones
/// were sold.
class Bank : public engine::Mortal {
 public:
  explicit Bank(PiggyBankData data);

  engine::Event<int, int> OnGemsChanged;  // before, now
  engine::Event<> OnRefused;              // a step was earned, and there is no room for it

  const PiggyBankData& Data() const { return _data; }
  const BankKind& Kind() const { return _kind; }
  const BankRecord& Record() const { return _record; }
  template <class Change>
  void Edit(Change change) {
    change(_record);
    Save();
  }

  int Gems() const { return _record.collectedGems; }
  PiggyBankFillState FillState() const;
  bool CanBuy() const { return Gems() >= _kind.minBorder; }

  /// Steps cost more in a hotel where everything does.
  void SetHighestPrice(float price) { _highestPrice = price; }
  /// Soft money that has to be earned for a step.
  float Target() const;
  void AddSoft(float amount);
  void AddGems(int amount);
  /// For developers: up or down, whatever the limits of a period; and another bank.
  void ChangeGems(int by);
  void Become(PiggyBankId id);

  /// For a new period.
  void StartAnew();
  /// Its time is over.
  void CountPeriod();

  /// The player wants to buy it as it is now: whatever happens until the store has delivered, he gets this.
  void Promise();
  /// What a purchase of this bank brings; never less than it is sold with.
  int GemsFor(PiggyBankId id) const;
  /// Its gems are the player's, and the next bank is a larger one.
  void Sell(PiggyBankId id);

 private:
  struct Promised {
    PiggyBankId id = PiggyBankId::none;
    int gems = 0;
    static void Describe(engine::Fields<Promised>& fields) {
      fields.Add<&Promised::id>("id").Add<&Promised::gems>("gems");
    }
  };

  void Save() const { _savedRecord.Set(_record); }
  PiggyBankId ChooseNext() const;
  void TakeNext();
  void Take(const BankKind& kind);

  const Saved<BankRecord> _savedRecord{"PiggyBankSaves"};
  const Saved<Promised> _promised{"PiggyBankPromised"};
  PiggyBankData _data;
  BankRecord _record;
  BankKind _kind;
  float _highestPrice = 0;
  double _periodStart = -1;  // of the limit of steps; real seconds
  int _stepsInPeriod = 0;
};

}  // namespace game::piggy_bank
