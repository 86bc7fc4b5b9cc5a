/*
 * Registers the colour palette's configuration type, then lets the kit, the UI, the economy, the
 * hotel and the features register theirs, in that order.
 */
#include "app/GameTypes.h"

#include "economy/EconomyTypes.h"
#include "engine/data/ConfigTypes.h"
#include "features/Features.h"
#include "hotel/HotelTypes.h"
#include "kit/Kit.h"
#include "ui/UiTypes.h"

namespace game {

void RegisterGameTypes() {
  engine::RegisterConfig<engine::OrderedMap<std::string, engine::Color>>("Palette");
  kit::RegisterKitTypes();
  RegisterUiTypes();
  RegisterEconomyTypes();
  RegisterHotelTypes();
  RegisterFeatures();
}

}  // namespace game
