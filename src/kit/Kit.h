#pragma once

#include <filesystem>
#include <memory>

#include "kit/Adverts.h"
#include "kit/Backend.h"
#include "kit/Downloads.h"
#include "kit/Notifications.h"
#include "kit/Publisher.h"
#include "kit/ReportPost.h"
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
  std::unique_ptr<Backend> backend;  // the player's account there; none while he has none
  Backend::Pace backendPace;
  std::unique_ptr<ReportPost> reportPost;  // to the backend; none: reports stay on this device
  std::unique_ptr<Downloads> downloads;    // of content; none: all of it came with the game
};

/// Lets content be checked.
void RegisterKitTypes();

}  // namespace kit
