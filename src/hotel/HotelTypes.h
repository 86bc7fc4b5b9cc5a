#pragma once

namespace game {

void RegisterHotelTypes();

}  // namespace game
