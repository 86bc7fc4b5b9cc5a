/*
 * Replaces files by way of a synced temporary file and a rename, so a reader finds either the old
 * text or the new. Reading and writing report failures by throwing, with `Fail` taking the cause
 * from errno; keeping a copy is a best effort whose errors are dropped, and `PutFileAside` only
 * logs.
 */
#include "engine/base/SafeFile.h"

#include <fcntl.h>
#include <unistd.h>

#include <cerrno>
#include <cstdio>
#include <memory>
#include <system_error>

#include "engine/base/Log.h"

namespace engine {

namespace {

[[noreturn]] void Fail(const std::filesystem::path& file) {
  throw std::system_error(errno, std::generic_category(), file.string());
}

class OpenFile {
 public:
  OpenFile(const std::filesystem::path& path, int flags) : _path(path), _number(open(path.c_str(), flags, 0644)) {
    if (_number < 0) Fail(path);
  }
  ~OpenFile() {
    if (_number >= 0) close(_number);
  }
  OpenFile(const OpenFile&) = delete;
  OpenFile& operator=(const OpenFile&) = delete;

  void Write(std::string_view text) {
    while (!text.empty()) {
      // May take only part of the text, so the loop goes on with the rest; a signal before the
      // first byte gives EINTR and is tried again.
      const ssize_t written = write(_number, text.data(), text.size());
      if (written < 0 && errno == EINTR) continue;
      if (written < 0) Fail(_path);
      text.remove_prefix(static_cast<std::size_t>(written));
    }
  }
  void Sync() {
    if (fsync(_number) != 0) Fail(_path);
  }

 private:
  // Not a copy: the path must outlive this object.
  const std::filesystem::path& _path;
  int _number;
};

/// Keeps the file's current text as a copy. The previous copy stays until the new one is complete, so that there always
/// is one.
void KeepCopy(const std::filesystem::path& file, const std::filesystem::path& copy) {
  if (!FileExists(file)) return;
  const std::filesystem::path fresh = copy.string() + ".new";
  std::error_code error;
  // A leftover of an interrupted run would make the link fail.
  std::filesystem::remove(fresh, error);
  // A link copies no data, and it keeps the old text because `WriteFileAtomically` replaces `file`
  // by renaming instead of writing into it.
  std::filesystem::create_hard_link(file, fresh, error);
  if (error) std::filesystem::copy_file(file, fresh, std::filesystem::copy_options::overwrite_existing, error);
  if (!error) std::filesystem::rename(fresh, copy, error);
  std::filesystem::remove(fresh, error);  // rename() does nothing when both names link to the same file
}

}  // namespace

std::optional<std::string> ReadWholeFile(const std::filesystem::path& file) {
  const std::unique_ptr<std::FILE, int (*)(std::FILE*)> stream(std::fopen(file.c_str(), "rb"), &std::fclose);
  // ENOTDIR means that a part of the path is no folder, so the file can't exist either.
  if (!stream && (errno == ENOENT || errno == ENOTDIR)) return std::nullopt;
  if (!stream) Fail(file);
  std::string text;
  char part[1 << 16];
  while (const std::size_t count = std::fread(part, 1, sizeof(part), stream.get())) text.append(part, count);
  // fread gives 0 both at the end and on an error; only this tells them apart.
  if (std::ferror(stream.get())) Fail(file);
  return text;
}

void WriteFileAtomically(const std::filesystem::path& file, std::string_view text, const char* endingOfCopy) {
  std::filesystem::path fresh = file;
  fresh += ".new";
  const std::filesystem::path folder = file.has_parent_path() ? file.parent_path() : ".";
  std::filesystem::create_directories(folder);
  try {
    OpenFile stream(fresh, O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC);
    stream.Write(text);
    stream.Sync();
    // Before the renaming, while `file` still has the old text.
    if (endingOfCopy) KeepCopy(file, file.string() + endingOfCopy);
    std::filesystem::rename(fresh, file);
  } catch (...) {
    std::error_code ignored;
    std::filesystem::remove(fresh, ignored);
    throw;
  }
  // Outside the try block, since the temporary name is gone by now.
  OpenFile(folder, O_RDONLY | O_DIRECTORY | O_CLOEXEC).Sync();  // makes the renaming durable, too
}

void PutFileAside(const std::filesystem::path& file, bool isCopied) {
  std::string aside = file.string() + ".broken";
  // With FILE.broken and FILE.broken2 taken, this ends at FILE.broken3.
  for (int i = 2; FileExists(aside); ++i) aside = file.string() + ".broken" + std::to_string(i);
  std::error_code error;
  isCopied ? (void)std::filesystem::copy_file(file, aside, error) : std::filesystem::rename(file, aside, error);
  if (error) return LogError("{} can't be read, nor kept under another name: {}", file.string(), error.message());
  LogError("{} can't be read; it is kept as {}", file.string(), aside);
}

bool FileExists(const std::filesystem::path& file) {
  std::error_code unreadable;
  return std::filesystem::exists(file, unreadable);
}

}  // namespace engine
