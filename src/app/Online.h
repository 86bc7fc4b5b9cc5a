#pragma once

#include <filesystem>
#include <string>

namespace game {

/// Lets the running kit play with a backend at this address ("http://localhost:7350"): its remote values get all
/// switches and addresses, and the player of this device is signed in. No account: the device has one of its own.
void GoOnline(const std::string& url, const std::string& account);
/// Hotels after the first come from the address of the remote values, to this folder.
void UseDownloads(const std::filesystem::path& folder);

}  // namespace game
