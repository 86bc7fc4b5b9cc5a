#pragma once

#include <memory>

#include "economy/Cost.h"
#include "engine/base/Event.h"
#include "engine/scene/Node.h"

namespace game {
class ItemToCarry;
class TargetAmountHolder;
class GameSession;

class UnlockZone;

/// Takes the carried items that a level costs: lays a holder on the unlock zone, which wants what is still due. What
/// has been brought stays paid, as the saved cost shrinks with each item. Does nothing while zones take no items
/// (remote switch).
class UnlockZoneTransferableItemsReceiver : public engine::Mortal {
 public:
  engine::Event<> OnPriceChanged;       // less is due
  engine::Event<> OnItemStartedFlight;  // the holder's count changed

  void Initialize(GameSession& session, UnlockZone& zone);
  /// The saved cost of the level, which this changes.
  void SetCost(std::shared_ptr<game::Cost> cost);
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
  void Holder_ItemFlightEnded(ItemToCarry&);
  void Holder_OnItemsCountUpdated(int) { OnItemStartedFlight.Raise(); }

  engine::Ref<GameSession> _session;
  engine::Ref<UnlockZone> _unlockZone;
  engine::Ref<TargetAmountHolder> _amountholder;
  std::shared_ptr<game::Cost> _cost;
  bool _isLoading = false;
  bool _isShown = false;
};

}  // namespace game
