/*
 * Downloads a bundle from a local server process and checks that broken connections, damaged bytes
 * and unwelcome archive entries never leave a bundle that counts as present. Content packs the
 * bundle, announces it in an index and offers Fetch, which runs one download to its end and
 * returns the error as text. The tests then change the server's plan or its files between fetches.
 */
#include "kit/Downloads.h"

#include <archive.h>
#include <archive_entry.h>
#include <doctest/doctest.h>

#include <chrono>
#include <thread>

#include "engine/App.h"
#include "engine/base/Log.h"
#include "engine/data/Records.h"
#include "kit/Archive.h"
#include "kit/Sha256.h"
#include "tests/support/BackendProcess.h"

using namespace tests;

namespace {

// downloads is built by Open, which reads server and device, so both are declared before it.
struct Content {
  engine::LogCapture log;
  engine::App app;
  BackendProcess server;
  TemporaryFolder device, source;
  std::unique_ptr<kit::Downloads> downloads = Open();
  std::string large;

  Content() {
    // The fixed seed gives the same bytes in each run. Random bytes hardly shrink when packed, so
    // the bundle stays large enough to be cut ten times.
    engine::Random random(3);
    for (int i = 0; i < 300'000; ++i) large += static_cast<char>(random.Range(0, 256));
    source.Write("models/Tower.json", large);
    source.Write("Scene.json", "{}");
    std::filesystem::create_directories(server.folder.path / "bundles");
    kit::Pack(source.path, Bundle());
    Announce();
  }
  std::unique_ptr<kit::Downloads> Open() const {
    return std::make_unique<kit::Downloads>(server.url + "/bundles", device.path / "bundles");
  }
  std::filesystem::path Bundle() const { return server.folder.path / "bundles/Hotel_2.bundle"; }
  // Size and hash are taken from the bundle as it lies on the server now, so this has to run after
  // each change that is meant to pass the hash check.
  void Announce() const {
    const std::string packed = server.folder.Read("bundles/Hotel_2.bundle");
    const kit::BundleIndex index{{{"Hotel_2", {static_cast<std::int64_t>(packed.size()), kit::Sha256Of(packed)}}}};
    server.folder.Write("bundles/index.json", engine::ToJson(index));
  }

  /// The error of the download; empty when it succeeded.
  std::string Fetch() {
    const auto task = downloads->Fetch("Hotel_2");
    for (int i = 0; i < 100'000 && !task.IsDone(); ++i) {
      app.Step();
      std::this_thread::sleep_for(std::chrono::microseconds(100));
    }
    REQUIRE(task.IsDone());
    try {
      task.operator co_await().await_resume();
    } catch (const std::exception& error) {
      return error.what();
    }
    return "";
  }
};

// Writes an archive with a single empty entry through libarchive itself, so that its name and kind
// can be chosen freely. The size is 0, so no data has to follow the header, and archive_write_free
// also closes the file.
void PackOne(const std::filesystem::path& file, const char* name, bool isLink) {
  archive* packed = archive_write_new();
  archive_write_set_format_pax_restricted(packed);
  archive_write_add_filter_zstd(packed);
  REQUIRE(archive_write_open_filename(packed, file.c_str()) == ARCHIVE_OK);
  archive_entry* entry = archive_entry_new();
  archive_entry_set_pathname(entry, name);
  archive_entry_set_filetype(entry, isLink ? AE_IFLNK : AE_IFREG);
  if (isLink) archive_entry_set_symlink(entry, "/etc");
  archive_entry_set_size(entry, 0);
  REQUIRE(archive_write_header(packed, entry) == ARCHIVE_OK);
  archive_entry_free(entry);
  archive_write_free(packed);
}

}  // namespace

TEST_CASE("a download that is broken off ten times goes on each time") {
  Content content;
  // Eleven entries: the index is asked for once, and then each of the ten fetches meets one cut.
  // Every fetch has to get further than the one before, and the eleventh finishes the bundle.
  std::vector<std::string> troubles(10, "Cut");
  troubles.insert(troubles.begin(), "None");  // the index
  content.server.Plan(troubles);
  std::int64_t arrived = 0;
  for (int i = 0; i < 10; ++i) {
    CHECK(content.Fetch() != "");
    CHECK(content.downloads->ArrivedOf("Hotel_2") > arrived);
    arrived = content.downloads->ArrivedOf("Hotel_2");
    CHECK(!content.downloads->IsHere("Hotel_2"));
  }
  CHECK(content.Fetch() == "");
  CHECK(content.device.Read("bundles/Hotel_2/models/Tower.json") == content.large);

  // From then on nobody needs the network.
  kit::Downloads later("http://127.0.0.1:1", content.device.path / "bundles");
  CHECK(later.IsHere("Hotel_2"));
}

TEST_CASE("a damaged bundle is refused, and downloaded again") {
  Content content;
  std::string spoiled = content.server.folder.Read("bundles/Hotel_2.bundle");
  const std::string sound = spoiled;
  // One flipped bit leaves the size as it was, so only the hash can tell the difference. The index
  // isn't announced again, and it still describes the sound bundle.
  spoiled[1000] ^= 1;
  content.server.folder.Write("bundles/Hotel_2.bundle", spoiled);
  CHECK(content.Fetch() != "");
  CHECK(!content.downloads->IsHere("Hotel_2"));
  content.server.folder.Write("bundles/Hotel_2.bundle", sound);
  CHECK(content.Fetch() == "");

  content.downloads->Clear();
  for (const auto& [name, isLink] :
       {std::pair("../../evil", false), std::pair("/tmp/evil", false), std::pair("link", true)}) {
    // Announcing the new archive makes its size and hash right, so the refusal must come from the
    // entry. A new Downloads is opened so that nothing remembered of the earlier index is used.
    PackOne(content.Bundle(), name, isLink);
    content.Announce();
    content.downloads = content.Open();
    CHECK(content.Fetch().find("unsafe entry") != std::string::npos);
    CHECK(!content.downloads->IsHere("Hotel_2"));
    // Counted from bundles/Hotel_2, the name ../../evil would end up here.
    CHECK(!std::filesystem::exists(content.device.path / "evil"));
  }
}
