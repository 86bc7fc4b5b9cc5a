#pragma once

#include "core/GameEventSystem.h"
#include "engine/assets/Assets.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "ui/LocalizedText.h"

namespace game {
class GameSession;

/// The hotel's name and level, and how many stars the next level takes. New stars fly in from where they were earned.
class StarsBar : public engine::Component {
 public:
  static void Describe(engine::Fields<StarsBar>& fields);

  /// Does nothing when it is initialised already.
  void Initialize(GameSession& session);
  void Deinitialize();
  /// Whether the bar takes taps, if it is a button.
  void SetInteractivity(bool interactable);

  /// Shows what the hotel has now.
  void UpdateBar(bool isImmediate);
  void CreateStarsFlight(int amount, engine::vec3 spawnPoint);

 private:
  void Events_Listener(const IEvent& evt);
  void Show(float stars, int target);
  void FillTo(engine::Sequence& sequence, int stars, int target, float seconds);

  engine::Ref<engine::Text> _level, _amount;
  engine::Ref<LocalizedText> _hotel;
  engine::Ref<engine::Slider> _bar, _lead;  // the lead moves to the new value first, the bar follows
  engine::Ref<engine::Node> _star;          // where stars fly to
  engine::Ref<engine::Node> _completed;     // in place of the numbers after the last level
  engine::PrefabRef _flyingStar;

  engine::Ref<GameSession> _session;
  float _shownStars = 0;
  int _shownTarget = 0;
  int _stars = 0, _target = 0;  // the stars and the goal at which the running animation ends
  engine::Tween _filling;
};

}  // namespace game
