#include "economy/store/Purchases.h"

#include "kit/Kit.h"

namespace game {

void Purchases::Describe(engine::Fields<Purchases>& fields) {
  fields.Add<&Purchases::boosterIcon>("boosterIcon").Add<&Purchases::noAdsUniversalIcon>("noAdsUniversalIcon");
  fields.Add<&Purchases::premiumCharactersIcon>("premiumCharactersIcon");
  fields.Add<&Purchases::premiumCharactersBigIcon>("premiumCharactersBigIcon");
}

std::string Purchases::GetPrice(const std::string& productId) const {
  const kit::Product* product = kit::Kit::Get().store.Find(productId);
  if (!product) return "";
  std::string amount = fmt::format("{:.2f}", product->price);
  amount.erase(amount.find_last_not_of('0') + 1);
  if (amount.ends_with('.')) amount.pop_back();
  return amount + " " + product->currency;
}

void Purchases::RestoreApplePurchases() const { kit::Kit::Get().store.Restore(); }

}  // namespace game
