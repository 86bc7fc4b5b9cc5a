#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "features/builder/Stations.h"
#include "hotel/hud/CurrencyButton.h"
#include "hotel/hud/RewardedButton.h"
#include "ui/Popup.h"
#include "ui/UIEventTimer.h"

namespace game::builder {

/// Offers the next level of a station, or a quicker end of the build that runs there.
struct StationOffer {
  std::string station;  // its id; empty: the first water station of the open hotel
};

/// A level of a station: built, next, or still to come.
class StationLevelCell : public engine::Component {
 public:
  enum class Look { Built, Next, Later };

  static void Describe(engine::Fields<StationLevelCell>& fields);
  void Show(const engine::SpriteRef& picture, int supply, Look look);

 private:
  engine::Ref<engine::Image> _picture;
  engine::Ref<LocalizedText> _amount;
  engine::Ref<engine::Node> _built, _next, _later;
};

/// Begins the next level of a station, shows the progress of the build, and shortens it for gems or an advert.
class StationPopup : public Popup<StationOffer> {
 public:
  static void Describe(engine::Fields<StationPopup>& fields);
  void OnCreated() override;
  void OnUpdate() override;
  void Show(const StationOffer& offer) override;

  engine::Node& ActionButtonRoot() const { return _build->GetNode(); }
  engine::Node& SkipButtonRoot() const { return _skip->GetNode(); }
  engine::Button& CloseButton() const { return *_closeButton; }

 private:
  void ShowLevels();
  void ShowPrice();
  void ShowLock();
  void UpdateParts();
  void UpdateSkips();
  void Begin();
  void Skip();
  void Shorten();

  engine::Ref<LocalizedText> _name, _cost, _lock;
  engine::Ref<engine::Node> _water, _electricity;
  std::vector<engine::Ref<StationLevelCell>> _levels;
  engine::Ref<engine::Node> _offerRoot, _buildingRoot, _lockRoot;
  engine::Ref<UIEventTimer> _duration, _timer;
  engine::Ref<SimpleButton> _build;
  engine::Ref<CurrencyIconSwitcher> _currency;
  engine::Ref<engine::Slider> _progress;
  engine::Ref<GemsButton> _skip;
  engine::Ref<RewardedButton> _advert;
  engine::Ref<engine::Button> _closeButton;

  std::optional<Station> _station;
  bool _isAdvertPlaying = false;
};

}  // namespace game::builder
