#include "app/bundles/Upload.h"

#include <curl/curl.h>
#include <fmt/core.h>

#include <algorithm>
#include <memory>
#include <vector>

#include "engine/base/SafeFile.h"
#include "kit/Sha256.h"

namespace bundles {

namespace {

namespace fs = std::filesystem;

constexpr const char* kBucket = "quenvale";
constexpr const char* kSigning = "aws:amz:us-east-1:s3";
constexpr long kLongestSilence = 60;  // seconds
constexpr std::string_view kIndex = "index.json";

using Request = std::unique_ptr<CURL, decltype(&curl_easy_cleanup)>;
using Headers = std::unique_ptr<curl_slist, decltype(&curl_slist_free_all)>;

std::size_t Ignore(char*, std::size_t size, std::size_t count, void*) { return size * count; }

std::vector<fs::path> FilesIn(const fs::path& folder) {
  std::vector<fs::path> files;
  for (const auto& entry : fs::recursive_directory_iterator(folder)) {
    if (entry.is_regular_file()) files.push_back(entry.path());
  }
  std::ranges::sort(files, {}, [](const fs::path& file) { return std::pair(file.filename() == kIndex, file); });
  return files;
}

void Put(CURL* request, const Store& store, const std::string& key, const std::string& content) {
  const std::string url = fmt::format("{}/{}/{}", store.url, kBucket, key);
  const std::string hash = "x-amz-content-sha256: " + kit::Sha256Of(content);
  Headers headers(curl_slist_append(nullptr, hash.c_str()), &curl_slist_free_all);
  for (const char* line : {"x-amz-acl: public-read", "Content-Type: application/octet-stream"}) {
    curl_slist_append(headers.get(), line);
  }
  curl_easy_setopt(request, CURLOPT_URL, url.c_str());
  curl_easy_setopt(request, CURLOPT_CUSTOMREQUEST, "PUT");
  curl_easy_setopt(request, CURLOPT_HTTPHEADER, headers.get());
  curl_easy_setopt(request, CURLOPT_POSTFIELDS, content.data());
  curl_easy_setopt(request, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(content.size()));
  const CURLcode result = curl_easy_perform(request);
  long status = 0;
  curl_easy_getinfo(request, CURLINFO_RESPONSE_CODE, &status);
  if (result != CURLE_OK) throw std::runtime_error(fmt::format("{}: {}", key, curl_easy_strerror(result)));
  if (status / 100 != 2) throw std::runtime_error(fmt::format("{}: the store answers with status {}", key, status));
}

}  // namespace

void Upload(const Store& store, const fs::path& folder, const std::string& prefix) {
  const Request request(curl_easy_init(), &curl_easy_cleanup);
  curl_easy_setopt(request.get(), CURLOPT_AWS_SIGV4, kSigning);
  curl_easy_setopt(request.get(), CURLOPT_USERNAME, store.accessKey.c_str());
  curl_easy_setopt(request.get(), CURLOPT_PASSWORD, store.secretKey.c_str());
  curl_easy_setopt(request.get(), CURLOPT_WRITEFUNCTION, &Ignore);
  curl_easy_setopt(request.get(), CURLOPT_LOW_SPEED_LIMIT, 1L);
  curl_easy_setopt(request.get(), CURLOPT_LOW_SPEED_TIME, kLongestSilence);
  for (const fs::path& file : FilesIn(folder)) {
    const std::string key = (prefix / fs::relative(file, folder)).generic_string();
    Put(request.get(), store, key, engine::ReadWholeFile(file).value());
    fmt::print("{}\n", key);
  }
}

}  // namespace bundles
