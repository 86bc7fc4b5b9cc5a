#pragma once

#include "core/HotelId.h"
#include "engine/ui/Button.h"
#include "hotel/worlds/WorldCamera.h"
#include "ui/Popup.h"
#include "ui/UIEventTimer.h"

namespace game::map {

/// The hotel of the season: open with the time that is left, or asleep in the clouds.
class SpecialMapIsland : public MapClickableItem {
 public:
  static void Describe(engine::Fields<SpecialMapIsland>& fields);
  /// Shows how things stand now.
  void Initialize();

 private:
  engine::Ref<engine::Node> _root, _defaultRoot;
  engine::Ref<engine::Node> _timeRoot, _youAreHereRoot;
  engine::Ref<UIEventTimer> _timer;
};

/// Tells of the hotel of the season. Where does the player want to go?
struct SpecialHotelVisit {
  using Answer = HotelId;
};

class SpecialHotelPopup : public Popup<SpecialHotelVisit> {
 public:
  static void Describe(engine::Fields<SpecialHotelPopup>& fields);
  void OnCreated() override;
  void Show(const SpecialHotelVisit& visit) override;

 private:
  void Go();

  engine::Ref<engine::Button> _goButton;
  engine::Ref<engine::Node> _timeRoot;
  engine::Ref<UIEventTimer> _timer;
  engine::Ref<LocalizedText> _message, _goLabel;
  HotelId _target = HotelId::None;
};

}  // namespace game::map
