/*
 * Four pages share this window, and it decides which is visible and which must be redrawn.
 * Choosing a tab shows its page at once with what it already holds and, except for the information
 * page, asks the controller for fresh data. News comes back through `updateView`, whose value
 * names the page concerned. The player's post decides whether the tab of applications exists for
 * him.
 */
#include "app/modules/Guild/Components/GuildInfo.h"

#include "app/gamebase/pvui/basic/TouchLayer.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Guild/Components/GuildApplyPage.h"
#include "app/modules/Guild/Components/GuildInfoPage.h"
#include "app/modules/Guild/Components/GuildLogPage.h"
#include "app/modules/Guild/Components/GuildMemberPage.h"
#include "app/modules/Guild/Components/GuildWidgets.h"
#include "app/modules/Guild/GuildController.h"
#include "engine/scene/Scene.h"

namespace {

// The numbers start at 1 to match the layout's "tab3" and "tab4". `PAGES` follows the same order,
// so tab 3 has its panel at index 2.
enum Tab { INFO = 1, MEMBERS, APPLICATIONS, LOG };
constexpr LayoutTabs TABS = GuildWidgets::tabs(LOG);
constexpr const char* PAGES[] = {"infoPanel", "memberPanel", "applyPanel", "messagePanel"};

}  // namespace

GuildInfo::GuildInfo() : Screen(ResDefine::GUILD_INFO_LAYOUT_PATH) {}

void GuildInfo::setUp(const std::any&) {
  ui.onTap("close", [this] { closeView(); });
  ui.setVisible("tipsPanel", false);
  // The page gets a way to close the window because it sends the player off to an NPC.
  ui.setChild("infoPanel", info_ = pv::make<GuildInfoPage>([this] { closeView(); }));
  ui.setChild("memberPanel", members_ = pv::make<GuildMemberPage>());
  ui.setChild("applyPanel", applications_ = pv::make<GuildApplyPage>());
  ui.setChild("messagePanel", log_ = pv::make<GuildLogPage>());
  ui.onTap("btn_tips", [this] { ui.setVisible("tipsPanel", true); });
  // Both places must be read before `showApplyTab` first runs. It moves "tab4", and a later
  // reading could take the borrowed place for the real one.
  applyTabPlace_ = ui.get("tab3")->getPosition();
  logTabPlace_ = ui.get("tab4")->getPosition();
  TABS.onTap(ui, [this](int tab) { selectTab(tab); });
  selectTab(INFO);
  // The pages must exist by now, since this fills `info_` and settles which tabs are shown.
  updateView(GuildInfoUpdate::info);
  addTouchLayer();
}

/// Adds a layer that hides the help panel at the end of every touch, before the control beneath acts.
void GuildInfo::addTouchLayer() {
  // The layer covers the screen though it is a child of the smaller window, so its corner lies
  // outside. A window 800 wide on a screen of 1280 gives an x of -240.
  const pv::Size screen = pv::winSize(), window = ui.root()->getContentSize();
  ui.root()->addChild(PVUI::newTouchLayer({.x = (window.width - screen.width) / 2,
                                           .y = (window.height - screen.height) / 2,
                                           .width = screen.width,
                                           .height = screen.height,
                                           .swallowTouch = false,
                                           .notBound = true,
                                           .onTouch = [this](pv::Point, PVUI::LayerTouch phase) {
                                             if (phase == PVUI::LayerTouch::Ended)
                                               ui.setVisible("tipsPanel", false);
                                           }}));
}

// Choosing the tab that is already open asks for its list again, and `renew` relies on that.
void GuildInfo::selectTab(int tab) {
  tab_ = tab;
  TABS.select(ui, tab);
  for (int page = INFO; page <= LOG; ++page) ui.setVisible(PAGES[page - 1], page == tab);
  GuildController& guild = GuildController::get();
  if (tab == MEMBERS) guild.getGuildMemberList();
  if (tab == APPLICATIONS) guild.getJoinApplyMsgList();
  if (tab == LOG) guild.getGuildLog();
}

void GuildInfo::updateView(const std::any& values) {
  // A call without a value names no page, so nothing is redrawn.
  if (!values.has_value()) return;
  switch (valuesOf<GuildInfoUpdate>(values)) {
    case GuildInfoUpdate::info:
      info_->refill();
      return showApplyTab();
    case GuildInfoUpdate::members:
    case GuildInfoUpdate::memberSortComplete:
      return members_->refill();
    // A new list of applicants drops the selection through `rebuild`. A mere change of order below
    // goes to `refill` and keeps it.
    case GuildInfoUpdate::applications:
      return applications_->rebuild();
    case GuildInfoUpdate::applySortComplete:
      return applications_->refill();
    case GuildInfoUpdate::log:
      return log_->rebuild();
  }
}

/// Shows or hides the tab of applications. While it is hidden, the tab of the log takes its place.
void GuildInfo::showApplyTab() {
  const auto* info = Cache::guildCache().getGuildInfo();
  // Until the guild's record has come the post is unknown, and the tabs stay as they are.
  if (!info) return;
  const bool isShown = GuildWidgets::isOfficer(info->pos);
  ui.setVisible("tab3", isShown);
  ui.get("tab4")->setPosition(isShown ? logTabPlace_ : applyTabPlace_);
  // A player may lose his post while he looks at the applications. Without this step the page
  // would stay open with no tab of its own.
  if (!isShown && ui.get("applyPanel")->isVisible()) selectTab(INFO);
}
