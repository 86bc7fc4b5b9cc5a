/*
 * Fills one cell of a zone's tag: the icon is set once, when the cell is made, and each update
 * shows either the amount or, at zero and below, the check mark instead.
 */
#include "hotel/upgrades/UnlockZonePriceLayoutCell.h"

#include "core/NumberFormat.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace game {

void UnlockZonePriceLayoutCell::Describe(engine::Fields<UnlockZonePriceLayoutCell>& fields) {
  fields.Add<&UnlockZonePriceLayoutCell::picture>("picture")
      .Add<&UnlockZonePriceLayoutCell::amountText>("amountText")
      .Add<&UnlockZonePriceLayoutCell::checkMark>("checkMark");
}

void UnlockZonePriceLayoutCell::SetIcon(const engine::SpriteRef& icon) { picture->Show(icon); }

void UnlockZonePriceLayoutCell::UpdateValues(int amount) {
  amountText->text = ToFormatNumber(amount);
  amountText->GetNode().SetActive(amount > 0);
  checkMark->SetActive(amount <= 0);
}

}  // namespace game
