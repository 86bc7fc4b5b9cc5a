#pragma once

#include "core/HotelId.h"
#include "core/ReactiveEvent.h"
#include "engine/scene/Component.h"
#include "engine/task/Task.h"
#include "hotel/LoadState.h"

namespace game {

class GameSession;

/// An event that reaches every listener, even when one of them throws.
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
/// seconds, when it goes to the background, and at the end.
class HotelsController : public engine::Component {
 public:
  static inline LoadState CurrentState = LoadState::None;

  HotelNews OnHotelEntered;       // its event bus exists, but nothing was sent on it yet
  HotelNews OnHotelLoaded;        // it can be played
  HotelNews OnHotelClosed;        // just before its session is taken down
  engine::Event<> OnInitialized;  // once, after the first hotel
  engine::Event<> OnSaved;        // all preferences are consistent now; they are written next

  /// The last hotel that was loaded; later subscribers are told of it at once.
  game::ReactiveEvent<engine::Ref<GameSession>> HotelLoadedReactive;

  /// Starts the hotel in a scene that has just been loaded.
  std::function<engine::Task<>(GameSession&)> openHotel;
  /// Still the last hotel's session while that hotel closes. Empty once its scene is gone, until the next hotel is
  /// open.
  engine::Ref<GameSession> Session;

  void OnPaused(bool isPaused) override;
  void OnDisabled() override;
  void OnDestroyed() override;

  /// Once, at start-up: ready when the first hotel can be played.
  engine::Task<> Initialize();
  bool IsHotelLoaded() const { return static_cast<bool>(Session); }

  /// Closes the open hotel and opens this one, even if it is the same. While a hotel is being opened, the request
  /// waits, or is dropped if it repeats the last one. If it fails, the player is asked to try again or to go to the
  /// first hotel.
  engine::Task<> LoadHotel(HotelId hotel);
  /// Whether the hotel's content is on this device.
  bool CheckCanSwitchHotel(HotelId hotel) const;
  /// Fetches the content of a hotel where it is missing, and says whether it is here now. Opens nothing.
  void TryLoadHotel(HotelId hotel, std::function<void(bool isHere)> completeAction);
  /// The hotel that the player last wanted to enter while its content was missing. Stored until he enters it.
  static HotelId AwaitedHotel();
  void DeinitializeCurrentHotel();
  void SetHotelSound(HotelId hotel);

  /// Saves everything as of the same moment, so that the player's money always matches what he has bought. Writes in
  /// the background; when the disk refuses, the player is told once.
  void AutoSave();
  /// Saves like `AutoSave`, and has written everything when it returns. False when it couldn't: the disk refuses, the
  /// saved game isn't loaded yet, or the next start will replace it.
  bool SaveNow();

  /// Whether the player has ever opened a hotel other than the first.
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
  int _turn = 0, _nextTurn = 0;  // requests to open a hotel: how many are done, and how many were made
};

}  // namespace game
