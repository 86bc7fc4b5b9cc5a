#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "features/cloud/CloudSavePm.h"
#include "ui/LocalizedText.h"
#include "ui/Popup.h"

namespace game::cloud {

/// One of the two copies of the game between which the player chooses.
class CopyCard : public engine::Component {
 public:
  static void Describe(engine::Fields<CopyCard>& fields);
  void Show(const SaveBaseData& copy);
  void Highlight();
  engine::Button& ChooseButton() { return *_chooseButton; }

 private:
  engine::Ref<LocalizedText> _hotelNameText, _hotelLevelText, _hardCountText, _dateText, _timeText;
  engine::Ref<engine::Button> _chooseButton;
  engine::Ref<engine::Image> _titleBackground, _background;
  engine::Ref<LocalizedText> _title;
  engine::Color _selectedColor, _selectedBackgroundColor, _selectedTitleColor;
};

/// Shows both copies side by side, and asks once more before one replaces the other.
class CloudSavesPopup : public Popup<CopyChoice> {
 public:
  static void Describe(engine::Fields<CloudSavesPopup>& fields);
  void OnCreated() override;
  void Show(const CopyChoice& choice) override;

 private:
  /// Asks whether to keep this copy and replace the other; `None` leads back to the choice.
  void Consider(Copy copy);

  engine::Ref<LocalizedText> _title;
  engine::Ref<engine::Node> _viewRoot, _acceptPopupRoot;
  engine::Ref<engine::Button> _yesButton, _noButton;
  engine::Ref<CopyCard> _localSave, _cloudSave;
  engine::Ref<engine::Node> _toDevice, _toCloud;  // pictures that show which copy would replace the other
  Copy _chosen = Copy::None;
};

}  // namespace game::cloud
