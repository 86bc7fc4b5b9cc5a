#pragma once

// Compiled once for all floors below `hotel`: headers that many of them need and that seldom change. The build includes
// it in all their files; each file still includes what it uses.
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
