#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "ui/LocalizedText.h"
#include "ui/PopupBase.h"

namespace ui {

/// Tells of a problem and asks whether to try again. Whoever opened it closes it when it has answered.
class MessagePopup : public PopupBase {
 public:
#define UI_MESSAGE_TYPES(X) X(None, 0) X(Internet, 1) X(Problem, 2)
  ENGINE_NESTED_ENUM(MessageType, UI_MESSAGE_TYPES)

  struct MessageInfo {
    MessageType type = MessageType::None;
    LocalizationKeys key = LocalizationKeys::None;
    engine::SpriteRef image;
    static void Describe(engine::Fields<MessageInfo>& fields);
  };

  struct MessagePopupData : PopupData {
    std::function<void(bool isConfirmed)> onClose;
    bool canSkip = false;  // shows the close button
    MessageType type = MessageType::None;
  };

  static void Describe(engine::Fields<MessagePopup>& fields);
  void OnEnabled() override;
  void OnDisabled() override;
  void Initialize(const std::shared_ptr<PopupData>& data) override;

 private:
  void Answer(bool isConfirmed);
  void Confirmed() { Answer(true); }
  void Skipped() { Answer(false); }

  engine::Ref<engine::Button> _closeButton, _okButton;
  engine::Ref<engine::Image> _icon;
  engine::Ref<LocalizedText> _text;
  std::vector<MessageInfo> _infos;
  std::shared_ptr<MessagePopupData> _popupData;
};

}  // namespace ui
