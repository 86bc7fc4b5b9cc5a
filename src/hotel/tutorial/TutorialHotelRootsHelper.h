#pragma once

#include <memory>
#include <vector>

#include "core/ICondition.h"
#include "engine/scene/Component.h"
#include "hotel/tutorial/TutorialData.h"
#include "hotel/upgrades/BaseUpgrader.h"

namespace game {

/// What the lessons point at in a hotel beyond what every hotel has. A hotel may do without.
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

  engine::Ref<BaseUpgrader> firstUnlockRoom;            // the first one that the player gets in front of his eyes
  std::vector<TutorialConditions> tutorialsConditions;  // without one a lesson may begin as soon as it wants to

  static void Describe(engine::Fields<TutorialHotelRootsHelper>& fields) {
    fields.Add<&TutorialHotelRootsHelper::firstUnlockRoom>("firstUnlockRoom");
    fields.Add<&TutorialHotelRootsHelper::tutorialsConditions>("tutorialsConditions");
  }

  void Initialize() {
    for (const auto& one : tutorialsConditions) one.tutorialStartCondition->Initialize();
  }
  /// When a lesson may begin in this hotel.
  std::shared_ptr<ICondition> TryGetConditionForTutorial(TutorialStateNew state) const {
    for (const auto& one : tutorialsConditions) {
      if (one.state == state) return one.tutorialStartCondition;
    }
    return nullptr;
  }
};

}  // namespace game
