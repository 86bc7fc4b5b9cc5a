#pragma once

#include <memory>

#include "core/ServiceLocator.h"
#include "engine/task/Task.h"

namespace game {
class GameSession;

/// What a feature says of itself in its `Register`, once, before the game starts. Beside this it may name components,
/// popups, configuration and kinds of conditions and rewards.
class Feature {
 public:
  using HotelTask = engine::Task<> (*)(GameSession& hotel);

  /// A service that lives from the start of the game to its end. With an interface that others ask for:
  /// `Service<AnalyticsHub, Analytics>()`.
  template <class T, class Interface = T>
  void Service() {
    Make([] { ServiceLocator<Interface>::Register(std::make_shared<T>()); });
  }
  /// Begins with every hotel, and ends with it.
  void WhenHotelOpens(HotelTask task);

 private:
  void Make(void (*make)());
};

/// After those of the house.
void MakeFeatureServices();
/// An error of one feature stays with it.
void TellFeaturesOfHotel(GameSession& hotel);

}  // namespace game
