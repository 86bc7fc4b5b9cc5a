/*
 * Decides which skins the player owns, sees and wears. Owned skins live in the saved list
 * kObtainedSkins; nearly every change to it ends in Changed, which recounts and notifies
 * listeners. Opening a hotel unlocks what is due, and hotel upgrades unlock progress skins as they
 * happen. Wearing a skin changes both the character's model and the stat boosts, and the choice is
 * kept in the saved game.
 */
#include "hotel/player/PlayerSkinController.h"

#include <algorithm>

#include "core/Collections.h"
#include "core/GameEventSystem.h"
#include "core/ServerTimeService.h"
#include "core/ServiceLocator.h"
#include "economy/ReactiveData.h"
#include "economy/progress/GameData.h"
#include "economy/progress/ObtainedSkins.h"
#include "engine/base/Log.h"
#include "hotel/GameSession.h"
#include "hotel/player/CharacterEvents.h"
#include "hotel/player/CharacterNotices.h"
#include "hotel/player/PlayerCharacter.h"
#include "hotel/player/PlayerStatsController.h"
#include "hotel/upgrades/UpgradeHotelEvent.h"

namespace game {

namespace {

/// The reports need an open hotel; the skin itself is saved already.
engine::Task<> Report(PlayerSkinController&, PlayerSkinType type, std::string context) {
  // Waits as long as it takes. The context is therefore taken by value, as the caller's string may
  // be gone by then.
  co_await engine::Until([] { return ServiceLocator<GameSession>::Get() && The<GameSession>().IsInitialized(); });
  const CharacterSkinData* data = The<SkinsConfig>().GetSkinData(type);
  if (data) The<GameEventSystem>().Emit(SkinUnlockedEvent{{*data, context}});
}

}  // namespace

PlayerSkinController::PlayerSkinController(PlayerStatsController& stats) : _stats(stats) {
  const auto& shared = ServiceLocator<ReactiveData>::Shared();
  if (shared) {
    _subscriptions.Add(shared->ModularEventInProcess.Subscribe({this, &PlayerSkinController::FollowEvent}));
  }
  // Fills the counters from the saved list, so they are right even before a hotel is open.
  Changed();
}

// --- In the hotel ---

void PlayerSkinController::SetSession(GameSession* session) {
  if (!session) return;
  The<GameEventSystem>().Listener.Add({*this, [this](const IEvent& evt) { CheckProgress(evt); }});
  for (const CharacterSkinData& skin : The<SkinsConfig>().skins) {
    // Skins already owned are tried again each time, which is harmless: UnlockSkin returns early
    // when AddObtainedSkin adds nothing.
    if (skin.IsAvailable() && ShouldBeUnlocked(skin)) UnlockSkin(skin.skinType, "initialization_checkup");
  }
}

void PlayerSkinController::InitPlayerSkin(PlayerCharacter& player) {
  _player = player;
  const CharacterSkinData* worn = FindAvailable(ActiveSkin());
  // If the saved skin is no longer listed, nothing is put on and no boosts are added.
  if (worn) Dress(*worn);
}

void PlayerSkinController::CheckProgress(const IEvent& evt) {
  if (!evt.As<UpgradeHotelEvent>()) return;
  for (const CharacterSkinData& skin : The<SkinsConfig>().skins) {
    // Upgrades can only fulfil the Progress condition, so the other types wait for the check in
    // SetSession.
    if (!skin.IsAvailable() || skin.unlockType != SkinUnlockType::Progress || !ShouldBeUnlocked(skin)) continue;
    // The context names the hotel and the level the skin asks for, such as the hotel's name
    // followed by "_5".
    UnlockSkin(skin.skinType, fmt::format("{}_{}", engine::ToName(skin.hotel), skin.level));
  }
}

bool PlayerSkinController::ShouldBeUnlocked(const CharacterSkinData& skin) const {
  const GameData& data = The<GameData>();
  switch (skin.unlockType) {
    case SkinUnlockType::Free: return true;
    case SkinUnlockType::IAP:
    // Skins that are bought or given as rewards can't be worked out from progress; they are due
    // only if QueueForRestore has noted them.
    case SkinUnlockType::Reward: return _owed.contains(skin.skinType);
    case SkinUnlockType::Progress:
      // The stored level is one behind the level in the skin's data: a stored 4 counts as 5 and is
      // enough for a skin that asks for 5.
      return data.IsHotelUnlocked(skin.hotel) && data.GetHotelLevel(skin.hotel, true) + 1 >= skin.level;
    case SkinUnlockType::VIP: return data.IsPremiumEnabled();
    default: return false;
  }
}

// --- Owned ---

bool PlayerSkinController::HaveSkin(PlayerSkinType type) const { return IsSkinObtained(type); }

void PlayerSkinController::UnlockSkin(PlayerSkinType type, std::string context, bool notify) {
  // Without `notify` the skin is saved as already viewed, so it doesn't add to the unviewed count.
  if (type == PlayerSkinType::None || !AddObtainedSkin({type, !notify})) return;
  engine::LogInfo("Skin unlocked: {}", engine::ToName(type));
  Changed();
  Report(*this, type, std::move(context)).Detach();
}

void PlayerSkinController::UnlockSkin(SkinsBundleType bundle, const std::string& context, bool notify) {
  const SkinBundleData* data = The<SkinsConfig>().GetSkinBundle(bundle);
  if (!data) return engine::LogError("There is no bundle of skins called {}", engine::ToName(bundle));
  for (const PlayerSkinType skin : data->skins) UnlockSkin(skin, context, notify);
}

void PlayerSkinController::QueueForRestore(PlayerSkinType type) {
  // Only notes the debt. The skin is listed from now on, but it is added to the owned ones when
  // SetSession next runs with a session.
  if (type != PlayerSkinType::None) _owed.insert(type);
}

void PlayerSkinController::RemoveSkin(PlayerSkinType type) {
  const CharacterSkinData* data = FindAvailable(type);
  // A skin that is still due stays, since the next check in SetSession would unlock it again
  // anyway.
  if (!HaveSkin(type) || (data && ShouldBeUnlocked(*data))) return;
  engine::LogInfo("Removing skin from inventory: {}", engine::ToName(type));
  // Get yields a copy here, so the change takes effect only with Set. SetSkinViewed works in the
  // same way.
  auto skins = kObtainedSkins.Get();
  std::erase_if(skins, [type](const SavedSkinData& skin) { return skin.skinType == type; });
  kObtainedSkins.Set(skins);
  Changed();
}

bool PlayerSkinController::IsSkinViewed(PlayerSkinType type) const {
  const CharacterSkinData* data = The<SkinsConfig>().GetSkinData(type);
  // Free skins never count as news, whatever the saved list says.
  if (data && data->unlockType == SkinUnlockType::Free) return true;
  const auto skins = kObtainedSkins.Get();
  const SavedSkinData* skin = FindRow<&SavedSkinData::skinType>(skins, type);
  return skin && skin->viewed;
}

void PlayerSkinController::SetSkinViewed(PlayerSkinType type) {
  auto skins = kObtainedSkins.Get();
  SavedSkinData* skin = FindRow<&SavedSkinData::skinType>(skins, type);
  if (!skin || skin->viewed) return;
  skin->viewed = true;
  kObtainedSkins.Set(skins);
  Changed();
}

void PlayerSkinController::Changed() {
  _obtained = static_cast<int>(kObtainedSkins.Get().size());
  // Counts only listed skins, while `_obtained` counts every saved one, so the two may cover
  // different sets.
  _unviewed = static_cast<int>(std::ranges::count_if(GetAvailableSkins(), [this](const CharacterSkinData* skin) {
    return HaveSkin(skin->skinType) && !IsSkinViewed(skin->skinType);
  }));
  OnSkinsChanged.Raise();
}

// --- Listed ---

bool PlayerSkinController::IsListed(const CharacterSkinData& skin) const {
  if (!skin.IsAvailable()) return false;
  // Comes before the event and offer checks, so an owned or owed skin stays listed after its event
  // or offer has ended.
  if (HaveSkin(skin.skinType) || _owed.contains(skin.skinType)) return true;
  const auto* shared = ServiceLocator<ReactiveData>::Get();
  const bool isEventOn = shared && shared->ModularEventInProcess.Value() &&
                         shared->ProcessedModularEventType.Value() == skin.targetEventType;
  if (skin.targetEventType != ModularEventType::None && !isEventOn) return false;
  // A skin linked to an offer is hidden unless the callback `isOnOffer` is set and confirms it.
  return !skin.linkedToMultiOffer || (isOnOffer && isOnOffer(skin.skinType));
}

std::vector<const CharacterSkinData*> PlayerSkinController::GetAvailableSkins() const {
  std::vector<const CharacterSkinData*> listed;
  for (const CharacterSkinData& skin : The<SkinsConfig>().skins) {
    if (IsListed(skin)) listed.push_back(&skin);
  }
  // The address breaks ties between equal sorting numbers, which keeps the order stable from call
  // to call.
  std::ranges::sort(listed, {}, [](const CharacterSkinData* skin) { return std::pair(skin->sortingNumber, skin); });
  return listed;
}

const CharacterSkinData* PlayerSkinController::FindAvailable(PlayerSkinType type) const {
  const CharacterSkinData* data = The<SkinsConfig>().GetSkinData(type);
  return data && IsListed(*data) ? data : nullptr;
}

/// While a live event brings skins of its own, the character's button shows a dot until the player has seen them.
void PlayerSkinController::FollowEvent(bool isInProcess) {
  const ReactiveData& shared = The<ReactiveData>();
  if (isInProcess) {
    const bool bringsSkins = std::ranges::any_of(The<SkinsConfig>().skins, [&](const CharacterSkinData& skin) {
      return skin.IsAvailable() && skin.targetEventType == shared.ProcessedModularEventType.Value();
    });
    // The dot is brought back only at the first notice of an event. The started mark then stays
    // set, so a restart of the game during the same event doesn't undo that the player has looked.
    if (bringsSkins && !notices::kWasEventStarted.Get()) notices::kWasEventSeen.Set(0);
    notices::kWasEventStarted.Set(1);
  } else if (shared.EventStartDateTime.Value() > engine::Date() && shared.EventEndDateTime.Value() < ServerNow()) {
    notices::kWasEventStarted.Set(0);
    notices::kWasEventSeen.Set(1);
  }
  Changed();
}

// --- Worn ---

PlayerSkinType PlayerSkinController::ActiveSkin() const { return The<GameData>().savedGameData->playerSkin; }

bool PlayerSkinController::ApplySkin(PlayerSkinType type) {
  const CharacterSkinData* skin = FindAvailable(type);
  if (!skin) return false;
  // Nothing is saved before the skin has passed the check above, so a refused one leaves both the
  // look and the saved choice as they were.
  Dress(*skin);
  The<GameData>().savedGameData->playerSkin = type;
  The<GameData>().Dirty();
  OnSkinsChanged.Raise();
  return true;
}

void PlayerSkinController::Dress(const CharacterSkinData& skin) {
  if (_player) _player->WearSkin(skin.model);
  // All boosts from skins share one Id. Removing by it first clears those of the previous skin, so
  // boosts don't pile up; in the other order the new ones would go too. Without a character the
  // stats still change.
  _stats->RemoveModifier(Id());
  for (const StatInfo& boost : skin.StatBoosts()) _stats->AddModifier(boost.type, boost, Id(), false);
}

}  // namespace game
