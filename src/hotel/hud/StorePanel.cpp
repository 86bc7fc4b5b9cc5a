#include "hotel/hud/StorePanel.h"

#include "core/ServiceLocator.h"
#include "economy/store/Purchases.h"
#include "engine/scene/Node.h"
#include "kit/Kit.h"

namespace game {

void StorePanel::Describe(engine::Fields<StorePanel>& fields) {
  using T = StorePanel;
  fields.Add<&T::_buyButton>("buyButton").Add<&T::_closeButton>("closeButton").Add<&T::_question>("question");
}

void StorePanel::OnCreated() {
  _buyButton->onClick.Add({*this, [this] { _answer = true; }});
  _closeButton->onClick.Add({*this, [this] { _answer = false; }});
  if (kit::Kit::Exists())
    kit::Kit::Get().store.asker = [this](kit::Product product) { return Ask(std::move(product)); };
}

void StorePanel::OnDestroyed() {
  if (kit::Kit::Exists()) kit::Kit::Get().store.asker = {};
}

engine::Task<bool> StorePanel::Ask(kit::Product product) {
  while (GetNode().IsActiveSelf()) co_await engine::NextUpdate{};  // one answer, one purchase
  _question->SetValue("store_question"_text, {The<Purchases>().GetPrice(product.id)});
  _answer.reset();
  GetNode().SetActive(true);
  co_await engine::Until([this] { return _answer.has_value(); });
  GetNode().SetActive(false);
  co_return *_answer;
}

}  // namespace game
