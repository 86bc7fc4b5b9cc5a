/*
 * Takes a hotel from enough stars to its next level and pays the reward for it. A pending-level
 * event starts Present, which waits for its turn, raises the level, asks the popup and hands the
 * answer to Finish. Raise stores the reward as a saved debt and Pay clears it, so Finish does its
 * work just once for each debt, whichever path gets there first. Closing the hotel, or having no
 * way to ask, leads through the same Raise and Finish with a default answer, which means
 * multiplier 1 and no popup.
 */
#include "features/level_up/LevelUp.h"

#include <algorithm>
#include <cmath>

#include "core/Collections.h"
#include "core/ServiceLocator.h"
#include "economy/LevelUpRewardsCollected.h"
#include "economy/ModularEventConfig.h"
#include "economy/ReactiveData.h"
#include "economy/Wallet.h"
#include "economy/balance/BuilderConfig.h"
#include "economy/balance/HotelsData.h"
#include "economy/balance/RemoteData.h"
#include "economy/balance/RoomUpgradeData.h"
#include "economy/balance/SkinsConfig.h"
#include "economy/balance/StationIcons.h"
#include "economy/balance/TessomGameConfig.h"
#include "economy/progress/CostsAndRewards.h"
#include "economy/progress/GameData.h"
#include "economy/progress/SupplyStations.h"
#include "hotel/Feature.h"
#include "hotel/GameEventsService.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/HotelsController.h"
#include "hotel/hud/RewardCell.h"
#include "hotel/rooms/Customizator.h"
#include "hotel/rooms/Elevator.h"
#include "hotel/upgrades/UpgradeHotelEvent.h"
#include "hotel/upgrades/UpgradeUnlockVisualHandler.h"

namespace game::level_up {

namespace {

// FindNewThings cuts its list to this length from the end, so the order in which it adds things is
// their priority.
constexpr std::size_t kMostSlots = 4;

/// Points for the bar of a live event, for players who have begun to play it.
int EventPoints() {
  // Zero stands for no event as well as for no points: the popup then shows no cell for them and
  // Finish emits nothing.
  const auto& event = The<ReactiveData>().ActiveModularEventConfig.Value();
  return event && TakesPartInEvent() ? event->levelUpEventPointsCountInOffers : 0;
}

}  // namespace

// The component may be disabled during the delay in Present, while all touches are blocked;
// without this they would stay blocked.
void LevelUp::OnDisabled() { FreeTouches(); }

void LevelUp::Follow(GameSession& hotel) {
  _hotel = hotel;
  The<GameEventSystem>().Listener.Add(this, &LevelUp::Events_Listener);
  The<HotelsController>().OnHotelClosed.Add(this, &LevelUp::Hotels_OnHotelClosed);
  if (_hotel->IsHotelLevelPending()) Raise();
  // Also needed when no level is pending: a debt left by an earlier run is paid here without a
  // multiplier.
  Finish({});
}

void LevelUp::Events_Listener(const IEvent& evt) {
  if (const auto* pending = evt.As<HotelLevelPendingEvent>()) Present(pending->delay).Detach();
}

void LevelUp::Hotels_OnHotelClosed(GameSession&) {
  // If the popup is still waiting for its turn, the level is pending and must be raised here. If
  // the popup is already open, Raise has run and only the debt is left for Finish.
  if (_hotel->IsHotelLevelPending()) Raise();
  Finish({});
}

// --- The popup ---

engine::Task<> LevelUp::Present(float delay) {
  if (!CanAsk<NewLevel>()) {
    Raise();
    Finish({});
    co_return;
  }
  // The turn is a local of the coroutine, so it is held until the answer has been handled, not
  // just until the popup opens.
  const Turn turn = co_await The<GameEventsService>().TryShowEvent(GameEventType::StarsPopupShow, *_hotel);
  SetSimpleShowsBlocked(true);
  _blocksTouches = true;
  The<UIController>().SetAllTouchState(false);
  co_await engine::RealSeconds(delay);
  FreeTouches();
  // Raised before the question is asked, so the level and the debt are already stored while the
  // player decides, and MakeQuestion reads the new level.
  Raise();
  const NewLevel::Answer chosen = co_await Ask(MakeQuestion());
  Finish(chosen);
  _hotel->CheckHotelLevel(0);  // there may be enough stars for another level
}

NewLevel LevelUp::MakeQuestion() const {
  const GameData& data = The<GameData>();
  NewLevel level;
  // Read back from the debt instead of being worked out again, so the popup shows the amounts that
  // Pay will use.
  level.reward = Debt().Get();
  level.eventPoints = EventPoints();
  level.starsCount = data.GetHotelLevel(_hotel->hotel, true);
  level.rewardMultiplier = The<RemoteData>().starGetRewardMultiplier;
  level.infos = FindNewThings();
  return level;
}

/// What the level has opened, the most important things first.
std::vector<NewLevel::ItemSlotInfo> LevelUp::FindNewThings() const {
  const GameData& data = The<GameData>();
  std::vector<NewLevel::ItemSlotInfo> slots = FindNewStations();
  const auto elevator = _hotel->Hotel ? _hotel->Hotel->elevator : nullptr;
  if (elevator && elevator->IsNewHotelUnlocked()) {
    slots.push_back({The<HotelsData>().GetHotelResultIcon(elevator->HotelToUnlock()), StarsUnlockItemType::Hotel});
  }
  // Outfits are granted by the level over all prestiges.
  const int shownLevel = data.GetHotelLevel(_hotel->hotel, true) + 1;
  for (const CharacterSkinData* skin : The<SkinsConfig>().FindSkinsOfLevel(_hotel->hotel, shownLevel)) {
    slots.push_back({skin->picture, StarsUnlockItemType::Skin});
  }
  if (const auto* vehicle = FindNewVehicle()) slots.push_back({vehicle->icon, StarsUnlockItemType::Transport});
  const auto design = _hotel->Hotel ? _hotel->Hotel->customizator : nullptr;
  // Used without the + 1 that outfits and vehicles get. Finish applies the design with the same
  // value, so the icon fits what is applied.
  const int hotelLevel = data.GetHotelLevel(_hotel->hotel, false);
  if (design && design->HasDesignForLevel(hotelLevel)) {
    slots.push_back({design->GetDesignIcon(hotelLevel), StarsUnlockItemType::Design});
  }
  const bool isLastLevel = data.IsHotelFullyUpgraded(_hotel->hotel);  // the last level opens no new wing
  // The wing fills up a short list: two things become three, but three are left as they are.
  if (slots.size() <= 2 && !isLastLevel) {
    slots.push_back({The<RoomUpgradeData>().zoneUnlockIcon, StarsUnlockItemType::Zone});
  }
  // With two stations, a hotel, an outfit and a vehicle there are five slots, and the vehicle is
  // dropped.
  if (slots.size() > kMostSlots) slots.resize(kMostSlots);
  return slots;
}

/// Supply stations whose next level waited for nothing but this level of the hotel.
std::vector<NewLevel::ItemSlotInfo> LevelUp::FindNewStations() const {
  std::vector<NewLevel::ItemSlotInfo> slots;
  if (Remote().IsBuilderOn != 1) return slots;
  const HotelData& hotel = The<HotelData>();
  const int level = The<GameData>().GetHotelLevel(hotel.id, true) + 1;
  for (const SupplyStationConfig& station : The<BuilderConfig>().stations) {
    // Only a station whose next level is open gets past this line; the next one reads through the
    // result of FindNextBuild.
    if (station.hotelId != hotel.id || FindNextLevel(station, hotel) != NextLevel::Open) continue;
    // Equality keeps out stations that could be built earlier and were just left. At level 5, one
    // that needs 5 is new and one that needs 4 is not.
    if (FindNextBuild(station, hotel)->hotelLevelToUnlock != level) continue;
    const int built = FindStation(hotel, station.id).level;
    slots.push_back({The<StationIcons>().Find(station, built), StarsUnlockItemType::BuilderStation, true});
  }
  return slots;
}

/// The vehicle that is unlocked by something which can be bought from this level on.
const IngameOfferData::TransportInfo* LevelUp::FindNewVehicle() const {
  const GameData& data = The<GameData>();
  const int level = data.GetHotelLevel(_hotel->hotel, false) + 1;
  for (const auto& [hotel, vehicle, item] : The<IngameOfferData>().transportUnlock) {
    const auto& owned = data.GetUnlockedTransport();
    if (hotel != _hotel->hotel || Contains(owned, vehicle)) continue;
    const auto& objects = The<RemoteData>().objects;
    const auto object = std::ranges::find(objects, item, &ObjectInfo::id);
    // Compares with the first level at which the object is sold, so its list of levels must not be
    // empty. The first match ends the search, which gives one vehicle at most.
    if (object != objects.end() && object->hotelLevels.front() == level)
      return The<IngameOfferData>().FindTransport(vehicle);
  }
  return nullptr;
}

void LevelUp::FreeTouches() {
  // Gives touches back only if this component took them, and only once. The controller may already
  // be gone when the scene is torn down.
  if (!std::exchange(_blocksTouches, false) || !ServiceLocator<UIController>::IsRegistered()) return;
  The<UIController>().SetAllTouchState(true);
}

void LevelUp::SetSimpleShowsBlocked(bool areBlocked) {
  if (!_hotel->Hotel || !_hotel->Hotel->visualUnlockHandler) return;
  _hotel->Hotel->visualUnlockHandler->AreSimpleEventsBlocked = areBlocked;
}

// --- Level and reward ---

Saved<std::vector<Price>> LevelUp::Debt() const {
  // One key for each hotel, so the debts of different hotels do not overwrite each other.
  return Saved<std::vector<Price>>("hotel_level_reward_" + std::string(engine::ToName(_hotel->hotel)));
}

void LevelUp::Raise() {
  Pay({});  // the reward that is still owed for an earlier level
  // Set replaces the stored value, hence the payment above. The reward is worked out while the
  // hotel still has its old level.
  Debt().Set(GetHotelLevelReachReward());
  _hotel->UpHotelLevel();
}

void LevelUp::Finish(const NewLevel::Answer& chosen) {
  // Comes before the early return, so the block is lifted even when no debt is left.
  SetSimpleShowsBlocked(false);
  if (!Debt().IsSet()) return;
  // With nothing to pay no money flies, and so nothing else would close the popup.
  if (!Pay(chosen) && chosen.popup) chosen.popup->Close();
  const auto design = _hotel->Hotel ? _hotel->Hotel->customizator : nullptr;
  if (design) design->ApplyCustomizationByLevel(The<GameData>().GetHotelLevel(_hotel->hotel, false));
  if (const int points = EventPoints()) {
    const float collected = static_cast<float>(points) * chosen.multiplier;
    // Declining also answers with Stars_Popup, so the place alone does not prove an advert; the
    // multiplier must be above 1 too.
    const bool wasAdvert = chosen.multiplier > 1 && chosen.place == MoneySourceTarget::Stars_Popup;
    The<GameEventSystem>().Emit(LevelUpRewardsCollected{collected, wasAdvert});
  }
  The<GameEventSystem>().Emit(UpgradeHotelEvent{std::string(engine::ToName(_hotel->hotel)),
                                                The<GameData>().GetHotelLevel(_hotel->hotel, true)});
}

bool LevelUp::Pay(const NewLevel::Answer& chosen) {
  const std::vector<Price> reward = Debt().Get();
  // Forgotten before the money is handed out, so a second call finds nothing to pay.
  Debt().Forget();
  bool isPaying = false;
  for (const Price& price : reward) {
    const Price scaled = price * chosen.multiplier;
    if (std::abs(scaled.value) < 1e-5f) continue;
    isPaying = true;
    const RewardCell* cell = chosen.popup ? chosen.popup->FindRewardCell(scaled.currency) : nullptr;
    const MoneyReason reason{.place = PlaceOf(chosen.place),
                             .from = cell ? engine::Ref(cell->IconRoot()) : nullptr,
                             .iconScale = 1.25f,
                             .endsInFlight = true};
    const auto flight = The<Wallet>().Accrue(scaled, reason);
    // Each price has a wait of its own, so the flight that completes first closes the popup.
    if (chosen.popup) chosen.popup->CloseAfter(flight).Detach();
  }
  return isPaying;
}

engine::Task<> Begin(GameSession& hotel) {
  hotel.GetNode().Add<LevelUp>().Follow(hotel);
  co_return;
}

void Register(Feature& feature) {
  RegisterPopup<StarsPopup>("StarsPopup", "Popups/Stars");
  feature.WhenHotelOpens(Begin);
}

}  // namespace game::level_up
