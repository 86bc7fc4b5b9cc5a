#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Slider.h"
#include "features/daily_quests/QuestsService.h"
#include "hotel/hud/RewardedButton.h"
#include "ui/Popup.h"
#include "ui/UIEventTimer.h"

namespace game {
class TopPanel;
}

namespace game::daily_quests {

/// Shows the list of today's quests.
struct ShowQuests {};

/// One quest: its progress, its prize, and a button to go on with it or to collect the prize.
class QuestSlot : public engine::Component {
 public:
  engine::Ref<engine::Image> icon, prizeIcon;
  engine::Ref<LocalizedText> description;
  engine::Ref<engine::Slider> bar;
  engine::Ref<engine::Text> amount, prize;
  engine::Ref<engine::Node> open, taken;  // what is seen before and after its prize was collected
  engine::Ref<engine::Button> go, claim;
  engine::Ref<RewardedButton> advertClaim;

  engine::Event<const std::string&> onGo, onClaim;

  static void Describe(engine::Fields<QuestSlot>& fields);
  void OnCreated() override;
  void Show(const Quest& quest);
  const std::string& Id() const { return _id; }

 private:
  std::string _id;
};

/// Progress towards the prize for doing all quests of the day.
class AllQuestsAmountBar : public engine::Component {
 public:
  engine::Ref<engine::Node> fields;  // one for each quest
  engine::Ref<engine::Text> amount, prize;
  engine::Ref<engine::Image> prizeIcon;
  engine::Ref<engine::Node> card;  // shows the prize while there is no button to claim it
  engine::Ref<engine::Button> claim;
  engine::Ref<engine::Node> taken;

  static void Describe(engine::Fields<AllQuestsAmountBar>& fields);
  void Show(const QuestsService& quests);
};

class DailyQuestsPopup : public Popup<ShowQuests> {
 public:
  static void Describe(engine::Fields<DailyQuestsPopup>& fields);
  void OnCreated() override;
  void Show(const ShowQuests& question) override;
  void Deinitialize() override;

 private:
  void Update();
  void MakeSlots();
  void Claim(QuestSlot& slot);

  engine::Ref<TopPanel> _topPanel;
  engine::Ref<UIEventTimer> _timer;
  engine::Ref<AllQuestsAmountBar> _allQuestsBar;
  engine::Ref<engine::Node> _itemsRoot;
  engine::PrefabRef _slotPrefab;
  std::vector<engine::Ref<QuestSlot>> _slots;
};

/// On the HUD, from the first quest on.
class DailyQuestsButton : public engine::Component {
 public:
  engine::Ref<engine::Node> alert;
  engine::Ref<engine::Text> alertCount;

  static void Describe(engine::Fields<DailyQuestsButton>& fields);
  void OnCreated() override;

 private:
  void Check();
};

}  // namespace game::daily_quests
