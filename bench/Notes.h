#pragma once

#include <spdlog/pattern_formatter.h>
#include <spdlog/sinks/ostream_sink.h>
#include <spdlog/spdlog.h>

#include <memory>
#include <sstream>
#include <string>
#include <utility>

namespace bench {

/// What the game and the engine log, until it is taken.
class Notes {
 public:
  Notes() {
    auto sink = std::make_shared<spdlog::sinks::ostream_sink_mt>(_text);
    sink->set_formatter(std::make_unique<spdlog::pattern_formatter>("; %v", spdlog::pattern_time_type::local, ""));
    spdlog::set_default_logger(std::make_shared<spdlog::logger>("notes", std::move(sink)));
    spdlog::set_level(spdlog::level::debug);
  }
  std::string Take() {
    std::string text = _text.str();
    _text.str({});
    return text;
  }

 private:
  std::ostringstream _text;
};

}  // namespace bench
