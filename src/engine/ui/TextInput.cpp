/*
 * Edits a line of text while focused, and shows it with a cursor in another Text. A release inside
 * starts listening to typing and touches; "\n" or a touch elsewhere ends it and raises `onEnded`
 * with the value.
 */
#include "engine/ui/TextInput.h"

#include "engine/App.h"
#include "engine/text/Utf8.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Text.h"

namespace engine {

void TextInput::Describe(Fields<TextInput>& fields) {
  fields.Inherit<TouchTarget>().Add<&TextInput::shown>("shown").Add<&TextInput::longest>("longest");
}

void TextInput::SetValue(std::string value) {
  // Counts characters, not bytes, so a character of several bytes is never cut apart.
  value = FirstCharacters(value, static_cast<std::size_t>(longest));
  if (value == _value) return;
  _value = std::move(value);
  Show();
}

void TextInput::Show() {
  if (shown) shown->text = _isFocused ? _value + "|" : _value;
}

void TextInput::Focus() {
  // A second call changes nothing, so the handlers aren't added twice.
  if (std::exchange(_isFocused, true)) return;
  App::Get().interface.onTyped.Add(this, &TextInput::Typed);
  App::Get().interface.onPressed.Add(this, &TextInput::TouchedElsewhere);
  Show();
}

void TextInput::Leave() {
  if (!std::exchange(_isFocused, false)) return;
  App::Get().interface.onTyped.Remove(this, &TextInput::Typed);
  App::Get().interface.onPressed.Remove(this, &TextInput::TouchedElsewhere);
  Show();
  // Comes last, when focus, handlers and cursor are already gone, so a listener may focus the
  // input again.
  onEnded.Raise(_value);
}

void TextInput::OnReleased(vec2, bool isInside) {
  if (isInside) Focus();
}

void TextInput::TouchedElsewhere(TouchTarget* target) {
  if (target != this) Leave();
}

void TextInput::Typed(std::string text) {
  if (text == "\n") return Leave();
  if (text != "\b") return SetValue(_value + text);
  const std::size_t count = CountCharacters(_value);
  // Deletes one whole character, however many bytes it has; an empty value stays as it is.
  if (count > 0) SetValue(std::string(FirstCharacters(_value, count - 1)));
}

}  // namespace engine
