/*
 * Names the fields of the remote document and applies such a document over the present settings.
 */
#include "core/NetworkTimeData.h"

#include "engine/base/Log.h"
#include "engine/data/Records.h"

namespace game {

void NetworkTimeData::Describe(engine::Fields<NetworkTimeData>& fields) {
  fields.Add<&NetworkTimeData::defaultTimeServers>("DefaultServers")
      .Add<&NetworkTimeData::legacyTimeServers>("LegacyServers")
      .Add<&NetworkTimeData::refreshTime>("RefreshTime")
      .Add<&NetworkTimeData::retryLimit>("RetryLimit")
      .Add<&NetworkTimeData::serverTimeout>("ServerTimeout");
}

void NetworkTimeData::OverrideByRemoteConfig(const std::string& settings, bool isEnabled) {
  // Read into a copy, so a document that fails halfway leaves the present settings whole.
  NetworkTimeData remote = *this;
  std::string problem;
  if (engine::FromJson(settings, remote, &problem)) {
    *this = std::move(remote);
  } else {
    engine::LogError("The time servers can't be read: {}", problem);
  }
  // Set last, since the assignment above also copies the old flag.
  enabled = isEnabled;
}

}  // namespace game
