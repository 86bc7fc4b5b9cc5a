/*
 * Serves the default JSON documents as compact strings. Each is read from the remote folder on
 * first use and then kept until the program ends, including the empty string that stands for a
 * failed read.
 */
#include "startup/DefaultDocuments.h"

#include <map>
#include <nlohmann/json.hpp>

#include "engine/App.h"
#include "engine/assets/Assets.h"
#include "engine/base/Log.h"
#include "kit/Files.h"

namespace startup {

namespace {

/// Compact and without comments: what a remote server would send.
std::string ReadDocument(std::string_view key) {
  const auto file = engine::App::Get().assets.Folder() / "remote" / (std::string(key) + ".json");
  try {
    // A missing file becomes empty text, which doesn't parse and so ends in the handler below. The
    // last two arguments make errors throw and comments be skipped.
    engine::Json document = engine::Json::parse(kit::ReadFile(file).value_or(""), nullptr, true, true);
    if (key == "playerUpgradesInfo") {  // documents within a document
      for (engine::Json& part : document) part = part.dump();
    }
    return document.dump();
  } catch (const std::exception& error) {
    engine::LogError("{}: {}", file.string(), error.what());
    return {};
  }
}

}  // namespace

const std::string& DefaultDocument(std::string_view key) {
  // Map entries don't move when others are added, so the returned references stay valid.
  static std::map<std::string, std::string, std::less<>> documents;
  const auto found = documents.find(key);
  if (found != documents.end()) return found->second;
  return documents.emplace(key, ReadDocument(key)).first->second;
}

}  // namespace startup
