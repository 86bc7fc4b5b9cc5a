#pragma once

#include "core/Disposable.h"
#include "engine/ui/Button.h"
#include "features/live_events/LiveEvents.h"
#include "ui/Popup.h"
#include "ui/Tabs.h"
#include "ui/UIEventTimer.h"

namespace game::live_events {

/// Opens the popup with goals and ranking of the running hunt.
struct ShowEvent {};

/// The frame around the pages for goals and ranking, with their tabs and an explanation of the event.
class EventPopup : public Popup<ShowEvent> {
 public:
  engine::Event<> OnInfoSelected;

  static void Describe(engine::Fields<EventPopup>& fields);
  void OnCreated() override;
  bool IsStackable() const override { return true; }
  void Show(const ShowEvent& question) override;

  // What the lessons show and point at.
  engine::Node& GoalsButton() const { return _tabs->Data().at(0).button->GetNode(); }
  engine::Node& RankingButton() const { return _tabs->Data().at(1).button->GetNode(); }
  engine::Node& InfoButton() const { return _infoButton->GetNode(); }
  engine::Node& CloseButton() const { return *GetNode().Find("Card/CloseButton"); }
  engine::Node& RankingTime() const { return *_pages->Find("Ranking/Time"); }
  void ShowGoals() { _tabs->SetActiveTab(_tabs->Data().at(0)); }
  void ShowRanking() { _tabs->SetActiveTab(_tabs->Data().at(1)); }
  bool IsShowingGoals() const { return _tabs->ActiveTab() == _tabs->Data().at(0).content; }

 private:
  void TurnToInfo();
  /// Flips the page over, and calls `change` half-way, when nothing of it can be seen.
  void Flip(std::function<void()> change);
  void ShowInfo(bool isShown);

  engine::Ref<Tabs> _tabs;
  engine::Ref<engine::Node> _pages, _info, _infoSign, _backSign, _goalsAlert;
  engine::Ref<engine::Button> _infoButton;
  int _firstPage = 1;
  Disposables _subscriptions;
};

}  // namespace game::live_events
