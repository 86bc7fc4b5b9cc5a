#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/model/Mesh.h"
#include "engine/model/Recipe.h"

namespace engine {

/// A model in its shapes, its colours still by name: one for all the colours that it is shown in.
struct ModelForm {
  struct Part {
    Mesh mesh;                          // with occlusion, without colour
    std::vector<std::uint16_t> colors;  // of each vertex, an index into `colorNames`
  };
  Model model;
  std::vector<Part> parts;              // as in `model`
  std::vector<Part> farParts;           // the same in fewer triangles
  std::vector<std::string> colorNames;  // names of the recipe, palette roles, or #RRGGBB
};

/// Gives recipes that have taken in their base.
using RecipeFinder = std::function<const Recipe&(const std::string& key)>;

/// The parts of a model and how they hang together, without their shapes. The first one carries the others.
Model OutlineModel(const Recipe& recipe);

/// Builds all of it. May run on any thread. Throws when a piece makes no sense.
ModelForm BuildModel(const Recipe& recipe, const RecipeFinder& find);

}  // namespace engine
