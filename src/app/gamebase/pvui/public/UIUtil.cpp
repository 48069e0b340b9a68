/*
 * Makes touch areas, picture buttons and emotes, and joins them into an emote picker in which each
 * emote carries its own touch area that reports its number.
 */
#include "app/gamebase/pvui/public/UIUtil.h"

#include "app/common/StringUtil.h"
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamedefine/client/ResDefine.h"
#include "engine/widgets/ScrollView.h"

namespace UIUtil {

// The area is a child placed at the node's lower left corner, so it moves with the node.
std::shared_ptr<pv::Widget> AddNodeTouch(pv::Node& node,
                                         std::function<void(pv::Widget&, pv::TouchPhase)> handler) {
  const auto area = pv::make<pv::Widget>();
  area->setAnchorPoint({0, 0});
  area->setContentSize(node.getContentSize());
  area->setTouchEnabled(true);
  area->onTouch(std::move(handler));
  node.addChild(area);
  return area;
}

std::shared_ptr<pv::Widget> NewButton(const std::string& path, std::function<void()> onClick) {
  // Normal and selected share one look, so selecting the button does not change its picture.
  const PVUI::StateStyle look{.skin = {.src = path, .scale9Rect = pv::Insets{}}};
  return PVUI::newButton({.style = {.normal = look, .selected = look}, .onClick = std::move(onClick)});
}

pv::Node::Ptr CreateBiaoQing(std::int64_t number) {
  if (number < 1 || number > EMOTE_COUNT) return nullptr;
  // The path joins the emote's folder and its frame 0, so the emote is a still picture.
  const std::string path = formatText(ResDefine::ANIMATION_CHAT_FACE_INDEX, number) +
                           formatText(ResDefine::ANIMATION_CHAT_FACE_FRAME, 0);
  const auto emote = PVUI::newImage({.style = {.src = path}});
  emote->setName("emote_" + std::to_string(number));
  return emote;
}

pv::Node::Ptr newEmoteGrid(pv::Size size, const std::function<void(int)>& onPick) {
  constexpr double LEFT = 25, CELL = 70;
  // A width of 400 leaves 375 after the margin, which holds 5 columns. The minimum of 1 keeps a
  // very narrow view from dividing by zero below.
  const int columns = std::max(1, static_cast<int>((size.width - LEFT) / CELL));
  // Rows are rounded up: 50 emotes in 7 columns need 8 rows, 560 high. The container is at least
  // as high as the view, so that a short grid still starts at the top.
  const double height = std::max(size.height, CELL * ((EMOTE_COUNT + columns - 1) / columns));
  const auto scroll = pv::make<pv::ScrollView>();
  scroll->setAnchorPoint({0, 0});
  scroll->setContentSize(size);
  scroll->setInnerContainerSize({size.width, height});
  for (int number = 1; number <= EMOTE_COUNT; ++number) {
    const int column = (number - 1) % columns;
    const int row = (number - 1) / columns;
    const pv::Node::Ptr emote = CreateBiaoQing(number);
    emote->setAnchorPoint({0, 0});
    // Positions count from the bottom, so row 0 lies one cell below the container's upper edge.
    emote->setPosition(LEFT + CELL * column, height - CELL * (row + 1));
    scroll->addChild(emote);
    // `onPick` is captured by copy, because the handlers outlive this call.
    AddNodeTouch(*emote, [onPick, number](pv::Widget&, pv::TouchPhase phase) {
      if (phase == pv::TouchPhase::Ended) onPick(number);
    })->setName("pick_" + std::to_string(number));
  }
  return scroll;
}

}  // namespace UIUtil
