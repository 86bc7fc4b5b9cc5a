/*
 * Turns each level into one more concierge, using the current level as the id. A forced upgrade
 * buys at once; otherwise ShowUpgradeEvent carries a callback to Appear, which buys after a short
 * delay.
 */
#include "staff/ReceptionUpgrader.h"

#include "core/ServiceLocator.h"
#include "engine/tween/Tween.h"
#include "hotel/Reception.h"
#include "progression/UpgradeEvents.h"
#include "startup/GameSession.h"
#include "ui/SoundService.h"
#include "ui/VfxService.h"

namespace staff {

bool ReceptionUpgrader::IsFullyUpgraded() const {
  // Missing data or costs count as fully upgraded. With three costs, levels 0 to 2 can still rise
  // and level 3 is full.
  return !data || !data->costs || currentLevel >= std::ssize(data->costs->costs);
}

void ReceptionUpgrader::UpgradeActions(bool, bool force) {
  const auto id = static_cast<ConciergeId>(currentLevel);
  if (force) return session->BuyConcierge(id);
  session->Events->Emit(progression::ShowUpgradeEvent{GetNode().Need<hotel::Reception>().GetConciergePosition(id), 0,
                                                      1.3f, [self = engine::Ref(this), id] {
                                                        // The upgrader may be gone when the callback runs,
                                                        // hence the reference and the test.
                                                        if (self) self->Appear(id);
                                                      }});
}

/// Steps out of a puff of dust behind the desk, and starts to work.
void ReceptionUpgrader::Appear(ConciergeId id) {
  engine::Node& desk = GetNode().Need<hotel::Reception>().GetConciergePosition(id);
  core::ServiceLocator<ui::VfxService>::Get(true)->PlayLocalVfx(ui::VfxType::WorkerUpgrade, desk, engine::vec3(0));
  if (auto* sounds = core::ServiceLocator<ui::SoundService>::Get()) sounds->Play(ui::SoundType::upgrade_worker);
  // Ignores the time scale, so a slowed or paused game does not hold back the purchase.
  engine::CallAfter(*this, 0.3f, [this, id] { session->BuyConcierge(id); }).IgnoreTimeScale();
}

}  // namespace staff
