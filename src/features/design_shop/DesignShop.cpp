/*
 * Builds a popup whose tabs each list the designs of one kind as cards. A page creates its cards
 * from the open hotel's Customizator and points a camera at a model that changes. Trying a design
 * only alters the view, while buying or using one writes to HotelData and then emits an event, on
 * which the page refreshes its cards. Closing the page applies the stored design again and removes
 * the camera, so the steps of opening and closing have to stay paired.
 */
#include "core/Collections.h"
#include "economy/progress/GameData.h"
#include "economy/progress/HotelData.h"
#include "economy/store/ShopCards.h"
#include "engine/model/ModelView.h"
#include "engine/tween/Tween.h"
#include "hotel/Feature.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/hud/Ads.h"
#include "hotel/hud/RewardedButton.h"
#include "hotel/hud/TopPanel.h"
#include "hotel/player/CameraController.h"
#include "hotel/player/PlayerCharacter.h"
#include "hotel/rooms/Customizator.h"
#include "ui/PopIn.h"
#include "ui/Popup.h"
#include "ui/Tabs.h"

/// Sells other looks for the carpets, sofas and room floors of the open hotel, one by one.
namespace game::design_shop {

namespace {

// Carries no data: its type alone selects the popup that Ask opens.
struct ChooseDesign {};

/// Null in a hotel that has only one look.
Customizator* Looks() {
  // Also null without a session or an open hotel, so callers outside a card check it.
  const auto* session = ServiceLocator<GameSession>::Get();
  return session && session->Hotel ? session->Hotel->customizator.Get() : nullptr;
}

/// One design: try it on, buy it, use it.
struct DesignCard : engine::Component {
  engine::Ref<engine::Image> cloth, trim;
  engine::Ref<engine::Button> sample;
  engine::Ref<CurrencyButton> buy;
  engine::Ref<RewardedButton> unlock;
  engine::Ref<SimpleButton> use;
  engine::Ref<engine::Node> used, levelSign;
  // Not owned. It points into the Customizator's list, which has to outlive the card.
  const ShopItemData* item = nullptr;
  CustomizeTargetType target = CustomizeTargetType::None;

  static void Describe(engine::Fields<DesignCard>& fields) {
    using T = DesignCard;
    fields.Add<&T::cloth>("cloth").Add<&T::trim>("trim").Add<&T::sample>("sample").Add<&T::buy>("buy");
    fields.Add<&T::unlock>("unlock").Add<&T::use>("use").Add<&T::used>("used").Add<&T::levelSign>("levelSign");
  }
  void OnCreated() override {
    sample->onClick.Add({*this, [this] { Try(); }});
    buy->onClick.Add({*this, [this](SimpleButton&) { Bought(); }});
    unlock->onClick.Add({*this, [this](SimpleButton&) { Bought(); }});
    use->onClick.Add({*this, [this](SimpleButton&) { Use(); }});
  }

  void Initialize(CustomizeTargetType newTarget, const ShopItemData& newItem) {
    target = newTarget;
    item = &newItem;
    levelSign->SetActive(item->colors.IsEmpty());  // a design without colours of its own changes with the hotel's level
    if (!item->colors.IsEmpty()) {
      // The first colour goes to the cloth and the last to the trim, so a design with one colour
      // shows it on both. The check above matters, as an empty list has neither.
      cloth->color = item->colors.begin()->second;
      trim->color = std::prev(item->colors.end())->second;
    }
    // Without a price there is nothing to set up on the two buttons for getting the design.
    if (item->cost.prices.empty()) return;
    // Only the first price is offered, and its fraction is cut off: 99.9 becomes 99.
    const Price& price = item->cost.prices[0];
    buy->Initialize(price.currency, The<GameSession>(), static_cast<int>(price.value), "design_shop",
                    InappPopupOpenEvent::OpenSource::Ingame_Screen);
    unlock->Initialize(nullptr, Ads::REWARD_UPGRAGE_ID);
  }
  void UpdateState(int usedId) {
    const bool isUsed = usedId == item->id;
    // A free design counts as owned without ever being unlocked in HotelData.
    const bool isOwned = item->cost.IsZero() || The<HotelData>().GetUnlockedCustomize(target, item->type, item->id);
    buy->GetNode().SetActive(!isOwned);
    unlock->GetNode().SetActive(!isOwned);
    use->GetNode().SetActive(isOwned && !isUsed);
    used->SetActive(isUsed);
  }

  void Try() {
    engine::ShakeScale(cloth->GetNode(), 0.5f, 0.1f);
    // Nothing is stored here, so HotelData still names the design to return to.
    Looks()->ApplyChosen(item);
  }
  // Shared by the price button and the rewarded one. It takes no payment itself, it only records
  // the unlocking, and puts the new design to use at once.
  void Bought() {
    The<HotelData>().UnlockCustomize(target, item->type, item->id);
    The<GameEventSystem>().Emit(BuyCustomizeEvent{target, item->type});
    Use();
  }
  void Use() {
    // Stored before the looks are applied and the event goes out, because the page reads the used
    // design back from HotelData when it hears the event.
    The<HotelData>().SetUseCustomize(target, item->type, item->id);
    The<GameData>().Dirty();
    Looks()->ApplyChosen();
    The<GameEventSystem>().Emit(CustomizeEvent{target, item->type});
  }
};

/// Points a camera at the nearest of the models that change, and keeps it in the upper part of the screen: the popup
/// covers the lower one.
engine::Ref<engine::VirtualCamera> LookAt(const Hotel& hotel, const std::vector<std::string>& models) {
  constexpr engine::vec3 kDown{0, 0, -7};
  const engine::vec3 player = hotel.playerCharacter->GetNode().Position();
  const auto distance = [&](const engine::ModelView* view) {
    return glm::distance(view->GetNode().Position(), player);
  };
  auto things = hotel.GetNode().GetAllBelow<engine::ModelView>();
  // Keeps only the models whose name is in the list, so the nearest one is chosen among things
  // that a design can change.
  std::erase_if(things, [&](const engine::ModelView* view) { return !Contains(models, view->model); });
  // The caller then has no camera to remove later, and the view stays as it was.
  if (things.empty()) return nullptr;
  const engine::VirtualCamera& main = *hotel.cameraController->virtualCamera;
  engine::Node& node = hotel.GetNode().CreateChild("DesignCamera");
  node.SetPosition(main.GetNode().Position());
  node.SetRotation(main.GetNode().Rotation());
  auto& camera = node.Add<engine::VirtualCamera>();
  camera.priority = 1;
  camera.fieldOfView = main.fieldOfView;
  // Both offsets move by the same kDown, so angle and distance remain those of the main camera.
  // With a main follow offset of (0, 10, -8) and a look offset of (0, 1, 0) this gives (0, 9, -15)
  // against (0, 0, -7): the difference is (0, 9, -8) in both cameras.
  camera.followOffset = main.followOffset - main.lookAtOffset + kDown;
  camera.lookAtOffset = kDown;
  // Chosen once, from where the player stands now; the list can't be empty at this point.
  camera.follow = camera.lookAt = (*std::ranges::min_element(things, {}, distance))->GetNode();
  return camera;
}

/// All designs of one kind. When the page closes, the hotel returns from a design that was only tried on to the one in
/// use.
struct DesignPage : TabContent {
  CustomizeTargetType target = CustomizeTargetType::Hotel;
  CustomizationItemType type = CustomizationItemType::None;
  engine::Ref<engine::Node> cards;
  engine::PrefabRef card;
  // Set while the page is open, if a model was found to look at.
  engine::Ref<engine::VirtualCamera> camera;

  static void Describe(engine::Fields<DesignPage>& fields) {
    fields.Inherit<TabContent>().Add<&DesignPage::target>("targetType").Add<&DesignPage::type>("itemType");
    fields.Add<&DesignPage::cards>("holder").Add<&DesignPage::card>("itemPrefab");
  }
  void OnEnabled() override {
    TabContent::OnEnabled();
    const auto* items = Looks() ? Looks()->GetCustomizeData(target, type) : nullptr;
    // The cards are made the first time and kept, so opening the page again only updates them.
    if (items && cards->Children().empty()) {
      for (const ShopItemData& item : *items) Create<DesignCard>(card, *cards).Initialize(target, item);
    }
    // The models of the last design decide where the camera looks. Having items implies that
    // Looks() wasn't null, so the session and its hotel exist.
    if (items && !items->empty()) camera = LookAt(*The<GameSession>().Hotel, items->back().models);
    UpdateState();
  }
  void OnDisabled() override {
    TabContent::OnDisabled();
    // The hotel may be gone by now, hence the check.
    if (Looks()) Looks()->ApplyChosen();
    if (camera) engine::Destroy(camera->GetNode());
  }
  void UpdateState() override {
    const auto* used = The<HotelData>().GetUsedCustomize(target, type);
    // With no stored choice 0 is passed, so a design whose id is 0 is marked as the one in use.
    for (DesignCard* each : cards->GetAllBelow<DesignCard>(true)) each->UpdateState(used ? used->id : 0);
  }
  void Events_Listener(const IEvent& evt) override {
    // Either event can change which buttons a card shows: buying makes a design owned, using it
    // moves the mark from one card to another.
    if (evt.As<CustomizeEvent>() || evt.As<BuyCustomizeEvent>()) UpdateState();
  }
};

/// Covers only the lower part of the screen, so that the player sees each design in the hotel above it.
class DesignPopup : public Popup<ChooseDesign> {
 public:
  static void Describe(engine::Fields<DesignPopup>& fields) {
    fields.Inherit<PopupBase>().Add<&DesignPopup::_close>("close").Add<&DesignPopup::_tabs>("tabs");
    fields.Add<&DesignPopup::_topPanel>("topPanel");
  }
  void OnCreated() override {
    PopupBase::OnCreated();
    _close->onClick.Add({*this, [this] { Close(); }});
  }
  void Show(const ChooseDesign&) override {
    // Undone in Deinitialize, so the two calls have to stay a pair.
    _topPanel->Initialize(The<GameSession>());
    _topPanel->EnableCurrencyCounters(false);
    _tabs->Initialize();
  }
  void Deinitialize() override { _topPanel->Deinitialize(); }
  bool IsStackable() const override { return true; }

 private:
  engine::Ref<engine::Button> _close;
  engine::Ref<Tabs> _tabs;
  engine::Ref<TopPanel> _topPanel;
};

/// The button in the shop that opens this popup.
struct DesignShopButton : engine::Component {
  static void Describe(engine::Fields<DesignShopButton>&) {}
  void OnCreated() override {
    GetNode().Need<engine::Button>().onClick.Add({*this, [] { Ask(ChooseDesign{}, Opening::InsteadOf); }});
  }
};

}  // namespace

void Register(Feature&) {
  engine::RegisterComponent<DesignCard>("DesignCard");
  engine::RegisterComponent<DesignPage>("DesignPage");
  engine::RegisterComponent<DesignShopButton>("DesignShopButton");
  RegisterPopup<DesignPopup>("DesignPopup", "Popups/Design", PopupType::CustomizeHotelPopup);
  RegisterShopCard({InAppShopItemType::None, "Design/ShopCard", [] {
                      using enum CustomizationItemType;
                      // Carpets alone decide: a hotel whose Customizator has no data for them
                      // fails this condition, even if it has other sofas or floors.
                      return Looks() && Looks()->GetCustomizeData(CustomizeTargetType::Hotel, Carpet);
                    }});
}

}  // namespace game::design_shop
