#pragma once

#include "core/Disposable.h"
#include "core/GameEventSystem.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "features/live_events/LiveEvents.h"
#include "hotel/GameSession.h"

/// What the player does in the hotel fills a bar, and a full bar pays tools.
namespace game::live_events {

/// Counts the points as long as the hotel is open.
class BarPoints : public engine::Component {
 public:
  static void Describe(engine::Fields<BarPoints>&) {}
  void OnCreated() override;

 private:
  void Events_Listener(const IEvent& evt);
  void Gain(int points, engine::vec3 from, const std::string& source);
  engine::Task<> PayFullBars();

  Disposables _subscriptions;
  bool _isPaying = false;
};

/// On the HUD: shows how full the bar is. Stars fly into it.
class ScoreBar : public engine::Component {
 public:
  static void Describe(engine::Fields<ScoreBar>& fields);
  void OnCreated() override;
  void OnUpdate() override;
  /// The icon from which the tools of a full bar fly.
  engine::Node& Reward() const { return *_reward; }

 private:
  void ShowNow();
  void SetBar(float value);
  void FlyStars(int points, engine::vec3 from);
  void Empty();

  engine::Ref<engine::Slider> _bar;
  engine::Ref<engine::Text> _points, _toolsInBar;
  engine::Ref<engine::Image> _ring;
  engine::Ref<engine::Node> _star, _reward;
  engine::PrefabRef _flyingStar;
  float _shown = -1;
};

}  // namespace game::live_events
