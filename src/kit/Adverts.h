#pragma once

#include <functional>
#include <string>

#include "engine/base/Mortal.h"
#include "engine/task/Task.h"

namespace kit {

class Publisher;

enum class AdvertKind { Interstitial, Rewarded };

struct Advert {
  AdvertKind kind;
  std::string placement;
  float seconds;  // how long it must be watched to count
};

/// Adverts. On a desktop there are none to be had, so the game shows a panel of its own with a short countdown.
class Adverts : public engine::Mortal {
 public:
  explicit Adverts(Publisher& publisher) : _publisher(publisher) {}

  /// Shows an advert; true when it was watched to its end. Supplied by the game's interface; without it, each advert
  /// just takes its time and counts as watched.
  std::function<engine::Task<bool>(Advert)> presenter;

  /// How often adverts may come, in real seconds.
  struct Pace {
    double firstInterstitial = 180;  // after the start of the game
    double betweenInterstitials = 180;
    double betweenRewarded = 3;
    float interstitialLength = 3, rewardedLength = 5;
  };
  Pace pace;
  /// No connection, no adverts.
  bool isOnline = true;

  /// Interstitials aren't available to players who have paid for a game without adverts, nor too soon after any other
  /// advert.
  bool IsAvailable(AdvertKind kind) const;
  /// True when the advert was watched to its end; false at once when none is available.
  engine::Task<bool> Show(AdvertKind kind, std::string placement);

 private:
  Publisher& _publisher;
  bool _isShowing = false;
  double _lastEnd = -1;  // real time; below 0: no advert yet
};

}  // namespace kit
