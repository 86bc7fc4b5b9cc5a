#pragma once

#include "core/HotelId.h"
#include "engine/ui/Button.h"
#include "ui/Popup.h"
#include "ui/UIEventTimer.h"

namespace game {

/// Tells the player about the hotel of the season, and asks where he wants to go; `None`: nowhere.
struct SpecialHotelVisit {
  using Answer = HotelId;
  bool comesByItself = false;  // not opened by the player; for the reports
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

}  // namespace game
