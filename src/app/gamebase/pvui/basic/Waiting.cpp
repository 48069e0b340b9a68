/*
 * Covers the screen with layers that take the touches and shows a spinner or a message box on
 * them. Spinners are recorded per event id in the module state, and showing, closing and the
 * timeout all work through that map. Boxes are not recorded: they are built from a layout, put on
 * the message layer, and last until their node is removed.
 */
#include "app/gamebase/pvui/basic/Waiting.h"

#include <algorithm>
#include <map>

#include "app/common/Lang.h"
#include "app/common/LayoutUtil.h"
#include "app/gamebase/pvui/Marks.h"
#include "app/gamebase/pvui/Question.h"
#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/basic/TouchLayer.h"
#include "app/gamebase/pvui/basic/richText/RichText.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/managers/LayerManager.h"
#include "app/managers/MsgManager.h"
#include "engine/core/Runtime.h"
#include "engine/nodes/Label.h"
#include "engine/scene/Action.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Touch.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/ImageView.h"
#include "engine/widgets/Panel.h"

using namespace pv;

namespace PVUI {
namespace {

// The pointers are weak because the node tree owns the spinners. An entry can outlive its node, so
// it counts as waiting only if the node still exists and has a parent.
struct State {
  std::map<Key, std::weak_ptr<Node>> waiting;
};

Node::Ptr newBlock() {
  const Size screen = winSize();
  return newTouchLayer({.width = screen.width, .height = screen.height});
}

/// Puts a layout into the middle of a layer that takes all touches.
Node::Ptr newModal(const Node::Ptr& root) {
  auto layer = newBlock();
  root->setAnchorPoint(POINT_CENTER);
  root->setPosition(winSize().width / 2, winSize().height / 2);
  layer->addChild(root);
  LayerManager::add2MessageLayer(layer);
  return layer;
}

/// Widens the button for its caption up to `maxWidth`; a longer caption shrinks. Returns the added width.
double setCaption(pv::Button& button, pv::Label& caption, const std::string& text, double maxWidth) {
  constexpr double padding = 17;
  // An empty text keeps the caption from the layout.
  if (!text.empty()) caption.setString(text);
  const Size size = button.getContentSize();
  const double needed = caption.getContentSize().width;
  double width = size.width;
  // For a caption of 120 on a button of 100: with maxWidth 200 the button becomes 137 wide and the
  // scale is 120 / 120 = 1; with maxWidth 110 it becomes 110 wide and the caption shrinks to 93 /
  // 120, about 0.78.
  if (needed >= width) {
    width = std::min(needed + padding, maxWidth);
    caption.setScale((width - padding) / needed);
    button.setContentSize({width, size.height});
  }
  caption.setPositionX(width / 2);
  return width - size.width;
}

/// Two buttons grow away from each other, as far as the box allows. A single one stands in the middle.
void arrangeButtons(const TipsWindowParams& msg, double boxWidth, const std::shared_ptr<pv::Button>& no,
                    const std::shared_ptr<pv::Button>& yes) {
  constexpr double margin = 24;
  const auto yesText = LayoutUtil::getLayoutChildText("yesText", yes);
  if (msg.btnNum < 2) {
    no->setVisible(false);
    setCaption(*yes, *yesText, msg.rightText, boxWidth - 2 * margin);
    yes->setPositionX(boxWidth / 2);
    return;
  }
  const auto noText = LayoutUtil::getLayoutChildText("noText", no);
  // The room between the left margin and this button's right edge, which stays in place because
  // the button moves left by half of what it gains. At x 150 with width 100 that is 200 - 24 =
  // 176. The other button gets the same limit, so the layout has to be symmetric.
  const double maxWidth = no->getPositionX() + no->getContentSize().width / 2 - margin;
  no->setPositionX(no->getPositionX() - setCaption(*no, *noText, msg.leftText, maxWidth) / 2);
  yes->setPositionX(yes->getPositionX() + setCaption(*yes, *yesText, msg.rightText, maxWidth) / 2);
}

bool isWaiting() {
  return std::ranges::any_of(moduleState<State>().waiting, [](const auto& entry) {
    const auto layer = entry.second.lock();
    return layer && layer->getParent();
  });
}

/// Begins the patience of a spinner, or begins it anew.
void waitPatiently(Node& layer, const Key& eventId) {
  constexpr double patience = 10;  // seconds
  // Otherwise the earlier timer would still close the spinner ten seconds after the first call.
  layer.cancelAll();
  layer.scheduleOnce(patience, [eventId] {
    // This one is closed first, so that the check below sees only the others.
    closeWaiting(eventId);
    // Several may wait for the same answer, and the last one tells.
    if (!isWaiting()) MsgManager::showRollTipsMsg(Lang::ClientTexts("common_no_answer"));
  });
}

}  // namespace

void showWaiting(const Key& eventId, const std::string& text) {
  auto& waiting = moduleState<State>().waiting[eventId];
  // A spinner that is still up is kept as it is, and the text of this call is ignored. A stale
  // entry is overwritten further down.
  if (const auto layer = waiting.lock(); layer && layer->getParent()) return waitPatiently(*layer, eventId);
  const auto layer = newBlock();
  layer->setName("waiting");
  waiting = layer;
  const Point middle{winSize().width / 2, winSize().height / 2};
  const auto wheel = newSprite({.x = middle.x, .y = middle.y, .src = ResDefine::UNPACK_IMG_WAITING});
  wheel->runAction(Act::repeatForever(Act::rotateBy(0.15, 90)));
  layer->addChild(wheel, 99);
  if (!text.empty()) {
    const auto caption = newLabel({.x = middle.x,
                                   .y = middle.y - 45,
                                   .anchorPoint = POINT_CENTER,
                                   .text = text,
                                   .style = {.font = ResDefine::MINI_CHUHEI_TTF, .size = 22, .outline = 2}});
    // The strip reaches 60 beyond the caption on either side. It is added first so that it lies
    // beneath the caption.
    layer->addChild(newImage({.x = middle.x,
                              .y = middle.y - 45,
                              .width = caption->getContentSize().width + 120,
                              .height = 40,
                              .anchorPoint = POINT_CENTER,
                              .style = {.src = ResDefine::UNPACK_NPC_NAMEBG}}));
    layer->addChild(caption);
  }
  // It appears when a tip that comes at the same time has risen from the middle.
  layer->setCascadeOpacityEnabled(true);
  // Only the sight is delayed, complete after 0.3 seconds; the layer takes touches as soon as it
  // is added. Cascading makes the wheel and the caption fade along with it.
  layer->setOpacity(0);
  layer->runAction(Act::sequence({Act::delay(0.2), Act::fadeIn(0.1)}));
  waitPatiently(*layer, eventId);
  LayerManager::add2LoadingLayer(layer);
  // The new layer hears only of touches that begin on it, so fingers that are already down have to
  // be dealt with separately.
  TouchDispatch::leaveAll();
}

void closeWaiting(const Key& eventId) {
  // Takes the entry out of the map before the node goes. An id that is unknown or already closed
  // does nothing.
  const auto found = moduleState<State>().waiting.extract(eventId);
  if (found.empty()) return;
  if (const auto layer = found.mapped().lock()) layer->removeFromParent();
}

void closeAllWaiting() {
  // The map is emptied before the first removal, so the loop runs over its own copy whatever a
  // removal sets off.
  for (const auto& [id, waiting] : std::exchange(moduleState<State>().waiting, {}))
    if (const auto layer = waiting.lock()) layer->removeFromParent();
}

Node::Ptr tipsWindowShow(const TipsWindowParams& msg) {
  const auto root = LayoutUtil::getLayoutNode(ResDefine::TIP_THREE_LAYOUT_PATH);
  const auto back = LayoutUtil::getLayoutChildLayout("Panel_1", root);
  back->setContentSize({winSize().width + 20, winSize().height + 20});
  if (msg.isNotBlack) back->setOpacity(0);

  // The layout's own text is only a placeholder: it is blanked, and the rich text takes over its
  // position and width.
  const auto room = LayoutUtil::getLayoutChildText("contentText", root);
  room->setString("");
  const auto text = newRichText(
      {.x = room->getPositionX(),
       .y = room->getPositionY(),
       .width = room->getContentSize().width,
       .anchorPoint = POINT_CENTER,
       .text = msg.text,
       .style = {.font = ResDefine::MINI_CHUHEI_TTF, .size = 23, .color = {91, 60, 39}, .outline = 0}});
  text->setHorizontalAlignment(HAlign::Center);
  text->formatText();
  room->getParent()->addChild(text);

  // The layer has to exist before the buttons are wired, because their handlers are made for it.
  const auto layer = newModal(root);
  LayoutUtil::getLayoutChildButton("closeBtn", root)->setVisible(false);
  const auto confirm = answering(*layer, msg.callfunc);
  // With notClose the button runs just the callback, and the box stays until something else
  // removes it.
  const auto yes = LayoutUtil::getLayoutChildButton(
      "yesBtn", root, msg.notClose ? [call = msg.callfunc] { call(); } : confirm);
  const auto no = LayoutUtil::getLayoutChildButton("noBtn", root, answering(*layer, msg.cancelfunc));
  arrangeButtons(msg, root->getContentSize().width, no, yes);
  return layer;
}

Node::Ptr tipHeroRecruit(const HeroRecruitParams& msg) {
  const auto root = LayoutUtil::getLayoutNode(ResDefine::TIP_RECRUIT_LAYOUT_PATH);
  LayoutUtil::getLayoutChildText("contentText", root)->setString(msg.text);
  LayoutUtil::getLayoutChildText("heroNameText", root)->setString(msg.name);
  // Without a model, or while marks has no newRecruit function, the place for the figure stays
  // empty.
  if (msg.moduleId && marks().newRecruit)
    LayoutFile::child("heroNode", root)->addChild(marks().newRecruit(msg.moduleId));
  const auto layer = newModal(root);
  const auto panel = LayoutUtil::getLayoutChildLayout("Panel_2", root);
  panel->setTouchEnabled(true);
  // The phase is not looked at, so the first contact already closes the box. The pointer is plain
  // because the panel belongs to the layer, which a shared one would keep alive.
  panel->onTouch([layer = layer.get()](pv::Widget&, TouchPhase) { layer->removeFromParent(); });
  return layer;
}

}  // namespace PVUI
