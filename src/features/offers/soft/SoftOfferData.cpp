/*
 * Reads the packs' amounts, prices and discounts and the popup's timings from JSON documents. The
 * constructor makes one empty pack for each size, in the order S, M, L; the fill functions find
 * the packs by size or by that order and never add one. A pack document is applied to a copy,
 * which replaces the packs only when it was read to its end, so a failure leaves nothing half
 * filled.
 */
#include "features/offers/soft/SoftOfferData.h"

#include "core/Collections.h"
#include "economy/balance/Limits.h"
#include "economy/balance/RemoteRows.h"
#include "economy/balance/TessomGameConfig.h"
#include "engine/data/Records.h"

namespace game::offers {

namespace {

using Packs = std::vector<SoftOfferData::Pack>;

struct Multipliers {
  float s = 0, m = 0, l = 0;
  static void Describe(engine::Fields<Multipliers>& fields) {
    fields.Add<&Multipliers::s>("sMultiplier").Add<&Multipliers::m>("mMultiplier").Add<&Multipliers::l>("lMultiplier");
  }
};

struct DiscountRow {
  SoftOfferSize size = SoftOfferSize::None;
  float weight = 0, value = 0;  // `weight` as a share of 1, `value` in percent
  static void Describe(engine::Fields<DiscountRow>& fields) {
    fields.Add<&DiscountRow::size>("size").Add<&DiscountRow::weight>("weight").Add<&DiscountRow::value>("value");
  }
};

struct PriceRow {
  SoftOfferSize size = SoftOfferSize::None;
  Price price;
  static void Describe(engine::Fields<PriceRow>& fields) {
    fields.Add<&PriceRow::size>("size").Add<&PriceRow::price>("price");
    fields.Add<&PriceRow::size>("Size").Add<&PriceRow::price>("Price");  // servers use either spelling
  }
};

// A row for a size without a pack, such as None, throws, so FillRemote drops the whole document
// and not just that row.
SoftOfferData::Pack& Need(Packs& packs, SoftOfferSize size) {
  if (auto* pack = FindRow<&SoftOfferData::Pack::size>(packs, size)) return *pack;
  throw std::runtime_error("there is no pack of this size");
}

void FillMultipliers(Packs& packs, const std::string& document) {
  const auto read = engine::ParseJson<Multipliers>(document);
  // Matched to the packs by position, so the order must stay that of kSoftOfferSizes. A new size
  // needs a value here, too, or the loop would read past the end.
  const float values[] = {read.s, read.m, read.l};
  for (std::size_t i = 0; i < packs.size(); ++i) {
    packs[i].multiplier = static_cast<float>(limits::kFactor.Check(values[i]));
  }
}

void FillDiscounts(Packs& packs, const std::string& document) {
  // The document replaces all discounts: a size it doesn't mention ends up without any. The rows
  // keep their order, because the draw in SoftOfferService adds up their chances one after
  // another.
  for (auto& pack : packs) pack.discounts.clear();
  for (const auto& row : engine::ParseJson<std::vector<DiscountRow>>(document)) {
    // A row with weight 0.3 and value 20 becomes a chance of 0.3 and a part of 0.2.
    const auto part = static_cast<float>(limits::kDiscount.Check(row.value / 100));
    Need(packs, row.size).discounts.push_back({static_cast<float>(limits::kChance.Check(row.weight)), part});
  }
}

void FillPrices(Packs& packs, const std::string& document) {
  for (const auto& row : engine::ParseJson<std::vector<PriceRow>>(document)) {
    // The result of the check isn't used; the price is stored as it was read. Sizes that the
    // document leaves out keep their earlier price, unlike the discounts.
    limits::kPrice.Check(row.price.value);
    Need(packs, row.size).price = row.price;
  }
}

}  // namespace

void SoftOfferData::Timings::Describe(engine::Fields<Timings>& fields) {
  fields.Add<&Timings::cooldownAfterDecline>("cooldownAfterDecline");
  fields.Add<&Timings::cooldownAfterAccept>("cooldownAfterAccept");
  fields.Add<&Timings::cooldownAfterStart>("cooldownAfterStart");
  fields.Add<&Timings::softUpgradesCountForTrigger>("softUpgradesCountForTrigger");
  fields.Add<&Timings::minGemsForTrigger>("minGemsForTrigger");
}

SoftOfferData::SoftOfferData() {
  for (const SoftOfferSize size : kSoftOfferSizes) packs.push_back({.size = size});
}

const SoftOfferData::Pack& SoftOfferData::Find(SoftOfferSize size) const {
  const Pack* pack = FindRow<&Pack::size>(packs, size);
  if (!pack) throw std::invalid_argument("no pack has this size");
  return *pack;
}

void SoftOfferData::FillRemote(const TessomGameConfig& config) {
  const auto fill = [this](std::string_view problem, const std::string& document, auto read) {
    Attempt(problem, [&] {
      Packs filled = packs;  // a document counts as a whole or not at all
      read(filled, document);
      packs = std::move(filled);
    });
  };
  fill("Exception filling remote soft offer prices: ", config.softOfferPrice, FillMultipliers);
  fill("Exception filling remote soft offer discount: ", config.softOfferDiscount, FillDiscounts);
  fill("Exception filling remote soft offer discount: ", config.softOffersPricesInHard, FillPrices);
  // Needs no copy, since `timings` is assigned only after the parsing has succeeded. The parsed
  // set replaces the old one as a whole; nothing is merged.
  Attempt("Exception filling soft offer triggers: ",
          [&] { timings = engine::ParseJson<Timings>(config.softOfferTriggerInfo); });
}

}  // namespace game::offers
