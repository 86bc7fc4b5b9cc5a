#pragma once

#include <memory>
#include <vector>

#include "core/HotelId.h"
#include "economy/ConditionInfo.h"
#include "economy/FloorZoneType.h"
#include "engine/assets/Assets.h"
#include "engine/tween/Tween.h"
#include "ui/LocalizationKeys.h"

namespace game {

/// How upgrades look and what they offer, from content/config/RoomUpgradeData.json.
struct RoomUpgradeData {
  /// One design of a room's next level.
  struct PopupOptionInfo {
    engine::SpriteRef iconAsset;
    engine::Color selectionColor;
    bool isRw = false;    // taken by watching an advert
    bool isHard = false;  // paid with gems
    bool IsPaid() const { return isRw || isHard; }
    static void Describe(engine::Fields<PopupOptionInfo>& fields);
  };
  struct OptionsByLevel {
    HotelId hotel = HotelId::None;
    int level = 0;  // the room's level when these designs are offered
    std::vector<PopupOptionInfo> options;
    static void Describe(engine::Fields<OptionsByLevel>& fields);
  };
  struct IconVisualInfo {
    FloorZoneType type = FloorZoneType::None;
    std::string icon;  // the model shown on the zone's price tag
    float iconSize = 0.9f;
    LocalizationKeys name;
    std::string specialFormat;  // put around the name when not empty
    LocalizationKeys buildItemText;
    static void Describe(engine::Fields<IconVisualInfo>& fields);
  };
  struct HotelsBuilderSettings {
    HotelId hotel = HotelId::None;
    engine::PrefabRef fadeRef;
    static void Describe(engine::Fields<HotelsBuilderSettings>& fields);
  };

  std::vector<OptionsByLevel> roomUpgradeOptions;
  float roomItemScaleDuration = 0.4f;
  engine::Curve roomItemScaleCurve;
  std::vector<IconVisualInfo> zonesIcons;
  engine::SpriteRef zoneUnlockIcon;
  std::shared_ptr<ConditionInfo> upgradeOfferCondition;
  engine::PrefabRef resourcesConditionZone;
  std::vector<HotelsBuilderSettings> hotelsBuilderSettings;
  engine::PrefabRef roomResIndicator;
  int maxRoomsToShowResourcesUnlock = 3;
  engine::PrefabRef unlockZoneItemsReceiver;
  engine::PrefabRef lockedZone;

  static void Describe(engine::Fields<RoomUpgradeData>& fields);
  /// The third design earns the premium rent, so it must cost an advert, and the others nothing.
  void Check(engine::ReadLog& log) const;

  /// A hotel without designs of its own for this level uses those of the first hotel. Null when that has none either,
  /// which is logged once.
  const OptionsByLevel* GetOptionsBylevel(HotelId hotel, int level) const;
  /// Whether a design offered for this room level costs an advert or gems. Such rooms earn more, and need less water
  /// and electricity.
  bool IsPaidDesign(HotelId hotel, int level, int option) const;
  const IconVisualInfo* GetIconInfoByZoneType(FloorZoneType type) const;
  /// The hotel's own prefab, or else that of the first hotel.
  engine::PrefabRef GetRoomFade(HotelId hotel) const;
};

}  // namespace game
