#include "engine/physics/Physics.h"

namespace engine {
struct Physics::Data {};
Physics::Physics() = default;
Physics::~Physics() = default;
void Physics::Step() {}
void Physics::ReleaseDying(const std::vector<Component*>&) {}
}  // namespace engine
