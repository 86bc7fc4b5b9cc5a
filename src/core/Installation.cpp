/*
 * Maps the installation settings to their names in the file and reads them once, on first use, for
 * the whole run.
 */
#include "core/Installation.h"

#include "engine/App.h"
#include "engine/assets/Assets.h"

namespace game {

void InstallationSettings::Describe(engine::Fields<InstallationSettings>& fields) {
  using Settings = InstallationSettings;
  fields.Add<&Settings::applicationKey>("applicationKey")
      .Add<&Settings::cloudSaveHost>("cloudSaveHost")
      .Add<&Settings::cloudSaveServerKey>("cloudSaveServerKey")
      .Add<&Settings::mailServerUrl>("mailServerUrl")
      .Add<&Settings::cdnEndpoint>("cdnEndpoint")
      .Add<&Settings::facebookUrl>("facebookUrl")
      .Add<&Settings::discordUrl>("discordUrl")
      .Add<&Settings::facebookEventUrl>("facebookEventUrl")
      .Add<&Settings::discordEventUrl>("discordEventUrl");
}

const InstallationSettings& Installation() {
  // Needs the engine's `App` to be ready at the first call. Later changes to the file have no
  // effect until the next start.
  static const InstallationSettings settings = [] {
    InstallationSettings read;
    engine::Assets& assets = engine::App::Get().assets;
    // Without the file, the built-in defaults from the header stay.
    if (assets.FindFile("config", "Installation")) assets.Read("Installation", read);
    return read;
  }();
  return settings;
}

}  // namespace game
