/*
 * Shows a grid of emotes over the chat strip and sends the one that is tapped. The picker starts
 * hidden, and the `CHAT_SET_EMJOY` event or a tap on an emote toggles it. Every toggle also calls
 * `ChatView::tellHeight`, so that the rest of the screen follows.
 */
#include "app/modules/Chat/EmjoyView.h"

#include "app/common/Lang.h"
#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamebase/pvui/public/UIUtil.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Chat/ChatView.h"
#include "app/modules/Player/PlayerCache.h"
#include "engine/nodes/ColorLayer.h"
#include "engine/scene/Scene.h"

using namespace pv;

namespace {

constexpr double SEND_INTERVAL = 4;  // seconds
constexpr double HEIGHT = 200;

}  // namespace

void EmjoyView::setUp() {
  const Size size{winSize().width, HEIGHT};
  setName("emote_picker");
  setPosition(0, ChatView::bottom());
  setContentSize(size);
  // Hides the strip's lines.
  addChild(
      PVUI::newImage({.y = -ChatView::SKIRT,
                      .width = size.width,
                      .height = ChatView::SKIRT + HEIGHT + 4,
                      .anchorPoint = {0, 0},
                      .style = {.src = "Frame/mainview/bottom_bar.png", .scale9Rect = Insets{4, 4, 8, 8}}}));
  addChild(make<ColorLayer>(Color{0, 0, 0, 100}, size));

  addChild(UIUtil::newEmoteGrid(size, [this](int number) { pick(number); }));
  setVisible(false);
  listen(EventType::CHAT_SET_EMJOY, &EmjoyView::toggle);
}

void EmjoyView::toggle() {
  setVisible(!isVisible());
  ChatView::tellHeight();
}

// Closes the picker first, so it is gone even when the emote is then refused with a tip.
void EmjoyView::pick(int number) {
  toggle();
  if (sendLock_.isRunning()) return MsgManager::showRollTipsMsg(Lang::ClientTexts("send_msg_pertimes"));
  // The callback is empty because the timer serves only as a lock, through `isRunning`.
  sendLock_ = scheduleOnce(SEND_INTERVAL, [] {});
  EventDispatcher::dispatchEvent(EventType::CHAT_SEND_MESSAGE, {.cId = Cache::playerCache().getCurChannel(),
                                                                .content = EmoteContent::of(number)});
}
