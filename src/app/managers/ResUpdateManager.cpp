/*
 * Starts, stops and cleans up the resource update, while `ResRun` does the comparing and
 * downloading. One shared state holds the parameters, the download source, the current run and the
 * fetcher of missing textures. `init` or `initWithSaveParams` has to fill it before a run, because
 * `begin` hands that state to each new `ResRun` together with a plan. Values that must outlive a
 * restart go through `UpdateInfo`.
 */
#include "app/managers/ResUpdateManager.h"

#include <random>

#include "app/common/StringUtil.h"
#include "app/globalvar/Settings.h"
#include "app/managers/update/DownloadedContent.h"
#include "app/managers/update/MissingTextures.h"
#include "app/managers/update/ResRun.h"
#include "app/managers/update/UpdateInfo.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/Runtime.h"
#include "engine/draw/TextureManager.h"
#include "engine/files/EngineUtil.h"

namespace ResUpdateManager {
namespace {

struct State : ResUpdateState {
  MissingTextures missing{*this};
};
State& state() { return pv::moduleState<State>(); }

/// "2020-01-01 08:00:00"
std::string localTime() {
  const auto now = pv::Clock::calendar(pv::Clock::now());
  return formatText("%04d-%02d-%02d %02d:%02d:%02d", now.year, now.month, now.day, now.hour, now.min,
                    now.sec);
}

// A finished run stays in the state until another replaces it or `stopDownload` drops it, so a
// non-null `run` alone doesn't mean that one is active.
bool isBusy() { return state().run && !state().run->isOver(); }

void begin(const ResRun::Plan& plan, Handlers handlers) {
  const auto run = std::make_shared<ResRun>(state(), plan, std::move(handlers));
  // Stored before the start, so that `isBusy` and `stopDownload` already find the run if a handler
  // is called from within `start`.
  state().run = run;
  run->start();
}

// The keys must match those in `decode`, which reads this text back after the restart.
pv::Json encode(const Params& params) {
  pv::Json domains(pv::Json::List{});
  for (const auto& domain : params.backupDomains) domains.add(domain);
  return pv::Json::Record{{"latCodeVersion", params.latCodeVersion},
                          {"resURL", params.resURL},
                          {"md5", params.md5},
                          {"repeatToBackup", params.repeatToBackup},
                          {"percent", params.percent},
                          {"backupDomains", std::move(domains)},
                          {"forceUpVersion", params.forceUpVersion},
                          {"latResVersion", params.latResVersion}};
}

Params decode(const pv::Json& json) {
  Params params{.latCodeVersion = json["latCodeVersion"].toText(),
                .resURL = json["resURL"].toText(),
                .md5 = json["md5"].toText(),
                .repeatToBackup = static_cast<int>(json["repeatToBackup"].toInteger(255)),
                .percent = static_cast<int>(json["percent"].toInteger()),
                .forceUpVersion = json["forceUpVersion"].toNumber(),
                .latResVersion = json["latResVersion"].toNumber()};
  for (const auto& domain : json["backupDomains"].list()) params.backupDomains.push_back(domain.toText());
  return params;
}

/// True with a chance of `percent` in a hundred.
bool isChosen(int percent) {
  std::random_device chance;
  // The draw lies between 0 and 100, so 0 is never chosen, and 30 is chosen in about 30 of 100
  // calls.
  return std::uniform_real_distribution<double>(0, 100)(chance) < percent;
}

}  // namespace

void init(const Params& params) {
  // Returns before the state is touched: without an earlier successful `init`, `inited` stays
  // false and `saveParams` writes nothing.
  if (params.resURL.empty()) {
    pv::Log::line("LoginCheckFileUtil-entrance:invalid resURL");
    return;
  }
  auto& now = state();
  now.params = params;
  UpdateInfo::removeLogFile();
  std::string url = params.resURL;
  if (settings().USE_HTTPS() && url.starts_with("http://")) url.replace(0, 4, "https");
  std::vector<std::string> hosts;
  for (const auto& domain : params.backupDomains)
    hosts.push_back(formatText(agentConfig().backupURLFormat, domain));
  now.source.set(url, hosts);
  // With `repeatToBackup` 3 and `percent` 20, the first two incomplete updates change nothing;
  // from a count of 3 on, each `init` has a chance of one in five to switch. A player who isn't
  // chosen keeps the count and draws again next time. Switching resets it, so the next `init`
  // starts from the main host again.
  if (UpdateInfo::get("dRepeat", 0).toInteger() >= params.repeatToBackup && isChosen(params.percent)) {
    now.source.moveToBackup();
    UpdateInfo::set({{"dRepeat", 0}});
  }
  now.inited = true;
  UpdateInfo::saveLog("\n####" + localTime() + "#####\nserverListMD5:" + params.md5 +
                      "\ndownloadURL:" + now.source.main() + "\n");
}

bool initWithSaveParams() {
  const std::string saved = UpdateInfo::get("ResUpdateParams", "").toText();
  if (saved.empty()) return false;
  // Cleared before use, so that a later ordinary start isn't taken for the restart after an
  // update.
  UpdateInfo::set({{"ResUpdateParams", ""}});
  init(decode(pv::jsonDecode(saved).value_or(pv::Json())));
  return true;
}

void saveParams() {
  if (state().inited) UpdateInfo::set({{"ResUpdateParams", encode(state().params).print()}});
}

// Compares for difference, not for order: an older `latCodeVersion` forces an update too. When
// both version and digest are empty, that test is skipped, but `forceUpVersion` still counts. With
// no stored `keyResVer` the local version is 0, so a `forceUpVersion` of 1 forces the update.
bool isForced(const Params& params) {
  const bool isAnyVersion = params.latCodeVersion.empty() && params.md5.empty();
  return (!isAnyVersion && params.latCodeVersion != Settings::SCRIPT_VERSION()) ||
         UpdateInfo::get("keyResVer", 0).toNumber() < params.forceUpVersion;
}

std::string getResDownloadURL() { return state().source.main(); }

void checkRes(Handlers handlers, int downloadNum) {
  // Covers the packages from 0 to the highest one complete here; later ones are left to
  // `downloadRes`.
  begin({.isCheck = true, .minPID = 0, .maxPID = localPackageId(), .downloads = downloadNum},
        std::move(handlers));
}

bool downloadRes(int minPID, int maxPID, int md5ThreadNum, int downloadNum, Handlers handlers) {
  if (isBusy()) {
    pv::Log::line("ResUpdateManager:start check failed, other check uncomplete");
    return false;
  }
  begin({.isCheck = false,
         .minPID = minPID,
         .maxPID = maxPID,
         .downloads = downloadNum,
         .digests = md5ThreadNum},
        std::move(handlers));
  return true;
}

void stopDownload() {
  // The state lets go of the run before stopping it, so code called from `stop` no longer sees it
  // as busy. The local pointer keeps it alive until `stop` returns.
  if (const auto run = std::exchange(state().run, nullptr)) run->stop();
  state().missing.stop();
}
void setPassCheck(bool pass) { state().passCheck = pass; }
void setAlertHandler(
    std::function<void(std::function<void()>, std::function<void()>, std::int64_t)> handler) {
  state().alert = std::move(handler);
}

void missingResAutoDownload() {
  if (DownloadedContent::isSetAside()) return;  // what arrives would not be found
  TextureManager::addDownloadResEventHandler(
      [](const std::string& fileName) { state().missing.fetch(fileName); });
}

void cleanupUnusedRes() {
  if (!state().isListChecked()) return;
  withList(state(), [](const auto& list) {
    if (list) removeResources(isUnused(list), {});
  });
}

void removeMarkedRes() {
  const auto mark = UpdateInfo::get("rMark", 0).toInteger();
  if (mark <= 0 || !state().isListChecked()) return;
  // With a mark of 2, listed files of packages up to 2 are removed. A path that the list lacks has
  // no known package and is kept; such files are the business of `cleanupUnusedRes`.
  withList(state(), [mark](const auto& list) {
    if (!list) return;
    const auto isMarked = [list, mark](const std::string& path) {
      const auto found = list->find(path);
      return found != list->end() && found->second.packageIndex <= mark;
    };
    // The mark is cleared in the callback rather than here, so that it is still stored if the
    // removal doesn't get that far.
    removeResources(isMarked, [] { UpdateInfo::set({{"rMark", 0}}); });
  });
}

pv::Json getUpdateInfo(const std::string& name, const pv::Json& byDefault) {
  return UpdateInfo::get(name, byDefault);
}
void setUpdateInfo(const std::string& name, const pv::Json& value) { UpdateInfo::set({{name, value}}); }

int localPackageId() {
  // A full package counts as 3 whatever is stored; otherwise a device without a record counts as
  // having package 1.
  return settings().FULL_PACKAGE() ? 3 : static_cast<int>(UpdateInfo::get("loadedRes", 1).toInteger(1));
}

}  // namespace ResUpdateManager
