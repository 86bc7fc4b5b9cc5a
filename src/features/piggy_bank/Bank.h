#pragma once

#include <cstdint>

#include "core/Saved.h"
#include "engine/base/Event.h"
#include "features/piggy_bank/PiggyBankData.h"

namespace game::piggy_bank {

/// What is saved of the bank. Times are ticks since 1970 in the game's own time; `lastShowDate` is a midnight on the
/// clock of the device.
struct BankRecord {
  PiggyBankId id = PiggyBankId::none;
  int currentBoughtCount = 0;    // in this period
  int currentIdBoughtCount = 0;  // purchases of this bank; reset as soon as the next bank is chosen
  int globalBoughtCount = 0;
  int skipStreak = 0;  // periods that have ended since the last purchase or change of bank
  int eventNumber = 0;
  int collectedGems = 0;
  float currentCollectedSoft = 0;                     // the part of the next step that is earned
  std::int64_t offerStartTime = 0, offerEndTime = 0;  // during a pause: the earliest next start, and an empty date
  std::int64_t lastDayPopupShown = 0;
  std::int64_t lastShowDate = 0;
  PiggyBankState state = PiggyBankState::None;
  bool skipCooldown = false;  // the next pause is the short one, for players who were away
  bool lastChanceShown = false;

  static void Describe(engine::Fields<BankRecord>& fields);
};

/// The button's first appearance in this period was reported.
inline const Saved<bool> kWasButtonTold{"PiggyBankButtonWasShown"};

/// The piggy bank's gems: earned step by step, sold all at once. Which bank comes next depends on how the last ones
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
  /// For developers: adds or removes gems regardless of the limit of a period, or changes to another bank.
  void ChangeGems(int by);
  void Become(PiggyBankId id);

  /// Chooses and empties the bank for a new period.
  void StartAnew();
  /// Call it when a period has ended: too many of them since the last purchase lead to a smaller bank.
  void CountPeriod();

  /// Call it before a purchase: the player gets what the bank holds now, whatever happens until the store has
  /// delivered.
  void Promise();
  /// The gems that a purchase of this bank brings; at least as many as it must hold to be for sale.
  int GemsFor(PiggyBankId id) const;
  /// Empties a bank that was sold, and goes on to a larger one if there is one.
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
  double _periodStart = -1;  // when the period of `maxStepsPerPeriod` began; real seconds
  int _stepsInPeriod = 0;
};

}  // namespace game::piggy_bank
