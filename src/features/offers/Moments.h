#pragma once

#include "engine/data/Fields.h"
#include "hotel/GameEventsService.h"

namespace game {
class GameSession;
}
namespace game::offers {

/// How often offers come by themselves, whatever they sell; all in seconds.
struct Pace {
  float afterStart = 180;  // of the game
  float between = 900;     // since the last one went
  float stillness = 1.5f;  // that the player has been standing

  static void Describe(engine::Fields<Pace>& fields) {
    fields.Add<&Pace::afterStart>("afterStart").Add<&Pace::between>("between").Add<&Pace::stillness>("stillness");
  }
};

/// Finds the moment for an offer that nobody asked for: one at a time, never over a reward, and never while the player
/// walks.
class Moments : public engine::Mortal {
 public:
  Moments();

  /// Goes on when the offer may come; it is there as long as the turn is held. Never when the hotel closes before.
  static engine::Task<Turn> Next(GameSession& hotel, GameEventType type, const engine::Mortal& who);

 private:
  bool IsDue() const;
  Turn Follow(Turn turn);

  Pace _pace;
  double _lastEnd = -1;  // none came yet
};

}  // namespace game::offers
