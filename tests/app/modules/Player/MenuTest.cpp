/*
 * Checks what the menu about another player does, both by taps on its entries and by dispatching
 * MANU_ITEM_TIP with an entry type and a player. Heard and HeardNames collect the events that a
 * choice raises, and the tests compare their order or the player data in them. A proposal is tried
 * before and after the player becomes a friend. The last test takes a picture of a menu with nine
 * entries.
 */
#include "GameTest.h"
#include "Heard.h"
#include "app/gamebase/pvui/public/GlobalUtilUI.h"
#include "app/modules/FirendSystem/FirendSystemCache.h"
#include "app/modules/Player/MenuEvents.h"

using namespace EventType;
using EventDispatcher::dispatchEvent;
using Proto::BroadCast::SEntityInfo;
using Proto::Public::SPublicMiniPlayer;
using testing::ElementsAre;
using testing::IsEmpty;
using enum MenuTipType;
using PlayerMenu = GameTest;
using PlayerMenuScreens = GameTest;

static const SEntityInfo STONE{.entityName = "石头", .actorId = 77, .level = 300};

TEST_F(PlayerMenu, ATappedEntryNamesThePlayerOnTheMap) {
  enterGame();
  Heard looks(LOOK_INFO_OPEN_MODULE_EVENT);
  Heard requests(FRIEND_APPLY_FRIEND);
  for (const char* entry : {"查看信息", "加为好友"}) {
    // Both entries are offered in each round, so the counts of one below also show that a tap does
    // not raise the event of the other entry.
    GlobalUtil::showMenu({{CHECK_INFO, STONE}, {MAKE_FRIEND, STONE}}, find("king"));
    wait();
    tap(entry);
  }
  ASSERT_EQ(looks.size(), 1u);
  EXPECT_EQ(looks[0].entityId.id, 77);
  EXPECT_EQ(looks[0].level, 300);
  ASSERT_EQ(requests.size(), 1u);
  EXPECT_EQ(requests[0].name, "石头");
}

TEST_F(PlayerMenu, EachActionRaisesItsEvent) {
  enterGame();
  HeardNames events(OPEN_CHAT_VIEW, MAIL_OUT_WRITE_EVENT, FLOWER_OPEN_GIVE_EVENT, TEAM_INVITE_PLAYER_EVENT,
                    TEAM_APPLY_TEAM_EVENT, FRIEND_ADD_IN_BACK_LIST);
  dispatchEvent(MANU_ITEM_TIP, {PRIVATE_CHAT});  // nobody
  // Seven types go in and six names are expected: GOTO_MANOR raises none of the events listened
  // for, and neither does the chat without a player above.
  for (const auto type : {PRIVATE_CHAT, SEND_EMAIL, SEND_FLOWER, MAKE_TEAM, APPLY_TEAM, DEFRIEND, GOTO_MANOR})
    dispatchEvent(MANU_ITEM_TIP, {type, SPublicMiniPlayer{.entityId = {.id = 8}}});
  EXPECT_THAT(events.take(),
              ElementsAre("OPEN_CHAT_VIEW", "MAIL_OUT_WRITE_EVENT", "FLOWER_OPEN_GIVE_EVENT",
                          "TEAM_INVITE_PLAYER_EVENT", "TEAM_APPLY_TEAM_EVENT", "FRIEND_ADD_IN_BACK_LIST"));
}

TEST_F(PlayerMenu, OnlyAFriendCanBeProposedTo) {
  enterGame();
  HeardNames events(PUBLIC_OPEN_MODULE, MARRY_PROPOSE_OPEN);
  dispatchEvent(MANU_ITEM_TIP, {MARRY_PROPOSE, STONE});
  waitFor("先成为好友，才能求婚");
  EXPECT_THAT(events.take(), IsEmpty());

  // The friend is known by the actorId, so the same proposal now passes.
  Cache::firendSystemCache().addFirendInfo({.actorId = STONE.actorId});
  dispatchEvent(MANU_ITEM_TIP, {MARRY_PROPOSE, STONE});
  EXPECT_THAT(events.take(), ElementsAre("PUBLIC_OPEN_MODULE", "MARRY_PROPOSE_OPEN"));
}

TEST_F(PlayerMenuScreens, AboutAnotherPlayer) {
  enterGame();
  std::vector<ManuItemTip> items;
  for (const auto type : {CHECK_INFO, PRIVATE_CHAT, SEND_EMAIL, SEND_FLOWER, MAKE_TEAM, APPLY_TEAM,
                          MAKE_FRIEND, DEFRIEND, MARRY_PROPOSE})
    items.push_back({type, STONE});
  GlobalUtil::showMenu(items, find("king"));
  wait();
  shoot("player/menu");
}
