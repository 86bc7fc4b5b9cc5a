#pragma once

#include <string>
#include <vector>

#include "core/State.h"
#include "engine/task/Task.h"
#include "hotel/Events.h"
#include "hotel/rooms/ApartmentFadedHelper.h"
#include "hotel/rooms/CleaningZone.h"
#include "hotel/rooms/Room.h"

namespace game {

/// A guest's bedroom: free, given to a guest, slept in, dirty, clean again. Whether it is dirty is saved.
class Apartment : public Room {
 public:
  enum class ApartmentState { Free, Dirty, Reserved, Busy, Cleaning };

  engine::Ref<engine::Node> bedEnterPosition;       // where a guest stands to lie down, and how he then faces
  std::vector<engine::Ref<engine::Node>> LightOff;  // darken the room while somebody sleeps; one for each design
  engine::Ref<engine::Node> cleaningSign;
  engine::Ref<engine::Node> fxClean;
  engine::Ref<engine::Node> sleepVfxRoot;
  engine::Ref<engine::Node> fadeRoot;  // where a lack of water or electricity is shown

  static void Describe(engine::Fields<Apartment>& fields);
  void OnEnabled() override;
  void OnDisabled() override;

  void Initialize(const RoomUnlockInfo* roomInfo, std::shared_ptr<CostData> costs,
                  engine::Camera* worldCamera) override;
  void Deinitialize() override;
  void ResetSavedProgress() override;
  bool IsCleanedByPlayer() const override;

  ApartmentState CurrentState() const { return _state.CurrentState(); }
  bool IsFree() const { return CurrentState() == ApartmentState::Free && !_isBlocked; }
  bool IsReserved() const { return CurrentState() == ApartmentState::Reserved || _isBlocked; }
  bool IsDirty() const { return CurrentState() == ApartmentState::Dirty; }
  bool IsCleaning() const { return CurrentState() == ApartmentState::Cleaning; }
  engine::vec3 BedPosition() const { return bedEnterPosition->Position(); }

  void SetReserved() { _state.SetState(ApartmentState::Reserved); }
  void SetBusy() { _state.SetState(ApartmentState::Busy); }
  void SetDitry() { _state.SetState(ApartmentState::Dirty); }
  void SetCleaning() { _state.SetState(ApartmentState::Cleaning); }
  void SetFree();
  void ForceSetClean();
  /// True while the player chooses its design. Meanwhile no guest gets the room, nothing soils it, and neither darkness
  /// nor red light hides its colours.
  bool IsBlocked() const { return _isBlocked; }
  void SetBlocked(bool isBlocked);

  std::vector<engine::Ref<CleaningZone>> GetCleaningZones() const;

  /// Shows whether the room lacks water or electricity.
  void SetFadeActive(bool isActive, bool immediate);
  void HideShowFade(bool isVisible, bool immediate) { _fadedHelper.SetVisible(isVisible, immediate); }

 private:
  void State_OnChangeState(ApartmentState previous, ApartmentState next);
  void BecomeFree(ApartmentState previous);
  void BecomeDirty();
  void ShowNight();
  void Zone_OnStateChanged(CleaningZone& zone, CleaningZone::FurnitureState state);
  void Hotel_OnInitialized();
  void Upgrader_OnItemLevelChanged(int, bool) { ForceSetClean(); }
  engine::Task<> WatchCleaning();
  std::string StateKey() const;
  void SaveState(ApartmentState state) const;

  game::State<ApartmentState> _state;
  ApartmentFadedHelper _fadedHelper;
  engine::Ref<GameSession> _session;
  std::vector<engine::Ref<CleaningZone>> _dirtyZones;
  bool _isBlocked = false;
  bool _isWatching = false;
  bool _wasLastZoneCleanedByPlayer = false;
};

/// A room can be given out again. Resting places emit this as well, without a `room`.
struct ApartmentIsFree {
  engine::Ref<Apartment> room;
  bool wasCleanedByPlayer = false;
};

}  // namespace game
