/*
 * Keeps the activity icons in step with the events that add, remove and time them. `icons_` holds
 * them in display order and the panel node holds the same icons as children, so `add` and `remove`
 * change both and then call `arrange`, which recomputes the panel's size and each position. The
 * panel starts collapsed.
 */
#include "app/modules/MainUI/Components/ActivityIconBox.h"

#include "app/common/GlobalUtil.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/MainUI/Components/ActivityIcon.h"
#include "app/modules/Public/ViewEvents.h"
#include "engine/scene/Scene.h"

namespace {

constexpr int COLUMNS = 4;
constexpr double ROW = 102, MARGIN = 8;
// (456 - 16) / 4 = 110.
constexpr double COLUMN = (ActivityIconBox::WIDTH - 2 * MARGIN) / COLUMNS;

}  // namespace

ActivityIconBox::ActivityIconBox() : Component(ResDefine::ACTIVITYVIEW_LAYOUT_PATH_MAINVIEW) {}

void ActivityIconBox::setUp() {
  const pv::Size screen = pv::winSize();
  setPosition(screen.width - 3, screen.height - 268 - GlobalUtil::checkGameWinsize().extra / 2);
  setShowActiveImg(true);
  ui.onTap("btn_activity_5", [] { openDimmedView(UIMap::SHARE_OPENVIEW); });
  listen(EventType::ACTIVITY_ICON_ADD, &ActivityIconBox::add);
  listen(EventType::ACTIVITY_ICON_REMOVE, &ActivityIconBox::remove);
  listen(EventType::ACTIVITY_ICON_COUNT_DOWN, &ActivityIconBox::startClock);
  arrange();
}

void ActivityIconBox::add(const EventType::ActivityIconAdd& announced) {
  // A type has at most one icon, and one hidden by the player's level is dropped, not queued: it
  // needs a new announcement later.
  if (find(announced.iconType) || ActivityIcon::isLevelLimit(announced.iconType)) return;
  const auto icon = pv::make<ActivityIcon>(announced.iconType, announced.data);
  // Icons of equal priority keep their places when one of them is renewed.
  const auto order = [](const auto& each) {
    return std::pair(each->_getActivityPriority(), each->getIconType());
  };
  // The list must stay sorted by `order` for this search to work; the icon type breaks ties
  // between equal priorities.
  icons_.insert(std::ranges::upper_bound(icons_, order(icon), {}, order), icon);
  ui.get("main_activity_bg")->addChild(icon);
  arrange();
}

void ActivityIconBox::remove(const EventType::ActivityIconRemove& ended) {
  const auto icon = find(ended.iconType);
  if (!icon) return;
  std::erase(icons_, icon);
  icon->removeFromParent();
  arrange();
}

void ActivityIconBox::startClock(const EventType::ActivityIconCountDown& clock) {
  // The remaining time is ignored for the text, since `format` works it out itself. A count-down
  // for an absent icon is dropped.
  if (const auto icon = find(clock.iconType))
    icon->startClock(static_cast<std::int64_t>(clock.timeTotal),
                     [format = clock.format](std::int64_t) { return format(); });
}

std::shared_ptr<ActivityIcon> ActivityIconBox::find(const std::string& iconType) const {
  const auto found = std::ranges::find(icons_, iconType, &ActivityIcon::getIconType);
  return found == icons_.end() ? nullptr : *found;
}

/// Lines the icons up row by row from the top, after the button for sharing.
void ActivityIconBox::arrange() {
  const pv::Node::Ptr panel = ui.get("main_activity_bg");
  // The button for sharing takes a cell too, hence the + 1: 3 icons fill one row, 4 need two.
  const int rows = static_cast<int>(icons_.size()) / COLUMNS + 1;
  // The upper edge is taken before resizing and kept, so the panel grows downwards.
  const double top = panel->getPositionY() + panel->getContentSize().height;
  const double height = rows * ROW + 2 * MARGIN;
  panel->setContentSize({WIDTH, height});
  panel->setPosition(-WIDTH - 3, top - height);
  int cell = 0;
  const auto place = [&](pv::Node& node) {
    // Positions are cell centres. In two rows the height is 220, and cell 5 (column 1, row 1)
    // lands at x = 8 + 110 * 1.5 = 173, y = 220 - 8 - 153 = 59.
    node.setPosition(MARGIN + COLUMN * (cell % COLUMNS + 0.5),
                     height - MARGIN - ROW * (cell / COLUMNS + 0.5));
    ++cell;
  };
  place(*ui.get("btn_activity_5"));
  for (const auto& icon : icons_) {
    icon->setAnchorPoint({0.5, 0.5});
    place(*icon);
  }
}
