// Brings the resources up to date: compares the local files with the back end's list, downloads what differs,
// and puts in place only what has arrived whole.
#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

namespace pv {
class Json;
}

namespace ResUpdateManager {

/// What the back end says about the newest resources.
struct Params {
  std::string latCodeVersion;  // of the packages of tables, texts and layouts
  std::string resURL;          // folder that the list's paths are appended to
  std::string md5;             // of the list
  int repeatToBackup = 255;    // after so many incomplete updates in a row...
  int percent = 0;             // ...so many players in a hundred turn to a backup host for good
  std::vector<std::string> backupDomains;
  double forceUpVersion = 0;  // who has older resources must update
  double latResVersion = 0;
};
/// Without `resURL` nothing happens, and each run ends with code 108.
void init(const Params& params);
/// True once after an update has restarted the game: it goes on with the same parameters.
bool initWithSaveParams();
void saveParams();
/// Whether the update must succeed before the game may start; without parameters those of `init`.
bool isForced(const Params& params);
bool isForced();
std::string getResDownloadURL();

/// Numbers of files, and bytes.
struct Progress {
  struct Compared {
    std::int64_t totalNum = 0, totalByte = 0, comparedNum = 0;
  } cRecord;
  struct Downloaded {
    std::int64_t totalNum = 0, successNum = 0, failedNum = 0;
    std::int64_t totalByte = 0, successByte = 0, failedByte = 0;
    std::int64_t bufferByte = 0;  // of files that are still coming
    int time = 0;                 // seconds
  } dRecord;
};
struct Handlers {
  /// Once for each run: a code and its detail, see `UpdateDescription`, and whether scripts were replaced.
  /// Never after `stopDownload` or when the game restarts with new scripts.
  std::function<void(int code, const std::string& info, bool exParam)> end = {};
  std::function<void(const Progress&)> comparing = {};
  std::function<void(const Progress&)> downloading = {};  // once a second
};
/// All that the game needs to start.
void checkRes(Handlers handlers, int downloadNum = 5);
/// Packages that come while one plays. False, and no call, while another run is under way.
bool downloadRes(int minPID, int maxPID, int md5ThreadNum, int downloadNum, Handlers handlers);
/// What has arrived stays for the next run.
void stopDownload();
/// The next check ends at once with code 4 if the list is current.
void setPassCheck(bool pass);
/// Asked before a download begins, with its size; without a handler it begins at once.
void setAlertHandler(
    std::function<void(std::function<void()> confirm, std::function<void()> cancel, std::int64_t size)>
        handler);

/// From now on textures that are missing are fetched, one after the other, and appear where they are shown.
void missingResAutoDownload();

// Both remove files from the update folder, on a worker, and only by a list whose digest is known.
/// Those that the list doesn't name.
void cleanupUnusedRes();
/// Those of the packages up to the removal mark, which goes then.
void removeMarkedRes();

/// What survives the end of the program; a value that is false counts as absent.
pv::Json getUpdateInfo(const std::string& name, const pv::Json& byDefault);
void setUpdateInfo(const std::string& name, const pv::Json& value);
/// The highest package that is complete on this device.
int localPackageId();

}  // namespace ResUpdateManager
