#pragma once

#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "ui/Cost.h"

namespace startup {
class GameSession;
}

namespace progression {

class StarsPopup;

/// Raises the open hotel to the level that its stars have reached, once its popup has its turn. The player chooses
/// there how often the reward is paid. Until then the debt is saved: a popup that never comes, or is never answered,
/// has it paid once.
class HotelLevelUp : public engine::Component {
 public:
  static void Describe(engine::Fields<HotelLevelUp>&) {}
  /// That of a session; made when first asked for.
  static HotelLevelUp& Of(startup::GameSession& session);
  void OnDisabled() override;

  /// The level is pending. `screenShowDelay`: real seconds before the popup, once it has its turn.
  void Begin(float screenShowDelay);
  /// Settles what was left open when the hotel was closed or the game ended.
  void Resume();

 private:
  void Announce(float delay);
  void OpenPopup();
  void PopupGone();
  void FreeTouches();
  void SetSimpleShowsBlocked(bool areBlocked);

  void Raise();
  bool IsOwing() const;
  /// False when there is nothing to pay any more.
  bool Pay(float multiplier, const std::string& placement);
  void Finish(float multiplier, const std::string& placement);
  std::string DebtKey() const;

  engine::Ref<startup::GameSession> _session;
  engine::Ref<StarsPopup> _popup;
  bool _blocksTouches = false;
};

}  // namespace progression
