#pragma once

namespace game {

void RegisterProgressionTypes();

}  // namespace game
