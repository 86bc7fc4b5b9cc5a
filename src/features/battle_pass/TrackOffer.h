#pragma once

#include "features/battle_pass/BattlePassService.h"
#include "ui/LocalizedText.h"
#include "ui/Popup.h"

namespace engine {
class Button;
class Image;
}  // namespace engine
namespace game {
class ButtonWithPrice;
class TopPanel;
}  // namespace game
namespace game::battle_pass {

/// Offers a track of the open hotel for real money; the popup that is open comes back afterwards.
void OfferTrack(Track track);
/// Whether buying the track removes adverts that the player still sees.
bool RemovesAdverts(HotelId hotel, Track track);

/// Shows the outfit that comes with a track in place of the track's sign; the sign stays if there is no outfit.
void ShowPrize(HotelId hotel, Track track, engine::Image& sign, engine::Image& outfit);

/// What all stages of a track pay together, without lasting rewards such as skins.
Rewards SumOf(HotelId hotel, Track track);

/// All that a track brings, and what it costs.
class TrackPage : public engine::Component {
 public:
  static void Describe(engine::Fields<TrackPage>& fields);
  /// `HotelId::None` means the open hotel.
  void Show(PopupBase& popup, Track track, HotelId hotel);
  void Deinitialize();

 private:
  void AddRewards(HotelId hotel, Track track);
  engine::Task<> Buy(engine::Ref<PopupBase> popup, std::string product);

  engine::Ref<engine::Image> _prize, _outfit;
  engine::Ref<LocalizedText> _hotel, _description;
  engine::Ref<engine::Node> _rewards;
  engine::Ref<ButtonWithPrice> _buy;
  engine::Ref<engine::Button> _closeButton;
  engine::Ref<TopPanel> _topPanel;
  engine::PrefabRef _cell;
};

/// Each track has a popup of its own.
template <Track track>
struct TrackOffer {
  HotelId hotel = HotelId::None;  // None: the open hotel
};

template <Track track>
class TrackPopup : public Popup<TrackOffer<track>> {
 public:
  static void Describe(engine::Fields<TrackPopup>& fields) { fields.template Inherit<PopupBase>(); }
  void Show(const TrackOffer<track>& offer) override { Page().Show(*this, track, offer.hotel); }
  void Deinitialize() override { Page().Deinitialize(); }

 private:
  TrackPage& Page() { return this->GetNode().template Need<TrackPage>(); }
};

}  // namespace game::battle_pass
