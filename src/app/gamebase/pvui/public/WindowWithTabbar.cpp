/*
 * Extends a window with either a tab bar or an accordion and passes their changes on to
 * `onChange`. The constructor settles the look of the window, `build` adds the bar, and with a
 * module type the window also follows events that remove a tab or jump to one. One of `tabBar_`
 * and `accordion_` is set and the other stays null, which is how the event handlers tell the two
 * kinds apart.
 */
#include "app/gamebase/pvui/public/WindowWithTabbar.h"

#include "app/common/langReader.h"
#include "app/gamebase/mvc/OnStage.h"
#include "app/gamebase/pvui/public/AccordingTarBar.h"
#include "app/gamedefine/client/ResType.h"
#include "app/gamedefine/client/UIType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Public/WindowEvents.h"

using namespace pv;
using namespace PVUI;

namespace UIPublic {
namespace {

constexpr int tabsZ = 2;

// Compares the title with the texts of the language in use, looked up by id at each call. A title
// that matches none gets the player's head.
std::string iconOfTitle(const std::string& title) {
  static constexpr std::pair<int, const char*> icons[] = {
      {111500, "title_icon_boss"},   {117513, "title_icon_rank"},   {119007, "title_icon_daily"},
      {103007, "title_icon_forge"},  {106001, "title_icon_friend"}, {113055, "title_icon_guild"},
      {108301, "title_icon_manor"},  {104009, "title_icon_pet"},    {102030, "title_icon_role"},
      {110350, "title_icon_assist"}, {116001, "title_icon_role"},   {115005, "title_icon_welfare"}};
  for (const auto& [text, icon] : icons)
    if (langReader::getString(text) == title) return ResManager::getRes(ResType::WINDOW_TITLE_ICON, icon);
  return ResManager::getRes(ResType::PLAYER, "player_head");
}

// The three flags of the outer params replace those in `winParams`. An icon set by the caller is
// kept; the lookup by title fills in an empty one.
WindowParams windowOf(const WindowWithTabbarParams& params) {
  WindowParams window = params.winParams;
  window.blackScreen = params.blackScreen;
  window.isInnerBorderFrame = params.isInnerBorderFrame;
  window.isOrangeStyle = params.isOrangeStyle;
  if (window.style.titleIcon.empty()) window.style.titleIcon = iconOfTitle(window.title.text());
  return window;
}

// Works on a copy, so the caller's style is unchanged. Just the normal and pressed states are
// combined with the orange look.
TabBarStyle overOrange(TabBarStyle style) {
  style.normal = style.normal.over({.label = {.size = 22, .color = htmlColor2Rgba("#e9bd78"), .shadow = true},
                                    .skin = uiSkin(UIType::TAB_BAR, "tab_base_normal2")});
  style.pressed = style.pressed.over({.skin = uiSkin(UIType::TAB_BAR, "tab_base_sel2")});
  return style;
}

}  // namespace

// The base is initialised before the members, so `windowOf` reads the params before they are moved
// away.
WindowWithTabbar::WindowWithTabbar(WindowWithTabbarParams params)
    : Window(windowOf(params)), params_(std::move(params)) {}

void WindowWithTabbar::build() {
  Window::build();
  // Without a y of its own the bar goes 48 below the top, shifted by the offset: a window 600 high
  // with an offset of 10 gives 562.
  const double y = params_.tabbarParams.y.value_or(getContentSize().height - 48 + params_.tabarOffsetY);
  if (params_.tabbarParams.isAccordingTabBar)
    addAccordion(y);
  else
    addTabBar(y);
  // Follows once a bar exists, because the jump handler uses `accordion_` unchecked when there is
  // no `tabBar_`.
  if (params_.moduleType) followTabEvents(*params_.moduleType);
}

void WindowWithTabbar::addTabBar(double y) {
  const WindowTabsParams& tabs = params_.tabbarParams;
  // The bar may report a change after the window has gone, hence the weak reference. It has to be
  // taken here and not in the constructor, where no shared pointer owns the window yet and it
  // would count as expired. The bar comes as an argument, so the handler does not depend on
  // `tabBar_`, which is set after `newRoleTabBar` returns.
  const auto changed = [this, self = weak_from_this()](TabBar& bar, int place, std::optional<int> last,
                                                       const Key& key) {
    if (self.expired()) return;
    // Set before `onChange` runs, so that a title set by the callback stays.
    showTitleOf(place);
    params_.onChange({bar, place, last, key});
  };
  tabBar_ = newRoleTabBar(
      {.x = tabs.x,
       .y = y,
       .width = tabs.width,
       .height = tabs.height,
       .anchorPoint = tabs.anchorPoint,
       .dataProvider = tabs.dataProvider,
       .direction = tabs.direction,
       .itemWidth = tabs.itemWidth,
       .itemHeight = tabs.itemHeight,
       .itemGap = tabs.itemGap,
       .perRow = tabs.perRow,
       .selectedIndex = tabs.selectedIndex,
       .ignoreAutoSelect = tabs.ignoreAutoSelect,
       .tabBarKey = tabs.tabBarKey,
       .style = params_.isOrangeStyle ? overOrange(tabs.style) : tabs.style,
       .isPlaySound = tabs.isPlaySound,
       .onChange = changed},
      {.tabarSrc = tabs.tabarSrc, .isOrangeStyle = params_.isOrangeStyle, .redDotPos = tabs.redDotPos});
  addChild(tabBar_, tabsZ);
}

void WindowWithTabbar::addAccordion(double y) {
  const WindowTabsParams& tabs = params_.tabbarParams;
  // Copies the callback instead of capturing the window, so it does not depend on the window's
  // lifetime. An accordion reports keys, not places, so the key fills both fields.
  const auto changed = [tell = params_.onChange](Node& bar, const Key& key, const std::optional<Key>& last) {
    tell({bar, key, last, key});
  };
  accordion_ = newAccordingTarBar({.x = tabs.x,
                                   .y = y,
                                   .width = tabs.width.value_or(AccordingTarBarParams().width),
                                   .height = tabs.height,
                                   .anchorPoint = tabs.anchorPoint,
                                   .gap = tabs.gap,
                                   .tabarSrc = tabs.tabarSrc,
                                   .onChangeHead = tabs.onChangeHead,
                                   .onChange = changed});
  addChild(accordion_, tabsZ);
}

// Places count from 1. With 3 entries in `tabarSrc` and 5 titles, place 4 shows the fourth title,
// while places 1 to 3 and 6 leave the title as it is.
void WindowWithTabbar::showTitleOf(int place) {
  const WindowTabsParams& tabs = params_.tabbarParams;
  if (place > std::ssize(tabs.tabarSrc) && place <= std::ssize(tabs.dataProviderTitle))
    setTitle(tabs.dataProviderTitle[static_cast<std::size_t>(place - 1)]);
}

void WindowWithTabbar::followTabEvents(ModuleType moduleType) {
  // Needs both a tab bar and a layer of pages; if either is missing, no tab is removed. When the
  // last tab goes, the pages are hidden, as no tab is left to choose them.
  const auto remove = [this, moduleType](const EventType::PublicWindowDelTab& asked) {
    if (asked.moduleType != moduleType || !tabBar_) return;
    const Ptr pages = _getLayerStack ? _getLayerStack() : nullptr;
    if (!pages) return;
    tabBar_->removeItemByIndex(asked.index, asked.defaultIndex);
    pages->setVisible(!tabBar_->getItems().empty());
  };
  const auto jump = [this, moduleType](const EventType::PublicWindowTabJump& asked) {
    if (asked.moduleType != moduleType) return;
    if (tabBar_)
      tabBar_->setSelectedIndex(asked.index, asked.update);
    else
      accordion_->setSelectedIndex(asked.index, asked.update);
  };
  OnStage::listen(*this, EventType::PUBLIC_WINDOW_DEL_TAB, remove);
  OnStage::listen(*this, EventType::PUBLIC_WINDOW_TAB_JUMP, jump);
}

std::shared_ptr<WindowWithTabbar> newWindowWithTabbar(const WindowWithTabbarParams& params) {
  return make<WindowWithTabbar>(params);
}

}  // namespace UIPublic
