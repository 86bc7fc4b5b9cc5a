/*
 * Rations adverts by real time: Show lets one run only if IsAvailable agrees, then stamps its end,
 * from which the waiting times of both kinds count.
 */
#include "kit/Adverts.h"

#include "engine/App.h"
#include "engine/base/Log.h"
#include "kit/Publisher.h"

namespace kit {

bool Adverts::IsAvailable(AdvertKind kind) const {
  if (_isShowing || !isOnline) return false;
  const double now = engine::App::Get().time.realNow;
  // At the default pace, after an advert that ended at 100, a rewarded one may come from 103 and
  // an interstitial from 280.
  if (kind == AdvertKind::Rewarded) return _lastEnd < 0 || now >= _lastEnd + pace.betweenRewarded;
  return !_publisher.IsPremium() &&
         now >= (_lastEnd < 0 ? pace.firstInterstitial : _lastEnd + pace.betweenInterstitials);
}

engine::Task<bool> Adverts::Show(AdvertKind kind, std::string placement) {
  if (!IsAvailable(kind)) co_return false;
  _isShowing = true;
  const bool isRewarded = kind == AdvertKind::Rewarded;
  const float seconds = isRewarded ? pace.rewardedLength : pace.interstitialLength;
  bool wasWatched = true;
  try {
    if (presenter) {
      wasWatched = co_await presenter({kind, placement, seconds});
    } else {
      co_await engine::RealSeconds(seconds);
    }
  } catch (const std::exception& error) {
    engine::LogError("The advert {} can't be shown: {}", placement, error.what());
    wasWatched = false;
  }
  // Reached after a failed presenter too, because the catch above ends the exception; a flag left
  // set would block each later advert.
  _isShowing = false;
  _lastEnd = engine::App::Get().time.realNow;
  _publisher.TrackAlone(isRewarded ? "advert_rewarded" : "advert_interstitial", {wasWatched}, {placement});
  co_return wasWatched;
}

}  // namespace kit
