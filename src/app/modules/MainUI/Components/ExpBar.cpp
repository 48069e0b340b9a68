/*
 * Turns experience and maximum into one share from 0 to 1, which sets both the fill of the bar and
 * the place of the glow.
 */
#include "app/modules/MainUI/Components/ExpBar.h"

#include "app/common/GlobalUtil.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Player/PlayerCache.h"
#include "engine/layout/Timeline.h"
#include "engine/scene/Scene.h"

using namespace pv;

static constexpr const char* BAR = "exp_strip_bar";
static constexpr double GLOW_Y = 8;

ExpBar::ExpBar() : Component(ResDefine::MAINEXPLAYER_LAYOUT_PATH_MAINEXPLAYER) {}

void ExpBar::setUp() {
  setPosition(winSize().width / 2, GlobalUtil::checkGameWinsize().extra / 2 - 2);
  glow_ = LayoutFile::load(ResDefine::MAIN_EXP_ANIMATION_PATH);
  const auto timeline = LayoutFile::timeline(ResDefine::MAIN_EXP_ANIMATION_PATH);
  if (timeline) {
    timeline->play(0, /*loop=*/true);
    glow_->runAction(timeline);
  }
  // As a child of the bar, the glow is placed in the bar's own coordinates. It must exist before
  // `updataHeroExp`, which moves it.
  ui.get(BAR)->addChild(glow_);
  updataHeroExp();
}

void ExpBar::updataHeroExp() {
  setValue(Cache::playerCache().getPlayerExp(), Cache::playerCache().getPlayerMaxExp());
}

void ExpBar::setValue(std::int64_t value, std::int64_t max) {
  // 250 of 1000 gives 0.25: a fill of 25 and the glow at a quarter of the width. Integer division
  // would give 0 here, hence the casts.
  const double share =
      max > 0 ? std::clamp(static_cast<double>(value) / static_cast<double>(max), 0.0, 1.0) : 0;
  ui.setPercent(BAR, share * 100);
  glow_->setPosition(ui.get(BAR)->getContentSize().width * share, GLOW_Y);
}
