/*
 * Packs the regular files below a folder into a tar compressed with zstd, and unpacks such a file
 * again, both through libarchive. The library's handles sit in unique pointers, so they are freed
 * when Check turns a failed call into an exception. Unpack sends each entry through PlaceOf before
 * it creates anything for it.
 */
#include "kit/Archive.h"

#include <archive.h>
#include <archive_entry.h>
#include <fmt/core.h>

#include <algorithm>
#include <array>
#include <fstream>
#include <iterator>
#include <memory>
#include <vector>

namespace kit {

namespace {

namespace fs = std::filesystem;

constexpr std::size_t kBlock = 64 << 10;

// The library's results fall as they get worse: OK is 0, WARN -20, FAILED -25, FATAL -30. Warnings
// therefore pass, and only what lies below them throws.
void Check(archive* opened, int result) {
  if (result < ARCHIVE_WARN) throw std::runtime_error(archive_error_string(opened));
}

/// Where an entry goes; throws when that isn't inside the folder.
fs::path PlaceOf(archive_entry* entry, const fs::path& folder) {
  // The name is null when it can't be given as UTF-8; it then counts as empty and is refused
  // below.
  const char* name = archive_entry_pathname_utf8(entry);
  const fs::path path = name ? name : "";
  const auto type = archive_entry_filetype(entry);
  const bool isPlain = (type == AE_IFREG || type == AE_IFDIR) && !archive_entry_hardlink(entry);
  // Compares whole parts of the path: "a/../b" is refused, while "a..b" is an ordinary name.
  if (path.empty() || path.is_absolute() || std::ranges::find(path, "..") != path.end() || !isPlain) {
    throw std::runtime_error(fmt::format("the archive has an unsafe entry, \"{}\"", path.string()));
  }
  return folder / path;
}

}  // namespace

void Pack(const fs::path& folder, const fs::path& file) {
  std::vector<fs::path> files;
  for (const auto& entry : fs::recursive_directory_iterator(folder)) {
    if (entry.is_regular_file()) files.push_back(entry.path());
  }
  // A directory is listed in no fixed order, so without sorting the same content could give
  // different archives.
  std::ranges::sort(files);
  const std::unique_ptr<archive, decltype(&archive_write_free)> packed(archive_write_new(), &archive_write_free);
  Check(packed.get(), archive_write_set_format_pax_restricted(packed.get()));
  Check(packed.get(), archive_write_add_filter_zstd(packed.get()));
  Check(packed.get(), archive_write_open_filename(packed.get(), file.c_str()));
  for (const fs::path& source : files) {
    std::ifstream stream(source, std::ios::binary);
    const std::string content{std::istreambuf_iterator<char>(stream), {}};
    const std::unique_ptr<archive_entry, decltype(&archive_entry_free)> entry(archive_entry_new(), &archive_entry_free);
    archive_entry_set_pathname_utf8(entry.get(), source.lexically_relative(folder).c_str());
    archive_entry_set_filetype(entry.get(), AE_IFREG);
    // A fixed mode, and no modification time, keep the state of the disk out of the archive.
    archive_entry_set_perm(entry.get(), 0644);
    // Tar stores the size ahead of the data, so it must be known before the header is written.
    archive_entry_set_size(entry.get(), static_cast<la_int64_t>(content.size()));
    Check(packed.get(), archive_write_header(packed.get(), entry.get()));
    // This call returns a count of bytes or a negative number, so a failure is passed on as a
    // fatal result.
    if (archive_write_data(packed.get(), content.data(), content.size()) < 0) Check(packed.get(), ARCHIVE_FATAL);
  }
  // Closing writes what is still buffered; left to the deleter, a failure here would go unnoticed.
  Check(packed.get(), archive_write_close(packed.get()));
}

void Unpack(const fs::path& file, const fs::path& folder) {
  const std::unique_ptr<archive, decltype(&archive_read_free)> packed(archive_read_new(), &archive_read_free);
  Check(packed.get(), archive_read_support_format_tar(packed.get()));
  Check(packed.get(), archive_read_support_filter_zstd(packed.get()));
  Check(packed.get(), archive_read_open_filename(packed.get(), file.c_str(), kBlock));
  std::array<char, kBlock> block{};
  archive_entry* entry = nullptr;
  while (true) {
    const int result = archive_read_next_header(packed.get(), &entry);
    // The end is no error to Check, so it must be recognised first.
    if (result == ARCHIVE_EOF) return;
    Check(packed.get(), result);
    const fs::path place = PlaceOf(entry, folder);
    if (archive_entry_filetype(entry) == AE_IFDIR) {
      fs::create_directories(place);
      continue;
    }
    // Pack stores no entries for folders, so the parents of each file are made here.
    fs::create_directories(place.parent_path());
    std::ofstream stream(place, std::ios::binary);
    la_ssize_t count = 0;
    while ((count = archive_read_data(packed.get(), block.data(), block.size())) > 0) stream.write(block.data(), count);
    if (count < 0) Check(packed.get(), ARCHIVE_FATAL);
    // Flushing brings out a full disk now; the stream's destructor would swallow that error.
    if (!stream.flush()) throw std::runtime_error(place.string() + " can't be written");
  }
}

}  // namespace kit
