#include "app/visit/Visitor.h"

#include <fmt/core.h>

#include "app/sim/Chores.h"
#include "app/visit/Examples.h"
#include "app/visit/Sight.h"
#include "core/GameStateService.h"
#include "core/ServiceLocator.h"
#include "economy/Wallet.h"
#include "economy/balance/HotelsData.h"
#include "economy/progress/GameData.h"
#include "engine/App.h"
#include "engine/base/Log.h"
#include "engine/input/Pointer.h"
#include "engine/render/PictureFile.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Group.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/Text.h"
#include "features/gift_a_day/RewardsMarathon.h"
#include "features/live_events/LiveEvents.h"
#include "hotel/DeveloperOptions.h"
#include "hotel/GameSession.h"
#include "hotel/HotelsController.h"
#include "hotel/Hotel.h"
#include "hotel/hud/HudScreen.h"
#include "hotel/hud/TileTray.h"
#include "hotel/player/PlayerCharacter.h"
#include "hotel/rooms/Elevator.h"
#include "hotel/tutorial/TutorialService.h"
#include "hotel/upgrades/LockedZone.h"
#include "hotel/upgrades/UnlockZone.h"
#include "hotel/upgrades/ZoneOfferPopup.h"
#include "hotel/worlds/WorldAbove.h"
#include "ui/Tabs.h"
#include "ui/UIController.h"
#include "ui/UIEventTimer.h"

namespace visit {

using namespace game;

namespace {

constexpr double kPatience = 10;  // seconds that anything may take to appear or to close
constexpr double kOneLook = 1.2;  // seconds until a popup stands still
constexpr double kOnTag = 2.5;
constexpr double kFlight = 1.5;  // seconds until a camera flight has ended
constexpr float kSmallPurse = 10, kLargePurse = 1e7f;
constexpr HotelId kLastTags = HotelId::Hotel_3;
constexpr int kMostTags = 20;  // price tags to try in one hotel
constexpr double kBetweenTaps = 0.4;
constexpr int kFramesToFit = 3;        // until the layout has adapted to another window
constexpr int kSameShade = 12;         // largest difference of a colour channel (0 to 255) that counts as equal
constexpr float kLeastShare = 0.002f;  // share of the picture; anything smaller counts as unseen

PopupManager& Popups() { return The<UIController>().PopupManager(); }

PopupBase* FindPopup(PopupType type) {
  const auto& open = Popups().ActivePopups();
  const auto found = std::ranges::find_if(open, [type](const auto& popup) { return popup->PopupType() == type; });
  return found == open.end() ? nullptr : found->Get();
}

/// Whether all parts of the popup have finished appearing.
bool Rests(const PopupBase& popup) {
  return std::ranges::none_of(popup.GetNode().GetAllBelow<DynamicElementsSequence>(),
                              &DynamicElementsSequence::IsAnimating);
}

bool IsInHotel() {
  const ScreenManager& screens = The<UIController>().ScreenManager();
  const auto screen = screens.ActiveScreen();
  const bool isCovered = screens.LoaderScreen()->GetNode().IsActive() || !Popups().ActivePopups().empty();
  return !isCovered && The<GameStateService>().CurrentState() == GameStateType::Ingame && screen &&
         screen->ScreenType() == ScreenType::Hud;
}

bool IsAbove() {
  const auto screen = The<UIController>().ScreenManager().ActiveScreen();
  return sim::IsAboveHotels() && screen && sim::PixelOfButton(screen->GetNode(), "TopPanel/Close");
}

void Tap(engine::vec2 pixel) {
  engine::Pointer& pointer = engine::App::Get().pointer;
  pointer.Push({engine::Pointer::Event::Kind::Down, pixel});
  pointer.Push({engine::Pointer::Event::Kind::Up, pixel});
}

/// How much of the picture belongs to this part of the interface, from 0 to 1.
float ShareOfPicture(UiItemBase& item) {
  engine::App& app = engine::App::Get();
  const auto draw = [&](float alpha) {
    item.CanvasGroup()->alpha = alpha;
    app.interface.LayOut();
    return app.renderer.Capture().pixels;
  };
  const float alpha = item.CanvasGroup()->alpha;
  const auto without = draw(0), with = draw(alpha);
  std::size_t changed = 0;
  for (std::size_t i = 0; i < with.size(); i += 4) {
    const auto differs = [&](std::size_t shade) { return std::abs(with[shade] - without[shade]) > kSameShade; };
    changed += differs(i) || differs(i + 1) || differs(i + 2);
  }
  return static_cast<float>(changed * 4) / static_cast<float>(with.size());
}

/// The button that leads back to the hotel.
std::optional<engine::vec2> FindWayBack() {
  if (const auto store = sim::FindStoreButton()) return store;
  if (const auto lesson = sim::FindLessonButton()) return lesson;
  if (const PopupBase* popup = sim::OpenPopup()) {
    const auto close = sim::PixelOfButton(popup->GetNode(), "Card/CloseButton");
    return close ? close : sim::FindPopupButton();
  }
  const auto screen = The<UIController>().ScreenManager().ActiveScreen();
  return screen && sim::IsAboveHotels() ? sim::PixelOfButton(screen->GetNode(), "TopPanel/Close") : std::nullopt;
}

/// A price tag, if possible one that wants goods as well as money.
UnlockZone* FindPrice(const Hotel& hotel) {
  UnlockZone* found = nullptr;
  for (UnlockZone* zone : hotel.GetNode().GetAllBelow<UnlockZone>()) {
    if (!zone->IsShown() || !zone->Cost()) continue;
    if (!found || !zone->Cost()->IsZeroResources()) found = zone;
  }
  return found;
}

/// The next tag or sign on which to step: first price tags that want goods, then signs that tell why something isn't
/// for sale yet, then price tags that want only money.
const engine::Node* FindNextTag(const Hotel& hotel, const std::vector<std::uint64_t>& butNot) {
  const engine::Node* next = nullptr;
  const auto isNew = [&](const engine::Node& node) { return !std::ranges::count(butNot, node.Id()); };
  for (const UnlockZone* zone : hotel.GetNode().GetAllBelow<UnlockZone>()) {
    if (!zone->IsShown() || !zone->Cost() || !isNew(zone->GetNode())) continue;
    if (!zone->Cost()->IsZeroResources()) return &zone->GetNode();
    next = &zone->GetNode();
  }
  for (const LockedZone* sign : hotel.GetNode().GetAllBelow<LockedZone>()) {
    if (isNew(sign->GetNode()) && sign->GetNode().LocalScale().x >= 1) return &sign->GetNode();
  }
  return next;
}

/// Begins a live event, whatever the calendar says.
void BeginEvent(ModularEventType type) {
  auto& events = The<live_events::LiveEvents>();
  live_events::EventKind& kind = *events.Data().Find(type);
  const engine::Date now = engine::App::Get().clock.UtcNow();
  kind.window = live_events::Window{now, now + engine::TimeSpan::FromHours(47)};
  kind.isActive = true;  // otherwise the hotel ends the event at once
  events.SetInProcess(false);
  events.Begin(kind);
  // Closes the event's invitation, which could otherwise open at any time.
  events.Edit([](auto& record) { record.isInvitationOpen = false; });
  events.SetInProcess(true);
}

bool IsOfHearts(PopupType type) {
  using enum PopupType;
  return type == ModularEventLotteryAndShop || type == LotteryRewardsInfoPopup ||
         type == ModularEventValentineNoTickets || type == ModularEventLotteryAndShopResult;
}

}  // namespace

engine::Task<> Visitor::SeeEverything() {
  The<TutorialService>().CompleteAllTutorials();
  // Takes today's gift, which each hotel would otherwise offer.
  The<gift_a_day::RewardsMarathon>().Claim(false, [](const auto&) { return nullptr; });
  if (!co_await GetBack()) Report("the hotel can't be played");
  if (_looks && IsWanted("Hud")) co_await SeeFullHud();
  for (const engine::EnumEntry& popup : TableOf(PopupType::None).Entries()) {
    const auto type = static_cast<PopupType>(popup.value);
    if (!PopupManager::HasTemplate(type) || !IsWanted(popup.name)) continue;
    const auto event = IsOfHearts(type) ? ModularEventType::Valentine : ModularEventType::Christmas;
    if (The<live_events::LiveEvents>().Record().type != event) BeginEvent(event);
    const std::string fault = co_await AskFor(type);
    if (!fault.empty()) _missing[type] = fault;
  }
  if (!_only.empty()) co_return;
  for (const HotelId hotel : AllHotels()) {
    The<GameData>().UnlockHotel(hotel);
    co_await SeeHotel(hotel);
    if (!_missing.empty() && hotel <= kLastTags) co_await StepOnTags();
  }
  co_await SeeFreshStart();
  for (const auto& [type, fault] : _missing) Report(std::string(engine::ToName(type)) + fault);
}

// --- The HUD ---

namespace {

/// The time with the longest text.
engine::TimeSpan LongTime() { return engine::TimeSpan::FromMinutes(24 * 60 - 1); }

/// Shows all that may be hidden, also the red dots.
void ShowAll(const engine::Node& hud) {
  for (const char* piece : {"TopPanel/Resources", "TopPanel/Stars/Pass", "Goal", "Quests", "Target", "Character"}) {
    hud.Find(piece)->SetActive(true);
  }
  hud.Find("Offers/GrandOpening")->SetActive(true);
  for (const TrayTile* offer : hud.GetAllBelow<TrayTile>(true)) offer->GetNode().SetActive(true);
  for (const engine::Rectangle* widget : hud.GetAllBelow<engine::Rectangle>(true)) {
    if (widget->GetNode().Name() == "Alert") widget->GetNode().SetActive(true);
  }
  for (UIEventTimer* timer : hud.GetAllBelow<UIEventTimer>()) timer->Initialize(LongTime);
}

}  // namespace

/// Fills the HUD with all that can be on it, which is more than ever comes together in play.
engine::Task<> Visitor::SeeFullHud() {
  constexpr float kMuch = 123.4e6f;
  HudScreen& hud = *HudScreen::FindOpen();
  Popups().SetPopupCreationAllowed(false);  // offers would cover the HUD
  const Currency money = The<HotelsData>().GetCurrencyByHotel(The<GameSession>().hotel);
  for (const Currency currency : {money, Currency::Gem, Currency::Token}) {
    The<Wallet>().Accrue({currency, kMuch}, {.place = "debug"});
  }
  for (const char* option : {"LaunchNewOffer", "StartCascadingEvent"}) FindDeveloperOption(option).Press(0);
  using enum NotificationType;
  for (const auto type : {Vip, IncomeBooster, Transport, WorkersBoost, IncomeBoost}) {
    if (!hud.IsNotificationSet(type))
      hud.UpdateNotificationState(
          type, [] { return 0.4f; }, LongTime, [] {}, true);
  }
  auto& events = The<live_events::LiveEvents>();
  for (const ModularEventType event : {ModularEventType::Christmas, ModularEventType::Valentine}) {
    BeginEvent(event);
    events.AddVictoryPoints(340);
    co_await engine::Seconds(kFlight);
    ShowAll(hud.GetNode());
    co_await engine::Seconds(kFlight);
    const std::string name = fmt::format("HUD with {}", engine::ToName(event));
    co_await LookAtScreen(name);
    co_await engine::Seconds(kBetweenTaps);  // until the layout fits the usual window again
    const engine::vec2 tray = *sim::PixelOfButton(hud.GetNode(), "Offers/Tray/Button");
    Tap(tray);
    co_await engine::Seconds(kOneLook);
    co_await LookAtScreen(name + " and an open tray");
    Tap(tray);
  }
  events.SetInProcess(false);
  events.Forget();
  Popups().DropAll();
  Popups().SetPopupCreationAllowed(true);
  The<HotelsController>().LoadHotel(The<GameSession>().hotel).Detach();  // brings back the usual HUD
  co_await GetBack();
}

// --- Popups ---

/// Opens a popup and returns what is wrong with it; empty when nothing is. A popup that fails here gets another chance
/// in `StepOnTags`.
engine::Task<std::string> Visitor::AskFor(PopupType type) {
  AskExample(type);
  if (!co_await Until([type] { return FindPopup(type) != nullptr; })) co_return " doesn't come";
  const bool hasTime = FindPopup(type)->GetNode().GetBelow<UIEventTimer>();  // a popup with a timer may close itself
  co_await engine::Seconds(kOneLook);
  co_await Until([type] { return !FindPopup(type) || Rests(*FindPopup(type)); });  // a busy machine takes longer
  PopupBase* popup = FindPopup(type);
  if (!popup) co_return hasTime ? "" : " closes by itself";
  if (!co_await Look(std::string(engine::ToName(type)), *popup)) {
    Popups().DropAll();
    co_return " can't be seen";
  }
  co_await LookAtPages(type);
  // A hint would stay open until the player walks away.
  if (popup = FindPopup(type); popup && popup->IsHint()) popup->Close();
  co_return co_await GetBack() ? "" : " can't be left";
}

engine::Task<> Visitor::LookAtPages(PopupType type) {
  const engine::Ref<Tabs> tabs = FindPopup(type) ? FindPopup(type)->GetNode().GetBelow<Tabs>() : nullptr;
  for (std::size_t i = 0; tabs && i < tabs->Data().size(); ++i) {
    const TabData page = tabs->Data()[i];
    if (page.content == tabs->ActiveTab()) continue;
    tabs->SetActiveTab(page);
    co_await engine::Seconds(kOneLook);
    if (!tabs) break;
    co_await Look(fmt::format("{} {}", engine::ToName(type), page.content->GetNode().Name()), *FindPopup(type));
  }
}

/// Some popups open only when the player steps on a price tag. He steps on the first ones with hardly any money, and on
/// the others with plenty.
engine::Task<> Visitor::StepOnTags() {
  const engine::Ref<GameSession> session = The<HotelsController>().Session;
  const Currency money = The<HotelsData>().GetCurrencyByHotel(session->hotel);
  engine::Node& player = session->Hotel->playerCharacter->GetNode();
  const engine::vec3 start = player.Position();
  std::vector<std::uint64_t> known;
  if (UnlockZone* tag = FindPrice(*session->Hotel)) {
    tag->SetMoneySpendBlocked(true);                // otherwise the player would pay the price meanwhile
    player.SetPosition(tag->GetNode().Position());  // brings the tag into the middle of the picture
    for (const bool wantsGoods : {false, true}) {
      wantsGoods ? (void)Ask(ZoneResourcesInfo{*tag}) : (void)Ask(UnlockZoneOffer{*tag});
      co_await engine::Seconds(kOneLook);
      co_await SeeNewPopups();
      Popups().DropAll();
    }
    tag->SetMoneySpendBlocked(false);
  }
  for (int i = 0; i < kMostTags && !_missing.empty(); ++i) {
    const engine::Node* tag = FindNextTag(*session->Hotel, known);
    if (!tag) co_return;
    known.push_back(tag->Id());
    The<Wallet>().SetValue(money, i < 2 ? kSmallPurse : kLargePurse);
    player.SetPosition(tag->Position());
    co_await engine::Seconds(kOnTag);
    co_await SeeNewPopups();
    player.SetPosition(start);
    if (!co_await GetBack()) Report("what a price tag has opened can't be closed");
  }
}

engine::Task<> Visitor::SeeNewPopups() {
  for (const auto open = Popups().ActivePopups(); const auto& popup : open) {
    co_await Until([popup] { return !popup || Rests(*popup); });  // the popup may still be appearing
    if (!popup || !_missing.contains(popup->PopupType())) continue;
    const PopupType type = popup->PopupType();
    if (co_await Look(std::string(engine::ToName(type)), *popup)) _missing.erase(type);
  }
}

// --- Hotels and worlds ---

engine::Task<> Visitor::SeeHotel(HotelId hotel) {
  const std::string name(engine::ToName(hotel));
  The<HotelsController>().LoadHotel(hotel).Detach();
  const auto isThere = [hotel] { return The<GameData>().CurrentHotelId() == hotel && IsInHotel(); };
  if (!co_await Until(isThere)) co_return Report(name + " doesn't come");
  co_await engine::Seconds(kOnTag);  // until all tags have grown
  co_await LookAtScreen(name);

  const std::string above = "the world above " + name;
  The<GameEventSystem>().Emit(ElevatorEntered{});
  if (!co_await Until(IsAbove)) co_return Report(above + " doesn't come");
  co_await engine::Seconds(kOneLook);
  co_await LookAtScreen(above);
  if (!co_await GetBack()) Report("there is no way back from " + above);
}

/// Finishes the first hotel and starts it anew, by tapping on it in the world above another hotel.
engine::Task<> Visitor::SeeFreshStart() {
  constexpr HotelId kFinished = HotelId::Hotel_1;
  GameData& game = The<GameData>();
  const int prestige = game.GetHotelPrestige(kFinished);
  game.UpdateHotelLevel(kFinished, game.GetHotelMaxLevel(kFinished, false) - 1 - game.GetHotelLevel(kFinished, false));
  if (!game.CanUpgradePrestige(kFinished)) co_return;  // the hotel has started anew as often as it can
  The<GameEventSystem>().Emit(ElevatorEntered{});
  if (!co_await Until(IsAbove)) co_return Report("the world above doesn't open, so no hotel can start anew");
  const engine::Ref<WorldAbove> world = engine::App::Get().scenes.FindAnywhere<WorldAbove>();
  const engine::Ref<MapClickableItem> island = world->LookAt(kFinished);
  co_await engine::Seconds(kFlight);
  const engine::vec3 place = world->Camera().OnInterface(island->GetNode().Position());
  const engine::Renderer& screen = engine::App::Get().renderer;
  Tap(engine::vec2(The<UIController>().UiCamera().WorldToViewport(place)) *
      engine::vec2(screen.Width(), screen.Height()));
  for (const auto& [popup, path] : {std::pair(PopupType::HotelStatsPopup, "Card/Content/Prestige/Begin"),
                                    std::pair(PopupType::PrestigeUpgradePopup, "Card/Content/Buttons/Yes")}) {
    const auto button = [&] {
      return FindPopup(popup) ? sim::PixelOfButton(FindPopup(popup)->GetNode(), path) : std::nullopt;
    };
    if (!co_await Until([&] { return button().has_value(); }))
      co_return Report(std::string(path) + " can't be pressed");
    co_await engine::Seconds(kFlight);  // until the popup stands still
    Tap(*button());
  }
  const auto hasBegun = [&] { return game.GetHotelPrestige(kFinished) > prestige && IsInHotel(); };
  if (!co_await Until(hasBegun)) co_return Report("a finished hotel doesn't start anew");
  co_await engine::Seconds(kOneLook);
  co_await LookAtScreen("Hotel_1 anew");
}

// --- Eyes and fingers ---

engine::Task<bool> Visitor::Until(std::function<bool()> holds) {
  const double end = engine::App::Get().time.now + kPatience;
  co_await engine::Until([&] { return holds() || engine::App::Get().time.now > end; });
  co_return holds();
}

engine::Task<bool> Visitor::GetBack() {
  const double end = engine::App::Get().time.now + kPatience;
  while (!IsInHotel() && engine::App::Get().time.now < end) {
    if (const auto button = FindWayBack()) Tap(*button);
    co_await engine::Seconds(kBetweenTaps);
  }
  if (IsInHotel()) co_return true;
  Popups().DropAll();
  co_return false;
}

engine::Task<bool> Visitor::Look(std::string name, UiItemBase& item) {
  ++_seen;
  if (!_looks) co_return true;
  const bool isInPicture = ShareOfPicture(item) > kLeastShare;
  engine::Renderer& screen = engine::App::Get().renderer;
  const int width = screen.Width(), height = screen.Height();
  const engine::Ref<UiItemBase> seen = item;
  for (const WindowShape& shape : kWindowShapes) {
    screen.Resize(shape.width, shape.height);
    for (int i = 0; i < kFramesToFit; ++i) co_await engine::NextUpdate();
    if (!seen) break;
    std::vector<std::string> faults = FindFaults(*seen);
    if (dynamic_cast<ScreenBase*>(seen.Get())) std::ranges::move(FindFaultsOfSigns(), std::back_inserter(faults));
    for (const std::string& fault : faults) Report(fmt::format("{} in {} has {}", name, shape.name, fault));
    if (_album.empty()) continue;
    std::filesystem::create_directories(_album / shape.name);
    engine::WritePng(screen.Capture(), _album / shape.name / (name + ".png"));
  }
  screen.Resize(width, height);
  co_await engine::NextUpdate();
  co_return isInPicture;
}

engine::Task<> Visitor::LookAtScreen(std::string name) {
  if (!co_await Look(name, *The<UIController>().ScreenManager().ActiveScreen())) Report(name + " can't be seen");
}

void Visitor::Report(std::string fault) {
  engine::LogWarning("{}", fault);
  _faults.push_back(std::move(fault));
}

}  // namespace visit
