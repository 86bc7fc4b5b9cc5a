/*
 * Runs the complete game through starts, journeys between hotels and restarts, and checks what the
 * player sees and keeps. Most tests make a StartedGame, step it until it can be played, act
 * through services or buttons, and step on until the result shows. Tests about saving give two
 * games the same folder, one after the other, or copy the folder while the first still runs.
 * Failures are brought about on purpose: hotels that can't load, silent time servers, unreadable
 * documents, a disk that refuses to save.
 */
#include <doctest/doctest.h>

#include <fstream>
#include <nlohmann/json.hpp>

#include "core/GameEventSystem.h"
#include "core/ServerTimeService.h"
#include "core/ServiceLocator.h"
#include "economy/ReactiveData.h"
#include "economy/Wallet.h"
#include "economy/balance/Configuration.h"
#include "economy/progress/GameData.h"
#include "economy/progress/StoredMoney.h"
#include "engine/model/ModelView.h"
#include "engine/prefs/Preferences.h"
#include "engine/ui/Button.h"
#include "engine/ui/Group.h"
#include "features/grand_opening/CascadingAwardsService.h"
#include "hotel/Hotel.h"
#include "hotel/player/PlayerCharacter.h"
#include "hotel/player/PlayerService.h"
#include "hotel/player/PlayerSkinController.h"
#include "hotel/tutorial/TutorialService.h"
#include "tests/support/StartedGame.h"
#include "ui/OpensPopup.h"
#include "ui/SoundService.h"
#include "ui/SoundWrapper.h"
#include "ui/UIController.h"
#include "ui/VibrationService.h"

using namespace game;
using tests::StartedGame;

namespace {

/// Logs which hotels the controller opens and closes, in order.
struct Diary : engine::Mortal {
  // Hears only what happens from here on. Made when the first hotel is already open, it begins
  // with that hotel's closing.
  explicit Diary(HotelsController& hotels) {
    hotels.OnHotelLoaded.Add(this, &Diary::Opened);
    hotels.OnHotelClosed.Add(this, &Diary::Closed);
  }
  void Opened(GameSession& session) { Write("open", session); }
  void Closed(GameSession& session) { Write("close", session); }
  void Write(const char* what, const GameSession& session) {
    text += std::string(what) + " " + std::string(engine::ToName(session.hotel)) + "\n";
  }
  std::string text;
};

/// Answers the message on the screen: tries again, or not.
void Answer(StartedGame& game, bool tryAgain) {
  // Looked up anew at each call, because a press may close the message and the next failure may
  // open another.
  const auto message = [] {
    const auto& open = The<UIController>().PopupManager().ActivePopups();
    return open.empty() ? nullptr : open.front().Get();
  };
  REQUIRE(game.Until([&] { return message() != nullptr; }));
  game.Step(30);
  const auto* button =
      message()->GetNode().Find(tryAgain ? "Card/Content/Buttons/Retry" : "Card/Content/Buttons/Later");
  REQUIRE(button);
  CHECK(button->IsActive());
  // Raises the click itself instead of tapping the screen, so IsActive is checked separately
  // above.
  button->Need<engine::Button>().onClick.Raise();
  // Without these steps a second Answer straight after could find the same message still open.
  game.Step(2);
}

// Tells only whether the loader's node is active; a loader that is half faded out counts as seen.
bool IsLoaderSeen() { return The<UIController>().ScreenManager().LoaderScreen()->GetNode().IsActive(); }

}  // namespace

TEST_CASE("a new player starts in the first hotel, with the starting amounts") {
  StartedGame game;
  CHECK(IsLoaderSeen());
  REQUIRE(game.Until([&] { return game.IsPlaying(); }));
  CHECK(game.Session().hotel == HotelId::Hotel_1);
  CHECK(The<Wallet>().GetValue(game::Currency::Dollar) == 50);
  CHECK(game.Until([] { return !IsLoaderSeen(); }));
  // The loader is hidden but not destroyed.
  CHECK(The<UIController>().ScreenManager().LoaderScreen());
  game.Step(60);
  const auto* music = game.app.scenes.FindAnywhere<SoundWrapper>();
  REQUIRE(music);
  CHECK(music->Type() == SoundType::bg_music);
  CHECK(music->GetNode().Need<engine::AudioSource>().IsPlaying());
}

TEST_CASE("hotels are opened one after the other") {
  StartedGame game;
  REQUIRE(game.Until([&] { return game.IsPlaying(); }));
  Diary diary(game.Hotels());
  // Three requests without a step between them. The repeated one for Hotel_2 must not open it
  // twice, and Hotel_3 has to wait until Hotel_2 is open.
  game.Hotels().LoadHotel(HotelId::Hotel_2).Detach();
  game.Hotels().LoadHotel(HotelId::Hotel_2).Detach();
  game.Hotels().LoadHotel(HotelId::Hotel_3).Detach();
  REQUIRE(game.Until([&] { return game.IsPlaying() && game.Session().hotel == HotelId::Hotel_3; }));
  CHECK(diary.text == "close Hotel_1\nopen Hotel_2\nclose Hotel_2\nopen Hotel_3\n");
  CHECK(HotelsController::WasNewHotelVisited());
  CHECK(The<GameData>().CurrentHotelId() == HotelId::Hotel_3);
  // Zero while the player is in the hotel; leaving it stores the time.
  CHECK(The<GameData>().FindHotel(HotelId::Hotel_3)->timeHotelWasLeftTicks == 0);
  CHECK(The<GameData>().FindHotel(HotelId::Hotel_2)->timeHotelWasLeftTicks > 0);
}

TEST_CASE("open popups close with their hotel, and a listener that throws doesn't keep the news from the others") {
  StartedGame game;
  REQUIRE(game.Until([&] { return game.IsPlaying(); }));
  const auto fail = [](GameSession&) { throw std::runtime_error("oops"); };
  // Both throwing listeners are added before the diary and the counter, so those two hear the news
  // only if an exception doesn't end the round.
  game.Hotels().OnHotelLoaded.Add(fail);
  game.Hotels().OnHotelClosed.Add(fail);
  Diary diary(game.Hotels());
  PopupManager& popups = The<UIController>().PopupManager();
  // Starts at 1, so that the 0 expected below also proves that the listener ran.
  std::size_t open = 1;
  // Counts at the moment of closing, and includes popups still waiting in the queue.
  game.Hotels().OnHotelClosed.Add(
      [&](GameSession&) { open = popups.ActivePopups().size() + popups.PopupsCountInQueue(); });
  popups.Show(game::PopupType::SettingsPopup);
  popups.Show(game::PopupType::SettingsPopup);
  REQUIRE(game.Until([&] { return !popups.ActivePopups().empty(); }));
  REQUIRE(game.Travel(HotelId::Hotel_2));
  CHECK(open == 0);
  CHECK(popups.ActivePopups().empty());
  CHECK(diary.text == "close Hotel_1\nopen Hotel_2\n");
  // One journey closes one hotel and opens one, so each of the two listeners throws once.
  CHECK(game.log.Count("oops") == 2);
}

TEST_CASE("nobody sees a hotel before it can be played, however slow the time servers are") {
  StartedGame game;
  REQUIRE(game.Until([&] { return game.IsPlaying(); }));
  // Nobody ever completes this answer, so a request made with it stays open for good.
  const auto ask = [](const std::string&, double) { return engine::Completion<engine::WebAnswer>(); };
  const auto servers = std::make_shared<NetworkTimeData>(NetworkTimeData{true, {"silent"}});
  ServiceLocator<ServerTimeService>::Replace(
      std::make_shared<ServerTimeService>(ServerTimeService::Ctx{servers, ask, ask}));
  The<ServerTimeService>().Initialize().Detach();
  game.Hotels().LoadHotel(HotelId::Hotel_2).Detach();
  // The loader covers the hotel only when it is active and fully opaque, so the first frame of a
  // fade already counts as uncovered.
  const auto isCovered = [] {
    return The<UIController>().ScreenManager().LoaderScreen()->CanvasGroup()->alpha == 1 && IsLoaderSeen();
  };
  REQUIRE(game.Until(isCovered));
  // Stops at whichever comes first. If the cover lifts before the hotel can be played, the check
  // below fails.
  REQUIRE(game.Until([&] { return game.IsPlaying() || !isCovered(); }));
  CHECK(game.IsPlaying());
}

TEST_CASE("when a hotel can't be opened, the player can try again or go to the first one") {
  StartedGame game;
  REQUIRE(game.Until([&] { return game.IsPlaying(); }));
  game.broken = {"Hotel_2"};
  game.Hotels().LoadHotel(HotelId::Hotel_2).Detach();
  SUBCASE("he tries again") {
    // The first retry meets the same failure and brings a second message. Only then is the hotel
    // repaired, so the next retry succeeds. That makes two failures in the log: the first attempt
    // and the first retry.
    Answer(game, true);
    game.broken.clear();
    Answer(game, true);
    REQUIRE(game.Until([&] { return game.IsPlaying(); }));
    CHECK(game.Session().hotel == HotelId::Hotel_2);
    CHECK(game.log.Count("Hotel_2 can't be opened: no such scene") == 2);
  }
  SUBCASE("he goes to the first one") {
    Answer(game, false);
    REQUIRE(game.Until([&] { return game.IsPlaying(); }));
    CHECK(game.Session().hotel == HotelId::Hotel_1);
  }
  CHECK(game.Until([] { return !IsLoaderSeen(); }));
}

TEST_CASE("a hotel that fails half-way leaves nothing behind") {
  StartedGame game;
  REQUIRE(game.Until([&] { return game.IsPlaying(); }));
  // Unlike a broken scene, this makes the hotel fail after part of it has been built. The first
  // retry fails as well, so it also has to cope with what the first attempt left.
  game.unfinished = {HotelId::Hotel_2};
  game.Hotels().LoadHotel(HotelId::Hotel_2).Detach();
  Answer(game, true);
  game.unfinished.clear();
  Answer(game, true);
  REQUIRE(game.Until([&] { return game.IsPlaying(); }));
  CHECK(game.Session().hotel == HotelId::Hotel_2);
  CHECK(game::ServiceLocator<game::GameEventSystem>::Get() == ServiceLocator<GameEventSystem>::Get());
}

TEST_CASE("when the start fails, the player can try again") {
  StartedGame game;
  // Set before the first step, so the very first hotel of the session fails to load.
  game.broken = {"Hotel_1"};
  Answer(game, true);
  CHECK(!game.IsPlaying());
  game.broken.clear();
  Answer(game, true);
  CHECK(game.Until([&] { return game.IsPlaying(); }));
}

TEST_CASE("the game starts with the designers' values, whichever remote document is broken") {
  // Pairs the key of a remote document with the words logged when that document can't be read. A
  // new document needs its own distinct line, since the test tells them apart by it.
  const std::pair<const char*, const char*> documents[] = {
      {"pricesBalance", "problem filling prices"},
      {"customBalance", "problem filling custom balance"},
      {"resourcesRequirments", "extracting resources requirments"},
      {"featuresOpenConditions", "deserializing piggy unlock condition"},
      {"exchangeRates", "filling currency balance"},
      {"BuilderConfig", "supply stations can't be read"},
      {"playerUpgradesInfo", "deserializing stats values"},
      {"BankLotMarkers", "filling productMarkers"},
      {"hotelAccumulationLimits", "filling hotels accumulation limit"},
      {"NetworkTimeSettings", "time servers can't be read"},
      {"hardPricesBalance", "filling hard prices balance"},
      {"initialCurrenciesAmount", "filling initial amount of money"},
      {"zoneResourcePricesSettings", "filling transfer items discounts"},
  };
  std::string all;
  for (const auto& [key, line] : documents) {
    CAPTURE(std::string(key));
    // The outer document stays valid JSON; only the text inside this one value is malformed, so
    // one reader fails and the others have nothing to complain about.
    const std::string broken = std::string("\"") + key + R"(": "[{oops")";
    all += (all.empty() ? "" : ",") + broken;
    // A new run for each document, so that the log holds the complaints of this one alone.
    tests::TestRun run;
    kit::Kit kit;
    kit.publisher.SetRemoteDocument("{" + broken + "}");
    LoadConfiguration();
    // The broken document is reported exactly once and the other twelve not at all.
    for (const auto& [otherKey, otherLine] : documents) CHECK(run.log.Count(otherLine) == (otherKey == key ? 1 : 0));
  }
  all += R"(, "socialNetworksEnabled": "[{oops")";  // read by a feature, not with the configuration
  // Now everything is broken at once, and the game still has to become playable.
  StartedGame game({}, "{" + all + "}");
  CHECK(game.Until([&] { return game.IsPlaying(); }));
  CHECK(game.log.Count("Social networks config data is null") == 1);
}

TEST_CASE("a save of any release loads without errors, at the first start and at the next") {
  for (const char* version : {"undefined", "1_0_21", "1_4_0", "1_7_0"}) {
    CAPTURE(version);
    std::ifstream file("tests/economy/saves/" + std::string(version) + ".json");
    auto values = engine::Json::parse(file);
    // The sample files keep savedGame as a readable object, while the game stores it as a string
    // of JSON.
    values["savedGame"] = values["savedGame"].dump();
    // A null version stands for a save that has none, so the key is taken out altogether.
    if (values["SaveVersion"].is_null()) values.erase("SaveVersion");
    const tests::TemporaryFolder save;
    save.Write("preferences.json", values.dump());
    // The first start reads the old form; the second reads what the first one wrote.
    for (int start = 1; start <= 2; ++start) {
      StartedGame game(save.path, "{}", [](StartedGame& each) {
        each.furnished = {HotelId::Hotel_1, HotelId::Hotel_2};
      });
      REQUIRE(game.Until([&] { return game.IsPlaying(); }));
      CHECK(game.log.CountErrors() == 0);
    }
  }
}

TEST_CASE("old players are offered gems for their converted money until they take them, and get them once") {
  const tests::TemporaryFolder save;
  const auto popup = [](game::PopupType type) {
    for (const auto& open : The<UIController>().PopupManager().ActivePopups()) {
      if (open->PopupType() == type) return open.Get();
    }
    return static_cast<game::PopupBase*>(nullptr);
  };
  {
    StartedGame game(save.path);
    // Stands in for the state that an older save would bring. It is set before the first Until, so
    // that it is there when the offers are looked for.
    game.app.preferences.SetInt("ShowCurrencyTransferPopup", 20);
    game.app.preferences.SetInt("ShowTicketsRemovalPopup", 7);
    game.app.preferences.SetFloat("Ticket", 3);
    // The game ends here with the popup seen but not claimed, so the next start has to offer the
    // gems again.
    REQUIRE(game.Until([&] { return popup(game::PopupType::CurrencySeparationPopup); }));
  }
  StartedGame game(save.path);
  for (const auto type : {game::PopupType::CurrencySeparationPopup, game::PopupType::TicketsRemoval}) {
    REQUIRE(game.Until([&] { return popup(type); }));
    game.Step(30);
    const auto& claim = popup(type)->GetNode().Find("Card/Content/Claim")->Need<engine::Button>();
    claim.onClick.Raise();
    CHECK(game.Until([&] { return !popup(type); }));
  }
  // The 20 and the 7 are the amounts in the two preferences. The 3 tickets add nothing of their
  // own; they only disappear.
  CHECK(The<Wallet>().GetValue(game::Currency::Gem) == 5 + 20 + 7);
  CHECK(The<Wallet>().GetValue(game::Currency::Ticket) == 0);
  // While these keys exist the gems are on offer, so their removal is what prevents a second
  // payment.
  CHECK(!game.app.preferences.Has("ShowCurrencyTransferPopup"));
  CHECK(!game.app.preferences.Has("ShowTicketsRemovalPopup"));
}

TEST_CASE("the player is told once when the disk refuses to save") {
  const tests::TemporaryFolder folder;
  folder.Write("file", "");
  // The save path is an ordinary file, so no folder can be made there and no file can be written
  // into it.
  StartedGame game(folder.path / "file");
  REQUIRE(game.Until([&] { return game.IsPlaying(); }));
  const auto isTold = [] { return !The<UIController>().PopupManager().ActivePopups().empty(); };
  REQUIRE(game.Until(isTold));
  game.Step(60);
  const engine::Node& message = The<UIController>().PopupManager().ActivePopups().front()->GetNode();
  // The same kind of message offers a retry elsewhere; here only Ok is left.
  CHECK(!message.Find("Card/Content/Buttons/Retry")->IsActive());
  message.Find("Card/Content/Buttons/Ok")->Need<engine::Button>().onClick.Raise();
  REQUIRE(game.Until([&] { return !isTold(); }));
  // Other tests allow 240 steps for a save, so 600 leave room for at least two more failures,
  // which must stay silent.
  game.Step(600);
  CHECK(!isTold());
}

TEST_CASE("everything earned before the game goes to the background is there at the next start") {
  const tests::TemporaryFolder save, later;
  {
    StartedGame game(save.path, R"({"IsLocalNotificationsEnabled": 0})");  // scheduling notifications would save, too
    REQUIRE(game.Until([&] { return game.IsPlaying(); }));
    game.Step(200);
    // Paused right after earning, with a single step in between, so the money has to be saved by
    // the pause and not by the regular save.
    The<Wallet>().Accrue({Currency::Dollar, 7}, {});
    game.app.SetPaused(true);
    game.Step();
    // Copied while the game still runs, because ending it in the usual way could write a save of
    // its own and hide a missing one.
    std::filesystem::copy(save.path, later.path, std::filesystem::copy_options::recursive);  // the system ends it now
  }
  StartedGame game(later.path);
  REQUIRE(game.Until([&] { return game.IsPlaying(); }));
  // The 50 that a new player starts with, and the 7 earned.
  CHECK(The<Wallet>().GetValue(Currency::Dollar) == 57);
}

TEST_CASE("the first press after a long rest on another day asks for a new start, but not while the disk is full") {
  const tests::TemporaryFolder folder;
  // A path inside the temporary folder, so that the test can replace the save folder with a file
  // and later clear the way again.
  const auto save = folder.path / "save";
  StartedGame game(save);
  REQUIRE(game.Until([&] { return game.IsPlaying(); }));
  // Lets the hours pass without play, presses once, and tells whether that press asked for a new
  // start.
  const auto isOutOfDateAfter = [&](double hours) {
    game.Skip(engine::TimeSpan::FromHours(hours));
    game.TapScreen({0.5f, 0.5f});
    return game.boot->IsOutOfDate();
  };
  game.Step(240);                                              // the first save
  CHECK(!isOutOfDateAfter(8));                                 // the same day
  // Together with the 8 hours before, these 18 make 26, so midnight is passed whatever the hour of
  // the start. No single rest is long enough to count.
  for (int i = 0; i < 20; ++i) CHECK(!isOutOfDateAfter(0.9));  // a player who plays on past midnight
  CHECK(game.Hotels().SaveNow());  // waits for a save that is still being written: it would bring the folder back
  std::filesystem::remove_all(save);
  folder.Write("save", "a file where the folder was");
  // The rest is long enough, but with a file in the way nothing can be saved, and a new start
  // would lose progress.
  CHECK(!isOutOfDateAfter(10));
  std::filesystem::remove(save);
  // The way is free again, so an equally long rest now does ask for a new start.
  CHECK(isOutOfDateAfter(10));
}

TEST_CASE("the player's name, outfit and settings are as he left them") {
  const tests::TemporaryFolder save;
  {
    StartedGame game(save.path);
    REQUIRE(game.Until([&] { return game.IsPlaying(); }));
    The<ReactiveData>().OnPlayerNameUpdatedFromInput.Notify("Pepper Fox");
    CHECK(The<PlayerService>().SkinController().ApplySkin(PlayerSkinType::PlayerSkinDefaultFemale));
    OpenPopup(PopupType::SettingsPopup);
    // A reference to the live list, which is why the wait below notices the popup when it opens.
    const auto& open = The<UIController>().PopupManager().ActivePopups();
    REQUIRE(game.Until([&] { return !open.empty(); }));
    // One press on each turns it from on to off. No step follows the last press, so the values
    // must be stored by the time this game has ended.
    for (const char* name : {"Sound", "Music", "Vibration"}) {
      const auto path = fmt::format("Card/Content/{}/Switch", name);
      open.front()->GetNode().Find(path)->Need<engine::Button>().onClick.Raise();
    }
  }
  StartedGame game(save.path);
  REQUIRE(game.Until([&] { return game.IsPlaying(); }));
  CHECK(The<ReactiveData>().PlayerName.Value() == "Pepper Fox");
  CHECK(game.Session().Hotel->playerCharacter->look->model == "people/skins/PlayerSkinDefaultFemale");
  CHECK(!The<SoundService>().IsSoundEnabled());
  CHECK(!The<SoundService>().IsMusicEnabled());
  CHECK(!The<VibrationService>().IsVibrationEnabled());
}

TEST_CASE("a hotel earns while the player is in another one") {
  StartedGame game;
  REQUIRE(game.Until([&] { return game.IsPlaying(); }));
  The<HotelData>().UnlockItem("Zone_1.Room_01");
  The<HotelData>().UpgradeRoom("Zone_1.Room_01", 3, 0);
  game.Hotels().LoadHotel(HotelId::Hotel_2).Detach();
  REQUIRE(game.Until([&] { return game.IsPlaying() && game.Session().hotel == HotelId::Hotel_2; }));
  // These 14400 steps are spent in Hotel_2; the earnings of Hotel_1 are looked at only after the
  // return.
  game.Step(60 * 240);
  game.Hotels().LoadHotel(HotelId::Hotel_1).Detach();
  REQUIRE(game.Until([&] { return game.IsPlaying() && game.Session().hotel == HotelId::Hotel_1; }));
  CHECK(GetStoredMoney("Lobby.Reception", "Hotel_1") > 10);
}

TEST_CASE("nothing that happens between two hotels needs the one that was closed") {
  StartedGame game({}, R"({"IsCascadingAwardsEnabled": 1,
    "featuresOpenConditions": "{\"CascadeEvent\": \"Hotel_1.0\"}"})");
  REQUIRE(game.Until([&] { return game.IsPlaying(); }));
  The<TutorialService>().CompleteAllTutorials();
  // No session is registered from the closing of one hotel until the opening of the next.
  const auto isOnTheWay = [] { return !ServiceLocator<GameSession>::IsRegistered(); };
  for (int i = 0; i < 30; ++i) {
    game.Step(60);
    // Even rounds go to Hotel_2 and odd ones to Hotel_1. The game begins in Hotel_1, so every
    // round is a real journey.
    game.Hotels().LoadHotel(i % 2 ? HotelId::Hotel_1 : HotelId::Hotel_2).Detach();
    REQUIRE(game.Until(isOnTheWay));
    // Does this at every step of the gap. Five hours at a time also let timers run out while there
    // is no hotel.
    for (; isOnTheWay(); game.Step()) {
      The<Wallet>().Accrue({Currency::Gem, 100}, {});
      The<grand_opening::CascadingAwardsService>().AddTokens(UpgradeEventType::Room, 1, 1, {});
      game.Skip(engine::TimeSpan::FromHours(5));
    }
    REQUIRE(game.Until([&] { return game.IsPlaying(); }));
  }
  CHECK(game.log.Count("No GameSession is registered") == 0);
}

TEST_CASE("the cross closes every popup that has one") {
  StartedGame game;
  REQUIRE(game.Until([&] { return game.IsPlaying(); }));
  PopupManager& popups = The<UIController>().PopupManager();
  for (const PopupType type : {PopupType::SettingsPopup, PopupType::InAppPopup, PopupType::NoAdsPopup,
                               PopupType::PremiumPackPopup, PopupType::SoftOfferPopup}) {
    CAPTURE(engine::ToName(type));
    // Leaves nothing open or queued, so that the front popup below is the one just asked for.
    popups.DropAll();
    game.Step(30);
    OpenPopup(type);
    REQUIRE(game.Until([&] { return !popups.ActivePopups().empty(); }));
    game.Step(60);
    popups.ActivePopups().front()->GetNode().Find("Card/CloseButton")->Need<engine::Button>().onClick.Raise();
    CHECK(game.Until([&] { return popups.ActivePopups().empty(); }));
  }
}
