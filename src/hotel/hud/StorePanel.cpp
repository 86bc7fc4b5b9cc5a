/*
 * Hooks itself into the kit as the one who asks the player, and serves purchases and ratings with
 * the same panel. Each question is a coroutine that waits for the panel to be free, shows it, and
 * resumes once a button has set the answer.
 */
#include "hotel/hud/StorePanel.h"

#include "core/ServiceLocator.h"
#include "economy/store/Purchases.h"
#include "engine/scene/Node.h"
#include "kit/Kit.h"

namespace game {

void StorePanel::Describe(engine::Fields<StorePanel>& fields) {
  using T = StorePanel;
  fields.Add<&T::_yesButton>("yesButton").Add<&T::_noButton>("noButton").Add<&T::_question>("question");
  fields.Add<&T::_info>("info").Add<&T::_yes>("yes");
}

void StorePanel::OnCreated() {
  _yesButton->onClick.Add({*this, [this] { _answer = true; }});
  _noButton->onClick.Add({*this, [this] { _answer = false; }});
  if (!kit::Kit::Exists()) return;
  kit::Kit::Get().store.asker = [this](const kit::Product& product) {
    const std::string price = The<Purchases>().GetPrice(product.id);
    return Ask(LocalizedText::GetLocalizedText("store_question"_text, price), "store_no_money"_text, "ui_buy"_text);
  };
  kit::Kit::Get().publisher.rateAsker = [this] {
    Ask(LocalizedText::GetLocalizedText("rate_question"_text), "rate_info"_text, "ui_button_yes"_text).Detach();
  };
}

void StorePanel::OnDestroyed() {
  if (!kit::Kit::Exists()) return;
  // Both callbacks capture this panel, so they must not outlive it.
  kit::Kit::Get().store.asker = {};
  kit::Kit::Get().publisher.rateAsker = {};
}

// The texts come by value, because the coroutine may be suspended before it uses them.
engine::Task<bool> StorePanel::Ask(std::string question, LocalizationKeys info, LocalizationKeys yes) {
  // until the previous question is answered: there is only one `_answer`
  while (GetNode().IsActiveSelf()) co_await engine::NextUpdate{};
  _question->SetValue(question);
  _info->SetValue(info);
  _yes->SetValue(yes);
  // An answer left from the previous question would end the wait below at once.
  _answer.reset();
  GetNode().SetActive(true);
  co_await engine::Until([this] { return _answer.has_value(); });
  GetNode().SetActive(false);
  co_return *_answer;
}

}  // namespace game
