#pragma once

#include <functional>
#include <vector>

#include "engine/assets/Assets.h"
#include "ui/PopupBase.h"

namespace engine {
class Canvas;
}

namespace game {

/// How a popup is asked for.
struct PopupOptions {
  bool isBeside = false;        // opens although another one is open
  bool canShowMultiple = true;  // if false, it isn't queued while one of its type is open or waiting
  bool isForced = false;        // opens even while popups aren't allowed
  engine::Handler<UiItemBase&> onClose;
};

/// Opens and closes all popups. Normally one is open at a time: other requests wait in a queue. A popup that gave way
/// to another may wait on a stack and comes back first. Overlays open above whatever is there.
class PopupManager : public engine::Component {
 public:
  using OpenAction = engine::Handler<PopupBase&>;

  struct PopupByType {
    PopupType type = PopupType::None;
    engine::PrefabRef prefab;
  };

  /// True once the popup is initialised. False after it has closed, or when it was still loading at `DropAll`; by then
  /// the next one has already been requested.
  engine::Event<PopupType, bool> OnPopupStateChanged;

  static void Describe(engine::Fields<PopupManager>& fields);

  void Show(PopupType type, OpenAction popupOpenAction = {}, const PopupOptions& options = {});
  void ShowOverlayPopup(PopupType type, std::shared_ptr<PopupBase::PopupData> data);
  /// Closes the popup that opened first (a hint only when nothing else is open) and opens this one next; at once when
  /// none is open.
  void HideCurrentAndShow(PopupType type, OpenAction popupOpenAction = {});

  /// Closes the open popup of this type, or else drops a waiting request for one.
  void ClosePopup(PopupType type);
  void CloseAll();
  /// Like `CloseAll`, but without animations: for when the hotel to which the popups belong is closed.
  void DropAll();

  void AddTopPopupToStack();
  void PutPopupInStack(PopupBase& popup);
  void RemovePopupFromStack(PopupType type);
  /// Removes only this popup, and no other of its type.
  void RemovePopupFromStack(const PopupBase& popup);
  bool IsPopupInStack(PopupType type) const;

  /// Sets the prefab for a type, for the whole program. Throws when the type has another one already.
  static void Register(PopupType type, std::string prefab);
  /// Whether there is a popup of this type.
  static bool HasTemplate(PopupType type) { return FindTemplate(type) != nullptr; }
  bool PopupCreationAllowed() const { return _popupCreationAllowed; }
  /// While it is not allowed, only forced popups and overlays open.
  void SetPopupCreationAllowed(bool isAllowed);
  void CreationAllowedStateChanged();

  /// Whether any popup is open or being loaded; open hints don't count.
  bool IsAnyOpen() const;
  /// Whether one of this type is about to open.
  bool IsComing(PopupType type) const;
  /// Whether any popup is open, being loaded or waiting; open hints don't count.
  bool IsBusy() const { return IsAnyOpen() || !_popupsQueue.empty() || !_popupsStack.empty(); }
  const std::vector<engine::Ref<PopupBase>>& ActivePopups() const { return _activePopups; }
  /// The open popup of this class, or null.
  template <class T>
  T* FindOpen() const {
    for (const auto& popup : _activePopups) {
      if (auto* found = dynamic_cast<T*>(popup.Get())) return found;
    }
    return nullptr;
  }
  const std::vector<PopupType>& PopupsInProgress() const { return _popupsInProgress; }
  int PopupsCountInQueue() const { return static_cast<int>(_popupsQueue.size()); }
  int PopupsCountInStack() const { return static_cast<int>(_popupsStack.size()); }
  engine::Ref<engine::Canvas> PopupCanvas() const { return _canvas; }
  engine::Ref<engine::Node> BotsSlidersParent() const { return _botsSlidersParent; }

  void OnClosePopup(UiItemBase& item);

 private:
  struct Request {
    PopupType type = PopupType::None;
    OpenAction openAction;
    bool isForced = false;
    std::uint64_t popupId = 0;  // id of the popup that it opened
  };
  using Requests = std::vector<Request>;

  static const PopupByType* FindTemplate(PopupType type);
  /// `opened` gets the new popup; it is not called when the creation fails.
  void Create(PopupType type, const engine::Ref<engine::Node>& parent, engine::Handler<PopupBase&> opened);
  void Opened(PopupBase& popup, const Request& request, const engine::Handler<UiItemBase&>& onClose);
  void OverlayOpened(PopupBase& popup);
  void Present(PopupBase& popup, const std::function<void()>& fill);
  void CloseIfPending(PopupBase& popup, PopupType type);
  void MarkForClosing(PopupType type);
  void DropUnopened(engine::Node& popup, PopupType type);
  void ServeNext();
  void Serve(Requests& waiting);
  static Requests::iterator Find(Requests& requests, PopupType type);

  engine::Ref<engine::Node> _root, _overlayRoot, _botsSlidersParent;
  engine::Ref<engine::Canvas> _canvas;
  bool _popupCreationAllowed = true;
  int _drops = 0;
  Requests _popupsQueue, _popupsStack;  // the first is served first
  std::vector<PopupType> _popupsInProgress, _popupsPendingDestroy;
  std::vector<engine::Ref<PopupBase>> _activePopups;  // the earliest first
  Requests _activePopupsInfo;
};

}  // namespace game
