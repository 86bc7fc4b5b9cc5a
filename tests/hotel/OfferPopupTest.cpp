/*
 * Opens the popup for a hotel offer and answers it the way a player would, by pressing a button.
 * Ask returns a result that stays unset until then. Each case gets a fresh hud with 10 gems, and
 * compares the buttons shown, the answer and the gems left.
 */
#include "hotel/OfferPopup.h"

#include <doctest/doctest.h>

#include "economy/CurrencyData.h"
#include "hotel/hud/RewardedButton.h"
#include "tests/hotel/hud/TestHud.h"

using namespace game;

TEST_CASE("an offer of the hotel shows the ways to take it, and tells whether it was taken") {
  enum class Way { Advert, Gems, Free, No };
  struct Case {
    OfferKind kind;
    bool isFree, knowsGems;
    Way way;
    float gems;  // left of 10
  };
  for (const Case& test : {
           Case{OfferKind::MoneyOffer, false, true, Way::Gems, 7},
           Case{OfferKind::MoneyOffer, false, false, Way::Advert, 10},
           Case{OfferKind::WorkersBoost, false, true, Way::Advert, 10},
           Case{OfferKind::Transport, true, true, Way::Free, 10},
           Case{OfferKind::Vip, false, true, Way::No, 10},
       }) {
    CAPTURE(engine::ToName(test.kind));
    tests::TestHud game;
    CurrencyData::SetWasHardButtonUnlocked(test.knowsGems);
    game.Set(Currency::Gem, 10);
    const auto isTaken = Ask(HotelOffer{.kind = test.kind, .reward = "+1K", .isFree = test.isFree});
    engine::Node& popup = game.OpenPopup().GetNode();
    const auto find = [&](const char* name) { return popup.Find(std::string("Card/Content/") + name); };
    CHECK(find("Free")->IsActive() == test.isFree);
    CHECK(find("Take")->IsActive() != test.isFree);
    const bool hasPrice = test.knowsGems && test.kind != OfferKind::WorkersBoost;
    // A free offer has no gem price to look at, so that case passes here. The extra parentheses
    // are needed because doctest cannot take an || apart.
    CHECK((test.isFree || find("Take/Gems")->IsActive() == hasPrice));
    // In the order of Way, which is the index. No has no entry and must take the close button
    // instead.
    const char* const button[] = {"Take/Advert", "Take/Gems", "Free"};
    auto* pressed = test.way == Way::No ? popup.Find("Card/CloseButton") : find(button[static_cast<int>(test.way)]);
    pressed->Need<engine::Button>().onClick.Raise();
    CHECK(game.run.Until("it is answered", 600, [&] { return isTaken.IsSet(); }));
    // Closing the popup is an answer too, namely false.
    CHECK(isTaken.Value() == (test.way != Way::No));
    CHECK(game.Balance(Currency::Gem) == test.gems);
    CHECK(game.run.log.CountErrors() == 0);
  }
}
