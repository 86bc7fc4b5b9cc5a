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

/// Takes the carried items that a level costs, with a holder that lies on the unlock zone and accepts what is still
/// due. The saved cost shrinks with each item, so what has been brought stays paid. Does nothing while zones take no
/// items (remote switch).
class UnlockZoneTransferableItemsReceiver : public engine::Mortal {
 public:
  engine::Event<> OnPriceChanged;       // less is due
  engine::Event<> OnItemStartedFlight;  // the number of items in the holder has changed

  void Initialize(GameSession& session, UnlockZone& zone);
  /// `cost`: the saved cost of the level, which goes down as items are brought.
  void SetCost(std::shared_ptr<game::Cost> cost);
  void Show();
  void Hide();
  /// Asks for what the cost says now. Call `Settle` before you change the cost, so that items in the air count.
  void RefreshItems();
  void Clear();
  void Deinitialize();

  /// Counts items that are still in the air as brought.
  void Settle();
  /// Somebody is giving items, or some are still in the air.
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
