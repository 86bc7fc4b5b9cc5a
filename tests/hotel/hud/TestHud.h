#pragma once

#include "core/GameStateService.h"
#include "core/ServiceLocator.h"
#include "economy/Currency.h"
#include "hotel/GameEventsService.h"
#include "hotel/GameSession.h"
#include "hotel/HotelsController.h"
#include "hotel/hud/HudScreen.h"
#include "kit/Kit.h"
#include "tests/support/TestRun.h"
#include "ui/UIController.h"

namespace tests {

/// The real interface over an open hotel without anything in it.
class TestHud {
 public:
  TestHud();

  void Step(int steps = 1) { run.Step(steps); }
  void Set(game::Currency currency, float value);
  float Balance(game::Currency currency) const;
  game::PopupManager& Popups() const { return game::The<game::UIController>().PopupManager(); }
  /// The popup that was just asked for, once its animation has ended.
  game::PopupBase& OpenPopup();
  /// Whether a finger reaches the world.
  bool IsWorldTouchable() const;
  void CloseHotel();

  TestRun run;
  kit::Kit kit;
  std::shared_ptr<game::GameStateService> state = std::make_shared<game::GameStateService>();
  game::HotelsController& hotels;
  game::GameSession& session;
  engine::Ref<game::HudScreen> hud;
};

}  // namespace tests
