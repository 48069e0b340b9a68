/*
 * Lays a column of test buttons and a small corner switch over the screen. A press goes through
 * the check in addButton to a free function or a method of the panel, which in most cases reads
 * the map cache, fills a message and dispatches it. The meditation toggle and the removal of drop
 * bags act on the data directly. The king's record and position are read without a null check
 * further down, so the actions rely on the check before them. The panel keeps the random generator
 * and the running ids that the made-up entities share.
 */
#include "app/modules/Map/MapUI.h"

#include <random>

#include "app/gamebase/map/SceneInfo.h"
#include "app/gamebase/pvui/basic/Box.h"
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamedefine/client/ResType.h"
#include "app/globalvar/Settings.h"
#include "app/managers/ResManager.h"
#include "app/modules/Map/EntityData/EntityId.h"
#include "app/modules/Map/EntityData/KingPlayerEntityData.h"
#include "app/modules/Map/MapCache.h"
#include "engine/draw/TextureManager.h"
#include "engine/nodes/DrawNode.h"
#include "engine/scene/Scene.h"
#include "schema/remote/command.h"
#include "schema/remote/gamemsg.h"
#include "schema/remote/gamemsgex.h"
#include "schema/remote/skilldef.h"

using namespace Proto::BroadCast;
using namespace Proto::Public;
using namespace Proto::Command;
using Cache::mapCache;
using Define::EEntityType;
using EventDispatcher::dispatchEvent;
using enum ECmdBroadCast;
using enum EEntityAttribute;

namespace {

// The column hangs 30 below the top edge, which clears the switch of 16 in the same corner.
constexpr double BUTTON_WIDTH = 80, BUTTON_HEIGHT = 40, BUTTON_GAP = 4, BOX_TOP = 30, SWITCH_SIDE = 16;
constexpr int BUFF_CODE = 602002, TEST_SKILL = 242001;
constexpr int MONSTERS_PER_TAP = 10;
constexpr double HIT_DELAY = 0.6;
constexpr int HITS_PER_ATTACK = 6;

// Dereferences without a check, so kingEntityData must be set. addButton tests it at each press,
// and the delayed blows of attackKing test it again.
KingPlayerEntityData& king() { return *mapCache().kingEntityData; }

// Writes one place twice, as a tile and as the pixel that the current scene maps it to, so the two
// always agree. The casts drop fractions, and a current scene must exist.
void placeOn(SEntityInfo& record, const MapPoint& tile) {
  const MapPoint pixel = mapCache().getCurSceneInfo()->tile2PixelPos(tile);
  record.mapId = tile.mapId;
  record.posx = static_cast<int>(tile.x);
  record.posy = static_cast<int>(tile.y);
  record.x = static_cast<int>(pixel.x);
  record.y = static_cast<int>(pixel.y);
}

// Weapons, wings, clothes, mounts and the like share the one container, each under the number of
// its attribute.
void wear(SEntityInfo& record, EEntityAttribute slot, int code) {
  record.weapons[static_cast<int>(slot)] = code;
}

// Bags are collected first and removed after the loop, because removing one during the walk could
// invalidate the iterator. Server entities other than the king leave through one common message
// instead. Textures come last, once the entities that used them have been told to go.
void removeAll() {
  SEntityLeftArray left;
  std::vector<EntityKey> bags;
  for (const auto& [key, entity] : mapCache().getAllEntities()) {
    if (entity->getIsServerEntity() && !entity->getIsKing())
      left.entityLeftSeq.push_back({.entityId = entityIdOf(*entity)});
    else if (entity->getEntityType() == EEntityType::enDropBag)
      bags.push_back(key);
  }
  for (const EntityKey& key : bags) mapCache().removeEntity(key);
  dispatchEvent(ECmdBroadcastEntityLeftInfos, left);
  pv::TextureManager::removeUnused();
}

void dropItems() {
  const MapPoint tile = king().getTilePos();
  Proto::Game::SDropItemToClient drop{.mapId = mapCache().getCurSceneInfo()->getMapId(),
                                      .x = static_cast<int>(tile.x),
                                      .y = static_cast<int>(tile.y)};
  drop.dropData[static_cast<int>(EDropItemType::EDropItemTypeItem)] =
      "30310001#30310002#30310003#30310004#31950001#31950002#";
  drop.dropData[static_cast<int>(EDropItemType::EDropItemTypeMoney)] = "1,100#2,50#3,23";
  dispatchEvent(EPublicCommand::ECmdDropItemToClient, drop);
}

// The path has a single point, the pixel where the king stands at the moment of the press. Without
// a selection nothing is sent.
void moveSelected() {
  const auto selected = mapCache().selectedEntityData;
  if (!selected) return;
  const MapPoint& pixel = king().getPixelPos();
  // The casts to 16 bits hold pixel coordinates up to 32767.
  const SPoint target{.x = static_cast<std::int16_t>(pixel.x), .y = static_cast<std::int16_t>(pixel.y)};
  dispatchEvent(ECmdBroadcastEntityMoveInfo,
                SEntityMoveInfo{.entityId = entityIdOf(*selected), .points = {target}});
}

void updateBuff(EBufferOp operation) {
  dispatchEvent(
      EGateCommand::ECmdGateBuffer,
      Proto::Game::SBufferMsg{.updateType = static_cast<int>(operation), .buffers = {{.code = BUFF_CODE}}});
}

// Reads the present state and asks for the other one, so two presses lead back to the start.
void toggleMeditation() {
  const auto status = king().getIsZazening() ? EMoveStatus::EMoveStatusNormal : EMoveStatus::EMoveStatusZazen;
  king().changeMoveStatus(static_cast<int>(status), /*jump=*/{});
}

// The callbacks of the buttons hold a bare pointer to the panel, so the buttons must not outlive
// it.
class DebugPanel : public pv::DrawNode {
 public:
  void build() override {
    const pv::Size screen = pv::winSize();
    setName("map_debug");
    drawRect({0, 0, screen.width, screen.height}, {255, 255, 255, 60});
    box_ = PVUI::newVBox({.x = screen.width,
                          .y = screen.height - BOX_TOP,
                          .anchorPoint = PVUI::POINT_RIGHT_TOP,
                          .margin = BUTTON_GAP,
                          .autoSize = true});
    // With the setting off the column starts hidden, and the switch in the corner opens it. The
    // box has to exist before the first addButton, which appends to it.
    box_->setVisible(settings().IGONRE_LOGIN);
    addChild(box_);

    addButton("+玩家", [this] { addPlayer(); });
    addButton("+怪物", [this] { addMonsters(); });
    addButton("+宠物", [this] { addPet(); });
    addButton("删所有", removeAll);
    addButton("推主角", [this] { pushKing(); });
    addButton("测掉落", dropItems);
    addButton("移选中", moveSelected);
    addButton("加Buff", [] { updateBuff(EBufferOp::EBufferOpAdd); });
    addButton("清Buff", [] { updateBuff(EBufferOp::EBufferOpRemove); });
    addButton("切冥想", toggleMeditation);
    addButton("攻击我", [this] { attackKing(); });

    // A child of the panel and not of the box, so it stays visible while the box is hidden and can
    // bring it back.
    const auto toggle = PVUI::newButton(
        {.x = screen.width,
         .y = screen.height,
         .width = SWITCH_SIDE,
         .height = SWITCH_SIDE,
         .anchorPoint = PVUI::POINT_RIGHT_TOP,
         .style = {.normal = {.skin = {.src = ResManager::getRes(ResType::MAIN_UI, "prompt_bg"),
                                       .scale9Rect = pv::Insets{}}}},
         .paddingX = 0,
         .paddingY = 0,
         .onClick = [this] { box_->setVisible(!box_->isVisible()); }});
    toggle->setName("map_debug_switch");
    addChild(toggle);
  }

 private:
  /// The buttons do nothing outside a scene.
  void addButton(const char* label, std::function<void()> action) {
    box_->addChild(PVUI::newButton({.width = BUTTON_WIDTH,
                                    .height = BUTTON_HEIGHT,
                                    .text = label,
                                    .style = {.normal = {.label = {.size = PVUI::FONT_SIZE_NORMAL}}},
                                    .paddingX = 0,
                                    .paddingY = 0,
                                    .onClick = [action = std::move(action)] {
                                      // Tested at each press and not when the button is made,
                                      // since the king can come and go while the panel stays.
                                      if (mapCache().kingEntityData) action();
                                    }}));
  }

  // Both ends are included, so between(1, 4) gives 1, 2, 3 or 4. The distribution requires that
  // low is not above high.
  int between(int low, int high) { return std::uniform_int_distribution(low, high)(random_); }
  double fraction() { return std::uniform_real_distribution()(random_); }
  // Each place in the list has the same chance, so a code listed several times comes up more
  // often. The list must not be empty, or between would get 0 and -1.
  int oneOf(std::initializer_list<int> codes) {
    return codes.begin()[between(0, static_cast<int>(codes.size()) - 1)];
  }

  // Shifts a copy, so the king stays where he is. The result lies in a square of 11 by 11 tiles
  // around him, his own tile included.
  MapPoint tileNearKing() {
    MapPoint tile = king().getTilePos();
    tile.offset(between(-5, 5), between(-5, 5));
    return tile;
  }

  // One id serves as both handle and actorId. hp is at least 1 and at most maxHp, so nothing
  // starts out dead.
  SEntityInfo newRecord(EEntityType type, int id, int speed, const MapPoint& tile) {
    SEntityInfo record;
    record.entityType = static_cast<int>(type);
    record.handle = id;
    record.actorId = id;
    record.dir = between(1, 8);
    record.speed = speed;
    record.maxHp = 100;
    record.hp = between(1, 100);
    record.level = between(1, 75);
    placeOn(record, tile);
    return record;
  }

  // Sets the four looks that a new player and the king have in common. Mounts and light are left
  // to the callers, which choose differently.
  void dress(SEntityInfo& record) {
    wear(record, EAttributeWeapon, 610001);
    wear(record, EAttributeWing, between(132001, 132004));
    wear(record, EAttributeClothes, oneOf({110001, 110002, 112001, 112002}));
    wear(record, EAttributeTrack, between(720001, 720006));
  }

  void addPlayer() {
    SEntityInfo record = newRecord(EEntityType::enActor, nextPlayerId_++, 200, tileNearKing());
    record.entityName =
        MapDefines::EntityUtil::entityId2UniqueKey(MapDefines::EntityUtil::getEntityId(record));
    // Replaces the map id that placeOn wrote. The name above was already derived from the record
    // with the former one.
    record.mapId = 0;
    record.career = between(1, 4);
    dress(record);
    wear(record, EAttributeMounts, oneOf({0, 200001, 200002, 200003}));
    wear(record, EAttributeLight, between(750001, 750004));
    dispatchEvent(ECmdBroadcastEntityInfo, record);
  }

  void addMonsters() {
    for (int i = 0; i < MONSTERS_PER_TAP; ++i) {
      SEntityInfo record = newRecord(EEntityType::enMonster, nextMonsterId_++, 50, tileNearKing());
      record.code = oneOf({401010001, 401010002});
      dispatchEvent(ECmdBroadcastEntityInfo, record);
    }
  }

  // Starts on the king's own tile, unlike players and monsters. The sub-kinds go into a local copy
  // of the id, so the dispatched record does not carry them.
  void addPet() {
    SEntityInfo record = newRecord(EEntityType::enPet, nextPetId_++, 200, king().getTilePos());
    // The record has no fields for the sub-kinds, so only the name shows them.
    SEntityId id = MapDefines::EntityUtil::getEntityId(record);
    id.typeEx = 147;
    id.typeEx2 = 9;
    record.entityName = MapDefines::EntityUtil::entityId2UniqueKey(id);
    record.modelId = between(300000, 300005);
    wear(record, EAttributeLight, between(1, 10));
    dispatchEvent(ECmdBroadcastEntityInfo, record);
  }

  // No copy is made here: the changes go straight into the record that getData returned, and that
  // same record is dispatched.
  void pushKing() {
    const auto record = king().getData();
    placeOn(*record, king().getTilePos());
    dress(*record);
    // Three of the seven places hold 0, so about 43 presses in 100 put 0 into this slot.
    wear(*record, EAttributeLight, oneOf({750001, 750002, 750003, 750004, 0, 0, 0}));
    dispatchEvent(ECmdBroadcaseEntityInfoToMySelf, *record);
  }

  // Plays a fight in two messages, the beginning and, after HIT_DELAY, the blows. Both are built
  // from one blow captured by value, so the ids still match if the selection changes in between.
  void attackKing() {
    const auto attacker = mapCache().selectedEntityData;
    if (!attacker) return;
    const SDoFight blow{
        .attackId = ++attackId_, .fromEntity = entityIdOf(*attacker), .entity = king().getEntityId()};
    dispatchEvent(
        ECmdBroadcastEntityBeginFight,
        SBeginFight{.attackId = blow.attackId,
                    .fromEntity = blow.fromEntity,
                    .toEntitys = {blow.entity},
                    .propertyUpdates = {{.attribute = EAttributeAttackSkill, .value = TEST_SKILL}}});
    scheduleOnce(HIT_DELAY, [this, blow] {
      // The check in addButton covered only the press, and the king may be gone when the timer
      // fires.
      if (!mapCache().kingEntityData) return;
      SDoFights fights{.doFights = std::vector(HITS_PER_ATTACK, blow)};
      for (SDoFight& fight : fights.doFights) fight.propertyUpdates = rollOutcome(*king().getData());
      dispatchEvent(ECmdBroadcastEntityDoFight, fights);
    });
  }

  /// A dodge, a critical hit, a heal or a plain hit. None of them kills.
  std::vector<SAttributeUpdate> rollOutcome(const SEntityInfo& target) {
    const auto hurtType = [](EHurtType type) {
      return SAttributeUpdate{.attribute = EAttributeHurtType, .value = static_cast<int>(type)};
    };
    // Gives 0 when there is nothing to draw from, as for a heal at full health, because between(1,
    // 0) would break the range.
    const auto upTo = [this](int most) { return most > 0 ? between(1, most) : 0; };
    const double roll = fraction();
    // The shares are 20 percent dodges, 20 percent critical hits, and of the other 60 percent a
    // tenth heals: 6 percent heals and 54 percent plain hits. A dodge carries neither damage nor
    // new life.
    if (roll < 0.2) return {hurtType(EHurtType::EHurtTypeJouk)};
    std::vector<SAttributeUpdate> updates;
    const bool isCritical = roll < 0.4;
    if (isCritical) updates.push_back(hurtType(EHurtType::EHurtTypeCrit));
    const bool isHeal = !isCritical && fraction() < 0.1;
    // A heal is negative damage. At 70 of 100 hp it draws from 1 to 30, and -20 leads to 90 below.
    // A hit draws from 1 to 70, and a full 70 would leave 0, which std::max lifts to 1.
    const int amount = isHeal ? -upTo(target.maxHp - target.hp) : upTo(target.hp);
    updates.push_back({.attribute = EAttributeHurt, .value = amount});
    updates.push_back({.attribute = static_cast<EEntityAttribute>(Define::PropCreature::P_HP),
                       .value = std::max(1, target.hp - amount)});
    return updates;
  }

  std::shared_ptr<PVUI::Box> box_;
  std::minstd_rand random_{std::random_device{}()};
  // The ranges start far apart to keep the kinds from sharing an id: players would meet the
  // monsters' ids only after 400000 presses.
  int nextPlayerId_ = 100000, nextMonsterId_ = 500000, nextPetId_ = 900000;
  int attackId_ = 1000000;
};

}  // namespace

std::shared_ptr<pv::Node> MapUI::create() { return pv::make<DebugPanel>(); }
