#pragma once

#include "core/HotelId.h"
#include "core/ReactiveEvent.h"
#include "engine/scene/Component.h"
#include "engine/task/Task.h"
#include "hotel/LoadState.h"

namespace game {

class GameSession;

/// Reaches each listener: an error of one stays with it.
class HotelNews {
 public:
  using Listener = engine::Handler<GameSession&>;

  void Add(Listener listener);
  void Add(auto* object, auto method) { Add(Listener(object, method)); }
  void Remove(auto* object, auto method) { std::erase(_listeners, Listener(object, method)); }
  void Raise(GameSession& hotel) const;

 private:
  std::vector<Listener> _listeners;
};

/// Owns the open hotel for the whole run: opens the first one, switches between hotels, and saves the game every three
/// seconds, when the player looks away, and at the end.
class HotelsController : public engine::Component {
 public:
  static inline LoadState CurrentState = LoadState::None;

  HotelNews OnHotelEntered;       // its bus is there, and silent so far
  HotelNews OnHotelLoaded;        // it can be played
  HotelNews OnHotelClosed;        // just before its session is taken down
  engine::Event<> OnInitialized;  // once, after the first hotel
  engine::Event<> OnSaved;        // all preferences belong together now; they are written next

  /// The last hotel that was loaded, also for those who come later.
  game::ReactiveEvent<engine::Ref<GameSession>> HotelLoadedReactive;

  /// Brings up the hotel of a scene that has just been loaded.
  std::function<engine::Task<>(GameSession&)> openHotel;
  /// After the close of a hotel still its session, until the next one takes its place; none before the first.
  engine::Ref<GameSession> Session;

  void OnPaused(bool isPaused) override;
  void OnDisabled() override;
  void OnDestroyed() override;

  /// Once, at start-up: ready when the first hotel can be played.
  engine::Task<> Initialize();
  bool IsHotelLoaded() const { return static_cast<bool>(Session); }

  /// Closes the open hotel and opens this one, also when it is the same. While another one is on its way this waits for
  /// it; a second request for the hotel that was asked for last is dropped. A failure is shown to the player, who tries
  /// again or goes to the first hotel.
  engine::Task<> LoadHotel(HotelId hotel);
  /// Whether its content is here.
  bool CheckCanSwitchHotel(HotelId hotel) const;
  /// Fetches the content of a hotel where it is missing, and says whether it is here now. Opens nothing.
  void TryLoadHotel(HotelId hotel, std::function<void(bool isHere)> completeAction);
  /// The one whose content was missing when the player wanted to enter it last, until he comes there; stored.
  static HotelId AwaitedHotel();
  void DeinitializeCurrentHotel();
  void SetHotelSound(HotelId hotel);

  /// Writes everything as it is at this moment, so that money and what it bought never part. In the background; when
  /// the disk refuses, the player is told once.
  void AutoSave();
  /// The same, written when it returns. False when it isn't: too early, or the disk refuses.
  bool SaveNow();

  /// A hotel other than the first was opened once.
  static bool WasNewHotelVisited();

 private:
  void PutIntoPreferences();
  engine::Task<bool> TryOpen(HotelId hotel);
  engine::Task<> Open(HotelId hotel);
  engine::Task<engine::Ref<GameSession>> LoadSession(HotelId hotel);
  void CheckFirstSeasonalVisit(HotelId hotel);
  void CloseSession(bool isLeft);
  engine::Task<> Download(HotelId hotel, std::function<void(bool isHere)> completeAction);

  bool _isReady = false;
  bool _isOpen = false;
  bool _wasToldOfDisk = false;
  HotelId _lastRequested = HotelId::None;
  int _turn = 0, _nextTurn = 0;  // of the requests to open a hotel; equal when there are none
};

}  // namespace game
