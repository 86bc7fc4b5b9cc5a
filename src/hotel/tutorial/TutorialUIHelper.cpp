/*
 * Draws one request of a lesson over the interface and keeps it fitting while the interface
 * changes. Show lifts the touchable widgets over the shade and places hand, ring and bubble. After
 * that OnUpdate shifts hand and ring with the first widget, and hides the picture while it would
 * be in the way. OnDisabled removes the canvases that Show added to widgets it doesn't own.
 */
#include "hotel/tutorial/TutorialUIHelper.h"

#include <algorithm>
#include <utility>

#include "core/ServiceLocator.h"
#include "engine/ui/Group.h"
#include "engine/ui/Rectangle.h"
#include "ui/UIController.h"

namespace game {

namespace {

// Added to this canvas's own order: if that is 10, lifted widgets are drawn at 12.
constexpr int kOverShade = 2;
constexpr float kFadeSeconds = 0.25f;

}  // namespace

void TutorialUIHelper::Describe(engine::Fields<TutorialUIHelper>& fields) {
  using T = TutorialUIHelper;
  fields.Add<&T::_fade>("fade").Add<&T::_finger>("finger").Add<&T::_mask>("mask");
  fields.Add<&T::_shadeAround>("shadeAround");
  fields.Add<&T::_message>("message").Add<&T::_text>("text").Add<&T::_tapToContinue>("tapToContinue");
}

void TutorialUIHelper::OnCreated() { GetNode().Need<engine::Canvas>().camera = The<UIController>().UiCamera(); }

void TutorialUIHelper::OnDisabled() {
  for (const auto& canvas : std::exchange(_lifted, {})) {
    if (canvas) engine::Destroy(*canvas);
  }
}

void TutorialUIHelper::Show(TutorialUIInfo info) {
  for (const auto& root : info.roots) {
    if (root) Lift(*root);
  }
  // Stays transparent unless darkened below. The node may still be active just to catch touches,
  // when touches are blocked without a fade, or when the shade around the ring does the darkening.
  _fade->Need<engine::Group>().alpha = 0;
  if (info.useFade) Darken(info.maskPoint ? *_shadeAround : *_fade);
  _roots = info.roots;
  // Without this first value Follow would take the widget's whole position for a movement and
  // throw the hand off.
  if (!_roots.empty() && _roots[0]) _place = _roots[0]->Position();
  _hasShade = info.useFade || info.blockTouches;
  _fade->SetActive(_hasShade);
  _fade->Need<engine::TouchTarget>().SetEnabled(info.blockTouches);
  // The hand is placed at once and only shown later, so Follow already moves it during the delay.
  if (info.fingerPoint) {
    _finger->SetPosition(*info.fingerPoint);
    _finger->SetLocalScale(info.sizeCoef);
    engine::CallAfter(*this, info.fingerDelay, [this] { _finger->SetActive(true); }).IgnoreTimeScale();
  }
  if (info.maskPoint) {
    _mask->SetPosition(*info.maskPoint);
    _mask->SetLocalScale(info.maskScale);
    _mask->SetActive(true);
  }
  if (info.messageText) {
    _text->SetValue(info.messageText, info.messageParams);
    _message->Need<engine::Rectangle>().pivot = info.messagePivot;
    _message->SetPosition(info.messagePos);
    _message->SetActive(true);
  }
  if (!info.tapToContinueCallback) return;
  _tapToContinue->SetActive(true);
  _tapToContinue->Need<engine::Button>().onClick.Add({*this, std::move(info.tapToContinueCallback)});
}

/// Hides while an unexpected popup is open: under the shade neither the popup nor the lesson could be touched.
void TutorialUIHelper::OnUpdate() {
  Follow();
  const bool isSeen = !IsBehindPopup() && !PointsNowhere();
  _fade->SetActive(isSeen && _hasShade);
  // Only children are switched, not this node, since OnDisabled would drop the lifted canvases.
  GetNode().Find("Over")->SetActive(isSeen);
}

/// The target may still move: widgets that come or go above it on the HUD shift it.
void TutorialUIHelper::Follow() {
  if (_roots.empty() || !_roots[0]) return;
  // If the first root goes from x 100 to 130, hand and ring move by 30, and 130 is kept, so the
  // next frame adds nothing. The bubble stays where it is.
  const engine::vec3 now = _roots[0]->Position(), moved = now - std::exchange(_place, now);
  _finger->SetPosition(_finger->Position() + moved);
  _mask->SetPosition(_mask->Position() + moved);
}

bool TutorialUIHelper::IsBehindPopup() const {
  if (!_hasShade || _roots.empty()) return false;
  const auto isIn = [](const engine::Ref<engine::Node>& root, const PopupBase& popup) {
    // Climbs from the widget to the top of the tree; meeting the popup's node means that the
    // lesson points into that popup, which is then expected.
    const engine::Node* place = root.Get();
    while (place && place != &popup.GetNode()) place = place->Parent();
    return place != nullptr;
  };
  const auto& popups = The<UIController>().PopupManager().ActivePopups();
  return std::ranges::any_of(popups, [&](const engine::Ref<PopupBase>& popup) {
    return popup && !popup->IsHint() && !popup->IsHiding() &&
           std::ranges::none_of(_roots, [&](const auto& root) { return isIn(root, *popup); });
  });
}

/// What the player should touch is hidden or gone: the shade would lock him out of the game.
bool TutorialUIHelper::PointsNowhere() const {
  // One active root is enough. A request without roots, such as a plain message, never counts as
  // lost.
  return !_roots.empty() && std::ranges::none_of(_roots, [](const auto& root) { return root && root->IsActive(); });
}

/// A canvas of its own puts a widget over the shade, wherever it stands in the tree.
void TutorialUIHelper::Lift(engine::Node& root) {
  // A widget with its own canvas keeps it and isn't recorded, so OnDisabled won't destroy what
  // wasn't added here.
  if (root.Get<engine::Canvas>()) return;
  auto& canvas = root.Add<engine::Canvas>();
  canvas.order = GetNode().Need<engine::Canvas>().order + kOverShade;
  _lifted.emplace_back(canvas);
}

void TutorialUIHelper::Darken(engine::Node& shade) {
  shade.SetActive(true);
  auto& group = shade.Need<engine::Group>();
  group.alpha = 0;
  // The callback holds a plain reference to the group, so the tween is tied to the group's life.
  engine::TweenFloat(0, 1, kFadeSeconds, [&group](float alpha) { group.alpha = alpha; }).Link(group);
}

}  // namespace game
