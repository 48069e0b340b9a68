/*
 * Raises the events that screens send to the player's controller and checks what reaches the
 * server, the cache and the screen. It covers a new name, the server's time, the constellation
 * page and the photo. A photo goes to the back end first and to the game server only after a good
 * answer. The photo tests therefore answer for either side and compare the number of the photo,
 * the stored files and the tip.
 */
#include "BackEnd.h"
#include "GameTest.h"
#include "Heard.h"
#include "app/common/CustomPhotoConfig.h"
#include "app/gamebase/mvc/GameController.h"
#include "app/gamebase/queries/GalaxyQueries.h"
#include "app/managers/FlowManager.h"
#include "app/managers/LayerManager.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Player/PlayerController.h"
#include "app/modules/Public/Cache/ServerTimeCache.h"
#include "app/modules/Public/ViewEvents.h"
#include "engine/files/EngineUtil.h"
#include "rules/Profile.h"
#include "schema/binary/common.h"
#include "schema/remote/interactive.h"
#include "schema/remote/role.h"

using namespace EventType;
using Cache::playerCache;
using EventDispatcher::dispatchEvent;
using testing::ElementsAre;
using testing::IsEmpty;
using Player = GameTest;

TEST_F(Player, GetsANewNameUnlessItIsTaken) {
  enterGame();
  Heard closed(PUBLIC_CLOSE_VIEW);
  // This name belongs to another role, so the server refuses it and the window stays open for
  // another try.
  dispatchEvent(RENAME_HERO, {demoRole().name()});
  settle();
  EXPECT_THAT(closed, IsEmpty());

  dispatchEvent(RENAME_HERO, {"听雨"});
  settle();
  EXPECT_EQ(playerCache().getRoleName(), "听雨");
  waitFor("king/听雨");
  EXPECT_EQ(server().world.findRole("听雨"), &role());
  ASSERT_EQ(closed.size(), 1u);
  EXPECT_EQ(closed[0].viewPath, UIMap::HERO_RENAME);
}

TEST_F(Player, LearnsTheServersTimeAndAge) {
  enterGame();
  // The day on which the server opens counts as 1, so two days later it is day 3. The second entry
  // brings the new number.
  skipTime(2 * 24 * 60 * 60);
  enterGame();
  EXPECT_EQ(playerCache().getOpenDay(), 3);

  server().push(Protos::ServerSendServerTime{.current_time = 1000});
  settle();
  EXPECT_EQ(Cache::serverTimeCache().getServerTime(), ServerTimeCache::secondTimeToTime(1000));
}

TEST_F(Player, TheConstellationPageWaitsForItsDataAndNeedsStarSoulsOpen) {
  enterGame();
  // Says that the page still lacks its data. The request then only raises GALAXY_GET, and the
  // opening goes on when onSuccess is called.
  featureQueries<GalaxyQueries>().isGalaxyNeedInit.answer(true);
  Heard loads(GALAXY_GET);
  dispatchEvent(PLAYER_OPEN_VIEW, {.index = PlayerOpenView::CONSTELLATION, .isStarSoul = true});
  ASSERT_EQ(loads.size(), 1u);
  loads[0].onSuccess();
  waitFor("星魂尚未开启");
  // Raised while the window is closed. It is not kept for later either: after the opening only
  // skill 2 arrives.
  dispatchEvent(SKILL_UPGRADE_SKILL_REQ, {1});
  EXPECT_FALSE(ModuleManager::isOpened(ModuleType::PLAYER));

  dispatchEvent(PLAYER_OPEN_VIEW);
  EXPECT_TRUE(ModuleManager::isOpened(ModuleType::PLAYER));
  dispatchEvent(SKILL_UPGRADE_SKILL_REQ, {2});
  settle();
  const auto upgrades = server().received.all<Proto::Game::IRoleProxy::upgradeSkill>();
  ASSERT_EQ(upgrades.size(), 1u) << "only the open window asks";
  EXPECT_EQ(upgrades[0].oldSkillId, 2);
}

namespace {

class PhotoUpload : public GameTest {
 protected:
  void upload() {
    // The file has to be there before the event, which carries only its path.
    EngineUtil::write(CustomPhotoConfig::getTempPhotoPath(), "picture");
    dispatchEvent(CUSTOM_PHOTO_UPLOAD_REQ, {CustomPhotoConfig::getTempPhotoPath()});
  }
  void answerWith(pv::Http::Answer reply) {
    // The reply is captured by value, because the question is asked after this method has
    // returned.
    answer(given.agent.photoURL, [reply](const pv::Http::Question&) { return reply; });
  }
  std::vector<std::string> storedPhotos() {
    return EngineUtil::filesBelow(*CustomPhotoConfig::getRootPhotoPath(role().id()));
  }
};

}  // namespace

TEST_F(PhotoUpload, ReachesBackEndAndServerAndIsUndoneByTheDefaultHead) {
  BackEnd backEnd;
  given.agent.photoURL = backEnd.address() + "photo";
  answer(given.agent.photoURL, {});
  enterGame();
  const std::string oldPhoto =
      CustomPhotoConfig::getPhotoPath(role().id(), CustomPhotoConfig::BIG, 1)->file();
  // A picture of an earlier upload. The new one has to replace it, so that only a single file is
  // found below.
  EngineUtil::write(oldPhoto, "old");
  upload();
  waitFor("头像已更换");
  const int photo = playerCache().getPhoto();
  EXPECT_EQ(standin::photoOf(role()), photo);
  EXPECT_EQ(backEnd.questions().back().body, "picture");
  const std::string stored =
      CustomPhotoConfig::getPhotoPath(role().id(), CustomPhotoConfig::BIG, photo)->file();
  EXPECT_THAT(storedPhotos(), ElementsAre(stored));
  EXPECT_EQ(EngineUtil::read(stored), "picture");

  // Without a path the default head is meant. The back end is not asked again, the number goes
  // back to 0 on both sides and the stored file is deleted.
  dispatchEvent(CUSTOM_PHOTO_UPLOAD_REQ);
  waitFor("已换回默认头像");
  EXPECT_EQ(backEnd.questions().size(), 1u);
  EXPECT_EQ(standin::photoOf(role()), 0);
  EXPECT_EQ(playerCache().getPhoto(), 0);
  EXPECT_THAT(storedPhotos(), IsEmpty());
}

TEST_F(PhotoUpload, EachFailureIsToldWithItsReason) {
  enterGame();
  // Only the last case gets as far as this refusal; the others have already failed at the back
  // end's answer.
  server().replace(
      [](standin::Role&, const Proto::Game::IInteractiveProxy::updatePicDt&) { standin::refuse("", 77); });
  // The number in brackets tells where it failed: -6 is the back end's own code, -1 an answer that
  // cannot be read, 0 an empty one, 22 a failed status, and 77 the game server's refusal after the
  // back end had agreed.
  const std::pair<pv::Http::Answer, const char*> cases[] = {
      {{.body = R"({"code": -6})"}, "头像上传失败：今天上传的次数已用完（-6）"},
      {{.body = "<html>"}, "头像上传失败：图片已损坏（-1）"},
      {{.body = ""}, "头像上传失败：网络异常（0）"},
      {{.status = 500}, "头像上传失败：网络异常（22）"},
      {{.body = R"({"code": 1, "lastSavedTime": 5})"}, "头像上传失败：网络异常（77）"},
  };
  for (const auto& [reply, tip] : cases) {
    answerWith(reply);
    upload();
    waitFor(tip);
  }
  EXPECT_EQ(playerCache().getPhoto(), 0);
}

TEST_F(PhotoUpload, AnAnswerAfterLeavingTheGameIsDropped) {
  enterGame();
  answerWith({.body = R"({"code": 1, "lastSavedTime": 5})"});
  Heard results(CUSTOM_PHOTO_UPLOAD_RES);
  upload();
  FlowManager::backToLogin();
  // Long enough for a late answer to arrive; the listener must still have heard nothing.
  wait(11);
  EXPECT_THAT(results, IsEmpty());
}
