/*
 * Checks the planning of notifications by itself, without a running game. FindSlots turns a start,
 * a list of delays and the hours of the night into moments, and Plan then gives these moments to
 * the kinds that fit. Dates are fixed and the choice of a text is passed in as a function, so the
 * results can be compared exactly.
 */
#include <doctest/doctest.h>

#include "engine/base/Log.h"
#include "features/notifications/NotificationSchedule.h"

using namespace game;
using namespace game::notifications;
using engine::Date;

namespace {

// Minutes, each counted from the slot before it and not from the start.
constexpr const char* kDelays = "120,240,720,1560,3120,4440,7200,4320";

int First(int) { return 0; }

Notification Kind(std::string id, int priority, bool isRepeated = false) {
  return {.ID = std::move(id),
          .Priority = priority,
          .IsRepeat = isRepeated,
          .ImageID = "a,b",
          .TitleText = "title_1,title_2",
          .BodyText = "body_1,body_2"};
}

// Writes slot and name together, so one string shows both the order and who got which moment.
std::string IdsOf(const std::vector<NotificationToSend>& planned) {
  std::string ids;
  for (const auto& note : planned) ids += std::to_string(note.SlotNumber) + note.Notification.ID + " ";
  return ids;
}

}  // namespace

TEST_CASE("notifications are spread over the next weeks, and never come at night") {
  const auto slots = FindSlots(Date::From(2026, 1, 1, 10), kDelays, "22,9");
  // From 10:00, 120 minutes lead to 12:00 and 240 more to 16:00. Another 720 would be 4:00, which
  // moves to 9:00, and the next 1560 count from there: 11:00 on the third.
  const std::pair<int, int> expected[] = {{1, 12}, {1, 16}, {2, 9}, {3, 11}, {5, 15}, {8, 17}, {13, 17}, {16, 17}};
  REQUIRE(slots.size() == std::size(expected));
  for (std::size_t i = 0; i < slots.size(); ++i) {
    CHECK(slots[i] == Date::From(2026, 1, expected[i].first, expected[i].second));
  }
  // Both edges are allowed: 22:00 is not yet night, and 9:00 no longer.
  CHECK(FindSlots(Date::From(2026, 1, 1, 20), "120,660", "22,9") ==
        std::vector{Date::From(2026, 1, 1, 22), Date::From(2026, 1, 2, 9)});
}

TEST_CASE("each moment goes to the most important notification that fits") {
  engine::LogCapture log;
  const Date now = Date::From(2026, 1, 1, 10);
  const auto slots = FindSlots(now, kDelays, "22,9");
  std::vector<Notification> kinds{Kind("now", 1), Kind("build", 2), Kind("later", 3), Kind("usual", 9, true)};
  // The third slot is 1380 minutes away and the fourth 2940, the fifth 6060, so only the fourth
  // fits between these limits.
  kinds[2].MinTimeDelay = 1440;
  kinds[2].MaxTimeDelay = 4000;
  kinds.push_back(Kind("evening", 4));
  kinds.back().StartSheduleTime = 17 * 60;

  const auto planned =
      Plan(now, slots, kinds, {{"now"}, {"build", 300}, {"later"}, {"evening"}, {"usual"}, {"unknown"}}, First);
  // A lower number goes first. "build" waits 300 minutes and so misses the slot at 120, "evening"
  // gets the first slot at 17:00, and "usual", which may repeat, fills the rest.
  CHECK(IdsOf(planned) == "0now 1build 2usual 3later 4usual 5evening 6usual 7usual ");
  CHECK(log.Count("unknown") == 1);
  CHECK(planned[2].BodyText == "body_1");
  CHECK(planned[4].BodyText == "body_2");  // not the same again while there is another
  CHECK(planned[0].UniqueID != planned[1].UniqueID);

  // One title against three bodies: texts that don't pair up give no notification at all.
  kinds[0].TitleText = "title_1";
  kinds[0].BodyText = "body_1,body_2,body_3";
  CHECK(Plan(now, slots, {kinds[0]}, {{"now"}}, [](int count) { return count - 1; }).empty());
}
