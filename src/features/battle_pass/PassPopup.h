#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "features/battle_pass/BattlePassService.h"
#include "ui/LocalizedText.h"
#include "ui/Popup.h"

namespace game {
class ButtonWithPrice;
class StarsBar;
class TopPanel;
}  // namespace game
namespace game::battle_pass {

/// Shows the pass of the open hotel.
struct ShowPass {
  Track justBought = Track::None;  // the popup lets this track's locks fade away
};

/// One reward. Once its stage is reached, a tap takes it or offers its track.
class PassCell : public engine::Component {
 public:
  engine::Event<PassCell&> onTapped;

  engine::Ref<engine::Image> icon;
  engine::Ref<engine::Text> amount;
  engine::Ref<engine::Node> taken, lock;
  engine::Color fill, edge;  // colours of a reward that is neither ready nor taken

  static void Describe(engine::Fields<PassCell>& fields);
  void OnCreated() override;
  void Initialize(RewardItem& reward);
  void UpdateView();
  void DropLock();
  RewardItem& Reward() const { return *_reward; }

 private:
  RewardItem* _reward = nullptr;
};

/// A stage: its number on the rail, and one reward for each track.
class PassStage : public engine::Component {
 public:
  engine::Ref<engine::Text> number;
  engine::Ref<engine::Image> badge, rail;
  std::vector<engine::Ref<PassCell>> cells;  // by track
  engine::Ref<engine::Node> body;            // drawn only while it is in view
  engine::Color ahead, numberAhead;

  static void Describe(engine::Fields<PassStage>& fields);
  void Initialize(int slot, bool isReached);
};

/// The head of a track: its name, what comes with it, and a button to buy it.
class TrackHeader : public engine::Component {
 public:
  engine::Event<Track> onBuy;

  Track track = Track::None;
  engine::Ref<engine::Image> prize, outfit;
  engine::Ref<engine::Node> open, noAdverts;
  engine::Ref<ButtonWithPrice> buy;

  static void Describe(engine::Fields<TrackHeader>& fields);
  void OnCreated() override;
  void UpdateView(HotelId hotel);
};

/// All rewards of the hotel's pass: the reached stages, and below a border those to come.
class PassPopup : public Popup<ShowPass> {
 public:
  static void Describe(engine::Fields<PassPopup>& fields);
  void OnCreated() override;
  bool IsStackable() const override { return true; }
  void Show(const ShowPass& question) override;
  void Deinitialize() override;
  /// Takes all that can be taken; hidden when there is nothing.
  engine::Node& ClaimButton() const { return _claimAll->GetNode(); }

 private:
  void AddStages();
  void FollowPass(HotelId hotel);
  void AddStage(const std::pair<int, std::vector<RewardItem*>>& rewards);
  void ShowStages();
  void ShowBorder(bool hasMore);
  void GoToBorder();
  void Scrolled();
  std::vector<engine::Ref<PassCell>> Cells() const;
  void DropLocks(Track track);
  void UpdateClaim();
  void Tapped(PassCell& cell);
  void ClaimAll();
  void Claim(const std::vector<engine::Ref<PassCell>>& cells);

  engine::Ref<LocalizedText> _title;
  engine::Ref<TopPanel> _topPanel;
  engine::Ref<StarsBar> _level;
  std::vector<engine::Ref<TrackHeader>> _headers;
  engine::Ref<engine::ScrollView> _scroll;
  engine::Ref<engine::Node> _list, _border;
  engine::Ref<LocalizedText> _borderText;
  engine::Ref<engine::Button> _claimAll;
  engine::Ref<LocalizedText> _claimText;
  engine::PrefabRef _stage;
  engine::OrderedMap<int, std::vector<RewardItem*>> _rewards;  // by stage
  std::vector<engine::Ref<PassStage>> _stages;
};

}  // namespace game::battle_pass
