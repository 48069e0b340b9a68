// Fetches the further resource packages, one after the other, while the player plays.
#pragma once

#include "app/gamebase/mvc/Controller.h"
#include "app/managers/ResUpdateManager.h"
#include "app/modules/PackageDownload/PackageDownloadEvents.h"

namespace Proto::Game {
struct SIntType;
}
namespace Protos {
inline namespace DefaultSystem {
struct ServerActorEnterScene;
}
}  // namespace Protos

class PackageDownloadController : public Controller {
 public:
  /// Plays a download of 100 MiB within five seconds, for developers; takes what
  /// `ResUpdateManager::downloadRes` does.
  static bool sim(int minPID, int maxPID, int md5ThreadNum, int downloadNum,
                  ResUpdateManager::Handlers handlers);

 protected:
  void _onInit() override;

 private:
  void onStartReq();
  void onStopReq();
  void onNetworkTaskStop();
  void onLogin();
  void onEnterScene(const Protos::ServerActorEnterScene& place);
  void checkMap() const;
  void onRewardInfo(const Proto::Game::SIntType& reward);
  void onRewardSuccess(const EventType::ResDownloadRewardSuccess& reward);
  void onSendLog(const EventType::ResDownloadSendLog& log);
  void onMainuiTips(const EventType::ResDownloadMainuiTips& tips);

  /// Whether a download may begin: always if the player has asked for it, else as the settings allow, and by
  /// default only over Wi-Fi.
  bool canDownload() const;
  void checkContinue();
  void autoDownload();
  void download(int packageId);
  void onDownloading(const ResUpdateManager::Progress& dict);
  void onEnd(int packageId, int code);

  void startNetworkTask();
  void stopNetworkTask();
  void startTimeCounter();
  void stopTimeCounter();

  int mapId_ = 0;  // where the player is; 0: not known yet
  pv::Timer networkTask_, timeCounter_;
  pv::Timer nextStart_;  // after the login, or after a finished package
};
