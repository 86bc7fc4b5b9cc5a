#include "startup/GameSession.h"

#include "core/CloudPlayerPrefs.h"
#include "engine/App.h"
#include "engine/prefs/Preferences.h"
#include "hotel/Hotel.h"
#include "hotel/Reception.h"
#include "progression/BaseUnlocker.h"
#include "progression/BaseUpgrader.h"
#include "progression/StarsAddEvent.h"
#include "progression/UpgradeHotelEvent.h"
#include "startup/GameData.h"
#include "ui/CurrencyEvents.h"
#include "ui/Wallet.h"

namespace startup {

void GameSession::CollectMoney(const ui::Price& price) {
  GameData->wallet->Accrue(price);
  GameData->Dirty();
}

void GameSession::WithdrawMoney(const ui::Cost& cost) {
  GameData->wallet->Withdraw(cost);
  GameData->Dirty();
}

// --- Stars and levels ---

bool GameSession::IsHotelLevelPending() const {
  return engine::App::Get().preferences.GetInt("hotel_level_pending_" + std::string(engine::ToName(hotel))) == 1;
}

void GameSession::SetHotelLevelPending(bool isPending) {
  core::CloudPlayerPrefs::SetInt("hotel_level_pending_" + std::string(engine::ToName(hotel)), isPending);
}

void GameSession::UpHotelLevel() {
  GameData->UpdateHotelLevel(hotel, 1);
  SetHotelLevelPending(false);
  GameData->Dirty();
  GameData->Save();
}

void GameSession::CollectStars(int startsCount, engine::vec3 position, const std::string& placement, float) {
  if (GameData->IsHotelFullyUpgraded(hotel)) return;
  HotelData& progress = *GameData->currentHotel;
  const int before = std::exchange(progress.startsCount, progress.startsCount + startsCount);
  GameData->Dirty();
  const bool reachesLevel = progress.startsCount >= GameData->GetTargetStarsCount(hotel, false) && !IsHotelLevelPending();
  Events->Emit(progression::StarsAddEvent{position, startsCount, before, false, placement,
                                          GameData->GetHotelLevel(hotel, true) + (reachesLevel ? 1 : 0)});
  if (!reachesLevel) return;

  // The level comes at once, with its reward, until its popup presents them.
  const auto reward = GameData->GetHotelLevelReachReward();
  UpHotelLevel();
  for (const ui::Price& price : reward) {
    Events->Emit(ui::CurrencyChangeEvent{.place = "stars_popup",
                                         .currency = price.currency,
                                         .amount = price.value,
                                         .amountBefore = GameData->wallet->GetValue(price.currency)});
    CollectMoney(price);
  }
  Events->Emit(
      progression::UpgradeHotelEvent{std::string(engine::ToName(hotel)), GameData->GetHotelLevel(hotel, true)});
}

int GameSession::GetStarsCountForHotelLevel(int level) const {
  if (level >= GameData->GetHotelMaxLevel(hotel, true) - 1) return -1;
  return GameData->GetTargetStarsCountForLevel(hotel, level, true);
}

// --- What is unlocked ---

void GameSession::UpgradeRoom(const std::string& id, const progression::BaseUpgrader& upgrader, int level,
                              int variantNumber) {
  using progression::UpgradeEventType;
  if (Hotel && Hotel->Rooms) Hotel->Rooms->Unlock(id);
  GameData->UnlockItem(id);
  const UpgradeEventType type = upgrader.upgradeEventType;
  if (type == UpgradeEventType::Room || type == UpgradeEventType::RoomRw || type == UpgradeEventType::RoomHard) {
    GameData->UpgradeRoom(id, level, variantNumber);
  }
  GameData->Dirty();
}

void GameSession::UnlockStend(const std::string& id) {
  Hotel->UnlockStend(id);
  GameData->UnlockItem(id);
  GameData->Dirty();
  Events->Emit(progression::UnlockStendEvent{id});
}

void GameSession::BuyConcierge(staff::ConciergeId id) {
  GameData->UnlockConcierge(id);
  if (Hotel && Hotel->reseption) Hotel->reseption->AddConcierge(id);
  GameData->Dirty();
}

progression::BaseUpgrader* GameSession::FindUpgrader(const std::string& objectId) const {
  for (const auto& root : GetScene().Roots()) {
    for (progression::BaseUpgrader* upgrader : root->GetAllBelow<progression::BaseUpgrader>(true)) {
      const auto* object = upgrader->GetNode().Get<hotel::BaseObject>();
      if (object && object->id == objectId) return upgrader;
    }
  }
  return nullptr;
}

}  // namespace startup
