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
  float seconds;  // must be watched so long to count
};

/// Adverts. On a desktop there are none to be had, so the game shows a panel of its own with a short countdown.
class Adverts : public engine::Mortal {
 public:
  explicit Adverts(Publisher& publisher) : _publisher(publisher) {}

  /// Shows an advert; true when it was watched to its end. Supplied by the game's interface; without it an advert lasts
  /// its time and counts.
  std::function<engine::Task<bool>(Advert)> presenter;

  /// How often adverts may come, in real seconds.
  struct Pace {
    double firstInterstitial = 180;  // after the start
    double betweenInterstitials = 180;
    double betweenRewarded = 3;
    float interstitialLength = 3, rewardedLength = 5;
  };
  Pace pace;
  /// No connection, no adverts.
  bool isOnline = true;

  /// Interstitials are none for whoever paid for a game without adverts, and keep their distance from every other
  /// advert.
  bool IsAvailable(AdvertKind kind) const;
  /// True when it was shown and, for a rewarded one, watched to its end. False at once when there is none.
  engine::Task<bool> Show(AdvertKind kind, std::string placement);

 private:
  Publisher& _publisher;
  bool _isShowing = false;
  double _lastEnd = -1;  // none yet
};

}  // namespace kit
