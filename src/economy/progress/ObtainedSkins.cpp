#include "economy/progress/ObtainedSkins.h"

#include <algorithm>

namespace game {

bool AddObtainedSkin(const SavedSkinData& skin) {
  auto skins = kObtainedSkins.Get();
  if (std::ranges::find(skins, skin.skinType, &SavedSkinData::skinType) != skins.end()) return false;
  skins.push_back(skin);
  kObtainedSkins.Set(skins);
  return true;
}

bool IsSkinObtained(PlayerSkinType type) {
  const auto skins = kObtainedSkins.Get();
  return std::ranges::find(skins, type, &SavedSkinData::skinType) != skins.end();
}

}  // namespace game
