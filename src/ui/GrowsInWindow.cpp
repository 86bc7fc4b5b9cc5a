#include "ui/GrowsInWindow.h"

#include <algorithm>

#include "engine/App.h"
#include "engine/camera/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Interface.h"

namespace game {

namespace {

using engine::vec2;

constexpr float kEdge = 24;          // smallest gap between anything and the edge of the window
constexpr float kBalances = 218;     // height of the balances above the card
constexpr float kCross = 166;        // how far the close button hangs below the card
constexpr float kSide = 440;         // width for the balances beside the card
constexpr float kLeftInSight = 500;  // height of the world that stays visible above a card on the lower edge
constexpr float kNextBalance = 120;
constexpr vec2 kCrossBeside{130, 0};

}  // namespace

void GrowsInWindow::Describe(engine::Fields<GrowsInWindow>& fields) {
  using T = GrowsInWindow;
  fields.Add<&T::_card>("card").Add<&T::_above>("above").Add<&T::_leastHeight>("leastHeight");
  fields.Add<&T::_closeButton>("closeButton").Add<&T::_currencies>("currencies");
}

void GrowsInWindow::OnCreated() {
  _fullHeight = _card->size.y;
  Fit();
}

void GrowsInWindow::OnEnabled() {
  if (!_pieces.empty()) return;
  AddPiece(*_card, _card->anchorMin, vec2(0, -_above / 2));
  if (_closeButton) AddPiece(*_closeButton, vec2(1), kCrossBeside);
  vec2 corner((engine::Canvas::kReference.x - _card->size.x) / 2 - kSide + 1.5f * kEdge, -2 * kEdge);
  for (const auto& balance : _currencies) {
    AddPiece(*balance, vec2(0, 1), corner + balance->pivot * balance->size - vec2(0, balance->size.y));
    corner.y -= kNextBalance;
  }
  _isBeside = false;  // the pieces still have their usual positions
  Fit();
}

void GrowsInWindow::MakeRoomFor(const engine::Rectangle& crown) {
  SetBeside(false);
  _above = crown.UpperRightInset().y;
  if (!_pieces.empty()) _pieces[0].positionBeside = vec2(0, -_above / 2);  // the first piece is the card
  Fit();
}

void GrowsInWindow::AddPiece(engine::Rectangle& piece, vec2 anchorBeside, vec2 positionBeside) {
  _pieces.push_back({piece, piece.anchorMin, piece.Position(), anchorBeside, positionBeside});
}

void GrowsInWindow::SetBeside(bool isBeside) {
  if (std::exchange(_isBeside, isBeside) == isBeside) return;
  for (const Piece& piece : _pieces) {
    piece.rectangle->anchorMin = piece.rectangle->anchorMax = isBeside ? piece.anchorBeside : piece.anchor;
    piece.rectangle->SetPosition(isBeside ? piece.positionBeside : piece.position);
  }
}

float GrowsInWindow::NeededHeight(float cardHeight, bool isBeside) const {
  if (!IsInMiddle()) return cardHeight + _above + kLeftInSight;
  if (isBeside) return cardHeight + _above + 2 * kEdge;
  const float middle = _pieces.empty() ? _card->Position().y : _pieces[0].position.y;
  const float over = middle + _above + (_currencies.empty() ? kEdge : kBalances);
  const float under = -middle + (_closeButton && _closeButton->GetNode().IsActiveSelf() ? kCross : 0) + kEdge;
  return cardHeight + 2 * std::max(over, under);
}

void GrowsInWindow::Fit() {
  // Otherwise an enlarged card would jump for a frame whenever its content changes its height.
  if (_leastHeight <= 0 && GetNode().LocalScale().x > 1) engine::App::Get().interface.LayOutNow(GetNode());
  const engine::Canvas& canvas = *GetNode().GetAbove<engine::Canvas>();
  const vec2 window = canvas.GetNode().Need<engine::Rectangle>().Size();
  const float height = _leastHeight > 0 ? _leastHeight : _card->Size().y;
  const float around = std::min(window.x / engine::Canvas::kReference.x, window.y / NeededHeight(height, false));
  const float beside = std::min(window.x / (_card->Size().x + 2 * kSide), window.y / NeededHeight(height, true));
  const float wanted = engine::Canvas::ReadableFactor() / canvas.Factor();
  SetBeside(IsInMiddle() && around < wanted && beside > around);
  const float growth = std::clamp(wanted, 1.0f, std::max(_isBeside ? beside : around, 1.0f));
  if (_leastHeight > 0) {
    _card->size.y = std::clamp(window.y / growth - NeededHeight(0, _isBeside), _leastHeight, _fullHeight);
  }
  if (GetNode().LocalScale().x != growth) GetNode().SetLocalScale(growth);
  GetNode().Need<engine::Rectangle>().size = window * (1 / growth - 1);  // lets the scaled popup fill the window
}

void BubbleInWindow::Fit() {
  const float growth =
      std::max(engine::Canvas::ReadableFactor() / GetNode().GetAbove<engine::Canvas>()->Factor(), 1.0f);
  if (GetNode().LocalScale().x != growth) GetNode().SetLocalScale(growth);
}

void SignInWindow::OnLateUpdate() {
  constexpr float kLeast = 0.33f;      // pixels for one unit
  constexpr float kMostGrowth = 1.8f;  // larger signs would cover each other
  const engine::Camera* camera = engine::WorldCamera();
  if (!camera || !camera->isOrthographic) return;
  const engine::Renderer& renderer = engine::App::Get().renderer;
  const float height = static_cast<float>(renderer.Height()) / renderer.Density();
  const float pixels = _usual * height / (2 * camera->orthographicSize);
  const float scale = _usual * std::clamp(kLeast / pixels, 1.0f, kMostGrowth);
  if (GetNode().LocalScale().x != scale) GetNode().SetLocalScale(scale);
}

void MovesInLowWindow::Fit() {
  constexpr float kLow = 2300;
  // The parent's canvas, as a lesson may give the tile one of its own to lift it above the rest.
  const auto* canvas = GetNode().Parent()->GetAbove<engine::Canvas>();
  const bool isLow = canvas && canvas->GetNode().Need<engine::Rectangle>().Size().y < kLow;
  if (std::exchange(_isMoved, isLow) == isLow) return;
  auto& rectangle = GetNode().Need<engine::Rectangle>();
  rectangle.SetPosition(rectangle.Position() + (isLow ? _by : -_by));
}

}  // namespace game
