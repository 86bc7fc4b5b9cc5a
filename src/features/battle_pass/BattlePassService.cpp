/*
 * Keeps the state of each battle pass reward and track, and pays rewards out. The constructor
 * loads the configuration, restores the save and merges the two; after that, a reward goes from
 * Locked to Pending when the hotel's level reaches it, and to Claimed when the player takes it.
 * Whether a track is bought is kept apart from these states, and a reward can be taken only when
 * it is Pending and its track is unlocked. Changes are announced through the two events, which are
 * raised after the new state is set.
 */
#include "features/battle_pass/BattlePassService.h"

#include <algorithm>

#include "core/CloudPlayerPrefs.h"
#include "core/Collections.h"
#include "core/SavedRecord.h"
#include "core/ServiceLocator.h"
#include "economy/balance/DefaultDocuments.h"
#include "economy/balance/RemoteRows.h"
#include "economy/balance/TessomGameConfig.h"
#include "economy/progress/GameData.h"
#include "engine/App.h"
#include "engine/assets/Assets.h"
#include "hotel/HotelsController.h"
#include "hotel/Unlocked.h"
#include "hotel/player/CharacterEvents.h"
#include "hotel/player/PlayerService.h"
#include "hotel/player/PlayerSkinController.h"
#include "hotel/upgrades/UpgradeHotelEvent.h"
#include "ui/Feedback.h"

namespace game::battle_pass {

struct BattlePassService::SaveData {
  std::vector<std::string> rewards;  // "hotel/track/slot/state", all as numbers
  std::vector<HotelTrack> tracks;
  bool isFeatureUnlocked = false;

  static void Describe(engine::Fields<SaveData>& fields) {
    // These names are the keys in players' saves, so changing one loses what was stored under it.
    fields.Add<&SaveData::rewards>("RewardsItems").Add<&SaveData::tracks>("HotelTracks");
    fields.Add<&SaveData::isFeatureUnlocked>("FeatureUnlocked");
  }
};

namespace {

constexpr const char* kSaveKey = "BattlePassSave";

// Null as long as no PlayerService is registered; RestoreSkin then does nothing.
PlayerSkinController* Skins() {
  auto* player = ServiceLocator<PlayerService>::Get();
  return player ? &player->SkinController() : nullptr;
}

/// Gives back a skin that the player has bought or claimed here, but that is missing from his save.
void RestoreSkin(PlayerSkinType skin) {
  PlayerSkinController* skins = Skins();
  if (skins && skin != PlayerSkinType::None && !skins->HaveSkin(skin)) skins->QueueForRestore(skin);
}

/// "Hotel_1_Pro_6"
std::string NameOf(const StageReward& reward, int stage) {
  return fmt::format("{}_{}_{}", engine::ToName(reward.hotel), engine::ToName(reward.track), stage);
}

/// Only the rewards of the open hotel are on show.
bool IsShown(const RewardItem& reward) {
  // A saved reward that is no longer configured has empty rewards, and this keeps it out of sight.
  return !reward.rewards.IsEmpty() && reward.hotel == The<GameData>().CurrentHotelId();
}

// The order of the cells has to match the one in Save. The rewards stay empty here until
// AddRewards fills them in from the configuration.
RewardItem ReadSavedReward(const std::string& text) {
  const Cells cells = Cells::Split(text, '/');
  RewardItem reward;
  reward.hotel = static_cast<HotelId>(cells.Whole(0));
  reward.track = static_cast<Track>(cells.Whole(1));
  reward.slot = cells.Whole(2);
  reward.state = static_cast<RewardState>(cells.Whole(3));
  return reward;
}

}  // namespace

void HotelTrack::Describe(engine::Fields<HotelTrack>& fields) {
  fields.Add<&HotelTrack::hotel>("HotelId").Add<&HotelTrack::track>("Track").Add<&HotelTrack::isUnlocked>("Unlocked");
}

BattlePassService::BattlePassService() {
  engine::App::Get().assets.Read("BattlePassConfig", _config);
  const std::string& builtIn = DefaultDocument("battlePassBalance");
  _config.LoadStages(builtIn);
  // Loaded over the built-in stages, which therefore stay in force if the remote document yields
  // none.
  if (Remote().battlePassBalance != builtIn) _config.LoadStages(Remote().battlePassBalance);

  // The save comes first, because the next two steps add only the tracks and rewards that it
  // doesn't hold.
  Restore();
  AddTracks();
  AddRewards();
  The<HotelsController>().OnHotelLoaded.Add(this, &BattlePassService::HotelsController_OnHotelLoaded);
  // Runs on by itself, since its condition may be met long after the constructor has returned.
  Unlock().Detach();
  Save();
}

// --- What is known at the start ---

void BattlePassService::Restore() {
  SaveData saved;
  const std::string text = CloudPlayerPrefs::GetString(kSaveKey);
  ReadSavedRecord(kSaveKey, text, saved);
  std::vector<std::string> problems;
  for (const std::string& reward : saved.rewards) {
    // Caught for each reward, so that one broken entry doesn't cost the player the others.
    try {
      _rewards.push_back(ReadSavedReward(reward));
    } catch (const std::exception& error) {
      problems.push_back(fmt::format("the reward \"{}\": {}", reward, error.what()));
    }
  }
  // The constructor ends with a Save that writes over this key, so the original text has to be put
  // aside before that.
  if (!problems.empty()) KeepUnreadable(kSaveKey, text, problems);
  _tracks = saved.tracks;
  _isFeatureUnlocked = saved.isFeatureUnlocked;
}

void BattlePassService::AddTracks() {
  for (const auto& pass : _config.hotels) {
    for (const Track track : kTracks) {
      // A track found in the save keeps its state; of the new ones, only the free track starts out
      // unlocked.
      if (!FindTrack(pass.hotel, track)) _tracks.push_back({pass.hotel, track, track == Track::Free});
    }
  }
  for (const HotelTrack& track : _tracks) {
    if (track.isUnlocked) RestoreSkin(BattlePassConfig::SkinOf(track.hotel, track.track));
  }
}

/// A reward that is no longer configured stays in the save, but pays nothing.
void BattlePassService::AddRewards() {
  for (const StageReward& reward : _config.rewards) {
    const auto held = std::ranges::find_if(_rewards, [&](const RewardItem& item) { return item.IsSamePlace(reward); });
    // The list grows only here and in Restore, both called from the constructor. Adding rewards
    // later could move the items and break the pointers that RewardsOf has given out.
    RewardItem& item = held == _rewards.end() ? _rewards.emplace_back() : *held;
    // Assigns only the StageReward part, so the configured rewards are renewed while the saved
    // state stays.
    static_cast<StageReward&>(item) = reward;
    if (item.state == RewardState::Claimed) RestoreSkin(SkinIn(item.rewards));
  }
}

engine::Task<> BattlePassService::Unlock() {
  if (Remote().battlePassOn == 0 || !_config.unlockCondition) co_return;
  co_await Unlocked(*this, _config.unlockCondition);
  // Has to be set before the update, which returns at once while the feature is locked.
  _isFeatureUnlocked = true;
  UpdateRewardsStatus();
  Save();
}

void BattlePassService::Save() const {
  SaveData saved{.tracks = _tracks, .isFeatureUnlocked = _isFeatureUnlocked};
  for (const RewardItem& reward : _rewards) {
    saved.rewards.push_back(fmt::format("{}/{}/{}/{}", static_cast<int>(reward.hotel), static_cast<int>(reward.track),
                                        reward.slot, static_cast<int>(reward.state)));
  }
  CloudPlayerPrefs::SetString(kSaveKey, engine::ToJson(saved));
}

// --- Questions ---

HotelTrack* BattlePassService::FindTrack(HotelId hotel, Track track) {
  const auto found =
      std::ranges::find_if(_tracks, [&](const HotelTrack& held) { return held.hotel == hotel && held.track == track; });
  // The pointer holds only until `_tracks` grows.
  return found == _tracks.end() ? nullptr : &*found;
}

bool BattlePassService::IsTrackUnlocked(HotelId hotel, Track track) const {
  return std::ranges::any_of(
      _tracks, [&](const HotelTrack& held) { return held.hotel == hotel && held.track == track && held.isUnlocked; });
}

std::vector<RewardItem*> BattlePassService::RewardsOf(Track track) {
  std::vector<RewardItem*> found;
  for (RewardItem& reward : _rewards) {
    if (IsShown(reward) && reward.track == track) found.push_back(&reward);
  }
  // Saved rewards stand before newly configured ones in the list, so its own order needn't be that
  // of the stages.
  std::ranges::sort(found, {}, &RewardItem::slot);
  return found;
}

bool BattlePassService::IsReady(const RewardItem& reward) const {
  // Buying a track changes no reward's state: those already Pending on it become ready the moment
  // the track is unlocked.
  return reward.state == RewardState::Pending && IsTrackUnlocked(reward.hotel, reward.track);
}

bool BattlePassService::HasReady() const {
  return std::ranges::any_of(_rewards, [this](const RewardItem& reward) { return IsShown(reward) && IsReady(reward); });
}

bool BattlePassService::CanOpen() const {
  // Locked rewards and those on unbought tracks count as well, so the pass can be opened with
  // nothing to take.
  return _isFeatureUnlocked && std::ranges::any_of(_rewards, [](const RewardItem& reward) {
           return IsShown(reward) && reward.state != RewardState::Claimed;
         });
}

bool BattlePassService::WasUsed() const { return Contains(_rewards, RewardState::Claimed, &RewardItem::state); }

// --- What happens ---

/// Each hotel has an event bus of its own.
void BattlePassService::HotelsController_OnHotelLoaded(GameSession&) {
  // The subscription is made again for each loaded hotel, as the former one belongs to another
  // bus.
  The<GameEventSystem>().Listener.Add({*this, [this](const IEvent& evt) {
                                         if (evt.As<UpgradeHotelEvent>()) UpdateRewardsStatus();
                                       }});
  // Catches up with levels the hotel already has, for which no upgrade event will come.
  UpdateRewardsStatus();
}

/// Stage 1 is open from the beginning, and each level of the hotel opens the next one.
void BattlePassService::UpdateRewardsStatus() {
  if (!_isFeatureUnlocked) return;
  const HotelId hotel = The<GameData>().CurrentHotelId();
  const int level = The<GameData>().GetHotelLevel(hotel, true);
  for (RewardItem& reward : _rewards) {
    // Slots count from 0: at level 3, slots 0 to 3 are open, which are stages 1 to 4. Pending and
    // Claimed rewards are passed over, so each is announced as reached only once.
    if (reward.hotel != hotel || reward.state != RewardState::Locked || level < reward.slot) continue;
    reward.state = RewardState::Pending;
    OnRewardStatusUpdate.Raise(reward);
    if (!IsTrackUnlocked(hotel, reward.track)) TellOfSkin(reward);
  }
}

/// Reports a skin that the player has reached, but can't take before he buys its track.
void BattlePassService::TellOfSkin(const RewardItem& reward) const {
  const auto* skin = The<SkinsConfig>().GetSkinData(SkinIn(reward.rewards));
  auto* events = ServiceLocator<GameEventSystem>::Get();
  if (skin && events) events->Emit(SkinUnlockPendingEvent{{*skin, "battlepass_" + NameOf(reward, reward.slot)}});
}

Rewards BattlePassService::ContentsOf(const RewardItem& reward) const {
  // A claimed reward takes the empty branch on purpose and so falls through to the configured
  // rewards below. The same happens if WithoutOwned leaves nothing.
  const Rewards contents = reward.state == RewardState::Claimed ? Rewards() : WithoutOwned(reward.rewards);
  return contents.IsEmpty() ? reward.rewards : contents;
}

void BattlePassService::Claim(RewardItem& reward, engine::Node* from) {
  if (!IsReady(reward)) return;
  // Has to be read before the state changes, because ContentsOf returns the plain configured
  // rewards for a claimed one, even a skin that the player already owns.
  const Rewards contents = ContentsOf(reward);
  reward.state = RewardState::Claimed;
  // The claim is on record before anything is handed out, and a second call is stopped by IsReady.
  Save();
  const bool isSkin = SkinIn(contents) != PlayerSkinType::None;
  // For slot 5 of the Pro track in Hotel_1, a skin is reported as "Hotel_1_Pro_5" and anything
  // else as "battlepass_Hotel_1_Pro_6".
  Hand(contents, {.place = isSkin ? NameOf(reward, reward.slot) : "battlepass_" + NameOf(reward, reward.slot + 1),
                  .from = engine::Ref<engine::Node>(from)})
      .Detach();
  if (!isSkin) PlaySound(SoundType::completion_cleaning);
  OnRewardStatusUpdate.Raise(reward);
}

void BattlePassService::UnlockTrack(HotelId hotel, Track track) {
  HotelTrack* held = FindTrack(hotel, track);
  // A new entry starts locked, so the exchange below treats it as just opened and plays the sound.
  if (!held) held = &_tracks.emplace_back(HotelTrack{hotel, track});
  if (!std::exchange(held->isUnlocked, true)) PlaySound(SoundType::perk_get);  // a restored track may be open already
  Save();
  // Raised even if the track was open before, so listeners must cope with a repeat.
  OnHotelTrackStatusUpdate.Raise(*held);
}

}  // namespace game::battle_pass
