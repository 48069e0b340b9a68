/*
 * Carries out one update run: gets a resource list, compares the local files with it, downloads
 * what differs, and ends with a numeric code. The stages follow one another through callbacks,
 * from `checkList` over `compare`, `onCompared` and `doNextDownload` to `conclude` and
 * `checkFinish`. File work is done in `MainQueue::work`, and the call that it returns continues
 * the run. Callbacks wrapped by `mine` fall silent once `over_` is set. Scripts wait as "path@"
 * until they can be placed together. `withList` and `verifyArrival` serve `MissingTextures` as
 * well.
 */
#include "app/managers/update/ResRun.h"

#include <algorithm>
#include <cstdio>
#include <filesystem>

#include "app/common/HttpUtil.h"
#include "app/common/Scheduler.h"
#include "app/common/StringUtil.h"
#include "app/globalvar/Settings.h"
#include "app/managers/update/DownloadedContent.h"
#include "app/managers/update/ResPlacing.h"
#include "app/managers/update/UpdateInfo.h"
#include "engine/core/App.h"
#include "engine/core/Log.h"
#include "engine/core/MainQueue.h"
#include "engine/draw/TextureManager.h"
#include "engine/files/Digest.h"
#include "engine/files/EngineUtil.h"

namespace {

constexpr const char* serverResList = "server_res_list.data";
// `downloadRetryTimes` counts the first try too, so the third failure is final.
constexpr int downloadRetryTimes = 3, MD5TaskFileNums = 100;
constexpr int miniTimeout = 20, maxTimeout = 3600, baseSpeed = 10240;
constexpr std::int64_t maxListSize = 32 << 20;
constexpr std::uint64_t LIST_ROOM = 1 << 20;  // free bytes that a list of usual size needs

/// The list is unpacked in a folder of its own, and replaces the old one only when it is whole.
std::string listFolder() { return EngineUtil::writableFolder() + "list/"; }

// One unit of timeout for each 10240 bytes, rounded up and kept between 20 and 3600: 100 bytes
// give 20, and 1048576 bytes give 103.
double timeoutFor(std::int64_t size) {
  return static_cast<double>(
      std::clamp<std::int64_t>((size + baseSpeed - 1) / baseSpeed, miniTimeout, maxTimeout));
}

// A script fits if its path has the arm64 mark exactly when the device is arm64. Other files fit
// everywhere.
bool isForThisDevice(const std::string& path, const ResEntry& entry) {
  return !entry.isScript() || (path.find(ResNames::ARM64) != path.npos) == pv::Device::answers().isArm64;
}

/// An older release may have had a folder where this one has a file, or a file where it has a folder.
void makeWay(const std::string& path) {
  namespace fs = std::filesystem;
  std::error_code ignored;
  const std::string target = EngineUtil::updateFolder() + path;
  if (fs::is_directory(target, ignored)) EngineUtil::remove(target);
  // The search starts behind the update folder. For "a/b/c.png" it tests "a" and then "a/b", and
  // removes either if it is a plain file.
  for (auto end = target.size() - path.size(); (end = target.find('/', end)) != target.npos; ++end)
    if (const std::string folder = target.substr(0, end); fs::is_regular_file(folder, ignored))
      EngineUtil::remove(folder);
}

}  // namespace

// Wraps a callback so that it does nothing once the run is over or gone. The run is held weakly,
// so pending work doesn't prolong its life, and `self` keeps it alive only during the call. The
// run must be owned by a `shared_ptr` for this.
template <class Function>
auto ResRun::mine(Function function) {
  return [run = weak_from_this(), function = std::move(function)](auto&&... values) {
    if (const auto self = run.lock(); self && !self->over_)
      function(std::forward<decltype(values)>(values)...);
  };
}

ResRun::ResRun(ResUpdateState& shared, Plan plan, ResUpdateManager::Handlers handlers)
    : shared_(shared), plan_(plan), handlers_(std::move(handlers)) {}

ResRun::~ResRun() { stop(); }

void ResRun::start() {
  if (shared_.inited) return checkList();
  pv::Log::line(plan_.isCheck ? "ResUpdateManager:start check failed, not inited"
                              : "ResUpdateManager:start download failed, not inited");
  checkFinish(108);
}

// `over_` is set before the transfers stop, so that their callbacks no longer reach the run.
// `isStopped_` matters when a handler stops the run from within `checkFinish`, which then leaves
// out the `end` handler.
void ResRun::stop() {
  over_ = isStopped_ = true;
  Scheduler::unschedule(timer_);
  for (auto& [path, download] : running_) download.transfer.stop();
}

// The list

void ResRun::checkList() {
  readLocalList(mine([this](const std::string& digest, const auto& list) { onList(digest, list); }));
}

// Called for the saved list and, if that won't do, once more for the fetched one. A check without
// a digest to rely on takes any list fetched in this run; otherwise the digest must equal a
// non-empty `expected`. An accepted list may end a check early, if its content has been checked
// before, or else goes on to `compare`.
void ResRun::onList(const std::string& digest, std::shared_ptr<const ResList> list) {
  const std::string& expected = shared_.params.md5;
  const bool anyWillDo = plan_.isCheck && !shared_.isListChecked();
  if (anyWillDo ? !listFetched_ : digest != expected || expected.empty()) {
    if (plan_.isCheck)
      shared_.passCheck = false;
    else if (!expected.empty())
      UpdateInfo::saveLog(std::string(serverResList) + " error! need:" + expected + "  got:" + digest);
    // `listFetched_` keeps this from going round for ever: a fetched list that is still wrong ends
    // the run.
    if (!listFetched_) return fetchList();
    raiseRepeat();
    return checkFinish(105);
  }
  if (plan_.isCheck) {
    if (shared_.passCheck) return checkFinish(4);
    // The same text that `checkFinish` saves after a complete check. With the downloads set aside
    // it isn't believed, because the start has just failed with those files.
    const std::string checked = digest + std::to_string(ResUpdateManager::localPackageId());
    if (!DownloadedContent::isSetAside() && UpdateInfo::get("checkedContent", "") == pv::Json(checked))
      return checkFinish(5);
  }
  if (!list) {
    pv::Log::line(std::string(plan_.isCheck ? "doChek" : "doDownload") +
                  ":server res list content is not correct");
    return checkFinish(106);
  }
  if (anyWillDo) {
    // An unchecked list may not replace scripts or key resources, so it can't satisfy a forced update.
    if (isForced()) return checkFinish(105);
    ResList harmless = *list;
    std::erase_if(harmless, [](const auto& entry) {
      return entry.second.isScript() || ResNames::replacesScripts(entry.first);
    });
    list = std::make_shared<const ResList>(std::move(harmless));
  }
  // From here on `withList` gets this list at once.
  list_ = shared_.list = list;
  // A release may mend a bad file by dropping it.
  const bool isStale =
      Settings::SCRIPT_VERSION() != shared_.params.latCodeVersion || DownloadedContent::isSetAside();
  // Files that the list doesn't name are deleted, so this needs a list whose digest was checked.
  // `compare` waits until the removal is done.
  if (plan_.isCheck && shared_.isListChecked() && isStale)
    removeResources(isUnused(list_), mine([this] { compare(); }));
  else
    compare();
}

void ResRun::fetchList() {
  // Set when the request begins, not when the list arrives; retries go through `onListFetched`.
  listFetched_ = true;
  const std::string url =
      shared_.source.url(ResNames::zip(serverResList), listFailures_ == downloadRetryTimes - 1);
  pv::Transfer::start({.url = url,
                       .folder = listFolder(),
                       .isZip = true,
                       .member = serverResList,
                       .timeout = 30,
                       .maxSize = maxListSize},
                      mine([this](const pv::Transfer::Result& result) { onListFetched(result); }));
}

void ResRun::onListFetched(const pv::Transfer::Result& result) {
  UpdateInfo::saveLog(std::string(serverResList) + ":" + std::to_string(result.status) + "\n");
  if (result.dlstatus == 0) {
    // The outcome of `place` isn't used here: `checkList` reads the file again and judges what it
    // finds.
    pv::MainQueue::work([from = listFolder() + serverResList,
                         to = EngineUtil::writableFolder() + serverResList,
                         then = mine([this] { checkList(); })]() -> pv::MainQueue::Call {
      ResPlacing::place(from, to);
      return then;
    });
  } else if (++listFailures_ < downloadRetryTimes) {
    fetchList();
  } else {
    raiseRepeat();
    // The list has arrived, but the disk is full.
    if (result.status == 200 && EngineUtil::freeBytes() < LIST_ROOM)
      return checkFinish(107, std::to_string(LIST_ROOM / 1024) + "KB");
    checkFinish(104, std::to_string(result.status));
  }
}

// Comparing

void ResRun::compare() {
  // Queues the entries that lie within the plan's package range and suit this device. Then up to
  // `plan_.digests` batches run side by side. The handler told in between may stop the run, which
  // the loop notices by `over_`.
  for (const auto& [path, entry] : *list_) {
    if (entry.packageIndex < plan_.minPID || entry.packageIndex > plan_.maxPID ||
        !isForThisDevice(path, entry))
      continue;
    compareQueue_.push_back(path);
    ++counts_.cRecord.totalNum;
    counts_.cRecord.totalByte += entry.size;
  }
  if (compareQueue_.empty()) return conclude(5);
  tell(handlers_.comparing);
  for (int i = 0; i < plan_.digests && !over_; ++i) startDigests();
}

void ResRun::startDigests() {
  if (compareQueue_.empty()) return;
  std::vector<std::string> paths, files;
  while (!compareQueue_.empty() && paths.size() < MD5TaskFileNums) {
    paths.push_back(std::move(compareQueue_.front()));
    compareQueue_.pop_front();
  }
  // `files` holds the paths first and then one "@" file for each script among them, in the same
  // order. For a.png, S, b.png it is a.png, S, b.png, S@, so the fourth digest belongs to S again.
  // `onDigests` relies on this order.
  files = paths;
  // A script may have arrived in an earlier run that didn't get to its end.
  for (const auto& path : paths)
    if (list_->at(path).isScript()) files.push_back(EngineUtil::updateFolder() + path + "@");
  ++digestsRunning_;
  pv::MD5Task(files,
              mine([this, paths](const std::vector<std::string>& digests) { onDigests(paths, digests); }));
}

// Sorts a batch into files that are right, scripts that have already arrived, and files to
// download. Each finished batch starts the next one, so their number stays level, and the last one
// to finish calls `onCompared`.
void ResRun::onDigests(const std::vector<std::string>& paths, const std::vector<std::string>& digests) {
  --digestsRunning_;
  std::size_t arrived = paths.size();
  for (std::size_t i = 0; i < paths.size(); ++i) {
    const std::string& path = paths[i];
    const ResEntry& entry = list_->at(path);
    // `arrived` must move on for every script, even one that is up to date, or the next script
    // would get the wrong digest. That is why this comes before the `continue`.
    const std::string known = entry.isScript() ? digests[arrived++] : std::string();
    if (digests[i] == entry.md5) continue;
    // An unchecked list may not delete what stands in the way of its files.
    if (shared_.isListChecked()) makeWay(path);
    if (entry.isScript()) {
      // `scriptCheck_` holds just the scripts that have to be replaced, and is true for those
      // whose "@" file is verified. Scripts that are up to date aren't in it.
      scriptCheck_[path] = known == entry.md5;
      if (known == entry.md5) {
        UpdateInfo::saveLog("skip downloadeds KestrowS@");
        continue;
      }
      if (!known.empty()) EngineUtil::remove(EngineUtil::updateFolder() + path + "@");
    }
    (entry.isScript() ? scriptQueue_ : downloadQueue_).push_back(path);
    ++counts_.dRecord.totalNum;
    counts_.dRecord.totalByte += entry.size;
  }
  tell(handlers_.comparing);
  // The handler may have stopped the run.
  if (over_) return;
  if (!compareQueue_.empty())
    startDigests();
  else if (digestsRunning_ == 0)
    onCompared();
}

void ResRun::onCompared() {
  const std::int64_t size = counts_.dRecord.totalByte;
  if (counts_.dRecord.totalNum == 0) {
    // Nothing to download and no script waiting means that everything is up to date. If scripts
    // are waiting, they all arrived in an earlier run and need only be placed.
    if (scriptCheck_.empty()) return conclude(5);
    return placeScripts(&ResRun::onDownloadsOver);
  }
  raiseRepeat();
  if (EngineUtil::freeBytes() < static_cast<std::uint64_t>(size))
    return checkFinish(107, std::to_string(size / 1024) + "KB");
  const auto begin = mine([this] { startDownloads(); });
  // With an alert the run waits until `begin` is called. The other callback does nothing, so a
  // refusal leaves the run as it is.
  if (shared_.alert)
    shared_.alert(
        begin, [] {}, size);
  else
    begin();
}

// Downloading

void ResRun::startDownloads() {
  // The timer shows that the downloads have begun, so a second call of `begin` has no effect.
  if (timer_ != 0) return;
  timer_ = Scheduler::schedule(mine([this] {
                                 ++counts_.dRecord.time;
                                 tell(handlers_.downloading);
                               }),
                               1);
  // True here if the scripts were all verified by an earlier run and only other files are still to
  // come.
  if (allScriptsVerified())
    placeScripts(&ResRun::doNextDownload);
  else
    doNextDownload();
}

// Fills the free places with downloads, scripts before other files. It is called again after each
// finished file, so it also finds out when the last one is done.
void ResRun::doNextDownload() {
  while (static_cast<int>(running_.size()) < plan_.downloads) {
    auto& queue = scriptQueue_.empty() ? downloadQueue_ : scriptQueue_;
    if (queue.empty()) break;
    const std::string path = std::move(queue.front());
    queue.pop_front();
    download(path, list_->at(path));
  }
  // While scripts are being placed the run isn't over; `placeScripts` comes back here afterwards.
  if (running_.empty() && !placing_) onDownloadsOver();
}

void ResRun::download(const std::string& path, const ResEntry& entry) {
  const bool isZip = entry.type == ResEntry::Zipped;
  const std::string url =
      shared_.source.url(isZip ? ResNames::zip(path) : path, failures_[path] >= downloadRetryTimes - 1);
  // The callbacks copy `path` and `url`, because the caller's strings are gone by the time they
  // run.
  running_[path].transfer =
      pv::Transfer::start({.url = url,
                           .folder = EngineUtil::updateFolder() + ResNames::saveFolder(path, entry.type),
                           .name = ResNames::saveName(path, entry.type),
                           .isZip = isZip,
                           .member = ResNames::file(path),
                           .timeout = timeoutFor(entry.size),
                           .maxSize = entry.maxSize()},
                          mine([=, this](const pv::Transfer::Result& result) {
                            verifyRes({path, url, result.status, result.isLineLost()});
                          }),
                          mine([this, path](std::int64_t dlnow) { running_[path].received = dlnow; }));
}

/// Whatever the server says of the download: the digest decides.
void ResRun::verifyRes(const Attempt& attempt) {
  const std::string& path = attempt.path;
  UpdateInfo::saveLog(path + ":" + std::to_string(attempt.status) + "\n");
  const ResEntry& entry = list_->at(path);
  const std::string update = EngineUtil::updateFolder();
  const std::string folder = update + ResNames::saveFolder(path, entry.type);
  // With an empty target `verifyArrival` only compares the digest, so a script stays as "path@"
  // for `placeScripts`. Other good files go straight to their final name.
  verifyArrival(
      {.file = entry.type == ResEntry::Zipped ? folder + ResNames::file(path) : update + path + "@",
       .target = entry.isScript() ? "" : update + path,
       .md5 = entry.md5},
      mine([this, attempt](bool good, const std::string& digest) { onVerified(attempt, good, digest); }));
}

void ResRun::onVerified(const Attempt& attempt, bool good, const std::string& digest) {
  const std::string& path = attempt.path;
  const ResEntry& entry = list_->at(path);
  // Frees the place before `doNextDownload` counts the running ones. `path` belongs to `attempt`,
  // so it outlives the erased entry.
  running_.erase(path);
  EngineUtil::forget(path);
  if (entry.type == ResEntry::Zipped) {
    const std::string update = EngineUtil::updateFolder(),
                      folder = update + ResNames::saveFolder(path, entry.type);
    UpdateInfo::saveLog("update ZipRes\n" + folder + ResNames::file(path) + "\n" + digest + "\n" + update +
                        path + "\n" + entry.md5 + "\n");
    // Good or bad, the unpacking folder has served its purpose: a good file has already been moved
    // out of it.
    EngineUtil::remove(folder);
  }
  if (!good) return onFailed(attempt, entry, digest);
  TextureManager::reload(path);  // it may be on the screen as a missing picture
  ++counts_.dRecord.successNum;
  counts_.dRecord.successByte += entry.size;
  if (entry.isScript()) {
    scriptCheck_[path] = true;
    // The last missing script starts the placing. Downloads in progress go on meanwhile, but this
    // place is filled again only afterwards.
    if (allScriptsVerified()) return placeScripts(&ResRun::doNextDownload);
  }
  doNextDownload();
}

// Queues the file again until its third failure. After that it is counted as failed, and the run
// ends at once if the game can't do without it.
void ResRun::onFailed(const Attempt& attempt, const ResEntry& entry, const std::string& digest) {
  const std::string& path = attempt.path;
  if (entry.type != ResEntry::Zipped)
    UpdateInfo::saveLog(std::string("check ") + (entry.isScript() ? "s" : "r") + " failed:" + path +
                        "  need:" + entry.md5 + "  got:" + (digest.empty() ? "\"\"" : digest) + "\n");
  failedList_.emplace_back(attempt.url, attempt.status);
  if (++failures_[path] < downloadRetryTimes) {
    // A retry waits behind the files that are already in this queue, even if it is a script.
    downloadQueue_.push_back(path);
  } else {
    lostFiles_ += attempt.isLineLost;
    ++counts_.dRecord.failedNum;
    counts_.dRecord.failedByte += entry.size;
    // Fatal are a key resource, any script in a forced update, and a base script package. Another
    // script that fails stays false in `scriptCheck_`, so no script is placed in this run, and the
    // verified "@" files wait for a later one.
    const bool isKey = entry.type == ResEntry::Key || (entry.type == ResEntry::Script && isForced());
    if (isKey || (entry.isScript() && path.find(ResNames::BASE_SCRIPT) != path.npos))
      return checkFinish(109, ResNames::file(path) + "-" + std::to_string(attempt.status));
  }
  doNextDownload();
}

// Scripts, all together

bool ResRun::allScriptsVerified() const {
  // `all_of` is true for an empty map, and `placeScripts` would then take the front of an empty
  // list.
  return !scriptCheck_.empty() && std::all_of(scriptCheck_.begin(), scriptCheck_.end(),
                                              [](const auto& script) { return script.second; });
}

// Renames the scripts as one group and goes on with `next`, either more downloads or the end. A
// failure ends the run, since the start needs scripts that match one another.
void ResRun::placeScripts(void (ResRun::*next)()) {
  std::vector<std::string> paths;
  for (const auto& [path, verified] : scriptCheck_) paths.push_back(path);
  // Keeps `doNextDownload` from ending the run while the files are being renamed.
  placing_ = true;
  const auto placed = mine([this, paths, next](bool good) {
    placing_ = false;
    scriptsReplaced_ = good;
    for (const auto& path : paths) EngineUtil::forget(path);
    if (!good) return checkFinish(109, ResNames::file(paths.front()) + "-0");
    (this->*next)();
  });
  pv::MainQueue::work([=, writable = EngineUtil::writableFolder(),
                       update = EngineUtil::updateFolder()]() -> pv::MainQueue::Call {
    const bool good = ResPlacing::placeTogether(writable, update, paths);
    return [placed, good] { placed(good); };
  });
}

// The end

void ResRun::onDownloadsOver() {
  const auto& downloaded = counts_.dRecord;
  // A package with a gap counts as loaded, but not one that is mostly gap since the line was lost.
  if (!plan_.isCheck && lostFiles_ > downloaded.successNum) return conclude(112);
  conclude(downloaded.successNum >= downloaded.totalNum ? 1 : 2);
}

// Chooses between a restart and an ordinary end. Replaced scripts take effect by a restart, except
// on the desktop, where the `end` handler is told of them instead. With the downloads set aside
// another rule holds: restart if this run changed anything and the list hasn't been retried yet.
void ResRun::conclude(int code) {
  bool restarts = scriptsReplaced_ && settings().platform != pv::Device::Platform::Desktop;
  if (plan_.isCheck && DownloadedContent::isSetAside()) {
    const bool changed = listFetched_ || scriptsReplaced_ || counts_.dRecord.successNum > 0;
    restarts = changed && DownloadedContent::mayRetry(shared_.params.md5);
    if (!restarts && isForced()) return checkFinish(111);  // the key resources are bad
  }
  if (!restarts) return checkFinish(code, {}, scriptsReplaced_);
  // A restart bypasses `checkFinish`, so the content isn't marked as checked and the next start
  // compares the files again.
  over_ = true;
  tell(handlers_.downloading);
  ResUpdateManager::saveParams();
  PVEngine::purgeGame();
}

// Counts the runs that had something to download or couldn't get their list. `checkFinish` sets it
// back to 0 after a complete run.
void ResRun::raiseRepeat() { UpdateInfo::set({{"dRepeat", UpdateInfo::get("dRepeat", 0).toInteger() + 1}}); }

// Ends the run and tells the `end` handler. The first code wins, as `over_` turns later calls
// away. What was achieved is saved before the handler runs, because that may start another run.
void ResRun::checkFinish(int code, const std::string& info, bool exParam) {
  if (over_) return;
  over_ = true;
  const auto self = shared_from_this();  // the handlers may begin another run
  Scheduler::unschedule(timer_);
  for (auto& [path, download] : running_) download.transfer.stop();
  tell(handlers_.downloading);

  // Code 2, with some files failed, still records the version, but leaves `checkedContent` alone
  // so that the next check compares again.
  pv::Json::Record known;
  if ((code == 1 || code == 2 || code == 5) && shared_.isListChecked())
    known["keyResVer"] = shared_.params.latResVersion;
  if (code == 1 || code == 5) {
    known["dRepeat"] = 0;
    // Only the check at the start covers what the start needs; a download in the running game doesn't.
    if (plan_.isCheck)
      known["checkedContent"] = shared_.params.md5 + std::to_string(ResUpdateManager::localPackageId());
  }
  if (!known.empty()) UpdateInfo::set(known);
  if (const std::string report = reportOf(code); !report.empty())
    HttpUtil::reportBug(BugInfoType::RES_UPDATE_FAILED, report);
  if (handlers_.end && !isStopped_) handlers_.end(code, info, exParam);
}

// An empty text means that nothing is reported. `failedList_` has one line for each failed try, so
// a file that failed three times appears three times; the report stops at 50 lines.
std::string ResRun::reportOf(int code) const {
  if (code == 104) return "server_res_list下载失败";
  if (code == 105) return "server_res_list下载成功，但md5验证失败";
  if (code == 107) return "存储空间不足";
  if (code != 2) return {};
  std::string text = formatText("部分资源更新失败,失败次数：%d", failedList_.size());
  for (std::size_t i = 0; i < std::min<std::size_t>(failedList_.size(), 50); ++i)
    text += "\n<br>" + failedList_[i].first + " " + std::to_string(failedList_[i].second);
  return text;
}

ResUpdateManager::Progress ResRun::progress() const {
  // A copy, so that the bytes of unfinished downloads don't add up in `counts_` from one report to
  // the next.
  auto now = counts_;
  // Files count as compared as soon as a batch has taken them: of 250 files with two batches
  // begun, 200.
  now.cRecord.comparedNum = now.cRecord.totalNum - static_cast<std::int64_t>(compareQueue_.size());
  for (const auto& [path, download] : running_) now.dRecord.bufferByte += download.received;
  return now;
}

void ResRun::tell(const std::function<void(const ResUpdateManager::Progress&)>& handler) const {
  if (handler) handler(progress());
}

// Aside

void readLocalList(std::function<void(const std::string&, std::shared_ptr<const ResList>)> done) {
  // Reading, hashing and parsing are done in the background. Empty text gives an empty digest and
  // no list.
  pv::MainQueue::work(
      [done = std::move(done), file = EngineUtil::writableFolder() + serverResList]() -> pv::MainQueue::Call {
        const std::string text = EngineUtil::read(file);
        const std::string digest = text.empty() ? "" : pv::PVMD5(text);
        auto list = readResList(text);
        return [done, digest, read = list ? std::make_shared<const ResList>(std::move(*list)) : nullptr] {
          done(digest, read);
        };
      });
}

void withList(ResUpdateState& shared, std::function<void(const std::shared_ptr<const ResList>&)> done) {
  // Answers at once if the list is known, otherwise later, so callers must cope with both.
  // `shared` has to live until then, and `done` may get null.
  if (shared.list) return done(shared.list);
  readLocalList([&shared, done = std::move(done)](const std::string& digest, const auto& list) {
    // The file may be an old list, so it counts only with the digest of the latest one.
    if (!shared.list && list && digest == shared.params.md5) shared.list = list;
    done(shared.list);
  });
}

void verifyArrival(const ResArrival& arrival, std::function<void(bool, const std::string&)> done) {
  pv::MainQueue::work([arrival, done = std::move(done)]() -> pv::MainQueue::Call {
    const std::string digest = pv::QXFileMD5(arrival.file);
    // An empty digest counts as bad even if the list gives no digest either. A file that is right
    // but can't be placed is bad too.
    const bool good = !digest.empty() && digest == arrival.md5 &&
                      (arrival.target.empty() || ResPlacing::place(arrival.file, arrival.target));
    // A bad file that was to be installed is of no use to a later try.
    if (!good && !arrival.target.empty()) std::remove(arrival.file.c_str());
    return [done, good, digest] { done(good, digest); };
  });
}

void removeResources(std::function<bool(const std::string&)> isRubbish, std::function<void()> done) {
  const auto removed = [done = std::move(done)](const std::vector<std::string>& paths) {
    for (const auto& path : paths) EngineUtil::forget(path);
    if (done) done();
  };
  // `isRubbish` runs in the background, so it may not depend on data that the game changes
  // meanwhile. Only files that were really deleted are forgotten afterwards.
  pv::MainQueue::work([=, root = EngineUtil::updateFolder()]() -> pv::MainQueue::Call {
    std::vector<std::string> paths;
    for (const auto& file : EngineUtil::filesBelow(root)) {
      const std::string path = file.substr(root.size());
      if (isRubbish(path) && std::remove(file.c_str()) == 0) paths.push_back(path);
    }
    return [removed, paths] { removed(paths); };
  });
}

std::function<bool(const std::string&)> isUnused(std::shared_ptr<const ResList> list) {
  // Owns the list, because the function may still be running when the run that made it has ended.
  return [list = std::move(list)](const std::string& path) {
    // Players' photos, and what a later download goes on with.
    for (const std::string_view kept : {".tmp", ".etag"})
      if (path.find(kept) != path.npos) return false;
    // An arrived "path@" stays as long as its path is listed, since `startDigests` can then verify
    // it without a new download.
    if (path.ends_with('@') && list->contains(path.substr(0, path.size() - 1))) return false;
    return !path.starts_with("CustomPhoto/") && !list->contains(path);
  };
}
