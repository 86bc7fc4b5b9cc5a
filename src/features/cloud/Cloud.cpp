/*
 * Registers the popups, components, saver service and developer commands of the cloud feature, and
 * a task for the start of the game. That task signs the player in, opens the account and lets
 * CloudConnect compare the copies. CloudConnect is registered only if sign-in gave an id, so the
 * developer commands look it up and do nothing without it.
 */
#include "core/ServiceLocator.h"
#include "economy/balance/TessomGameConfig.h"
#include "economy/progress/SaveCheck.h"
#include "engine/base/Log.h"
#include "features/cloud/CloudConnect.h"
#include "features/cloud/CloudSaver.h"
#include "features/cloud/CloudSavesPopup.h"
#include "features/cloud/SharedSavesPopup.h"
#include "hotel/Feature.h"
#include "kit/Kit.h"

/// Keeps a copy of the saved game in the cloud, for the player's other devices and for when he loses this one.
namespace game::cloud {
namespace {

engine::Task<> Start() {
  // Done even if cloud saves are switched off. Without its notes CloudConnect doesn't recognize
  // the copy, so it asks the player instead of keeping the damaged game.
  if (IsSaveDamaged()) CloudConnect::ForgetCopy();
  if (Remote().IsCloudSaveEnabled != 1) co_return;
  kit::Kit& kit = kit::Kit::Get();
  const kit::Player player = co_await kit.signIn.Authenticate();
  if (player.id.empty()) {
    co_return Report("backend_service", "info", "Failed to retrieve Google play games authorization code");
  }
  kit.backend = OpenAccount(player.id);
  // CloudConnect receives the backend by reference, so the kit must own it first.
  ServiceLocator<CloudConnect>::Register(std::make_shared<CloudConnect>(*kit.backend));
  co_await The<CloudConnect>().TryConnectAndLoad();
}

// --- For developers ---

void UploadNow() {
  engine::LogInfo("SavePlayerPrefsToCloud");
  if (auto* cloud = ServiceLocator<CloudConnect>::Get()) cloud->ForceSaveToCloud();
}

void ClearCloud() {
  engine::LogInfo("ClearCloudSave");
  if (auto* cloud = ServiceLocator<CloudConnect>::Get()) cloud->ClearCloudSave().Detach();
}

}  // namespace

void Register(Feature& feature) {
  engine::RegisterComponent<CopyCard>("CopyCard");
  RegisterPopup<CloudSavesPopup>("CloudSavesPopup", "Popups/CloudSaves", PopupType::CloudSavePopup);
  feature.WhenGameStarts(Start);
  feature.Service<CloudSaver>();

  engine::RegisterComponent<SharedSaveRow>("SharedSaveRow");
  RegisterPopup<SharedSavesPopup>("SharedSavesPopup", "Popups/SharedSaves", PopupType::CustomSavePopup);
  feature.ForDevelopers({{"SavePlayerPrefsToCloud", UploadNow},
                         {"ClearCloudSave", ClearCloud},
                         {"SaveCustomData", [] { ShareOrTake(false); }},
                         {"LoadCustomData", [] { ShareOrTake(true); }}});
}

}  // namespace game::cloud
