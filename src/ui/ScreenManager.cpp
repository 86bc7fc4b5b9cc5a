/*
 * Opens screens from prefabs one after another and queues the requests that come too early. Show
 * either creates a screen at once, or queues the request and hides the active screen; when that
 * one reports its close, OnCloseScreen destroys it and ServeNext hands the oldest request back to
 * Show. Loading may take time, so `_loading` marks the gap in which a screen is requested but not
 * yet active. The loader bypasses the queue: it is one lasting instance that is switched on and
 * off.
 */
#include "ui/ScreenManager.h"

#include <algorithm>

#include "engine/App.h"
#include "engine/base/Log.h"
#include "engine/ui/Canvas.h"

namespace game {

void ScreenManager::ScreenByType::Describe(engine::Fields<ScreenByType>& fields) {
  fields.Add<&ScreenByType::type>("type").Add<&ScreenByType::prefab>("prefab");
}

void ScreenManager::Describe(engine::Fields<ScreenManager>& fields) {
  fields.Add<&ScreenManager::_root>("root").Add<&ScreenManager::_overlayRoot>("overlayRoot");
  fields.Add<&ScreenManager::_screens>("screens").Add<&ScreenManager::_loaderScreen>("loaderScreen");
  fields.Add<&ScreenManager::_canvas>("canvas");
}

void ScreenManager::OnCreated() {
  // The loading screen is kept for reuse, but must not cover anything once it has faded out.
  if (_loaderScreen) _loaderScreen->OnClose.Add(this, &ScreenManager::OnCloseScreen);
}

void ScreenManager::ShowLoader(const OpenAction& screenOpenAction) {
  if (!_loaderScreen) return;
  _loaderScreen->GetNode().SetActive(true);
  _loaderScreen->OnShow();
  screenOpenAction(*_loaderScreen);
}

void ScreenManager::Show(ScreenType type, OpenAction screenOpenAction, bool isOverlay) {
  if (type == ScreenType::Loader) return ShowLoader(screenOpenAction);
  if (_loaderScreen && _loaderScreen->GetNode().IsActiveSelf()) CloseScreen(ScreenType::Loader);

  const Request request{type, std::move(screenOpenAction), isOverlay};
  const bool isBuilderLoader = _activeScreen && _activeScreen->ScreenType() == ScreenType::BuilderLoader;
  // A screen that is still loading can't be hidden yet: CloseLastScreen finds nothing then, and
  // the filled queue makes the `created` callback hide it. An active BuilderLoader doesn't block,
  // so its successor is created without waiting for it to close.
  if (_loading != ScreenType::None || (_activeScreen && !isBuilderLoader)) {
    _screensQueue.push_back(request);
    return CloseLastScreen();
  }
  if (isBuilderLoader) CloseLastScreen();
  Create(request);
}

void ScreenManager::Create(const Request& request) {
  const auto entry = std::ranges::find(_screens, request.type, &ScreenByType::type);
  if (entry == _screens.end()) return engine::LogError("Missing screen of type {}", engine::ToName(request.type));
  _loading = request.type;
  const auto created = [this, request](engine::Node* node) {
    _loading = ScreenType::None;
    // Cleared even when the load failed, or the flag would close the next screen instead.
    const bool isUnwanted = std::exchange(_closesWhenLoaded, false);
    auto* screen = node ? node->Get<ScreenBase>() : nullptr;
    if (!screen) {
      if (node) engine::Destroy(*node);
      return ServeNext();
    }
    Opened(*screen, request);
    // While it was loading, another screen may have been requested, or this one closed.
    if (isUnwanted || !_screensQueue.empty()) screen->OnHide();
  };
  engine::App::Get().assets.Instantiate(entry->prefab.Key(), request.isOverlay ? _overlayRoot : _root,
                                        {*this, created});
}

void ScreenManager::Opened(ScreenBase& screen, const Request& request) {
  screen.OnClose.Add(this, &ScreenManager::OnCloseScreen);
  _activeScreen = screen;
  // A failing action is logged and the screen is still announced and shown, so it can be closed
  // like the others.
  try {
    request.openAction(screen);
  } catch (const std::exception& error) {
    engine::LogError("{}: {}", engine::ToName(request.type), error.what());
  }
  OnScreenStateChanged.Raise(request.type, true);
  screen.OnShow();
}

void ScreenManager::CloseScreen(ScreenType type) {
  if (type == ScreenType::Loader && _loaderScreen) _loaderScreen->OnHide();
  if (_activeScreen && _activeScreen->ScreenType() == type) {
    _activeScreen->OnHide();
  } else if (type != ScreenType::None && type == _loading) {
    // Without the test for None, CloseScreen(None) while nothing loads would set this, and the
    // next screen would be hidden as soon as it opened.
    _closesWhenLoaded = true;
  }
}

void ScreenManager::CloseLastScreen() {
  if (_activeScreen) _activeScreen->OnHide();
}

void ScreenManager::OnCloseScreen(UiItemBase& item) {
  auto& screen = static_cast<ScreenBase&>(item);
  // Read first, because the event at the end is raised after Destroy.
  const ScreenType type = screen.ScreenType();
  screen.Deinitialize();
  if (type == ScreenType::Loader) return screen.GetNode().SetActive(false);
  screen.OnClose.Remove(this, &ScreenManager::OnCloseScreen);
  // When a BuilderLoader closes, its successor may already be the active screen and must stay so.
  if (_activeScreen == &screen) _activeScreen = nullptr;
  engine::Destroy(screen.GetNode());
  ServeNext();
  OnScreenStateChanged.Raise(type, false);
}

void ScreenManager::ServeNext() {
  if (_screensQueue.empty() || _loading != ScreenType::None) return;
  // Copied, since pop_front destroys the queued one.
  const Request request = _screensQueue.front();
  _screensQueue.pop_front();
  Show(request.type, request.openAction, request.isOverlay);
}

}  // namespace game
