#pragma once

#include "core/GameEventsService.h"
#include "kit/Kit.h"
#include "startup/GameData.h"
#include "startup/GameSession.h"
#include "startup/GameStateService.h"
#include "startup/HotelsController.h"
#include "tests/support/TestRun.h"
#include "ui/Currency.h"
#include "ui/HudScreen.h"
#include "ui/UIController.h"

namespace tests {

/// The real interface over an open hotel without anything in it.
class TestHud {
 public:
  TestHud();
  ~TestHud();

  void Step(int steps = 1) { run.Step(steps); }
  void Set(ui::Currency currency, float value);
  float Balance(ui::Currency currency) const;
  ui::PopupManager& Popups() const { return ui::UIController::Instance->PopupManager(); }
  /// Opens it and lets it come to rest.
  ui::PopupBase& Open(ui::PopupType type, std::shared_ptr<ui::PopupBase::PopupData> data);
  /// Whether a finger reaches the world.
  bool IsWorldTouchable() const;
  void CloseHotel();

  TestRun run;
  kit::Kit kit;
  std::shared_ptr<startup::GameData> data = std::make_shared<startup::GameData>();
  std::shared_ptr<startup::GameStateService> state = std::make_shared<startup::GameStateService>();
  startup::HotelsController& hotels;
  startup::GameSession& session;
  engine::Ref<ui::HudScreen> hud;
};

}  // namespace tests
