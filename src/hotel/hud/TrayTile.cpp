#include "hotel/hud/TrayTile.h"

#include <algorithm>

#include "core/Collections.h"
#include "core/Saved.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"
#include "ui/Approach.h"
#include "ui/UIEventTimer.h"

namespace game {

namespace {

constexpr float kNewSeconds = 12, kDotSeconds = 8;
constexpr float kSettled = 3;  // seconds after a tile appears in which a new dot on it isn't news
constexpr auto kSoon = engine::TimeSpan::FromMinutes(5);

const Saved<std::vector<std::string>> kKnownTiles{"KnownTiles"};

}  // namespace

void TrayTile::Describe(engine::Fields<TrayTile>& fields) {
  fields.Add<&TrayTile::_icon>("icon").Add<&TrayTile::_time>("time").Add<&TrayTile::_dots>("dots");
}

// --- Who wants out ---

/// Without a saved list of known tiles nothing counts as new. Otherwise a player who comes from an older version would
/// be shown everything again.
void TrayTile::OnEnabled() {
  _isKnown = Contains(kKnownTiles.Get(), GetNode().Name());
  _isNew = !_isKnown && kKnownTiles.IsSet();
  _age = 0;
  _size = 0;
  GetNode().SetLocalScale(_size);
}

void TrayTile::Pass(float seconds) {
  _age += seconds;
  _calls = std::max(_calls - seconds, 0.0f);
  if (_size > 0) _seen += seconds;
  if (!_isKnown && (_isNew ? _seen > kNewSeconds : _age > kSettled)) Learn();
  const bool hasDot = HasDot();
  if (!std::exchange(_hadDot, hasDot) && hasDot && _age > kSettled) Call(kDotSeconds);
}

void TrayTile::Learn() {
  auto known = kKnownTiles.Get();
  AddOnce(known, GetNode().Name());
  kKnownTiles.Set(known);
  _isKnown = true;
  _isNew = false;
}

void TrayTile::Call(float seconds) { _calls = std::max(_calls, seconds); }
bool TrayTile::IsTaught() const { return GetNode().Get<engine::Canvas>(); }

bool TrayTile::HasDot() const {
  return std::ranges::any_of(_dots, [](const auto& dot) { return dot && dot->IsActiveSelf(); });
}

bool TrayTile::EndsSoon() const {
  const auto* timer = _time->Get<UIEventTimer>();
  const auto left = timer ? timer->TimeLeft() : std::nullopt;
  return left && *left < kSoon;
}

// --- Where it is ---

void TrayTile::StandInColumn(engine::vec2 place, bool isAtOnce) {
  AlignTime(0);  // a long text then grows away from the edge of the screen
  if (_size == 0) SetPlace(place);
  MoveTo(place, 1, isAtOnce);
}

void TrayTile::StandOnCard(engine::vec2 place, bool isAtOnce) {
  AlignTime(0.5f);
  MoveTo(place, 1, isAtOnce);
}

void TrayTile::LieInTray(bool isAtOnce) { MoveTo(engine::vec2(0), 0, isAtOnce); }

void TrayTile::MoveTo(engine::vec2 place, float size, bool isAtOnce) {
  if (_place != place) SetPlace(isAtOnce ? place : Approach(_place, place));
  const bool isAtRest = _size == size && (size > 0 || GetNode().LocalScale().x == 0);
  if (isAtRest) return;  // leaves the scale to the button, which changes it while pressed
  _size = isAtOnce ? size : Approach(_size, size);
  GetNode().SetLocalScale(_size);
}

void TrayTile::SetPlace(engine::vec2 place) {
  _place = place;
  GetNode().Need<engine::Rectangle>().SetPosition(place);
}

void TrayTile::AlignTime(float side) {
  auto& time = _time->Need<engine::Rectangle>();
  time.anchorMin.x = time.anchorMax.x = time.pivot.x = side;
}

}  // namespace game
