/*
 * Plays the texts and effects that float over the map and checks where they are after a given
 * time, which of them wait for others, and that they remove themselves. Each test starts them in
 * one go and then lets time pass in steps, so the waits within a test add up. Places are counted
 * from the king's feet. The last two tests mainly take pictures, which need the effects at a
 * certain moment of their course.
 */
#include "WorldTest.h"
#include "app/gamebase/pvui/public/GlobalUtilUI.h"
#include "app/managers/ResManager.h"
#include "app/modules/Map/MapEvents.h"
#include "app/modules/Map/Utils/FlyTextUtil.h"
#include "config/Skills.h"

using namespace MapDefines::FlyTextUtil;
using pv::Point;

namespace {

class FlyTexts : public WorldTest {
 protected:
  void SetUp() override { enterAt({VILLAGE, 14, 18}); }
  static MapPoint beside(double x, double y) {
    const MapPoint& feet = king().getPixelPos();
    return {feet.mapId, feet.x + x, feet.y + y};
  }
};
using FlyTextScreens = FlyTexts;

}  // namespace

TEST_F(FlyTexts, FlyTheirWayAndRemoveThemselves) {
  const MapPoint start = beside(0, 0);
  playHurtEffect({.text = "-7", .fntName = "fight_hurt_txt_normal", .pixelPos = start});
  playHurtEffect({.moveAngle = M_PI / 2, .text = "+9", .fntName = "exp", .isFlyUp = true, .pixelPos = start});
  playExpEffect(start, 35);
  // Without a skill there is nothing to name; the call just has to survive the null pointer.
  playSkillNameTextEffect(nullptr, true);
  playSkillNameTextEffect(skillReader::getSkillConfig(35002), true);
  playPetSkillNameTextEffect(skillReader::getSkillConfig(35003), start);
  // Checked before time passes: this text starts 40 above the feet.
  EXPECT_EQ(find("EXP+35")->getPosition(), beside(0, 40).point());
  wait(0.35);
  // After 0.35 s the plain text is 120 to the side, while the one with the angle of a quarter turn
  // is 55 straight up.
  EXPECT_LT(Point::distance(find("-7")->getPosition(), beside(120, 0).point()), 0.01);
  EXPECT_LT(Point::distance(find("+9")->getPosition(), beside(0, 55).point()), 0.01);
  EXPECT_EQ(find("劈柴刀")->getScale(), 1);
  // Now 0.77 s have passed: the rising text is gone, the other still fades. The last check comes
  // at 1.57 s.
  wait(0.42);
  EXPECT_TRUE(has("-7"));
  EXPECT_FALSE(has("+9"));
  wait(0.8);
  EXPECT_FALSE(has("-7") || has("EXP+35") || has("劈柴刀") || has("点水剑"));
}

TEST_F(FlyTexts, PowerAndAttributesWaitForTheLevelUpAndThenShowTheLastPair) {
  playUpgradeEffect();
  playFPTextEffect(1000, 1040);
  playFPTextEffect(1040, 1300);
  playKingAttrChangeEffect("攻击", 12);
  // At 1.9 s the level-up is over and nothing has followed yet. At 2.3 s the first pair is on
  // show, at 3.4 s the second with its gain of 1300 - 1040 = 260, and at 4.4 s the screen is
  // empty.
  wait(1.9);
  EXPECT_FALSE(hasLevelUpgradeEffect() || has("powerChange") || has("攻击+12"));
  wait(0.4);
  EXPECT_TRUE(has("powerChange/1040") && has("攻击+12"));
  wait(1.1);
  EXPECT_TRUE(has("powerChange/1300") && has("powerChange/+260"));
  wait(1);
  EXPECT_FALSE(has("powerChange") || has("effect_levelup1") || has("effect_levelup2"));
}

TEST_F(FlyTexts, APetsPowerWaitsForThePlayersButNotForAChangeOfNothing) {
  playFPTextEffect(1000, 990);
  playFPTextEffect(50, 60, /*isPetPower=*/true);
  waitFor("powerChange/-10", 1);
  waitFor("powerChange/+10", 3);
  wait(2);
  // From 5 to 5 is no change, so it takes no turn and the pet's text shows without a wait.
  playFPTextEffect(5, 5);
  playFPTextEffect(60, 70, /*isPetPower=*/true);
  EXPECT_TRUE(has("powerChange/60"));
}

TEST_F(FlyTextScreens, LevelUpBirthAndDeath) {
  playUpgradeEffect();
  wait(0.8);
  for (const auto& [effect, x] : {std::pair{"boss_born", -230}, {"boss_dead", 230}}) {
    const MapPoint place = beside(x, 0);
    const auto node =
        GlobalUtil::playEffect({.x = place.x, .y = place.y, .src = {ResManager::getRes("map", effect)}});
    // playEffect() only returns the node; the event hands it to the map.
    EventDispatcher::dispatchEvent(EventType::MAP_ADD_NODE_TO_MAP, {node});
  }
  for (int frame = 1; frame <= 8; ++frame) {
    // The pictures run from 0.93 s to 1.84 s after the level-up began, and so end before the
    // effect does.
    wait(0.13);
    picture("flyTexts/levelUp_" + std::to_string(frame) + ".png");
  }
}

TEST_F(FlyTextScreens, PowersAndRounds) {
  playFPTextEffect(68000, 68420);
  showFPPetTextEffect(1240, 40);
  showFPPetTextEffect(1260, 20);
  showRingInfo(12, /*isBoss=*/false);
  wait(1.4);
  picture("flyTexts/powers.png");
  wait(1.3);
  EXPECT_FALSE(has("petPowerChange") || has("roundBanner"));
}
