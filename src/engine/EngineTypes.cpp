#include "engine/EngineTypes.h"

#include "engine/anim/Animator.h"
#include "engine/ui/InterfaceTypes.h"
#include "engine/audio/AudioSource.h"
#include "engine/model/ModelView.h"
#include "engine/nav/Navigation.h"
#include "engine/physics/Physics.h"

namespace engine {

void RegisterEngineTypes() {
  RegisterAnimationTypes();
  RegisterInterfaceTypes();
  RegisterAudioTypes();
  RegisterComponent<ModelView>("ModelView");
  RegisterNavigationTypes();
  RegisterPhysicsTypes();
}

}  // namespace engine
