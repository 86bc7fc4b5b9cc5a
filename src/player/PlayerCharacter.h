#pragma once

#include <vector>

#include "engine/base/Event.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"
#include "ui/Currency.h"

namespace hotel {
class BaseObject;
class MoneyCollector;
class MoneyGiver;
}  // namespace hotel
namespace startup {
class GameSession;
enum class GameStateType : int;
}  // namespace startup

namespace player {

class CharacterCarryHandler;
class Input2DListener;
class PlayerAnimator;
class PlayerCleaningHandler;
class PlayerMovement;

/// The root of the player's character: sets its parts up, and leads others to them.
class PlayerCharacter : public engine::Component {
 public:
  engine::Ref<PlayerMovement> movement;
  engine::Ref<hotel::MoneyCollector> moneyCollector;
  engine::Ref<hotel::MoneyGiver> moneyGiver;
  engine::Ref<CharacterCarryHandler> carryHandler;
  engine::Ref<PlayerCleaningHandler> cleaningHandler;
  engine::Ref<PlayerAnimator> animator;  // of what the character looks like

  engine::Event<hotel::BaseObject*, bool> OnInRoomStateChanged;  // the room, whether it was entered

  static void Describe(engine::Fields<PlayerCharacter>& fields);

  void Initialize(startup::GameSession& session, Input2DListener& input);
  void Deinitialize();

  PlayerCleaningHandler& CleaningHandler() const { return *cleaningHandler; }

  /// Money flies from the character to where it pays, until this is called with false or play is interrupted.
  void SetWidthdrawVfx(bool isEnabled, engine::Node* target, ui::Currency currency);

  /// The rooms whose camera zones the character stands in, one entry for each.
  const std::vector<engine::Ref<hotel::BaseObject>>& EnteredRooms() const { return _enteredRooms; }
  void SetInRoomState(hotel::BaseObject* room, bool entered);

 private:
  void OnGameStateChanged(startup::GameStateType previous, startup::GameStateType next);

  engine::Ref<startup::GameSession> _session;
  std::vector<engine::Ref<hotel::BaseObject>> _enteredRooms;
};

}  // namespace player
