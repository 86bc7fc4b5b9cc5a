#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "features/grand_opening/CascadingAwardsService.h"
#include "ui/LocalizedText.h"
#include "ui/Popup.h"

namespace game {
class ButtonWithPrice;
class GemsButton;
class TopPanel;
class UIEventTimer;
}  // namespace game
namespace game::grand_opening {

class TokenBar;

/// Shows all prizes of the running event.
struct ShowOpening {};

/// One prize. A tap takes it, or buys its track.
class AwardCell : public engine::Component {
 public:
  engine::Event<AwardCell&> onTapped;

  engine::Ref<engine::Image> icon;
  engine::Ref<engine::Text> amount;
  engine::Ref<engine::Node> taken, ready, closed, unbought;

  static void Describe(engine::Fields<AwardCell>& fields);
  void OnCreated() override;
  void Initialize(RewardItem& item);
  void UpdateView();
  RewardItem& Item() const { return *_item; }
  /// The prize as it was shown to the player.
  const game::Rewards& Content() const { return _content; }

 private:
  RewardItem* _item = nullptr;
  game::Rewards _content;
};

/// A stage: its number on the rail, and a prize on either side.
class AwardStage : public engine::Component {
 public:
  engine::Ref<engine::Text> number;
  engine::Ref<engine::Image> badge, rail;
  std::vector<engine::Ref<AwardCell>> cells;  // one for each `Track`, in that order
  engine::Ref<engine::Node> body;             // drawn only while it is in view

  static void Describe(engine::Fields<AwardStage>& fields);
  void UpdateView(int slot);
};

class OpeningPopup : public Popup<ShowOpening> {
 public:
  static void Describe(engine::Fields<OpeningPopup>& fields);
  void OnCreated() override;
  bool IsStackable() const override { return Event().IsOpen(); }
  void Show(const ShowOpening& question) override;
  void Deinitialize() override;

  // --- For the lesson ---
  bool IsReady() const { return _isReady; }
  /// None when there is nothing to take.
  engine::Node* FirstPrize() const;
  void GoToFirstPrize();
  engine::Node& InfoButton() const { return _info->GetNode(); }
  bool IsExplaining() const { return _explanation->IsActiveSelf(); }
  void BlockScroll(bool isBlocked) { _scroll->SetEnabled(!isBlocked); }

 private:
  void ShowTime();
  void AddStages();
  void Update();
  void ShowBorder();
  void GoTo(int slot, bool isImmediate);
  void Scrolled();
  void Tapped(AwardCell& cell);
  void BuyTrack();
  void Skip();
  void Turn(bool toExplanation);

  engine::Ref<TopPanel> _topPanel;
  engine::Ref<UIEventTimer> _timer;
  engine::Ref<TokenBar> _bar;
  engine::Ref<engine::Node> _card, _prizes, _explanation, _bought, _border, _list, _grand, _lastChance;
  engine::Ref<ButtonWithPrice> _buy;
  engine::Ref<GemsButton> _skip;
  engine::Ref<engine::Button> _info, _back, _toGrand;
  engine::Ref<engine::ScrollView> _scroll;
  engine::Ref<engine::Image> _grandIcon;
  engine::Ref<LocalizedText> _grandText, _profit, _explainedProfit;
  engine::PrefabRef _stage;

  std::vector<engine::Ref<AwardStage>> _stages;
  int _borderAt = -1, _grandSlot = 0;
  bool _isReady = false;
};

}  // namespace game::grand_opening
