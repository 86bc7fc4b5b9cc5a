#include "hotel/hud/PopupShade.h"

#include "core/GameStateService.h"
#include "core/ServiceLocator.h"
#include "engine/ui/Image.h"
#include "hotel/GameEventsService.h"
#include "ui/Approach.h"
#include "ui/UIController.h"

namespace game {

namespace {

constexpr float kPatience = 1;  // seconds for which the shade waits for the next popup

/// The backdrop of the lowest popup that isn't closing.
engine::Image* FindBackdrop(const PopupManager& popups) {
  for (const auto& popup : popups.ActivePopups()) {
    if (!popup || popup->IsHiding()) continue;
    for (const auto& child : popup->GetNode().Children()) {
      if (child->Name() == "Backdrop") return child->Get<engine::Image>();
    }
  }
  return nullptr;
}

bool IsNextComing(const PopupManager& popups) {
  if (!popups.PopupsInProgress().empty() || popups.PopupsCountInStack() > 0) return true;
  if (popups.PopupCreationAllowed() && popups.PopupsCountInQueue() > 0) return true;
  const auto* turns = ServiceLocator<GameEventsService>::Get();
  const auto* service = ServiceLocator<GameStateService>::Get();
  const GameStateType state = service ? service->CurrentState() : GameStateType::None;
  // Some popups block building until they have closed.
  const bool isInHotel = state == GameStateType::Ingame || state == GameStateType::IngameBuildBlocked;
  return isInHotel && turns && turns->HasRequests();
}

}  // namespace

void PopupShade::OnUpdate() {
  const PopupManager& popups = The<UIController>().PopupManager();
  engine::Color& color = GetNode().Need<engine::Image>().color;
  engine::Color wanted = color;
  _seconds += engine::App::Get().time.unscaledDelta;
  if (engine::Image* backdrop = FindBackdrop(popups)) {
    backdrop->SetEnabled(false);  // this shade replaces it; the popups above keep theirs, to darken those below
    wanted = backdrop->color;
    _seconds = 0;
  } else if (_seconds > kPatience || !IsNextComing(popups)) {
    wanted.a = 0;
  }
  wanted.a = Approach(color.a, wanted.a);
  color = wanted;
}

}  // namespace game
