/*
 * Fetches archives in pieces and turns them into folders that are ready to use. Fetch leads:
 * LearnSize makes sure that the index knows the bundle, FetchPiece adds to the ".part" file until
 * it has the size from the index, and Install checks and unpacks it. Progress lives on the disk,
 * where the length of the part tells where to resume and the folder tells that the bundle is here.
 * Only the index is kept in memory.
 */
#include "kit/Downloads.h"

#include <fmt/core.h>

#include <algorithm>
#include <fstream>

#include "engine/App.h"
#include "engine/base/Log.h"
#include "engine/base/SafeFile.h"
#include "engine/data/Records.h"
#include "engine/web/Web.h"
#include "kit/Archive.h"
#include "kit/Sha256.h"

namespace kit {

namespace {

namespace fs = std::filesystem;

/// The bytes to ask for in one request: few enough for visible progress, even on a slow connection.
std::int64_t PieceOf(std::int64_t size) { return std::clamp<std::int64_t>(size / 40, 8 << 10, 256 << 10); }

// A missing file counts as 0 bytes, so a new download begins like a resumed one.
std::int64_t SizeOfFile(const fs::path& file) {
  std::error_code isMissing;
  const auto size = fs::file_size(file, isMissing);
  return isMissing ? 0 : static_cast<std::int64_t>(size);
}

// An error of the connection gets its own type, while a bad status means that the server did
// answer.
void Check(const engine::WebAnswer& answer) {
  if (!answer.error.empty()) throw NoConnection(answer.error);
  if (!answer.IsOk()) throw std::runtime_error(fmt::format("status {}", answer.status));
}

}  // namespace

void BundleIndex::Entry::Describe(engine::Fields<Entry>& fields) {
  fields.Add<&Entry::size>("size").Add<&Entry::sha256>("sha256");
}

void BundleIndex::Describe(engine::Fields<BundleIndex>& fields) { fields.Add<&BundleIndex::bundles>("bundles"); }

bool Downloads::IsHere(const std::string& key) const { return fs::is_directory(_folder / key); }

std::int64_t Downloads::SizeOf(const std::string& key) const {
  const auto* entry = _index.bundles.Find(key);
  return entry ? entry->size : 0;
}

std::int64_t Downloads::ArrivedOf(const std::string& key) const {
  // Install deletes the part, so a finished bundle reports its size from the index, which is 0
  // until that has been read.
  return IsHere(key) ? SizeOf(key) : SizeOfFile(PartOf(key));
}

void Downloads::Clear() {
  std::error_code ignored;
  fs::remove_all(_folder, ignored);
}

engine::Task<> Downloads::ReadIndex() {
  const engine::WebRequest request{.url = _url + "/index.json", .timeout = timeout};
  const engine::WebAnswer answer = co_await engine::App::Get().web.Send(request);
  Check(answer);
  _index = engine::ParseJson<BundleIndex>(answer.text);
}

engine::Task<> Downloads::LearnSize(std::string key) {
  // An unknown key causes a new reading even if there is an index already, so bundles added on the
  // server meanwhile are found.
  if (!_index.bundles.Contains(key)) co_await ReadIndex();
  if (!_index.bundles.Contains(key)) throw std::runtime_error("there is no such bundle");
}

engine::Task<> Downloads::Fetch(std::string key) {
  if (IsHere(key)) co_return;
  co_await LearnSize(key);
  fs::create_directories(_folder);
  // Install deletes a damaged archive without throwing, so the second attempt downloads it again
  // from byte 0.
  for (int attempt = 0; attempt < 2 && !IsHere(key); ++attempt) {
    while (SizeOfFile(PartOf(key)) < SizeOf(key)) co_await FetchPiece(key);
    Install(key);
  }
  if (!IsHere(key)) throw std::runtime_error("the download is damaged");
}

/// Keeps whatever arrived, even if the connection broke in the middle of the piece.
engine::Task<> Downloads::FetchPiece(std::string key) {
  const std::int64_t start = SizeOfFile(PartOf(key));
  engine::WebRequest request{.url = fmt::format("{}/{}.bundle", _url, key), .timeout = timeout};
  // The last byte of a range is included, hence the -1. A bundle of 1000000 bytes has pieces of
  // 25000: first 0-24999, then 25000-49999.
  request.headers = {fmt::format("Range: bytes={}-{}", start, std::min(start + PieceOf(SizeOf(key)), SizeOf(key)) - 1)};
  // Allows for the whole archive, as a server may ignore the range.
  request.maxSize = static_cast<std::size_t>(SizeOf(key));
  const engine::WebAnswer answer = co_await engine::App::Get().web.Send(std::move(request));
  if (answer.status == 206 || answer.status == 200) {
    const bool isPiece = answer.status == 206;  // otherwise the server has sent the whole archive
    // A whole archive must replace the part, since appending would repeat the bytes before
    // `start`.
    std::ofstream file(PartOf(key), std::ios::binary | (isPiece ? std::ios::app : std::ios::trunc));
    if (!file.write(answer.text.data(), static_cast<std::streamsize>(answer.text.size())).flush()) {
      throw std::runtime_error("the disk is full");
    }
  }
  // Comes after the writing because an answer may hold both bytes and an error.
  Check(answer);
  // Without new bytes, the loop in Fetch would ask for the same piece forever.
  if (answer.text.empty()) throw std::runtime_error("an empty answer");
}

/// Unpacks a complete archive if its checksum is right, and deletes the archive either way.
void Downloads::Install(const std::string& key) {
  const fs::path part = PartOf(key), unpacked = _folder / (key + ".new");
  if (Sha256Of(engine::ReadWholeFile(part).value_or("")) == _index.bundles[key].sha256) {
    // Remains of an interrupted unpacking would otherwise mix with the new files.
    fs::remove_all(unpacked);
    try {
      Unpack(part, unpacked);
    } catch (const std::exception&) {
      // Otherwise the next Fetch would find the part complete and fail on the same archive again.
      fs::remove(part);
      throw;
    }
    // From here on IsHere is true; until then the files stay under a name that it doesn't look
    // for.
    fs::rename(unpacked, _folder / key);
  } else {
    engine::LogWarning("The downloaded bundle {} is damaged", key);
  }
  fs::remove(part);
}

}  // namespace kit
