/*
 * Plays sounds by creating a node with an audio source and a SoundWrapper for each one, and keeps
 * the wrappers by type in _activeSounds. Stopping only puts wrappers on _listForDestroy; Update,
 * subscribed to the time service, destroys them and clears out sounds that have ended. The on/off
 * switches live in the preferences, while _stateByCategory and _levelByCategory remember the last
 * state and level of a category. A change of music fades the old track to 0, swaps the tracks and
 * raises the level again.
 */
#include "ui/SoundService.h"

#include <algorithm>

#include "core/TimeService.h"
#include "engine/App.h"
#include "engine/prefs/Preferences.h"
#include "engine/scene/Scene.h"
#include "ui/VisibilityHelper.h"

namespace game {

namespace {
/// Settings of this device, which don't travel to the player's other ones.
constexpr const char* kSoundKey = "IsSoundEnabled";
constexpr const char* kMusicKey = "IsMusicEnabled";
}  // namespace

SoundService::SoundService(TimeService& time, std::shared_ptr<const SoundData> data) : _data(std::move(data)) {
  time.SubscribeOnUpdate({this, &SoundService::Update});
  _stateByCategory[SoundCategory::Sound] = IsSoundEnabled();
  _stateByCategory[SoundCategory::Music] = IsMusicEnabled();
  for (const SoundInfo& info : _data->infos) engine::App::Get().assets.Load(info.clip);
}

SoundWrapper* SoundService::Play(SoundType type, bool playRegardlessEnabled) {
  const SoundInfo* info = _data->GetAudio(type);
  if (type == SoundType::None || !info) return nullptr;
  const bool isSound = info->category == SoundCategory::Sound;
  if (isSound && !IsSoundEnabled() && !playRegardlessEnabled) return nullptr;
  if (const Wrappers* playing = _activeSounds.Find(type)) {
    const int count = static_cast<int>(playing->size());
    // With allowMultiple and a maxSoundsCount of 3, a fourth sound is refused while three are
    // listed. Ended sounds still count until the next Update removes them.
    if (count > 0 && (!info->allowMultiple || count >= info->maxSoundsCount)) return nullptr;
  }

  engine::Node& root = _soundsRoot ? *_soundsRoot : engine::App::Get().scenes.Kept().CreateNode("SoundsRoot");
  _soundsRoot = root;
  engine::Node& node = root.CreateChild(std::string(engine::ToName(type)));
  // The audio source has to come first, because SoundWrapper looks it up in OnCreated.
  node.Add<engine::AudioSource>();
  auto& wrapper = node.Add<SoundWrapper>();
  wrapper.Play(*info);
  _activeSounds[type].push_back(wrapper);
  // Muted only after the wrapper has taken its settings, so that InitialVolume keeps the real
  // volume for when the category is switched on again.
  if (isSound ? !IsSoundEnabled() : !IsMusicEnabled()) wrapper.SetVolume(0, true);
  return &wrapper;
}

SoundWrapper* SoundService::PlayAtPosition(SoundType type, engine::vec3 position) {
  if (!HotelCamera || !VisibilityHelper::IsVisible(position, *HotelCamera)) return nullptr;
  SoundWrapper* wrapper = Play(type);
  if (wrapper) wrapper->PlaceAt(position);
  return wrapper;
}

void SoundService::Stop(SoundType type) {
  if (const Wrappers* playing = _activeSounds.Find(type)) {
    _listForDestroy.insert(_listForDestroy.end(), playing->begin(), playing->end());
  }
}

void SoundService::Stop(const SoundWrapper* wrapper) {
  if (!wrapper) return;
  const Wrappers* playing = _activeSounds.Find(wrapper->Type());
  if (!playing) return;
  const auto it = std::ranges::find_if(*playing, [&](const auto& each) { return each == wrapper; });
  if (it != playing->end()) _listForDestroy.push_back(*it);
}

void SoundService::Update(float) {
  // The list is emptied before anything is destroyed, so a Stop made meanwhile is kept for the
  // next update. An entry can be null if its node is already gone.
  for (const auto& wrapper : std::exchange(_listForDestroy, {})) {
    if (wrapper) Destroy(wrapper->GetNode());
  }
  std::vector<SoundType> silent;
  for (auto& [type, wrappers] : _activeSounds) {
    std::erase_if(wrappers, [](const auto& wrapper) {
      if (!wrapper) return true;  // its node was destroyed elsewhere
      // A sound whose clip is still loading counts as playing, so it isn't removed before it has
      // begun.
      if (!wrapper->GetNode().IsDestroyed() && !wrapper->IsPlaying()) Destroy(wrapper->GetNode());
      return wrapper->GetNode().IsDestroyed();
    });
    if (wrappers.empty()) silent.push_back(type);
  }
  // Removed after the loop, so that the map doesn't change while it is being iterated.
  for (const SoundType type : silent) _activeSounds.Remove(type);
}

// --- Categories ---

bool SoundService::IsSoundEnabled() const { return engine::App::Get().preferences.GetInt(kSoundKey, 1) == 1; }
bool SoundService::IsMusicEnabled() const { return engine::App::Get().preferences.GetInt(kMusicKey, 1) == 1; }

void SoundService::ChangeSoundAvailability(bool isAvailable) {
  // A switch that was never set counts as on, so switching it on then writes nothing.
  if (isAvailable == IsSoundEnabled()) return;
  engine::App::Get().preferences.SetInt(kSoundKey, isAvailable);
  UpdateCategoryState(SoundCategory::Sound, isAvailable);
}

void SoundService::ChangeMusicAvailability(bool isAvailable) {
  if (isAvailable == IsMusicEnabled()) return;
  engine::App::Get().preferences.SetInt(kMusicKey, isAvailable);
  UpdateCategoryState(SoundCategory::Music, isAvailable);
}

std::vector<SoundWrapper*> SoundService::Playing(SoundCategory category) const {
  std::vector<SoundWrapper*> found;
  for (const auto& [type, wrappers] : _activeSounds) {
    for (const auto& wrapper : wrappers) {
      if (wrapper && wrapper->Category() == category) found.push_back(wrapper.Get());
    }
  }
  return found;
}

void SoundService::UpdateCategoryState(SoundCategory category, bool isOn) {
  const float* level = _levelByCategory.Find(category);
  for (SoundWrapper* wrapper : Playing(category)) {
    const float own = wrapper->InitialVolume();
    // For a sound with its own volume of 0.6, a level of 1 gives 0.6, a level of 0.3 gives 0.3,
    // and a category that is off gives 0.
    wrapper->SetVolume(!isOn ? 0 : level ? std::min(*level, own) : own, true);
  }
  _stateByCategory[category] = isOn;
}

void SoundService::UpdateCategotyLevel(SoundCategory category, float level) {
  const bool* isOn = _stateByCategory.Find(category);
  // While the category is off, the level is only stored; UpdateCategoryState applies it when the
  // category is switched on.
  if (!isOn || *isOn) {
    for (SoundWrapper* wrapper : Playing(category))
      wrapper->SetVolume(std::min(level, wrapper->InitialVolume()), false);
  }
  _levelByCategory[category] = level;
}

// --- Music ---

SoundType SoundService::GetActiveMusicType() const {
  // Muted music is found too, since it goes on playing at volume 0.
  const auto music = Playing(SoundCategory::Music);
  return music.empty() ? SoundType::None : music.front()->Type();
}

void SoundService::ChangeBackgroundMusic(SoundType type) {
  _nextMusic = type;
  if (GetActiveMusicType() == SoundType::None) {
    Play(type);
  } else {
    SwitchMusic().Detach();
  }
}

engine::Task<> SoundService::SwitchMusic() {
  constexpr double kFadeOut = 0.4;
  const SoundType next = _nextMusic;
  UpdateCategotyLevel(SoundCategory::Music, 0);
  // Slightly longer than the 0.3 s fade in SoundWrapper::SetVolume, so the old track is silent
  // before it is stopped.
  co_await engine::Seconds(kFadeOut);
  if (_nextMusic != next) co_return;  // the music was changed again meanwhile: that call does the rest
  const SoundType last = GetActiveMusicType();
  // If the wanted track is still the one playing, for example after a change away and back, it
  // isn't restarted but only faded in again.
  if (last != next) {
    Stop(last);
    Play(next);
  }
  UpdateCategotyLevel(SoundCategory::Music, 1);
}

}  // namespace game
