#include "engine/prefs/Preferences.h"

namespace engine {
Preferences::Preferences(std::filesystem::path file) : _file(std::move(file)) {}
}  // namespace engine
