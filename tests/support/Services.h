#pragma once

#include <memory>

#include "core/ServiceLocator.h"

namespace game {
class GameData;
class GameSession;
}  // namespace game

namespace tests {

/// Registers a service in place of an earlier one.
template <class T>
void Provide(typename game::ServiceLocator<T>::Pointer service) {
  game::ServiceLocator<T>::Replace(std::move(service));
}
template <class... Services>
void ProvideNew() {
  (Provide<Services>(std::make_shared<Services>()), ...);
}

/// Loads the saved game as the start of the game does, with the configuration that is there.
std::shared_ptr<game::GameData> StartSavedGame();
/// Registers the session and a new event bus, as the opening of a hotel does.
void Provide(game::GameSession& session);

}  // namespace tests
