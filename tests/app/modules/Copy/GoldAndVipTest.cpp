// The gold and VIP dungeons, over remote calls.
#include "DungeonTest.h"
#include "rules/Mails.h"
#include "rules/fight/Fights.h"
#include "schema/remote/copy.h"

using Cache::copyCache;
using Define::ECopyType;
using EventDispatcher::dispatchEvent;
using Proto::Game::ICopyProxy;
using namespace EventType;
using namespace standin;

using GoldAndVipScreens = DungeonTest;

TEST_F(GoldAndVipScreens, TheFreeChallengeIsPlayedAndOneMoreIsBought) {
  give(role(), {ingots(60)});
  enterAsChampion();
  raise(SHOW_COPY_ENTRANCE, {ECopyType::ECopyVipCopy, true});
  raise(SHOW_COPY_ENTRANCE, {ECopyType::ECopyGold, true});
  EXPECT_FALSE(has("vip_entrance"));
  // The champion is at level 40, five short of card 7.
  EXPECT_TRUE(has("card_7/45级开启") && has("card_8/暂未开放"));
  shoot("dungeons/gold_entrance");
  tap("add");
  waitFor("贵宾4级才能购买次数");

  tap("card_4/enter");
  waitForScene();
  EXPECT_FALSE(has("gold_entrance"));
  EXPECT_EQ(mode(), MainUIModes::FIGHT_COPY);
  shoot("dungeons/gold");
  beatMonsters();
  waitFor("gold_result/获得银币：3000");
  wait(2);
  shoot("dungeons/gold_result");
  tap({375, 300});
  waitForScene();
  EXPECT_EQ(scene(), VILLAGE);
  EXPECT_EQ(mode(), MainUIModes::NORMAL);

  setVipLevel(role(), 4);
  raise(SHOW_COPY_ENTRANCE, {ECopyType::ECopyGold, true});
  tap("card_4/enter");
  waitFor("今天的次数用完了");
  tap("add");
  wait();
  tap("购买");
  wait();
  // One challenge is bought for 50 of the 60 ingots, which leaves 10.
  EXPECT_EQ(find("gold_entrance/count")->caption(), "1");
  EXPECT_EQ(role().actor.YB, 10U);
  tap("add");
  waitFor("今天已经买过了");
  // The second attempt is refused before a call goes out, so the server has seen one purchase.
  EXPECT_EQ(server().received.all<ICopyProxy::buyGoldCopyChallengeTimes>().size(), 1U);
}

TEST_F(GoldAndVipScreens, AFightDoesNotBeginBehindAnEntrance) {
  enterAsChampion();
  raise(SHOW_COPY_ENTRANCE, {ECopyType::ECopyGold, true});
  startFight(role(), {.monsterIds = {401010001}});
  waitFor("combat");
  EXPECT_FALSE(has("gold_entrance"));
}

TEST_F(GoldAndVipScreens, ABeatenBossLeadsOutByItselfAndMovesToTheEnd) {
  setVipLevel(role(), 2);
  enterAsChampion();
  raise(SHOW_COPY_ENTRANCE, {ECopyType::ECopyVipCopy, true});
  EXPECT_TRUE(has("card_9/贵宾4级开启") && !has("card_9/enter"));
  shoot("dungeons/vip_entrance");
  tap("card_5/enter");
  waitForScene();
  // A result of the ordinary kind must not show here, because the VIP dungeon has a result window
  // of its own.
  push(Protos::ServerSendFubenResult{.type = 128, .isFirst = 1, .result = 1});
  EXPECT_FALSE(has("copy_result") || has("continueBtn"));

  beatMonsters();
  EXPECT_TRUE(has("vip_result/牛大膀"));
  shoot("dungeons/vip_result");
  waitFor("vip_entrance", 3);
  waitForScene();
  EXPECT_EQ(scene(), VILLAGE);
  EXPECT_FALSE(has("vip_result"));
  EXPECT_TRUE(has("card_5/done"));
  // Further to the right than card 10 means behind it: the beaten boss gives up his place in
  // front.
  EXPECT_GT(find("card_5")->getPosition().x, find("card_10")->getPosition().x);

  tap("vip_entrance/close");
  push(Protos::ServerSendFubenResult{.type = 128});
  EXPECT_TRUE(has("copy_result")) << "other dungeons show their results again";
}

TEST_F(GoldAndVipScreens, WhoTapsOnAfterTheResultDoesNotEnterTheNextArena) {
  setVipLevel(role(), 2);
  enterAsChampion();
  raise(SHOW_COPY_ENTRANCE, {ECopyType::ECopyVipCopy, true});
  const pv::Rect button = find("card_5/enter")->screenRect();
  // Kept as a point, since the cards change their order after the victory and another one then
  // lies here.
  const pv::Point firstCard{button.x + button.width / 2, button.y + button.height / 2};
  tap("card_5/enter");
  waitForScene();
  beatMonsters();
  wait(1);
  tap(firstCard);
  waitFor("vip_entrance");
  // Taps on through the loading and once after it, as an impatient player would; none of these
  // taps may start the next challenge.
  while (has("scene_loading")) {
    tap(firstCard);
    run(0.2);
  }
  tap(firstCard);
  waitForScene();
  EXPECT_EQ(scene(), VILLAGE);
  EXPECT_TRUE(has("vip_entrance"));
}

// Stacks are added until the bag's capacity is reached, so the rewards have to go to the temporary
// bag.
TEST_F(GoldAndVipScreens, AFullBagLosesNoReward) {
  while (std::ssize(bagOf(role()).stacks) < capacityOf(role())) give(role(), {item(21001)});
  setVipLevel(role(), 2);
  enterAsChampion();
  raise(SHOW_COPY_ENTRANCE, {ECopyType::ECopyVipCopy, true});
  tap("card_5/enter");
  waitForScene();
  const auto coinsBefore = role().actor.coin;
  beatMonsters();
  waitFor("vip_entrance", 5);
  const Bag& kept = bagOf(role(), Define::EBagType::ipTemp);
  EXPECT_EQ(kept.count(28151), 3);
  EXPECT_EQ(kept.count(30000401), 5);
  EXPECT_GT(role().actor.coin, coinsBefore) << "what the boss has dropped";
}

// Here both bags are filled until nothing more is accepted, and the line is lost right after the
// victory. What could not be carried comes by mail, while coins need no room.
TEST_F(GoldAndVipScreens, WhatLiesOnTheGroundOutlastsFullBagsAndALostLine) {
  for (const auto bag : {Define::EBagType::ipBag, Define::EBagType::ipTemp})
    while (tryToGive(role(), item(21001), bag)) continue;
  setVipLevel(role(), 2);
  enterAsChampion();
  raise(VIP_COPY_ENTER_RES, {5, 5});
  const auto coinsBefore = role().actor.coin;
  beatMonsters();
  server().drop();
  wait();
  EXPECT_EQ(scene(), VILLAGE);
  EXPECT_GT(role().actor.coin, coinsBefore);
  EXPECT_EQ(std::ranges::count(mailsOf(role()).front().items, 28151, &MailItem::id), 1);
}

TEST_F(GoldAndVipScreens, ALostLineCostsNoChallenge) {
  enterAsChampion();
  const auto enter = [this] {
    raise(SHOW_COPY_ENTRANCE, {ECopyType::ECopyGold, true});
    tap("card_4/enter");
    waitForScene();
  };
  enter();
  // Lost before a fight: the challenge must still be there for the next entry.
  server().drop();
  wait();
  tap("快速重连");
  waitForScene();
  EXPECT_EQ(scene(), VILLAGE);
  enter();
  EXPECT_NE(scene(), VILLAGE);
  beatMonsters();
  // This time the foe was beaten, so the challenge is spent.
  server().drop();
  wait();
  tap("快速重连");
  waitForScene();
  enter();
  EXPECT_TRUE(has("今天的次数用完了"));
}

TEST_F(GoldAndVipScreens, MarksThatCannotBeReadCountAsNotBeaten) {
  enterGame(demoRole());
  // Besides broken JSON there is a number where a list is wanted, and a list with entries of mixed
  // kinds. The record is put fifth, as codes start at 1.
  for (const char* record : {"", "{", R"({"v_fs": 3})", R"({"v_fs": [{"v_fm": 1}, {"v_fm": "x"}, 7]})"}) {
    push(Protos::ServerGetFubenInfo{{{}, {}, {}, {}, {record}}});
    raise(SHOW_COPY_ENTRANCE, {ECopyType::ECopyVipCopy, true});
    EXPECT_TRUE(has("card_5/enter") && has("card_6/enter")) << record;
  }
}

TEST_F(GoldAndVipScreens, TheExitButtonAsksOnceAlsoAfterAFightAndOnlyYesLeaves) {
  enterGame(demoRole());
  raise(COPY_ENTER_GOLDCOPY, {4});
  tap("leaveButton");  // on the way to the foe
  PimNetEngine::sendProto(
      Protos::ClientReqEnterTurnBase{.handle = entities(Define::EEntityType::enNpc).front().handle});
  // The fight takes the open question and the exit button off the screen.
  waitFor("combat");
  wait(1);
  EXPECT_FALSE(has("leaveButton") || has("离开副本"));
  tap("exitBtn");
  waitUntil([this] { return !has("combat"); });
  wait(1);
  shoot("dungeons/gold_exit");
  EXPECT_FALSE(has("btn_exit_copy"));
  tap("leaveButton");
  // Asks again while the question is open; if that added a second one, a single cancel would leave
  // it behind.
  raise(COPY_SHOW_EXIT_ALERT, {});
  tap("取消");
  wait();
  EXPECT_FALSE(has("离开副本"));
  raise(COPY_SHOW_EXIT_ALERT, {});
  // The same event with hide set closes the question without an answer.
  raise(COPY_SHOW_EXIT_ALERT, {.hide = true});
  EXPECT_TRUE(copyCache().isInCopy({ECopyType::ECopyTower}));
  tap("leaveButton");
  wait();
  tap("确定");
  waitForScene();
  EXPECT_FALSE(copyCache().isInCopy());

  // Another role logs in from inside the arena and must find neither the visit nor its window,
  // just one free challenge.
  raise(VIP_COPY_ENTER_RES, {5, 5});
  enterGame(newRole("石头"));
  EXPECT_FALSE(copyCache().isInCopy() || has("vip_entrance"));
  EXPECT_EQ(copyCache().goldCopyCache.getChallengeTimes(), 1);
}
