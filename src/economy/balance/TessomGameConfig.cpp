/*
 * Turns the remote document into a ready configuration and caches it. Remote compares the
 * publisher's revision with the one it last read; on a change Read starts from the built-in
 * values, lays the document over them and puts numbers that break their limits back. The list of
 * keys in the header is expanded here twice, once to name the fields for the reader and once to
 * check them, so neither place needs an edit when a key is added. Errors are logged key by key and
 * leave the other keys in force.
 */
#include "economy/balance/TessomGameConfig.h"

#include <algorithm>
#include <iterator>
#include <nlohmann/json.hpp>

#include "economy/balance/Limits.h"
#include "engine/base/Log.h"
#include "engine/data/Records.h"
#include "kit/Kit.h"

namespace game {

namespace {

/// Numbers outside their limits fall back to the built-in ones.
void KeepInLimits(std::string_view name, auto& value, const auto& builtIn) {
  // Strings and optional documents have no numeric limits. The condition is decided at compile
  // time, so for those types the body isn't compiled and Check needs no overload for them.
  if constexpr (std::is_arithmetic_v<std::remove_reference_t<decltype(value)>>) {
    // A key with an entry of its own in kOfNumbers is held to that range, and the others to the
    // general kNumber. The search is by the spelling of the key, so renaming a key means renaming
    // its entry too, or the general range applies.
    const auto* own = std::ranges::find(limits::kOfNumbers, name, &limits::OfNumber::name);
    try {
      (own == std::end(limits::kOfNumbers) ? limits::kNumber : own->limits).Check(value);
    } catch (const std::exception& error) {
      engine::LogError("Remote configuration/{}: {}", name, error.what());
      // Falls back to the built-in number instead of clamping to the nearest limit. For
      // inactivitySec a refused value gives 20, whatever its size was.
      value = builtIn;
    }
  }
}

/// A key that can't be read keeps its built-in value; all others still apply.
TessomGameConfig Read(const std::string& document) {
  // Starts with the built-in values, so keys that the document doesn't mention need no further
  // handling.
  TessomGameConfig config;
  // A document nested too deeply isn't parsed at all and goes on as a null value. The last two
  // arguments of parse turn exceptions off and allow comments, so a syntax error gives a discarded
  // value and not a throw; both cases end in the error below.
  const auto json =
      engine::IsNestedTooDeeply(document) ? engine::Json() : engine::Json::parse(document, nullptr, false, true);
  engine::ReadLog log(false);
  if (!engine::ReadFields(json, *engine::FieldsOf<TessomGameConfig>(), &config, log)) {
    engine::LogError("The remote configuration is no JSON object");
  }
  for (const auto& error : log.errors) engine::LogError("Remote configuration{}: {}", error.place, error.text);
  // A second, untouched copy is needed because config may already hold the remote numbers at this
  // point.
  const TessomGameConfig builtIn;
// Expands to one call per key, with the name as text for the log and for the search of its limits,
// as in KeepInLimits("inactivitySec", config.inactivitySec, builtIn.inactivitySec).
#define STARTUP_KEY_CHECK(Type, name, value) KeepInLimits(#name, config.name, builtIn.name);
  STARTUP_REMOTE_KEYS(STARTUP_KEY_CHECK)
#undef STARTUP_KEY_CHECK
  return config;
}

}  // namespace

void TessomGameConfig::Describe(engine::Fields<TessomGameConfig>& fields) {
// The member name itself becomes the JSON key, so the two can't drift apart, and the case of the
// letters in the list is that of the remote key.
#define STARTUP_KEY_FIELD(Type, name, value) fields.Add<&TessomGameConfig::name>(#name);
  STARTUP_REMOTE_KEYS(STARTUP_KEY_FIELD)
#undef STARTUP_KEY_FIELD
}

// The result refers to one static object that is overwritten when the revision changes. The
// reference stays valid, but a pointer or view into one of its strings may not survive a later
// call.
const TessomGameConfig& Remote() {
  static TessomGameConfig config;
  // Starts at a value that differs from the 0 used without a kit, so the first call gets past the
  // comparison below even then.
  static int revision = -1;
  // Revision 0 stands for no document, which is also what is assumed while the kit doesn't exist
  // yet. That makes the function usable during startup.
  const int current = kit::Kit::Exists() ? kit::Kit::Get().publisher.RemoteRevision() : 0;
  if (current != revision) {
    // Kit::Get is reached only with a revision other than 0, which implies that the kit exists. If
    // the revision goes back to 0, the built-in values return.
    config = current ? Read(kit::Kit::Get().publisher.RemoteDocument()) : TessomGameConfig();
    // Stored even if the document couldn't be read, so a broken one is parsed and logged once per
    // revision and not at each call.
    revision = current;
  }
  return config;
}

}  // namespace game
