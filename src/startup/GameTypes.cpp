#include "startup/GameTypes.h"

#include "engine/data/ConfigTypes.h"
#include "kit/Kit.h"
#include "startup/HotelBalance.h"
#include "startup/Installation.h"
#include "ui/UiTypes.h"

namespace startup {

void RegisterGameTypes() {
  ui::RegisterUiTypes();

  kit::RegisterKitTypes();
  RegisterHotelBalances();
  engine::RegisterConfig<InstallationSettings>("Installation");
  engine::RegisterConfig<engine::OrderedMap<std::string, engine::Color>>("Palette");
}

}  // namespace startup
