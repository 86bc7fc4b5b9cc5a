#pragma once

#include "engine/assets/Assets.h"
#include "engine/ui/Button.h"
#include "engine/ui/Group.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextInput.h"
#include "hotel/DeveloperOptions.h"

namespace game::debug {

/// An option with its number and its button.
class OptionRow : public engine::Component {
 public:
  static void Describe(engine::Fields<OptionRow>& fields);
  void OnUpdate() override;
  void Show(const DeveloperOption& option);

 private:
  engine::Ref<engine::Text> _name;
  engine::Ref<engine::TextInput> _number;
  engine::Ref<engine::Button> _press;
  engine::Ref<engine::Group> _group;
  const DeveloperOption* _option = nullptr;
};

/// All developer's options in a list, above everything, also while no hotel is open. Makes way for popups.
class DeveloperPanel : public engine::Component {
 public:
  /// Set when the game is started with `--developer`.
  static inline bool isAllowed = false;

  static void Describe(engine::Fields<DeveloperPanel>& fields);
  void OnCreated() override;
  void Open();
  void Close() { _card->SetActive(false); }

 private:
  void MakeRows();

  engine::Ref<engine::Button> _handle, _closeButton;
  engine::Ref<engine::Node> _card, _list;
  engine::PrefabRef _title, _row;
};

}  // namespace game::debug
