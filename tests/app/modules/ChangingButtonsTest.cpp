// Buttons that stay in their place while an answer or a push changes what they pay, or whom they reach.
#include "ActivityTest.h"
#include "Windows.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/Skill/SkillCache.h"
#include "app/modules/Skill/SkillEvents.h"
#include "rules/Skills.h"
#include "rules/dungeon/Dungeons.h"
#include "rules/guild/Guilds.h"
#include "schema/binary/friend.h"
#include "schema/binary/guild.h"
#include "schema/binary/hangup.h"
#include "schema/binary/skill.h"
#include "schema/binary/villa.h"

using namespace Protos;
using namespace standin;

namespace {

constexpr int VIP_GIFTS = 3109, VIP_SALE = 2037;
constexpr int INCENSE = 28251;  // pays for a speed-up
constexpr int TUTOR = 603;

struct ChangingButtons : ActivityTest {
  template <class Request>
  std::function<bool()> sends() {
    // The lambda reads the server's log when it is called, not when the table is built, so the
    // loop can clear the log first.
    return [this] { return !server().received.all<Request>().empty(); };
  }
  // Returns the push as a function, so one helper serves both to fill the shop at opening and,
  // with another type, to change it later.
  std::function<void()> showGoods(std::uint8_t shop) {
    return [this, shop] {
      server().push(ServerRepGroceryItemsInfo{.refreshTime = shortTime() + 1000, .type = shop});
    };
  }
};

}  // namespace

// A tap aimed at a button just before its meaning changes must not act on the new meaning. Each
// case opens a window, changes what the button stands for, then taps the same spot twice: the
// first tap has to be swallowed and the second has to work.
TEST_F(ChangingButtons, TakeNoFingerThatIsOnItsWay) {
  Role& demo = demoRole();
  // Removes every incense the role holds, so that the speed-up case starts without any and its
  // change, which gives one, alters how the button is paid.
  take(demo, {item(INCENSE, bagOf(demo).count(INCENSE))});
  give(demo, {studyPoints(10'000)});
  enterGame(demo);

  // The two gift cases are judged by the confirmation on screen, as no request is expected before
  // the player agrees.
  const auto asksWhetherToPay = [this] { return has("yes"); };

  struct Case {
    const char* button;
    std::function<void()> open, change;
    std::function<bool()> hasActed;
  };
  const Case cases[] = {
      {"btn_refresh",
       [&] {
         openDimmedView(UIMap::GTOCERY_VILLA);
         showGoods(1)();
       },
       showGoods(2), sends<ClientReqRefreshGrocery>()},
      {"speed_btn_1", [] { openDimmedView(UIMap::BREAD_HANG); },
       [&] {
         give(demo, {item(INCENSE)});
         server().push(ServerSendHungUpInfo{});
       },
       sends<ClientHungUpSpeedUp>()},
      {"skillExpendBtnTen",
       [] { EventDispatcher::dispatchEvent(EventType::SKILL_SHOW_CONSULT_VIEW, {TUTOR}); },
       [&] {
         // The skill is looked up when the change runs. Raising it by one level on the server
         // changes the button while the window stays open.
         const int skillId =
             Cache::skillCache().getQingjiaoSkillListWithNPC(TUTOR)->skillList.front().skillId;
         setSkill(demo, skillId, findSkill(demo, skillId)->level + 1);
       },
       sends<ClientSkillUpLevel>()},
      {"提升等级", [&] { openActivity(VIP_GIFTS); }, [&] { setVipLevel(demo, 5); }, asksWhetherToPay},
      {"等级不足[1]", [&] { openActivity(VIP_SALE); }, [&] { setVipLevel(demo, 6); }, asksWhetherToPay},
      {"renameBtn", [] { openDimmedView(UIMap::ADDFIRENDNAME); },
       [&] { server().push(ServerSearch{.result = 1, .actorId = newRole("石头").id(), .name = "石头"}); },
       sends<ClientAddReq>()},
      {"全部同意", [] { openDimmedView(UIMap::ADDFIREND_VIEW); },
       [&] { join("芦花").send(ClientAddReq{.actorId = demo.id()}); }, sends<ClientAllAgree>()},
      {"btnAllOK",
       [&] {
         openDimmedView(UIMap::GUILD_INFO);
         press("tab3");
       },
       [&] { join("竹子").send(ClientJoinApply{findGuildOf(demo)->id}); }, sends<ClientJoinApplyResult>()},
  };
  // All cases share one role and one session, so levels and items given by one case remain for the
  // next. The windows are closed at the end of each round for the same reason.
  for (const Case& c : cases) {
    SCOPED_TRACE(c.button);
    c.open();
    wait(1);
    // Measured before the change, as a finger already on its way would aim at the old picture.
    const pv::Point place = middleOf(c.button);
    c.change();
    settle();
    // Opening and changing may send requests of their own. Clearing the log here leaves only those
    // caused by the taps.
    server().received.clear();
    // The flag is the expected outcome as well as the round: false for the tap right after the
    // change, true for the one after the wait.
    for (const bool isSeen : {false, true}) {
      tap(place);
      wait();
      EXPECT_EQ(c.hasActed(), isSeen);
    }
    closeWindows();
    wait(1);
  }
}
