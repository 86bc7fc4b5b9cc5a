/*
 * Connects the piggy bank with the rest of the game: its config, service, popup, components and
 * lesson, the goods it sells, and commands for developers. The functions above Register are thin
 * callbacks that look up the service when they are called and pass the work on to it.
 */
#include "core/EnumText.h"
#include "economy/store/Goods.h"
#include "engine/base/Log.h"
#include "engine/data/ConfigTypes.h"
#include "features/piggy_bank/PiggyBankButton.h"
#include "features/piggy_bank/PiggyBankPopup.h"
#include "features/piggy_bank/PiggyBankShow.h"
#include "hotel/Feature.h"
#include "hotel/GameSession.h"

/// A bank that fills with gems while the player earns money, and is sold with all gems in it.
namespace game::piggy_bank {
namespace {

Rewards Contents(const std::string& what) { return The<PiggyBankService>().ContentsOf(NeedEnum<PiggyBankId>(what)); }

void Grant(const std::string& what, const std::string& productId) {
  The<PiggyBankService>().Grant(NeedEnum<PiggyBankId>(what), productId);
}

void ShowNext(const std::string&) {
  auto& service = The<PiggyBankService>();
  // After a sale in the last chance the pause comes next, so there is nothing to show; in an
  // active period the popup opens again.
  if (service.State() == PiggyBankState::Active) service.Open(PiggyBankService::Source::Reopen).Detach();
}

engine::Task<> OpenHotel(GameSession& hotel) {
  // The service runs its popup loop detached, so this returns at once and the hotel doesn't wait
  // for it.
  The<PiggyBankService>().OpenHotel(hotel);
  co_return;
}

void FillNearly() {
  constexpr float kNearlyFull = 0.99f;
  Bank& bank = The<PiggyBankService>().Bank();
  // currentCollectedSoft is a share of Target, while AddSoft takes money: at 0.4 of 1000, 0.59 is
  // missing and 590 is added. From 0.99 on nothing is added.
  const float missing = kNearlyFull - bank.Record().currentCollectedSoft;
  if (missing > 0) bank.AddSoft(missing * bank.Target());
}

void ShowSoft() {
  const Bank& bank = The<PiggyBankService>().Bank();
  engine::LogInfo("Piggy soft fill: {} - {}", bank.Record().currentCollectedSoft, bank.Target());
}

void TellDevelopers(Feature& feature) {
  // A function and not a reference, so that the service is looked up when a command runs, not
  // while registering.
  const auto bank = []() -> Bank& { return The<PiggyBankService>().Bank(); };
  feature.ForDevelopers({{"EndTimer", [] { The<PiggyBankService>().ForceEndTime(); }},
                         {"AddPiggyGems", 5, [bank](int gems) { bank().ChangeGems(gems); }},
                         {"SetPiggySoftAllmostFilled", FillNearly},
                         {"ShowCurrentSoft", ShowSoft},
                         {"FillPiggy", [bank] { bank().ChangeGems(bank().Kind().maxBorder); }},
                         {"SetPiggyId", 1, [bank](int id) { bank().Become(static_cast<PiggyBankId>(id)); }}});
}

}  // namespace

void Register(Feature& feature) {
  engine::RegisterConfig<PiggyBankData>("PiggyBank");
  feature.Service<PiggyBankService>();
  feature.WhenHotelOpens(OpenHotel);
  RegisterGoods("PiggyBank", {.show = Contents, .grant = Grant, .claimed = ShowNext});
  RegisterPopup<PiggyBankPopup>("PiggyBankPopup", "Popups/PiggyBank", PopupType::PiggyBank);
  engine::RegisterComponent<GemFlight>("GemFlight");
  engine::RegisterComponent<GemsScale>("GemsScale");
  engine::RegisterComponent<PiggyBankButton>("PiggyBankButton");
  engine::RegisterComponent<TooltipContent>("TooltipContent");
  RegisterLesson<PiggyBankShow>(TutorialStateNew::PiggyBankShow);
  TellDevelopers(feature);
}

}  // namespace game::piggy_bank
