/*
 * Keeps an amount of money for each pair of object and hotel in the preferences.
 */
#include "economy/progress/StoredMoney.h"

#include <fmt/core.h>

#include "engine/App.h"
#include "engine/prefs/Preferences.h"

namespace game {

namespace {

// "bar" and "Hotel_1" give "MoneyOn_bar_Hotel_1". Changing the format would orphan the amounts
// already stored.
std::string MoneyKey(std::string_view id, std::string_view hotelId) {
  return fmt::format("MoneyOn_{}_{}", id, hotelId);
}

}  // namespace

float GetStoredMoney(std::string_view id, std::string_view hotelId) {
  return engine::App::Get().preferences.GetFloat(MoneyKey(id, hotelId));
}

void SetStoredMoney(std::string_view id, std::string_view hotelId, float value) {
  engine::App::Get().preferences.SetFloat(MoneyKey(id, hotelId), value);
}

}  // namespace game
