/*
 * Splits remote rows into cells, converts the cells and contains the errors of broken rows. Cells
 * and ReadDate report a problem by throwing; Attempt catches it and logs it. ForEachRow nests
 * Attempt, once around the whole and once around each row, so a bad row doesn't stop those after
 * it.
 */
#include "economy/balance/RemoteRows.h"

#include <fmt/core.h>

#include <algorithm>
#include <nlohmann/json.hpp>
#include <sstream>

#include "engine/base/Log.h"
#include "engine/data/ParseNumber.h"
#include "engine/data/Records.h"

namespace game {

namespace {

template <class Number>
Number NeedNumber(std::string_view text) {
  if (const auto number = engine::ParseNumber<Number>(text)) return *number;
  throw std::runtime_error(fmt::format("\"{}\" is no valid number", text));
}

}  // namespace

// Nothing is rolled back: what `takeOver` wrote before it threw stays. Callers should therefore
// check their values before they write the first one.
void Attempt(std::string_view problem, const std::function<void()>& takeOver) {
  try {
    takeOver();
  } catch (const std::exception& error) {
    engine::LogInfo("{}{}", problem, error.what());
  }
}

Cells Cells::Split(std::string_view text, char mark) {
  std::vector<std::string> parts;
  // Empty parts are kept, so that the later cells don't move: "a;;b" gives three cells, "820;"
  // gives two, and an empty text gives one empty cell.
  for (std::size_t start = 0; start != std::string_view::npos;) {
    const std::size_t end = text.find(mark, start);
    parts.emplace_back(text.substr(start, end == std::string_view::npos ? end : end - start));
    start = end == std::string_view::npos ? end : end + 1;
  }
  return Cells(std::move(parts));
}

const std::string& Cells::Text(std::size_t index) const {
  // The message counts cells from 1, the index from 0.
  if (index >= _texts.size()) throw std::runtime_error(fmt::format("a row has no cell {}", index + 1));
  return _texts[index];
}
int Cells::Whole(std::size_t index) const { return NeedNumber<int>(Text(index)); }
float Cells::Decimal(std::size_t index) const { return NeedNumber<float>(Text(index)); }

engine::Date ReadDate(std::string text) {
  std::ranges::replace_if(
      text, [](char sign) { return sign == '.' || sign == ':'; }, ' ');
  std::istringstream words(text);
  std::vector<std::string> parts;
  for (std::string word; words >> word;) parts.push_back(word);
  const Cells cells(std::move(parts));
  // "20.11.2023 23:59" has become the words 20, 11, 2023, 23 and 59, which are put together as
  // 2023-11-20T23:59:00. Going through Cells makes a missing or non-numeric part throw.
  const auto date = engine::Date::Parse(fmt::format("{:04}-{:02}-{:02}T{:02}:{:02}:00", cells.Whole(2), cells.Whole(1),
                                                    cells.Whole(0), cells.Whole(3), cells.Whole(4)));
  if (!date) throw std::runtime_error("there is no such day or time");
  return *date;
}

void ForEachRow(const nlohmann::ordered_json& rows, std::string_view problem, const ReadRow& read) {
  Attempt(problem, [&] {
    if (!rows.is_structured()) throw std::runtime_error("rows expected");
    for (const auto& [name, row] : rows.items()) Attempt(problem, [&] { read(name, row); });
  });
}

void ForEachRow(const std::string& document, std::string_view problem, const ReadRow& read) {
  Attempt(problem, [&] {
    // Parsing happens inside Attempt too, so an exception for a malformed document ends in the log
    // and not at the caller.
    if (!document.empty()) ForEachRow(engine::ParseJsonText(document), problem, read);
  });
}

}  // namespace game
