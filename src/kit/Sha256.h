#pragma once

#include <cstddef>
#include <memory>
#include <string>
#include <string_view>

namespace kit {

/// The SHA-256 checksum of data that comes piece by piece.
class Sha256 {
 public:
  Sha256();
  ~Sha256();
  void Add(std::string_view bytes);
  /// 64 hexadecimal digits. To be called once, after the last `Add`.
  std::string Text();

 private:
  struct State;
  std::unique_ptr<State> _state;
};

std::string Sha256Of(std::string_view text);

/// 128 random bits as hexadecimal digits, which nobody can guess.
std::string MakeRandomKey();

/// What may be logged of a secret: enough to recognise it, too little to use it.
std::string ShortHash(std::string_view secret);

}  // namespace kit
