#pragma once

#include <string>
#include <vector>

#include "engine/data/Fields.h"

namespace game {

/// Where the network clock asks for the time.
struct NetworkTimeData {
  bool enabled = false;
  std::vector<std::string> defaultTimeServers;  // web addresses, asked in this order
  std::vector<std::string> legacyTimeServers;   // hosts of the daytime protocol, asked in any order
  int refreshTime = 60;                         // seconds; 0 or less: asked once
  int retryLimit = 8;                           // the highest number of an attempt, counted from 0 over both lists
  float serverTimeout = 2;                      // seconds for one attempt

  /// The fields of the remote document.
  static void Describe(engine::Fields<NetworkTimeData>& fields);
  /// A document that can't be read leaves a line in the log and what was there.
  void OverrideByRemoteConfig(const std::string& settings, bool isEnabled);
};

}  // namespace game
