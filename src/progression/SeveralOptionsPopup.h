#pragma once

#include <vector>

#include "progression/OptionsPopupData.h"
#include "ui/LocalizedText.h"

namespace progression {

class PopupOptionCell;

/// Offers the designs of a room's next level. The room behind it shows the one that is looked at.
class SeveralOptionsPopup : public ui::PopupBase {
 public:
  static void Describe(engine::Fields<SeveralOptionsPopup>& fields);
  void Initialize(const std::shared_ptr<PopupData>& data) override;
  void OnShow() override;
  void OnDisabled() override;

 private:
  void PreviewClicked(PopupOptionCell& cell);
  void ItemChosen(PopupOptionCell& cell, UpgradeEventType type);
  void SetHudInteractive(bool isInteractive);
  int IndexOf(const PopupOptionCell& cell) const;

  engine::PrefabRef _cellTemplate;
  engine::Ref<engine::Node> _cells;
  engine::Ref<ui::LocalizedText> _levelNumber;

  std::vector<engine::Ref<PopupOptionCell>> _options;
  std::shared_ptr<OptionsPopupData> _data;
};

}  // namespace progression
