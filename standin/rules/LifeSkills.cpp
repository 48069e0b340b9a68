// Levels of the life skills, decomposition, faces and weapon mastery.
#include "rules/LifeSkills.h"

#include "Rules.h"
#include "config/Items.h"
#include "config/Scenes.h"
#include "rules/Equipment.h"
#include "rules/fight/Fights.h"
#include "rules/scene/Riding.h"
#include "rules/scene/Stage.h"
#include "schema/binary/lifeskill.h"

namespace standin {
namespace {

// Keeps a role's life skills and learned faces, and feeds experience into the skills from their
// uses. Taking equipment apart, changing face and winning fights all end in practiseLifeSkill,
// which does the levelling, stores the result and tells the client. The same call with no
// experience is how a skill is learned. Changing face runs on two session timers, one until the
// face is put on and one until it wears off, and getting into a carriage cancels both.
constexpr int EXP_PER_USE = 10;  // a piece taken apart, a foe beaten
constexpr double FACE_SECONDS = 600;

struct LifeSkills {
  // A skill has an entry once it is learned, and its level is then at least 1.
  std::map<int, CommLifeSkillData> byId;
  std::vector<CommChangeFaceData> faces;
  SAVED(LifeSkills, byId, faces);
};

// These belong to the session and aren't saved. An id stays here after its timer has run.
struct FaceChange {
  Timers::Id start = 0, end = 0;
};

ServerRepLifeSkillInfo listSkills(Role& role, const ClientReqLifeSkillInfo&) {
  ServerRepLifeSkillInfo info;
  for (const auto& [id, skill] : role.state<LifeSkills>().byId) info.LifeSkillList.push_back(skill);
  return info;
}

void learnSkill(Role& role, const ClientReqLearningLifeSkill& ask) {
  const auto id = static_cast<int>(ask.id);
  require(lifeskillconfig::find(id), "没有这门技艺");
  require(lifeSkillLevel(role, id) == 0, "已经学会了");
  // Only the weapon masteries ask for a role level; with a limit of 0 the next check lets the
  // others pass.
  const int limit = LifeSkill::isMastery(id) ? lifeskillconfig::weaponLimit() : 0;
  require(role.actor.level >= limit, std::to_string(limit) + "级才能学");
  practiseLifeSkill(role, id, 0);
}

ServerRepResolveEquipment decompose(Role& role, const ClientReqResolveEquipment& ask) {
  // Read once, so the whole batch is judged and paid at this level even if the work raises it; the
  // tip compares against it too.
  const int level = lifeSkillLevel(role, LifeSkill::DECOMPOSE);
  require(!ask.guid_list.empty(), "请选择要分解的装备");
  Trade deal;
  std::int64_t points = 0;
  for (const std::int64_t guid : ask.guid_list) {
    const Stack piece = stackOf(role, guid);
    require(resolveitems::accepts(rowOf(piece), level), "还不能分解这件物品");
    deal.takeStacks.push_back({.count = 1, .guid = guid});
    points += resolveitems::yieldOf(rowOf(piece), level);
    // Gems set in the piece come back to the role, and a 0 marks an empty hole.
    for (const std::uint32_t gem : piece.hole)
      if (gem != 0) deal.give.push_back(item(static_cast<int>(gem)));
  }
  deal.give.push_back({number(EAwardType::qatRootExp), 0, points});
  trade(role, deal);
  // Three pieces give 30 experience. This comes after the trade, so a refused trade trains
  // nothing.
  practiseLifeSkill(role, LifeSkill::DECOMPOSE, EXP_PER_USE * static_cast<int>(ask.guid_list.size()));
  role.send(listSkills(role, {}));  // refreshes the life-skill window beneath
  const int risen = lifeSkillLevel(role, LifeSkill::DECOMPOSE);
  role.tip("获得分解值" + std::to_string(points) +
           (risen > level ? "，分解升到" + std::to_string(risen) + "级" : ""));
  return {};
}

bool hasFace(Role& role, std::uint32_t id) {
  return std::ranges::count(role.state<LifeSkills>().faces, id, &CommChangeFaceData::id) > 0;
}

ServerRepChangeFaceInfo listFaces(Role& role, const ClientReqChangeFaceInfo&) {
  return {.changeFaceList = role.state<LifeSkills>().faces};
}

ServerRepChangeFaceInfo learnFace(Role& role, const ClientReqLearnChangeFace& ask) {
  const FaceRow* face = changefaceconfig::find(ask.id);
  require(face, "没有这张面孔");
  require(!hasFace(role, ask.id), "已经学会了");
  const std::int64_t level = face->required(number(ECondType::ctLevel));
  require(role.actor.level >= level, std::to_string(level) + "级才能学");
  require(lifeSkillLevel(role, LifeSkill::CHANGE_FACE) >= face->required(number(ECondType::ctChangeFace)),
          "易容等级不足");
  // Paid before the face is added, so the face isn't stored ahead of its price.
  take(role, face->consumes);
  role.state<LifeSkills>().faces.push_back({.id = ask.id});
  return listFaces(role, {});
}

// Stops a change that is still under way. A face already worn stays on, as its timer is the other
// one.
void stopChangingFace(Role& role) { role.server().cancel(role.session<FaceChange>().start); }

void wearFace(Role& role, std::uint32_t id) {
  const NpcRow* npc = scenesReader::findNpcInfo(static_cast<int>(id));
  require(npc, "没有这张面孔");
  transform(role, npc->modelId);
  Timers::Id& end = role.session<FaceChange>().end;
  // A new face gets its full 600 seconds: put on 500 seconds into an earlier one, it would
  // otherwise be taken off by the old timer after 100.
  role.server().cancel(end);
  end = role.after(FACE_SECONDS, [](Role& self) {
    transform(self, 0);
    self.tip("易容失效，恢复了本来面貌");
  });
}

/// A carriage takes the place of the face, so the face must not end during the ride.
void forgetFace(Role& role, const GotIn&) {
  stopChangingFace(role);
  role.server().cancel(role.session<FaceChange>().end);
}

// The reply only starts the wait; the face, the experience and ServerRepChangeFace follow when the
// timer runs. A ride that begins in between is dealt with by forgetFace.
ServerRepChangeFaceReading changeFace(Role& role, const ClientReqChangeFace& ask) {
  const FaceRow* face = changefaceconfig::find(ask.id);
  require(face && hasFace(role, ask.id), "还没有学会这张面孔");
  require(!isRiding(role), "坐在花车上不能易容");
  // A second request replaces the first, so two changes never run side by side.
  stopChangingFace(role);
  role.session<FaceChange>().start =
      role.after(changefaceconfig::CHANGE_TIME, [id = ask.id, value = face->value](Role& self) {
        wearFace(self, id);
        practiseLifeSkill(self, LifeSkill::CHANGE_FACE, value);
        self.send(ServerRepChangeFace{});
      });
  return {};
}

// The mastery trained is the life skill whose id equals the weaponType of the worn weapon. Beating
// four foes gives 40 experience; a lost fight gives none.
void trainWeapon(Role& role, const FightEnded& fight) {
  if (fight.outcome != FightOutcome::won || role.actor.level < lifeskillconfig::weaponLimit()) return;
  const auto weapon = wornBy(role).find(number(ETIMETYPE::itWeapon));
  if (weapon == wornBy(role).end()) return;
  practiseLifeSkill(role, rowOf(weapon->second).weaponType,
                    EXP_PER_USE * static_cast<int>(fight.kills.size()));
}

void teachCrafts(Role& role, const RoleCreated&) {
  for (const int id : {LifeSkill::REPAIR, LifeSkill::DECOMPOSE, LifeSkill::CHANGE_FACE, LifeSkill::FISHING})
    practiseLifeSkill(role, id, 0);
}

void trainDemoRole(Role& role, const DemoRoleCreated&) {
  // Having faces shows that this was done before; a second run would add the experience again.
  if (!role.state<LifeSkills>().faces.empty()) return;
  constexpr std::pair<int, int> EXPERIENCE[] = {{LifeSkill::DECOMPOSE, 90},
                                                {LifeSkill::CHANGE_FACE, 40},
                                                {LifeSkill::FISHING, 150},
                                                {1, 520},
                                                {2, 2000},
                                                {3, 60},
                                                {4, 180}};
  // Goes straight to practiseLifeSkill, past the level limit that learnSkill sets for masteries.
  for (const auto& [id, amount] : EXPERIENCE) practiseLifeSkill(role, id, amount);
  role.state<LifeSkills>().faces = {{.id = 601}, {.id = 604}};
}

}  // namespace

// Looks without the indexing operator, which would create an entry and make the skill appear in
// the list. 0 means not learned.
int lifeSkillLevel(Role& role, int id) {
  const auto& skills = role.state<LifeSkills>().byId;
  return skills.contains(id) ? skills.at(id).level : 0;
}

// An id without a row is ignored. A new skill starts at level 1, and one call may raise several
// levels: if levels 1 and 2 need 100 and 200, then 520 from nothing leads to level 3 with 220
// left. At the last level experience is dropped and shows as 0.
void practiseLifeSkill(Role& role, int id, int experience) {
  const LifeSkillRow* row = lifeskillconfig::find(id);
  if (!row) return;
  CommLifeSkillData& skill = role.state<LifeSkills>().byId[id];
  int level = std::max<int>(skill.level, 1);
  int gathered = static_cast<int>(skill.exp) + experience;
  for (; level < row->maxLevel() && gathered >= row->expToRise(level); ++level)
    gathered -= row->expToRise(level);
  skill = {.id = static_cast<std::uint32_t>(id),
           .level = static_cast<std::uint16_t>(level),
           .exp = static_cast<std::uint32_t>(level < row->maxLevel() ? gathered : 0)};
  role.send(ServerRepLearningLifeSkill{.id = skill.id, .level = skill.level, .exp = skill.exp});
}

void addLifeSkillRules(GameServer& server) {
  server.on(listSkills);
  server.on(learnSkill);
  server.on(decompose);
  server.on(listFaces);
  server.on(learnFace);
  server.on(changeFace);
  server.on([](Role& role, const ClientReqChangeFaceInterrupt&) { stopChangingFace(role); });
  server.listen(forgetFace);
  server.listen(trainWeapon);
  server.listen(teachCrafts);
  server.listen(trainDemoRole);
}

}  // namespace standin
