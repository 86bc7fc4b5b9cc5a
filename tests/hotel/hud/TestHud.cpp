/*
 * Builds a running interface for tests: configuration and saved game first, then the services,
 * then the hotel's events, and last the HUD screen. The order matters, since later services are
 * constructed from earlier ones and the screen is shown by a controller that comes with the cloned
 * interface. Afterwards tests set balances, open popups and close the hotel through the members,
 * which share one session and one hotels controller.
 */
#include "tests/hotel/hud/TestHud.h"

#include <doctest/doctest.h>

#include <nlohmann/json.hpp>

#include "app/GameTypes.h"
#include "core/GameStateService.h"
#include "core/ServiceLocator.h"
#include "core/TimeService.h"
#include "economy/ReactiveData.h"
#include "economy/Wallet.h"
#include "economy/balance/Configuration.h"
#include "economy/progress/GameData.h"
#include "engine/assets/Assets.h"
#include "engine/data/Records.h"
#include "engine/ui/Interface.h"
#include "hotel/Feature.h"
#include "hotel/GameEventsService.h"
#include "hotel/hud/CountersRegistry.h"
#include "tests/engine/ui/Touch.h"
#include "tests/support/Services.h"
#include "ui/Input2DListener.h"
#include "ui/UIController.h"

namespace tests {

using game::HotelId;

TestHud::TestHud()
    : hotels(run.Place<game::HotelsController>("Hotels", {})), session(run.Place<game::GameSession>("Session", {})) {
  // The last two arguments turn exceptions off and let the parser skip comments, so a remote
  // document with comments in it can be read.
  auto remote = engine::Json::parse(kit.publisher.RemoteDocument(), nullptr, false, true);
  remote["IsBuilderOn"] = 0;  // there are no rooms that need anything
  kit.publisher.SetRemoteDocument(remote.dump());
  game::LoadConfiguration();
  StartSavedGame()->SwitchCurrentHotel(HotelId::Hotel_1);
  session.hotel = HotelId::Hotel_1;
  game::RegisterGameTypes();
  Provide(session);
  Provide<game::HotelsController>(hotels);
  Provide<game::ReactiveData>(std::make_shared<game::ReactiveData>());
  Provide<game::GameStateService>(state);
  Provide<game::CountersRegistry>(std::make_shared<game::CountersRegistry>(hotels));
  ProvideNew<game::TimeService>();
  game::MakeFeatureServices();
  run.app.assets.Clone(*run.app.assets.ReadPrefab("Ui/Root"), run.scene.CreateNode("Interface"));
  Provide<game::GameEventsService>(
      std::make_shared<game::GameEventsService>(hotels, Popups(), std::make_shared<game::TimeService>(), state));
  state->SetState(game::GameStateType::Ingame);
  hotels.OnHotelLoaded.Raise(session);
  hotels.OnInitialized.Raise();
  game::TellFeaturesOfHotel(session);
  const auto screen = std::make_shared<game::HudScreen::HudScreenData>();
  screen->session = session;
  game::The<game::UIController>().ScreenManager().Show(game::ScreenType::Hud,
                                                       [screen](game::ScreenBase& made) { made.Initialize(screen); });
  Step(60);
  // The cast doesn't check the type; it relies on the HUD being the screen that was shown above.
  // The REQUIRE below only catches that there is no active screen.
  hud = static_cast<game::HudScreen*>(game::The<game::UIController>().ScreenManager().ActiveScreen().Get());
  REQUIRE(hud);
}

void TestHud::Set(game::Currency currency, float value) { game::The<game::Wallet>().SetValue(currency, value); }
float TestHud::Balance(game::Currency currency) const { return game::The<game::Wallet>().GetValue(currency); }

game::PopupBase& TestHud::OpenPopup() {
  Step(150);
  REQUIRE(Popups().ActivePopups().size() == 1);
  return *Popups().ActivePopups().front();
}

bool TestHud::IsWorldTouchable() const {
  // The input listener is itself a target of the interface, so a hit on it means that no widget
  // took the touch first.
  const auto hit = run.app.interface.TargetAt(PixelAt({0, -600}));
  return hit.target == &game::The<game::UIController>().InputManager();
}

void TestHud::CloseHotel() {
  // Listeners hear of the closing while the session still exists, and only then is its node
  // destroyed. The session reference mustn't be used after this call.
  hotels.OnHotelClosed.Raise(session);
  Popups().CloseAll();
  engine::Destroy(session.GetNode());
  Step(30);
}

}  // namespace tests
