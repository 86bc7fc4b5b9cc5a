#pragma once

#include <functional>

#include "economy/SupplyType.h"
#include "economy/UpgradeEventType.h"
#include "economy/balance/RoomUpgradeData.h"
#include "engine/assets/Assets.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace game {
class GameSession;
class GemsButton;
class RewardedButton;

/// One design that a room may get: what it looks like, what it brings, and what it costs.
class PopupOptionCell : public engine::Component {
 public:
  /// What the room will take of a supply, and whether the stations give that much more.
  struct SupplyNeed {
    SupplyType type = SupplyType::None;
    int amount = 0;
    bool isThere = true;
  };
  struct Offer {
    RoomUpgradeData::PopupOptionInfo option;
    int starsReward = 0;
    float moneyMultiplier = 1;
    std::string placement;  // of a payment, in reports
    std::vector<SupplyNeed> needs;
    int roomLevel = 0;  // that it brings
  };

  engine::Event<PopupOptionCell&> OnPreview;
  engine::Event<PopupOptionCell&, UpgradeEventType> OnChosen;

  static void Describe(engine::Fields<PopupOptionCell>& fields);
  void OnCreated() override;
  void Initialize(const Offer& offer, GameSession& session);
  /// The one that is previewed in the room.
  void SetChosenState(bool isChosen);
  const Offer& Shown() const { return _offer; }

 private:
  void ShowNeeds(const std::vector<SupplyNeed>& needs);

  Offer _offer;
  engine::Ref<engine::Image> _icon, _picture;
  engine::Ref<engine::Node> _selected;
  engine::Ref<engine::Text> _stars, _money;
  engine::Ref<engine::Node> _needs;
  engine::PrefabRef _need;  // one for each supply
  engine::Ref<engine::Button> _okButton;
  engine::Ref<RewardedButton> _rwButton;
  engine::Ref<GemsButton> _gemsButton;
  bool _isChosen = false;
};

}  // namespace game
