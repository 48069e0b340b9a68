/*
 * Builds small interface pieces: a touch area over a node, a button from one picture, and a chat
 * emote. Each is returned to the caller; only the touch area is also attached to a parent here.
 */
#include "app/common/UIUtil.h"

#include "app/common/StringUtil.h"
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamedefine/client/ResDefine.h"

namespace UIUtil {

std::shared_ptr<pv::Widget> AddNodeTouch(pv::Node& node,
                                         std::function<void(pv::Widget&, pv::TouchPhase)> handler) {
  const auto area = pv::make<pv::Widget>();
  area->setAnchorPoint({0, 0});
  // The size is taken once, at the time of the call, so give the node its size first.
  area->setContentSize(node.getContentSize());
  area->setTouchEnabled(true);
  area->onTouch(std::move(handler));
  node.addChild(area);
  return area;
}

std::shared_ptr<pv::Widget> NewButton(const std::string& path, std::function<void()> onClick) {
  // Both states share one look, so selecting the button does not change its picture.
  const PVUI::StateStyle look{.skin = {.src = path, .scale9Rect = pv::Insets{}}};
  return PVUI::newButton({.style = {.normal = look, .selected = look}, .onClick = std::move(onClick)});
}

pv::Node::Ptr CreateBiaoQing(std::int64_t number) {
  // Numbers outside 1 to `EMOTE_COUNT` give null, which callers must check for.
  if (number < 1 || number > EMOTE_COUNT) return nullptr;
  const std::string path = formatText(ResDefine::ANIMATION_CHAT_FACE_INDEX, number) +
                           formatText(ResDefine::ANIMATION_CHAT_FACE_FRAME, 0);
  const auto emote = PVUI::newImage({.style = {.src = path}});
  emote->setName("emote_" + std::to_string(number));
  return emote;
}

}  // namespace UIUtil
