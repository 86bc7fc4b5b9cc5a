/*
 * Presents the kit's adverts from its creation to its destruction. Each one opens the panel and
 * stops the game's time until the real time is up or the player clicks the close button.
 */
#include "hotel/hud/AdvertPanel.h"

#include "engine/App.h"
#include "engine/scene/Node.h"
#include "kit/Kit.h"
#include "ui/UICircleTimer.h"

namespace game {

void AdvertPanel::Describe(engine::Fields<AdvertPanel>& fields) {
  fields.Add<&AdvertPanel::_timer>("timer").Add<&AdvertPanel::_closeButton>("closeButton");
}

void AdvertPanel::OnCreated() {
  _closeButton->onClick.Add({*this, [this] { _wasClosed = true; }});
  if (kit::Kit::Exists()) kit::Kit::Get().adverts.presenter = [this](kit::Advert advert) { return Show(advert); };
}

void AdvertPanel::OnDestroyed() {
  if (kit::Kit::Exists()) kit::Kit::Get().adverts.presenter = {};
}

namespace {

/// Stops the game's time while an advert hides the hotel, and restores its speed afterwards.
class TimeStops {
 public:
  TimeStops() : _scale(std::exchange(engine::App::Get().time.scale, 0.0f)) {}
  ~TimeStops() { engine::App::Get().time.scale = _scale; }
  TimeStops(const TimeStops&) = delete;
  TimeStops& operator=(const TimeStops&) = delete;

 private:
  float _scale;
};

}  // namespace

engine::Task<bool> AdvertPanel::Show(kit::Advert advert) {
  GetNode().SetActive(true);
  // Lives across the wait below, so the old speed returns when the coroutine ends.
  const TimeStops stop;
  _wasClosed = false;
  _timer->Initialize(advert.seconds, advert.seconds);
  // Game time stands still here, so the end is measured in real time: 5 seconds from 100 end at
  // 105.
  const double end = engine::App::Get().time.realNow + advert.seconds;
  co_await engine::Until([this, end] { return _wasClosed || engine::App::Get().time.realNow >= end; });
  GetNode().SetActive(false);
  // A click on the close button forfeits the advert; running out of time counts as watched.
  co_return !_wasClosed;
}

}  // namespace game
