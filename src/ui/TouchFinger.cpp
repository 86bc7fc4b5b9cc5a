/*
 * Loops a press of the hand and a spreading, fading ring for as long as the component is enabled,
 * even while game time stands still.
 */
#include "ui/TouchFinger.h"

namespace game {

namespace {

constexpr float kPress = 24, kPressSeconds = 0.4f;
constexpr float kRingFrom = 80, kRingTo = 180;

}  // namespace

void TouchFinger::Describe(engine::Fields<TouchFinger>& fields) {
  fields.Add<&TouchFinger::hand>("hand").Add<&TouchFinger::ring>("ring");
}

void TouchFinger::OnEnabled() {
  if (!hand || !ring) return;
  // Whatever height the hand has now becomes its rest, which is why OnDisabled must put it back.
  const float rest = hand->LocalPosition().y;
  engine::Sequence presses;
  presses.Append(engine::MoveLocalAxisTo(*hand, 1, rest - kPress, kPressSeconds).With(engine::Ease::InOutSine));
  presses.Append(engine::MoveLocalAxisTo(*hand, 1, rest, kPressSeconds).With(engine::Ease::InOutSine));
  presses.Join(engine::TweenFloat(0, 1, kPressSeconds, [this](float progress) { ShowRing(progress); }));
  presses.Link(*this).IgnoreTimeScale().Loop(-1);
  _presses = presses;
}

void TouchFinger::OnDisabled() {
  // Rewinds before killing: a hand stopped 10 below its rest would otherwise take that as its rest
  // when enabled again, and sink further each time.
  _presses.Restart();
  _presses.Kill();
}

// Halfway, at 0.5, the ring is half transparent and 130 wide; at 1 it is invisible, so the jump
// back to 80 isn't seen.
void TouchFinger::ShowRing(float progress) {
  ring->edge.a = 1 - progress;
  auto& area = ring->GetNode().Need<engine::Rectangle>();
  area.size = engine::vec2(glm::mix(kRingFrom, kRingTo, progress));
}

}  // namespace game
