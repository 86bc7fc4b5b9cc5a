/*
 * Checks how a sequence animates the elements of a node: where each kind of animation starts and
 * ends, how delays add up, and when the completion event is raised. `Piece` builds a node from
 * JSON settings and counts those events. The tests start a sequence, step a fixed number of frames
 * and compare position, scale and opacity with expected values. Times in seconds become frames at
 * 60 a second.
 */
#include <doctest/doctest.h>

#include "engine/data/Records.h"
#include "engine/ui/Group.h"
#include "tests/support/TestRun.h"
#include "ui/DynamicElementsSequence.h"

using namespace game;
using engine::vec3;

namespace {

// `settings` is the inside of a JSON array. `sequenceFields` follows another field, so it has to
// begin with a comma when it isn't empty.
struct Piece {
  Piece(tests::TestRun& run, const std::string& settings, const std::string& sequenceFields = "") {
    auto made = std::make_unique<engine::Node>("Piece");
    // This place and scale are what the cases below call `place` and `size`, the values at rest.
    made->SetLocalPosition({10, 20, 0});
    made->SetLocalScale(2);
    auto& element = made->Add<DynamicElement>();
    REQUIRE(engine::FromJson("{\"animationsSettings\": [" + settings + "]}", element));
    auto& created = made->Add<DynamicElementsSequence>();
    REQUIRE(engine::FromJson("{\"listsAll\": true" + sequenceFields + "}", created));
    node = run.scene.Add(std::move(made));
    sequence = created;
    // The handler holds the address of this object, so a `Piece` has to stay where it was made
    // while its sequence can run.
    sequence->OnAnimationComplete.Add([this](DynamicElementsSequence&) { ++ends; });
  }
  engine::Ref<engine::Node> node;
  engine::Ref<DynamicElementsSequence> sequence;
  int ends = 0;
};

constexpr auto kTarget = AnimationTargetValueType::Target;
constexpr auto kStart = AnimationTargetValueType::Start;

}  // namespace

TEST_CASE("each kind of animation runs between its ends") {
  struct Case {
    const char* settings;
    vec3 positionAtStart, scaleAtStart;
    vec3 position, scale;
    float alphaAtStart = 1, alpha = 1;
  };
  const vec3 place(10, 20, 0), size(2);
  // After the settings come position and scale at the start, then both at the end, then the two
  // opacities, which stay 1 for kinds that don't fade. A move by [0, -5] from (10, 20) ends at
  // (10, 15), and start values of [3, 4] for separate axes leave z at 1.
  for (const Case& c : {
           Case{R"({"kind": "Fade", "duration": 0.5})", place, size, place, size, 0, 1},
           Case{R"({"kind": "Fade", "duration": 0.5, "inverse": true})", place, size, place, size, 1, 0},
           Case{R"({"kind": "Scale", "duration": 0.5})", place, vec3(0), place, size},
           Case{R"({"kind": "Scale", "duration": 0.5, "separateAxes": true, "startValues": [3, 4]})",
                place,
                {3, 4, 1},
                place,
                size},
           Case{R"({"kind": "LocalMove", "duration": 0.5, "startValue": [1, 2]})", {1, 2, 0}, size, place, size},
           Case{R"({"kind": "LocalMoveBy", "duration": 0.5, "moveBy": [0, -5]})", place, size, {10, 15, 0}, size},
       }) {
    CAPTURE(c.settings);
    tests::TestRun run;
    Piece piece(run, c.settings);
    const auto alpha = [&] {
      const auto* group = piece.node->Get<engine::Group>();
      // A node without a group counts as fully opaque.
      return group ? group->alpha : 1;
    };
    piece.sequence->RunSequence(kTarget);
    run.Step();
    // One frame of about 30 has passed, so the values have already left their start a little;
    // hence the wide tolerances.
    CHECK(glm::distance(piece.node->LocalPosition(), c.positionAtStart) < 2);
    CHECK(glm::distance(piece.node->LocalScale(), c.scaleAtStart) < 0.3f);
    CHECK(alpha() == doctest::Approx(c.alphaAtStart).epsilon(0.15));
    // More than the 30 frames of half a second, so the animation is over and the end values must
    // be exact.
    run.Step(40);
    CHECK(piece.ends == 1);
    CHECK(glm::distance(piece.node->LocalPosition(), c.position) < 1e-4f);
    CHECK(glm::distance(piece.node->LocalScale(), c.scale) < 1e-4f);
    CHECK(alpha() == doctest::Approx(c.alpha));
    // Once the animation is over, the group must accept input again, even when it has faded out.
    if (const auto* group = piece.node->Get<engine::Group>()) CHECK(group->isInteractable);
  }
}

TEST_CASE("delays add up, and a second run completes the first") {
  tests::TestRun run;
  Piece piece(run, R"({"kind": "Fade", "duration": 0.1, "delay": 0.05})", R"(, "commonDelay": 0.3)");
  piece.sequence->RunSequence(kTarget);
  // There must be a group as soon as `RunSequence` returns, before any frame.
  const auto& group = *piece.node->Get<engine::Group>();
  // The delays add up to 0.35 seconds, which is 21 frames. After 20 nothing may show, and after 24
  // the fade has begun.
  run.Step(20);
  CHECK(group.alpha == 0);
  CHECK(!group.isInteractable);
  run.Step(4);
  CHECK(group.alpha > 0);
  CHECK(piece.sequence->IsAnimating());

  piece.sequence->RunSequence(kStart);
  // No frame has passed since the second call, so the call itself must have finished the first
  // run: its event is raised and the opacity is at its end.
  CHECK(piece.ends == 1);
  CHECK(group.alpha == 1);
  // Even with both delays, 0.45 seconds are only 27 frames, so 40 are enough for the way back.
  run.Step(40);
  CHECK(piece.ends == 2);
  CHECK(group.alpha == 0);
  CHECK(!piece.sequence->IsAnimating());
}

TEST_CASE("a sequence without pieces ends at once") {
  tests::TestRun run;
  auto& sequence = run.Place<DynamicElementsSequence>("Empty", {});
  int ends = 0;
  sequence.OnAnimationComplete.Add([&](DynamicElementsSequence&) { ++ends; });
  sequence.RunSequence(kTarget);
  // The event comes during the call, so a handler has to be added before it. The frames after it
  // must not raise a second one.
  CHECK(ends == 1);
  run.Step(5);
  CHECK(ends == 1);
}
