/*
 * Compares what the stations supply with the amounts that something needs. `Amount` holds the
 * comparison, and the condition, the cells of the sign and the zone share it. When a
 * `BuilderSupplyUpdateEvent` arrives, the condition checks itself, the cells change colour and an
 * open popup renews its numbers. Entering the zone opens that popup with a list of the supplies
 * that are lacking, and its button passes the list on in a `BuilderVisit`.
 */
#include <algorithm>

#include "core/GameEventSystem.h"
#include "core/ICondition.h"
#include "core/NumberFormat.h"
#include "core/ServiceLocator.h"
#include "economy/CurrencyData.h"
#include "economy/balance/BuilderConfig.h"
#include "economy/progress/HotelData.h"
#include "engine/ui/Image.h"
#include "engine/ui/WorldAnchor.h"
#include "hotel/Feature.h"
#include "hotel/upgrades/ActivateZone.h"
#include "hotel/upgrades/InteractionWithZone.h"
#include "hotel/worlds/BuilderEvents.h"
#include "ui/PopIn.h"
#include "ui/Popup.h"
#include "ui/SimpleButton.h"

/// For things that open only once a hotel's stations supply enough water and electricity: the condition, a sign on the
/// floor that names it, and the way to the stations.
namespace game::supply_conditions {
namespace {

struct Amount {
  SupplyType type = SupplyType::None;
  int amount = 0;
  static void Describe(engine::Fields<Amount>& fields) {
    fields.Add<&Amount::type>("type").Add<&Amount::amount>("amount");
  }
  // Meeting the amount exactly is enough: of 20 wanted, a supply of 20 will do and 19 won't.
  bool IsReached() const { return Supply(type) >= amount; }
  // Static, so that the popup can ask for a supply without having an amount to compare it with.
  static int Supply(SupplyType type) { return The<BuilderConfig>().GetCurrentSupplyValue(The<HotelData>(), type); }
};

class ResourcesCondition : public ICondition, public engine::Mortal {
 public:
  std::vector<Amount> resourcesAmount;

  static void Describe(engine::Fields<ResourcesCondition>& fields) {
    fields.Add<&ResourcesCondition::resourcesAmount>("resourcesAmount");
  }
  std::shared_ptr<ICondition> Copy() const override {
    // Only the amounts are carried over. The copy has no subscription of its own until its
    // `Initialize` is called.
    auto copy = std::make_shared<ResourcesCondition>();
    copy->resourcesAmount = resourcesAmount;
    return copy;
  }
  // Each entry is compared with the full supply, and entries of one type don't add up: water 10
  // and water 15 need 15, not 25. An empty list is true.
  bool IsTrue() const override { return std::ranges::all_of(resourcesAmount, &Amount::IsReached); }
  // Nothing is raised here, even if the condition already holds. Whoever waits for the event
  // should ask `IsTrue` as well.
  void Initialize() override { The<GameEventSystem>().Listener.Add(this, &ResourcesCondition::Events_Listener); }
  void Deinitialize() override {
    // Asks with `Get` and tests the result, since the event system may already be gone when
    // conditions are taken down.
    if (auto* events = ServiceLocator<GameEventSystem>::Get()) {
      events->Listener.Remove(this, &ResourcesCondition::Events_Listener);
    }
  }

 private:
  void Events_Listener(const IEvent& evt) {
    // Raised at each supply update that finds the condition true, not just at the first, so
    // listeners must cope with repeats.
    if (evt.As<BuilderSupplyUpdateEvent>() && IsTrue()) OnConditionFullfiled.Raise(*this);
  }
};

/// Opens the popup that shows what the stations supply now; its button leads to those that supply too little.
struct ResourcesInfo {
  engine::Ref<engine::Node> followTarget;
  // Filled when the zone is entered; it can be empty if the needs are met.
  std::vector<SupplyType> lacking;
};

class ResourcesInfoPopup : public Popup<ResourcesInfo> {
 public:
  static void Describe(engine::Fields<ResourcesInfoPopup>& fields) {
    using T = ResourcesInfoPopup;
    fields.Inherit<PopupBase>().Add<&T::_bubble>("bubble").Add<&T::_water>("water").Add<&T::_energy>("energy");
    fields.Add<&T::_goButton>("goButton");
  }
  void Show(const ResourcesInfo& info) override {
    _bubble->target = info.followTarget;
    _bubble->Follow();
    // The event reports changes only, so the first numbers have to be filled in here.
    UpdateValues();
    The<GameEventSystem>().Listener.Add({*this, [this](const IEvent& evt) {
                                           if (evt.As<BuilderSupplyUpdateEvent>()) UpdateValues();
                                         }});
    // The list comes from the question and is the one from the moment of entering, whereas the
    // numbers in the popup follow the supply.
    _goButton->onClick.Add({*this, [this] { The<GameEventSystem>().Emit(BuilderVisit{.lacking = Asked().lacking}); }});
  }

 private:
  void UpdateValues() {
    _water->text = ToFormatNumber(Amount::Supply(SupplyType::Water));
    _energy->text = ToFormatNumber(Amount::Supply(SupplyType::Electricity));
  }

  engine::Ref<engine::WorldAnchor> _bubble;
  engine::Ref<engine::Text> _water, _energy;
  engine::Ref<engine::Button> _goButton;
};

/// One supply on the sign; red while there is too little of it.
class ResourceCell : public engine::Component {
 public:
  static void Describe(engine::Fields<ResourceCell>& fields) {
    fields.Add<&ResourceCell::_icon>("icon").Add<&ResourceCell::_amount>("amount");
  }
  void Initialize(const Amount& wanted) {
    _wanted = wanted;
    // Must be taken before `CheckSufficient` may turn the text red. For the same reason a cell is
    // initialized once: a second time, red could be stored as the default.
    _defaultColor = _amount->color;
    _amount->text = ToFormatNumber(wanted.amount);
    _icon->Show(The<CurrencyData>().GetResourceIcon(wanted.type));
    CheckSufficient();
  }
  // Works in both directions: the text turns red if the supply falls below the amount, and gets
  // its own colour back when there is enough.
  void CheckSufficient() {
    _amount->color = _wanted.IsReached() ? _defaultColor : The<CurrencyData>().notEnoughResourcesColor;
  }

 private:
  engine::Ref<engine::Image> _icon;
  engine::Ref<engine::Text> _amount;
  engine::Color _defaultColor;
  Amount _wanted;
};

class ResourcesConditionZone : public ActivateZone {
 public:
  static void Describe(engine::Fields<ResourcesConditionZone>& fields) {
    using T = ResourcesConditionZone;
    fields.Inherit<ActivateZone>().Add<&T::_needs>("needs").Add<&T::_cell>("cell");
    fields.Add<&T::_cellsRoot>("cellsRoot").Add<&T::_popupRoot>("popupRoot");
  }
  void OnStarted() override {
    for (const Amount& need : _needs) {
      auto& cell = Create<ResourceCell>(_cell, *_cellsRoot);
      cell.Initialize(need);
      _cells.emplace_back(cell);
    }
    The<GameEventSystem>().Listener.Add({*this, [this](const IEvent& evt) {
                                           if (!evt.As<BuilderSupplyUpdateEvent>()) return;
                                           // The cells keep their wanted amounts, so an update
                                           // only needs to compare again, not build the sign anew.
                                           for (const auto& cell : _cells) cell->CheckSufficient();
                                         }});
  }
  // Withdraws the popup if the zone is switched off while someone stands in it, without relying on
  // an exit being reported.
  void OnDisabled() override { StopAsking<ResourcesInfo>(); }
  void OnTriggerEnter(engine::Collider& other) override {
    if (!Admit(other)) return;
    ResourcesInfo info{_popupRoot, {}};
    for (const Amount& need : _needs) {
      // With needs of water 20 and electricity 10 and a supply of 25 and 5, only electricity is
      // listed.
      if (!need.IsReached()) info.lacking.push_back(need.type);
    }
    Ask(info, Opening::Once);
    // Raised whether or not the supplies suffice; entering is all it reports.
    OnZoneEntered.Raise();
  }
  void OnTriggerExit(engine::Collider& other) override {
    const auto* character = other.GetNode().Get<InteractionWithZone>();
    // Colliders without an `InteractionWithZone` are ignored. In a zone for the player only,
    // another character who walks out must not close the popup the player is reading.
    if (character && (!isForPlayerOnly || character->IsPlayer())) StopAsking<ResourcesInfo>();
  }

 private:
  std::vector<Amount> _needs;
  engine::PrefabRef _cell;
  engine::Ref<engine::Node> _cellsRoot, _popupRoot;
  std::vector<engine::Ref<ResourceCell>> _cells;
};

}  // namespace

void Register(Feature&) {
  // The name by which data selects this kind of `ICondition`.
  engine::RegisterKind<ICondition, ResourcesCondition>("Resources");
  engine::RegisterComponent<ResourceCell>("ResourceCell");
  engine::RegisterComponent<ResourcesConditionZone>("ResourcesConditionZone");
  RegisterPopup<ResourcesInfoPopup>("ResourcesInfoPopup", "Popups/ResourcesInfo");
}

}  // namespace game::supply_conditions
