/*
 * Sets up a game with a small, made-up balance and lets a test open hotels and upgrade things
 * without loading real scenes. `Start` registers the balance and then loads the saved game.
 * `OpenHotel` builds a session and announces it, and `CloseHotel` undoes that; `Upgrader` and
 * `Upgrade` need an open session.
 */
#include "tests/support/TestGame.h"

#include "economy/CurrencyData.h"
#include "economy/balance/GamePrices.h"
#include "economy/balance/HotelsData.h"
#include "economy/balance/IngameOfferData.h"
#include "economy/balance/ItemsTransferData.h"
#include "economy/balance/PlayerData.h"
#include "economy/balance/RemoteData.h"
#include "economy/balance/RoomUpgradeData.h"
#include "economy/progress/GameData.h"
#include "hotel/BaseObject.h"
#include "tests/support/Services.h"

namespace tests {

using namespace game;

TestGame::TestGame() : hotels(run.Place<HotelsController>("HotelsController", {})) { Start(); }

void TestGame::Start() {
  // New objects replace those of an earlier start, so nothing is appended to an old balance. They
  // are filled before the saved game is loaded at the end.
  ProvideNew<HotelBalances, HotelsData, CurrencyData, GamePrices, IngameOfferData, PlayerData, ItemsTransferData,
             RoomUpgradeData>();
  The<HotelsData>().currecyForHotel = {{HotelId::Hotel_2, game::Currency::Dollar2}};
  The<PlayerData>().baseStats = {{PlayerStatsType::Income, 1}};
  for (const HotelId hotel : AllHotels()) {
    RemoteData& balance = The<HotelBalances>().all.emplace_back();
    balance.id = hotel;
    balance.prestigeScalers = {2.5f, 4.5f};
    // The numbers grow with the level: 100 at level 1, 1000 at level 10.
    for (int level = 1; level <= 10; ++level) balance.hotelStarsInfoByPrestige.push_back({level * 100, {}});
  }
  data = StartSavedGame();
}

GameSession& TestGame::OpenHotel(HotelId hotel, const std::vector<std::string>& upgraders) {
  data->SwitchCurrentHotel(hotel);
  // The hotel is set in the callback, so that it is known before the session's hooks run.
  session = run.Place<GameSession>("Session", {}, [&](GameSession& made) { made.hotel = hotel; });
  for (const std::string& id : upgraders) {
    run.Place<game::BaseObject>(
           id, {}, [&](game::BaseObject& object) { object.id = id; }, &session->GetNode())
        .GetNode()
        .Add<game::BaseUpgrader>();
  }
  // Whoever listens for the loaded hotel may ask for the session, so it is registered and assigned
  // first. `beforeLoaded` comes between, as the last chance to change the hotel.
  Provide(*session);
  hotels.Session = session;
  if (beforeLoaded) beforeLoaded(*session);
  hotels.OnHotelLoaded.Raise(*session);
  return *session;
}

void TestGame::CloseHotel() {
  // Listeners hear of the closing while the session is still registered and its node exists.
  hotels.OnHotelClosed.Raise(*session);
  game::ServiceLocator<GameSession>::Unregister(session.Get());
  Destroy(session->GetNode());
  run.Step();
}

void TestGame::Upgrade(const std::string& id, int level) {
  game::BaseUpgrader& upgrader = Upgrader(id);
  // Set before the event, so that listeners who read the level find the new one.
  upgrader.currentLevel = level;
  upgrader.OnItemLevelChanged.Raise(level, false);
}

}  // namespace tests
