#pragma once

#include <algorithm>
#include <array>
#include <vector>

#include "engine/base/Math.h"

namespace engine {

/// Finds items that may lie near each other on the floor. The cells repeat every 128 m, so the caller must still
/// compare the real positions.
class Grid {
 public:
  /// The cells that something lies in.
  struct Area {
    int x0 = 0, z0 = 0, x1 = -1, z1 = -1;
    friend bool operator==(const Area&, const Area&) = default;
  };

  static Area AreaOf(const Bounds& bounds) {
    // `kFar` keeps the value positive, so that the cast rounds down, which is faster than `floor`.
    constexpr int kFar = 1 << 20;
    const auto cell = [](float place) { return static_cast<int>(place * (1.0 / kCellSize) + kFar) - kFar; };
    Area area{cell(bounds.min.x), cell(bounds.min.z), cell(bounds.max.x), cell(bounds.max.z)};
    area.x1 = std::min(area.x1, area.x0 + kSide - 1);
    area.z1 = std::min(area.z1, area.z0 + kSide - 1);
    return area;
  }

  void Add(int item, const Area& area) {
    ForEachCell(area, [&](std::vector<Entry>& cell, int, int) { cell.push_back({item, area.x0, area.z0}); });
  }
  void Remove(int item, const Area& area) {
    ForEachCell(area, [&](std::vector<Entry>& cell, int, int) {
      const auto it = std::ranges::find(cell, item, &Entry::item);
      *it = cell.back();
      cell.pop_back();
    });
  }

  /// Visits each item once.
  template <class Visit>
  void ForEachNear(const Area& area, Visit visit) {
    ForEachCell(area, [&](std::vector<Entry>& cell, int x, int z) {
      for (const Entry& entry : cell) {
        // An item is visited only in the first cell that it shares with the area.
        if (x == std::max(entry.x0, area.x0) && z == std::max(entry.z0, area.z0)) visit(entry.item);
      }
    });
  }

 private:
  static constexpr int kSide = 64;
  static constexpr float kCellSize = 2;

  struct Entry {
    int item, x0, z0;
  };

  template <class Visit>
  void ForEachCell(const Area& area, Visit visit) {
    for (int z = area.z0; z <= area.z1; ++z) {
      for (int x = area.x0; x <= area.x1; ++x) visit(_cells[(z & (kSide - 1)) * kSide + (x & (kSide - 1))], x, z);
    }
  }

  std::array<std::vector<Entry>, kSide * kSide> _cells;
};

}  // namespace engine
