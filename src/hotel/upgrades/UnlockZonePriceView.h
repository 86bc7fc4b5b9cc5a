#pragma once

#include <memory>
#include <string>
#include <vector>

#include "economy/Cost.h"
#include "economy/balance/RoomUpgradeData.h"
#include "engine/model/ModelView.h"

namespace engine {
class Image;
class Text;
}  // namespace engine
namespace game {
class LocalizedText;

class UnlockZonePriceLayoutCell;

/// What a zone's tag says: the name of what it opens, and what is left to pay. The paid share fills the tag from below.
/// Items that are to be brought take the place of the picture. Who stands on the tag hides it, and reads the price
/// above.
class UnlockZonePriceView : public engine::Component {
 public:
  engine::Ref<LocalizedText> zoneName;
  engine::Ref<engine::ModelView> zoneIcon;
  engine::Ref<engine::Text> text;
  engine::Ref<engine::Image> money;  // of what kind the price is
  engine::Ref<engine::Node> paid;    // grows along z with the share that is paid
  engine::Ref<engine::Node> cellsRoot;
  engine::Ref<UnlockZonePriceLayoutCell> cell;  // asleep: copied for each kind of item

  engine::Ref<engine::Node> above;  // asleep: the price over whoever stands on the tag
  engine::Ref<engine::Text> textAbove;
  engine::Ref<engine::Image> moneyAbove, paidAbove;

  static void Describe(engine::Fields<UnlockZonePriceView>& fields);

  /// `fullPrice` is that of the level before anything was paid.
  void Initialize(std::shared_ptr<const game::Cost> levelCost, float fullPrice,
                  const RoomUpgradeData::IconVisualInfo* iconInfo, const std::vector<std::string>& stringParams);
  void UpdateView(bool isPaying = false);
  /// As large and as high over a small tag as over a large one.
  void ShowAbove(float tagSize);
  void HideAbove();

  /// Asks the settings of carried items for the pictures.
  void ShowItems();

 private:
  void ShowMoney();
  void EnlargeItems();

  std::shared_ptr<const game::Cost> _cost;
  std::vector<engine::Ref<UnlockZonePriceLayoutCell>> _cells;
  float _fullPrice = 0;
};

}  // namespace game
