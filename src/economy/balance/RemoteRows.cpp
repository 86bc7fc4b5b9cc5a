#include "economy/balance/RemoteRows.h"

#include <fmt/core.h>

#include <charconv>
#include <nlohmann/json.hpp>

#include "engine/base/Log.h"

namespace game {

namespace {

template <class Number>
Number ParseNumber(std::string_view text) {
  Number number = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (error != std::errc() || end != text.data() + text.size()) {
    throw std::runtime_error(fmt::format("\"{}\" is no such number", text));
  }
  return number;
}

}  // namespace

void Attempt(std::string_view problem, const std::function<void()>& takeOver) {
  try {
    takeOver();
  } catch (const std::exception& error) {
    engine::LogInfo("{}{}", problem, error.what());
  }
}

Cells Cells::Split(std::string_view text, char mark) {
  std::vector<std::string> parts;
  for (std::size_t start = 0; start != std::string_view::npos;) {
    const std::size_t end = text.find(mark, start);
    parts.emplace_back(text.substr(start, end == std::string_view::npos ? end : end - start));
    start = end == std::string_view::npos ? end : end + 1;
  }
  return Cells(std::move(parts));
}

const std::string& Cells::Text(std::size_t index) const {
  if (index >= _texts.size()) throw std::runtime_error(fmt::format("a row has no cell {}", index + 1));
  return _texts[index];
}
int Cells::Whole(std::size_t index) const { return ParseNumber<int>(Text(index)); }
float Cells::Decimal(std::size_t index) const { return ParseNumber<float>(Text(index)); }

void ForEachRow(const nlohmann::ordered_json& rows, std::string_view problem, const ReadRow& read) {
  Attempt(problem, [&] {
    if (!rows.is_structured()) throw std::runtime_error("rows expected");
    for (const auto& [name, row] : rows.items()) Attempt(problem, [&] { read(name, row); });
  });
}

void ForEachRow(const std::string& document, std::string_view problem, const ReadRow& read) {
  Attempt(problem, [&] {
    if (!document.empty()) ForEachRow(nlohmann::ordered_json::parse(document), problem, read);
  });
}

}  // namespace game
