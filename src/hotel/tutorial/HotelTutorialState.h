#pragma once

#include <memory>

#include "engine/task/Task.h"
#include "hotel/tutorial/TutorialData.h"
#include "ui/PopupType.h"

namespace game {
class TutorialStage;

/// One lesson, made anew with each hotel that opens. The service says when it may begin; the lesson says when it wants
/// to, when the player has understood, and when it is over.
///
/// It belongs to what it explains, mostly a feature, which names it in its `Register`:
///   RegisterLesson<BuyNewRoom>(TutorialStateNew::BuyNewRoom);
/// and content/config/TutorialData.json says when its turn comes.
class HotelTutorialState : public engine::Mortal {
 public:
  const TutorialStateInfo& StateInfo() const { return _stateInfo; }
  /// True while this lesson runs. A player who does what it teaches by himself, before it begins, no longer needs it.
  bool IsTeaching() const;

  /// Called when the hotel opens, unless the player knows the lesson already: hides what the lesson will reveal, and
  /// waits for its moment.
  virtual void Initialize() {}
  /// Called when the lesson won't begin any more in this hotel. `completed`: the player knows it, perhaps from long
  /// ago.
  virtual void Deinitialize(bool completed) { (void)completed; }
  /// Teaches; the lesson ends when the task does, even by an exception. Whatever it takes from the player (camera,
  /// touches, popups) it takes through the stage, which gives it all back. The task has the stage as its first
  /// argument, and so ends with it:
  ///   engine::Task<> Enter(TutorialStage& stage) override { return ShowRoom(stage, *this); }
  virtual engine::Task<> Enter(TutorialStage& stage) = 0;
  /// Asked when the hotel opens: true when the lesson is no longer needed.
  virtual bool IsFinished() const { return false; }
  virtual bool CanLaunch() const = 0;

  /// Asks the service to begin this lesson.
  void SendTriggered();
  /// Everything has been shown, and the rest is up to the player: popups and camera shows may appear again meanwhile. A
  /// player who leaves now is taught again.
  void SendShown();
  /// The player has understood: the lesson won't be repeated, and popups and camera shows may appear while it runs on.
  void SendMainPartCompleted();
  /// Ends the lesson. One that hasn't begun counts as known from now on, and never begins.
  void SendFinished();
  /// Whoever opens the popup by himself needs no lesson about it.
  void FinishWhenFound(PopupType popup);

 private:
  friend class TutorialService;
  TutorialStateInfo _stateInfo;
};

using LessonMaker = std::unique_ptr<HotelTutorialState> (*)();
void RegisterLesson(TutorialStateNew state, LessonMaker make);
/// Null when the lesson isn't registered.
LessonMaker FindLesson(TutorialStateNew state);

template <class T>
void RegisterLesson(TutorialStateNew state) {
  RegisterLesson(state, [] { return std::unique_ptr<HotelTutorialState>(std::make_unique<T>()); });
}

}  // namespace game
