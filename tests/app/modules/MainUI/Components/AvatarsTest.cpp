/*
 * Tests the plates, bars and lists that the main view shows for targets, attackers, the pet and
 * automatic actions. Each test enters the game, puts one component into its slot with fill(), and
 * then sends the events that a map would send. Most entities are made here and are unknown to the
 * map, so the components must manage with what the event carries. What other features would say is
 * set through queries, and the result is read from the nodes on screen or from the events heard.
 */
#include "SlotTest.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/queries/MainUIQueries.h"
#include "app/managers/MsgManager.h"
#include "app/modules/AutoFight/AutoFightCache.h"
#include "app/modules/Copy/CopyCache.h"
#include "app/modules/GameGuide/GuideCache.h"
#include "app/modules/MainUI/Components/AttackerList.h"
#include "app/modules/MainUI/Components/AutoStatusView.h"
#include "app/modules/MainUI/Components/AvatarBase.h"
#include "app/modules/MainUI/Components/AvatarLavalBoss.h"
#include "app/modules/MainUI/Components/AvatarOther.h"
#include "app/modules/MainUI/Components/AvatarPet.h"
#include "app/modules/MainUI/Components/GiftBag.h"
#include "app/modules/MainUI/MainUICache.h"
#include "app/modules/MainUI/MainUIEvents.h"
#include "app/modules/Map/EntityData/KingPlayerEntityData.h"
#include "app/modules/Map/EntityData/NpcEntityData.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Map/MapRequestEvents.h"
#include "app/modules/Meditate/MeditateCache.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Public/ViewEvents.h"
#include "config/Scenes.h"

using namespace EventType;
using Define::EEntityType;

namespace {

constexpr int BADGER = 401010001, FIELD_BOSS = 401020009, LAVA_BOSS = 401040001;

class Avatars : public SlotTest {
 protected:
  using Entity = std::shared_ptr<MoveableEntityData>;

  /// An entity that the map does not know.
  Entity newEntity(EEntityType type, int code = 0) {
    // One class of data serves for players, pets and monsters alike; only the type and the code in
    // the record tell them apart.
    const auto entity = std::make_shared<PlayerEntityData>();
    auto& record = *entity->getData();
    record.handle = ++lastHandle_;
    record.entityType = static_cast<int>(type);
    record.entityName = "路人" + std::to_string(record.handle);
    record.code = code;
    record.hp = record.maxHp = 1000;
    return entity;
  }
  Entity newOwnPet() {
    const Entity pet = newEntity(EEntityType::enPet);
    // The player's own actorId is all that sets this pet apart from a stranger's.
    pet->getData()->actorId = Cache::playerCache().getActorId();
    return pet;
  }
  static std::shared_ptr<EntityData> newNpc(int id) {
    const auto npc = std::make_shared<NpcEntityData>();
    npc->setData(EntityRecord::from(*scenesReader::findNpcInfo(id)));
    return npc;
  }
  static void select(const std::shared_ptr<EntityData>& entity) {
    dispatchEvent(MAP_SELECTED_ENTITY_CHANGED, {.selected = entity, .previous = nullptr});
  }
  static void setLife(const Entity& entity, int life) {
    // The record changes before the event goes out, since the event carries the entity and not the
    // new life.
    entity->getData()->hp = life;
    dispatchEvent(MAP_ENTITY_LIFE_CHANGED, {entity.get()});
  }
  // Tells which plate is up, or gives an empty text for none. If both were up, it would say panel.
  std::string shownPlate() { return has("targetPanel") ? "panel" : has("bossView") ? "boss" : ""; }
  double bossLife() { return find<PVUI::MultiProgressBar>("bossView/life")->getValue(); }

 private:
  // Counted up before use, so the first entity of a test has the handle 901 and the name 路人901.
  // The test of the attackers looks for these numbers.
  std::int64_t lastHandle_ = 900;
};

}  // namespace

TEST_F(Avatars, EachKindOfTargetGetsItsPlate) {
  enterGame();
  // plate is what AvatarOther shows and onLavaMap what AvatarLavalBoss shows for the same entity.
  // isPassedOn tells whether AvatarOther sends BOSS_SHOW_BLOOD, which it does for the monsters
  // that it gives no plate.
  const struct {
    std::shared_ptr<EntityData> entity;
    const char *plate, *onLavaMap;
    bool isPassedOn = false;
  } cases[] = {{newEntity(EEntityType::enActor), "panel", ""},
               {newEntity(EEntityType::enPet), "panel", ""},
               {newOwnPet(), "", ""},
               {newNpc(602), "panel", ""},
               {newNpc(601), "", ""},  // the castellan
               {newEntity(EEntityType::enMonster, FIELD_BOSS), "boss", ""},
               {newEntity(EEntityType::enMonster, LAVA_BOSS), "", "boss", true},
               {newEntity(EEntityType::enMonster, BADGER), "", "", true},
               {newEntity(EEntityType::enMonster, 7), "", "", true},
               {nullptr, "", ""}};
  fill<AvatarOther>(MainUISlot::otherAvatar);
  // The cases run one after the other on the same avatar, so an empty plate also proves that the
  // one before was taken down, as with the own pet after a stranger's.
  for (const auto& each : cases) {
    // each is a reference into the array, so the difference of the addresses is the number of the
    // case.
    SCOPED_TRACE(&each - cases);
    Heard passedOn(BOSS_SHOW_BLOOD);
    select(each.entity);
    EXPECT_EQ(shownPlate(), each.plate);
    EXPECT_EQ(!passedOn.empty(), each.isPassedOn);
  }
  fill<AvatarLavalBoss>(MainUISlot::otherAvatar);
  for (const auto& each : cases) {
    select(each.entity);
    EXPECT_EQ(shownPlate(), each.onLavaMap) << &each - cases;
  }
}

TEST_F(Avatars, TheBossBarFollowsOnlyItsOwnBoss) {
  enterGame();
  fill<AvatarOther>(MainUISlot::otherAvatar);
  const Entity boss = newEntity(EEntityType::enMonster, FIELD_BOSS);
  select(boss);
  // Same code but another handle: the bar must compare the entity, not the kind of monster.
  setLife(newEntity(EEntityType::enMonster, FIELD_BOSS), 1);
  EXPECT_EQ(bossLife(), 1000);
  setLife(boss, 300);
  EXPECT_EQ(bossLife(), 300);
  dispatchEvent(AVATAR_NAME_UPDATE, {"怒犀"});
  EXPECT_TRUE(has("bossView/怒犀"));

  const auto view = find<AvatarParts::BossView>("bossView");
  // A bloodNum of 0 falls back to 4 layers. The life is full, and the bar drawn in front is the
  // last child.
  for (const auto& [bloodNum, layers] : {std::pair{6, 6}, {0, 4}}) {
    view->updateByInfo({.life = 10, .maxLife = 10, .bloodNum = bloodNum});
    const auto front =
        std::dynamic_pointer_cast<PVUI::ProgressBar>(find("bossView/life")->getChildren().back());
    EXPECT_EQ(front->getBloodNum(), layers);
  }
}

TEST_F(Avatars, TheMarqueeRunsBelowWhomeverThePlayerHasSelected) {
  enterGame();
  fill<AvatarOther>(MainUISlot::otherAvatar);
  // Measured anew at each call, because the marquee has to move when the plate below it changes.
  const auto marquee = [this] { return find("notice_marquee")->getChildren().front()->screenRect(); };
  MsgManager::showRollRadioMsg(PVUI::newLabel({.text = "渡口的茶摊开张了"}));
  for (const auto& [type, code, bar] : {std::tuple{EEntityType::enActor, 0, "targetPanel"},
                                        {EEntityType::enMonster, FIELD_BOSS, "bossView"}}) {
    select(newEntity(type, code));
    wait(0.5);
    EXPECT_TRUE(find(bar)->screenRect().intersection(marquee()).empty()) << bar;
  }
}

TEST_F(Avatars, TheHeadOfAPlayerOpensTheirMenu) {
  enterGame();
  const auto stone = join("石头").role().id();
  // The other player must have reached this client's map before it can be looked up there.
  wait(1);
  fill<AvatarOther>(MainUISlot::otherAvatar);
  dispatchEvent(MAP_CHANGE_SELECTED_ENTITY,
                {Cache::mapCache().getEntityDataByEntityId({.id = static_cast<int>(stone)})});
  ASSERT_TRUE(has("targetPanel/石头"));
  Heard chosen(MANU_ITEM_TIP);
  tap("targetPanel/head");
  wait();
  // The entry is missing as long as getInheritDesc has no answer, and appears once the query gives
  // it a text.
  EXPECT_FALSE(has("邀请传功"));
  tap("赠送鲜花");
  EXPECT_EQ(std::get<Proto::BroadCast::SEntityInfo>(chosen.at(0).data).entityName, "石头");

  // The double of an offline player is looked at as the player.
  const Entity mirror = newEntity(AvatarOther::EEntityTypePlayerMirror);
  mirror->getData()->hook = true;
  queries().getInheritDesc.answer("邀请传功");
  select(mirror);
  tap("targetPanel/head");
  wait();
  EXPECT_TRUE(has("邀请传功") && !has("私聊"));
  tap("查看信息");
  // The double is handed on with type 0 instead of its own type, so whoever listens treats it as a
  // player.
  EXPECT_EQ(std::get<Proto::BroadCast::SEntityInfo>(chosen.at(1).data).entityType, 0);
}

TEST_F(Avatars, TheLavaBossHidesItsBarAndCanBeLeft) {
  enterGame();
  Heard room(BOSS_LAVAL_BOSS_HIDE_ACTIVITY);
  Heard leaves(BOSS_MAP_GOTO_AND_STAY);
  fill<AvatarLavalBoss>(MainUISlot::otherAvatar);
  const Entity boss = newEntity(EEntityType::enMonster, LAVA_BOSS);
  select(boss);
  ASSERT_EQ(room.size(), 2);
  // The activity is first shown and then hidden, once the boss has been selected.
  EXPECT_TRUE(!room[0].hide && room[1].hide);

  dispatchEvent(BOSS_LAVAL_BOSS_HIDE_BLOOD, {.hide = true});
  EXPECT_EQ(shownPlate(), "");
  // The life changes while the bar is hidden, so on its return the bar must show 400 and not the
  // 1000 it had.
  setLife(boss, 400);
  queries().hasLavalBossMaxKillInfo.answer(true);
  dispatchEvent(BOSS_LAVAL_BOSS_HIDE_BLOOD, {.hide = false});
  EXPECT_EQ(bossLife(), 400);
  EXPECT_TRUE(has("topDamage"));

  tap("leave");
  Cache::playerCache().getOtherInfo().isFollow = true;
  // The second tap comes while the player follows someone and only brings a tip, so two taps make
  // one departure.
  tap("leave");
  waitFor("跟随中不能离开");
  ASSERT_EQ(leaves.size(), 1);
  EXPECT_EQ(leaves[0].mapPoint.mapId, 1104001);
}

TEST_F(Avatars, ThreeAttackersAreShownAndTheFourthMovesUp) {
  enterGame();
  const auto list = fill<AttackerList>(MainUISlot::attackerList);
  std::vector<Entity> attackers;
  for (int i = 0; i < 4; ++i) attackers.push_back(newEntity(EEntityType::enActor));
  const auto attack = [&] {
    for (const Entity& attacker : attackers) dispatchEvent(MAP_SOMEONE_ATTACKING_ME, {attacker});
    step();
  };
  const auto shown = [&] {
    std::string names;
    // Takes the last digit of each name, or a dash if it is not shown: with the first three on
    // screen the text is 123-.
    for (const char* name : {"901", "902", "903", "904"}) names += has(name) ? name[2] : '-';
    return names;
  };
  attack();
  EXPECT_EQ(shown(), "----");  // the village shows none

  // Tells the list about another map without moving the player there.
  list->onEnterMap({1104001});
  attack();
  // Attacking twice must not list anyone twice.
  attack();
  EXPECT_EQ(shown(), "123-");
  tap("902");
  EXPECT_EQ(Cache::mapCache().selectedEntityData, attackers[1]);
  attack();
  // The selected attacker leaves the list, which makes room for the fourth.
  EXPECT_EQ(shown(), "1-34");
  dispatchEvent(MAP_REMOVE_ENTITY, {.uniqueKey = attackers[0]->getUniqueKey()});
  EXPECT_EQ(shown(), "--34");
  dispatchEvent(PLAYER_FIGHTING_UPDATED, {.isFighting = false});
  EXPECT_EQ(shown(), "----");
}

TEST_F(Avatars, TheAutoStatusNamesLongWalksAndHangups) {
  enterGame();
  fill<AutoStatusView>(MainUISlot::autoStatusView);
  featureQueries<MainUIQueries>().isDailyTaskHangup.answer(true);
  // walk is looked for first, so it would win if both were shown.
  const auto shown = [&] { return has("zdxlz") ? "walk" : has("zdgjz") ? "fight" : ""; };
  using enum HangupType;
  const std::optional<CopyInfo> outside, dungeon = CopyInfo{Define::ECopyType::ECopyGold};
  // Outside, a walk is named somewhere between 400 and 600, in the dungeon only between 600 and
  // 1000. A long walk goes before the fight of RANGE, and the daily task stays silent even at 600.
  const std::tuple<std::optional<CopyInfo>, HangupType, double, const char*> cases[] = {
      {outside, NO_HANGUP, 400, ""},     {outside, NO_HANGUP, 600, "walk"}, {outside, TASK, 600, ""},
      {outside, RANGE, 600, "walk"},     {outside, RANGE, 1, "fight"},      {dungeon, NO_HANGUP, 600, ""},
      {dungeon, NO_HANGUP, 1000, "walk"}};
  auto& king = *Cache::mapCache().kingEntityData;
  for (const auto& [place, hangup, distance, words] : cases) {
    Cache::copyCache().setCurrentCopyInfo(place);
    Cache::autoFightCache().setHangupType(hangup);
    // The goal is set off from where the king stands now, so the distance is exact in each case.
    MapPoint goal = king.getPixelPos();
    goal.x += distance;
    king.updateMoveData({{goal}});
    dispatchEvent(MAP_KING_RUN_BEGIN);
    EXPECT_STREQ(shown(), words) << distance;
  }
  // The last case left the walk on show; while the player meditates, the end of the run must leave
  // neither text.
  dispatchEvent(MEDITATE_PANEL_VISIBLE_EVENT, {.visible = true});
  Cache::meditateCache().isStartMeditate = true;
  dispatchEvent(MAP_KING_RUN_END);
  EXPECT_STREQ(shown(), "");
}

TEST_F(Avatars, ThePetAppearsWithTheStoryAndShowsItsDeath) {
  enterAtLevel(20);
  const auto avatar = fill<AvatarPet>(MainUISlot::petAvatar);
  const auto isShown = [&] {
    avatar->updateAvatarPet();
    return has("pet") && Cache::mainUICache().isPetVisible();
  };
  Cache::guideCache().finished = {31};  // the pet's guide
  EXPECT_FALSE(isShown());
  const auto gifts = fill<GiftBag>(MainUISlot::giftBag);
  run(1.1);
  // Without the pet the gifts take its place; once it appears they move 100 to the right.
  EXPECT_EQ(gifts->getPositionX(), avatar->getPositionX());
  finishFirstQuest();
  EXPECT_TRUE(has("pet"));
  EXPECT_EQ(gifts->getPositionX(), avatar->getPositionX() + 100);
  // Without the finished guide, level 20 is not enough for the pet. Level 21 shows it even so.
  Cache::guideCache() = {};
  EXPECT_FALSE(isShown());
  raiseTo(21);
  EXPECT_TRUE(isShown());

  // The death of a stranger's pet must not mark the player's own.
  setLife(newEntity(EEntityType::enPet), 0);
  EXPECT_FALSE(has("已阵亡"));
  const Entity pet = newOwnPet();
  setLife(pet, 0);
  run(3);
  EXPECT_TRUE(has("已阵亡"));
  // After 3 seconds a fifth of the sweep is gone, which fits 15 seconds for the whole.
  EXPECT_NEAR(find<pv::ProgressTimer>("pet/sweep")->getPercentage(), 80, 1);
  setLife(pet, 5);
  EXPECT_FALSE(has("已阵亡"));

  Heard opened(PUBLIC_OPEN_MODULE);
  tap("pet");
  EXPECT_EQ(opened.at(0).moduleType, ModuleType::PET);
}

TEST_F(Avatars, AnAvatarOfPartsWorksWithThoseThatItHas) {
  // The smallest avatar that can be built. It names the skin in the hook for positions, so that
  // the test can find it.
  class Bare : public AvatarBase {
    void onEnterMode(MainUIModes) override {}
    void _initViewPartPosition() override { skin2_->setName("current"); }
  };
  enterGame();
  const auto avatar = fill<Bare>(MainUISlot::otherAvatar);
  avatar->setAvatarLv(77);
  // Markup in a name must do no harm here; nothing is expected to be seen of it.
  avatar->setAvatarName("<img src='x'/>");
  avatar->hideManaBar();
  EXPECT_TRUE(has("77"));
  EXPECT_FALSE(has("current"));
  avatar->showCurrentSkin();
  EXPECT_TRUE(has("current"));
}
