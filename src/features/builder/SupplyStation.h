#pragma once

#include "engine/ui/Image.h"
#include "features/builder/Stations.h"
#include "features/builder/SupplyLine.h"
#include "hotel/hud/IconSwitcher.h"
#include "hotel/worlds/WorldCamera.h"
#include "ui/UIEventTimer.h"

namespace game::builder {

/// What a station has to say: what it gives, what the next level costs, how long it takes, or that it is ready.
class SupplyIndicator : public engine::Component {
 public:
  static void Describe(engine::Fields<SupplyIndicator>& fields);
  void OnUpdate() override;

  void Initialize(const Station& station);
  void UpdateState();

 private:
  engine::Node& ChooseSign();
  /// Red when it is too high; none on what is given away.
  void ShowPrice();

  engine::Ref<engine::Node> _supply, _price, _locked, _building, _complete;
  engine::Ref<engine::Node> _star;  // the hotel level that is missing
  engine::Ref<LocalizedText> _amount, _cost, _level, _newAmount;
  engine::Ref<CurrencyIconSwitcher> _currency;
  std::vector<engine::Ref<engine::Node>> _icons;  // of water, then of electricity, wherever one is shown
  std::vector<engine::Ref<engine::Node>> _steps;  // light up with the levels
  engine::Ref<engine::Image> _ring;
  engine::Ref<UIEventTimer> _timer;
  std::optional<Station> _station;
};

/// A station on its top, as it looks at its level.
class SupplyStation : public MapClickableItem {
 public:
  SupplyType type = SupplyType::None;
  int place = 0;  // among those of its type

  static void Describe(engine::Fields<SupplyStation>& fields);

  /// Away when the hotel has no such station.
  void Initialize(HotelId hotel);
  void UpdateState();
  /// A level has just been opened.
  void Celebrate();
  const std::optional<Station>& GetStation() const { return _station; }
  engine::Node& SupplyIndicatorRoot() const { return *_supplyIndicatorRoot; }

 private:
  engine::Ref<engine::Node> _lockedState, _buildingState, _openState, _upgradeState, _openStages, _supplyIndicatorRoot;
  engine::Ref<engine::Node> _freePlace, _laterPlace;  // for sale, and not yet
  engine::Ref<SupplyIndicator> _indicator;
  engine::Ref<SupplyLine> _line;
  std::optional<Station> _station;
};

}  // namespace game::builder
