#pragma once

#include <functional>
#include <vector>

#include "engine/ui/Image.h"
#include "ui/Cost.h"
#include "ui/LocalizedText.h"
#include "ui/MoneySourceTarget.h"
#include "ui/PopupBase.h"

namespace startup {
class GameSession;
}
namespace ui {
class NoThanks;
class RewardCell;
class RewardedButtonWithCurrency;
}  // namespace ui

namespace progression {

/// Celebrates a new level of the hotel: its reward, what it has opened, and the choice how often the reward is paid.
/// Goes when the first icons fly.
class StarsPopup : public ui::PopupBase {
 public:
  // clang-format off
#define PROGRESSION_STARS_ITEMS(X) \
  X(None, 0) X(Zone, 1) X(Transport, 2) X(Design, 3) X(Hotel, 4) X(BuilderStation, 5) X(Skin, 6)
  // clang-format on
  ENGINE_NESTED_ENUM(StarsUnlockItemType, PROGRESSION_STARS_ITEMS)

  /// Something that the level has opened.
  struct ItemSlotInfo {
    engine::SpriteRef icon;
    StarsUnlockItemType type = StarsUnlockItemType::None;
    bool showNewSign = false;
  };
  struct StarsPopupData : PopupData {
    std::vector<ui::Price> reward;
    int starsCount = 0;  // the new level, over all prestiges
    float rewardMultiplier = 2;
    engine::Ref<startup::GameSession> session;
    std::vector<ItemSlotInfo> infos;  // four at most
    std::function<void(float multiplier, const std::string& placement)> onClose;
  };
  struct TextByItemType {
    StarsUnlockItemType type = StarsUnlockItemType::None;
    ui::LocalizationKeys key = ui::LocalizationKeys::None;
    static void Describe(engine::Fields<TextByItemType>& fields);
  };

  static void Describe(engine::Fields<StarsPopup>& fields);
  void OnCreated() override;
  void OnDisabled() override;
  void OnShow() override;
  void Initialize(const std::shared_ptr<PopupData>& data) override;

  ui::RewardCell* FindRewardCell(ui::Currency currency) const;

 private:
  void ShowRewards();
  void ShowSlots();
  void Choose(float multiplier, ui::MoneySourceTarget place);

  engine::Ref<engine::Text> _level;
  engine::Ref<engine::Node> _rewards, _slots;
  engine::Ref<engine::Node> _slotsBlock;  // hidden when nothing is new
  engine::PrefabRef _rewardCell, _slot;
  engine::Ref<ui::RewardedButtonWithCurrency> _extraReward;
  engine::Ref<ui::NoThanks> _noThanks;
  std::vector<TextByItemType> _texts;

  std::shared_ptr<StarsPopupData> _data;
};

}  // namespace progression
