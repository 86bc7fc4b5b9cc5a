/*
 * Turns node plans into nodes with components in three passes. The first makes the whole tree and
 * reads the written fields, but puts references aside, because a path may name a node that is made
 * later. The second looks up those paths, and the third fills references that the plan doesn't
 * mention by matching names. Mistakes go to a list of problems and don't stop the build. The
 * passes keep pointers into the plans, so the plans must outlive the build.
 */
#include "engine/assets/Build.h"

#include <fmt/core.h>

#include <cctype>
#include <nlohmann/json.hpp>

#include "engine/assets/Assets.h"

namespace engine {

namespace {

bool IsRef(const ValueType& type) { return type.kind == ValueKind::NodeRef || type.kind == ValueKind::ComponentRef; }

/// The node itself, or its component that a Ref of this type can hold; none when it has no such component.
Mortal* TargetOn(Node& node, const ValueType& type) {
  if (type.kind == ValueKind::NodeRef) return &node;
  for (const auto& component : node.Components()) {
    // When several components fit, the first in the node's order wins.
    if (type.component()->isA(*component)) return component.get();
  }
  return nullptr;
}

/// A field "waitPoint" links to the node "WaitPoint".
bool IsNamedLike(const Node& node, std::string_view field) {
  const std::string& name = node.Name();
  // The name must be known to be as long as the field and not empty before substr(1), which throws
  // on an empty string. Just the first letter may differ in case: "exitDoor" matches "ExitDoor"
  // but not "Exitdoor".
  return name.size() == field.size() && !name.empty() && name.substr(1) == field.substr(1) &&
         std::tolower(static_cast<unsigned char>(name[0])) == std::tolower(static_cast<unsigned char>(field[0]));
}

Node* FindNamedLike(const Node& node, std::string_view field) {
  // Direct children are tried before anything deeper. After that each child's subtree is searched
  // in turn, so a deep match under the first child beats a shallower one under the second.
  for (const auto& child : node.Children()) {
    if (IsNamedLike(*child, field)) return child.get();
  }
  for (const auto& child : node.Children()) {
    if (Node* found = FindNamedLike(*child, field)) return found;
  }
  return nullptr;
}

class Builder {
 public:
  Builder(std::vector<ContentProblem>& problems, std::vector<UsedAsset>* used) : _problems(problems), _used(used) {}

  std::vector<std::unique_ptr<Node>> Build(const std::vector<std::unique_ptr<NodePlan>>& plans) {
    for (const auto& plan : plans) _roots.push_back(Make(*plan));
    // Both link passes need the finished tree, since a component is made before the children of
    // its node.
    for (const Link& link : _links) Connect(link);
    for (const Made& made : _made) LinkUnset(made);
    // A member isn't moved by a plain return, and a vector of unique_ptr can't be copied. This
    // empties the builder, so it serves a single call.
    return std::move(_roots);
  }

 private:
  struct Made {
    Component* component;
    const ComponentPlan* plan;
  };
  struct Link {
    Node* node;
    ReadLog::PendingRef ref;
    const ContentPlace* place;
  };

  std::unique_ptr<Node> Make(const NodePlan& plan) {
    auto node = std::make_unique<Node>(plan.name);
    node->SetLocalPosition(plan.position);
    node->SetLocalRotation(FromEuler(plan.angles));
    node->SetLocalScale(plan.scale);
    node->SetActive(plan.isActive);
    node->layers = plan.layers;
    for (const ComponentPlan& component : plan.components) Make(component, *node);
    for (const auto& child : plan.children) node->Add(Make(*child));
    return node;
  }

  void Make(const ComponentPlan& plan, Node& node) {
    Component& component = node.Add(*plan.type);
    component.SetEnabled(plan.isEnabled);
    _made.push_back({&component, &plan});
    const FieldTable& fields = *plan.type->fields();
    void* object = plan.type->self(component);
    for (const auto& [name, value] : plan.fields) {
      // A log for each field, so that its errors, references and keys get the place of that field.
      ReadLog log(true);
      ReadField(name, *value.json, fields, object, log);
      for (auto& error : log.errors) _problems.push_back(value.place.Problem(std::move(error.text), error.place));
      for (auto& ref : log.refs) _links.push_back({&node, std::move(ref), &value.place});
      for (auto& key : log.keys) {
        if (_used) _used->emplace_back(std::move(key), value.place);
      }
    }
    fields.ForEach(object, [&](const Field& field, void*) {
      // References are left to LinkUnset, which may still find one by name and complains itself if
      // it doesn't.
      if (!field.isRequired || IsRef(*field.type) || plan.fields.Contains(std::string(field.name))) return;
      Complain(plan, fmt::format("\"{}\" is missing", field.name));
    });
  }

  void Complain(const ComponentPlan& plan, std::string text) {
    _problems.push_back(plan.source.Problem(std::move(text)));
  }

  /// Paths are looked up below the node itself first, then below its parents, so that the nearest match wins.
  Node* Find(Node& from, std::string_view path) {
    if (path == ".") return &from;
    for (Node* node = &from; node; node = node->Parent()) {
      if (Node* found = node->Find(path)) return found;
      if (node->Name() == path) return node;
    }
    // Above the starting node nothing matched, so the path may begin with the name of another
    // root: "Lobby/Desk" is looked up as "Desk" below the root "Lobby". Without a slash the root
    // itself is the answer.
    const std::size_t slash = path.find('/');
    for (const auto& root : _roots) {
      if (root->Name() == path.substr(0, slash)) {
        if (slash == std::string_view::npos) return root.get();
        if (Node* found = root->Find(path.substr(slash + 1))) return found;
      }
    }
    for (const auto& root : _roots) {
      if (Node* found = root->Find(path)) return found;
    }
    return nullptr;
  }

  void Connect(const Link& link) {
    const ValueType& type = *link.ref.type;
    // An empty path leaves the reference as it is and is no mistake. As the field is written in
    // the plan, LinkUnset passes over it too.
    if (link.ref.path.empty()) return;
    Node* node = Find(*link.node, link.ref.path);
    Mortal* target = node ? TargetOn(*node, type) : nullptr;
    if (target) return type.setRef(link.ref.ref, target);
    // A node without a target means that the type is a ComponentRef, because TargetOn accepts any
    // node for a NodeRef. So there is a component type to name.
    std::string text = node ? fmt::format("\"{}\" has no {}", link.ref.path, type.component()->name)
                            : fmt::format("there is no node \"{}\"", link.ref.path);
    _problems.push_back(link.place->Problem(std::move(text), link.ref.place));
  }

  /// A Ref that content doesn't mention links to the node below that has the field's name; a list of Refs links to that
  /// node's children.
  void LinkUnset(const Made& made) {
    const ComponentType& type = made.component->Type();
    type.fields()->ForEach(type.self(*made.component), [&](const Field& field, void* value) {
      const bool isList = field.type->kind == ValueKind::List && IsRef(*field.type->element());
      if (!isList && !IsRef(*field.type)) return;
      if (made.plan->fields.Contains(std::string(field.name))) return;
      Node* node = FindNamedLike(made.component->GetNode(), field.name);
      // A list is done once its node is found, even if no child fits. Without a node it goes on to
      // the complaint below, so TargetOn never gets a list type.
      if (node && isList) return LinkChildren(*node, *field.type, value);
      Mortal* target = node ? TargetOn(*node, *field.type) : nullptr;
      if (target) field.type->setRef(value, target);
      if (!target && field.isRequired) Complain(*made.plan, fmt::format("\"{}\" isn't set or found below", field.name));
    });
  }

  static void LinkChildren(const Node& node, const ValueType& list, void* value) {
    for (const auto& child : node.Children()) {
      // Children without a fitting component are left out, so the list can be shorter than the row
      // of children.
      if (Mortal* target = TargetOn(*child, *list.element())) {
        list.element()->setRef(list.container.add(value, nullptr), target);
      }
    }
  }

  std::vector<ContentProblem>& _problems;
  std::vector<UsedAsset>* _used;
  std::vector<std::unique_ptr<Node>> _roots;
  std::vector<Made> _made;
  std::vector<Link> _links;
};

}  // namespace

UsedAsset::UsedAsset(ReadLog::UsedKey used, ContentPlace place)
    : folder(used.folder), key(std::move(used.key)), place(std::move(place)), below(std::move(used.place)) {}

std::vector<std::unique_ptr<Node>> BuildNodes(const std::vector<std::unique_ptr<NodePlan>>& plans,
                                              std::vector<ContentProblem>& problems, std::vector<UsedAsset>* used) {
  return Builder(problems, used).Build(plans);
}

}  // namespace engine
