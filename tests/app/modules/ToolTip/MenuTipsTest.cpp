/*
 * Checks the menus that open as tooltips: the assistant, the welfare and multi-play icon grids,
 * the list of notices and the market's search candidates. Activities, levels and settings are
 * prepared first; a menu is then opened and its icons are read by name together with their marks.
 * A tap is judged by the event it sends and by whether the menu has closed. Notices and candidates
 * can also change while their list is open, through the cache or an event.
 */
#include "Heard.h"
#include "ToolTipTest.h"
#include "app/gamebase/queries/EntranceQueries.h"
#include "app/gamebase/queries/ExpeditionQueries.h"
#include "app/globalvar/AgentConfig.h"
#include "app/modules/Activity/ActivityEvents.h"
#include "app/modules/InfoTip/InfoTipCache.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/ToolTip/Menu/MarketEvents.h"
#include "app/modules/ToolTip/ToolTipBase.h"
#include "app/modules/ToolTip/ToolTipEvents.h"

using namespace pv;
using enum Proto::Public::EActiveTemplate;

namespace {

class MenuTips : public ToolTipTest {
 protected:
  void open(ToolTipType menu) { show(menu, NoInput{}); }

  // Both icon menus keep their grid under this key, the multi-play one too. The cast and lookup
  // need a tooltip to be open.
  static Node::Ptr grid() {
    return std::static_pointer_cast<ToolTipBase>(ToolTipManager::getCurToolTip())
        ->getComponentByKey("welfareEntrance");
  }
  /// The names of the icons, with "*" for the glow and "!" for the red dot.
  std::string icons() const {
    // The marks are looked up by icon name in the whole screen, so the names within a grid have to
    // differ for them to be told apart.
    std::string names;
    for (const auto& icon : grid()->getChildren()) {
      const std::string name = icon->getName();
      names += (names.empty() ? "" : " ") + name + (has(name + "/glow") ? "*" : "") +
               (has(name + "/redDot") ? "!" : "");
    }
    return names;
  }

  static EntranceQueries& entrances() { return featureQueries<EntranceQueries>(); }
};

}  // namespace

TEST_F(MenuTips, TheAssistantOpensModulesOrTheChannelsOwnService) {
  enter();
  // This answer should light the mail icon alone; the setting icon is checked to stay dark.
  entrances().hasMailUnReadOrAttached.answer(true);
  open(ToolTipType::ToolTipAssist);
  EXPECT_TRUE(has("mail/glow"));
  EXPECT_FALSE(has("setting/glow"));
  EXPECT_FALSE(has("customerService"));
  tap("mail");
  EXPECT_EQ(heard(), "mailbox:");
  EXPECT_FALSE(isShown());

  // The service icon depends on this setting, which is read when the menu opens, so the menu is
  // opened again after the change.
  agentConfig().customService = true;
  open(ToolTipType::ToolTipAssist);
  tap("customerService");
  EXPECT_EQ(heard(), "customer_service:");

  // For this agent the service belongs to the channel's SDK. The tap sends no module event, and
  // the journal holds exactly one call, so the earlier tap went elsewhere.
  agentConfig().realAgent = "quillo_appstore";
  open(ToolTipType::ToolTipAssist);
  tap("customerService");
  EXPECT_EQ(heard(), "");
  EXPECT_EQ(std::ranges::count(journal(), Log::Entry{"sdk", "customerService"}), 1);
  EXPECT_FALSE(isShown());
}

TEST_F(MenuTips, ANewRoleSeesOnlyWhatItsLevelOpens) {
  enter();
  // The activity is offered, but the new role's level does not open it.
  entrances().getActivityInfoByType.answer({{EActiveTempLateContinueLogin}});
  open(ToolTipType::ToolTipWelfareEntrance);
  EXPECT_EQ(icons(), "welfare_hall");
  open(ToolTipType::ToolTipMultiPlay);
  EXPECT_EQ(icons(), "");
  // An empty grid keeps the size of one row with three columns.
  EXPECT_EQ(grid()->getContentSize(), (Size{267, 90}));
}

TEST_F(MenuTips, TheWelfareMenuFollowsTheActivitiesAndTheStoreReview) {
  enter(demoRole());
  // The first login activity is hidden and the recharge activity has no icon in this menu, so a
  // single activity_seven remains from three entries.
  entrances().getActivityInfoByType.answer({{EActiveTempLateContinueLogin, /*hide=*/true},
                                            {EActiveTempLateAccumulateRechargeShape},
                                            {EActiveTempLateContinueLogin}});
  entrances().isActivityTypeCanGet.answer(true);
  entrances().isCanAddTime.answer(true);
  open(ToolTipType::ToolTipWelfareEntrance);
  EXPECT_EQ(icons(), "welfare_hall activity_seven* investment offlineHook*");
  // The listener has to exist before the tap, as it records from then on. The plain text of the
  // event does not tell which activity was asked for, so its values are read as well.
  const Heard opened(EventType::PUBLIC_OPEN_MODULE);
  tap("activity_seven");
  EXPECT_EQ(heard(), "activity:");
  EXPECT_EQ(valuesOf<ActivityOpening>(opened.at(0).opening.values).activityType, "activity_seven");

  // While the store reviews the app, the investment icon must not appear.
  settings().IN_AUDITING = true;
  open(ToolTipType::ToolTipWelfareEntrance);
  EXPECT_FALSE(has("investment"));
}

TEST_F(MenuTips, TheTenthIconAddsAColumn) {
  enter(demoRole());
  // Three icons come from the menu itself. Six activities make nine, a grid of three by three; the
  // seventh makes ten and widens the grid by one column, with its height unchanged.
  for (const auto& [logins, size] : {std::pair{6u, Size{267, 270}}, {7u, Size{358, 270}}}) {
    entrances().getActivityInfoByType.answer(
        std::vector(logins, EntranceQueries::Activity{EActiveTempLateContinueLogin}));
    open(ToolTipType::ToolTipWelfareEntrance);
    EXPECT_EQ(grid()->getContentSize(), size);
  }
  // With four icons to a row the tenth is the second in the third row. Its y of 45 is half a row
  // of 90 above the lower edge.
  EXPECT_EQ(find("offlineHook")->getPosition(), (Point{133.5, 45}));
}

TEST_F(MenuTips, EachIconOfTheMultiPlayMenuActsAndClosesIt) {
  enter(demoRole());
  note(EventType::MIRROR_OPEN_MODULE_EVENT, [](const auto&) { return "mirror"; });
  int resets = 0;
  entrances().setLastSelect = [&](int, int) { ++resets; };
  entrances().getChallengeTime.answer(0);
  featureQueries<ExpeditionQueries>().getCanOperation.answer(true);

  // Each tap closes the menu, so it is opened anew for the next icon. The first icon is expected
  // to send no event that the fixture records.
  for (const auto& [icon, event] : {std::pair{"kingChallenge", ""},
                                    {"mirror1v1", "mirror"},
                                    {"halidom", "expedition_holisom:"},
                                    {"illustrate", "picture:"},
                                    {"petcall", "pet_call:"}}) {
    open(ToolTipType::ToolTipMultiPlay);
    EXPECT_EQ(icons(), "kingChallenge* mirror1v1 halidom! illustrate petcall");
    tap(icon);
    EXPECT_EQ(heard(), event);
    EXPECT_FALSE(isShown()) << icon;
  }
  // Five rounds give five resets, one for each.
  EXPECT_EQ(resets, 5);
}

TEST_F(MenuTips, TheNoticeListGrowsToFourAndAHalfRows) {
  enter();
  int key = 0;
  // A row is 73 high: up to three notices share the least height of 219, four need 292, and from
  // the fifth on the list stays at 327 and has to scroll.
  for (const double height : {219, 219, 219, 292, 327, 327}) {
    // A fresh key for each notice is needed, because a repeated key would replace the notice
    // instead of adding a row.
    Cache::infoTipCache().insertData({.key = std::to_string(++key), .name = "消息"});
    open(ToolTipType::ToolTipInfoTip);
    EXPECT_EQ(find("notices")->getContentSize(), (Size{206, height})) << key;
  }
}

TEST_F(MenuTips, NoticesGoWhenTappedAndTheLastOneClosesTheList) {
  enter();
  auto& notices = Cache::infoTipCache();
  std::string opened;
  notices.insertData({.key = "mail", .name = "旧信"});
  notices.insertData(
      {.key = "gift", .name = "礼包", .onClick = [&] { opened += "gift "; }, .autoRemove = false});
  open(ToolTipType::ToolTipInfoTip);
  // The same key replaces the old mail in the open list, including what a tap on it does.
  notices.insertData({.key = "mail", .name = "新信", .onClick = [&] { opened += "mail "; }});

  tap("礼包");
  tap("新信");
  wait();
  EXPECT_EQ(opened, "gift mail ");
  // The gift stays because it is not removed automatically, while the tapped mail has gone.
  // Removing the gift by key then empties the list, which closes it.
  EXPECT_EQ(content(), "礼包");
  notices.removeDataByKey("gift");
  EXPECT_FALSE(isShown());

  // A notice without an action of its own still goes when tapped.
  notices.insertData({.key = "title", .name = "称号"});
  open(ToolTipType::ToolTipInfoTip);
  tap("称号");
  EXPECT_FALSE(isShown());
}

TEST_F(MenuTips, TheMarketsCandidatesFollowTheSearchAndCloseBeforeTheyAct) {
  enter();
  std::string chosen;
  // Records whether the tooltip was still open at the moment of the call, which a check after the
  // tap could no longer tell.
  const auto choose = [&](const MarketCandidate& row) { chosen = isShown() ? "too early" : row.name; };
  show(ToolTipType::MARKET_SEARCH_TIP, EventType::MarketSearchTip{std::vector(20, MarketCandidate{"石"})});
  const Rect list = find("candidates")->screenRect();
  // Dragging scrolls the list and must count neither as a choice nor as a tap that closes it.
  drag({list.x + 50, list.y + 20}, {list.x + 50, list.y + 230});
  ASSERT_TRUE(isShown());

  std::vector candidates(20, MarketCandidate{"碧波石"});
  // The new first row has to be within reach of a tap although the list was scrolled before the
  // candidates changed.
  candidates.front() = {"赤砂石", choose};
  EventDispatcher::dispatchEvent(EventType::MARKET_SEARCH_TIP, {candidates});
  wait();
  tap("赤砂石");
  EXPECT_EQ(chosen, "赤砂石");

  // A candidate without an action closes the list all the same.
  show(ToolTipType::MARKET_SEARCH_TIP, EventType::MarketSearchTip{{{"熟铁"}}});
  tap("熟铁");
  EXPECT_FALSE(isShown());
}

using MenuTipsScreens = MenuTips;

// The alias gives this test a suite name of its own with the same fixture, so the picture can be
// run or left out separately.
TEST_F(MenuTipsScreens, TheAssistantOfAChannelWithCustomerService) {
  enter();
  agentConfig().customService = true;
  open(ToolTipType::ToolTipAssist);
  shoot("tooltips/MenuTips_客服");
}
