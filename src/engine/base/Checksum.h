#pragma once

#include <cstdint>
#include <string_view>

namespace engine {

/// A number by which two runs can be compared, and damaged files noticed. The same on every machine; no protection
/// against forgery.
class Checksum {
 public:
  void Add(std::string_view bytes) {
    for (const char byte : bytes) Mix(static_cast<unsigned char>(byte));
    Mix(0x1FF);  // keeps neighbours apart: "ab", "c" is not "a", "bc"
  }
  std::uint64_t Value() const { return _value; }

 private:
  void Mix(std::uint64_t byte) { _value = (_value ^ byte) * 1099511628211ull; }

  std::uint64_t _value = 14695981039346656037ull;
};

}  // namespace engine
