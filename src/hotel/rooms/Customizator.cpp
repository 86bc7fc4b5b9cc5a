/*
 * Dresses the models below the hotel's node in the look of the current level, then in the player's
 * own choices. Initialize has to come first, because it stores the node that later passes walk.
 * Each design piece goes through ApplyCustomization, which picks views by model name, so a later
 * piece overwrites the colours that an earlier one gave the same view. A change of level repeats
 * the whole pass and then lets each PropsSkinSwitcher swap its props.
 */
#include "hotel/rooms/Customizator.h"

#include <algorithm>

#include "core/Collections.h"
#include "core/ServiceLocator.h"
#include "economy/progress/HotelData.h"
#include "engine/App.h"
#include "engine/model/ModelView.h"

namespace game {

void ShopItemData::Describe(engine::Fields<ShopItemData>& fields) {
  using T = ShopItemData;
  fields.Add<&T::type>("type").Add<&T::id>("id").Add<&T::cost>("cost");
  fields.Add<&T::activeSprite>("activeSprite").Add<&T::deactiveSprite>("deactiveSprite");
  fields.Add<&T::models>("models").Add<&T::colors>("colors").Add<&T::bed>("bed");
}

void CustomizationCollection::Describe(engine::Fields<CustomizationCollection>& fields) {
  fields.Add<&CustomizationCollection::type>("type").Add<&CustomizationCollection::Collection>("collection");
}

void CustomizationTarget::Describe(engine::Fields<CustomizationTarget>& fields) {
  fields.Add<&CustomizationTarget::type>("type").Add<&CustomizationTarget::Collection>("collection");
}

void CustomizationSet::Describe(engine::Fields<CustomizationSet>& fields) {
  fields.Add<&CustomizationSet::designIcon>("designIcon").Add<&CustomizationSet::items>("items");
}

void Customizator::Describe(engine::Fields<Customizator>& fields) {
  fields.Add<&Customizator::_custom>("custom").Add<&Customizator::_setsByLevel>("customizationSetByLevel");
}

void Customizator::Initialize(engine::Node& hotel) {
  _hotel = hotel;
  ApplyChosen();
}

// A tried-on design is matched by item type alone, so it is applied once for each target that has
// a collection of that type.
void Customizator::ApplyChosen(const ShopItemData* triedOn) {
  if (!_setsByLevel.empty()) {
    for (const ShopItemData& item : _setsByLevel[_level].items) ApplyCustomization(item);
  }
  for (const CustomizationTarget& target : _custom) {
    for (const CustomizationCollection& kind : target.Collection) {
      if (triedOn && triedOn->type == kind.type) {
        ApplyCustomization(*triedOn);
        continue;
      }
      const auto* used = The<HotelData>().GetUsedCustomize(target.type, kind.type);
      // With nothing chosen yet the search is for id 0, the starting design. An id that the
      // collection lacks changes nothing.
      const auto item = std::ranges::find(kind.Collection, used ? used->id : 0, &ShopItemData::id);
      if (item != kind.Collection.end()) ApplyCustomization(*item);
    }
  }
}

// The pointer leads into `_custom` itself, so it holds only while that list stays unchanged.
const std::vector<ShopItemData>* Customizator::GetCustomizeData(CustomizeTargetType target,
                                                                CustomizationItemType type) const {
  const auto place = std::ranges::find(_custom, target, &CustomizationTarget::type);
  if (place == _custom.end()) return nullptr;
  const auto items = std::ranges::find(place->Collection, type, &CustomizationCollection::type);
  return items == place->Collection.end() ? nullptr : &items->Collection;
}

void Customizator::ApplyCustomization(const ShopItemData& item) {
  for (engine::ModelView* view : _hotel->GetAllBelow<engine::ModelView>(true)) {
    if (!view->part.empty() || !Contains(item.models, view->model)) continue;
    if (!item.bed.empty()) view->SetModel(item.bed);
    auto colors = view->colors;
    // Colours merge by name: a view with A and B keeps its A when the item names only B.
    for (const auto& [name, color] : item.colors) colors[name] = color;
    view->SetColors(std::move(colors));
  }
}

void Customizator::ApplyCustomizationByLevel(int hotelLevel) {
  if (_setsByLevel.empty()) return;
  // With three sets, hotel level 5 gives min(5, 2) = 2, the last set. The props below get this
  // capped level too.
  _level = std::min(hotelLevel, static_cast<int>(std::ssize(_setsByLevel)) - 1);
  ApplyChosen();
  for (PropsSkinSwitcher* props : _hotel->GetAllBelow<PropsSkinSwitcher>(true)) props->SetLevel(_level);
}

void PropsSkinSwitcher::ItemByLevel::Describe(engine::Fields<ItemByLevel>& fields) {
  fields.Add<&ItemByLevel::level>("level").Add<&ItemByLevel::item>("item");
}

void PropsSkinSwitcher::Describe(engine::Fields<PropsSkinSwitcher>& fields) {
  fields.Add<&PropsSkinSwitcher::items>("items");
}

void PropsSkinSwitcher::SetLevel(int level) {
  const auto entry = std::ranges::find(items, level + 1, &ItemByLevel::level);
  if (entry == items.end()) return;
  // The old props go only after an entry was found, so a level without one keeps what stands
  // there.
  engine::DestroyChildren(GetNode());
  engine::Assets& assets = engine::App::Get().assets;
  assets.Clone(*assets.ReadPrefab(entry->item.Key()), GetNode());
}

}  // namespace game
