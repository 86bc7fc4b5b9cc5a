#include "engine/EngineTypes.h"

#include "engine/anim/Animator.h"
#include "engine/audio/AudioSource.h"
#include "engine/nav/Navigation.h"
#include "engine/physics/Physics.h"

namespace engine {

void RegisterEngineTypes() {
  RegisterAnimationTypes();
  RegisterAudioTypes();
  RegisterNavigationTypes();
  RegisterPhysicsTypes();
}

}  // namespace engine
