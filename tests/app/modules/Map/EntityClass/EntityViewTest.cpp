/*
 * Holds the fixture for tests of map entities and tests the views themselves. The fixture writes
 * extra rows, starts a scene with a background and a layer, and routes nodes announced on the
 * event bus into that layer. A test then changes an entity mostly through its data, by positions,
 * properties, statuses and events, steps time with wait(), and reads the outcome from the nodes,
 * the events heard or the regions drawn. The last test draws a picture of many figures instead.
 */
#include "EntityViewTest.h"

#include "Heard.h"
#include "app/gamebase/map/MapConfig.h"
#include "app/gamebase/map/MapUtil.h"
#include "app/gamebase/map/SceneInfo.h"
#include "app/gamebase/queries/SiegeQueries.h"
#include "app/managers/LayerManager.h"
#include "app/modules/Combat/CombatEvents.h"
#include "app/modules/Map/Components/Headwear/HeadwearBase.h"
#include "app/modules/Map/EntityClass/PlayerStatueEntity.h"
#include "app/modules/Map/EntityClass/SiegeCastellanPlayerEntity.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Map/MapEvents.h"
#include "app/modules/Map/PublicMapEntity.h"
#include "app/modules/Player/MenuEvents.h"
#include "app/modules/Player/PlayerCache.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Frame.h"
#include "engine/nodes/ColorLayer.h"
#include "engine/nodes/SPXSprite.h"
#include "schema/remote/command.h"
#include "schema/remote/standin.h"

using namespace MapDefines;
using namespace pv;
using enum ModelFaces;
using enum Define::PropertyIndex;
using Proto::Public::EMoveStatus;

// Runs before the body of a test, so the rows are in place when the game starts. Two of the bodies
// lack facings, one model is a plain picture with its own touch area, and buff 9004 shows state
// model 9004 at half size.
EntityViewTest::EntityViewTest() {
  writeTable("models/test.json", R"([
    {"id": 9001, "set": "body", "src": "boy", "faces": [0]},
    {"id": 9002, "set": "body", "src": "boy", "faces": [1, 2]},
    {"id": 9003, "set": "npc", "kind": 2, "src": "unpack/unpack_img_npctalk.png",
     "touch": {"width": 40, "height": 40, "pixY": 100}},
    {"id": 9004, "set": "state", "kind": 1, "src": "Model/fox.sprite", "scale": 0.5, "addPlace": 2}])");
  writeTable("buffs/test.json", R"([{"id": 9004, "stateModel": 9004}])");
}

EntityViewTest::~EntityViewTest() {
  // The listener holds this fixture, so it must leave the bus before the fixture is gone. A test
  // that never calls begin() has nothing to remove.
  if (adder_) Dispatcher::remove(adder_);
}

// Call it once and before anything is shown: views need the scene and layer. The background is
// added first, so the layer lies over it.
void EntityViewTest::begin() {
  start();
  MapConfig::setCurSceneInfo(std::make_shared<SceneInfo>(1));
  LayerManager::add2WindowLayer(make<ColorLayer>(Color{150, 172, 118}, winSize()));
  layer = make<Node>();
  LayerManager::add2WindowLayer(layer);
  adder_ = EventDispatcher::bus().add(
      EventDispatcher::keyOf(EventType::MAP_ADD_NODE_TO_MAP), [this](const void* value) {
        // The bus passes an untyped pointer, so the cast has to match the event type of the key
        // above.
        const auto& event = *static_cast<const EventType::MapAddNodeToMap*>(value);
        // A node without an order of its own goes to 0, among the figures.
        layer->addChild(event.node, event.zOrder.value_or(0));
      });
}

// The change runs last and can override any default; an empty function is allowed. With 100 of 100
// HP, a new HP value reads as a percentage.
std::shared_ptr<EntityViewTest::SEntityInfo> EntityViewTest::newRecord(
    const std::function<void(SEntityInfo&)>& change) {
  auto record = std::make_shared<SEntityInfo>();
  record->handle = 77;
  record->entityName = "石头";
  record->modelId = boy;
  record->hp = record->maxHp = 100;
  record->speed = 240;
  record->mapId = 1;
  record->x = 300;
  record->y = 600;
  record->dir = static_cast<int>(FACE_F);
  if (change) change(*record);
  return record;
}

// Goes through the angle of movement, as a walk would, so the view has to work out its facing from
// the data.
void EntityViewTest::turn(MoveableEntityData& data, ModelFaces face) {
  data.setSpeedAngle(ModelUtil::getAngleByFace(face));
}

// Draws the node into a canvas that just notes which texture regions were used. Places, colours
// and opacity are ignored, so two figures that stand apart compare equal when they wear the same
// things. An empty list means that nothing was drawn.
std::vector<const Region*> EntityViewTest::picturesOf(Node& node) {
  struct Recorder : Canvas {
    std::vector<const Region*> pictures;
    void picture(const Region& region, const Rect&, const Rect&, const DrawState&, Color, bool,
                 bool) override {
      pictures.push_back(&region);
    }
    // Pictures drawn with a list of points are left out of the comparison.
    void picture(const Region&, const Rect&, const Rect&, std::span<const Point>, const DrawState&) override {
    }
    void fill(const Rect&, Color, const DrawState&) override {}
    void polygon(std::span<const Point>, Color, const DrawState&) override {}
    void pushClip(const Rect&, const DrawState&) override {}
    void popClip() override {}
    void pushStencil(const std::function<void(Canvas&)>&, bool) override {}
    void popStencil() override {}
    double scale() const override { return 1; }
  } recorder;
  node.visit(recorder, {});
  // Sorted by address, so the order of drawing doesn't count; a region drawn twice still counts
  // twice.
  std::ranges::sort(recorder.pictures);
  return recorder.pictures;
}

namespace {

using EntityViews = EntityViewTest;
using EntityViewScreens = EntityViewTest;

// The node around the figure's player. Jumps and meditation lift this one, while the view keeps
// its place on the ground.
Node& bodyOf(const BaseEntity& view) { return *view.getViewPlayer()->getParent(); }
// Needs a current model, which a view may lack for some facings.
std::string playing(const SpxEntity& view) { return view.getCurrentModel()->getAnimation(); }

// The way lists points as "x,y", joined by "#": "100,600#600,600" leads 500 to the right.
MoveableEntityData::StatusChange jump(const std::string& way) {
  return {EMoveStatus::EMoveStatusJump, EMoveStatus::EMoveStatusNormal, way};
}

// Counts its taps in place of the usual handler, so it sends no event of its own.
struct Tappable : SpxEntity {
  using SpxEntity::SpxEntity;
  bool takesTaps() const override { return true; }
  void _onTapHandler() override { ++taps; }
  int taps = 0;
};

}  // namespace

TEST_F(EntityViews, DataEndsWithItsViewUnlessItIsTheKing) {
  begin();
  const auto first = newData(), second = newData();
  const auto view = show(first);
  // Giving a view the data it already has must not destroy that data.
  view->setEntityData(first);
  EXPECT_FALSE(first->isDestroyed());
  first->setVisible(false);
  EXPECT_FALSE(view->isVisible());
  EXPECT_THROW(view->setEntityData(nullptr), Error);

  view->setEntityData(second);
  EXPECT_TRUE(first->isDestroyed());
  // The first data was hidden, so this shows that the view takes its visibility from the new one.
  EXPECT_TRUE(view->isVisible());
  view->removeFromParent();
  EXPECT_TRUE(second->isDestroyed());

  const auto king = newData<KingPlayerEntityData>();
  show(king)->removeFromParent();
  EXPECT_FALSE(king->isDestroyed());
  // As the king's data outlives his view, the view has to take its listeners off it when it
  // leaves.
  EXPECT_FALSE(king->events().has(EventDispatcher::keyOf(EventType::MAP_MOVE_ENTITY)));
}

TEST_F(EntityViews, ShieldsHideOthersButNeverTheKing) {
  begin();
  const auto other = newData();
  const auto king = newData<KingPlayerEntityData>();
  const auto otherView = show(other), kingView = show(king);
  other->setBodyShielded(true);
  other->setHeadwearShielded(true);
  king->setBodyShielded(true);
  EXPECT_FALSE(bodyOf(*otherView).isVisible());
  EXPECT_FALSE(otherView->getHeadwear()->isVisible());
  EXPECT_TRUE(bodyOf(*kingView).isVisible());
}

TEST_F(EntityViews, AViewThatReturnsToTheStageCatchesUp) {
  begin();
  const auto data = newData([](auto& record) { record.buffers = {shield}; });
  const auto view = show(data);
  const auto children = view->getChildrenCount();
  // With false the view leaves the stage for a while, and its data lives on.
  view->removeFromParent(false);
  data->setPixelPos({1, 400, 500});
  turn(*data, FACE_L);
  // Off the stage the view doesn't follow; it still stands where it was.
  EXPECT_EQ(view->getPosition(), (Point{300, 600}));

  layer->addChild(view);
  EXPECT_EQ(view->getPosition(), (Point{400, 500}));
  EXPECT_EQ(view->getViewPlayer()->getScaleX(), -1);
  // The shield's effect must not be added a second time on the return.
  EXPECT_EQ(view->getChildrenCount(), children);
  // Adding a buffer that is already there counts once, so a single removal takes its effect away.
  data->addBuffer(shield);
  data->removeBuffer(shield);
  EXPECT_EQ(view->getChildrenCount(), children - 1);
}

TEST_F(EntityViews, ModelsLackingAFacingOrARowStillWork) {
  begin();
  const auto flat = make<SpxEntity>(frontOnly);
  const auto* front = flat->getCurrentModel();
  flat->changeFaceModel(FACE_L);
  EXPECT_EQ(flat->getCurrentModel(), front);

  const auto peaceful = make<SpxEntity>(noFighter);
  const auto* rear = peaceful->getCurrentModel();
  ASSERT_TRUE(rear);
  // This model has no such facing: there is no current model then, and the one shown before must
  // be hidden.
  peaceful->changeFaceModel(FACE_FIGHT_F);
  EXPECT_FALSE(peaceful->getCurrentModel());
  EXPECT_FALSE(rear->isVisible());
  // Has to work while there is no model, too.
  peaceful->setActionName("attack");
  peaceful->changeFaceModel(FACE_BL);
  // The same object as before, so models are kept for each facing and not built anew.
  EXPECT_EQ(peaceful->getCurrentModel(), rear);

  EXPECT_TRUE(make<SpxEntity>(404)->getCurrentModel());
}

TEST_F(EntityViews, LooksReachEveryFacingAndOutlastAChangeOfModel) {
  begin();
  const auto plain = newData();
  const auto dressed = newData([](auto& record) { record.weapons[static_cast<int>(P_CLOTHES)] = 3; });
  const auto plainView = show(plain), dressedView = show(dressed);
  // Waits a moment first, as changes of looks and facings show up in the pictures with a delay.
  const auto lookAlike = [&] {
    wait(0.05);
    return picturesOf(bodyOf(*plainView)) == picturesOf(bodyOf(*dressedView));
  };
  EXPECT_FALSE(lookAlike());
  for (const auto& data : {plain, dressed}) turn(*data, FACE_R);
  EXPECT_FALSE(lookAlike());
  for (const auto& data : {plain, dressed}) data->updateProperty(P_CHANGE_MODEL, 1004);
  EXPECT_FALSE(lookAlike());
  for (const auto& data : {plain, dressed}) data->updateProperty(P_CHANGE_MODEL, 1101);  // takes no looks
  EXPECT_TRUE(lookAlike());
  // Zero ends the change of model: the body comes back, and with it the clothes.
  for (const auto& data : {plain, dressed}) data->updateProperty(P_CHANGE_MODEL, 0);
  EXPECT_FALSE(lookAlike());
  // An unknown look isn't the same as none: the two still differ, and it takes a 0 to undress the
  // figure.
  dressed->updateProperty(P_CLOTHES, 99);  // no such look
  EXPECT_FALSE(lookAlike());
  dressed->updateProperty(P_CLOTHES, 0);
  EXPECT_TRUE(lookAlike());
}

TEST_F(EntityViews, ARunnerKeepsHisStrideRoundCornersAndMatchesItToHisSpeed) {
  begin();
  const auto data = newData([](auto& record) { record.speed = 360; });
  const auto view = show(data), behind = show(newData([](auto&record) { record.y = 650; }));
  behind->getEntityData()->setPixelPos({1, 300, 651});
  // At a speed of 360, 0.1 s covers 36 of the 100 to the corner. The 180 of the next step lead
  // round it and up to 716, past the figure at 651.
  data->updateMoveData({.points = {{1, 400, 600}, {1, 400, 900}}});
  data->move(0.1);
  wait(0.2);
  EXPECT_EQ(playing(*view), "move");
  // 360 against the usual 240 gives a rate of 1.5.
  EXPECT_DOUBLE_EQ(view->getCurrentModel()->getPlayRate(), 1.5);
  // The last child is drawn on top, and that must be the figure lower on the screen: the runner
  // here, the other one once he has passed it.
  EXPECT_EQ(layer->getChildren().back(), view);

  const auto* side = view->getCurrentModel();
  data->move(0.5);
  wait(0.05);
  EXPECT_NE(view->getCurrentModel(), side);
  // The other facing goes on at the same moment of the stride, so the legs don't jump at the
  // corner.
  EXPECT_NEAR(view->getCurrentModel()->getTime(), side->getTime(), 1e-6);
  EXPECT_EQ(layer->getChildren().back(), behind);

  data->stopMove();
  data->move(0.1);
  wait(0.05);
  EXPECT_EQ(playing(*view), "idle");
  EXPECT_EQ(view->getCurrentModel()->getPlayRate(), 1);
}

TEST_F(EntityViews, TheDeadFallOnce) {
  begin();
  const auto data = newData();
  const auto view = show(data);
  std::vector<std::string> ended;
  view->setActionEndCallBack([&](auto&, auto&, const std::string& action) { ended.push_back(action); });
  data->updateProperty(P_HP, 0);
  wait(4);
  EXPECT_EQ(ended, std::vector<std::string>{"die"});
  // Lying down, the figure has to reach well below its standing height.
  EXPECT_LT(view->getCurrentModel()->getBoundingBox().top(), view->getModelSize().height * 0.8);
}

TEST_F(EntityViews, FiguresFadeOnCoverTiles) {
  begin();
  std::optional<MapPoint> cover, open;
  for (int i = 0; i < 30 * 30; ++i) {
    // Walks through 30 × 30 tiles row by row, so 31 is tile 1, 1, and keeps the last covered and
    // the last open one.
    const MapPoint tile{1, 1.0 * (i % 30), std::floor(i / 30.0)};
    (MapConfig::curSceneInfo()->isCoverKingPlayer(tile) ? cover : open) = tile;
  }
  ASSERT_TRUE(cover && open);
  const auto data = newData();
  const auto view = show(data);
  data->setTilePos(*cover);
  // Changes the model on the covered tile, so the opacity has to carry over to the new figure.
  data->updateProperty(P_CHANGE_MODEL, girl);
  EXPECT_EQ(view->getViewPlayer()->getOpacity(), 140);
  data->setTilePos(*open);
  EXPECT_EQ(view->getViewPlayer()->getOpacity(), 255);
}

TEST_F(EntityViews, WhatIsOutsideTheScreenIsNotDrawn) {
  begin();
  const auto data = newData();
  const auto view = show(data);
  // Slightly off the left edge a part of the figure still shows, so it must be drawn; at 1100 it
  // is wholly outside.
  data->setPixelPos({1, -20, 600});
  EXPECT_FALSE(picturesOf(*view).empty());
  data->setPixelPos({1, 1100, 600});
  EXPECT_TRUE(picturesOf(*view).empty());
}

TEST_F(EntityViews, ACrowdAddsFewBatches) {
  begin();
  Frame frame;
  frame.draw(750);
  // The background costs batches too, so the crowd is measured against the stage without it.
  const auto empty = frame.batches();
  for (int i = 0; i < 200; ++i) {
    // Spreads models, facings, looks and places by the index: number 35 is a girl with facing 1
    // and look 2. Every name differs, so captions can't share one text.
    const auto data = newData([i](auto& record) {
      record.entityName = "侠客" + std::to_string(i);
      record.modelId = i % 2 ? girl : boy;
      record.dir = i / 2 % 8;
      record.x = 60 + i * 37 % 630;
      record.y = 60 + i * 91 % 1100;
      for (const auto part : {P_CLOTHES, P_HAIR, P_EYES, P_MOUTH, P_WEAPON})
        record.weapons[static_cast<int>(part)] = i / 16 % 4;
    });
    data->setModelStatus(ModelStatus::RUN);
    show(data);
  }
  wait(0.1);
  frame.draw(750);
  EXPECT_LE(frame.batches(), empty + 6);
}

TEST_F(EntityViews, TapsReachThoseThatTakeThem) {
  begin();
  Heard taps(EventType::MAP_TAP_ENTITY);
  Heard fights(EventType::COMBAT_START_COMBAT);
  const auto npc = show<Tappable>(newData());
  const auto player = show(newData());  // stands in front, and lets taps through
  for (const Point at : {Point{260, 560}, Point{300, 700}, Point{350, 600}}) tap(at);
  EXPECT_EQ(npc->taps, 2);
  EXPECT_TRUE(fights.empty());
  // Called directly, as taps go through a player: it starts a fight with the handle from
  // newRecord().
  player->_onTapHandler();
  ASSERT_EQ(fights.size(), 1u);
  EXPECT_EQ(fights[0].handle, 77);

  const auto sign = show<SpxEntity>(newData([](auto& record) { record.modelId = picture; }));
  // One of the two points hits the sign. The figures behind it can't add to the count, as Tappable
  // sends no event.
  tap(Point{300, 620});
  tap(Point{300, 720});
  ASSERT_EQ(taps.size(), 1u);
  EXPECT_EQ(taps[0].entity, sign->getEntityData());
}

TEST_F(EntityViews, AJumpRisesInAnArcAndLeavesATrail) {
  begin();
  const auto data = newData<KingPlayerEntityData>();
  const auto view = show(data);
  HeardNames moves(EventType::ACTOR_POS_CHANGED);
  // From 100 to 600, with a height of 800·t·(1 - t): at x 150, t is 0.1 and the height 72; halfway
  // it is 200.
  data->appendThing(jump("100,600#600,600"));
  const auto shadow = view->getChildByName("shadow");
  for (const auto [x, height, opacity] :
       {std::array{150.0, 72.0, 127.5}, {350, 200, 0}, {550, 72, 127.5}, {600, 0, 255}}) {
    data->setPixelPos({1, x, 600});
    wait(0.05);
    EXPECT_NEAR(bodyOf(*view).getPositionY(), height, 1e-6) << x;
    EXPECT_NEAR(shadow->getOpacity(), opacity, 1e-6) << x;
  }
  EXPECT_GE(moves.take().size(), 4u);
  EXPECT_TRUE(layer->getChildByName("afterimage"));
  // The afterimages stand in the layer, not in the view, so they have to end by themselves when
  // the jumper is gone.
  view->removeFromParent();
  wait(0.4);
  EXPECT_EQ(layer->getChildrenCount(), 0u);
}

TEST_F(EntityViews, MeditationBobsAndEffectsEndWithTheirState) {
  begin();
  const auto data = newData();
  const auto view = show(data);
  data->setModelStatus(ModelStatus::REST);
  wait(1.5);
  // Meditation lifts the body by about 10, and getting up must put it back to exactly 0.
  EXPECT_NEAR(bodyOf(*view).getPositionY(), 10, 0.5);
  data->setModelStatus(ModelStatus::STAY);
  wait(0.1);
  EXPECT_EQ(bodyOf(*view).getPositionY(), 0);

  data->dispatchEvent(EventType::MAP_SHOW_PASSPOWER_EFFECT);
  // The second event must not add another effect: the layer holds the view and one effect.
  data->dispatchEvent(EventType::MAP_SHOW_PASSPOWER_EFFECT);
  EXPECT_EQ(layer->getChildrenCount(), 2u);
  data->dispatchEvent(EventType::MAP_HIDE_PASSPOWER_EFFECT);
  // The status is in the record from the start, so the effect has to appear without an event.
  // Figure and effect make three children.
  const auto comesPassingPower =
      show(newData([](auto& record) { record.status = Define::number(EMoveStatus::EMoveStatusPassPower); }));
  EXPECT_EQ(layer->getChildrenCount(), 3u);
  comesPassingPower->removeFromParent();

  // Passing squeezes the view to no width; stopping has to restore both width and opacity.
  data->startPass();
  wait(0.4);
  EXPECT_EQ(view->getScaleX(), 0);
  data->stopPass();
  wait(1.2);
  EXPECT_EQ(view->getScaleX(), 1);
  EXPECT_EQ(view->getOpacity(), 255);
  EXPECT_EQ(layer->getChildrenCount(), 1u);

  bool arrived = false;
  data->dispatchEvent(EventType::MAP_TELEPORT_ENTITY_TO_POS, {{1, 500, 600}, 1000, [&] { arrived = true; }});
  wait(0.1);
  // The animation stands still on the way and must go on after the arrival.
  EXPECT_TRUE(view->getCurrentModel()->isPaused());
  wait(0.15);
  EXPECT_TRUE(arrived);
  EXPECT_EQ(view->getPositionX(), 500);
  EXPECT_FALSE(view->getCurrentModel()->isPaused());
}

TEST_F(EntityViews, PartModelsFollowTheFacingAndTheMount) {
  begin();
  const auto data = newData();
  const auto view = show(data);
  const auto part = [] { return make<SPXSprite>("Model/fox.sprite"); };
  const auto wing = part(), weapon = part(), mount = part();
  view->setParts({.weapon = weapon,
                  .wing = wing,
                  .mount = mount,
                  .mountShadowPoint = {10, 4},
                  .mountRiderPoint = {10, 60},
                  .mountScale = 2,
                  .riderStatus = ModelStatus::FIGHT_STAY});
  view->setFace(FACE_BR);
  wait(0.05);
  // The order of the children is the order of drawing. Seen from behind, the wing covers the body;
  // facing right, the whole order is reversed.
  EXPECT_EQ(bodyOf(*view).getChildren(), (std::vector<Node::Ptr>{view->getViewPlayer(), weapon, wing}));
  EXPECT_EQ(bodyOf(*view).getPosition(), (Point{-10, 146}));
  EXPECT_EQ(mount->getAction(), "idle");
  // The weapon follows the rider's status and not the mount, which stays idle.
  EXPECT_EQ(weapon->getAction(), "fight_idle");
  turn(*data, FACE_R);
  wait(0.05);
  EXPECT_EQ(bodyOf(*view).getChildren(), (std::vector<Node::Ptr>{wing, weapon, view->getViewPlayer()}));
}

TEST_F(EntityViews, AStatueKeepsItsFirstPose) {
  begin();
  const auto data = newData();
  const auto statue = show<PlayerStatueEntity>(data);
  turn(*data, FACE_L);
  wait(1);
  // Time still stands at 0 although a second has passed and the data has turned.
  EXPECT_EQ(statue->getCurrentModel()->getTime(), 0);
}

TEST_F(EntityViews, TheCastellanIsLookedUpOnceAndWearsTheAnswer) {
  begin();
  using namespace Proto::Command;
  Heard lookUps(EventType::LOOK_SEND_LOOKINFO_EVENT);
  const auto view = show<SiegeCastellanPlayerEntity>(newData());
  // This one leaves before the answer comes and must not send a look-up of its own.
  show<SiegeCastellanPlayerEntity>(newData())->removeFromParent();
  EXPECT_TRUE(lookUps.empty());

  // Does not fit in 32 bits: cut to those, it would turn into 5, the same as the entity id.
  constexpr std::int64_t ID = 5 + (1LL << 40);
  featureQueries<SiegeQueries>().getCastellan.answer({.entityId = {.id = 5}, .name = "城主", .actorId = ID});
  const Proto::Game::SLookUpPlayerReply stranger{.toPlayer = {.entityId = {.id = 6}}};
  // Repeated news must not repeat the look-up; it went out once, for the castellan with id 5.
  for (int i = 0; i < 2; ++i)
    EventDispatcher::dispatchEvent(EPublicCommand::ECmdPublicOccupyingInfo, stranger);
  ASSERT_EQ(lookUps.size(), 1u);
  EXPECT_EQ(lookUps[0].toEntityId.id, 5);

  // A reply about entity 6 is for someone else, so the figure stays nameless.
  EventDispatcher::dispatchEvent(EGateCommand::ECmdGateLookUpPlayerReply, stranger);
  EXPECT_EQ(view->getEntityData()->getName(), "");
  const Proto::Game::SLookUpPlayerReply reply{.toPlayer = {.entityId = {.id = 5}},
                                              .weapons = {{static_cast<int>(P_CLOTHES), 3}}};
  const auto before = picturesOf(bodyOf(*view));
  EventDispatcher::dispatchEvent(EGateCommand::ECmdGateLookUpPlayerReply, reply);
  wait(0.05);
  EXPECT_EQ(view->getEntityData()->getName(), "城主");
  EXPECT_EQ(std::static_pointer_cast<PlayerEntityData>(view->getEntityData())->getData()->actorId, ID);
  // The reply carries no place, and the figure must keep the one it was given.
  EXPECT_EQ(view->getPosition(), (Point{300, 600}));
  EXPECT_NE(picturesOf(bodyOf(*view)), before);
}

TEST_F(EntityViews, TheKingsFigureInAWindowFollowsWhatHeWears) {
  start();  // without a scene
  Cache::playerCache().getEntityInfo().modelId = boy;
  HeardNames moves(EventType::ACTOR_POS_CHANGED);
  const auto figure = UIPublic::newKingEntity({.x = 300, .y = 400, .isRiding = true, .isKing = true});
  LayerManager::add2WindowLayer(figure);
  EXPECT_EQ(figure->getFace(), FACE_FL);
  EXPECT_FALSE(figure->getHeadwear()->isVisible());

  // Turned by hand before the updates, to show that they keep the facing.
  figure->updateFace(FACE_R);
  // Changing the cache alone doesn't reach the figure: it still looks like the boy until
  // updateKingData() is called.
  Cache::playerCache().getEntityInfo().modelId = girl;
  wait(0.05);
  const auto asBoy = picturesOf(*figure);
  figure->updateKingData();
  wait(0.05);
  const auto asGirl = picturesOf(*figure);
  EXPECT_NE(asGirl, asBoy);
  // A single piece of equipment arrives by event and needs no call on the figure.
  EventDispatcher::dispatchEvent(EventType::PLAYER_EQUIP_UPDATED, {.attr = P_CLOTHES, .value = 3});
  wait(0.05);
  EXPECT_NE(picturesOf(*figure), asGirl);
  EXPECT_EQ(figure->getFace(), FACE_R);
  EXPECT_EQ(figure->getPosition(), (Point{300, 400}));
  // A figure in a window must not report movements, as listeners would take them for those on the
  // map.
  EXPECT_TRUE(moves.take().empty());

  const auto data = std::static_pointer_cast<PlayerEntityData>(figure->getEntityData());
  EXPECT_TRUE(data->getIsRiding());
  figure->removeFromParent();
  // Unlike the king's data on the map, the data of a figure in a window ends with it.
  EXPECT_TRUE(data->isDestroyed());
}

TEST_F(EntityViewScreens, Figures) {
  begin();
  // Returns a change for newData(). One number picks the model and the looks: 6 is a boy with look
  // 2, 7 a girl with look 3.
  const auto at = [](const char* name, int x, int y, int look = 0) {
    return [=](SEntityInfo& record) {
      record.entityName = name;
      record.x = x;
      record.y = y;
      record.modelId = look % 2 ? girl : boy;
      for (const auto part : {P_CLOTHES, P_HAIR, P_EYES, P_WEAPON})
        record.weapons[static_cast<int>(part)] = look % 4;
    };
  };
  const char* names[] = {"北", "东北", "东", "东南", "南", "西南", "西", "西北"};
  for (int i = 0; i < 8; ++i) {
    const auto data = newData(at(names[i], 100 + i % 4 * 180, 1120 - i / 4 * 200, i));
    // The captions follow the numbers of the facings, clockwise from north, so a wrong facing can
    // be seen in the picture. Four stand in a row: number 5 is at 280, 920.
    turn(*data, ModelFaces{i});
    data->setModelStatus(ModelStatus::RUN);
    show(data);
  }
  show(newData(at("树下", 100, 710, 1)))->updateOpacity(PLAYER_COVER_OPACITY);
  const auto monk = newData(at("打坐", 280, 710, 2));
  monk->setModelStatus(ModelStatus::REST);
  show(monk);
  show(newData(at("倒下", 460, 710, 3)))->getEntityData()->updateProperty(P_HP, 0);
  const auto hit = newData(at("受击", 640, 710, 4));
  show(hit);
  show<PlayerStatueEntity>(newData(at("雕像", 100, 460, 5)));
  // Answered before the figure is shown; the reply below then gives it its looks.
  featureQueries<SiegeQueries>().getCastellan.answer({.entityId = {.id = 5}, .name = "城主"});
  show<SiegeCastellanPlayerEntity>(newData(at("", 360, 460)));
  const Proto::Game::SLookUpPlayerReply reply{.toPlayer = {.entityId = {.id = 5}}};
  EventDispatcher::dispatchEvent(Proto::Command::EGateCommand::ECmdGateLookUpPlayerReply, reply);
  const auto king = newData<KingPlayerEntityData>(at("自己", 640, 460, 6));
  show(king);
  // This cache outlives the test, so the king is taken out again at the end.
  Cache::mapCache().kingEntityData = king;
  wait(1);

  const auto jumper = newData(at("跳跃", 100, 60, 7));
  show(jumper);
  jumper->appendThing(jump("100,60#650,60"));
  king->playKingAttrChangeEffect("攻击", 12, false);
  // 24 steps of 18 lead to x 532 of 650, so the jumper is still in the air when the picture is
  // taken.
  for (int i = 1; i <= 24; ++i) {
    jumper->setPixelPos({1, 100.0 + i * 18, 60});
    // Three frames before the picture, so that the short flash is still on the figure.
    if (i == 22) hit->dispatchEvent(EventType::MAP_ENTITY_HIGHLIGHT_EFFECT);
    wait(1.0 / 60);
  }
  shoot("map/figures");
  Cache::mapCache().kingEntityData = nullptr;
}
