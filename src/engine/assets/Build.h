#pragma once

#include <memory>
#include <vector>

#include "engine/assets/Plan.h"
#include "engine/data/Records.h"
#include "engine/scene/Node.h"

namespace engine {

/// A key of another file of content, as somebody uses it.
struct UsedAsset {
  UsedAsset(ReadLog::UsedKey used, ContentPlace place);
  ContentProblem Problem(std::string text) const { return place.Problem(std::move(text), below); }

  std::string folder;
  std::string key;
  ContentPlace place;  // where it is named
  std::string below;
};

/// Makes nodes from their plans, in no scene yet, and links the references between them. What is wrong is added to the
/// problems and keeps its default. `used`, where given, gets every asset that is named.
std::vector<std::unique_ptr<Node>> BuildNodes(const std::vector<std::unique_ptr<NodePlan>>& plans,
                                              std::vector<ContentProblem>& problems,
                                              std::vector<UsedAsset>* used = nullptr);

/// Copies a tree, in no scene yet: components through their field tables, references inside it turned to the copy.
std::unique_ptr<Node> CopyNodes(const Node& original);

}  // namespace engine
