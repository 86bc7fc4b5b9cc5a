/*
 * Fills the sign before a hotel and decides which badge it deserves. `ChooseIndication` tests the
 * reasons for a visit by importance and returns the first that holds, and `UpdateIndicatorType`
 * turns a type into a picture or into the sign for the open hotel. Everything is read at the
 * moment of the call, so a sign changes only when it is told to.
 */
#include "hotel/worlds/MapIndicator.h"

#include <algorithm>

#include "core/ServiceLocator.h"
#include "economy/Wallet.h"
#include "economy/balance/HotelsData.h"
#include "economy/progress/GameData.h"
#include "economy/progress/HotelData.h"
#include "engine/ui/Image.h"
#include "hotel/HotelStats.h"

namespace game {

void IndicatorsIcons::Describe(engine::Fields<IndicatorsIcons>& fields) {
  fields.Add<&IndicatorsIcons::type>("type").Add<&IndicatorsIcons::icon>("icon").Add<&IndicatorsIcons::color>("color");
}

void MapIndicator::Describe(engine::Fields<MapIndicator>& fields) {
  using T = MapIndicator;
  fields.Add<&T::_defaultRoot>("defaultRoot").Add<&T::_hereRoot>("hereRoot").Add<&T::_newRoot>("newRoot");
  fields.Add<&T::_icon>("icon").Add<&T::_hotelName>("hotelName").Add<&T::_level>("level");
  fields.Add<&T::_prestigeRoots>("prestigeRoots");
}

void MapIndicator::Initialize(HotelId hotel) {
  const GameData& game = The<GameData>();
  if (const auto* info = The<HotelsData>().GetHotelInfo(hotel)) _hotelName->SetValue(info->description);
  // Levels count from 0 in the game data and from 1 on the sign.
  _level->text = std::to_string(game.GetHotelLevel(hotel, true) + 1);
  const int prestige = game.GetHotelPrestige(hotel);
  // With a prestige of 2, the first two roots are lit and the rest go dark; a prestige above their
  // number just lights them all.
  for (int i = 0; i < std::ssize(_prestigeRoots); ++i) _prestigeRoots[i]->SetActive(i < prestige);
  _newRoot->SetActive(IsNewHotel(hotel));
}

void MapIndicator::UpdateIndicatorType(const std::vector<IndicatorsIcons>& pictures, MapIndicationType newType) {
  _type = newType;
  _hereRoot->SetActive(newType == MapIndicationType::Here);
  _defaultRoot->SetActive(newType != MapIndicationType::Here);
  const auto picture = std::ranges::find(pictures, newType, &IndicatorsIcons::type);
  // The roots are switched by now; only the icon keeps its last picture and color.
  if (picture == pictures.end()) return;
  auto& icon = _icon->Need<engine::Image>();
  icon.Show(picture->icon);
  icon.color = picture->color;
}

namespace {

// One upgrade within reach is enough, and a hotel with no upgrades left gives false.
bool CanPayIncomeUpgrade(HotelId hotel) {
  return std::ranges::any_of(The<HotelsData>().GetPassiveIncomeUpgradeInfos(hotel, false), [](const auto& upgrade) {
    return The<Wallet>().GetValue(upgrade.cost.currency) >= upgrade.cost.value;
  });
}

}  // namespace

MapIndicationType ChooseIndication(HotelId hotel) {
  const GameData& game = The<GameData>();
  if (hotel == game.CurrentHotelId()) return MapIndicationType::Here;
  if (IsPrestigeOffered(hotel)) return MapIndicationType::PrestigeUp;
  if (CanPayIncomeUpgrade(hotel)) return MapIndicationType::StatsUp;
  // Income that just equals the limit counts: with a limit of 500, 500 gives `Money` and 499 gives
  // `Info`.
  const auto worthATrip = static_cast<float>(The<HotelsData>().hotelIncomeLimitToNotify);
  return game.GetAllHotelIncome(hotel) >= worthATrip ? MapIndicationType::Money : MapIndicationType::Info;
}

bool IsNewHotel(HotelId hotel) {
  const GameData& game = The<GameData>();
  const auto saved = game.FindHotel(hotel);
  // A hotel without saved data isn't new either, and one with a prestige stays old even if its
  // list of unlocked items is empty.
  return hotel != game.CurrentHotelId() && saved && saved->unlockItems.empty() && saved->prestigeLevel == 0;
}

}  // namespace game
