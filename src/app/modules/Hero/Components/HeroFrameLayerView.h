#pragma once

#include "app/gamebase/mvc/Component.h"
#include "app/modules/Hero/HeroCache.h"

class KnightMartialPage;
class KnightQualityPage;
class SkillPracticeView;

/// The lower half of the training page. For the player it shows the mounted skills, for a knight four tabs:
/// level, aptitude, martial arts and bonds.
class HeroFrameLayerView : public Component {
 public:
  HeroFrameLayerView();

  /// Position 1 is the player, then the team follows. Nothing happens for one beyond it.
  void ShowKuightView(int position);
  /// Builds the page of the level or the aptitude again, for the chosen knight.
  void updataKnightInfo(TrainingPage page);
  /// Refreshes the level of the inner art, also in the practice view if it is open for that knight.
  void updataPracticeView(int knightId);
  /// Hides the list of the aptitude's steps.
  void showHeroTips();

 private:
  void setUp() override;
  void showPlayerSkills();
  void selectTab(TrainingPage page);
  void showPage(TrainingPage page);
  void levelLayerView(const Knight& knight);
  void aptitudeLayerView(const Knight& knight);
  void martialLayerView(const Knight& knight);
  void lotLayerView(const Knight& knight);
  void openPractice();

  int knightId_ = 0;  // 0 while the player is chosen
  std::shared_ptr<KnightQualityPage> quality_;
  std::shared_ptr<KnightMartialPage> martial_;
  std::weak_ptr<SkillPracticeView> practice_;
  int practiceKnightId_ = 0;
};
