/*
 * Lists the developer options in a panel and presses them with the number typed into their row.
 * The rows are made from DeveloperOptions the first time the panel opens and are kept after that.
 * Each row then asks its option on every frame whether it can be pressed.
 */
#include "features/debug/DeveloperPanel.h"

#include <algorithm>
#include <charconv>

#include "core/ServiceLocator.h"
#include "ui/PopIn.h"
#include "ui/UIController.h"

namespace game::debug {

namespace {

constexpr float kRestingAlpha = 0.4f;

/// Zero for a text that is no number.
int ToNumber(const std::string& text) {
  int number = 0;
  // Reads as many digits as it can: "12abc" gives 12 and "-5" gives -5. A leading plus sign or a
  // number too large for an int leaves the 0.
  std::from_chars(text.data(), text.data() + text.size(), number);
  return number;
}

/// "daily quests"
std::string TitleOf(std::string feature) {
  std::ranges::replace(feature, '_', ' ');
  return feature;
}

}  // namespace

void OptionRow::Describe(engine::Fields<OptionRow>& fields) {
  using T = OptionRow;
  fields.Add<&T::_name>("name").Add<&T::_number>("number").Add<&T::_press>("press").Add<&T::_group>("group");
}

void OptionRow::OnUpdate() {
  // A row can be updated before Show has given it an option.
  if (!_option) return;
  _group->isInteractable = _option->CanPress();
  _group->alpha = _group->isInteractable ? 1 : kRestingAlpha;
}

void OptionRow::Show(const DeveloperOption& option) {
  // Only the address is kept, so the option must outlive the row.
  _option = &option;
  _name->text = option.name;
  _number->GetNode().SetActive(option.number.has_value());
  _number->SetValue(std::to_string(option.number.value_or(0)));
  _press->onClick.Add({*this, [this] {
                         _number->Leave();
                         _option->Press(ToNumber(_number->Value()));
                       }});
}

void DeveloperPanel::Describe(engine::Fields<DeveloperPanel>& fields) {
  using T = DeveloperPanel;
  fields.Add<&T::_handle>("handle").Add<&T::_closeButton>("closeButton").Add<&T::_card>("card").Add<&T::_list>("list");
  fields.Add<&T::_title>("title").Add<&T::_row>("row");
}

void DeveloperPanel::OnCreated() {
  _handle->onClick.Add(this, &DeveloperPanel::Open);
  _closeButton->onClick.Add(this, &DeveloperPanel::Close);
  The<UIController>().PopupManager().OnPopupStateChanged.Add({*this, [this](PopupType, bool isShown) {
                                                                // Any popup that appears closes the panel, including
                                                                // one opened by an option.
                                                                if (isShown) Close();
                                                              }});
}

void DeveloperPanel::Open() {
  // Options registered after the rows were made don't appear in the list.
  if (_list->Children().empty()) MakeRows();
  _card->SetActive(true);
}

void DeveloperPanel::MakeRows() {
  const std::string* feature = nullptr;
  for (const DeveloperOption& option : DeveloperOptions()) {
    // A title is written whenever the feature differs from that of the previous option, so the
    // options of a feature must stand together: the order a, a, b, a would give three titles.
    if (!feature || *feature != option.feature) {
      feature = &option.feature;
      Create<engine::Text>(_title, *_list).text = TitleOf(*feature);
    }
    Create<OptionRow>(_row, *_list).Show(option);
  }
}

}  // namespace game::debug
