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

/// Takes what a feature tells the game about itself in `Register`, once, before the game starts. `Register` may also
/// declare components, popups, configuration and kinds of conditions and rewards.
class Feature {
 public:
  using StartTask = engine::Task<> (*)();
  using HotelTask = engine::Task<> (*)(GameSession& hotel);

  /// The name of its folder.
  explicit Feature(std::string name) : _name(std::move(name)) {}

  /// A service that lives from the start of the game to its end. To offer it under an interface:
  /// `Service<RemoteBundlesHandler, HotelContent>()`.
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
  /// Runs `task` before the saved game is read. The start of the game waits for it.
  void WhenGameStarts(StartTask task);
  /// Starts `task` each time a hotel opens; it ends with that hotel.
  void WhenHotelOpens(HotelTask task);
  /// Adds shortcuts to what the feature does, for those who make and test the game.
  void ForDevelopers(std::vector<DeveloperOption> options);
  /// Adds shortcuts that work only in an open hotel.
  void ForDevelopersInHotel(std::vector<DeveloperOption> options);

 private:
  void Make(void (*make)());

  std::string _name;
};

/// An error in one feature is logged and doesn't stop the others.
engine::Task<> TellFeaturesOfStart();
/// Called after the game's own services have been made.
void MakeFeatureServices();
/// An error in one feature is logged and doesn't stop the others.
void TellFeaturesOfHotel(GameSession& hotel);

}  // namespace game
