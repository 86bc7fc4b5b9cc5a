#pragma once

#include <functional>
#include <string>

#include "economy/InappPopupOpenEvent.h"
#include "engine/assets/Assets.h"
#include "engine/base/Date.h"
#include "ui/Awning.h"
#include "ui/LocalizationKeys.h"

namespace game {

/// How the popup of an offer looks.
struct OfferLook {
  LocalizationKeys title, text;
  AwningLook awning = AwningLook::Brand;
  engine::Color outline, rays, raysEdge;  // outline of the title; rays behind the picture
  engine::SpriteRef picture;

  static void Describe(engine::Fields<OfferLook>& fields) {
    using T = OfferLook;
    fields.Add<&T::title>("title").Add<&T::text>("text").Add<&T::awning>("awning").Add<&T::outline>("outline");
    fields.Add<&T::rays>("rays").Add<&T::raysEdge>("raysEdge").Add<&T::picture>("picture");
  }
};

/// The question for `Ask` that shows one product of the store, and sells it. Any feature may use it; the answer is true
/// when the product was bought, or turned out to be the player's already.
struct ProductOffer {
  std::string name;  // for reports: "vip_10"
  std::string productId;
  OfferLook look;

  // Only for a discount that ends after a while.
  std::function<engine::TimeSpan()> timeLeft;  // unset: it is always for sale
  float discount = 0;                          // as a fraction of the price
  std::string usualProductId;                  // the product with the same contents at full price

  InappPopupOpenEvent::OpenSource source = InappPopupOpenEvent::OpenSource::None;
  InappPopupOpenEvent::OpenSource purchaseSource = InappPopupOpenEvent::OpenSource::None;  // `None`: no event is raised
};

}  // namespace game
