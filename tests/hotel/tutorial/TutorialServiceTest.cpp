/*
 * Checks how the tutorial service chooses, delays, interrupts and remembers lessons. School sets
 * up the interface, the services and a hotel, and the service makes the TestLessons, which write
 * their beginnings and ends into one shared log and run until the test sets isOver. A test lets
 * lessons ask for their turn, changes their flags and reads the log, which first steps the game
 * long enough for the service to act and then empties the text. The log, the list of lessons and
 * the failure flag are static, so each School clears the text and the flag at its start.
 */
#include "hotel/tutorial/TutorialService.h"

#include <doctest/doctest.h>

#include "app/GameTypes.h"
#include "core/GameStateService.h"
#include "core/TimeService.h"
#include "engine/prefs/Preferences.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/HotelsController.h"
#include "hotel/Moments.h"
#include "hotel/player/CameraController.h"
#include "hotel/tutorial/TutorialHotelRootsHelper.h"
#include "hotel/tutorial/TutorialStage.h"
#include "kit/Kit.h"
#include "tests/support/Services.h"
#include "tests/support/TestRun.h"
#include "ui/Input2DListener.h"
#include "ui/UIController.h"

using namespace game;
using enum TutorialStateNew;

namespace {

constexpr int kTurn = 45;  // steps in which a lesson gets its turn, also just after the opening

/// A lesson that waits for the test to go on.
struct TestLesson : HotelTutorialState {
  // Static, because the lessons are registered by type and made elsewhere, so a test can reach
  // them only this way.
  static inline std::string log;
  static inline TestLesson* last = nullptr;  // the one that began last
  static inline std::vector<TestLesson*> made;
  static inline bool fails = false;

  // Together with the destructor this keeps just the living lessons in the list, so a search never
  // meets a destroyed one.
  TestLesson() { made.push_back(this); }
  ~TestLesson() override { std::erase(made, this); }
  std::string Name() const { return std::string(engine::ToName(StateInfo().state)) + " "; }
  // The trailing space from Name separates the entries; the expected texts end with it, too.
  void Deinitialize(bool completed) override { log += (completed ? "known:" : "left:") + Name(); }
  bool CanLaunch() const override { return canLaunch; }
  engine::Task<> Enter(TutorialStage& stage) override {
    log += Name();
    last = this;
    this->stage = stage;
    return Teach(stage, this);
  }
  // Takes everything a lesson can take from the player: the camera, touches and popups, and adds
  // an arrow. That gives the service something to return whichever way the lesson ends.
  static engine::Task<> Teach(TutorialStage& stage, TestLesson* lesson) {
    stage.Follow(*The<GameSession>().Hotel->cameraController->virtualCamera->follow);
    stage.AddArrow({1, 0, 1});
    stage.SetPopupsAllowed(false);
    stage.Show({.useFade = true, .blockTouches = true});
    // Thrown only after all of that is taken, so a failure has as much to give back as a normal
    // end.
    if (fails) throw std::runtime_error("no such room");
    co_await engine::Until([lesson] { return lesson->isOver; });
  }
  bool canLaunch = false, isOver = false;
  engine::Ref<TutorialStage> stage;
};

struct Opinion : ICondition {
  bool isTrue = false;
  std::shared_ptr<ICondition> Copy() const override { return std::make_shared<Opinion>(); }
  bool IsTrue() const override { return isTrue; }
  void Initialize() override {}
  void Deinitialize() override {}
};

/// A hotel with a camera, a player who may be taught, and lessons of these priorities.
struct School {
  // The order matters: lessons are registered before the service is built, the interface exists
  // before its managers are passed on, and the hotel opens last, when somebody listens.
  explicit School(std::vector<TutorialStateInfo> states, std::string known = "") {
    RegisterGameTypes();
    TestLesson::log.clear();
    TestLesson::fails = false;
    for (const TutorialStateInfo& info : states) RegisterLesson<TestLesson>(info.state);
    engine::Assets& assets = run.app.assets;
    assets.Clone(*assets.ReadPrefab("Ui/Root"), run.scene.CreateNode("Interface"));
    The<UIController>().ScreenManager().LoaderScreen()->GetNode().SetActive(false);
    // Has to be stored before the service is made, which reads the completed lessons when it is
    // constructed.
    if (!known.empty()) run.app.preferences.SetText("TutorialCompletedStates", known);
    state->SetState(GameStateType::Ingame);
    tests::Provide<GameEventsService>(
        std::make_shared<GameEventsService>(hotels, The<UIController>().PopupManager(), time, state));
    // The states are moved away here, so the loop that registers them must come earlier.
    tests::Provide<TutorialService>(std::make_shared<TutorialService>(hotels, TutorialData{std::move(states)}));
    hotels.OnInitialized.Raise();
    Open();
  }
  // The services refer to members of this School, so they are cleared while those members still
  // exist.
  ~School() { ClearServices(); }

  void Open() {
    engine::Node& root = run.scene.CreateNode("Hotel");
    // Conditions are copied in before the hotel is announced. A test that wants its own has to
    // close the hotel, set them and open it again.
    root.Add<TutorialHotelRootsHelper>().tutorialsConditions = conditions;
    session = root.Add<GameSession>();
    session->Hotel = root.Add<Hotel>();
    auto& cameras = root.CreateChild("Cameras").Add<CameraController>();
    cameras.virtualCamera = root.CreateChild("Follower").Add<engine::VirtualCamera>();
    // The lessons dereference this target when they take the camera, so it can't stay empty.
    cameras.virtualCamera->follow = root;
    session->Hotel->cameraController = cameras;
    tests::Provide(*session);
    hotels.OnHotelLoaded.Raise(*session);
  }
  void Close() {
    hotels.OnHotelClosed.Raise(*session);
    run.Step();
  }
  TestLesson& Lesson(TutorialStateNew state) {
    for (TestLesson* lesson : TestLesson::made) {
      if (lesson->StateInfo().state == state) return *lesson;
    }
    throw std::runtime_error("no such lesson");
  }
  // The lesson must be able to launch before it asks, or its request could come to nothing.
  void Ask(TutorialStateNew state) {
    Lesson(state).canLaunch = true;
    Lesson(state).SendTriggered();
  }
  /// What the lessons have logged since the last call.
  std::string Log() {
    run.Step(kTurn);
    return std::exchange(TestLesson::log, {});
  }
  /// Whether nothing is left of any lesson.
  bool IsPlayerFree() {
    // Looks for each thing that Teach takes, and for the nodes that a stage may leave in the
    // hotel.
    const UIController& interface = The<UIController>();
    return interface.PopupManager().PopupCreationAllowed() && !interface.InputManager().AreTouchesBlocked() &&
           !interface.GetNode().GetBelow<TutorialUIHelper>() && !session->GetNode().Find("TutorialArrow") &&
           !session->GetNode().Find("LessonCamera");
  }

  // Comes first, as the hotels are placed in it, and is therefore destroyed last.
  tests::TestRun run;
  kit::Kit kit;
  std::vector<TutorialHotelRootsHelper::TutorialConditions> conditions;
  std::shared_ptr<TimeService> time = std::make_shared<TimeService>();
  std::shared_ptr<GameStateService> state = std::make_shared<GameStateService>();
  HotelsController& hotels = run.Place<HotelsController>("HotelsController", {});
  engine::Ref<GameSession> session;
};

}  // namespace

TEST_CASE("lessons come one at a time: first those that ask, by importance, then any that can begin") {
  School school({{ToiletFill}, {VipServe}, {VendingServe, 5}, {PoolTowelsServe}});
  CHECK(school.Log().empty());
  school.Ask(VipServe);
  school.Ask(ToiletFill);
  // Neither has a priority of its own, so the one that asked first begins, although ToiletFill is
  // listed first.
  CHECK(school.Log() == "VipServe ");
  school.Ask(VendingServe);
  // The priority of 5 is enough to interrupt a running lesson, while PoolTowelsServe below has to
  // wait for its turn.
  CHECK(school.Log() == "left:VipServe VendingServe ");
  school.Ask(PoolTowelsServe);
  CHECK(school.Log().empty());
  TestLesson::last->isOver = true;
  // Ending isn't the same as being understood: without its main part a lesson is left, not known.
  // The next turn goes to ToiletFill, whose request from the start still stands.
  CHECK(school.Log() == "left:VendingServe ToiletFill ");
  TestLesson::last->SendMainPartCompleted();
  CHECK(school.Log() == "known:ToiletFill PoolTowelsServe ");
  // Only the lesson whose main part was completed is saved, not the two that were left.
  CHECK(school.run.app.preferences.GetText("TutorialCompletedStates") == "[5]");
}

TEST_CASE("a lesson that can wait leaves a pause of its own length, and one that sells comes as late as an offer") {
  School school({{ToiletFill},
                 {.state = VipServe, .canWait = true},
                 {.state = VendingServe, .canWait = true, .calm = 3},
                 {.state = PiggyBankShow, .isOffer = true}});
  tests::Provide<TimeService>(school.time);
  const auto moments = std::make_shared<Moments>(The<GameEventsService>());
  moments->pace = {.afterStart = 25, .calm = 9, .stillness = 0};
  tests::Provide<Moments>(moments);
  const auto pass = [&](int seconds) {
    school.run.Step(60 * seconds);
    // Reading the log takes another 45 steps, so a pass of 4 seconds really lasts 4.75.
    return school.Log();
  };
  // From here the times add up. VendingServe may come after its own 3 seconds and is seen at 5.5.
  // VipServe needs the common 9 after that, about 12, so nothing is seen at 11.25 but it is at 16.
  // The offer must also wait for 25 from the start: nothing at 23.75, there at 30.5.
  moments->NoteInterruption();
  for (const TutorialStateNew lesson : {PiggyBankShow, VipServe, VendingServe}) {
    school.Lesson(lesson).isOver = true;  // ends as soon as it has begun
    school.Ask(lesson);
  }
  CHECK(school.Log().empty());
  CHECK(pass(4) == "VendingServe left:VendingServe ");
  CHECK(pass(5).empty());
  CHECK(pass(4) == "VipServe left:VipServe ");
  CHECK(pass(7).empty());
  CHECK(pass(6) == "PiggyBankShow left:PiggyBankShow ");
}

TEST_CASE("a hotel may hold a lesson back, however often the lesson asks") {
  School school({{ToiletFill}, {VipServe}});
  // The first hotel opened without conditions, so it has to be replaced by one that has them.
  school.Close();
  const auto opinion = std::make_shared<Opinion>();
  school.conditions = {{ToiletFill, opinion}};
  school.Open();
  for (int i = 0; i < 3; ++i) school.Ask(ToiletFill);
  // Both entries come from closing the first hotel. The three requests add nothing.
  CHECK(school.Log() == "left:ToiletFill left:VipServe ");
  school.Ask(VipServe);
  CHECK(school.Log() == "VipServe ");
  TestLesson::last->isOver = true;
  CHECK(school.Log() == "left:VipServe ");
  // Changed on the object handed to the hotel, and Copy makes a separate one, so the service must
  // go on asking the original. No new request is needed: the earlier ones still count.
  opinion->isTrue = true;
  CHECK(school.Log() == "ToiletFill ");
}

TEST_CASE("a lesson that gave way comes back if it may, unless it was understood") {
  School school({{ToiletFill, 1, true}, {VendingServe, 5}});
  school.Ask(ToiletFill);
  school.Log();
  bool isUnderstood = false;
  SUBCASE("before its main part") {}
  SUBCASE("after it") { isUnderstood = true; }
  if (isUnderstood) TestLesson::last->SendMainPartCompleted();
  school.Ask(VendingServe);
  // When it may come back, ToiletFill gives way without an entry, since it isn't deinitialised
  // yet. Once understood it is finished for good and doesn't return below.
  CHECK(school.Log() == (isUnderstood ? "known:ToiletFill VendingServe " : "VendingServe "));
  TestLesson::last->isOver = true;
  CHECK(school.Log() == (isUnderstood ? "left:VendingServe " : "left:VendingServe ToiletFill "));
}

TEST_CASE("a lesson that is finished or closed before its turn never begins") {
  School school({{ToiletFill}, {VipServe}});
  school.Ask(ToiletFill);
  school.Ask(VipServe);
  SUBCASE("the player finds out by himself") {
    // Comes before the first step, so the lesson is known without ever having begun, and the turn
    // passes to the next.
    school.Lesson(ToiletFill).SendFinished();
    CHECK(school.Log() == "known:ToiletFill VipServe ");
  }
  SUBCASE("the hotel closes") {
    school.Close();
    CHECK(school.Log() == "left:ToiletFill left:VipServe ");
    school.Open();
    // The requests don't outlive the hotel in which they were made.
    CHECK(school.Log().empty());
  }
}

TEST_CASE("however a lesson ends, the player gets back camera, touches and popups") {
  School school({{ToiletFill}, {VendingServe, 5}});
  const auto begin = [&] {
    school.Ask(ToiletFill);
    school.Log();
  };
  SUBCASE("well") {
    begin();
    // Shows that the check can fail at all; otherwise the one at the end would prove nothing.
    CHECK_FALSE(school.IsPlayerFree());
    TestLesson::last->isOver = true;
  }
  SUBCASE("finished by the player") {
    begin();
    TestLesson::last->SendFinished();
  }
  SUBCASE("with an error") {
    TestLesson::fails = true;
    begin();
    // The error is logged once and doesn't reach the test as an exception.
    CHECK(school.run.log.CountErrors() == 1);
  }
  SUBCASE("with the hotel") {
    begin();
    school.Close();
  }
  SUBCASE("for a more important one") {
    begin();
    school.Ask(VendingServe);
  }
  // One step only: within a whole turn VendingServe would begin and take the camera for itself.
  school.run.Step();
  CHECK(school.IsPlayerFree());
}

TEST_CASE("a lesson's arrow is found only once the camera is back with the player") {
  School school({{ToiletFill}});
  const auto& lessons = The<TutorialService>();
  school.Ask(ToiletFill);
  school.Log();
  // The lesson has moved the camera to its own target, so the arrow exists but isn't offered yet.
  CHECK(!lessons.FindArrow());
  TestLesson::last->stage->ToMainCamera();
  REQUIRE(lessons.FindArrow());
  CHECK(lessons.FindArrow()->Position() == engine::vec3(1, 0, 1));
  TestLesson::last->isOver = true;
  school.Log();
  CHECK(!lessons.FindArrow());
}

TEST_CASE("old saves are understood, and a broken list is kept aside") {
  // The same number twice must do no harm.
  School school({{ToiletFill}, {VipServe}}, "[5,5]");
  CHECK(The<TutorialService>().WasTutorialCompleted(ToiletFill));
  CHECK_FALSE(The<TutorialService>().WasTutorialCompleted(VipServe));
  CHECK(The<TutorialService>().WasTutorialCompleted(TutorialStateNew(2)));  // no lesson teaches it
  // A lesson known from the save is closed as completed and never begins.
  CHECK(school.Log() == "known:ToiletFill ");

  engine::Preferences& store = school.run.app.preferences;
  // A list that breaks off, next to two values under older keys, which must still be understood.
  store.SetText("TutorialCompletedStates", "[5,");
  store.SetInt("tutorialStep_Hotel_1", 7);
  store.SetInt("WasGoalButtonShown", 1);
  // Being constructed is enough to convert the save; no hotel has to open and no lessons are
  // given.
  const TutorialService service(school.hotels, {});
  // The broken text is kept unchanged under another key, while the usual key gets a readable list
  // again.
  CHECK(store.GetText("TutorialCompletedStates_unreadable") == "[5,");
  CHECK(store.GetText("TutorialCompletedStates") == "[1,3,4,5,8]");
  CHECK_FALSE(store.Has("tutorialStep_Hotel_1"));
}
