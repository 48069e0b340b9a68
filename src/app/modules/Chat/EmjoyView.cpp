#include "app/modules/Chat/EmjoyView.h"

#include "app/common/GlobalUtil.h"
#include "app/common/Lang.h"
#include "app/common/UIUtil.h"
#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamebase/pvui/basic/Tips.h"
#include "app/modules/Player/PlayerCache.h"
#include "engine/nodes/ColorLayer.h"
#include "engine/scene/Scene.h"
#include "engine/widgets/ScrollView.h"

using namespace pv;

namespace {

constexpr double SEND_INTERVAL = 4;  // seconds
constexpr double BOTTOM = 126, SKIRT = 16, HEIGHT = 200, CONTENT_HEIGHT = 350;
constexpr double LEFT = 25, CELL = 70;
constexpr int COLUMNS = 10;

bool isTap(const Widget& area) {
  const Point start = area.getTouchBeganPosition();
  const Point end = area.getTouchEndPosition();
  return start.x == end.x || start.y == end.y;
}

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

  const auto scroll = make<ScrollView>();
  scroll->setAnchorPoint({0, 0});
  scroll->setContentSize(size);
  scroll->setInnerContainerSize({size.width, CONTENT_HEIGHT});
  addChild(scroll);
  for (int number = 1; number <= UIUtil::EMOTE_COUNT; ++number) {
    const int column = (number - 1) % COLUMNS;
    const int row = (number - 1) / COLUMNS;
    const Ptr emote = UIUtil::CreateBiaoQing(number);
    emote->setAnchorPoint({0, 0});
    emote->setPosition(LEFT + CELL * column, CONTENT_HEIGHT - CELL * (row + 1));
    scroll->addChild(emote);
    UIUtil::AddNodeTouch(*emote, [this, number](Widget& area, TouchPhase phase) {
      if (phase == TouchPhase::Ended && isTap(area)) pick(number);
    })->setName("pick_" + std::to_string(number));
  }
  setVisible(false);
  listen(EventType::CHAT_SET_EMJOY, &EmjoyView::onSetVisible);
}

void EmjoyView::onSetVisible(const EventType::ChatSetEmjoy& event) {
  onPick_ = event.onPick;
  setVisible(!isVisible());
}

void EmjoyView::pick(int number) {
  setVisible(false);
  if (sendLock_.isRunning())
    return PVUI::tipsFlutterFontShow({.text = Lang::ClientTexts("send_msg_pertimes")});
  sendLock_ = scheduleOnce(SEND_INTERVAL, [] {});
  const std::string content = EmoteContent::of(number);
  if (onPick_) return std::exchange(onPick_, {})(content);
  EventDispatcher::dispatchEvent(EventType::CHAT_SEND_MESSAGE,
                                 {.cId = Cache::playerCache().getCurChannel(), .content = content});
}
