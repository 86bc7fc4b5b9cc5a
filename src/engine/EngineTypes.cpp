#include "engine/EngineTypes.h"

#include "engine/anim/Animator.h"
#include "engine/audio/AudioSource.h"

namespace engine {

void RegisterEngineTypes() {
  RegisterAnimationTypes();
  RegisterAudioTypes();
}

}  // namespace engine
