#include "hotel/GameSession.h"

#include "core/CloudPlayerPrefs.h"
#include "core/GameEventSystem.h"
#include "core/ServiceLocator.h"
#include "economy/CurrencyData.h"
#include "economy/CurrencyEvents.h"
#include "economy/Wallet.h"
#include "economy/balance/HotelsData.h"
#include "economy/balance/TessomGameConfig.h"
#include "economy/progress/GameData.h"
#include "economy/progress/HotelData.h"
#include "economy/progress/SaveTimes.h"
#include "engine/App.h"
#include "engine/prefs/Preferences.h"
#include "engine/render/Renderer.h"
#include "hotel/ConditionTracker.h"
#include "hotel/Hotel.h"
#include "hotel/HotelsController.h"
#include "hotel/guests/Reception.h"
#include "hotel/hud/HudScreen.h"
#include "hotel/player/PlayerService.h"
#include "hotel/rooms/Customizator.h"
#include "hotel/upgrades/BaseUnlocker.h"
#include "hotel/upgrades/BaseUpgrader.h"
#include "hotel/upgrades/StarsAddEvent.h"
#include "hotel/upgrades/UpgradeHotelEvent.h"
#include "ui/SoundService.h"
#include "ui/UIController.h"
#include "ui/VfxService.h"

namespace game {

// --- Begin and end ---

engine::Task<> GameSession::Initialize() {
  if (std::exchange(_isInitialized, true)) co_return;
  ServiceLocator<GameSession>::Register(*this);
  ServiceLocator<GameEventSystem>::Replace(std::make_shared<GameEventSystem>());
  Hotel = GetScene().Find<game::Hotel>();
  hotel = Hotel->id;
  The<VfxService>().HotelRoot = Hotel->GetNode();
  The<SoundService>().HotelCamera = Hotel->worldCamera;

  const bool startsOver = IsHotelToReset(hotel);
  if (startsOver) {
    Hotel->NeedHotelReset = true;
    SetHotelLevelPending(false);
  }
  The<Wallet>().OnChange.Add(this, &GameSession::Wallet_OnChange);
  CheckHardButtonsUnlock();
  co_await Hotel->Initialize(*this, The<PlayerService>());
  if (startsOver) SetHotelToReset(hotel, false);
  co_await engine::App::Get().renderer.Prepare();
  ShowHud();  // with it goes the loading screen
}

void GameSession::ShowHud() {
  const auto hud = std::make_shared<HudScreen::HudScreenData>();
  hud->session = *this;
  const auto open = [hud](ScreenBase& screen) { screen.Initialize(hud); };
  The<UIController>().ScreenManager().Show(ScreenType::Hud, open);
}

void GameSession::Deinitialize() {
  StopWaitingForHardButtons();
  ServiceLocator<GameSession>::Unregister(this);
}

/// Also one that never got ready leaves its place to the next.
void GameSession::OnDisabled() { ServiceLocator<GameSession>::Unregister(this); }

// --- Stars and levels ---

bool GameSession::IsHotelLevelPending() const {
  return engine::App::Get().preferences.GetInt("hotel_level_pending_" + std::string(engine::ToName(hotel))) == 1;
}

void GameSession::SetHotelLevelPending(bool isPending) {
  CloudPlayerPrefs::SetInt("hotel_level_pending_" + std::string(engine::ToName(hotel)), isPending);
}

void GameSession::UpHotelLevel() {
  The<GameData>().UpdateHotelLevel(hotel, 1);
  SetHotelLevelPending(false);
  if (Hotel && Hotel->customizator) {
    Hotel->customizator->ApplyCustomizationByLevel(The<GameData>().GetHotelLevel(hotel, false));
  }
  The<GameData>().Dirty();
  The<GameData>().Save();
}

void GameSession::CollectStars(int startsCount, engine::vec3 position, const std::string& placement,
                               float screenShowDelay) {
  if (The<GameData>().IsHotelFullyUpgraded(hotel)) return;
  HotelData& progress = The<HotelData>();
  const int before = std::exchange(progress.startsCount, progress.startsCount + startsCount);
  The<GameData>().Dirty();
  The<GameEventSystem>().Emit(
      StarsAddEvent{position, startsCount, before, false, placement,
                    The<GameData>().GetHotelLevel(hotel, true) + (ReachesHotelLevel() ? 1 : 0)});
  CheckHotelLevel(screenShowDelay);
}

bool GameSession::ReachesHotelLevel() const {
  const GameData& game = The<GameData>();
  return !game.IsHotelFullyUpgraded(hotel) && !IsHotelLevelPending() &&
         The<HotelData>().startsCount >= game.GetTargetStarsCount(hotel, false);
}

void GameSession::CheckHotelLevel(float screenShowDelay) {
  if (!ReachesHotelLevel()) return;
  SetHotelLevelPending(true);
  The<GameEventSystem>().Emit(HotelLevelPendingEvent{screenShowDelay});
}

int GameSession::GetStarsCountForHotelLevel(int level) const {
  if (level >= The<GameData>().GetHotelMaxLevel(hotel, true) - 1) return -1;
  return The<GameData>().GetTargetStarsCountForLevel(hotel, level, true);
}

// --- What is unlocked ---

/// The buttons that spend gems come with the first gems, or with some progress.
void GameSession::CheckHardButtonsUnlock() {
  if (CurrencyData::WasHardButtonUnlocked()) return StopWaitingForHardButtons();
  if (!_hardButtonUnlockCondition) {
    _hardButtonUnlockCondition = ConditionTracker::CreateNewTracker(
        The<HotelsController>(), The<HotelsData>().GetUnlockConditionByFeature(FeatureType::HardButtonUnlock));
    if (_hardButtonUnlockCondition) {
      _hardButtonUnlockCondition->OnConditionFulFilled.Add(
          this, &GameSession::HardButtonUnlockCondition_OnConditionFulFilled);
    }
  }
  const bool hasGems =
      The<Wallet>().GetValue(game::Currency::Gem) >= static_cast<float>(Remote().minHardAmountToShowHardButtons);
  if (!hasGems && !(_hardButtonUnlockCondition && _hardButtonUnlockCondition->IsFulFilled())) return;
  CurrencyData::SetWasHardButtonUnlocked(true);
  StopWaitingForHardButtons();
}

void GameSession::StopWaitingForHardButtons() {
  The<Wallet>().OnChange.Remove(this, &GameSession::Wallet_OnChange);
  if (const auto ending = std::exchange(_hardButtonUnlockCondition, nullptr)) ending->Deinitialize();
}

void GameSession::Wallet_OnChange(game::Currency currency, float) {
  if (currency == game::Currency::Gem) CheckHardButtonsUnlock();
}

void GameSession::HardButtonUnlockCondition_OnConditionFulFilled(ConditionTracker&) { CheckHardButtonsUnlock(); }

void GameSession::UpgradeRoom(const std::string& id, const BaseUpgrader& upgrader, int level, int variantNumber) {
  if (Hotel && Hotel->Rooms) Hotel->Rooms->Unlock(id);
  The<HotelData>().UnlockItem(id);
  const UpgradeEventType type = upgrader.upgradeEventType;
  if (type == UpgradeEventType::Room || type == UpgradeEventType::RoomRw || type == UpgradeEventType::RoomHard) {
    The<HotelData>().UpgradeRoom(id, level, variantNumber);
  }
  The<GameData>().Dirty();
}

void GameSession::UnlockStend(const std::string& id) {
  Hotel->UnlockStend(id);
  The<HotelData>().UnlockItem(id);
  The<GameData>().Dirty();
  The<GameEventSystem>().Emit(UnlockStendEvent{id});
}

void GameSession::BuyConcierge(game::ConciergeId id) {
  The<HotelData>().UnlockConcierge(id);
  if (Hotel && Hotel->reseption) Hotel->reseption->AddConcierge(id);
  The<GameData>().Dirty();
}

void GameSession::CanCollectMoneyConcierge() {
  The<HotelData>().conciergeCanCollectMoney = true;
  The<GameData>().Dirty();
}

void GameSession::CanCollectMoneyCleaner() {
  The<HotelData>().cleanerCanCollectMoney = true;
  The<GameData>().Dirty();
}

BaseUpgrader* GameSession::FindUpgrader(const std::string& objectId) const {
  // To look through the whole scene takes long, and most that are asked for are on the hotel's list.
  if (BaseUpgrader* known = Hotel ? Hotel->FindUpgrader(objectId) : nullptr) return known;
  for (const auto& root : GetScene().Roots()) {
    for (BaseUpgrader* upgrader : root->GetAllBelow<BaseUpgrader>(true)) {
      const auto* object = upgrader->GetNode().Get<BaseObject>();
      if (object && object->id == objectId) return upgrader;
    }
  }
  return nullptr;
}

}  // namespace game
