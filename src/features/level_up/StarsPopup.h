#pragma once

#include <vector>

#include "economy/Cost.h"
#include "economy/MoneySourceTarget.h"
#include "engine/ui/Image.h"
#include "ui/LocalizedText.h"
#include "ui/Popup.h"

namespace game {
class NoThanks;
class RewardCell;
class RewardedButtonWithCurrency;
}  // namespace game

namespace game::level_up {

// clang-format off
#define STARS_UNLOCK_ITEMS(X) \
  X(None, 0) X(Zone, 1) X(Transport, 2) X(Design, 3) X(Hotel, 4) X(BuilderStation, 5) X(Skin, 6)
// clang-format on
ENGINE_ENUM(StarsUnlockItemType, STARS_UNLOCK_ITEMS)

class StarsPopup;

/// A new level of the hotel. The player answers by how much its reward is multiplied.
struct NewLevel {
  /// Something that the level has opened.
  struct ItemSlotInfo {
    engine::SpriteRef icon;
    StarsUnlockItemType type = StarsUnlockItemType::None;
    bool showNewSign = false;
  };
  struct Answer {
    float multiplier = 1;
    MoneySourceTarget place = MoneySourceTarget::Stars_Popup;
    engine::Ref<StarsPopup> popup;  // from which the money flies
  };

  std::vector<Price> reward;
  int eventPoints = 0;  // for the bar of a live event
  int starsCount = 0;   // the level, over all prestiges
  float rewardMultiplier = 2;
  std::vector<ItemSlotInfo> infos;  // four at most
};

/// Celebrates a new level: its reward, and what it has opened. Closes as soon as the first icons have left.
class StarsPopup : public Popup<NewLevel> {
 public:
  struct TextByItemType {
    StarsUnlockItemType type = StarsUnlockItemType::None;
    LocalizationKeys key;
    static void Describe(engine::Fields<TextByItemType>& fields);
  };

  static void Describe(engine::Fields<StarsPopup>& fields);
  void OnCreated() override;
  void OnDisabled() override;
  void OnShow() override;
  void Show(const NewLevel& level) override;

  RewardCell* FindRewardCell(game::Currency currency) const;
  engine::Task<> CloseAfter(engine::Completion<bool> flight);

 private:
  void ShowRewards();
  void ShowSlots();
  void Choose(float multiplier, MoneySourceTarget place);

  engine::Ref<engine::Text> _level;
  engine::Ref<engine::Node> _rewards, _slots;
  engine::Ref<engine::Node> _slotsBlock;  // hidden when nothing is new
  engine::PrefabRef _rewardCell, _slot;
  engine::Ref<RewardedButtonWithCurrency> _extraReward;
  engine::Ref<NoThanks> _noThanks;
  std::vector<TextByItemType> _texts;
};

}  // namespace game::level_up
