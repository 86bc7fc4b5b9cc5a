#pragma once

#include <memory>
#include <vector>

#include "engine/assets/Plan.h"
#include "engine/data/Records.h"
#include "engine/scene/Node.h"

namespace engine {

/// A key by which one content file refers to another.
struct UsedAsset {
  UsedAsset(ReadLog::UsedKey used, ContentPlace place);
  ContentProblem Problem(std::string text) const { return place.Problem(std::move(text), below); }

  std::string folder;
  std::string key;
  ContentPlace place;  // where the key is written
  std::string below;
};

/// Makes nodes from their plans and links the references between them; they are in no scene yet. A value with an error
/// keeps its default, and the error is added to `problems`. `used`, where given, gets the key of every asset and text
/// that is named.
std::vector<std::unique_ptr<Node>> BuildNodes(const std::vector<std::unique_ptr<NodePlan>>& plans,
                                              std::vector<ContentProblem>& problems,
                                              std::vector<UsedAsset>* used = nullptr);

/// Copies a tree: components through their field tables; references inside the tree then point into the copy, which is
/// in no scene yet.
std::unique_ptr<Node> CopyNodes(const Node& original);

}  // namespace engine
