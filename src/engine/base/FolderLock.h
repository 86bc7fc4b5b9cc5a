#pragma once

#include <filesystem>

namespace engine {

/// Reserves a folder for this process. The system releases it when the process ends, however that happens.
class FolderLock {
 public:
  explicit FolderLock(const std::filesystem::path& folder);
  ~FolderLock();
  FolderLock(const FolderLock&) = delete;
  FolderLock& operator=(const FolderLock&) = delete;

  /// Another process has reserved it.
  bool IsTaken() const { return _isTaken; }

 private:
  int _file = -1;  // -1 when the folder can't be opened; then nothing is locked
  bool _isTaken = false;
};

}  // namespace engine
