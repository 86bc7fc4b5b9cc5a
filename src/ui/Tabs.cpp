/*
 * Shows the page that belongs to the tapped tab button and hides the one before. Tabs::Initialize
 * hands each button its TabData; a tap raises OnClick with that data, which leads to SetActiveTab.
 * Pages listen to game events only while they are enabled.
 */
#include "ui/Tabs.h"

#include "core/ServiceLocator.h"
#include "engine/ui/Rectangle.h"

namespace game {

using SessionEvents = ServiceLocator<GameEventSystem>;

void TabData::Describe(engine::Fields<TabData>& fields) {
  fields.Add<&TabData::button>("button").Add<&TabData::content>("content");
}

// --- TabContent ---

void TabContent::OnEnabled() {
  // Events were missed while the page was disabled, so it is brought up to date first.
  UpdateState();
  if (auto* events = SessionEvents::Get()) events->Listener.Add(this, &TabContent::Events_Listener);
}

void TabContent::OnDisabled() {
  if (auto* events = SessionEvents::Get()) events->Listener.Remove(this, &TabContent::Events_Listener);
}

// --- TabBtn ---

void TabBtn::Describe(engine::Fields<TabBtn>& fields) {
  fields.Add<&TabBtn::_button>("button").Add<&TabBtn::_image>("image");
  fields.Add<&TabBtn::_activeTexture>("activeTexture").Add<&TabBtn::_inactiveTexture>("inactiveTexture");
  fields.Add<&TabBtn::_activeColor>("activeColor").Add<&TabBtn::_inactiveColor>("inactiveColor");
  fields.Add<&TabBtn::_inactiveOffset>("inactiveOffset");
}

void TabBtn::OnCreated() {
  if (!_button) _button = GetNode().Need<engine::Button>();
  if (!_image) _image = GetNode().Get<engine::Image>();
  _button->onClick.Add(this, &TabBtn::Clicked);
}

void TabBtn::Initialize(const TabData& data) {
  _data = data;
  // Must be read while the button is still where the layout put it. With the default offset of
  // -20, a y of 100 becomes 80 in SetActive(false), and a second call would take 80 as the
  // default.
  _defaultPosition = GetNode().Need<engine::Rectangle>().Position();
  _offsetPosition = _defaultPosition + engine::vec2(0, _inactiveOffset);
  SetActive(false);
}

void TabBtn::SetActive(bool isActive) {
  GetNode().Need<engine::Rectangle>().SetPosition(isActive ? _defaultPosition : _offsetPosition);
  if (!_image) return;
  _image->Show(isActive ? _activeTexture : _inactiveTexture);
  _image->color = isActive ? _activeColor : _inactiveColor;
}

// --- Tabs ---

void Tabs::Describe(engine::Fields<Tabs>& fields) { fields.Add<&Tabs::_data>("data"); }

void Tabs::Initialize(std::size_t page) {
  for (const TabData& tab : _data) {
    tab.button->Initialize(tab);
    tab.button->OnClick.Add(this, &Tabs::SetActiveTab);
  }
  // A page number beyond the list makes at() throw std::out_of_range.
  SetActiveTab(_data.at(page));
}

void Tabs::SetActiveTab(const TabData& data) {
  // A tap on the open tab only raises the event; the page isn't switched and OnChosen isn't
  // called.
  if (_currentActive.content == data.content) return OnTabChanged.Raise(*data.content);
  // Empty on the first call, when there is no earlier tab to close.
  if (_currentActive.button) {
    _currentActive.button->SetActive(false);
    _currentActive.content->SetActive(false);
  }
  _currentActive = data;
  _currentActive.button->SetActive(true);
  _currentActive.content->SetActive(true);
  // Listeners hear of the change when the page is already active, but before its OnChosen runs.
  OnTabChanged.Raise(*_currentActive.content);
  _currentActive.content->OnChosen();
}

std::vector<engine::Ref<TabContent>> Tabs::TabContents() const {
  std::vector<engine::Ref<TabContent>> contents;
  for (const TabData& tab : _data) contents.push_back(tab.content);
  return contents;
}

}  // namespace game
