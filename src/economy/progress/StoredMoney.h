#pragma once

#include <string_view>

namespace game {

/// The money that lies on an object's stack while nobody is there.
float GetStoredMoney(std::string_view id, std::string_view hotelId);
void SetStoredMoney(std::string_view id, std::string_view hotelId, float value);

}  // namespace game
