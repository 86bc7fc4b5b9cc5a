#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextInput.h"
#include "features/cloud/SharedSaves.h"
#include "ui/Popup.h"

namespace game::cloud {

/// For testers: shares the game on this device, or takes one that a tester has shared.
struct ShareSaves {
  bool isTaking = false;
};

/// A game in the list. Only the tester who left it there may remove it.
class SharedSaveRow : public engine::Component {
 public:
  engine::Ref<engine::Text> name;
  engine::Ref<engine::Button> apply, remove;

  static void Describe(engine::Fields<SharedSaveRow>& fields);
};

/// Shows one page at a time, and can't be left while something is sent or fetched.
class SharedSavesPopup : public Popup<ShareSaves> {
 public:
  static void Describe(engine::Fields<SharedSavesPopup>& fields);
  void OnCreated() override;
  void Show(const ShareSaves& question) override;

 private:
  void Turn(engine::Node& page, bool canLeave);
  void Say(std::string text, bool canLeave);
  engine::Task<> ShowList();
  void AddRow(const SaveRecord& record);
  void Upload();
  void AskToRemove(std::string name);
  /// `isForNextStart`: the player can only go on by starting the game again.
  engine::Task<> Follow(engine::Task<> work, std::string done, bool isForNextStart = false);

  engine::Ref<engine::Button> _closeButton, _upload, _yes, _no, _quit;
  engine::Ref<engine::TextInput> _saveName;
  engine::Ref<engine::Text> _status;
  engine::Ref<engine::Node> _savingPage, _statusPage, _listPage, _surePage, _list;
  engine::PrefabRef _row;

  std::unique_ptr<SharedSaves> _saves;
  std::string _removed;  // the game to remove, if the tester is sure
};

/// Opens the popup. Only logs an error while cloud saving is off.
void ShareOrTake(bool isTaking);

}  // namespace game::cloud
