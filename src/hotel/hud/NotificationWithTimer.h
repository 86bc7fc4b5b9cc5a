#pragma once

#include <functional>
#include <vector>

#include "engine/base/Date.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace game {

// clang-format off
#define UI_NOTIFICATIONS(X) \
  X(None, 0) X(Vip, 1) X(IncomeBooster, 2) X(Transport, 3) \
  X(WorkersBoostOffer, 4) X(WorkersBoost, 5) X(IncomeBoostOffer, 6) X(IncomeBoost, 7)
// clang-format on
ENGINE_ENUM(NotificationType, UI_NOTIFICATIONS)

/// A tile on the HUD with the time that is left of something: a waiting guest, a booster, a borrowed vehicle.
class NotificationWithTimer : public engine::Component {
 public:
  struct ColorByFillProgress {
    engine::Color color;
    float percent = 0;
    static void Describe(engine::Fields<ColorByFillProgress>& fields);
  };

  engine::Event<NotificationWithTimer&> OnDeinitialize;  // raised when the tile has gone from the screen
  NotificationType type = NotificationType::None;
  engine::Ref<engine::Text> time;
  engine::Ref<engine::Image> progressBar;
  std::vector<ColorByFillProgress> colorSettings;  // colours of the bar, the one for the fullest bar first
  float appearTime = 0.4f;

  static void Describe(engine::Fields<NotificationWithTimer>& fields);
  void OnCreated() override;
  void OnUpdate() override;

  /// `getProgress` returns how much of the time is over, from 0 to 1.
  void Initialize(std::function<float()> getProgress, std::function<engine::TimeSpan()> getTimeFunc,
                  std::function<void()> onClicked, bool isNeedToPlaySound);
  void Deinitialize();

 private:
  void ShowProgress(float left);

  std::function<float()> _getProgressFunc;
  std::function<engine::TimeSpan()> _getTimeFunc;
  std::function<void()> _onClicked;
  engine::Tween _changeColor;
};

}  // namespace game
