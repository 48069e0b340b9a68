#include "app/modules/Chat/EmjoyView.h"

#include "app/common/GlobalUtil.h"
#include "app/common/Lang.h"
#include "app/common/MsgManager.h"
#include "app/common/UIUtil.h"
#include "app/gamebase/pvui/basic/Image.h"
#include "app/modules/Player/PlayerCache.h"
#include "engine/nodes/ColorLayer.h"
#include "engine/scene/Scene.h"

using namespace pv;

namespace {

constexpr double SEND_INTERVAL = 4;  // seconds
constexpr double BOTTOM = 126, SKIRT = 16, HEIGHT = 200;

}  // namespace

void EmjoyView::setUp() {
  const Size size{winSize().width, HEIGHT};
  setName("emote_picker");
  setPosition(0, BOTTOM + GlobalUtil::checkGameWinsize().extra / 2);
  // Hides the strip's lines, and reaches down to the bottom bar.
  addChild(
      PVUI::newImage({.y = -SKIRT,
                      .width = size.width,
                      .height = SKIRT + HEIGHT + 4,
                      .anchorPoint = {0, 0},
                      .style = {.src = "Frame/mainview/bottom_bar.png", .scale9Rect = Insets{4, 4, 8, 8}}}));
  addChild(make<ColorLayer>(Color{0, 0, 0, 100}, size));

  addChild(UIUtil::newEmoteGrid(size, [this](int number) { pick(number); }));
  setVisible(false);
  listen(EventType::CHAT_SET_EMJOY, &EmjoyView::toggle);
}

void EmjoyView::toggle() { setVisible(!isVisible()); }

void EmjoyView::pick(int number) {
  setVisible(false);
  if (sendLock_.isRunning()) return MsgManager::showRollTipsMsg(Lang::ClientTexts("send_msg_pertimes"));
  sendLock_ = scheduleOnce(SEND_INTERVAL, [] {});
  EventDispatcher::dispatchEvent(EventType::CHAT_SEND_MESSAGE, {.cId = Cache::playerCache().getCurChannel(),
                                                                .content = EmoteContent::of(number)});
}
