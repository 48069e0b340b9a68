// Which resource packages are on this device, and which one is missing for what the player wants.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "config/GiftBags.h"

enum class ModuleType;

namespace PackageDownloadUtils {

inline constexpr int minPID = 1, maxPID = 3;  // the first one comes with the game

/// Packages up to this one are complete.
int getLoadedRes();
void setLoadedRes(int packageId);
/// The next package that the player was waiting for.
int getTriggerId();
void setTriggerId(int packageId);
/// Seconds spent on the package that is under way, kept from start to start.
std::int64_t getDownloadTime();
void setDownloadTime(std::int64_t seconds);

std::optional<int> getNextDownload();
std::optional<int> getNextReward();
/// What the next reward holds for the player's career; empty without one.
std::vector<Reward> getNextRewardItemList();
/// "37.5%"
std::string getProgressText();

/// False when the package is still missing; the player is told so.
bool checkPass(int packageId);
bool isPackage2Finished();
bool isExistMapSource(int mapId);
bool isExistModuleRes(ModuleType moduleType);

/// Watches a request: five in a row that take longer than 3 s raise INTERFACE_CALLBACK_TIMEOUT.
int startCallbackTimer();
void stopCallbackTimer(int id);

}  // namespace PackageDownloadUtils
