#include "hotel/OpenHotel.h"

#include "core/ServerTimeService.h"
#include "core/ServiceLocator.h"
#include "economy/CurrencyData.h"
#include "economy/Wallet.h"
#include "economy/balance/HotelsData.h"
#include "economy/balance/TessomGameConfig.h"
#include "economy/progress/SaveTimes.h"
#include "engine/App.h"
#include "engine/render/Renderer.h"
#include "hotel/ConditionTracker.h"
#include "hotel/GameSession.h"
#include "hotel/HotelRoot.h"
#include "hotel/HotelsController.h"
#include "hotel/hud/HudScreen.h"
#include "hotel/player/PlayerService.h"
#include "ui/SoundService.h"
#include "ui/VfxService.h"

namespace game {

namespace {

/// Shows the shop's button, and the buttons for gems that wait for this, for good, once the player has enough gems or
/// has made some progress. Started anew in each hotel until then.
engine::Task<> UnlockHardButtons(GameSession&) {
  const auto progress = ConditionTracker::CreateNewTracker(
      The<HotelsController>(), The<HotelsData>().GetUnlockConditionByFeature(FeatureType::HardButtonUnlock));
  co_await engine::Until([progress] {
    return The<Wallet>().GetValue(Currency::Gem) >= static_cast<float>(Remote().minHardAmountToShowHardButtons) ||
           (progress && progress->IsFulFilled());
  });
  CurrencyData::SetWasHardButtonUnlocked(true);
}

}  // namespace

engine::Task<> OpenHotel(GameSession& session) {
  if (session.IsInitialized()) co_return;
  HotelRoot& hotel = *session.GetScene().Find<HotelRoot>();
  session.Initialize(hotel);
  The<HotelsController>().OnHotelEntered.Raise(session);
  The<VfxService>().HotelRoot = hotel.GetNode();
  The<SoundService>().HotelCamera = hotel.worldCamera;

  const bool startsOver = IsHotelToReset(hotel.id);
  if (startsOver) {
    hotel.NeedHotelReset = true;
    session.SetHotelLevelPending(false);
  }
  if (!CurrencyData::WasHardButtonUnlocked()) UnlockHardButtons(session).Detach();
  co_await hotel.Initialize(session, The<PlayerService>());
  if (startsOver) SetHotelToReset(session.hotel, false);
  co_await engine::App::Get().renderer.Prepare();
  co_await The<ServerTimeService>().WaitForAnswer();
  ShowHud(session);  // this also closes the loading screen
}

}  // namespace game
