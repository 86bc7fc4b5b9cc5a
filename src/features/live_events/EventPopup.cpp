/*
 * Runs the popup of a live event, with its tabs and an info side that a flip reveals. Show
 * connects it to the alert and to the end of the event, then opens the tab the player used last.
 * Choosing a tab always leads back from the info to the pages.
 */
#include "features/live_events/EventPopup.h"

#include <map>

#include "economy/ReactiveData.h"
#include "engine/tween/Tween.h"

namespace game::live_events {

namespace {

constexpr float kHalfFlip = 0.225f;

/// The page that the player had open last, for each popup and event.
std::map<std::pair<PopupType, int>, int> lastPages;

}  // namespace

void EventPopup::Describe(engine::Fields<EventPopup>& fields) {
  using T = EventPopup;
  fields.Inherit<PopupBase>().Add<&T::_tabs>("tabs").Add<&T::_pages>("pages").Add<&T::_info>("info");
  fields.Add<&T::_infoSign>("infoSign").Add<&T::_backSign>("backSign").Add<&T::_goalsAlert>("goalsAlert");
  fields.Add<&T::_infoButton>("infoButton").Add<&T::_firstPage>("firstPage");
}

void EventPopup::OnCreated() {
  PopupBase::OnCreated();
  _infoButton->onClick.Add({*this, [this] { TurnToInfo(); }});
}

void EventPopup::Show(const ShowEvent&) {
  auto& events = Events();
  _subscriptions.Add(events.hasAlert.Subscribe({*this, [this](bool isReady) {
                                                  if (_goalsAlert) _goalsAlert->SetActive(isReady);
                                                }}));
  _subscriptions.Add(The<ReactiveData>().ModularEventInProcess.SubscribeWithSkip({*this, [this](bool isInProcess) {
                                                                                    if (!isInProcess) Close();
                                                                                  }}));
  // A map keeps its elements in place when others are added, so the handler below may hold this
  // reference. An existing entry wins over _firstPage.
  int& page = lastPages.try_emplace({PopupType(), events.Record().number}, _firstPage).first->second;
  _tabs->OnTabChanged.Add({*this, [this, &page](TabContent& content) {
                             ShowInfo(false);
                             // The first tab is stored as 0, any other as 1.
                             page = &content == _tabs->Data().at(0).content.Get() ? 0 : 1;
                           }});
  // Comes after the handler is added, so a tab change raised in here is heard too.
  _tabs->Initialize(static_cast<std::size_t>(page));
}

void EventPopup::TurnToInfo() {
  Flip([this] { ShowInfo(!_info->IsActiveSelf()); });
}

void EventPopup::ShowInfo(bool isShown) {
  _info->SetActive(isShown);
  _pages->SetActive(!isShown);
  _infoSign->SetActive(!isShown);
  _backSign->SetActive(isShown);
  if (isShown) OnInfoSelected.Raise();
}

void EventPopup::Flip(std::function<void()> change) {
  engine::Node& page = *_pages->Parent();
  // Finishes a flip that is still running, so a quick second click starts from the full width.
  engine::CompleteTweensOf(page);
  engine::Sequence flip;
  flip.Append(engine::ScaleTo(page, {0, 1.03f, 1}, kHalfFlip).With(engine::Ease::InSine));
  // Runs after 0.225 seconds, when the page has no width, so the swap is not seen; the whole flip
  // takes 0.45.
  flip.AppendCall(std::move(change));
  flip.Append(engine::ScaleTo(page, 1, kHalfFlip).With(engine::Ease::OutSine)).Link(page);
}

}  // namespace game::live_events
