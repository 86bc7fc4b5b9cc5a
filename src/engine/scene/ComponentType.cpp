/*
 * Hands out the numbers of component types and keeps a list of the types registered by name, which
 * is searched from the front.
 */
#include <algorithm>
#include <string>

#include "engine/scene/Component.h"

namespace engine {

namespace {

// Being local to a function, the list exists from the first call on, even while other globals are
// still being set up.
std::vector<const ComponentType*>& KnownTypes() {
  static std::vector<const ComponentType*> types;
  return types;
}

}  // namespace

int detail::NewComponentNumber() {
  static int last = 0;
  // Numbers run from 1 to 1023, because they index arrays of 1024 entries.
  if (++last >= kMostComponentTypes) throw std::logic_error("too many component types; raise kMostComponentTypes");
  return last;
}

void detail::RegisterComponentType(ComponentType& type, std::string_view name) {
  type.name = name;
  const ComponentType* known = FindComponentType(name);
  if (known == &type) return;
  if (known) throw std::logic_error("two kinds of component are called " + std::string(name));
  KnownTypes().push_back(&type);
}

const ComponentType* FindComponentType(std::string_view name) {
  const auto it = std::ranges::find(KnownTypes(), name, &ComponentType::name);
  return it == KnownTypes().end() ? nullptr : *it;
}

std::vector<const ComponentType*> AllComponentTypes() { return KnownTypes(); }

}  // namespace engine
