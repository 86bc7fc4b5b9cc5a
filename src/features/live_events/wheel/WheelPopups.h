#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "features/live_events/wheel/PrizePlate.h"
#include "ui/LocalizedText.h"
#include "ui/Popup.h"

namespace game {
class GemsButton;
class RewardedButton;
}  // namespace game
namespace game::live_events {

/// Shows all that can be won on the wheel, with the chances.
struct PossiblePrizes {};

class PossiblePrizesPopup : public Popup<PossiblePrizes> {
 public:
  static void Describe(engine::Fields<PossiblePrizesPopup>& fields);
  void OnCreated() override;
  void Show(const PossiblePrizes& question) override;

 private:
  engine::PrefabRef _plate;
  engine::Ref<engine::Node> _plates;
  engine::Ref<engine::Button> _ok;
};

/// Offers the missing tickets for gems, or enough for one spin for watching an advert. True when the player took some.
struct MissingTickets {
  int count = 0;
};

class MissingTicketsPopup : public Popup<MissingTickets> {
 public:
  static void Describe(engine::Fields<MissingTicketsPopup>& fields);
  void OnCreated() override;
  void Show(const MissingTickets& missing) override;
  void Deinitialize() override;

 private:
  /// Runs in the same step as the payment, so that a save holds both or neither.
  void Give(int tickets, const char* source);

  engine::Ref<engine::Text> _missing;
  engine::Ref<LocalizedText> _allText, _freeText;
  engine::Ref<GemsButton> _buy;
  engine::Ref<RewardedButton> _watch;
};

}  // namespace game::live_events
