/*
 * Keeps the address of the one living kit, so that code without a reference can reach it. The
 * constructor sets the pointer and the destructor clears it, after which another kit may be made.
 */
#include "kit/Kit.h"

#include <stdexcept>

#include "engine/App.h"
#include "engine/assets/Assets.h"
#include "engine/data/ConfigTypes.h"
#include "kit/Calendar.h"

namespace kit {

namespace {

Kit* current = nullptr;

}  // namespace

Kit::Kit(const std::filesystem::path& saveFolder)
    : publisher(saveFolder), texts(engine::App::Get().assets.Folder()), adverts(publisher), store(saveFolder) {
  // An object whose constructor throws is never destroyed, so the first kit stays current.
  if (current) throw std::logic_error("there is a kit already");
  current = this;
}

Kit::~Kit() { current = nullptr; }

Kit& Kit::Get() {
  if (!current) throw std::logic_error("there is no kit");
  return *current;
}

bool Kit::Exists() { return current != nullptr; }

void RegisterKitTypes() {
  engine::RegisterConfig<PublisherSettings>("Publisher");
  engine::RegisterConfig<StorePrices>("Store");
  engine::RegisterConfig<Calendar>("Calendar");
}

}  // namespace kit
