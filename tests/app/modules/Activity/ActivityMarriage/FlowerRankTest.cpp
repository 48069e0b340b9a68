/*
 * Pushes a flower toplist with gaps and checks how the page fills its places, and that the list of
 * received flowers leaves the page of given ones alone.
 */
#include "ActivityTest.h"
#include "app/modules/Player/PlayerCache.h"
#include "schema/remote/command.h"
#include "schema/remote/gamemsgex.h"

using FlowerToplists = ActivityTest;
using Proto::Command::EPublicCommand;
using Proto::Game::SSeqKillBossInfo;

static constexpr int GIVEN = 2031;

TEST_F(FlowerToplists, EachPlaceShowsItsHolderAndFollowsThePushes) {
  activity(GIVEN).progress.set("num", 0);
  enterGame();
  openActivity(GIVEN);
  const auto send = [&](EPublicCommand command, int count) {
    // Rows carry their own place: 1, 3 and 12. Place 2 must stay empty instead of being filled by
    // the next row, and the player is found by entity id.
    role().push(command,
                SSeqKillBossInfo{
                    .killNum = 7,
                    .killBossInfos = {
                        {{.name = "甲"}, 1, count},
                        {{.name = "丙"}, 3, 20},
                        {{.entityId = Cache::playerCache().getEntityId(), .name = role().name()}, 12, 8}}});
    wait();
  };
  send(EPublicCommand::ECmdPublicSendFlowerPushData, 77);
  EXPECT_TRUE(has("送出77朵"));
  EXPECT_TRUE(has("丙"));
  EXPECT_TRUE(has("需送花9朵")) << "nobody holds the second place";
  EXPECT_TRUE(has("我的名次：12")) << "beyond the rewards";
  EXPECT_TRUE(has("我送出8朵"));
  send(EPublicCommand::ECmdPublicRecvFlowerPushData, 78);
  EXPECT_FALSE(has("送出78朵")) << "the other toplist";
}
