#include "engine/EngineTypes.h"

#include "engine/anim/Animator.h"
#include "engine/audio/AudioSource.h"
#include "engine/camera/Camera.h"
#include "engine/model/ModelView.h"

namespace engine {

void RegisterEngineTypes() {
  RegisterAnimationTypes();
  RegisterAudioTypes();
  RegisterCameraTypes();
  RegisterComponent<ModelView>("ModelView");
}

}  // namespace engine
