#include "engine/tween/Tween.h"

namespace engine {
class TweenState {};
void Tweens::Step(float, float) {}
}  // namespace engine
