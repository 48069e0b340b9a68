// Knights: meeting, gifts, recruiting, the team and training. A role meets each knight at the level that its
// row names.
#include "rules/Knights.h"

#include <cmath>

#include "Rules.h"
#include "config/Items.h"
#include "config/Skills.h"
#include "rules/Equipment.h"
#include "rules/Formations.h"
#include "rules/Skills.h"
#include "rules/scene/People.h"
#include "schema/binary/knighterrant.h"

namespace standin {
namespace {

using enum PropertyIndex;
using Attributes = std::map<PropertyIndex, std::int64_t>;

// Holds the knights that a role has met and takes them from known to recruited to a place in the
// team. A request typically copies the stored knight, checks the terms, takes the price, changes
// the copy and hands it to save, which stores it, works out its attributes and tells the client.
// Attributes and power derive from level, aptitude, arts, worn pieces, friendship and bonds, so a
// change to one of these has to be followed by working them out again. Levelling up brings new
// meetings and lets experience held back earlier count.
constexpr int TEAM_SIZE = 8;

struct Knights {
  std::map<int, KnightData> byId;
  SAVED(Knights, byId);
};

// References into this map stay valid while knights are added or saved, but a save changes what
// they show.
std::map<int, KnightData>& knightsOf(Role& role) { return role.state<Knights>().byId; }

const KnightRow& knightRow(std::int64_t id) {
  const KnightRow* row = knighterrantconfig::find(id);
  require(row, "没有这位侠客");
  return *row;
}

KnightStatus statusOf(const KnightData& knight) { return static_cast<KnightStatus>(knight.keStatus); }

const KnightData& knownKnight(Role& role, std::int64_t id) {
  const KnightData* knight = findKnight(role, id);
  require(knight, "还不认识这位侠客");
  return *knight;
}

// Attributes

Attributes naturalAttributes(const KnightRow& row, int level) {
  enum Dimension { attack, life, defence, speed, critical };
  const std::vector<int>& talent = row.dimension;
  return {{P_MAXHP, 120 + level * (10 + 4 * talent[life])},
          {P_MP, 50 + level * 5},
          {P_ATTACK_SPEED, row.attackSpeed},
          {P_OUT_ATTACK, 24 + level * (3 + talent[attack])},
          {P_IN_DEFENCE, 4 + level * talent[defence] / 3},
          {P_OUT_DEFENCE, 6 + level * talent[defence] / 2},
          {P_CRITRATE, 150 * talent[critical]},
          {P_HITRATE, 9500},
          {P_DODGERATE, 80 * talent[speed]}};
}

// Gathers the flat gains and leaves the percentages of friendship to workOutAttributes, which
// needs the sums first. The same kind of attribute may turn up several times; the caller adds them
// up.
std::vector<AttrValue> bonusesOf(Role& role, const KnightData& knight) {
  const KnightRow& row = knightRow(knight.id);
  std::vector<AttrValue> bonuses;
  // Aptitude adds up: a knight of quality 3 has the gains of the first three steps, or fewer if
  // the row lists fewer.
  for (std::size_t step = 0; step < knight.quality && step < row.qualityAttr.size(); ++step)
    bonuses.push_back(row.qualityAttr[step].attr);
  for (const auto& [id, karma] : knighterrantconfig::get().karmasInfos) {
    // A bond holds once its whole group is recruited, in the team or not, and helps the knights
    // whose row lists it.
    const bool holds =
        std::ranges::all_of(karma.keGroup, [&role](int each) { return isRecruited(role, each); });
    if (!holds || std::ranges::count(row.karmas, id) == 0) continue;
    for (const KnightRow::QualityStep& gain : karma.friendIdAttr) bonuses.push_back(gain.attr);
  }
  std::vector<KnownSkill> arts = {
      {.skillId = knight.xinfaSkillId, .layer = knight.xinfaLayer, .level = knight.xinfaLevel}};
  // The arts of the row have no level of their own and grow with the knight.
  for (const int art : row.skills)
    arts.push_back({.skillId = static_cast<std::uint32_t>(art), .level = knight.level});
  for (const KnownSkill& art : arts) std::ranges::copy(attributesOf(art), std::back_inserter(bonuses));
  for (const auto& [type, piece] : wornBy(role, row.id))
    std::ranges::copy(attributesOf(piece), std::back_inserter(bonuses));
  return bonuses;
}

// The order matters: natural values, then flat gains, then rates from points, and last the
// percentages of friendship, which so apply to all that came before. Power is that of the natural
// values plus what getPower makes of the gains.
void workOutAttributes(Role& role, KnightData& knight) {
  Attributes attributes = naturalAttributes(knightRow(knight.id), knight.level);
  // By nature a knight has the power of its life, attack and defences, as a role has.
  std::int64_t power = 0;
  for (const PropertyIndex id : {P_MAXHP, P_OUT_ATTACK, P_IN_DEFENCE, P_OUT_DEFENCE}) power += attributes[id];
  std::vector<AttrValue> gains = bonusesOf(role, knight);
  for (const AttrValue& bonus : gains)
    if (bonus.type != 0) attributes[PropertyIndex{bonus.type}] += bonus.value;
  // A knight begins each fight with all of its inner force, and has one number for both.
  if (const auto most = attributes.extract(P_MAXMP)) attributes[P_MP] += most.mapped();
  for (const auto& [points, rate] : RATED_POINTS)
    if (const auto found = attributes.find(points); found != attributes.end())
      attributes[rate] += RATE_PER_POINT * found->second;
  const int friendLevel = knighterrantconfig::friendshipOf(knight.friendly).level;
  if (const auto* level = knighterrantconfig::get().friendLevel(friendLevel)) {
    for (const auto& [type, percent] : level->ratios) {
      std::int64_t& value = attributes[PropertyIndex{type}];
      // The percentage is rounded down and also goes among the gains, so that it counts for power:
      // 5 percent of 1250 adds 62. An attribute that the knight lacks starts from 0 and gains
      // nothing.
      gains.push_back({type, static_cast<int>(value * percent / 100)});
      value += gains.back().value;
    }
  }

  knight.props.clear();
  for (const auto& [id, value] : attributes)
    knight.props.push_back({.propId = static_cast<std::uint16_t>(id), .propValue = value});
  power += propCfgsReader::getPower(gains);
  // The client adds up all the knights that it knows; one who isn't recruited lends no power.
  knight.fightValue = statusOf(knight) == KnightStatus::known ? 0 : static_cast<std::uint32_t>(power);
}

/// The main interface adds the knights to the role's power, but only when it hears of that.
void repeatPower(Role& role) { setProperty(role, P_FIGHT_VALUE, role.actor.fightValue); }

/// Stores a changed copy and tells the client.
void save(Role& role, KnightData knight) {
  KnightData& stored = knightsOf(role)[static_cast<int>(knight.id)] = std::move(knight);
  workOutAttributes(role, stored);
  role.send(ServerSendKnightErrantInfo{.knightErrantInfo = stored});
  repeatPower(role);
}

// Friendship and the team

void meet(Role& role, const KnightRow& row) {
  save(role, {.id = static_cast<std::uint32_t>(row.id),
              .quality = 1,
              .level = static_cast<std::uint16_t>(row.level),
              .friendly = static_cast<std::uint32_t>(row.friendly),
              .xinfaSkillId = static_cast<std::uint32_t>(row.xinfa),
              .xinfaLevel = 1});
}

// Knights already met are passed over, so it may run at each level without resetting anyone.
void meetKnightsUpTo(Role& role, int level) {
  for (const KnightRow& row : knighterrantconfig::knightErrants())
    if (row.meetLevel <= level && !findKnight(role, row.id)) meet(role, row);
}

/// Takes no more than the last level of friendliness needs.
void giveGifts(Role& role, const ClientReqGiveGift& ask) {
  KnightData knight = knownKnight(role, ask.id);
  const KnightRow& row = knightRow(ask.id);
  // needFriendly is what each level needs beyond the one before, so the sum is the total for the
  // last level.
  std::int64_t most = 0;
  for (const auto& level : knighterrantconfig::get().friendlys) most += level.needFriendly;
  require(knight.friendly < most, "交情已深，不必再送");
  require(!ask.guidDatalist.empty(), "请选择礼物");
  std::int64_t missing = most - knight.friendly;
  std::vector<CommConsumeData> taken;
  for (CommConsumeData chosen : ask.guidDatalist) {
    const ItemRow& gift = rowOf(stackOf(role, chosen.guid));
    require(gift.itemType == ETIMETYPE::itGift, "这不是礼物");
    // Further gifts are still checked for being gifts, but stay with the role.
    if (missing <= 0) continue;
    const std::int64_t value = row.giftValue(gift);
    // Rounds up, so that the last gift may overshoot: with 100 missing and gifts worth 30, (100 +
    // 29) / 30 takes 4 of them. The surplus of 20 is cut off below, where missing counts as no
    // less than 0.
    if (value > 0)
      chosen.count =
          static_cast<std::uint16_t>(std::min<std::int64_t>(chosen.count, (missing + value - 1) / value));
    missing -= value * chosen.count;
    taken.push_back(chosen);
  }
  // The gifts go before the knight is saved, so friendliness isn't stored ahead of its price.
  trade(role, {.takeStacks = taken});
  knight.friendly = static_cast<std::uint32_t>(most - std::max<std::int64_t>(missing, 0));
  save(role, knight);
}

void setStatus(Role& role, std::int64_t id, KnightStatus status) {
  KnightData knight = knownKnight(role, id);
  knight.keStatus = static_cast<std::uint8_t>(status);
  save(role, knight);
}

bool hasRoomInTeam(Role& role) { return std::ssize(teamOf(role)) < TEAM_SIZE; }

/// Renown is only looked at, not spent.
void recruit(Role& role, const ClientRecruitKnightErrant& ask) {
  const KnightData& knight = knownKnight(role, ask.id);
  const KnightRow& row = knightRow(ask.id);
  require(statusOf(knight) == KnightStatus::known, row.name + "已经招募过了");
  for (const Cond& need : row.conds) {
    if (need.cond == ECondType::ctKeFriendly)
      require(knight.friendly >= need.value,
              "友好还差" + std::to_string(need.value - knight.friendly) + "点，先送些礼物吧");
    if (need.cond == ECondType::ctRenown)
      require(role.actor.renown >= need.value, "声望不足，去找掌灯人严守灯祭拜吧");
  }
  // This settles whether there is room, so the status is read again afterwards. The notice goes
  // out from here and not from recruitKnight, because it stands for a recruiting by the player.
  recruitKnight(role, row.id);
  if (statusOf(*findKnight(role, row.id)) == KnightStatus::inTeam) role.notify(KnightRecruited{row.id});
  role.tip(row.name + "愿与你同行");
}

// Listeners hear of it while the knight still counts as in the team; the status changes after
// them.
void dismiss(Role& role, int id) {
  role.notify(KnightLeftTeam{id});
  setStatus(role, id, KnightStatus::recruited);
}

/// No window dismisses a knight, so a full team lets the weakest go who stands in no line-up.
void joinTeam(Role& role, const ClientTeamOpKnightErrant& ask) {
  require(statusOf(recruitedKnight(role, ask.id)) != KnightStatus::inTeam, "已经在队伍中了");
  std::string parting;
  if (!hasRoomInTeam(role)) {
    std::vector<int> team = teamOf(role);
    std::erase_if(team, [&role](int id) { return isInLineUp(role, id); });
    require(!team.empty(), "队伍已满，先从阵中换下一位侠客");
    // Of equals the one with the lowest id goes, because teamOf lists by id and min_element takes
    // the first. The knight who is joining can't be picked, as it isn't in the team yet.
    const int weakest =
        *std::ranges::min_element(team, {}, [&role](int id) { return findKnight(role, id)->fightValue; });
    dismiss(role, weakest);
    parting = "，" + knightRow(weakest).name + "离队歇息";
  }
  setStatus(role, ask.id, KnightStatus::inTeam);
  role.tip(knightRow(ask.id).name + "加入了队伍" + parting);
}

void leaveTeam(Role& role, const ClientKickKnightErrant& ask) {
  require(statusOf(recruitedKnight(role, ask.id)) == KnightStatus::inTeam, "不在队伍中");
  dismiss(role, knightRow(ask.id).id);
}

// Training

void feed(Role& role, const ClientReqUpLevel& ask) {
  // A knight at the role's level is refused here, but one below it may get more than it can use;
  // addKnightExperience keeps the rest.
  require(recruitedKnight(role, ask.id).level < role.actor.level, "侠客的等级不能超过你");
  require(!ask.guidDatalist.empty(), "请选择经验道具");
  const auto& items = knighterrantconfig::get().upLevelItems;
  std::int64_t amount = 0;
  for (const CommConsumeData& chosen : ask.guidDatalist) {
    const auto entry = items.find(rowOf(stackOf(role, chosen.guid)).id);
    require(entry != items.end(), "这不是经验道具");
    // Widened before multiplying, so that a large stack can't overflow an int.
    amount += std::int64_t{entry->second.addExp} * chosen.count;
  }
  trade(role, {.takeStacks = ask.guidDatalist});
  const KnightRow& row = knightRow(ask.id);
  addKnightExperience(role, row.id, amount);
  role.tip(row.name + "获得" + std::to_string(amount) + "经验，现为" +
           std::to_string(findKnight(role, row.id)->level) + "级");
}

/// What a knight has learned beyond the role's level counts as soon as the role gets there.
void followRole(Role& role, const LevelReached&) {
  // Walks over a copy, as addKnightExperience writes to the stored knights. Adding 0 is enough to
  // run its level loop again over the experience already held; the check spares the other knights
  // a needless save and message.
  for (const auto& [id, knight] : std::map(knightsOf(role)))
    if (isRecruited(role, id) && knight.levelExp >= knighterrantconfig::experienceNeeded(knight.level))
      addKnightExperience(role, id, 0);
}

void raiseAptitude(Role& role, const ClientReqBreakThrough& ask) {
  KnightData knight = recruitedKnight(role, ask.id);
  const KnightRow& row = knightRow(ask.id);
  require(knight.quality < row.maxQuality, "资质已达上限");
  // The price is that of the quality being reached: going from 2 to 3 costs what breakThroughTo(3)
  // says. Only the copy is raised until save.
  const auto price = knighterrantconfig::get().breakThroughTo(++knight.quality);
  take(role, {item(KnightConfig::BREAK_THROUGH_ITEM, price.count), coins(price.money)});
  save(role, knight);
  role.tip(row.name + "的资质提升到" + std::to_string(knight.quality));
}

/// The knight's own inner art rises by a level. Any other is one of the role's, and takes its place.
void practise(Role& role, const ClientKeSkillUpLevel& ask) {
  KnightData knight = recruitedKnight(role, ask.id);
  const Skill* art = skillReader::getSkillConfig(ask.skillId);
  require(art && art->skillClass == ESkillMethodType::smMethodNeiGong, "这不是内功");
  if (ask.skillId == knight.xinfaSkillId) {
    require(knight.xinfaLevel < role.actor.level + SKILL_LEVEL_LEAD, "角色等级不足，无法继续修炼");
    // Priced at the level before the rise, hence the increment after it: from level 4 to 5 costs
    // lilianCost(4).
    take(role, {studyPoints(art->lilianCost(knight.xinfaLevel++))});
  } else {
    const KnownSkill* own = findSkill(role, art->id);
    require(own, "尚未学会这门武学");
    // The price goes by the role's own level in the art, while the knight begins it at level 1 and
    // layer 0. The level and layer of the art it replaces aren't kept.
    take(role, {studyPoints(art->lilianCost(own->level))});
    knight.xinfaSkillId = ask.skillId;
    knight.xinfaLevel = 1;
    knight.xinfaLayer = 0;
  }
  save(role, knight);
  role.tip(knightRow(ask.id).name + "的" + art->name + "练到" + std::to_string(knight.xinfaLevel) + "级");
}

void breakThrough(Role& role, const ClientKeSkillExercises& ask) {
  KnightData knight = recruitedKnight(role, ask.id);
  require(ask.skillId == knight.xinfaSkillId, "尚未学会这门武学");
  // Gets the art with the layer that it has now, so the layer may rise only after this.
  payForBreakThrough(role, {.skillId = ask.skillId, .layer = knight.xinfaLayer, .level = knight.xinfaLevel});
  ++knight.xinfaLayer;
  save(role, knight);
}

// Entry and samples

void sendKnights(Role& role) {
  ServerRspKnightErrantList list;
  for (auto& [id, knight] : knightsOf(role)) {
    workOutAttributes(role, knight);  // the tables may have changed since the last visit
    list.knightList.push_back(knight);
  }
  role.send(list);
  if (!list.knightList.empty()) repeatPower(role);
}

/// Four in the team, one beside it, one ready to be recruited, one to be won, and one yet to be met.
void giveSamples(Role& role, const DemoRoleCreated&) {
  using enum KnightStatus;
  const struct {
    int id;
    KnightStatus status;
    std::uint16_t level, quality, xinfaLevel;
    std::uint32_t friendly, levelExp;
  } samples[] = {{1011, inTeam, 32, 4, 20, 1730, 30000}, {1012, inTeam, 6, 2, 5, 420, 2100},
                 {1013, recruited, 18, 2, 9, 300, 0},    {1014, inTeam, 30, 3, 14, 880, 9000},
                 {1015, inTeam, 28, 3, 16, 1200, 4000},  {1016, known, 15, 1, 1, 460, 0},
                 {1017, known, 25, 1, 1, 520, 0}};
  // Once the first sample is recruited, the samples have been given, and the knights keep what has
  // become of them since.
  if (isRecruited(role, samples[0].id)) return;
  for (const auto& sample : samples) {
    // The knights must have been met by now, since at throws for one who is missing.
    KnightData& knight = knightsOf(role).at(sample.id);
    knight.keStatus = static_cast<std::uint8_t>(sample.status);
    knight.level = sample.level;
    knight.levelExp = sample.levelExp;
    knight.quality = sample.quality;
    knight.xinfaLevel = sample.xinfaLevel;
    knight.friendly = sample.friendly;
  }
  // A second pass, because bonds look at the status of other knights: with all the samples set
  // first, each is worked out and sent once with its bonds in place.
  for (const auto& sample : samples) refreshKnight(role, sample.id);
  for (const int art : {35011, 35012}) setSkill(role, art, 8);
  give(role, {{number(EAwardType::qatRenown), 0, 600}});
}

}  // namespace

const KnightData* findKnight(Role& role, std::int64_t id) {
  // Ids from requests are wider than the keys. Without this check 4294968307 would be cut down to
  // 1011 and find that knight.
  if (!std::in_range<int>(id)) return nullptr;
  const auto knight = knightsOf(role).find(static_cast<int>(id));
  return knight == knightsOf(role).end() ? nullptr : &knight->second;
}

// True for knights in the team as well; false for one not met.
bool isRecruited(Role& role, std::int64_t id) {
  const KnightData* knight = findKnight(role, id);
  return knight && statusOf(*knight) != KnightStatus::known;
}

const KnightData& recruitedKnight(Role& role, std::int64_t id) {
  require(isRecruited(role, id), "尚未招募这位侠客");
  return *findKnight(role, id);
}

// Lists them by rising id, the order of the map.
std::vector<int> teamOf(Role& role) {
  std::vector<int> team;
  for (const auto& [id, knight] : knightsOf(role))
    if (statusOf(knight) == KnightStatus::inTeam) team.push_back(id);
  return team;
}

std::int64_t wholePowerOf(Role& role) {
  std::int64_t power = role.actor.fightValue;
  // A sample person with a power of 1000 shows 1500.
  if (isSamplePerson(role)) return power + power / 2;  // of companions whom nobody sees
  // Knights who are merely known add nothing, as their fightValue is kept at 0.
  for (const auto& [id, knight] : knightsOf(role)) power += knight.fightValue;
  return power;
}

std::int64_t attributeOf(const KnightData& knight, PropertyIndex attribute) {
  const auto prop = std::ranges::find(knight.props, number(attribute), &CommPropData::propId);
  return prop == knight.props.end() ? 0 : prop->propValue;
}

// Does nothing to a knight already recruited, so one who was dismissed isn't put back into the
// team. With a full team the knight is recruited but stays beside it.
void recruitKnight(Role& role, int id) {
  const KnightRow& row = knightRow(id);
  if (!findKnight(role, id)) meet(role, row);
  if (isRecruited(role, id)) return;
  setStatus(role, id, hasRoomInTeam(role) ? KnightStatus::inTeam : KnightStatus::recruited);
  // Each knight is copied, worked out again and compared, so only those whose values changed are
  // saved and sent. Saving replaces entries that exist, which doesn't disturb the walk over the
  // map.
  for (auto [otherId, other] : knightsOf(role)) {  // a bond may hold now
    const std::vector<CommPropData> before = other.props;
    workOutAttributes(role, other);
    if (!std::ranges::equal(before, other.props, {}, &CommPropData::propValue, &CommPropData::propValue))
      save(role, other);
  }
}

void addKnightExperience(Role& role, int id, std::int64_t amount) {
  KnightData knight = recruitedKnight(role, id);
  amount += knight.levelExp;
  // Reads the level through the reference, so the answer changes as the loop raises it.
  const auto needed = [&knight] {
    return static_cast<std::int64_t>(std::ceil(knighterrantconfig::experienceNeeded(knight.level)));
  };
  // If levels 5 and 6 need 100 and 150, a knight of level 5 with 330 pays both and is level 7 with
  // 80 left. It stops at the role's level, and what is left then may exceed the need of the next
  // level; followRole uses it later.
  for (; knight.level < role.actor.level && amount >= needed(); ++knight.level) amount -= needed();
  knight.levelExp = static_cast<std::uint32_t>(std::min<std::int64_t>(amount, UINT32_MAX));
  save(role, knight);
}

void refreshKnight(Role& role, int id) { save(role, knownKnight(role, id)); }

void addKnightRules(GameServer& server) {
  server.on(giveGifts);
  server.on(recruit);
  server.on(joinTeam);
  server.on(leaveTeam);
  server.on(feed);
  server.on(raiseAptitude);
  server.on(practise);
  server.on(breakThrough);
  server.onEntry(Entry::knights, sendKnights);
  server.listen([](Role& role, const RoleCreated&) { meetKnightsUpTo(role, role.actor.level); });
  server.listen([](Role& role, const LevelReached& reached) { meetKnightsUpTo(role, reached.level); });
  server.listen(followRole);
  server.listen(giveSamples);
}

}  // namespace standin
