#include "hotel/upgrades/UnlockZonePriceView.h"

#include <algorithm>

#include "core/ServiceLocator.h"
#include "economy/CurrencyData.h"
#include "economy/balance/ItemsTransferData.h"
#include "engine/App.h"
#include "engine/ui/Text.h"
#include "hotel/upgrades/UnlockZonePriceLayoutCell.h"
#include "ui/LocalizedText.h"

namespace game {

void UnlockZonePriceView::Describe(engine::Fields<UnlockZonePriceView>& fields) {
  fields.Add<&UnlockZonePriceView::zoneName>("zoneName")
      .Add<&UnlockZonePriceView::zoneIcon>("zoneIcon")
      .Add<&UnlockZonePriceView::text>("text")
      .Add<&UnlockZonePriceView::money>("money")
      .Add<&UnlockZonePriceView::paid>("paid")
      .Add<&UnlockZonePriceView::cellsRoot>("cellsRoot")
      .Add<&UnlockZonePriceView::cell>("cell");
}

void UnlockZonePriceView::Initialize(std::shared_ptr<const game::Cost> levelCost, float fullPrice,
                                     const RoomUpgradeData::IconVisualInfo* iconInfo,
                                     const std::vector<std::string>& stringParams) {
  _cost = std::move(levelCost);
  _fullPrice = fullPrice;
  if (iconInfo && zoneName) {
    if (!iconInfo->specialFormat.empty()) zoneName->SetFormat(iconInfo->specialFormat);
    zoneName->SetValue(iconInfo->name, stringParams);
  }
  if (iconInfo && zoneIcon && !iconInfo->icon.empty()) zoneIcon->SetModel(iconInfo->icon);
  if (money && !_cost->prices.empty()) ShowCurrency(_cost->prices[0].currency);
  UpdateView();
}

void UnlockZonePriceView::ShowCurrency(Currency currency) {
  const engine::Color paper = The<CurrencyData>().GetCurrencyColor(currency);
  money->SetColors({{"paper", paper}, {"middle", engine::Mix(paper, engine::Color(), 0.7f)}});
}

void UnlockZonePriceView::ShowItems() {
  if (!cellsRoot || !cell) return;
  for (const auto& old : std::exchange(_cells, {})) engine::Destroy(old->GetNode());
  const bool hasItems = !_cost->IsZeroResources();
  if (zoneIcon) zoneIcon->GetNode().SetActive(!hasItems);
  if (!hasItems) return;
  for (const TransferableItemSet& set : _cost->transferItems) {
    engine::Node& made = engine::App::Get().assets.Clone(cell->GetNode(), *cellsRoot);
    _cells.emplace_back(made.Need<UnlockZonePriceLayoutCell>());
    if (const auto* info = The<ItemsTransferData>().GetItemInfo(set.type)) _cells.back()->SetIcon(info->floorIcon);
    made.SetActive(true);
  }
  UpdateView();
}

void UnlockZonePriceView::UpdateView() {
  const auto& items = _cost->transferItems;
  for (std::size_t i = 0; i < _cells.size(); ++i) _cells[i]->UpdateValues(i < items.size() ? items[i].value : 0);
  if (text) text->text = _cost->ToPriceString(true);
  if (!paid || _fullPrice <= 0 || _cost->prices.empty()) return;
  constexpr float kNothing = 0.001f;  // of no height, a model would be dark
  const float share = 1 - _cost->prices[0].value / _fullPrice;
  paid->SetLocalScale({1, 1, std::clamp(share, kNothing, 1.0f)});
}

}  // namespace game
