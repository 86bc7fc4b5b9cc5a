#include "progression/ProgressionTypes.h"

#include "progression/CircleFillZone.h"
#include "progression/InteractionWithZone.h"
#include "progression/StendZone.h"

namespace progression {

void RegisterProgressionTypes() {
  engine::RegisterComponent<ActivateZone>("ActivateZone");
  engine::RegisterComponent<CircleFillZone>("CircleFillZone");
  engine::RegisterComponent<InteractionWithZone>("InteractionWithZone");
  engine::RegisterComponent<SimpleInteractiveZone>("SimpleInteractiveZone");
  engine::RegisterComponent<StendZone>("StendZone");
}

}  // namespace progression
