#pragma once

#include "economy/balance/SkinsConfig.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "ui/LocalizedText.h"
#include "ui/SimpleButton.h"
#include "ui/Tabs.h"
#include "ui/UIEventTimer.h"

namespace game {
class ButtonWithPrice;
class GemsButton;
}  // namespace game
namespace game::character {

/// An outfit with its picture, and a button to wear it, buy it or find Premium in the shop. If it must be earned, the
/// card says how.
class SkinCard : public engine::Component {
 public:
  engine::Event<SkinCard&> onSelected, onWear, onBought;

  engine::Ref<engine::Image> picture, window, bonusIcon;
  engine::Ref<LocalizedText> name, reason;
  engine::Ref<SimpleButton> wear;
  engine::Ref<SimpleButton> shop;  // leads to the shop, for skins that come with Premium
  engine::Ref<GemsButton> gems;
  engine::Ref<ButtonWithPrice> price;  // for skins that are sold for real money
  engine::Ref<engine::Node> worn, lock, check, alert, frame, bonus;
  engine::Ref<engine::Text> bonusText;
  engine::Ref<LocalizedText> discount;  // the current one on premium, for a skin that comes with premium
  engine::Ref<UIEventTimer> time;       // until its event ends

  static void Describe(engine::Fields<SkinCard>& fields);
  void OnCreated() override;
  void OnDisabled() override;

  void Initialize(const CharacterSkinData& skin);
  void UpdateView(bool isSelected);
  const CharacterSkinData& Skin() const { return *_skin; }

 private:
  engine::Task<> BuyInStore();
  void ShowDiscount(bool isWithPremium);

  const CharacterSkinData* _skin = nullptr;
  bool _isNew = false;  // new when the page was opened, and not tapped since
};

/// All that the character can wear: what is owned, then what is for sale, then the rest, which says how to get it.
class SkinsPage : public TabContent {
 public:
  engine::PrefabRef card;
  engine::Ref<engine::Node> cards;
  engine::Ref<engine::ScrollView> scroll;

  static void Describe(engine::Fields<SkinsPage>& fields);
  void OnEnabled() override;
  void OnDisabled() override;
  void OnUpdate() override;

 private:
  void Select(SkinCard& chosen);
  void PlaySwitch() const;
  void Wear(SkinCard& chosen);
  void Buy(SkinCard& chosen);
  void UpdateCards();

  engine::Ref<SkinCard> _selected;
  bool _isInPlace = false;
};

}  // namespace game::character
