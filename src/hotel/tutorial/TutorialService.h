#pragma once

#include <memory>
#include <vector>

#include "core/PrefsValues.h"
#include "engine/base/Event.h"
#include "engine/task/Task.h"
#include "hotel/GameEventsService.h"
#include "hotel/tutorial/HotelTutorialState.h"
#include "hotel/tutorial/TutorialEventsListener.h"

namespace game {
class TutorialHotelRootsHelper;

/// Leads the player through the game, one lesson at a time, each once in his life.
///
/// A lesson that asks to begin while another one runs interrupts it if it is more important, or else waits. When none
/// waits, the first one in the configuration that can begin does.
class TutorialService : public engine::Mortal {
 public:
  TutorialService(HotelsController& hotels, TutorialData data);
  ~TutorialService() override;

  // raised when a lesson reports that the player has understood it
  engine::Event<TutorialStateNew> OnTutorialMainPartCompleted;

  /// Also true for a lesson that isn't registered, so that nothing waits for it.
  bool WasTutorialCompleted(TutorialStateNew state) const;
  TutorialStateNew CurrentTutorialState() const;
  /// Whether a lesson is being shown; false once it only waits for the player to try what he has seen.
  bool IsPlayerHeld() const { return _turn != nullptr; }
  /// The arrow where the active lesson wants the player to go; null without one.
  engine::Node* FindArrow() const;
  /// Saves that the player knows what this lesson teaches. Hotels that open from now on don't teach it.
  void SetTutorialCompleted(TutorialStateNew state);
  /// For developers.
  void CompleteAllTutorials();
  TutorialEventsListener& EventsListener() { return _eventsListener; }

  // --- From the lessons ---
  void TutorialState_Triggered(HotelTutorialState& lesson);
  void TutorialState_OnShown(HotelTutorialState& lesson);
  void TutorialState_OnMainPartCompleted(HotelTutorialState& lesson);
  /// Ends the lesson, with its tasks and listeners. If it was active and its main part wasn't completed, it comes again
  /// when the hotel next opens.
  void TutorialState_OnFinished(HotelTutorialState& lesson);

 private:
  using Queue = std::vector<engine::Ref<HotelTutorialState>>;

  void CheckDepricatedPrefs();
  void CheckChunkCompleted(TutorialStateNew state);
  void AddLesson(const TutorialStateInfo& info);

  HotelTutorialState* FindNext();
  void StartNext();
  static engine::Task<> StartInCalm(HotelTutorialState& lesson, TutorialService& service);
  static engine::Task<> Start(HotelTutorialState& lesson, TutorialService& service);
  void CompleteCurrentTutorial(bool byHigherState);
  void EndStage();
  void Drop(HotelTutorialState& lesson);
  void DropAll();
  bool MustWait(const TutorialStateInfo& lesson) const;

  void HotelsController_OnHotelLoaded(GameSession& session);
  void HotelsController_OnHotelClosed(GameSession& session);
  void HotelsController_OnInitialized();

  TutorialData _tutorialData;
  PrefsJson<std::vector<int>> _completed;
  TutorialEventsListener _eventsListener;

  std::vector<std::unique_ptr<HotelTutorialState>> _lessons;  // of the open hotel, still to be taught
  Queue _nextTutorialsQueue;                                  // asked to begin; the most important first
  Queue _abortedTutorials;                                    // interrupted by more important ones, to be resumed
  engine::Ref<HotelTutorialState> _activeState;
  engine::Ref<HotelTutorialState> _pendingState;  // waits for its turn from the GameEventsService
  std::unique_ptr<TutorialStage> _stage;          // of the active lesson
  Turn _turn;                                     // held until the whole lesson was shown
  bool _wereTutorialsInitialized = false;
  double _lastLessonEnd = -1;  // real time; below 0: no lesson since the start of the game

  /// Ended lessons and stages. They are destroyed later, since the call that ended them may come from their own code.
  std::vector<std::unique_ptr<engine::Mortal>> _putAway;

  Queue _waiting;                                 // asked to begin, but may not yet
  engine::Ref<TutorialHotelRootsHelper> _places;  // the open hotel's own conditions for lessons; empty when it has none
};

}  // namespace game
