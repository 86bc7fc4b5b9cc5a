#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "features/live_events/wheel/WheelData.h"

namespace game::live_events {

/// Whether a prize is a single thing: it is then shown as a large picture without a number.
inline bool IsAlone(float count) { return count == 1; }

/// A prize of the wheel in the colours of its rarity.
class PrizePlate : public engine::Component {
 public:
  static void Describe(engine::Fields<PrizePlate>& fields);
  void OnCreated() override;

  void Show(const Rewards& prize, Rarity rarity);
  void ShowChance(float chance, Rarity rarity);
  /// Lights the plate up for so many seconds, then lets the light fade.
  void Glow(float seconds);
  void SetWon(bool isWon);

 private:
  engine::Ref<engine::Image> _icon, _glow, _chanceBack;
  engine::Ref<engine::Text> _amount, _chance;
  float _largeIcon = 132;              // size of an icon that has no amount below it
  engine::vec2 _iconSize, _iconPlace;  // of an icon with an amount below it
  float _edge = 0;
};

}  // namespace game::live_events
