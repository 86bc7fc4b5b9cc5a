/*
 * Keeps a navigation mesh up to date with the enabled floors and solid colliders, and walks agents
 * along it. Rebuild only queues a job; the next Step compares the ground with what was compared
 * before and hands the changed tiles to worker threads. A later Step puts them into the mesh and
 * renews the ways they may affect. Floors and agents enter themselves in the shared Data as raw
 * pointers and leave it when disabled. Within a Step the jobs come first, so that agents search
 * and walk on the newest mesh.
 */
#include "engine/nav/Navigation.h"

#include <algorithm>
#include <chrono>
#include <deque>
#include <future>

#include "engine/App.h"
#include "engine/base/Log.h"
#include "engine/nav/NavMesh.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Scene.h"
#include "engine/task/WorkerPool.h"

namespace engine {

namespace {

constexpr int kFramesToBuild = 6;

// Takes the completion by value, so that the waiting coroutine holds no reference into a job that
// leaves the queue.
Task<> WaitFor(Completion<bool> isReady) { co_await isReady; }

// Polls without blocking. A job without tiles counts as finished, so a rebuild that changes
// nothing still completes.
bool IsFinished(const std::vector<std::future<NavTile>>& tiles) {
  return std::ranges::all_of(tiles, [](const std::future<NavTile>& tile) {
    return tile.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
  });
}

}  // namespace

struct Navigation::Data {
  /// Tiles that are being built.
  struct Job {
    std::int64_t dueStep;
    std::vector<std::future<NavTile>> tiles;
    Completion<bool> isReady;
  };

  std::int64_t step = 0;
  // In order of due step and taken only from the front, so that an older tile never replaces a
  // newer one.
  std::deque<Job> jobs;
  bool hasNewJob = false;  // the last of `jobs` has not started yet
  NavMesh mesh;
  std::vector<const WalkableFloor*> floors;
  std::vector<NavAgent*> agents;
  WorkerPool workers{4};  // declared last, so that they end before anything else here is destroyed

  NavGround GroundNow() const;
};

Navigation::Navigation() : _data(std::make_unique<Data>()) {}
Navigation::~Navigation() = default;

NavGround Navigation::Data::GroundNow() const {
  NavGround ground;
  for (const WalkableFloor* floor : floors) {
    const Node& node = floor->GetNode();
    if (node.IsDestroyed()) continue;
    const vec3 right = node.Right(), scale = node.Scale();
    const vec3 size(floor->size.x * scale.x, 0, floor->size.y * scale.z);
    // The first floor whose node still exists sets the height for all; a floor more than 0.05 off
    // is reported but still added.
    if (ground.floors.empty()) ground.height = node.Position().y;
    if (std::abs(ground.height - node.Position().y) > 0.05f) {
      LogErrorOnce("The walkable floor '" + node.Path() + "' lies at another height than the others");
    }
    ground.floors.push_back(Volume::Box(node.Position(), glm::normalize(vec2(right.x, right.z)), size));
  }
  App::Get().physics.ForEachSolid([&](const Volume& solid) { ground.obstacles.push_back(solid); });
  return ground;
}

Task<> Navigation::Rebuild() {
  // The first call since the last phase queues a job, later ones share it. Requested at step 10,
  // it is due at step 16.
  if (!std::exchange(_data->hasNewJob, true)) _data->jobs.push_back({_data->step + kFramesToBuild});
  return WaitFor(_data->jobs.back().isReady);
}

/// Starts one job for all rebuilds that were requested since the last frame.
void Navigation::StartNewJob() {
  if (!std::exchange(_data->hasNewJob, false)) return;
  for (auto& [place, ground] : _data->mesh.Compare(_data->GroundNow())) {
    // The task owns its place and ground, so the worker reads nothing that the main thread may
    // change.
    _data->jobs.back().tiles.push_back(
        _data->workers.Run([place, ground = std::move(ground)] { return NavMesh::Build(place, ground); }));
  }
}

void Navigation::TakeFinishedTiles() {
  while (!_data->jobs.empty() && _data->jobs.front().dueStep <= _data->step) {
    // In real time an unfinished job holds back itself and those behind it until a later step.
    // Otherwise `get` below blocks, so that the mesh changes at the same step in every run.
    if (App::Get().clock.IsRealTime() && !IsFinished(_data->jobs.front().tiles)) return;
    Data::Job job = std::move(_data->jobs.front());
    _data->jobs.pop_front();
    std::vector<Bounds> changed;
    for (auto& waited : job.tiles) {
      // `get` rethrows what Build threw. Catching it for each tile lets the others of the job
      // still go in.
      try {
        NavTile tile = waited.get();
        changed.push_back(NavMesh::AreaOf(tile.place));
        _data->mesh.Put(std::move(tile));
      } catch (const std::exception& error) {
        LogError("Part of the navigation mesh can't be rebuilt; the old one stays: {}", error.what());
      }
    }
    for (NavAgent* agent : _data->agents) {
      // Any change may open a better way for these, wherever it lies; other agents search again
      // only if the rest of their way meets a changed tile.
      const bool wantsMore = agent->_path == PathState::Partial || agent->_path == PathState::Invalid;
      if (wantsMore || std::ranges::any_of(changed, [&](const Bounds& area) { return agent->WalksInto(area); })) {
        FindWay(*agent);
      }
    }
    // Set last, when the mesh and the agents' ways are already renewed.
    job.isReady.Set(true);
  }
}

void Navigation::Step(float delta) {
  ++_data->step;
  StartNewJob();
  TakeFinishedTiles();
  // Until the first mesh arrives, pending agents stay pending instead of being told that there is
  // no way.
  const bool isFirstMeshOnItsWay = _data->mesh.IsEmpty() && !_data->jobs.empty();
  for (NavAgent* agent : _data->agents) {
    if (agent->_path == PathState::Pending && !isFirstMeshOnItsWay) FindWay(*agent);
    // Walk divides by delta, so a step without time may find ways but moves nobody.
    if (delta > 0) agent->Walk(delta);
  }
}

void Navigation::FindWay(NavAgent& agent) const {
  const vec3 from = agent.GetNode().Position(), to = agent._destination;
  NavMesh::Way way = _data->mesh.FindWay(from, to);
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
  return _data->mesh.FindNear(point, distance);
}

// Unlike an agent, which also walks a partial way, the caller gets nothing unless the end can be
// reached.
std::vector<vec3> Navigation::FindPath(vec3 from, vec3 to) const {
  NavMesh::Way way = _data->mesh.FindWay(from, to);
  return way.reachesEnd ? std::move(way.corners) : std::vector<vec3>{};
}

void WalkableFloor::Describe(Fields<WalkableFloor>& fields) { fields.Add<&WalkableFloor::size>("size"); }

// Only registers the floor; the mesh takes it in with the next Rebuild.
void WalkableFloor::OnEnabled() { App::Get().navigation._data->floors.push_back(this); }
void WalkableFloor::OnDisabled() { std::erase(App::Get().navigation._data->floors, this); }

void NavAgent::Describe(Fields<NavAgent>& fields) {
  fields.Add<&NavAgent::speed>("speed")
      .Add<&NavAgent::acceleration>("acceleration")
      .Add<&NavAgent::turningSpeed>("turningSpeed")
      .Add<&NavAgent::stoppingDistance>("stoppingDistance")
      .Add<&NavAgent::turnsNode>("turnsNode");
}

void NavAgent::OnEnabled() {
  App::Get().navigation._data->agents.push_back(this);
  if (IsUnderWay()) _path = PathState::Pending;  // its node may have been moved while it was disabled
}

// The corners stay, which is how OnEnabled knows that there was a way to resume.
void NavAgent::OnDisabled() {
  std::erase(App::Get().navigation._data->agents, this);
  _velocity = vec3(0);
}

// The old corners stay too, so the agent walks on along them until its new way is found.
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

// Sums the length from the node through all corners: 3 m to the first and 4 m to the next give 7.
// The pace is kept, so a renewed way doesn't make the agent start from rest.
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

bool NavAgent::WalksInto(const Bounds& area) const {
  vec3 from = GetNode().Position();
  for (std::size_t i = _nextCorner; i < _corners.size(); ++i) {
    const vec3 to = _corners[i];
    // Compares the box around each stretch, so a diagonal one may report an area that it only
    // passes; that costs one needless search.
    if (area.Overlaps({glm::min(from, to), glm::max(from, to)})) return true;
    from = to;
  }
  return false;
}

void NavAgent::Walk(float delta) {
  if (!IsUnderWay()) {
    _velocity = vec3(0);
    _pace = 0;
    return;
  }
  // The highest pace from which the agent can still stop at the end: with acceleration 20 and 0.4
  // m left it is 4, with 0.1 m left 2.
  const float brakingPace = std::sqrt(2 * acceleration * _remaining);
  _pace = std::min({speed, _pace + acceleration * delta, brakingPace});
  const vec3 from = GetNode().Position();
  vec3 place = from;
  float way = _pace * delta;
  // One step may pass several corners: with 0.4 m to go and a corner 0.1 m away, 0.3 m are left
  // for the next stretch.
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
  // Drops what rounding has left over.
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
