#pragma once

#include <filesystem>

#include "kit/Adverts.h"
#include "kit/Notifications.h"
#include "kit/Publisher.h"
#include "kit/SignIn.h"
#include "kit/Store.h"
#include "kit/Texts.h"

namespace kit {

/// The game's ports to the outside, one at a time, reached from everywhere. Lives inside the life of the engine's App.
class Kit {
 public:
  /// `saveFolder` empty: nothing is written.
  explicit Kit(const std::filesystem::path& saveFolder = {});
  ~Kit();
  Kit(const Kit&) = delete;
  Kit& operator=(const Kit&) = delete;

  static Kit& Get();
  static bool Exists();

  Publisher publisher;
  Texts texts;
  Adverts adverts;
  Store store;
  SignIn signIn;
  Notifications notifications;
};

/// Lets content be checked.
void RegisterKitTypes();

}  // namespace kit
