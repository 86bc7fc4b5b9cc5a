#pragma once

namespace game {

void RegisterStaffTypes();

}  // namespace game
