#pragma once

#include <map>
#include <string>

/// What the publisher's side of the game keeps for its player: it goes with every upload.
namespace game::cloud {

void AddKitValues(std::map<std::string, std::string, std::less<>>& values);
/// After a copy was loaded.
void ApplyKitValues();

}  // namespace game::cloud
