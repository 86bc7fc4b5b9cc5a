/*
 * Plays minutes, days and restarts in the first hotel and checks which special offers come, in
 * what order, how far apart, and what ends them. Player.Play advances the clock by about a minute,
 * writes down the offer that has come up and closes it, so a test reads the outcome from the list
 * of shown offers or from SpecialOffers itself. Begin puts a chosen offer in place when a test
 * needs a certain one. The last two tests check the remote tables and the prices in the store.
 */
#include "features/offers/special/SpecialOffers.h"

#include <doctest/doctest.h>

#include "economy/balance/TessomGameConfig.h"
#include "economy/progress/GameData.h"
#include "economy/store/Cashier.h"
#include "economy/store/Purchases.h"
#include "engine/ui/Button.h"
#include "features/offers/special/ConstantOffers.h"
#include "features/offers/special/UniversalOfferPopup.h"
#include "hotel/GameEventsService.h"
#include "hotel/Moments.h"
#include "hotel/tutorial/TutorialService.h"
#include "tests/support/StartedGame.h"
#include "ui/UIController.h"

using namespace game;
using namespace game::offers;

namespace {

/// A player who knows the first hotel, and looks at every offer for a while.
struct Player : tests::StartedGame {
  // The level is set before the hotel is reopened, so it opens with it. Listening starts last, so
  // the table holds no offer that began during these preparations.
  explicit Player(const std::filesystem::path& saves = {}, const std::string& remote = "{}", int hotelLevel = 5)
      : StartedGame(saves, remote) {
    REQUIRE(Until([&] { return IsPlaying(); }));
    The<TutorialService>().CompleteAllTutorials();
    The<GameData>().UpdateHotelLevel(HotelId::Hotel_1, hotelLevel);
    REQUIRE(Travel(HotelId::Hotel_1));  // reopens the hotel without tutorials
    The<SpecialOffers>().OnOfferStateChanged.Add([this](SpecialOfferType type, bool runs) {
      Note(std::string(engine::ToName(type)), runs ? "begins" : "ends");
    });
  }

  game::PopupManager& Popups() const { return The<UIController>().PopupManager(); }
  // Finds the offer anywhere among the active popups, or gives null. Premium uses the same popup,
  // so it is found here, too.
  UniversalOfferPopup* Offer() const {
    for (const auto& popup : Popups().ActivePopups()) {
      if (auto* offer = dynamic_cast<UniversalOfferPopup*>(popup.Get())) return offer;
    }
    return nullptr;
  }

  // Needs an open offer. It looks the button up on each call, so it belongs to the popup that is
  // open now.
  engine::Button& BuyButton() const {
    return Offer()->GetNode().Find("Card/Content/Price/Buy")->Need<engine::Button>();
  }

  // Adds a line such as "05.01. 18:00  skit_20      begins". The names are padded to 12 letters to
  // keep the columns straight.
  void Note(const std::string& offer, const std::string& what) {
    const auto now = app.clock.LocalNow().ToCivil();
    table +=
        fmt::format("{:02}.{:02}. {:02}:{:02}  {:<12} {}\n", now.day, now.month, now.hour, now.minute, offer, what);
  }

  // Asks the service and not the popups: an offer goes on running after its popup is closed.
  static bool IsOn() { return The<SpecialOffers>().ActiveOfferType() != SpecialOfferType::None; }
  /// Starts this offer in place of the one that comes by itself, and looks at it.
  void Begin(SpecialOfferType type) {
    The<Moments>().pace = {0, 0, 0, 0, 0};
    // Waits up to an hour of play for the offer that comes by itself. Play closes its popup, so
    // the one awaited below belongs to the chosen type.
    for (int minute = 0; minute < 60 && !IsOn(); ++minute) Play();
    The<SpecialOffers>().LaunchNewOffer(type);
    REQUIRE(Until([this] { return Offer() != nullptr; }));
  }

  /// A minute in the hotel.
  void Play() {
    // 57 seconds by the clock and 180 steps of a sixtieth make one minute. Skipping most of it
    // keeps 14 days of play affordable.
    Skip(engine::TimeSpan::FromSeconds(57));
    Step(180);
    // Counted before the popup is closed, or a second one beside it would be missed.
    mostOpen = std::max(mostOpen, Popups().ActivePopups().size());
    auto* offer = Offer();
    if (!offer) return;
    Note(offer->Offered(), "comes before the player");
    // The popup gives a name; it has to be one of the enum.
    shown.push_back(engine::FromName<SpecialOfferType>(offer->Offered()).value());
    offer->Close();
    Step(60);
  }

  std::string table;
  std::vector<SpecialOfferType> shown;
  std::size_t mostOpen = 0;
};

}  // namespace

// Premium and the offer without adverts are counted apart from the others, as they are not part of
// the sequence. Premium may come once a day at most, the rest once a visit at most.
TEST_CASE("in 14 days offers come one at a time, in their order, and not too often") {
  Player player;
  const auto countPremium = [&player] { return std::ranges::count(player.shown, SpecialOfferType::vip); };
  for (int day = 0; day < 14; ++day) {
    const auto before = countPremium();
    // The pauses add up to 23 hours and the three visits to one, so each round of the outer loop
    // is a day.
    for (const double pause : {5.0, 6.0, 12.0}) {  // three visits a day, 20 minutes each
      // All visits happen in one running game, so what is remembered for a session must be cleared
      // by hand.
      The<GameData>().WasPremiumShownInSession = The<GameData>().WasNoAdsShownInSession = false;
      REQUIRE(player.Travel(HotelId::Hotel_1));
      for (int minute = 0; minute < 20; ++minute) player.Play();
      player.Skip(engine::TimeSpan::FromHours(pause));
    }
    CHECK(countPremium() <= before + 1);
  }
  // Prints the whole diary if a check below fails.
  CAPTURE(player.table);
  CHECK(player.mostOpen == 1);
  using enum SpecialOfferType;
  std::vector<SpecialOfferType> special;
  for (const SpecialOfferType type : player.shown) {
    if (type != vip && type != noads) special.push_back(type);
  }
  // Also needed for the comparison below, which takes the first 10.
  REQUIRE(special.size() > 12);
  CHECK(special.size() <= 3 * 14);
  const auto sequence = The<SpecialOffers>().Data().offersSequence;
  // The vectors are equal only if the sequence has exactly 10 entries, so this compares one full
  // round.
  CHECK(std::vector(special.begin(), special.begin() + 10) == sequence);
  // More than one round has been played by now, and yet these three have come a single time.
  for (const SpecialOfferType once : {mtikets_30, mkit_40, lkit_50}) CHECK(std::ranges::count(special, once) == 1);
}

TEST_CASE("a player who has looked at Premium by himself isn't offered it on the same day") {
  // The run without a look is the counterpart: it shows that Premium would come on this day, so
  // its absence in the other run is due to the look.
  for (const bool hasLooked : {false, true}) {
    Player player;
    const auto playNextDay = [&player](bool looks) {
      player.Skip(engine::TimeSpan::FromHours(24));
      REQUIRE(player.Travel(HotelId::Hotel_1));
      if (looks) {
        ConstantOffers::Show(InAppShopItemType::Premium, {}, {});
        player.Step(60);
        REQUIRE(player.Offer());
        // Closed here and not by Play, so this visit of his own isn't counted among the shown
        // offers.
        player.Offer()->Close();
      }
      for (int minute = 0; minute < 60; ++minute) player.Play();
    };
    playNextDay(false);  // a special offer takes its place
    playNextDay(hasLooked);
    CHECK(std::ranges::count(player.shown, SpecialOfferType::vip) == (hasLooked ? 0 : 1));
  }
}

TEST_CASE("an offer is bought once, and after a failed purchase its button works again") {
  Player player;
  // The minutes are played without Play, which would close the very popup this test needs.
  for (int minute = 0; minute < 20 && !player.Offer(); ++minute) {
    player.Skip(engine::TimeSpan::FromSeconds(57));
    player.Step(180);
  }
  REQUIRE(player.Offer());
  auto& buy = player.BuyButton();
  const std::string offered = The<SpecialOffers>().ActiveSettings()->productID;
  std::string sold;
  // Says yes for the player and keeps the name of the product, which tells later what was really
  // sold.
  player.kit.store.asker = [&sold](const kit::Product& product) -> engine::Task<bool> {
    sold = product.id;
    co_return true;
  };
  // One failure is prepared, so the first attempt is declined and the second goes through.
  player.kit.store.trouble.failures = {kit::PurchaseFailure::PaymentDeclined};
  buy.onClick.Raise();
  // Locked by the click itself, before any frame has run, so a second click can't start another
  // purchase.
  CHECK(!buy.isInteractable);
  player.Step(30);
  CHECK(buy.isInteractable);
  buy.onClick.Raise();
  player.Step(120);
  CHECK(sold == offered);  // and not the same for its usual price
  CHECK(The<SpecialOffers>().ActiveOfferType() == SpecialOfferType::None);
  CHECK(!player.Offer());
}

TEST_CASE("an offer ends as soon as the player has what it sells, wherever he got it") {
  const tests::TemporaryFolder saves;
  {
    Player player(saves.path);
    player.Begin(SpecialOfferType::noads_15);
    // The same item from another source. Detach lets the handing over go on by itself, and the
    // steps below give it time.
    Hand({{"NoAds", 1}}, {.place = "piggy_bank"}).Detach();
    player.Step(120);
    CHECK_FALSE(player.IsOn());
    // The offer is over but its popup is still open; its button must no longer sell.
    CHECK_FALSE(player.BuyButton().isInteractable);
    // The old popup is still there; the minutes played in Begin close it first.
    player.Begin(SpecialOfferType::skit_20);
    player.Hotels().SaveNow();
  }
  // now a server sells another product under the same name
  Player player(saves.path, R"({"specialOffersSettings": "{\"skit_20\": {\"activePeriod\": 240, \"discount\": 20,)"
                            R"( \"inappId\": \"quenvale_mkit20\", \"isSpecial\": 1}}"})");
  // The offer has survived the restart although its product is a different one now. Buying this
  // new product must end it.
  REQUIRE(The<SpecialOffers>().ActiveOfferType() == SpecialOfferType::skit_20);
  player.kit.store.asker = {};
  The<Cashier>().Buy("quenvale_mkit20");
  player.Step(120);
  CHECK_FALSE(player.IsOn());
}

TEST_CASE("the next offer comes an hour after the last one, even if the player looks at Premium meanwhile") {
  Player player;
  player.Begin(SpecialOfferType::skit_20);
  // Popup and offer both end here, so the hour is counted from this moment.
  player.Offer()->Close();
  The<SpecialOffers>().FinishOffer();
  for (int minute = 0; minute < 55; ++minute) {
    // Ten minutes before the hour is over. The look must neither shorten the wait nor start it
    // again.
    if (minute == 50) ConstantOffers::Show(InAppShopItemType::Premium, {}, {});
    player.Play();
    CHECK_FALSE(player.IsOn());
  }
  // 55 and 10 minutes make 65, just past the hour.
  for (int minute = 0; minute < 10; ++minute) player.Play();
  CHECK(player.IsOn());
}

TEST_CASE("after an offer that ended before the player's eyes the next one comes an hour after he has closed it") {
  Player player;
  player.Begin(SpecialOfferType::skit_20);
  // The popup stays open all this time. The first stretch outlasts the offer, and the second is
  // longer than the usual pause, and still nothing new begins.
  for (const double hours : {4.1, 2.0}) {
    player.Skip(engine::TimeSpan::FromHours(hours));
    player.Step(120);
    CHECK_FALSE(player.IsOn());
  }
  // The first minute closes the popup, and the hour counts from there: nothing after 55 minutes,
  // the next offer within 65.
  for (int minute = 0; minute < 55; ++minute) player.Play();
  CHECK_FALSE(player.IsOn());
  for (int minute = 0; minute < 10; ++minute) player.Play();
  CHECK(player.IsOn());
}

TEST_CASE("a player who has just paid for no adverts isn't asked to buy Premium, too, before its time") {
  // Starts at level 1, where Premium isn't due yet; the change to level 2 further down is what
  // makes it due.
  Player player({}, "{}", 1);
  The<Moments>().pace = {0, 0, 0, 0, 0};
  Hand({{"NoAds", 1}}, {.place = "shop"}).Detach();
  for (int minute = 0; minute < 5; ++minute) player.Play();
  // Reopening the hotel is another occasion for an offer, so both are tried before the list is
  // checked.
  REQUIRE(player.Travel(HotelId::Hotel_1));
  for (int minute = 0; minute < 5; ++minute) player.Play();
  CHECK(player.shown.empty());
  The<GameData>().UpdateHotelLevel(HotelId::Hotel_1, 2);
  for (int minute = 0; minute < 5; ++minute) player.Play();
  CHECK(std::ranges::count(player.shown, SpecialOfferType::vip) == 1);
}

TEST_CASE("an offer that began under a wrong date doesn't stay for a year") {
  const tests::TemporaryFolder saves;
  {
    Player player(saves.path);
    player.Skip(engine::TimeSpan::FromDays(365));
    REQUIRE(player.Until([&] { return The<SpecialOffers>().ActiveOfferType() != SpecialOfferType::None; }));
  }
  {
    // This game starts at the usual date, a year before the offer began. An offer judged by its
    // end alone would still be running.
    Player player(saves.path);
    player.Step(120);
    CHECK(The<SpecialOffers>().ActiveOfferType() == SpecialOfferType::None);
  }
  // With the setting for testers the offers start again from the first.
  Player tester(saves.path, R"({"specialOffersDebugOn": 1})");
  The<SpecialOffers>().LaunchNewOffer(SpecialOfferType::None);
  REQUIRE(tester.Until([&] { return tester.Offer() != nullptr; }));
  CHECK(tester.Offer()->Offered() == engine::ToName(The<SpecialOffers>().Data().offersSequence.front()));
}

TEST_CASE("a broken remote table of special offers doesn't affect the others") {
  const tests::TestRun run;
  SpecialOffersData data;
  data.offersSettings = {{.offerType = SpecialOfferType::skit_20}, {.offerType = SpecialOfferType::vip_10}};
  TessomGameConfig remote;
  data.FillRemoteBalance(remote);
  const auto sequence = data.offersSequence;
  remote.specialOffersSequence = "[nonsense";
  // One row gives the full price away and must be refused, while the row after it is fine and must
  // be taken: the rows are judged one by one.
  remote.specialOffersSettings =
      R"({"skit_20": {"repeat": 0, "activePeriod": 60, "discount": 100, "inappId": "free", "isSpecial": 1},
          "vip_10": {"repeat": 0, "activePeriod": 90, "discount": 15, "inappId": "other", "isSpecial": 1},
          "lkit_50": {"repeat": 0, "activePeriod": 90, "discount": 15, "inappId": "other", "isSpecial": 1}})";
  remote.nextSpecialOfferCooldown = 30;
  data.FillRemoteBalance(remote);
  CHECK(data.offersSequence == sequence);
  CHECK(data.offersSettings[0].productID == "quenvale_skit20");  // nothing is given away
  CHECK(data.offersSettings[1].productID == "other");
  // The table gives percent, the setting holds a fraction: 15 becomes 0.15.
  CHECK(data.offersSettings[1].discountValue == 0.15f);
  CHECK(data.nextOfferCooldown == 30);
  remote.nextSpecialOfferCooldown = 0;  // offers follow each other without a pause
  remote.specialOffersSequence = R"(["mkit_20", "VIP_10", "unknown", "vip_10"])";
  data.FillRemoteBalance(remote);
  // Of the four names two remain: the unknown one is left out, and vip_10 appears once although it
  // was also given in capitals.
  CHECK(data.offersSequence == std::vector{SpecialOfferType::mkit_20, SpecialOfferType::vip_10});
  CHECK(data.nextOfferCooldown == 0);
}

// Compares the sign with the prices in the store. The product of each offer and the usual one it
// replaces must both be found there.
TEST_CASE("the sign on an offer says how much less it costs") {
  const Player player;
  const auto priceOf = [&](const std::string& product) { return player.kit.store.Find(product)->price; };
  for (const SpecialOfferSettings& offer : The<SpecialOffers>().Data().offersSettings) {
    CAPTURE(offer.productID);
    const double discount = 1 - priceOf(offer.productID) / priceOf(offer.GetDefaultProductId());
    // Prices don't divide evenly: 7.99 instead of 9.99 is 20.02 percent less, which still passes
    // for a sign of 20.
    CHECK(std::abs(discount - offer.discountValue) < 0.015);
  }
}
