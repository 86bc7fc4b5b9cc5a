#pragma once

#include <vector>

#include "core/GameEventSystem.h"
#include "core/Saved.h"
#include "economy/Cost.h"
#include "economy/balance/IngameOfferData.h"
#include "engine/scene/Component.h"
#include "features/level_up/StarsPopup.h"

namespace game {
class GameSession;
}

namespace game::level_up {

/// Raises the open hotel to the level that its stars have reached, once its popup has its turn. The player chooses
/// there how often the reward is paid. Until then the debt is saved: a popup that never comes, or is never answered,
/// has it paid once.
class LevelUp : public engine::Component {
 public:
  static void Describe(engine::Fields<LevelUp>&) {}
  void OnDisabled() override;

  /// Settles what an earlier run left open, and follows the hotel's stars from now on.
  void Follow(GameSession& hotel);

 private:
  void Events_Listener(const IEvent& evt);
  void Hotels_OnHotelClosed(GameSession& hotel);
  engine::Task<> Present(float delay);
  NewLevel MakeQuestion() const;
  std::vector<NewLevel::ItemSlotInfo> FindNewThings() const;
  std::vector<NewLevel::ItemSlotInfo> FindNewStations() const;
  const IngameOfferData::TransportInfo* FindNewVehicle() const;
  void FreeTouches();
  void SetSimpleShowsBlocked(bool areBlocked);

  void Raise();
  void Finish(const NewLevel::Answer& chosen);
  /// False when there is nothing to pay any more.
  bool Pay(const NewLevel::Answer& chosen);
  Saved<std::vector<Price>> Debt() const;

  engine::Ref<GameSession> _hotel;
  bool _blocksTouches = false;
};

}  // namespace game::level_up
