/*
 * Shows short messages that float up and vanish, and a card that slides in from the left. The two
 * kinds of floating tips have a queue each: `ask` adds a tip, `showNext` puts the first one on the
 * message layer, and `handOver` drops it and shows its successor. A tip stays in its queue until
 * its turn is over, so a queue that is not empty always has a tip on show or on hold. The turn
 * ends before the node disappears, so neighbouring tips overlap.
 */
#include "app/gamebase/pvui/basic/Tips.h"

#include <algorithm>
#include <array>
#include <deque>

#include "app/common/LayoutUtil.h"
#include "app/gamebase/mvc/Listener.h"
#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamebase/pvui/basic/TouchLayer.h"
#include "app/gamebase/pvui/basic/richText/RichText.h"
#include "app/gamebase/pvui/public/LoadingView.h"
#include "app/gamedefine/client/EventType.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/managers/LayerManager.h"
#include "engine/core/Runtime.h"
#include "engine/nodes/Label.h"
#include "engine/scene/Action.h"
#include "engine/scene/Scene.h"

using namespace pv;

namespace PVUI {
namespace {

/// Half a minute of tips, more than play ever brings at once. Of a flood the oldest are dropped.
constexpr std::size_t maxQueued = 50;

// How far a tip is lifted when the next one appears.
constexpr double tipHeight = 70;

struct Queue {
  std::deque<TipParams> tips;  // the first one is shown, and has not yet made way for the next
  int turn = 0;                // grows with each that makes way
  bool isHeld = false;         // the first one waits until the scene is seen
  std::weak_ptr<Node> latest = {};
};
struct State : Listener {
  void goOn();

  // One for each look, by the index that `ask` gets; they run independently of each other.
  std::array<Queue, 2> queues;
};

Queue& queue(int index) { return moduleState<State>().queues[static_cast<std::size_t>(index)]; }

/// Puts icon and text side by side into the middle of the ground, or the text alone.
void showIcon(const TipParams& params, Widget& text, const std::shared_ptr<ImageView>& icon, double width,
              double side) {
  // The icon belongs to the layout, so it has to be hidden when a tip has none.
  icon->setVisible(!params.icon.empty());
  if (params.icon.empty()) return;
  if (params.iconTType == TextureType::Frame)
    icon->setSpriteFrame(params.icon);
  else
    icon->setSource(params.icon);
  icon->setContentSize({side, side});
  icon->setAnchorPoint(POINT_LEFT_CENTER);
  text.setAnchorPoint(POINT_LEFT_CENTER);
  // Centres the pair. On a ground 400 wide, a text of 200 and an icon of 38 leave 162, so the icon
  // starts at 81 and the text at 119, and 81 remain on the right.
  icon->setPositionX((width - text.getContentSize().width * text.getScale() - side) / 2);
  text.setPositionX(icon->getPositionX() + side);
}

Node::Ptr firstTip(const TipParams& params) {
  const bool gain = params.tipType == TipType::Gain;
  const auto root =
      LayoutUtil::getLayoutNode(gain ? ResDefine::TIP_LAYOUT_PATH_GET : ResDefine::TIP_LAYOUT_PATH_GET2);
  const auto ground = LayoutUtil::getLayoutChildImage(gain ? "Tips_img_get" : "layerBg", root);
  // The layout's own text is emptied, since the rich text below takes its place.
  LayoutUtil::getLayoutChildText(gain ? "get_text" : "conentText", root)->setString("");
  const auto text = newRichText({.x = gain ? 190.0 : 170.0,
                                 .y = gain ? 20.0 : 35.0,
                                 .height = 30,
                                 .anchorPoint = POINT_CENTER,
                                 .text = params.text,
                                 .style = {.font = ResDefine::MINI_CHUHEI_TTF,
                                           .size = 24,
                                           .color = htmlColor2Rgb(gain ? "#f7e59e" : "#cf1515"),
                                           .outline = gain ? 1.0 : 0.0}});
  ground->addChild(text);

  // The ground grows with the text up to the width of the screen; beyond that the text shrinks.
  constexpr double plainWidth = 200, margin = 30, iconSide = 38;
  const double width = text->getContentSize().width, screen = winSize().width;
  Size size = ground->getContentSize();
  if (width > plainWidth) {
    // A text of 300 on a ground of 400 widens it to 500. One of 1500 would need 1700 and stops at
    // the screen's width, say 1280.
    size.width = std::min(size.width + width - plainWidth, screen);
    ground->setContentSize(size);
    text->setPosition(size.width / 2, size.height / 2);
    // In the second case, with an icon, 1280 - 60 - 38 = 1182 remain, so the text is scaled to
    // about 0.79.
    const double room = size.width - 2 * margin - (params.icon.empty() ? 0 : iconSide);
    text->setScale(std::min(1.0, room / width));
  }
  // Comes after the scaling, because the icon's place depends on the scaled width of the text.
  showIcon(params, *text, LayoutUtil::getLayoutChildImage("get_icon", ground), size.width, iconSide);

  const Point start = params.pos.value_or(Point{screen / 2, winSize().height / 2});
  root->setPosition(start);
  root->setScale(0.8);
  // The tip lives for 1.3 seconds: 0.2 to rise, 0.8 at rest, 0.3 to fade. The targets are
  // absolute, so a lift by the next tip does not change where it ends.
  root->runAction(Act::sequence(
      {Act::spawn({Act::moveTo(0.2, start + Point{0, 100}), Act::scaleTo(0.2, 1)}), Act::delay(0.8),
       Act::spawn({Act::moveTo(0.3, start + Point{0, 300}), Act::scaleTo(0.3, 0.6), Act::fadeOut(0.3)}),
       Act::removeSelf()}));
  return root;
}

Node::Ptr secondTip(const TipParams& params) {
  const auto root = LayoutUtil::getLayoutNode(ResDefine::TIP_LAYOUT_PATH_GET2);
  const auto ground = LayoutUtil::getLayoutChildImage("layerBg", root);
  const auto text = LayoutUtil::getLayoutChildText("conentText", ground);
  text->setString(params.text.text());
  const auto icon = LayoutUtil::getLayoutChildImage("get_icon", ground);
  const Size size = ground->getContentSize();
  // Needs the text to be set already, as it measures it.
  showIcon(params, *text, icon, size.width, 55);
  icon->setPositionY(size.height / 2);

  const Point start = params.pos.value_or(Point{winSize().width / 2, winSize().height / 2 - 100});
  root->setPosition(start);
  root->setScale(0.8);
  // Lasts 1.6 seconds and shrinks at the end without fading.
  root->runAction(Act::sequence(
      {Act::spawn({Act::moveTo(0.3, start + Point{0, 80}), Act::scaleTo(0.3, 1)}), Act::delay(1),
       Act::spawn({Act::moveTo(0.3, start + Point{0, 150}), Act::scaleTo(0.3, 0.8)}), Act::removeSelf()}));
  return root;
}

void showNext(int index);

/// Ends a tip's turn and shows the next one. Both its timer and its clean-up call this, and only the first
/// call counts.
void handOver(int index, int turn) {
  Queue& own = queue(index);
  // A call with an old turn comes from a tip that has already made way or was dropped. Without
  // this check the clean-up of a tip would cut short the one after it.
  if (turn != own.turn || own.tips.empty()) return;
  // Must grow before `showNext`, which stores the number for the new tip.
  ++own.turn;
  own.tips.pop_front();
  if (!own.tips.empty()) showNext(index);
}

void showNext(int index) {
  Queue& own = queue(index);
  // A held tip remains first in its queue, so later requests line up behind it and do not start a
  // second display.
  own.isHeld = UIPublic::isSceneHidden();
  if (own.isHeld) return moduleState<State>().listen(EventType::LOAD_SCENE_COMPLETE, &State::goOn);
  const TipParams params = own.tips.front();
  // The one before makes way, unless it is fading already.
  if (const auto latest = own.latest.lock(); latest && latest->getOpacity() == 255)
    latest->runAction(Act::moveBy(0.2, {0, tipHeight}));
  const auto tip = index == 0 ? firstTip(params) : secondTip(params);
  // Weak, because the layer owns the node and may drop it at any time.
  own.latest = tip;
  tip->setAnchorPoint(POINT_CENTER);
  const auto next = [index, turn = own.turn] { handOver(index, turn); };
  // The next tip comes after 0.6 or 0.7 seconds, while this one is still at rest and can be
  // lifted.
  tip->runAction(Act::sequence({Act::delay(index == 0 ? 0.6 : 0.7), Act::call(next)}));
  // The layers may be cleared before the tip's turn is over. The next frame has a new message layer.
  tip->on(Node::Cleanup, [next] { moduleState<State>().onNextFrame(next); });
  LayerManager::add2MessageLayer(tip);
}

void State::goOn() {
  // Comes first, because `showNext` listens again if the scene is still hidden.
  unlistenAll();
  for (int index : {0, 1})
    if (queue(index).isHeld) showNext(index);
}

void ask(int index, const TipParams& params) {
  Queue& own = queue(index);
  // The first tip is spared, since it is the one whose turn is running. At 50 the second goes, and
  // the new one makes it 50 again.
  if (own.tips.size() >= maxQueued) own.tips.erase(own.tips.begin() + 1);
  own.tips.push_back(params);
  // With more than one, the running turn or the end of the hold leads to this tip.
  if (own.tips.size() == 1) showNext(index);
}

}  // namespace

void tipsFlutterFontShow(const TipParams& params) { ask(0, params); }
void tipsFlutterFontShow2(const TipParams& params) { ask(1, params); }

void dropQueuedTips() {
  for (Queue& own : moduleState<State>().queues) {
    own.tips.clear();
    // Otherwise the end of loading would show the first tip of an empty queue.
    own.isHeld = false;
    // Makes the pending calls of tips still on screen void, so that they cannot end the turn of a
    // tip that is added later.
    ++own.turn;
  }
}

void showFlutterItem(const std::string& path, double posx, double posy, const Node::Ptr& parent,
                     TextureType resType) {
  if (path.empty() || !parent) return;
  const auto item = newImage({.x = posx, .y = posy, .style = {.src = path, .resType = resType}});
  item->setOpacity(200);
  item->runAction(Act::sequence({Act::moveTo(0.5, {posx, posy + 100}), Act::removeSelf()}));
  parent->addChild(item, 99);
}

void showLeftItemTips(const std::string& itemName, const std::string& iconPath) {
  if (itemName.empty() || iconPath.empty()) return;
  const Size screen = winSize();
  const auto card = LayoutUtil::getLayoutNode(ResDefine::TIP_LAYOUT_PATH_LEFT_ITEM);
  LayoutUtil::getLayoutChildText("articTitleName", card)->setString(itemName);
  const auto icon = LayoutUtil::getLayoutChildImage("itemIcon", card);
  icon->setSource(iconPath);
  icon->setContentSize({96, 96});
  const double hidden = -202, y = screen.height * 0.3;
  card->setPosition(hidden, y);

  const auto layer = newTouchLayer({.width = screen.width, .height = screen.height});
  layer->addChild(card);
  // Shared by the closures below, which outlive this function.
  const auto shown = std::make_shared<bool>(false);  // neither coming nor going
  // The layer is captured as a plain pointer: the card's actions and the layer's touch function
  // hold this closure, and a shared one would make the layer keep itself alive.
  const auto leave = [shown, hidden, y, layer = layer.get()](Node& moved) {
    *shown = false;
    moved.runAction(
        Act::sequence({Act::moveTo(0.2, {hidden, y}), Act::call([layer] { layer->removeFromParent(); })}));
  };
  layer->setTouchFunc([card = card.get(), shown, leave](Point, LayerTouch) {
    if (!*shown) return;
    // Cancels the timed departure, so that the card does not leave twice.
    card->stopAllActions();
    leave(*card);
  });
  // Touches count only once the card has arrived. Untouched, it is gone after 0.2 + 1.5 + 0.2 =
  // 1.9 seconds, and its layer with it.
  card->runAction(Act::sequence({Act::moveTo(0.2, {0, y}), Act::call([shown] { *shown = true; }),
                                 Act::delay(1.5), Act::call([leave, card = card.get()] { leave(*card); })}));
  LayerManager::add2MessageLayer(layer);
}

}  // namespace PVUI
