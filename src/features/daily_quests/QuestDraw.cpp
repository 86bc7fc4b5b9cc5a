/*
 * Picks quests at random, one from each list, so that no type comes up twice. DrawOnce makes one
 * pass and may fall short; DrawByPosition repeats it until every list is served or the attempts
 * run out.
 */
#include "features/daily_quests/QuestDraw.h"

#include <algorithm>

#include "engine/App.h"

namespace game::daily_quests {

namespace {

constexpr int kAttempts = 5;

bool HasType(const Choice& quests, QuestType type) {
  return std::ranges::any_of(quests, [type](const QuestInfo* quest) { return quest->look.type == type; });
}

Choice DrawOnce(const std::vector<Choice>& lists) {
  Choice drawn;
  for (auto list = lists.begin(); list != lists.end(); ++list) {
    const auto isKept = [&](QuestType type) {
      // For {A, B}, {A} the first list must leave A to the second, so it draws B.
      return std::any_of(list + 1, lists.end(),
                         [type](const Choice& later) { return later.size() == 1 && HasType(later, type); });
    };
    Choice left;
    std::ranges::copy_if(*list, std::back_inserter(left), [&](const QuestInfo* quest) {
      return !HasType(drawn, quest->look.type) && !isKept(quest->look.type);
    });
    if (left.empty()) continue;
    const int number = engine::App::Get().random.Range(0, static_cast<int>(left.size()));
    drawn.push_back(left[static_cast<std::size_t>(number)]);
  }
  return drawn;
}

}  // namespace

Choice DrawByPosition(const std::vector<Choice>& lists) {
  Choice drawn;
  // For {A, B}, {A, C}, {A, B} the draw B, A leaves the third list nothing, and another attempt
  // may find B, C, A. If all attempts fall short, the last one is returned.
  for (int attempt = 0; attempt < kAttempts && drawn.size() < lists.size(); ++attempt) drawn = DrawOnce(lists);
  return drawn;
}

}  // namespace game::daily_quests
