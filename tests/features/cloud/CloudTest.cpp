/*
 * Plays games on several device folders against one server and checks how a save travels between
 * them and the cloud. A Player keeps the server and the time played so far, Start opens a game on
 * a folder, Question waits for the hotel or for the choice between two copies, Choose answers it,
 * and SendToBackground sets off an upload. Buy moves three stored values in step, and Progress and
 * CloudProgress check that they still agree in the game and in the cloud. The cases end one game
 * before they start another, mostly through a block.
 */
#include <doctest/doctest.h>

#include <chrono>
#include <filesystem>
#include <map>
#include <thread>

#include "app/Online.h"
#include "core/Saved.h"
#include "economy/Wallet.h"
#include "economy/progress/GameData.h"
#include "economy/progress/ObtainedSkins.h"
#include "economy/progress/StoredMoney.h"
#include "economy/store/Cashier.h"
#include "engine/base/Random.h"
#include "engine/prefs/Preferences.h"
#include "engine/ui/Button.h"
#include "features/cloud/CloudConnect.h"
#include "features/cloud/CloudSaver.h"
#include "features/cloud/CloudSavesPopup.h"
#include "features/cloud/CloudValues.h"
#include "hotel/DeveloperOptions.h"
#include "kit/Backend.h"
#include "kit/Sha256.h"
#include "tests/support/BackendProcess.h"
#include "tests/support/StartedGame.h"
#include "ui/Brick.h"
#include "ui/MessagePopup.h"
#include "ui/SoundService.h"
#include "ui/UIController.h"

using namespace game;
using namespace tests;

namespace {

// Buy writes the balance as this number minus the level, not as a deduction, so the balance a new
// game really starts with plays no part. Six purchases leave 994, the number that the damaged
// saves look for.
constexpr int kGemsAtStart = 1000;
// An extra preference of the tests' own. Its key has to match the one that CloudProgress looks up
// in the cloud.
const Saved<int> kNote{"NoteOfTheTest"};

/// How far a game has come. Each purchase changes all three values in one step, so a copy with half a purchase is
/// noticed.
int Progress() {
  const int level = The<HotelData>().conciergeLevel;
  // The level is what the other two are measured against: at level 5 the balance must be 995 and
  // the note 5. A mismatch is reported, but the level is still returned.
  CHECK(The<Wallet>().GetValue(Currency::Gem) == kGemsAtStart - level);
  CHECK(kNote.Get() == level);
  return level;
}

void Buy(int count) {
  for (int i = 0; i < count; ++i) {
    HotelData& hotel = The<HotelData>();
    ++hotel.conciergeLevel;
    hotel.upgradeLevel = 2;  // far enough for the cloud
    The<Wallet>().SetValue(Currency::Gem, static_cast<float>(kGemsAtStart - hotel.conciergeLevel));
    kNote.Set(hotel.conciergeLevel);
    // The two levels above were written straight into the data, so this call is what tells
    // GameData that something has changed.
    The<GameData>().Dirty();
  }
}

struct Player {
  BackendProcess server;
  // Start copies this into the game it opens, like the zone and the language, so a change takes
  // effect with the next start.
  kit::Backend::Pace pace;
  engine::TimeSpan played;  // on all devices together, so that no two starts have the same date
  bool isOnline = true;
  engine::TimeSpan zone;
  std::string language = "en";

  /// Waits in real time, since the server runs in real time.
  static bool Wait(StartedGame& game, const std::function<bool()>& holds) {
    // The limit turns an answer that doesn't come into a failed check instead of a hang. The
    // condition is asked again and again, and once more after the last step, so it must bear
    // repeated calls.
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(10);
    while (!holds() && std::chrono::steady_clock::now() < end) {
      game.Step();
      std::this_thread::sleep_for(std::chrono::microseconds(50));
    }
    return holds();
  }

  std::unique_ptr<StartedGame> Start(const TemporaryFolder& device) {
    // The time is added before the start: the first game begins at 7 minutes, the second at 14,
    // whichever devices they run on.
    played = played + engine::TimeSpan::FromMinutes(7);
    return std::make_unique<StartedGame>(device.path, R"({"CloudSaveSessionStart": 2, "CloudSaveMinLvl": 3})",
                                         [this](StartedGame& game) {
                                           game.Skip(played);
                                           game.kit.backendPace = pace;
                                           dynamic_cast<engine::VirtualClock&>(game.app.clock).zone = zone;
                                           game.kit.texts.SetLanguage(language);
                                           if (isOnline) GoOnline(server.url, "anna");
                                         });
  }

  /// The popup that asks which copy to keep; none when the hotel opens without asking.
  static cloud::CloudSavesPopup* Question(StartedGame& game) {
    const auto popup = [] { return The<UIController>().PopupManager().FindOpen<cloud::CloudSavesPopup>(); };
    // Either outcome ends the waiting, and the hotel wins if both hold. The popup belongs to the
    // running game, so the pointer must not be used once that game has ended.
    REQUIRE(Wait(game, [&] { return game.IsPlaying() || popup(); }));
    return game.IsPlaying() ? nullptr : popup();
  }

  static bool IsProposed(const cloud::CloudSavesPopup& popup, const std::string& copy) {
    // The look of the button tells which copy the game recommends. The name is that of the node,
    // "Device" or "Cloud", not a value of cloud::Copy.
    return popup.GetNode().Find("Card/Content/Copies/" + copy + "/Choose")->Need<Brick>().look == BrickLook::Go;
  }

  static void Choose(StartedGame& game, cloud::Copy copy) {
    cloud::CloudSavesPopup* popup = Question(game);
    REQUIRE(popup);
    const auto press = [&](const std::string& button) {
      // The frames before a press give the popup, and after the first press its confirmation, time
      // to be ready.
      game.Step(40);
      popup->GetNode().Find("Card/Content/" + button)->Need<engine::Button>().onClick.Raise();
    };
    if (copy == cloud::Copy::None) {
      // Closing the popup without pressing a button stands for a player who gives no answer.
      The<UIController>().PopupManager().CloseAll();
    } else {
      press(copy == cloud::Copy::Local ? "Copies/Device/Choose" : "Copies/Cloud/Choose");
      press("Sure/Buttons/Yes");
    }
    REQUIRE(Wait(game, [&] {
      // Where the server fails, he tries again.
      const auto problem = [] { return The<UIController>().PopupManager().FindOpen<MessagePopup>(); };
      if (problem()) game.Step(40);
      if (problem()) {  // it may have gone meanwhile
        problem()->GetNode().Find("Card/Content/Buttons/Retry")->Need<engine::Button>().onClick.Raise();
      }
      return game.IsPlaying();
    }));
  }

  // Reaches the same account past any game, so a case can look into the cloud or write to it like
  // one more device.
  kit::Backend Account() const { return kit::Backend({server.url, BackendProcess::kKey, "anna", "test"}); }

  /// How far the copy in the cloud is; 0 when there is none. It must be whole.
  int CloudProgress() const {
    // The request needs an App that is stepped, and this one is made for it. That is why the copy
    // is read between two games and not during one.
    engine::App app;
    kit::Backend backend = Account();
    const auto task = backend.ReadAll();
    // With half a millisecond of sleep per round, the server gets at least five seconds.
    for (int i = 0; i < 10'000 && !task.IsDone(); ++i) {
      app.Step();
      std::this_thread::sleep_for(std::chrono::microseconds(500));
    }
    REQUIRE(task.IsDone());
    std::map<std::string, std::string> values;
    // A plain function can't await, so the result is taken from the awaiter of the finished task.
    for (const kit::CloudObject& object : task.operator co_await().await_resume()) {
      cloud::JsonData data;
      REQUIRE(cloud::TryConvertToJsonData(object.value, data));
      values[object.key] = *data.Value;
    }
    // Zero stands for an account without a single object. A copy that merely lacks the note
    // doesn't pass for an empty one: std::stoi throws on the missing text.
    if (values.empty()) return 0;
    const int progress = std::stoi(values["NoteOfTheTest"]);
    CHECK(values["Gem"] == std::to_string(kGemsAtStart - progress));
    // The comma closes the number. Without it, a progress of 1 would also be found in a level of
    // 15.
    CHECK(values["savedGame"].find("\"conciergeLevel\":" + std::to_string(progress) + ",") != std::string::npos);
    return progress;
  }

  /// Sends the game to the background, so that it is uploaded. False when that failed.
  static bool SendToBackground(StartedGame& game) {
    if (!The<cloud::CloudConnect>().IsSaveAvailable() || !The<cloud::CloudSaver>().IsSaveAvailable()) return false;
    // The log covers the whole game, so earlier results are counted first. After one success and
    // one failure, the new attempt has to be the third, and one more result has to follow it.
    const int kept = game.log.Count("Game save uploaded"), failed = game.log.Count("Failed to upload");
    game.app.SetPaused(true);
    CHECK(game.log.Count("Trying to upload") > kept + failed);  // at once: the game may not come back
    Wait(game,
         [&] { return game.log.Count("Game save uploaded") + game.log.Count("Failed to upload") > kept + failed; });
    game.app.SetPaused(false);
    return game.log.Count("Game save uploaded") > kept;
  }

  /// A new game, up to its first copy in the cloud.
  void Begin(const TemporaryFolder& device) {
    // Both games buy three times and the second one is uploaded, so the device and the cloud end
    // at level 6 with 994 gems, 14 minutes into the played time.
    for (int i = 0; i < 2; ++i) {
      const auto game = Start(device);
      REQUIRE(!Question(*game));
      Buy(3);
      if (i == 1) CHECK(SendToBackground(*game));
    }
  }
};

/// `isOld`: a release without checksums has written the save.
void Spoil(const TemporaryFolder& device, const std::string& what, const std::string& becomes, bool isOld) {
  std::string text = device.Read("preferences.json");
  REQUIRE(text.find(what) != std::string::npos);
  text.replace(text.find(what), what.size(), becomes);
  // Cuts from the checksum to the end of its line. The search for the line break starts at 2 to
  // pass the one behind the opening brace, so the checksum has to be the first entry of the file.
  if (isOld) text.erase(text.find("\"checksum\""), text.find("\n", 2) - text.find("\"checksum\""));
  device.Write("preferences.json", text);
  // Otherwise the file of the save before would still lie beside the spoiled one.
  std::filesystem::remove(device.path / "preferences.json.last");
}

}  // namespace

TEST_CASE("values come back from the cloud exactly, also from copies of older releases") {
  engine::LogCapture log;
  engine::App app;
  // Numbers that short texts easily lose: 0.1 has no exact binary form, 16777217 is already
  // rounded to 16777216 as a float, and the last is close to the largest float.
  for (const float number : {0.1f, 16777217.0f, -1e-9f, 3.4e38f})
    CHECK(cloud::ToNumber(cloud::ToText(number)) == number);
  CHECK(cloud::ConvertToJsonString(5, false) == R"({"isNeedDelete":0,"Type":"System.Int32","Value":"5"})");
  const auto load = [](const char* value) { cloud::LoadCloudDataToPlayerPrefs("key", value); };
  // A decimal comma, as some languages write it, has to be read like a point.
  load(R"({"Value": "2,5", "Type": "System.Single", "isNeedDelete": 0})");
  CHECK(app.preferences.GetFloat("key") == 2.5f);
  // Each of these has to leave the 2.5 from above alone: a type that isn't taken for a value, a
  // text that isn't JSON, a number that can't be read, and an entry without a value.
  for (const char* broken :
       {R"({"isNeedDelete":0,"Type":"System.Boolean","Value":"1"})", "no JSON",
        R"({"isNeedDelete":0,"Type":"System.Int32","Value":"x"})", R"({"Type":"System.String"})"}) {
    load(broken);
    CHECK(app.preferences.GetFloat("key") == 2.5f);
  }
  // For a deletion the type doesn't matter, although the same type was turned down as a value
  // above.
  load(R"({"isNeedDelete":1,"Type":"System.Boolean","Value":"0"})");
  CHECK(!app.preferences.Has("key"));
  const engine::Date date = engine::Date::From(2023, 12, 24, 18, 30);
  // Slashes, dots and a bare count of ticks must all lead to the same minute. A text in no known
  // form gives the default date.
  for (const std::string& text :
       {std::string("24/12/2023 18:30:00"), std::string("24.12.2023 18:30:00"), std::to_string(date.UnixTicks())}) {
    CHECK(cloud::GetDateTimeFromString(text) == date);
  }
  CHECK(cloud::GetDateTimeFromString("yesterday") == engine::Date());
}

TEST_CASE("a day with two devices: whichever copy is chosen, it arrives complete") {
  Player anna;
  const TemporaryFolder phone, tablet;
  {
    const auto game = anna.Start(phone);
    REQUIRE(!Player::Question(*game));
    Buy(3);
  }
  {
    const auto game = anna.Start(phone);
    REQUIRE(!Player::Question(*game));
    Buy(2);
    // Something beyond the three values of Buy, to see that the rest of the saved game travels
    // too.
    The<GameData>().UnlockHotel(HotelId::Hotel_2);
    CHECK(Player::SendToBackground(*game));
  }
  {
    const auto game = anna.Start(tablet);
    Player::Choose(*game, cloud::Copy::Cloud);
    CHECK(Progress() == 5);
    CHECK(The<GameData>().IsHotelUnlocked(HotelId::Hotel_2));
    Buy(10);
  }
  {
    const auto game = anna.Start(phone);
    REQUIRE(!Player::Question(*game));  // the tablet has sent nothing yet
    Buy(1);
    CHECK(Player::SendToBackground(*game));
  }
  for (int i = 0; i < 2; ++i) {  // without an answer the tablet keeps its game, and asks again
    const auto game = anna.Start(tablet);
    Player::Choose(*game, cloud::Copy::None);
    CHECK(Progress() == 15);
    // As long as the question is open, nothing may be sent: the tablet's 15 would replace the 6
    // that the phone has uploaded.
    CHECK(!Player::SendToBackground(*game));
  }
  {
    const auto game = anna.Start(phone);
    CHECK(!Player::Question(*game));
    CHECK(Progress() == 6);
  }
  {
    const auto game = anna.Start(tablet);
    Player::Choose(*game, cloud::Copy::Local);
    CHECK(Progress() == 15);
    // The chosen copy is uploaded by itself, without the game going to the background. The phone
    // relies on this below when it is offered the 15.
    CHECK(Player::Wait(*game, [&] { return game->log.Count("Game save uploaded") == 1; }));
  }
  const auto game = anna.Start(phone);
  Player::Choose(*game, cloud::Copy::Cloud);
  CHECK(Progress() == 15);
}

TEST_CASE("purchases move to another device, settings and the money on the stacks stay where they are") {
  Player anna;
  const TemporaryFolder phone, tablet;
  float gems = 0;
  for (int i = 0; i < 2; ++i) {
    const auto game = anna.Start(phone);
    REQUIRE(!Player::Question(*game));
    Buy(3);
    // The first game is there to make the second one the session from which saves are uploaded.
    if (i == 0) continue;
    The<SoundService>().ChangeSoundAvailability(false);
    SetStoredMoney("Lobby.Reception", "Hotel_2", 700);
    // With the asker emptied, the purchase goes through without an answer from the test.
    game->kit.store.asker = {};
    The<Cashier>().Buy("quenvale_noads");
    game->Step(120);
    CHECK(game->log.Count("Trying to upload") == 1);  // a purchase with real money is uploaded at once
    CHECK(Player::Wait(*game, [&] { return game->log.Count("Game save uploaded") == 1; }));
    // Six purchases had left 994. What the product adds isn't written down here, so the balance is
    // remembered as it is and compared on the tablet.
    gems = The<Wallet>().GetValue(Currency::Gem);
    CHECK(gems > kGemsAtStart);
  }
  // The tablet already has a setting of its own, which must survive, and a key that is no setting,
  // which must go when the cloud's copy moves in.
  tablet.Write("preferences.json", R"({"IsMusicEnabled": 0, "LeftByAnotherGame": 1})");
  const auto game = anna.Start(tablet);
  Player::Choose(*game, cloud::Copy::Cloud);
  CHECK(The<Wallet>().GetValue(Currency::Gem) == gems);
  CHECK(game->kit.publisher.IsPremium());
  // The phone had switched its sound off and the tablet its music. Sound on and music off means
  // that neither setting has travelled.
  CHECK(The<SoundService>().IsSoundEnabled());
  CHECK(!The<SoundService>().IsMusicEnabled());
  CHECK(!game->app.preferences.Has("LeftByAnotherGame"));
  CHECK(GetStoredMoney("Lobby.Reception", "Hotel_2") == 0);
}

TEST_CASE("a game that was damaged doesn't take the place of its good copy unasked") {
  struct Case {
    std::string what, becomes;
    bool isOld;
    bool isOffline;  // at the first start after the damage
  };
  // The first two change the balance and leave the checksum as it was. The third has no checksum
  // left to disagree, so the hotel's level of 0 itself has to give the damage away.
  for (const Case& damage :
       {Case{R"("Gem": 994)", R"("Gem": 94)", false, true}, Case{R"("Gem": 994)", R"("Gem": 94)", false, false},
        Case{R"(\"UpgradeLevel\":2)", R"(\"UpgradeLevel\":0)", true, false}}) {
    CAPTURE(damage.what);
    Player anna;
    const TemporaryFolder phone;
    anna.Begin(phone);
    REQUIRE(!Player::Question(*anna.Start(phone)));  // the game here is the newer one
    Spoil(phone, damage.what, damage.becomes, damage.isOld);
    if (damage.isOffline) {
      // Without the server there is nobody to ask, so the game opens as it is. The question still
      // has to come at the next start, after the damaged game has been played and saved again.
      anna.isOnline = false;
      const auto game = anna.Start(phone);
      REQUIRE(!Player::Question(*game));
      anna.isOnline = true;
    }
    const auto game = anna.Start(phone);
    const cloud::CloudSavesPopup* question = Player::Question(*game);
    REQUIRE(question);
    if (!damage.isOffline) CHECK(Player::IsProposed(*question, "Cloud"));
    Player::Choose(*game, cloud::Copy::Cloud);
    CHECK(Progress() == 6);
    CHECK(The<HotelData>().upgradeLevel == 2);
  }
}

TEST_CASE("a copy that another device has uploaded meanwhile isn't overwritten: the next start asks the player") {
  for (const bool isDuringUpload : {false, true}) {
    CAPTURE(isDuringUpload);
    Player anna;
    const TemporaryFolder phone;
    anna.Begin(phone);
    {
      const auto game = anna.Start(phone);
      REQUIRE(!Player::Question(*game));
      // This "tablet" is just a second connection to the account. It signs in beforehand, so that
      // its write below can follow at once.
      kit::Backend tablet = anna.Account();
      const auto signIn = tablet.SignIn();
      REQUIRE(Player::Wait(*game, [&] { return signIn.IsDone(); }));
      Buy(1);
      if (isDuringUpload) {
        anna.server.Plan({"None", "Late"});  // its second read is answered late, so it writes long after the first
        // Remembers where the server's log ends now, so that requests from before the upload
        // aren't mistaken for those of the upload.
        const std::size_t log = anna.server.Log().size();
        game->app.SetPaused(true);
        REQUIRE(Player::Wait(*game, [&] { return anna.server.Log().find("save/list", log) != std::string::npos; }));
        std::this_thread::sleep_for(std::chrono::milliseconds(200));
      }
      kit::CloudChange change;
      // One value is replaced and the rest stays, so the copy is still whole at level 6, yet no
      // longer the one the phone knows.
      change.written = {{"comparison_datetime", cloud::ConvertToJsonString("17676324000166666", false)}};
      const auto task = tablet.Write(change);
      REQUIRE(Player::Wait(*game, [&] { return task.IsDone(); }));
      if (!isDuringUpload) game->app.SetPaused(true);
      CHECK(Player::Wait(*game, [&] { return game->log.Count("Failed to upload") == 1; }));
    }
    // The phone was at 7. Finding 6 shows that its upload gave way, whether the other write came
    // before it or in the middle of it.
    CHECK(anna.CloudProgress() == 6);
    const auto game = anna.Start(phone);
    CHECK(Player::Question(*game));
  }
}

TEST_CASE("after turns on two devices and a purchase on each, permanent purchases stay, whichever copy is chosen") {
  Player anna;
  const TemporaryFolder phone, tablet, other;
  anna.Begin(phone);
  for (int turn = 1; turn <= 2; ++turn) {
    const auto game = anna.Start(turn % 2 ? tablet : phone);
    Player::Choose(*game, cloud::Copy::Cloud);
    // Begin left 6 in the cloud. The tablet takes it and makes it 7, then the phone takes the 7
    // and makes it 8.
    CHECK(Progress() == 5 + turn);
    Buy(1);
    CHECK(Player::SendToBackground(*game));  // on a new device, too
  }
  anna.isOnline = false;
  const auto buy = [&anna](const TemporaryFolder& device, const char* product) {
    const auto game = anna.Start(device);
    REQUIRE(!Player::Question(*game));
    game->kit.store.asker = {};
    The<Cashier>().Buy(product);
    game->Step(120);
  };
  buy(phone, "quenvale_vip");
  // This comes before the tablet's purchase, so the tablet's store knows both products and the
  // phone's knows one.
  std::filesystem::copy(phone.path / "store.json", tablet.path);  // the store knows him on all devices
  buy(tablet, "quenvale_unicorn_skin");
  anna.isOnline = true;
  {
    const auto game = anna.Start(phone);
    CHECK(!Player::Question(*game));  // the last copy is from here
    CHECK(Player::SendToBackground(*game));
  }
  // A twin of the tablet, so that both answers can be tried from the same state.
  std::filesystem::copy(tablet.path, other.path);
  // The cloud's copy is chosen first. The other answer uploads the tablet's own game and would
  // replace the phone's copy, which has no skin in it.
  for (const auto& [device, copy] : {std::pair(&other, cloud::Copy::Cloud), std::pair(&tablet, cloud::Copy::Local)}) {
    const auto game = anna.Start(*device);
    Player::Choose(*game, copy);
    game->Step(120);
    CHECK(The<GameData>().IsPremiumEnabled());
    CHECK(IsSkinObtained(PlayerSkinType::PlayerSkinUnicorn));
    const std::string reports = device->Read("reports.jsonl");
    // The first and the last match are the same place, so there is at most one such report on each
    // device.
    CHECK(reports.find("\"purchase\"") == reports.rfind("\"purchase\""));  // restored purchases aren't reported again
  }
}

TEST_CASE("which of two games is newer doesn't depend on where their devices are") {
  Player anna;
  const TemporaryFolder phone, tablet;
  // The phone's copy is written at 21:14 by its own clock, the tablet's game begins at 13:21 by
  // its own. Compared as local times the phone would seem newer, though the tablet played seven
  // minutes later.
  anna.zone = engine::TimeSpan::FromHours(9);
  anna.Begin(phone);
  anna.zone = engine::TimeSpan::FromHours(1);
  anna.language = "de";
  // Offline, the tablet starts a game of its own without learning of the phone's copy, and the
  // conflict shows at the next start.
  anna.isOnline = false;
  {
    const auto game = anna.Start(tablet);
    REQUIRE(!Player::Question(*game));
    Buy(1);
  }
  anna.isOnline = true;
  const auto game = anna.Start(tablet);
  const cloud::CloudSavesPopup* popup = Player::Question(*game);
  REQUIRE(popup);
  CHECK(Player::IsProposed(*popup, "Device"));
  const auto text = [&](const char* name) {
    return popup->GetNode().Find(std::string("Card/Content/Copies/Cloud/") + name)->Need<engine::Text>().text;
  };
  CHECK(text("Date") == "05.01.2026");
  // Begin's second game starts 14 minutes after noon. Shown in the tablet's zone, one hour ahead,
  // that is 13:14, and not the 21:14 of the phone that wrote it.
  CHECK(text("Time") == "13:14");
}

TEST_CASE("a player cut off during an upload isn't asked which copy to keep, unless his game is damaged afterwards") {
  Player anna;
  const TemporaryFolder phone, cutOff;
  anna.Begin(phone);
  {
    const auto game = anna.Start(phone);
    REQUIRE(!Player::Question(*game));
    Buy(1);
    game->app.SetPaused(true);
    // The folder is copied while the upload is under way. It holds the game that was sent, but no
    // word of whether it arrived.
    std::filesystem::copy(phone.path, cutOff.path, std::filesystem::copy_options::recursive);
    REQUIRE(Player::Wait(*game, [&] { return game->log.Count("Game save uploaded") == 1; }));
  }
  {
    const auto game = anna.Start(cutOff);
    // The cloud is at 7 from the very game that lies in this folder, so there is nothing to choose
    // between.
    CHECK(!Player::Question(*game));
    CHECK(Progress() == 7);
  }
  Spoil(cutOff, R"(\"UpgradeLevel\":2)", R"(\"UpgradeLevel\":0)", true);
  const auto game = anna.Start(cutOff);
  const cloud::CloudSavesPopup* question = Player::Question(*game);
  REQUIRE(question);
  CHECK(Player::IsProposed(*question, "Cloud"));
}

TEST_CASE("a player who refused a more advanced copy isn't asked again, even when the upload of his own failed") {
  Player anna;
  // One repeat after a short pause lets an upload fail quickly.
  anna.pace = {.firstPause = 0.01, .repeats = 1};
  const TemporaryFolder phone, tablet;
  anna.Begin(phone);
  {
    const auto game = anna.Start(tablet);
    Player::Choose(*game, cloud::Copy::Local);
    anna.server.Plan(std::vector<std::string>(100, "Refused"));
    Buy(1);
    // Buy has just set this to 2. Taking it back makes the tablet's game less advanced than the
    // one in the cloud, which is the state in which the question must not come again.
    The<HotelData>().upgradeLevel = 1;
    CHECK(!Player::SendToBackground(*game));
  }
  anna.server.Plan({});
  CHECK(anna.CloudProgress() == 6);
  {
    const auto game = anna.Start(tablet);
    REQUIRE(!Player::Question(*game));
    Buy(1);
    CHECK(Player::SendToBackground(*game));
  }
  // One purchase before the failed upload and one after it: the refused copy at 6 is now replaced.
  CHECK(anna.CloudProgress() == 2);
}

TEST_CASE("with two devices and a server that fails at random, no copy is lost unless the player chose the other") {
  Player anna;
  anna.pace = {.timeout = 1, .firstPause = 0.01, .repeats = 2};
  struct Device {
    TemporaryFolder folder;
    int progress = 0;
    bool knowsCloud = true;  // its game is in the cloud, or the player has chosen a copy here
  };
  Device devices[2];
  // The fixed seed makes the choices below the same in every run.
  engine::Random random(5);
  int inCloud = 0, uploads = 0, questions = 0;
  for (int visit = 0; visit < 10; ++visit) {
    CAPTURE(visit);
    Device& device = devices[random.Range(0, 2)];
    std::vector<std::string> troubles;
    // Repeated names are weights: of seven draws, two are "Refused", two "Cut", two "Lost" and one
    // "Late". About a quarter of the next hundred requests meet one of them.
    const char* const kinds[] = {"Refused", "Cut", "Lost", "Refused", "Cut", "Lost", "Late"};
    for (int i = 0; i < 100; ++i) troubles.emplace_back(random.Chance(0.25f) ? kinds[random.Range(0, 7)] : "None");
    anna.server.Plan(troubles);
    {
      const auto game = anna.Start(device.folder);
      if (Player::Question(*game)) {
        ++questions;
        const auto copy = static_cast<cloud::Copy>(random.Range(0, 3));
        Player::Choose(*game, copy);
        if (copy == cloud::Copy::Cloud) device.progress = inCloud;
        if (copy != cloud::Copy::None) device.knowsCloud = true;
      }
      // The three values agree once Buy has written them, so a device without a purchase is left
      // out.
      if (device.progress > 0) CHECK(Progress() == device.progress);
      for (int i = random.Range(0, 4); i > 0; --i) {
        Buy(random.Range(1, 9));
        uploads += Player::SendToBackground(*game);
        game->Skip(engine::TimeSpan::FromMinutes(4));
        game->Step();
      }
      device.progress = The<HotelData>().conciergeLevel;
    }
    anna.server.Plan({});
    const int now = anna.CloudProgress();
    // Copies are told apart by their progress. If it has changed, this visit's device wrote it,
    // and it may do so only if it knew the copy that it replaced.
    if (now == inCloud) continue;
    CHECK(device.knowsCloud);
    // From now on the other device is behind. If it uploaded without asking, the check above would
    // fail at its next visit.
    for (Device& each : devices) each.knowsCloud = &each == &device;
    inCloud = now;
  }
  // Makes sure that the random run really contained uploads and questions, since without them the
  // checks above would prove little.
  CHECK(uploads > 2);
  CHECK(questions > 1);
}

TEST_CASE("an unreadable copy in the cloud isn't touched, and no log or report names the account") {
  Player anna;
  const TemporaryFolder phone, tablet;
  anna.Begin(phone);
  // The outer object can be read, but the saved game inside it is a lone brace.
  const std::string damage = R"({"isNeedDelete":0,"Type":"System.String","Value":"{"})";
  {
    const auto game = anna.Start(tablet);  // asks, since another device has written
    REQUIRE(Player::Question(*game));
    kit::Backend backend = anna.Account();
    kit::CloudChange change;
    change.written = {{"savedGame", damage}};
    const auto task = backend.Write(change);
    REQUIRE(Player::Wait(*game, [&] { return task.IsDone(); }));
  }
  {
    const auto game = anna.Start(tablet);
    CHECK(!Player::Question(*game));
    // The byte 0xFF can't occur in UTF-8, and a report must cope with such a text instead of
    // throwing.
    CHECK_NOTHROW(cloud::Report("cloud_save", "error", "\xFF"));  // whatever the server has answered
    Buy(1);
    CHECK(!Player::SendToBackground(*game));
    kit::Backend backend = anna.Account();
    const auto task = backend.Read({"savedGame"});
    REQUIRE(Player::Wait(*game, [&] { return task.IsDone(); }));
    CHECK(task.operator co_await().await_resume().at(0).value == damage);
    for (const auto& line : game->log.Lines()) {
      CHECK(line.text.find("anna") == std::string::npos);
      CHECK(line.text.find(BackendProcess::kKey) == std::string::npos);
    }
  }
  const std::string reports = tablet.Read("reports.jsonl"), player = kit::ShortHash("anna");
  // These lines have to be there, with the account told by its hash. They show that the reports
  // were written, so that a missing name below means something.
  for (const std::string& line :
       {"backend_token\",\"texts\":[\"{\\\"Type\\\":\\\"info\\\",\\\"Message\\\":\\\"" + player,
        "New session: player " + player, std::string("Check cloud save.Mode = 'login'")}) {
    CHECK_MESSAGE(reports.find(line) != std::string::npos, line);
  }
  for (const std::string& told : {reports, anna.server.Log()}) {
    CHECK(!told.empty());
    CHECK(told.find("anna") == std::string::npos);
    CHECK(told.find(BackendProcess::kKey) == std::string::npos);
  }
}

TEST_CASE("a copy that was cleared for a test comes back with the next start, and not before") {
  Player anna;
  const TemporaryFolder phone;
  for (int i = 0; i < 2; ++i) {
    const auto game = anna.Start(phone);
    REQUIRE(!Player::Question(*game));
    Buy(3);
    if (i == 0) continue;
    CHECK(Player::SendToBackground(*game));
    FindDeveloperOption("ClearCloudSave").Press(0);
    CHECK(Player::Wait(*game, [&] { return game->log.Count("Deleted objects.") == 1; }));
    // For the rest of this game uploads are held back, otherwise the next trip to the background
    // would undo the clearing.
    CHECK(!Player::SendToBackground(*game));
  }
  CHECK(anna.CloudProgress() == 0);
  {
    const auto game = anna.Start(phone);
    // The cloud is empty, so there is no second copy to ask about, and the phone's 6 goes up
    // again.
    REQUIRE(!Player::Question(*game));
    CHECK(Player::SendToBackground(*game));
  }
  CHECK(anna.CloudProgress() == 6);
}
