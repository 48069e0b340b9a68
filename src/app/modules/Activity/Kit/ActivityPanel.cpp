/*
 * Builds the activity window: title, one or two rows of tabs and, below them, a framed area for
 * the pages. The window is first laid out for the tallest page. Each change of tab then goes to
 * turn, which resizes window, background and frame to the height of that page before it tells the
 * owner. build must have run by then, since turn works on the nodes made there.
 */
#include "app/modules/Activity/Kit/ActivityPanel.h"

#include <algorithm>

#include "app/gamebase/pvui/custom/BorderFrame.h"
#include "app/gamedefine/client/UIType.h"
#include "app/modules/Activity/ActivityComs.h"
#include "app/modules/Public/ViewEvents.h"

namespace {

constexpr double WIDTH = 750, TITLE = 52, BOTTOM = 14, TAB_HEIGHT = 58, TAB_GAP = 3;
constexpr std::size_t ONE_ROW = 5, LEAST_TABS = 2;
// Centres the page area across the window. Background, frame and pages share this corner, so they
// stay aligned.
constexpr pv::Point CORNER{(WIDTH - ActivityPanel::PAGE_WIDTH) / 2, BOTTOM};

/// More tabs than fit beside each other stand in two even rows.
std::size_t tabsPerRow(std::size_t count) {
  // Five tabs stay in one row, 6 make rows of 3, and 7 make rows of 4 and 3. The minimum of 2
  // keeps a single tab from filling the width, and keeps heightOfTabs from dividing by 0.
  return count > ONE_ROW ? (count + 1) / 2 : std::max(count, LEAST_TABS);
}

double heightOfTabs(std::size_t count) {
  // Rounds up: 7 tabs at 4 per row give (7 + 4 - 1) / 4 = 2 rows, so 2 * (58 + 3) = 122.
  const std::size_t rows = (count + tabsPerRow(count) - 1) / tabsPerRow(count);
  return static_cast<double>(rows) * (TAB_HEIGHT + TAB_GAP);
}

UIPublic::WindowWithTabbarParams windowOf(const ActivityPanelParams& params,
                                          PVUI::Callback<const UIPublic::TabChange&> onChange) {
  const std::size_t perRow = tabsPerRow(params.tabs.size());
  const double tallest =
      params.pageHeights.empty() ? ActivityComs::viewHeight : std::ranges::max(params.pageHeights);
  const double height = TITLE + heightOfTabs(params.tabs.size()) + tallest + BOTTOM;
  const auto skin = [](const char* name) {
    return PVUI::FaceStyle{.skin = PVUI::uiSkin(UIType::TAB_BAR, name)};
  };
  return {
      .winParams = {.y = (pv::winSize().height + height) / 2,
                    .width = WIDTH,
                    .height = height,
                    .anchorPoint = PVUI::POINT_CENTER_TOP,
                    .title = params.title,
                    .titleLayout = PVUI::WinTitleLayout::CENTER,
                    .onClose = [] { closeModule(ModuleType::ACTIVITY); }},
      .isInnerBorderFrame = false,
      .isOrangeStyle = true,
      .tabbarParams = {.x = CORNER.x,
                       .tabarSrc = params.tabs,
                       .direction = PVUI::TABBAR_DIRECTION_HT,
                       .itemWidth =
                           (ActivityPanel::PAGE_WIDTH + TAB_GAP) / static_cast<double>(perRow) - TAB_GAP,
                       .itemHeight = TAB_HEIGHT,
                       .itemGap = TAB_GAP,
                       .perRow = perRow,
                       .ignoreAutoSelect = true,
                       .style = {.normal = skin("tab_activity_normal"), .pressed = skin("tab_activity_sel")},
                       .redDotPos = pv::Point{ActivityPanel::PAGE_WIDTH / static_cast<double>(perRow) - 16,
                                              TAB_HEIGHT - 12}},
      .moduleType = ModuleType::ACTIVITY,
      .onChange = std::move(onChange)};
}

}  // namespace

// The base is constructed before params_ and above_, so the callback passed to it may be stored
// but not called until the constructor has finished.
ActivityPanel::ActivityPanel(const ActivityPanelParams& params)
    : WindowWithTabbar(windowOf(params, [this](const UIPublic::TabChange& change) { turn(change); })),
      params_(params),
      above_(TITLE + heightOfTabs(params.tabs.size())) {}

void ActivityPanel::build() {
  WindowWithTabbar::build();
  // Neither this image nor the border gets a size here; fit gives them one at the first change of
  // tab. They are added before the pages so that they lie behind them.
  ground_ = PVUI::newImage({.x = CORNER.x,
                            .y = CORNER.y,
                            .anchorPoint = PVUI::POINT_LEFT_BOTTOM,
                            .style = {.src = ActivityComs::picture("buy_shape_sky")}});
  border_ = PVUI::newBorderFrame({{.x = CORNER.x, .y = CORNER.y, .style = 35}});
  addChild(ground_);
  addChild(border_);
  params_.pages->setPosition(CORNER.x, CORNER.y);
  addChild(params_.pages);
}

void ActivityPanel::turn(const UIPublic::TabChange& change) {
  // Places count from 1, so the first tab reads pageHeights[0]. There must be a height for every
  // tab, because at throws for a missing one. Resizing comes first, so the owner's callback finds
  // the window at its new size.
  fit(params_.pageHeights.at(static_cast<std::size_t>(change.place() - 1)));
  params_.onChange(change);
}

void ActivityPanel::fit(double pageHeight) {
  // With one row of tabs above_ is 52 + 61 = 113, so a page of 800 gives 113 + 800 + 14 = 927.
  const double height = above_ + pageHeight + BOTTOM;
  setContentSize({WIDTH, height});
  // Positions are measured from the bottom, so the tab bar has to follow the height, while the
  // pages can stay at their corner.
  getTabBar()->setPositionY(height - TITLE);
  ground_->setSize(PAGE_WIDTH, pageHeight);
  border_->setContentSize({PAGE_WIDTH, pageHeight});
}

std::shared_ptr<ActivityPanel> newActivityPanel(const ActivityPanelParams& params) {
  return pv::make<ActivityPanel>(params);
}
