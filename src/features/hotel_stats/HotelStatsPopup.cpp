/*
 * Shows one hotel's level, prestige and income, and lets the player collect the income, buy
 * upgrades, travel or ask for a prestige. Show fills in everything from the hotel asked about;
 * after that OnUpdate refreshes the saved income every few seconds, and a bought upgrade refreshes
 * the hourly rate. Collecting leaves the popup open, while travel, prestige and close go through
 * Answer, which ends it. The helpers read the hotel from Asked(), so they work only once the popup
 * has been given its stats.
 */
#include "features/hotel_stats/HotelStatsPopup.h"

#include "core/NumberFormat.h"
#include "economy/MoneySourceTarget.h"
#include "economy/Wallet.h"
#include "economy/balance/GamePrices.h"
#include "economy/balance/HotelsData.h"
#include "economy/progress/GameData.h"
#include "engine/App.h"
#include "features/hotel_stats/IncomeUpgrades.h"
#include "hotel/GameSession.h"
#include "hotel/hud/Ads.h"
#include "hotel/hud/IconSwitcher.h"
#include "hotel/hud/MoneyCounter.h"
#include "hotel/hud/RewardedButton.h"
#include "hotel/tutorial/TutorialService.h"
#include "kit/Kit.h"

namespace game::hotel_stats {

namespace {

constexpr double kUpdateDelay = 5;  // real seconds

}  // namespace

void HotelStatsPopup::Describe(engine::Fields<HotelStatsPopup>& fields) {
  using T = HotelStatsPopup;
  fields.Inherit<PopupBase>().Add<&T::_name>("hotelName").Add<&T::_level>("level").Add<&T::_progress>("progress");
  fields.Add<&T::_prestigeRoots>("prestigeRoots").Add<&T::_currentIncome>("currentIncome");
  fields.Add<&T::_maxIncome>("maxIncome").Add<&T::_incomePerHour>("incomePerHour");
  fields.Add<&T::_incomeTitle>("incomeTitle");
  fields.Add<&T::_currencyIcon>("currencyIcon").Add<&T::_bouncing>("bouncing").Add<&T::_closeButton>("closeButton");
  fields.Add<&T::_useHotelButton>("useHotelButton").Add<&T::_collectButton>("collectButton").Add<&T::_here>("here");
  fields.Add<&T::_prestigeRoot>("prestigeRoot").Add<&T::_prestigeButton>("prestigeButton");
  fields.Add<&T::_prestigeCondition>("prestigeCondition").Add<&T::_upgrades>("upgrades");
}

void HotelStatsPopup::OnCreated() {
  PopupBase::OnCreated();
  SetStackable(true);  // this popup comes back when the shop closes
  _closeButton->onClick.Add({*this, [this] { Answer(HotelStats::Answer::None); }});
  _useHotelButton->onClick.Add({*this, [this](SimpleButton&) { Answer(HotelStats::Answer::Travel); }});
  _prestigeButton->onClick.Add({*this, [this] { Answer(HotelStats::Answer::Prestige); }});
  _collectButton->onClick.Add({*this, [this](RewardedButtonWithCurrency&, bool wasAdvert) { Collect(wasAdvert); }});
}

void HotelStatsPopup::Answer(HotelStats::Answer answer) {
  // Has to come before the close: a stackable popup returns later, and one that has been answered
  // must not.
  SetStackable(false);
  CloseWith(answer);
}

void HotelStatsPopup::Show(const HotelStats& stats) {
  const GameData& game = The<GameData>();
  const HotelsData& hotels = The<HotelsData>();
  for (MoneyCounter* counter : GetNode().GetAllBelow<MoneyCounter>()) counter->ShowMoneyOf(stats.hotel);
  _currencyIcon->Need<CurrencyIconSwitcher>().Initialize(hotels.GetCurrencyByHotel(stats.hotel),
                                                         CurrencyPlacementType::HotelStatsPopup);
  if (const auto* info = hotels.GetHotelInfo(stats.hotel)) _name->SetValue(info->description);
  const int limit = hotels.GetHotelLimitByPrestige(game.GetHotelPrestige(stats.hotel));
  _maxIncome->text = "/ " + ToFormatNumber(limit);
  // The limit is also hidden when the income is already above it: with a limit of 1000 and an
  // income of 1200, the line would otherwise read as 1200 out of 1000.
  if (stats.hotel == game.CurrentHotelId() || Income() > static_cast<float>(limit)) {
    _incomeTitle->SetValue("hotel_popup_on_stacks"_text);
    _maxIncome->GetNode().SetActive(false);  // money on the stacks in the hotel has no limit
  }
  ShowLevel();
  ShowPrestige();
  ShowCollectButton();
  // Immediate, because there is no earlier number to count up from. This also sets the starting
  // point for later animations.
  UpdateIncomePerHour(true);
  UpdateCurrentIncome();
  _upgrades->Initialize(stats.hotel, [this] { UpdateIncomePerHour(false); });
}

// --- Level and prestige ---

void HotelStatsPopup::ShowLevel() {
  const GameData& game = The<GameData>();
  const HotelId hotel = Asked().hotel;
  const int prestige = game.GetHotelPrestige(hotel);
  // One more step than there are prestige marks. With 2 marks the bar has 3 steps, so prestige 1
  // at level 5 of 10 gives (1 + 0.5) / 3 = 0.5.
  const auto steps = static_cast<float>(_prestigeRoots.size() + 1);
  const float share =
      static_cast<float>(game.GetHotelLevel(hotel, false)) / static_cast<float>(game.GetHotelMaxLevel(hotel, false));
  // Levels count from 0 in the data and from 1 on the screen.
  _level->text = std::to_string(game.GetHotelLevel(hotel, true) + 1);
  _progress->SetValue((static_cast<float>(prestige) + share) / steps);
  for (int i = 0; i < std::ssize(_prestigeRoots); ++i) _prestigeRoots[i]->SetActive(i < prestige);
}

void HotelStatsPopup::ShowPrestige() {
  const GameData& game = The<GameData>();
  const HotelId hotel = Asked().hotel;
  const bool isKnown = The<TutorialService>().WasTutorialCompleted(TutorialStateNew::PrestigeUpgrade);
  const bool isOffered = IsPrestigeOffered(hotel);
  // The section stays hidden until the prestige lesson is completed, unless a prestige is on offer
  // already. Within it, the button and the condition text take turns.
  _prestigeRoot->SetActive(isKnown || isOffered);
  _prestigeButton->GetNode().SetActive(isOffered);
  _prestigeCondition->GetNode().SetActive(!isOffered);
  // Before the lesson is completed, the button grows from nothing to draw the eye. Afterwards it
  // is simply there.
  if (!isKnown && isOffered)
    engine::ScaleTo(_prestigeButton->GetNode(), 0, 0.45f).From().Delay(0.4f).With(engine::Ease::OutBack);
  if (game.IsHotelFullyUpgraded(hotel)) {
    _prestigeCondition->SetValue("ui_level_max"_text);
  } else {
    _prestigeCondition->SetValue("zone_lock_req"_text, LocalizedText::NumberParams{game.GetHotelMaxLevel(hotel, true)});
  }
}

// --- Income ---

float HotelStatsPopup::Income() const { return The<GameData>().GetAllHotelIncome(Asked().hotel); }

void HotelStatsPopup::OnUpdate() {
  // _nextUpdate is moved on by each refresh, including those from Show and Collect, so the next
  // one comes a full delay after the latest.
  if (engine::App::Get().time.realNow >= _nextUpdate) UpdateCurrentIncome();
}

void HotelStatsPopup::UpdateCurrentIncome() {
  _nextUpdate = engine::App::Get().time.realNow + kUpdateDelay;
  const float income = Income();
  _currentIncome->text = ToFormatNumber(income);
  UpdateBounce(income >= static_cast<float>(The<HotelsData>().hotelIncomeLimitToNotify));
  // Less than one whole unit can't be collected: 0.6 leaves the button inactive. The same test
  // turns it off right after collecting.
  _collectButton->SetState(income >= 1 ? SimpleButton::ButtonState::Active : SimpleButton::ButtonState::Inactive);
}

void HotelStatsPopup::UpdateBounce(bool isWaiting) {
  // Called at every refresh, so a bounce that is already in the wanted state is left to run on;
  // restarting it would make it jerk.
  if (isWaiting == _bounce.IsAlive()) return;
  _bounce.Kill();
  // A killed tween leaves the node at some scale between 1 and 1.05. Without this reset the icon
  // would stay enlarged, or the next bounce would start from there.
  _bouncing->SetLocalScale(1.0f);
  if (isWaiting) _bounce = engine::ScaleTo(*_bouncing, 1.05f, 0.5f).Loop(-1, engine::LoopMode::YoYo);
}

void HotelStatsPopup::UpdateIncomePerHour(bool isImmediate) {
  // From seconds to an hour: 0.5 per second is shown as 1800.
  const float income = The<GameData>().GetIncomePerSecond(Asked().hotel, true) * 60 * 60;
  const auto show = [this](float now, bool isRunning) {
    // Remembers the number on the screen, not the target. A purchase during the animation
    // therefore counts on from what the player sees.
    _shownIncomePerHour = now;
    _incomePerHour->SetValue("hotel_popup_per_hour"_text, LocalizedText::TextParams{ToFormatNumber(now, isRunning)});
  };
  // Stops an earlier count first, as two at once would write different numbers into the same text.
  engine::KillTweensOf(*this);
  if (isImmediate) {
    show(income, false);
  } else {
    const auto run = [show](float now) { show(now, true); };
    engine::TweenFloat(_shownIncomePerHour, income, 0.3f, run)
        .OnComplete([show, income] { show(income, false); })
        .Link(*this);
  }
  // The asker is told on opening as well, not just after a purchase.
  if (Asked().onDataUpdated) Asked().onDataUpdated();
}

// --- Collecting ---

/// Money of the open hotel isn't collected here: it lies on the stacks in the hotel.
void HotelStatsPopup::ShowCollectButton() {
  const bool isHere = Asked().hotel == The<GameData>().CurrentHotelId();
  _here->SetActive(isHere);
  if (isHere) {
    // Hides both ways to pay, by advert and by gems. The other button then reads as a way back,
    // though its answer is still Travel.
    _collectButton->rewardedButton->GetNode().SetActive(false);
    _collectButton->currencyButton->GetNode().SetActive(false);
    return _useHotelButton->label->SetValue("ui_button_back"_text);
  }
  const auto gems = The<GamePrices>().GetHardPriceForPlacement(HardPricePointType::map_income_collect_price);
  _collectButton->Initialize(The<GameSession>(), Ads::AD_REWARDED_MAP_INCOME_COLLECT,
                             {game::Currency::Gem, static_cast<float>(gems)}, "hotel_income_collect",
                             InappPopupOpenEvent::OpenSource::Map_Income_Collect);
  kit::Kit::Get().publisher.TrackRewardedOfferShown(Ads::AD_REWARDED_MAP_INCOME_COLLECT);
}

void HotelStatsPopup::Collect(bool wasAdvert) {
  using Place = MoneySourceTarget;
  GameData& game = The<GameData>();
  const HotelId hotel = Asked().hotel;
  // The income is paid out before the saved money is reset. The other way round, Income() would be
  // read after the reset and the player would lose what he had earned.
  The<Wallet>().Accrue({The<HotelsData>().GetCurrencyByHotel(hotel), Income()},
                       {.place = PlaceOf(wasAdvert ? Place::Hotel_Income_Collect : Place::Hotel_Income_Collect_Hard),
                        .from = _currencyIcon});
  game.ResetHotelSavedMoney(hotel);
  // Shows the emptied income at once instead of at the next timed refresh, and turns the collect
  // button off with it.
  UpdateCurrentIncome();
  if (Asked().onDataUpdated) Asked().onDataUpdated();
}

}  // namespace game::hotel_stats
