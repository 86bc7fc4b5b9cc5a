#pragma once

#include "core/ServiceLocator.h"
#include "engine/App.h"
#include "engine/task/Task.h"
#include "ui/PopupManager.h"
#include "ui/UIController.h"

/// A popup is a question to the player, and the question is a small record. The caller doesn't need to know the popup:
///
///   struct Offer {
///     Price price;
///     using Answer = int;  // a bool unless it says so
///   };
///   const int bought = co_await Ask(Offer{price});
namespace game {

/// How a question is shown while another popup is open: after that one, in its place, or above it. `Once`: after it,
/// unless a popup of the same type is open or waiting already.
enum class Opening { WhenFree, Once, InsteadOf, Above };

template <class Question>
struct AnswerOf {
  using Type = bool;
};
template <class Question>
  requires requires { typename Question::Answer; }
struct AnswerOf<Question> {
  using Type = typename Question::Answer;
};

/// A pending question. It lives as long as its popup, or as the request that is waiting to open the popup. If it is
/// destroyed without an answer, the caller gets an empty one.
template <class Question>
class Asking : public PopupBase::PopupData {
 public:
  using Answer = typename AnswerOf<Question>::Type;

  Question question;
  engine::Completion<Answer> answer;

  explicit Asking(Question question) : question(std::move(question)) {}
  ~Asking() override {
    if (!answer.IsSet() && engine::App::Exists()) GiveUp(answer).Detach();
  }

 private:
  /// Answers a frame later: the code that drops the question may be in the middle of something.
  static engine::Task<> GiveUp(engine::Completion<Answer> answer) {
    co_await engine::NextUpdate();
    answer.Set(Answer{});
  }
};

/// The popup that asks one kind of question.
template <class Question>
class Popup : public PopupBase {
 public:
  using Asks = Question;
  using Answer = typename AnswerOf<Question>::Type;

  /// A popup that is opened without a question, as by a button, gets a default one.
  void Initialize(const std::shared_ptr<PopupData>& data) final {
    _asking = std::dynamic_pointer_cast<Asking<Question>>(data);
    if (!_asking) _asking = std::make_shared<Asking<Question>>(Question{});
    Show(_asking->question);
  }
  virtual void Show(const Question& question) = 0;
  /// An answered popup doesn't come back after the popup that replaced it.
  bool IsStackable() const override { return PopupBase::IsStackable() && !IsAnswered(); }

 protected:
  bool IsAnswered() const { return _asking && _asking->answer.IsSet(); }
  const Question& Asked() const { return _asking->question; }
  /// Resumes the code that asked at once, so that money and what it buys change in one step. Only the first answer
  /// counts.
  void AnswerWith(Answer answer) {
    if (ServiceLocator<UIController>::IsRegistered()) {
      The<UIController>().PopupManager().RemovePopupFromStack(*this);  // in case another popup is replacing it
    }
    _asking->answer.Set(std::move(answer));
  }
  void CloseWith(Answer answer) {
    AnswerWith(std::move(answer));
    Close();
  }

 private:
  std::shared_ptr<Asking<Question>> _asking;
};

namespace detail {
template <class Question>
inline PopupType popupFor = PopupType::None;
}

/// Registers a popup as a component for content, and as the one that asks its question. Its type has the name of its
/// class, unless `PopupType` lists it under another.
template <class T>
void RegisterPopup(std::string_view name, std::string prefab, PopupType type) {
  engine::RegisterComponent<T>(name);
  detail::popupFor<typename T::Asks> = type;
  PopupManager::Register(type, std::move(prefab));
}
template <class T>
void RegisterPopup(std::string_view name, std::string prefab) {
  RegisterPopup<T>(name, std::move(prefab), PopupTypeNamed(name));
}

/// Puts a question to the player. Empty when nobody answered, or when no popup asks it.
template <class Question>
engine::Completion<typename AnswerOf<Question>::Type> Ask(Question question, Opening opening = Opening::WhenFree) {
  const auto asking = std::make_shared<Asking<Question>>(std::move(question));
  const auto answer = asking->answer;
  const PopupType type = detail::popupFor<Question>;
  PopupManager& popups = The<UIController>().PopupManager();
  const auto open = [asking](PopupBase& popup) { popup.Initialize(asking); };
  switch (opening) {
    case Opening::WhenFree: popups.Show(type, open); break;
    case Opening::Once: popups.Show(type, open, {.canShowMultiple = false}); break;
    case Opening::InsteadOf:
      popups.AddTopPopupToStack();
      popups.HideCurrentAndShow(type, open);
      break;
    case Opening::Above: popups.ShowOverlayPopup(type, asking); break;
  }
  return answer;
}

/// Whether there is a popup that asks this question.
template <class Question>
bool CanAsk() {
  return ServiceLocator<UIController>::IsRegistered() && PopupManager::HasTemplate(detail::popupFor<Question>);
}

/// Whether the popup of this question is being loaded, so that a second tap doesn't ask for another.
template <class Question>
bool IsComing() {
  return The<UIController>().PopupManager().IsComing(detail::popupFor<Question>);
}

/// Closes the popup of this question, or withdraws the question when that isn't open yet.
template <class Question>
void StopAsking() {
  if (CanAsk<Question>()) The<UIController>().PopupManager().ClosePopup(detail::popupFor<Question>);
}

}  // namespace game
