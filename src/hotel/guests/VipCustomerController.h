#pragma once

#include <memory>
#include <optional>

#include "core/Saved.h"
#include "core/State.h"
#include "economy/balance/IngameOfferData.h"
#include "engine/task/Task.h"
#include "hotel/guests/VipCustomer.h"

namespace game {

#define HOTEL_VIP_STATES(X) X(None, 0) X(Create, 1) X(Come, 2) X(Wait, 3) X(GoToRoom, 4) X(Sleep, 5) X(GoAway, 6)
ENGINE_ENUM(VipClientState, HOTEL_VIP_STATES)

/// A special guest counts as served when he reaches `GoToRoom`. That happens once, even if he has to come again (see
/// `TipsOfInvited`).
struct OnVipCustomerStateChanged {
  engine::Ref<VipCustomer> customer;  // on `Create`, still the previous one
  VipClientState prevState = VipClientState::None;
  VipClientState newState = VipClientState::None;
};

/// Lets special guests come, one at a time. Each waits a while for the player, who may give him a room ahead of
/// everybody in line.
class VipCustomerController : public engine::Component {
 public:
  engine::Ref<engine::Node> vipComePoint;
  engine::Ref<engine::Node> temporaryTargetPoint;  // where he heads until there is a room
  engine::Event<> OnVipConditionFulfilled;

  static inline const Saved<bool> WasVipLaunched{"WasVipLaunched"};

  static void Describe(engine::Fields<VipCustomerController>& fields);
  void OnUpdate() override;

  void Initialize(GameSession& session);
  /// Brings a special guest at once, and counts the lesson about him as completed.
  void ForceSendVip();

  bool CanShowVip() const { return _canShowVip; }
  VipClientState CurrentVipState() const { return _state.CurrentState(); }
  VipCustomer* Vip() const { return _vip.Get(); }

 private:
  const IngameOfferData::IngameOfferInfo& Settings() const;
  engine::Task<> Unlock();

  engine::Task<> ReceiveVip();
  engine::Task<> CreateVip();
  engine::Task<bool> WaitForPlayer();
  engine::Task<> LodgeVip();
  engine::Task<> OfferRoom();
  void SetNotificationShown(bool isShown);
  void ShowVip();

  State<VipClientState> _state;
  std::optional<engine::Task<>> _visit;  // of the special guest who is here
  engine::Ref<GameSession> _session;
  engine::Ref<VipCustomer> _vip;
  bool _canShowVip = false;
  bool _wasTutorialCompleted = false;
  bool _isPopupActivated = false;
  bool _hasRoom = false;           // the player has given him a room
  float _currentVipComeTimer = 0;  // seconds since the last special guest left
  float _currentVipStayTimer = 0;  // seconds that he has waited for the player
};

}  // namespace game
