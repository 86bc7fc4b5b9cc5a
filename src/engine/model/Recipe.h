#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/base/Math.h"
#include "engine/base/OrderedMap.h"
#include "engine/data/Fields.h"

namespace engine {

/// Copies of a piece, each one step further than the last.
struct Repetition {
  int count = 1;
  vec3 step{0};
  vec3 turn{0};

  static void Describe(Fields<Repetition>& fields);
};

/// One shape, another recipe, or a group, at its place in a model. Exactly one of the first group of fields says which.
/// Boxes, cylinders, capsules and lathes stand on the point `at`, all other shapes lie around it.
struct Piece {
  std::optional<vec3> box;      // width, height, depth
  std::vector<float> cylinder;  // radius, height; radius at the top where it differs
  std::vector<float> capsule;   // the same, with round ends
  std::optional<vec3> ball;     // radii
  std::vector<vec2> lathe;      // (radius, height) from below upwards along the outside
  std::optional<vec2> ring;     // radius of the circle, radius of the tube; lies flat
  std::optional<vec2> plate;    // width, depth; this and all flat shapes face up
  std::vector<vec2> polygon;
  std::vector<vec2> stroke;
  std::optional<vec2> floor;  // width, depth; in tiles of two colours
  std::string use;            // key of another recipe, all of its parts in place
  std::vector<Piece> pieces;

  vec3 at{0};
  vec3 turn{0};
  vec3 scale{1};
  vec2 stretch{0};      // pulls its halves apart along x and z: longer, with the same round ends
  bool mirror = false;  // adds a mirrored copy on the other side of x = 0
  std::optional<Repetition> repeat;

  // A name of the recipe, a role of the palette, or #RRGGBB; "teal+25% white" mixes two. Empty: the colour of the
  // group.
  std::string color;
  std::string otherColor;                       // every second tile of a floor
  OrderedMap<std::string, std::string> colors;  // colours for the names of the recipe in `use`
  std::optional<float> round;                   // radius of its edges
  bool soft = false;                            // rounder edges
  int sides = 0;                                // 0: by size
  float cut = -90;                              // balls: without what is below this latitude
  float arc = 360;                              // rings and lathes: how many degrees they go round
  float border = 0;                             // plates: only the frame of this width
  float width = 0.05f;                          // strokes
  float tile = 1.1f;                            // floors
  float cell = 0.5f;                            // floors: cell size of the grid that carries soft shading
  bool glow = false;                            // unlit: keeps its plain colour, as signs do
  bool shadesOnly = false;                      // invisible, but darkens what is near: stands for a neighbouring model

  static void Describe(Fields<Piece>& fields);
};

/// A rigid piece of a model that moves by itself.
struct RecipePart {
  std::string name;
  std::string parent;         // empty: the first part
  std::optional<vec3> pivot;  // in the parent's space; needed unless the base has this part
  std::optional<vec3> turn;   // in the rest pose
  std::vector<Piece> pieces;

  static void Describe(Fields<RecipePart>& fields);
};

/// A model as written in content/models. One without moving parts has only `pieces`.
struct Recipe {
  std::string base;  // key of a recipe that this one extends
  float scale = 1;
  OrderedMap<std::string, std::string> colors;  // colours by name; views and other recipes may replace them
  bool onGround = true;                         // stands on a floor that darkens it from below
  std::vector<Piece> pieces;
  std::vector<RecipePart> parts;

  static void Describe(Fields<Recipe>& fields);

  /// Merges the base recipe into this one: this one's colours and pivots win, and its pieces are added to the base's.
  void Inherit(const Recipe& from);
  /// Throws on mistakes that no single field shows, such as a missing parent.
  void Check() const;
  RecipePart* FindPart(std::string_view name);
};

}  // namespace engine
