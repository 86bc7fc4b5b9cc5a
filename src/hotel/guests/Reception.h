#pragma once

#include <functional>
#include <vector>

#include "economy/StaffIds.h"
#include "engine/assets/Assets.h"
#include "engine/base/OrderedMap.h"
#include "engine/task/Task.h"
#include "hotel/BaseObject.h"
#include "hotel/upgrades/ActivateZone.h"

namespace engine {
class Animator;
}
namespace game {
class BaseUpgrader;
class Concierge;
class GameSession;
class Indicator;

class Apartment;
class Customer;
class MoneyCollector;
class Reception;
class StackOfMoney;

/// Where the player checks guests in. While a character with a `Concierge` component stands here, he is one of the
/// reception's concierges.
class ReceptionZone : public ActivateZone {
 public:
  engine::Ref<Reception> reception;

  static void Describe(engine::Fields<ReceptionZone>& fields) { fields.Inherit<ActivateZone>(); }
  void OnTriggerEnter(engine::Collider& other) override;
  void OnTriggerExit(engine::Collider& other) override;
};

/// Gives rooms to guests. Each desk has a line of its own; the first free concierge checks the first guest of his line
/// in as soon as there is a free room.
class Reception : public BaseObject {
 public:
  using ConciergeId = game::ConciergeId;

  struct QueueEndPosition {
    ConciergeId Id = ConciergeId::None;
    engine::Ref<engine::Node> transform;  // where the first guest stands; the line extends to its left

    static void Describe(engine::Fields<QueueEndPosition>& fields);
  };

  int maxQueueLength = 10;
  float distanceBetweenCustomer = 2;
  // one for each desk, hired or not, then the player while he stands here
  std::vector<engine::Ref<Concierge>> concierges;
  engine::Ref<ReceptionZone> zone;
  engine::Ref<engine::Animator> lobbyBorderAnimator;
  std::vector<QueueEndPosition> positions;
  engine::Ref<MoneyCollector> moneyCollector;
  engine::Ref<StackOfMoney> stack;
  engine::Ref<BaseUpgrader> upgrader;  // a level for each hired concierge

  static void Describe(engine::Fields<Reception>& fields);

  void Initialize(GameSession& gameSession);
  /// Brings a hired concierge to his desk.
  void AddConcierge(ConciergeId id);
  /// The reception's own node when no concierge has this id.
  engine::Node& GetConciergePosition(ConciergeId id) const;
  void RegisterConcierge(Concierge& concierge);
  void UnRegisterConcierge(Concierge& concierge);
  bool HasConcierges() const;
  bool HasFreeApartment() const;
  /// True once the first guest has come to a desk, and from then on.
  bool HasHadGuest() const { return _hasHadGuest; }
  void SetZoneBounce(bool isBouncing);
  /// None for a desk that isn't in use.
  Indicator* GetIndicator(ConciergeId id) const;

  /// Gives the guest the first free room, or else cleans a dirty one for him; waits while there is neither. Nobody else
  /// gets a room meanwhile.
  engine::Task<> SendVipCustomer(engine::Ref<Customer> customer, std::function<void()> completeAction);

 private:
  using Line = std::vector<engine::Ref<Customer>>;  // front of the line first

  engine::Task<> Prepare();
  engine::Task<> Working();
  void StartNextCheckIn();
  engine::Task<> Serve(engine::Ref<Apartment> room, engine::Ref<Concierge> concierge, engine::Ref<Customer> customer);
  engine::Task<> WaitAtDesk(ConciergeId desk);
  void TakeRent(Apartment& room, const Customer& customer, ConciergeId desk);
  void DropTips(const Apartment& room, const Customer& customer);
  engine::Task<> SendCustomerToAppartment(engine::Ref<Apartment> room, engine::Ref<Customer> customer, float seconds,
                                          std::function<void()> afterSleepAction,
                                          std::function<void()> completeRoomVisitAction);

  engine::Task<> FillQueue(ConciergeId desk);
  engine::Task<> MoveQueue(ConciergeId desk);
  engine::Task<> AddCustomers(ConciergeId desk, int length, engine::vec3 entrance, float delayBetween);
  engine::Task<> AnnounceHead(ConciergeId desk, bool isNewLine);
  void WalkToPlace(ConciergeId desk, const engine::Ref<Customer>& customer);
  engine::vec3 TakePlaceAtDesk(ConciergeId desk, const engine::Ref<Customer>& customer);
  const QueueEndPosition* QueueEnd(ConciergeId desk) const;

  void AddIndicator(ConciergeId desk);
  void UpdateVisibilityIndicators() const;
  void AnnounceConcierges() const;
  Concierge* GetFreeConcierge() const;
  bool IsServedByPlayer() const;
  bool WasFirstCustomerServed() const;

  engine::Ref<GameSession> _session;
  engine::OrderedMap<ConciergeId, Line> _generalQueue;
  engine::OrderedMap<ConciergeId, Line> _served;  // two guests while the player helps the hired concierge
  engine::OrderedMap<ConciergeId, engine::Ref<Indicator>> _indicators;
  bool _isStopped = false;
  bool _hasHadGuest = false;
};

}  // namespace game
