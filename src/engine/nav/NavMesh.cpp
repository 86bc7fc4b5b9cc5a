#include "engine/nav/NavMesh.h"

#include <DetourNavMesh.h>
#include <DetourNavMeshBuilder.h>
#include <DetourNavMeshQuery.h>
#include <Recast.h>

#include <array>
#include <stdexcept>

namespace engine {

namespace {

constexpr float kCell = 0.1f;       // metres
constexpr float kHeadroom = 1.8f;   // what hangs higher is in nobody's way
constexpr float kSearch = 2;        // how far off the mesh a way may begin or end: in a bed, behind a desk
constexpr int kMostPolygons = 512;  // of one way

template <class T, void (*free)(T*)>
struct Free {
  void operator()(T* made) const { free(made); }
};
template <class T, void (*free)(T*)>
using Made = std::unique_ptr<T, Free<T, free>>;

void Check(bool isDone, const char* step) {
  if (!isDone) throw std::runtime_error(std::string("the navigation mesh can't be built: ") + step);
}

using Outline = std::vector<vec3>;

/// The outline of a volume on the floor, a little wider by `extra`.
Outline OutlineOf(const Volume& volume, float height, float extra) {
  Outline outline;
  const auto add = [&](vec2 way) { outline.emplace_back(volume.center.x + way.x, height, volume.center.y + way.y); };
  if (volume.radius > 0) {
    constexpr int kCorners = 12;
    for (int i = 0; i < kCorners; ++i) {
      const float angle = static_cast<float>(i) * 6.2831853f / kCorners;
      add(vec2(std::cos(angle), std::sin(angle)) * (volume.radius + extra));
    }
    return outline;
  }
  const vec2 along = volume.axis * (volume.half.x + extra);
  const vec2 across = vec2(-volume.axis.y, volume.axis.x) * (volume.half.y + extra);
  for (const vec2 way : {-along - across, along - across, along + across, across - along}) add(way);
  return outline;
}

Made<rcCompactHeightfield, rcFreeCompactHeightfield> MarkWalkable(rcContext& context, const NavGround& ground) {
  Bounds area = ground.floors.front().bounds;
  for (const Volume& floor : ground.floors) {
    area.Include(floor.bounds.min);
    area.Include(floor.bounds.max);
  }
  area.min.y = ground.height - 1;
  area.max.y = ground.height + kHeadroom + 1;
  const auto cells = [](float length) { return static_cast<int>(std::ceil(length / kCell)); };

  const Made<rcHeightfield, rcFreeHeightField> field(rcAllocHeightfield());
  Check(rcCreateHeightfield(&context, *field, cells(area.Size().x), cells(area.Size().z), &area.min.x, &area.max.x,
                            kCell, kCell),
        "its field");
  for (const Volume& floor : ground.floors) {
    const Outline corners = OutlineOf(floor, ground.height, 0);
    for (int i = 2; i < 4; ++i) {
      rcRasterizeTriangle(&context, &corners[0].x, &corners[i - 1].x, &corners[i].x, RC_WALKABLE_AREA, *field, 1);
    }
  }
  Made<rcCompactHeightfield, rcFreeCompactHeightfield> compact(rcAllocCompactHeightfield());
  Check(rcBuildCompactHeightfield(&context, cells(kHeadroom), 2, *field, *compact), "its floor");
  for (const Volume& obstacle : ground.obstacles) {
    if (obstacle.bounds.min.y > ground.height + kHeadroom || obstacle.bounds.max.y < ground.height) continue;
    // Half a cell more, so that a thin pane can't slip between two cells.
    const Outline outline = OutlineOf(obstacle, ground.height, kCell / 2);
    rcMarkConvexPolyArea(&context, &outline[0].x, static_cast<int>(outline.size()), area.min.y, area.max.y,
                         RC_NULL_AREA, *compact);
  }
  Check(rcErodeWalkableArea(&context, static_cast<int>(NavMesh::kPersonRadius / kCell), *compact), "its margins");
  return compact;
}

Made<rcPolyMesh, rcFreePolyMesh> CutToPolygons(rcContext& context, rcCompactHeightfield& field) {
  Check(rcBuildDistanceField(&context, field) && rcBuildRegions(&context, field, 0, 8, 20), "its regions");
  const Made<rcContourSet, rcFreeContourSet> contours(rcAllocContourSet());
  Check(rcBuildContours(&context, field, 1.0f, 0, *contours), "its outlines");
  Made<rcPolyMesh, rcFreePolyMesh> polygons(rcAllocPolyMesh());
  Check(rcBuildPolyMesh(&context, *contours, DT_VERTS_PER_POLYGON, *polygons), "its polygons");
  std::fill_n(polygons->flags, polygons->npolys, 1);
  return polygons;
}

}  // namespace

NavMesh::NavMesh(const NavGround& ground)
    : _mesh(dtAllocNavMesh(), dtFreeNavMesh),
      _query(dtAllocNavMeshQuery(), dtFreeNavMeshQuery),
      _height(ground.height) {
  Check(!ground.floors.empty(), "there is no walkable floor");
  rcContext context(false);
  const auto field = MarkWalkable(context, ground);
  const auto polygons = CutToPolygons(context, *field);
  Check(polygons->npolys > 0, "nobody fits on the floor");

  dtNavMeshCreateParams params{};
  params.verts = polygons->verts;
  params.vertCount = polygons->nverts;
  params.polys = polygons->polys;
  params.polyAreas = polygons->areas;
  params.polyFlags = polygons->flags;
  params.polyCount = polygons->npolys;
  params.nvp = polygons->nvp;
  std::copy_n(polygons->bmin, 3, params.bmin);
  std::copy_n(polygons->bmax, 3, params.bmax);
  params.walkableHeight = kHeadroom;
  params.walkableRadius = kPersonRadius;
  params.walkableClimb = 2 * kCell;
  params.cs = polygons->cs;
  params.ch = polygons->ch;
  params.buildBvTree = true;
  unsigned char* data = nullptr;
  int size = 0;
  Check(dtCreateNavMeshData(&params, &data, &size), "it has too many corners");
  if (dtStatusFailed(_mesh->init(data, size, DT_TILE_FREE_DATA))) {
    dtFree(data);
    Check(false, "out of memory");
  }
  Check(dtStatusSucceed(_query->init(_mesh.get(), 4096)), "out of memory");
}

NavMesh::~NavMesh() = default;

NavMesh::Place NavMesh::Nearest(vec3 point, float distance) const {
  const dtQueryFilter filter;
  const vec3 reach(distance, 2, distance);
  point.y = _height;
  Place place;
  _query->findNearestPoly(&point.x, &reach.x, &filter, &place.polygon, &place.point.x);
  place.point.y = _height;
  if (place.polygon && glm::distance(place.point, point) > distance) place.polygon = 0;
  return place;
}

std::optional<vec3> NavMesh::FindNear(vec3 point, float distance) const {
  const Place place = Nearest(point, distance);
  return place.polygon ? std::optional(place.point) : std::nullopt;
}

NavMesh::Way NavMesh::FindWay(vec3 from, vec3 to) const {
  const Place start = Nearest(from, kSearch), end = Nearest(to, kSearch);
  Way way;
  if (!start.polygon || !end.polygon) return way;

  const dtQueryFilter filter;
  std::array<dtPolyRef, kMostPolygons> polygons;
  int count = 0;
  _query->findPath(start.polygon, end.polygon, &start.point.x, &end.point.x, &filter, polygons.data(), &count,
                   kMostPolygons);
  if (count == 0) return way;
  way.reachesEnd = polygons[count - 1] == end.polygon;

  way.corners.resize(kMostPolygons);
  int corners = 0;
  _query->findStraightPath(&start.point.x, &end.point.x, polygons.data(), count, &way.corners[0].x, nullptr, nullptr,
                           &corners, kMostPolygons);
  way.corners.resize(corners);
  for (vec3& corner : way.corners) corner.y = _height;
  // The mesh keeps a person's width away from walls; a place to stand may lie in that margin.
  const auto standsBeside = [](vec3 place, vec3 onMesh) {
    return glm::distance(place, onMesh) <= kPersonRadius + kCell;
  };
  from.y = to.y = _height;
  if (standsBeside(from, start.point)) way.corners.front() = from;
  if (way.reachesEnd && standsBeside(to, end.point)) way.corners.back() = to;
  return way;
}

}  // namespace engine
