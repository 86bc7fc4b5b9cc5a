/*
 * Fills the interface over the builder world and turns its buttons into calls on `BuilderWorld`.
 * `Initialize` stores the world, subscribes to its events and draws the first hotel. After that, a
 * newly chosen hotel refreshes the money, the arrows and the bars, while a supply update refreshes
 * the bars alone. The bars work out their figures anew at each `Show`.
 */
#include "features/builder/BuilderHudScreen.h"

#include "core/NumberFormat.h"
#include "core/ServiceLocator.h"
#include "economy/balance/RemoteData.h"
#include "economy/progress/GameData.h"
#include "economy/progress/RoomSupply.h"
#include "engine/ui/Group.h"
#include "hotel/hud/MoneyCounter.h"

namespace game::builder {

// --- One supply ---

void SupplyBar::Describe(engine::Fields<SupplyBar>& fields) {
  using T = SupplyBar;
  fields.Add<&T::type>("type").Add<&T::_state>("state").Add<&T::_amount>("amount").Add<&T::_bar>("bar");
  fields.Add<&T::_enough>("enough").Add<&T::_lacking>("lacking");
}

void SupplyBar::Show(HotelId id) {
  const auto hotel = The<GameData>().FindHotel(id);
  const RemoteData* balance = The<HotelBalances>().Find(id);
  // The bar needs a known hotel, its balance and at least one station of this type; the return
  // below keeps the missing ones from being dereferenced.
  const bool isSupplied = hotel && balance && !The<BuilderConfig>().StationsOf(id, type).empty();
  GetNode().SetActive(isSupplied);
  if (!isSupplied) return;
  const int given = The<BuilderConfig>().GetCurrentSupplyValue(*hotel, type);
  const auto needs = SumRoomNeeds(*hotel, *balance);
  const int* found = needs.Find(type);
  // A type that is absent from the needs counts as zero.
  const int needed = found ? *found : 0;
  // Equal amounts are enough: 40 of 40 is not short, 41 of 40 is.
  const bool lacks = needed > given;
  _state->SetValue(lacks ? "builder_supply_short"_text : "builder_supply_used"_text);
  _amount->SetValue(ToFormatNumber(needed) + "/" + ToFormatNumber(given));
  _amount->SetColor(lacks ? _lacking : _enough);
  // 30 of 40 fills 0.75 of the bar and 60 of 40 stops at 1. With nothing given the bar stays
  // empty, which also avoids a division by zero.
  _bar->SetValue(given > 0 ? std::min(1.0f, static_cast<float>(needed) / static_cast<float>(given)) : 0);
}

// --- The screen ---

void BuilderHudScreen::Describe(engine::Fields<BuilderHudScreen>& fields) {
  using T = BuilderHudScreen;
  fields.Inherit<ScreenBase>().Add<&T::_nextHotelButton>("nextHotelButton");
  fields.Add<&T::_previousHotelButton>("previousHotelButton").Add<&T::_closeButton>("closeButton");
  fields.Add<&T::_supplies>("supplies");
}

void BuilderHudScreen::Initialize(const std::shared_ptr<ScreenData>& data) {
  // Any other kind of screen data makes this cast throw.
  _builder = dynamic_cast<BuilderScreenData&>(*data).builder;
  _nextHotelButton->onClick.Add({*this, [this] { _builder->Choose(1); }});
  _previousHotelButton->onClick.Add({*this, [this] { _builder->Choose(-1); }});
  _closeButton->onClick.Add({*this, [this] { _builder->Close(); }});
  _builder->OnHotelChosen.Add(this, &BuilderHudScreen::DisplayHotelInfo);
  _builder->OnSupplyUpdate.Add(this, &BuilderHudScreen::UpdateSupply);
  // The world raises `OnHotelChosen` only when the choice changes, so the hotel it starts with
  // must be shown here.
  DisplayHotelInfo(_builder->CurrentChosenHotel());
}

void BuilderHudScreen::DisplayHotelInfo(HotelId hotel) {
  for (MoneyCounter* counter : GetNode().GetAllBelow<MoneyCounter>()) counter->ShowMoneyOf(hotel);
  // The world updates its choice before it raises the event, so the arrows already match `hotel`.
  _previousHotelButton->GetNode().SetActive(_builder->HasNeighbour(-1));
  _nextHotelButton->GetNode().SetActive(_builder->HasNeighbour(1));
  UpdateSupply();
}

void BuilderHudScreen::UpdateSupply() {
  // The update event names no hotel and may come from one out of view, so the bars ask for the
  // chosen one.
  for (const auto& supply : _supplies) supply->Show(_builder->CurrentChosenHotel());
}

}  // namespace game::builder
