#include "engine/base/FolderLock.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>

namespace engine {

FolderLock::FolderLock(const std::filesystem::path& folder) {
  if (folder.empty()) return;
  std::error_code ignored;
  std::filesystem::create_directories(folder, ignored);
  _file = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);  // a folder can be locked even on a full disk
  _isTaken = _file >= 0 && flock(_file, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK;
}

FolderLock::~FolderLock() {
  if (_file >= 0) close(_file);
}

}  // namespace engine
