#pragma once

#include <vector>

#include "economy/Currency.h"
#include "engine/base/Event.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

namespace engine {
class ModelView;
}
namespace game {
class BaseObject;
class MoneyCollector;
class MoneyGiver;
class GameSession;
enum class GameStateType : int;

class CharacterCarryHandler;
class CharacterTransport;
class Input2DListener;
class PlayerAnimator;
class PlayerCleaningHandler;
class PlayerMovement;
class UnlockZone;

/// The root of the player's character: sets its parts up, and gives access to them.
class PlayerCharacter : public engine::Component {
 public:
  engine::Ref<PlayerMovement> movement;
  engine::Ref<game::MoneyCollector> moneyCollector;
  engine::Ref<MoneyGiver> moneyGiver;
  engine::Ref<CharacterCarryHandler> carryHandler;
  engine::Ref<PlayerCleaningHandler> cleaningHandler;
  engine::Ref<PlayerAnimator> animator;  // of the character's model
  engine::Ref<engine::ModelView> look;
  std::vector<engine::Ref<UnlockZone>> tagsUnderfoot;  // price tags under the character; only the nearest takes money

  engine::Event<BaseObject*, bool> OnInRoomStateChanged;  // the room, whether it was entered

  static void Describe(engine::Fields<PlayerCharacter>& fields);

  void Initialize(GameSession& session, Input2DListener& input);
  void Deinitialize();

  PlayerCleaningHandler& CleaningHandler() const { return *cleaningHandler; }

  /// `model`: a figure from content/models. The character keeps what it holds, and goes on with what it is doing.
  void WearSkin(const std::string& model);

  /// Puts the character and what it carries on a vehicle. Null puts it back on its feet.
  void SetTransport(CharacterTransport* transport);

  /// Lets money fly from the character to `target`, until this is called with false or play is interrupted.
  void SetWidthdrawVfx(bool isEnabled, engine::Node* target, game::Currency currency);

  /// The rooms in whose camera zones the character stands. A room appears once for each of its zones.
  const std::vector<engine::Ref<BaseObject>>& EnteredRooms() const { return _enteredRooms; }
  void SetInRoomState(BaseObject* room, bool entered);

 private:
  void OnGameStateChanged(GameStateType previous, GameStateType next);

  engine::Ref<GameSession> _session;
  std::vector<engine::Ref<BaseObject>> _enteredRooms;
};

}  // namespace game
