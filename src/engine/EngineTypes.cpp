#include "engine/EngineTypes.h"

#include "engine/anim/Animator.h"
#include "engine/ui/InterfaceTypes.h"

namespace engine {

void RegisterEngineTypes() {
  RegisterAnimationTypes();
  RegisterInterfaceTypes();
}

}  // namespace engine
