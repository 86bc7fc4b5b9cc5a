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
  /// How much more of a supply the room will use, and whether the stations have that much to spare.
  struct SupplyNeed {
    SupplyType type = SupplyType::None;
    int amount = 0;
    bool isThere = true;
  };
  struct Offer {
    RoomUpgradeData::PopupOptionInfo option;
    int starsReward = 0;
    float moneyMultiplier = 1;
    std::string placement;  // where a payment was made, for the reports
    std::vector<SupplyNeed> needs;
    int roomLevel = 0;  // the room's level with this design
  };

  engine::Event<PopupOptionCell&> OnPreview;
  engine::Event<PopupOptionCell&, UpgradeEventType> OnChosen;

  static void Describe(engine::Fields<PopupOptionCell>& fields);
  void OnCreated() override;
  void Initialize(const Offer& offer, GameSession& session);
  /// Chosen: this design is the one previewed in the room.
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
