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

/// One shape, another recipe, or a group, at its place in a model. Exactly one of the first group of fields says what
/// it is. A box, a cylinder, a capsule and a lathe stand on their place, all else lies around it.
struct Piece {
  std::optional<vec3> box;      // width, height, depth
  std::vector<float> cylinder;  // radius, height; radius at the top where it differs
  std::vector<float> capsule;   // the same, with round ends
  std::optional<vec3> ball;     // radii
  std::vector<vec2> lathe;      // (radius, height) from below upwards along the outside
  std::optional<vec2> ring;     // radius of the circle, radius of the tube; lies flat
  std::optional<vec2> plate;    // flat shapes face up
  std::vector<vec2> polygon;
  std::vector<vec2> stroke;
  std::optional<vec2> floor;  // in tiles of two colours
  std::string use;            // key of another recipe, all of its parts in place
  std::vector<Piece> pieces;

  vec3 at{0};
  vec3 turn{0};
  vec3 scale{1};
  vec2 stretch{0};      // pulls its halves apart along x and z: longer, with the same round ends
  bool mirror = false;  // once more on the other side of x = 0
  std::optional<Repetition> repeat;

  // A name of the recipe, a role of the palette, or #RRGGBB; "teal+25% white" mixes two. Else that of the group.
  std::string color;
  std::string otherColor;                       // every second tile of a floor
  OrderedMap<std::string, std::string> colors;  // what names of a used recipe mean here
  std::optional<float> round;                   // of edges
  bool soft = false;                            // rounder edges
  int sides = 0;                                // 0: by size
  float cut = -90;                              // balls: without what is below this latitude
  float arc = 360;                              // rings and lathes
  float border = 0;                             // plates: only the frame of this width
  float width = 0.05f;                          // strokes
  float tile = 1.1f;                            // floors
  float cell = 0.5f;                            // floors: how finely they carry soft shading
  bool glow = false;                            // shines in its plain colour, such as signs
  bool shadesOnly = false;                      // not seen, but darkens what is near it: the neighbour in another model

  static void Describe(Fields<Piece>& fields);
};

/// A rigid piece of a model that moves by itself.
struct RecipePart {
  std::string name;
  std::string parent;         // the first part carries those that name none
  std::optional<vec3> pivot;  // in the parent's space; needed unless the base has this part
  std::optional<vec3> turn;   // at rest
  std::vector<Piece> pieces;

  static void Describe(Fields<RecipePart>& fields);
};

/// A model as written in content/models. What stands in one piece has only `pieces`.
struct Recipe {
  std::string base;  // has the parts and colours of this recipe too
  float scale = 1;
  OrderedMap<std::string, std::string> colors;  // names that others may give another colour
  bool onGround = true;                         // stands on a floor that darkens it from below
  std::vector<Piece> pieces;
  std::vector<RecipePart> parts;

  static void Describe(Fields<Recipe>& fields);

  /// Puts the base under what this recipe says itself. Throws when the parts don't hang together.
  void Inherit(const Recipe& from);
  /// Looks for mistakes that single fields don't show; throws.
  void Check() const;
  RecipePart* FindPart(std::string_view name);
};

}  // namespace engine
