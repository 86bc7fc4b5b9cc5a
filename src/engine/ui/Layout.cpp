/*
 * Lists the fields of layout groups and layout elements for content, and detects changes by
 * comparing their current values with a private copy.
 */
#include "engine/ui/Layout.h"

namespace engine {

void LayoutGroup::Describe(Fields<LayoutGroup>& fields) {
  fields.Add<&LayoutGroup::direction>("direction").Add<&LayoutGroup::padding>("padding");
  fields.Add<&LayoutGroup::spacing>("spacing").Add<&LayoutGroup::align>("align");
  fields.Add<&LayoutGroup::stretchesAcross>("stretchesAcross");
  fields.Add<&LayoutGroup::columns>("columns").Add<&LayoutGroup::cellSize>("cellSize");
}

// The braces fill a Shape in the order of its members, so both orders must match. A new field that
// affects the layout belongs in the Shape and here, or changing it goes unnoticed.
bool LayoutGroup::TakeChange() {
  return TakeChangeOf({direction, padding, spacing, align, stretchesAcross, columns, cellSize}, _known);
}

void LayoutElement::Describe(Fields<LayoutElement>& fields) {
  fields.Add<&LayoutElement::preferred>("preferred").Add<&LayoutElement::minimum>("minimum");
  fields.Add<&LayoutElement::share>("share").Add<&LayoutElement::isIgnored>("isIgnored");
}

bool LayoutElement::TakeChange() { return TakeChangeOf({preferred, minimum, share, isIgnored}, _known); }

}  // namespace engine
