/*
 * Keeps the player's skins as one saved list, which is read and stored as a whole and gets at most
 * one entry per skin type.
 */
#include "economy/progress/ObtainedSkins.h"

#include "core/Collections.h"

namespace game {

bool AddObtainedSkin(const SavedSkinData& skin) {
  auto skins = kObtainedSkins.Get();
  if (FindRow<&SavedSkinData::skinType>(skins, skin.skinType)) return false;
  skins.push_back(skin);
  kObtainedSkins.Set(skins);
  return true;
}

bool IsSkinObtained(PlayerSkinType type) {
  return FindRow<&SavedSkinData::skinType>(kObtainedSkins.Get(), type) != nullptr;
}

}  // namespace game
