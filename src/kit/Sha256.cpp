/*
 * Computes checksums and random keys with OpenSSL and returns them as lower-case hexadecimal text.
 * A sum is started by its constructor, fed by Add and ended by Text. Only the order of the bytes
 * counts, not how they are split: "ab" and then "c" give the sum of "abc".
 */
#include "kit/Sha256.h"

#include <fmt/core.h>
#include <openssl/evp.h>
#include <openssl/rand.h>

#include <array>
#include <stdexcept>

namespace kit {

namespace {

std::string ToHex(const unsigned char* bytes, std::size_t count) {
  std::string text;
  for (std::size_t i = 0; i < count; ++i) text += fmt::format("{:02x}", bytes[i]);
  return text;
}

}  // namespace

struct Sha256::State {
  std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> context{EVP_MD_CTX_new(), &EVP_MD_CTX_free};
};

Sha256::Sha256() : _state(std::make_unique<State>()) {
  EVP_DigestInit_ex(_state->context.get(), EVP_sha256(), nullptr);
}
// Defaulted here, where State is complete, because the unique pointer in the header can't delete
// an incomplete type.
Sha256::~Sha256() = default;

void Sha256::Add(std::string_view bytes) { EVP_DigestUpdate(_state->context.get(), bytes.data(), bytes.size()); }

std::string Sha256::Text() {
  std::array<unsigned char, 32> digest{};
  EVP_DigestFinal_ex(_state->context.get(), digest.data(), nullptr);
  return ToHex(digest.data(), digest.size());
}

std::string Sha256Of(std::string_view text) {
  Sha256 sum;
  sum.Add(text);
  return sum.Text();
}

std::string MakeRandomKey() {
  // Two digits a byte make a key of 32 characters.
  std::array<unsigned char, 16> bytes{};
  if (RAND_bytes(bytes.data(), bytes.size()) != 1) throw std::runtime_error("the system has no random numbers");
  return ToHex(bytes.data(), bytes.size());
}

std::string ShortHash(std::string_view secret) { return Sha256Of(secret).substr(0, 8); }

}  // namespace kit
