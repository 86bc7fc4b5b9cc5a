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

/// The wheel stands still while a light runs round it. What is won flies into the suitcase in its middle.
class WheelPage : public TabContent {
 public:
  /// True while spins are shown: the popup must stay open meanwhile.
  engine::Event<bool> OnTurning;

  static void Describe(engine::Fields<WheelPage>& fields);
  void OnCreated() override;
  void OnDisabled() override;
  void UpdateState() override;
  void OnChosen() override;
  /// Also marks a price as too high when the player lacks tickets for it.
  void ShowPrices();

  engine::Node& SpinButton() const { return _spin->GetNode(); }
  bool IsTurning() const { return _isTurning; }

 private:
  void Spin(int times, engine::Node& button);
  engine::Task<> Play(std::vector<live_events::Spin> spins);
  /// The light ends on `to`, the slot that won.
  engine::Task<> RunLight(std::size_t from, std::size_t to, bool isFirst);
  /// The sound of the running light.
  void StartLoop();
  void StopLoop();
  engine::Task<> Pack(engine::Node& from, Rewards prize);
  void ShowSlots();
  void ShowSuitcase(const std::string& title);
  /// Shows the four prizes that the player is working towards. Once all four are reached, the next ones appear; with
  /// `isFull`, the old ones stay for now.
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
