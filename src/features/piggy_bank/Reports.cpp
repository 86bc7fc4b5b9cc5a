/*
 * Sends the publisher events about a bank: its start and end, added gems and a sale. Each report
 * takes the common description, adds its own figures and goes out through Send. The figures are
 * read from the bank at the moment of the call, so it matters whether a caller reports before or
 * after it changes the record.
 */
#include "features/piggy_bank/Reports.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "core/Deadline.h"
#include "features/piggy_bank/Bank.h"
#include "kit/Kit.h"

namespace game::piggy_bank {

namespace {

using engine::Json;

// Whole seconds, cut toward zero: 2.9 becomes 2.
std::int64_t Seconds(std::int64_t ticks) { return ticks / engine::TimeSpan::kTicksPerSecond; }

// The duration is the planned one. It holds while both times belong to the period; a pause
// overwrites them.
Json Describe(const Bank& bank) {
  const BankRecord& record = bank.Record();
  return {{"product_id", bank.Kind().inapp},
          {"event_number", record.eventNumber},
          {"event_duration", Seconds(record.offerEndTime - record.offerStartTime)}};
}

std::int64_t TimeLeft(const Bank& bank) {
  // A last chance goes on past the end, which would give a negative number without the bound.
  return std::max<std::int64_t>(Seconds(bank.Record().offerEndTime - Now().UnixTicks()), 0);
}

void Send(const char* name, std::vector<std::int64_t> numbers, const Json& extra) {
  kit::Kit::Get().publisher.Track(name, std::move(numbers), {extra.dump()});
}

}  // namespace

void ReportStart(const Bank& bank) {
  Json extra = Describe(bank);
  extra["bank_limit"] = bank.Kind().maxBorder;
  Send("piggybank_started", {}, extra);
}

void ReportEnd(const Bank& bank) {
  Json extra = Describe(bank);
  extra["bank_limit"] = bank.Kind().maxBorder;
  extra["hard_in_bank"] = bank.Gems();
  extra["purchase_count"] = bank.Record().currentBoughtCount;
  Send("piggybank_finished", {}, extra);
}

void ReportGems(const Bank& bank, int before, int now) {
  Json extra = Describe(bank);
  extra["time_left"] = TimeLeft(bank);
  extra["bank_limit"] = bank.Kind().maxBorder;
  // From 40 to 45 gems, the numbers are 5 and 40.
  Send("hard_added_to_piggybank", {now - before, before}, extra);
}

void ReportSale(const Bank& bank) {
  Json extra = Describe(bank);
  extra["time_left"] = TimeLeft(bank);
  extra["bank_limit"] = bank.Kind().maxBorder;
  extra["hard_in_bank"] = bank.Gems();
  // This sale isn't in the record yet, hence one more.
  extra["purchase_count"] = bank.Record().currentBoughtCount + 1;
  Send("piggybank_purchase", {}, extra);
}

}  // namespace game::piggy_bank
