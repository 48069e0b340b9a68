// Formations: learning, upgrading, the two line-ups, and who stands beside the role in a fight.
#include "rules/Formations.h"

#include <set>

#include "Rules.h"
#include "config/Formations.h"
#include "config/Items.h"
#include "config/Skills.h"
#include "rules/Knights.h"
#include "rules/estate/Estate.h"
#include "rules/fight/Fights.h"
#include "schema/binary/battlearray.h"

namespace standin {
namespace {

using LineUp = ServerRetBattleArrayPosInfo;

// State of one role. Formation::NONE is learned from the start, so the first line-ups already name
// a formation that the role knows. saveLineUp keeps it that way by storing only what checkLineUp
// has passed, and lineUpForFight counts on it when it looks up the level.
struct Formations {
  std::map<int, CommZFData> learned = {{Formation::NONE, {.id = Formation::NONE, .level = 1}}};
  LineUp attack = {.battleArrayId = Formation::NONE,
                   .actorPosIdx = 2};  // alone, in the middle of the front row
  // Copies the value above, so attack has to be declared before defence.
  LineUp defence = attack;
  SAVED(Formations, learned, attack, defence);
};

// A row whose id is 0 counts as no formation. The default line-ups pass through here too, so
// Formation::NONE needs a row with an id of its own.
const Formation& formationRow(std::int64_t id) {
  const Formation& row = battlearrayReader::get(id);
  require(row.id != 0, "没有这种阵法");
  return row;
}

// Returns the stored entry itself, so upgrade can write through it. The check comes first because
// at() would throw its own exception, not a refusal with a text for the player.
CommZFData& learnedFormation(Role& role, const Formation& row) {
  require(knowsFormation(role, row.id), "尚未学会" + row.name);
  return role.state<Formations>().learned.at(row.id);
}

// The type is a plain number from the request. Without the check, any unknown value would end up
// at the defence line-up.
LineUp& lineUpOf(Role& role, std::uint8_t type) {
  require(LineUpType{type} == LineUpType::attack || LineUpType{type} == LineUpType::defence, "没有这种阵容");
  auto& formations = role.state<Formations>();
  return LineUpType{type} == LineUpType::attack ? formations.attack : formations.defence;
}

// Carries the line-up for attack only. The client gets the one for defence by asking with
// ClientGetBattleArrayPosInfo.
void sendFormations(Role& role) {
  const auto& formations = role.state<Formations>();
  ServerRetBattleArrayInfo info{.zfPosList = formations.attack.zfPosList,
                                .battleArrayId = formations.attack.battleArrayId,
                                .actorPosIdx = formations.attack.actorPosIdx};
  for (const auto& [id, learned] : formations.learned) info.zfList.push_back(learned);
  for (const int id : teamOf(role)) info.teamList.push_back(static_cast<std::uint32_t>(id));
  role.send(info);
}

// Line-ups

void checkLineUp(Role& role, const ClientSaveBattleArrayData& ask) {
  const Formation& row = formationRow(ask.battleArrayId);
  // Called for its refusal alone: the formation must have been learned.
  learnedFormation(role, row);
  require(row.hasPosition(ask.actorPosIdx), "自己必须站在阵中");
  // The comparison is strict because the role takes one of the places itself. With a limit of
  // five, four knights pass and a fifth is refused.
  require(row.id != Formation::NONE || std::ssize(ask.zfPosList) < Formation::MOST_UNITS_OF_NONE,
          "不结阵时最多五人上场");
  // A copy of the team from which each placed knight is struck off. The same test thus refuses a
  // stranger and a knight who is listed twice.
  std::vector<int> unplaced = teamOf(role);
  // The role's own position is taken from the start, so no knight can be put on it.
  std::set<int> taken = {ask.actorPosIdx};
  for (const CommZFPosData& knight : ask.zfPosList) {
    require(std::erase(unplaced, static_cast<int>(knight.id)) > 0, "这位侠客不能上阵");
    // The text is put together even if the knight is at home, so each member of the team needs a
    // row. The test above has to come first, since it lets only members through.
    require(!isAway(role, knight.id), knighterrantconfig::find(knight.id)->name + "正在外办差，还没回来");
    // insert() reports false for a position that is already in the set, which refuses two knights
    // on one spot.
    require(row.hasPosition(knight.posIdx) && taken.insert(knight.posIdx).second, "这个位置不能站人");
  }
}

/// The answer is what is stored, also after a refusal.
LineUp saveLineUp(Role& role, const ClientSaveBattleArrayData& ask) {
  // Stays outside the try block: for an unknown type there is no stored line-up to answer with.
  LineUp& lineUp = lineUpOf(role, ask.battleArrayType);
  try {
    checkLineUp(role, ask);
  } catch (const Refusal& refusal) {
    // checkLineUp changes nothing, so this is still the line-up from before the request.
    refuse(lineUp, refusal.what());
  }
  role.tip("布阵已保存");
  return lineUp = {
             .zfPosList = ask.zfPosList, .battleArrayId = ask.battleArrayId, .actorPosIdx = ask.actorPosIdx};
}

/// Newcomers expect their first companion to fight beside them, without knowing of formations.
void placeFirst(Role& role, const KnightRecruited& recruited) {
  auto& formations = role.state<Formations>();
  // Once both line-ups hold a knight, a further recruit changes nothing and nothing is sent.
  if (!formations.attack.zfPosList.empty() && !formations.defence.zfPosList.empty()) return;
  for (LineUp* lineUp : {&formations.attack, &formations.defence}) {
    // Each line-up is judged by itself, so one that the player has filled stays as it is while the
    // empty one gets the newcomer.
    if (!lineUp->zfPosList.empty()) continue;
    const std::vector<int>& positions = formationRow(lineUp->battleArrayId).posList;
    // Takes the first position in the order of the row that the role doesn't hold. The result is
    // used unchecked, so the formation must have at least two positions.
    const auto free = std::ranges::find_if(positions, [&](int each) { return each != lineUp->actorPosIdx; });
    lineUp->zfPosList = {
        {.id = static_cast<std::uint32_t>(recruited.id), .posIdx = static_cast<std::uint8_t>(*free)}};
  }
  sendFormations(role);
  refreshKnight(role, recruited.id);  // formations alone refresh no open screen
}

// Clears the knight from both line-ups, because checkLineUp accepts members of the team only. The
// formation and the role's own position stay.
void takeOffLineUps(Role& role, const KnightLeftTeam& left) {
  auto& formations = role.state<Formations>();
  for (LineUp* lineUp : {&formations.attack, &formations.defence})
    std::erase_if(lineUp->zfPosList,
                  [&](const CommZFPosData& each) { return std::cmp_equal(each.id, left.id); });
  sendFormations(role);
}

// Learning and upgrading

void learn(Role& role, const ClientLearnBattleArray& ask) {
  const Formation& row = formationRow(ask.battleArrayId);
  // Has to come before the payment, since teachFormation returns silently for a known formation
  // and the material would be gone for nothing. It also stops Formation::NONE, which every role
  // knows.
  require(!knowsFormation(role, row.id), "已经学会" + row.name);
  take(role, {item(row.learnMaterial)});
  teachFormation(role, row.id);
}

/// A guid only names the item, and its count may span several stacks. Nothing is taken beyond the last level.
ServerSendBattleArrayInfo upgrade(Role& role, const ClientUpLevelBattleArray& ask) {
  const Formation& row = formationRow(ask.battleArrayId);
  CommZFData& learned = learnedFormation(role, row);
  // Experience is a running total over all levels and isn't reset at a new one. The total for the
  // last level is therefore the most that can be of use.
  const std::int64_t most = row.expAt(row.maxLevel());
  std::int64_t total = learned.levelExp;
  require(total < most, row.name + "已经练到顶了");
  // Collects the whole price first, so that one wrong material refuses the request before anything
  // is taken.
  std::vector<Cost> price;
  for (const CommConsumeData& chosen : ask.guidDatalist) {
    if (chosen.count == 0 || total >= most) continue;
    const int itemId = rowOf(stackOf(role, chosen.guid)).id;
    const auto material = std::ranges::find(row.upItems, itemId, &Formation::Material::id);
    require(material != row.upItems.end(), "这不是升级材料");
    // Rounds up to the number that reaches the last level. If 250 points are missing and each item
    // adds 100, (250 + 99) / 100 gives 3, even if the player chose 10.
    const auto count =
        std::min<std::int64_t>(chosen.count, (most - total + material->addExp - 1) / material->addExp);
    price.push_back(item(itemId, count));
    total += count * material->addExp;
  }
  // Empty if nothing was chosen or all counts were 0.
  require(!price.empty(), "请选择升级材料");
  take(role, price);
  // The last item may overshoot, as 300 points do where 250 were missing, and the surplus is cut
  // off. The loop below can climb several levels at once.
  learned.levelExp = static_cast<std::uint32_t>(std::min(total, most));
  while (learned.level < row.maxLevel() && total >= row.expAt(learned.level + 1)) ++learned.level;
  return {learned};
}

// Fights

Combatant combatantOf(const KnightData& knight, int position) {
  using enum PropertyIndex;
  const KnightRow& row = *knighterrantconfig::find(knight.id);
  // Fighters hold int, so each attribute is narrowed here.
  const auto value = [&knight](PropertyIndex attribute) {
    return static_cast<int>(attributeOf(knight, attribute));
  };
  // A knight enters each fight with full life, and P_MP serves both as his force and as its
  // maximum. The P_OUT and P_IN values are added up, because a fighter has one attack and one
  // defence.
  Combatant fighter{.entityId = row.id,
                    .name = row.name,
                    .modelId = row.modelId,
                    .level = knight.level,
                    .slot = position,
                    .hp = value(P_MAXHP),
                    .maxHp = value(P_MAXHP),
                    .mp = value(P_MP),
                    .maxMp = value(P_MP),
                    .attack = value(P_OUT_ATTACK) + value(P_IN_ATTACK),
                    .defence = value(P_OUT_DEFENCE) + value(P_IN_DEFENCE),
                    .attackSpeed = value(P_ATTACK_SPEED),
                    .critRate = value(P_CRITRATE),
                    .dodgeRate = value(P_DODGERATE),
                    .parryRate = value(P_RESISTRATE),
                    .hitRate = value(P_HITRATE),
                    .critGuard = value(P_DEFCRITRATE),
                    .relief = value(P_DAMAGE_DERATE)};
  // Skills without a row and those of the two classes below are left out. The others take the
  // level of the knight.
  for (const int skillId : row.skills) {
    const Skill* skill = skillReader::getSkillConfig(skillId);
    if (skill && skill->skillClass != number(ESkillMethodType::smMethodNeiGong) &&
        skill->skillClass != number(ESkillMethodType::smMethodQingGong))
      fighter.skills.push_back({skillId, knight.level});
  }
  return fighter;
}

/// Fights know one attack and one defence, and no other attribute that a position grants.
void addBonuses(Combatant& fighter, const Formation& row, int level) {
  using enum PropertyIndex;
  // Depends on the slot, so the fighter must have his position before this runs.
  const auto bonus = [&](PropertyIndex attribute) {
    return row.bonusAt(fighter.slot, number(attribute), level);
  };
  fighter.attack += bonus(P_OUT_ATTACK) + bonus(P_IN_ATTACK);
  fighter.defence += bonus(P_OUT_DEFENCE) + bonus(P_IN_DEFENCE);
}

void lineUpForFight(Role& role, const LineUpAsked& asked) {
  const LineUp& lineUp = role.state<Formations>().attack;
  const Formation& row = formationRow(lineUp.battleArrayId);
  // The first fighter is the role, so the list must not be empty here.
  asked.fighters.front().slot = lineUp.actorPosIdx;
  // A knight may have left on an errand after the line-up was saved. He keeps his place in it but
  // sits this fight out.
  for (const CommZFPosData& knight : lineUp.zfPosList)
    if (!isAway(role, knight.id))
      asked.fighters.push_back(combatantOf(recruitedKnight(role, knight.id), knight.posIdx));
  // Comes last, when all fighters have their slots. The role gets the bonus of its position as
  // well.
  for (Combatant& fighter : asked.fighters) addBonuses(fighter, row, learnedFormation(role, row).level);
}

/// One formation half trained and one fully; the manual of the last is in the bag. One knight waits in the
/// column.
void giveSamples(Role& role, const DemoRoleCreated&) {
  // Leaves a role alone that knows the formation already, so its progress and line-ups aren't
  // overwritten.
  if (knowsFormation(role, 2)) return;
  auto& formations = role.state<Formations>();
  formations.learned[2] = {.id = 2, .level = 3, .levelExp = 820};
  formations.learned[3] = {.id = 3, .level = 5, .levelExp = 4000};
  // Written straight into the state, past checkLineUp, so the positions must be valid and distinct
  // by hand. Knight 1012 is missing here and stands only in the defence.
  formations.attack = {.zfPosList = {{1011, 4}, {1014, 6}, {1015, 9}}, .battleArrayId = 2, .actorPosIdx = 2};
  formations.defence = {
      .zfPosList = {{1014, 1}, {1011, 3}, {1015, 7}, {1012, 9}}, .battleArrayId = 3, .actorPosIdx = 5};
}

}  // namespace

bool knowsFormation(Role& role, int id) { return role.state<Formations>().learned.contains(id); }

bool isInAttackLineUp(Role& role, std::int64_t knightId) {
  return std::ranges::count(role.state<Formations>().attack.zfPosList, knightId, &CommZFPosData::id) > 0;
}

bool isInLineUp(Role& role, std::int64_t knightId) {
  return isInAttackLineUp(role, knightId) ||
         std::ranges::count(role.state<Formations>().defence.zfPosList, knightId, &CommZFPosData::id) > 0;
}

void teachFormation(Role& role, int id) {
  // Comes before the test for known formations, so an id without a row is refused and doesn't
  // enter the map.
  const Formation& row = formationRow(id);
  if (knowsFormation(role, id)) return;
  const CommZFData learned{.id = static_cast<std::uint32_t>(id), .level = 1};
  role.state<Formations>().learned[id] = learned;
  role.send(ServerSendBattleArrayInfo{learned});
  role.tip("学会了" + row.name);
}

void addFormationRules(GameServer& server) {
  server.on([](Role& role, const ClientGetBattleArrayInfo&) { sendFormations(role); });
  // The lambda returns a copy of the stored line-up, which becomes the answer.
  server.on(
      [](Role& role, const ClientGetBattleArrayPosInfo& ask) { return lineUpOf(role, ask.battleArrayType); });
  server.on(saveLineUp);
  server.on(learn);
  server.on(upgrade);
  server.onEntry(Entry::formations, sendFormations);
  server.listen(placeFirst);
  server.listen(takeOffLineUps);
  server.listen(lineUpForFight);
  server.listen(giveSamples);
}

}  // namespace standin
