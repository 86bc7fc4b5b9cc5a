#pragma once

#include <string_view>

namespace game {

/// The money that lies on an object's stack while nobody is there. It changes with every guest, so it stays on this
/// device: else each of them would be news for the player's others.
float GetStoredMoney(std::string_view id, std::string_view hotelId);
void SetStoredMoney(std::string_view id, std::string_view hotelId, float value);

}  // namespace game
