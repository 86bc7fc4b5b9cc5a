#pragma once

#include <set>
#include <string>
#include <vector>

#include "core/GameEventSystem.h"
#include "engine/data/Fields.h"

namespace sim {

/// What a player meets for the first time: hotels, and in each of them kinds of things with their levels; guests'
/// wishes, vehicles, costumes, levels of his character, prizes, and whatever else comes before him or pays him.
class NewsWatch {
 public:
  struct News {
    double minute = 0;  // of this day
    std::string what;
    static void Describe(engine::Fields<News>& fields);
  };

  void Meet(const std::string& what);
  void Hear(const game::IEvent& evt);
  /// Since the last call.
  std::vector<News> Take() { return std::exchange(_news, {}); }

 private:
  std::set<std::string> _known;
  std::vector<News> _news;
};

}  // namespace sim
