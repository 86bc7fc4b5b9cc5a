#include "engine/EngineTypes.h"

#include "engine/anim/Animator.h"
#include "engine/audio/AudioSource.h"
#include "engine/model/ModelView.h"

namespace engine {

void RegisterEngineTypes() {
  RegisterAnimationTypes();
  RegisterAudioTypes();
  RegisterComponent<ModelView>("ModelView");
}

}  // namespace engine
