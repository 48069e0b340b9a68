/*
 * Keeps a bar of function icons that slides in and out with the mode of the main interface. The
 * order of entries_ is the order on the bar, and an entry without an icon has a null item.
 * showIconByLevel() lays out the whole bar by what the player has earned, while addHidden() makes
 * room for one icon and showUnVisibleIcon() then fades it in. After such changes sumUpPrompts()
 * reports whether a visible icon has a prompt.
 */
#include "app/modules/MainUI/Components/Navbar.h"

#include "app/common/GlobalUtil.h"
#include "app/gamebase/mvc/OnStage.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamebase/pvui/public/FunctionIcon.h"
#include "app/gamedefine/client/FunctionIconType.h"
#include "app/gamedefine/client/ResType.h"
#include "app/globalvar/Settings.h"
#include "app/managers/ResManager.h"
#include "app/modules/MainUI/Components/AvatarPlayer.h"
#include "app/modules/MainUI/MainUICache.h"
#include "app/modules/MainUI/Unlocks.h"
#include "app/modules/Public/Cache/PromptCache.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/Quest/QuestCache.h"
#include "engine/scene/Action.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Touch.h"

using namespace pv;
using namespace Unlocks;

namespace {

constexpr double ICON_W = 64, ICON_H = 70, PADDINGL = 120, PADDINGR = 20, MAX_WIDTH = 960;
constexpr double BAR_X = 124, SLIDE = 111, MENU_Y = 66;
constexpr double CAPTION_WIDTH = 74;
constexpr double PRESSED_OPACITY = 75;
constexpr int ABOVE_THE_BARS = 100;

// True if no guide stands between the player and the feature.
bool isGuideless(const GuideItem& feature) { return feature.guideId == 0 || feature.needGuide == 0; }

}  // namespace

void Navbar::setUp() {
  namespace Icon = FunctionIconType;
  entries_ = {{ModuleType::PLAYER, Icon::ROLE, "infoRole"},
              {ModuleType::FASHION, Icon::FASHION, "fashionIcon"},
              {ModuleType::EQUIPMENT, Icon::FORGE, "strengthEqp"},
              {ModuleType::GUILD, Icon::GUILD, "guild"},
              {ModuleType::FRIEND, Icon::FRIEND, "friend"},
              {ModuleType::RANK, Icon::RANK, "rank"},
              {ModuleType::MANOR, Icon::MANOR, "home"},
              {ModuleType::MYSTERY_SHOP, Icon::MYSTERY_SHOP, "secretshop"}};
  if (!settings().IN_AUDITING) entries_.push_back({ModuleType::MARKET, Icon::MARKET, "market"});
  entries_.push_back({ModuleType::ASSIST, Icon::ASSIST, "assistant"});
  // Runs after the last push_back, so that no entry misses its unlock rule.
  for (Entry& entry : entries_) entry.guideItem = find(entry.guideName);
  const auto count = static_cast<double>(entries_.size());
  // Spreads the icons between the paddings. Ten icons on a width of 960 leave (960 - 120 - 20 -
  // 640) / 9 = 20. On a width of 750 the gap is about -3.3, and createMenuItem() shrinks the icons
  // to suit.
  gap_ = (std::min(winSize().width, MAX_WIDTH) - PADDINGL - PADDINGR - ICON_W * count) / (count - 1);

  setName("navbar");
  setLocalZOrder(ABOVE_THE_BARS);
  setPosition(BAR_X, winSize().height);
  addBackground();
  addChild(menu_ = PVUI::newNode({.y = MENU_Y}));
  OnStage::listen(*this, EventType::PUBLIC_RED_DOT,
                  [this](const EventType::PublicRedDot& dot) { onPrompt(dot.key); });
  OnStage::listen(*this, EventType::PUBLIC_CIRCLE_EFFECT,
                  [this](const EventType::PublicCircleEffect& circle) { onPrompt(circle.key); });
}

void Navbar::addBackground() {
  // Sized for the full table, not for the icons shown, so it stays the same as icons appear. With
  // ten entries and a gap of 20 the last centre is at 788, and the width is 788 + 32 + 24 = 844.
  const auto back =
      PVUI::newScale9Sprite({.x = -12,
                             .y = MENU_Y - 45,
                             .width = slotX(static_cast<int>(entries_.size()) - 1) + ICON_W / 2 + 24,
                             .height = 90,
                             .anchorPoint = PVUI::POINT_LEFT_BOTTOM,
                             .style = {.src = ResManager::getRes(ResType::MAIN_UI, "navbar_back"),
                                       .scale9Rect = {15, 15, 15, 15}}});
  addChild(back);
  const auto swallower = std::make_shared<TouchListener>();
  // Claims touches on the bar or on its background, which also covers the spaces between the
  // icons. The first test depends on the size that fitSize() sets.
  swallower->began = [this, ground = back.get()](Touch& touch) {
    return hitTest(touch.point) || ground->hitTest(touch.point);
  };
  setTouchListener(swallower);
}

void Navbar::onEnterMode(MainUIModes mode) {
  const auto screen = GlobalUtil::checkGameWinsize();
  // The background reaches from 21 to 111 above the bar's origin. Lowering the origin by SLIDE,
  // which is 111, therefore brings the upper edge of the background level with the line it is
  // measured from.
  if (mode == MainUIModes::FUNCTION)
    moveTo({BAR_X, screen.height - screen.extra / 2 - SLIDE});
  else
    moveTo({BAR_X, screen.height}, {.hideOnFinish = true});
}

// Gives the centre of a slot: with a gap of 20, slot 0 is at 32 and slot 1 at 116.
double Navbar::slotX(int slot) const { return ICON_W / 2 + (gap_ + ICON_W) * slot; }

void Navbar::createMenuItem(Entry& entry) {
  const auto face =
      UIPublic::newFunctionIcon({.icon = entry.icon, .tipKey = std::string(moduleName(entry.moduleType))});
  const auto dim = [&icon = *face](PVUI::ControlButton&, TouchPhase phase) {
    // Each phase but Began and Moved restores the full opacity, so a cancelled touch does not
    // leave the icon dim.
    if (phase != TouchPhase::Moved) icon.setOpacity(phase == TouchPhase::Began ? PRESSED_OPACITY : 255);
  };
  const auto open = [this, moduleType = entry.moduleType](Node& item) {
    // The assistant does not go through openModule(); it is toggled with the tapped icon as its
    // argument.
    if (moduleType == ModuleType::ASSIST) return assistant_.toggle(item);
    openModule(moduleType);
  };
  entry.item = PVUI::newControlButton({.anchorPoint = PVUI::POINT_CENTER,
                                       .isTouchAction = false,
                                       .curFaceNode = face,
                                       .onTouch = dim,
                                       .onClick = open});
  entry.item->setName(entry.icon);
  // A gap of 20 would allow 84 / 74, which is capped at 1; a gap of -3.3 gives about 0.82.
  entry.item->setScale(std::min(1.0, (ICON_W + gap_) / CAPTION_WIDTH));  // a phone is too narrow for ten
  menu_->addChild(entry.item);
}

bool Navbar::isEarned(Entry& entry) {
  const GuideItem& feature = entry.guideItem;
  // This check also changes state. The first call for a feature without a guide sets
  // isUnannounced, which updateIcons() reads later, and goes on to the level; a finished quest is
  // tested when the flag is already set or the feature has a guide.
  if (isGuideless(feature) && !entry.isUnannounced)
    entry.isUnannounced = true;
  else if (hasFinishedQuest(feature))
    return true;
  // Having the level is not enough for a feature with a guide: the guide must be completed too,
  // unless the player is past the level.
  return isPastLevel(feature) || (hasLevel(feature) && (isGuideless(feature) || hasCompletedGuide(feature)));
}

void Navbar::showIconByLevel() {
  // The slot advances just for earned entries, so the bar closes up over the others.
  for (int slot = 0; Entry & entry : entries_) {
    if (!isEarned(entry)) {
      removeNode(entry.item);
      continue;
    }
    if (!entry.item) createMenuItem(entry);
    // A slide begun by addHidden() would otherwise carry the icon away from the place set next.
    entry.item->stopActionByTag(MOVE_ACTION_TAG);
    entry.item->setPositionX(slotX(slot++));
  }
  // Comes after the loop, because it counts the icons in the menu.
  fitSize();
  sumUpPrompts();
}

void Navbar::addHidden(Entry& added) {
  if (!added.item) {
    createMenuItem(added);
    // Finds the new icon's slot by walking the table. With icons for entries 0, 1 and 3, adding
    // entry 2 puts it in slot 2 at once.
    for (int slot = 0; const Entry& entry : entries_) {
      if (!entry.item) continue;
      const Point place{slotX(slot++), 0};
      if (&entry == &added) entry.item->setPosition(place);
      // Within entries_ a higher address means a later entry. In the same example entry 3 slides
      // to slot 3, and the earlier icons stay put.
      if (&entry > &added)
        entry.item->runAction(Act::ease(Act::moveTo(1, place), Ease::expoOut), MOVE_ACTION_TAG);
    }
    fitSize();
  }
  added.item->setVisible(false);
  // There is room for one icon, so showUnVisibleIcon() has to follow before the next addHidden(),
  // as it does in updateIcons().
  hiddenItem_ = added.item;
}

void Navbar::showIconByModuleName(const std::string& name) {
  const auto entry = std::ranges::find(entries_, name, &Entry::guideName);
  if (entry != entries_.end()) addHidden(*entry);
  sumUpPrompts();
}

void Navbar::showUnVisibleIcon() {
  // Empties the reference while reading it, so a second call does nothing. The lock gives null if
  // the icon has been destroyed in the meantime.
  const auto item = std::exchange(hiddenItem_, {}).lock();
  if (!item) return;
  item->setVisible(true);
  const Ptr face = item->getCurFaceNode();
  face->setOpacity(0);
  face->runAction(Act::fadeIn(1), FADE_ACTION_TAG);
}

void Navbar::updateIcons() {
  if (!Cache::questCache().getLastMainTask()) return;
  for (Entry& entry : entries_) {
    // Two ways lead to an announcement: the flag from isEarned() together with the level, or a
    // finished quest.
    if (!(entry.isUnannounced && hasLevel(entry.guideItem)) && !hasFinishedQuest(entry.guideItem)) continue;
    // Keeps the next call from announcing the icon by its level again, unless isEarned() sets the
    // flag anew.
    entry.isUnannounced = false;
    addHidden(entry);
    showUnVisibleIcon();
  }
  sumUpPrompts();
}

void Navbar::fitSize() {
  const auto count = static_cast<double>(menu_->getChildrenCount());
  // Three icons with a gap of 20 take 232. An empty bar needs its own case, since the formula
  // would give it a width of minus one gap.
  setContentSize({count > 0 ? ICON_W * count + gap_ * (count - 1) : 0, ICON_H});
}

// An unknown name falls back to the first entry. The result is null while the entry has no icon,
// so callers must check it.
Node::Ptr Navbar::getNodeByModuleName(const std::string& name) const {
  const auto entry = std::ranges::find(entries_, name, &Entry::guideName);
  return (entry != entries_.end() ? *entry : entries_.front()).item;
}

Node::Ptr Navbar::getNodeByModuleType(ModuleType moduleType) const {
  const auto entry = std::ranges::find(entries_, moduleType, &Entry::moduleType);
  return (entry != entries_.end() ? *entry : entries_.front()).item;
}

std::optional<Point> Navbar::getPosByModuleType(ModuleType moduleType) const {
  const Ptr item = getNodeByModuleType(moduleType);
  if (!item) return {};
  // The icon's position is relative to menu_, so menu_ has to do the conversion.
  return menu_->convertToWorldSpace(item->getPosition());
}

void Navbar::onPrompt(const std::string& key) {
  // The filter also prevents a loop: sumUpPrompts() dispatches the red dot event that leads here,
  // so no entry's module name may equal the avatar's key.
  if (std::ranges::any_of(entries_, [&](const Entry& entry) { return moduleName(entry.moduleType) == key; }))
    sumUpPrompts();
}

void Navbar::sumUpPrompts() {
  const bool isWarning = std::ranges::any_of(entries_, [](const Entry& entry) {
    // An icon that addHidden() has hidden does not count until it is shown.
    return entry.item && entry.item->isVisible() &&
           Cache::promptCache().isPromptByPromptType(moduleName(entry.moduleType));
  });
  Cache::mainUICache().setNavbarWarning(isWarning);
  EventDispatcher::dispatchEvent(EventType::PUBLIC_RED_DOT, {AvatarPlayer::redDotKey(), isWarning});
}
