/*
 * Draws one step of a guide and turns touches into progress. `GuideController` calls `showGuide`
 * for each step, `moveHole` while the step follows an item, and `endGuide` at the close.
 * `showGuide` keeps a shifted copy of the step in `guideData_`; `showHole` derives `rect_` from
 * it, by which touches are judged. The nodes of the hole have their own list, as they are redrawn
 * alone when it moves. A touch or the step's timer leads back to `GuideController::nextStep`,
 * which shows the next step or ends the guide.
 */
#include "app/modules/GameGuide/GuideLayer.h"

#include <cmath>

#include "app/common/GlobalUtil.h"
#include "app/common/LayoutUtil.h"
#include "app/gamebase/pvui/basic/richText/RichText.h"
#include "app/gamebase/pvui/public/ShowEntity.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/managers/ModuleManager.h"
#include "app/managers/SoundManager.h"
#include "app/modules/GameGuide/GuideController.h"
#include "app/modules/MainUI/MainUI.h"
#include "engine/layout/LayoutFile.h"
#include "engine/layout/Timeline.h"
#include "engine/nodes/ClippingNode.h"
#include "engine/nodes/ColorLayer.h"
#include "engine/nodes/DrawNode.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Sprite.h"
#include "engine/scene/Scene.h"
#include "engine/widgets/Button.h"

using namespace pv;

namespace {

enum ZOrder { MASK_Z = 1, FIGURE_Z = 2, SKIP_Z = 5, BUBBLE_Z = 6, TEXT_Z = 7, HAND_Z = 8 };

constexpr Color SHADE{0, 0, 0, 120};
constexpr double HASTE_SECONDS = 0.6;
// A hole of 100 by 60 gets a cut-out of 108 by 68 and a frame of 106 by 66, and its control is
// taken to be 76 by 36.
constexpr double HOLE_MARGIN = 4, FRAME_MARGIN = 3, CONTROL_INSET = 12;
constexpr double HAND_REACH_RIGHT = 48, HAND_REACH_DOWN = 70;  // from the origin of its layout
constexpr double BUBBLE_WIDTH = 345, MIN_BUBBLE_HEIGHT = 118, TEXT_INSET = 15, TAIL_WIDTH = 20;
constexpr double FIGURE_SIDE = 200, FIGURE_DISTANCE = 210, FIGURE_SCALE = 0.4;
constexpr double FIGURE_ZOOM = 4.2;  // our figures are drawn at their size on the map

Rect grown(const Rect& rect, double margin) {
  return {rect.x - margin, rect.y - margin, rect.width + 2 * margin, rect.height + 2 * margin};
}

// Only the part within `inner` stretches in both directions, so the corners keep their shape at
// any size.
Node::Ptr newNineSlice(const char* path, const Rect& inner, Size size, Point centre) {
  const auto sprite = make<Sprite>(path);
  sprite->setCapInsets(inner);
  sprite->setContentSize(size);
  sprite->setAnchorPoint(PVUI::POINT_CENTER);
  sprite->setPosition(centre);
  return sprite;
}

}  // namespace

void GuideLayer::build() {
  setName("guide");
  setContentSize(winSize());
}

void GuideLayer::closeAllWindows() {
  ModuleManager::closeAllRunningLayer();
  ModuleManager::closeAll(ModuleManager::Kind::Ordinary);
  if (auto* mainUI = MainUI::shown()) mainUI->foldPanels();
}

void GuideLayer::showGuide(const GuideStep& step) {
  // Comes first, since it also stops the last step's timer, which would otherwise skip the new
  // step.
  clearStep();
  guideData_ = step;
  // On a higher screen the main interface and the windows keep to its middle, and so does the step.
  const double shift = GlobalUtil::checkGameWinsize().extra / 2;
  // With 100 units of extra height, both places move up by 50. Only the copy is changed, so the
  // shift doesn't add up when the step is shown again. From here on, places must be read from
  // `guideData_`, not from `step`.
  guideData_.posY += shift;
  guideData_.wordY += shift;

  // Set with the first step and kept until `endGuide`. The callbacks read the members, so a new
  // step needs no new listener.
  if (!touchListener())
    setTouchListener(std::make_shared<TouchListener>(
        TouchListener{.began = [this](Touch& touch) { return onTouchBegan(touch); },
                      .moved = [this](Touch& touch) { leadToControl(touch); },
                      .ended = [this](Touch&) { onTouchEnded(); },
                      .swallow = false}));
  showHole();
  showSkipButton(step.skip == 1);
  if (step.isPop == 1 && btnSkip_) ignoreHastySkip();
  // Rounded up to whole seconds: 2.3 becomes 3. With 0 the step waits for a touch.
  if (step.lastTime > 0)
    stepTimer_ = scheduleOnce(std::ceil(step.lastTime), [] { GuideController::get().nextStep(); });
  showBubble();
  showFigure();
  // A step without a sound lets the one before play on.
  if (step.sound.empty()) return;
  SoundManager::stopSounds();
  SoundManager::playSound(step.sound);
}

void GuideLayer::moveHole(Point centre) {
  // `followItem` calls this again and again. Without the threshold the hole would be rebuilt each
  // time, and the hand's animation would never get past its start.
  if (Point::distance(centre, {guideData_.posX, guideData_.posY}) < 0.5) return;
  guideData_.posX = centre.x;
  guideData_.posY = centre.y;
  showHole();
}

void GuideLayer::endGuide() {
  clearStep();
  showSkipButton(false);
  setTouchListener(nullptr);
  setVisible(false);
}

void GuideLayer::clearStep() {
  stepTimer_.stop();
  // The timer may change the step while a finger is down; that touch must not end the new step as
  // well.
  nextGuideFlag_ = false;
  clearHole();
  for (const Ptr& node : std::exchange(stepNodes_, {})) node->removeFromParent();
}

// Drawing

void GuideLayer::addToStep(const Ptr& node, int z) { addChild(stepNodes_.emplace_back(node), z); }

void GuideLayer::clearHole() {
  for (const Ptr& node : std::exchange(holeNodes_, {})) node->removeFromParent();
}

void GuideLayer::showHole() {
  clearHole();
  // The configured place is the centre: 200 with a width of 100 gives a hole from 150 to 250.
  rect_ = {guideData_.posX - guideData_.width / 2, guideData_.posY - guideData_.height / 2, guideData_.width,
           guideData_.height};
  const auto hole = make<DrawNode>();
  hole->drawSolidRect(grown(rect_, HOLE_MARGIN), PVUI::COLOR_WHITE);
  // Inverted, so the shade is drawn everywhere but in the hole.
  const auto mask = make<ClippingNode>(hole, /*inverted=*/true);
  mask->addChild(make<ColorLayer>(SHADE));
  addChild(holeNodes_.emplace_back(mask), MASK_Z);

  const Rect border = grown(rect_, FRAME_MARGIN);
  const auto frame = newNineSlice(ResDefine::COMMON_IMG_CLICK, {45, 45, 12, 12},
                                  {border.width, border.height}, {guideData_.posX, guideData_.posY});
  frame->setName("selectBg");
  addChild(holeNodes_.emplace_back(frame), MASK_Z);

  const auto hand = LayoutUtil::getLayoutNode(ResDefine::GUILD_HAND_CLICK_ANIMATION);
  // At the lower edge of the screen there is no room for the hand, and it points down from above.
  const bool isFromAbove = rect_.y - 10 < HAND_REACH_DOWN;
  // With the hole's lower edge at 60, only 50 units are left for the 70 that the hand needs, so it
  // is flipped and placed above. From 80 on it fits below.
  if (isFromAbove) hand->setScaleY(-1);
  // Kept off the right edge: on a screen 640 wide, a hole that ends at 600 gets its hand at 592
  // instead of 630.
  hand->setPosition(std::min(rect_.right() + 30, winSize().width - HAND_REACH_RIGHT),
                    isFromAbove ? rect_.top() + 10 : rect_.y - 10);
  if (const auto timeline = LayoutFile::timeline(ResDefine::GUILD_HAND_CLICK_ANIMATION)) {
    timeline->play(0, /*loop=*/true);
    hand->runAction(timeline);
  }
  addChild(holeNodes_.emplace_back(hand), HAND_Z);
}

void GuideLayer::showSkipButton(bool visible) {
  // Made when a step first allows skipping, then only shown and hidden.
  if (visible && !btnSkip_) {
    const auto button = make<Button>(Skin{"common/common_btn_red.png"});
    button->setAnchorPoint(PVUI::POINT_RIGHT_TOP);
    button->setPosition(winSize().width - 20, winSize().height - 20);
    button->setTitleText("跳过");
    button->getTitleRenderer()->updateStyle(
        {.font = ResDefine::MINI_CHUHEI_TTF, .size = 22, .color = PVUI::COLOR_WHITE});
    button->onClick([](Widget&) { GuideController::get().endGuide(); });
    addChild(btnSkip_ = button, SKIP_Z);
  }
  if (btnSkip_) btnSkip_->setVisible(visible);
}

/// The step has closed a window, and the finger may be on its way to that window's close button.
void GuideLayer::ignoreHastySkip() {
  btnSkip_->setTouchEnabled(false);
  // `clearStep` leaves this timer alone. The button is shared by later steps and would stay dead
  // if the step ended within this time.
  skipTimer_ = scheduleOnce(HASTE_SECONDS, [this] { btnSkip_->setTouchEnabled(true); });
}

void GuideLayer::showBubble() {
  const Point centre{guideData_.wordX, guideData_.wordY};
  const bool isTailRight = guideData_.direction == 1;
  const auto text = PVUI::newRichText(
      {.text = guideData_.word,
       .style = {.font = ResDefine::MINI_CHUHEI_TTF, .size = 23, .color = {121, 79, 38}, .outline = 0}});
  // A text 150 high gets a bubble of 170, one of 80 the minimum of 118.
  const double height = std::max(MIN_BUBBLE_HEIGHT, text->getSize().height + 20);
  text->setName("wordTxt");
  // The tail takes its width from the left unless it is mirrored. Around 300 the text starts at
  // 162.5, or at 142.5 with the tail on the right.
  text->setPosition(centre.x - BUBBLE_WIDTH / 2 + TEXT_INSET + (isTailRight ? 0 : TAIL_WIDTH),
                    centre.y + height / 2 - TEXT_INSET);
  addToStep(text, TEXT_Z);

  const auto bubble =
      newNineSlice(ResDefine::GUIDE_IMG_WORD_BG, {46, 68, 20, 20}, {BUBBLE_WIDTH, height}, centre);
  bubble->setName("wordBg");
  // Only the background is mirrored; the text is a node of its own and stays readable.
  bubble->setScaleX(isTailRight ? -1 : 1);
  addToStep(bubble, BUBBLE_Z);
}

void GuideLayer::showFigure() {
  const auto figure = UIPublic::newShowEntity({.x = FIGURE_SIDE / 2,
                                               .y = -40,
                                               .modelId = guideData_.model,
                                               .face = ModelSkeleton::SKL_FACE_TO_SIDE_WALK,
                                               .scale = FIGURE_SCALE,
                                               .isNotTouch = true});
  // Without a skeleton the step goes on with the bubble alone.
  if (figure->skeletonNode.empty()) return;
  figure->setScaleY(FIGURE_ZOOM);
  figure->setScaleX(-FIGURE_ZOOM);  // to face the bubble

  // The figure stands on the side of the tail: with the bubble at 300 it is at 510 for direction
  // 1, otherwise at 90. Scaling the panel by the same sign turns it towards the bubble on either
  // side.
  const double side = guideData_.direction == 1 ? 1 : -1;
  const auto panel = make<ClippingRectangleNode>();
  panel->setName("clipBgLayer");
  panel->setContentSize({FIGURE_SIDE, FIGURE_SIDE});
  panel->setAnchorPoint(PVUI::POINT_CENTER_BOTTOM);
  panel->setPosition(guideData_.wordX + side * FIGURE_DISTANCE, guideData_.wordY - 40);
  panel->setScaleX(side);
  panel->addChild(figure);
  addToStep(panel, FIGURE_Z);
}

// Touches

bool GuideLayer::onTouchBegan(Touch& touch) {
  // A hole that no finger can reach would hold the player for good, so such a step counts as weak.
  const Rect reachable = rect_.intersection({0, 0, winSize().width, winSize().height});
  const bool isStrong = guideData_.guideType == static_cast<int>(Define::GAME_GUIDE_TYPE::STRONG) &&
                        reachable.width > 0 && reachable.height > 0;
  const bool isInHole = rect_.contains(touch.point);
  // A weak step ends by a touch anywhere and swallows it. A strong one ends only by a touch in the
  // hole, which is let through to the control; elsewhere the touch is swallowed without effect.
  nextGuideFlag_ = !isStrong || isInHole;
  pressesControl_ = isStrong && isInHole;
  touch.swallow = !pressesControl_;
  leadToControl(touch);
  return true;
}

void GuideLayer::leadToControl(Touch& touch) const {
  // A finger that has left the hole keeps its true place, so the control can notice that it was
  // dragged away.
  if (!pressesControl_ || !rect_.contains(touch.point)) return;
  // A hole from 100 to 200 leads a touch at 103 to 112. The inset is at most half the hole, since
  // `std::clamp` needs a lower bound that isn't above the upper one: a hole 20 wide shrinks to its
  // middle line.
  const Rect control = grown(rect_, -std::min({CONTROL_INSET, rect_.width / 2, rect_.height / 2}));
  touch.point = {std::clamp(touch.point.x, control.x, control.right()),
                 std::clamp(touch.point.y, control.y, control.top())};
}

void GuideLayer::onTouchEnded() {
  if (!std::exchange(nextGuideFlag_, false)) return;
  // Before the next step is shown, so that its hole lies over what remains open.
  if (guideData_.endClose == 1) closeAllWindows();
  GuideController::get().nextStep();
}
