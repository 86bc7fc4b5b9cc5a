#pragma once

#include "economy/balance/BuilderConfig.h"
#include "economy/progress/SupplyStations.h"
#include "engine/task/Task.h"
#include "ui/LocalizationKeys.h"

namespace game {
class GameSession;
}

namespace game::builder {

/// A supply station of any unlocked hotel, whether or not somebody looks at it. Each change is told on the hotel's bus.
class Station {
 public:
  bool isGift = false;  // neither the build nor its rest costs anything

  explicit Station(const SupplyStationConfig& config) : _config(&config) {}

  const SupplyStationConfig& Config() const { return *_config; }
  SupplyStationInfo Saved() const { return FindStation(Hotel(), _config->id); }
  SupplyStationState State() const { return Saved().supplyStationState; }
  int Level() const { return Saved().level; }
  /// What all its levels give.
  int Supply() const;
  /// The build that comes next, or runs.
  const UpgradeInfo* Build() const { return FindNextBuild(*_config, Hotel()); }
  NextLevel Next() const { return FindNextLevel(*_config, Hotel()); }
  Price BuildPrice() const;
  LocalizationKeys Name() const;

  /// Pays and begins. False when there isn't enough money.
  bool Begin() const;
  engine::TimeSpan TimeLeft() const;
  float Progress() const;
  /// In gems, for the rest of the build.
  int SkipPrice() const;
  /// The level that was built gives its supply from now on.
  void Open() const;
  /// The same before its time, after a payment in gems.
  void Skip() const;
  /// After an advert. True when that finished the build, which is then open.
  bool Shorten(engine::TimeSpan by) const;

 private:
  HotelData& Hotel() const;
  void Tell() const;

  const SupplyStationConfig* _config;
};

/// Whether stations can be seen and built at all.
bool IsBuilderOn();

/// Ends builds whose time is up, in all hotels, and tells of levels that can be built now.
engine::Task<> WatchStations(GameSession& hotel);

}  // namespace game::builder
