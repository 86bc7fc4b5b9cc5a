/*
 * Connects the reports to the game. Start makes the publisher wait for its context, which Open
 * supplies once a hotel has loaded. Enter and Open each add a listener to the hotel: Hear passes
 * events to money, sales and the other groups, while HearOfLevels handles upgrades and supplies.
 * Both use the same MoneyFlow, whose sums are told after a completed level or a bank reward.
 * Premium and the map are reported outside the hotel's events.
 */
#include "economy/BankRewardEvent.h"
#include "economy/ReactiveData.h"
#include "economy/progress/GameData.h"
#include "engine/App.h"
#include "engine/base/Log.h"
#include "features/reports/Context.h"
#include "features/reports/Levels.h"
#include "features/reports/MoneyFlow.h"
#include "features/reports/Sales.h"
#include "features/reports/Telling.h"
#include "hotel/Feature.h"
#include "hotel/GameSession.h"
#include "hotel/HotelsController.h"
#include "hotel/player/PlayerService.h"
#include "hotel/rooms/RoomResourcesManagementService.h"
#include "hotel/upgrades/UpgradeEvents.h"

/// Tells the publisher how the game is played.
namespace game::reports {
namespace {

class Reports : public engine::Mortal {
 public:
  Reports() {
    if (!ServiceLocator<PlayerService>::IsRegistered()) return;  // some tests have no player
    auto& hotels = The<HotelsController>();
    hotels.OnHotelEntered.Add(this, &Reports::Enter);
    hotels.OnHotelLoaded.Add(this, &Reports::Open);
    hotels.OnInitialized.Add(this, &Reports::TellOfPremium);
    _map = The<ReactiveData>().IsMapOpened.SubscribeWithSkip({this, &Reports::MapChanged});
  }

 private:
  /// A report that fails must not harm the game.
  void Listen(GameSession& hotel, void (Reports::*hear)(const IEvent&)) {
    // The lambda keeps `this`, so Reports has to live as long as the listener can be called.
    The<GameEventSystem>().Listener.Add({hotel, [this, hear](const IEvent& evt) {
                                           try {
                                             (this->*hear)(evt);
                                           } catch (const std::exception& error) {
                                             // The exception ends the handling of this event in
                                             // this listener: groups that come later in Hear are
                                             // skipped for it, but the next event is heard as
                                             // usual.
                                             engine::LogError("An event couldn't be reported: {}", error.what());
                                           }
                                         }});
  }

  void Enter(GameSession& hotel) { Listen(hotel, &Reports::Hear); }

  void Open(GameSession& hotel) {
    Publisher().SetContext(DescribePlayer);
    // Comes before FollowLevels, whose new levels take their numbers from the counter that is put
    // right here.
    StartFirstLevel();
    TellOfStart(hotel.hotel);
    FollowLevels(hotel);
    Listen(hotel, &Reports::HearOfLevels);
  }

  void Hear(const IEvent& evt) {
    _money.Hear(evt);
    _sales.Hear(evt);
    HearOfHotel(evt);
    HearOfCharacter(evt);
    HearOfPrizes(evt);
    HearOfStations(evt);
    // A bank reward sends the sums at once, without waiting for the next upgrade.
    if (evt.As<BankRewardAcquiredEvent>()) _money.TellSums();
  }

  void HearOfLevels(const IEvent& evt) {
    if (const auto* offered = evt.As<ItemUpgradeUnlockedEvent>()) StartLevel(*offered->upgrader);
    // CheckSupply works with the balance of the open hotel, so changes in other hotels have
    // nothing to tell it.
    if (const auto* change = evt.As<OnResourcesBalanceUpdated>(); change && change->hotel == The<GameSession>().hotel) {
      CheckSupply();
    }
    const auto* bought = evt.As<ItemUpgradeEvent>();
    if (!bought || !IsLevel(*bought->item, bought->force)) return;
    // The order gives the reports their sequence: the level ends, the sums up to then are told,
    // and the next level starts. With 4 levels completed, level 5 is started.
    const int count = CompleteLevel(*bought->item);
    _money.TellSums();
    Publisher().TrackLevelStarted(count + 1);
    CheckSupply();
  }

  // The flag is sent as a number: 1 with premium, 0 without.
  void TellOfPremium() { Publisher().Track("isPremium", {The<GameData>().IsPremiumEnabled(), 0}); }

  void MapChanged(bool isOpen) {
    const double now = engine::App::Get().time.now;
    if (isOpen) {
      _mapTime = now;
      return Publisher().Track("map_opened", {}, {""});
    }
    // Seconds since the last opening: opened at 10.0 and closed at 14.6, the map is reported with
    // 5.
    Publisher().Track("map_closed", {static_cast<std::int64_t>(engine::RoundHalfEven(now - _mapTime))}, {""});
  }

  MoneyFlow _money;
  Sales _sales;
  DisposablePtr _map;
  double _mapTime = 0;  // when the map was opened
};

engine::Task<> Start() {
  Publisher().WaitForContext();
  co_return;
}

}  // namespace

void Register(Feature& feature) {
  feature.WhenGameStarts(Start);
  feature.Service<Reports>();
}

}  // namespace game::reports
