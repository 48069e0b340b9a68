// One update, from the list's check to its end code.
#pragma once

#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "app/managers/ResUpdateManager.h"
#include "app/managers/update/ResList.h"
#include "app/managers/update/ResSource.h"
#include "engine/net/Transfer.h"

class ResRun;

/// State shared between update runs.
struct ResUpdateState {
  bool inited = false, passCheck = false;
  ResUpdateManager::Params params;
  ResSource source;
  std::shared_ptr<const ResList> list;  // the newest that was read
  std::function<void(std::function<void()>, std::function<void()>, std::int64_t)> alert;
  std::shared_ptr<ResRun> run;  // the newest

  /// False when the back end gave no digest for the list.
  bool isListChecked() const { return !params.md5.empty(); }
};

class ResRun : public std::enable_shared_from_this<ResRun> {
 public:
  struct Plan {
    bool isCheck = true;  // false: a background package download
    int minPID = 0, maxPID = 1;
    int downloads = 5, digests = 10;
  };
  ResRun(ResUpdateState& shared, Plan plan, ResUpdateManager::Handlers handlers);
  ~ResRun();
  ResRun(const ResRun&) = delete;

  void start();
  /// Cancels its downloads, and calls no handler any more. A handler may do this, too.
  void stop();
  bool isOver() const { return over_; }
  bool isDownloading(const std::string& path) const { return !over_ && running_.contains(path); }

 private:
  struct Download {
    pv::Transfer transfer;
    std::int64_t received = 0;
  };
  struct Attempt {
    std::string path, url;
    int status = 0;  // the HTTP status
    bool isLineLost = false;
  };

  /// Wraps a callback so that it does nothing once the run is over.
  template <class Function>
  auto mine(Function function);

  void checkList();
  void onList(const std::string& digest, std::shared_ptr<const ResList> list);
  void fetchList();
  void onListFetched(const pv::Transfer::Result& result);

  void compare();
  void startDigests();
  void onDigests(const std::vector<std::string>& paths, const std::vector<std::string>& digests);
  void onCompared();

  void startDownloads();
  void doNextDownload();
  void download(const std::string& path, const ResEntry& entry);
  void verifyRes(const Attempt& attempt);
  void onVerified(const Attempt& attempt, bool good, const std::string& digest);
  void onFailed(const Attempt& attempt, const ResEntry& entry, const std::string& digest);
  bool allScriptsVerified() const;
  /// Installs the scripts if all have arrived, then calls `next`.
  void placeScripts(void (ResRun::*next)());
  void onDownloadsOver();
  /// Ends a run that has done all it can: with `code`, or with a restart of the game.
  void conclude(int code);

  bool isForced() const { return ResUpdateManager::isForced(shared_.params); }
  void raiseRepeat();
  void checkFinish(int code, const std::string& info = {}, bool exParam = false);
  std::string reportOf(int code) const;
  ResUpdateManager::Progress progress() const;
  void tell(const std::function<void(const ResUpdateManager::Progress&)>& handler) const;

  ResUpdateState& shared_;
  const Plan plan_;
  const ResUpdateManager::Handlers handlers_;
  bool over_ = false, isStopped_ = false, listFetched_ = false, scriptsReplaced_ = false, placing_ = false;
  int listFailures_ = 0, digestsRunning_ = 0;
  int lostFiles_ = 0;  // that failed because the line was lost
  std::int64_t timer_ = 0;
  std::shared_ptr<const ResList> list_;

  std::deque<std::string> compareQueue_, scriptQueue_, downloadQueue_;
  std::map<std::string, bool> scriptCheck_;  // whether the new one has arrived
  std::map<std::string, Download> running_;
  std::map<std::string, int> failures_;
  std::vector<std::pair<std::string, int>> failedList_;  // address and status
  ResUpdateManager::Progress counts_;
};

/// Calls `done` with the latest list, loading it if necessary; null if there is none.
void withList(ResUpdateState& shared, std::function<void(const std::shared_ptr<const ResList>&)> done);

// Reads and digests the local list on a worker thread.
void readLocalList(std::function<void(const std::string& digest, std::shared_ptr<const ResList> list)> done);
/// A downloaded file to check against the list's digest, and to install if it matches.
struct ResArrival {
  std::string file, target;  // an empty target: verify only
  std::string md5;
};
void verifyArrival(const ResArrival& arrival, std::function<void(bool good, const std::string& digest)> done);
/// Deletes the files in the update folder for which `isRubbish(path)` is true. It is called on a worker
/// thread.
void removeResources(std::function<bool(const std::string& path)> isRubbish, std::function<void()> done);
/// A predicate for `removeResources`: the files that are not in the list.
std::function<bool(const std::string& path)> isUnused(std::shared_ptr<const ResList> list);
