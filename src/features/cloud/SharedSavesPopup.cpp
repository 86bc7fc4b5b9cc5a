/*
 * Lets a tester upload the current game under a name, or pick one from the shared list, and
 * reports how that went. Show chooses the first page and creates _saves, which uploading, listing,
 * applying and removing all use, so it has to get that far before they run. Turn alone switches
 * pages, and Say shows a text by way of it. Uploading, applying and removing first Say what is
 * going on, then hand their task to Follow, which replaces that text with the outcome.
 */
#include "features/cloud/SharedSavesPopup.h"

#include <cstdlib>

#include "economy/balance/TessomGameConfig.h"
#include "engine/App.h"
#include "engine/base/Log.h"
#include "features/cloud/CloudConnect.h"
#include "kit/Backend.h"
#include "kit/Kit.h"
#include "ui/PopIn.h"

namespace game::cloud {

void SharedSaveRow::Describe(engine::Fields<SharedSaveRow>& fields) {
  using T = SharedSaveRow;
  fields.Add<&T::name>("name").Add<&T::apply>("apply").Add<&T::remove>("remove");
}

void SharedSavesPopup::Describe(engine::Fields<SharedSavesPopup>& fields) {
  using T = SharedSavesPopup;
  fields.Inherit<PopupBase>().Add<&T::_closeButton>("closeButton").Add<&T::_upload>("upload");
  fields.Add<&T::_yes>("yes").Add<&T::_no>("no").Add<&T::_quit>("quit").Add<&T::_saveName>("saveName");
  fields.Add<&T::_status>("status").Add<&T::_savingPage>("savingPage").Add<&T::_statusPage>("statusPage");
  fields.Add<&T::_listPage>("listPage").Add<&T::_surePage>("surePage").Add<&T::_list>("list").Add<&T::_row>("row");
}

void SharedSavesPopup::OnCreated() {
  PopupBase::OnCreated();
  _upload->onClick.Add(this, &SharedSavesPopup::Upload);
  _no->onClick.Add({*this, [this] { Turn(*_listPage, true); }});
  _yes->onClick.Add({*this, [this] {
                       Say(fmt::format("Clearing custom save \"{}\" from list", _removed), false);
                       Follow(_saves->Remove(_removed), "It is no longer in the list.").Detach();
                     }});
  _quit->onClick.Add([] { engine::App::Get().Quit(); });
}

void SharedSavesPopup::Show(const ShareSaves& question) {
  const char* list = std::getenv("QUENVALE_TESTERS_ACCOUNT");
  const std::string& player = kit::Kit::Get().signIn.Current().id;
  // Without both ids no SharedSaves is made, and the status page offers nothing but to close the
  // popup.
  if (!list || player.empty()) return Say("Cloud saving is not available", true);
  _saves = std::make_unique<SharedSaves>(&OpenAccount, list, player);
  if (question.isTaking) {
    ShowList().Detach();
  } else {
    Turn(*_savingPage, true);
  }
}

// The page has to be one of the four below; with another node all of them would be hidden.
void SharedSavesPopup::Turn(engine::Node& page, bool canLeave) {
  for (const auto& each : {_savingPage, _statusPage, _listPage, _surePage}) each->SetActive(each.Get() == &page);
  _closeButton->GetNode().SetActive(canLeave);
}

void SharedSavesPopup::Say(std::string text, bool canLeave) {
  _status->text = std::move(text);
  // Each new text hides the quit button, so Follow has to switch it on after its call to Say, not
  // before.
  _quit->GetNode().SetActive(false);
  Turn(*_statusPage, canLeave);
}

// The task and the text are taken by value because they must live on in the coroutine while it
// waits. Errors end here as a text, which is why callers can detach it.
engine::Task<> SharedSavesPopup::Follow(engine::Task<> work, std::string done, bool isForNextStart) {
  try {
    co_await work;
    Say(std::move(done), !isForNextStart);
    _quit->GetNode().SetActive(isForNextStart);
  } catch (const std::exception& error) {
    Say(fmt::format("That failed, and nothing has changed: {}.", error.what()), true);
  }
}

void SharedSavesPopup::Upload() {
  _saveName->Leave();
  const std::string& name = _saveName->Value();
  if (name.empty()) return _saveName->Focus();
  Say(fmt::format("Uploading custom save \"{}\"", name), false);
  Follow(_saves->Upload(name), "It is there for all testers now.").Detach();
}

// --- The list ---

engine::Task<> SharedSavesPopup::ShowList() {
  Say("Loading save list", false);
  try {
    const std::vector<SaveRecord> records = co_await _saves->List();
    for (const SaveRecord& record : records) AddRow(record);
    if (records.empty()) co_return Say("No tester has shared a game yet.", true);
    Turn(*_listPage, true);
  } catch (const std::exception& error) {
    Say(fmt::format("The list can't be loaded: {}.", error.what()), true);
  }
}

// The handlers copy the record or its name: the reference points into a vector that is gone once
// ShowList has ended, while buttons are pressed later.
void SharedSavesPopup::AddRow(const SaveRecord& record) {
  auto& row = Create<SharedSaveRow>(_row, *_list);
  row.name->text = record.SaveName;
  row.remove->GetNode().SetActive(_saves->IsOwn(record));
  row.remove->onClick.Add({*this, [this, name = record.SaveName] { AskToRemove(name); }});
  row.apply->onClick.Add({*this, [this, record] {
                            Say("Applying save...", false);
                            Follow(_saves->Apply(record), "Start the game again to play it.", true).Detach();
                          }});
}

void SharedSavesPopup::AskToRemove(std::string name) {
  _removed = std::move(name);
  Turn(*_surePage, false);
}

void ShareOrTake(bool isTaking) {
  if (Remote().IsCloudSaveEnabled == 0 || !ServiceLocator<CloudConnect>::IsRegistered()) {
    return engine::LogError("Cloud saving is not available");
  }
  PopupManager& popups = The<UIController>().PopupManager();
  // Asked before CloseAll, so that a second request leaves an open popup, and a transfer it may be
  // showing, alone.
  if (popups.FindOpen<SharedSavesPopup>()) return;
  engine::LogInfo(isTaking ? "Open data loading" : "Open data saving");
  popups.CloseAll();
  Ask(ShareSaves{isTaking}, Opening::Once);
}

}  // namespace game::cloud
