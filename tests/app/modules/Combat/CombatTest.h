#pragma once

#include "WorldTest.h"
#include "app/modules/Combat/CombatCache.h"
#include "app/modules/Combat/CombatController.h"
#include "app/modules/Combat/CombatEvents.h"
#include "rules/Skills.h"
#include "rules/fight/Fights.h"

/// Fights that the stand-in plays, and fights whose messages a test pushes by hand.
class CombatTest : public WorldTest {
 protected:
  static constexpr int CRAB = 401010002, BAT = 401030012, BULLY = 401010003, BANDIT = 401010005;
  static constexpr int COMMON = 35001, SABRE = 35002, SWORD = 35003, FIST = 35004, STAFF = 35005,
                       DARTS = 35006;

  static CombatController& combat() {
    return *GameController::getCtrl<CombatController>(ModuleType::COMBAT_FIGHT);
  }
  void enter(standin::Role& played) {
    enterGame(played);
    wait(2.5);
  }
  /// Mounts them from the first slot on.
  void learn(const std::vector<int>& skills) {
    // Slots count from 0 here, while the screen's buttons count from 1: the first skill given is
    // the one under Skill_1.
    for (int slot = 0; const int skillId : skills) {
      standin::setSkill(role(), skillId);
      standin::mountSkill(role(), skillId, slot++);
    }
  }
  void fight(const std::vector<int>& monsters) {
    standin::startFight(role(), {.monsterIds = monsters});
    waitFor("combat");
  }
  void waitForTheMap() {
    waitUntil([] { return !combat().IsFighting(); }, 400);
  }
  /// Gives the role five companions in every fight.
  void bringCompanions() {
    server().listen([](standin::Role&, const standin::LineUpAsked& asked) {
      const char* names[] = {"沈鸥生", "祁小铛", "莫横舟", "乔百味", "岑素弦"};
      for (int i = 0; i < 5; ++i) {
        // The fighters are added to the line-up before the battle begins. Their skills are
        // consecutive ids: i = 0 has 35002 and i = 4 has 35006.
        asked.fighters.push_back({.name = names[i],
                                  .modelId = 1011 + i,
                                  .level = 12,
                                  .hp = 300,
                                  .maxHp = 300,
                                  .attack = 90,
                                  .attackSpeed = 400 + 50 * i,
                                  .critRate = 3000,
                                  .skills = {{SABRE + i, 1, i % 2}}});
      }
    });
  }

  // By hand. The handle of an own fighter is its slot, that of a foe 10 more. All have 100 life.

  void enterScript(const std::vector<int>& handles) {
    // The server knows of no fight in a script, so it must not answer when the client asks to
    // leave one.
    server().ignore<Protos::ClientReqRetreat>();
    server().push(Protos::ServerActorEnterScene{.isFightScene = 1});
    for (const int handle : handles) server().push(fighter(handle));
    wait(1);
  }
  // Handle 2 becomes place 2 on the own side, handle 12 place 2 among the foes. Places therefore
  // run from 1 to 9.
  static Protos::ServerEntityAppear fighter(int handle) {
    return {.entityType = 3,
            .handle = handle,
            .modelId = 30002,
            .entityName = "刀客" + std::to_string(handle),
            .level = 3,
            .standPoint = handle > 10,
            .posIdx = static_cast<std::uint8_t>(handle % 10),
            .hp = 100,
            .maxHp = 100,
            .attackSpeed = 250};
  }
  // Shows the blow only. No life changes until wound() is called.
  void blow(int sender, int target, std::uint32_t skillId = COMMON) {
    server().push(Protos::ServerOtherUseSkillResult{sender, target, {target}, skillId});
  }
  // The life left is not worked out here, so the caller keeps count: 30 damage to a fresh fighter
  // goes with 70. At 0 the fighter also leaves the scene.
  void wound(int handle, int damage, int lifeLeft) {
    server().push(Protos::ServerSendHpChange{handle, -damage});
    server().push(
        Protos::ServerEntityPropertyChange{handle, {{number(Define::PropertyIndex::P_HP), lifeLeft}}});
    if (lifeLeft == 0) server().push(Protos::ServerEntityDisappear{.handle = handle, .entityType = 3});
  }
};
