// The battlefield of the combat scene, and the fighters on it.
#include "app/modules/Combat/CombatModule.h"

#include <algorithm>

#include "app/common/GlobalUtil.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/basic/TouchLayer.h"
#include "app/gamebase/pvui/public/GameButton.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/managers/LayerManager.h"
#include "app/modules/Combat/CombatController.h"
#include "app/modules/MainUI/MainUI.h"
#include "app/modules/Map/EntityClass/TrunMonsterEntity.h"
#include "app/modules/Map/EntityData/TrunMonsterEntityData.h"
#include "engine/draw/TextureManager.h"
#include "engine/scene/Action.h"
#include "engine/scene/Scene.h"

using namespace pv;
using CombatDef::Fighter;
using Define::COMBAT_STAND_FOE;
using Define::COMBAT_STAND_ME;
using MapDefines::ModelFaces;
using MapDefines::TrunMonsterEntity;

namespace {

// The first two order the children of the background, the last those of the root.
constexpr int FIGHTER_Z = 3, EFFECT_Z = 4, PANEL_Z = 5;
constexpr double SKILL_PANEL_Y = 188;
constexpr double CLOSE_UP = 1.3, MIDDLE_Y = 352;  // of the paving
constexpr int FRONT_ROW = 3;
constexpr double GROUP_HIT_OPACITY = 150;  // many at once would hide the figures
constexpr const char* DUNGEON_FIELD = "Frame/combat/field_cave.png";
constexpr double FADE_IN_SECONDS = 0.8;
constexpr int FIGHTER_SPEED = 200;
constexpr double NAME_HEIGHT = 27;  // above the middle of the life bar
constexpr double NAME_SECONDS = 5;

// The slots form a grid of three rows a side, in pixels of the battlefield: the next one of a row, and the
// next row towards the own side.
constexpr Point NEXT_IN_ROW{-72, -52}, NEXT_ROW{72, -52};
constexpr Point FIRST_OWN{520, 348}, FIRST_FOE{376, 452};

/// A picture that is late is better than a blow that stutters.
class FieldLayer : public Node {
  // The guard lasts until the end of the call, so it covers the nodes drawn beneath this one and
  // is lifted for what is drawn afterwards.
  void drawBranch(Canvas& canvas, const DrawState& own) override {
    const TextureManager::NoWaiting noWaiting;
    Node::drawBranch(canvas, own);
  }
};

/// A large beast in front hides no name or life bar, and these hide no floating number.
class FighterLayer : public Node {
  // Draws in three passes: the figures, then their headwear, then the children that are no
  // fighters. Within a pass the order of the children is kept, so the z order from `placeOf` still
  // decides which figure covers another.
  void drawBranch(Canvas& canvas, const DrawState& own) override {
    std::vector<const TrunMonsterEntity*> fighters;
    std::vector<Node*> others;
    for (const Ptr& child : rawChildren()) {
      const auto* fighter = dynamic_cast<const TrunMonsterEntity*>(child.get());
      if (!fighter) {
        others.push_back(child.get());
        continue;
      }
      fighters.push_back(fighter);
      child->visit(canvas, own);
    }
    for (const TrunMonsterEntity* fighter : fighters) fighter->drawHeadwear(canvas, own);
    for (Node* other : others) other->visit(canvas, own);
  }
};

Node::Ptr addLayer(Node& parent, const Node::Ptr& layer, const char* name, int z) {
  layer->setName(name);
  parent.addChild(layer, z);
  return layer;
}

// Slots count from 1, rows from 0: slots 1 to 3 give row 0, slots 4 to 6 give row 1.
int rowOf(int indexPos) { return (indexPos - 1) / 3; }

Define::CombatStand standOf(const Fighter& fighter) {
  return fighter.foe ? COMBAT_STAND_FOE : COMBAT_STAND_ME;
}

std::string labelOf(const std::string& name, int level) { return name + "LV." + std::to_string(level); }

// Returns 0 for whoever is no cloned player. Numbers up to 100 count as they are and larger ones
// by their hundreds, so 4 gives 4 and 305 gives 3. A kind above 5 becomes 0 as well, as with 100,
// which is not divided.
int weaponKindOf(const Protos::ServerEntityAppear& info) {
  const std::uint32_t kind = info.weapon <= 100 ? info.weapon : info.weapon / 100;
  return info.isCloneActor && kind <= 5 ? static_cast<int>(kind) : 0;
}

// The record starts from the server's info; handle, model, direction and speed are then set from
// the fighter, and must be in place before `setData` takes the record. Foes and own fighters get
// opposite fighting faces.
std::shared_ptr<TrunMonsterEntityData> newModelData(const Fighter& fighter, Point place) {
  const ModelFaces face = fighter.foe ? ModelFaces::FACE_FIGHT_F : ModelFaces::FACE_FIGHT_B;
  const auto record = MoveableEntityData::newRecord(fighter.info, {.x = place.x, .y = place.y});
  record->handle = fighter.handle;
  record->modelId = static_cast<int>(fighter.modelID);
  record->dir = static_cast<int>(face);
  record->speed = FIGHTER_SPEED;

  const auto data = make<TrunMonsterEntityData>();
  data->setData(record);  // also turns it
  data->setHeadwearVisible(true);
  data->setSyncPos2View(false);
  data->setTouchable(false);
  data->setModelStatus(fighter.status);
  return data;
}

}  // namespace

CombatModule::CombatModule() { setLayer(LayerManager::layers().fightLayer); }

// The order matters. The layers come first because `addPanels` hangs its panels on `panelLayer`,
// and `openChatPanel` comes last because it moves both the skill panel and the background.
// Fighters and effects are children of the background and so move and scale with it, while the
// panels on the root keep their size.
Node::Ptr CombatModule::_initRealView(const std::any&) {
  const Size screen = winSize();
  const auto root =
      PVUI::newTouchLayer({.width = screen.width, .height = screen.height, .showColor = {0, 0, 0, 215}});
  root->setName("combat");
  state_.background =
      PVUI::newSprite({.x = screen.width / 2,
                       .anchorPoint = PVUI::POINT_CENTER_BOTTOM,
                       .src = CombatController::isInDungeon() ? DUNGEON_FIELD : ResDefine::MAP_FIGHT_BG});
  addLayer(*root, make<FieldLayer>(), "field", 0)->addChild(state_.background);
  state_.fighterLayer = addLayer(*state_.background, make<FighterLayer>(), "fighters", FIGHTER_Z);
  state_.effectLayer = addLayer(*state_.background, make<Node>(), "effects", EFFECT_Z);
  state_.groupHitLayer = addLayer(*state_.background, make<Node>(), "groupHits", EFFECT_Z);
  // Without the cascade the opacity would apply to this empty node alone and not to the effects
  // put into it.
  state_.groupHitLayer->setCascadeOpacityEnabled(true);
  state_.groupHitLayer->setOpacity(GROUP_HIT_OPACITY);
  state_.testLayer = addLayer(*root, make<Node>(), "testButtons", PANEL_Z);
  state_.testLayer->setVisible(false);
  state_.panelLayer = addLayer(*root, make<FieldLayer>(), "panels", PANEL_Z);
  addPanels();
  openChatPanel();
  return root;
}

// Assigning a fresh state drops the nodes, timers, waiting fighters and flags of the fight
// together, so a new field in `State` needs no clean-up of its own here. Only `random_` carries on
// into the next fight.
void CombatModule::_onRealViewDestroy() { state_ = {}; }

// Can be called again at will, since it computes both positions from the constants and not from
// where things stand now. Without a main screen the chat adds no rise.
void CombatModule::openChatPanel() {
  const MainUI* mainUI = MainUI::shown();
  const double lift = GlobalUtil::checkGameWinsize().extra / 2 + (mainUI ? mainUI->getChatRise() : 0);
  state_.skillPanel.root()->setPositionY(SKILL_PANEL_Y + lift);
  // Seen from near, the middle stays where it is.
  const double scale = state_.crowded.empty() ? CLOSE_UP : 1;
  state_.background->setScale(scale);
  // The background is anchored at its foot, so scaling pushes its middle upwards. At 1.3 the
  // middle lies 457.6 above the foot instead of 352, and the foot is therefore lowered by 105.6.
  // With no lift the foot is at 82.4 and the middle at 540, just as at scale 1 with the foot at
  // 188.
  state_.background->setPositionY(SKILL_PANEL_Y + lift - MIDDLE_Y * (scale - 1));
}

int CombatModule::randomBetween(int least, int most) {
  return std::uniform_int_distribution(least, most)(random_);
}

// The test fight

void CombatModule::setTest(bool test) {
  // The flag is only touched when `test` is true, so the buttons are added once per fight. Passing
  // false does not end a test; that takes a new state.
  if (!test || std::exchange(state_.isTest, true)) return;
  addTestButtons();
  state_.testLayer->setVisible(true);
  state_.panelLayer->setVisible(false);
}

void CombatModule::addTestButtons() {
  const std::pair<const char*, Strike> samples[] = {
      {"近普攻", {.slot = 5, .target = 5}},
      {"原地技能", {.slot = 5, .target = IN_PLACE, .isSkill = true}},
      {"技能群攻", {.slot = 5, .target = CENTRE, .isSkill = true}},
      {"远程技能", {.slot = 5, .target = 5, .isLong = true, .isSkill = true}}};
  for (const Stand stand : {COMBAT_STAND_ME, COMBAT_STAND_FOE}) {
    // `x` starts again at 50 for each side, which puts the four buttons at 50, 200, 350 and 500.
    for (double x = 50; auto [caption, strike] : samples) {
      // `strike` is a copy of the sample, so setting the side leaves the table as it was, and the
      // button captures its own copy.
      strike.stand = stand;
      state_.testLayer->addChild(
          UIPublic::newDefaultButton({.x = x,
                                      .y = stand == COMBAT_STAND_ME ? 300.0 : 1000.0,
                                      .anchorPoint = PVUI::POINT_LEFT_CENTER,
                                      .text = caption,
                                      .onClick = [this, strike] { attackTarget(strike); }}));
      x += 150;
    }
  }
  state_.testLayer->addChild(UIPublic::newDefaultButton(
      {.x = winSize().width / 2,
       .y = 1120,
       .anchorPoint = PVUI::POINT_CENTER_TOP,
       .text = "撤退",
       .onClick = [] { EventDispatcher::dispatchEvent(EventType::COMBAT_EXIT_COMBAT); }}));
}

// Fighters

CombatModule::Place CombatModule::placeOf(Stand stand, int indexPos) {
  // Slot 5 is row 1, column 1. For the own side that gives {520, 244} and z 14, for the foes,
  // whose rows run the other way, {232, 452} and z 5. Over slots 1 to 9 the own side takes z 10 to
  // 18 and the foes 1 to 9, so an own figure is always in front of a foe, and on each side the
  // lower one on the screen is in front.
  const int row = rowOf(indexPos), column = (indexPos - 1) % 3;
  if (stand == COMBAT_STAND_ME) return {FIRST_OWN + NEXT_IN_ROW * column + NEXT_ROW * row, 9 + indexPos};
  return {FIRST_FOE + NEXT_IN_ROW * column + NEXT_ROW * -row, 7 - 3 * row + column};
}

bool CombatModule::createOnceEntity(const Fighter& fighter, bool fadeIn) {
  if (!CombatDef::isSlot(fighter.pos)) return false;
  // The lookup behind this also covers the queue: an earlier fighter of that handle who still
  // waits is made to join first and is then removed, so he can't turn up later as a second figure.
  removeOnceEntity(fighter.handle);  // an earlier figure of that handle would never be addressed again
  state_.newcomers.push_back({fighter, fadeIn});
  // `insert` reports true only for the first fighter of a side who stands behind the front row.
  // That is the moment to show the field from further away and to let the names already there
  // fade; whoever joins later is dealt with in `addFigure`. The side stays crowded for the rest of
  // the fight, even if its back rows empty.
  if (fighter.pos > FRONT_ROW && state_.crowded.insert(standOf(fighter)).second) {
    openChatPanel();
    for (const Entity& entity : state_.entities)
      if (entity.stand == standOf(fighter)) hideNameLater(entity);
  }
  // One a frame, since a dozen at once would make it stutter.
  if (!state_.joining.isRunning()) state_.joining = schedule([this] { joinNext(); }, 0);
  return true;
}

void CombatModule::joinNext() {
  if (state_.newcomers.empty()) {
    state_.joining.stop();
    return;
  }
  // Moved out and taken off the queue before the figure is built, since the front element is gone
  // after `pop_front`.
  const Newcomer next = std::move(state_.newcomers.front());
  state_.newcomers.pop_front();
  addFigure(next);
}

// Those waiting ahead of the one who is meant join as well, which keeps the order of arrival. If
// nobody in the queue is meant, nobody joins.
void CombatModule::joinUpTo(const std::function<bool(const Fighter&)>& isMeant) {
  const auto found = std::ranges::find_if(state_.newcomers, isMeant, &Newcomer::fighter);
  if (found == state_.newcomers.end()) return;
  // The count is fixed before the loop, because `joinNext` removes elements and so invalidates
  // `found`. A match at index 2 makes three fighters join, for `left` 2, 1 and 0.
  for (auto left = found - state_.newcomers.begin(); left >= 0; --left) joinNext();
}

void CombatModule::addFigure(const Newcomer& newcomer) {
  const auto& [fighter, fadeIn] = newcomer;
  // A copy of its own for the callback below, which outlives the newcomer.
  const Handle handle = fighter.handle;
  const Stand stand = standOf(fighter);
  const Place place = placeOf(stand, fighter.pos);
  const auto data = newModelData(fighter, place.point);

  const auto model = make<TrunMonsterEntity>(fighter.modelID, data->getFace());
  model->setName((fighter.foe ? "foe_" : "own_") + std::to_string(fighter.pos));
  model->setShadow(true);
  model->setEntityData(data);
  model->setPosition(place.point);
  model->setScale(fighter.foe ? 0.8 : 0.85);
  model->setActionEndCallBack(
      [this, handle](auto&, auto&, const std::string& action) { attackEndCallBack(handle, action); });
  if (fadeIn) {
    model->setOpacity(0);
    model->runAction(Act::fadeIn(FADE_IN_SECONDS));
  }
  const auto label =
      PVUI::newLabel({.y = NAME_HEIGHT,
                      .anchorPoint = PVUI::POINT_CENTER,
                      .text = labelOf(fighter.info.entityName, fighter.info.level),
                      .style = {.size = 24,
                                .color = Color{255, 232, 200},
                                .outline = 3,
                                .outlineColor = fighter.foe ? Color{70, 20, 16} : Color{16, 48, 40}}});
  model->addCaption(label);
  state_.fighterLayer->addChild(model, place.zorder);
  data->dispatchEvent(EventType::MAP_SET_ENTITY_LIFEBAR_VISIBLE, {true});
  data->dispatchEvent(EventType::MAP_SET_ENTITY_BLUEBAR_VISIBLE, {true});

  // The label is kept beside the model so that `updateText` and `hideNameLater` can reach it. From
  // here on the lookups find the fighter.
  state_.entities.push_back({.handle = handle,
                             .stand = stand,
                             .pos = fighter.pos,
                             .name = fighter.info.entityName,
                             .weaponKind = weaponKindOf(fighter.info),
                             .model = model,
                             .countText = label});
  // This and the levelling need the new entry in the list: the first takes the last element, the
  // second measures the figures of the row by going through the list.
  if (state_.crowded.contains(stand)) hideNameLater(state_.entities.back());
  levelHeadwears(stand, rowOf(fighter.pos));
}

/// In one row the name of a tall one would else lie on his neighbour's life bar.
void CombatModule::levelHeadwears(Stand stand, int row) {
  std::vector<TrunMonsterEntity*> figures;
  for (const Entity& entity : state_.entities)
    if (entity.stand == stand && rowOf(entity.pos) == row) figures.push_back(entity.model.get());
  // Two passes, since the highest must be known before one is raised. With headwear at 120 and
  // 150, both end up at 150; a row of one keeps its own height unless that is below 0.
  double highest = 0;
  for (const auto* figure : figures) highest = std::max(highest, figure->getHeadwearPos().y);
  for (auto* figure : figures) figure->raiseHeadwear(highest);
}

/// Once they are read, the names and numbers of a crowd would only hide it.
void CombatModule::hideNameLater(const Entity& entity) {
  // The model's pointer is copied out of the entity, because the entity may be erased from the
  // list before the delay is over. The life number goes after 5 seconds, and the name has faded
  // after 5.5.
  const auto hideNumber = [model = entity.model.get()] { model->hideLifeNumber(); };
  entity.countText->runAction(
      Act::sequence({Act::delay(NAME_SECONDS), Act::call(hideNumber), Act::fadeOut(0.5)}));
}

void CombatModule::newEntity(const std::vector<Fighter>& list, bool fadeIn) {
  // The result is ignored: one without a valid slot is left out and the rest still join.
  for (const Fighter& fighter : list) createOnceEntity(fighter, fadeIn);
}

// A fighter who still waits is made to join first, so a message about him is not lost. The pointer
// leads into the list and holds until `takeEntity` erases that entry; fighters who join meanwhile
// do not disturb it, because a list does not move its elements.
CombatModule::Entity* CombatModule::getEntityByHandeler(Handle handle) {
  joinUpTo([=](const Fighter& fighter) { return fighter.handle == handle; });
  const auto found = std::ranges::find(state_.entities, handle, &Entity::handle);
  return found == state_.entities.end() ? nullptr : &*found;
}

// Only the handle is kept unique, not the slot. If two share a slot, this finds the one who joined
// first, which is why `standsAt` compares the handle too.
CombatModule::Entity* CombatModule::getEntityByIndexPos(Stand stand, int indexPos) {
  joinUpTo([=](const Fighter& fighter) { return standOf(fighter) == stand && fighter.pos == indexPos; });
  const auto found = std::ranges::find_if(
      state_.entities, [=](const Entity& entity) { return entity.stand == stand && entity.pos == indexPos; });
  return found == state_.entities.end() ? nullptr : &*found;
}

bool CombatModule::standsAt(Handle handle, Stand stand, int indexPos) {
  const Entity* entity = getEntityByIndexPos(stand, indexPos);
  return entity && entity->handle == handle;
}

// Model and flag are copied before the erase, which leaves `entity` dangling. A running attack is
// broken off after it, when a lookup no longer finds the fighter.
std::shared_ptr<TrunMonsterEntity> CombatModule::takeEntity(Handle handle) {
  const Entity* entity = getEntityByHandeler(handle);
  if (!entity) return nullptr;
  const auto model = entity->model;
  const bool wasAttacking = entity->isAttacking;
  std::erase_if(state_.entities, [handle](const Entity& each) { return each.handle == handle; });
  if (wasAttacking) breakOffAttack(handle);
  return model;
}

void CombatModule::removeOnceEntity(Handle handle) {
  if (const auto model = takeEntity(handle)) model->removeFromParent();
}

void CombatModule::removeEntity(const std::vector<Handle>& handles) {
  for (const Handle handle : handles) removeOnceEntity(handle);
}

// The label holds name and level in one string, so the bare name is stored in the entity to build
// the text anew.
void CombatModule::updateText(Handle handle, int level) {
  if (const Entity* entity = getEntityByHandeler(handle))
    entity->countText->setString(labelOf(entity->name, level));
}

void CombatModule::changeEntityAttr(Handle handle, Define::PropertyIndex attrKey, std::int64_t attrValue) {
  if (const Entity* entity = getEntityByHandeler(handle))
    entity->model->getEntityData()->updateProperty(attrKey, attrValue);
}

// The cast relies on `addFigure`, which gives each model its data from `newModelData` and thus of
// this very type.
void CombatModule::setModelStatus(Handle handle, MapDefines::ModelStatus status) {
  if (const Entity* entity = getEntityByHandeler(handle))
    static_cast<TrunMonsterEntityData&>(*entity->model->getEntityData()).setModelStatus(status);
}

// As with the other calls by handle, a buff for a fighter who still waits brings him onto the
// field at once.
void CombatModule::addEntityBuff(Handle handle, std::int64_t buffsHandle, std::int64_t round, int buffsId) {
  if (const Entity* entity = getEntityByHandeler(handle))
    entity->model->addBuffs(buffsHandle, round, buffsId);
}

void CombatModule::removeEntityBuff(Handle handle, std::int64_t buffsHandle) {
  if (const Entity* entity = getEntityByHandeler(handle)) entity->model->removeOneBuff(buffsHandle);
}

void CombatModule::removeEntityBuffByType(Handle handle, int bType) {
  if (const Entity* entity = getEntityByHandeler(handle)) entity->model->removeBuffByType(bType);
}

void CombatModule::removeAllBuffs(Handle handle) {
  if (const Entity* entity = getEntityByHandeler(handle)) entity->model->removeAllBuffs();
}
