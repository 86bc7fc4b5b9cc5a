#pragma once

#include <string>
#include <vector>

#include "engine/ui/Text.h"
#include "ui/LocalizationKeys.h"

namespace game {

/// Shows a text of the player's language, or one that it is handed, in the Text beside it. Placeholders are "{n}"
/// (numbered in order of appearance) or "{0}", "{1}".
class LocalizedText : public engine::Component {
 public:
  using TextParams = std::vector<std::string>;
  using NumberParams = std::vector<int>;

  static void Describe(engine::Fields<LocalizedText>& fields);
  void OnCreated() override;

  /// `None`, or a key without a text, leaves what is shown.
  void SetValue(LocalizationKeys key);
  void SetValue(LocalizationKeys key, const TextParams& params);
  void SetValue(LocalizationKeys key, const NumberParams& params);
  void SetValue(const std::string& text);
  void SetValue(const char* text) { SetValue(std::string(text)); }
  void SetValue(const std::string& text, const TextParams& params);
  void SetValue(const std::string& text, const NumberParams& params);
  /// Fills the text of the stored key anew.
  void SetValue(const TextParams& params);
  void SetValue(const NumberParams& params);

  /// Put around the texts that follow, which stand in it as "{0}".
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
  /// Characters of the text that is shown.
  int Length();

  /// Empty when there is none.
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
