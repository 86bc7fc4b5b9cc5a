#pragma once

namespace game {

void RegisterPlayerTypes();

}  // namespace game
