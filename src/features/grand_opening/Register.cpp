#include "economy/store/Goods.h"
#include "engine/data/ConfigTypes.h"
#include "features/grand_opening/EndGameZones.h"
#include "features/grand_opening/OpeningButton.h"
#include "features/grand_opening/OpeningLesson.h"
#include "features/grand_opening/OpeningPopup.h"
#include "features/grand_opening/Reports.h"
#include "features/grand_opening/Rosettes.h"
#include "hotel/Feature.h"
#include "hotel/GameSession.h"

namespace game::grand_opening {

namespace {

engine::Task<> FollowHotel(GameSession& hotel) {
  The<CascadingAwardsService>().OpenHotel(hotel);
  co_return;
}

}  // namespace

void Register(Feature& feature) {
  engine::RegisterConfig<CascadingAwardsConfig>("GrandOpening");
  engine::RegisterComponent<TokenBar>("TokenBar");
  engine::RegisterComponent<OpeningButton>("OpeningButton");
  engine::RegisterComponent<RosetteSign>("RosetteSign");
  engine::RegisterComponent<EndGameZones>("EndGameZones");
  engine::RegisterComponent<AwardCell>("AwardCell");
  engine::RegisterComponent<AwardStage>("AwardStage");
  RegisterPopup<OpeningPopup>("OpeningPopup", "Popups/Opening", PopupType::CascadingAwardsPopup);
  // For the running event only, so that it isn't restored.
  RegisterGoods("CascadeTrack",
                {.grant = [](const std::string&, const std::string&) { The<CascadingAwardsService>().UnlockTrack(); }});
  ReportTraits::grandOpening = reports::Describe;
  feature.Service<CascadingAwardsService>();
  feature.WhenHotelOpens(FollowHotel);
  feature.WhenHotelOpens(ShowRosettes);
  feature.WhenHotelOpens(AddEndGameZones);
  RegisterLesson<OpeningLesson>(TutorialStateNew::CascadingAwardsStart);
}

}  // namespace game::grand_opening
