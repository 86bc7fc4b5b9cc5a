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
/// A lesson that asks to begin while another runs takes over when it is more important, else it waits. When none waits,
/// the first of the configuration that can begin does.
class TutorialService : public engine::Mortal {
 public:
  TutorialService(HotelsController& hotels, TutorialData data);
  ~TutorialService() override;

  engine::Event<TutorialStateNew> OnTutorialMainPartCompleted;  // saved already

  /// Also true for what no lesson teaches yet, so that nothing waits for it.
  bool WasTutorialCompleted(TutorialStateNew state) const;
  TutorialStateNew CurrentTutorialState() const;
  /// By a lesson, unless that only waits for him to try what he has seen.
  bool IsPlayerHeld() const { return _turn != nullptr; }
  /// Where the active lesson wants him to go.
  engine::Node* FindArrow() const;
  /// What the player has learned without the lesson.
  void SetTutorialCompleted(TutorialStateNew state);
  /// For developers.
  void CompleteAllTutorials();
  TutorialEventsListener& EventsListener() { return _eventsListener; }

  // --- From the lessons ---
  void TutorialState_Triggered(HotelTutorialState& lesson);
  void TutorialState_OnShown(HotelTutorialState& lesson);
  void TutorialState_OnMainPartCompleted(HotelTutorialState& lesson);
  /// Without its main part the active one comes again when the hotel opens next. It does nothing after this.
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
  Queue _abortedTutorials;                                    // taken over, to be resumed
  engine::Ref<HotelTutorialState> _activeState;
  engine::Ref<HotelTutorialState> _pendingState;  // waits for its turn to come before the player
  std::unique_ptr<TutorialStage> _stage;          // of the active one
  Turn _turn;                                     // until all of it was shown
  bool _wereTutorialsInitialized = false;
  double _lastLessonEnd = -1;  // real time; none since the start of the game

  /// They may have ended from within their own code.
  std::vector<std::unique_ptr<engine::Mortal>> _putAway;

  Queue _waiting;                                 // asked to begin; do so in a calm moment
  engine::Ref<TutorialHotelRootsHelper> _places;  // of the open hotel, which may do without
};

}  // namespace game
