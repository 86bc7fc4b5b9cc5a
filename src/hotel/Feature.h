#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/ServiceLocator.h"
#include "engine/App.h"
#include "engine/scene/Scene.h"
#include "engine/task/Task.h"
#include "hotel/DeveloperOptions.h"

namespace game {
class GameSession;

/// What a feature says of itself in its `Register`, once, before the game starts. Beside this it may name components,
/// popups, configuration and kinds of conditions and rewards.
class Feature {
 public:
  using StartTask = engine::Task<> (*)();
  using HotelTask = engine::Task<> (*)(GameSession& hotel);

  /// The name of its folder.
  explicit Feature(std::string name) : _name(std::move(name)) {}

  /// A service that lives from the start of the game to its end. With an interface that others ask for:
  /// `Service<AnalyticsHub, Analytics>()`.
  template <class T, class Interface = T>
  void Service() {
    Make([] {
      if constexpr (std::is_base_of_v<engine::Component, T>) {
        ServiceLocator<Interface>::Register(
            engine::App::Get().scenes.Kept().CreateNode(ShortTypeName(typeid(T))).template Add<T>());
      } else {
        ServiceLocator<Interface>::Register(std::make_shared<T>());
      }
    });
  }
  /// Before the saved game is read. The start of the game waits for it.
  void WhenGameStarts(StartTask task);
  /// Begins with every hotel, and ends with it.
  void WhenHotelOpens(HotelTask task);
  /// Shortcuts to what it does, for those who make and test the game.
  void ForDevelopers(std::vector<DeveloperOption> options);
  /// The same for what can only be done in an open hotel.
  void ForDevelopersInHotel(std::vector<DeveloperOption> options);

 private:
  void Make(void (*make)());

  std::string _name;
};

/// An error of one feature stays with it.
engine::Task<> TellFeaturesOfStart();
/// After those of the house.
void MakeFeatureServices();
/// An error of one feature stays with it.
void TellFeaturesOfHotel(GameSession& hotel);

}  // namespace game
