/*
 * Creates effects by name below a parent node and places them once they are loaded. The overloads
 * funnel into the one with a parent and a world position, which does the work.
 */
#include "ui/VfxService.h"

#include "engine/App.h"
#include "engine/assets/Assets.h"

namespace game {

void VfxService::PlayVfx(VfxType type, engine::vec3 position, LoadAction loadAction) {
  // Without a hotel root nothing is created, and `loadAction` isn't called either.
  if (HotelRoot) PlayVfx(type, *HotelRoot, position, std::move(loadAction));
}

void VfxService::PlayVfx(VfxType type, engine::Node& parent, engine::vec3 position, LoadAction loadAction) {
  if (type == VfxType::None) return;
  // Runs after this function has returned, hence the captures by value.
  const auto place = [position, loadAction = std::move(loadAction)](engine::Node* effect) {
    if (!effect) return;
    effect->SetPosition(position);
    effect->SetLocalRotation({1, 0, 0, 0});
    loadAction(effect);
  };
  // The name of the type is the name of the prefab: StarsPoof loads "Vfx/StarsPoof".
  engine::App::Get().assets.Instantiate("Vfx/" + std::string(engine::ToName(type)), parent, {parent, place});
}

void VfxService::PlayVfx(VfxType type, engine::Node& parent, LoadAction loadAction) {
  PlayLocalVfx(type, parent, engine::vec3(0), std::move(loadAction));
}

void VfxService::PlayLocalVfx(VfxType type, engine::Node& parent, engine::vec3 localPosition, LoadAction loadAction) {
  // Converted now, not after loading: if the parent moves meanwhile, the effect appears where the
  // parent was.
  PlayVfx(type, parent, parent.ToWorld(localPosition), std::move(loadAction));
}

}  // namespace game
