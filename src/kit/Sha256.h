#pragma once

#include <cstddef>
#include <memory>
#include <string>
#include <string_view>

namespace kit {

/// The SHA-256 checksum of what comes piece by piece.
class Sha256 {
 public:
  Sha256();
  ~Sha256();
  void Add(std::string_view bytes);
  /// 64 hexadecimal digits. Once, at the end.
  std::string Text();

 private:
  struct State;
  std::unique_ptr<State> _state;
};

std::string Sha256Of(std::string_view text);

/// 128 random bits as hexadecimal digits: nobody guesses another's.
std::string MakeRandomKey();

/// What may be told of a secret: enough to find it again in a log, too little to use it.
std::string ShortHash(std::string_view secret);

}  // namespace kit
