/*
 * Gives the player three gems a day through a popup. When a hotel opens, Offer compares the stored
 * day, waits for its turn among the hotel's events and asks with a Gift. The claim button then
 * stores the day, pays through the wallet and closes the popup.
 */
#include "core/NumberFormat.h"
#include "core/Saved.h"
#include "core/Today.h"
#include "economy/Wallet.h"
#include "engine/ui/Button.h"
#include "engine/ui/Group.h"
#include "hotel/Feature.h"
#include "hotel/GameEventsService.h"
#include "hotel/GameSession.h"
#include "ui/LocalizedText.h"
#include "ui/Popup.h"

/// A few gems for coming back, once a day.
namespace game::daily_gift {
namespace {

const Saved<int> kLastDay{"DailyGiftDay"};

struct Gift {
  Price price{Currency::Gem, 3};
};

class DailyGiftPopup : public Popup<Gift> {
 public:
  static void Describe(engine::Fields<DailyGiftPopup>& fields) {
    fields.Inherit<PopupBase>().Add<&DailyGiftPopup::_claim>("claim");
    fields.Add<&DailyGiftPopup::_amount>("amount").Add<&DailyGiftPopup::_icon>("icon");
  }
  void OnCreated() override {
    PopupBase::OnCreated();
    _claim->onClick.Add({*this, [this] { Claim().Detach(); }});
  }
  void Show(const Gift& gift) override { _amount->SetValue(ToFormatNumber(gift.price.value)); }

 private:
  engine::Task<> Claim() {
    // A second press during the payment would start a second claim.
    CanvasGroup()->isInteractable = false;
    kLastDay.Set(Today());
    co_await The<Wallet>().Accrue(Asked().price,
                                  {.place = "daily_gift", .from = _icon});  // until the icons have landed
    Close();
  }

  engine::Ref<engine::Button> _claim;
  engine::Ref<LocalizedText> _amount;
  engine::Ref<engine::Node> _icon;
};

engine::Task<> Offer(GameSession& hotel) {
  // Only a claim stores the day, so an unclaimed gift is offered again at the next opening of a
  // hotel.
  if (!IsNewDay(kLastDay.Get())) co_return;
  // Needs a name, so that it lives until Ask has returned.
  const Turn turn = co_await The<GameEventsService>().TryShowEvent(GameEventType::DailyBonus, hotel);
  co_await Ask(Gift());
}

}  // namespace

void Register(Feature& feature) {
  RegisterPopup<DailyGiftPopup>("DailyGiftPopup", "Popups/DailyGift");
  feature.WhenHotelOpens(Offer);
}

}  // namespace game::daily_gift
