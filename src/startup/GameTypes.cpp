#include "startup/GameTypes.h"

#include "engine/data/ConfigTypes.h"
#include "kit/Publisher.h"
#include "kit/Store.h"
#include "ui/UiTypes.h"

namespace startup {

void RegisterGameTypes() {
  ui::RegisterUiTypes();

  engine::RegisterConfig<kit::PublisherSettings>("publisher");
  engine::RegisterConfig<kit::Store::Prices>("store");
  engine::RegisterConfig<engine::OrderedMap<std::string, engine::Color>>("Palette");
}

}  // namespace startup
