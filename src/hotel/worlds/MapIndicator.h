#pragma once

#include "core/HotelId.h"
#include "engine/assets/Assets.h"
#include "engine/ui/Text.h"
#include "ui/LocalizedText.h"

namespace game {

// clang-format off
/// What waits for the player in a hotel.
#define MAP_INDICATIONS(X) X(None, 0) X(Money, 1) X(StatsUp, 2) X(PrestigeUp, 3) X(Here, 4) X(Info, 5)
ENGINE_ENUM(MapIndicationType, MAP_INDICATIONS)
// clang-format on

struct IndicatorsIcons {
  MapIndicationType type = MapIndicationType::None;
  engine::SpriteRef icon;
  engine::Color color;
  static void Describe(engine::Fields<IndicatorsIcons>& fields);
};

/// The sign before an unlocked hotel in the worlds above: its name, level and prestige, and what waits there.
class MapIndicator : public engine::Component {
 public:
  static void Describe(engine::Fields<MapIndicator>& fields);

  void Initialize(HotelId hotel);
  /// Types without a badge, like `Here`, need no entry in `pictures`.
  void UpdateIndicatorType(const std::vector<IndicatorsIcons>& pictures, MapIndicationType newType);
  MapIndicationType IndicationType() const { return _type; }

 private:
  engine::Ref<engine::Node> _defaultRoot, _hereRoot, _newRoot;
  engine::Ref<engine::Node> _icon;
  engine::Ref<LocalizedText> _hotelName;
  engine::Ref<engine::Text> _level;
  std::vector<engine::Ref<engine::Node>> _prestigeRoots;  // one is lit for each prestige
  MapIndicationType _type = MapIndicationType::None;
};

/// The most important thing that waits in a hotel.
MapIndicationType ChooseIndication(HotelId hotel);
/// Nobody has played in this hotel yet.
bool IsNewHotel(HotelId hotel);

}  // namespace game
