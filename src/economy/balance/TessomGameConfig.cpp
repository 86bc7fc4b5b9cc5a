#include "economy/balance/TessomGameConfig.h"

#include <nlohmann/json.hpp>

#include "engine/base/Log.h"
#include "engine/data/Records.h"
#include "kit/Kit.h"

namespace game {

namespace {

/// One key that can't be read leaves its built-in value, and all others apply.
TessomGameConfig Read(const std::string& document) {
  TessomGameConfig config;
  const auto json = engine::Json::parse(document, nullptr, false, true);
  engine::ReadLog log(false);
  if (!engine::ReadFields(json, *engine::FieldsOf<TessomGameConfig>(), &config, log)) {
    engine::LogError("The remote configuration is no JSON object");
  }
  for (const auto& error : log.errors) engine::LogError("Remote configuration{}: {}", error.place, error.text);
  return config;
}

}  // namespace

const TessomGameConfig& Remote() {
  static TessomGameConfig config;
  static int revision = -1;
  const int current = kit::Kit::Exists() ? kit::Kit::Get().publisher.RemoteRevision() : 0;
  if (current != revision) {
    config = current ? Read(kit::Kit::Get().publisher.RemoteDocument()) : TessomGameConfig();
    revision = current;
  }
  return config;
}

}  // namespace game
