// NPCs, gatherables, drops, teleports, monsters, fighters and pets.
#include "EntityViewTest.h"
#include "Heard.h"
#include "app/common/ModelUrls.h"
#include "app/gamebase/map/MapConfig.h"
#include "app/gamebase/map/SceneInfo.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/managers/ResManager.h"
#include "app/modules/Map/Components/DragonProgressBar.h"
#include "app/modules/Map/Components/Follower/FollowerEntitySelectedSign.h"
#include "app/modules/Map/Components/Follower/FollowerFootRing.h"
#include "app/modules/Map/Components/Follower/FollowerPetRing.h"
#include "app/modules/Map/Components/Headwear/HeadwearEntity.h"
#include "app/modules/Map/EntityClass/CollectEntity.h"
#include "app/modules/Map/EntityClass/DropEntity.h"
#include "app/modules/Map/EntityClass/MonsterEntity.h"
#include "app/modules/Map/EntityClass/NpcEntity.h"
#include "app/modules/Map/EntityClass/PetEntity.h"
#include "app/modules/Map/EntityClass/TeleportEntity.h"
#include "app/modules/Map/EntityClass/TrunMonsterEntity.h"
#include "app/modules/Map/EntityData/CollectEntityData.h"
#include "app/modules/Map/EntityData/DropEntityData.h"
#include "app/modules/Map/EntityData/NpcEntityData.h"
#include "app/modules/Map/EntityData/PetEntityData.h"
#include "app/modules/Map/EntityData/TeleportEntityData.h"
#include "app/modules/Map/EntityData/TrunMonsterEntityData.h"
#include "app/modules/Map/MapEvents.h"
#include "app/modules/Quest/QuestCache.h"
#include "app/modules/Setting/SettingCache.h"
#include "config/Monsters.h"
#include "engine/layout/EffectNode.h"
#include "engine/nodes/ProgressTimer.h"
#include "engine/widgets/LoadingBar.h"

using namespace MapDefines;
using namespace pv;
using enum ModelFaces;
using enum Define::PropertyIndex;

namespace {

// The plants are rows of the monster table, which is where plant() looks them up. BAG_MODEL is a
// model id and goes straight into a record.
constexpr int HEADMAN = 601, RUFFIAN = 611, REEDS = 480001, SWEET_ROOT = 480002, BAG_MODEL = 5401;
constexpr int BADGER = 401010001, CRAB = 401010002, RHINO = 401020009, BAT = 401030012, TOAD = 451040001;
constexpr int POISON = 1, SHIELD = 2, FLAG = 3;
// The first two ids exist just in the tables that SetUp() writes. The two models are swapped in
// through P_CHANGE_MODEL.
constexpr int PET_DUNGEON = 9100, GIANT = 9101, GATE_MODEL = 5301, FOX_MODEL = 300018;
// The same spot that newRecord() gives by default, so figures placed either way stand together and
// taps can be written as offsets from it.
constexpr Point HERE{300, 600};

// Adds one short helper for each kind of entity. They all build the data completely first and put
// the view on the stage last, so a view finds its position, model and row when it appears.
class EntityKinds : public EntityViewTest {
 protected:
  // NPC 9101 joins a row from here with model 9003, which the base constructor writes. The rows
  // must be there before begin() starts the game.
  void SetUp() override {
    writeTable("scenes/test.json", R"([{"id": 9100, "file": "1", "petCopy": true}])");
    writeTable("npcs/test.json",
               R"([{"id": 9101, "scene": 9100, "modelId": 9003, "modelScale": 200, "avatar": 1101}])");
    begin();
  }

  // Overwrites the position of the record, so a row's own place on the map never counts and the
  // entity stands at the given point of scene 1. Everything else in the record is kept.
  template <class View, class Data>
  std::shared_ptr<View> place(EntityRecord record, Point at = HERE) {
    record.isConfig = false;
    record.pos = {1, at.x, at.y};
    const auto data = std::make_shared<Data>();
    data->setData(record);
    return show<View>(data);
  }
  // The result of the lookup is dereferenced unchecked, so the id needs a row; plant(), teleport()
  // and monster() ask the same of theirs.
  std::shared_ptr<NpcEntity> npc(int id, Point at = HERE) {
    return place<NpcEntity, NpcEntityData>(EntityRecord::from(*scenesReader::findNpcInfo(id)), at);
  }
  // Copies just the id, model and name from the monster row; the other fields of the record keep
  // their defaults.
  std::shared_ptr<CollectEntity> plant(int id, Point at = HERE) {
    const MonsterRow& row = *monstersReader::getMonstersConfig(id);
    return place<CollectEntity, CollectEntityData>({.entityId = id, .modelId = row.modelId, .name = row.name},
                                                   at);
  }
  std::shared_ptr<TeleportEntity> teleport(int id, Point at = HERE) {
    return place<TeleportEntity, TeleportEntityData>(EntityRecord::from(*scenesReader::findTelpetortInfo(id)),
                                                     at);
  }
  // Builds on the record of newRecord(), so a monster has 100 of 100 HP and the default name until
  // something changes them. The coordinates are cut to whole pixels. setBossInfo() comes before
  // show(), so that the view can already read the row.
  template <class View = MonsterEntity, class Data = MonsterEntityData>
  std::shared_ptr<View> monster(int id, Point at = HERE, ModelFaces face = FACE_F) {
    const MonsterRow* row = monstersReader::getMonstersConfig(id);
    const auto data = newData<Data>([&](SEntityInfo& record) {
      record.actorId = record.code = id;
      record.modelId = row->modelId;
      record.x = static_cast<int>(at.x);
      record.y = static_cast<int>(at.y);
      record.dir = static_cast<int>(face);
    });
    data->setBossInfo(row);
    return show<View>(data);
  }
  // The same path as monster(), with the view and data classes of a fighter and a fighting pose as
  // its facing.
  std::shared_ptr<TrunMonsterEntity> fighter(int id = BADGER, Point at = HERE) {
    return monster<TrunMonsterEntity, TrunMonsterEntityData>(id, at, FACE_FIGHT_F);
  }
};
using EntityKindScreens = EntityKinds;

// Goes through the direct children in their order on the view and doesn't sort them, so an
// expected list also checks the order of the icons.
std::vector<double> iconPlaces(const Node& view) {
  std::vector<double> places;
  for (const auto& child : view.getChildren())
    if (child->getName() == "buffIcon") places.push_back(child->getPositionX());
  return places;
}

// Filters a copy of the list, so the view keeps its children. The pointers in the result let a
// test look at an effect after the view has dropped it.
std::vector<Node::Ptr> effectsOf(const Node& view) {
  auto children = view.getChildren();
  std::erase_if(children, [](const auto& child) { return !dynamic_cast<EffectNode*>(child.get()); });
  return children;
}

}  // namespace

TEST_F(EntityKinds, EverythingInTheSampleWorldHasAModelOfItsOwn) {
  std::map<int, std::string> users;  // by model; a beast may be both a monster and an NPC
  const auto check = [&](const std::string& name, int modelId) {
    EXPECT_TRUE(modelResReader::getModelConfig(modelId)) << name;
    // emplace() leaves an existing entry alone and returns it, so the name compared is that of the
    // first user. A model seen again under the same name passes; under another name it fails and
    // prints the second one.
    EXPECT_EQ(users.emplace(modelId, name).first->second, name);
  };
  for (const SceneRow* scene : scenesReader::getScenes()) {
    for (const NpcRow* row : scenesReader::getNpcs(scene->id))
      if (!row->dynamic) check(row->name, row->modelId);  // the face artist's pupil is in disguise
    for (const auto& centre : scene->monsterCenters) {
      const MonsterRow& row = *monstersReader::getMonstersConfig(centre.entityId);
      check(row.name, row.modelId);
    }
    // Keyed by the type number, so teleports of one type may share a model, while two types may
    // not.
    for (const auto& row : scene->teleports)
      if (row.type != TeleportTypes::ENTRANCE) check(std::to_string(static_cast<int>(row.type)), row.modelId);
  }
}

TEST_F(EntityKinds, EveryNpcAndMonsterHasAPortrait) {
  const auto hasPortrait = [](int id) { return TextureManager::exists(ResManager::getHeadIcon(id)); };
  for (const SceneRow* scene : scenesReader::getScenes())
    for (const NpcRow* row : scenesReader::getNpcs(scene->id))
      EXPECT_TRUE(hasPortrait(row->avatar)) << row->id;
  for (const int id : {BADGER, CRAB, RHINO, BAT, TOAD})
    EXPECT_TRUE(hasPortrait(monstersReader::getMonstersConfig(id)->avatarId)) << id;
}

TEST_F(EntityKinds, NpcsPlantsAndDropsReportOneTapAndTheOthersNone) {
  // Functions rather than views, because each entity stands at HERE and must be alone there when
  // it is tapped.
  const std::pair<std::function<std::shared_ptr<BaseEntity>()>, bool> cases[] = {
      {[&] { return npc(HEADMAN); }, true},
      {[&] { return plant(REEDS); }, true},
      {[&] { return place<DropEntity, DropEntityData>({.modelId = BAG_MODEL}); }, true},
      {[&] { return teleport(104001); }, false},
      {[&] { return monster(BADGER); }, false}};
  for (const auto& [create, takesTaps] : cases) {
    const auto view = create();
    Heard taps(EventType::MAP_TAP_ENTITY);
    tap(HERE + Point{0, 20});
    tap(HERE + Point{40, -40});
    // This one misses: 40 to the side is still on the entity, 60 is not. Those that take taps
    // therefore report two of the three.
    tap(HERE + Point{60, -40});
    // An assertion that ends the test, as the next line reads the first element.
    ASSERT_EQ(taps.size(), takesTaps ? 2u : 0u);
    if (takesTaps) EXPECT_EQ(taps[0].entity, view->getEntityData());
    view->removeFromParent();
  }
}

TEST_F(EntityKinds, AnNpcShowsItsRowAndItsQuests) {
  // Quest 2 has to be acceptable before the headman appears, as it gives him his task icon.
  Cache::questCache().setCanAcceptQuestList({2});
  const auto headman = npc(HEADMAN);
  wait();
  for (const char* part : {"杜守田", "村长", "plate", "taskIcon", "shadow"}) EXPECT_TRUE(has(part)) << part;
  EXPECT_EQ(headman->getCurrentModel()->getAnimation(), "idle");
  // has() searches what is on the stage, so the headman must leave before the checks that the
  // ruffian lacks a plate and an icon.
  headman->removeFromParent();

  const auto ruffian = npc(RUFFIAN);
  ruffian->getEntityData()->updateProperty(P_LEVEL, 12);
  wait();
  EXPECT_TRUE(has("LV.12 牛大膀"));
  EXPECT_FALSE(has("plate"));
  EXPECT_FALSE(has("taskIcon"));
}

TEST_F(EntityKinds, AnNpcShowsItsSideForAFacingThatItLacks) {
  // The fighting pose falls back to an unmirrored picture, while FACE_L is shown by the same kind
  // of picture turned over with a scale of -1.
  for (const auto& [face, mirror] : {std::pair{FACE_FIGHT_F, 1}, {FACE_L, -1}}) {
    const auto view = place<NpcEntity, NpcEntityData>({.dir = face, .modelId = noFighter});
    ASSERT_TRUE(view->getCurrentModel());
    EXPECT_EQ(view->getCurrentModel()->getAnimation(), "idle");
    EXPECT_EQ(view->getViewPlayer()->getScaleX(), mirror);
  }
}

TEST_F(EntityKinds, AnNpcOfAnyKindIsTappedWhereItIsDrawnAtTheScaleOfItsRow) {
  const auto view = npc(GIANT);
  Heard taps(EventType::MAP_TAP_ENTITY);
  // Compares the count before and after, so a tap that was reported twice would fail as well as
  // one that was lost.
  const auto isTapped = [&](double x, double y) {
    const auto before = taps.size();
    tap(HERE + Point{x, y});
    return taps.size() == before + 1;
  };
  // A picture, with a touch area of 40 × 40 at the height of 100
  EXPECT_TRUE(isTapped(35, 275));
  // The row's modelScale of 200 doubles the area: it spans x from -40 to 40 and y from 200 to 280.
  // At a height of 275, 35 is inside and 45 outside; 190 lies below the area.
  EXPECT_FALSE(isTapped(45, 275));
  EXPECT_FALSE(isTapped(0, 190));
  EXPECT_EQ(view->getHeadwearPos().y, 2 * TextureManager::size("unpack/unpack_img_npctalk.png").height);

  for (const int frames : {GATE_MODEL, FOX_MODEL}) {
    view->getEntityData()->updateProperty(P_CHANGE_MODEL, frames);
    // This size must already contain the scale, as it is compared with the height on the screen
    // and used for the tap points.
    const auto [width, height] = view->getModelSize();
    EXPECT_EQ(view->getViewPlayer()->getChildren().at(0)->screenRect().height, height);
    EXPECT_EQ(view->getHeadwearPos().y, height);
    // Five pixels inside and five outside the right edge, just under the top, so the area has to
    // match the drawn size closely.
    EXPECT_TRUE(isTapped(width / 2 - 5, height - 5));
    EXPECT_FALSE(isTapped(width / 2 + 5, height - 5));
  }

  view->getEntityData()->updateProperty(P_CHANGE_MODEL, boy);
  EXPECT_TRUE(isTapped(40, -40));
  EXPECT_FALSE(isTapped(-60, 20));
}

TEST_F(EntityKinds, AnNpcComesAndGoesInAFlashThatLeavesNothing) {
  // Three headmen: one runs through the whole flash, one is hidden by its data and one leaves in
  // the middle.
  const auto view = npc(HEADMAN), hidden = npc(HEADMAN), early = npc(HEADMAN);
  hidden->getEntityData()->setVisible(false);
  for (const auto& one : {view, hidden, early}) one->playBornEffect();
  wait(0.1);
  EXPECT_FALSE(view->isVisible());
  early->removeFromParent();
  // With early gone two views are left, so the other two children are flashes.
  EXPECT_EQ(layer->getChildrenCount(), 4u);
  wait(0.15);
  EXPECT_TRUE(view->isVisible());
  // The end of the flash must not override the data, which still says invisible.
  EXPECT_FALSE(hidden->isVisible());

  // Taken before the effect, because the data is destroyed along with the view while the flash
  // goes on for a moment.
  const auto data = view->getEntityData();
  view->playDestroyEffect();
  wait(0.5);
  EXPECT_TRUE(data->isDestroyed());
  EXPECT_TRUE(has("npcFlash"));
  wait(0.3);
  // Just the hidden headman is left: the other view and all flashes have gone.
  EXPECT_EQ(layer->getChildrenCount(), 1u);
}

TEST_F(EntityKinds, APlantHasItsNameOnTopAndItsRingAtTheFoot) {
  const auto view = plant(REEDS);
  view->updateSchedule(2);
  wait();
  // y grows upwards, so this is the lower edge of the name against the top of the model, while
  // top() below is the upper edge of the ring.
  EXPECT_GE(find("芦苇")->screenRect().y, HERE.y + view->getModelSize().height);
  EXPECT_EQ(find("ring")->screenRect().top(), HERE.y + 20);
  EXPECT_FALSE(has("shadow"));

  // Without an entityId there is no row, and the plant gets a shadow as wide as its model asks
  // for: a width of 450 would give a scale of 2.
  const auto unknown = place<CollectEntity, CollectEntityData>({.modelId = BAG_MODEL});
  EXPECT_EQ(find("shadow")->getScale(), unknown->getModelSize().width / 225);
}

TEST_F(EntityKinds, ATeleportWithoutRowOrModelKeepsItsName) {
  const TeleportRow& row = *scenesReader::findTelpetortInfo(104001);
  EXPECT_EQ(teleport(row.id)->getHeadwearPos(), Point(row.titlePosX, row.titlePosY));
  // Id 5 has neither a row nor a model. The name then comes from the record, and its place falls
  // back to the origin.
  const auto unknown = place<TeleportEntity, TeleportEntityData>({.entityId = 5, .modelId = 5, .name = "门"});
  wait();
  EXPECT_EQ(unknown->getHeadwearPos(), Point{});
  EXPECT_TRUE(has("门"));
}

TEST_F(EntityKinds, TheSelectionSignStandsAtTheNpc) {
  const auto data = npc(HEADMAN)->getEntityData();
  const auto sign = make<FollowerEntitySelectedSign>();
  layer->addChild(sign);
  sign->setFollowEntity(data);
  wait(0.7);
  EXPECT_EQ(sign->getPosition(), HERE + (Point{20, 90}));
  EXPECT_EQ(find("talkSign")->getScale(), 1);
  // The second argument turns the sign into an attack sign. It swaps at once and stands exactly at
  // the entity, where the talk sign stood 20 to the right and 90 up.
  sign->setFollowEntity(data, true);
  EXPECT_EQ(sign->getPosition(), HERE);
  EXPECT_TRUE(has("attackSign"));
  EXPECT_FALSE(has("talkSign"));
  sign->setFollowEntity(nullptr);
  EXPECT_FALSE(has("attackSign"));
}

TEST_F(EntityKinds, AFootRingIsRebuiltOnlyForAnotherRow) {
  const Model* row = ModelUrls::getFootRingModelInfo(ModelUrls::DEFAULT_FOOT_RING);
  const auto ring = make<FollowerFootRing>();
  ring->update(row);
  // Keeps the nodes themselves, so that the comparison below notices a ring that was rebuilt to
  // look the same.
  const auto first = ring->getChildren();
  ring->update(row);
  // A null row leaves the ring as it is; it doesn't clear it.
  ring->update(nullptr);
  EXPECT_EQ(ring->getChildren(), first);
  // A copy differs from the first row both in its address and in its scale.
  Model larger = *row;
  larger.scale = 2;
  ring->update(&larger);
  // The new picture has to replace the old one, not join it.
  ASSERT_EQ(ring->getChildrenCount(), 1u);
  EXPECT_EQ(ring->getChildren()[0]->getScale(), 2);
}

TEST_F(EntityKinds, ADeadMonsterStaysDownWithoutItsName) {
  const auto view = monster(BADGER);
  view->getEntityData()->updateProperty(P_HP, 0);
  wait(3);
  // Three seconds are enough for the fall to finish. The same box 0.3 s later shows that the last
  // pose is held and the animation doesn't start again.
  const auto pose = view->getCurrentModel()->getBoundingBox();
  wait(0.3);
  EXPECT_EQ(view->getActionName(), "die");
  EXPECT_EQ(view->getCurrentModel()->getBoundingBox(), pose);
  EXPECT_FALSE(view->getHeadwear()->isVisible());

  // HP above zero makes the figure stand up again, but doesn't bring its name back.
  view->getEntityData()->updateProperty(P_HP, 50);
  wait();
  EXPECT_EQ(view->getCurrentModel()->getAnimation(), "idle");
  EXPECT_FALSE(view->getHeadwear()->isVisible());
}

TEST_F(EntityKinds, AFighterWearsItsClonesLooksAndNoName) {
  const auto plain = show<TrunMonsterEntity>(newData<TrunMonsterEntityData>());
  // The looks are an array indexed by the property number, so the slot for the hair is P_HAIR
  // itself.
  const auto clone = show<TrunMonsterEntity>(newData<TrunMonsterEntityData>(
      [](SEntityInfo& record) { record.weapons[static_cast<int>(P_HAIR)] = 3; }));
  wait();
  EXPECT_NE(picturesOf(*plain), picturesOf(*clone));
  // This is the default name of newRecord(), which both fighters carry in their data.
  EXPECT_FALSE(has("石头"));
  EXPECT_GT(fighter(RHINO)->getCurrentModel()->getScale(), monster(RHINO)->getCurrentModel()->getScale());
}

TEST_F(EntityKinds, TheTreesOfTheMapDoNotCoverAFighter) {
  constexpr Point underATree{110, 1130};
  // Proves first that the trees cover this point for a monster; without that, full opacity of the
  // fighter would mean nothing.
  ASSERT_EQ(monster(BADGER, underATree)->getViewPlayer()->getOpacity(), PLAYER_COVER_OPACITY);
  EXPECT_EQ(fighter(BADGER, underATree)->getViewPlayer()->getOpacity(), 255);
}

TEST_F(EntityKinds, AFightersBarFollowsItsInnerForce) {
  const auto data = fighter()->getEntityData();
  data->dispatchEvent(EventType::MAP_SET_ENTITY_BLUEBAR_VISIBLE, {true});
  // 20 of 80 makes the 25 percent below.
  data->updateProperty(P_MAXMP, 80);
  data->updateProperty(P_MP, 20);
  wait();
  EXPECT_EQ(find<LoadingBar>("blueBar")->getPercent(), 25);
}

TEST_F(EntityKinds, AFighterDashesIsKnockedBackAndFades) {
  const auto view = fighter();
  std::vector<bool> attacks;
  const auto onAttack = [&](SpxEntity&, bool hasDashed) { attacks.push_back(hasDashed); };
  // Start and target are the same, so there is no dash: the callback comes within the call, with
  // false, before any time has passed.
  view->moveAttack(HERE, HERE, "attack", onAttack);
  EXPECT_EQ(attacks, std::vector{false});
  const Point there{400, 300};
  view->moveAttack(HERE, there, "skill_attack", onAttack);
  EXPECT_TRUE(view->isMoveAttacking());
  wait(0.2);
  // The dash was over within 0.2 s, and its callback reports true. The first entry is still the
  // one from the attack on the spot.
  EXPECT_EQ(attacks, (std::vector{false, true}));
  EXPECT_EQ(view->getActionName(), "skill_attack");
  EXPECT_FALSE(view->isMoveAttacking());

  // The push is an offset and not a new place: after 0.17 s the fighter is close to 10 to the
  // right, and by 0.47 s it is back exactly where it stood.
  view->showHurtRetreat({10, -5});
  wait(0.17);
  EXPECT_NEAR(view->getPositionX(), there.x + 9, 2);
  wait(0.3);
  EXPECT_NEAR(view->getPositionX(), there.x, 1e-6);

  int ends = 0;
  // The callback must come once and at the end of the fade, which lies between 0.7 and 0.9 s.
  view->showDieFadeOut([&] { ++ends; });
  wait(0.7);
  EXPECT_EQ(ends, 0);
  wait(0.2);
  EXPECT_EQ(ends, 1);
  EXPECT_EQ(view->getOpacity(), 0);
}

TEST_F(EntityKinds, AFightersCountdownRestarts) {
  const auto view = fighter();
  view->setShowTime(9);
  wait();
  // Replaces the 9 seconds, so each second now takes a quarter off the ring.
  view->setShowTime(4);
  // Samples 0.1 s after each step. The ring moves by whole seconds, so it still shows 100 here and
  // not 97.5, and it stays at 0 when the time is up.
  wait(0.1);
  for (const double percent : {100, 75, 50, 25, 0, 0}) {
    EXPECT_EQ(find<ProgressTimer>("countdown")->getPercentage(), percent);
    wait(1);
  }
  // Zero resets the ring to full and starts no countdown.
  view->setShowTime(0);
  wait(2);
  EXPECT_EQ(find<ProgressTimer>("countdown")->getPercentage(), 100);
}

TEST_F(EntityKinds, BuffIconsKeepTheirRowAndTheirEffects) {
  const auto view = fighter();
  view->addBuffs(11, 3, POISON);
  view->addBuffs(12, 8, SHIELD);
  // A buff without a row still gets an icon, but no effect: three icons and two effects.
  view->addBuffs(13, 1, 777);  // unknown
  // Icons are 34 apart and the row starts at -17 times their number: -51 for three of them, -34
  // for two.
  EXPECT_EQ(iconPlaces(*view), (std::vector<double>{-51, -17, 17}));
  const auto before = effectsOf(*view);
  ASSERT_EQ(before.size(), 2u);

  // An id that is already there is replaced, not added: its number changes from 3 to 2, its old
  // effect stops and a new one takes its place.
  view->addBuffs(11, 2, POISON);
  EXPECT_TRUE(has("2"));
  EXPECT_FALSE(has("3"));
  EXPECT_FALSE(before[0]->isRunning());
  EXPECT_EQ(effectsOf(*view).size(), 2u);

  // No buff has this type, so the call must leave the row alone. The next one takes the poison,
  // and the other icons close up.
  view->removeBuffByType(99);
  view->removeBuffByType(1);
  EXPECT_EQ(iconPlaces(*view), (std::vector<double>{-34, 0}));
  view->addBuffEffect(20, 401);  // without an icon
  view->removeOneBuff(20);
  // The shield's effect has to be the very node it was at the start, so neither removal may
  // rebuild it.
  EXPECT_EQ(effectsOf(*view), std::vector{before[1]});
  view->removeAllBuffs();
  EXPECT_TRUE(iconPlaces(*view).empty());
  EXPECT_TRUE(effectsOf(*view).empty());
}

TEST_F(EntityKinds, NumbersAndMarksFloatAway) {
  const auto view = fighter();
  int ends = 0;
  // The loss is drawn without its sign, as 120.
  view->setShowHP(-120, [&] { ++ends; });
  view->setShowFightFont(FightMark::DODGE, 55);
  wait(0.55);
  EXPECT_EQ(find("lifeChange")->caption(), "120");
  EXPECT_LT(find("lifeChange")->getPositionX(), view->getPositionX());  // as it faces the viewer
  EXPECT_EQ(find("fightMark")->getChildrenCount(), 1u);
  // Now at 1.4 s: the number has ended and called back once, while the mark lasts until some point
  // before 1.75 s.
  wait(0.85);
  EXPECT_EQ(ends, 1);
  EXPECT_TRUE(has("fightMark") && !has("lifeChange")) << "a mark takes longer to read";
  wait(0.35);
  EXPECT_FALSE(has("fightMark"));
}

TEST_F(EntityKinds, APetObeysTheShieldAndGivesItsRingToAPetDungeon) {
  // Reaches the ring from inside the class, so the pet can wear one at once, without anything else
  // having to give it to him.
  struct RingedPet : PetEntity {
    using PetEntity::PetEntity;
    void putOnRing() {
      footRingView_ = make<FollowerPetRing>();
      _showFootRingView();
    }
  };
  Heard rings(EventType::PET_COPY_ADD_NODE_TO_MAP);
  Cache::settingCache().server.hidePlayerInfo = true;
  for (const int mapId : {1, PET_DUNGEON}) {
    // Set before the pet is made, and the record names the same map, so the scene and the data
    // agree on where he is.
    MapConfig::setCurSceneInfo(std::make_shared<SceneInfo>(mapId));
    const auto pet = show<RingedPet>(newData<PetEntityData>([&](SEntityInfo& record) {
      record.modelId = 300018;
      record.mapId = mapId;
    }));
    pet->putOnRing();
    wait();
    // On map 1 the ring runs as part of the pet. In the dungeon it is handed out with the event
    // instead, and as nothing here puts it on a stage, it doesn't run.
    EXPECT_EQ(pet->getFootView()->isRunning(), mapId == 1);
    // The list grows over both rounds, so the ordinary map must come first for the zero to hold.
    EXPECT_EQ(rings.size(), mapId == 1 ? 0u : 1u);
    EXPECT_FALSE(has("石头"));
  }
}

TEST_F(EntityKindScreens, Npcs) {
  int count = 0;
  for (const SceneRow* scene : scenesReader::getScenes()) {
    for (const NpcRow* row : scenesReader::getNpcs(scene->id)) {
      if (row->id == GIANT || row->dynamic || row->title.empty())
        continue;  // beasts have a picture of their own
      // Four in a row, 183 apart, with rows 250 lower: number 5 stands at 283, 790.
      const auto view = npc(row->id, Point(100 + count % 4 * 183, 1040 - count / 4 * 250));
      // The first four show the quest states 0 to 3, the others state 0.
      view->setTaskStatus(Define::QuestState(count < 4 ? count : 0));
      if (row->id == HEADMAN || row->id == RUFFIAN) {
        const auto sign = make<FollowerEntitySelectedSign>();
        layer->addChild(sign);
        sign->setFollowEntity(view->getEntityData(), view->isFightNPC());
        // Above the NPCs that are added after it, which would otherwise be drawn over the sign.
        sign->setLocalZOrder(1);
      }
      // One extra headman, caught in the middle of his flash, as the picture is taken 0.3 s later.
      if (++count == 14) npc(HEADMAN, {500, 100})->playDestroyEffect();
    }
  }
  wait(0.3);
  shoot("world/npcs");
}

TEST_F(EntityKindScreens, Portraits) {
  // Seven in a row, 104 apart. The division is one of whole numbers, so portrait 8 is the second
  // in the second row, at 167, 1166.
  for (int count = 0; const Model* model : modelResReader::getFigures()) {
    layer->addChild(PVUI::newSprite({.x = 63.0 + count % 7 * 104,
                                     .y = 1270.0 - count / 7 * 104,
                                     .src = ResManager::getHeadIcon(model->id)}));
    ++count;
  }
  shoot("world/portraits");
}

TEST_F(EntityKindScreens, BeastsAndThings) {
  monster(BADGER, {110, 1130});
  monster(CRAB, {360, 1130})
      ->getEntityData()
      ->dispatchEvent(EventType::MAP_SET_ENTITY_LIFEBAR_VISIBLE, {true});
  monster(TOAD, {620, 1130});
  monster(RHINO, {200, 840}, FACE_R);
  monster(BAT, {560, 840});
  plant(REEDS, {110, 610});
  plant(SWEET_ROOT, {270, 610});
  plant(REEDS, {430, 610})->updateSchedule(2);
  place<DropEntity, DropEntityData>({.modelId = BAG_MODEL}, {600, 610});
  teleport(104001, {150, 380});
  teleport(104004, {480, 380});
  const auto bar = make<DragonProgressBar>();
  bar->setPosition(375, 160);
  layer->addChild(bar);
  bar->run(1.2, {}, "采集中");
  // The bar runs for 1.2 s, so it is still on its way in the picture.
  wait(0.7);
  shoot("world/beasts_and_things");
}

TEST_F(EntityKindScreens, TitlesAndFighters) {
  const auto player = [this](int x, int y, int title) {
    return show(newData([=](SEntityInfo& record) {
      record.x = x;
      record.y = y;
      record.jingjieTitle = title;
    }));
  };
  // The cast is unchecked, so it is right just for views whose data is a MoveableEntityData, such
  // as players, monsters and fighters.
  const auto dataOf = [](const auto& view) {
    return std::static_pointer_cast<MoveableEntityData>(view->getEntityData());
  };
  // The maximum HP stays at the 100 of newRecord(), so the bars stand at 70 percent and, with 20
  // of 50, at 40 percent.
  const auto showBars = [&](const auto& view) {
    dataOf(view)->updateProperty(P_HP, 70);
    dataOf(view)->updateProperty(P_MAXMP, 50);
    dataOf(view)->updateProperty(P_MP, 20);
    dataOf(view)->dispatchEvent(EventType::MAP_SET_ENTITY_LIFEBAR_VISIBLE, {true});
    dataOf(view)->dispatchEvent(EventType::MAP_SET_ENTITY_BLUEBAR_VISIBLE, {true});
  };
  showBars(player(110, 950, 1));
  dataOf(player(330, 950, 3))->addBuffer(SHIELD);
  const auto bearer = player(600, 950, 2);
  dataOf(bearer)->addBuffer(FLAG);
  dataOf(bearer)->addBuffer(POISON);
  bearer->setGuildWarGuildName("汀上会");
  // The cast relies on a player's headwear being a HeadwearEntity; nothing checks it.
  static_cast<HeadwearEntity&>(*player(110, 680, 0)->getHeadwear()).setOfflineHangup(true);
  const auto footRing = make<FollowerFootRing>();
  footRing->update(ModelUrls::getFootRingModelInfo(ModelUrls::DEFAULT_FOOT_RING));
  footRing->setVisible(true);
  // Order -1 draws the ring beneath the figure's other parts.
  player(330, 680, 0)->addChild(footRing, -1);
  const auto petRing = make<FollowerPetRing>();
  petRing->updateLevel(25);
  petRing->setVisible(true);
  monster(BADGER, {600, 680})->addChild(petRing, -1);

  const auto poisoned = fighter(BADGER, {110, 380});
  showBars(poisoned);
  // Fighters get buffs on the view, with an id and a number for the icon, unlike the players
  // above, who get them through their data.
  poisoned->addBuffs(1, 3, POISON);
  poisoned->addBuffs(2, 12, SHIELD);
  fighter(CRAB, {380, 380})->setShowTime(3);
  fighter(TOAD, {620, 380})->setShowHP(-128);
  fighter(BADGER, {200, 80})->setShowFightFont(FightMark::CRITICAL, 356);
  fighter(CRAB, {480, 80})->setShowHP(40);
  fighter(TOAD, {640, 80})->setShowFightFont(FightMark::DODGE);
  // Early enough to catch the numbers and marks while they float.
  wait(0.3);
  shoot("world/titles_and_fighters");
}
