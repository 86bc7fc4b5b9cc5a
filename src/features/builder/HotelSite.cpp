/*
 * Dresses one hotel of the builder world from the saved progress: its building, flag, indicator
 * and stations. Initialize has to run first, because it creates the indicator that UpdateIndicator
 * changes.
 */
#include "features/builder/HotelSite.h"

#include <algorithm>

#include "core/ServiceLocator.h"
#include "economy/progress/GameData.h"
#include "engine/App.h"

namespace game::builder {

void HotelSite::Describe(engine::Fields<HotelSite>& fields) {
  using T = HotelSite;
  fields.Add<&T::hotel>("hotel").Add<&T::_stages>("stages").Add<&T::_indicatorRoot>("indicatorRoot");
  fields.Add<&T::_flag>("flag").Add<&T::_stations>("stations");
}

void HotelSite::Initialize(const engine::Prefab& indicator, const std::vector<IndicatorsIcons>& icons) {
  const int prestige = The<GameData>().GetHotelPrestige(hotel);
  const auto& stages = _stages->Children();
  // Shows the one child whose index equals the prestige: prestige 2 shows the third child and
  // hides the others.
  for (int i = 0; i < std::ssize(stages); ++i) stages[i]->SetActive(i == prestige);
  _flag->SetActive(!IsNewHotel(hotel));
  _indicator = engine::App::Get().assets.Clone(indicator, *_indicatorRoot).Need<MapIndicator>();
  _indicator->Initialize(hotel);
  UpdateIndicator(icons);
  for (const auto& station : _stations) station->Initialize(hotel);
}

void HotelSite::UpdateIndicator(const std::vector<IndicatorsIcons>& icons) {
  _indicator->UpdateIndicatorType(icons, ChooseIndication(hotel));
}

void HotelSite::UpdateStations() {
  for (const auto& station : _stations) station->UpdateState();
}

// Skips a station whose `GetStation()` is still empty and returns null when no id matches. The
// site keeps the ownership.
SupplyStation* HotelSite::Find(const std::string& id) const {
  const auto found = std::ranges::find_if(_stations, [&id](const auto& station) {
    return station->GetStation() && station->GetStation()->Config().id == id;
  });
  return found == _stations.end() ? nullptr : found->Get();
}

}  // namespace game::builder
