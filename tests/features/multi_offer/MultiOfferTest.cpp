/*
 * Starts a game on settings passed in as text and checks when a multi offer is active, when its
 * popup comes up, what it sells and what it remembers. The tests act from outside: they set
 * reactive values, change the wallet or buy through the Cashier, let frames run with Step or
 * Until, and then read MultiOfferService and the open popups. Services are reached through The, so
 * a game must be running before they are used. What passes from one game to the next goes through
 * the save folder.
 */
#include <doctest/doctest.h>

#include "core/CloudPlayerPrefs.h"
#include "economy/ModularEventConfig.h"
#include "economy/ReactiveData.h"
#include "economy/Wallet.h"
#include "economy/store/Cashier.h"
#include "features/multi_offer/MultiOfferPopup.h"
#include "hotel/Moments.h"
#include "hotel/hud/RewardClaimPopup.h"
#include "hotel/hud/RewardedButton.h"
#include "hotel/tutorial/TutorialService.h"
#include "tests/support/StartedGame.h"
#include "tests/support/TemporaryFolder.h"

using namespace game;
using namespace game::multi_offer;

namespace {

/// One pack for an advert, one that is sold once, both as long as it is Christmas.
constexpr const char* kChristmas =
    R"({"featuresOpenConditions": "{\"MultiOffer\": \"Hotel_1.0\"}", "IsMultiOfferEnabled": 1, "MultiOfferSettings":
  "{\"Settings\": {\"MultiOfferType\": 2, \"LinkedModularEvent\": 4}, \"Offers\": [
    {\"OfferType\": 2, \"ProductId\": \"quenvale_bfriday_spack\"}, {\"OfferType\": 1, \"Discount\": 0.5,
    \"ProductId\": \"quenvale_christmas_special\", \"ProductIdWithoutDiscount\": \"quenvale_bfriday_special\"}],
    \"RvRewards\": [{\"Currency\": 4, \"Value\": 10}]}"})";

/// Two packs, each of which is sold once.
constexpr const char* kUntilADate =
    R"({"featuresOpenConditions": "{\"MultiOffer\": \"Hotel_1.0\"}", "IsMultiOfferEnabled": 1, "MultiOfferSettings":
  "{\"Settings\": {\"MultiOfferType\": 1, \"EndTime\": \"31.12.2099 23:59\"}, \"Offers\": [
    {\"OfferType\": 1, \"ProductId\": \"quenvale_bfriday_special\"},
    {\"OfferType\": 1, \"ProductId\": \"quenvale_christmas_special\"}]}"})";

// The settings above are wrapped for reading, and some breaks fall inside a quoted JSON string,
// where JSON allows no raw line break. Without this step the text could not be parsed.
std::string OneLine(std::string text) {
  std::erase(text, '\n');
  return text;
}

// A game in the first hotel with the tutorials out of the way. The constructor has to wait until
// the game is playing before it reaches for services, and it travels last, so the tests begin in a
// freshly opened hotel.
struct Player : tests::StartedGame {
  explicit Player(const tests::TemporaryFolder& save, const char* remote = kChristmas)
      : StartedGame(save.path, OneLine(remote)) {
    REQUIRE(Until([this] { return IsPlaying(); }));
    The<TutorialService>().CompleteAllTutorials();
    // With no asker set, the purchases below go through without the test answering for the player.
    kit.store.asker = {};
    The<Moments>().pace = {0, 0, 0, 0, 0};
    REQUIRE(Travel(HotelId::Hotel_1));  // reopens the hotel without the tutorial that had begun
  }
  MultiOfferService& Offer() const { return The<MultiOfferService>(); }
  // The type is set before the flag, so whatever reacts to the flag already finds Christmas there.
  // Switching off changes the flag alone; the type stays.
  void SetChristmas(bool isOn) {
    The<ReactiveData>().ProcessedModularEventType.SetValue(ModularEventType::Christmas);
    The<ReactiveData>().ModularEventInProcess.SetValue(isOn);
  }
  // Searches all active popups and not just the top one, so the offer is found under another popup
  // as well.
  bool IsPopupOpen() const {
    return std::ranges::any_of(The<UIController>().PopupManager().ActivePopups(), [](const auto& popup) {
      return dynamic_cast<MultiOfferPopup*>(popup.Get()) != nullptr;
    });
  }
};

}  // namespace

// The event alone must not start the offer, so the first check comes before the player has done
// anything. doctest runs the case from the top for each subcase, so both ways of taking part begin
// with a new folder and player.
TEST_CASE("an offer of an event begins once the player takes part, shows itself once a day, and ends with the event") {
  const tests::TemporaryFolder save;
  Player player(save);
  player.SetChristmas(true);
  player.Step(5);
  CHECK_FALSE(player.Offer().IsActive.Value());
  SUBCASE("with a spin of its wheel") { The<ReactiveData>().LotteryProgressValue.SetValue(1); }
  SUBCASE("with a catch") {
    // The event has to name its points currency before the wallet receives any, or the 5 points
    // would not count as a catch.
    The<ReactiveData>().ActiveModularEventConfig.SetValue(
        std::make_shared<ModularEventConfig>(ModularEventConfig{.victoryPoints = Currency::EventPointsChristmas}));
    The<Wallet>().SetValue(Currency::EventPointsChristmas, 5);
  }
  CHECK(player.Until([&] { return player.IsPopupOpen(); }));
  The<UIController>().PopupManager().CloseAll();
  player.Travel(HotelId::Hotel_1);
  // About ten seconds at 60 steps a second. The offer is still active after the hotel was
  // reopened, but its popup has had its turn for this day.
  player.Step(600);
  CHECK(player.Offer().IsActive.Value());
  CHECK_FALSE(player.IsPopupOpen());
  player.SetChristmas(false);
  player.Step(5);
  CHECK_FALSE(player.Offer().IsActive.Value());
}

// Both packs are bought in turn. The first popup comes by itself and the second after the first
// present is closed, so two openings and two purchases are expected, and no third popup once
// nothing is left to sell.
TEST_CASE("after each purchase the packs come back, and are reported again, until all are bought") {
  const tests::TemporaryFolder save;
  Player player(save, kUntilADate);
  int opened = 0, boughtThere = 0;
  // Each comparison yields 0 or 1, so the sums count the matching reports.
  player.kit.publisher.OnReport.Add([&](const kit::Report& report, const std::string&) {
    opened += report.name == "popup_open";
    boughtThere += report.name == "iap_completed";
  });
  // Buys through the Cashier and not by the button, then follows the present to its end. The wait
  // at the top is also the proof that the packs came back after the purchase before.
  const auto buy = [&player](const char* product) {
    REQUIRE(player.Until([&] { return player.IsPopupOpen(); }));
    player.Step(60);
    The<Cashier>().Buy(product);
    const auto findPresent = [] { return The<UIController>().PopupManager().FindOpen<RewardClaimPopup>(); };
    REQUIRE(player.Until([&] { return findPresent() != nullptr; }));
    player.Step(60);
    // Looked at while the present is still open: the packs must not stand beside it.
    CHECK_FALSE(player.IsPopupOpen());
    findPresent()->Close();
    // Two seconds for the packs to return. The check after the last purchase relies on this time,
    // as it expects that they don't.
    player.Step(120);
  };
  buy("quenvale_bfriday_special");
  buy("quenvale_christmas_special");
  CHECK_FALSE(player.IsPopupOpen());
  CHECK(opened == 2);
  CHECK(boughtThere == 2);
}

TEST_CASE("tools are sold only while their event runs, since the next one begins without them") {
  const tests::TemporaryFolder save;
  tests::StartedGame game(save.path, R"({"featuresOpenConditions": "{\"MultiOffer\": \"Hotel_1.0\"}"})");
  REQUIRE(game.Until([&] { return game.IsPlaying(); }));
  // The amount is read through the same lookup further down, so the entry has to exist.
  REQUIRE(The<MultiOfferService>().Data().rvRewards.Find("EventToolChristmas"));
  // Opens the popup on request, so this test needs no running event to bring it up.
  Ask(ShowMultiOffer{}, Opening::InsteadOf);
  const auto findPopup = [] { return The<UIController>().PopupManager().FindOpen<MultiOfferPopup>(); };
  REQUIRE(game.Until([&] { return findPopup() != nullptr; }));
  // Swaps the running event under the open popup, gives it half a second to react, and looks for a
  // button that pays out a currency. The popup has to stay open from one call to the next.
  const auto isSoldDuring = [&](std::shared_ptr<ModularEventConfig> event) {
    The<ReactiveData>().ActiveModularEventConfig.SetValue(std::move(event));
    game.Step(30);
    return findPopup()->GetNode().GetBelow<RewardedButtonWithCurrency>() != nullptr;
  };
  const auto eventWith = [](Currency tools) {
    return std::make_shared<ModularEventConfig>(ModularEventConfig{.tools = tools});
  };
  // Three cases in a row: no event, an event with the very tool that is on offer, and one with
  // another tool. Only the second may show the button.
  CHECK_FALSE(isSoldDuring(nullptr));
  CHECK(isSoldDuring(eventWith(Currency::EventToolChristmas)));
  findPopup()->GetNode().GetBelow<RewardedButton>()->GetNode().Need<engine::Button>().onClick.Raise();
  const float tools = *The<MultiOfferService>().Data().rvRewards.Find("EventToolChristmas");
  // Compares with the exact amount, which holds because the player had none of these tools before.
  CHECK(game.Until([tools] { return The<Wallet>().GetValue(Currency::EventToolChristmas) == tools; }));
  CHECK_FALSE(isSoldDuring(eventWith(Currency::EventToolCockroach)));
}

TEST_CASE(
    "a pack that is sold once stays bought with what was in it, and lists that can't be read are kept and begin anew") {
  const tests::TemporaryFolder save;
  const MultiOfferData::Pack pack{MultiOfferData::PackType::IAP, "quenvale_christmas_special"};
  std::size_t contents = 0;
  {
    Player player(save);
    contents = player.Offer().RewardsOf(pack).Size();
    // The contents must be more than one item, so that the same count after the restart says
    // something.
    CHECK(contents >= 2);
    The<Cashier>().Buy(pack.productId);
    // This product is not among the offers in the settings, so buying it must leave no mark in the
    // list.
    The<Cashier>().Buy("quenvale_christmas_mpack");
    CHECK(player.Until([&] { return player.Offer().Purchased().IsPurchased(pack.productId); }));
    player.Step(60);
    CHECK_FALSE(player.Offer().Purchased().IsPurchased("quenvale_christmas_mpack"));
    // The second player below knows only what is in the folder, so the purchase is saved before
    // this one goes.
    player.Hotels().SaveNow();
  }
  Player player(save);
  CHECK(player.Offer().Purchased().IsPurchased(pack.productId));
  CHECK(player.Offer().RewardsOf(pack).Size() == contents);
  // A list cut off in the middle. No frame runs before the next check, so the stored text is read
  // when the question is asked. That reading counts as nothing bought and puts the text aside
  // under the longer key.
  CloudPlayerPrefs::SetString("PurchasedSpecialOffers", "[\"quen");
  CHECK_FALSE(player.Offer().Purchased().IsPurchased(pack.productId));
  CHECK(CloudPlayerPrefs::GetString("PurchasedSpecialOffers_unreadable") == "[\"quen");
}
