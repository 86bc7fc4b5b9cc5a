#pragma once

// Read once for all files up to `ui`: what many of them need and what seldom changes. Nobody includes this; each file
// still names what it uses.
#include <fmt/core.h>

#include <algorithm>
#include <chrono>
#include <deque>
#include <filesystem>
#include <fstream>
#include <functional>
#include <glm/glm.hpp>
#include <glm/gtc/quaternion.hpp>
#include <map>
#include <memory>
#include <optional>
#include <ranges>
#include <string>
#include <variant>
#include <vector>

#include "engine/data/Fields.h"
#include "engine/scene/Scene.h"
