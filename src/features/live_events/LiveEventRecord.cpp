/*
 * Binds the members of an event's record to the keys under which they are saved. The keys often
 * differ from the member names, so a member can be renamed freely, but a changed key no longer
 * finds what older saves hold. `LiveEvents` loads and stores the whole as one
 * `ModularEventsSaveData`.
 */
#include "features/live_events/LiveEventRecord.h"

namespace game::live_events {

void Rival::Describe(engine::Fields<Rival>& fields) {
  fields.Add<&Rival::id>("ID").Add<&Rival::name>("Name").Add<&Rival::skin>("SkinType");
  fields.Add<&Rival::score>("CurrentScore").Add<&Rival::steps>("ScoreAddings");
  fields.Add<&Rival::lastRecalculationTime>("LastRecalculationTime");
}

void PersonalGoalsInfo::Describe(engine::Fields<PersonalGoalsInfo>& fields) {
  using T = PersonalGoalsInfo;
  fields.Add<&T::goal>("GoalsReward").Add<&T::isClaimed>("RewardState");
  fields.Add<&T::isFirstTimeReached>("IsFirstTimeReached");
}

void Good::Describe(engine::Fields<Good>& fields) {
  // A good needs a prize and a price; without the other keys it can be bought once and looks
  // `Blue`.
  fields.Add<&Good::prize>("prize").Required().Add<&Good::price>("price").Required().Add<&Good::left>("left");
  fields.Add<&Good::look>("look").Add<&Good::isInLesson>("isInLesson");
}

void LiveEventRecord::Describe(engine::Fields<LiveEventRecord>& fields) {
  using T = LiveEventRecord;
  // `EventIsActive` is kept beside `Stage` because the constructor of `LiveEvents` derives a
  // missing stage from it.
  fields.Add<&T::number>("Number").Add<&T::stage>("Stage").Add<&T::isActive>("EventIsActive");
  fields.Add<&T::type>("ModularEventType");
  fields.Add<&T::isInvitationOpen>("InvitationIsOpen");
  fields.Add<&T::start>("EventStartDateTime").Add<&T::end>("EventEndDateTime");
  fields.Add<&T::points>("CurrentEventPoints").Add<&T::barStage>("EventPointsStage");
  fields.Add<&T::goals>("GoalsInfo").Add<&T::places>("CompetitionRewards").Add<&T::rivals>("BugBotsInfo");
  fields.Add<&T::wasFirstPointReported>("FirstPointAnalyticsEventSent");
  fields.Add<&T::lotteryProgress>("LotteryProgressValue").Add<&T::openedZones>("OpenedZonesCount");
  fields.Add<&T::suitcase>("Suitcase").Add<&T::goods>("Goods");
  fields.Add<&T::offer>("ActiveOfferInfo").Add<&T::nextOffer>("ScheduledOfferInfo");
  fields.Add<&T::shownOffers>("ShownOfferTypes");
  fields.Add<&T::place>("Place").Add<&T::won>("Won").Add<&T::exchanged>("Exchanged");
  fields.Add<&T::ofBar>("SuitcaseOfBar");
}

void ModularEventsSaveData::Describe(engine::Fields<ModularEventsSaveData>& fields) {
  using T = ModularEventsSaveData;
  // These two lie outside the base, so assigning a fresh `LiveEventRecord` to it, as `Begin` and
  // `Forget` do, leaves them alone.
  fields.Inherit<LiveEventRecord>().Add<&T::eventsUnlocked>("EventsUnlocked");
  fields.Add<&T::shownEventTypesCount>("ShownEventTypesCount");
}

}  // namespace game::live_events
