#pragma once

#include <vector>

#include "hotel/upgrades/DesignChoice.h"
#include "ui/LocalizedText.h"
#include "ui/Popup.h"

namespace game {

class PopupOptionCell;
class TopPanel;

/// Offers the designs of a room's next level. The room behind the popup shows the selected one.
class SeveralOptionsPopup : public Popup<DesignChoice> {
 public:
  static void Describe(engine::Fields<SeveralOptionsPopup>& fields);
  void Show(const DesignChoice& choice) override;
  void OnShow() override;
  void OnDisabled() override;

 private:
  void PreviewClicked(PopupOptionCell& cell);
  void ItemChosen(PopupOptionCell& cell, UpgradeEventType type);
  void SetHudInteractive(bool isInteractive);
  int IndexOf(const PopupOptionCell& cell) const;

  engine::PrefabRef _cellTemplate;
  engine::Ref<engine::Node> _cells;
  engine::Ref<LocalizedText> _levelNumber;
  engine::Ref<TopPanel> _topPanel;

  std::vector<engine::Ref<PopupOptionCell>> _options;
};

}  // namespace game
