/*
 * Registers a reward kind defined by the test itself and sends it through three places that hand
 * out rewards: a shop purchase, a stage of the pass and a chain of gifts. In each place it looks
 * for the kind's own text in the open popups and then reads one running counter, so the expected
 * totals build on each other: 4, then 4 + 2 = 6, then 6 + 3 = 9. Popups are closed between the
 * parts, so that a text can't be left over from the part before.
 */
#include <doctest/doctest.h>

#include "core/Collections.h"
#include "economy/ReactiveData.h"
#include "economy/store/Cashier.h"
#include "economy/store/Purchases.h"
#include "features/battle_pass/BattlePassService.h"
#include "features/battle_pass/PassPopup.h"
#include "features/endless_offer/EndlessOfferPopup.h"
#include "hotel/hud/RewardCell.h"
#include "hotel/tutorial/TutorialService.h"
#include "hotel/upgrades/UpgradeHotelEvent.h"
#include "tests/support/StartedGame.h"
#include "tests/support/TemporaryFolder.h"

using namespace game;

namespace {

/// The first stage of the pass pays two cakes.
constexpr const char* kCakesInPass =
    R"({"battlePassBalance": "{\"rewardItemsList\": [{\"hotelId\": \"Hotel_1\", \"stage\": \"1\", \"rewards\": [{\"track\": \"Free\", \"currency\": \"Cake\", \"value\": \"2\"}]}]}"})";

int cakes;

RewardKind Cake() {
  return {.picture = [](auto) { return engine::SpriteRef("Icons/BattlePass"); },
          .amount = [](float count) { return fmt::format("{:g} cakes", count); },
          .description = [](float count) { return fmt::format("{:g} sweet cakes", count); },
          .grant = [](float count, const MoneyReason&) { cakes += static_cast<int>(count); },
          .limits = {1, 10}};
}

/// What `content` returns while the player counts as owning cakes, so that a gem replaces them.
template <class Content>
Rewards WhenOwned(Content content) {
  // `content` has to run between the two registrations, as the kind is found by its name. The
  // second one puts the plain kind back; without it the claims that follow would meet a cake that
  // counts as owned.
  RewardKind owned = Cake();
  owned.isOwned = [] { return true; };
  owned.instead = [] { return Rewards{{"Gem", 1}}; };
  RegisterReward("Cake", owned);
  const Rewards rewards = content();
  RegisterReward("Cake", Cake());
  return rewards;
}

/// Whether an open popup shows this text.
bool IsSeen(const std::string& text) {
  const auto& popups = The<UIController>().PopupManager().ActivePopups();
  // The whole text has to match: "4 cakes" isn't found in "14 cakes".
  return std::ranges::any_of(popups, [&](const auto& popup) {
    const auto texts = popup->GetNode().template GetAllBelow<engine::Text>();
    return std::ranges::any_of(texts, [&](const engine::Text* shown) { return shown->text == text; });
  });
}

}  // namespace

TEST_CASE("a new kind of reward is one registration, and works in the shop, the pass and the chain of gifts") {
  cakes = 0;
  // Comes before the start, since the remote document given to the game already names this kind.
  RegisterReward("Cake", Cake());
  const tests::TemporaryFolder save;
  tests::StartedGame game(save.path, kCakesInPass);
  REQUIRE(game.Until([&] { return game.IsPlaying(); }));
  The<TutorialService>().CompleteAllTutorials();
  game.kit.store.asker = {};
  const auto closeAll = [&] {
    The<UIController>().PopupManager().CloseAll();
    game.Step(60);
  };

  FindRow<&Product::id>(The<Purchases>().products, std::string("quenvale_skit"))->rewards = {{"Gem", 5}, {"Cake", 4}};
  Ask(VisitShop{});
  CHECK(game.Until([] { return IsSeen("4 cakes"); }));
  closeAll();
  The<Cashier>().Buy("quenvale_skit");
  // The shop was closed before the purchase, so this text belongs to a popup that the purchase
  // opened.
  CHECK(game.Until([] { return IsSeen("4 cakes"); }));
  CHECK(cakes == 4);
  closeAll();

  game.Session().UpHotelLevel();
  The<GameEventSystem>().Emit(UpgradeHotelEvent{});
  Ask(battle_pass::ShowPass());
  CHECK(game.Until([] { return IsSeen("2 cakes"); }));
  auto& pass = The<battle_pass::BattlePassService>();
  auto& first = *pass.RewardsOf(BattlePassTrack::Free).front();
  // Asking for the contents hands nothing over: the claim after it brings the total from 4 to 6.
  CHECK(WhenOwned([&] { return pass.ContentsOf(first); }) == Rewards{{"Gem", 1}});
  pass.Claim(first);
  CHECK(cakes == 6);
  closeAll();

  auto& chain = The<endless_offer::EndlessOfferService>();
  // The cast is needed because the data is read-only from outside; the gift is changed before the
  // chain is started and shown.
  const_cast<endless_offer::EndlessOfferData&>(chain.Data()).chain.gifts[0].rewards = {{"Cake", 3}};
  The<ReactiveData>().StartEndlessOfferWithCheat.Notify();
  Ask(endless_offer::ShowEndlessOffer{});
  CHECK(game.Until([] { return IsSeen("3 cakes") && IsSeen("3 sweet cakes"); }));
  CHECK(WhenOwned([&] { return chain.GiftAt(0).rewards; }) == Rewards{{"Gem", 1}});
  chain.TakeFree(chain.GiftAt(0));
  CHECK(cakes == 9);
  CHECK(game.log.Count("There is no reward") + game.log.Count("was not handed over") == 0);
}
