/*
 * Gives a prize card the colours and edge of its state; a ready prize also stands out by its edge
 * of 12, where the others have 8.
 */
#include "ui/PrizeState.h"

namespace game {

namespace {

struct Look {
  const char *fill, *edge;
  float edgeWidth;
};

constexpr Look LookOf(PrizeState state) {
  switch (state) {
    case PrizeState::Ready: return {"#FFF0BE", "#FFB300", 12};
    case PrizeState::Taken: return {"#E2F8E4", "#9BE3A8", 8};
    default: return {"#F4ECDF", "#E6DAC7", 8};
  }
}

}  // namespace

void ShowState(engine::Image& card, PrizeState state) {
  const Look look = LookOf(state);
  card.color = engine::Color::FromHex(look.fill);
  card.edge = engine::Color::FromHex(look.edge);
  card.edgeWidth = look.edgeWidth;
}

}  // namespace game
