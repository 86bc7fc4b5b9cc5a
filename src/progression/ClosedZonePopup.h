#pragma once

#include "engine/ui/Text.h"
#include "ui/LocalizedText.h"
#include "ui/PopupBase.h"

namespace engine {
class WorldAnchor;
}

namespace progression {

/// A bubble over a locked zone that says what the hotel still lacks.
class ClosedZonePopup : public ui::PopupBase {
 public:
  static void Describe(engine::Fields<ClosedZonePopup>& fields);
  void Initialize(const std::shared_ptr<PopupData>& data) override;
  void OnShow() override;

 private:
  engine::Ref<engine::WorldAnchor> _bubble;
  engine::Ref<ui::LocalizedText> _starsAmount;
  engine::Ref<engine::Text> _starsNumber;
  engine::Ref<engine::Node> _star;  // belongs to the number
};

}  // namespace progression
