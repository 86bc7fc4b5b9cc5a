/*
 * Keeps one clearing function for each registered service type and runs them from the newest to
 * the oldest.
 */
#include "core/ServiceLocator.h"

#include <cxxabi.h>

#include <cstdlib>
#include <vector>

namespace game {

namespace {

// A static inside the function exists from the first call on, whatever the order in which other
// globals are set up.
std::vector<void (*)()>& Clearers() {
  static std::vector<void (*)()> clearers;
  return clearers;
}

}  // namespace

std::string ShortTypeName(const std::type_info& type) {
  const std::unique_ptr<char, void (*)(void*)> full(abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr),
                                                    std::free);
  const std::string name = full ? full.get() : type.name();
  // Without a colon, rfind gives npos, and npos + 1 is 0: the whole name stays.
  return name.substr(name.rfind(':') + 1);
}

void ClearServices() {
  while (!Clearers().empty()) {
    const auto clear = Clearers().back();
    // Removed before the call, so that a service registered while another ends is cleared by this
    // loop as well.
    Clearers().pop_back();
    clear();
  }
}

void detail::OnClearServices(void (*clear)()) {
  std::erase(Clearers(), clear);
  Clearers().push_back(clear);
}

void detail::FailIsRegistered(const std::type_info& type) {
  throw std::logic_error("Cant register " + ShortTypeName(type) + " as service - type already registered");
}

void detail::FailIsMissing(const std::type_info& type) {
  throw std::logic_error("No " + ShortTypeName(type) + " is registered as a service");
}

}  // namespace game
