#pragma once

#include "app/gamebase/mvc/View.h"
#include "app/modules/Hero/HeroCache.h"
#include "app/modules/Hero/HeroHost.h"

class HeroFrameLayerView;
class HeroLayerView;

/// The knight window. It opens with `HeroOpening` on either the list or the training page, and passes
/// refreshes on to the one that is shown; those meant for the other do nothing.
class HeroModule : public View, public HeroHost {
 public:
  HeroModule();

  // The list
  void updataKnightInfo();
  void setKnightInfoUpdata(int knightId);
  /// Does nothing while the panel shows another knight.
  void redrawPanelOf(int knightId);
  void updataGiftView(bool hasLevelRisen);
  void updataCommentView();
  void showEffectView();

  // The training page
  void showKnightView(int index) override;
  void showHeroTip() override;
  void updataHeroView();
  void upDataHeroLayerView(TrainingPage page);
  void updataKnightSkillView(int knightId);

 private:
  pv::Node::Ptr _initRealView(const std::any& values) override;
  void _onRealViewDestroy() override;
  pv::Node::Ptr buildListPage();
  void showTopBar() const;
  pv::Node::Ptr buildTrainingPage();
  void close();

  std::shared_ptr<HeroLayerView> list_;
  std::shared_ptr<HeroFrameLayerView> frame_;
};
