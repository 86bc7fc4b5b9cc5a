#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include <nlohmann/json_fwd.hpp>

#include "engine/base/Date.h"

namespace game {

/// The texts of one row. Asking for one that isn't there, or that isn't a number, throws.
class Cells {
 public:
  explicit Cells(std::vector<std::string> texts) : _texts(std::move(texts)) {}
  static Cells Split(std::string_view text, char mark);

  std::size_t Count() const { return _texts.size(); }
  const std::string& Text(std::size_t index) const;
  int Whole(std::size_t index) const;
  float Decimal(std::size_t index) const;

 private:
  std::vector<std::string> _texts;
};

/// Reads a date like "20.11.2023 23:59"; throws for anything else.
engine::Date ReadDate(std::string text);

/// Runs a function that takes over a remote value. If it throws, the value is refused, with a log line that begins with
/// `problem`.
void Attempt(std::string_view problem, const std::function<void()>& takeOver);

using ReadRow = std::function<void(const std::string& name, const nlohmann::ordered_json& row)>;

/// Calls `read` through `Attempt` for each entry of a remote document, or of a part of it. The entries of a list are
/// named by their indexes.
void ForEachRow(const nlohmann::ordered_json& rows, std::string_view problem, const ReadRow& read);
/// An empty document has no rows.
void ForEachRow(const std::string& document, std::string_view problem, const ReadRow& read);

}  // namespace game
