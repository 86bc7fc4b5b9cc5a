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
    int level = 0;  // of the room when they are offered
    std::vector<PopupOptionInfo> options;
    static void Describe(engine::Fields<OptionsByLevel>& fields);
  };
  struct IconVisualInfo {
    FloorZoneType type = FloorZoneType::None;
    std::string icon;  // a model that lies on the zone's tag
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
  /// The third design earns the premium rent, and the popup promises that for an advert.
  void Check(engine::ReadLog& log) const;

  /// None, with a line in the log the first time, when nothing is authored.
  const OptionsByLevel* GetOptionsBylevel(HotelId hotel, int level) const;
  /// Whether this one of the designs offered at a level costs an advert or gems: then it gives more, and needs less.
  bool IsPaidDesign(HotelId hotel, int level, int option) const;
  const IconVisualInfo* GetIconInfoByZoneType(FloorZoneType type) const;
  /// That of the first hotel for one without its own.
  engine::PrefabRef GetRoomFade(HotelId hotel) const;
};

}  // namespace game
