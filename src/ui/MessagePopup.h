#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "ui/LocalizedText.h"
#include "ui/Popup.h"

namespace game {

/// Tells the player that something failed, and offers to try again. Problems with the disk or the save are only
/// reported: there is nothing to retry.
struct Problem {
#define UI_MESSAGE_TYPES(X) X(None, 0) X(Internet, 1) X(Problem, 2) X(Disk, 3) X(NewerSave, 4)
  ENGINE_NESTED_ENUM(MessageType, UI_MESSAGE_TYPES)

  MessageType type = MessageType::Problem;
  bool canSkip = false;
};

class MessagePopup : public Popup<Problem> {
 public:
  struct MessageInfo {
    Problem::MessageType type = Problem::MessageType::None;
    LocalizationKeys title, key;
    engine::SpriteRef image;
    bool isTold = false;  // the player can only confirm it, with "OK"
    static void Describe(engine::Fields<MessageInfo>& fields);
  };

  static void Describe(engine::Fields<MessagePopup>& fields);
  void OnCreated() override;
  void Show(const Problem& problem) override;

 private:
  engine::Ref<engine::Button> _closeButton, _okButton, _toldButton;
  engine::Ref<engine::Image> _icon;
  engine::Ref<LocalizedText> _title, _text;
  std::vector<MessageInfo> _infos;
};

}  // namespace game
