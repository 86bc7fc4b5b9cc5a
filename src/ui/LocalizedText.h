#pragma once

#include <string>
#include <vector>

#include "engine/ui/Text.h"
#include "ui/LocalizationKeys.h"

namespace game {

/// Shows a text in the player's language, or any other string, in the Text component of its node. Placeholders are
/// "{n}" (numbered in order of appearance) or "{0}", "{1}".
class LocalizedText : public engine::Component {
 public:
  using TextParams = std::vector<std::string>;
  using NumberParams = std::vector<int>;

  static void Describe(engine::Fields<LocalizedText>& fields);
  void OnCreated() override;

  /// An empty key, or one without a text, leaves the shown text as it is.
  void SetValue(LocalizationKeys key);
  void SetValue(LocalizationKeys key, const TextParams& params);
  void SetValue(LocalizationKeys key, const NumberParams& params);
  void SetValue(const std::string& text);
  void SetValue(const char* text) { SetValue(std::string(text)); }
  void SetValue(const std::string& text, const TextParams& params);
  void SetValue(const std::string& text, const NumberParams& params);
  /// Formats the text of the stored key again, with these parameters.
  void SetValue(const TextParams& params);
  void SetValue(const NumberParams& params);

  /// The format of all texts that are set from now on; "{0}" in it stands for the text.
  void SetFormat(std::string format) { _specialFormat = std::move(format); }
  bool IsUpperCase() const { return _isUpperCase; }
  void SetUpperCase(bool isUpperCase);
  LocalizationKeys Key() const { return _key; }

  engine::Text& Text();
  engine::Color Color() { return Text().color; }
  void SetColor(engine::Color color) { Text().color = color; }
  float FontSize() { return Text().fontSize; }
  void SetFontSize(float size) { Text().fontSize = size; }
  const engine::TextMaterial& FontMaterial() { return Text().material; }
  void SetFontMaterial(const engine::TextMaterial& material) { Text().material = material; }
  /// The number of characters shown.
  int Length();

  /// Empty when the key has no text.
  static std::string GetLocalizedText(LocalizationKeys key);
  /// With every "{n}" replaced by the same parameter.
  static std::string GetLocalizedText(LocalizationKeys key, const std::string& param);

 private:
  void Show(std::string text, const TextParams& params);

  LocalizationKeys _key;
  bool _isUpperCase = false;
  std::string _specialFormat;
  engine::Ref<engine::Text> _text;
  bool _textWasSet = false;
};

}  // namespace game
