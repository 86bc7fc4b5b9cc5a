/*
 * Draws a zone's tag from the cost record it shares with the zone. Initialize must come first, as
 * the other drawing methods read that record; after a change to the cost, UpdateView has to be
 * called to show it. The first price is the money, shown as text and as a filling; further prices
 * and the items become cells. ShowItems makes these cells and UpdateView fills them by position,
 * so both must go through the cost in the same order.
 */
#include "hotel/upgrades/UnlockZonePriceView.h"

#include <algorithm>
#include <cmath>
#include <ranges>

#include "core/NumberFormat.h"
#include "core/ServiceLocator.h"
#include "economy/CurrencyData.h"
#include "economy/balance/ItemsTransferData.h"
#include "engine/App.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "hotel/upgrades/UnlockZonePriceLayoutCell.h"
#include "ui/LocalizedText.h"

namespace game {

namespace {

constexpr float kOverHead = 3.4f;  // metres over the tag; any lower, door signs would hang in front of it

}  // namespace

void UnlockZonePriceView::Describe(engine::Fields<UnlockZonePriceView>& fields) {
  fields.Add<&UnlockZonePriceView::zoneName>("zoneName")
      .Add<&UnlockZonePriceView::zoneIcon>("zoneIcon")
      .Add<&UnlockZonePriceView::text>("text")
      .Add<&UnlockZonePriceView::paid>("paid")
      .Add<&UnlockZonePriceView::cellsRoot>("cellsRoot")
      .Add<&UnlockZonePriceView::cell>("cell");
  fields.Add<&UnlockZonePriceView::money>("money")
      .Add<&UnlockZonePriceView::above>("above")
      .Add<&UnlockZonePriceView::textAbove>("textAbove")
      .Add<&UnlockZonePriceView::moneyAbove>("moneyAbove")
      .Add<&UnlockZonePriceView::paidAbove>("paidAbove");
}

void UnlockZonePriceView::Initialize(std::shared_ptr<const game::Cost> levelCost, float fullPrice,
                                     const RoomUpgradeData::IconVisualInfo* iconInfo,
                                     const std::vector<std::string>& stringParams) {
  _cost = std::move(levelCost);
  _fullPrice = fullPrice;
  // Without icon info, the name and picture stay as they are.
  if (iconInfo && zoneName) {
    if (!iconInfo->specialFormat.empty()) zoneName->SetFormat(iconInfo->specialFormat);
    zoneName->SetValue(iconInfo->name, stringParams);
  }
  if (iconInfo && zoneIcon && !iconInfo->icon.empty()) {
    zoneIcon->SetModel(iconInfo->icon);
    zoneIcon->GetNode().SetLocalScale(iconInfo->iconSize);
  }
  ShowMoney();
  UpdateView();
}

void UnlockZonePriceView::ShowMoney() {
  if (_cost->prices.empty()) return;
  const engine::SpriteRef icon =
      The<CurrencyData>().GetCurrencyIconByPlacement(CurrencyPlacementType::Floor, _cost->prices[0].currency);
  for (const auto& image : {money, moneyAbove}) {
    if (image) image->Show(icon);
  }
}

void UnlockZonePriceView::ShowAbove(float tagSize) {
  if (!above || _cost->prices.empty() || _cost->prices[0].value <= 0) return;
  // Dividing by the tag's size cancels its scale: at size 2, the local height is 1.7, which is 3.4
  // metres again.
  above->SetLocalScale(engine::Canvas::kUnit / tagSize);
  above->SetLocalPosition({0, kOverHead / tagSize, 0});
  above->SetActive(true);
}

void UnlockZonePriceView::HideAbove() {
  if (above) above->SetActive(false);
}

void UnlockZonePriceView::ShowItems() {
  if (!cellsRoot || !cell) return;
  // The list is emptied before the new cells are added, so no cell of the last level shifts the
  // positions.
  for (const auto& old : std::exchange(_cells, {})) engine::Destroy(old->GetNode());
  for (const Price& price : _cost->prices | std::views::drop(1)) {
    AddCell(The<CurrencyData>().GetCurrencyIconByPlacement(CurrencyPlacementType::Floor, price.currency));
  }
  // Once no items are due, they get no cells, and the picture can come back below if there are no
  // further currencies either.
  if (!_cost->IsZeroResources()) {
    for (const TransferableItemSet& set : _cost->transferItems) {
      const auto* info = The<ItemsTransferData>().GetItemInfo(set.type);
      // An item without info still gets a cell, with an empty icon; leaving it out would give the
      // cells after it the wrong amounts.
      AddCell(info ? info->floorIcon : engine::SpriteRef());
    }
  }
  if (zoneIcon) zoneIcon->GetNode().SetActive(_cells.empty());
  UpdateView();
}

void UnlockZonePriceView::AddCell(const engine::SpriteRef& icon) {
  engine::Node& made = engine::App::Get().assets.Clone(cell->GetNode(), *cellsRoot);
  _cells.emplace_back(made.Need<UnlockZonePriceLayoutCell>())->SetIcon(icon);
  // The copy is inactive like its template, so it is switched on here, with its icon already set.
  made.SetActive(true);
}

/// The cells stand above the price. When nothing else is due any more, they grow, and move to where the price stood.
void UnlockZonePriceView::PlaceCells(bool areAlone) {
  if (!cellsRoot) return;
  const engine::vec3 place = cellsRoot->LocalPosition();
  cellsRoot->SetLocalPosition({place.x, place.y, areAlone ? 0.12f : 0.5f});
  // A lone cell has room to grow more than several side by side. The size counts only when the
  // price is gone; beside a price the factor is 1.
  const float size = _cells.size() == 1 ? 1.8f : 1.05f;
  cellsRoot->SetLocalScale(engine::Canvas::kUnit * (areAlone ? size : 1));
}

void UnlockZonePriceView::UpdateView(bool isPaying) {
  // The same order as in ShowItems: prices from the second on, then items.
  std::vector<int> due;
  for (const Price& other : _cost->prices | std::views::drop(1))
    due.push_back(static_cast<int>(std::lround(other.value)));
  for (const TransferableItemSet& set : _cost->transferItems) due.push_back(set.value);
  // Initialize redraws before ShowItems has rebuilt the cells, so there may be more cells than
  // amounts; the surplus ones get 0 and show the check mark.
  for (std::size_t i = 0; i < _cells.size(); ++i) _cells[i]->UpdateValues(i < due.size() ? due[i] : 0);
  const std::string price = _cost->prices.empty() ? "" : ToFormatPrice(_cost->prices[0].value, isPaying);
  for (const auto& label : {text, textAbove}) {
    if (label) label->text = price;
  }
  // The money is paid but something else is not, for example a price of 0 with 3 items left. The
  // price and its icon then make room for the cells.
  const bool waitsForGoods = !_cost->prices.empty() && _cost->prices[0].value <= 0 && !_cost->IsZero();
  if (text) text->GetNode().SetActive(!waitsForGoods);
  if (money) money->GetNode().SetActive(!waitsForGoods);
  PlaceCells(waitsForGoods);
  // Without a full price there is no share to work out, and the division below would be by zero.
  if (!paid || _fullPrice <= 0 || _cost->prices.empty()) return;
  // With 200 left of 800, the share is 0.75, and the filling covers three quarters of the tag.
  const float share = 1 - _cost->prices[0].value / _fullPrice;
  paid->SetActive(share > 0);
  // A price below zero would give a share over 1, so the filling is capped at the tag's edge.
  if (share > 0) paid->SetLocalScale({1, 1, std::min(share, 1.0f)});
  if (paidAbove) paidAbove->fillAmount = share;
}

}  // namespace game
