#include "app/sim/Prizes.h"

#include <vector>

#include "app/sim/OnScreen.h"
#include "core/ServiceLocator.h"
#include "engine/App.h"
#include "engine/render/Renderer.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/ScrollView.h"
#include "features/character/CharacterButton.h"
#include "features/character/LevelUpBar.h"
#include "hotel/hud/HudScreen.h"
#include "hotel/hud/RewardedButton.h"
#include "hotel/hud/TileTray.h"
#include "hotel/player/PlayerService.h"
#include "hotel/player/PlayerStatsController.h"
#include "ui/Brick.h"
#include "ui/PopupBase.h"

namespace sim {

using namespace engine;

namespace {

constexpr double kBetweenLooks = 45;  // seconds from one look for red dots to the next
constexpr double kLook = 2.5;         // seconds: enough to open the tray and press a button in it
constexpr double kReading = 2;        // seconds until a popup is complete

bool IsOnScreen(vec2 pixel) {
  const Renderer& screen = App::Get().renderer;
  return pixel.x > 0 && pixel.x < screen.Width() && pixel.y > 0 && pixel.y < screen.Height();
}

/// Where to press to take a reward in the open popup: on one of the yellow buttons, to which the player scrolls.
std::optional<vec2> FindGift() {
  const game::PopupBase* popup = OpenPopup();
  if (!popup) return std::nullopt;
  for (const game::Brick* brick : popup->GetNode().GetAllBelow<game::Brick>()) {
    const auto* button = brick->GetNode().Get<Button>();
    if (brick->look != game::BrickLook::Reward || !button || !button->isInteractable) continue;
    const auto* place = button->GetNode().Get<Rectangle>();
    if (auto* list = button->GetNode().GetAbove<ScrollView>(); list && place) list->Show(*place);
    if (const vec2 pixel = PixelOf(button->GetNode()); IsOnScreen(pixel)) return pixel;
  }
  return std::nullopt;
}

/// Where to press to buy a level of the character, which costs tokens. Once the player has enough of them, he does so
/// now and then.
std::optional<vec2> FindCharacterLevel() {
  if (!game::The<game::PlayerService>().StatsController().CanUpdateLevel()) return std::nullopt;
  if (const game::PopupBase* popup = OpenPopup()) {
    const auto* bar = popup->GetNode().GetBelow<game::character::LevelUpBar>();
    return bar ? std::optional(PixelOf(bar->button->GetNode())) : std::nullopt;
  }
  const auto* way = IsNowAndThen(2, 120) ? FindOnScreen<game::character::CharacterButton>() : nullptr;
  return way ? std::optional(PixelOf(way->GetNode())) : std::nullopt;
}

std::optional<vec2> FindDot() {
  const game::HudScreen* hud = game::HudScreen::FindOpen();
  if (!hud || !IsNowAndThen(kLook, kBetweenLooks)) return std::nullopt;
  const auto* tray = hud->GetNode().GetBelow<game::TileTray>();
  const bool isTrayOpen = tray && tray->IsOpen();
  std::vector<vec2> dots;
  for (const Button* button : hud->GetNode().GetAllBelow<Button>()) {
    const Node& node = button->GetNode();
    const bool isInReach = node.Scale().x > 0 && (!isTrayOpen || node.Get<game::TrayTile>());
    const Node* dot = isInReach ? node.Find("Alert") : nullptr;
    if (dot && dot->IsActive()) dots.push_back(PixelOf(node));
  }
  if (dots.empty()) return std::nullopt;
  return dots[static_cast<std::size_t>(App::Get().effectsRandom.Range(0, static_cast<int>(dots.size())))];
}

}  // namespace

Mind TakingPrizes(Mind usual) {
  const auto findButton = [usual]() -> std::optional<vec2> {
    if (IsAboveHotels() || FindLessonButton()) return usual.findButton();
    if (const auto gift = FindGift()) return gift;
    if (const auto level = FindCharacterLevel()) return level;
    const auto button = usual.findButton();
    return button ? button : FindDot();
  };
  Mind mind = usual;
  mind.findButton = findButton;
  mind.hesitates = [usual, seen = std::uint64_t{0}, since = 0.0]() mutable {
    const game::PopupBase* popup = OpenPopup();
    const std::uint64_t open = popup ? popup->GetNode().Id() : 0;
    const double now = App::Get().time.realNow;
    if (std::exchange(seen, open) != open) since = now;
    return usual.hesitates() || (popup && now < since + kReading);
  };
  return mind;
}

}  // namespace sim
