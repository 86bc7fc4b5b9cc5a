#include "startup/GameTypes.h"

#include "engine/data/ConfigTypes.h"
#include "kit/Kit.h"
#include "startup/HotelBalance.h"
#include "startup/Installation.h"

namespace startup {

void RegisterGameTypes() {
  kit::RegisterKitTypes();
  RegisterHotelBalances();
  engine::RegisterConfig<InstallationSettings>("Installation");
  engine::RegisterConfig<engine::OrderedMap<std::string, engine::Color>>("Palette");
}

}  // namespace startup
