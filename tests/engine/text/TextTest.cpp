/*
 * Checks the helpers that work on UTF-8 texts, then how a text block breaks a text into lines of
 * letters. The layout cases measure a piece of text first and use its width as the limit for the
 * next block, so they hardly depend on the font's exact measures.
 */
#include <doctest/doctest.h>

#include "engine/text/TextBlock.h"
#include "engine/text/Utf8.h"

using namespace engine;

TEST_CASE("texts are counted, cut and capitalised by characters, not by bytes") {
  // Capitals can be longer than the original, as ß becomes SS, and the Greek final ς becomes the
  // ordinary Σ.
  CHECK(ToUpperCase("grüße, çà ž ÿ, привет ёж, αάς") == "GRÜSSE, ÇÀ Ž Ÿ, ПРИВЕТ ЁЖ, ΑΆΣ");
  // The five characters take 2, 2, 3, 4 and 1 bytes.
  CHECK(CountCharacters("Жö€😀x") == 5);
  CHECK(FirstCharacters("Жö€😀x", 4) == "Жö€😀");
  CHECK(FirstCharacters("ab", 9) == "ab");
  CHECK(CountCharacters("a\xC3") == 2);  // cut inside a character
}

TEST_CASE("a text becomes lines of letters") {
  Fonts fonts("content/fonts");
  TextRules rules;
  rules.fontSize = 100;
  // Reads rules by reference, so a width set later limits these measurements too.
  const auto widthOf = [&](std::string_view text) { return MakeTextBlock(fonts, text, rules).size.x; };

  // Digits are equally wide, so a changing number doesn't shift.
  CHECK(widthOf("1111") == doctest::Approx(widthOf("0808")));
  CHECK(widthOf("Try again") == doctest::Approx(455).epsilon(0.02));
  CHECK(widthOf("<b>Go</b> <color=#FF0000>on</color>") == doctest::Approx(widthOf("Go on")).epsilon(0.01));
  CHECK(widthOf("<i>") > widthOf("i"));  // isn't a supported tag, so it is shown

  const TextBlock colored = MakeTextBlock(fonts, "a<color=#FF0000>b</color>c", rules);
  REQUIRE(colored.letters.size() == 3);
  CHECK(!colored.letters[0].color);
  CHECK(colored.letters[1].color == Color{1, 0, 0, 1});
  CHECK(!colored.letters[2].color);

  rules.width = widthOf("four words in");
  const TextBlock wrapped = MakeTextBlock(fonts, "four words in a row\n\nПривет", rules);
  // Two lines for the first paragraph, one for the empty line and one for the last word.
  CHECK(wrapped.lineWidths.size() == 4);
  CHECK(wrapped.size.y == doctest::Approx(4 * 127));
  // The pen's y grows downwards; the fourth line starts at 3 * 127 = 381.
  CHECK(wrapped.letters.back().pen.y > 400);
  // A single word wider than the limit is broken inside.
  CHECK(MakeTextBlock(fonts, "unbreakablywideword", rules).lineWidths.size() == 2);
  CHECK(MakeTextBlock(fonts, "", rules).letters.empty());
}

TEST_CASE("the lines of a centred text are about as long as each other") {
  Fonts fonts("content/fonts");
  TextRules rules;
  constexpr auto kText = "Rosettes open stage after stage";
  // Exactly wide enough for all but the last word. Filling the first line would leave "stage"
  // alone on the second, far below the 0.6 asked for.
  rules.width = MakeTextBlock(fonts, "Rosettes open stage after", rules).size.x;

  const TextBlock even = MakeTextBlock(fonts, kText, rules);
  REQUIRE(even.lineWidths.size() == 2);
  CHECK(even.lineWidths[1] > 0.6f * even.lineWidths[0]);
  rules.align = 0;  // aligned left, it fills each line instead
  CHECK(MakeTextBlock(fonts, kText, rules).lineWidths[0] == doctest::Approx(rules.width));
}
