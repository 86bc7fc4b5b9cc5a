#pragma once

#include "core/GameEventSystem.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"

namespace game {

class TabContent;
class TabBtn;

struct TabData {
  engine::Ref<TabBtn> button;
  engine::Ref<TabContent> content;
  static void Describe(engine::Fields<TabData>& fields);
};

/// One page of a group of tabs. While it is shown, it receives the hotel's events.
class TabContent : public engine::Component {
 public:
  engine::Event<> OnStateUpdated;

  static void Describe(engine::Fields<TabContent>&) {}
  void OnEnabled() override;
  void OnDisabled() override;
  void SetActive(bool isActive) { GetNode().SetActive(isActive); }

  virtual void UpdateState() {}
  /// Called when the tabs open at this page or the player switches to it, but not when it only becomes visible again.
  virtual void OnChosen() {}
  virtual void Events_Listener(const IEvent&) {}
};

/// The button that opens a page.
class TabBtn : public engine::Component {
 public:
  engine::Event<const TabData&> OnClick;

  static void Describe(engine::Fields<TabBtn>& fields);
  void OnCreated() override;

  void Initialize(const TabData& data);
  void SetActive(bool isActive);

 private:
  void Clicked() { OnClick.Raise(_data); }

  engine::Ref<engine::Button> _button;
  engine::Ref<engine::Image> _image;
  engine::SpriteRef _activeTexture, _inactiveTexture;
  engine::Color _activeColor, _inactiveColor;
  float _inactiveOffset = -20;
  engine::vec2 _defaultPosition{0}, _offsetPosition{0};
  TabData _data;
};

/// Shows one page at a time.
class Tabs : public engine::Component {
 public:
  /// Also raised by a tap on the tab that is open already.
  engine::Event<TabContent&> OnTabChanged;

  static void Describe(engine::Fields<Tabs>& fields);

  /// Opens the tabs straight at this page, so that no other counts as seen.
  void Initialize(std::size_t page = 0);
  void SetActiveTab(const TabData& data);
  engine::Ref<TabContent> ActiveTab() const { return _currentActive.content; }
  std::vector<engine::Ref<TabContent>> TabContents() const;
  const std::vector<TabData>& Data() const { return _data; }

 private:
  std::vector<TabData> _data;
  TabData _currentActive;
};

}  // namespace game
