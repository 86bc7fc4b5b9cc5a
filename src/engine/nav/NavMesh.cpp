/*
 * Keeps a Recast and Detour navigation mesh of a floor at one height, in square tiles that can be
 * replaced one by one. `Compare` shares floors and obstacles out to tiles and returns those that
 * differ from the last call; `Build` turns such a part into tile data without touching the mesh,
 * and `Put` swaps it in. `Compare` remembers a change as soon as it reports it, so each one must
 * be built and put, or the mesh falls behind. `FindWay` snaps both ends to the mesh, lets Detour
 * search and then straightens the result.
 */
#include "engine/nav/NavMesh.h"

#include <DetourNavMesh.h>
#include <DetourNavMeshBuilder.h>
#include <DetourNavMeshQuery.h>
#include <Recast.h>

#include <algorithm>
#include <array>
#include <stdexcept>

namespace engine {

namespace {

constexpr float kCell = 0.1f;  // metres
constexpr int kTileCells = 64;
constexpr float kTileSize = kTileCells * kCell;
constexpr int kPersonCells = static_cast<int>(NavMesh::kPersonRadius / kCell);
constexpr int kBorder = kPersonCells + 3;  // cells beyond the edge of a tile that influence its mesh
constexpr int kHeadroomCells = 18;
constexpr float kHeadroom = kHeadroomCells * kCell;  // what hangs higher is in nobody's way
constexpr float kSearch = 2;                         // metres off the mesh where a way may begin or end, as in a bed
constexpr int kMostPolygons = 512;                   // that one path may cross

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

// The order matters: floors come first, then obstacles take walkable area away, and the margin for
// a person's width comes last, so that it surrounds obstacles as well as the floor's edges.
Made<rcCompactHeightfield, rcFreeCompactHeightfield> MarkWalkable(rcContext& context, const Bounds& area,
                                                                  const NavGround& ground) {
  constexpr int kSide = kTileCells + 2 * kBorder;
  const Made<rcHeightfield, rcFreeHeightField> field(rcAllocHeightfield());
  Check(rcCreateHeightfield(&context, *field, kSide, kSide, &area.min.x, &area.max.x, kCell, kCell), "its field");
  for (const Volume& floor : ground.floors) {
    const Outline corners = OutlineOf(floor, ground.height, 0);
    for (int i = 2; i < 4; ++i) {
      rcRasterizeTriangle(&context, &corners[0].x, &corners[i - 1].x, &corners[i].x, RC_WALKABLE_AREA, *field, 1);
    }
  }
  Made<rcCompactHeightfield, rcFreeCompactHeightfield> compact(rcAllocCompactHeightfield());
  Check(rcBuildCompactHeightfield(&context, kHeadroomCells, 2, *field, *compact), "its floor");
  for (const Volume& obstacle : ground.obstacles) {
    // Widened by half a cell, so that a thin pane can't slip between two cells. Slightly less than half, or else many
    // edges would lie exactly on the middle of cells, where the processor's rounding decides.
    const Outline outline = OutlineOf(obstacle, ground.height, kCell * 0.499f);
    rcMarkConvexPolyArea(&context, &outline[0].x, static_cast<int>(outline.size()), area.min.y, area.max.y,
                         RC_NULL_AREA, *compact);
  }
  Check(rcErodeWalkableArea(&context, kPersonCells, *compact), "its margins");
  return compact;
}

Made<rcPolyMesh, rcFreePolyMesh> CutToPolygons(rcContext& context, rcCompactHeightfield& field) {
  // The regions grow along the distance field, so it must be built first. Cells in the border get
  // no polygons, since they belong to the neighbouring tiles.
  Check(rcBuildDistanceField(&context, field) && rcBuildRegions(&context, field, kBorder, 8, 20), "its regions");
  const Made<rcContourSet, rcFreeContourSet> contours(rcAllocContourSet());
  Check(rcBuildContours(&context, field, 1.0f, 0, *contours), "its outlines");
  Made<rcPolyMesh, rcFreePolyMesh> polygons(rcAllocPolyMesh());
  Check(rcBuildPolyMesh(&context, *contours, DT_VERTS_PER_POLYGON, *polygons), "its polygons");
  // Detour's default filter passes only polygons that have some flag set; with 0 no way would be
  // found.
  std::fill_n(polygons->flags, polygons->npolys, 1);
  return polygons;
}

}  // namespace

NavMesh::NavMesh() : _mesh(dtAllocNavMesh(), dtFreeNavMesh), _query(dtAllocNavMeshQuery(), dtFreeNavMeshQuery) {
  dtNavMeshParams params{};
  params.tileWidth = params.tileHeight = kTileSize;
  // With Detour's 32-bit references, 1024 tiles and 4096 polygons take 10 and 12 bits, and the
  // remaining 10 are the least that `init` accepts. Raising one limit means lowering the other.
  params.maxTiles = 1024;  // 200 m by 200 m
  params.maxPolys = 4096;  // in each tile
  Check(dtStatusSucceed(_mesh->init(&params)) && dtStatusSucceed(_query->init(_mesh.get(), 4096)), "out of memory");
}

NavMesh::NavMesh(const NavGround& ground) : NavMesh() {
  for (const auto& [place, part] : Compare(ground)) Put(Build(place, part));
}

NavMesh::Changes NavMesh::Compare(const NavGround& ground) {
  std::map<NavPlace, NavGround> parts;
  const auto share = [&](const Volume& volume, std::vector<Volume> NavGround::*list, bool isNew) {
    // One cell wider than the border that `Build` adds around a tile, so that whatever can
    // influence the tile is in its part.
    constexpr float kMargin = (kBorder + 1) * kCell;
    // Rounds down below 0, too: -1 m lies in tile -1, where a plain cast would give 0.
    const auto tileAt = [](float place) { return static_cast<int>(std::floor(place / kTileSize)); };
    const Bounds& around = volume.bounds;
    for (int z = tileAt(around.min.z - kMargin); z <= tileAt(around.max.z + kMargin); ++z) {
      for (int x = tileAt(around.min.x - kMargin); x <= tileAt(around.max.x + kMargin); ++x) {
        // Only floors create tiles; an obstacle joins those that exist. Hence the floors have to
        // be shared out first.
        const auto part = isNew ? parts.try_emplace({x, z}).first : parts.find({x, z});
        if (part != parts.end()) (part->second.*list).push_back(volume);
      }
    }
  };
  for (const Volume& floor : ground.floors) share(floor, &NavGround::floors, true);
  for (const Volume& obstacle : ground.obstacles) {
    // With the floor at 0, a lamp that hangs from 1.9 m upwards is ignored, and a table top at 0.7
    // m counts.
    const bool isInTheWay =
        obstacle.bounds.min.y <= ground.height + kHeadroom && obstacle.bounds.max.y >= ground.height;
    if (isInTheWay) share(obstacle, &NavGround::obstacles, false);
  }

  Changes changes;
  for (auto& [place, part] : parts) {
    part.height = ground.height;
    const auto known = _compared.find(place);
    if (known == _compared.end() || known->second != part) changes.emplace_back(place, part);
  }
  for (const auto& [place, part] : _compared) {
    // An empty part makes `Build` return no data, with which `Put` only removes the old tile.
    if (!parts.contains(place)) changes.emplace_back(place, NavGround{});
  }
  _compared = std::move(parts);
  _height = ground.height;
  return changes;
}

NavTile NavMesh::Build(NavPlace place, const NavGround& ground) {
  NavTile tile{place, {nullptr, dtFree}};
  if (ground.floors.empty()) return tile;
  rcContext context(false);
  constexpr float kMargin = kBorder * kCell;  // obstacles of neighbouring tiles reach into this one
  Bounds area = AreaOf(place);
  area.min = {area.min.x - kMargin, ground.height - 1, area.min.z - kMargin};
  area.max = {area.max.x + kMargin, ground.height + kHeadroom + 1, area.max.z + kMargin};
  const auto field = MarkWalkable(context, area, ground);
  const auto polygons = CutToPolygons(context, *field);
  // A tile that obstacles cover completely is no error, but Detour makes no data without polygons,
  // and the check below would throw.
  if (polygons->npolys == 0) return tile;

  dtNavMeshCreateParams params{};
  params.verts = polygons->verts;
  params.vertCount = polygons->nverts;
  params.polys = polygons->polys;
  params.polyAreas = polygons->areas;
  params.polyFlags = polygons->flags;
  params.polyCount = polygons->npolys;
  params.nvp = polygons->nvp;
  // Recast has already taken the border off these bounds, so they are those of the tile itself.
  std::copy_n(polygons->bmin, 3, params.bmin);
  std::copy_n(polygons->bmax, 3, params.bmax);
  params.tileX = place.x;
  params.tileY = place.z;
  params.walkableHeight = kHeadroom;
  params.walkableRadius = kPersonRadius;
  params.walkableClimb = 2 * kCell;
  params.cs = polygons->cs;
  params.ch = polygons->ch;
  params.buildBvTree = true;
  unsigned char* data = nullptr;
  Check(dtCreateNavMeshData(&params, &data, &tile.size), "it has too many corners");
  tile.data.reset(data);
  return tile;
}

Bounds NavMesh::AreaOf(NavPlace place) {
  const vec3 corner(static_cast<float>(place.x) * kTileSize, -1e3f, static_cast<float>(place.z) * kTileSize);
  return {corner, corner + vec3(kTileSize, 2e3f, kTileSize)};
}

void NavMesh::Put(NavTile tile) {
  const dtTileRef old = _mesh->getTileRefAt(tile.place.x, tile.place.z, 0);
  // The old tile must go first, since Detour refuses a second one at the same place.
  if (old && dtStatusSucceed(_mesh->removeTile(old, nullptr, nullptr))) --_count;
  if (!tile.data) return;
  Check(dtStatusSucceed(_mesh->addTile(tile.data.get(), tile.size, DT_TILE_FREE_DATA, 0, nullptr)),
        "the floor is too large");
  // From here on the mesh frees the data. If adding fails, `Check` throws before this and the tile
  // still owns it.
  tile.data.release();
  ++_count;
}

NavMesh::~NavMesh() = default;

NavMesh::Place NavMesh::Nearest(vec3 point, float distance) const {
  const dtQueryFilter filter;
  const vec3 reach(distance, 2, distance);
  point.y = _height;
  Place place;
  _query->findNearestPoly(&point.x, &reach.x, &filter, &place.polygon, &place.point.x);
  place.point.y = _height;
  // The search covers a box, whose corners are farther off than `distance`: 2.8 m for 2 m. Polygon
  // 0 means that nothing was found.
  if (place.polygon && glm::distance(place.point, point) > distance) place.polygon = 0;
  return place;
}

std::optional<vec3> NavMesh::FindNear(vec3 point, float distance) const {
  const Place place = Nearest(point, distance);
  return place.polygon ? std::optional(place.point) : std::nullopt;
}

// Drops corners that a straight line can bypass. `findStraightPath` gives the shortest line only
// within the polygons that `findPath` chose, and a shortcut may lead through others. For A, B, C,
// D with a free line from A to C but not to D, B goes and A, C, D remain. This works in place, as
// `last` never overtakes `i`; both lists must match index by index.
void NavMesh::Straighten(std::vector<vec3>& corners, std::vector<dtPolyRef>& polygons) const {
  if (corners.size() < 3) return;
  const dtQueryFilter filter;
  std::size_t last = 0;
  for (std::size_t i = 1; i + 1 < corners.size(); ++i) {
    dtRaycastHit hit{};
    _query->raycast(polygons[last], &corners[last].x, &corners[i + 1].x, &filter, 0, &hit);
    // Detour reports a t beyond 1 when nothing is in between. After a failed call it is still 0,
    // and the corner stays.
    if (hit.t >= 1) continue;
    ++last;
    corners[last] = corners[i];
    polygons[last] = polygons[i];
  }
  corners[++last] = corners.back();
  corners.resize(last + 1);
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
  // If the end can't be reached, Detour returns the way to the polygon it found closest to it.
  way.reachesEnd = polygons[count - 1] == end.polygon;

  way.corners.resize(kMostPolygons);
  std::vector<dtPolyRef> places(kMostPolygons);
  int corners = 0;
  _query->findStraightPath(&start.point.x, &end.point.x, polygons.data(), count, &way.corners[0].x, nullptr,
                           places.data(), &corners, kMostPolygons);
  way.corners.resize(corners);
  Straighten(way.corners, places);
  for (vec3& corner : way.corners) corner.y = _height;
  // The mesh ends half a person's width before a wall; a way may begin or end in that margin.
  const auto standsBeside = [](vec3 place, vec3 onMesh) {
    return glm::distance(place, onMesh) <= kPersonRadius + kCell;
  };
  // Brought to the height of the mesh points, so that only the horizontal distance counts.
  from.y = to.y = _height;
  if (standsBeside(from, start.point)) way.corners.front() = from;
  if (way.reachesEnd && standsBeside(to, end.point)) way.corners.back() = to;
  return way;
}

}  // namespace engine
