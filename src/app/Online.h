#pragma once

#include <filesystem>
#include <string>

namespace game {

/// To be called before the game starts. Connects it with a backend at this address ("http://localhost:7350"): changes
/// the remote values accordingly, and gives the device a player who can sign in. `account` empty: an account is created
/// for this device.
void GoOnline(const std::string& url, const std::string& account);
/// From now on hotels after the first are downloaded to this folder, from the address in the remote values.
void UseDownloads(const std::filesystem::path& folder);

}  // namespace game
