#pragma once

#include <filesystem>

namespace engine {

/// Keeps a folder for this run of the program. The system ends it with the program, however that ends.
class FolderLock {
 public:
  explicit FolderLock(const std::filesystem::path& folder);
  ~FolderLock();
  FolderLock(const FolderLock&) = delete;
  FolderLock& operator=(const FolderLock&) = delete;

  /// Another one has it.
  bool IsTaken() const { return _isTaken; }

 private:
  int _file = -1;  // none on a disk that takes no files
  bool _isTaken = false;
};

}  // namespace engine
