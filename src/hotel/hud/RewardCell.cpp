/*
 * Fills a cell with the picture and amount of a reward found by name, and spreads a list of
 * rewards over rows of cells. Both Initialize overloads end in the one that takes a name, which
 * tints the card before it looks the reward up. ShowInRows calls it for each reward that gets a
 * cell.
 */
#include "hotel/hud/RewardCell.h"

#include <algorithm>
#include <cctype>

#include "core/ServiceLocator.h"
#include "economy/CurrencyData.h"
#include "engine/base/Log.h"
#include "engine/ui/Rectangle.h"

namespace game {

void RewardCell::Describe(engine::Fields<RewardCell>& fields) {
  fields.Add<&RewardCell::icon>("icon").Add<&RewardCell::amount>("amount").Add<&RewardCell::_fitsWords>("fitsWords");
}

void RewardCell::Initialize(float value, game::Currency currency) {
  Initialize(std::string(engine::ToName(currency)), value, CurrencyPlacementType::Claim);
}

void RewardCell::Initialize(const std::string& name, float count, CurrencyPlacementType placement) {
  // A name that isn't a currency gives None, which is how callers of Currency() tell money from
  // other rewards.
  Tint(engine::FromName<game::Currency>(name).value_or(game::Currency::None));
  const RewardKind* kind = FindReward(name);
  if (!kind) return engine::LogError("There is no reward \"{}\" to show", name);
  icon->Show(kind->picture(placement));
  amount->text = kind->amount(count);
  // std::isdigit is undefined for negative values, which a plain char can have in UTF-8 text,
  // hence the unsigned parameter.
  const auto isDigit = [](unsigned char letter) { return std::isdigit(letter) != 0; };
  if (_fitsWords && std::ranges::none_of(amount->text, isDigit)) FitWords();
}

/// Words need more room than a number: a small cell leaves them out, and centres the picture.
void RewardCell::FitWords() {
  constexpr float kSmall = 175, kHeight = 0.67f;
  // Must come before the anchor is chosen, which depends on whether text is left: a cell 150 wide
  // gets 0.5, one 200 wide with words 0.67.
  if (GetNode().Need<engine::Rectangle>().size.x < kSmall) amount->text.clear();
  auto& picture = icon->GetNode().Need<engine::Rectangle>();
  picture.anchorMin.y = picture.anchorMax.y = amount->text.empty() ? 0.5f : kHeight;
}

void RewardCell::Tint(game::Currency currency) {
  _currency = currency;
  auto* card = GetNode().Get<engine::Image>();
  if (!card) return;
  const bool isGem = currency == game::Currency::Gem, isSoft = The<CurrencyData>().IsSoftCurrency(currency);
  card->color = engine::Color::FromHex(isGem ? "#E0F1FF" : isSoft ? "#E2F8E4" : "#FFF3CF");
  card->edge = engine::Color::FromHex(isGem ? "#9CD2FF" : isSoft ? "#9BE3A8" : "#FFD768");
}

std::vector<engine::Ref<RewardCell>> ShowInRows(const std::vector<engine::Ref<engine::Node>>& rows,
                                                const Rewards& rewards, CurrencyPlacementType placement) {
  const std::size_t inRow = rewards.Size() == 4 ? 2 : 3;
  std::vector<engine::Ref<RewardCell>> shown;
  auto next = rewards.begin();
  for (const auto& row : rows) {
    std::size_t column = 0;
    for (RewardCell* cell : row->GetAllBelow<RewardCell>(true)) {
      // Spare cells are hidden without moving `next`, so the following row goes on with the same
      // reward. Five rewards in rows of three cells give 3 + 2.
      const bool isUsed = column++ < inRow && next != rewards.end();
      cell->GetNode().SetActive(isUsed);
      if (!isUsed) continue;
      cell->Initialize(next->first, next->second, placement);
      shown.emplace_back(*cell);
      ++next;
    }
    row->SetActive(row->GetBelow<RewardCell>() != nullptr);
  }
  return shown;
}

}  // namespace game
