/*
 * Makes a special guest throw bills at a fixed interval while he walks. MoveToApartment runs the
 * timer for the length of the walk, OnUpdate throws when a bill is due, and a saved count for each
 * hotel carries the number across visits.
 */
#include "hotel/guests/VipCustomer.h"

#include "engine/App.h"
#include "engine/camera/Camera.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/money/Bills.h"
#include "hotel/player/Orienting.h"
#include "hotel/upgrades/ActivateZone.h"

namespace game {

Saved<int> TipsOfInvited(HotelId hotel) { return Saved<int>("InvitedVip_" + std::string(engine::ToName(hotel))); }

void VipCustomer::Describe(engine::Fields<VipCustomer>& fields) {
  fields.Inherit<Customer>().Add<&VipCustomer::zone>("zone").Add<&VipCustomer::vipSign>("vipSign");
}

void VipCustomer::Initialize(GameSession& session, const Price& bill, float secondsBetween) {
  _session = session;
  tips = bill;
  tipsThrowRate = secondsBetween;
  if (session.Hotel->worldCamera) AddFollowing(*vipSign, session.Hotel->worldCamera->GetNode(), true);
  ChangeActiveZoneVisibility(false);
}

void VipCustomer::ChangeActiveZoneVisibility(bool isVisible) {
  zone->GetNode().SetActive(isVisible);
  vipSign->SetActive(isVisible);
}

engine::Task<> VipCustomer::MoveToApartment(engine::vec3 position, engine::vec3 direction) {
  // 0 starts the timer and -1 stops it. `_bills` isn't reset, so it counts on from the walk to the
  // room to the walk out.
  _currentTipsThrowTimer = 0;
  co_await SetDestination(position, direction);
  _currentTipsThrowTimer = -1;
}

void VipCustomer::OnUpdate() {
  if (_currentTipsThrowTimer < 0) return;
  _currentTipsThrowTimer += engine::App::Get().time.delta;
  if (_currentTipsThrowTimer < tipsThrowRate) return;
  _currentTipsThrowTimer = 0;
  const Saved<int> thrown = TipsOfInvited(_session->hotel);
  // With 3 saved, the first three due bills only raise `_bills` to 3; the fourth is thrown and
  // saved as 4.
  if (++_bills <= thrown.Get()) return;
  // Saved before the drop, so an interruption can't make him throw the same bill twice.
  thrown.Set(_bills);
  // The bills start above him rather than beside him, where a wall may be.
  _session->Hotel->bills->DropMoneyTips({.price = tips,
                                         .from = GetNode().Position() + engine::kUp,
                                         .source = MoneySourceTarget::Tips_Vip,
                                         .collectDelay = 0.5f,
                                         .force = 2.5f,
                                         .triggersPiggyBank = true});
}

}  // namespace game
