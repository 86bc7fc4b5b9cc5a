#include "kit/Kit.h"

#include <stdexcept>

#include "engine/App.h"
#include "engine/assets/Assets.h"

namespace kit {

namespace {

Kit* current = nullptr;

const std::filesystem::path& Content() { return engine::App::Get().assets.Folder(); }

}  // namespace

Kit::Kit(const std::filesystem::path& saveFolder)
    : publisher(Content(), saveFolder), texts(Content()), adverts(publisher), store(Content(), saveFolder) {
  if (current) throw std::logic_error("there is a kit already");
  current = this;
}

Kit::~Kit() { current = nullptr; }

Kit& Kit::Get() {
  if (!current) throw std::logic_error("there is no kit");
  return *current;
}

bool Kit::Exists() { return current != nullptr; }

}  // namespace kit
