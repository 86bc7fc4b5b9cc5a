#pragma once

#include "engine/tween/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "features/live_events/ranking/Ranking.h"
#include "ui/Tabs.h"
#include "ui/UIEventTimer.h"

namespace game::live_events {

/// The row of one participant.
class RankingRow : public engine::Component {
 public:
  /// A tap on the prize.
  engine::Event<RankingRow&> OnPrizePressed;

  static void Describe(engine::Fields<RankingRow>& fields);
  void OnCreated() override;
  void Initialize(const Participant& participant, const PlaceBand* band);
  const PlaceBand* Band() const { return _band; }
  engine::Node& Prize() const { return _prize->GetNode(); }

 private:
  void ShowPlace(const Participant& participant);

  engine::Ref<engine::Image> _card, _medal, _skin, _prizeIcon;
  engine::Ref<engine::Text> _place, _name, _points;
  engine::Ref<engine::Button> _prize;
  const PlaceBand* _band = nullptr;
};

/// All participants who have points, and the player in any case: his row is pinned to the edge while it is out of
/// sight.
class RankingPage : public TabContent {
 public:
  static void Describe(engine::Fields<RankingPage>& fields);
  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;
  void OnChosen() override;

 private:
  void Fill();
  void Scrolled();
  void GoToPlayer(float seconds);
  void ShowPrizes(RankingRow& row);
  void HidePrizes();

  engine::PrefabRef _row, _prize;
  engine::Ref<engine::ScrollView> _scroll;
  engine::Ref<engine::Node> _rows, _pinned, _arrow, _tooltip, _prizes;
  engine::Ref<engine::Button> _goToPlayer;
  engine::Ref<UIEventTimer> _timer;
  engine::Ref<RankingRow> _own;
  engine::Ref<RankingRow> _asked;  // whose prizes are shown
  LiveEventRecord _event;          // as it was when the list was filled
  engine::Tween _tooltipEnd;
};

}  // namespace game::live_events
