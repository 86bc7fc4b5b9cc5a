#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include <nlohmann/json_fwd.hpp>

#include "engine/base/Date.h"
#include "engine/base/Enum.h"
#include "engine/base/Math.h"
#include "engine/base/OrderedMap.h"
#include "engine/scene/Component.h"

/// The field table of a class: which of its members can be written in content and in saved records, under which names.
/// It keeps JSON out of the headers of components. A class describes itself:
///
///   struct Price {
///     Currency currency = Currency::Dollar;
///     float amount = 0;
///     static void Describe(engine::Fields<Price>& fields) {
///       fields.Add<&Price::currency>("currency").Add<&Price::amount>("amount");
///     }
///   };
///
/// Known values: bool, int, int64, float, double, text, vec2, vec3, quat (as angles), Color, Date, named enumerations,
/// other described classes, Ref to nodes and components, asset references; vector, OrderedMap, optional, shared_ptr and
/// unique_ptr of all these; and kinds (see `KindTable`).
namespace engine {

using Json = nlohmann::ordered_json;  // keeps the order of the document, on which the game depends

class FieldTable;
struct ValueType;
class ReadLog;

enum class ValueKind {
  Bool, Int, Long, Float, Double, Text, Vector2, Vector3, Rotation, Color, Date, Enum, Record, List, Map, Pointer, Kinds,
  NodeRef, ComponentRef, Asset, Custom,
};

/// How to handle a container without knowing what is in it.
struct ContainerAccess {
  std::size_t (*count)(const void* container) = nullptr;
  void* (*at)(void* container, std::size_t index) = nullptr;     // the value of an entry
  void* (*keyAt)(void* container, std::size_t index) = nullptr;  // maps only
  void* (*add)(void* container, const void* key) = nullptr;      // a new default value; the key for maps only
  void (*clear)(void* container) = nullptr;
  void (*reserve)(void* container, std::size_t count) = nullptr;  // lists and maps only
};

/// The choices for a polymorphic value: each is written with a field "kind".
struct KindTable {
  struct Kind {
    std::string_view name;
    const FieldTable* (*fields)();
    void* (*create)(void* pointer);  // fills the smart pointer with a new object, returns the object as its own class
    void* (*as)(void* pointer);      // the object as its own class; none when it is of another kind
  };
  std::vector<Kind> kinds;

  /// Registers a kind; a name that is already known keeps its first class.
  void Add(const Kind& kind);
};

/// What the readers and writers need to know of the type of a member.
struct ValueType {
  ValueKind kind = ValueKind::Custom;
  std::string_view name;
  const EnumTable* names = nullptr;
  const FieldTable* (*fields)() = nullptr;
  const ValueType* (*element)() = nullptr;
  const ValueType* (*key)() = nullptr;
  ContainerAccess container;
  const KindTable* (*kinds)() = nullptr;
  const ComponentType* (*component)() = nullptr;
  void (*setRef)(void* ref, Mortal* object) = nullptr;
  Mortal* (*getRef)(const void* ref) = nullptr;
  std::string_view folder;  // assets: where their keys are looked up
  void (*setKey)(void* asset, std::string key) = nullptr;
  const std::string& (*getKey)(const void* asset) = nullptr;
  void (*assign)(void* to, const void* from) = nullptr;  // none when the type can't be copied
  // Custom types only: they read and write themselves.
  void (*read)(void* value, const Json& json, ReadLog& log) = nullptr;
  void (*write)(const void* value, std::string& json) = nullptr;
};

/// The type record of a member's type. Specialise `ValueTypeOf` for a custom one.
template <class T>
struct ValueTypeOf;
template <class T>
const ValueType* TypeOfValue() {
  static const ValueType type = ValueTypeOf<T>::Make();
  return &type;
}

struct Field {
  std::string_view name;
  const ValueType* type;
  void* (*address)(void* object);
  bool isRequired = false;     // content without it is an error
  bool isWrittenOnly = false;  // ignored when a record is read
  std::string_view folder;     // the text is a key in this folder of content; the checker verifies that the file exists
};

class FieldTable {
 public:
  struct Base {
    const FieldTable* table;
    void* (*up)(void* object);
  };

  std::vector<Base> bases;
  std::vector<Field> fields;

  void Add(std::string_view name, const ValueType* type, void* (*address)(void* object));
  /// Finds a field here or in a base and gives its address in the object.
  const Field* Find(std::string_view name, void* object, void*& address) const;
  /// Visits all fields, bases first, in order of declaration.
  template <class Visit>
  void ForEach(void* object, Visit visit) const {
    for (const Base& base : bases) base.table->ForEach(base.up(object), visit);
    for (const Field& field : fields) visit(field, field.address(object));
  }
};

template <class T>
const FieldTable* FieldsOf();

/// Collects the fields of a class in its `Describe`.
template <class T>
class Fields {
 public:
  explicit Fields(FieldTable& table) : _table(table) {}

  template <auto member>
  Fields& Add(std::string_view name) {
    using Value = std::remove_cvref_t<decltype(std::declval<T&>().*member)>;
    _table.Add(name, TypeOfValue<Value>(), [](void* object) -> void* { return &(static_cast<T*>(object)->*member); });
    return *this;
  }
  /// Makes it an error when content lacks the field that was added last.
  Fields& Required() {
    _table.fields.back().isRequired = true;
    return *this;
  }
  /// Adds the result of a method, which is written like a field, but ignored when a record is read.
  template <auto getter>
  Fields& AddWritten(std::string_view name) {
    using Value = std::remove_cvref_t<decltype((std::declval<const T&>().*getter)())>;
    _table.Add(name, TypeOfValue<Value>(), [](void* object) -> void* {
      thread_local Value value;  // valid until the next field is written
      value = (static_cast<const T*>(object)->*getter)();
      return &value;
    });
    _table.fields.back().isWrittenOnly = true;
    return *this;
  }
  /// The field that was added last holds keys of files in this folder of content, such as "models".
  Fields& KeyIn(std::string_view folder) {
    _table.fields.back().folder = folder;
    return *this;
  }
  /// The fields of a base class come first.
  template <class Base>
  Fields& Inherit() {
    _table.bases.push_back({FieldsOf<Base>(), [](void* object) -> void* {
                              return static_cast<Base*>(static_cast<T*>(object));
                            }});
    return *this;
  }

 private:
  FieldTable& _table;
};

template <class T>
concept Described = requires(Fields<T>& fields) { T::Describe(fields); };

template <class T>
const FieldTable* FieldsOf() {
  static const FieldTable table = [] {
    FieldTable made;
    if constexpr (Described<T>) {
      Fields<T> fields(made);
      T::Describe(fields);
    }
    return made;
  }();
  return &table;
}

/// Makes a component known to content under this name. Each floor and each feature has one function that registers its
/// components.
template <class T>
void RegisterComponent(std::string_view name) {
  detail::componentType<T>.fields = &FieldsOf<T>;
  detail::RegisterComponentType(detail::componentType<T>, name);
}

/// Lists the classes that a `shared_ptr<Base>` or `unique_ptr<Base>` may hold, in `static void Base::DescribeKinds`:
///   static void DescribeKinds(engine::KindsFor<std::shared_ptr<ICondition>>& kinds) {
///     kinds.Add<AlwaysLocked>("AlwaysLocked");
///   }
template <class Pointer>
class KindsFor {
 public:
  explicit KindsFor(KindTable& table) : _table(table) {}
  /// Registers a class; a name that is already known keeps its first one.
  template <class T>
  KindsFor& Add(std::string_view name) {
    using Base = typename Pointer::element_type;
    _table.Add({name, &FieldsOf<T>,
                [](void* pointer) -> void* {
                  T* made = new T;
                  static_cast<Pointer*>(pointer)->reset(made);
                  return made;
                },
                [](void* pointer) -> void* {
                  Base* object = static_cast<Pointer*>(pointer)->get();
                  return dynamic_cast<T*>(object);
                }});
    return *this;
  }

 private:
  KindTable& _table;
};

namespace detail {

template <class Pointer>
KindTable& KindsOf() {
  static KindTable table = [] {
    KindTable made;
    KindsFor<Pointer> kinds(made);
    Pointer::element_type::DescribeKinds(kinds);
    return made;
  }();
  return table;
}

}  // namespace detail

/// Registers another class that a `shared_ptr<Base>` may hold: one on a higher floor, which `Base::DescribeKinds` can't
/// name.
template <class Base, class T>
void RegisterKind(std::string_view name) {
  KindsFor<std::shared_ptr<Base>>(detail::KindsOf<std::shared_ptr<Base>>()).template Add<T>(name);
}

// ---------------------------------------------------------------------------------------------------------------------

namespace detail {

template <class T, bool canCopy = std::is_copy_assignable_v<T>>
ValueType SimpleType(ValueKind kind, std::string_view name) {
  ValueType type;
  type.kind = kind;
  type.name = name;
  if constexpr (canCopy) {
    type.assign = [](void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); };
  }
  return type;
}

template <class Pointer>
ValueType PointerType() {
  using Value = typename Pointer::element_type;
  if constexpr (requires(KindsFor<Pointer>& kinds) { Value::DescribeKinds(kinds); }) {
    ValueType type = SimpleType<Pointer>(ValueKind::Kinds, "object with a kind");
    type.kinds = []() -> const KindTable* { return &KindsOf<Pointer>(); };
    type.container.clear = [](void* p) { static_cast<Pointer*>(p)->reset(); };
    return type;
  } else {
    ValueType type = SimpleType<Pointer>(ValueKind::Pointer, "object");
    type.element = &TypeOfValue<Value>;
    type.container.count = [](const void* p) -> std::size_t { return *static_cast<const Pointer*>(p) ? 1 : 0; };
    type.container.at = [](void* p, std::size_t) -> void* { return static_cast<Pointer*>(p)->get(); };
    type.container.add = [](void* p, const void*) -> void* {
      static_cast<Pointer*>(p)->reset(new Value());
      return static_cast<Pointer*>(p)->get();
    };
    type.container.clear = [](void* p) { static_cast<Pointer*>(p)->reset(); };
    return type;
  }
}

}  // namespace detail

#define ENGINE_SIMPLE_VALUE(Type, Kind, Name)                                             \
  template <>                                                                             \
  struct ValueTypeOf<Type> {                                                              \
    static ValueType Make() { return detail::SimpleType<Type>(ValueKind::Kind, Name); }   \
  };
ENGINE_SIMPLE_VALUE(bool, Bool, "true or false")
ENGINE_SIMPLE_VALUE(int, Int, "whole number")
ENGINE_SIMPLE_VALUE(std::int64_t, Long, "whole number")
ENGINE_SIMPLE_VALUE(float, Float, "number")
ENGINE_SIMPLE_VALUE(double, Double, "number")
ENGINE_SIMPLE_VALUE(std::string, Text, "text")
ENGINE_SIMPLE_VALUE(vec2, Vector2, "[x, y]")
ENGINE_SIMPLE_VALUE(vec3, Vector3, "[x, y, z]")
ENGINE_SIMPLE_VALUE(quat, Rotation, "[pitch, yaw, roll] in degrees")
ENGINE_SIMPLE_VALUE(Color, Color, "colour as #RRGGBB or a palette name")
ENGINE_SIMPLE_VALUE(Date, Date, "date")
#undef ENGINE_SIMPLE_VALUE

template <NamedEnum E>
struct ValueTypeOf<E> {
  static ValueType Make() {
    ValueType type = detail::SimpleType<E>(ValueKind::Enum, TableOf(E{}).Name());
    static_assert(sizeof(E) == sizeof(int));
    type.names = &TableOf(E{});
    return type;
  }
};

template <Described T>
struct ValueTypeOf<T> {
  static ValueType Make() {
    ValueType type = detail::SimpleType<T>(ValueKind::Record, "object");
    type.fields = &FieldsOf<T>;
    return type;
  }
};

template <class T>
struct ValueTypeOf<std::vector<T>> {
  using List = std::vector<T>;
  static ValueType Make() {
    ValueType type = detail::SimpleType<List, std::is_copy_constructible_v<T>>(ValueKind::List, "list");
    type.element = &TypeOfValue<T>;
    type.container.count = [](const void* list) { return static_cast<const List*>(list)->size(); };
    type.container.at = [](void* list, std::size_t i) -> void* { return &(*static_cast<List*>(list))[i]; };
    type.container.add = [](void* list, const void*) -> void* { return &static_cast<List*>(list)->emplace_back(); };
    type.container.clear = [](void* list) { static_cast<List*>(list)->clear(); };
    type.container.reserve = [](void* list, std::size_t count) { static_cast<List*>(list)->reserve(count); };
    return type;
  }
  static_assert(!std::is_same_v<T, bool>, "a vector of bool has no addresses; use a vector of int");
};

template <class K, class V>
struct ValueTypeOf<OrderedMap<K, V>> {
  using Map = OrderedMap<K, V>;
  static ValueType Make() {
    ValueType type = detail::SimpleType<Map>(ValueKind::Map, "object");
    type.element = &TypeOfValue<V>;
    type.key = &TypeOfValue<K>;
    type.container.count = [](const void* map) { return static_cast<const Map*>(map)->Size(); };
    type.container.at = [](void* map, std::size_t i) -> void* { return &(static_cast<Map*>(map)->begin() + i)->second; };
    type.container.keyAt = [](void* map, std::size_t i) -> void* {
      return &(static_cast<Map*>(map)->begin() + i)->first;
    };
    type.container.add = [](void* map, const void* key) -> void* {
      return &(*static_cast<Map*>(map))[*static_cast<const K*>(key)];
    };
    type.container.clear = [](void* map) { static_cast<Map*>(map)->Clear(); };
    type.container.reserve = [](void* map, std::size_t count) { static_cast<Map*>(map)->Reserve(count); };
    return type;
  }
};

template <class T>
struct ValueTypeOf<std::optional<T>> {
  using Optional = std::optional<T>;
  static ValueType Make() {
    ValueType type = detail::SimpleType<Optional>(ValueKind::Pointer, TypeOfValue<T>()->name);
    type.element = &TypeOfValue<T>;
    type.container.count = [](const void* p) -> std::size_t { return *static_cast<const Optional*>(p) ? 1 : 0; };
    type.container.at = [](void* p, std::size_t) -> void* { return &**static_cast<Optional*>(p); };
    type.container.add = [](void* p, const void*) -> void* { return &static_cast<Optional*>(p)->emplace(); };
    type.container.clear = [](void* p) { static_cast<Optional*>(p)->reset(); };
    return type;
  }
};

template <class T>
struct ValueTypeOf<std::shared_ptr<T>> {
  static ValueType Make() { return detail::PointerType<std::shared_ptr<T>>(); }
};
template <class T>
struct ValueTypeOf<std::unique_ptr<T>> {
  static ValueType Make() { return detail::PointerType<std::unique_ptr<T>>(); }
};

template <class T>
struct ValueTypeOf<Ref<T>> {
  static ValueType Make() {
    constexpr bool isNode = std::is_same_v<T, Node>;
    ValueType type = detail::SimpleType<Ref<T>>(isNode ? ValueKind::NodeRef : ValueKind::ComponentRef,
                                                isNode ? "path of a node" : "path of a node with this component");
    if constexpr (!isNode) type.component = [] { return &TypeOfComponent<T>(); };
    type.setRef = [](void* ref, Mortal* object) { *static_cast<Ref<T>*>(ref) = static_cast<T*>(object); };
    type.getRef = [](const void* ref) -> Mortal* { return static_cast<const Ref<T>*>(ref)->Get(); };
    return type;
  }
};

}  // namespace engine
