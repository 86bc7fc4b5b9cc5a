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

/// One piece of a design: gives all models of some kinds in the hotel other colours, and beds another shape.
struct ShopItemData {
  CustomizationItemType type = CustomizationItemType::None;
  int id = 0;  // 0 is what the hotel starts with
  game::Cost cost;
  engine::SpriteRef activeSprite, deactiveSprite;
  std::vector<std::string> models;                        // recipes that it changes
  engine::OrderedMap<std::string, engine::Color> colors;  // by the names in those recipes
  std::string bed;                                        // in place of each of the models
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
  /// `hotelLevel` counts from 0 within the prestige; past the last set that one stays.
  void ApplyCustomizationByLevel(int hotelLevel);
  /// The look of the level, and over it what the player chose.
  void ApplyChosen();
  void ApplyCustomization(const ShopItemData& item);
  /// None when the target has no such collection.
  const std::vector<ShopItemData>* GetCustomizeData(CustomizeTargetType target, CustomizationItemType type) const;

  bool HasDesignForLevel(int level) const { return level < static_cast<int>(std::ssize(_setsByLevel)); }
  engine::SpriteRef GetDesignIcon(int level) const { return _setsByLevel.at(level).designIcon; }

 private:
  std::vector<CustomizationTarget> _custom;
  std::vector<CustomizationSet> _setsByLevel;
  engine::Ref<engine::Node> _hotel;
  int _level = 0;
};

/// A group of things that is another one from some levels on.
class PropsSkinSwitcher : public engine::Component {
 public:
  struct ItemByLevel {
    int level = 0;  // from 1
    engine::PrefabRef item;
    static void Describe(engine::Fields<ItemByLevel>& fields);
  };
  std::vector<ItemByLevel> items;

  static void Describe(engine::Fields<PropsSkinSwitcher>& fields);
  /// Counts from 0; a level without an entry changes nothing.
  void SetLevel(int level);
};

/// A piece of a design was put to use; one was bought.
struct CustomizeEvent {
  CustomizeTargetType TargetType;
  CustomizationItemType ItemType;
};
struct BuyCustomizeEvent {
  CustomizeTargetType TargetType;
  CustomizationItemType ItemType;
};

}  // namespace game
