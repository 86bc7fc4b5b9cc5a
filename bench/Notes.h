#pragma once

#include <spdlog/pattern_formatter.h>
#include <spdlog/sinks/base_sink.h>
#include <spdlog/spdlog.h>

#include <memory>
#include <mutex>
#include <string>
#include <utility>

namespace bench {

/// Collects what the game and the engine log, until `Take` is called.
class Notes {
 public:
  Notes() {
    _sink->set_formatter(std::make_unique<spdlog::pattern_formatter>("; %v", spdlog::pattern_time_type::local, ""));
    spdlog::set_default_logger(std::make_shared<spdlog::logger>("notes", _sink));
    spdlog::set_level(spdlog::level::debug);
  }
  std::string Take() { return _sink->Take(); }

 private:
  /// Has a lock, since worker threads log, too.
  class Sink : public spdlog::sinks::base_sink<std::mutex> {
   public:
    std::string Take() {
      const std::lock_guard lock(mutex_);
      return std::exchange(_text, {});
    }

   private:
    void sink_it_(const spdlog::details::log_msg& message) override {
      spdlog::memory_buf_t line;
      formatter_->format(message, line);
      _text.append(line.data(), line.size());
    }
    void flush_() override {}

    std::string _text;
  };
  std::shared_ptr<Sink> _sink = std::make_shared<Sink>();
};

}  // namespace bench
