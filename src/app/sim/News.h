#pragma once

#include <set>
#include <string>
#include <vector>

#include "core/GameEventSystem.h"
#include "engine/data/Fields.h"

namespace sim {

/// Notes what a player meets for the first time: hotels, and in each of them kinds of purchases with their levels;
/// guests' wishes, vehicles, costumes, levels of his character, prizes, interruptions and sources of income.
class NewsWatch {
 public:
  struct News {
    double minute = 0;  // of play, counted anew on each simulated day
    std::string what;
    static void Describe(engine::Fields<News>& fields);
  };

  void Meet(const std::string& what);
  void Hear(const game::IEvent& evt);
  /// What was new since the last call.
  std::vector<News> Take() { return std::exchange(_news, {}); }

 private:
  std::set<std::string> _known;
  std::vector<News> _news;
};

}  // namespace sim
