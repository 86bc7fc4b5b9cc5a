#pragma once

#include <map>
#include <string>

/// The values that the publisher's kit keeps for the player, such as the device id: part of every upload.
namespace game::cloud {

void AddKitValues(std::map<std::string, std::string, std::less<>>& values);
/// Call after a game from the cloud was loaded: hands its values to the kit.
void ApplyKitValues();

}  // namespace game::cloud
