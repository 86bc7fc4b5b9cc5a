/*
 * Brings a text into the Text component, whether it comes from a key or as a plain string. The
 * SetValue overloads turn numbers into strings and keys into texts, and end in Show, which handles
 * line breaks, placeholders and upper case. The key is stored, so that its text can be formatted
 * again with other parameters.
 */
#include "ui/LocalizedText.h"

#include "engine/text/Utf8.h"
#include "kit/Kit.h"
#include "ui/TextFormat.h"

namespace game {

namespace {

const std::string& TextOf(LocalizationKeys key) { return kit::Kit::Get().texts.Get(key.Name()); }

std::vector<std::string> ToTexts(const std::vector<int>& numbers) {
  std::vector<std::string> texts;
  for (const int number : numbers) texts.push_back(std::to_string(number));
  return texts;
}

}  // namespace

void LocalizedText::Describe(engine::Fields<LocalizedText>& fields) {
  fields.Add<&LocalizedText::_key>("key").Add<&LocalizedText::_isUpperCase>("isUpperCase");
  fields.Add<&LocalizedText::_specialFormat>("specialFormat");
}

void LocalizedText::OnCreated() {
  // A text that was set before creation wins over the key from the content.
  if (!_textWasSet) SetValue(_key);
}

// Looked up on first use, so the setters also work before OnCreated.
engine::Text& LocalizedText::Text() {
  if (!_text) _text = GetNode().Need<engine::Text>();
  return *_text;
}

int LocalizedText::Length() { return static_cast<int>(engine::CountCharacters(Text().text)); }

void LocalizedText::SetValue(LocalizationKeys key) { SetValue(key, TextParams()); }

void LocalizedText::SetValue(LocalizationKeys key, const TextParams& params) {
  // Stored even when it is empty or has no text, although the shown text then stays.
  _key = key;
  if (!key) return;
  if (const std::string& text = TextOf(key); !text.empty()) Show(text, params);
}

void LocalizedText::SetValue(LocalizationKeys key, const NumberParams& params) { SetValue(key, ToTexts(params)); }
void LocalizedText::SetValue(const std::string& text) { Show(text, {}); }
void LocalizedText::SetValue(const std::string& text, const TextParams& params) { Show(text, params); }
void LocalizedText::SetValue(const std::string& text, const NumberParams& params) { Show(text, ToTexts(params)); }
// Unlike the overloads that take a key, this one hands an empty text on to Show.
void LocalizedText::SetValue(const TextParams& params) { Show(GetLocalizedText(_key), params); }
void LocalizedText::SetValue(const NumberParams& params) { SetValue(ToTexts(params)); }

void LocalizedText::SetUpperCase(bool isUpperCase) {
  if (isUpperCase == _isUpperCase) return;
  _isUpperCase = isUpperCase;
  SetValue(_key);
}

void LocalizedText::Show(std::string text, const TextParams& params) {
  for (const char* lineBreak : {"/n", "\\n", "\\N"}) ReplaceAll(text, lineBreak, "\n");
  if (_specialFormat.empty()) {
    const int placeholders = NumberPlaceholders(text);
    // With fewer parameters than placeholders, the text is shown with its placeholders unfilled.
    if (static_cast<int>(params.size()) >= placeholders) text = FormatText(text, params).value_or(text);
  } else {
    // The text itself becomes parameter 0, so those of the caller start at 1: the format "{0}:
    // {1}" with the text "Level" and the parameter "5" gives "Level: 5".
    TextParams all{text};
    all.insert(all.end(), params.begin(), params.end());
    text = FormatText(_specialFormat, all).value_or(text);
  }
  Text().text = _isUpperCase ? engine::ToUpperCase(text) : std::move(text);
  _textWasSet = true;
}

std::string LocalizedText::GetLocalizedText(LocalizationKeys key) { return !key ? "" : TextOf(key); }

std::string LocalizedText::GetLocalizedText(LocalizationKeys key, const std::string& param) {
  std::string text = GetLocalizedText(key);
  ReplaceAll(text, "{n}", param);
  return text;
}

}  // namespace game
