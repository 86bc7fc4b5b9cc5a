#pragma once

#include <string>
#include <vector>

#include "engine/base/Math.h"

namespace game {
class UiItemBase;
}

namespace visit {

struct WindowShape {
  const char* name;
  int width, height;
};
/// From a narrow phone to a low window on a desktop.
inline constexpr WindowShape kWindowShapes[] = {
    {"9x21", 540, 1260}, {"phone", 585, 1266}, {"3x4", 900, 1200}, {"16x9", 1280, 720}, {"960x540", 960, 540}};

/// What a player would mind in the window as it is now: letters too small to read, texts and buttons that are cut off,
/// texts at the very edge of the window, and buttons that something else covers.
std::vector<std::string> FindFaults(const game::UiItemBase& item);
/// Letters too small to read on the signs and tags of the world around the player.
std::vector<std::string> FindFaultsOfSigns();

}  // namespace visit
