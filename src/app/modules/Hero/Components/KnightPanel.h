#pragma once

#include <optional>

#include "app/gamebase/mvc/Component.h"
#include "app/modules/Hero/HeroCache.h"

/// Shows one knight on the list page, with the buttons that act on it. A knight whom the player has not met
/// is a silhouette. Only the conditions of recruiting follow the server: all else stays as it was at `show`.
class KnightPanel : public Component {
 public:
  explicit KnightPanel(std::function<void()> onComments);

  void show(int knightId);
  void updateConditions();
  int getKnightId() const { return knightId_; }
  /// Closes the skill tip and the gift bubbles.
  void closeTips();

 private:
  void setUp() override;
  void showStranger();
  void showKnight(const Knight& knight);
  void showFlowers(int friendLevel);
  void showLikedGifts(const std::vector<int>& giftTypes);
  void showConditions(const Knight& knight);
  void showChart(const std::vector<int>& dimension);
  void setPropertyShow(bool show);

  void recruit();
  void showGitContent(int slot);
  void skillBtnTipShow(int slot);

  std::function<void()> onComments_;
  int knightId_ = 0;
  bool isStranger_ = true;
  KnightStatus knightInTeam_ = KnightStatus::known;
};
