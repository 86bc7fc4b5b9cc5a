/*
 * Registers the engine's component types, mostly through a function that each module brings;
 * `ModelView` is registered directly. Content can name these types only once this has run.
 */
#include "engine/EngineTypes.h"

#include "engine/anim/Animator.h"
#include "engine/audio/AudioSource.h"
#include "engine/camera/Camera.h"
#include "engine/effects/Effect.h"
#include "engine/model/ModelView.h"
#include "engine/nav/Navigation.h"
#include "engine/physics/Physics.h"
#include "engine/ui/InterfaceTypes.h"

namespace engine {

void RegisterEngineTypes() {
  RegisterAnimationTypes();
  RegisterAudioTypes();
  RegisterCameraTypes();
  RegisterEffectTypes();
  RegisterInterfaceTypes();
  RegisterComponent<ModelView>("ModelView");
  RegisterNavigationTypes();
  RegisterPhysicsTypes();
}

}  // namespace engine
