#include "ui/GrowsInWindow.h"

#include <algorithm>

#include "engine/ui/Canvas.h"

namespace game {

namespace {

constexpr float kAboveAndBelow = 300;  // the balances over a card, and the cross below it

}  // namespace

void GrowsInWindow::Describe(engine::Fields<GrowsInWindow>& fields) { fields.Add<&GrowsInWindow::_card>("card"); }

void GrowsInWindow::Fit() {
  const engine::Canvas& canvas = *GetNode().GetAbove<engine::Canvas>();
  const engine::vec2 window = canvas.GetNode().Need<engine::Rectangle>().Size();
  const engine::vec2 needed(engine::Canvas::kReference.x, _card->Size().y + 2 * kAboveAndBelow);
  const float room = std::min(window.x / needed.x, window.y / needed.y);
  const float growth = std::clamp(engine::Canvas::kReadableFactor / canvas.Factor(), 1.0f, std::max(room, 1.0f));
  if (GetNode().LocalScale().x == growth) return;
  GetNode().SetLocalScale(growth);
  GetNode().Need<engine::Rectangle>().size = window * (1 / growth - 1);  // it still ends where the window ends
}

}  // namespace game
