/*
 * Works out from the crew sizes whether a level hires or trains, and carries that out for each
 * worker concerned. `Upgrade` asks `TurnOf` for the places, `HandleWorker` hires or trains at
 * each, and the base class then raises the level. The worker list and the boost's scaler are
 * shared, so people hired during a boost are fast from the start.
 */
#include "hotel/staff/WorkerUpgrader.h"

#include <algorithm>

#include "core/GameEventSystem.h"
#include "core/ServiceLocator.h"
#include "economy/BoosterUsedEvent.h"
#include "economy/progress/GameData.h"
#include "engine/App.h"
#include "engine/tween/Tween.h"
#include "hotel/GameSession.h"
#include "hotel/staff/Worker.h"
#include "hotel/upgrades/UnlockZone.h"
#include "hotel/upgrades/UpgradeEvents.h"
#include "ui/Feedback.h"
#include "ui/VfxService.h"

namespace game {

void WorkerUpgrader::Describe(engine::Fields<WorkerUpgrader>& fields) {
  fields.Inherit<BaseUpgrader>()
      .Add<&WorkerUpgrader::itemsToEnable>("itemsToEnable")
      .Add<&WorkerUpgrader::itemsToDisable>("itemsToDisable")
      .Add<&WorkerUpgrader::amountUpdateType>("amountUpdateType")
      .Add<&WorkerUpgrader::workerAsset>("workerAsset")
      .Required();
}

void WorkerUpgrader::ShowHired(bool isHired) {
  for (const auto& item : itemsToEnable) item->SetActive(isHired);
  for (const auto& item : itemsToDisable) item->SetActive(!isHired);
}

bool WorkerUpgrader::IsFullyUpgraded() const {
  // Missing data or costs count as fully upgraded. With four costs, level 4 is the last.
  return !data || !data->costs || currentLevel >= std::ssize(data->costs->costs);
}

void WorkerUpgrader::Initialize(std::shared_ptr<BaseUpgradeData> upgradeData) {
  // Must be loaded before anybody is hired, since `Hire` clones it.
  _model = engine::App::Get().assets.ReadPrefab(workerAsset.Key());
  BaseUpgrader::Initialize(std::move(upgradeData));
  The<GameEventSystem>().Listener.Add(this, &WorkerUpgrader::Events_Listener);
}

void WorkerUpgrader::Deinitialize() {
  BaseUpgrader::Deinitialize();
  if (session) The<GameEventSystem>().Listener.Remove(this, &WorkerUpgrader::Events_Listener);
}

// --- Whose turn it is ---

bool WorkerUpgrader::BringsPeople(int step) const {
  // The crew must exceed that of every earlier step, not just the one before. Step 0 has none
  // before it, so it always counts as hiring.
  for (int earlier = 0; earlier < step; ++earlier) {
    if (CrewSize(earlier) >= CrewSize(step)) return false;
  }
  return true;
}

// With crew sizes 1, 1, 2, 2, step 0 hires place 0 at skin level 1 and step 1 trains him to 2.
// Step 2 hires place 1, who starts at skin level 2 like his colleague, and step 3 trains places 0
// and 1 to 3.
WorkerUpgrader::Turn WorkerUpgrader::TurnOf(int step) const {
  Turn turn;
  int crew = 0;
  for (int earlier = 0; earlier < step; ++earlier) {
    if (!BringsPeople(earlier)) ++turn.skinLevel;
    crew = std::max(crew, CrewSize(earlier));
  }
  turn.end = CrewSize(step);
  if (BringsPeople(step)) {
    turn.first = crew;
  } else {
    ++turn.skinLevel;
  }
  return turn;
}

// --- Levels ---

void WorkerUpgrader::Upgrade(bool isImmediate, bool force) {
  const int step = currentLevel;
  const Turn turn = TurnOf(step);
  if (isImmediate || force) {
    for (int place = turn.first; place < turn.end; ++place) HandleWorker(step, place, true);
    return BaseUpgrader::Upgrade(isImmediate, force);
  }
  // Each worker gets his own event, and only the last one's callback raises the level. Raising it
  // earlier would make the remaining callbacks fail their check of `currentLevel` and leave those
  // workers untouched.
  for (int place = turn.first; place < turn.end; ++place) {
    // Somebody not yet hired has no node to show, so his waiting place stands in.
    engine::Node& target = place < std::ssize(workers) ? *workers[place] : WaitPoint(place);
    The<GameEventSystem>().Emit(
        ShowUpgradeEvent{target, 0, 1, [self = engine::Ref(this), step, place, isLast = place == turn.end - 1] {
                           if (!self || self->currentLevel != step) return;  // raised before the camera came
                           self->HandleWorker(step, place, false);
                           if (isLast) self->BaseUpgrader::Upgrade(false, false);
                         }});
  }
}

void WorkerUpgrader::HandleWorker(int step, int place, bool isImmediate) {
  // `Hire` appends to the list, so places must be handled in ascending order for index and place
  // to agree.
  const bool isNew = place >= std::ssize(workers);
  engine::Node& worker = isNew ? Hire(place, isImmediate) : *workers[place];
  // A new worker gets no training effect, because `Hire` already plays one unless the upgrade is
  // immediate.
  Train(worker, step, TurnOf(step).skinLevel, !isNew && !isImmediate);
  ApplySpeedScaler(worker);
  if (isNew) Start(worker, place);
}

/// Unless `isImmediate`, the new worker steps out of a puff of dust.
engine::Node& WorkerUpgrader::Hire(int place, bool isImmediate) {
  engine::Node& worker = engine::App::Get().assets.Clone(*_model, WaitPoint(place));
  workers.emplace_back(worker);
  if (isImmediate) return worker;
  // He is already in the list while hidden, so training and boost reach him before he appears.
  worker.SetActive(false);
  ServiceLocator<VfxService>::GetOrMake().PlayLocalVfx(VfxType::WorkerUpgrade, WaitPoint(place), engine::vec3(0));
  engine::CallAfter(worker, 0.3f, [&worker] { worker.SetActive(true); }).IgnoreTimeScale();
  return worker;
}

void WorkerUpgrader::UpgradeActions(bool, bool) {
  // The items are switched once, on reaching level 1; later levels leave them as they are.
  if (currentLevel == 1) ShowHired(true);
  SaveLevel(currentLevel);
  The<GameData>().Dirty();
}

void WorkerUpgrader::LaunchStars(bool isImmediate, bool force) {
  if (isImmediate || force) return;
  // The check for an empty list also guards `back()`, which needs at least one worker.
  const bool isFirst = currentLevel <= 1 || workers.empty();
  CollectStars(upgradeEventType, isFirst ? GetUnlockZonePosition() : workers.back()->Position(),
               launchStarsResultDelay);
}

void WorkerUpgrader::PlayMusic() { PlaySound(SoundType::upgrade_worker); }

FloorZoneType WorkerUpgrader::NextZoneType() const {
  // The current level doubles as the index of the next step, so this judges the level about to be
  // bought.
  return IsUnlocked() && BringsPeople(currentLevel) ? amountUpdateType : BaseUpgrader::NextZoneType();
}

// --- In a hurry ---

void WorkerUpgrader::Events_Listener(const IEvent& evt) {
  const auto* boost = evt.As<BoosterUsedEvent>();
  if (!boost || boost->limitedOfferType != TimeLimitedOfferType::WorkersBoost) return;
  // Kept for later hires as well. An event with `wasUsed` false brings everybody back to normal
  // speed.
  _speedScaler = boost->wasUsed ? boost->offerInfo.scaler : 1;
  for (const auto& worker : workers) ApplySpeedScaler(*worker);
}

void WorkerUpgrader::ApplySpeedScaler(engine::Node& worker) const {
  if (auto* walker = worker.Get<Worker>()) walker->SetSpeedScaler(_speedScaler);
}

}  // namespace game
