#pragma once

#include <nlohmann/json.hpp>

#include "core/GameEventSystem.h"
#include "core/HotelId.h"
#include "core/LowerCase.h"
#include "core/ServiceLocator.h"
#include "kit/Kit.h"

/// The drawers of the reports: each hears everything that happens in a hotel, and tells the publisher what concerns it.
namespace game::reports {

inline kit::Publisher& Publisher() { return kit::Kit::Get().publisher; }

/// Without the part behind the mark.
inline std::int64_t Whole(float value) { return static_cast<std::int64_t>(value); }

/// `On(evt, StarsCame)`, where that is a function that takes the record.
template <class Fact>
void On(const IEvent& evt, void (*tell)(const Fact&)) {
  if (const Fact* fact = evt.As<Fact>()) tell(*fact);
}

/// Unless it was told since the hotel began anew.
void TellOfStart(HotelId hotel);
void HearOfHotel(const IEvent& evt);
void HearOfCharacter(const IEvent& evt);
void HearOfPrizes(const IEvent& evt);
void HearOfStations(const IEvent& evt);

}  // namespace game::reports
