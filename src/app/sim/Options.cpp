/*
 * Turns the command line into `Options`. Words are taken in pairs of a name and a value; the name
 * picks a function from a table, which parses the value into its field. Whatever can't be
 * understood, be it an unknown name, a missing value or a malformed number, throws the usage text,
 * so `--help` shows it too. If an option is repeated, the last value wins.
 */
#include "app/sim/Options.h"

#include <algorithm>
#include <charconv>
#include <limits>
#include <stdexcept>
#include <string_view>

namespace sim {

namespace {

constexpr const char* kUsage =
    "Usage: hotel_sim [--minutes N] [--seed N] [--hotel Hotel_N] [--full 1] [--stranger 1] [--person 1]\n"
    "                 [--save FOLDER] [--stay MINUTES] [--remote '{\"NAME\": VALUE}'] [--shots FOLDER] [--every "
    "SECONDS]\n"
    "                 [--monkey 1] [--cut 1]\n"
    "       hotel_sim --days N [--session MINUTES] [--from 2027-02-01] [--seed N] [--save FOLDER] ...";

// The whole text must be a number: for `10x` parsing stops at the `x`, before the end, and throws.
// Values out of the type's range throw as well. Writing `!(number >= 0)` instead of `number < 0`
// also turns away `nan`, while `inf` passes for a `double`.
template <class Number>
Number ReadNumber(std::string_view text) {
  Number number{};
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (error != std::errc() || end != text.data() + text.size() || !(number >= 0)) throw std::runtime_error(kUsage);
  return number;
}

// Any whole number but 0 switches on; words such as `true` throw.
bool ReadSwitch(std::string_view text) { return ReadNumber<int>(text) != 0; }

game::HotelId ReadHotel(std::string_view text) {
  const auto hotel = engine::FromName<game::HotelId>(text);
  if (!hotel) throw std::runtime_error(kUsage);
  return *hotel;
}

// Takes a bare day and adds midnight, since a full time is parsed: `2027-02-01` becomes
// `2027-02-01T00:00:00`.
engine::Date ReadDay(std::string_view text) {
  const auto day = engine::Date::Parse(std::string(text) + "T00:00:00");
  if (!day) throw std::runtime_error(kUsage);
  return *day;
}

struct OptionReader {
  std::string_view name;
  void (*read)(Options& options, std::string_view value);
};
// The lambdas capture nothing, so they convert to plain function pointers. A new option needs its
// line here and its mention in `kUsage`.
constexpr OptionReader kReaders[] = {
    {"--minutes", [](Options& options, std::string_view value) { options.minutes = ReadNumber<double>(value); }},
    {"--seed", [](Options& options, std::string_view value) { options.seed = ReadNumber<std::uint64_t>(value); }},
    {"--hotel", [](Options& options, std::string_view value) { options.hotel = ReadHotel(value); }},
    {"--full", [](Options& options, std::string_view value) { options.isFull = ReadSwitch(value); }},
    {"--stranger", [](Options& options, std::string_view value) { options.isStranger = ReadSwitch(value); }},
    {"--person", [](Options& options, std::string_view value) { options.isPerson = ReadSwitch(value); }},
    {"--monkey", [](Options& options, std::string_view value) { options.hasMonkey = ReadSwitch(value); }},
    {"--cut", [](Options& options, std::string_view value) { options.isCut = ReadSwitch(value); }},
    {"--stay", [](Options& options, std::string_view value) { options.stay = ReadNumber<double>(value); }},
    {"--remote", [](Options& options, std::string_view value) { options.remote = value; }},
    {"--save", [](Options& options, std::string_view value) { options.saveFolder = value; }},
    {"--days", [](Options& options, std::string_view value) { options.days = ReadNumber<int>(value); }},
    {"--session", [](Options& options, std::string_view value) { options.session = ReadNumber<double>(value); }},
    {"--from", [](Options& options, std::string_view value) { options.from = ReadDay(value); }},
    {"--every", [](Options& options, std::string_view value) { options.shotsEvery = ReadNumber<double>(value); }},
    {"--shots", [](Options& options, std::string_view value) { options.shotsFolder = value; }},
};

}  // namespace

Options Options::Read(int count, char** words) {
  Options options;
  for (int i = 1; i < count; i += 2) {
    const auto reader = std::ranges::find(kReaders, std::string_view(words[i]), &OptionReader::name);
    // The second condition guards the access to `words[i + 1]` below: with `--seed 5 --cut` the
    // count is 4, and at `i` = 3 no value is left.
    if (reader == std::end(kReaders) || i + 1 == count) throw std::runtime_error(kUsage);
    reader->read(options, words[i + 1]);
  }
  // Done after the loop, so that `--full` and `--stay` may come in either order. An explicit
  // `--stay 0` counts as not given.
  if (options.isFull && options.stay == 0) options.stay = std::numeric_limits<double>::infinity();
  return options;
}

}  // namespace sim
