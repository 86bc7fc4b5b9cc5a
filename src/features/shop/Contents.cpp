/*
 * Defines what the shop hands over beside money: no adverts, vehicles, premium and outfits.
 * RegisterContents ties each kind of goods to a function that lists its rewards for display and
 * one that grants it, both of which get the name written in the product. Lasting uses the same
 * grant for a purchase and for a restore, so granting must be fit for repeating.
 */
#include "features/shop/Contents.h"

#include "core/EnumText.h"
#include "core/ServiceLocator.h"
#include "economy/balance/SkinsConfig.h"
#include "economy/progress/GameData.h"
#include "economy/store/Goods.h"
#include "hotel/player/PlayerService.h"
#include "hotel/player/PlayerSkinController.h"
#include "hotel/player/PlayerTransportController.h"
#include "hotel/player/RewardTransport.h"
#include "hotel/player/SkinRewards.h"
#include "kit/Kit.h"
#include "ui/Feedback.h"

namespace game::shop {

namespace {

// Its premium flag stands for a game without adverts. The premium that unlocks outfits is a
// separate flag in GameData, and granting one here doesn't set the other.
kit::Publisher& Publisher() { return kit::Kit::Get().publisher; }
PlayerSkinController& Skins() { return The<PlayerService>().SkinController(); }

std::vector<PlayerSkinType> PremiumSkins() {
  std::vector<PlayerSkinType> skins;
  for (const CharacterSkinData& skin : The<SkinsConfig>().skins) {
    // Outfits that aren't available are left out, so they are neither unlocked by premium nor
    // counted when deciding whether to show it.
    if (skin.IsAvailable() && skin.unlockType == SkinUnlockType::VIP) skins.push_back(skin.skinType);
  }
  return skins;
}

std::vector<PlayerSkinType> SkinsOf(const std::string& bundle) {
  const SkinBundleData* data = The<SkinsConfig>().GetSkinBundle(NeedEnum<SkinsBundleType>(bundle));
  // A bundle without data is an error in the configuration, and it stops both showing and
  // granting.
  if (!data) throw std::runtime_error("there are no outfits of " + bundle);
  return data->skins;
}

bool AreOwned(const std::vector<PlayerSkinType>& skins) {
  // An empty list counts as owned, so a bundle without outfits shows no reward.
  return std::ranges::all_of(skins, [](PlayerSkinType skin) { return Skins().HaveSkin(skin); });
}

void Unlock(const std::vector<PlayerSkinType>& skins) {
  for (const PlayerSkinType skin : skins) Skins().UnlockSkin(skin, "");
}

// --- Kinds ---

void GrantNoAdverts(const std::string&) { Publisher().SetPremium(true); }

void GrantVehicle(const std::string& name) {
  // The vehicle is recorded as permanent before the controller is asked to apply what is
  // available.
  The<GameData>().SetPermanentTransport(NeedEnum<TransportType>(name));
  The<PlayerService>().TransportController().TryApplyAvailableTransport();
}

void GrantPremium(const std::string&) {
  The<GameData>().SetPremiumActive(true);
  // Unlocks the premium outfits that the config has at this moment; a restore goes through the
  // list again.
  Unlock(PremiumSkins());
}

/// The same whether it is new or comes back.
Goods Lasting(std::function<RewardList(const std::string&)> show, void (*grant)(const std::string&)) {
  // A purchase passes a second argument that lasting goods don't need, so the wrapper drops it; a
  // restore passes the name alone.
  return {.show = std::move(show),
          .grant = [grant](const std::string& what, const std::string&) { grant(what); },
          .restore = grant};
}

}  // namespace

void RegisterContents() {
  RegisterGoods("NoAds", Lasting(
                             [](const std::string&) {
                               // Nothing to show once adverts are off. In Cards.cpp a product
                               // without rewards to show isn't offered.
                               return Publisher().IsPremium() ? RewardList()
                                                              : RewardList{std::make_shared<RewardNoAds>()};
                             },
                             GrantNoAdverts));
  RegisterGoods("Vehicle",
                Lasting(
                    [](const std::string& name) {
                      // Listed without asking whether the player has the vehicle, unlike outfits.
                      return RewardList{std::make_shared<RewardTransport>(NeedEnum<TransportType>(name), 0.0f)};
                    },
                    GrantVehicle));
  RegisterGoods("Premium", Lasting(
                               [](const std::string&) {
                                 // Depends on there being premium outfits at all, not on whether
                                 // premium is active; the condition of the Premium card looks at
                                 // that.
                                 return PremiumSkins().empty()
                                            ? RewardList()
                                            : RewardList{std::make_shared<RewardPremiumCharacters>()};
                               },
                               GrantPremium));
  RegisterGoods("Skin", Lasting(
                            [](const std::string& name) {
                              const auto skin = NeedEnum<PlayerSkinType>(name);
                              // A single outfit disappears from the list once it is owned, while a
                              // bundle below stays until the last of its outfits is owned.
                              return Skins().HaveSkin(skin) ? RewardList()
                                                            : RewardList{std::make_shared<RewardSkin>(skin)};
                            },
                            [](const std::string& name) { Unlock({NeedEnum<PlayerSkinType>(name)}); }));
  RegisterGoods("SkinsBundle", Lasting(
                                   [](const std::string& name) {
                                     const auto bundle = NeedEnum<SkinsBundleType>(name);
                                     return AreOwned(SkinsOf(name))
                                                ? RewardList()
                                                : RewardList{std::make_shared<RewardSkinsBundle>(bundle)};
                                   },
                                   [](const std::string& name) { Unlock(SkinsOf(name)); }));
}

}  // namespace game::shop
