/*
 * Keeps the gems of one bank at a time and decides which bank follows it. AddSoft turns earned
 * money into parts of a step and passes a whole step to AddGems, which applies the capacity and
 * the limit per period. Sell and StartAnew empty the bank and let ChooseNext pick another. Changes
 * are saved before OnGemsChanged is raised, so listeners find them already stored.
 */
#include "features/piggy_bank/Bank.h"

#include <algorithm>

#include "engine/App.h"
#include "kit/Kit.h"

namespace game::piggy_bank {

void BankRecord::Describe(engine::Fields<BankRecord>& fields) {
  using T = BankRecord;
  fields.Add<&T::id>("id").Add<&T::currentBoughtCount>("currentBoughtCount");
  fields.Add<&T::currentIdBoughtCount>("currentIdBoughtCount").Add<&T::globalBoughtCount>("globalBoughtCount");
  fields.Add<&T::skipStreak>("skipStreak").Add<&T::eventNumber>("eventNumber").Add<&T::collectedGems>("collectedGems");
  fields.Add<&T::currentCollectedSoft>("currentCollectedSoft").Add<&T::offerStartTime>("offerStartTime");
  fields.Add<&T::offerEndTime>("offerEndTime").Add<&T::lastDayPopupShown>("lastDayPopupShown");
  fields.Add<&T::lastShowDate>("lastShowDate").Add<&T::state>("state").Add<&T::skipCooldown>("skipCooldown");
  fields.Add<&T::lastChanceShown>("lastChanceShown");
}

Bank::Bank(PiggyBankData data) : _data(std::move(data)), _record(_savedRecord.Get()) {
  if (const BankKind* saved = _data.Find(_record.id)) {
    _kind = *saved;
  } else {
    // The saved bank is unknown or there is none yet. The first bank is only a fallback: with the
    // id set to none, ChooseNext returns firstPiggyId, and TakeNext keeps this kind if that can't
    // be found.
    _kind = _data.banks.at(0);
    _record.id = PiggyBankId::none;
    TakeNext();
  }
  // The settings may now allow fewer gems than were saved.
  _record.collectedGems = std::clamp(_record.collectedGems, 0, _kind.maxBorder);
}

PiggyBankFillState Bank::FillState() const {
  if (Gems() <= 0) return PiggyBankFillState::Empty;
  if (Gems() < _kind.minBorder) return PiggyBankFillState::FilledLessThanBorder;
  return Gems() < _kind.maxBorder ? PiggyBankFillState::FilledMoreThanBorder : PiggyBankFillState::FullyFilled;
}

// --- Filling ---

float Bank::Target() const {
  const float price = std::max(_highestPrice, static_cast<float>(_kind.minPrice));
  // With a highest price of 1000 and a kCoeff of 0.1, a step costs 100, but 1000 once the bank is
  // full.
  return FillState() == PiggyBankFillState::FullyFilled ? price : price * _kind.kCoeff;
}

/// One gain earns one step at most, however large it is.
void Bank::AddSoft(float amount) {
  _record.currentCollectedSoft += amount / Target();
  // The surplus is dropped: at 0.9 with a target of 100, a gain of 250 makes 3.4, which gives one
  // step and starts again at 0. This happens even if AddGems then refuses the step.
  if (_record.currentCollectedSoft >= 1) {
    _record.currentCollectedSoft = 0;
    AddGems(_kind.gemsReward);
  }
  Save();
}

void Bank::AddGems(int amount) {
  if (FillState() == PiggyBankFillState::FullyFilled) return OnRefused.Raise();
  const double now = engine::App::Get().clock.Seconds();
  // A period starts with the first gain after the last one ran out, not at fixed times; -1 makes
  // the very first gain start one.
  if (_periodStart < 0 || now - _data.collectingTimePeriod >= _periodStart) {
    _periodStart = now;
    _stepsInPeriod = 0;
  }
  // Only whole steps count: 7 gems at 3 a step are 2 steps, and if 4 of 5 steps are used up, just
  // 1 of them is left.
  const int steps = std::min(amount / _kind.gemsReward, _data.maxStepsPerPeriod - _stepsInPeriod);
  if (steps < 1) return;
  _stepsInPeriod += steps;
  const int before = Gems();
  _record.collectedGems = std::min(before + steps * _kind.gemsReward, _kind.maxBorder);
  Save();
  OnGemsChanged.Raise(before, Gems());
}

void Bank::ChangeGems(int by) {
  const int before = Gems();
  _record.collectedGems = std::clamp(before + by, 0, _kind.maxBorder);
  Save();
  OnGemsChanged.Raise(before, Gems());
}

void Bank::Become(PiggyBankId id) {
  if (const BankKind* kind = _data.Find(id)) Take(*kind);
  ChangeGems(0);  // drops gems for which the new bank has no room
}

// --- One after another ---

void Bank::StartAnew() {
  // Purchases of the old period mustn't lead to a larger bank again, as Sell has already moved on;
  // now only the streak can change the bank.
  _record.currentIdBoughtCount = 0;
  TakeNext();
  _record.collectedGems = 0;
  _record.currentCollectedSoft = 0;
  _record.currentBoughtCount = 0;
  ++_record.eventNumber;
  Save();
}

void Bank::CountPeriod() {
  if (_record.currentIdBoughtCount == 0) ++_record.skipStreak;
  Save();
}

/// A purchase leads to a larger bank, two periods that end without a further one to a smaller.
PiggyBankId Bank::ChooseNext() const {
  if (_record.id == PiggyBankId::none) return _data.firstPiggyId;
  std::vector<PiggyBankId> sequence = _data.sequence;
  // The smallest bank is mainly bought to remove adverts, and this player has none any more.
  if (kit::Kit::Get().publisher.IsPremium()) std::erase(sequence, PiggyBankId::piggy_bank_3);
  const auto place = std::ranges::find(sequence, _record.id);
  const bool isListed = place != sequence.end();
  const bool wasIgnored = _record.skipStreak >= 2;
  if (sequence.empty() || (isListed && !wasIgnored && _record.currentIdBoughtCount == 0)) return _record.id;
  // In the order 3, 5, 7 a purchase at 5 leads to 7, and two ignored periods lead to 3. The ends
  // are clamped, and a bank that isn't listed starts at the first entry.
  const int index = (isListed ? static_cast<int>(place - sequence.begin()) : -1) + (wasIgnored ? -1 : 1);
  return sequence[static_cast<std::size_t>(std::clamp(index, 0, static_cast<int>(sequence.size()) - 1))];
}

void Bank::TakeNext() {
  const BankKind* next = _data.Find(ChooseNext());
  const BankKind& kind = next ? *next : _kind;
  // Keeping the same bank leaves its streak counting, since only Take resets it here.
  if (kind.id != _record.id) Take(kind);
}

void Bank::Take(const BankKind& kind) {
  _kind = kind;
  _record.id = kind.id;
  _record.skipStreak = 0;
  _record.currentIdBoughtCount = 0;
}

// --- Selling ---

void Bank::Promise() { _promised.Set({_record.id, Gems()}); }

int Bank::GemsFor(PiggyBankId id) const {
  const Promised promised = _promised.Get();
  const BankKind* kind = _data.Find(id);
  // With 40 promised, 45 held and a minBorder of 30 this gives 45; once another bank has taken
  // over, 40. Ask before Sell, which forgets the promise and empties the bank.
  return std::max({promised.id == id ? promised.gems : 0, _record.id == id ? Gems() : 0, kind ? kind->minBorder : 0});
}

void Bank::Sell(PiggyBankId id) {
  _promised.Forget();
  ++_record.globalBoughtCount;
  if (id != _record.id) return Save();  // an earlier period's bank was sold; the present one keeps its gems
  ++_record.currentBoughtCount;
  ++_record.currentIdBoughtCount;
  const int before = std::exchange(_record.collectedGems, 0);
  _record.skipStreak = 0;
  // ChooseNext must see the purchase counted and the streak cleared, or the bank would stay or
  // shrink. The count is reset afterwards because Take does so only when the bank changes.
  TakeNext();
  _record.currentIdBoughtCount = 0;
  Save();
  OnGemsChanged.Raise(before, 0);
}

}  // namespace game::piggy_bank
