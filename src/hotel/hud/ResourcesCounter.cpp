/*
 * Shows a hotel's supplies, with one helper for each, and lets the numbers follow flying icons.
 * ResourcesCounter searches for the helpers below its node, gives them their start values and
 * later passes on targets that differ. A helper keeps two numbers: _target changes at once, while
 * _value is what the screen shows and lags behind during a flight. ShowTarget brings the second to
 * the first.
 */
#include "hotel/hud/ResourcesCounter.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

#include "core/NumberFormat.h"
#include "core/ServiceLocator.h"
#include "economy/CurrencyData.h"
#include "hotel/hud/CounterMoneyFlightHandler.h"
#include "hotel/hud/CountersRegistry.h"

namespace game {

// --- One supply ---

void ResourceCounterHelper::Describe(engine::Fields<ResourceCounterHelper>& fields) {
  using T = ResourceCounterHelper;
  fields.Add<&T::type>("type").Add<&T::canRedirectToBuilder>("canRedirectToBuilder");
  fields.Add<&T::_amount>("amount").Add<&T::_alert>("alert").Add<&T::_flyingIcon>("flyingIcon");
}

void ResourceCounterHelper::OnCreated() {
  GetNode().Need<engine::Button>().onClick.Add({*this, [this] { OnResourcesButtonClick.Raise(type); }});
}

void ResourceCounterHelper::Initialize(const int* initialValue) {
  // Taken only once, because on a later Initialize the text may still have the colour of a
  // shortage.
  if (!_defaultColor) _defaultColor = _amount->color;
  _flights = GetNode().Get<CounterMoneyFlightHandler>();
  if (_flights) {
    _flights->Initialize([this](float value) { SetValue(value); });
    _flights->OnAllLanded.Remove(this, &ResourceCounterHelper::ShowTarget);
    _flights->OnAllLanded.Add(this, &ResourceCounterHelper::ShowTarget);
  }
  _target = initialValue ? *initialValue : 0;
  // A null value hides the node, and ShowTarget leaves it hidden because 0 doesn't activate it. A
  // pointer to 0 shows it.
  GetNode().SetActive(initialValue != nullptr);
  ShowTarget();
}

/// The flight handler only counts upwards, but a supply can sink, even below 0: so this sets the final number.
void ResourceCounterHelper::ShowTarget() { SetValue(static_cast<float>(_target)); }

void ResourceCounterHelper::Deinitialize() {
  if (_flights) _flights->Deinitialize();
}

bool ResourceCounterHelper::IsAnimated() const { return static_cast<bool>(_flights); }

void ResourceCounterHelper::SetValue(float newValue) {
  // The cast cuts the fraction towards 0, so a flight at 7.9 shows 7.
  _value = static_cast<int>(newValue);
  _amount->text = ToFormatNumber(_value);
  if (_value != 0) GetNode().SetActive(true);
  const bool isShort = _value < 0;
  _amount->color = isShort ? The<CurrencyData>().notEnoughResourcesColor : *_defaultColor;
  _alert->SetActive(isShort && canRedirectToBuilder);
  GetNode().Need<engine::Button>().isInteractable = isShort && canRedirectToBuilder;
}

void ResourceCounterHelper::UpdateValue(int newValue, const MoneyFlightInfo* info, bool inverseFlight) {
  constexpr int kFewIcons = 4;
  _target = newValue;
  if (!info || !_flights || !_flyingIcon.IsSet()) return ShowTarget();
  GetNode().SetActive(true);
  // Measured from the number on the screen, not from the previous target. A change of 3 asks for 3
  // icons; from 4 on, -1 is passed instead of a count.
  const int difference = std::abs(newValue - _value);
  _flights->CreateFlight(_flyingIcon, static_cast<float>(_value), static_cast<float>(newValue), *info,
                         difference < kFewIcons ? difference : -1, inverseFlight);
}

// --- All of a hotel ---

void ResourcesCounter::Describe(engine::Fields<ResourcesCounter>&) {}

std::vector<ResourceCounterHelper*> ResourcesCounter::Counters() const {
  return GetNode().GetAllBelow<ResourceCounterHelper>(true);
}

void ResourcesCounter::OnDisabled() { Deinitialize(); }

void ResourcesCounter::Initialize(const Values& initialValues, HotelId hotel,
                                  std::function<void(SupplyType)> onRedirectToBuilder) {
  // Ends the previous use first, so that flights are released and the registry entry is removed
  // before the new one is made. On a fresh counter this does nothing.
  Deinitialize();
  _hotel = hotel;
  GetNode().SetActive(true);
  if (auto* counters = ServiceLocator<CountersRegistry>::Get()) counters->RegisterCounter(*this);
  for (ResourceCounterHelper* counter : Counters()) {
    counter->Initialize(initialValues.Find(counter->type));
    // Drops the callback of an earlier Initialize, which would otherwise run beside the new one.
    counter->OnResourcesButtonClick.Clear();
    if (onRedirectToBuilder) counter->OnResourcesButtonClick.Add({*this, onRedirectToBuilder});
  }
}

void ResourcesCounter::Deinitialize() {
  // _hotel doubles as the mark of being initialised. Clearing it here makes repeated calls
  // harmless, such as OnDisabled after an explicit Deinitialize.
  if (std::exchange(_hotel, HotelId::None) == HotelId::None) return;
  for (ResourceCounterHelper* counter : Counters()) counter->Deinitialize();
  if (auto* counters = ServiceLocator<CountersRegistry>::Get()) counters->UnregisterCounter(*this);
}

bool ResourcesCounter::IsAnimated() const {
  return IsActive() && std::ranges::any_of(Counters(), [](const auto* counter) { return counter->IsAnimated(); });
}

void ResourcesCounter::UpdateResources(const Values& newBalance, bool inverseFlight, const MoneyFlightInfo* info) {
  std::optional<MoneyFlightInfo> flight;
  // A copy, because the end action is cleared below and the caller's `info` is const.
  if (info) flight = *info;
  for (const auto& [type, value] : newBalance) {
    for (ResourceCounterHelper* counter : Counters()) {
      // Compares with the target and not the shown number, so a supply already on its way to this
      // value doesn't start a second flight.
      if (counter->type != type || counter->TargetValue() == value) continue;
      counter->UpdateValue(value, flight ? &*flight : nullptr, inverseFlight);
      if (flight) flight->flightEndAction = {};  // must run only once, not for each supply
    }
  }
}

ResourceCounterHelper* ResourcesCounter::GetInsufficientCounter() const {
  const auto counters = Counters();
  // Goes by the number on the screen, so a shortage counts once it is shown, not while icons are
  // still flying.
  const auto found = std::ranges::find_if(counters, [](const auto* counter) { return counter->CurrentValue() < 0; });
  return found == counters.end() ? nullptr : *found;
}

}  // namespace game
