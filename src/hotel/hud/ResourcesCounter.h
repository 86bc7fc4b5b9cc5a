#pragma once

#include <memory>

#include "core/HotelId.h"
#include "economy/CurrencyEvents.h"
#include "economy/SupplyType.h"
#include "engine/assets/Assets.h"
#include "engine/base/OrderedMap.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

namespace game {
class CounterMoneyFlightHandler;

/// What is left of one supply (water or electricity). Below 0 the rooms lack it, and a tap leads to the stations that
/// provide it.
class ResourceCounterHelper : public engine::Component {
 public:
  engine::Event<SupplyType> OnResourcesButtonClick;
  SupplyType type = SupplyType::Water;
  bool canRedirectToBuilder = true;

  static void Describe(engine::Fields<ResourceCounterHelper>& fields);
  void OnCreated() override;

  /// Null hides it until the first value other than 0.
  void Initialize(const int* initialValue);
  void Deinitialize();
  void SetValue(float newValue);
  /// With `info` icons fly, and the number follows them.
  void UpdateValue(int newValue, const MoneyFlightInfo* info, bool inverseFlight);
  int CurrentValue() const { return _value; }
  /// The value that is shown once all icons have landed.
  int TargetValue() const { return _target; }
  bool IsAnimated() const;

 private:
  void ShowTarget();

  engine::Ref<engine::Text> _amount;
  engine::Ref<engine::Node> _alert;
  engine::PrefabRef _flyingIcon;
  engine::Ref<CounterMoneyFlightHandler> _flights;
  std::optional<engine::Color> _defaultColor;
  int _value = 0, _target = 0;
};

/// The water and electricity of one hotel.
class ResourcesCounter : public engine::Component {
 public:
  using Values = engine::OrderedMap<SupplyType, int>;

  static void Describe(engine::Fields<ResourcesCounter>& fields);
  void OnDisabled() override;

  /// From here on the counter follows the balance of this hotel.
  void Initialize(const Values& initialValues, HotelId hotel, std::function<void(SupplyType)> onRedirectToBuilder);
  void Deinitialize();
  void UpdateResources(const Values& newBalance, bool inverseFlight, const MoneyFlightInfo* info);
  bool IsAnimated() const;
  HotelId TargetHotel() const { return _hotel; }
  /// The first counter whose supply the rooms lack; null when all have enough.
  ResourceCounterHelper* GetInsufficientCounter() const;

 private:
  std::vector<ResourceCounterHelper*> Counters() const;

  HotelId _hotel = HotelId::None;
};

}  // namespace game
