#include "engine/nav/Navigation.h"

#include <algorithm>
#include <deque>

#include "engine/App.h"
#include "engine/base/Log.h"
#include "engine/nav/NavMesh.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Scene.h"
#include "engine/task/WorkerPool.h"

namespace engine {

namespace {

constexpr int kFramesToBuild = 6;

void AddFloors(const Node& node, NavGround& ground) {
  if (!node.IsActive()) return;
  for (const auto& component : node.Components()) {
    const auto* floor = dynamic_cast<const WalkableFloor*>(component.get());
    if (!floor || !floor->IsActive()) continue;
    const vec3 right = node.Right(), scale = node.Scale();
    const vec3 size(floor->size.x * scale.x, 0, floor->size.y * scale.z);
    if (ground.floors.empty()) ground.height = node.Position().y;
    if (std::abs(ground.height - node.Position().y) > 0.05f) {
      LogErrorOnce("The walkable floor '" + node.Path() + "' lies at another height than the others");
    }
    ground.floors.push_back(Volume::Box(node.Position(), glm::normalize(vec2(right.x, right.z)), size));
  }
  for (const auto& child : node.Children()) AddFloors(*child, ground);
}

NavGround GroundNow() {
  App& app = App::Get();
  NavGround ground;
  for (const auto& root : app.scenes.Kept().Roots()) AddFloors(*root, ground);
  for (const auto& scene : app.scenes.All()) {
    for (const auto& root : scene->Roots()) AddFloors(*root, ground);
  }
  app.physics.ForEachSolid([&](const Volume& solid) { ground.obstacles.push_back(solid); });
  return ground;
}

Task<> WaitFor(Completion<bool> isReady) { co_await isReady; }

}  // namespace

struct Navigation::Data {
  struct Job {
    std::int64_t dueStep;
    std::future<std::unique_ptr<NavMesh>> mesh;
    Completion<bool> isReady;
  };

  std::int64_t step = 0;
  std::deque<Job> jobs;
  std::unique_ptr<NavMesh> mesh;
  std::vector<NavAgent*> agents;
  WorkerPool worker{1};
};

Navigation::Navigation() : _data(std::make_unique<Data>()) {}
Navigation::~Navigation() = default;

Task<> Navigation::Rebuild() {
  auto& job = _data->jobs.emplace_back();
  job.dueStep = _data->step + kFramesToBuild;
  job.mesh = _data->worker.Run([ground = GroundNow()] { return std::make_unique<NavMesh>(ground); });
  return WaitFor(job.isReady);
}

void Navigation::TakeFinishedMeshes() {
  while (!_data->jobs.empty() && _data->jobs.front().dueStep <= _data->step) {
    Data::Job job = std::move(_data->jobs.front());
    _data->jobs.pop_front();
    try {
      _data->mesh = job.mesh.get();
    } catch (const std::exception& error) {
      LogError("People keep to the old ways: {}", error.what());
    }
    for (NavAgent* agent : _data->agents) {
      if (agent->IsUnderWay() || agent->_path == PathState::Partial || agent->_path == PathState::Invalid)
        FindWay(*agent);
    }
    job.isReady.Set(true);
  }
}

void Navigation::Step(float delta) {
  ++_data->step;
  TakeFinishedMeshes();
  const bool isFirstMeshOnItsWay = !_data->mesh && !_data->jobs.empty();
  for (NavAgent* agent : _data->agents) {
    if (agent->_path == PathState::Pending && !isFirstMeshOnItsWay) FindWay(*agent);
    if (delta > 0) agent->Walk(delta);
  }
}

void Navigation::FindWay(NavAgent& agent) const {
  const vec3 from = agent.GetNode().Position(), to = agent._destination;
  NavMesh::Way way = _data->mesh ? _data->mesh->FindWay(from, to) : NavMesh::Way{};
  const PathState state = way.corners.empty() ? PathState::Invalid
                          : way.reachesEnd    ? PathState::Complete
                                              : PathState::Partial;
  if (state != PathState::Complete) {
    LogErrorOnce(fmt::format("'{}' finds no way from ({:.1f}, {:.1f}) to ({:.1f}, {:.1f})", agent.GetNode().Path(),
                             from.x, from.z, to.x, to.z));
  }
  agent.TakeWay(std::move(way.corners), state);
}

std::optional<vec3> Navigation::FindNear(vec3 point, float distance) const {
  return _data->mesh ? _data->mesh->FindNear(point, distance) : std::nullopt;
}

std::vector<vec3> Navigation::FindPath(vec3 from, vec3 to) const {
  NavMesh::Way way = _data->mesh ? _data->mesh->FindWay(from, to) : NavMesh::Way{};
  return way.reachesEnd ? std::move(way.corners) : std::vector<vec3>{};
}

void WalkableFloor::Describe(Fields<WalkableFloor>& fields) { fields.Add<&WalkableFloor::size>("size"); }

void NavAgent::Describe(Fields<NavAgent>& fields) {
  fields.Add<&NavAgent::speed>("speed")
      .Add<&NavAgent::acceleration>("acceleration")
      .Add<&NavAgent::turningSpeed>("turningSpeed")
      .Add<&NavAgent::stoppingDistance>("stoppingDistance")
      .Add<&NavAgent::turnsNode>("turnsNode");
}

void NavAgent::OnEnabled() {
  App::Get().navigation._data->agents.push_back(this);
  if (IsUnderWay()) _path = PathState::Pending;  // it may have been carried elsewhere
}

void NavAgent::OnDisabled() {
  std::erase(App::Get().navigation._data->agents, this);
  _velocity = vec3(0);
}

void NavAgent::SetDestination(vec3 point) {
  _destination = point;
  _path = PathState::Pending;
}

void NavAgent::Warp(vec3 point) {
  GetNode().SetPosition(point);
  Stop();
}

void NavAgent::Stop() {
  TakeWay({}, PathState::None);
  _velocity = vec3(0);
  _pace = 0;
}

void NavAgent::TakeWay(std::vector<vec3> corners, PathState state) {
  _corners = std::move(corners);
  _nextCorner = 0;
  _path = state;
  _remaining = 0;
  vec3 place = GetNode().Position();
  for (const vec3 corner : _corners) {
    _remaining += glm::distance(place, corner);
    place = corner;
  }
}

void NavAgent::Walk(float delta) {
  if (!IsUnderWay()) {
    _velocity = vec3(0);
    _pace = 0;
    return;
  }
  const float brakingPace = std::sqrt(2 * acceleration * _remaining);
  _pace = std::min({speed, _pace + acceleration * delta, brakingPace});
  const vec3 from = GetNode().Position();
  vec3 place = from;
  float way = _pace * delta;
  while (IsUnderWay()) {
    const float distance = glm::distance(place, _corners[_nextCorner]);
    if (distance > way) {
      place = MoveTowards(place, _corners[_nextCorner], way);
      _remaining -= way;
      break;
    }
    place = _corners[_nextCorner++];
    way -= distance;
    _remaining -= distance;
  }
  if (!IsUnderWay()) _remaining = 0;
  GetNode().SetPosition(place);
  _velocity = (place - from) / delta;
  if (turnsNode) GetNode().TurnTowards({_velocity.x, 0, _velocity.z}, turningSpeed * delta);
}

void RegisterNavigationTypes() {
  RegisterComponent<WalkableFloor>("WalkableFloor");
  RegisterComponent<NavAgent>("NavAgent");
}

}  // namespace engine
