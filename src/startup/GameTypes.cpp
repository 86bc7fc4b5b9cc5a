#include "startup/GameTypes.h"

#include "engine/data/ConfigTypes.h"
#include "kit/Publisher.h"
#include "kit/Store.h"

namespace startup {

void RegisterGameTypes() {
  engine::RegisterConfig<kit::PublisherSettings>("publisher");
  engine::RegisterConfig<kit::Store::Prices>("store");
  engine::RegisterConfig<engine::OrderedMap<std::string, engine::Color>>("Palette");
}

}  // namespace startup
