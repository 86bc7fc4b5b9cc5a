/*
 * Sets up and refreshes the sign that stands over a hotel on the map. `Initialize` fills in the
 * texts and the prestige marks, and `UpdateIndicatorType` may then be called repeatedly to swap
 * the roots and the picture.
 */
#include "features/map/MapIndicator.h"

#include "engine/ui/Image.h"

namespace game::map {

void IndicatorsIcons::Describe(engine::Fields<IndicatorsIcons>& fields) {
  fields.Add<&IndicatorsIcons::type>("type").Add<&IndicatorsIcons::icon>("icon").Add<&IndicatorsIcons::color>("color");
}

void MapIndicator::Describe(engine::Fields<MapIndicator>& fields) {
  using T = MapIndicator;
  fields.Add<&T::_defaultRoot>("defaultRoot").Add<&T::_hereRoot>("hereRoot").Add<&T::_newRoot>("newRoot");
  fields.Add<&T::_icon>("icon").Add<&T::_hotelName>("hotelName").Add<&T::_level>("level");
  fields.Add<&T::_prestigeRoots>("prestigeRoots");
}

void MapIndicator::Initialize(int level, int prestige, LocalizationKeys hotelName) {
  _hotelName->SetValue(hotelName);
  _level->text = std::to_string(level);
  // Shows the first `prestige` marks: with 2, those at 0 and 1. A larger number than there are
  // marks shows them all.
  for (int i = 0; i < std::ssize(_prestigeRoots); ++i) _prestigeRoots[i]->SetActive(i < prestige);
}

void MapIndicator::SetNew(bool isNew) { _newRoot->SetActive(isNew); }

void MapIndicator::UpdateIndicatorType(const IndicatorsIcons* picture, MapIndicationType newType) {
  _type = newType;
  _hereRoot->SetActive(newType == MapIndicationType::Here);
  _defaultRoot->SetActive(newType != MapIndicationType::Here);
  // Without a picture the roots have already been switched, while the icon keeps its previous
  // sprite and colour.
  if (!picture) return;
  auto& icon = _icon->Need<engine::Image>();
  icon.Show(picture->icon);
  icon.color = picture->color;
}

}  // namespace game::map
