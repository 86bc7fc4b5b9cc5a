#pragma once

#include <memory>
#include <vector>

#include "core/ICondition.h"
#include "engine/scene/Component.h"
#include "hotel/tutorial/TutorialData.h"
#include "hotel/upgrades/BaseUpgrader.h"

namespace game {

/// What lessons need to know of a particular hotel. Optional.
class TutorialHotelRootsHelper : public engine::Component {
 public:
  struct TutorialConditions {
    TutorialStateNew state = TutorialStateNew::None;
    std::shared_ptr<ICondition> tutorialStartCondition;
    static void Describe(engine::Fields<TutorialConditions>& fields) {
      fields.Add<&TutorialConditions::state>("state");
      fields.Add<&TutorialConditions::tutorialStartCondition>("tutorialStartCondition");
    }
  };

  engine::Ref<BaseUpgrader> firstUnlockRoom;            // the first room that the player gets
  std::vector<TutorialConditions> tutorialsConditions;  // a lesson without a condition isn't held back by this hotel

  static void Describe(engine::Fields<TutorialHotelRootsHelper>& fields) {
    fields.Add<&TutorialHotelRootsHelper::firstUnlockRoom>("firstUnlockRoom");
    fields.Add<&TutorialHotelRootsHelper::tutorialsConditions>("tutorialsConditions");
  }

  void Initialize() {
    for (const auto& one : tutorialsConditions) one.tutorialStartCondition->Initialize();
  }
  /// The condition for a lesson to begin in this hotel; null when there is none.
  std::shared_ptr<ICondition> TryGetConditionForTutorial(TutorialStateNew state) const {
    for (const auto& one : tutorialsConditions) {
      if (one.state == state) return one.tutorialStartCondition;
    }
    return nullptr;
  }
};

}  // namespace game
