#include "features/character/AbilitiesPage.h"
#include "features/character/CharacterButton.h"
#include "features/character/CharacterPopup.h"
#include "features/character/LevelUpBar.h"
#include "features/character/NamePlate.h"
#include "features/character/NewAbilities.h"
#include "features/character/RoadPage.h"
#include "features/character/SkinsPage.h"
#include "features/character/UpgradeLesson.h"
#include "hotel/Feature.h"

namespace game::character {

void Register(Feature& feature) {
  RegisterPopup<CharacterPopup>("CharacterPopup", "Popups/Character", PopupType::PlayerUpgrade);
  engine::RegisterComponent<AbilitiesPage>("AbilitiesPage");
  engine::RegisterComponent<AbilityRow>("AbilityRow");
  engine::RegisterComponent<CharacterButton>("CharacterButton");
  engine::RegisterComponent<LevelUpBar>("LevelUpBar");
  engine::RegisterComponent<NamePlate>("NamePlate");
  engine::RegisterComponent<RoadPage>("RoadPage");
  engine::RegisterComponent<RoadStage>("RoadStage");
  engine::RegisterComponent<SkinCard>("SkinCard");
  engine::RegisterComponent<SkinsPage>("SkinsPage");
  engine::RegisterComponent<StatChip>("StatChip");
  RegisterAbilities();
  feature.Service<LastView>();
  RegisterLesson<UpgradeLesson>(TutorialStateNew::PlayerUpgrade);
}

}  // namespace game::character
