/*
 * Builds a strip or grid of tabs and keeps one of them current. Taps, indices and keys all lead to
 * `select`, which switches the two tabs, scrolls the new one into view and calls back. Callers
 * count tabs from 1 or use keys, while the code inside counts places from 0. `current_` refers to
 * the tab itself and not to its place, so it stays right when other tabs are removed.
 */
#include "app/gamebase/pvui/basic/TabBar.h"

#include "app/gamedefine/client/UIType.h"
#include "app/managers/SoundManager.h"

using namespace pv;

namespace PVUI {
namespace {

SkinStyle topSkin(const char* name) { return uiSkin(UIType::TAB_BAR, name, {8, 8, 2, 5}); }
SkinStyle bottomSkin(const char* name) { return uiSkin(UIType::TAB_BAR, name, {7, 7, 5, 5}); }
SkinStyle sideSkin(const char* name) { return uiSkin(UIType::TAB_BAR, name, {10, 10, 10, 10}); }

bool isVertical(TabBarDirection direction) {
  return direction == TABBAR_DIRECTION_VL || direction == TABBAR_DIRECTION_VR;
}

BaseButtonStyle completed(const TabBarStyle& given, TabBarDirection direction) {
  const TextStyle plain{.size = FONT_SIZE_NORMAL, .color = COLOR_WHITE_F3};
  FaceStyle normal{.label = plain}, selected{.label = plain}, disabled{.label = {.color = COLOR_GRAY_C}};
  // Both vertical directions share the VL skins. Any direction not named here gets the skins for
  // the top.
  if (isVertical(direction)) {
    normal.skin = TABBAR_DEFAULT_VL_NORMAL_SKIN();
    selected.skin = TABBAR_DEFAULT_VL_SELECTED_SKIN();
    disabled.skin = TABBAR_DEFAULT_VL_DISABLED_SKIN();
  } else if (direction == TABBAR_DIRECTION_HB) {
    normal.skin = TABBAR_DEFAULT_HB_NORMAL_SKIN();
    selected.skin = TABBAR_DEFAULT_HB_SELECTED_SKIN();
    disabled.skin = TABBAR_DEFAULT_HB_DISABLED_SKIN();
  } else {
    normal.skin = TABBAR_DEFAULT_HT_NORMAL_SKIN();
    selected.skin = TABBAR_DEFAULT_HT_SELECTED_SKIN();
    disabled.skin = TABBAR_DEFAULT_HT_DISABLED_SKIN();
  }
  const auto finish = [&](const FaceStyle& own, const FaceStyle& defaults) {
    FaceStyle style = own.over(defaults);
    // If the caller gives a caption style, it replaces the defaults in all states.
    if (!given.normal.hasCaption()) return style;
    // A state without a caption style of its own takes the one for normal, so a disabled tab then
    // loses its default grey.
    const FaceStyle& caption = own.hasCaption() ? own : given.normal;
    // Assigning the caption style overwrites the whole face, so the skin already chosen is saved
    // and put back.
    const SkinStyle skin = style.skin;
    style = caption;
    style.skin = skin;
    return style;
  };
  return {.normal = given.normal.over(normal),
          .disabled = finish(given.disabled, disabled),
          .selected = finish(given.pressed, selected),
          .x = given.x,
          .y = given.y};
}

}  // namespace

SkinStyle TABBAR_DEFAULT_HT_NORMAL_SKIN() { return topSkin("tab_sp_normal1"); }
SkinStyle TABBAR_DEFAULT_HT_SELECTED_SKIN() { return topSkin("tab_sp_sel1"); }
SkinStyle TABBAR_DEFAULT_HT_DISABLED_SKIN() { return topSkin("tab_sp_normal1"); }
SkinStyle TABBAR_DEFAULT_HB_NORMAL_SKIN() { return bottomSkin("tab_sp_normal1"); }
SkinStyle TABBAR_DEFAULT_HB_SELECTED_SKIN() { return bottomSkin("tab_sp_sel1"); }
SkinStyle TABBAR_DEFAULT_HB_DISABLED_SKIN() { return bottomSkin("tab_sp_normal1"); }
SkinStyle TABBAR_DEFAULT_VL_NORMAL_SKIN() { return sideSkin("default_vl_normal"); }
SkinStyle TABBAR_DEFAULT_VL_SELECTED_SKIN() { return sideSkin("default_vl_selected"); }
SkinStyle TABBAR_DEFAULT_VL_DISABLED_SKIN() { return sideSkin("default_vl_normal"); }

void TabBar::build() {
  const bool vertical = isVertical(params_.direction);
  setDirection(vertical ? Vertical : Horizontal);
  double length = 0, thickness = 0;
  for (std::size_t place = 0; place < params_.dataProvider.size(); ++place) {
    const auto tab = newTab(place);
    const Size size = tab->getContentSize();
    // Counts a gap after each tab: three tabs of 100 with a gap of 5 give 315.
    length += (vertical ? size.height : size.width) + params_.itemGap;
    thickness = std::max(thickness, vertical ? size.width : size.height);
    pushBackCustomItem(tab);
  }
  setItemsMargin(params_.itemGap);
  if (params_.perRow > 0 && !getItems().empty()) {
    const Size tab = getItems().front()->getContentSize();
    // Rounds up: 7 tabs with 3 per row need 3 rows.
    const std::size_t rows = (getItems().size() + params_.perRow - 1) / params_.perRow;
    const auto lengthOf = [&](std::size_t count, double size) {
      // Leaves out the last gap: 4 tabs of 100 with a gap of 5 take 415. The first tab stands for
      // all, since they share one item size.
      return static_cast<double>(count) * (size + params_.itemGap) - params_.itemGap;
    };
    return setContentSize({lengthOf(params_.perRow, tab.width), lengthOf(rows, tab.height)});
  }
  const double seen = (vertical ? params_.height : params_.width).value_or(length);
  setContentSize(vertical ? Size{thickness, seen} : Size{seen, thickness});
  // If the strip is longer than its visible part, touches on tabs must also reach the list, or it
  // couldn't be dragged by them.
  for (const auto& tab : getItems()) static_cast<Tab&>(*tab).setPropagateTouchEvents(length > seen);
}

void TabBar::layOut() {
  if (params_.perRow == 0) return ListView::layOut();
  const Size size = getContentSize();
  // The grid is as large as the view, so it has nothing to scroll.
  setInnerContainerSize(size);
  std::size_t place = 0;
  for (const auto& tab : getItems()) {
    const double width = tab->getContentSize().width + params_.itemGap;
    const double height = tab->getContentSize().height + params_.itemGap;
    const auto column = static_cast<double>(place % params_.perRow);
    const auto row = static_cast<double>(place / params_.perRow);
    // Rows are filled from the top, though y grows upwards and tabs are anchored at the bottom
    // left. With two rows of 50 and a gap of 5 the height is 105; the first row lies at 55, the
    // second at 0.
    tab->setPosition(column * width, size.height + params_.itemGap - (row + 1) * height);
    ++place;
  }
}

std::shared_ptr<TabBar::Tab> TabBar::newTab(std::size_t place) {
  const auto nodes = place < params_.barNode.size() ? params_.barNode[place] : TabBarParams::Nodes{};
  // `self` guards the raw `this` in case a tab outlives the bar. The bar must already be owned by
  // a `shared_ptr` here, or `self` stays empty and every tap is ignored.
  const auto tapped = [this, self = weak_from_this()](const SelectedChange& change) {
    // Being deselected also reports a change; only the tab that is switched on may select.
    if (!change.value || self.expired()) return;
    if (change.isClick && params_.isPlaySound) SoundManager::playSound("button");
    // The place is looked up at each tap, because removing a tab shifts those behind it.
    select(static_cast<std::size_t>(getIndex(change.target.shared_from_this())), false);
  };
  auto tab = make<Tab>(SelectedButtonParams{.width = params_.itemWidth,
                                            .height = params_.itemHeight,
                                            .text = params_.dataProvider[place],
                                            .style = completed(params_.style, params_.direction),
                                            .normalNode = nodes.normalNode,
                                            .selectedNode = nodes.selectedNode,
                                            .disabledNode = nodes.disabledNode,
                                            .sharedNode = nodes.sharedNode,
                                            .onChange = tapped});
  tab->setAnchorPoint(POINT_LEFT_BOTTOM);
  tab->tabBarItemKey =
      place < params_.tabBarKey.size() ? params_.tabBarKey[place] : Key(static_cast<std::int64_t>(place + 1));
  return tab;
}

void TabBar::setSelectedIndex(const Key& value, bool force) {
  // An integer is taken as the current position, even if a tab has that number as its key. To find
  // such a key, call `setSelectedIndexByKey`.
  if (const auto* place = std::get_if<std::int64_t>(&value))
    select(static_cast<std::size_t>(*place - 1), force);
  else
    setSelectedIndexByKey(value, force);
}

void TabBar::setSelectedIndexByKey(const Key& key, bool force) {
  const auto& tabs = getItems();
  const auto found = std::find_if(tabs.begin(), tabs.end(), [&](const Ptr& tab) {
    return static_cast<const Tab&>(*tab).tabBarItemKey == key;
  });
  if (found != tabs.end()) select(static_cast<std::size_t>(found - tabs.begin()), force);
}

std::optional<int> TabBar::getSelectedIndex() const {
  // Not from `getIndex`: clang 19 optimises "-1 is none, else place + 1" into tab 0.
  const auto& tabs = getItems();
  const auto found = std::ranges::find(tabs, Ptr(current_.lock()));
  if (found == tabs.end()) return std::nullopt;
  return static_cast<int>(found - tabs.begin()) + 1;
}

void TabBar::select(std::size_t place, bool force) {
  const auto tab = std::static_pointer_cast<Tab>(getItem(place));
  const auto last = current_.lock();
  // With `force`, the current tab only calls back again, without a last index. A place without a
  // tab is ignored even then.
  if (!tab || (tab == last && !force)) return;
  std::optional<int> lastIndex;
  if (tab != last) {
    // Has to be read before `current_` changes. It is empty if there was no selection or that tab
    // has been removed.
    lastIndex = getSelectedIndex();
    // Set before the tab is switched on: if `setSelected` reports the change, `select` is entered
    // again, finds the tab already current and returns, so the caller hears of it once.
    current_ = tab;
    if (last) last->setSelected(false);
    tab->setSelected(true);
    showTab(place);
  }
  const Key key = tab->tabBarItemKey;
  params_.onChange(*this, static_cast<int>(place + 1), lastIndex, key);
}

/// Sideways the strip stays where the player left it.
void TabBar::showTab(std::size_t place) {
  const double height = getInnerContainerSize().height, seen = getContentSize().height,
               hidden = height - seen;
  if (!isVertical(params_.direction) || hidden <= 0) return;
  // Takes all tabs as equally high. Ten tabs in 500 with 200 visible give a step of 50 and 300
  // hidden.
  const double step = height / static_cast<double>(getItems().size());
  const double top = static_cast<double>(place) * step, bottom = top + step - seen;
  // The distance scrolled from the top: the container's y runs from -`hidden` at the top to 0 at
  // the bottom.
  const double now = hidden + getInnerContainerPosition().y;
  if (top < now)
    jumpToPercentVertical(top / hidden * 100);
  else if (bottom > now)
    jumpToPercentVertical(bottom / hidden * 100);
}

void TabBar::removeItemByIndex(const Text& index, const Key& defaultIndex) {
  const auto place = StringUtil::toNumber(index.text());
  // Text that isn't a number, or a position without a tab, leaves the selection alone too.
  if (!place || !getItem(static_cast<std::size_t>(*place - 1))) return;
  removeItem(static_cast<std::size_t>(*place - 1));
  // `defaultIndex` is applied to the shortened strip: removing 1 from A, B, C with a default of 1
  // selects B. It is forced, so `onChange` runs even if that tab was already current.
  setSelectedIndex(defaultIndex, true);
}

void TabBar::removeSelectedIndex(const Key& defaultIndex) {
  if (const auto index = getSelectedIndex()) removeItemByIndex(*index, defaultIndex);
}

std::shared_ptr<TabBar> newTabBar(const TabBarParams& params) {
  auto bar = newControl<TabBar>(params);
  // Selecting needs the tabs to exist, so it follows the build. `onChange` runs before this
  // function returns; a handler should use the bar it is passed, as the caller's variable isn't
  // set yet.
  if (!params.ignoreAutoSelect) bar->setSelectedIndex(params.selectedIndex, true);
  return bar;
}

}  // namespace PVUI
