#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Slider.h"
#include "features/live_events/wheel/PrizePlate.h"
#include "features/live_events/wheel/Wheel.h"
#include "hotel/hud/RewardCell.h"
#include "ui/Tabs.h"

namespace game {
class SoundWrapper;
}
namespace game::live_events {

/// The wheel stands still, a light runs round it, and what is won flies into the suitcase in its middle.
class WheelPage : public TabContent {
 public:
  /// Spins are being shown: whoever holds the page keeps it open.
  engine::Event<bool> OnTurning;

  static void Describe(engine::Fields<WheelPage>& fields);
  void OnCreated() override;
  void OnDisabled() override;
  void UpdateState() override;
  void OnChosen() override;
  /// A spin that costs more tickets than there are looks like any price that is too high.
  void ShowPrices();

  engine::Node& SpinButton() const { return _spin->GetNode(); }
  bool IsTurning() const { return _isTurning; }

 private:
  void Spin(int times, engine::Node& button);
  engine::Task<> Play(std::vector<live_events::Spin> spins);
  /// Ends on the slot that won.
  engine::Task<> RunLight(std::size_t from, std::size_t to, bool isFirst);
  /// What is heard while it runs.
  void StartLoop();
  void StopLoop();
  engine::Task<> Pack(engine::Node& from, Rewards prize);
  void ShowSuitcase(const std::string& title);
  /// Four of its prizes at a time. With `isFull` those stay that were just reached.
  void ShowBar(int spins, bool isFull = false);
  engine::Task<> SlideInNextPoints(int spins);
  void SetTurning(bool isTurning);

  engine::Ref<engine::Node> _ring, _cells, _suitcase;
  engine::PrefabRef _slot, _bulb, _cell, _flyer, _stars;
  engine::Ref<engine::Text> _title, _progress, _price, _tenfoldPrice;
  engine::Ref<engine::Slider> _bar;
  engine::Ref<engine::Node> _points;
  engine::Ref<engine::Button> _spin, _tenfold, _info;

  std::vector<engine::Ref<PrizePlate>> _slots;
  engine::Ref<SoundWrapper> _loop;
  Rewards _shown;  // what has arrived in the suitcase
  bool _isTurning = false;
};

}  // namespace game::live_events
