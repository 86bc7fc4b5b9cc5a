/*
 * Names the keys under which the lessons, their rules and their groups stand in the configuration.
 */
#include "hotel/tutorial/TutorialData.h"

namespace game {

void TutorialStateInfo::Describe(engine::Fields<TutorialStateInfo>& fields) {
  // The state is the one required field: without it an entry would name no lesson, while the
  // others have usable defaults in the struct.
  fields.Add<&TutorialStateInfo::state>("state").Required().Add<&TutorialStateInfo::priority>("priority");
  fields.Add<&TutorialStateInfo::isRenewable>("isRenewable").Add<&TutorialStateInfo::canWait>("canWait");
  fields.Add<&TutorialStateInfo::calm>("calm").Add<&TutorialStateInfo::isOffer>("isOffer");
  fields.Add<&TutorialStateInfo::afterLesson>("afterLesson");
}

void TutorialChunk::Describe(engine::Fields<TutorialChunk>& fields) { fields.Add<&TutorialChunk::states>("states"); }

void TutorialData::Describe(engine::Fields<TutorialData>& fields) {
  fields.Add<&TutorialData::states>("states").Add<&TutorialData::tutorialStatesChunks>("tutorialStatesChunks");
}

}  // namespace game
