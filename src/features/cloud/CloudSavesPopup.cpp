/*
 * Lets the player pick one of two copies of the game, in two steps within the same popup. Show
 * fills a card for each copy and starts at the choice; a card's button leads through Consider to
 * the confirmation, and No leads back. Consider is the one place that switches between the two
 * views, and it keeps _chosen in step with what is visible, so that Yes can close the popup with
 * that answer.
 */
#include "features/cloud/CloudSavesPopup.h"

#include <fmt/core.h>

#include "engine/tween/Tween.h"
#include "ui/Brick.h"

namespace game::cloud {

namespace {

// The day comes first in every language and only the separator is translated: with "." the fifth
// of March 2024 becomes 05.03.2024.
std::string ToDay(engine::Date date) {
  const auto [year, month, day, hour, minute, second] = date.ToCivil();
  const std::string mark = LocalizedText::GetLocalizedText("date_mark"_text);
  return fmt::format("{:02}{}{:02}{}{:04}", day, mark, month, mark, year);
}

std::string ToClock(engine::Date date) {
  const int hour = date.ToCivil().hour, minute = date.ToCivil().minute;
  if (LocalizedText::GetLocalizedText("clock_hours"_text) == "24") return fmt::format("{:02}:{:02}", hour, minute);
  // The remainder alone would show midnight and noon as 0, hence the 12: hour 0 gives 12 AM, 12
  // gives 12 PM, and 13 gives 01 PM.
  return fmt::format("{:02}:{:02} {}", hour % 12 ? hour % 12 : 12, minute, hour < 12 ? "AM" : "PM");
}

}  // namespace

void CopyCard::Describe(engine::Fields<CopyCard>& fields) {
  using T = CopyCard;
  fields.Add<&T::_hotelNameText>("hotelNameText").Add<&T::_hotelLevelText>("hotelLevelText");
  fields.Add<&T::_hardCountText>("hardCountText").Add<&T::_dateText>("dateText").Add<&T::_timeText>("timeText");
  fields.Add<&T::_chooseButton>("chooseButton").Add<&T::_titleBackground>("titleBackground");
  fields.Add<&T::_background>("background").Add<&T::_title>("title").Add<&T::_selectedColor>("selectedColor");
  fields.Add<&T::_selectedBackgroundColor>("selectedBackgroundColor")
      .Add<&T::_selectedTitleColor>("selectedTitleColor");
}

void CopyCard::Show(const SaveBaseData& copy) {
  // Hotels are counted from 0 in the summary and from 1 on the card, so the first hotel appears as
  // 1. The level below is shifted in the same way.
  _hotelNameText->SetValue("cloud_saves_conflict_window_hotel_number"_text,
                           LocalizedText::NumberParams{copy.MaxOpenedHotelNumber + 1});
  _hotelLevelText->SetValue("ui_level"_text, LocalizedText::NumberParams{copy.HotelsSummLevel + 1});
  _hardCountText->SetValue(std::to_string(copy.HardCount));  // all digits: they tell one copy from the other
  // The default date means that no time is known. The card then says "new game" if nothing has
  // been achieved in it, and leaves the date blank for a game that has begun, because calling that
  // one new would mislead the player.
  const bool isDated = copy.SaveTime != engine::Date();
  const std::string undated = copy.HasBegun() ? "" : LocalizedText::GetLocalizedText("cloud_saves_new_game"_text);
  _dateText->SetValue(isDated ? ToDay(copy.SaveTime) : undated);
  _timeText->SetValue(isDated ? ToClock(copy.SaveTime) : "");
}

void CopyCard::Highlight() {
  _titleBackground->color = _background->edge = _selectedColor;
  _background->color = _selectedBackgroundColor;
  _title->SetColor(_selectedTitleColor);
  _chooseButton->GetNode().Need<Brick>().look = BrickLook::Go;
  // The card waits 0.4 seconds, grows by 3 percent and shrinks back, 0.7 seconds in all. The steps
  // run one after the other, and the last one restores the normal scale.
  engine::Sequence swelling;
  swelling.AppendInterval(0.4f);
  swelling.Append(engine::ScaleTo(GetNode(), 1.03f, 0.15f)).Append(engine::ScaleTo(GetNode(), 1, 0.15f)).Link(*this);
}

void CloudSavesPopup::Describe(engine::Fields<CloudSavesPopup>& fields) {
  using T = CloudSavesPopup;
  fields.Inherit<PopupBase>().Add<&T::_title>("title").Add<&T::_viewRoot>("viewRoot");
  fields.Add<&T::_acceptPopupRoot>("acceptPopupRoot").Add<&T::_yesButton>("yesButton").Add<&T::_noButton>("noButton");
  fields.Add<&T::_localSave>("localSave").Add<&T::_cloudSave>("cloudSave");
  fields.Add<&T::_toDevice>("toDevice").Add<&T::_toCloud>("toCloud");
}

void CloudSavesPopup::OnCreated() {
  PopupBase::OnCreated();
  _localSave->ChooseButton().onClick.Add({*this, [this] { Consider(Copy::Local); }});
  _cloudSave->ChooseButton().onClick.Add({*this, [this] { Consider(Copy::Cloud); }});
  _noButton->onClick.Add({*this, [this] { Consider(Copy::None); }});
  // Reads _chosen at the time of the click, not when the handler is added, so it returns the copy
  // considered last.
  _yesButton->onClick.Add({*this, [this] { CloseWith(_chosen); }});
}

void CloudSavesPopup::Show(const CopyChoice& choice) {
  // The card with the later save is highlighted, and on equal times the cloud's. A local game
  // without a time has the earliest date and so can't win against a dated copy. This is merely a
  // hint: nothing is chosen by it.
  _localSave->Show(choice.local);
  _cloudSave->Show(choice.cloud);
  (choice.local.SaveTime > choice.cloud.SaveTime ? _localSave : _cloudSave)->Highlight();
  for (const auto& picture : {_toDevice, _toCloud}) {
    engine::MoveLocalAxisTo(*picture->Find("Arrow/Tip"), 0, 12, 0.5f).Loop(-1, engine::LoopMode::YoYo);
  }
  // Brings both views, the pictures and the title into their first state, and clears any earlier
  // choice.
  Consider(Copy::None);
}

void CloudSavesPopup::Consider(Copy copy) {
  _chosen = copy;
  const bool isChosen = copy != Copy::None;
  _viewRoot->SetActive(!isChosen);
  _acceptPopupRoot->SetActive(isChosen);
  // The picture shows the direction of the copying, so it is the opposite of the side chosen:
  // keeping the cloud's copy overwrites the device.
  _toDevice->SetActive(copy == Copy::Cloud);
  _toCloud->SetActive(copy == Copy::Local);
  _title->SetValue(isChosen ? "cloud_saves_attention_window_title"_text : "cloud_saves_conflict_window_title"_text);
}

}  // namespace game::cloud
