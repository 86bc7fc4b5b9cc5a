#include "hotel/hud/TileTray.h"

#include <algorithm>

#include "core/Collections.h"
#include "core/ServiceLocator.h"
#include "engine/App.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Group.h"
#include "engine/ui/Layout.h"
#include "ui/Input2DListener.h"
#include "ui/UIController.h"

namespace game {

using engine::vec2;

namespace {

constexpr float kStep = 204;  // from one tile of the column to the next
constexpr float kFlightSeconds = 6;
constexpr float kWide = 1.6f * engine::Canvas::kReference.x;
constexpr int kFramesToFit = 5;  // after the window is resized, until all other widgets have their places
constexpr int kCalm = 1;         // a tile may come out by itself while the HUD shows at most this many timers

}  // namespace

void TileTray::Describe(engine::Fields<TileTray>& fields) {
  using T = TileTray;
  fields.Add<&T::_button>("button").Add<&T::_pictures>("pictures").Add<&T::_alert>("alert").Add<&T::_card>("card");
  fields.Add<&T::_timers>("timers").Add<&T::_below>("below");
  fields.Add<&T::_bar>("bar").Add<&T::_barUnderCard>("barUnderCard");
}

void TileTray::OnCreated() {
  _button->onClick.Add({*this, [this] { _isOpen = !_isOpen; }});
  if (auto* interface = ServiceLocator<UIController>::Get()) {
    interface->InputManager().onTouchDown.Add({*this, [this](const Touch2DEvent&) { _isOpen = false; }});
  }
}

/// Time runs for the tiles only while the HUD is in use, so a tile that appears behind a popup still gets all of its
/// time afterwards.
void TileTray::OnUpdate() {
  FollowWindow();
  const auto* hud = GetNode().GetAbove<engine::Group>();
  if (!hud || hud->isInteractable) {
    for (TrayTile* tile : FindTiles()) tile->Pass(engine::App::Get().time.unscaledDelta);
  }
  Arrange();
}

void TileTray::CallOut(engine::Node& tile) {
  tile.Need<TrayTile>().Call(kFlightSeconds);
  if (auto* tray = tile.GetAbove<TileTray>()) tray->Arrange();
}

// --- Who gets a place ---

TileTray::Tiles TileTray::FindTiles() const {
  Tiles tiles;
  for (const auto& child : GetNode().Children()) {
    if (auto* tile = child->Get<TrayTile>(); tile && child->IsActiveSelf()) tiles.push_back(tile);
  }
  return tiles;
}

/// The tiles that stand outside the tray: below it, or in its place when it is empty.
TileTray::Tiles TileTray::ChooseOutside(const Tiles& tiles) const {
  const int places = PlacesInColumn();
  if (std::ssize(tiles) <= places) return tiles;
  Tiles outside(tiles.begin(), tiles.begin() + (IsWide() ? places - 1 : 0));
  TrayTile* caller = FindCaller(tiles);
  if (!caller || Contains(outside, caller)) return outside;
  if (!outside.empty()) outside.pop_back();
  outside.push_back(caller);
  return outside;
}

TrayTile* TileTray::FindCaller(const Tiles& tiles) const {
  const auto first = [&tiles](auto calls) {
    const auto found = std::ranges::find_if(tiles, calls);
    return found == tiles.end() ? nullptr : *found;
  };
  if (TrayTile* taught = first(&TrayTile::IsTaught)) return taught;
  const bool isCalm = !_timers->IsActive() || std::ssize(_timers->Children()) <= kCalm;
  return isCalm && !_isOpen ? first(&TrayTile::WantsOut) : nullptr;
}

// --- Where all stand ---

void TileTray::Arrange() {
  const Tiles tiles = FindTiles(), outside = ChooseOutside(tiles);
  Tiles inside;
  std::ranges::copy_if(tiles, std::back_inserter(inside), [&](TrayTile* tile) { return !Contains(outside, tile); });
  const bool isAtOnce = _framesAtOnce > 0, hasTray = !inside.empty();
  _isOpen &= hasTray && std::ranges::none_of(outside, &TrayTile::IsTaught);
  float y = hasTray ? -kStep : 0;
  for (TrayTile* tile : outside) {
    tile->StandInColumn({0, y}, isAtOnce);
    y -= kStep;
  }
  _card->Show(inside, _isOpen, Top(), isAtOnce);
  _button->GetNode().SetActive(hasTray);
  if (hasTray) ShowPictures(inside);
  const bool hasRoom = !hasTray || IsWide();
  _bar->SetRoom(hasRoom || _isOpen, isAtOnce);
  _barUnderCard->SetRoom(hasRoom && !_isOpen, isAtOnce);
}

/// The picture is as high as its place. A wide one would be too small to recognise, so its ends are cut off.
void TileTray::AddPicture() {
  engine::Node& place = _pictures->CreateChild("Picture");
  place.Add<engine::Rectangle>();
  place.Add<engine::Mask>();
  engine::Node& picture = place.CreateChild("Image");
  auto& rectangle = picture.Add<engine::Rectangle>();
  rectangle.anchorMin = {-1, 0};
  rectangle.anchorMax = {2, 1};
  rectangle.size = vec2(0);
  picture.Add<engine::Image>();
}

void TileTray::ShowPictures(const Tiles& inside) {
  const auto& pictures = _pictures->Children();
  while (pictures.size() < inside.size()) AddPicture();
  for (std::size_t i = 0; i < pictures.size(); ++i) {
    pictures[i]->SetActive(i < inside.size());
    if (i < inside.size()) pictures[i]->GetBelow<engine::Image>()->sprite = inside[i]->Icon().sprite;
  }
  constexpr vec2 kTwo{60, 84}, kFour{56, 56}, kNine{38, 38};
  _pictures->Need<engine::LayoutGroup>().cellSize = inside.size() > 4 ? kNine : inside.size() > 2 ? kFour : kTwo;
  _alert->SetActive(std::ranges::any_of(inside, &TrayTile::HasDot));
}

/// When the window is resized, the tiles jump to their new places for a few frames, instead of gliding there.
void TileTray::FollowWindow() {
  const auto* canvas = GetNode().GetAbove<engine::Canvas>();
  const vec2 window = canvas ? canvas->GetNode().Need<engine::Rectangle>().Size() : engine::Canvas::kReference;
  _framesAtOnce = std::exchange(_window, window) == window ? std::max(_framesAtOnce - 1, 0) : kFramesToFit;
}

bool TileTray::IsWide() const { return _window.x > kWide; }

/// In a wide window, as many as fit above the widget below the column.
int TileTray::PlacesInColumn() const {
  if (!IsWide()) return 1;
  const float end = GetNode().ToLocal(_below->GetNode().Position()).y + _below->Size().y / 2;
  return std::max(static_cast<int>(-end / kStep), 1);
}

/// How far up the open tray may reach: to just below the widget above the column.
float TileTray::Top() const {
  constexpr float kAbove = 48;
  const auto& column = GetNode().Parent()->Need<engine::Rectangle>();
  const float top = column.Corner().y + column.Size().y;
  return top - column.GetNode().Need<engine::LayoutGroup>().padding.top - GetNode().LocalPosition().y + kAbove;
}

}  // namespace game
