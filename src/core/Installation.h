#pragma once

#include <string>

#include "engine/data/Fields.h"

namespace game {

/// Where this installation finds its servers, read from content/config/Installation.json if there is one. Never write
/// these to the log.
struct InstallationSettings {
  std::string applicationKey = "qnvxeta";  // identifies the game to the publisher's services; unused on a desktop
  std::string cloudSaveHost = "localhost";
  std::string cloudSaveServerKey;  // secret, so none is built in; the cloud save can't connect without it
  std::string mailServerUrl = "https://localhost";
  std::string cdnEndpoint = "https://localhost";
  std::string facebookUrl = "https://example.com";
  std::string discordUrl = "https://example.com";
  std::string facebookEventUrl = "https://example.com";
  std::string discordEventUrl = "https://example.com";

  static void Describe(engine::Fields<InstallationSettings>& fields);
};

/// Read when first asked for.
const InstallationSettings& Installation();

}  // namespace game
