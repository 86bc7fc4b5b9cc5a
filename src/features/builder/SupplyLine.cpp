/*
 * Lays a pipe or cable between two points out of cloned prefabs and sends a swelling along it.
 * When Show gets a new visible look, it destroys the old nodes and calls Make, which records the
 * nodes that swell together with their authored sizes. OnUpdate scales from those records, so both
 * lists must keep the same length and order.
 */
#include "features/builder/SupplyLine.h"

#include <cmath>
#include <numbers>

#include "engine/App.h"
#include "engine/model/ModelView.h"

namespace game::builder {

using engine::vec3;

void SupplyLine::Describe(engine::Fields<SupplyLine>& fields) {
  using T = SupplyLine;
  fields.Add<&T::from>("from").Add<&T::to>("to").Add<&T::sag>("sag").Add<&T::piece>("piece").Add<&T::lamp>("lamp");
  fields.Add<&T::end>("end").Add<&T::pieceLength>("pieceLength").Add<&T::lampDistance>("lampDistance");
  fields.Add<&T::dryColor>("dryColor");
}

// The drop is a parabola: zero at both ends, the full sag at share 0.5 and three quarters of it at
// 0.25.
vec3 SupplyLine::PlaceAt(float share) const {
  return glm::mix(from, to, share) - vec3(0, 4 * sag * share * (1 - share), 0);
}

engine::Node& SupplyLine::Put(const engine::PrefabRef& prefab, vec3 place) {
  auto& assets = engine::App::Get().assets;
  engine::Node& node = assets.Clone(*assets.ReadPrefab(prefab.Key()), GetNode());
  node.SetLocalPosition(place);
  return node;
}

void SupplyLine::Make() {
  for (const vec3 place : {from, to}) Put(end, {place.x, 0, place.z});
  const float length = glm::distance(from, to);
  // Rounds to whole pieces: a distance of 10.4 with pieces of length 1 gives 10, and the scale
  // below stretches them to close the gaps.
  const int pieces = std::max(1, static_cast<int>(std::lround(length / pieceLength)));
  for (int i = 0; i < pieces; ++i) {
    const vec3 start = PlaceAt(static_cast<float>(i) / static_cast<float>(pieces));
    const vec3 way = PlaceAt(static_cast<float>(i + 1) / static_cast<float>(pieces)) - start;
    engine::Node& node = Put(piece, start);
    node.SetForward(GetNode().Rotation() * way);
    node.SetLocalScale({1, 1, glm::length(way) / pieceLength});
    if (lampDistance == 0) _swelling.emplace_back(node);
  }
  const int lamps = lampDistance > 0 ? std::max(2, static_cast<int>(std::lround(length / lampDistance))) : 0;
  for (int i = 0; i < lamps; ++i) {
    _swelling.emplace_back(Put(lamp, PlaceAt((static_cast<float>(i) + 0.5f) / static_cast<float>(lamps))));
  }
  for (const auto& node : _swelling) _sizes.push_back(node->LocalScale());
}

void SupplyLine::Show(Look look) {
  // A new line is Hidden already, so Show(Hidden) returns here without switching the node off.
  if (std::exchange(_look, look) == look) return;
  GetNode().SetActive(look != Look::Hidden);
  if (look == Look::Hidden) return;
  // The pieces are made anew to get their authored colours back.
  engine::DestroyChildren(GetNode());
  _swelling.clear();
  _sizes.clear();
  Make();
  if (look == Look::Flowing) return;
  for (const auto& node : _swelling) {
    auto& view = node->Need<engine::ModelView>();
    auto colors = view.colors;
    for (auto& [name, color] : colors) color = name == "bead" ? color : dryColor;
    view.SetColors(std::move(colors));
  }
}

void SupplyLine::OnUpdate() {
  constexpr float kStep = 0.4f;    // seconds from one piece to the next
  constexpr float kWave = 3;       // pieces from one swelling to the next
  constexpr float kSwelling = 0.22f;
  if (_look != Look::Flowing) return;
  // Wrapping the time to the cycle of 1.2 seconds keeps the number small enough for float.
  const auto now = static_cast<float>(std::fmod(engine::App::Get().time.now, kStep * kWave)) / kStep;
  for (int i = 0; i < std::ssize(_swelling); ++i) {
    const float phase = (now - static_cast<float>(i)) / kWave * 2 * std::numbers::pi_v<float>;
    // Negative cosines count as zero, so a node rests for half the cycle. At its peak it has 1.22
    // times its size, and nodes three apart peak together.
    const float size = 1 + kSwelling * std::pow(std::max(0.0f, std::cos(phase)), 2.0f);
    const vec3 axes = lampDistance > 0 ? vec3(size) : vec3(size, size, 1);
    _swelling[i]->SetLocalScale(_sizes[i] * axes);
  }
}

}  // namespace game::builder
