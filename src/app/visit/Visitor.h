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

/// Goes through all that the game can show, with a finger and with eyes: every popup that is registered, every hotel,
/// and the worlds above. Whatever doesn't come, doesn't change the picture, or can't be left in time is a fault.
class Visitor {
 public:
  /// With a folder it leaves a picture of each thing there. One that doesn't look takes no time of the game's.
  explicit Visitor(std::filesystem::path album = {}, bool looks = true) : _album(std::move(album)), _looks(looks) {}
  /// Only popups with this word in their names.
  void SeeOnly(std::string word) { _only = std::move(word); }

  /// Begins in a running game, and is done when everything was seen.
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

  /// False when it doesn't hold in time.
  engine::Task<bool> Until(std::function<bool()> holds);
  /// Presses what leads back until only the hotel is there.
  engine::Task<bool> GetBack();
  bool IsWanted(std::string_view name) const { return name.find(_only) != std::string_view::npos; }
  /// Whether this part of the interface is in the picture. All that a player would mind in any shape of window is
  /// reported.
  engine::Task<bool> Look(std::string name, game::UiItemBase& item);
  engine::Task<> LookAtScreen(std::string name);
  void Report(std::string fault);

  std::filesystem::path _album;
  std::string _only;
  bool _looks;
  std::map<game::PopupType, std::string> _missing;  // with what was wrong when nobody asked
  std::vector<std::string> _faults;
  int _seen = 0;
};

}  // namespace visit
