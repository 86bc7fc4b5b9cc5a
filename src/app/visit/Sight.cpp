#include "app/visit/Sight.h"

#include <fmt/core.h>

#include "core/ServiceLocator.h"
#include "engine/App.h"
#include "engine/camera/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Node.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Group.h"
#include "engine/ui/Image.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "ui/Input2DListener.h"
#include "ui/UIController.h"

namespace visit {

namespace {

using engine::vec2;

constexpr float kReadable = 11;  // size in pixels below which letters can't be read
constexpr float kOutside = 3;    // pixels that may be cut off
constexpr float kMargin = 6;     // pixels between the edge of the window and the shape behind a text

/// In pixels from the lower left corner of the window.
struct Box {
  vec2 from{0}, to{0};
  vec2 Middle() const { return (from + to) / 2.0f; }
  bool Contains(vec2 point) const {
    return point.x >= from.x && point.y >= from.y && point.x <= to.x && point.y <= to.y;
  }
};

vec2 WindowSize() {
  const engine::Renderer& screen = engine::App::Get().renderer;
  return {screen.Width(), screen.Height()};
}

Box BoxOf(const engine::Rectangle& rectangle, vec2 from, vec2 to) {
  const engine::Camera& camera = game::The<game::UIController>().UiCamera();
  const auto pixel = [&](vec2 corner) {
    const engine::vec3 place =
        rectangle.GetNode().ToWorld(engine::vec3(corner - rectangle.pivot * rectangle.Size(), 0));
    return vec2(camera.WorldToViewport(place)) * WindowSize();
  };
  const vec2 a = pixel(from), b = pixel(to);
  return {glm::min(a, b), glm::max(a, b)};
}

Box BoxOf(const engine::Rectangle& rectangle) { return BoxOf(rectangle, vec2(0), rectangle.Size()); }

bool IsShown(const engine::Node& widget) {
  for (const engine::Node* node = &widget; node; node = node->Parent()) {
    const auto* group = node->Get<engine::Group>();
    if (group && group->alpha < 0.1f) return false;
  }
  return widget.Scale().x > 0;
}

bool IsMasked(const engine::Node& widget, vec2 middle) {
  for (const engine::Node* node = &widget; node; node = node->Parent()) {
    const auto* rectangle = node->Get<engine::Rectangle>();
    if (node->Get<engine::Mask>() && rectangle && !BoxOf(*rectangle).Contains(middle)) return true;
  }
  return false;
}

/// Whether a player would see the widget if nothing covered it.
bool IsSeen(const engine::Node& widget, vec2 middle) { return IsShown(widget) && !IsMasked(widget, middle); }

bool CanScroll(const engine::Node& widget) {
  for (const engine::Node* node = &widget; node; node = node->Parent()) {
    if (node->Get<engine::ScrollView>()) return true;
  }
  return false;
}

/// Whether the edge of the window cuts the widget off. A list may cut off its own rows.
bool IsCutOff(const engine::Node& widget, Box box) {
  for (const engine::Node* node = &widget; node; node = node->Parent()) {
    const auto* rectangle = node->Get<engine::Rectangle>();
    if (!node->Get<engine::Mask>() || !rectangle) continue;
    const Box mask = BoxOf(*rectangle);
    box = {glm::max(box.from, mask.from), glm::min(box.to, mask.to)};
  }
  const vec2 window = WindowSize();
  return box.from.x < -kOutside || box.from.y < -kOutside || box.to.x > window.x + kOutside ||
         box.to.y > window.y + kOutside;
}

/// Whether the shape behind a text touches the edge of the window, or nearly.
bool IsAtEdge(const engine::Node& text) {
  const engine::Node& ground = *text.Parent();
  const auto* shape = ground.Get<engine::Image>();
  if (!shape || shape->sprite) return false;  // pictures have a margin of their own
  const Box box = BoxOf(ground.Need<engine::Rectangle>());
  const vec2 window = WindowSize();
  return box.from.x < kMargin || box.from.y < kMargin || box.to.x > window.x - kMargin || box.to.y > window.y - kMargin;
}

/// Where the letters themselves are; the text's rectangle may be larger.
Box BoxOfLetters(engine::Text& text, const engine::Rectangle& rectangle) {
  const vec2 space = rectangle.Size();
  const vec2 size = glm::min(text.ContentSize(space.x).value_or(space), space);
  const vec2 from((space.x - size.x) * text.align.x, (space.y - size.y) * text.align.y);
  return BoxOf(rectangle, from, from + size);
}

void LookAtText(engine::Text& text, std::vector<std::string>& faults) {
  const engine::Node& node = text.GetNode();
  const auto* canvas = node.GetAbove<engine::Canvas>();
  const auto* rectangle = node.Get<engine::Rectangle>();
  if (text.text.empty() || !canvas || canvas->isInWorld || !rectangle) return;
  if (!IsShown(node)) return;
  const Box box = BoxOfLetters(text, *rectangle);
  const bool isMasked = IsMasked(node, box.Middle()), canScroll = CanScroll(node);
  if (isMasked && !canScroll) return;
  const float pixels = text.FittingSize(rectangle->Size()) * canvas->FactorOf(node);
  if (pixels < kReadable) faults.push_back(fmt::format("tiny letters, {:.1f} px: {}", pixels, text.text));
  if (isMasked) return;
  if (IsCutOff(node, box)) faults.push_back(fmt::format("a text that is cut off: {}", text.text));
  if (!canScroll && IsAtEdge(node)) {
    faults.push_back(fmt::format("a text on the edge of the window: {}", text.text));
  }
}

/// A covered button is a fault only if the cover belongs to the same popup or screen: a lesson may cover other buttons,
/// and touches are blocked while things move.
void LookAtButton(const game::UiItemBase& item, const engine::Button& button, std::vector<std::string>& faults) {
  const engine::Node& node = button.GetNode();
  const auto* rectangle = node.Get<engine::Rectangle>();
  if (!rectangle || !node.GetAbove<engine::Canvas>() || node.GetAbove<engine::Canvas>()->isInWorld) return;
  const Box box = BoxOf(*rectangle);
  if (!IsSeen(node, box.Middle())) return;
  if (IsCutOff(node, box)) faults.push_back(fmt::format("a button that is cut off: {}", node.Path()));
  if (CanScroll(node)) return;  // the player can scroll it out from under whatever covers it
  const auto* hit = engine::App::Get().interface.TargetAt(box.Middle()).target;
  if (!hit || hit == &button || hit->GetNode().IsChildOf(node)) return;
  if (hit->GetNode().Get<game::Input2DListener>()) {
    faults.push_back(fmt::format("a button that takes no touch: {}", node.Path()));
  } else if (hit->GetNode().IsChildOf(item.GetNode())) {
    faults.push_back(fmt::format("a button that is covered: {} by {}", node.Path(), hit->GetNode().Name()));
  }
}

/// Checks only signs near the middle of the window, where the player is; those further away may be too small to read.
void LookAtSign(const engine::Camera& camera, engine::Text& text, std::vector<std::string>& faults) {
  const engine::Node& node = text.GetNode();
  const auto* canvas = node.GetAbove<engine::Canvas>();
  const auto* rectangle = node.Get<engine::Rectangle>();
  if (text.text.empty() || !canvas || !canvas->isInWorld || !rectangle || node.Scale().x < 1e-4f) return;
  const auto pixel = [&](engine::vec3 place) {
    return vec2(camera.WorldToViewport(node.ToWorld(place))) * WindowSize();
  };
  const vec2 middle = pixel(engine::vec3(0));
  if (!Box{WindowSize() * 0.3f, WindowSize() * 0.7f}.Contains(middle) || !IsSeen(node, middle)) return;
  const float pixels = text.FittingSize(rectangle->Size()) * glm::distance(middle, pixel({1, 0, 0}));
  if (pixels < kReadable) faults.push_back(fmt::format("a sign with tiny letters, {:.1f} px: {}", pixels, text.text));
}

}  // namespace

std::vector<std::string> FindFaultsOfSigns() {
  std::vector<std::string> faults;
  const engine::Camera* camera = engine::WorldCamera();
  if (!camera) return faults;
  for (const auto& scene : engine::App::Get().scenes.All()) {
    for (const auto& root : scene->Roots()) {
      for (engine::Text* text : root->GetAllBelow<engine::Text>()) LookAtSign(*camera, *text, faults);
    }
  }
  return faults;
}

std::vector<std::string> FindFaults(const game::UiItemBase& item) {
  std::vector<std::string> faults;
  for (engine::Text* text : item.GetNode().GetAllBelow<engine::Text>()) LookAtText(*text, faults);
  for (const engine::Button* button : item.GetNode().GetAllBelow<engine::Button>()) LookAtButton(item, *button, faults);
  return faults;
}

}  // namespace visit
