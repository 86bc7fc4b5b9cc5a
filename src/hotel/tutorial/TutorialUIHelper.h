#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/tween/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "ui/LocalizedText.h"

namespace game {

/// What a lesson shows over the interface. Points are world positions of interface nodes.
struct TutorialUIInfo {
  std::vector<engine::Ref<engine::Node>> roots;  // stay bright, and can be touched
  bool useFade = false;                          // darkens the rest
  bool blockTouches = false;                     // only `roots` can be touched
  std::optional<engine::vec3> fingerPoint;       // what the hand presses
  float fingerDelay = 0;                         // seconds
  float sizeCoef = 1;                            // of the hand
  std::optional<engine::vec3> maskPoint;         // centre of a ring around something that stays bright
  float maskScale = 1;
  LocalizationKeys messageText;  // none: no bubble
  std::vector<std::string> messageParams;
  engine::vec3 messagePos{0};
  engine::vec2 messagePivot{0.5f, 1};
  std::function<void()> tapToContinueCallback;  // a touch anywhere calls it
};

/// The hand presses a button, and nothing else can be touched.
inline TutorialUIInfo PressHere(engine::Node& button) {
  return {.roots = {button}, .useFade = true, .blockTouches = true, .fingerPoint = button.Position()};
}

/// The same for a widget that may be missing or hidden: then nothing is in the player's way.
inline TutorialUIInfo PressIfThere(engine::Node* button) {
  return button && button->IsActive() ? PressHere(*button) : TutorialUIInfo();
}

/// The shade with a hand, a ring and a bubble. It is made for one request, and destroyed at its end. The widgets that
/// it lifted over the shade are then drawn where they were before.
class TutorialUIHelper : public engine::Component {
 public:
  static void Describe(engine::Fields<TutorialUIHelper>& fields);
  void OnCreated() override;
  void OnDisabled() override;
  void OnUpdate() override;

  void Show(TutorialUIInfo info);
  /// The hand, which stands on what it presses; null while it is hidden.
  engine::Node* Finger() const { return _finger->IsActive() ? _finger.Get() : nullptr; }

 private:
  void Follow();
  bool IsBehindPopup() const;
  bool PointsNowhere() const;
  void Lift(engine::Node& root);
  static void Darken(engine::Node& shade);

  engine::Ref<engine::Node> _fade, _finger, _mask, _shadeAround, _message, _tapToContinue;
  engine::Ref<LocalizedText> _text;
  std::vector<engine::Ref<engine::Node>> _roots;
  engine::vec3 _place{0};  // of the first root, in the last frame
  bool _hasShade = false;
  std::vector<engine::Ref<engine::Canvas>> _lifted;
};

}  // namespace game
