#include "engine/EngineTypes.h"

#include "engine/anim/Animator.h"
#include "engine/ui/InterfaceTypes.h"
#include "engine/audio/AudioSource.h"

namespace engine {

void RegisterEngineTypes() {
  RegisterAnimationTypes();
  RegisterInterfaceTypes();
  RegisterAudioTypes();
}

}  // namespace engine
