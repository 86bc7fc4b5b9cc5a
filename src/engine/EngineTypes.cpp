#include "engine/EngineTypes.h"

#include "engine/anim/Animator.h"

namespace engine {

void RegisterEngineTypes() { RegisterAnimationTypes(); }

}  // namespace engine
