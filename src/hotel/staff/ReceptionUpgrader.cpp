/*
 * Hires one receptionist for each level, with a show or at once. Normally ShowUpgradeEvent carries
 * a callback to Appear, which plays the effect and calls BuyConcierge 0.3 seconds later. A forced
 * upgrade goes straight to BuyConcierge, which saves the hiring and fills the desk.
 */
#include "hotel/staff/ReceptionUpgrader.h"

#include "core/GameEventSystem.h"
#include "core/ServiceLocator.h"
#include "economy/progress/GameData.h"
#include "economy/progress/HotelData.h"
#include "engine/tween/Tween.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/guests/Reception.h"
#include "hotel/upgrades/UpgradeEvents.h"
#include "ui/Feedback.h"
#include "ui/VfxService.h"

namespace game {

bool ReceptionUpgrader::IsFullyUpgraded() const {
  // Missing data or costs count as fully upgraded. With three costs, levels 0 to 2 leave something
  // to buy and level 3 doesn't.
  return !data || !data->costs || currentLevel >= std::ssize(data->costs->costs);
}

void ReceptionUpgrader::UpgradeActions(bool, bool force) {
  // The level is used as the id itself, so the values of ConciergeId have to follow the order of
  // hiring.
  const auto id = static_cast<ConciergeId>(currentLevel);
  if (force) return BuyConcierge(id);
  The<GameEventSystem>().Emit(ShowUpgradeEvent{GetNode().Need<game::Reception>().GetConciergePosition(id), 0, 1.3f,
                                               [self = engine::Ref(this), id] {
                                                 // The upgrader may be gone by the time the callback
                                                 // runs.
                                                 if (self) self->Appear(id);
                                               }});
}

/// The new receptionist steps out of a puff of dust behind the desk, and starts to work.
void ReceptionUpgrader::Appear(ConciergeId id) {
  engine::Node& desk = GetNode().Need<game::Reception>().GetConciergePosition(id);
  ServiceLocator<VfxService>::GetOrMake().PlayLocalVfx(VfxType::WorkerUpgrade, desk, engine::vec3(0));
  PlaySound(SoundType::upgrade_worker);
  engine::CallAfter(*this, 0.3f, [id] { BuyConcierge(id); }).IgnoreTimeScale();
}

void BuyConcierge(ConciergeId id) {
  // Recorded first and in any case; without a hotel or a reception there is just no desk to fill
  // now.
  The<HotelData>().UnlockConcierge(id);
  const auto hotel = The<GameSession>().Hotel;
  if (hotel && hotel->reseption) hotel->reseption->AddConcierge(id);
  The<GameData>().Dirty();
}

}  // namespace game
