/*
 * Builds the settings of the piggy bank from an asset and one or two JSON documents. Read loads
 * the pictures and the order first, then applies the authored numbers and finally those of the
 * server. FillRemote checks each document on a copy and replaces the present data only if the
 * whole succeeds, so a bad document leaves the earlier values in force.
 */
#include "features/piggy_bank/PiggyBankData.h"

#include <algorithm>
#include <stdexcept>

#include "economy/balance/Limits.h"
#include "economy/balance/RemoteRows.h"
#include "economy/balance/TessomGameConfig.h"
#include "engine/App.h"
#include "engine/data/Records.h"

namespace game::piggy_bank {

namespace {

constexpr const char* kProblem = "Exception deserializing piggy info: ";

// Mirrors the names in the JSON document; FillRemote translates them into the fields of
// PiggyBankData.
struct PiggyBankRemoteInfo {
  int activeTime = 4320, cooldown = 4320, cooldownAfterAbscence = 1440;
  int abscenceDaysToSkipCooldown = 4320;  // minutes, whatever it is called
  int noAdsEnabled = 1;
  float collectingTimePeriod = 5;
  int maxGemsPerPeriod = 5;
  PiggyBankId firstPiggyId = PiggyBankId::piggy_bank_5;
  std::vector<BankKind> infos;

  static void Describe(engine::Fields<PiggyBankRemoteInfo>& fields) {
    using T = PiggyBankRemoteInfo;
    fields.Add<&T::activeTime>("activeTime").Add<&T::cooldown>("cooldown");
    fields.Add<&T::cooldownAfterAbscence>("cooldownAfterAbscence");
    fields.Add<&T::abscenceDaysToSkipCooldown>("abscenceDaysToSkipCooldown").Add<&T::noAdsEnabled>("noAdsEnabled");
    fields.Add<&T::collectingTimePeriod>("collectingTimePeriod").Add<&T::maxGemsPerPeriod>("maxGemsPerPeriod");
    fields.Add<&T::firstPiggyId>("firstPiggyId").Add<&T::infos>("infos");
  }
};

// The upper limit of 525600 minutes is 365 days.
int Minutes(int value, double least = 0) { return static_cast<int>(Limits{least, 525600}.Check(value)); }

}  // namespace

void BankKind::Describe(engine::Fields<BankKind>& fields) {
  using T = BankKind;
  fields.Add<&T::id>("id").Add<&T::inapp>("inapp").Add<&T::minBorder>("minBorder").Add<&T::maxBorder>("maxBorder");
  fields.Add<&T::kCoeff>("kCoeff").Add<&T::minPrice>("minPrice").Add<&T::gemsReward>("gemsReward");
}

void BankKind::Check() const {
  // Bank uses the id none for "not chosen yet", so no real bank may have it.
  if (id == PiggyBankId::none || inapp.empty()) throw std::runtime_error("a bank without id or product");
  limits::kReward.Check(minBorder);
  // The capacity must reach the border for sale: with a minBorder of 40, a maxBorder of 30 could
  // never be sold.
  Limits{static_cast<double>(minBorder), limits::kReward.most}.Check(maxBorder);
  // A share of 0 would make Bank::Target 0, and AddSoft divides by it.
  Limits{0.001, 100}.Check(kCoeff);
  limits::kStock.Check(minPrice);
  limits::kAmount.Check(gemsReward);
}

void PiggyBankData::Look::Describe(engine::Fields<Look>& fields) {
  fields.Add<&Look::state>("state").Add<&Look::popupIcon>("popupIcon").Add<&Look::hudIcon>("hudIcon");
}

void PiggyBankData::Describe(engine::Fields<PiggyBankData>& fields) {
  using T = PiggyBankData;
  fields.Add<&T::sequence>("sequence").Add<&T::icons>("icons").Add<&T::tooltipIcon>("tooltipIcon");
  fields.Add<&T::tooltipActiveTime>("tooltipActiveTime");
}

void PiggyBankData::Check(engine::ReadLog& log) const {
  // Only the order is checked here, as the banks are filled in later by FillRemote.
  if (sequence.empty()) log.Error("no banks in the sequence");
}

PiggyBankData PiggyBankData::Read() {
  PiggyBankData data;
  engine::App::Get().assets.Read("PiggyBank", data);
  const std::string& authored = DefaultDocument("piggyBankSettings");
  data.FillRemote(authored);
  // The authored document has already been applied, so an identical one is skipped. If the
  // server's can't be used, the authored numbers remain.
  if (Remote().piggyBankSettings != authored) data.FillRemote(Remote().piggyBankSettings);
  return data;
}

void PiggyBankData::FillRemote(const std::string& document) {
  Attempt(kProblem, [&] {
    const auto remote = engine::ParseJson<PiggyBankRemoteInfo>(document);
    PiggyBankData filled = *this;
    // The active time needs at least one minute, whereas the pauses may be 0.
    filled.activeMinutes = Minutes(remote.activeTime, 1);
    filled.cooldownMinutes = Minutes(remote.cooldown);
    filled.cooldownAfterAbsenceMinutes = Minutes(remote.cooldownAfterAbscence);
    filled.absenceMinutes = Minutes(remote.abscenceDaysToSkipCooldown);
    // Any number other than 1 switches this off.
    filled.isNoAdsEnabled = remote.noAdsEnabled == 1;
    filled.firstPiggyId = remote.firstPiggyId;
    filled.collectingTimePeriod = remote.collectingTimePeriod;
    filled.maxStepsPerPeriod = remote.maxGemsPerPeriod;
    // A list of banks replaces the earlier one completely, with no merging by id. An empty list
    // keeps the earlier banks, while the other values still change.
    if (!remote.infos.empty()) filled.banks.clear();
    for (const BankKind& bank : remote.infos) {
      // The inner attempt confines a failure to one bank: of three banks with one invalid, two are
      // kept.
      Attempt(kProblem, [&] {
        bank.Check();
        filled.banks.push_back(bank);
      });
    }
    // Bank needs at least one kind to fall back on. Throwing here gives up the whole document, its
    // times included.
    if (filled.banks.empty()) throw std::runtime_error("no bank is left");
    *this = std::move(filled);
  });
}

const BankKind* PiggyBankData::Find(PiggyBankId id) const {
  // With a repeated id the first entry wins. The pointer leads into the vector and is valid only
  // until banks changes.
  const auto found = std::ranges::find(banks, id, &BankKind::id);
  return found == banks.end() ? nullptr : &*found;
}

const PiggyBankData::Look* PiggyBankData::FindLook(PiggyBankFillState state) const {
  const auto found = std::ranges::find(icons, state, &Look::state);
  return found == icons.end() ? nullptr : &*found;
}

}  // namespace game::piggy_bank
