#pragma once

#include "features/character/Character.h"
#include "hotel/player/CharacterPreview.h"
#include "ui/LocalizedText.h"
#include "ui/Popup.h"
#include "ui/Tabs.h"

namespace game {
class BaseIconSwitcher;
class TopPanel;
}  // namespace game
namespace game::character {

/// The character on its stage, and below it what it can do, what its levels bring, and what it wears.
class CharacterPopup : public Popup<ShowCharacter> {
 public:
  static void Describe(engine::Fields<CharacterPopup>& fields);
  void OnCreated() override;
  bool IsStackable() const override { return true; }
  void Show(const ShowCharacter& question) override;
  void Deinitialize() override;

  /// Puts another costume on the figure of the stage, not on the character.
  void Present(const CharacterSkinData& skin);
  CharacterPreview& Preview() const { return *_preview; }
  engine::Button& CloseButton() const { return *_closeButton; }

 private:
  void Tabs_OnTabChanged(TabContent& content);
  void ShowAlerts();

  engine::Ref<LocalizedText> _title;
  engine::Ref<CharacterPreview> _preview;
  engine::Ref<engine::Node> _bonus;
  engine::Ref<BaseIconSwitcher> _bonusIcon;
  engine::Ref<engine::Text> _bonusText;
  engine::Ref<engine::Button> _turnLeft, _turnRight, _closeButton;
  engine::Ref<Tabs> _tabs;
  engine::Ref<engine::Node> _upgradeAlert, _outfitAlert;  // on the tabs of pages that the player should see
  engine::Ref<TopPanel> _topPanel;
  bool _isLeft = false;  // closed by the player, rather than replaced by another popup
};

}  // namespace game::character
