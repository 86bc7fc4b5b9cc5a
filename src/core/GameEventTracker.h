#pragma once

#include <functional>
#include <memory>

#include "core/GameEventType.h"
#include "engine/base/Event.h"
#include "ui/PopupType.h"

namespace ui {
class PopupManager;
}

namespace core {

/// What a request hands to the tracker of its presentation; each tracker has its own kind.
struct GameEventTrackerData {
  virtual ~GameEventTrackerData() = default;
};

/// Learns of the end of one running presentation.
class IGameEventTracker : public engine::Mortal {
 public:
  engine::Event<IGameEventTracker&> OnEventEnded;

  core::GameEventType GameEventType() const { return _type; }
  virtual void Initialize(std::shared_ptr<GameEventTrackerData> data, core::GameEventType type);
  virtual void Deinitialize() {}

 private:
  core::GameEventType _type = core::GameEventType::None;
};

/// Ends when its popup has closed.
class OfferPopupGameEventTracker : public IGameEventTracker {
 public:
  struct OfferPopupGameEventTrackerData : GameEventTrackerData {
    OfferPopupGameEventTrackerData(engine::Ref<ui::PopupManager> popupManager, ui::PopupType popupType,
                                   bool trackRemovedFromStack = false);
    engine::Ref<ui::PopupManager> popupManager;
    ui::PopupType popupType;
    bool trackRemovedFromStack;  // a popup that gave way and will come back has not ended
  };

  void Initialize(std::shared_ptr<GameEventTrackerData> data, core::GameEventType type) override;
  void Deinitialize() override;

 private:
  void PopupManager_OnPopupStateChanged(ui::PopupType type, bool isShown);
  std::shared_ptr<OfferPopupGameEventTrackerData> _data;
};

/// Ends only when its requester says so.
class ManulaGameEventTracker : public IGameEventTracker {};

/// Gives the tracker for each type of presentation; none for those whose requesters end them themselves. The features
/// that own other trackers register them.
class GameEventsTrackersFactory {
 public:
  using Creator = std::function<std::shared_ptr<IGameEventTracker>()>;

  static std::shared_ptr<IGameEventTracker> GetGameEventTracker(GameEventType type);
  static void Register(GameEventType type, Creator create);
};

}  // namespace core
