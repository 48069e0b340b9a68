#pragma once

#include <map>

#include "app/gamebase/mvc/Component.h"
#include "app/modules/Hero/Components/GiftEffect.h"

class HeroAppraiseView;
class KnightPanel;

/// The list page of the knight window: all knights of one grade in a grid, below the panel of the one that
/// was tapped last, of whatever grade.
class HeroLayerView : public Component {
 public:
  HeroLayerView();

  /// Draws the grid of that grade. Of the panel, only the conditions are drawn again.
  void updataScollow(int tab);
  /// Draws the panel for that knight.
  void upDataKnightInfo(int id);
  /// Does nothing while the panel shows another knight.
  void redrawPanelOf(int id);
  void updataGiftView(bool hasLevelRisen);
  void updataAppraiseView();
  /// Carries a new flower to the branch, from that step on, and then draws the panel again.
  void showFlowerEffect(GiftEffect step);
  /// Closes the skill tip and the gift bubbles.
  void setContentShow();

 private:
  void setUp() override;
  void showTab(int tab, double scrollSeconds);
  void markShownKnight();
  void openComments();

  std::shared_ptr<KnightPanel> panel_;
  std::map<int, Layout> cells_;  // by knight
  std::weak_ptr<HeroAppraiseView> comments_;
};
