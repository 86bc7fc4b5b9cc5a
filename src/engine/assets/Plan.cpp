/*
 * Turns prefab and scene files into trees of NodePlan, with parameters, nested prefabs and
 * overrides merged before anything is built. Planner walks the JSON recursively: a node that names
 * a prefab first gets the whole plan of that prefab, then its own fields are applied on top, so
 * the outer file wins. A Part carries a piece of JSON with its document and parameters, which lets
 * a value be resolved and a complaint be placed. Wrong values are added to the caller's list and
 * the walk goes on. ContentError stands for a missing file or a prefab inside itself, and is
 * caught where a node places the prefab.
 */
#include "engine/assets/Plan.h"

#include <fmt/core.h>

#include <algorithm>
#include <map>
#include <nlohmann/json.hpp>

#include "engine/assets/Assets.h"
#include "engine/data/Suggest.h"

namespace engine {

namespace {

using Parameters = OrderedMap<std::string, ContentValue>;

/// One object of a content file, with the parameters that apply in it.
struct Part {
  // All three are borrowed: the cached document, the JSON in it and the parameters must outlive
  // the part and those derived from it.
  const std::shared_ptr<const Document>& document;
  const Json& json;
  const Parameters& parameters;

  Part At(const Json& value) const { return {document, value, parameters}; }
  Part Below(std::string_view name) const { return At(json.at(name)); }
  ContentPlace Place() const { return {document, &json}; }
};

// Throws on anything but an object, so callers test the type first. Its values are those inside
// the document, not copies, and their addresses serve as places.
const Json::object_t& Members(const Json& object) { return object.get_ref<const Json::object_t&>(); }

// Looks into nested values, but not at the keys of objects. The test for arrays and objects is
// needed because a number iterates as a range that holds only itself, and the recursion would not
// end.
bool NamesParameter(const Json& json) {
  if (json.is_string()) return json.get_ref<const std::string&>().find('$') != std::string::npos;
  return json.is_structured() && std::any_of(json.begin(), json.end(), NamesParameter);
}

// "furniture/Desk" gives "Desk". Without a slash, npos + 1 wraps to 0 and the whole key is
// returned.
std::string LastPart(std::string_view key) { return std::string(key.substr(key.find_last_of('/') + 1)); }

// Made anew for each call of PlanPrefab or PlanScene. Its state is the cache of documents and the
// chain of prefabs being read; everything else travels in the Part.
class Planner {
 public:
  Planner(const Assets& assets, std::vector<ContentProblem>& problems) : _assets(assets), _problems(problems) {}

  const std::shared_ptr<const Document>& Read(std::string_view folder, std::string_view key) {
    // If reading throws, the entry stays behind as a null pointer, and the next call tries again.
    auto& document = _documents[fmt::format("{}/{}", folder, key)];
    if (document) return document;
    const auto file = _assets.FindFile(folder, key);
    if (!file) throw ContentError(_assets.DescribeMissing(folder, key));
    return document = std::make_shared<const Document>(Document::Read(*file));
  }

  /// `user` is the object that places the prefab, if any; it may give parameters in "with".
  std::unique_ptr<NodePlan> Prefab(std::string_view key, const std::string& name, const Part* user) {
    // A prefab may be placed many times side by side, but not within itself: only those still
    // being read are in the list.
    if (std::ranges::find(_open, key) != _open.end()) {
      throw ContentError(fmt::format("the prefab \"{}\" contains itself", key));
    }
    _open.emplace_back(key);
    const auto& document = Read("prefabs", key);
    Parameters parameters;
    // The part refers to the parameters, so it also sees those that ReadParameters adds after
    // this.
    const Part bare{document, *document->json, parameters};
    // Set before the declared parameters are read, so that their defaults can use "$name".
    parameters["name"] = {std::make_shared<const Json>(name), bare.Place()};
    ReadParameters(bare, user, parameters);
    auto node = Node(bare, name);
    _open.pop_back();
    return node;
  }

  // Works for a placed node and for the root of a prefab alike. A root may itself name a prefab,
  // which makes it a variant of that one.
  std::unique_ptr<NodePlan> Node(const Part& part, const std::string& defaultName) {
    std::unique_ptr<NodePlan> node;
    // The name is needed before the prefab is planned, because the prefab receives it as its
    // parameter "name".
    const std::string name = part.json.is_object() && part.json.contains("name")
                                 ? Resolved<std::string>(part.Below("name"), defaultName)
                                 : defaultName;
    if (part.json.is_object() && part.json.contains("prefab")) node = PlacedPrefab(part, name);
    // After a prefab that could not be read, an empty node takes its place, and its own fields and
    // children are still planned.
    if (!node) node = std::make_unique<NodePlan>();
    // Replaces the name that the root of the prefab may have set for itself.
    node->name = name;
    Apply(part, *node);
    return node;
  }

  void Complain(const Part& part, std::string text) { _problems.push_back(part.Place().Problem(std::move(text))); }

 private:
  // Returns null when the prefab or its file cannot be used; the problem is then placed at the
  // "prefab" field of the user.
  std::unique_ptr<NodePlan> PlacedPrefab(const Part& part, const std::string& name) {
    const auto key = Resolved<std::string>(part.Below("prefab"), "");
    const std::size_t depth = _open.size();
    try {
      return Prefab(key, name.empty() ? LastPart(key) : name, &part);
    } catch (const ContentError& error) {
      // The exception skipped the pop_back in Prefab. Without this cut, a later use of the same
      // prefab would be taken for one inside itself.
      _open.resize(depth);
      Complain(part.Below("prefab"), error.what());
      return nullptr;
    }
  }

  // Goes through the declared parameters: a value in "with" comes first, then the default. A
  // default of null marks a parameter that the user must give.
  void ReadParameters(const Part& prefab, const Part* user, Parameters& parameters) {
    static const Json none = Json::object();
    const Json& declared =
        prefab.json.is_object() && prefab.json.contains("parameters") ? prefab.json["parameters"] : none;
    const bool hasGiven = user && user->json.contains("with");
    const Json& given = hasGiven ? user->json["with"] : none;
    for (const auto& [name, value] : declared.items()) {
      if (given.contains(name)) {
        // Resolved with the parameters of the user, not of the prefab: "$size" in "with" means the
        // size known where the prefab is placed.
        parameters[name] = Resolve(user->Below("with").Below(name));
      } else if (!value.is_null()) {
        parameters[name] = Resolve(prefab.Below("parameters").Below(name));
      } else if (user) {
        // A prefab planned on its own has no user to blame. There, ValueOf complains once the
        // missing parameter is used.
        Complain(*user, fmt::format("the prefab needs \"{}\" in \"with\"", name));
      }
    }
    for (const auto& [name, value] : given.items()) {
      if (!declared.contains(name)) Complain(user->Below("with").Below(name), "the prefab has no such parameter");
    }
  }

  // Overwrites just the fields that are present, so whatever the node already has from its prefab
  // stays. A value of the wrong type also leaves the old one in place.
  void Apply(const Part& part, NodePlan& node) {
    if (!part.json.is_object()) return Complain(part, "a node is an object");
    // Compares addresses, not contents: "parameters" is accepted at the root of a document, and an
    // unknown field anywhere below.
    const bool isTop = &part.json == part.document->json.get();
    bool isMirrored = false;
    for (const auto& [name, value] : Members(part.json)) {
      const Part field = part.At(value);
      if (name == "position") {
        // [3, 5] becomes (3, 0, 5).
        node.position = Vector(field, node.position, 2, [](const float* at) { return vec3(at[0], 0, at[1]); });
      } else if (name == "rotation") {
        node.angles = Vector(field, node.angles, 1, [](const float* yaw) { return vec3(0, *yaw, 0); });
      } else if (name == "scale") {
        node.scale = Vector(field, node.scale, 1, [](const float* scale) { return vec3(*scale); });
      } else if (name == "active") {
        node.isActive = Resolved<bool>(field, node.isActive);
      } else if (name == "layers") {
        node.layers = Resolved<unsigned>(field, node.layers);
      } else if (name == "mirrored") {
        isMirrored = Resolved<bool>(field, false);
      } else if (name == "components") {
        Components(field, node);
      } else if (name == "children") {
        Children(field, node.children);
      } else if (name == "change") {
        Changes(field, node);
      } else if (name != "name" && name != "prefab" && name != "with" && !(name == "parameters" && isTop)) {
        Complain(field,
                 "unknown field" + Suggest(name, {"position", "rotation", "scale", "active", "layers", "mirrored",
                                                  "components", "children", "change", "name", "prefab", "with"}));
      }
    }
    // Waits until all fields are read, since it has to reach children and components wherever they
    // stand in the object.
    if (isMirrored) Mirror(node);
  }

  void Components(const Part& part, NodePlan& node) {
    if (!part.json.is_object()) return Complain(part, "an object of components by name expected");
    for (const auto& [name, value] : Members(part.json)) {
      const Part field = part.At(value);
      const ComponentType* type = FindComponentType(name);
      if (!type) {
        std::vector<std::string_view> known;
        for (const ComponentType* other : AllComponentTypes()) known.push_back(other->name);
        Complain(field, fmt::format("there is no component \"{}\"{}", name, Suggest(name, known)));
      } else if (value.is_array()) {
        // The position in the list selects the component of this type. With one in the prefab, a
        // list of two changes that one and adds another; [{}, {"volume": 0.5}] leaves the first as
        // it is.
        for (std::size_t i = 0; i < value.size(); ++i) Component(field.At(value[i]), *type, static_cast<int>(i), node);
      } else {
        Component(field, *type, 0, node);
      }
    }
  }

  /// Changes the plan's component of this type with this index, or adds one.
  void Component(const Part& part, const ComponentType& type, int number, NodePlan& node) {
    if (!part.json.is_object()) return Complain(part, "an object of fields expected");
    // Counts down at each component of the type. For number 1, the first match sees 1 and lowers
    // it to 0, and the second sees 0 and is taken.
    const auto it =
        std::ranges::find_if(node.components, [&](const ComponentPlan& c) { return c.type == &type && !number--; });
    // A component that is already there keeps its source, the place where it was first written,
    // even if all its fields are overridden.
    ComponentPlan& plan =
        it != node.components.end() ? *it : node.components.emplace_back(ComponentPlan{&type, part.Place()});
    plan.fields.Reserve(part.json.size());
    for (const auto& [name, value] : Members(part.json)) {
      const Part field = part.At(value);
      if (name == "enabled") {
        plan.isEnabled = Resolved<bool>(field, true);
      } else {
        // An override replaces the whole value of a field; nested objects are not merged. A value
        // that came through "$name" keeps the place of the parameter.
        ContentValue& resolved = plan.fields[name] = Resolve(field);
        // This must be the object's place: `ReadField` appends the field's name to it.
        if (resolved.place.value == &value) resolved.place.value = &part.json;
      }
    }
  }

 public:
  // Adds to the list, so children that came with a prefab stay in front. PlanScene uses it for the
  // nodes of a scene.
  void Children(const Part& part, std::vector<std::unique_ptr<NodePlan>>& children) {
    if (!part.json.is_array()) return Complain(part, "a list of nodes expected");
    for (const Json& value : part.json) {
      const Part child = part.At(value);
      const bool isPrefab = child.json.is_object() && child.json.contains("prefab");
      const std::string key = isPrefab ? Resolved<std::string>(child.Below("prefab"), "") : "";
      children.push_back(Node(child, isPrefab ? LastPart(key) : "Node"));
    }
  }

 private:
  // The changes are resolved with the parameters of the file that makes them. Paths start below
  // this node.
  void Changes(const Part& part, NodePlan& node) {
    if (!part.json.is_object()) return Complain(part, "an object of changes by path expected");
    for (const auto& [path, value] : Members(part.json)) {
      const Part change = part.At(value);
      if (NodePlan* target = node.Find(path)) {
        // Apply passes over "name", so renaming is done here. Paths looked up afterwards must use
        // the new name.
        if (value.is_object() && value.contains("name"))
          target->name = Resolved<std::string>(change.Below("name"), path);
        Apply(change, *target);
      } else {
        Complain(change, fmt::format("there is no node \"{}\" to change", path));
      }
    }
  }

  /// Only components with a field "isMirrored" can mirror themselves.
  static void MirrorComponent(ComponentPlan& component) {
    constexpr const char* kField = "isMirrored";
    const FieldTable& fields = *component.type->fields();
    if (std::ranges::none_of(fields.fields, [](const Field& field) { return field.name == kField; })) return;
    const ContentValue* known = component.fields.Find(kField);
    // A missing field counts as false. The value is flipped, not set, so a mirrored node inside
    // another mirrored one ends up as it was.
    const bool isMirrored = known && *known->json == true;
    component.fields[kField] = {std::make_shared<const Json>(!isMirrored), component.source};
  }

  /// Swaps left and right in everything below the node.
  static void Mirror(NodePlan& node) {
    // The node itself keeps its place, since the children are mirrored about its own axis. A child
    // at x = 2 turned by 30 degrees about y goes to x = -2 and -30; a turn about x looks the same
    // in a mirror and stays.
    for (const auto& child : node.children) {
      child->position.x = -child->position.x;
      child->angles.y = -child->angles.y;
      child->angles.z = -child->angles.z;
      for (ComponentPlan& component : child->components) MirrorComponent(component);
      Mirror(*child);
    }
  }

  /// [x, y, z], or a short form: [x, z] for a place on the ground, one number for a turn about the vertical axis or for
  /// a uniform scale.
  vec3 Vector(const Part& part, vec3 otherwise, std::size_t shortSize, vec3 (*fromShort)(const float* numbers)) {
    const ContentValue value = Resolve(part);
    const Json& json = *value.json;
    // Anything but a list or a number counts as 0 and is refused. The size is checked before the
    // loop, which keeps the index within the three numbers.
    const std::size_t size = json.is_array() ? json.size() : json.is_number() ? 1 : 0;
    float numbers[3] = {};
    bool isRight = size == 3 || size == shortSize;
    for (std::size_t i = 0; i < size && isRight; ++i) {
      const Json& number = json.is_array() ? json[i] : json;
      isRight = number.is_number();
      if (isRight) numbers[i] = number.get<float>();
    }
    if (isRight) return size == 3 ? vec3(numbers[0], numbers[1], numbers[2]) : fromShort(numbers);
    Complain(part, shortSize == 1 ? "a number or [x, y, z] expected" : "[x, z] or [x, y, z] expected");
    return otherwise;
  }

  template <class T>
  T Resolved(const Part& part, T otherwise) {
    // The value is copied out before the temporary result of Resolve is gone.
    try {
      return Resolve(part).json->template get<T>();
    } catch (const Json::exception&) {
      Complain(part, std::is_same_v<T, bool>   ? "true or false expected"
                     : std::is_arithmetic_v<T> ? "number expected"
                                               : "text expected");
      return otherwise;
    }
  }

  /// The value with its parameters put in, and the place where it was written; for "$name" alone, that is where the
  /// parameter got its value.
  ContentValue Resolve(const Part& part) {
    // This pointer shares ownership of the whole document but points at the value inside it, so
    // the plan stays valid after the planner is gone.
    if (!NamesParameter(part.json)) return {{part.document, &part.json}, part.Place()};  // most values need no copy
    const std::string* text = part.json.is_string() ? &part.json.get_ref<const std::string&>() : nullptr;
    // An unknown name falls through to Substitute, which reports it.
    const ContentValue* given = text && text->starts_with('$') ? part.parameters.Find(text->substr(1)) : nullptr;
    return given ? *given : ContentValue{std::make_shared<const Json>(Substitute(part)), part.Place()};
  }

  /// A copy with the parameters put in: "$name" alone becomes its value, "${name}" is replaced inside a text.
  Json Substitute(const Part& part) {
    if (!NamesParameter(part.json)) return part.json;
    if (part.json.is_string()) return SubstituteText(part, part.json.get_ref<const std::string&>());
    // Starts as an empty list or object of the same kind. Keys are taken over unchanged.
    Json copy(part.json.type());
    if (part.json.is_array()) {
      for (const Json& value : part.json) copy.push_back(Substitute(part.At(value)));
    } else {
      for (const auto& [name, value] : Members(part.json)) copy[name] = Substitute(part.At(value));
    }
    return copy;
  }

  Json SubstituteText(const Part& part, const std::string& text) {
    const auto isLetter = [](char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'); };
    // The whole text is a parameter, so the type of its value is kept: "$size" can become the
    // number 3. "$5" does not start with a letter and remains text.
    if (text.size() > 1 && text[0] == '$' && isLetter(text[1])) return ValueOf(part, text.substr(1));
    std::string result;
    std::size_t from = 0;
    // With number = 12, "Room ${number}" finds the mark at 5 and the brace at 13, takes the 6
    // letters from 7 on, and gives "Room 12". Inserted text is not searched again, and a "${"
    // without its "}" is left as it is.
    for (std::size_t at; (at = text.find("${", from)) != std::string::npos;) {
      const std::size_t end = text.find('}', at);
      if (end == std::string::npos) break;
      const Json value = ValueOf(part, text.substr(at + 2, end - at - 2));
      result.append(text, from, at - from).append(value.is_string() ? value.get<std::string>() : value.dump());
      from = end + 1;
    }
    return result + text.substr(from);
  }

  // The values were resolved when they were stored, so they are used as they are. For an unknown
  // name the problem is noted and an empty text lets the plan go on.
  Json ValueOf(const Part& part, const std::string& parameter) {
    if (const ContentValue* found = part.parameters.Find(parameter)) return *found->json;
    Complain(part, fmt::format("there is no parameter \"{}\" here", parameter));
    return "";
  }

  const Assets& _assets;
  std::vector<ContentProblem>& _problems;
  // References to these entries are held while nested prefabs add more, so the container must not
  // move its elements.
  std::map<std::string, std::shared_ptr<const Document>> _documents;
  std::vector<std::string> _open;  // prefabs that are being read, outermost first
};

}  // namespace

// The first part of a path may lie at any depth, and the rest is looked for below it. For
// "Desk/Bell" the first Desk found decides, even if another one has a Bell.
NodePlan* NodePlan::Find(std::string_view path) {
  const std::size_t slash = path.find('/');
  if (slash != std::string_view::npos) {
    NodePlan* first = Find(path.substr(0, slash));
    return first ? first->Find(path.substr(slash + 1)) : nullptr;
  }
  // Direct children come before deeper nodes of the same name.
  for (const auto& child : children) {
    if (child->name == path) return child.get();
  }
  for (const auto& child : children) {
    if (NodePlan* found = child->Find(path)) return found;
  }
  return nullptr;
}

// Without a user there is no "with": parameters have their defaults, and a missing file of the
// prefab itself throws to the caller.
std::unique_ptr<NodePlan> PlanPrefab(const Assets& assets, std::string_view key,
                                     std::vector<ContentProblem>& problems) {
  return Planner(assets, problems).Prefab(key, LastPart(key), nullptr);
}

std::vector<std::unique_ptr<NodePlan>> PlanScene(const Assets& assets, std::string_view name,
                                                 std::vector<ContentProblem>& problems) {
  Planner planner(assets, problems);
  const auto& document = planner.Read("scenes", name);
  // A scene has no parameters, so a "$name" in it is reported as unknown, except in the "with" of
  // a prefab's own file.
  const Parameters none;
  const Part scene{document, *document->json, none};
  std::vector<std::unique_ptr<NodePlan>> nodes;
  if (!scene.json.is_object() || !scene.json.contains("nodes")) {
    planner.Complain(scene, "a scene is an object with \"nodes\"");
    return nodes;
  }
  // Unknown fields are reported, but the nodes are still planned.
  for (const auto& [field, value] : scene.json.items()) {
    if (field != "nodes") planner.Complain(scene.Below(field), "unknown field");
  }
  planner.Children(scene.Below("nodes"), nodes);
  return nodes;
}

}  // namespace engine
