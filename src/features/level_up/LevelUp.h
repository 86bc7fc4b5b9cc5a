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

/// Raises the open hotel by a level when it has enough stars and the popup gets its turn. In the popup the player may
/// multiply the level's reward; until he answers, the reward is saved as a debt. If he never answers, it is paid
/// without a multiplier. If the hotel closes before the popup's turn, the level is raised and the reward paid without
/// the popup.
class LevelUp : public engine::Component {
 public:
  static void Describe(engine::Fields<LevelUp>&) {}
  void OnDisabled() override;

  /// Grants the level and the reward that an earlier run still owes, then waits for the hotel's next level.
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
  /// False when there was nothing to pay.
  bool Pay(const NewLevel::Answer& chosen);
  Saved<std::vector<Price>> Debt() const;

  engine::Ref<GameSession> _hotel;
  bool _blocksTouches = false;
};

}  // namespace game::level_up
