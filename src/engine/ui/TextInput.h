#pragma once

#include "engine/base/Event.h"
#include "engine/ui/TouchTarget.h"

namespace engine {

class Text;

/// A line that the player types.
class TextInput : public TouchTarget {
 public:
  Ref<Text> shown;
  int longest = 16;            // characters
  Event<std::string> onEnded;  // raised with the text when the player confirms it or leaves the field

  static void Describe(Fields<TextInput>& fields);

  const std::string& Value() const { return _value; }
  void SetValue(std::string value);
  void Focus();
  void Leave();

  void OnReleased(vec2 pixel, bool isInside) override;
  void OnDisabled() override { Leave(); }

 private:
  void Typed(std::string text);
  void TouchedElsewhere(TouchTarget* target);
  void Show();

  std::string _value;
  bool _isFocused = false;
};

}  // namespace engine
