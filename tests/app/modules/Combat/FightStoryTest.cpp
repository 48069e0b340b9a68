// A new player's first fights, by taps alone.
#include "StoryTest.h"
#include "app/managers/ModuleManager.h"
#include "app/modules/Quest/QuestCache.h"
#include "rules/Quests.h"
#include "rules/Skills.h"
#include "rules/scene/Stage.h"

using namespace standin;

namespace {

constexpr int BADGER_QUEST = 2, HILL = 1100001, RUFFIAN = 611, DARTS = 35006;

using FightStory = StoryTest;

}  // namespace

TEST_F(FightStory, BadgersAreBeatenARuffianIsNotAndASkillIsTakenAlong) {
  // The role starts as if the first quest were behind it. The darts are known but lie in no slot,
  // which the end of the test depends on.
  skipQuest(role(), 1);
  raiseToLevel(role(), 2);
  setSkill(role(), DARTS);
  enterGame();
  wait(2.5);
  playBadgerQuest();
  EXPECT_TRUE(isQuestDone(role(), BADGER_QUEST));

  wait(3);
  ModuleManager::closeAllRunningLayer();  // the new level's window
  moveToScene(role(), HILL, {14, 22});
  // With so little life the ruffian wins, and the free revival can be checked: it gives back half
  // of the full life.
  setProperty(role(), Define::PropertyIndex::P_HP, 40);
  wait(4);
  tapNpc(RUFFIAN);
  watchFight();
  press("freeLiveBtn");
  EXPECT_EQ(role().actor.hp, role().actor.maxHp / 2);

  press("btn_pack");
  press("pake_btn_4");
  // The drag puts the skill into the second slot, and the next fight must show it there and use
  // it.
  drag(middleOf("list/飞蓑/../icon"), middleOf("slot_2") + pv::Point{0, 20});
  wait();
  press("skillWindow/close");
  tapNpc(RUFFIAN);
  waitFor("Skill_2/飞蓑");
  waitFor("skillBanner/飞蓑");
}
