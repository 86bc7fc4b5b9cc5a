#pragma once

#include <memory>

#include "ui/PopupType.h"
#include "ui/SoundType.h"
#include "ui/UiItemBase.h"

namespace game {

/// A window over the HUD, opened and closed by the PopupManager.
class PopupBase : public UiItemBase {
 public:
  /// The data that a popup is opened with; each kind of popup has its own class for it.
  struct PopupData {
    virtual ~PopupData() = default;
  };

  engine::Handler<UiItemBase&> OnHideAction;
  engine::Event<PopupBase&> OnPutInStack;

  static void Describe(engine::Fields<PopupBase>& fields);
  void OnCreated() override;
  void OnShow() override;

  game::PopupType PopupType() const { return _popupType; }
  /// Whether it comes back after the popup that replaced it has closed.
  virtual bool IsStackable() const { return _isStackable; }
  virtual void SetStackable(bool isStackable) { _isStackable = isStackable; }
  /// A hint belongs to a place in the world: other popups open beside it, and play goes on.
  bool IsHint() const { return _isHint; }
  bool IsInitialized() const { return _isInitialized; }

  virtual void Initialize(const std::shared_ptr<PopupData>&) {}
  virtual void Deinitialize() {}
  virtual void Close() { OnHide(); }

 protected:
  bool _isInitialized = false;

 private:
  friend class PopupManager;
  game::PopupType _popupType = game::PopupType::None;
  bool _isStackable = false;
  bool _isHint = false;
  SoundType _sound = SoundType::pop_up;  // as it opens
};

}  // namespace game
