/*
 * Decides when an upload is due and passes the wish on to CloudConnect, which carries it out with
 * the next save of the game. Timer, purchase and pause all go through TryAutoSave and its
 * conditions, whereas the SaveToCloud event calls CloudConnect directly and so bypasses them.
 */
#include "features/cloud/CloudSaver.h"

#include "core/ServiceLocator.h"
#include "economy/ReactiveData.h"
#include "economy/balance/TessomGameConfig.h"
#include "economy/progress/GameData.h"
#include "economy/store/Cashier.h"
#include "engine/App.h"
#include "engine/prefs/Preferences.h"
#include "features/cloud/CloudConnect.h"
#include "hotel/HotelsController.h"

namespace game::cloud {

namespace {

constexpr float kPeriod = 180;                        // seconds
constexpr const char* kSessionKey = "SessionNumber";  // how often the game was started on this device

}  // namespace

void CloudSaver::OnCreated() {
  engine::Preferences& store = engine::App::Get().preferences;
  // Counted before the check for the cloud, so that starts without a connection add to the number
  // that IsSaveAvailable compares.
  store.SetInt(kSessionKey, store.GetInt(kSessionKey) + 1);
  CloudConnect* cloud = ServiceLocator<CloudConnect>::Get();
  if (!cloud) return;
  The<HotelsController>().OnSaved.Add(cloud, &CloudConnect::OnGameSaved);
  The<Cashier>().onPurchaseComplete.Add({*this, [this](const std::string&, bool) { TryAutoSave(); }});
  The<ReactiveData>().SaveToCloud.Subscribe({*cloud, [cloud] { cloud->ForceSaveToCloud(); }});
}

void CloudSaver::OnUpdate() {
  _saveTimer += engine::App::Get().time.delta;
  if (_saveTimer < kPeriod) return;
  _saveTimer = 0;
  TryAutoSave();
}

void CloudSaver::OnPaused(bool isPaused) {
  const double now = engine::App::Get().time.realNow;
  // The negative start value makes the first pause count as not soon, whatever the clock shows.
  const bool isSoon = _applicationFocusLastSaveTime >= 0 && now - _applicationFocusLastSaveTime <= kPeriod;
  if (!isPaused || isSoon || !ServiceLocator<CloudConnect>::IsRegistered()) return;
  _applicationFocusLastSaveTime = now;
  TryAutoSave();
  // Has to follow TryAutoSave: the request is only fulfilled by a save, and this is the one that
  // takes it along.
  The<HotelsController>().SaveNow();  // the game may be closed while it is in the background
}

void CloudSaver::TryAutoSave() const {
  CloudConnect* cloud = ServiceLocator<CloudConnect>::Get();
  if (cloud && IsSaveAvailable()) cloud->ForceSaveToCloud();
}

bool CloudSaver::IsSaveAvailable() const {
  const bool isNew = engine::App::Get().preferences.GetInt(kSessionKey) < Remote().CloudSaveSessionStart;
  if (isNew && !CloudConnect::KnowsCopy()) return false;
  // A sum of 0 counts as level 1, as on the cards of the popup: with a minimum of 5, uploads begin
  // at a sum of 4.
  return SummedHotelLevel(*The<GameData>().savedGameData) + 1 >= Remote().CloudSaveMinLvl;
}

}  // namespace game::cloud
