/*
 * Hides the pieces of a purchase and lets each pop up with a small hop and a puff of stars.
 * LetAppear hands out the delays, and HopUp runs one tween for each piece.
 */
#include "hotel/upgrades/Appearing.h"

#include "core/ServiceLocator.h"
#include "economy/balance/RoomUpgradeData.h"
#include "engine/model/ModelView.h"
#include "engine/tween/Tween.h"
#include "ui/VfxService.h"

namespace game {

namespace {

constexpr float kBetweenPieces = 0.12f;  // seconds
constexpr float kHop = 0.5f;             // metres

void SetVisible(const engine::Node& piece, bool isVisible) {
  for (auto* look : piece.GetAllBelow<engine::ModelView>(true)) look->SetEnabled(isVisible);
}

/// The piece keeps its place on the floor meanwhile: guests may be on their way to it.
void HopUp(engine::Node& piece, float delay) {
  const auto& looks = The<RoomUpgradeData>();
  const engine::vec3 place = piece.LocalPosition(), size = piece.LocalScale();
  const auto show = [piece = engine::Ref(piece), place, size, &growth = looks.roomItemScaleCurve](float share) {
    // A parabola: 0 at both ends, and at share 0.5 it is 4 * 0.5 * 0.5 = 1, the full hop.
    piece->SetLocalPosition(place + engine::kUp * kHop * 4.0f * share * (1 - share));
    piece->SetLocalScale(size * engine::vec3(1, growth.At(share), 1));
  };
  SetVisible(piece, false);
  engine::TweenFloat(0, 1, looks.roomItemScaleDuration, show)
      .Link(piece)
      .Delay(delay)
      .With(engine::Ease::Linear)
      .OnStart([piece = engine::Ref(piece)] {
        SetVisible(*piece, true);
        ServiceLocator<VfxService>::GetOrMake().PlayVfx(VfxType::StarsPoof, piece->Position());
      });
}

}  // namespace

void LetAppear(engine::Node& bought) {
  float delay = 0;
  for (const auto& piece : bought.Children()) {
    // HopUp reads place and size as the final ones, so an earlier hop has to be finished first.
    engine::CompleteTweensOf(*piece);
    // Skipped pieces use up no delay: the third active one starts at 0.24 seconds.
    if (!piece->IsActiveSelf()) continue;
    HopUp(*piece, delay);
    delay += kBetweenPieces;
  }
}

}  // namespace game
