/*
 * Tests fights on the map from the rules up to a whole attack: which points a skill covers, who
 * may be its target, how an attack is thrown and how its results are shown. Most tests act as the
 * server themselves: they call playSBeginFight() and playSDoFights() with reports made by hand and
 * watch the entities, the thrown nodes and the floating numbers. Waits are set shortly before and
 * after an expected moment, so that the pair encloses it. The tests at the end play an attack
 * through a server that answers, and take pictures.
 */
#include <numbers>

#include "StageTest.h"
#include "WorldTest.h"
#include "app/common/langReader.h"
#include "app/gamebase/pvui/public/GameLabel.h"
#include "app/gamebase/queries/SiegeQueries.h"
#include "app/modules/MainUI/AvatarEvents.h"
#include "app/modules/Map/Utils/FightRange.h"
#include "app/modules/Map/Utils/FightUtil.h"
#include "app/modules/Map/Utils/OtherUtil.h"
#include "app/modules/Map/Utils/SkillUtil.h"
#include "app/modules/Setting/SettingCache.h"
#include "app/modules/Skill/CoolDownCache.h"
#include "schema/remote/operation.h"
#include "schema/remote/skilldef.h"

using namespace EventType;
using namespace MapDefines;
using namespace Proto::BroadCast;
using namespace Proto::Public;
using Define::number;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;
using enum EEntityAttribute;

namespace {

constexpr int SWEEP = 214001, DASH = 222001, BREAKER = 242001;
// These are single bits that a skill's target type combines. ENEMY | PLAYERS, for example, asks
// for enemies that are players.
constexpr int SELF = 1, FRIEND = 4, ENEMY = 8, PLAYERS = 16;
constexpr int AROUND_SELF = 1, CIRCLE = 1, SECTOR = 2, STRIP = 3;
constexpr int LENT = 250001;        // needs no learning
constexpr int TEST_EFFECT = 70000;  // plus the kind of its throw
constexpr auto LIFE = static_cast<EEntityAttribute>(Define::PropCreature::P_HP);

using Walker = std::shared_ptr<MoveableEntityData>;

class MapFight : public StageTest {
 protected:
  // Writes one throw for each kind from 1 to 7, plus two animated ones, before the base's SetUp
  // starts the game. A row's id is ten times the effect plus 2, so kind 1 gets 700012 and the
  // animated effect 70011 gets 700112. Kind 8 has no row on purpose of the cases below. The weapon
  // is needed because the player cannot attack without one.
  void SetUp() override {
    std::string rows;
    for (int kind = 1; kind <= 7; ++kind)
      rows +=
          std::string(kind == 1 ? "[" : ",") + R"({"set": "skill2", "src": "Light/streak_gold.png", "id": )" +
          std::to_string((TEST_EFFECT + kind) * 10 + 2) + R"(, "throwKind": )" + std::to_string(kind) + "}";
    rows += R"(,{"set": "skill2", "src": "Model/Fashion/lotus_track.sprite", "id": 700112, "throwKind": 1},
                {"set": "skill2", "src": "Model/Fashion/lotus_track.sprite", "id": 700132, "throwKind": 3})";
    writeTable("models/throws.json", rows + "]");
    StageTest::SetUp();
    Cache::playerCache().setProperty(Define::PropActor::P_WEAPON, 1);
    added.emplace(EventType::MAP_ADD_NODE_TO_MAP);
  }

  Walker monster(double dx, double dy = 0) {
    return std::static_pointer_cast<MoveableEntityData>(
        add(++lastHandle, EEntityType::enMonster, BADGER, beside(dx, dy)));
  }
  Walker player(double dx, double dy = 0) {
    return std::static_pointer_cast<MoveableEntityData>(addPlayer(++lastHandle, beside(dx, dy)));
  }
  static SDoFight blow(const MoveableEntityData& from, const MoveableEntityData& to,
                       std::vector<SAttributeUpdate> updates, int attackId = 1) {
    return {attackId, from.getEntityId(), to.getEntityId(), std::move(updates)};
  }
  // Thrown nodes share one name and are told apart by an index from 1, so the first missing index
  // gives their number.
  int countThrows() const {
    int count = 0;
    while (has("throw[" + std::to_string(count + 1) + "]")) ++count;
    return count;
  }

  /// The floating texts since `added` was cleared.
  std::vector<std::shared_ptr<pv::Label>> texts() const {
    std::vector<std::shared_ptr<pv::Label>> labels;
    // Effects and other nodes are announced by the same event, and the cast leaves only the
    // labels.
    for (const auto& event : *added)
      if (auto label = std::dynamic_pointer_cast<pv::Label>(event.node)) labels.push_back(std::move(label));
    return labels;
  }

  std::optional<Heard<EventType::MapAddNodeToMap>> added;
  std::int64_t lastHandle = 9000;
};

using MapFightOnline = WorldTest;
using MapFightScreens = WorldTest;

}  // namespace

TEST(MapFightRules, RangesKeepAPixelOfMargin) {
  // The sector is 90 degrees wide, 45 to either side, and 200 pixels deep. The point (150, 100)
  // lies at about 34 degrees and is inside, (100, 110) at about 48 and is outside. The strip is 40
  // wide, 20 to either side, and 300 long. Sector and strip end about a pixel early, the circle a
  // pixel late. For the skill around its user the attack distance of 100 counts, not the range
  // value.
  const Skill::OnMap sector{.rangeType = SECTOR, .rangeValue = "90,200"};
  const Skill::OnMap strip{.rangeType = STRIP, .rangeValue = "40,300"};
  const Skill::OnMap circle{.rangeType = CIRCLE, .rangeValue = "100"};
  const Skill::OnMap reach{.centerPoint = AROUND_SELF, .rangeValue = "5", .attackDistance = 100};
  const struct {
    const Skill::OnMap& skill;
    double direction;
    pv::Point inside, outside;
  } cases[] = {{sector, 0, {150, 100}, {100, 110}}, {sector, 0, {198, 0}, {199.5, 0}},
               {sector, 45, {70, 70}, {0, 0}},      {strip, 90, {19, 100}, {21, 100}},
               {strip, 180, {0, -20}, {0.1, -20}},  {strip, 90, {0, 298.5}, {0, 299.5}},
               {strip, 90, {5, 0.5}, {5, -0.5}},    {circle, 0, {101, 0}, {101.5, 0}},
               {reach, 0, {0, -101}, {0, -102}}};
  const pv::Point center{500, 300};
  for (const auto& [skill, direction, inside, outside] : cases) {
    const FightRange range(skill, center, direction);
    EXPECT_TRUE(range.contains(center + inside)) << inside.text();
    EXPECT_FALSE(range.contains(center + outside)) << outside.text();
  }
}

TEST(MapFightRules, AttributesAreWeighedAndNamed) {
  using enum EJewel;
  EXPECT_EQ(OtherUtil::getFightingVal({{EJewelLife, 500},
                                       {EJewelPhysicalAttack, 30},
                                       {EJewelRelief, 5},
                                       {EJewelSpeed, 100},
                                       {EJewelMana, 7}}),
            900);
  EXPECT_EQ(OtherUtil::getAttrStrByEAttr(EJewelVHurt), "vHurt");
  EXPECT_EQ(OtherUtil::getAttributeByDressPos(EDressPos::EDressPosFashion), EAttributeClothes);
  // A dress position without an attribute of its own gives no value rather than some default.
  EXPECT_EQ(OtherUtil::getAttributeByDressPos(EDressPos::EDressPosShoes), std::nullopt);
  EXPECT_EQ(OtherUtil::getDressPosByAttribute(EAttributeHalo), EDressPos::EDressPosFashionHalo);
}

TEST_F(MapFight, ASkillMustBeCoolAndLearnedOrLent) {
  featureQueries<SiegeQueries>().getSkillId.answer(7);
  // Skill 7 is usable because the siege lends it. The others show that the lent range runs from
  // 250001 to 250099, both included.
  for (const auto& [id, isUseable] :
       {std::pair{7, true}, {250000, false}, {250001, true}, {250099, true}, {250100, false}})
    EXPECT_EQ(SkillUtil::isSkillUseable({.id = id}, Tips::show), isUseable) << id;
  waitFor(langReader::getString(100820));
  // The cooldown of one skill also blocks another, here one that was usable a moment ago.
  Cache::coolDownCache().start(SWEEP);
  EXPECT_FALSE(SkillUtil::isSkillUseable({.id = LENT}, Tips::show));
  waitFor(langReader::getString(100821));
  EXPECT_TRUE(SkillUtil::isEntityInAttackDistance(*monster(99), {}));
  // With a default skill the distance has to be below 100; exactly 100 is already too far.
  EXPECT_FALSE(SkillUtil::isEntityInAttackDistance(*monster(100), {}));
}

TEST_F(MapFight, SearchesGoByKindRangeAndDistance) {
  const Walker near = monster(50), far = monster(300), dead = monster(20), other = player(100);
  dead->updateProperty(Define::PropCreature::P_HP, 0);
  // The dead monster would be the nearest and is left out, as is the one beyond 100 pixels. The
  // rest come nearest first, whatever their kind.
  EXPECT_THAT(FightUtil::getNearbyEntities({.pixelRange = 100}, 5), ElementsAre(near, other));
  EXPECT_THAT(FightUtil::getNearbyEntities({.entityTypes = {{EEntityType::enMonster, {}}}}, 2),
              ElementsAre(near, far));
  EXPECT_THAT(FightUtil::getNearbyEntities({.entityTypes = {{EEntityType::enMonster, {99}}}}), IsEmpty());
}

TEST_F(MapFight, FiringPicksATargetAndWalksThere) {
  Heard orders(MAP_GOTO_AND_ATTACK);
  Heard requests(MAP_FIGHT_REQ);
  const Skill strike{.id = LENT}, duel{.id = LENT, .map = {.targetType = ENEMY | PLAYERS}};
  const Skill heal{.id = LENT, .map = {.targetType = SELF}}, cheer{.id = LENT, .map = {.targetType = FRIEND}};
  const Walker far = monster(400), near = monster(-200);
  // None of these three may fire. The first two have no target and may not look for one. The duel
  // may, but it wants an enemy player and there are only monsters.
  FightUtil::kingFire({.skillInfo = &strike});
  FightUtil::kingFire({.skillInfo = &heal});
  FightUtil::kingFire({.skillInfo = &duel, .target = near, .canRefind = true, .showErrorMsg = true});
  waitFor(langReader::getString(100801));
  EXPECT_TRUE(orders.empty() && requests.empty());

  FightUtil::kingFire({.skillInfo = &strike, .canRefind = true});
  // Of the two monsters the one 200 pixels away is chosen over the one at 400. It also becomes the
  // selected entity.
  EXPECT_EQ(cache().selectedEntityData, near);
  featureQueries<FightEffects>().getStormFieldForce.answer(2);
  king().getData()->force = 2;
  near->getData()->force = 11;
  FightUtil::kingFire({.skillInfo = &cheer, .target = near, .canRefind = true});
  EXPECT_EQ(cache().selectedEntityData, far);  // on the storm battlefield only the force counts
  EXPECT_THAT(orders, SizeIs(2));
  // Drops the walk that was ordered above and gives it time to end, so that the next skill starts
  // from rest.
  king().clearJobs();
  featureQueries<FightEffects>().getStormFieldForce.answer({});
  wait(1);
  FightUtil::kingFire({.skillInfo = &heal, .target = far, .canRefind = true});
  // A skill for its user ignores the given target and goes to the player.
  EXPECT_THAT(requests.back().targets, ElementsAre(cache().kingEntityData));
}

TEST_F(MapFight, AChannelledGroupSkillStrikesTheNearestFourTimesAndAsksOnce) {
  // With this setting the range of a skill is drawn, which is what the checks for "fightRange"
  // look for.
  settings().SHOW_MAP_GRID = true;
  Heard requests(MAP_FIGHT_REQ);
  HeardNames blows(MAP_KING_ATTACK_START);
  const Walker target = monster(140), third = monster(90, 20), second = monster(60, -20);
  monster(120, 30);
  monster(-30);  // behind the player
  FightUtil::findEntitiesAndFire(*skillReader::getSkillConfig(SWEEP), target);
  // The chosen target comes first although it is the farthest, then the others by distance. The
  // skill takes three, so the monster at (120, 30) is left out, and the one behind the player is
  // out of range.
  EXPECT_THAT(requests.at(0).targets, ElementsAre(target, second, third));
  EXPECT_TRUE(has("fightRange"));
  wait(0.7);
  // Three blows fall within 0.7 seconds and the fourth in the 2.2 after that, all on the strength
  // of one request.
  EXPECT_THAT(blows.take(), SizeIs(3));
  wait(2.2);
  EXPECT_THAT(blows.take(), SizeIs(1));
  EXPECT_THAT(requests, SizeIs(1));
  EXPECT_FALSE(has("fightRange"));
}

TEST_F(MapFight, EveryThrowEndsInOneHitThatShowsTheHeldNumber) {
  const struct {
    int kind;
    SkillThrowInfo info;
    double distance;
    int nodes;
    double secondsToHit;
  } cases[] = {{1, {1, 600}, 300, 1, 0.5}, {2, {1, 600}, 300, 2, 0.5}, {3, {1, 600}, 300, 1, 0.5},
               {3, {1, 100}, 50, 0, 0.5},  {4, {1, 600}, 300, 2, 0.5}, {5, {1, 100}, 50, 1, 0.5},
               {6, {1, 600}, 300, 2, 0.5}, {7, {1, 600}, 300, 0, 0},   {8, {1, 600}, 300, 0, 0},
               {3, {0, 400}, 300, 0, 0.4}, {3, {2, 400}, 300, 0, 0},   {3, {1, 0}, 300, 0, 0}};
  // The last case, with a speed of 0, logs this error.
  expectedErrors = {
      "[t_skill] throwInfo config error! When throwType is 1, speed must > 0, the error skillId is:250001."};
  for (const auto& [kind, info, distance, nodes, secondsToHit] : cases) {
    SCOPED_TRACE(std::to_string(kind) + " of type " + std::to_string(info.type));
    const Skill skill{.id = LENT, .map = {.skillEffect = TEST_EFFECT + kind, .throwInfo = info}};
    const Walker first = monster(distance), second = monster(-distance);
    added->clear();
    // The attack starts the throw, and the two calls after it bring the server's answer at once,
    // long before the missile lands. The life changes immediately, while the number is held back
    // until the hit.
    king().attack({.skillInfo = &skill, .targets = {first, second}});
    FightUtil::playSBeginFight({.attackId = 1, .fromEntity = king().getEntityId()});
    FightUtil::playSDoFights({{blow(king(), *first, {{EAttributeHurt, 4}, {LIFE, 6}})}});
    EXPECT_EQ(first->getData()->hp, 6);
    wait(skill.timing.throwDelay + secondsToHit - 0.1);
    EXPECT_THAT(texts(), IsEmpty());
    EXPECT_EQ(countThrows(), nodes);
    wait(0.25);
    // Two monsters were targets, but the report hurts only the first, so there is a single number.
    EXPECT_THAT(texts(), SizeIs(1));
    wait(8);
    EXPECT_EQ(countThrows(), 0);
  }
}

TEST_F(MapFight, AnAnimatedSwingPlaysOnceAndAnAnimatedMissileUntilItArrives) {
  // The animation takes a second, and the flight two.
  for (const auto& [effect, seconds] : {std::pair{TEST_EFFECT + 11, 1.0}, {TEST_EFFECT + 13, 2.0}}) {
    // The flight lasts 300 / 150 = 2 seconds and the missile's animation has to repeat for it. The
    // swing ends with its animation after one second, whatever the speed says.
    const Skill skill{.id = LENT, .map = {.skillEffect = effect, .throwInfo = SkillThrowInfo{1, 150}}};
    FightUtil::playThrowStepEffect(king(), {.skillInfo = &skill, .targets = {monster(300)}});
    wait(seconds - 0.15);
    EXPECT_EQ(countThrows(), 1);
    wait(0.3);
    EXPECT_EQ(countThrows(), 0);
    wait(2);
  }
}

TEST_F(MapFight, ResultsBecomeNumbersOnlyWhereThePlayerIsConcerned) {
  const Walker beast = monster(100);
  const SAttributeUpdate crit{EAttributeHurtType, number(EHurtType::EHurtTypeCrit)};
  const SAttributeUpdate dodge{EAttributeHurtType, number(EHurtType::EHurtTypeJouk)};
  // Damage to others drifts sideways, while what befalls the player rises, and so does healing,
  // which is a negative hurt shown with a plus. An unknown attacker does not matter if the player
  // is the victim. The last three rows expect no text: a report without a result, an unknown
  // victim, and a fight between two monsters.
  const struct {
    SDoFight report;
    std::string text, font;
    bool rises;
  } cases[] = {
      {blow(king(), *beast, {{EAttributeHurt, 350}, crit}), "暴击-350", "fight_hurt_txt_crit", false},
      {blow(king(), *beast, {{EAttributeHurt, -120}}), "+120", "fight_attr_txt_green", true},
      {blow(king(), *beast, {dodge}), "闪避", "fight_hurt_txt_jouk", false},
      {blow(*beast, king(), {dodge}), "闪避", "fight_hurt_txt_jouk", true},
      {{1, {.id = 404}, king().getEntityId(), {{EAttributeHurt, 3}}}, "-3", "fight_hurt_txt_normal", true},
      {blow(king(), *beast, {})},
      {{1, king().getEntityId(), {.id = 404}, {{EAttributeHurt, 3}}}},
      {blow(*monster(200), *beast, {{EAttributeHurt, 3}})}};
  for (const auto& [report, text, font, rises] : cases) {
    added->clear();
    FightUtil::playSDoFights({{report}});
    wait(0.25);
    ASSERT_THAT(texts(), SizeIs(text.empty() ? 0 : 1)) << text;
    if (text.empty()) continue;
    const auto label = texts().front();
    EXPECT_EQ(label->getString(), text);
    EXPECT_EQ(label->style().font, UIPublic::artFont(font));
    const pv::Point from = label->getPosition();
    wait(0.4);
    const pv::Point way = label->getPosition() - from;
    // The direction is taken from two positions of the label: a quarter turn means straight up and
    // 0 means to the right.
    EXPECT_NEAR(std::atan2(way.y, way.x), rises ? std::numbers::pi / 2 : 0, 0.01) << text;
  }
}

TEST_F(MapFight, TheFallenSlideAndLeaveButPlayersStay) {
  const auto kill = [](const Walker& victim, double knock) {
    const MapPoint from = victim->getPixelPos();
    // The removal arrives before the blow that explains it, so the entity must linger until the
    // report is played. For a player the key 0 matches nobody, as the fallen player is not
    // removed.
    cache().removeEntity(
        victim->getEntityType() == EEntityType::enMonster ? victim->getUniqueKey() : EntityKey{0},
        ELeftEntityReasonType::ELeftEntityReasonTypeKilled);
    SDoFight report = blow(king(), *victim, {{LIFE, 0}});
    if (knock > 0) {
      // A knock is reported as the place where the victim ends up, not as a distance.
      report.propertyUpdates.push_back({EAttributePointX, static_cast<int>(from.x + knock)});
      report.propertyUpdates.push_back({EAttributePointY, static_cast<int>(from.y)});
    }
    FightUtil::playSDoFights({{report}});
  };
  const auto isThere = [](const Walker& entity) {
    return cache().getEntityAliveOrDead(entity->getUniqueKey()) != nullptr;
  };
  const Walker dropped = monster(100), knocked = monster(100), flung = monster(100), other = player(100);
  const double start = knocked->getPixelPos().x;
  kill(dropped, 0);
  kill(knocked, 150);
  kill(flung, 500);
  kill(other, 80);
  wait(0.35);
  EXPECT_TRUE(isThere(dropped) && isThere(knocked));
  // After 0.6 seconds in all, the first two are gone, much sooner than a monster whose death is
  // never followed by a blow. The one knocked 500 pixels has covered about two thirds of its way
  // and stays until it has ended.
  wait(0.25);
  EXPECT_FALSE(isThere(dropped) || isThere(knocked));
  EXPECT_TRUE(isThere(flung) && isThere(other));
  EXPECT_NEAR(knocked->getPixelPos().x, start + 150, 1);
  EXPECT_NEAR(flung->getPixelPos().x, start + 333, 20);
  EXPECT_NEAR(other->getPixelPos().x, start + 80, 1);
}

TEST_F(MapFight, AnotherPlayersAttackIsPlayedAndAnnounced) {
  Heard attackers(MAP_SOMEONE_ATTACKING_ME);
  const Walker other = player(250);
  wait();
  const auto attackWith = [&](int skillId) {
    // The first target is unknown here. The player still has to be found behind it and told who
    // attacks.
    FightUtil::playSBeginFight(
        {1, other->getEntityId(), {{.id = 404}, king().getEntityId()}, {{EAttributeAttackSkill, skillId}}});
  };
  attackWith(SWEEP);
  EXPECT_FALSE(other->getIsAttacking());
  EXPECT_EQ(attackers.at(0).attacker, other);
  // Hiding skill effects takes away only the thrown node; the other player is seen attacking
  // either way.
  for (const bool isHidden : {true, false}) {
    Cache::settingCache().server.hideSkillEffect = isHidden;
    attackWith(BREAKER);
    wait(0.4);
    EXPECT_TRUE(other->getIsAttacking());
    EXPECT_EQ(has("throw"), !isHidden);
  }
  wait(2);
  attackWith(DASH);
  // This falls into the middle of the dash. After it the attacker stands exactly where its target
  // does.
  wait(0.35);
  EXPECT_TRUE(static_cast<PlayerEntityData&>(*other).getIsTeleporting());
  wait();
  EXPECT_FALSE(static_cast<PlayerEntityData&>(*other).getIsTeleporting());
  EXPECT_EQ(other->getPixelPos(), king().getPixelPos());
}

TEST_F(MapFightOnline, ASweepFellsTheBadgerThatItAimsAt) {
  // The role is moved next to the badgers before it enters the game, so that it starts within
  // reach of one.
  standin::moveToScene(demoRole(), VILLAGE, centre(VILLAGE, BADGER).tile.point() + pv::Point{0, 2});
  enterGame(demoRole());
  wait(2.5);
  const auto badger = std::static_pointer_cast<MoveableEntityData>(nearest(Define::EEntityType::enMonster));
  FightUtil::kingFire({.skillInfo = skillReader::getSkillConfig(SWEEP), .target = badger});
  // The death has to come from the server's answer, so the time it takes is left open.
  waitUntil([&] { return badger->getIsDead(); });
  EXPECT_EQ(server().last<Proto::Game::IOperationProxy::fight>().fightTo.entityIds.at(0),
            badger->getEntityId());
  wait(1.7);
  EXPECT_FALSE(entity(handleOf(badger)));
  // The skill is still cooling down after the kill.
  EXPECT_FALSE(SkillUtil::isSkillUseable(*skillReader::getSkillConfig(SWEEP), Tips::silent));
}

TEST_F(MapFightScreens, Breaker) {
  standin::moveToScene(demoRole(), VILLAGE, centre(VILLAGE, BADGER).tile.point() + pv::Point{3, 2});
  enterGame(demoRole());
  wait(2.5);
  FightUtil::kingFire({.skillInfo = skillReader::getSkillConfig(BREAKER), .canRefind = true});
  waitFor("throw");
  // The first picture catches the missile in flight, the second, 0.3 seconds later, the hit.
  wait(0.15);
  picture("mapFight/throw.png");
  wait(0.3);
  picture("mapFight/hit.png");
}
