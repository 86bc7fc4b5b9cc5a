#pragma once

#include <string>
#include <vector>

#include "engine/data/Fields.h"

namespace game {

/// Settings of `ServerTimeService`: which time servers it asks, and how often.
struct NetworkTimeData {
  bool enabled = false;
  std::vector<std::string> defaultTimeServers;  // web addresses, asked in this order
  std::vector<std::string> legacyTimeServers;   // hosts of the daytime protocol, asked in any order
  int refreshTime = 60;                         // seconds between two updates; 0 or less: only one update
  int retryLimit = 8;                           // further attempts after the first failed, over both lists together
  float serverTimeout = 2;                      // seconds for one attempt, from 1 to 5

  /// The fields of the remote document.
  static void Describe(engine::Fields<NetworkTimeData>& fields);
  /// A document that can't be read is logged and changes nothing; `isEnabled` applies in any case.
  void OverrideByRemoteConfig(const std::string& settings, bool isEnabled);
};

}  // namespace game
