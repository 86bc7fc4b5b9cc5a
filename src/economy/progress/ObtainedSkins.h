#pragma once

#include <vector>

#include "core/Saved.h"
#include "economy/PlayerSkinType.h"

namespace game {

struct SavedSkinData {
  PlayerSkinType skinType = PlayerSkinType::None;
  bool viewed = false;  // since it was obtained
  static void Describe(engine::Fields<SavedSkinData>& fields) {
    fields.Add<&SavedSkinData::skinType>("SkinType").Add<&SavedSkinData::viewed>("Viewed");
  }
};

/// The skins that the player owns, in the order in which he got them. The one that he wears is in `SavedGameData`.
inline const Saved<std::vector<SavedSkinData>> kObtainedSkins{"PlayerObtainedSkins"};

/// False when the player has it already.
bool AddObtainedSkin(const SavedSkinData& skin);
bool IsSkinObtained(PlayerSkinType type);

}  // namespace game
