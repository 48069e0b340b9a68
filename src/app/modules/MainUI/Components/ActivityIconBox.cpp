#include "app/modules/MainUI/Components/ActivityIconBox.h"

#include "app/common/GlobalUtil.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Public/ViewOpening.h"
#include "engine/scene/Scene.h"

ActivityIconBox::ActivityIconBox() : Component(ResDefine::ACTIVITYVIEW_LAYOUT_PATH_MAINVIEW) {}

void ActivityIconBox::setUp() {
  const pv::Size screen = pv::winSize();
  setPosition(screen.width - 3, screen.height - 268 - GlobalUtil::checkGameWinsize().extra / 2);
  setShowActiveImg(true);
  ui.onTap("btn_activity_5", [] { openDimmedView(UIMap::SHARE_OPENVIEW); });
}
