#include "features/Features.h"
#include "hotel/Feature.h"

namespace game::battle_pass {
void Register(Feature& feature);
}
namespace game::builder {
void Register(Feature& feature);
}
namespace game::character {
void Register(Feature& feature);
}
namespace game::conversions {
void Register(Feature& feature);
}
namespace game::design_shop {
void Register(Feature& feature);
}
namespace game::first_steps {
void Register(Feature& feature);
}
namespace game::hotel_offers {
void Register(Feature& feature);
}
namespace game::hotel_stats {
void Register(Feature& feature);
}
namespace game::level_up {
void Register(Feature& feature);
}
namespace game::map {
void Register(Feature& feature);
}
namespace game::multi_offer {
void Register(Feature& feature);
}
namespace game::offers {
void Register(Feature& feature);
}
namespace game::piggy_bank {
void Register(Feature& feature);
}
namespace game::settings {
void Register(Feature& feature);
}
namespace game::shop {
void Register(Feature& feature);
}
namespace game::signposts {
void Register(Feature& feature);
}
namespace game::social {
void Register(Feature& feature);
}
namespace game::staff_hiring {
void Register(Feature& feature);
}
namespace game::supply_conditions {
void Register(Feature& feature);
}
namespace game::zone_goods {
void Register(Feature& feature);
}

void game::RegisterFeatures() {
  static const bool isDone = [] {
    Feature feature;
    battle_pass::Register(feature);
    builder::Register(feature);
    character::Register(feature);
    conversions::Register(feature);
    design_shop::Register(feature);
    first_steps::Register(feature);
    hotel_offers::Register(feature);
    hotel_stats::Register(feature);
    level_up::Register(feature);
    map::Register(feature);
    multi_offer::Register(feature);
    offers::Register(feature);
    piggy_bank::Register(feature);
    settings::Register(feature);
    shop::Register(feature);
    signposts::Register(feature);
    social::Register(feature);
    staff_hiring::Register(feature);
    supply_conditions::Register(feature);
    zone_goods::Register(feature);
    return true;
  }();
  (void)isDone;
}
