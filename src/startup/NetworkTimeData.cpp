/*
 * Names the fields of the time server settings for reading, and lets the remote config replace
 * them.
 */
#include "startup/NetworkTimeData.h"

#include "engine/base/Log.h"
#include "engine/data/Records.h"
#include "startup/TessomGameConfig.h"

namespace startup {

void NetworkTimeData::Describe(engine::Fields<NetworkTimeData>& fields) {
  fields.Add<&NetworkTimeData::defaultTimeServers>("DefaultServers")
      .Add<&NetworkTimeData::legacyTimeServers>("LegacyServers")
      .Add<&NetworkTimeData::refreshTime>("RefreshTime")
      .Add<&NetworkTimeData::retryLimit>("RetryLimit")
      .Add<&NetworkTimeData::serverTimeout>("ServerTimeout");
}

void NetworkTimeData::OverrideByRemoteConfig(const TessomGameConfig& config) {
  // Parsing goes into a copy, so a read that fails halfway leaves the current settings whole.
  NetworkTimeData remote = *this;
  std::string problem;
  if (engine::FromJson(config.NetworkTimeSettings, remote, &problem)) {
    *this = std::move(remote);
  } else {
    engine::LogError("The time servers can't be read: {}", problem);
  }
  // Set even when the JSON was unreadable; a value other than 1 switches it off.
  enabled = config.NetworkTimeEnabled == 1;
}

}  // namespace startup
