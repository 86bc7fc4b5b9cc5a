#pragma once

#include <string>
#include <vector>

#include "economy/Cost.h"
#include "economy/CustomizationType.h"
#include "engine/assets/Assets.h"

namespace engine {
class ModelView;
}

namespace game {

/// One piece of a design. Changes the colours of certain models all over the hotel, and can give beds another shape.
struct ShopItemData {
  CustomizationItemType type = CustomizationItemType::None;
  int id = 0;  // 0 is what the hotel starts with
  game::Cost cost;
  engine::SpriteRef activeSprite, deactiveSprite;
  std::vector<std::string> models;                        // model recipes that it changes
  engine::OrderedMap<std::string, engine::Color> colors;  // by the colours' names in these recipes
  std::string bed;                                        // the recipe that replaces those in `models`, if any
  static void Describe(engine::Fields<ShopItemData>& fields);
};

struct CustomizationCollection {
  CustomizationItemType type = CustomizationItemType::None;
  std::vector<ShopItemData> Collection;
  static void Describe(engine::Fields<CustomizationCollection>& fields);
};

struct CustomizationTarget {
  CustomizeTargetType type = CustomizeTargetType::None;
  std::vector<CustomizationCollection> Collection;
  static void Describe(engine::Fields<CustomizationTarget>& fields);
};

/// The look of the hotel at one of its levels.
struct CustomizationSet {
  engine::SpriteRef designIcon;
  std::vector<ShopItemData> items;
  static void Describe(engine::Fields<CustomizationSet>& fields);
};

/// Changes the look of a hotel with its level, and by what the player chose.
class Customizator : public engine::Component {
 public:
  static void Describe(engine::Fields<Customizator>& fields);

  void Initialize(engine::Node& hotel);
  /// `hotelLevel` counts from 0 within the prestige; levels past the last set keep that one.
  void ApplyCustomizationByLevel(int hotelLevel);
  /// Applies the look of the level, then the player's own choices over it. A design that he tries on takes the place of
  /// the one in use.
  void ApplyChosen(const ShopItemData* triedOn = nullptr);
  /// None when the target has no such collection.
  const std::vector<ShopItemData>* GetCustomizeData(CustomizeTargetType target, CustomizationItemType type) const;

  bool HasDesignForLevel(int level) const { return level < static_cast<int>(std::ssize(_setsByLevel)); }
  engine::SpriteRef GetDesignIcon(int level) const { return _setsByLevel.at(level).designIcon; }

 private:
  void ApplyCustomization(const ShopItemData& item);

  std::vector<CustomizationTarget> _custom;
  std::vector<CustomizationSet> _setsByLevel;
  engine::Ref<engine::Node> _hotel;
  int _level = 0;
};

/// Replaces a group of props at some levels of the hotel.
class PropsSkinSwitcher : public engine::Component {
 public:
  struct ItemByLevel {
    int level = 0;  // from 1
    engine::PrefabRef item;
    static void Describe(engine::Fields<ItemByLevel>& fields);
  };
  std::vector<ItemByLevel> items;

  static void Describe(engine::Fields<PropsSkinSwitcher>& fields);
  /// `level` counts from 0; a level without an entry changes nothing.
  void SetLevel(int level);
};

/// A piece of a design was applied.
struct CustomizeEvent {
  CustomizeTargetType TargetType;
  CustomizationItemType ItemType;
};

/// A piece of a design was bought.
struct BuyCustomizeEvent {
  CustomizeTargetType TargetType;
  CustomizationItemType ItemType;
};

}  // namespace game
