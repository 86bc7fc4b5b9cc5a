/*
 * Builds the multi-offer from three layers: the looks come from an asset, then the default
 * document and the remote one are applied in turn. Each document is parsed into private types that
 * mirror its JSON, and its values are then copied into `MultiOfferData`. Looks are separate from
 * packs, and `FindLook` joins the two by product id.
 */
#include "features/multi_offer/MultiOfferData.h"

#include <algorithm>

#include "economy/balance/Limits.h"
#include "economy/balance/RemoteRows.h"
#include "economy/balance/TessomGameConfig.h"
#include "engine/App.h"
#include "engine/data/Records.h"

namespace game::multi_offer {

namespace {

struct Settings {
  MultiOfferData::MultiOfferType type = MultiOfferData::MultiOfferType::None;
  std::string endTime;
  ModularEventType linkedEvent = ModularEventType::None;
  static void Describe(engine::Fields<Settings>& fields) {
    fields.Add<&Settings::type>("MultiOfferType").Add<&Settings::endTime>("EndTime");
    fields.Add<&Settings::linkedEvent>("LinkedModularEvent");
  }
};

// One entry of the reward list as it is written in the document. The amount is unchecked here;
// `OverrideByRemoteConfig` applies the limits.
struct Reward {
  Currency currency = Currency::None;
  int value = 0;
  static void Describe(engine::Fields<Reward>& fields) {
    fields.Add<&Reward::currency>("Currency").Add<&Reward::value>("Value");
  }
};

// The layout of the JSON, which differs from `MultiOfferData`: the settings are nested, and the
// rewards are a list that still has to be converted.
struct Document {
  Settings settings;
  std::vector<MultiOfferData::Pack> offers;
  std::vector<Reward> rewards;
  static void Describe(engine::Fields<Document>& fields) {
    fields.Add<&Document::settings>("Settings").Add<&Document::offers>("Offers");
    fields.Add<&Document::rewards>("RvRewards");
  }
};

}  // namespace

void MultiOfferData::Pack::Describe(engine::Fields<Pack>& fields) {
  fields.Add<&Pack::type>("OfferType").Add<&Pack::productId>("ProductId");
  fields.Add<&Pack::productIdWithoutDiscount>("ProductIdWithoutDiscount").Add<&Pack::discount>("Discount");
}

void MultiOfferData::Look::Describe(engine::Fields<Look>& fields) {
  fields.Add<&Look::productId>("productId").Add<&Look::previewPicture>("previewPicture");
  fields.Add<&Look::headerText>("headerText");
}

MultiOfferData MultiOfferData::Read() {
  MultiOfferData data;
  engine::App::Get().assets.Read("MultiOffer", data);
  // The defaults go first, so they remain if the remote text can't be read. A readable remote
  // document replaces the lists and doesn't merge them: three default offers and one remote offer
  // leave one.
  data.OverrideByRemoteConfig(DefaultDocument("MultiOfferSettings"));
  data.OverrideByRemoteConfig(Remote().MultiOfferSettings);
  return data;
}

void MultiOfferData::OverrideByRemoteConfig(const std::string& text) {
  Attempt("The multi-offer can't be read: ", [&] {
    const auto document = engine::ParseJson<Document>(text);
    const bool hasDate = document.settings.type == MultiOfferType::Simple;  // others end with their live event
    // `EndTime` is read for the `Simple` type alone, so a bad date in a document of another type
    // doesn't reject it.
    const engine::Date end = hasDate ? ReadDate(document.settings.endTime) : engine::Date();
    std::vector<Price> rewards;
    for (const Reward& reward : document.rewards) {
      rewards.push_back({reward.currency, static_cast<float>(limits::kReward.Check(reward.value))});
    }
    // Parsing, the date and the reward limits are all done before the first assignment, so a
    // failure there leaves the previous offer whole and not half replaced.
    activeType = document.settings.type;
    finishTime = end;
    linkedEventType = document.settings.linkedEvent;
    activeOffers = document.offers;
    rvRewards = ToRewards(rewards);
  });
}

const MultiOfferData::Look* MultiOfferData::FindLook(const std::string& productId) const {
  // The first look with this id wins. The result points into `looks`, so it holds only as long as
  // that vector is unchanged; a pack without a look gives null.
  const auto found = std::ranges::find(looks, productId, &Look::productId);
  return found == looks.end() ? nullptr : &*found;
}

}  // namespace game::multi_offer
