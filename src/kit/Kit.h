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

/// The outside services that the game uses: a single instance, reached from everywhere. The engine's App must outlive
/// it.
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
  std::unique_ptr<Backend> backend;  // the player's account at the game's backend; null while he has none
  Backend::Pace backendPace;
  std::unique_ptr<ReportPost> reportPost;  // sends reports to the backend; null: they stay on this device
  std::unique_ptr<Downloads> downloads;    // downloads content; null: all content came with the game
};

/// Registers the kit's configuration files with the content checker.
void RegisterKitTypes();

}  // namespace kit
