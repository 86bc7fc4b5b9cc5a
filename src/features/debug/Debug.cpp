/*
 * Registers the general developer options and the components that show them. TellDevelopers hands
 * over two lists: options for the whole game, and options that need an open hotel because they
 * work on the current GameSession. Each entry pairs a name with an action and, where the action
 * takes an amount, a number to start from. ShowPanel runs at the start of the game and reveals the
 * panel where it is allowed.
 */
#include <algorithm>

#include "core/NextStart.h"
#include "economy/Wallet.h"
#include "economy/balance/HotelsData.h"
#include "economy/progress/SavedGameData.h"
#include "engine/base/Log.h"
#include "features/debug/DebugButtons.h"
#include "features/debug/DeveloperPanel.h"
#include "features/debug/HotelStatistics.h"
#include "hotel/Feature.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/HotelsController.h"
#include "hotel/tutorial/TutorialService.h"
#include "hotel/upgrades/Upgraders.h"
#include "ui/UIController.h"

/// Tools for developers and testers. Each feature registers its own options; here are the general ones, and the panel
/// that lists them all.
namespace game::debug {
namespace {

/// A negative amount takes money away, but never more than there is.
void Grant(Currency currency, int amount) {
  Wallet& wallet = The<Wallet>();
  // With 30 gems, an amount of -50 becomes max(-50, -30) = -30 and leaves the wallet at zero.
  wallet.Accrue({currency, std::max(static_cast<float>(amount), -wallet.GetValue(currency))}, {.place = "debug"});
}

void AddStars(int count) {
  constexpr float kPauseBeforeLevel = 0.85f;
  // Stars can only be added; a negative count becomes 0.
  The<GameSession>().CollectStars(std::max(count, 0), engine::vec3(0), "debug", kPauseBeforeLevel);
}

void LoadHotel(int number) {
  const auto hotel = static_cast<HotelId>(number);
  const auto all = AllHotels();
  // The cast accepts any number typed in, so the hotel must be found in the list before it is
  // used.
  if (std::ranges::find(all, hotel) == all.end()) return engine::LogInfo("There is no hotel {}", number);
  auto& hotels = The<HotelsController>();
  // Loading starts only from the callback, once it is told that the hotel is here; for false
  // nothing happens. Detach lets the load run on without anyone waiting for it.
  hotels.TryLoadHotel(hotel, [&hotels, hotel](bool isHere) {
    if (isHere) hotels.LoadHotel(hotel).Detach();
  });
}

void ClearPlayerPrefs() {
  engine::LogInfo("Clearing PlayerPrefs");
  LeaveForNextStart({});
}

/// Created on first use in each hotel.
HotelStatistics& Statistics() {
  // The statistics sit on the hotel's own node, so they last no longer than the hotel, and the
  // reference shouldn't be kept beyond it.
  engine::Node& hotel = The<GameSession>().GetNode();
  auto* statistics = hotel.Get<HotelStatistics>();
  return statistics ? *statistics : hotel.Add<HotelStatistics>();
}

engine::Task<> ShowPanel() {
  // The node is only ever switched on here; where the panel isn't allowed it is left as it was.
  if (DeveloperPanel::isAllowed) The<UIController>().GetNode().Find("Developer")->SetActive(true);
  co_return;
}

void TellDevelopers(Feature& feature) {
  feature.ForDevelopers({{"AddTokens", 0, [](int amount) { Grant(Currency::Token, amount); }},
                         {"AddGems", 0, [](int amount) { Grant(Currency::Gem, amount); }},
                         {"AddTickets", [] { Grant(Currency::Ticket, 10); }},
                         {"AddSpooky", [] { Grant(Currency::SpookyDollar, 100000); }},
                         {"LoadHotel", 1, LoadHotel},
                         {"CompleteTutorial", [] { The<TutorialService>().CompleteAllTutorials(); }},
                         {"ClearPlayerPrefs", ClearPlayerPrefs}});
  // The currency is looked up at each press and not at registration, because it depends on the
  // hotel that is open then.
  const auto addMoney = [](int amount) {
    Grant(The<HotelsData>().GetCurrencyByHotel(The<GameSession>().hotel), amount);
  };
  feature.ForDevelopersInHotel({{"AddMoney", 0, addMoney},
                                {"AddStars", 0, AddStars},
                                {"UnlockAll", [] { UnlockAll(*The<GameSession>().Hotel); }},
                                {"CollectIncome", [] { Statistics().CollectIncome(); }},
                                {"CollectCleanings", [] { Statistics().CollectCleanings(); }},
                                {"PrintTimings", [] { Statistics().PrintVisits(); }}});
}

}  // namespace

void Register(Feature& feature) {
  engine::RegisterComponent<DebugButtons>("DebugButtons");
  engine::RegisterComponent<OptionButton>("OptionButton");
  engine::RegisterComponent<DeveloperPanel>("DeveloperPanel");
  engine::RegisterComponent<OptionRow>("DeveloperOption");
  feature.WhenGameStarts(ShowPanel);
  TellDevelopers(feature);
}

}  // namespace game::debug
