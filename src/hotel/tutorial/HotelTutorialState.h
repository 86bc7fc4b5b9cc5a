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
/// It belongs to the feature that it explains, which names it in its `Register`:
///   RegisterLesson<BuyNewRoom>(TutorialStateNew::BuyNewRoom);
/// and content/config/TutorialData.json says when its turn comes.
class HotelTutorialState : public engine::Mortal {
 public:
  const TutorialStateInfo& StateInfo() const { return _stateInfo; }
  /// It teaches now; else whatever happens the player has found by himself.
  bool IsTeaching() const;

  /// When the hotel opens, unless the lesson is known: hides what it will reveal, and waits for its moment.
  virtual void Initialize() {}
  /// It won't begin any more in this hotel. `completed`: the player knows it, maybe since long ago.
  virtual void Deinitialize(bool completed) { (void)completed; }
  /// Teaches; the lesson is over with the task, also when that fails. Whatever it takes from the player it takes by the
  /// stage, which gives everything back. The task belongs to the stage, so that it ends with it:
  ///   engine::Task<> Enter(TutorialStage& stage) override { return ShowRoom(stage, *this); }
  virtual engine::Task<> Enter(TutorialStage& stage) = 0;
  /// Asked when the hotel opens: there is no need for it any more.
  virtual bool IsFinished() const { return false; }
  virtual bool CanLaunch() const = 0;

  /// It wants to begin.
  void SendTriggered();
  /// All has been shown, and the rest is up to the player: others may come before him meanwhile. Who leaves now is
  /// taught again.
  void SendShown();
  /// The player has understood: it won't come again, and others may come before the player while it runs on.
  void SendMainPartCompleted();
  /// There is no need for it any more, whether it has begun or not.
  void SendFinished();
  /// Whoever opens the popup by himself needs no lesson about it.
  void FinishWhenFound(PopupType popup);

 private:
  friend class TutorialService;
  TutorialStateInfo _stateInfo;
};

using LessonMaker = std::unique_ptr<HotelTutorialState> (*)();
void RegisterLesson(TutorialStateNew state, LessonMaker make);
/// None for a lesson that nobody teaches yet.
LessonMaker FindLesson(TutorialStateNew state);

template <class T>
void RegisterLesson(TutorialStateNew state) {
  RegisterLesson(state, [] { return std::unique_ptr<HotelTutorialState>(std::make_unique<T>()); });
}

}  // namespace game
