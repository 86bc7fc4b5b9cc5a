#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "core/HotelId.h"
#include "engine/task/Task.h"
#include "ui/PopupType.h"

namespace game {
class UiItemBase;
}

namespace visit {

/// Opens, examines and leaves all that the game can show: every popup that is registered, every hotel, and the worlds
/// above the hotels (the map and the stations). Whatever doesn't appear, doesn't change the picture, or can't be left
/// in time is a fault.
class Visitor {
 public:
  /// `album`: a folder for a picture of each thing; empty: none. `looks`: false leaves out the examination, which would
  /// make frames longer.
  explicit Visitor(std::filesystem::path album = {}, bool looks = true) : _album(std::move(album)), _looks(looks) {}
  /// Makes `SeeEverything` open only popups with this word in their names.
  void SeeOnly(std::string word) { _only = std::move(word); }

  /// Needs a running game. The task ends when everything was seen.
  engine::Task<> SeeEverything();
  const std::vector<std::string>& Faults() const { return _faults; }
  int Seen() const { return _seen; }

 private:
  engine::Task<std::string> AskFor(game::PopupType type);
  engine::Task<> LookAtPages(game::PopupType type);
  engine::Task<> SeeFullHud();
  engine::Task<> StepOnTags();
  engine::Task<> SeeNewPopups();
  engine::Task<> SeeHotel(game::HotelId hotel);
  engine::Task<> SeeFreshStart();

  /// Waits until the condition holds; false when that takes too long.
  engine::Task<bool> Until(std::function<bool()> holds);
  /// Presses the buttons that lead back until nothing covers the hotel; false when that takes too long.
  engine::Task<bool> GetBack();
  bool IsWanted(std::string_view name) const { return name.find(_only) != std::string_view::npos; }
  /// Whether the player can see this part of the interface. Also tries windows of several shapes, and reports all that
  /// a player would mind there.
  engine::Task<bool> Look(std::string name, game::UiItemBase& item);
  engine::Task<> LookAtScreen(std::string name);
  void Report(std::string fault);

  std::filesystem::path _album;
  std::string _only;
  bool _looks;
  std::map<game::PopupType, std::string> _missing;  // popups not seen yet, with what was wrong in `AskFor`
  std::vector<std::string> _faults;
  int _seen = 0;
};

}  // namespace visit
