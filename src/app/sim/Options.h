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
  game::HotelId hotel = game::HotelId::None;  // opened at once; else where the saved game was
  bool isFull = false;                        // everything in the hotel is bought at the start, and the bot stays
  bool isStranger = false;                    // the bot knows only what the screen points to
  bool isPerson = false;                      // the bot has the pace of a thumb
  bool hasMonkey = false;                     // somebody breaks in on the bot
  bool isCut = false;                         // ends as hard as a game can end, without its last save
  double stay = 0;     // minutes until the bot goes on to the next hotel; 0: when a new one opens
  std::string remote;  // values over those of the game's own remote document
  std::filesystem::path saveFolder;
  std::filesystem::path shotsFolder;
  double shotsEvery = 30;  // seconds

  int days = 0;         // played one after another, each with a new start of the game; 0: one run
  double session = 30;  // minutes of play a day
  engine::Date from = engine::Date::From(2026, 1, 5);

  /// Throws with all that can be said when it can't be understood.
  static Options Read(int count, char** words);
};

}  // namespace sim
