#pragma once

#include <nlohmann/json.hpp>

#include "core/GameEventSystem.h"
#include "core/HotelId.h"
#include "core/LowerCase.h"
#include "core/ServiceLocator.h"
#include "kit/Kit.h"

/// Reports by subject: each part hears everything that happens in a hotel, and tells the publisher what concerns it.
namespace game::reports {

inline kit::Publisher& Publisher() { return kit::Kit::Get().publisher; }

/// Drops the fraction.
inline std::int64_t Whole(float value) { return static_cast<std::int64_t>(value); }

/// Calls `tell` when the event is of the type that it takes, as in `On(evt, StarsCame)`.
template <class Fact>
void On(const IEvent& evt, void (*tell)(const Fact&)) {
  if (const Fact* fact = evt.As<Fact>()) tell(*fact);
}

/// Reports that a hotel was started, once for each prestige.
void TellOfStart(HotelId hotel);
void HearOfHotel(const IEvent& evt);
void HearOfCharacter(const IEvent& evt);
void HearOfPrizes(const IEvent& evt);
void HearOfStations(const IEvent& evt);

}  // namespace game::reports
