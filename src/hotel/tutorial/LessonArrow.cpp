#include "hotel/tutorial/LessonArrow.h"

#include "core/ServiceLocator.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/player/PlayerCharacter.h"

namespace game {

void LessonArrow::OnUpdate() {
  constexpr float kThere = 1.3f;  // metres; any nearer, the player has arrived
  const auto* session = ServiceLocator<GameSession>::Get();
  if (!session || !session->Hotel || !session->Hotel->playerCharacter) return;
  const engine::vec3 way = session->Hotel->playerCharacter->GetNode().Position() - GetNode().Position();
  _arrow->SetActive(glm::length(way * engine::vec3(1, 0, 1)) > kThere);
  GetNode().SetRotation(glm::identity<engine::quat>());  // doesn't turn with its parent
}

}  // namespace game
