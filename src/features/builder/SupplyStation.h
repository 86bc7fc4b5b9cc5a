#pragma once

#include "engine/ui/Image.h"
#include "features/builder/Stations.h"
#include "features/builder/SupplyLine.h"
#include "hotel/hud/IconSwitcher.h"
#include "hotel/worlds/WorldCamera.h"
#include "ui/UIEventTimer.h"

namespace game::builder {

/// The sign of a station: what it gives, what the next level costs, how long the build takes, or that it is ready.
class SupplyIndicator : public engine::Component {
 public:
  static void Describe(engine::Fields<SupplyIndicator>& fields);
  void OnUpdate() override;

  void Initialize(const Station& station);
  void UpdateState();

 private:
  engine::Node& ChooseSign();
  /// Red when the player can't afford it; a free build shows no price.
  void ShowPrice();

  engine::Ref<engine::Node> _supply, _price, _locked, _building, _complete;
  engine::Ref<engine::Node> _star;  // shown when the hotel's level is too low for the first build
  engine::Ref<LocalizedText> _amount, _cost, _level, _newAmount;
  engine::Ref<CurrencyIconSwitcher> _currency;
  // alternately for water and for electricity: one pair for each place that shows an icon
  std::vector<engine::Ref<engine::Node>> _icons;
  std::vector<engine::Ref<engine::Node>> _steps;  // one shown for each level that is built
  engine::Ref<engine::Image> _ring;
  engine::Ref<UIEventTimer> _timer;
  std::optional<Station> _station;
};

/// A station beside its hotel, with its sign. Each level has a look of its own.
class SupplyStation : public MapClickableItem {
 public:
  SupplyType type = SupplyType::None;
  int place = 0;  // index among the hotel's stations of this type

  static void Describe(engine::Fields<SupplyStation>& fields);

  /// Hides itself when the hotel has no such station.
  void Initialize(HotelId hotel);
  void UpdateState();
  /// Plays sound and effects for a level that has just been opened.
  void Celebrate();
  const std::optional<Station>& GetStation() const { return _station; }
  engine::Node& SupplyIndicatorRoot() const { return *_supplyIndicatorRoot; }

 private:
  engine::Ref<engine::Node> _lockedState, _buildingState, _openState, _upgradeState, _openStages, _supplyIndicatorRoot;
  // shown before the first level: one when it can be built now, the other when not
  engine::Ref<engine::Node> _freePlace, _laterPlace;
  engine::Ref<SupplyIndicator> _indicator;
  engine::Ref<SupplyLine> _line;
  std::optional<Station> _station;
};

}  // namespace game::builder
