/*
 * Fetches the list of mails from a server at the start, keeps one of them as owed, and pays it
 * when a hotel opens. The debt lives in `kOwed`, which is saved, so it survives a restart between
 * the steps. The order is fixed: save the debt, claim the mail on the server, then pay and forget
 * the debt without a pause between the two.
 */
#include "features/mail/MailPm.h"

#include <nlohmann/json.hpp>

#include "core/ServiceLocator.h"
#include "core/Version.h"
#include "economy/ReactiveData.h"
#include "economy/balance/RemoteRows.h"
#include "economy/balance/TessomGameConfig.h"
#include "engine/base/Log.h"
#include "engine/data/Records.h"
#include "hotel/HotelsController.h"
#include "kit/Kit.h"

namespace game::mail {

namespace {

const Saved<OwedMail> kOwed{"OwedMail"};

struct Mail {
  std::string id;
  Rewards attachment;
  std::string claimed;  // "true", or anything else
  static void Describe(engine::Fields<Mail>& fields) {
    fields.Add<&Mail::id>("id").Add<&Mail::attachment>("attachment").Add<&Mail::claimed>("claimed");
  }
};

struct VersionBody {
  std::string version;
  static void Describe(engine::Fields<VersionBody>& fields) { fields.Add<&VersionBody::version>("version"); }
};

struct IdsContainer {
  std::vector<std::string> ids;
  static void Describe(engine::Fields<IdsContainer>& fields) { fields.Add<&IdsContainer::ids>("ids"); }
};

/// Leaves out what this release doesn't know, and amounts beyond their limits.
Rewards WithoutUnknown(const Rewards& attachment) {
  Rewards known;
  for (const auto& [name, count] : FromServer(attachment)) {
    // Each reward is checked by itself, so one that is refused doesn't take the others of the same
    // mail with it.
    try {
      CheckRewards({{name, count}});
      known[name] = count;
    } catch (const std::exception& error) {
      engine::LogWarning("A mail brings {} of {}, which is left out: {}", count, name, error.what());
    }
  }
  return known;
}

}  // namespace

void OwedMail::Describe(engine::Fields<OwedMail>& fields) {
  fields.Add<&OwedMail::id>("id").Add<&OwedMail::attachment>("attachment");
}

MailPm::MailPm() {
  if (kit::Kit::Get().backend && Remote().IsMailEnabled == 1) PostRequest().Detach();
}

engine::Task<> MailPm::PostRequest() {
  // There is room for one debt. If one is left from an earlier run, no list is requested, since a
  // new mail would replace it.
  if (kOwed.Get().id.empty()) {
    try {
      kit::Kit& kit = kit::Kit::Get();
      const std::string url = Remote().MailServerUrl + Remote().MailApiGetList;
      const VersionBody body{kit.publisher.BuildVersion(kVersion)};
      ParceMails(co_await kit.backend->Ask("POST", url, engine::ToJson(body)));
    } catch (const std::exception& error) {
      engine::LogWarning("The mails can't be read: {}", error.what());
    }
  }
  // Set after a failure too; `TryGiveReward` waits for it and would otherwise never return.
  _isAnswered = true;
}

void MailPm::ParceMails(const std::string& mainJson) const {
  for (const engine::Json& each : engine::ParseJsonText(mainJson)) {
    Mail mail;
    // A mail that can't be read stays blank, has no attachment and is skipped by the next line.
    Attempt("A mail can't be read: ", [&] { mail = engine::ReadJson<Mail>(each); });
    if (mail.claimed == "true" || WithoutUnknown(mail.attachment).IsEmpty()) continue;  // try the next one
    // Stores the attachment as it came. It is filtered again when it is paid, so the release that
    // pays decides what it knows.
    return kOwed.Set({mail.id, mail.attachment});
  }
}

engine::Task<bool> MailPm::SetMailAsReadAndClaimed(std::string id) const {
  try {
    const std::string url = Remote().MailServerUrl + Remote().MailApiClaimed;
    co_await kit::Kit::Get().backend->Ask("PUT", url, engine::ToJson(IdsContainer{{id}}));
    co_return true;
  } catch (const kit::Refusal& refusal) {
    engine::LogWarning("The mail {} isn't this player's: {}", id, refusal.what());
    kOwed.Forget();
  } catch (const std::exception& error) {
    engine::LogWarning("The mail {} can't be claimed before the next hotel opens: {}", id, error.what());
  }
  co_return false;
}

engine::Task<Rewards> MailPm::TryGiveReward() {
  if (!kit::Kit::Get().backend || Remote().IsMailEnabled != 1) co_return Rewards();
  co_await engine::Until([this] { return _isAnswered; });
  const OwedMail owed = kOwed.Get();
  // The debt must be saved before the server marks the mail as claimed. If saving fails, nothing
  // is claimed.
  if (owed.id.empty() || !The<HotelsController>().SaveNow()) co_return Rewards();
  // The debt is read again because the request took time: another call may have paid it meanwhile,
  // and a changed id stops a second payment.
  if (!co_await SetMailAsReadAndClaimed(owed.id) || kOwed.Get().id != owed.id) co_return Rewards();
  const Rewards rewards = WithoutOwned(WithoutUnknown(owed.attachment));
  // From here to `SaveNow` nothing is awaited, so a save can't catch the debt removed but the
  // rewards unpaid.
  kOwed.Forget();
  Hand(rewards, {.place = "mail", .fliesLater = true}).Detach();
  The<HotelsController>().SaveNow();
  The<ReactiveData>().SaveToCloud.Notify();
  co_return rewards;
}

}  // namespace game::mail
