/*
 * Drives an Animator through whole app frames and checks the node poses, state names and events
 * that come out. Most tests share one figure: FigureData describes its clips and two layers of
 * states, and Figure builds the matching nodes and attaches the controller. A test then sets
 * parameters, runs some frames and looks at the result, because a parameter shows in the pose
 * after a step, not at once. The last two tests cover controllers that are refused and controllers
 * read from a file.
 */
#include "engine/anim/Animator.h"

#include <doctest/doctest.h>

#include "engine/App.h"
#include "engine/anim/AnimatorController.h"
#include "engine/scene/Scene.h"
#include "tests/support/TemporaryFolder.h"

using namespace engine;

namespace {

using Keys = std::vector<std::vector<float>>;

// A key is a time followed by x, y and z, an offset from the part's rest position. Linear easing
// makes the values between two keys easy to calculate.
ClipData Moving(const char* part, Keys move) {
  ClipData clip;
  clip.parts[part] = {.move = std::move(move), .ease = Ease::Linear};
  return clip;
}

/// A figure that stands, walks, sleeps and waves, and can carry something meanwhile.
AnimatorData FigureData() {
  AnimatorData data;
  data.floats = {"Speed"};
  data.bools = {"IsSleeping", "HasBoxes"};
  data.triggers = {"Wave"};
  data.clips["Idle"] = Moving("body", {{0, 0, 0, 0}});
  data.clips["Walk"] = Moving("body", {{0, 0, 1, 0}});
  data.clips["Walk"].parts["arm"] = {.move = {{0, 1, 0, 0}}};
  data.clips["Walk"].events = {{0.5f, "step"}};
  data.clips["Sleep"] = Moving("body", {{0, 0, -1, 0}});
  // Keys of active are pairs of time and value, so the sign is switched on from the start of the
  // clip.
  data.clips["Sleep"].parts["sign"] = {.active = {{0, 1}}};
  data.clips["Wave"] = Moving("body", {{0, 0, 0, 0}, {0.5f, 5, 0, 0}});
  data.clips["Wave"].length = 0.5f;
  data.clips["Wave"].events = {{0, "hello"}};
  data.clips["Carry"] = Moving("arm", {{0, 0, 0, 9}});
  // Within a layer the first state whose conditions all hold wins, so the order is a priority and
  // the state without conditions comes last as the fallback. The second layer's Free state has no
  // clip and thus leaves the arm to the first layer.
  data.layers = {{{.name = "Asleep", .when = {"IsSleeping", "Speed < 0.1"}, .clip = "Sleep", .fade = 0},
                  {.name = "Waving", .when = {"Wave"}, .clip = "Wave", .fade = 0},
                  {.name = "Movement", .blendBy = "Speed", .blend = {{"Idle", 0}, {"Walk", 1}}, .fade = 0.5f}},
                 {{.name = "Carrying", .when = {"HasBoxes"}, .clip = "Carry", .fade = 0}, {.name = "Free", .fade = 0}}};
  return data;
}

struct Figure {
  // Must stay the first member: the references below are initialised from it in order of
  // declaration.
  App app;
  Node& node = app.scenes.Create("Test").CreateNode("figure");
  Node& body = node.CreateChild("body");
  Node& arm = body.CreateChild("arm");
  Node& sign = node.CreateChild("sign");
  Animator& animator = node.Add<Animator>();

  Figure() {
    // A rest position away from zero shows whether clips add to it or replace it.
    body.SetLocalPosition({10, 0, 0});
    sign.SetActive(false);
    animator.SetController(std::make_shared<AnimatorController>(FigureData()));
  }
  void Run(double seconds) {
    // Counts sixty steps to the second; rounding keeps 0.1 s at 6 steps whatever the floating
    // point error.
    for (int i = 0; i < std::lround(seconds * 60); ++i) app.Step();
  }
};

}  // namespace

TEST_CASE("states follow the parameters, parts go back to rest") {
  Figure figure;
  figure.Run(0.1);
  CHECK(figure.animator.CurrentState() == "Movement");
  figure.animator.SetFloat("Speed", 0.5f);
  figure.Run(0.1);
  CHECK(figure.body.LocalPosition() == vec3(10, 0.5f, 0));
  figure.animator.SetBool("IsSleeping", true);
  figure.Run(0.1);
  // IsSleeping alone isn't enough, because Asleep also wants Speed below 0.1 and it is still 0.5.
  CHECK(figure.animator.CurrentState() == "Movement");
  // Parameters can be set by hash as well as by name, and both must reach the same value.
  figure.animator.SetFloat(ParameterId("Speed").hash, 0);
  figure.Run(0.1);
  CHECK(figure.animator.CurrentState() == "Asleep");
  CHECK(figure.body.LocalPosition() == vec3(10, -1, 0));
  CHECK(figure.sign.IsActiveSelf());

  // Movement has a fade of 0.5 s, so the body rises from -1 to 0 and is near -0.5 after 0.25 s.
  figure.animator.SetBool("IsSleeping", false);
  figure.Run(0.25);
  CHECK(figure.body.LocalPosition().y == doctest::Approx(-0.5).epsilon(0.1));  // half way through the fade
  figure.Run(0.5);
  CHECK(figure.body.LocalPosition() == vec3(10, 0, 0));
  // No clip of Movement mentions the sign, so it has to return to the inactive state it had at
  // rest.
  CHECK_FALSE(figure.sign.IsActiveSelf());
}

TEST_CASE("a later layer overrides the parts that it animates") {
  Figure figure;
  figure.animator.SetFloat("Speed", 1);
  figure.Run(0.1);
  CHECK(figure.arm.LocalPosition() == vec3(1, 0, 0));
  figure.animator.SetBool("HasBoxes", true);
  figure.Run(0.1);
  // The later layer replaces the arm's offset; adding both would give (1, 0, 9). The body isn't in
  // the Carry clip and keeps following Walk.
  CHECK(figure.arm.LocalPosition() == vec3(0, 0, 9));
  CHECK(figure.body.LocalPosition() == vec3(10, 1, 0));
  CHECK(figure.animator.CurrentState(1) == "Carrying");
  figure.animator.SetBool("HasBoxes", false);
  figure.Run(0.1);
  CHECK(figure.arm.LocalPosition() == vec3(1, 0, 0));
}

TEST_CASE("a trigger plays its clip once, whatever else changes meanwhile") {
  Figure figure;
  std::string heard;
  figure.animator.onClipEvent.Add([&](const std::string& text) { heard += text; });
  figure.Run(0.1);
  figure.animator.SetTrigger("Wave");
  figure.Run(0.25);
  figure.animator.SetFloat("Speed", 1);
  figure.Run(0.1);
  CHECK(figure.animator.CurrentState() == "Waving");
  // About 0.35 s of the 0.5 s clip have passed, so x is near 10 + 5 * 0.7 = 13.5; the bound leaves
  // room for a frame or two.
  CHECK(figure.body.LocalPosition().x > 13);
  // Entering the state has used up the trigger, so the clip can't start again by itself when it
  // ends.
  CHECK_FALSE(figure.animator.GetBool("Wave"));
  figure.Run(0.25);
  CHECK(figure.animator.CurrentState() == "Movement");
  // The event lies at time 0 and must be neither skipped on entry nor repeated.
  CHECK(heard == "hello");
}

TEST_CASE("clip events come once per loop, and more often at a higher speed, state events once per change") {
  Figure figure;
  std::string heard;
  figure.animator.onClipEvent.Add([&](const std::string& text) { heard += text + " "; });
  figure.animator.onStateEntered.Add([&](const std::string& name) { heard += "+" + name + " "; });
  figure.animator.onStateLeft.Add([&](const std::string& name) { heard += "-" + name + " "; });
  figure.animator.SetFloat("Speed", 1);
  figure.Run(1);
  // The first frame enters the starting state of both layers, in layer order, without leaving
  // anything.
  CHECK(heard == "+Movement +Free step ");
  heard.clear();
  figure.animator.SetFloat("Speed", 3);
  figure.Run(1);
  // Speed 3 lies beyond the last blend position, 1, so Walk plays three times as fast and its
  // event comes three times.
  CHECK(heard == "step step step ");
  heard.clear();
  figure.animator.SetBool("HasBoxes", true);
  // Stops clip time but not the choice of states: the change is still reported, while no step is
  // heard.
  figure.animator.speed = 0;
  figure.Run(1);
  CHECK(heard == "-Free +Carrying ");
}

TEST_CASE("parameters are listed, unknown ones are harmless, another controller resets them and the pose") {
  Figure figure;
  figure.animator.SetBool("Nonsense", true);
  figure.animator.SetFloat("Speed", 1);
  figure.Run(0.1);
  // One float, two bools and one trigger; setting the unknown name added nothing.
  CHECK(figure.animator.Parameters().size() == 4);
  CHECK(figure.animator.Parameters()[0].value == 1);
  CHECK(figure.animator.HasParameter("Speed", Animator::Kind::Float));
  CHECK_FALSE(figure.animator.HasParameter("Speed", Animator::Kind::Bool));

  // The data is the same, yet a new controller starts with fresh parameters, so Speed is 0 again.
  figure.animator.SetController(std::make_shared<AnimatorController>(FigureData()));
  CHECK(figure.animator.GetFloat("Speed") == 0);
  figure.Run(0.1);
  CHECK(figure.body.LocalPosition() == vec3(10, 0, 0));

  figure.animator.SetEnabled(false);
  // A disabled animator stores the value but leaves the pose alone, and applies it once it is
  // enabled.
  figure.animator.SetFloat("Speed", 1);
  figure.Run(0.1);
  CHECK(figure.body.LocalPosition() == vec3(10, 0, 0));
  figure.animator.SetEnabled(true);
  figure.Run(0.1);
  CHECK(figure.body.LocalPosition() == vec3(10, 1, 0));
}

TEST_CASE("an animator that rests in one pose still reacts to everything that changes it") {
  AnimatorData data;
  data.bools = {"IsOpen"};
  data.clips["Closed"].parts["lid"] = {.move = {{0, 0, 0, 0}}, .active = {{0.5f, 0}}};  // hidden after half a second
  data.clips["Open"] = Moving("lid", {{0, 0, 0, 0}, {0.5f, 0, 1, 0}});
  // Holds the last key instead of looping, so the lid is still at y = 1 after three seconds.
  data.clips["Open"].isOnce = true;
  data.layers = {
      {{.name = "Open", .when = {"IsOpen"}, .clip = "Open", .fade = 0}, {.name = "Closed", .clip = "Closed"}}};
  Figure figure;
  figure.animator.SetController(std::make_shared<AnimatorController>(data));
  // The lid is created after the controller was set, so parts must also be found later.
  Node& lid = figure.node.CreateChild("lid");
  figure.Run(0.2);
  CHECK(lid.IsActiveSelf());
  figure.Run(0.4);
  CHECK(!lid.IsActiveSelf());
  figure.animator.SetBool("IsOpen", true);
  figure.Run(3);
  CHECK(lid.LocalPosition() == vec3(0, 1, 0));
  Destroy(lid);
  // The pose no longer changes, but a new node of the same name must still receive it.
  Node& other = figure.node.CreateChild("lid");
  figure.Run(0.1);
  CHECK(other.LocalPosition() == vec3(0, 1, 0));
}

TEST_CASE("a controller with a wrong name, condition or key is refused") {
  const auto refuses = [](auto spoil) {
    // Spoils fresh data each time, so a single fault must be enough to throw; other tests show
    // that the unspoiled data is accepted.
    AnimatorData data = FigureData();
    spoil(data);
    CHECK_THROWS(AnimatorController(data));
  };
  refuses([](AnimatorData& data) { data.layers[0][0].clip = "Nap"; });
  refuses([](AnimatorData& data) { data.layers[0][0].when = {"IsTired"}; });
  refuses([](AnimatorData& data) { data.layers[0][0].when = {"Speed > fast"}; });
  refuses([](AnimatorData& data) { data.layers[0][2].blendBy = "Haste"; });
  refuses([](AnimatorData& data) { data.clips["Idle"].length = 0; });
  // A move key needs four numbers: the time and three coordinates.
  refuses([](AnimatorData& data) { data.clips["Idle"].parts["body"].move = {{0, 1}}; });
}

TEST_CASE("a controller is read from content and shared") {
  // Declared before the app, so the folder is destroyed after it.
  const tests::TemporaryFolder content;
  content.Write("config/animators/Flag.json", R"({
    "bools": ["IsUp"],
    "clips": {"Up": {"length": 1, "parts": {"cloth": {"move": [[0, 0, 2, 0]], "ease": "Linear"}}}},
    "layers": [[{"name": "Raised", "when": ["IsUp"], "clip": "Up", "fade": 0}, {"name": "Lowered"}]]
  })");
  AppSetup setup;
  setup.contentFolder = content.path;
  App app(std::move(setup));
  Node& pole = app.scenes.Create("Test").CreateNode("pole");
  const Node& cloth = pole.CreateChild("cloth");
  Animator& animator = pole.Add<Animator>();
  animator.SetController("Flag");
  animator.SetBool("IsUp", true);
  app.Step();
  CHECK(cloth.LocalPosition() == vec3(0, 2, 0));
  // Loading twice gives the same controller, which lets animators share it.
  CHECK(AnimatorController::Load("Flag") == AnimatorController::Load("Flag"));
  CHECK_THROWS(AnimatorController::Load("Banner"));
}
