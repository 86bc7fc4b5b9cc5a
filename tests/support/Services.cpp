/*
 * Fills the service locator with what a test of the game's rules needs: first the saved progress
 * and a wallet, later a session with its event bus.
 */
#include "tests/support/Services.h"

#include "core/GameEventSystem.h"
#include "economy/Wallet.h"
#include "economy/balance/GamePrices.h"
#include "economy/progress/GameData.h"
#include "hotel/GameSession.h"

namespace tests {

using namespace game;

std::shared_ptr<GameData> StartSavedGame() {
  ProvideNew<GameData>();
  The<GameData>().Initialize();
  // The starting amount comes from `GamePrices`, which must therefore be registered before this
  // call.
  Provide<Wallet>(std::make_shared<Wallet>(The<GamePrices>().initializAmountOfMoney));
  return ServiceLocator<GameData>::Shared();
}

void Provide(GameSession& session) {
  Provide<GameSession>(session);
  ProvideNew<GameEventSystem>();
}

}  // namespace tests
