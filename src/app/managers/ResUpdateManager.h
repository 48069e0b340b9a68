// The resource update: compares local files with the back end's list, downloads what differs, and installs
// only complete, verified files.
#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

namespace pv {
class Json;
}

namespace ResUpdateManager {

/// The back end's description of the latest resources.
struct Params {
  std::string latCodeVersion;  // of the packages of tables, texts and layouts
  std::string resURL;          // base URL of the list's paths
  std::string md5;             // of the list
  int repeatToBackup = 255;    // after this many incomplete updates in a row...
  int percent = 0;             // ...this percentage of players switches to a backup host
  std::vector<std::string> backupDomains;
  double forceUpVersion = 0;  // older resources must be updated
  double latResVersion = 0;
};
/// Without `resURL` nothing happens, and each run ends with code 108.
void init(const Params& params);
/// Restores the parameters saved before an update restarted the game. Returns true once after such a restart.
bool initWithSaveParams();
void saveParams();
/// Whether the update must succeed before the game may start. A back end that names neither a version nor a
/// digest asks for none.
bool isForced(const Params& params);
std::string getResDownloadURL();

/// File and byte counts.
struct Progress {
  struct Compared {
    std::int64_t totalNum = 0, totalByte = 0, comparedNum = 0;
  } cRecord;
  struct Downloaded {
    std::int64_t totalNum = 0, successNum = 0, failedNum = 0;
    std::int64_t totalByte = 0, successByte = 0, failedByte = 0;
    std::int64_t bufferByte = 0;  // of downloads in progress
    int time = 0;                 // seconds
  } dRecord;
};
struct Handlers {
  /// Called once for each run with the result code, its detail (see `UpdateDescription`), and whether scripts
  /// were replaced. Not called after `stopDownload` or when new scripts restart the game.
  std::function<void(int code, const std::string& info, bool exParam)> end = {};
  std::function<void(const Progress&)> comparing = {};
  std::function<void(const Progress&)> downloading = {};  // once a second
};
/// Updates the resources that the game needs to start.
void checkRes(Handlers handlers, int downloadNum = 5);
/// Downloads packages in the background. Returns false, without any callback, while another run is active.
bool downloadRes(int minPID, int maxPID, int md5ThreadNum, int downloadNum, Handlers handlers);
/// Downloaded data is kept for the next run. Missing pictures go on with the next one that is wanted.
void stopDownload();
/// The next check ends at once with code 4 if the list is current.
void setPassCheck(bool pass);
/// Sets the callback that asks the player to confirm a download of `size` bytes. Without one it starts at
/// once.
void setAlertHandler(
    std::function<void(std::function<void()> confirm, std::function<void()> cancel, std::int64_t size)>
        handler);

/// Turns on downloading of missing textures, one at a time. Each appears as soon as it arrives.
void missingResAutoDownload();

// Both remove files from the update folder, on a worker, and only by a list whose digest is known.
/// Deletes the files that the list doesn't name.
void cleanupUnusedRes();
/// Deletes the packages up to the removal mark, and clears the mark.
void removeMarkedRes();

/// Persistent values of the update. A stored `false` counts as absent.
pv::Json getUpdateInfo(const std::string& name, const pv::Json& byDefault);
void setUpdateInfo(const std::string& name, const pv::Json& value);
/// The highest package that is complete on this device.
int localPackageId();

}  // namespace ResUpdateManager
