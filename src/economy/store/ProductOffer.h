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
  engine::Color outline, rays, raysEdge;  // of the title; behind the picture
  engine::SpriteRef picture;

  static void Describe(engine::Fields<OfferLook>& fields) {
    using T = OfferLook;
    fields.Add<&T::title>("title").Add<&T::text>("text").Add<&T::awning>("awning").Add<&T::outline>("outline");
    fields.Add<&T::rays>("rays").Add<&T::raysEdge>("raysEdge").Add<&T::picture>("picture");
  }
};

/// Shows one product of the store, and sells it. Any feature may ask; true when it was bought.
struct ProductOffer {
  std::string name;  // for reports: "vip_10"
  std::string productId;
  OfferLook look;

  // For what costs less for a while.
  std::function<engine::TimeSpan()> timeLeft;  // none: it is always for sale
  float discount = 0;                          // a part of the price
  std::string usualProductId;                  // the same at its usual price

  InappPopupOpenEvent::OpenSource source = InappPopupOpenEvent::OpenSource::None;
  InappPopupOpenEvent::OpenSource purchaseSource = InappPopupOpenEvent::OpenSource::None;  // none: nobody is told
};

}  // namespace game
