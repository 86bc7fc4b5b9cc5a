/*
 * Covers small widgets one by one: time texts, countdowns, tabs, a ring timer, the visibility test
 * and components that act after a delay. Build turns JSON into a live component, and the run's
 * steps, 60 to a second, serve as the clock.
 */
#include <doctest/doctest.h>

#include "core/ServiceLocator.h"
#include "engine/ui/Rectangle.h"
#include "kit/Kit.h"
#include "tests/support/TestRun.h"
#include "ui/Passing.h"
#include "ui/Tabs.h"
#include "ui/UICircleTimer.h"
#include "ui/TimeText.h"
#include "ui/UIEventTimer.h"
#include "ui/UiTypes.h"
#include "ui/VisibilityHelper.h"

using namespace game;
using engine::TimeSpan;

namespace {

/// Places this node tree, written as in content.
template <class T>
T& Build(tests::TestRun& run, const std::string& json) {
  RegisterUiTypes();
  run.saveFolder.Write("prefabs/Widget.json", json);
  // Reads from the save folder instead of the app's content. The clone belongs to the scene, so
  // the returned reference outlives this local object.
  engine::Assets assets(run.saveFolder.path);
  return assets.Clone(*assets.ReadPrefab("Widget"), run.scene.CreateNode("Parent")).template Need<T>();
}

// "counter" names the child node that shows the time.
constexpr const char* kTimer = R"({
  "components": {"UIEventTimer": {"counter": "Text"}},
  "children": [{"name": "Text", "components": {"Text": {}, "LocalizedText": {}}}]
})";

}  // namespace

TEST_CASE("a time is shown in its two largest units") {
  tests::TestRun run;
  const kit::Kit kit;
  // Seconds are rounded and negative times count as zero, so 59.6 carries over to 1:00. 15000 is 4
  // x 3600 + 600, thus 4h 10min. A second unit of zero is left out from an hour upwards.
  const std::pair<double, const char*> cases[] = {
      {-5, "0:00"}, {59, "0:59"},        {59.6, "1:00"}, {760, "12:40"},
      {3600, "1h"}, {15000, "4h 10min"}, {86400, "1d"},  {187200, "2d 4h"},
  };
  for (const auto& [seconds, text] : cases) CHECK(ToTimeText(TimeSpan::FromSeconds(seconds)) == text);
}

TEST_CASE("a countdown asks once a second, and ends once") {
  tests::TestRun run;
  const kit::Kit kit;
  auto& timer = Build<UIEventTimer>(run, kTimer);
  int asked = 0, ended = 0;
  // The answers are 1.5, 0.5, -0.5 and, after the restart, -1.5 seconds.
  const auto start = [&] { timer.Initialize([&] { return TimeSpan::FromSeconds(2.5 - ++asked); }); };
  timer.onTimerCompleted.Add([&] {
    // Restarts the timer from within its own event, which must not lose the new countdown or
    // report the old one twice.
    if (++ended == 1) start();  // the next offer
  });
  start();
  run.Step(30);
  CHECK(asked == 1);
  run.Step(150);
  // Asked at 0, 1 and 2 seconds. The third answer is below zero and ends the countdown; the
  // restart asks a fourth time and is over as well, hence two endings.
  CHECK(asked == 4);
  CHECK(ended == 2);
  run.Step(120);
  CHECK(ended == 2);
}

TEST_CASE("tabs show one page, and only that one gets the events of the hotel") {
  struct Page : TabContent {
    static void Describe(engine::Fields<Page>&) {}
    int updates = 0, events = 0;
    void UpdateState() override { ++updates; }
    void Events_Listener(const game::IEvent&) override { ++events; }
  };
  // The name has to be known before Build reads the JSON that uses it.
  engine::RegisterComponent<Page>("Page");
  tests::TestRun run;
  auto& tabs = Build<Tabs>(run, R"({
    "components": {"Rectangle": {}, "Tabs": {"data": [{"button": "A", "content": "PageA"}, {"button": "B", "content": "PageB"}]}},
    "children": [
      {"name": "A", "components": {"Rectangle": {}, "Button": {}, "TabBtn": {}}},
      {"name": "B", "components": {"Rectangle": {}, "Button": {}, "TabBtn": {}}},
      {"name": "PageA", "active": false, "components": {"Page": {}}}, {"name": "PageB", "active": false, "components": {"Page": {}}}]
  })");
  const auto bus = std::make_shared<game::GameEventSystem>();
  game::ServiceLocator<game::GameEventSystem>::Register(bus);
  auto& a = tabs.GetNode().Find("PageA")->Need<Page>();
  auto& b = tabs.GetNode().Find("PageB")->Need<Page>();
  tabs.Initialize();
  // Initialize opens the first tab by itself, which accounts for the one update of page A.
  CHECK(tabs.ActiveTab() == &a);
  bus->Emit(5);
  for (int i = 0; i < 2; ++i) tabs.GetNode().Find("B")->Need<engine::Button>().onClick.Raise();
  bus->Emit(5);
  CHECK(tabs.ActiveTab() == &b);
  CHECK(!a.IsActive());
  CHECK(a.updates == 1);
  CHECK(b.updates == 1);  // the second tap changed nothing
  CHECK(a.events == 1);
  CHECK(b.events == 1);
  // The button of the tab that isn't open is moved 20 down; the open one sits at 0.
  CHECK(tabs.GetNode().Find("A")->Need<engine::Rectangle>().Position().y == -20);
  CHECK(tabs.GetNode().Find("B")->Need<engine::Rectangle>().Position().y == 0);
}

TEST_CASE("a ring empties and counts its last seconds") {
  tests::TestRun run;
  auto& timer = Build<UICircleTimer>(run, R"({
    "components": {"UICircleTimer": {"frontImage": "Ring", "timerText": "Text", "bounceLastSeconds": 2}},
    "children": [{"name": "Ring", "components": {"Image": {}}}, {"name": "Text", "components": {"Text": {}, "LocalizedText": {}}}]
  })");
  const auto& ring = timer.GetNode().Find("Ring")->Need<engine::Image>();
  engine::Node& text = *timer.GetNode().Find("Text");
  // Four seconds are left of eight, so the ring starts half full and stands at 3/8 after one
  // second.
  timer.Initialize(4, 8);
  run.Step(60);
  CHECK(ring.fillAmount == doctest::Approx(3.0 / 8));
  CHECK(!text.IsActive());
  run.Step(75);
  CHECK(text.IsActive());
  // 135 steps are 2.25 s, which leaves 1.75 s. That is within the last two seconds, so the text
  // appears; it is rounded up to 2 and enlarged by the bounce.
  CHECK(text.Need<engine::Text>().text == "2");
  CHECK(text.LocalScale().x > 1);
  run.Step(180);
  CHECK(ring.fillAmount == 0);
  CHECK(text.LocalScale().x == 1);
}

TEST_CASE("a point on the edge of the screen counts as visible") {
  tests::TestRun run;
  auto& camera = run.Place<engine::Camera>("Camera", {0, 0, -10}, [](engine::Camera& c) { c.isOrthographic = true; });
  // The picture reaches 5 units up from its centre, and the edge itself still counts.
  CHECK(VisibilityHelper::IsVisible({0, 5, 0}, camera));
  CHECK(!VisibilityHelper::IsVisible({0, 5.01f, 0}, camera));
  // Depth isn't considered, so code that needs points in front of the camera has to check that
  // itself.
  CHECK(VisibilityHelper::IsVisible({0, 0, -50}, camera));  // behind it
}

TEST_CASE("objects can destroy or disable themselves after a time") {
  tests::TestRun run;
  const auto build = [&](const char* json) {
    return engine::Ref<engine::Node>(Build<engine::Component>(run, json).GetNode());
  };
  const auto gone = build(R"({"components": {"AutoDestroyable": {"destroyDelay": 0.5}}})");
  const auto off = build(R"({"components": {"AutoDisable": {"time": 0.5}}})");
  const auto stays = build(R"({"components": {"AutoDisable": {}}})");
  run.Step(20);
  // Switching off and on starts the half second, 30 steps, anew. At step 40 just 20 of them have
  // passed, at step 60 it is 40.
  off->SetActive(false);
  off->SetActive(true);
  run.Step(20);
  CHECK(!gone);
  CHECK(off->IsActive());
  run.Step(20);
  CHECK(!off->IsActive());
  // Without a time the component never switches its node off.
  CHECK(stays->IsActive());
}
