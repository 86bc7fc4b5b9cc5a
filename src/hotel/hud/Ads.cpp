/*
 * Decides when an interstitial may appear and hands every advert to the kit. While a hotel is
 * open, one `AdsWatch` turns game events, closed popups and idle time into calls of
 * `ShowInterstitialAd`, which may refuse them. Rewarded adverts skip those checks, and the first
 * one watched to its end is saved and lifts the initial block on interstitials. Both kinds pass
 * through the local `Show`, which keeps the count behind `IsShowing` and tells `Moments`
 * afterwards.
 */
#include "hotel/hud/Ads.h"

#include <algorithm>

#include "core/GameEventSystem.h"
#include "core/Saved.h"
#include "core/ServiceLocator.h"
#include "core/TimeService.h"
#include "economy/balance/TessomGameConfig.h"
#include "engine/App.h"
#include "engine/input/Pointer.h"
#include "hotel/Events.h"
#include "hotel/GameSession.h"
#include "hotel/Moments.h"
#include "hotel/money/MoneyEvents.h"
#include "hotel/player/CharacterItemsHolder.h"
#include "hotel/player/ItemTransferEvents.h"
#include "hotel/rooms/Apartment.h"
#include "hotel/upgrades/BaseUpgrader.h"
#include "hotel/upgrades/UpgradeEvents.h"
#include "hotel/upgrades/Upgraders.h"
#include "kit/Kit.h"
#include "ui/UIController.h"

namespace game {

namespace {

const Saved<bool> kWasWatched{"was_rewarded_watched_key"};
const Saved<int> kSecondsNotWatched{"rewarded_not_watched_time_key"};
// Played time gathers in memory until it reaches this many seconds, so the saved value is not
// written at every update.
constexpr float kTimeCheckSeconds = 5;

/// Listens, while a hotel is open, for the moments at which Ads may show an interstitial.
class AdsWatch : public engine::Mortal {
 public:
  AdsWatch(GameSession& session, std::shared_ptr<TimeService> time)
      : _events(ServiceLocator<GameEventSystem>::Shared()), _time(std::move(time)) {
    _events->Listener.Add(this, &AdsWatch::Events_Listener);
    // The tracker is a component on the session's node, while this object belongs to the service
    // locator. The destructor therefore checks the reference before it destroys the tracker.
    _tracker = session.GetNode().Add<InactivityTracker>();
    _tracker->Initialize([] { Ads::ShowInterstitialAd(Ads::AD_INTERSTITIAL_INACTIVITY).Detach(); },
                         Remote().inactivitySec);
    if (ServiceLocator<UIController>::Get()) {
      The<UIController>().PopupManager().OnPopupStateChanged.Add(this, &AdsWatch::OnPopupStateChanged);
    }
    // Time matters only while neither condition for interstitials is met. `_isCounting` records
    // the subscription, so that it is undone exactly once.
    if (!Ads::WasRewardedWatched() && !Ads::CheckRwWaitingTimeElapsed()) {
      _time->SubscribeOnUpdate({this, &AdsWatch::CountTime});
      _isCounting = true;
    }
  }
  ~AdsWatch() override {
    _events->Listener.Remove(this, &AdsWatch::Events_Listener);
    if (_tracker) engine::Destroy(*_tracker);
    StopCounting();
  }

  void StopCounting() {
    // The flag is cleared as it is read, so a second call, such as the destructor's after
    // `SetRewardedWatched`, does nothing.
    if (std::exchange(_isCounting, false)) _time->UnsubscribeFromUpdate({this, &AdsWatch::CountTime});
  }

 private:
  void CountTime(float seconds) {
    _uncounted += seconds;
    if (_uncounted < kTimeCheckSeconds) return;
    // Only whole seconds are saved and the fraction is carried over: at 5.25 gathered seconds, 5
    // are added and 0.25 stays for the next round.
    kSecondsNotWatched.Set(kSecondsNotWatched.Get() + static_cast<int>(_uncounted));
    _uncounted -= std::floor(_uncounted);
  }

  void OnPopupStateChanged(PopupType type, bool isShown) {
    // Only the closing of a popup is a moment for an advert, not its opening.
    if (isShown) return;
    switch (type) {
      case PopupType::StarsPopup: return Ask(Ads::AD_INTERSTITIAL_STARS_POPUP);
      case PopupType::OfferPopup: return Ask(Ads::AD_INTERSTITIAL_OFFER_POPUP_CLOSED);
      case PopupType::SettingsPopup: return Ask(Ads::AD_INTERSTITIAL_SETTINGS_CLOSE);
      case PopupType::DailyQuestsPopup: return Ask(Ads::AD_INTERSTITIAL_DAILY_QUESTS);
      case PopupType::DayResultsPopup: return Ask(Ads::AD_INTERSTITIAL_DAY_RESULTS);
      default: return;
    }
  }

  void Events_Listener(const IEvent& evt) {
    if (const auto* upgrade = evt.As<ItemUpgradeEvent>()) Upgraded(*upgrade);
    if (const auto* items = evt.As<ItemTransferEvent>()) ItemsMoved(*items);
    if (const auto* room = evt.As<ApartmentIsFree>(); room && room->wasCleanedByPlayer) {
      Ask(Ads::AD_INTERSTITIAL_ROOM_CLEARED);
    }
    if (evt.As<StackOfMoneyEmptyEvent>()) Ask(Ads::AD_INTERSTITIAL_MONEY_STACK_CLEANED);
    // Only the last car counts, and only if the character served it.
    if (const auto* car = evt.As<ParkingCarServed>(); car && car->carsLeft == 0 && car->servedByCharacter) {
      Ask(Ads::AD_INTERSTITIAL_CARS_SERVED);
    }
    if (const auto* guest = evt.As<ServeCustomerCompleteEvent>();
        guest && guest->wasServedByPlayer && !guest->hasEmptyRooms) {
      Ask(Ads::AD_INTERSTITIAL_CLIENTS_SERVED);
    }
  }

  void Upgraded(const ItemUpgradeEvent& evt) {
    if (evt.force || !evt.canShowInter || !evt.item) return;
    // A room at level 2 or above asks under its own placement; a room at level 1, like anything
    // that is not a room, uses the general one.
    const bool isNewDesign = IsRoom(evt.item->upgradeEventType) && evt.item->currentLevel >= 2;
    Ask(isNewDesign ? Ads::AD_INTERSTITIAL_ROOM_UPGRADE : Ads::AD_INTERSTITIAL_UP);
  }

  // Asks when the player's hands have just become empty or full. The limit is known only to
  // `CharacterItemsHolder`, hence the cast; with a limit of 4, the transfer that brings the fourth
  // box asks.
  void ItemsMoved(const ItemTransferEvent& evt) {
    const auto isPlayers = [](const auto& holder) { return holder && holder->holderType == ItemsHolderType::Player; };
    if (isPlayers(evt.fromHolder) && evt.fromHolder->CurrentBoxesCount() == 0) {
      AskSoon(*evt.fromHolder, Ads::AD_INTERSTITIAL_GAVE_ALL_ITEMS);
    } else if (isPlayers(evt.toHolder)) {
      const auto* holder = dynamic_cast<const CharacterItemsHolder*>(evt.toHolder.Get());
      if (holder && holder->CurrentBoxesCount() >= holder->MaxItemsCount()) {
        AskSoon(*evt.toHolder, Ads::AD_INTERSTITIAL_ITEMS_MAX);
      }
    }
  }

  static void Ask(const char* placement) { Ads::ShowInterstitialAd(placement).Detach(); }
  static void AskSoon(const engine::Mortal& holder, const char* placement) {
    // The short delay ignores the time scale, so it also passes while the game's time is slowed or
    // stopped.
    engine::CallAfter(holder, 0.1f, [placement] { Ask(placement); }).IgnoreTimeScale();
  }

  std::shared_ptr<GameEventSystem> _events;
  std::shared_ptr<TimeService> _time;
  engine::Ref<InactivityTracker> _tracker;
  bool _isCounting = false;
  float _uncounted = 0;
};

AdsWatch* Watch() { return ServiceLocator<AdsWatch>::Get(); }

// Opening or closing a hotel does not clear this list; an id stays until `RemoveInterBlocker` is
// called with it.
std::vector<std::string> interstitialBlockers;

int shown = 0;  // how many adverts are open now

engine::Task<bool> Show(kit::AdvertKind kind, std::string id) {
  // The destructor lowers the count however the coroutine ends, also by an exception. Otherwise
  // `IsShowing` would stay true for good.
  struct Count {
    Count() { ++shown; }
    ~Count() { --shown; }
  } const count;
  const bool wasWatched = co_await kit::Kit::Get().adverts.Show(kind, std::move(id));
  // Looked up only after the wait, so that no pointer is held while the advert is open. A rewarded
  // advert is noted as the player's own deed even if he broke it off.
  if (auto* moments = ServiceLocator<Moments>::Get()) {
    kind == kit::AdvertKind::Rewarded ? moments->NoteOwnDeed() : moments->NoteInterruption();
  }
  co_return wasWatched;
}

}  // namespace

void Ads::Initialize(GameSession& session, std::shared_ptr<TimeService> time) {
  // The old watch has to go before the new one is built, or both would listen to the same events.
  Deinitialize();
  ServiceLocator<AdsWatch>::Register(std::make_shared<AdsWatch>(session, std::move(time)));
}

void Ads::Deinitialize() { ServiceLocator<AdsWatch>::Unregister(Watch()); }

engine::Task<bool> Ads::ShowInterstitialAd(std::string id) {
  // Either condition is enough: a rewarded advert was watched, or enough time was played.
  if (!WasRewardedWatched() && !CheckRwWaitingTimeElapsed()) co_return false;
  if (!interstitialBlockers.empty()) co_return false;
  // Once the limit is reached, more seconds change nothing, so counting ends here, even if one of
  // the checks below still refuses the advert.
  if (Watch() && CheckRwWaitingTimeElapsed()) Watch()->StopCounting();
  kit::Adverts& adverts = kit::Kit::Get().adverts;
  if (!adverts.IsAvailable(kit::AdvertKind::Interstitial)) co_return false;
  // Without a `Moments` service the advert is allowed.
  const auto* moments = ServiceLocator<Moments>::Get();
  if (moments && !moments->IsCalm()) co_return false;
  co_await Show(kit::AdvertKind::Interstitial, std::move(id));
  // True means that it was shown; whether the player watched it to the end is dropped.
  co_return true;
}

engine::Task<bool> Ads::ShowRewardsAd(std::string id) {
  const bool wasWatched = co_await Show(kit::AdvertKind::Rewarded, std::move(id));
  // `WasRewardedWatched` is also true when the remote setting lifts the block, and then nothing is
  // saved here.
  if (wasWatched && !WasRewardedWatched()) SetRewardedWatched();
  co_return wasWatched;
}

namespace {

// The id and the callback are taken by value, so they live in the coroutine after `ShowRewardedAd`
// has returned. The callback is also told of an advert that was not watched.
engine::Task<> ShowAndTell(std::string id, std::function<void(bool)> onComplete) {
  const bool wasWatched = co_await Ads::ShowRewardsAd(id);
  if (onComplete) onComplete(wasWatched);
}

}  // namespace

void Ads::ShowRewardedAd(std::string id, std::function<void(bool)> onComplete) {
  ShowAndTell(std::move(id), std::move(onComplete)).Detach();
}

bool Ads::IsShowing() { return shown > 0; }

// The placement plays no part; the answer is the same for all rewarded adverts.
bool Ads::IsRewardedAvailable(const std::string&) {
  return kit::Kit::Get().adverts.IsAvailable(kit::AdvertKind::Rewarded);
}

void Ads::AddInterBlocker(const std::string& id) {
  // Each id is held once, so adding it twice still takes a single removal.
  if (std::ranges::find(interstitialBlockers, id) == interstitialBlockers.end()) interstitialBlockers.push_back(id);
}

void Ads::RemoveInterBlocker(const std::string& id) { std::erase(interstitialBlockers, id); }

// A remote value of 0 turns the initial block off for everybody.
bool Ads::WasRewardedWatched() { return kWasWatched.Get() || Remote().blockIntersBeforeFirstRwShow == 0; }

void Ads::SetRewardedWatched() {
  kWasWatched.Set(true);
  if (Watch()) Watch()->StopCounting();
}

int Ads::SecondsRewardedNotWatched() { return kSecondsNotWatched.Get(); }

// With a limit of 300, a saved 295 still blocks, and the next 5 seconds lift the block.
bool Ads::CheckRwWaitingTimeElapsed() { return SecondsRewardedNotWatched() >= Remote().maxTimeIntersBlockedBeforeRw; }

void InactivityTracker::Initialize(std::function<void()> onTimeElapsed, int inactivitySeconds) {
  _onTimeElapsed = std::move(onTimeElapsed);
  _inactivityTime = inactivitySeconds;
}

void InactivityTracker::OnUpdate() {
  const engine::App& app = engine::App::Get();
  _currentTime = app.pointer.IsDown() ? 0 : _currentTime + app.time.delta;
  // The time is not reset here; only a touch or `Reset` does that.
  if (_currentTime >= static_cast<float>(_inactivityTime) && _onTimeElapsed) _onTimeElapsed();
}

}  // namespace game
