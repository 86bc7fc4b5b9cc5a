/*
 * Brings a special guest to the hotel from time to time and leads him through his visit. Once the
 * feature is unlocked and its lesson done, OnUpdate counts up to `vipComeDelay` and starts
 * ReceiveVip, a single task that runs from his creation to his release. OfferRoom runs beside it
 * when the player activates the guest's zone, and answers through `_hasRoom`, which WaitForPlayer
 * polls. The saved tips double as the mark of an interrupted visit: while they are set, the next
 * guest has his room from the start.
 */
#include "hotel/guests/VipCustomerController.h"

#include <algorithm>

#include "core/ServiceLocator.h"
#include "economy/balance/TessomGameConfig.h"
#include "economy/progress/CostsAndRewards.h"
#include "engine/App.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/OfferPopup.h"
#include "hotel/Unlocked.h"
#include "hotel/guests/CustomersController.h"
#include "hotel/guests/Reception.h"
#include "hotel/hud/HudScreen.h"
#include "hotel/money/Bills.h"
#include "hotel/tutorial/TutorialService.h"
#include "hotel/upgrades/ActivateZone.h"
#include "hotel/upgrades/UpgradeEvents.h"
#include "ui/Ticking.h"
#include "ui/UIController.h"

namespace game {

namespace {

constexpr float kLastSeconds = 10;  // seconds of audible ticking before he leaves

}  // namespace

void VipCustomerController::Describe(engine::Fields<VipCustomerController>& fields) {
  fields.Add<&VipCustomerController::vipComePoint>("vipComePoint");
  fields.Add<&VipCustomerController::temporaryTargetPoint>("temporaryTargetPoint");
}

void VipCustomerController::Initialize(GameSession& session) {
  if (Remote().isVipEnabled == 0) return;
  _session = session;
  _state.OnChangeState.Add({*this, [this](VipClientState previous, VipClientState next) {
                              The<GameEventSystem>().Emit(OnVipCustomerStateChanged{_vip, previous, next});
                            }});
  const auto* lessons = ServiceLocator<TutorialService>::Get();
  // Read once, here; without a tutorial service the lesson counts as done. ForceSendVip sets the
  // flag later.
  _wasTutorialCompleted = !lessons || lessons->WasTutorialCompleted(TutorialStateNew::VipServe);
  Unlock().Detach();
}

engine::Task<> VipCustomerController::Unlock() {
  const engine::Task<> unlocked = Unlocked(*this, FeatureType::VipCustomer);
  // Has to be read before the wait, after which the task is done in any case.
  const bool isNew = !unlocked.IsDone();
  co_await unlocked;
  _canShowVip = true;
  // A full timer brings him at the next update instead of after the whole delay, both on a fresh
  // unlock and after an interrupted visit.
  if (isNew || TipsOfInvited(_session->hotel).IsSet()) _currentVipComeTimer = Settings().vipComeDelay;
  if (isNew) OnVipConditionFulfilled.Raise();
}

const IngameOfferData::IngameOfferInfo& VipCustomerController::Settings() const {
  return *The<IngameOfferData>().FindHotel(_session->hotel);
}

// --- Coming and going ---

void VipCustomerController::OnUpdate() {
  if (_visit && _visit->IsDone()) {  // however it has ended, the next one can come
    _visit.reset();
    _currentVipComeTimer = 0;
    _state.SetState(VipClientState::None);
  }
  if (!_canShowVip || !_wasTutorialCompleted || CurrentVipState() != VipClientState::None) return;
  _currentVipComeTimer += engine::App::Get().time.delta;
  if (_currentVipComeTimer >= Settings().vipComeDelay) _visit = ReceiveVip();
}

void VipCustomerController::ForceSendVip() {
  _wasTutorialCompleted = true;
  // Skips the delay and the unlock, but not a visit under way.
  if (CurrentVipState() == VipClientState::None) _visit = ReceiveVip();
}

engine::Task<> VipCustomerController::ReceiveVip() {
  // Set before the first wait, so that neither OnUpdate nor ForceSendVip can start a second visit.
  _state.SetState(VipClientState::Create);
  co_await CreateVip();
  if (_vip) {
    _state.SetState(VipClientState::Come);
    co_await _vip->SetDestination(vipComePoint->Position(), vipComePoint->Forward());
  }
  if (_vip && (_hasRoom || co_await WaitForPlayer())) co_await LodgeVip();
  _state.SetState(VipClientState::GoAway);
  // He leaves through MoveToApartment too, because that is what makes him throw bills. Only after
  // this walk is the count forgotten; a guest without a room is released straight away.
  if (_vip && _hasRoom) {
    const engine::Node& exit = *_session->Hotel->mainEntrance;
    co_await _vip->MoveToApartment(exit.Position(), exit.Forward());
    TipsOfInvited(_session->hotel).Forget();
  }
  if (_vip) _session->Hotel->customersController->ReleaseCustomerFromDuty(*_vip);
}

engine::Task<> VipCustomerController::CreateVip() {
  const Hotel& hotel = *_session->Hotel;
  const auto guest = co_await hotel.customersController->CreateVipCustomer(GetNode(), hotel.mainEntrance->Position());
  _vip = dynamic_cast<VipCustomer*>(guest.Get());
  _hasRoom = TipsOfInvited(_session->hotel).IsSet();
  _isPopupActivated = false;
  if (!_vip) co_return;
  Price tips = GetVipReward();
  tips.value = hotel.bills->CheckServeReward(tips.value);
  _vip->Initialize(*_session, tips, Settings().tipsThrowRate);
  _vip->zone->OnActivated.Add({*this, [this] { OfferRoom().Detach(); }});
}

/// True once the player has given the guest a room; false when the guest's patience has run out. He doesn't leave while
/// the player is looking at the popup.
engine::Task<bool> VipCustomerController::WaitForPlayer() {
  const float patience = Settings().vipStayDuration;
  Ticking ticking;
  _currentVipStayTimer = 0;
  _vip->SetStay(CustomerStay::WaitsForPlayer);
  _vip->ChangeActiveZoneVisibility(true);
  _state.SetState(VipClientState::Wait);
  ReportOffer(OfferKind::Vip, RewardOfferState::OfferShown);
  // An open popup holds him beyond his patience, but the timer stops at that value. With a
  // patience of 60, the ticking runs from 50 until 60 and is silent while only the popup keeps
  // him.
  while (_vip && !_hasRoom && (_currentVipStayTimer < patience || _isPopupActivated)) {
    // Repeated on each update because the HUD may open later; the call returns early when the
    // state already matches.
    SetNotificationShown(true);
    ticking.Set(_currentVipStayTimer >= patience - kLastSeconds && _currentVipStayTimer < patience);
    co_await engine::NextUpdate();
    _currentVipStayTimer = std::min(_currentVipStayTimer + engine::App::Get().time.delta, patience);
  }
  SetNotificationShown(false);
  if (!_vip) co_return false;
  _vip->ChangeActiveZoneVisibility(false);
  if (_hasRoom) _state.SetState(VipClientState::GoToRoom);
  co_return _hasRoom;
}

engine::Task<> VipCustomerController::LodgeVip() {
  // Gets him moving while the reception may still be looking for a room.
  _vip->Movement().SetDestination(temporaryTargetPoint->Position());
  const engine::Completion<bool> left;
  _session->Hotel->reseption->SendVipCustomer(_vip, [left] { left.Set(true); }).Detach();
  // SendVipCustomer drops its action when the guest vanishes, so waiting for `left` alone could
  // last forever and block later visits.
  co_await engine::Until([left, vip = _vip] { return left.IsSet() || !vip; });
}

// --- The player ---

engine::Task<> VipCustomerController::OfferRoom() {
  // Tests and sets the flag in one step, so activating the zone again while the popup is open does
  // nothing.
  if (CurrentVipState() != VipClientState::Wait || std::exchange(_isPopupActivated, true)) co_return;
  The<GameEventSystem>().Emit(PlayerApproachedVipEvent{_vip});
  const bool isWelcome = co_await Ask(HotelOffer{.kind = OfferKind::Vip,
                                                 .title = "vip_popup_header"_text,
                                                 .text = "vip_popup_body"_text,
                                                 .picture = engine::SpriteRef("Popups/Vip")});
  // After a refusal he goes on waiting and can be asked again, unless his patience ran out behind
  // the popup.
  _isPopupActivated = false;
  _hasRoom = isWelcome;
  // Even a count of 0 marks the visit as one to resume.
  if (isWelcome) TipsOfInvited(_session->hotel).Set(0);
}

void VipCustomerController::SetNotificationShown(bool isShown) {
  HudScreen* hud = HudScreen::FindOpen();
  if (!hud || hud->IsNotificationSet(NotificationType::Vip) == isShown) return;
  const float patience = Settings().vipStayDuration;
  // The HUD keeps these callbacks, so they check whether the controller still exists. After 15 of
  // 60 seconds they give a progress of 0.25 and 45 seconds left.
  const engine::Ref<VipCustomerController> self = *this;
  hud->UpdateNotificationState(
      NotificationType::Vip, [self, patience] { return self ? self->_currentVipStayTimer / patience : 1; },
      [self, patience] { return engine::TimeSpan::FromSeconds(self ? patience - self->_currentVipStayTimer : 0); },
      [self] {
        if (self) self->ShowVip();
      },
      isShown);
}

void VipCustomerController::ShowVip() { The<GameEventSystem>().Emit(SimpleShowEvent{.target = vipComePoint}); }

}  // namespace game
