/*
 * Decides which lesson runs, one at a time, and remembers which ones the player knows. When a
 * hotel loads, its lessons are made from the configuration; known ones are dropped at once, the
 * others may trigger themselves. A trigger starts the lesson, queues it or leaves it waiting for a
 * calm moment. Start awaits a turn among the game events, builds the stage and runs Enter. A
 * running lesson ends through EndStage and then Drop, unless it is kept to be resumed.
 * _pendingState and _activeState keep a second lesson from starting meanwhile.
 */
#include "hotel/tutorial/TutorialService.h"

#include <algorithm>

#include "core/CloudPlayerPrefs.h"
#include "core/ServiceLocator.h"
#include "economy/balance/TessomGameConfig.h"
#include "engine/App.h"
#include "engine/base/Log.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/HotelsController.h"
#include "hotel/Moments.h"
#include "hotel/tutorial/CharacterGoalsHandler.h"
#include "hotel/tutorial/TutorialHotelRootsHelper.h"
#include "hotel/tutorial/TutorialStage.h"
#include "hotel/upgrades/BaseUpgrader.h"

namespace game {

using enum TutorialStateNew;

namespace {

template <class T>
bool Has(const std::vector<T>& list, const T& value) {
  return std::ranges::find(list, value) != list.end();
}

}  // namespace

TutorialService::TutorialService(HotelsController& hotels, TutorialData data)
    : _tutorialData(std::move(data)), _completed("TutorialCompletedStates", std::make_shared<std::vector<int>>()) {
  // Comes before the subscriptions, so that old progress counts already when the first lessons are
  // made.
  CheckDepricatedPrefs();
  hotels.OnHotelLoaded.Add(this, &TutorialService::HotelsController_OnHotelLoaded);
  hotels.OnHotelClosed.Add(this, &TutorialService::HotelsController_OnHotelClosed);
  hotels.OnInitialized.Add(this, &TutorialService::HotelsController_OnInitialized);
}

TutorialService::~TutorialService() = default;

// --- What the player knows ---

bool TutorialService::WasTutorialCompleted(TutorialStateNew state) const {
  // A state without a registered lesson counts as known, so nothing waits for a lesson that can't
  // come.
  return !FindLesson(state) || Has(*_completed.Value(), static_cast<int>(state));
}

void TutorialService::SetTutorialCompleted(TutorialStateNew state) {
  // Looks in the list itself: WasTutorialCompleted is also true for an unregistered lesson, whose
  // state would then never be stored.
  if (Has(*_completed.Value(), static_cast<int>(state))) return;
  _completed.Value()->push_back(static_cast<int>(state));
  _completed.Save();
}

void TutorialService::CompleteAllTutorials() {
  for (const engine::EnumEntry& state : TableOf(None).Entries()) {
    if (state.value != static_cast<int>(None)) SetTutorialCompleted(static_cast<TutorialStateNew>(state.value));
  }
  // Comes after the marking, so that Deinitialize learns that the lessons are completed.
  DropAll();
}

void TutorialService::CheckChunkCompleted(TutorialStateNew state) {
  const auto& chunks = _tutorialData.tutorialStatesChunks;
  // The first group that contains the state decides; later ones aren't looked at.
  const auto chunk = std::ranges::find_if(chunks, [state](const TutorialChunk& one) { return Has(one.states, state); });
  if (chunk == chunks.end()) return;
  for (const TutorialStateNew other : chunk->states) {
    if (!WasTutorialCompleted(other)) SetTutorialCompleted(other);
  }
}

/// Older releases kept a counter of steps and two flags.
void TutorialService::CheckDepricatedPrefs() {
  const auto take = [](const char* key) {
    const int value = CloudPlayerPrefs::GetInt(key);
    // Deleted once read, so that the old value is converted a single time.
    if (CloudPlayerPrefs::HasKey(key)) CloudPlayerPrefs::DeleteKey(key);
    return value;
  };
  constexpr std::pair<int, TutorialStateNew> kSteps[] = {
      {1, FirstCustomerServe}, {1, BuyNewRoom},      {1, SecondCustomerServe}, {6, ToiletFill},
      {8, VipServe},           {9, SecondHotelShow}, {10, VendingServe},       {12, PoolTowelsServe},
  };
  const int steps = take("tutorialStep_Hotel_1");
  for (const auto& [last, state] : kSteps) {
    // The counter must have passed the step: 9 completes the lessons listed with 1, 6 and 8, but
    // not SecondHotelShow, listed with 9.
    if (steps > last) SetTutorialCompleted(state);
  }
  if (take("WasGoalButtonShown") == 1) SetTutorialCompleted(GoalButtonUse);
  if (take("WasGuestsTutorialShown") == 1) SetTutorialCompleted(SpecialGuestServe);
}

// --- The lessons of a hotel ---

void TutorialService::HotelsController_OnHotelLoaded(GameSession& session) {
  _eventsListener.SetSession(session);
  _places = session.Hotel->GetNode().GetBelow<TutorialHotelRootsHelper>();
  if (_places) _places->Initialize();
  if (Remote().isGoalPointerEnabled != 0) session.Hotel->GetNode().Add<CharacterGoalsHandler>();
  for (const TutorialStateInfo& info : _tutorialData.states) AddLesson(info);
  // Set only when all lessons exist. One that triggers itself in Initialize is queued until then,
  // so StartNext chooses by priority and not by the order of creation.
  _wereTutorialsInitialized = true;
  StartNext();
}

/// Shows a returning player what he can buy next.
void TutorialService::HotelsController_OnInitialized() {
  const auto* session = ServiceLocator<GameSession>::Get();
  if (!session || Remote().isGoalPointerEnabled != 1 || !WasTutorialCompleted(BuyNewRoom)) return;
  const Hotel& hotel = *session->Hotel;
  // The second hotel has a lesson of its own that must be known first.
  if (hotel.id == HotelId::Hotel_2 && !WasTutorialCompleted(SecondHotelShow)) return;
  for (const auto& upgrader : hotel.UpgradableObjects) upgrader->SetShouldPreviewUpgrade(true);
}

void TutorialService::AddLesson(const TutorialStateInfo& info) {
  const LessonMaker make = FindLesson(info.state);
  if (!make) return engine::LogError("There is no lesson for {}", engine::ToName(info.state));
  HotelTutorialState& lesson = *_lessons.emplace_back(make());
  // The info must be there before Initialize, which may trigger the lesson at once and so needs
  // its priority.
  lesson._stateInfo = info;
  const bool wasCompleted = WasTutorialCompleted(info.state);
  if (!wasCompleted && !lesson.IsFinished()) return lesson.Initialize();
  // IsFinished found the lesson unnecessary, so it is stored as known. Such a lesson is dropped
  // without ever being initialized.
  if (!wasCompleted) SetTutorialCompleted(info.state);
  Drop(lesson);
  CheckChunkCompleted(info.state);
}

void TutorialService::HotelsController_OnHotelClosed(GameSession&) {
  _wereTutorialsInitialized = false;
  DropAll();
  // Destroys the lessons and the stage that DropAll has just moved here.
  _putAway.clear();
}

void TutorialService::DropAll() {
  EndStage();
  while (!_lessons.empty()) Drop(*_lessons.front());
  _nextTutorialsQueue.clear();
  _abortedTutorials.clear();
  _waiting.clear();
}

/// Also ends the lesson's listeners and tasks, and empties its places in the queues.
void TutorialService::Drop(HotelTutorialState& lesson) {
  // Must come first, while the lesson is still alive.
  lesson.Deinitialize(WasTutorialCompleted(lesson.StateInfo().state));
  const auto place = std::ranges::find(_lessons, &lesson, &std::unique_ptr<HotelTutorialState>::get);
  lesson.EndBoundWork();
  lesson.EndLife();
  // Moved, not destroyed: the call may come from the lesson's own code, as with SendFinished, and
  // that code has yet to return.
  _putAway.push_back(std::move(*place));
  _lessons.erase(place);
}

// --- Whose turn it is ---

bool TutorialService::MustWait(const TutorialStateInfo& lesson) const {
  const auto condition = _places ? _places->TryGetConditionForTutorial(lesson.state) : nullptr;
  // The hotel's condition binds all lessons, even those that can't wait.
  if (condition && !condition->IsTrue()) return true;
  const auto* moments = ServiceLocator<Moments>::Get();
  // Without canWait or isOffer none of the time rules below apply, not even afterLesson.
  if (!moments || !(lesson.canWait || lesson.isOffer)) return false;
  const double now = engine::App::Get().time.realNow;
  const bool isGreeting = now < moments->pace.calm;  // the first minutes after the start belong to the daily gifts
  if (lesson.afterLesson > 0 && (_activeState || _pendingState || isGreeting)) return true;
  // With a lesson ended at 100 and afterLesson 30, this holds the next one back until 130.
  if (_lastLessonEnd >= 0 && now < _lastLessonEnd + lesson.afterLesson) return true;
  // Offers ignore calm. For the rest, calm below 0 asks for the usual pause, while 0 or more is
  // passed on as the lesson's own.
  if (lesson.isOffer) return !moments->HasComeForOffer();
  if (lesson.calm < 0) return !moments->HasCome();
  return !(lesson.afterLesson > 0 ? moments->HasComeAfter(lesson.calm) : moments->HasComeForHelp(lesson.calm));
}

TutorialStateNew TutorialService::CurrentTutorialState() const {
  return _activeState ? _activeState->StateInfo().state : None;
}

engine::Node* TutorialService::FindArrow() const { return _stage ? _stage->FindArrow() : nullptr; }

HotelTutorialState* TutorialService::FindNext() {
  const auto canLaunch = [](const auto& lesson) { return lesson && lesson->CanLaunch(); };
  // Interrupted lessons come first, then those that asked, by priority, and last the hotel's list
  // in the order of the configuration. Queued lessons passed MustWait before they got there, so
  // only the list is checked for it.
  for (Queue* queue : {&_abortedTutorials, &_nextTutorialsQueue}) {
    const auto found = std::ranges::find_if(*queue, canLaunch);
    if (found == queue->end()) continue;
    // Read before the erase, which invalidates the iterator.
    HotelTutorialState* next = found->Get();
    queue->erase(queue->begin(), found + 1);  // those skipped had their turn and couldn't begin: they have to ask again
    return next;
  }
  const auto found = std::ranges::find_if(
      _lessons, [&](const auto& lesson) { return canLaunch(lesson) && !MustWait(lesson->StateInfo()); });
  return found == _lessons.end() ? nullptr : found->get();
}

void TutorialService::StartNext() {
  if (_activeState || _pendingState) return;
  if (HotelTutorialState* next = FindNext()) Start(*next, *this).Detach();
}

/// The task ends with the lesson, like that of `Start`.
engine::Task<> TutorialService::StartInCalm(HotelTutorialState& lesson, TutorialService& service) {
  // One wait per lesson is enough; a further trigger meanwhile changes nothing.
  if (Has(service._waiting, engine::Ref(lesson))) co_return;
  service._waiting.emplace_back(lesson);
  co_await engine::Until([&] { return !service.MustWait(lesson.StateInfo()) && lesson.CanLaunch(); });
  // Must come before the trigger: if the lesson has to wait again after all, StartInCalm is called
  // anew and would return at once on finding it here.
  std::erase(service._waiting, &lesson);
  service.TutorialState_Triggered(lesson);
}

/// The task ends with the lesson: one that is dropped while it waits for its turn never begins.
engine::Task<> TutorialService::Start(HotelTutorialState& lesson, TutorialService& service) {
  // Set before the wait for a turn, so that lessons triggered meanwhile are queued and not started
  // beside this one.
  service._pendingState = lesson;
  service._turn = co_await The<GameEventsService>().TryShowEvent(GameEventType::Tutorial, lesson);
  if (lesson.StateInfo().isOffer) service._turn = The<Moments>().AsOffer(std::move(service._turn));
  service._putAway.clear();
  service._pendingState = nullptr;
  service._activeState = lesson;
  service._stage = std::make_unique<TutorialStage>(*The<GameSession>().Hotel);
  try {
    co_await lesson.Enter(*service._stage);
  } catch (const std::exception& error) {
    engine::LogError("The lesson {} failed: {}", engine::ToName(lesson.StateInfo().state), error.what());
  }
  // The lesson may have ended during Enter, by SendFinished or because another took over; then
  // there is nothing left to finish. A lesson that threw is finished here too, which lets the next
  // one start.
  if (service._activeState == &lesson) lesson.SendFinished();
}

void TutorialService::TutorialState_Triggered(HotelTutorialState& lesson) {
  if (_activeState == &lesson || _pendingState == &lesson) return;
  if (MustWait(lesson.StateInfo())) return StartInCalm(lesson, *this).Detach();
  const int priority = lesson.StateInfo().priority;
  if (_activeState) {
    const int active = _activeState->StateInfo().priority;
    // At equal priority the running lesson gives way only when its main part is done. Against an
    // unfinished lesson of priority 2, another 2 is queued, while a 3 takes over.
    if (priority > active || (priority == active && WasTutorialCompleted(CurrentTutorialState()))) {
      CompleteCurrentTutorial(priority > active);
      return Start(lesson, *this).Detach();
    }
  } else if (_wereTutorialsInitialized && !_pendingState) {
    return Start(lesson, *this).Detach();
  }
  Queue& queue = _nextTutorialsQueue;
  if (Has(queue, engine::Ref(lesson))) return;
  const auto isLess = [priority](const auto& other) { return other && other->StateInfo().priority < priority; };
  // Goes before the first lower priority, so equals keep the order in which they asked: in 5, 3, 1
  // a new 3 lands just before the 1.
  queue.insert(std::ranges::find_if(queue, isLess), lesson);
}

void TutorialService::TutorialState_OnShown(HotelTutorialState& lesson) {
  // Gives up the turn but leaves the stage, so the lesson runs on.
  if (_activeState == &lesson) _turn = nullptr;
}

void TutorialService::TutorialState_OnMainPartCompleted(HotelTutorialState& lesson) {
  SetTutorialCompleted(lesson.StateInfo().state);
  TutorialState_OnShown(lesson);
  OnTutorialMainPartCompleted.Raise(lesson.StateInfo().state);
  // A lesson can be understood without having begun; then there is nothing to hand over.
  if (_activeState != &lesson) return;
  const int priority = lesson.StateInfo().priority;
  // Once the main part is done, a queued lesson of at least equal priority needn't wait for the
  // rest. Lower ones wait for the real end.
  const auto next = std::ranges::find_if(_nextTutorialsQueue, [priority](const auto& other) {
    return other && other->CanLaunch() && other->StateInfo().priority >= priority;
  });
  if (next == _nextTutorialsQueue.end()) return;
  // Refers to the lesson, not to its place in the queue, which the next line removes.
  HotelTutorialState& successor = **next;
  _nextTutorialsQueue.erase(next);
  CompleteCurrentTutorial(false);
  Start(successor, *this).Detach();
}

void TutorialService::TutorialState_OnFinished(HotelTutorialState& lesson) {
  if (_activeState == &lesson) {
    // Doesn't mark the lesson as known: for a running one that takes SendMainPartCompleted. One
    // that hasn't begun is marked below.
    CompleteCurrentTutorial(false);
  } else {
    SetTutorialCompleted(lesson.StateInfo().state);
    Drop(lesson);
  }
  StartNext();
}

void TutorialService::CompleteCurrentTutorial(bool byHigherState) {
  // Taken before EndStage, which clears _activeState.
  HotelTutorialState& lesson = *_activeState;
  EndStage();
  if (byHigherState && lesson.StateInfo().isRenewable && !WasTutorialCompleted(lesson.StateInfo().state)) {
    // It stays in _lessons, alive, and FindNext offers it before the others; Enter then runs from
    // the start.
    _abortedTutorials.emplace_back(lesson);
  } else {
    Drop(lesson);
  }
}

void TutorialService::EndStage() {
  // Cleared before the stage ends, so that Start doesn't take the lesson for active and finish it
  // again.
  _activeState = nullptr;
  _turn = nullptr;
  // Without a stage no lesson was running, so _lastLessonEnd keeps its value.
  if (!_stage) return;
  _lastLessonEnd = engine::App::Get().time.realNow;
  _stage->End();
  // Kept for now, because the call may come from the task that is using this stage.
  _putAway.push_back(std::move(_stage));
}

}  // namespace game
