/*
 * Tracks the stars and the level of the open hotel. `CollectStars` adds stars to the saved
 * progress and has `CheckHotelLevel` look whether they reach the next level; if so, a stored flag
 * marks the level as pending and an event asks for its popup. `UpHotelLevel` later grants the
 * level and clears the flag, which lets the next check announce another one.
 */
#include "hotel/GameSession.h"

#include "core/GameEventSystem.h"
#include "core/Saved.h"
#include "core/ServiceLocator.h"
#include "economy/progress/GameData.h"
#include "economy/progress/HotelData.h"
#include "hotel/Hotel.h"
#include "hotel/upgrades/StarsAddEvent.h"
#include "hotel/upgrades/UpgradeHotelEvent.h"

namespace game {

namespace {

// One flag per hotel, since its name is part of the key.
Saved<bool> IsLevelPending(HotelId hotel) {
  return Saved<bool>("hotel_level_pending_" + std::string(engine::ToName(hotel)));
}

}  // namespace

// --- Begin and end ---

void GameSession::Initialize(game::Hotel& ownHotel) {
  _isInitialized = true;
  ServiceLocator<GameSession>::Register(*this);
  ServiceLocator<GameEventSystem>::Replace(std::make_shared<GameEventSystem>());
  Hotel = ownHotel;
  hotel = ownHotel.id;
}

void GameSession::Deinitialize() {
  EndBoundWork();  // ends tasks now: the scene is only unloaded some frames later
  ServiceLocator<GameSession>::Unregister(this);
}

/// Unregisters even a session that never finished loading.
void GameSession::OnDisabled() { ServiceLocator<GameSession>::Unregister(this); }

// --- Stars and levels ---

bool GameSession::IsHotelLevelPending() const { return IsLevelPending(hotel).Get(); }

void GameSession::SetHotelLevelPending(bool isPending) { IsLevelPending(hotel).Set(isPending); }

void GameSession::UpHotelLevel() {
  The<GameData>().UpdateHotelLevel(hotel, 1);
  SetHotelLevelPending(false);
  The<GameData>().Dirty();
  The<GameData>().Save();
}

void GameSession::CollectStars(int startsCount, engine::vec3 position, const std::string& placement,
                               float screenShowDelay) {
  if (The<GameData>().IsHotelFullyUpgraded(hotel)) return;
  HotelData& progress = The<HotelData>();
  // `exchange` stores the sum and returns the old count: with 5 stars and 3 more, `before` is 5
  // and the progress holds 8.
  const int before = std::exchange(progress.startsCount, progress.startsCount + startsCount);
  The<GameData>().Dirty();
  The<GameEventSystem>().Emit(StarsAddEvent{position, startsCount, before, placement});
  CheckHotelLevel(screenShowDelay);
}

bool GameSession::ReachesHotelLevel() const {
  const GameData& game = The<GameData>();
  return !game.IsHotelFullyUpgraded(hotel) && !IsHotelLevelPending() &&
         The<HotelData>().startsCount >= game.GetTargetStarsCount(hotel, false);
}

void GameSession::CheckHotelLevel(float screenShowDelay) {
  if (!ReachesHotelLevel()) return;
  // Set before the event goes out, so that more stars collected meanwhile don't announce the same
  // level again.
  SetHotelLevelPending(true);
  The<GameEventSystem>().Emit(HotelLevelPendingEvent{screenShowDelay});
}

int GameSession::GetStarsCountForHotelLevel(int level) const {
  // With 10 levels, level 8 still has a target, while 9 and above give -1.
  if (level >= The<GameData>().GetHotelMaxLevel(hotel, true) - 1) return -1;
  return The<GameData>().GetTargetStarsCountForLevel(hotel, level, true);
}

}  // namespace game
