/*
 * Sets up a playable HUD for tests: game data, a session, registered services, the interface and
 * the HUD screen. The constructor does this in the order in which the parts need each other and
 * steps until the screen is there. The other methods change the wallet, open a popup, probe what a
 * touch would hit and close the hotel, so a test can act on a running game. The destructor clears
 * the services, which are shared by the whole process.
 */
#include "tests/ui/TestHud.h"

#include <doctest/doctest.h>

#include "core/ReactiveData.h"
#include "core/ServiceLocator.h"
#include "engine/assets/Assets.h"
#include "engine/ui/Interface.h"
#include "player/Input2DListener.h"
#include "startup/TimeService.h"
#include "tests/engine/ui/Touch.h"
#include "ui/CountersRegistry.h"
#include "ui/Wallet.h"

namespace tests {

using startup::HotelId;

TestHud::TestHud()
    : hotels(run.Place<startup::HotelsController>("Hotels", {})),
      session(run.Place<startup::GameSession>("Session", {})) {
  data->ReadContent();
  data->FillRemoteBalance();
  data->Initialize();
  // The hotel can be chosen once the content is read and the data initialised; the session below
  // is given the same one.
  data->SwitchCurrentHotel(HotelId::Hotel_1);
  session.GameData = data;
  session.hotel = HotelId::Hotel_1;
  session.ReactiveData = std::make_shared<core::ReactiveData>();
  // Registered before the interface is created, so that its components can find the services when
  // they wake.
  core::ServiceLocator<startup::GameSession>::Register(session);
  core::ServiceLocator<startup::GameStateService>::Register(state);
  core::ServiceLocator<ui::CountersRegistry>::Register(std::make_shared<ui::CountersRegistry>(hotels));
  run.app.assets.Clone(*run.app.assets.ReadPrefab("Ui/Root"), run.scene.CreateNode("Interface"));
  // Needs Popups(), so it is made after the interface root has been placed.
  session.GameEvents =
      std::make_shared<core::GameEventsService>(hotels, Popups(), std::make_shared<startup::TimeService>(), state);
  state->SetState(startup::GameStateType::Ingame);
  // Raised by hand, since no hotel is loaded here. The session has to be complete by now, because
  // the listeners receive it.
  hotels.OnHotelLoaded.Raise(session);
  hotels.OnInitialized.Raise();
  const auto screen = std::make_shared<ui::HudScreen::HudScreenData>();
  screen->session = session;
  // The callback runs when the screen has been made, so it holds its own share of the data.
  ui::UIController::Instance->ScreenManager().Show(ui::ScreenType::Hud,
                                                   [screen](ui::ScreenBase& made) { made.Initialize(screen); });
  Step(60);
  // The cast isn't checked and relies on Hud being the active screen after 60 steps. REQUIRE
  // catches just a missing one.
  hud = static_cast<ui::HudScreen*>(ui::UIController::Instance->ScreenManager().ActiveScreen().Get());
  REQUIRE(hud);
}

// Runs before the members are destroyed, so the services are released while the run still exists,
// and the next test doesn't find them.
TestHud::~TestHud() { core::ClearServices(); }

void TestHud::Set(ui::Currency currency, float value) { data->wallet->SetValue(currency, value); }
float TestHud::Balance(ui::Currency currency) const { return data->wallet->GetValue(currency); }

ui::PopupBase& TestHud::Open(ui::PopupType type, std::shared_ptr<ui::PopupBase::PopupData> popup) {
  Popups().Show(type, [popup](ui::PopupBase& made) { made.Initialize(popup); });
  Step(150);
  // Expects no other popup to be open. One that was left over, or that hasn't opened within 150
  // steps, ends the test here.
  REQUIRE(Popups().ActivePopups().size() == 1);
  return *Popups().ActivePopups().front();
}

bool TestHud::IsWorldTouchable() const {
  const auto hit = run.app.interface.TargetAt(PixelAt({0, -600}));
  // True if the touch goes to the input manager, so nothing of the interface lies above that
  // point.
  return hit.target == &ui::UIController::Instance->InputManager();
}

void TestHud::CloseHotel() {
  // Comes first, while the listeners can still use the session. After this method the session must
  // not be used any more.
  hotels.OnHotelClosed.Raise(session);
  Popups().CloseAll();
  engine::Destroy(session.GetNode());
  // Gives the closing popups half a second to hide.
  Step(30);
}

}  // namespace tests
