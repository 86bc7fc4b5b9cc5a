#pragma once

#include <filesystem>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/Fields.h"

namespace engine {

/// A content file: JSON with comments.
struct Document {
  std::string file;  // as shown in messages
  std::shared_ptr<const Json> json;

  /// Throws a ContentError when the file is missing or isn't JSON.
  static Document Read(const std::filesystem::path& file);
};

/// Something wrong in content, at a place such as "/rooms/3/price" of a file.
struct ContentProblem {
  std::string file;
  std::string place;
  std::string text;

  /// "content/config/Hotels.json:12: unknown field (/rooms/3/price)"; reads the file again to find the line.
  std::string ToText() const;
};

/// Where a value of a content file stands. It is only turned into words when there is a problem to report.
struct ContentPlace {
  std::shared_ptr<const Document> document;
  const Json* value = nullptr;  // inside `document`

  /// `below` leads further into the value, as "/rooms/3".
  ContentProblem Problem(std::string text, std::string_view below = {}) const;
};

class ContentError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

/// Reads a value of content. Throws a ContentError when the file is missing or isn't JSON; a wrong entry is logged with
/// file and line, and its field keeps its value.
void ReadContentFile(const std::filesystem::path& file, const ValueType& type, void* into);

/// Fields that are written twice in one object: all but the last would be silently lost.
std::vector<ContentProblem> FindDoubleFields(const Document& document);

}  // namespace engine
