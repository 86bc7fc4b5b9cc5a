#include "core/GameEventTracker.h"

#include "engine/base/OrderedMap.h"
#include "ui/PopupManager.h"

namespace core {

namespace {

engine::OrderedMap<GameEventType, GameEventsTrackersFactory::Creator>& Creators() {
  using enum GameEventType;
  const auto popup = [] { return std::make_shared<OfferPopupGameEventTracker>(); };
  static engine::OrderedMap<GameEventType, GameEventsTrackersFactory::Creator> creators = {
      {SpecialHotelPopupQuit, popup},
      {OfferPopup, popup},
      {SpecialOfferShow, popup},
      {DayResultsShow, popup},
      {StarsPopupShow, popup},
      {CurrencySeparationShow, popup},
      {TicketsRemovalShow, popup},
      {PiggyBank, popup},
      {CloudReward, popup},
      {MarathonPopup, popup},
      {PlayerUpgradePopup, [] { return std::make_shared<ManulaGameEventTracker>(); }},
  };
  return creators;
}

}  // namespace

void IGameEventTracker::Initialize(std::shared_ptr<GameEventTrackerData>, core::GameEventType type) { _type = type; }

OfferPopupGameEventTracker::OfferPopupGameEventTrackerData::OfferPopupGameEventTrackerData(
    engine::Ref<ui::PopupManager> popupManager, ui::PopupType popupType, bool trackRemovedFromStack)
    : popupManager(std::move(popupManager)), popupType(popupType), trackRemovedFromStack(trackRemovedFromStack) {}

void OfferPopupGameEventTracker::Initialize(std::shared_ptr<GameEventTrackerData> data, core::GameEventType type) {
  IGameEventTracker::Initialize(data, type);
  _data = std::dynamic_pointer_cast<OfferPopupGameEventTrackerData>(data);
  if (!_data) throw std::invalid_argument("a popup presentation needs the data of its popup");
  _data->popupManager->OnPopupStateChanged.Add(this, &OfferPopupGameEventTracker::PopupManager_OnPopupStateChanged);
}

void OfferPopupGameEventTracker::Deinitialize() {
  if (!_data || !_data->popupManager) return;
  _data->popupManager->OnPopupStateChanged.Remove(this, &OfferPopupGameEventTracker::PopupManager_OnPopupStateChanged);
}

void OfferPopupGameEventTracker::PopupManager_OnPopupStateChanged(ui::PopupType type, bool isShown) {
  if (type != _data->popupType || isShown) return;
  if (_data->trackRemovedFromStack && _data->popupManager->IsPopupInStack(type)) return;
  OnEventEnded.Raise(*this);
}

std::shared_ptr<IGameEventTracker> GameEventsTrackersFactory::GetGameEventTracker(GameEventType type) {
  const Creator* create = Creators().Find(type);
  return create ? (*create)() : nullptr;
}

void GameEventsTrackersFactory::Register(GameEventType type, Creator create) { Creators()[type] = std::move(create); }

}  // namespace core
