#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/model/Mesh.h"
#include "engine/model/Recipe.h"

namespace engine {

/// The shapes of a model before they are painted: colours are still names, so that one form serves all colours in which
/// the model is shown.
struct ModelForm {
  struct Part {
    Mesh mesh;                          // with occlusion, without colour
    std::vector<std::uint16_t> colors;  // of each vertex, an index into `colorNames`
  };
  Model model;
  std::vector<Part> parts;              // in the order of `model.parts`
  std::vector<Part> farParts;           // the same in fewer triangles
  std::vector<std::string> colorNames;  // names of the recipe, palette roles, #RRGGBB, or mixes of them
};

/// Finds a recipe, already merged with its base.
using RecipeFinder = std::function<const Recipe&(const std::string& key)>;

/// The parts of a model and how they hang together, without their shapes. The first one carries the others.
Model OutlineModel(const Recipe& recipe);

/// Builds the shapes of all parts. May run on any thread. Throws when a piece makes no sense.
ModelForm BuildModel(const Recipe& recipe, const RecipeFinder& find);

}  // namespace engine
