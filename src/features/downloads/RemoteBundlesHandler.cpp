/*
 * Keeps two queues of bundles and one worker that empties them. Download puts a bundle in the
 * awaited queue, shows the progress and waits until that queue is empty; DownloadPackages fills
 * the background queue, from the player's hotels at the start and from rules as their conditions
 * come true. Work asks NextKey what to fetch, lets Bring fetch and report it, and decides after a
 * failure whether to ask the player, go on with the next or pause. Both queues may change at each
 * co_await, so Work looks at them anew afterwards.
 */
#include "features/downloads/RemoteBundlesHandler.h"

#include <algorithm>

#include "core/Collections.h"
#include "economy/balance/HotelsData.h"
#include "economy/progress/GameData.h"
#include "engine/App.h"
#include "engine/assets/HotelFolders.h"
#include "engine/base/Log.h"
#include "engine/tween/Tween.h"
#include "features/downloads/BundlesLoadTriggerHelper.h"
#include "hotel/Feature.h"
#include "hotel/GameSession.h"
#include "hotel/HotelsController.h"
#include "hotel/LoaderScreen.h"
#include "hotel/Retry.h"
#include "hotel/SpecialHotelsService.h"
#include "kit/Kit.h"
#include "ui/Feedback.h"
#include "ui/UIController.h"

namespace game::downloads {

namespace {

std::string NameOf(HotelId hotel) { return std::string(engine::ToName(hotel)); }

/// The season of this hotel is over, so nobody can return there.
bool IsPast(HotelId hotel) {
  using Special = SpecialHotelsService;
  if (!Special::WasHotelStarted(hotel)) return false;
  const bool isHere = hotel == The<GameData>().CurrentHotelId();
  // An ending that is still pending counts as past only for a player who is elsewhere; the one who
  // is in the hotel keeps its content.
  return !Special::IsHotelInProgress(hotel) || (Special::IsHotelEndingPending(hotel) && !isHere);
}

}  // namespace

RemoteBundlesHandler::RemoteBundlesHandler() : _downloads(kit::Kit::Get().downloads.get()) {
  // With no downloads IsPackageDownloaded is true for every key, so nothing is ever queued and the
  // pointer isn't used.
  if (!_downloads) return;
  if (kShouldCleanDownloads.Get()) {
    kShouldCleanDownloads.Set(false);
    // Cleared before anything looks at the folder, so the checks below already find the bundles
    // missing.
    _downloads->Clear();
  }
  engine::UseDownloadedHotels(_downloads->Folder(), {NameOf(HotelId::Hotel_1)});
  CheckStartBundles();
  WatchRules();
}

bool RemoteBundlesHandler::IsPackageDownloaded(const std::string& key) const {
  return !_downloads || key == NameOf(HotelId::Hotel_1) || _downloads->IsHere(key);
}

bool RemoteBundlesHandler::IsPackageDownloadQueued(const std::string& key) const {
  return Contains(_awaited, key) || Contains(_background, key);
}

/// Downloads the player's hotels, beginning with the one he was last in.
void RemoteBundlesHandler::CheckStartBundles() {
  const GameData& game = The<GameData>();
  std::vector<std::string> keys;
  const auto add = [&keys](HotelId hotel) {
    // The current hotel is added first and keeps that place when it comes up again among the
    // unlocked ones.
    if (!IsPast(hotel)) AddOnce(keys, NameOf(hotel));
  };
  add(game.CurrentHotelId());
  std::ranges::for_each(game.GetUnlockedHotels(), add);
  DownloadPackages(keys);
}

/// Downloads ahead of time what the player will need next.
void RemoteBundlesHandler::WatchRules() {
  for (const auto& rule : The<HotelsData>().bundlesLoadInfoForHotels) {
    if (IsPackageDownloaded(rule.bundle) || IsPackageDownloadQueued(rule.bundle)) continue;
    const auto tracker = ConditionTracker::CreateNewTracker(The<HotelsController>(), rule.condition);
    if (!tracker) continue;
    // A condition that already holds is acted on now instead of waiting for its event.
    if (tracker->IsFulFilled()) {
      DownloadPackages({rule.bundle});
      continue;
    }
    // The name is copied, because the callback runs long after this loop.
    tracker->OnConditionFulFilled.Add({*this, [this, bundle = rule.bundle](ConditionTracker& fulfilled) {
                                         fulfilled.Deinitialize();
                                         DownloadPackages({bundle});
                                       }});
    // Holding the tracker keeps it alive until its condition comes true.
    _rules.push_back(tracker);
  }
}

void RemoteBundlesHandler::DownloadPackages(const std::vector<std::string>& keys) {
  for (const std::string& key : keys) {
    if (IsPackageDownloaded(key) || IsPackageDownloadQueued(key)) continue;
    _reports.LoadQueued(key);
    _background.push_back(key);
  }
  // Does nothing if the worker is already running, which will reach the new keys by itself.
  Work().Detach();
}

// Takes the key by value, since a reference might not outlive the waiting below.
engine::Task<bool> RemoteBundlesHandler::Download(std::string key) {
  if (IsPackageDownloaded(key)) co_return true;
  const std::string running = _isWorking ? NextKey() : "";
  // the running download finishes before this one, so the progress bar includes it
  if (!running.empty()) AddOnce(_awaited, running);
  _reports.LoadQueued(key);
  AddOnce(_awaited, key);
  ShowProgress();
  ShowSizes().Detach();
  Work().Detach();
  co_await engine::Until([this] { return _awaited.empty(); });
  The<UIController>().ScreenManager().CloseScreen(game::ScreenType::Loader);
  // The wait also ends when the player gives up, so only this check tells whether the bundle came.
  if (!IsPackageDownloaded(key)) co_return false;
  PlaySound(SoundType::reception_bell);
  co_return true;
}

void RemoteBundlesHandler::ShowProgress() const {
  std::int64_t size = 0;
  for (const std::string& key : _awaited) size += _downloads->SizeOf(key);
  // Copies the keys, because Work empties _awaited while the screen may still ask for the
  // progress.
  const auto arrived = [self = engine::Ref(*this), keys = _awaited] {
    std::int64_t sum = 0;
    for (const std::string& key : keys) sum += self->_downloads->ArrivedOf(key);
    return sum;
  };
  const auto open = [arrived, size](ScreenBase& screen) {
    screen.Initialize(std::make_shared<LoaderScreen::LoaderScreenData>());  // lets it fade in
    static_cast<LoadingScreen&>(screen).SetLoadingState(true, arrived, size);
  };
  The<UIController>().ScreenManager().Show(game::ScreenType::Loader, open, true);
}

/// Shows the progress once more as soon as all sizes are known: the server has to tell them first.
engine::Task<> RemoteBundlesHandler::ShowSizes() {
  const auto isKnown = [this](const std::string& key) { return _downloads->SizeOf(key) > 0; };
  // An emptied queue satisfies this too, so the wait ends with the download, and the check below
  // keeps the screen from opening again.
  co_await engine::Until([this, isKnown] { return std::ranges::all_of(_awaited, isKnown); });
  if (!_awaited.empty()) ShowProgress();
}

// --- The queue ---

std::string RemoteBundlesHandler::NextKey() const {
  // Awaited bundles that have arrived stay listed until the last one is there, so they have to be
  // passed over.
  const auto isMissing = [this](const std::string& key) { return !IsPackageDownloaded(key); };
  const auto awaited = std::ranges::find_if(_awaited, isMissing);
  if (awaited != _awaited.end()) return *awaited;
  return _background.empty() ? "" : _background.front();
}

engine::Task<> RemoteBundlesHandler::Work() {
  // Allows a single worker: exchange sets the flag and returns its former value in one step.
  if (std::exchange(_isWorking, true)) co_return;
  std::size_t failures = 0;
  // While the player waits, failures don't end the loop. In the background it stops once all have
  // failed in a row: with A, B and C the queue turns to B C A, C A B and back to A B C, and 3
  // failures end it.
  while (!NextKey().empty() && (!_awaited.empty() || failures < _background.size())) {
    const std::string key = NextKey();
    if (co_await Bring(key)) {
      // The key may be in both queues, if the player asked for a bundle that was already due in
      // the background.
      std::erase(_background, key);
      if (std::ranges::all_of(_awaited, [this](const std::string& each) { return IsPackageDownloaded(each); })) {
        _awaited.clear();
      }
      failures = 0;
    } else if (Contains(_awaited, key)) {
      if (co_await AskToRetry(true, _isNetworkAtFault)) continue;
      // exchange empties _awaited before the call, otherwise DownloadPackages would take these
      // keys for queued and drop them. The Work it starts returns at once, as this one is still
      // running.
      DownloadPackages(std::exchange(_awaited, {}));
      // Ends the loop, so what he gave up on is tried again only after the pause.
      failures = _background.size();
    } else if (_isNetworkAtFault) {
      break;  // offline: the others would fail as well
    } else {
      // The failed bundle is at the front here, since nothing is awaited; it goes to the back to
      // let the others have their turn.
      std::ranges::rotate(_background, _background.begin() + 1);
      ++failures;
    }
  }
  _isWorking = false;
  // Goes by real time, so a stopped or slowed game doesn't delay it.
  if (!_background.empty()) engine::CallAfter(*this, retryPeriod, [this] { Work().Detach(); }).IgnoreTimeScale();
}

engine::Task<bool> RemoteBundlesHandler::Bring(std::string key) {
  std::string problem;
  try {
    // The size comes first, because the start report and the progress bar need it. If this fails,
    // no start has been reported yet, and TrackLoadCompleted makes up for it.
    co_await _downloads->LearnSize(key);
    _reports.TrackLoadStart(key, _downloads->SizeOf(key));
    co_await _downloads->Fetch(key);
  } catch (const kit::NoConnection& error) {
    problem = error.what();
    _isNetworkAtFault = true;
  } catch (const std::exception& error) {
    problem = error.what();
    _isNetworkAtFault = false;
  }
  // The flag keeps its value from the last failure, even after a success, so it counts only
  // together with a problem.
  const bool isOffline = !problem.empty() && _isNetworkAtFault;
  _reports.TrackLoadCompleted(key, _downloads->SizeOf(key), isOffline ? kNoInternet : problem);
  if (!problem.empty()) engine::LogWarning("The content of {} can't be downloaded: {}", key, problem);
  co_return problem.empty();
}

engine::Task<> WatchScene(GameSession& hotel) {
  // A scene without triggers is fine and is left alone.
  if (auto* triggers = hotel.GetNode().GetBelow<BundlesLoadTriggerHelper>()) triggers->Initialize();
  co_return;
}

void Register(Feature& feature) {
  engine::RegisterComponent<BundlesLoadTriggerHelper>("BundlesLoadTriggerHelper");
  feature.WhenHotelOpens(WatchScene);
  feature.Service<RemoteBundlesHandler, HotelContent>();
  // Only sets a saved flag; the constructor clears the downloads at the next start.
  feature.ForDevelopers({{"CleanDownloadedBundlesOnNextStart", [] { kShouldCleanDownloads.Set(true); }}});
}

}  // namespace game::downloads
