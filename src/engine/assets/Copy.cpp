/*
 * Copies a node tree in two passes. The first makes the nodes and components and maps each
 * original to its copy; the second copies the field values. By then the map is complete, so a
 * reference to a part of the tree that comes later can be turned to its copy as well.
 */
#include <unordered_map>

#include "engine/assets/Build.h"

namespace engine {

namespace {

/// Whether values of a type can't simply be assigned: references must point into the copy, and the copy needs its own
/// objects behind pointers.
bool HasParts(const ValueType& type) {
  static std::unordered_map<const ValueType*, bool> known;
  const auto [entry, isNew] = known.emplace(&type, true);  // for now: a type that contains itself has parts
  // This also ends the recursion: a record with a list of its own type meets itself here, gets the
  // provisional true, and so has parts.
  if (!isNew) return entry->second;
  bool has = false;
  switch (type.kind) {
    case ValueKind::NodeRef:
    case ValueKind::ComponentRef:
    case ValueKind::Pointer:
    case ValueKind::Kinds: has = true; break;
    case ValueKind::List:
    // A list of plain numbers that can be assigned is copied in one go; entries with parts need
    // the walk in CopyValue.
    case ValueKind::Map: has = !type.assign || HasParts(*type.element()); break;
    case ValueKind::Record: {
      // The lambda gets itself as a parameter because it can't call itself by name.
      const auto look = [&](const auto& self, const FieldTable& fields) -> void {
        for (const FieldTable::Base& base : fields.bases) self(self, *base.table);
        for (const Field& field : fields.fields) has = has || HasParts(*field.type);
      };
      look(look, *type.fields());
      break;
    }
    default: break;
  }
  // Looked up anew because the nested calls may have added types, and a rehash makes the iterator
  // from above invalid.
  return known[&type] = has;
}

class Copier {
 public:
  std::unique_ptr<Node> Copy(const Node& original) {
    auto copy = CopyNode(original);
    for (const auto& [from, to] : _components) {
      // The type's self gives the address that the fields are reached from, on both sides alike.
      if (from->Type().fields) CopyFields(*from->Type().fields(), to->Type().self(*to), from->Type().self(*from));
    }
    return copy;
  }

 private:
  std::unique_ptr<Node> CopyNode(const Node& original) {
    auto copy = std::make_unique<Node>(original.Name());
    copy->layers = original.layers;
    copy->SetLocalPosition(original.LocalPosition());
    copy->SetLocalRotation(original.LocalRotation());
    copy->SetLocalScale(original.LocalScale());
    copy->SetActive(original.IsActiveSelf());
    _copies[&original] = copy.get();
    for (const auto& component : original.Components()) {
      Component& made = copy->Add(component->Type());
      made.SetEnabled(component->IsEnabled());
      _copies[component.get()] = &made;
      _components.emplace_back(component.get(), &made);
    }
    for (const auto& child : original.Children()) copy->Add(CopyNode(*child));
    return copy;
  }

  void CopyFields(const FieldTable& fields, void* to, void* from) {
    // Fields of a base class are reached through a pointer to that base, which may differ from the
    // object's own address.
    for (const FieldTable::Base& base : fields.bases) CopyFields(*base.table, base.up(to), base.up(from));
    for (const Field& field : fields.fields) CopyValue(*field.type, field.address(to), field.address(from));
  }

  void CopyValue(const ValueType& type, void* to, void* from) {
    if (!HasParts(type)) {
      // A type that has no parts and can't be assigned keeps the value that the new component was
      // made with.
      if (type.assign) type.assign(to, from);
      return;
    }
    const ContainerAccess& container = type.container;
    switch (type.kind) {
      case ValueKind::NodeRef:
      case ValueKind::ComponentRef: {
        Mortal* target = type.getRef(from);
        const auto copy = _copies.find(target);
        // A target outside the tree isn't in the map, so the copy refers to the same one as the
        // original. Null isn't there either and stays null.
        type.setRef(to, copy == _copies.end() ? target : copy->second);
        break;
      }
      case ValueKind::Record: CopyFields(*type.fields(), to, from); break;
      case ValueKind::List:
      case ValueKind::Map:
      case ValueKind::Pointer:
        // A new component may already have entries by default: with 2 of those and 3 in the
        // original, the copy must end with 3, not 5.
        container.clear(to);
        for (std::size_t i = 0; i < container.count(from); ++i) {
          void* entry = container.add(to, container.keyAt ? container.keyAt(from, i) : nullptr);
          CopyValue(*type.element(), entry, container.at(from, i));
        }
        break;
      case ValueKind::Kinds:
        container.clear(to);
        for (const KindTable::Kind& kind : type.kinds()->kinds) {
          // The first kind that recognises the object decides which kind is created. If none does,
          // the value stays cleared.
          if (void* object = kind.as(from)) return CopyFields(*kind.fields(), kind.create(to), object);
        }
        break;
      default: break;
    }
  }

  std::unordered_map<const Mortal*, Mortal*> _copies;
  std::vector<std::pair<Component*, Component*>> _components;
};

}  // namespace

std::unique_ptr<Node> CopyNodes(const Node& original) { return Copier().Copy(original); }

}  // namespace engine
