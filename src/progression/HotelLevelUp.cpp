/*
 * Takes a pending hotel level from request to payment. `Begin` queues the popup with the event
 * scheduler, `Announce` blocks touches for the delay, and `OpenPopup` raises the level, saves the
 * reward as a debt and shows the popup. Its answer, or its disappearance, leads to `Finish`, which
 * pays. The saved debt is the shared state that keeps a reward from being paid twice: `Pay`
 * deletes it first, and `Finish` pays only while it exists.
 */
#include "progression/HotelLevelUp.h"

#include <cmath>

#include "core/CloudPlayerPrefs.h"
#include "core/GameEventsService.h"
#include "engine/data/Records.h"
#include "engine/tween/Tween.h"
#include "hotel/Hotel.h"
#include "progression/RoomUpgradeData.h"
#include "progression/StarsPopup.h"
#include "progression/UpgradeHotelEvent.h"
#include "progression/UpgradeUnlockVisualHandler.h"
#include "startup/GameData.h"
#include "startup/GameSession.h"
#include "ui/CurrencyEvents.h"
#include "ui/RewardCell.h"
#include "ui/UIController.h"
#include "ui/Wallet.h"

namespace progression {

namespace {

constexpr auto kPresentation = core::GameEventType::StarsPopupShow;
// The place reported when the reward is paid without the player's choice.
const std::string kPlace = ui::PlaceOf(ui::MoneySourceTarget::Stars_Popup);

}  // namespace

HotelLevelUp& HotelLevelUp::Of(startup::GameSession& session) {
  if (auto* known = session.GetNode().Get<HotelLevelUp>()) return *known;
  auto& made = session.GetNode().Add<HotelLevelUp>();
  made._session = session;
  return made;
}

// The popup can't be waited for any longer, so a pending level is raised now and its reward paid
// once. Unlike `Finish`, this emits no `UpgradeHotelEvent`.
void HotelLevelUp::OnDisabled() {
  FreeTouches();
  if (!_session) return;
  if (_session->IsHotelLevelPending()) Raise();
  Pay(1, kPlace);
}

void HotelLevelUp::Resume() {
  if (_session->IsHotelLevelPending()) Raise();
  Finish(1, kPlace);
}

// --- The popup ---

void HotelLevelUp::Begin(float screenShowDelay) {
  auto* root = ui::UIController::Instance.Get();
  // Without an interface, a scheduler or a template no popup can come, so the level is settled at
  // once.
  if (!root || !_session->GameEvents || !root->PopupManager().HasTemplate(ui::PopupType::StarsPopup)) return Resume();
  using Data = core::OfferPopupGameEventTracker::OfferPopupGameEventTrackerData;
  const auto data = std::make_shared<Data>(root->PopupManager(), ui::PopupType::StarsPopup, true);
  const auto show = [this, screenShowDelay] { Announce(screenShowDelay); };
  _session->GameEvents->TryShowEvent(kPresentation, *_session, {*this, show}, data);
}

void HotelLevelUp::Announce(float delay) {
  SetSimpleShowsBlocked(true);
  _blocksTouches = true;
  ui::UIController::Instance->SetAllTouchState(false);
  engine::CallAfter(*this, delay, [this] { OpenPopup(); }).IgnoreTimeScale();
}

void HotelLevelUp::OpenPopup() {
  FreeTouches();
  // Must come before the popup's data is gathered: it writes the debt that the reward is read
  // from, and raises the level.
  Raise();
  const startup::GameData& data = *_session->GameData;
  const auto popup = std::make_shared<StarsPopup::StarsPopupData>();
  engine::FromJson(core::CloudPlayerPrefs::GetString(DebtKey()), popup->reward);
  popup->starsCount = data.GetHotelLevel(_session->hotel, true);
  popup->rewardMultiplier = data.currentRemoteData->starGetRewardMultiplier;
  popup->session = _session;
  // When the first hotel is fully upgraded, the popup promises no further zone.
  const bool isLastOfFirst = _session->hotel == startup::HotelId::Hotel_1 && data.IsHotelFullyUpgraded(_session->hotel);
  if (!isLastOfFirst) {
    popup->infos.push_back({data.roomUpgradeData->zoneUnlockIcon, StarsPopup::StarsUnlockItemType::Zone});
  }
  popup->onClose = [this](float multiplier, const std::string& placement) { Finish(multiplier, placement); };

  // Lives as long as the popup or any request for it, wherever that waits.
  const auto life = std::shared_ptr<void>(nullptr, [self = engine::Ref(*this)](void*) {
    // The last owner may let go in the middle of other work, so `PopupGone` is put off by a call
    // with no delay.
    if (self) engine::CallAfter(*self, 0, [self] { self->PopupGone(); });
  });
  const auto open = [self = engine::Ref(*this), popup, life](ui::PopupBase& created) {
    if (self) self->_popup = static_cast<StarsPopup&>(created);
    created.Initialize(popup);
  };
  ui::UIController::Instance->PopupManager().Show(ui::PopupType::StarsPopup, open);
}

void HotelLevelUp::PopupGone() {
  // Does no more than lift the block when the player has answered, since the debt is gone by then.
  Finish(1, kPlace);
  if (_session->GameEvents->CurrentEventType() != kPresentation) return;
  // It was withdrawn before it opened, so that nobody has told the scheduler.
  _session->GameEvents->StopEventTypeByTarget(kPresentation, *_session);
  _session->GameEvents->StopAllTypeEvents(kPresentation);
  // The level is still pending if the popup never opened, so it queues again without a delay.
  if (_session->IsHotelLevelPending()) Begin(0);
}

void HotelLevelUp::FreeTouches() {
  // The flag is cleared as it is read, so only a block set here is lifted, and only once.
  if (std::exchange(_blocksTouches, false) && ui::UIController::Instance) {
    ui::UIController::Instance->SetAllTouchState(true);
  }
}

void HotelLevelUp::SetSimpleShowsBlocked(bool areBlocked) {
  if (!_session->Hotel || !_session->Hotel->visualUnlockHandler) return;
  _session->Hotel->visualUnlockHandler->AreSimpleEventsBlocked = areBlocked;
}

// --- Level and reward ---

std::string HotelLevelUp::DebtKey() const {
  return "hotel_level_reward_" + std::string(engine::ToName(_session->hotel));
}

bool HotelLevelUp::IsOwing() const { return core::CloudPlayerPrefs::HasKey(DebtKey()); }

// Each hotel has one key for its debt, so an older debt is paid before the new one overwrites it.
// The reward is read before the level goes up.
void HotelLevelUp::Raise() {
  Pay(1, kPlace);  // of an earlier level
  core::CloudPlayerPrefs::SetString(DebtKey(), engine::ToJson(_session->GameData->GetHotelLevelReachReward()));
  _session->UpHotelLevel();
}

bool HotelLevelUp::Pay(float multiplier, const std::string& placement) {
  std::vector<ui::Price> reward;
  engine::FromJson(core::CloudPlayerPrefs::GetString(DebtKey()), reward);
  // Deleted before anything is emitted, so that a listener that leads back here finds no debt to
  // pay again.
  core::CloudPlayerPrefs::DeleteKey(DebtKey());
  bool isPaying = false;
  for (const ui::Price& price : reward) {
    // A price of 50 with a multiplier of 2 pays 100; with 0 it is skipped below and doesn't count
    // as paying.
    const ui::Price scaled = price * multiplier;
    if (std::abs(scaled.value) < 1e-5f) continue;
    isPaying = true;
    // Read before `CollectMoney`, because the events report the balance as it was.
    const float before = _session->GameData->wallet->GetValue(scaled.currency);
    const ui::RewardCell* cell = _popup ? _popup->FindRewardCell(scaled.currency) : nullptr;
    _session->Events->Emit(ui::CurrencyChangeEvent{.place = placement,
                                                   .currency = scaled.currency,
                                                   .amount = scaled.value,
                                                   .amountBefore = before,
                                                   .shouldUseAnimation = cell != nullptr});
    if (cell) {
      const auto flight = std::make_shared<ui::MoneyFlightInfo>();
      flight->flightStartPoint = cell->IconRoot();
      flight->scale = 1.25f;
      // The popup stays open until the money has landed; it may be gone by then, hence the check.
      flight->flightEndAction = [popup = _popup] {
        if (popup) popup->Close();
      };
      _session->Events->Emit(ui::MoneyFlightEvent{scaled.currency, scaled.value, before, flight});
    }
    _session->CollectMoney(scaled);
  }
  return isPaying;
}

void HotelLevelUp::Finish(float multiplier, const std::string& placement) {
  SetSimpleShowsBlocked(false);
  if (!IsOwing()) return;
  // With nothing to pay no flight will close the popup, so it is closed here.
  if (!Pay(multiplier, placement) && _popup) _popup->Close();
  _session->Events->Emit(UpgradeHotelEvent{std::string(engine::ToName(_session->hotel)),
                                           _session->GameData->GetHotelLevel(_session->hotel, true)});
}

}  // namespace progression
