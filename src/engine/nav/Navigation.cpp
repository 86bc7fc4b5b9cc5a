#include "engine/nav/Navigation.h"

namespace engine {
struct Navigation::Data {};
Navigation::Navigation() = default;
Navigation::~Navigation() = default;
void Navigation::Step(float) {}
}  // namespace engine
