/*
 * Runs the hotel that is open. Initialize ties the scene's hotel to the shared services, brings it
 * up and shows the HUD; after that, the methods for money, stars and unlocking write progress
 * through GameData and mark it dirty for the autosave. Stars that fill a level set a pending mark,
 * which stays until UpHotelLevel has raised the level. Deinitialize detaches the session from what
 * it shares with others.
 */
#include "startup/GameSession.h"

#include "core/CloudPlayerPrefs.h"
#include "core/ConditionTracker.h"
#include "core/GameEventsService.h"
#include "core/ServiceLocator.h"
#include "engine/App.h"
#include "engine/prefs/Preferences.h"
#include "hotel/Hotel.h"
#include "hotel/Reception.h"
#include "progression/BaseUnlocker.h"
#include "progression/BaseUpgrader.h"
#include "progression/HotelLevelUp.h"
#include "progression/StarsAddEvent.h"
#include "startup/CurrencySeparationPopup.h"
#include "startup/GameData.h"
#include "startup/HotelsController.h"
#include "startup/HotelsData.h"
#include "startup/SaveTimes.h"
#include "startup/Services.h"
#include "startup/TessomGameConfig.h"
#include "ui/CurrencyData.h"
#include "ui/CurrencyEvents.h"
#include "ui/HudScreen.h"
#include "ui/MoneySourceTarget.h"
#include "ui/SoundService.h"
#include "ui/UIController.h"
#include "ui/VfxService.h"
#include "ui/Wallet.h"

namespace startup {

// --- Begin and end ---

engine::Task<> GameSession::Initialize(std::shared_ptr<const Services> services) {
  // The flag is set before anything is awaited, so a second call returns at once even while the
  // first is still under way.
  if (std::exchange(_isInitialized, true)) co_return;
  core::ServiceLocator<GameSession>::Register(*this);
  core::ServiceLocator<core::GameEventSystem>::Register(Events);
  GameData = services->gameData;
  GameState = services->gameState;
  GameEvents = services->gameEvents;
  ReactiveData = services->reactiveData;
  Tutorial = services->tutorial;
  Hotel = GetScene().Find<hotel::Hotel>();
  hotel = Hotel->id;
  services->vfx->HotelRoot = Hotel->GetNode();
  services->sound->HotelCamera = Hotel->worldCamera;

  const bool startsOver = HotelToReset() == hotel;
  if (startsOver) {
    Hotel->NeedHotelReset = true;
    // A pending level-up would belong to the progress that is about to be dropped, so its mark
    // goes before Resume is called.
    SetHotelLevelPending(false);
  }
  progression::HotelLevelUp::Of(*this).Resume();
  // Must precede the check: if the buttons are unlocked already, the check removes this handler
  // again. The other way round it would stay on for nothing.
  GameData->wallet->OnChange.Add(this, &GameSession::Wallet_OnChange);
  CheckHardButtonsUnlock();
  co_await Hotel->Initialize(*this, *services->player);
  // Cleared only after the hotel has come up, so a start that breaks off before this resets the
  // hotel again next time.
  if (startsOver) SetHotelToReset(HotelId::None);

  const auto hud = std::make_shared<ui::HudScreen::HudScreenData>();
  hud->session = *this;
  const auto open = [hud](ui::ScreenBase& screen) { screen.Initialize(hud); };
  ui::UIController::Instance->ScreenManager().Show(ui::ScreenType::Hud, open);
  TellOfConversions(*this);
}

void GameSession::Deinitialize() {
  GameEvents->StopEventTypeByTarget(core::GameEventType::StarsPopupShow, *this);
  progression::HotelLevelUp::Of(*this).Resume();
  // The wallet belongs to GameData and not to the session, so the session's handler has to be
  // taken off it.
  StopWaitingForHardButtons();
  Unregister();
}

/// Also one that never got ready leaves its place to the next.
void GameSession::OnDisabled() { Unregister(); }

// Can run twice for one session, from Deinitialize and from OnDisabled, so it has to stay
// repeatable.
void GameSession::Unregister() {
  core::ServiceLocator<core::GameEventSystem>::Unregister(Events.get());
  core::ServiceLocator<GameSession>::Unregister(this);
}

// --- Money ---

void GameSession::CheckInitialMoney() {
  GameData->wallet->CheckInitialMoneyAmount([this](ui::Currency currency, float amount) {
    // Only amounts above zero are announced.
    if (amount <= 0) return;
    Events->Emit(ui::CurrencyChangeEvent{
        .place = ui::PlaceOf(ui::MoneySourceTarget::Initial), .currency = currency, .amount = amount});
  });
}

// Sends no CurrencyChangeEvent. Callers that want one emit it themselves, as the conversion popup
// does before it calls this.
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
  // Each hotel has its own mark, since the key ends in the hotel's name.
  core::CloudPlayerPrefs::SetInt("hotel_level_pending_" + std::string(engine::ToName(hotel)), isPending);
}

void GameSession::UpHotelLevel() {
  GameData->UpdateHotelLevel(hotel, 1);
  SetHotelLevelPending(false);
  // Save writes only a dirty game, so this has to come first. A new level is thus written at once
  // and doesn't wait for the autosave.
  GameData->Dirty();
  GameData->Save();
}

void GameSession::CollectStars(int startsCount, engine::vec3 position, const std::string& placement,
                               float screenShowDelay) {
  // A hotel with nothing left to reach takes no more stars, and no event is sent.
  if (GameData->IsHotelFullyUpgraded(hotel)) return;
  HotelData& progress = *GameData->currentHotel;
  // The old count goes to `before`: with 8 stars and 3 collected, the record holds 11 and `before`
  // is 8.
  const int before = std::exchange(progress.startsCount, progress.startsCount + startsCount);
  GameData->Dirty();
  // True once for each level. With a target of 10, going from 8 to 11 reaches it and sets the
  // mark; further stars are still counted, but start nothing until UpHotelLevel clears the mark.
  const bool reachesLevel =
      progress.startsCount >= GameData->GetTargetStarsCount(hotel, false) && !IsHotelLevelPending();
  if (reachesLevel) SetHotelLevelPending(true);
  // The saved level rises only later, in UpHotelLevel, so the event names the coming one: a saved
  // level of 4 is sent as 5 when these stars reach the target.
  Events->Emit(progression::StarsAddEvent{position, startsCount, before, false, placement,
                                          GameData->GetHotelLevel(hotel, true) + (reachesLevel ? 1 : 0)});
  if (reachesLevel) progression::HotelLevelUp::Of(*this).Begin(screenShowDelay);
}

int GameSession::GetStarsCountForHotelLevel(int level) const {
  // The last level has no next one to collect for. With a maximum of 30, level 28 still has a
  // target, while 29 gives -1.
  if (level >= GameData->GetHotelMaxLevel(hotel, true) - 1) return -1;
  return GameData->GetTargetStarsCountForLevel(hotel, level, true);
}

// --- What is unlocked ---

/// The buttons that spend gems come with the first gems, or with some progress.
void GameSession::CheckHardButtonsUnlock() {
  // Runs at the start, at each change of gems and when the condition is met. Once the buttons are
  // unlocked, all that is left is to stop listening.
  if (ui::CurrencyData::WasHardButtonUnlocked()) return StopWaitingForHardButtons();
  // Created on the first call and kept for later ones. There may be no tracker at all, and then
  // only the gems count.
  if (!_hardButtonUnlockCondition) {
    _hardButtonUnlockCondition = core::ConditionTracker::CreateNewTracker(
        *core::ServiceLocator<HotelsController>::Get(), GameData,
        GameData->hotelsData->GetUnlockConditionByFeature(FeatureType::HardButtonUnlock));
    if (_hardButtonUnlockCondition) {
      _hardButtonUnlockCondition->OnConditionFulFilled.Add(
          this, &GameSession::HardButtonUnlockCondition_OnConditionFulFilled);
    }
  }
  const bool hasGems =
      GameData->wallet->GetValue(ui::Currency::Gem) >= static_cast<float>(Remote().minHardAmountToShowHardButtons);
  // Either is enough: with a minimum of 5, having 5 gems unlocks the buttons whatever the
  // condition says.
  if (!hasGems && !(_hardButtonUnlockCondition && _hardButtonUnlockCondition->IsFulFilled())) return;
  ui::CurrencyData::SetWasHardButtonUnlocked(true);
  StopWaitingForHardButtons();
}

void GameSession::StopWaitingForHardButtons() {
  GameData->wallet->OnChange.Remove(this, &GameSession::Wallet_OnChange);
  // The member is emptied before the tracker is ended, so another call, even one made during
  // Deinitialize, finds nothing left to end.
  if (const auto ending = std::exchange(_hardButtonUnlockCondition, nullptr)) ending->Deinitialize();
}

void GameSession::Wallet_OnChange(ui::Currency currency, float) {
  if (currency == ui::Currency::Gem) CheckHardButtonsUnlock();
}

void GameSession::HardButtonUnlockCondition_OnConditionFulFilled(core::ConditionTracker&) { CheckHardButtonsUnlock(); }

void GameSession::UpgradeRoom(const std::string& id, const progression::BaseUpgrader& upgrader, int level,
                              int variantNumber) {
  using progression::UpgradeEventType;
  if (Hotel && Hotel->Rooms) Hotel->Rooms->Unlock(id);
  GameData->UnlockItem(id);
  const UpgradeEventType type = upgrader.upgradeEventType;
  // An object of any type is recorded as unlocked above, but only these three have a level and
  // variation in the saved rooms.
  if (type == UpgradeEventType::Room || type == UpgradeEventType::RoomRw || type == UpgradeEventType::RoomHard) {
    GameData->UpgradeRoom(id, level, variantNumber);
  }
  GameData->Dirty();
}

void GameSession::UnlockStend(const std::string& id) {
  Hotel->UnlockStend(id);
  GameData->UnlockItem(id);
  GameData->Dirty();
  // Sent last, so listeners find the stand unlocked both in the hotel and in the saved game.
  Events->Emit(progression::UnlockStendEvent{id});
}

void GameSession::BuyConcierge(staff::ConciergeId id) {
  GameData->UnlockConcierge(id);
  // The purchase is recorded even when there is no reception to put the concierge in.
  if (Hotel && Hotel->reseption) Hotel->reseption->AddConcierge(id);
  GameData->Dirty();
}

void GameSession::UpConciergeLevel() {
  // Without enough money nothing changes, and the caller isn't told.
  if (!GameData->wallet->TryWithdraw(GameData->GetConciergeData().cost)) return;
  ++GameData->currentHotel->conciergeLevel;
  GameData->Dirty();
}

void GameSession::CanCollectMoneyConcierge() {
  GameData->currentHotel->conciergeCanCollectMoney = true;
  GameData->Dirty();
}

void GameSession::CanCollectMoneyCleaner() {
  GameData->currentHotel->cleanerCanCollectMoney = true;
  GameData->Dirty();
}

// Walks the whole scene at each call, so the result is better kept than asked for repeatedly.
// Upgraders without a BaseObject on their own node are passed over, the first match wins, and null
// means there is none.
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
