/*
 * Takes requests for popups and either starts loading the prefab or lets the request wait. A
 * loaded popup is listed as active, filled with its data and then shown. When its `OnClose` is
 * raised, it leaves the lists, its node is destroyed, and the next request is served, from the
 * stack before the queue. A type that is still loading counts as open, so ordinary requests made
 * before its callback wait as well. Overlays skip the queue, but are closed the same way.
 */
#include "ui/PopupManager.h"

#include <algorithm>

#include "engine/App.h"
#include "engine/base/Log.h"
#include "engine/ui/Canvas.h"

namespace game {

namespace {

/// An error in one popup must not leave it open for ever, with all others waiting behind it.
template <class Call>
bool Succeeds(PopupType type, Call call) {
  // Catches only what derives from `std::exception`; anything else goes through to the caller.
  try {
    call();
    return true;
  } catch (const std::exception& error) {
    engine::LogError("{}: {}", engine::ToName(type), error.what());
    return false;
  }
}

// The list is created on the first call, so popups can be registered even by code that runs before
// `main`.
std::vector<PopupManager::PopupByType>& Templates() {
  static std::vector<PopupManager::PopupByType> templates;
  return templates;
}

// Takes out a single entry and leaves equal ones, because a type is listed once for each of its
// popups. Does nothing when the type isn't there.
void RemoveOne(std::vector<PopupType>& types, PopupType type) {
  const auto found = std::ranges::find(types, type);
  if (found != types.end()) types.erase(found);
}

}  // namespace

void PopupManager::Describe(engine::Fields<PopupManager>& fields) {
  fields.Add<&PopupManager::_root>("root").Add<&PopupManager::_overlayRoot>("overlayRoot");
  fields.Add<&PopupManager::_canvas>("canvas").Add<&PopupManager::_botsSlidersParent>("botsSlidersParent");
}

PopupManager::Requests::iterator PopupManager::Find(Requests& requests, PopupType type) {
  return std::ranges::find(requests, type, &Request::type);
}

// --- Opening ---

void PopupManager::Register(PopupType type, std::string prefab) {
  const PopupByType* known = FindTemplate(type);
  if (!known) return Templates().push_back({type, engine::PrefabRef(std::move(prefab))});
  if (known->prefab.Key() == prefab) return;  // registered again by a second game in the same program
  throw std::logic_error(
      fmt::format("{} already opens '{}', so can't open '{}'", engine::ToName(type), known->prefab.Key(), prefab));
}

const PopupManager::PopupByType* PopupManager::FindTemplate(PopupType type) {
  const auto found = std::ranges::find(Templates(), type, &PopupByType::type);
  return found == Templates().end() ? nullptr : &*found;
}

void PopupManager::Show(PopupType type, OpenAction popupOpenAction, const PopupOptions& options) {
  const Request request{type, std::move(popupOpenAction), options.isForced};
  // Being forced only overrides the ban on creation: a forced request still waits while another
  // popup is open, unless it may open beside it.
  if ((!IsAnyOpen() || options.isBeside) && (_popupCreationAllowed || options.isForced)) {
    return Create(type, _root, {*this, [this, request, onClose = options.onClose](PopupBase& popup) {
                                  Opened(popup, request, onClose);
                                }});
  }
  if (!options.canShowMultiple) {
    const bool isOpen =
        std::ranges::any_of(_activePopups, [&](const auto& popup) { return popup->PopupType() == type; });
    if (isOpen || IsComing(type) || Find(_popupsQueue, type) != _popupsQueue.end()) return;
  }
  _popupsQueue.push_back(request);
}

void PopupManager::Create(PopupType type, const engine::Ref<engine::Node>& parent, engine::Handler<PopupBase&> opened) {
  const PopupByType* entry = FindTemplate(type);
  if (!entry) return engine::LogError("Missing popup of type {}", engine::ToName(type));
  // Listed before the load starts, so that `IsAnyOpen` holds back other requests from now on and
  // the callback finds an entry to remove.
  _popupsInProgress.push_back(type);
  // Remembers how many drops there had been when the load started. If that was 0 and `DropAll`
  // runs meanwhile, the counter is 1 when the popup arrives, and it is destroyed unopened.
  const auto created = [this, type, opened, drops = _drops](engine::Node* node) {
    RemoveOne(_popupsInProgress, type);
    if (node && drops != _drops) return DropUnopened(*node, type);
    if (auto* popup = node ? node->Get<PopupBase>() : nullptr) {
      popup->_popupType = type;
      return opened(*popup);
    }
    if (node) {
      engine::LogError("'{}' is no popup", node->Name());
      engine::Destroy(*node);
    }
    // A failed load takes its closing mark with it, which would otherwise hit the next popup of
    // this type. The next request must be served here, since no popup will close to do it.
    RemoveOne(_popupsPendingDestroy, type);
    ServeNext();
  };
  engine::App::Get().assets.Instantiate(entry->prefab.Key(), parent, {*this, created});
}

void PopupManager::Opened(PopupBase& popup, const Request& request, const engine::Handler<UiItemBase&>& onClose) {
  popup.OnClose.Add(this, &PopupManager::OnClosePopup);
  if (onClose) popup.OnClose.Add(onClose);
  popup.OnPutInStack.Add(this, &PopupManager::PutPopupInStack);
  // Kept so that `OnClosePopup` can take the same handler off `OnClose` again.
  popup.OnHideAction = onClose;
  _activePopups.push_back(popup);
  // The request is stored with the id of its popup, so that `PutPopupInStack` can repeat it later.
  // Overlays get no such record, so the two lists can differ in length.
  _activePopupsInfo.push_back(request);
  _activePopupsInfo.back().popupId = popup.Id();
  Present(popup, [&] { request.openAction(popup); });
}

void PopupManager::ShowOverlayPopup(PopupType type, std::shared_ptr<PopupBase::PopupData> data) {
  Create(type, _overlayRoot, {*this, [this, data](PopupBase& popup) {
                                OverlayOpened(popup);
                                Present(popup, [&] { popup.Initialize(data); });
                              }});
}

void PopupManager::OverlayOpened(PopupBase& popup) {
  popup.OnClose.Add(this, &PopupManager::OnClosePopup);
  _activePopups.push_back(popup);
}

// A failure in filling doesn't end the sequence: the popup is still announced and shown, and only
// then closed. That close leads to `OnClosePopup`, which lets the next request in.
void PopupManager::Present(PopupBase& popup, const std::function<void()>& fill) {
  const PopupType type = popup.PopupType();
  const bool isFilled = Succeeds(type, fill);
  OnPopupStateChanged.Raise(type, true);
  const bool isShown = Succeeds(type, [&] { popup.OnShow(); });
  CloseIfPending(popup, type);
  if (!isFilled || !isShown) popup.Close();
}

void PopupManager::CloseIfPending(PopupBase& popup, PopupType type) {
  if (std::ranges::find(_popupsPendingDestroy, type) == _popupsPendingDestroy.end()) return;
  // One mark stands for one popup. If it stayed, the next popup of this type would be closed too.
  RemoveOne(_popupsPendingDestroy, type);
  popup.Close();
}

void PopupManager::HideCurrentAndShow(PopupType type, OpenAction popupOpenAction) {
  if (_activePopups.empty()) return Show(type, std::move(popupOpenAction), {.isForced = true});
  // Must be in front of the stack before the current popup closes, because closing serves the
  // first entry there. After `AddTopPopupToStack` the stack holds the new popup, then the old one,
  // so the old one returns when the new one closes.
  _popupsStack.insert(_popupsStack.begin(), {type, std::move(popupOpenAction), true});
  const auto earliest = std::ranges::find_if(_activePopups, [](const auto& popup) { return !popup->IsHint(); });
  // A copy of the reference, since closing may erase the entry from `_activePopups`.
  const engine::Ref<PopupBase> current = earliest == _activePopups.end() ? _activePopups.front() : *earliest;
  current->Close();
}

// --- Closing ---

void PopupManager::ClosePopup(PopupType type) {
  // A popup that is already hiding is passed over. The call then goes on to another open one, a
  // queued request, a loading popup and last the stack, and stops at the first it finds.
  const auto open = std::ranges::find_if(
      _activePopups, [&](const auto& popup) { return popup->PopupType() == type && !popup->IsHiding(); });
  if (open != _activePopups.end()) {
    const engine::Ref<PopupBase> popup = *open;
    return popup->Close();
  }
  if (const auto queued = Find(_popupsQueue, type); queued != _popupsQueue.end()) {
    _popupsQueue.erase(queued);
  } else if (IsComing(type)) {
    MarkForClosing(type);
  } else {
    RemovePopupFromStack(type);
  }
}

void PopupManager::MarkForClosing(PopupType type) {
  // A type is marked at most once for each of its popups that are loading: an extra mark would close the next one that
  // opens.
  const auto loading = std::ranges::count(_popupsInProgress, type);
  // With two loading and one marked, 1 < 2 adds a second mark; a further call compares 2 with 2
  // and adds none.
  if (std::ranges::count(_popupsPendingDestroy, type) < loading) _popupsPendingDestroy.push_back(type);
}

void PopupManager::CloseAll() {
  // The waiting requests go first, or each popup closed below could let the next one in.
  _popupsStack.clear();
  _popupsQueue.clear();
  // Goes through a copy, because closing can erase from `_activePopups` during the loop.
  for (const auto popups = _activePopups; const auto& popup : popups) {
    if (popup) popup->Close();
  }
  for (const auto loading = _popupsInProgress; const PopupType type : loading) MarkForClosing(type);
}

void PopupManager::DropAll() {
  // Raised before anything closes, so that loads already under way are told apart from those that
  // start later.
  ++_drops;
  CloseAll();
  // What is still listed after `CloseAll` hasn't finished closing. Raising `OnClose` directly runs
  // `OnClosePopup` for it now.
  for (const auto popups = _activePopups; const auto& popup : popups) {
    if (popup) popup->OnClose.Raise(*popup);
  }
}

/// For a popup that was still loading at `DropAll`: what it would show may be gone.
void PopupManager::DropUnopened(engine::Node& popup, PopupType type) {
  // `CloseAll` has marked this load for closing, and the mark must not outlive it.
  RemoveOne(_popupsPendingDestroy, type);
  engine::Destroy(popup);
  ServeNext();
  OnPopupStateChanged.Raise(type, false);
}

void PopupManager::OnClosePopup(UiItemBase& item) {
  auto& popup = static_cast<PopupBase&>(item);
  const PopupType type = popup.PopupType();
  // An error here is logged and the cleanup goes on; otherwise the popup would stay listed and
  // block the queue.
  Succeeds(type, [&] { popup.Deinitialize(); });
  popup.OnClose.Remove(this, &PopupManager::OnClosePopup);
  if (popup.OnHideAction) popup.OnClose.Remove(popup.OnHideAction);
  popup.OnPutInStack.Remove(this, &PopupManager::PutPopupInStack);
  // Has to happen before `ServeNext`, which does nothing while this popup still counts as open.
  std::erase(_activePopups, engine::Ref<PopupBase>(popup));
  engine::Destroy(popup.GetNode());
  ServeNext();
  std::erase_if(_activePopupsInfo, [&](const Request& info) { return info.popupId == popup.Id(); });
  OnPopupStateChanged.Raise(type, false);
}

// --- Waiting ---

bool PopupManager::IsAnyOpen() const {
  // Anything loading counts, even a hint, since only the loaded popup can tell that it is one.
  return !_popupsInProgress.empty() ||
         std::ranges::any_of(_activePopups, [](const auto& popup) { return popup && !popup->IsHint(); });
}

bool PopupManager::IsComing(PopupType type) const {
  return std::ranges::find(_popupsInProgress, type) != _popupsInProgress.end();
}

void PopupManager::ServeNext() {
  if (!IsAnyOpen()) Serve(_popupsStack.empty() ? _popupsQueue : _popupsStack);
}

void PopupManager::Serve(Requests& waiting) {
  if (waiting.empty()) return;
  // Taken out of the list before `Show`, which may add to that same list.
  Request request = std::move(waiting.front());
  waiting.erase(waiting.begin());
  Show(request.type, std::move(request.openAction), {.isForced = request.isForced});
}

/// Overlays don't come back, but the popup below them may.
void PopupManager::AddTopPopupToStack() {
  if (_activePopupsInfo.empty()) return;
  // Looked up by id, not by position, because overlays are only in `_activePopups`.
  const auto top =
      std::ranges::find(_activePopups, _activePopupsInfo.back().popupId, [](const auto& popup) { return popup->Id(); });
  if (top != _activePopups.end()) PutPopupInStack(**top);
}

void PopupManager::PutPopupInStack(PopupBase& popup) {
  if (!popup.IsStackable()) return;
  const auto info = std::ranges::find(_activePopupsInfo, popup.Id(), &Request::popupId);
  // Stores a copy, as the original is erased when the popup closes. The copy keeps the popup's id,
  // by which `RemovePopupFromStack` can still find it.
  if (info != _activePopupsInfo.end()) _popupsStack.insert(_popupsStack.begin(), Request(*info));
}

void PopupManager::RemovePopupFromStack(PopupType type) {
  if (const auto found = Find(_popupsStack, type); found != _popupsStack.end()) _popupsStack.erase(found);
}

void PopupManager::RemovePopupFromStack(const PopupBase& popup) {
  std::erase_if(_popupsStack, [&](const Request& request) { return request.popupId == popup.Id(); });
}

bool PopupManager::IsPopupInStack(PopupType type) const {
  return type != PopupType::None && std::ranges::find(_popupsStack, type, &Request::type) != _popupsStack.end();
}

void PopupManager::SetPopupCreationAllowed(bool isAllowed) {
  if (isAllowed == _popupCreationAllowed) return;
  _popupCreationAllowed = isAllowed;
  CreationAllowedStateChanged();
}

void PopupManager::CreationAllowedStateChanged() {
  // Only the queue needs serving: `Show` puts every request that it holds back there, even one
  // that came from the stack.
  if (_popupCreationAllowed && !IsAnyOpen()) Serve(_popupsQueue);
}

}  // namespace game
