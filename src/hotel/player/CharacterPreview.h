#pragma once

#include "engine/assets/Assets.h"
#include "engine/ui/TouchTarget.h"

namespace game {

/// Draws a skin live, on a small stage of its own, into the Image of the same node. The figure turns slowly by itself,
/// and follows a finger.
class CharacterPreview : public engine::TouchTarget {
 public:
  engine::PrefabRef stage;  // with a camera, a "Table" that turns, and the model of a figure on it

  static void Describe(engine::Fields<CharacterPreview>& fields);
  void OnEnabled() override;
  void OnDisabled() override;
  void OnUpdate() override;
  void OnPressed(engine::vec2 pixel) override { _lastX = pixel.x; }
  void OnDragged(engine::vec2 pixel, bool isInside) override;

  void Show(const std::string& model);
  void TurnBy(float degrees);
  /// The figure, for effects around it; none while it is hidden.
  engine::Node* Figure() const;

 private:
  void Fit();

  engine::Ref<engine::Node> _rig;
  std::string _model;
  int _place = 0;
  float _lastX = 0, _angle = 0, _toTurn = 0;
  float _rest = 0;  // seconds until it goes on turning by itself
};

}  // namespace game
