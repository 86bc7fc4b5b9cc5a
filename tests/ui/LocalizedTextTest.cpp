/*
 * Checks how a text key or literal becomes the text of a label: placeholders are numbered in
 * order, filled, put into an optional format and perhaps set in capitals. Texts supplies a small
 * catalogue through the run's save folder, so the expected strings don't depend on the game's own
 * texts. The last case tests FormatText alone.
 */
#include "ui/LocalizedText.h"

#include <doctest/doctest.h>

#include "engine/data/Records.h"
#include "kit/Kit.h"
#include "tests/support/TestRun.h"
#include "ui/TextFormat.h"

using namespace game;

namespace {

/// A kit that knows only two texts.
struct Texts {
  explicit Texts(tests::TestRun& run) {
    // The raw string puts two backslashes into the JSON, so the loaded text holds a backslash and
    // an n. SetValue turns these into a line break, GetLocalizedText leaves them.
    run.saveFolder.Write("texts/en.json", R"({"button_get": "Get it", "upgrade_room": "{n} of {n} rooms\\nopen"})");
    kit.texts = kit::Texts(run.saveFolder.path);
  }
  kit::Kit kit;
};

}  // namespace

TEST_CASE("texts fill their placeholders with numbers and words") {
  tests::TestRun run;
  const Texts texts(run);
  auto& label = run.Place<engine::Text>("Label", {});
  auto& text = label.GetNode().Add<LocalizedText>();
  using Numbers = LocalizedText::NumberParams;
  using Words = LocalizedText::TextParams;

  text.SetValue("upgrade_room"_text, Numbers{3, 5});
  CHECK(label.text == "3 of 5 rooms\nopen");
  // Without a key, the numbers go into the text that was set last.
  text.SetValue(Numbers{4, 5});
  CHECK(label.text == "4 of 5 rooms\nopen");
  text.SetValue("upgrade_room"_text, Numbers{3});
  // One number for two placeholders: nothing is filled, and the numbered form is shown.
  CHECK(label.text == "{0} of {1} rooms\nopen");
  text.SetValue(LocalizationKeys());
  text.SetValue("button_go"_text);  // without a text
  CHECK(label.text == "{0} of {1} rooms\nopen");
  text.SetValue("{Ann} & {n}", Words{"Bob"});
  // {n} became {0}, but {Ann} is no valid placeholder, so Bob isn't filled in either.
  CHECK(label.text == "{Ann} & {0}");

  text.SetValue("button_get"_text);
  text.SetUpperCase(true);
  CHECK(label.text == "GET IT");
  CHECK(text.Length() == 6);
  text.SetUpperCase(false);
  // In a format {0} is the text itself, and the numbers follow from {1}.
  text.SetFormat("<b>{0}</b> x{1}");
  text.SetValue("Gems", Numbers{7});
  CHECK(label.text == "<b>Gems</b> x7");
  text.SetValue("Gems");  // nothing for {1}
  CHECK(label.text == "Gems");

  CHECK(LocalizedText::GetLocalizedText("upgrade_room"_text, "9") == "9 of 9 rooms\\nopen");
  CHECK(LocalizedText::GetLocalizedText("button_go"_text).empty());
}

TEST_CASE("a text that was shown before its component woke stays") {
  tests::TestRun run;
  const Texts texts(run);
  for (const bool isSet : {false, true}) {
    auto node = std::make_unique<engine::Node>("Label");
    auto& label = node->Add<engine::Text>();
    auto& text = node->Add<LocalizedText>();
    engine::FromJson(R"({"key": "button_get"})", text);
    if (isSet) text.SetValue("Bob");
    // Joining the scene wakes the component, which shows its key unless a value was set before.
    run.scene.Add(std::move(node));
    CHECK(label.text == (isSet ? "Bob" : "Get it"));
  }
}

TEST_CASE("a text with a broken placeholder isn't formatted") {
  const std::vector<std::string> one{"x"};
  CHECK(FormatText("a {0} {{b}}", one) == "a x {b}");
  // With one argument, {1} is out of range; the others are unclosed, unopened or not a number.
  for (const char* broken : {"{1}", "{", "}", "{a}", "{-1}", "{0", "{}"}) {
    CAPTURE(broken);
    CHECK(!FormatText(broken, one));
  }
}
