#pragma once

#include <filesystem>
#include <string>

#include "core/HotelId.h"
#include "engine/base/Date.h"

namespace sim {

/// What the command line asks for.
struct Options {
  double minutes = 10;
  std::uint64_t seed = 1;
  game::HotelId hotel = game::HotelId::None;  // opened at once; `None`: the hotel of the saved game
  bool isFull = false;                        // all in the hotel is bought at the start; the bot stays if `stay` is 0
  bool isStranger = false;                    // the bot knows only what the screen points to
  bool isPerson = false;                      // the bot hesitates, strays and overlooks things like a person
  bool hasMonkey = false;                     // a monkey interrupts the bot with random input
  bool isCut = false;                         // ends like a crash, without the last save
  double stay = 0;     // minutes until the bot goes on to the next hotel; 0: when a new one opens
  std::string remote;  // JSON with values that replace those of the remote document
  std::filesystem::path saveFolder;
  std::filesystem::path shotsFolder;
  double shotsEvery = 30;  // seconds

  int days = 0;         // played one after another, each with a new start of the game; 0: one run
  double session = 30;  // minutes of play a day
  engine::Date from = engine::Date::From(2026, 1, 5);

  /// Throws with a list of all options when the command line can't be understood.
  static Options Read(int count, char** words);
};

}  // namespace sim
