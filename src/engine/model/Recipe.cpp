/*
 * Names the fields under which recipes are written in the content, merges a recipe with its base,
 * and checks the result. The order is read, `Inherit`, `Check`: a part may leave out what its base
 * supplies, so completeness can be judged only after merging.
 */
#include "engine/model/Recipe.h"

#include <fmt/core.h>

#include <algorithm>
#include <stdexcept>

namespace engine {

void Repetition::Describe(Fields<Repetition>& fields) {
  fields.Add<&Repetition::count>("count").Required();
  fields.Add<&Repetition::step>("step").Add<&Repetition::turn>("turn");
}

void Piece::Describe(Fields<Piece>& fields) {
  fields.Add<&Piece::box>("box").Add<&Piece::cylinder>("cylinder").Add<&Piece::capsule>("capsule");
  fields.Add<&Piece::ball>("ball").Add<&Piece::lathe>("lathe").Add<&Piece::ring>("ring").Add<&Piece::plate>("plate");
  fields.Add<&Piece::polygon>("polygon").Add<&Piece::stroke>("stroke").Add<&Piece::floor>("floor");
  fields.Add<&Piece::use>("use").KeyIn("models").Add<&Piece::pieces>("pieces");
  fields.Add<&Piece::at>("at").Add<&Piece::turn>("turn").Add<&Piece::scale>("scale").Add<&Piece::stretch>("stretch");
  fields.Add<&Piece::mirror>("mirror").Add<&Piece::repeat>("repeat");
  fields.Add<&Piece::color>("color").Add<&Piece::otherColor>("otherColor").Add<&Piece::colors>("colors");
  fields.Add<&Piece::round>("round").Add<&Piece::soft>("soft").Add<&Piece::sides>("sides").Add<&Piece::cut>("cut");
  fields.Add<&Piece::arc>("arc")
      .Add<&Piece::border>("border")
      .Add<&Piece::width>("width")
      .Add<&Piece::tile>("tile")
      .Add<&Piece::cell>("cell");
  fields.Add<&Piece::glow>("glow").Add<&Piece::shadesOnly>("shadesOnly");
}

void RecipePart::Describe(Fields<RecipePart>& fields) {
  fields.Add<&RecipePart::name>("name").Required();
  // The pivot isn't required here, since a part known from the base may omit it; `Check` demands
  // it later.
  fields.Add<&RecipePart::parent>("parent").Add<&RecipePart::pivot>("pivot").Add<&RecipePart::turn>("turn");
  fields.Add<&RecipePart::pieces>("pieces");
}

void Recipe::Describe(Fields<Recipe>& fields) {
  fields.Add<&Recipe::base>("base").KeyIn("models").Add<&Recipe::scale>("scale").Add<&Recipe::colors>("colors");
  fields.Add<&Recipe::onGround>("onGround");
  fields.Add<&Recipe::pieces>("pieces").Add<&Recipe::parts>("parts");
}

// The pointer leads into `parts` and is lost when that vector grows.
RecipePart* Recipe::FindPart(std::string_view name) {
  const auto it = std::ranges::find(parts, name, &RecipePart::name);
  return it == parts.end() ? nullptr : &*it;
}

// Expects `from` to be merged already, as its `base` is dropped. Starts with a copy of it and adds
// this recipe's content.
void Recipe::Inherit(const Recipe& from) {
  Recipe merged = from;
  merged.base.clear();
  // Scales multiply: 2 in the base and 0.5 here give 1.
  merged.scale *= scale;
  // Taken from this recipe even if it was left at its default, so a base's false isn't passed on.
  merged.onGround = onGround;
  for (const auto& [name, color] : colors) merged.colors[name] = color;
  merged.pieces.insert(merged.pieces.end(), pieces.begin(), pieces.end());
  for (RecipePart& part : parts) {
    RecipePart* known = merged.FindPart(part.name);
    if (!known) {
      // New parts go behind those of the base, which can therefore be their parents.
      merged.parts.push_back(std::move(part));
      continue;
    }
    // A known part keeps the base's parent; a pivot or turn replaces the base's where given.
    if (part.pivot) known->pivot = part.pivot;
    if (part.turn) known->turn = part.turn;
    known->pieces.insert(known->pieces.end(), part.pieces.begin(), part.pieces.end());
  }
  *this = std::move(merged);
}

void Recipe::Check() const {
  for (auto part = parts.begin(); part != parts.end(); ++part) {
    if (!part->pivot) throw std::runtime_error(fmt::format("part \"{}\" has no pivot", part->name));
    const auto isParent = [&](const RecipePart& other) { return other.name == part->parent; };
    // Searches just the parts before this one, which also rules out a part as its own parent, and
    // circles.
    if (!part->parent.empty() && std::none_of(parts.begin(), part, isParent)) {
      throw std::runtime_error(
          fmt::format("part \"{}\" needs its parent \"{}\" listed before it", part->name, part->parent));
    }
  }
}

}  // namespace engine
