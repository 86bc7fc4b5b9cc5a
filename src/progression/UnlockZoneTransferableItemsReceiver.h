#pragma once

#include <memory>

#include "engine/base/Event.h"
#include "engine/scene/Node.h"
#include "ui/Cost.h"

namespace player {
class ItemToCarry;
class TargetAmountHolder;
}  // namespace player
namespace startup {
class GameSession;
}

namespace progression {

class UnlockZone;

/// Takes the carried items that a level costs: lays a holder on the unlock zone, which wants what is still due. What
/// has been brought stays paid, as the saved cost shrinks with each item. Does nothing while zones take no items
/// (remote switch).
class UnlockZoneTransferableItemsReceiver : public engine::Mortal {
 public:
  engine::Event<> OnPriceChanged;       // less is due
  engine::Event<> OnItemStartedFlight;  // the holder's count changed

  void Initialize(startup::GameSession& session, UnlockZone& zone);
  /// The saved cost of the level, which this changes.
  void SetCost(std::shared_ptr<ui::Cost> cost);
  void Show();
  void Hide();
  /// Wants what the cost says now. Count what is in the air with `Settle` before you change the cost.
  void RefreshItems();
  void Clear();
  void Deinitialize();

  /// Counts items that are still in the air as brought.
  void Settle();
  /// Somebody is giving, or something is in the air.
  bool IsTransferInProgress() const;
  bool HasItemsInAir() const;
  bool IsFilled() const;

 private:
  void FillZoneCost();
  void LoadHolder();
  void OnHolderLoaded(engine::Node* instance);
  void LayOnZone();
  void PutAway();
  void TakeOverCounts();
  void Holder_ItemFlightEnded(player::ItemToCarry&);
  void Holder_OnItemsCountUpdated(int) { OnItemStartedFlight.Raise(); }

  engine::Ref<startup::GameSession> _session;
  engine::Ref<UnlockZone> _unlockZone;
  engine::Ref<player::TargetAmountHolder> _amountholder;
  std::shared_ptr<ui::Cost> _cost;
  bool _isLoading = false;
  bool _isShown = false;
};

}  // namespace progression
