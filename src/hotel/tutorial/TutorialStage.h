#pragma once

#include <vector>

#include "core/GameEventSystem.h"
#include "core/ServiceLocator.h"
#include "engine/camera/Camera.h"
#include "engine/task/Task.h"
#include "hotel/tutorial/TutorialUIHelper.h"

namespace game {
class Hotel;
class HudScreen;

/// All that a running lesson may take from the player: the camera, his touches, popups, the music, the screen. Whatever
/// ends the lesson, everything is given back.
///
/// A task whose first argument is the stage ends with it:
///   engine::Task<> ShowRoom(TutorialStage& stage, engine::Ref<engine::Node> room) {
///     stage.Follow(*room);
///     co_await engine::RealSeconds(2);
///     stage.ToMainCamera();
///     co_await stage.Next<ItemUpgradeEvent>();
///     ...
class TutorialStage : public engine::Mortal {
 public:
  explicit TutorialStage(Hotel& hotel);
  ~TutorialStage() override;
  /// Gives everything back, and ignores every request from now on.
  void End();

  /// The camera looks at something, which may walk, and the player stands still meanwhile.
  void Follow(engine::Node& target, bool zoomIn = false);
  void ToMainCamera();

  /// Arrows over places on the floor.
  void AddArrow(engine::vec3 place);
  void RemoveArrows();
  /// The arrow where the player should go; null while the camera shows him something.
  engine::Node* FindArrow() const { return _camera || _arrows.empty() ? nullptr : _arrows.front().Get(); }

  /// Shows this over the interface, in place of what was shown before.
  void Show(TutorialUIInfo info);
  /// For hints on the HUD: removed when the HUD closes, and shown again on the next one.
  void ShowOnHud(std::function<TutorialUIInfo(HudScreen&)> describe);
  void ClearScreen();

  /// False: only forced popups and overlays open.
  void SetPopupsAllowed(bool areAllowed);
  /// 1 is the usual volume.
  void SetMusicLevel(float level);

  /// Registers a call for the end of the lesson, to restore anything else that it changed.
  void AtEnd(std::function<void()> call) { _atEnd.push_back(std::move(call)); }

  /// The next event of a kind on the hotel's event bus, counted from this call.
  template <class Event>
  engine::Completion<Event> Next() {
    const engine::Completion<Event> next;
    The<GameEventSystem>().Listener.Add({*this, [next](const IEvent& evt) {
                                           if (const auto* event = evt.As<Event>()) next.Set(*event);
                                         }});
    return next;
  }

 private:
  using DescribeOnHud = std::function<TutorialUIInfo(HudScreen&)>;
  static engine::Task<> FollowHud(TutorialStage& stage, DescribeOnHud describe);
  void Make(TutorialUIInfo info);
  void TakeAway();

  engine::Ref<Hotel> _hotel;
  engine::Ref<engine::VirtualCamera> _camera;
  std::vector<engine::Ref<engine::Node>> _arrows;
  engine::Ref<TutorialUIHelper> _screen;
  int _screenNumber = 0;  // counts the changes of the screen, so that an older `FollowHud` notices that it is over
  std::vector<std::function<void()>> _atEnd;
  bool _hasEnded = false;
  bool _arePopupsForbidden = false;
  bool _isMusicChanged = false;
};

}  // namespace game
