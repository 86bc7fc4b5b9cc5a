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
/// Items that are to be brought, and further currencies, take the place of the picture. While the player stands on the
/// tag and covers it, the price is also shown above him.
class UnlockZonePriceView : public engine::Component {
 public:
  engine::Ref<LocalizedText> zoneName;
  engine::Ref<engine::ModelView> zoneIcon;
  engine::Ref<engine::Text> text;
  engine::Ref<engine::Image> money;  // icon of the price's currency
  engine::Ref<engine::Node> paid;    // grows along z with the share that is paid
  engine::Ref<engine::Node> cellsRoot;
  engine::Ref<UnlockZonePriceLayoutCell> cell;  // an inactive template, copied for each kind of item

  engine::Ref<engine::Node> above;  // inactive until needed: the price over whoever stands on the tag
  engine::Ref<engine::Text> textAbove;
  engine::Ref<engine::Image> moneyAbove, paidAbove;

  static void Describe(engine::Fields<UnlockZonePriceView>& fields);

  /// `fullPrice`: the price of the level in money, before anything was paid.
  void Initialize(std::shared_ptr<const game::Cost> levelCost, float fullPrice,
                  const RoomUpgradeData::IconVisualInfo* iconInfo, const std::vector<std::string>& stringParams);
  void UpdateView(bool isPaying = false);
  /// Shows the price over the player, at the same size and height for every `tagSize`.
  void ShowAbove(float tagSize);
  void HideAbove();

  /// Shows the items that are due, and all currencies but the first.
  void ShowItems();

 private:
  void ShowMoney();
  void AddCell(const engine::SpriteRef& icon);
  void PlaceCells(bool areAlone);

  std::shared_ptr<const game::Cost> _cost;
  std::vector<engine::Ref<UnlockZonePriceLayoutCell>> _cells;
  float _fullPrice = 0;
};

}  // namespace game
