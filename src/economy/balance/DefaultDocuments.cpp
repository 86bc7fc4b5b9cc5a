#include "economy/balance/DefaultDocuments.h"

#include <map>
#include <nlohmann/json.hpp>

#include "engine/App.h"
#include "engine/assets/Assets.h"
#include "engine/base/Log.h"
#include "engine/data/Document.h"

namespace game {

namespace {

/// Compact and without comments: what a remote server would send.
std::string ReadDocument(std::string_view key) {
  const auto file = engine::App::Get().assets.Folder() / "remote" / fmt::format("{}.json", key);
  try {
    engine::Json document = *engine::Document::Read(file).json;
    if (key == "playerUpgradesInfo") {  // the server sends each part of this document as a string that contains JSON
      for (engine::Json& part : document) part = part.dump();
    }
    return document.dump();
  } catch (const std::exception& error) {
    engine::LogError(error.what());
    return {};
  }
}

}  // namespace

const std::string& DefaultDocument(std::string_view key) {
  static std::map<std::string, std::string, std::less<>> documents;
  const auto found = documents.find(key);
  return found != documents.end() ? found->second : documents.emplace(key, ReadDocument(key)).first->second;
}

}  // namespace game
