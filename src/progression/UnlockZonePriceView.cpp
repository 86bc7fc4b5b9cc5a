/*
 * Shows what is left of a level's price as text, and the paid share as the height of a model. The
 * cost is shared and only read here, so UpdateView has to be called again after the cost changes
 * elsewhere.
 */
#include "progression/UnlockZonePriceView.h"

#include <algorithm>

#include "engine/ui/Text.h"
#include "ui/LocalizedText.h"

namespace progression {

void UnlockZonePriceView::Describe(engine::Fields<UnlockZonePriceView>& fields) {
  fields.Add<&UnlockZonePriceView::zoneName>("zoneName")
      .Add<&UnlockZonePriceView::zoneIcon>("zoneIcon")
      .Add<&UnlockZonePriceView::text>("text")
      .Add<&UnlockZonePriceView::paid>("paid");
}

void UnlockZonePriceView::Initialize(std::shared_ptr<const ui::Cost> levelCost, float fullPrice,
                                     const RoomUpgradeData::IconVisualInfo* iconInfo,
                                     const std::vector<std::string>& stringParams) {
  _cost = std::move(levelCost);
  _fullPrice = fullPrice;
  if (iconInfo && zoneName) {
    if (!iconInfo->specialFormat.empty()) zoneName->SetFormat(iconInfo->specialFormat);
    zoneName->SetValue(iconInfo->name, stringParams);
  }
  if (iconInfo && zoneIcon && !iconInfo->icon.empty()) zoneIcon->SetModel(iconInfo->icon);
  UpdateView();
}

void UnlockZonePriceView::UpdateView() {
  if (text) text->text = _cost->ToPriceString(true);
  // Guards the division and the access to the first price below.
  if (!paid || _fullPrice <= 0 || _cost->prices.empty()) return;
  constexpr float kNothing = 0.001f;  // of no height, a model would be dark
  // Only the first price counts. With a full price of 200 and 50 left, the share is 1 - 0.25 =
  // 0.75; with nothing paid it is 0 and gets raised to kNothing.
  const float share = 1 - _cost->prices[0].value / _fullPrice;
  paid->SetLocalScale({1, 1, std::clamp(share, kNothing, 1.0f)});
}

}  // namespace progression
