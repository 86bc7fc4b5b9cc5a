#pragma once

#include <string_view>

namespace game {

/// The saved money on an object's stack. It changes with every guest, so it stays on this device: otherwise each guest
/// would bring another change to upload.
float GetStoredMoney(std::string_view id, std::string_view hotelId);
void SetStoredMoney(std::string_view id, std::string_view hotelId, float value);

}  // namespace game
