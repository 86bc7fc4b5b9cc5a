/*
 * Holds the catalogue of products and answers questions about it: contents, special products for
 * the shop, and the price as text. `Check` looks for mistakes in the tables, and `FillRemote`
 * overwrites parts of them from the remote configuration: money, the extras of battle passes, and
 * the ids of two special offers. A remote row replaces just its own part of a product and leaves
 * the other rewards in place. Prices come from the store, not from the catalogue.
 */
#include "economy/store/Purchases.h"

#include <nlohmann/json.hpp>

#include "core/Collections.h"
#include "core/EnumText.h"
#include "core/NumberFormat.h"
#include "core/ServiceLocator.h"
#include "economy/CurrencyData.h"
#include "economy/balance/RemoteRows.h"
#include "economy/balance/TessomGameConfig.h"
#include "engine/data/Records.h"
#include "kit/Kit.h"
#include "ui/LocalizedText.h"

namespace game {

namespace {

/// What a remote table adds to the track of a battle pass.
struct TrackExtras {
  std::string hotelId, track, skinReward;
  int noAds = 0;
  static void Describe(engine::Fields<TrackExtras>& fields) {
    fields.Add<&TrackExtras::hotelId>("hotelId").Add<&TrackExtras::track>("track");
    fields.Add<&TrackExtras::noAds>("noAds").Add<&TrackExtras::skinReward>("skinReward");
  }
};

struct SpecialOffer {
  std::string inappId;
  static void Describe(engine::Fields<SpecialOffer>& fields) { fields.Add<&SpecialOffer::inappId>("inappId"); }
};

bool IsMoney(const std::string& name) { return engine::FromName<Currency>(name).has_value(); }
bool IsSkin(const std::string& name) { return engine::FromName<PlayerSkinType>(name).has_value(); }

Rewards Without(const Rewards& rewards, const std::function<bool(const std::string& name)>& isLeftOut) {
  Rewards rest;
  for (const auto& [name, count] : rewards) {
    if (!isLeftOut(name)) rest[name] = count;
  }
  return rest;
}

/// "9.99" or "5", with the decimal mark of the player's language
std::string ToPriceText(double amount) {
  // Two decimals are written first and then dropped if they are zeros: 5 gives "5", 4.999 rounds
  // to "5.00" and gives "5", and 9.5 gives "9.50", or "9,50" where the mark is a comma.
  std::string text = fmt::format("{:.2f}", amount);
  if (text.ends_with(".00")) return text.substr(0, text.size() - 3);
  return text.replace(text.find('.'), 1, DecimalMark());
}

/// Each translation of the example contains "$9.99" as its language writes prices; the digits and the sign are
/// replaced.
std::string WriteLikeExample(std::string example, const std::string& amount, const std::string& sign) {
  constexpr const char* kDigits = "0123456789";
  const auto first = example.find_first_of(kDigits), last = example.find_last_of(kDigits);
  // A text without digits can't serve as an example, so the amount and the sign are simply joined:
  // "12.50 €".
  if (first == std::string::npos) return amount + " " + sign;
  // Everything from the first digit to the last is replaced, including the example's own decimal
  // mark. With "12,50" and "€", the example "9,99 $" becomes "12,50 $" and then "12,50 €". An
  // example without a dollar sign yields the amount with no currency.
  example.replace(first, last - first + 1, amount);
  const auto mark = example.find('$');
  return mark == std::string::npos ? example : example.replace(mark, 1, sign);
}

}  // namespace

void Product::Describe(engine::Fields<Product>& fields) {
  fields.Add<&Product::id>("id").Required().Add<&Product::type>("type").Add<&Product::inAppType>("inAppType");
  fields.Add<&Product::rewards>("rewards").Add<&Product::goods>("goods").Add<&Product::icon>("icon");
}

// Puts money first, in the order that `CurrencyData` defines, and then the other rewards in the
// order of the table.
Rewards Product::SortedRewards() const {
  std::vector<Price> money;
  for (const auto& [name, count] : rewards) {
    if (const auto currency = engine::FromName<Currency>(name)) money.push_back({*currency, count});
  }
  The<CurrencyData>().SortCurrencyItems(money);
  Rewards sorted = ToRewards(money);
  AddRange(sorted, Without(rewards, IsMoney));
  return sorted;
}

void Purchases::Describe(engine::Fields<Purchases>& fields) {
  fields.Add<&Purchases::products>("products").Add<&Purchases::shopProducts>("shopProducts");
  fields.Add<&Purchases::specialIdForType>("specialIdForType").Add<&Purchases::inAppsOrderInShop>("inAppsOrderInShop");
  fields.Add<&Purchases::bundlesNames>("bundlesNames").Add<&Purchases::currencySigns>("currencySigns");
  fields.Add<&Purchases::boosterIcon>("boosterIcon").Add<&Purchases::noAdsUniversalIcon>("noAdsUniversalIcon");
  fields.Add<&Purchases::premiumCharactersIcon>("premiumCharactersIcon");
  fields.Add<&Purchases::premiumCharactersBigIcon>("premiumCharactersBigIcon");
}

void Purchases::Check(engine::ReadLog& log) const {
  for (const Product& product : products) {
    // `Find` returns one row for an id, so the other row of a duplicate pair has a different
    // address and is reported.
    if (Find(product.id) != &product) log.Error(product.id + " is listed twice");
    try {
      // Empty rewards are fine for a product that has goods. A product with neither is still
      // passed to `CheckRewards`.
      if (!product.rewards.IsEmpty() || product.goods.IsEmpty()) CheckRewards(product.rewards);
    } catch (const std::exception& error) {
      log.Error(product.id + ": " + error.what());
    }
  }
  for (const std::string& id : shopProducts) {
    if (!Find(id)) log.Error("the shop shows " + id + ", which is no product");
  }
  for (const SpecialId& special : specialIdForType) {
    if (!Find(special.id)) log.Error("the shop shows " + special.id + ", which is no product");
  }
}

void Purchases::FillRemote(const TessomGameConfig& remote) {
  ForEachRow(remote.inappRewards, "Exception filling remote inapp prices: ",
             [this](const std::string& id, const engine::Json& row) { SetMoney(id, row); });
  constexpr const char* kExtrasFailed = "Exception filling remote battle pass extras: ";
  // The document is parsed inside `Attempt`, apart from the handling of its rows. Without
  // "trackRewards" the passes keep what the catalogue gives them.
  Attempt(kExtrasFailed, [&] {
    const auto document = engine::ParseJsonText(remote.battlePassBalance);
    if (!document.contains("trackRewards")) return;
    ForEachRow(document["trackRewards"], kExtrasFailed,
               [this](const std::string&, const engine::Json& row) { SetPassExtras(row); });
  });
  ForEachRow(remote.specialOffersSettings, "Exception filling special inapp ids: ",
             [this](const std::string& offer, const engine::Json& row) { SetSpecialId(offer, row); });
}

// Replaces the money in a product and keeps the rest: a product with 100 Token and NoAds, given a
// row of 50 Gem, ends up with 50 Gem and NoAds. A row without entries removes all its money. The
// product is changed in the last step, so an exception before it leaves the old rewards.
void Purchases::SetMoney(const std::string& id, const engine::Json& row) {
  Product* product = FindRow<&Product::id>(products, id);
  if (!product) throw std::runtime_error("there is no product " + id);
  std::vector<Price> money;
  for (const auto& [number, amount] : row.items()) {
    const auto currency = NeedEnum<Currency>(number);
    money.push_back({currency == Currency::Ticket ? Currency::Token : currency,  // tickets buy nothing any more
                     engine::ReadJson<float>(amount)});
  }
  Rewards rewards = ToRewards(money);
  if (!rewards.IsEmpty()) CheckRewards(rewards);
  AddRange(rewards, Without(product->rewards, IsMoney));
  product->rewards = std::move(rewards);
}

void Purchases::SetPassExtras(const engine::Json& row) {
  const auto extras = engine::ReadJson<TrackExtras>(row);
  // A pass is recognised by its goods, not by its id: hotelId and track are joined with a slash
  // and must match the text under "BattlePass" exactly.
  const auto* found = FindWith("BattlePass", extras.hotelId + "/" + extras.track);
  if (!found) throw std::runtime_error("there is no pass " + extras.hotelId + "/" + extras.track);
  // The old NoAds and skins are taken out first, so a row with noAds 0 and no skinReward removes
  // them, rather than leaving them as they were.
  Rewards rewards = Without(found->rewards, [](const std::string& name) { return name == "NoAds" || IsSkin(name); });
  if (extras.noAds == 1) rewards["NoAds"] = 1;
  const auto skin = extras.skinReward.empty() ? PlayerSkinType::None : NeedEnum<PlayerSkinType>(extras.skinReward);
  if (skin != PlayerSkinType::None) rewards[std::string(engine::ToName(skin))] = 1;
  // `FindWith` gives a const product, so the row is looked up again by its id to be changed.
  FindRow<&Product::id>(products, found->id)->rewards = std::move(rewards);
}

void Purchases::SetSpecialId(const std::string& offer, const engine::Json& row) {
  // Other offers in the same remote table have no special place in the shop, and are passed over
  // without an error.
  if (offer != "vip" && offer != "noads") return;
  const std::string id = engine::ReadJson<SpecialOffer>(row).inappId;
  // Checked before anything is changed, so an unknown id leaves the shop with its previous
  // product.
  if (!Find(id)) throw std::runtime_error("there is no product " + id);
  const auto type = offer == "vip" ? InAppShopItemType::Premium : InAppShopItemType::NoAds;
  for (SpecialId& special : specialIdForType) {
    // Changes existing entries; if the table has none of this type, the remote id has no effect.
    if (special.type == type) special.id = id;
  }
}

const Product* Purchases::Find(const std::string& id) const { return FindRow<&Product::id>(products, id); }

// Returns the first product whose goods of this kind have exactly this text, or null. The pointer
// leads into `products`, so it must not be kept while that list may change.
const Product* Purchases::FindWith(const std::string& kind, const std::string& what) const {
  const auto found = std::ranges::find_if(products, [&](const Product& product) {
    const std::string* content = product.goods.Find(kind);
    return content && *content == what;
  });
  return found == products.end() ? nullptr : &*found;
}

std::string Purchases::GetSpecialIdForInappType(InAppShopItemType type) const {
  const auto* special = FindRow<&SpecialId::type>(specialIdForType, type);
  // An empty text means that the shop has no special product of this type.
  return special ? special->id : "";
}

int Purchases::GetProductCurrencyReward(const std::string& id, Currency currency) const {
  const Product* product = Find(id);
  const float* amount = product ? product->rewards.Find(std::string(engine::ToName(currency))) : nullptr;
  // Halves go to the even neighbour: 2.5 gives 2, and 3.5 gives 4. An unknown product gives 0,
  // just like one without this currency.
  return amount ? static_cast<int>(engine::RoundHalfEven(*amount)) : 0;
}

std::string Purchases::GetPrice(const std::string& id) const {
  const kit::Product* product = kit::Kit::Get().store.Find(id);
  // Empty as long as the store doesn't know the product, so callers must be ready to show no
  // price.
  if (!product) return "";
  const std::string* sign = currencySigns.Find(product->currency);
  return WriteLikeExample(LocalizedText::GetLocalizedText("store_price_example"_text), ToPriceText(product->price),
                          sign ? *sign : product->currency + " ");
}

void Purchases::RestoreApplePurchases() const { kit::Kit::Get().store.Restore(); }

}  // namespace game
