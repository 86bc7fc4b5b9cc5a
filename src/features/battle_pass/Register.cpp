/*
 * Makes the pass known to the rest of the game: its config, components, popups, rewards, service
 * and lesson. It also defines the goods type "BattlePass", whose text names a hotel and a track.
 * ReadTrack takes that text apart for each step of a purchase: granting and restoring unlock the
 * track, and claiming opens the pass with the new track's locks fading.
 */
#include "core/EnumText.h"
#include "economy/progress/GameData.h"
#include "economy/store/Goods.h"
#include "engine/data/ConfigTypes.h"
#include "features/battle_pass/PassButton.h"
#include "features/battle_pass/PassLesson.h"
#include "features/battle_pass/PassPopup.h"
#include "features/battle_pass/TrackOffer.h"
#include "hotel/Feature.h"

namespace game::battle_pass {

namespace {

/// "Hotel_1/Pro"; throws for anything else.
std::pair<HotelId, Track> ReadTrack(const std::string& what) {
  const auto mark = what.find('/');
  if (mark == std::string::npos) throw std::runtime_error(what + " is no track of a battle pass");
  // For "Hotel_1/Pro" the slash is at index 7, so the parts are "Hotel_1" and "Pro". NeedEnum has
  // to recognise both.
  return {NeedEnum<HotelId>(what.substr(0, mark)), NeedEnum<Track>(what.substr(mark + 1))};
}

void Unlock(const std::string& what) {
  const auto [hotel, track] = ReadTrack(what);
  The<BattlePassService>().UnlockTrack(hotel, track);
}

/// How a bought track is shown among the rewards of its purchase.
RewardKind OpenTrack() {
  const auto text = [](float) { return LocalizedText::GetLocalizedText("ui_reward_window_ticket"_text); };
  return {.picture = [](auto) { return engine::SpriteRef("Icons/BattlePass"); },
          .amount = text,
          .description = text,
          .order = 7};
}

/// Only the open hotel's pass can be shown. A pass popup that waits to reopen is dropped first, as it doesn't know what
/// was bought.
void ShowBought(const std::string& what) {
  const auto [hotel, track] = ReadTrack(what);
  // A track of another hotel has nothing to show here, so the popups stay as they are.
  if (hotel != The<GameData>().CurrentHotelId()) return;
  The<UIController>().PopupManager().RemovePopupFromStack(PopupType::BattlePassPopup);
  Ask(ShowPass{track}, Opening::Once);
}

/// For developers: offers the tracks of the last hotel, one after the other.
engine::Task<> ShowLastTracks() {
  // The second offer waits until the first one has been answered.
  co_await Ask(TrackOffer<Track::Pro>{HotelId::Hotel_11});
  co_await Ask(TrackOffer<Track::Elite>{HotelId::Hotel_11});
}

}  // namespace

void Register(Feature& feature) {
  engine::RegisterConfig<BattlePassConfig>("BattlePassConfig");
  engine::RegisterComponent<PassButton>("PassButton");
  engine::RegisterComponent<PassCell>("PassCell");
  engine::RegisterComponent<PassStage>("PassStage");
  engine::RegisterComponent<TrackHeader>("TrackHeader");
  engine::RegisterComponent<TrackPage>("TrackPage");
  RegisterPopup<PassPopup>("PassPopup", "Popups/Pass", PopupType::BattlePassPopup);
  RegisterPopup<TrackPopup<Track::Pro>>("ProTrackPopup", "Popups/ProTrack", PopupType::BattlePassPurchaseProPopup);
  RegisterPopup<TrackPopup<Track::Elite>>("EliteTrackPopup", "Popups/EliteTrack",
                                          PopupType::BattlePassPurchaseElitePopup);
  // Each track is registered as a reward under its own name, because the goods below list their
  // content by that name: "Hotel_1/Pro" is shown as one "Pro". Without this entry, the reward
  // would have no picture or text.
  for (const Track track : kTracks) RegisterReward(engine::ToName(track), OpenTrack());
  RegisterGoods("BattlePass", {.show = [](const std::string& what) -> Rewards {
                                 return {{std::string(engine::ToName(ReadTrack(what).second)), 1}};
                               },
                               .grant = [](const std::string& what, const std::string&) { Unlock(what); },
                               .restore = Unlock,
                               .claimed = [](const std::string& what) { ShowBought(what); }});
  feature.Service<BattlePassService>();
  RegisterLesson<PassLesson>(TutorialStateNew::BattlePassUse);
  // The command can't wait for the coroutine, so it is detached and runs on by itself.
  feature.ForDevelopersInHotel({{"StartBattlePass", [] { ShowLastTracks().Detach(); }}});
}

}  // namespace game::battle_pass
