#pragma once

#include <memory>

#include "core/GameEventSystem.h"
#include "core/ServiceLocator.h"
#include "economy/Wallet.h"
#include "economy/progress/GameData.h"
#include "hotel/GameSession.h"

namespace tests {

/// In the place of an earlier one.
template <class T>
void Provide(typename game::ServiceLocator<T>::Pointer service) {
  game::ServiceLocator<T>::Replace(std::move(service));
}

/// What the start of the game does with its data.
inline void Provide(const std::shared_ptr<game::GameData>& data) {
  Provide<game::GameData>(data);
  Provide<game::Wallet>(std::make_shared<game::Wallet>(data->prices.initializAmountOfMoney));
}

/// What the opening of a hotel does.
inline void Provide(game::GameSession& session) {
  Provide<game::GameSession>(session);
  Provide<game::GameEventSystem>(std::make_shared<game::GameEventSystem>());
}

}  // namespace tests
