/*
 * Builds the data of a game without its scenes and opens and closes hotels on it, raising the
 * events that HotelsController raises for a loaded or closed hotel. Start fills the data,
 * OpenHotel puts a session on top of it, and CloseHotel takes that away.
 */
#include "tests/startup/TestGame.h"

#include "hotel/BaseObject.h"
#include "startup/HotelsData.h"
#include "ui/Wallet.h"

namespace tests {

using namespace startup;

TestGame::TestGame() : hotels(run.Place<HotelsController>("HotelsController", {})) { Start(); }

void TestGame::Start() {
  data = std::make_shared<GameData>();
  data->hotelsData->currecyForHotel = {{HotelId::Hotel_2, ui::Currency::Dollar2}};
  for (const HotelId hotel : AllHotels()) {
    RemoteData& balance = data->remoteData.emplace_back();
    balance.id = hotel;
    balance.prestigeScalers = {2.5f, 4.5f};
    // The star goals grow by a hundred per level, from 100 to 1000, so tests can work them out.
    for (int level = 1; level <= 10; ++level) balance.hotelStarsInfoByPrestige.push_back({level * 100, {}});
  }
  data->Initialize();
}

GameSession& TestGame::OpenHotel(HotelId hotel, const std::vector<std::string>& upgraders) {
  data->SwitchCurrentHotel(hotel);
  session = run.Place<GameSession>("Session", {}, [&](GameSession& made) {
    made.GameData = data;
    made.hotel = hotel;
  });
  // The upgraders hang below the session's node and go with it in CloseHotel.
  for (const std::string& id : upgraders) {
    run.Place<hotel::BaseObject>(
           id, {}, [&](hotel::BaseObject& object) { object.id = id; }, &session->GetNode())
        .GetNode()
        .Add<progression::BaseUpgrader>();
  }
  // The session is registered before anybody hears of it, so handlers of OnHotelLoaded can look it
  // up.
  core::ServiceLocator<GameSession>::Register(session);
  hotels.Session = session;
  if (beforeLoaded) beforeLoaded(*session);
  hotels.OnHotelLoaded.Raise(*session);
  return *session;
}

// The reverse order of OpenHotel: handlers still find a living session, and it is unregistered
// before its node is destroyed.
void TestGame::CloseHotel() {
  hotels.OnHotelClosed.Raise(*session);
  core::ServiceLocator<GameSession>::Unregister(session.Get());
  Destroy(session->GetNode());
  run.Step();
}

// Sets the level directly and raises the event, so nothing is paid.
void TestGame::Upgrade(const std::string& id, int level) {
  progression::BaseUpgrader& upgrader = Upgrader(id);
  upgrader.currentLevel = level;
  upgrader.OnItemLevelChanged.Raise(level, false);
}

}  // namespace tests
