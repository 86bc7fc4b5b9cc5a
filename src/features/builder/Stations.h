#pragma once

#include "economy/balance/BuilderConfig.h"
#include "economy/progress/SupplyStations.h"
#include "engine/task/Task.h"
#include "ui/LocalizationKeys.h"

namespace game {
class GameSession;
}

namespace game::builder {

/// A supply station of any unlocked hotel, whether or not somebody looks at it. It announces each change on the event
/// bus of the open hotel, even if it belongs to another.
class Station {
 public:
  bool isGift = false;  // neither the build nor skipping the rest of it costs anything

  explicit Station(const SupplyStationConfig& config) : _config(&config) {}

  const SupplyStationConfig& Config() const { return *_config; }
  SupplyStationInfo Saved() const { return FindStation(Hotel(), _config->id); }
  SupplyStationState State() const { return Saved().supplyStationState; }
  int Level() const { return Saved().level; }
  /// What the levels built so far give together.
  int Supply() const;
  /// The build that runs, or else the next one.
  const UpgradeInfo* Build() const { return FindNextBuild(*_config, Hotel()); }
  NextLevel Next() const { return FindNextLevel(*_config, Hotel()); }
  Price BuildPrice() const;
  LocalizationKeys Name() const;

  /// Pays and begins. False when no level can be built now, or the money is missing.
  bool Begin() const;
  engine::TimeSpan TimeLeft() const;
  float Progress() const;
  /// In gems, for the rest of the build.
  int SkipPrice() const;
  /// Puts the finished level into service: it gives its supply from now on.
  void Open() const;
  /// Finishes the build and opens it at once; the gems are paid already.
  void Skip() const;
  /// Brings the end of the build closer, after an advert. True when that finished the build, which is then open.
  bool Shorten(engine::TimeSpan by) const;

 private:
  HotelData& Hotel() const;
  void Tell() const;

  const SupplyStationConfig* _config;
};

/// Whether stations can be seen and built at all.
bool IsBuilderOn();

/// Ends builds whose time is up, in all hotels, and announces levels that can be built now.
engine::Task<> WatchStations(GameSession& hotel);

}  // namespace game::builder
