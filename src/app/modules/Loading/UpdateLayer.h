// What the player sees while the game is brought up to date.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/scene/Node.h"

namespace PVUI {
class Label;
}

/// Operations on parts that are not there do nothing.
class UpdateLayer : public pv::Node {
 public:
  void build() override;

  void showInfo(const std::string& msg);
  void HideInfo();
  const std::shared_ptr<PVUI::Label>& getInfoLabel() const { return info_; }
  /// The advice on healthy playing.
  const std::shared_ptr<PVUI::Label>& getBottomTips() const { return bottomTips_; }
  void showRollTips();
  void hideRollTips();
  void setRollTipsPosition(double x, double y);

  // Alerts
  /// Its only button ends the game.
  void createExitTip(int code);
  /// Asks whether a new app may come over a mobile network.
  void createDownloadAppTip(std::function<void()> confirmCallback);
  /// Tells how much there is to download.
  void createUpdateTip(std::function<void()> confirmCallback, std::function<void()> cancelCallback,
                       std::int64_t size = 0);

  // During a download
  void createNetworkTip();
  void createProgressBar();
  void setProgressBarPercent(double p);  // 0 to 1
  void createDownloadInfo();
  void setCurrentDownloadNum(const std::string& text);
  void setDownloadSpeed(const std::string& text);
  void setDownloadPercent(int p);
  void removeCompareInfo();

 private:
  void addBackground();
  void createRollTips();
  void addAlert(const pv::Node::Ptr& alert);

  pv::Node::Ptr rollTips_, bar_, cover_, download_;
  std::shared_ptr<PVUI::Label> bottomTips_, info_, sizes_, speed_, percent_;
};
