#pragma once

#include <memory>

#include "core/ServiceLocator.h"
#include "engine/App.h"
#include "engine/scene/Scene.h"
#include "engine/task/Task.h"

namespace game {
class GameSession;

/// What a feature says of itself in its `Register`, once, before the game starts. Beside this it may name components,
/// popups, configuration and kinds of conditions and rewards.
class Feature {
 public:
  using StartTask = engine::Task<> (*)();
  using HotelTask = engine::Task<> (*)(GameSession& hotel);

  /// A service that lives from the start of the game to its end. With an interface that others ask for:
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
  /// Before the saved game is read. The start of the game waits for it.
  void WhenGameStarts(StartTask task);
  /// Begins with every hotel, and ends with it.
  void WhenHotelOpens(HotelTask task);

 private:
  void Make(void (*make)());
};

/// An error of one feature stays with it.
engine::Task<> TellFeaturesOfStart();
/// After those of the house.
void MakeFeatureServices();
/// An error of one feature stays with it.
void TellFeaturesOfHotel(GameSession& hotel);

}  // namespace game
