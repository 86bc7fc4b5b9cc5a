#pragma once

#include <string>
#include <vector>

#include "engine/assets/Assets.h"
#include "engine/base/Enum.h"

namespace game::piggy_bank {

// clang-format off
#define PIGGY_BANK_IDS(X)                                                                                              \
  X(none, 0) X(piggy_bank_3, 1) X(piggy_bank_5, 2) X(piggy_bank_7, 3) X(piggy_bank_10, 4) X(piggy_bank_13, 5)          \
  X(piggy_bank_15, 6) X(piggy_bank_18, 7)
ENGINE_ENUM(PiggyBankId, PIGGY_BANK_IDS)

/// LastChance: the bank's time is over, but it can be bought until the popup that says so closes.
#define PIGGY_BANK_STATES(X) X(None, 0) X(Active, 1) X(Cooldown, 2) X(LastChance, 3)
ENGINE_ENUM(PiggyBankState, PIGGY_BANK_STATES)

#define PIGGY_BANK_FILLS(X) X(None, 0) X(Empty, 1) X(FilledLessThanBorder, 2) X(FilledMoreThanBorder, 3) X(FullyFilled, 4)
ENGINE_ENUM(PiggyBankFillState, PIGGY_BANK_FILLS)
// clang-format on

/// One of the banks that follow each other, from a small cheap one to a large one.
struct BankKind {
  PiggyBankId id = PiggyBankId::none;
  std::string inapp;   // the product of the store
  int minBorder = 0;   // gems that it must hold before it can be bought
  int maxBorder = 0;   // gems that it can hold
  float kCoeff = 0;    // share of the hotel's highest price that must be earned to fill the bank by one step
  int minPrice = 0;    // lower limit for that price
  int gemsReward = 1;  // gems a step

  static void Describe(engine::Fields<BankKind>& fields);
  /// Throws when a value is invalid.
  void Check() const;
};

/// The banks, their times and how they look. Numbers come from remote/piggyBankSettings.json and may be replaced by a
/// server, pictures and the order from config/PiggyBank.json.
struct PiggyBankData {
  struct Look {
    PiggyBankFillState state = PiggyBankFillState::None;
    engine::SpriteRef popupIcon, hudIcon;
    static void Describe(engine::Fields<Look>& fields);
  };

  std::vector<PiggyBankId> sequence;
  std::vector<Look> icons;
  engine::SpriteRef tooltipIcon;
  int tooltipActiveTime = 10;  // seconds until the explanation turns over by itself

  std::vector<BankKind> banks;
  PiggyBankId firstPiggyId = PiggyBankId::piggy_bank_5;
  int activeMinutes = 4320, cooldownMinutes = 4320;
  int absenceMinutes = 4320, cooldownAfterAbsenceMinutes = 1440;
  float collectingTimePeriod = 5;  // real seconds in which at most `maxStepsPerPeriod` steps count
  int maxStepsPerPeriod = 5;
  bool isNoAdsEnabled = true;  // a purchase also removes adverts

  static void Describe(engine::Fields<PiggyBankData>& fields);
  void Check(engine::ReadLog& log) const;

  static PiggyBankData Read();
  /// A document that can't be read changes nothing; a bank that can't work is left out. Both leave a line in the log.
  void FillRemote(const std::string& document);

  /// Null for a bank that isn't sold any more.
  const BankKind* Find(PiggyBankId id) const;
  const Look* FindLook(PiggyBankFillState state) const;
};

}  // namespace game::piggy_bank
