#pragma once

#include "economy/SupplyType.h"
#include "engine/ui/Button.h"
#include "engine/ui/Slider.h"
#include "features/builder/BuilderWorld.h"
#include "ui/ScreenBase.h"

namespace game::builder {

/// How much of the water or electricity of a hotel its rooms use.
class SupplyBar : public engine::Component {
 public:
  SupplyType type = SupplyType::None;

  static void Describe(engine::Fields<SupplyBar>& fields);
  void Show(HotelId hotel);

 private:
  engine::Ref<LocalizedText> _state, _amount;
  engine::Ref<engine::Slider> _bar;
  engine::Color _enough, _lacking;  // text colours of the amount
};

/// Covers the hotel while the builder world is made.
class BuilderLoadingScreen : public ScreenBase {
 public:
  static void Describe(engine::Fields<BuilderLoadingScreen>& fields) { fields.Inherit<ScreenBase>(); }
};

/// The interface over the builder world: money, the supplies of the hotel in view, and the buttons that lead to its
/// neighbours and back.
class BuilderHudScreen : public ScreenBase {
 public:
  struct BuilderScreenData : ScreenData {
    engine::Ref<BuilderWorld> builder;
  };

  static void Describe(engine::Fields<BuilderHudScreen>& fields);
  void Initialize(const std::shared_ptr<ScreenData>& data) override;
  engine::Node& CloseButtonRoot() const { return _closeButton->GetNode(); }

 private:
  void DisplayHotelInfo(HotelId hotel);
  void UpdateSupply();

  engine::Ref<engine::Button> _nextHotelButton, _previousHotelButton, _closeButton;
  std::vector<engine::Ref<SupplyBar>> _supplies;
  engine::Ref<BuilderWorld> _builder;
};

}  // namespace game::builder
