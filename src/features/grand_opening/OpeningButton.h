#pragma once

#include "engine/assets/Assets.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "features/grand_opening/CascadingAwardsService.h"

namespace game {
class UIEventTimer;
}
namespace engine {
class Slider;
}

namespace game::grand_opening {

/// Shows the rosettes on the way to the next stage, and that stage's number. Counts up when rosettes are earned while
/// it is visible.
class TokenBar : public engine::Component {
 public:
  engine::Ref<engine::Slider> bar;
  engine::Ref<engine::Text> amount, stage;
  engine::Ref<engine::Image> ring;  // shows the same progress as the bar; may be missing

  static void Describe(engine::Fields<TokenBar>& fields);
  void Show();
  /// Counts from the number shown last. If a stage has opened meanwhile, the bar fills up first.
  void CountUp();

 private:
  void Set(float tokens, int needed);

  float _shown = 0;
  int _needed = 0, _stage = -1;
  engine::Tween _counting;
};

/// The grand opening on the HUD. Rosettes fly here from the rooms that brought them.
class OpeningButton : public engine::Component {
 public:
  engine::Ref<engine::Node> alert, time;
  engine::Ref<TokenBar> bar;
  engine::PrefabRef rosette;

  static void Describe(engine::Fields<OpeningButton>& fields);
  void OnCreated() override;

 private:
  void Update();
  void Fly(const CascadingAwardsService::Earned& earned);
  void CountUp();

  bool _areRosettesFlying = false;
};

}  // namespace game::grand_opening
