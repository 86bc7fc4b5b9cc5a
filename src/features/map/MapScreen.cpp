/*
 * Fills the interface over the map and decides whether the HUD shows the button that opens it.
 * `MapLocation` supplies the close callback through `MapScreenData`.
 */
#include "features/map/MapScreen.h"

#include "core/Saved.h"
#include "core/ServiceLocator.h"
#include "economy/balance/TessomGameConfig.h"
#include "engine/tween/Tween.h"
#include "features/map/MapLocation.h"
#include "hotel/GameSession.h"
#include "hotel/HotelsController.h"
#include "hotel/hud/MoneyCounter.h"

namespace game::map {

void MapScreen::Describe(engine::Fields<MapScreen>& fields) {
  fields.Inherit<ScreenBase>().Add<&MapScreen::_closeButton>("closeButton");
}

void MapScreen::Initialize(const std::shared_ptr<ScreenData>& data) {
  for (MoneyCounter* counter : GetNode().GetAllBelow<MoneyCounter>()) {
    counter->ShowMoneyOf(The<GameSession>().hotel);
  }
  // The cast is to a reference, so data of another type throws instead of leaving a dead button.
  _closeButton->onClick.Add({*this, dynamic_cast<MapScreenData&>(*data).onClose});
}

void MapButton::OnEnabled() {
  const Saved<int> wasShown("WasMapButtonShown");
  // A hidden button leaves here, before its click is connected and before its first appearance is
  // recorded.
  if (!HotelsController::WasNewHotelVisited() || Remote().IsBuilderOn == 1) return GetNode().SetActive(false);
  GetNode().Need<engine::Button>().onClick.Add({*this, [] { OpenMap(The<GameSession>()).Detach(); }});
  // The saved flag limits the entrance animation to the first time; later the button is simply
  // there.
  if (wasShown.Get() == 1) return;
  wasShown.Set(1);
  Appear();
}

void MapButton::Appear() {
  GetNode().SetLocalScale(0.0f);
  engine::ScaleTo(GetNode(), 1, 0.4f).With(engine::Ease::OutBack).Delay(0.5f);
}

}  // namespace game::map
