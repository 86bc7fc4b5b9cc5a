/*
 * Steps a whole app frame by frame and checks how tweens, delayed calls, sequences, turns and
 * shakes move a node; easing curves are checked directly. Each case that needs time builds its own
 * Stage, starts tweens on its node, lets frames pass and compares the node with the value worked
 * out for that moment. Callbacks made by Note add their letters to one shared string, so a single
 * comparison shows which of them came, how often and in which order. A step counts as 1/60 second,
 * and the expected values rest on that.
 */
#include "engine/tween/Tween.h"

#include <doctest/doctest.h>

#include "engine/App.h"
#include "engine/base/Log.h"
#include "engine/scene/Scene.h"

using namespace engine;

namespace {

/// A running engine with one node to move.
struct Stage {
  // Must stay ahead of node, whose initialiser creates the scene through it: members are built in
  // the order of their declaration.
  App app;
  Node& node = app.scenes.Create("Test").CreateNode("node");
  std::string calls;

  // Rounds to whole frames, so that 0.25 - 1/60 gives 14 steps even if the product comes out
  // slightly below 14.
  void Run(double seconds) {
    for (int i = 0; i < std::lround(seconds * 60); ++i) app.Step();
  }
  // The callback holds a pointer to this Stage, so the Stage must keep its address and outlive
  // whatever may still call it.
  std::function<void()> Note(char letter) {
    return [this, letter] { calls += letter; };
  }
  // Linear easing makes the position proportional to the time, so the cases can work out values in
  // between by hand.
  Tween Move(float to, float seconds) { return MoveLocalAxisTo(node, 0, to, seconds).With(Ease::Linear); }
  double X() const { return node.LocalPosition().x; }
};

}  // namespace

TEST_CASE("a tween waits, reads its start value then, runs and completes once, on the exact frame") {
  Stage stage;
  const Tween tween = stage.Move(3, 1).Delay(0.5f).OnStart(stage.Note('s')).OnComplete(stage.Note('c'));
  stage.Run(0.25);
  // Moves the node during the delay. The tween has to start from this 1: halfway to 3 is then 2,
  // while a start value read at creation would give 1.5.
  stage.node.SetLocalPosition({1, 0, 0});
  // 14 frames after the first 15 make 29, one short of the 30 that the delay takes.
  stage.Run(0.25 - 1.0 / 60);
  CHECK(stage.calls.empty());
  // Reaches frame 60: 30 frames of delay and half of the 60 frames of movement.
  stage.Run(0.5 + 1.0 / 60);
  CHECK(stage.calls == "s");
  CHECK(stage.X() == doctest::Approx(2));
  // Stops at frame 89, one before the end. Frame 90 must then give exactly 3, hence the comparison
  // without tolerance.
  stage.Run(0.5 - 1.0 / 60);
  CHECK(stage.calls == "s");
  CHECK(tween.IsPlaying());
  stage.Run(1.0 / 60);
  CHECK(stage.X() == 3);
  CHECK(stage.calls == "sc");
  CHECK_FALSE(tween.IsAlive());
  stage.Run(1);
  CHECK(stage.calls == "sc");
}

TEST_CASE("a tween can be completed or killed, and ends with its owner") {
  Stage stage;
  Node& owner = stage.app.scenes.Find("Test")->CreateNode("owner");
  SUBCASE("completing a tween sets its end value and calls its completion") {
    stage.Move(5, 1).OnComplete(stage.Note('c')).Complete();
    CHECK(stage.X() == 5);
    CHECK(stage.calls == "c");
  }
  SUBCASE("killing a tween leaves the node where it is, and calls nothing") {
    const Tween tween = stage.Move(5, 1).OnComplete(stage.Note('c'));
    stage.Run(0.5);
    KillTweensOf(stage.node);
    stage.Run(1);
    // Half of the way to 5 is 2.5; without the kill the node would have reached 5 by now.
    CHECK(stage.X() < 3);
    CHECK(stage.calls.empty());
    CHECK_FALSE(IsTweened(stage.node));
  }
  SUBCASE("a call dies silently with its owner") {
    CallAfter(owner, 0.5f, stage.Note('c'));
    // Even a call without delay is still waiting here, because no step has run since it was asked
    // for.
    CallAfter(owner, 0, stage.Note('0'));
    CallEvery(owner, 0.5f, stage.Note('e'));
    Destroy(owner);
    stage.Run(1);
    CHECK(stage.calls.empty());
  }
  SUBCASE("a moved object that dies ends a tween that belongs to another") {
    const LogCapture log;
    // The tween moves owner but is linked to the other node, so its link alone wouldn't end it
    // when owner dies. The empty log shows that it ends without an error.
    MoveTo(owner, {1, 1, 1}, 1).Link(stage.node).OnComplete(stage.Note('c'));
    Destroy(owner);
    stage.Run(2);
    CHECK(stage.calls.empty());
    CHECK(log.Lines().empty());
  }
  SUBCASE("a tween may kill itself in its own step") {
    Tween tween = stage.Move(5, 1).OnComplete(stage.Note('c'));
    // Kills the tween from its own first update, at 5/60 = 0.083. A second frame would bring 0.167
    // and break the limit of 0.1.
    tween.OnUpdate([&] { tween.Kill(); });
    stage.Run(2);
    CHECK(stage.X() < 0.1);
    CHECK(stage.calls.empty());
  }
}

TEST_CASE("calls come later, never inside the call that asks for them, and repeat") {
  Stage stage;
  CallAfter(stage.node, 0, stage.Note('0'));
  CHECK(stage.calls.empty());
  stage.Run(1.0 / 60);
  CHECK(stage.calls == "0");

  stage.calls.clear();
  // At half speed the repeating call comes after 1 and 2 real seconds, and the one that ignores
  // the scale after 1.5, which gives the order "grg".
  stage.app.time.scale = 0.5f;
  CallEvery(stage.node, 0.5f, stage.Note('g'));
  CallAfter(stage.node, 1.5f, stage.Note('r')).IgnoreTimeScale();
  stage.Run(2.1);
  CHECK(stage.calls == "grg");
}

TEST_CASE("each round of a loop starts again, runs back or continues") {
  struct Case {
    int times;
    LoopMode mode;
    double atHalf, atOneAndHalf, atEnd;
  };
  // The columns hold x after 0.5, 1.5 and 3.5 seconds. In the second round, Restart and YoYo pass
  // 2 again, while Continue goes on from 4 to 6. YoYo ends at 0 after two rounds but at 4 after
  // three.
  for (const Case& each : {Case{2, LoopMode::Restart, 2, 2, 4}, Case{2, LoopMode::YoYo, 2, 2, 0},
                           Case{2, LoopMode::Continue, 2, 6, 8}, Case{3, LoopMode::YoYo, 2, 2, 4}}) {
    CAPTURE(static_cast<int>(each.mode));
    Stage stage;
    stage.Move(4, 1).Loop(each.times, each.mode).OnComplete(stage.Note('c'));
    stage.Run(0.5);
    CHECK(stage.X() == doctest::Approx(each.atHalf).epsilon(0.05));
    stage.Run(1);
    CHECK(stage.X() == doctest::Approx(each.atOneAndHalf).epsilon(0.05));
    CHECK(stage.calls.empty());
    stage.Run(2);
    CHECK(stage.X() == each.atEnd);
    CHECK(stage.calls == "c");
  }
}

TEST_CASE("a sequence plays its parts in order, nested delays add up") {
  Stage stage;
  Sequence inner;
  // The part takes 0.05 + 0.1 seconds and the inner delay adds 0.1, so inner is 0.25 long and
  // moves the node only in its last 0.1.
  inner.Append(stage.Move(1, 0.1f).Delay(0.05f)).Delay(0.1f);
  Sequence outer;
  // Join starts the scaling together with inner, so the longer of the two, 0.5, decides when 'b'
  // comes.
  outer.AppendCall(stage.Note('a')).Append(inner).Join(ScaleTo(stage.node, 2.0f, 0.5f)).AppendCall(stage.Note('b'));
  outer.InsertCall(0.3f, stage.Note('i')).Delay(0.2f).OnComplete(stage.Note('c'));
  // The length includes the sequence's own delay: 0.2 + 0.5.
  CHECK(outer.Length() == doctest::Approx(0.7f));
  CHECK(IsTweened(stage.node));
  // The delays of all three levels end here: 0.2 + 0.1 + 0.05. The move then fills the next 0.1,
  // and 'i' comes at 0.2 + 0.3 = 0.5.
  stage.Run(0.35);
  CHECK(stage.calls == "a");
  CHECK(stage.X() == doctest::Approx(0));
  stage.Run(0.1);
  CHECK(stage.X() == 1);
  CHECK(stage.calls == "a");
  stage.Run(0.5);
  CHECK(stage.calls == "aibc");
  CHECK(stage.node.LocalScale().x == 2);
}

TEST_CASE("completing a sequence sets its end values and calls its own completion only") {
  Stage stage;
  const Tween part = stage.Move(1, 1).OnComplete(stage.Note('p'));
  Sequence sequence;
  sequence.Append(part).AppendCall(stage.Note('a')).Append(stage.Move(7, 1)).OnComplete(stage.Note('c'));
  // A part belongs to its sequence, so none of these three calls may touch it: the node stays at 0
  // and the part stays alive.
  part.Complete();
  part.Kill();
  KillTweensOf(stage.node);
  CHECK(stage.X() == 0);
  CHECK(part.IsAlive());
  sequence.Complete();
  CHECK(stage.X() == 7);
  // Neither 'p' of the part nor 'a' inside the sequence is called when the whole is completed by
  // hand.
  CHECK(stage.calls == "c");
  CHECK_FALSE(part.IsAlive());
}

TEST_CASE("an empty sequence completes, and a running one takes late parts") {
  Stage stage;
  // The handle is gone after this line, yet the sequence still runs and completes.
  Sequence().OnComplete(stage.Note('e'));
  Sequence running;
  running.AppendInterval(1).OnComplete(stage.Note('c'));
  stage.Run(0.5);
  CHECK(stage.calls == "e");
  // The time 0.1 has already passed at 0.5. The part starts now instead of jumping to its end, so
  // 0.1 seconds later it is halfway, near 1.
  running.Insert(0.1f, stage.Move(2, 0.2f));
  running.InsertCall(0.8f, stage.Note('l'));
  stage.Run(0.1);
  CHECK(stage.X() == doctest::Approx(1).epsilon(0.2));
  stage.Run(0.5);
  CHECK(stage.calls == "elc");
  CHECK(stage.X() == 2);
}

TEST_CASE("a repeated sequence starts from its first values again, its completion may restart it") {
  Stage stage;
  Sequence sequence;
  sequence.Append(stage.Move(2, 0.5f)).Append(stage.Move(4, 0.5f)).Loop(2);
  int rounds = 0;
  sequence.OnComplete([&] {
    // Restarts the sequence from inside its own completion. Each run takes two rounds of one
    // second, so the third completion comes at 6 seconds, within the 7.25 that pass.
    if (++rounds < 3) sequence.Restart();
  });
  stage.Run(1.25);
  // A quarter into the second round the first part is halfway from 0 to 2. Starting from the 4
  // where the first round ended would give 3.
  CHECK(stage.X() == doctest::Approx(1).epsilon(0.05));
  stage.Run(6);
  CHECK(rounds == 3);
  CHECK(stage.X() == 4);
}

TEST_CASE("a reversed tween jumps to its end value and runs back") {
  Stage stage;
  stage.node.SetLocalPosition({5, 0, 0});
  stage.Move(1, 1).Delay(1).From();
  // From takes effect at once, although the delay of one second hasn't passed yet.
  CHECK(stage.X() == 1);
  stage.Run(2.1);
  CHECK(stage.X() == 5);
}

TEST_CASE("a node turns by the shortest way, by full turns, or by an added angle") {
  struct Case {
    TurnMode mode;
    vec3 angles, halfway, end;
  };
  // Each turn starts at 90. The shortest way to 350 goes back by 100 degrees, through 40; a full
  // turn to 450 goes forward by 360, through 270, and reads as 90 at the end.
  for (const Case& each : {Case{TurnMode::Shortest, {0, 350, 0}, {0, 40, 0}, {0, 350, 0}},
                           Case{TurnMode::FullTurn, {0, 450, 0}, {0, 270, 0}, {0, 90, 0}},
                           Case{TurnMode::AddWorld, {0, 180, 0}, {0, 180, 0}, {0, 270, 0}},
                           Case{TurnMode::AddLocal, {0, -40, 0}, {0, 70, 0}, {0, 50, 0}}}) {
    CAPTURE(static_cast<int>(each.mode));
    Stage stage;
    stage.node.SetLocalRotation(FromEuler({0, 90, 0}));
    TurnTo(stage.node, each.angles, 1, each.mode).With(Ease::Linear);
    stage.Run(0.5);
    CHECK(ToEuler(stage.node.LocalRotation()).y == doctest::Approx(each.halfway.y).epsilon(0.01));
    stage.Run(1);
    CHECK(ToEuler(stage.node.LocalRotation()).y == doctest::Approx(each.end.y).epsilon(0.001));
  }
}

TEST_CASE("shakes move and come to rest where they began, also two at once") {
  Stage stage;
  stage.node.SetLocalPosition({3, 4, 5});
  ShakePosition(stage.node, 0.5f, 10);
  stage.Run(0.2);
  // Starts while the first shake has the node away from its place. The node must still return to
  // {3, 4, 5}, not to where this second shake found it.
  ShakePosition(stage.node, 0.5f, 10);
  float widest = 0;
  for (int i = 0; i < 40; ++i) {
    stage.app.Step();
    widest = std::max(widest, glm::distance(stage.node.LocalPosition(), {3, 4, 5}));
  }
  CHECK(widest > 1);
  CHECK(glm::distance(stage.node.LocalPosition(), {3, 4, 5}) < 1e-4f);
}

TEST_CASE("an error costs one tween a log line, and the others go on") {
  const LogCapture log;
  Stage stage;
  Sequence sequence;
  const auto fail = [](float) { throw std::runtime_error("oops"); };
  // The sequence survives its failing part: 'a' is still called after it.
  sequence.Append(TweenFloat(0, 1, 0.1f, fail).Link(stage.node)).AppendCall(stage.Note('a'));
  CallAfter(stage.node, 0, [] { throw std::runtime_error("ouch"); });
  stage.Move(1, 0.1f);
  stage.Run(0.5);
  CHECK(stage.X() == 1);
  CHECK(stage.calls == "a");
  // The part would run for several frames, but it is dropped after its first error, so there is
  // one line and not one per frame.
  CHECK(log.Count("node' failed: oops") == 1);
  CHECK(log.Count("ouch") == 1);
}

TEST_CASE("curves pass through their keys and don't overshoot at peaks") {
  const Curve curve{{{0, 0}, {0.6f, 1.2f}, {1, 1}}};
  CHECK(curve.At(0.6f) == doctest::Approx(1.2f));
  CHECK(curve.At(2) == 1);
  // The highest key is 1.2, so a larger value in between would mean that the curve swings past its
  // peak.
  for (float t = 0; t <= 1; t += 0.01f) CHECK(curve.At(t) <= 1.2001f);
  // Goes through the enum's own table, so an ease added there is checked as well.
  for (const EnumEntry& ease : TableOf(Ease::Linear).Entries()) {
    CAPTURE(ease.name);
    CHECK(Apply(static_cast<Ease>(ease.value), 0) == doctest::Approx(0));
    CHECK(Apply(static_cast<Ease>(ease.value), 1) == doctest::Approx(1));
  }
}
