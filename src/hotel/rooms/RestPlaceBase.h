#pragma once

#include <vector>

#include "core/State.h"
#include "hotel/rooms/Apartment.h"

namespace game {
class BaseUpgrader;
class Customer;
class GameSession;

/// A place where one guest at a time rests, and which he leaves dirty: a sunbed, a seat by the fire, a tub. Each is
/// bought by itself.
class RestPlaceBase : public BaseObject {
 public:
  using ApartmentState = Apartment::ApartmentState;

  std::vector<engine::Ref<CleaningZone>> cleaningZones;
  std::vector<engine::Ref<engine::Node>> usedItems;  // seen while somebody rests here
  engine::Ref<engine::Node> playerPoint;             // where a guest stops, and how he then faces
  engine::Ref<engine::Node> seat;                    // where he sits or lies; unset: at `playerPoint`
  engine::Ref<BaseUpgrader> upgrader;

  engine::Ref<Customer> customer;  // whose place it is, even while he is still on his way
  engine::Event<RestPlaceBase&, ApartmentState> OnStateChanged;

  static void Describe(engine::Fields<RestPlaceBase>& fields);
  void OnUpdate() override;
  void ResetSavedProgress() override;

  void Initialize(GameSession& session, float useDuration);

  ApartmentState CurrentState() const { return _state.CurrentState(); }
  void SetState(ApartmentState state) { _state.SetState(state); }
  bool IsUnlocked() const;
  bool IsFree() const { return IsUnlocked() && CurrentState() == ApartmentState::Free; }

 private:
  void State_OnChangeState(ApartmentState previous, ApartmentState next);
  void BecomeDirty();
  void Zone_OnStateChanged(CleaningZone& zone, CleaningZone::FurnitureState state);
  std::string StateKey() const;
  void SaveState(ApartmentState state) const;

  game::State<ApartmentState> _state;
  engine::Ref<GameSession> _session;
  float _useDuration = 0, _currentUseDuration = 0;
  bool _wasLastZoneCleanedByPlayer = false;
};

}  // namespace game
