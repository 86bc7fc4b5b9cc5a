/*
 * Follows outfits from the configuration to the character: which skins exist, how they are
 * obtained and worn, and when the player is told about them. The configuration decides what can be
 * worn at all, the skin controller keeps what is owned and moves a skin's boosts into the stats,
 * and loading a hotel or upgrading it brings further skins. Most tests use the Inn, which has an
 * open hotel with a character, and raise the hotel and event signals by hand.
 */
#include <doctest/doctest.h>

#include "economy/ReactiveData.h"
#include "economy/Rewards.h"
#include "economy/balance/Configuration.h"
#include "economy/progress/GameData.h"
#include "economy/progress/ObtainedSkins.h"
#include "engine/model/ModelView.h"
#include "hotel/player/CharacterNotices.h"
#include "hotel/player/PlayerCharacter.h"
#include "hotel/player/PlayerSkinController.h"
#include "hotel/player/PlayerStatsController.h"
#include "hotel/upgrades/UpgradeHotelEvent.h"
#include "tests/hotel/Inn.h"

using namespace game;
using enum PlayerSkinType;

TEST_CASE("the configuration says which skins there are, and how the player gets them") {
  tests::TestRun run;
  LoadConfiguration();
  SkinsConfig& config = The<SkinsConfig>();
  CHECK(config.GetSkinData(PlayerSkinGold)->price == Price{Currency::Gem, 30});
  CHECK(config.GetSkinData(PlayerSkinTovik)->StatBoosts() == std::vector<StatInfo>{{PlayerStatsType::Income, 5}});
  CHECK(config.GetSkinData(PlayerSkinSleeper)->hotel == HotelId::Hotel_2);
  CHECK(config.GetSkinData(PlayerSkinDefault)->StatBoosts().empty());
  CHECK(run.log.CountErrors() == 0);

  // Broken JSON costs one logged error and leaves the skins loaded before in place.
  config.LoadRemoteConfig("{\"SkinsConfigs\": [{");
  CHECK(run.log.CountErrors() == 1);
  CHECK(config.GetSkinData(PlayerSkinGold));

  // A table that can be read replaces the old one entirely, so the default skin, which it doesn't
  // list, is gone. Entries with values that aren't recognized, such as the currency "Pebbles", are
  // left out, and a boost may be written as text.
  config.LoadRemoteConfig(R"({"SkinsConfigs": [
      {"SkinId": "PlayerSkinElf", "UnlockType": "price", "PriceCurrencyCondition": "Pebbles", "PriceValueCondition": 5},
      {"SkinId": "PlayerSkinGold", "UnlockType": "reward", "SpeedBoost": "10", "RewardCurrency": "gem", "RewardValue": 50},
      {"SkinId": "playerskindeer", "UnlockType": "Free"}]})");
  CHECK(!config.GetSkinData(PlayerSkinElf));
  CHECK(!config.GetSkinData(PlayerSkinDeer));
  CHECK(!config.GetSkinData(PlayerSkinDefault));
  CHECK(config.GetSkinData(PlayerSkinGold)->StatBoosts() == std::vector<StatInfo>{{PlayerStatsType::Speed, 10}});
}

TEST_CASE("a skin is owned once, and worn with what it adds") {
  tests::Inn inn;
  PlayerSkinController& skins = inn.players->SkinController();
  skins.UnlockSkin(PlayerSkinRedManager, "gift");
  skins.UnlockSkin(PlayerSkinRedManager, "gift");
  CHECK(kObtainedSkins.Get().size() == 1);
  CHECK(skins.UnviewedSkinsCount() == 1);
  // Raised by hand, as on entering a hotel. It grants the default skins, which don't count as
  // unviewed: the count stays at 1 for the gift.
  inn.hotels.OnHotelLoaded.Raise(*inn.session);
  CHECK(skins.HaveSkin(PlayerSkinDefault));
  CHECK(skins.HaveSkin(PlayerSkinDefaultFemale));
  CHECK(!skins.HaveSkin(PlayerSkinSleeper));  // the other hotel hasn't been visited
  CHECK(skins.UnviewedSkinsCount() == 1);
  skins.SetSkinViewed(PlayerSkinRedManager);
  CHECK(skins.UnviewedSkinsCount() == 0);

  const auto income = [&] { return inn.players->StatsController().GetStatAddedValue(PlayerStatsType::Income); };
  // A reference to the model's path, so the later checks see the current value without asking
  // again.
  const std::string& look = inn.hotel->playerCharacter->look->model;
  CHECK(skins.ApplySkin(PlayerSkinRedManager));
  CHECK(look == "people/skins/PlayerSkinRedManager");
  CHECK(income() == doctest::Approx(0.15));
  CHECK(!skins.ApplySkin(PlayerSkinBear));  // the configuration doesn't have it
  // Puts on all available skins within each frame, so that one change overtakes another. A boost
  // left behind by any of them would show in the income, which has to be 0 at the end.
  for (int i = 0; i < 300; ++i) {
    for (const CharacterSkinData* skin : skins.GetAvailableSkins()) CHECK(skins.ApplySkin(skin->skinType));
    inn.run.Step();
  }
  CHECK(skins.ApplySkin(PlayerSkinDefault));
  CHECK(look == "people/skins/PlayerSkinDefault");
  CHECK(income() == 0);

  skins.RemoveSkin(PlayerSkinDefault);  // would come back at once
  skins.RemoveSkin(PlayerSkinRedManager);
  CHECK(skins.HaveSkin(PlayerSkinDefault));
  CHECK(!skins.HaveSkin(PlayerSkinRedManager));
  // Only noted for now; the skin is handed over when a hotel is next loaded.
  skins.QueueForRestore(PlayerSkinKnight);
  CHECK(!skins.HaveSkin(PlayerSkinKnight));
  inn.hotels.OnHotelLoaded.Raise(*inn.session);
  CHECK(skins.HaveSkin(PlayerSkinKnight));
  The<GameData>().UnlockHotel(HotelId::Hotel_2);
  // The hotel has to be unlocked before this event, which makes the controller look again at what
  // is due.
  The<GameEventSystem>().Emit(UpgradeHotelEvent{});
  CHECK(skins.HaveSkin(PlayerSkinSleeper));  // with the level, not only at the next visit
  CHECK(inn.run.log.CountErrors() == 0);
}

TEST_CASE("a live event is news for the character only when it brings something to wear") {
  tests::Inn inn;
  ReactiveData& shared = The<ReactiveData>();
  // The case without a skin must come first, because the target event written into the
  // configuration stays there for the next pass.
  for (const bool bringsSkin : {false, true}) {
    notices::kWasEventStarted.Set(0);
    if (bringsSkin) The<SkinsConfig>().skins[0].targetEventType = ModularEventType::Christmas;
    // The type is set before the event is started, so that whoever hears of the start can already
    // see which event it is.
    shared.ProcessedModularEventType.SetValue(ModularEventType::Christmas);
    shared.ModularEventInProcess.SetValue(true);
    CHECK(notices::kWasEventSeen.Get() == !bringsSkin);
    // Ends the event, so that the next pass starts it anew.
    shared.ModularEventInProcess.SetValue(false);
  }
}

TEST_CASE("all outfits of a bundle come at once") {
  tests::Inn inn;
  ServiceLocator<PlayerService>::Replace(inn.players);
  The<SkinsConfig>().bundles = {{SkinsBundleType::Christmas, {PlayerSkinElf, PlayerSkinDeer}, {}, {}}};
  CHECK(!IsOwned("Christmas"));
  // Nobody waits for the handing over, so the checks below also require the outfits to be there as
  // soon as the call returns.
  Hand({{"Christmas", 1}}, {.place = "event"}).Detach();
  CHECK(IsSkinObtained(PlayerSkinElf));
  CHECK(IsSkinObtained(PlayerSkinDeer));
  CHECK(IsOwned("Christmas"));
}
