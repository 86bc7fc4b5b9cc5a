#include "hotel/player/CharacterPreview.h"

#include <algorithm>
#include <vector>

#include "engine/App.h"
#include "engine/camera/Camera.h"
#include "engine/model/ModelView.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Rectangle.h"

namespace game {

namespace {

constexpr float kDistance = 100;   // metres between the stages, which are built far away from every hotel
constexpr float kTurnSeconds = 8;  // seconds for a whole turn
constexpr float kRestSeconds = 3;  // seconds for which the figure stands still at first, and after each touch
constexpr float kDegreesAPixel = 0.6f;
constexpr float kFirstAngle = 24;
constexpr float kQuickTurn = 540;  // degrees a second when a button turns the figure

std::vector<int> takenPlaces;

/// The first free place: an earlier preview may have gone, and left a gap.
int TakePlace() {
  int place = 1;
  while (std::ranges::count(takenPlaces, place)) ++place;
  takenPlaces.push_back(place);
  return place;
}

}  // namespace

void CharacterPreview::Describe(engine::Fields<CharacterPreview>& fields) {
  fields.Inherit<TouchTarget>().Add<&CharacterPreview::stage>("stage");
}

void CharacterPreview::OnEnabled() {
  engine::App& app = engine::App::Get();
  _place = TakePlace();
  _rig = app.assets.Clone(*app.assets.ReadPrefab(stage.Key()), app.scenes.Kept().CreateNode("CharacterPreview"));
  _rig->SetPosition({-kDistance * static_cast<float>(_place), 0, 0});
  Fit();
  _angle = kFirstAngle;
  _rest = kRestSeconds;
  if (!_model.empty()) Show(_model);
}

void CharacterPreview::OnDisabled() {
  std::erase(takenPlaces, _place);
  if (_rig) Destroy(*_rig->Parent());
  GetNode().Need<engine::Image>().sprite = nullptr;
}

/// Renders the figure with as many pixels as the widget covers in the window.
void CharacterPreview::Fit() {
  const auto* canvas = GetNode().GetAbove<engine::Canvas>();
  // Not less than the canvas's own factor: the popup around the widget may still be growing.
  const float pixels = canvas ? std::max(canvas->Factor(), canvas->FactorOf(GetNode())) : 1;
  const engine::vec2 size = GetNode().Need<engine::Rectangle>().Size() * pixels;
  const auto texture = std::make_shared<engine::Texture>();
  texture->isRenderTarget = true;
  texture->picture.width = std::max(1, static_cast<int>(size.x));
  texture->picture.height = std::max(1, static_cast<int>(size.y));
  _rig->GetBelow<engine::Camera>()->target = texture;
  const auto sprite = std::make_shared<engine::Sprite>();
  sprite->texture = texture;
  sprite->area = {0, 1, 1, 0};  // cameras draw the lowest row first
  sprite->size = engine::vec2(texture->picture.width, texture->picture.height);
  GetNode().Need<engine::Image>().sprite = sprite;
}

engine::Node* CharacterPreview::Figure() const { return _rig ? _rig->Find("Table/Figure") : nullptr; }

void CharacterPreview::Show(const std::string& model) {
  _model = model;
  if (engine::Node* figure = Figure()) figure->GetBelow<engine::ModelView>()->SetModel(model);
}

void CharacterPreview::TurnBy(float degrees) { _toTurn += degrees; }

void CharacterPreview::OnDragged(engine::vec2 pixel, bool) {
  _angle -= (pixel.x - _lastX) * kDegreesAPixel;
  _lastX = pixel.x;
}

void CharacterPreview::OnUpdate() {
  const float delta = engine::App::Get().time.unscaledDelta;
  const float step = std::clamp(_toTurn, -kQuickTurn * delta, kQuickTurn * delta);
  _toTurn -= step;
  _angle += step;
  _rest = IsHeld() || _toTurn != 0 ? kRestSeconds : _rest - delta;
  if (_rest <= 0) _angle += 360 / kTurnSeconds * delta;
  if (_rig) _rig->Find("Table")->SetLocalRotation(engine::FromEuler({0, _angle, 0}));
}

}  // namespace game
