/*
 * Hands over the preferences and, only if that succeeds, stops modification of the cloud
 * preferences.
 */
#include "core/NextStart.h"

#include "core/CloudPlayerPrefs.h"
#include "engine/App.h"

namespace game {

bool LeaveForNextStart(engine::Preferences::ValueMap values) {
  if (!engine::App::Get().preferences.LeaveForNextStart(std::move(values))) return false;
  CloudPlayerPrefs::ModificationEnabled = false;
  return true;
}

}  // namespace game
