/*
 * Builds the map's node tree and keeps it in step with the camera. A scaled root holds the tile
 * map, the edge mist and the stacked layers; the interface layer hangs beside the root, so neither
 * zoom nor camera moves it. `enterMap` puts a scene's ground into this tree, camera updates shift
 * the root and then refresh tiles and scene effects from the same view, and `releaseScene` empties
 * the tree for the next scene. The layers own the entity nodes, while `entityList_` finds them by
 * key through weak references. A lookup can therefore come back empty for a key that is still
 * listed.
 */
#include "app/modules/Map/MapModule.h"

#include "app/gamebase/map/MapUtil.h"
#include "app/gamebase/map/SceneInfo.h"
#include "app/gamebase/map/TmxTileMap.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/basic/SpxSprite.h"
#include "app/gamebase/pvui/extends/Particle.h"
#include "app/gamebase/pvui/other/FrameAnimation.h"
#include "app/gamebase/pvui/public/LoadingView.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/gamedefine/client/ResType.h"
#include "app/globalvar/Settings.h"
#include "app/managers/LayerManager.h"
#include "app/managers/ResManager.h"
#include "app/managers/SoundManager.h"
#include "app/modules/MainUI/MainUI.h"
#include "app/modules/MainUI/MainUIEvents.h"
#include "app/modules/Map/Components/DragonProgressBar.h"
#include "app/modules/Map/Components/Follower/FollowerEntitySelectedSign.h"
#include "app/modules/Map/Crowding.h"
#include "app/modules/Map/EdgeMist.h"
#include "app/modules/Map/EntityClass/CollectEntity.h"
#include "app/modules/Map/EntityClass/DropEntity.h"
#include "app/modules/Map/EntityClass/MonsterEntity.h"
#include "app/modules/Map/EntityClass/NpcEntity.h"
#include "app/modules/Map/EntityClass/PlayerEntity.h"
#include "app/modules/Map/EntityClass/TeleportEntity.h"
#include "app/modules/Map/EntityData/MonsterEntityData.h"
#include "app/modules/Map/GroundGestures.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Map/MapCamera.h"
#include "app/modules/Map/MapUI.h"
#include "config/Estate.h"
#include "config/Models.h"
#include "engine/draw/SheetCache.h"
#include "engine/scene/Scene.h"

using namespace EventType;
using namespace MapDefines;
using namespace pv;
using Define::EEntityType;
using EventDispatcher::dispatchEvent;

namespace {

constexpr int GROUND_TAP_SOUND = 104101;
// The tile map and the mist share -1 and so lie below the root's layers, which are added at 0. The
// 100 counts among the root's siblings.
constexpr int TILE_MAP_Z = -1, UI_LAYER_Z = 100;
constexpr double FADE_IN_TIME = 0.8;
constexpr double THIN_OUT_INTERVAL = 0.2;

/// No picture on the map holds up a frame, so that a walk never stutters.
struct MapRoot : Node {
  void drawBranch(Canvas& canvas, const DrawState& own) override {
    // The guard must stay alive during the call below, since its effect covers the drawing of the
    // whole branch.
    const TextureManager::NoWaiting noWaiting;
    Node::drawBranch(canvas, own);
  }
};

// The depth of scene effects and added nodes follows from where they stand, in unscaled map
// pixels.
std::int64_t depthAt(Point position) {
  return MapUtil::getZOrderByPixelPos({.x = position.x, .y = position.y});
}

TmxTileMap::Camera currentCamera() {
  return {MapCamera::getCameraViewRect(), MapCamera::getCameraFocusPos()};
}

// Returns null for a type without a node class, and `createEntity` then leaves that entity without
// a node.
std::shared_ptr<BaseEntity> newEntityNode(const EntityData& entity) {
  const int modelId = entity.getModelId();
  switch (entity.getEntityType()) {
    case EEntityType::enActor:
      return make<PlayerEntity>(modelId);
    case EEntityType::enMonster:
      return make<MonsterEntity>(modelId);
    case EEntityType::enNpc:
      return make<NpcEntity>(modelId);
    case EEntityType::enTeleport:
      return make<TeleportEntity>(modelId);
    case EEntityType::enDropBag:
      return make<DropEntity>(modelId);
    case EEntityType::enGatherMonster:
      return make<CollectEntity>(modelId);
    default:
      return nullptr;
  }
}

bool liesOnGround(const EntityData& entity) {
  // The cast gives null for entities other than monsters, so these count as standing.
  const auto* monster = dynamic_cast<const MonsterEntityData*>(&entity);
  return monster && monster->getBossModelInfo().onGround;
}

Node::Ptr newSceneEffect(const MapModule::SceneEffect& effect) {
  using FileType = MapModule::SceneEffect::FileType;
  if (effect.fileType == FileType::sprite)
    return PVUI::newSpxSprite({.src = effect.src, .action = effect.action});
  if (effect.fileType == FileType::plist)
    return PVUI::newParticle({.src = effect.src, .positionType = ParticleSystem::Grouped});
  if (effect.fileType == FileType::image) return PVUI::newSprite({.src = effect.src});
  // File types not handled above end up here. An emitter is started by hand before it is returned.
  const auto emitter = PVUI::newParticleEmitter({.src = effect.src});
  emitter->setMaxLoop(0);
  emitter->startEffect();
  return emitter;
}

// The arrow removes itself through its frame callback, so the caller keeps no reference. In a
// window of 1280 by 720 it stands at (640, 230). A swipe other than `MOVE_DOWN` gets the action
// "shang".
Node::Ptr newSwipeArrow(GestureTypes swipe) {
  return PVUI::newSpxSprite(
      {.x = winSize().width / 2,
       .y = winSize().height / 2 - 130,
       .src = ResManager::getRes(ResType::GUIDE, "guide_shangma_spx"),
       .action = swipe == GestureTypes::MOVE_DOWN ? "xia" : "shang",
       .scale = 0.5,
       .onEnterFrame = {{.callback = [](SPXSprite& arrow, auto&, int) { arrow.removeFromParent(); }}}});
}

}  // namespace

MapModule::MapModule() {
  setLayer(LayerManager::layers().mapLayer);
  SheetCache::load(ResDefine::CLICKFLOOR_plist);
}

Node::Ptr MapModule::_initRealView(const std::any&) {
  const auto root = make<MapRoot>();
  root->setName("map");
  root->setScale(Cache::mapCache().getMapScale());
  // The root's layers share z 0, so the order of the calls below decides their stacking, from the
  // ground effects up to the texts.
  const auto addLayer = [](Node& parent, const char* name, int z = 0) {
    const auto layer = make<Node>();
    layer->setName(name);
    parent.addChild(layer, z);
    return layer;
  };
  groundSceneEffectLayer_ = addLayer(*root, "map_groundEffects");
  groundLayer_ = addLayer(*root, "map_ground");
  entityLayer_ = addLayer(*root, "map_entities");
  effectLayer_ = addLayer(*root, "map_effects");
  airSceneEffectLayer_ = addLayer(*root, "map_airEffects");
  textLayer_ = addLayer(*root, "map_texts");
  // Added to the view's own layer instead of the root, so that its nodes keep their size and place
  // on the screen. For the same reason it has to be removed separately in `_onRealViewDestroy`.
  uiLayer_ = addLayer(*getLayer(), "map_ui", UI_LAYER_Z);
  entityLayer_->schedule([this] { thinOutNames(); }, THIN_OUT_INTERVAL);

  listenForGroundGestures(*root, [this](const MapGroundGesture& gesture) { onGesture(gesture); });
  // The cache may hold this function longer than the view lives, hence the weak reference. If the
  // view is gone, or the entity has no running `SpxEntity` node, the result is the zero point.
  Cache::mapCache().setCustomPointSource([weak = weak_from_this()](const EntityKey& key,
                                                                   std::string_view pointKey) {
    const auto view = std::static_pointer_cast<MapModule>(weak.lock());
    const auto model = std::dynamic_pointer_cast<SpxEntity>(view ? view->getEntityByUniqueKey(key) : nullptr);
    return model ? model->getCustomPointByKey(pointKey) : Point{};
  });
  if (!settings().HIDE_TEST) {
    debugPanel_ = MapUI::create();
    LayerManager::add2WindowLayer(debugPanel_);
  }
  return root;
}

void MapModule::_onRealViewDestroy() {
  // Must come first, because it uses the layers whose references are dropped below. The interface
  // layer and the debug panel hang outside the root and are taken out one by one.
  releaseScene();
  removeNode(uiLayer_);
  removeNode(debugPanel_);
  tileMapLayer_ = nullptr;
  for (Node::Ptr* layer : {&edgeMist_, &groundSceneEffectLayer_, &groundLayer_, &entityLayer_, &effectLayer_,
                           &airSceneEffectLayer_, &textLayer_})
    *layer = nullptr;
}

void MapModule::onGesture(const MapGroundGesture& gesture) {
  // The arrow is an optional extra for swipes. The event below goes out in either case, for taps
  // too.
  if (showGestureEffect_ && gesture.type != GestureTypes::TAP)
    uiLayer_->addChild(newSwipeArrow(gesture.type));
  dispatchEvent(MAP_GROUND_GESTURE, gesture);
}

// The scene

void MapModule::enterMap(int mapId) {
  SoundManager::stopSounds();
  if (UIPublic::getIsFirstEnter())
    UIPublic::setIsFirstEnter(false);  // the login has opened the loading view
  else
    UIPublic::CreateLoadingView();
  if (auto* mainUI = MainUI::shown()) mainUI->updataMinMap(mapId);
  dispatchEvent(VILLA_CIRCLESHOW);
  if (mapId == villaconfig::MAP_ID) dispatchEvent(VILLA_HOUSE_INFO);
  dispatchEvent(MAIN_UI_UPDATE_VISIBLE, {.visible = mapId != villaconfig::MAP_ID});

  stopShakeGround();
  // Entities are placed in map pixels, so the layer must start a scene without an offset.
  entityLayer_->setPosition({});
  removeNode(tileMapLayer_);
  // Dereferenced without a test: the cache must already hold the new scene when this method is
  // called.
  const SceneInfo& scene = *Cache::mapCache().getCurSceneInfo();
  tileMapLayer_ = scene.getTmxMap();
  getRealView()->addChild(tileMapLayer_, TILE_MAP_Z);
  removeNode(edgeMist_);
  edgeMist_ = newEdgeMist(scene);
  getRealView()->addChild(edgeMist_, TILE_MAP_Z);
  // The root takes its place before the tile map receives its first view, so both start from the
  // same camera position. Scene effects follow, chosen by that view as well.
  placeRealView();
  tileMapLayer_->initCameraView(currentCamera());
  updateSceneEffects();
}

void MapModule::clearAll() {
  releaseScene();
  dispatchEvent(VILLA_REMOVELIST);
}

// Empties the layers but keeps them, so that the next scene can use the same tree. The tile map is
// cleared here, while its node stays until `enterMap` replaces it.
void MapModule::releaseScene() {
  stopShakeGround();
  if (tileMapLayer_) tileMapLayer_->clear();
  for (const Node::Ptr& layer : {entityLayer_, groundLayer_, groundSceneEffectLayer_, airSceneEffectLayer_})
    layer->removeAllChildren();
  entityList_.clear();
  sceneEffects_.clear();
  // Both marks were children of the ground layer, which has just been emptied, so dropping the
  // references is enough. The selection sign hangs in the effect layer, which is not emptied here,
  // and needs its own removal.
  canMoveEffectNode_ = nullptr;
  notMoveEffectNode_ = nullptr;
  removeNode(entitySelectedSign_);
  removeNode(dragonProgressBar_);
}

void MapModule::updateCameraPosition() {
  placeRealView();
  // The camera can move while no scene is there. The root still follows it, but there are no tiles
  // or effects to refresh.
  if (!tileMapLayer_ || !Cache::mapCache().getCurSceneInfo()) return;
  tileMapLayer_->updateCameraPosition(currentCamera());
  updateSceneEffects();
}

void MapModule::placeRealView() {
  const Rect view = MapCamera::getCameraViewRect();
  // The view is measured in map pixels and the root's position in those of its parent, so the
  // offset is multiplied by the zoom. A view that begins at (300, 200) puts a root of scale 0.5 at
  // (-150, -100).
  getRealView()->setPosition(Point{-view.x, -view.y} * getRealView()->getScale());
}

void MapModule::setSceneEffects(std::vector<SceneEffect> effects) {
  // The old nodes must go first: `updateSceneEffects` skips an effect whose id already has a node,
  // so a new effect with a reused id would keep the old picture.
  groundSceneEffectLayer_->removeAllChildren();
  airSceneEffectLayer_->removeAllChildren();
  sceneEffects_ = std::move(effects);
  updateSceneEffects();
}

void MapModule::updateSceneEffects() {
  const Rect view = MapCamera::getCameraViewRect();
  const Size screen = winSize();
  // Adds half a screen on each side, so that effects exist before they scroll into sight. With a
  // screen of 1000 by 600 and a view of that size at (2000, 1000), the area runs from 1500 to 3500
  // across and from 700 to 1900 in height.
  const Rect near{view.x - screen.width / 2, view.y - screen.height / 2, view.width + screen.width,
                  view.height + screen.height};
  for (const SceneEffect& effect : sceneEffects_) {
    // An effect's id is also its node's tag, so no separate list of nodes is needed. Ids must be
    // unique within a layer: of two near effects with the same id, the second would get no node.
    Node& layer = effect.isInAir ? *airSceneEffectLayer_ : *groundSceneEffectLayer_;
    if (!near.contains(effect.position)) {
      // An effect that leaves the area loses its node. On its return a new one is built and starts
      // from the beginning.
      layer.removeChildByTag(effect.id);
    } else if (!effect.src.empty() && !layer.getChildByTag(effect.id)) {
      const Node::Ptr node = newSceneEffect(effect);
      node->setScale(effect.scale);
      node->setPosition(effect.position);
      layer.addChild(node, depthAt(effect.position), effect.id);
    }
  }
}

// Nodes

void MapModule::createEntity(const MapCreateEntity& event) {
  // A missing entity and a type without a node class end the same way, before anything in the tree
  // or the list has changed.
  const auto node = event.entity ? newEntityNode(*event.entity) : nullptr;
  if (!node) return;
  const EntityData& entity = *event.entity;
  if (entity.getIsKing()) node->setName("king");
  node->setEntityData(event.entity);
  if (event.fadeIn) {
    node->setOpacity(0);
    node->runAction(Act::fadeIn(FADE_IN_TIME));
  }
  // Teleports lie flat, so they get the depth of the map's top edge.
  const bool isTeleport = entity.getEntityType() == EEntityType::enTeleport;
  const Point depthPoint = isTeleport ? Point{0, Cache::mapCache().getCurSceneInfo()->getRealHeight()}
                                      : entity.getPixelPos().point();
  removeEntity({.uniqueKey = entity.getUniqueKey()});  // a dead monster may still hold the key
  (liesOnGround(entity) ? groundLayer_ : entityLayer_)
      ->addChild(node, depthOf(entity, {.x = depthPoint.x, .y = depthPoint.y}));
  // `emplace` does not overwrite an existing key, so the new node is registered only because
  // `removeEntity` has erased the old entry above.
  entityList_.emplace(entity.getUniqueKey(), node);
  if (const auto npc = std::dynamic_pointer_cast<NpcEntity>(node)) npc->playBornEffect();
}

void MapModule::removeEntity(const MapRemoveEntity& event) {
  const auto node = getEntityByUniqueKey(event.uniqueKey);
  // Erased before the test for null, because the entry may refer to a node that is already gone.
  entityList_.erase(event.uniqueKey);
  if (!node) return;
  // A fading NPC stays in its layer while the effect plays, but can no longer be found by its key.
  // A new node may take that key in the meantime.
  if (const auto npc = std::dynamic_pointer_cast<NpcEntity>(node); npc && event.fadeOut)
    npc->playDestroyEffect();
  else
    node->removeFromParent();
}

std::shared_ptr<BaseEntity> MapModule::getEntityByUniqueKey(const EntityKey& uniqueKey) const {
  const auto found = entityList_.find(uniqueKey);
  const auto node = found == entityList_.end() ? nullptr : found->second.lock();
  // Clearing a layer can leave an entry whose node has been destroyed, or one that something else
  // still holds outside the scene. The weak reference catches the first case and `isRunning` the
  // second, and both give null.
  return node && node->isRunning() ? node : nullptr;
}

Node::Ptr MapModule::getMapLayer(MapLayers layer) const {
  switch (layer) {
    case MapLayers::EFFECT:
      return effectLayer_;
    case MapLayers::ENTITY:
      return entityLayer_;
    case MapLayers::GROUND:
      return groundLayer_;
    case MapLayers::TEXT:
      return textLayer_;
    case MapLayers::UI:
      return uiLayer_;
    case MapLayers::GROUND_EFFECT:
      return groundSceneEffectLayer_;
    default:
      // Callers treat null differently: `addNodeToMap` falls back to the effect layer, while
      // `setLayerVisibleToMap` does nothing.
      return nullptr;
  }
}

void MapModule::addNodeToMap(const MapAddNodeToMap& event) {
  if (!event.node || !tileMapLayer_) return;
  // Read before the conversion below, since the default depth must come from the map position even
  // when the node goes to the interface layer.
  const Point position = event.node->getPosition();
  // The interface layer does not share the root's shift and zoom, so the map position is converted
  // into the screen position it has at this moment.
  if (event.layer == MapLayers::UI) event.node->setPosition(tileMapLayer_->convertToWorldSpace(position));
  // The layer of the ground's scene effects holds nothing else.
  const Node::Ptr layer = event.layer == MapLayers::GROUND_EFFECT ? nullptr : getMapLayer(event.layer);
  (layer ? layer : effectLayer_)->addChild(event.node, event.zOrder.value_or(depthAt(position)));
}

void MapModule::setLayerVisibleToMap(const MapSetLayerVisibleToMap& event) {
  if (const Node::Ptr layer = getMapLayer(event.layer)) layer->setVisible(event.visible);
}

void MapModule::thinOutNames() {
  if (!entityLayer_->isShown()) return;
  std::vector<std::shared_ptr<BaseEntity>> present;
  // Entries whose node has gone may still be listed, so each is tested before it takes part in the
  // thinning.
  for (const auto& [key, entity] : entityList_)
    if (const auto node = entity.lock(); node && node->isRunning()) present.push_back(node);
  thinOutHeadwears(present);
}

// Marks

bool MapModule::kingCanMove(const MapPoint& tilePos) {
  const SceneInfo* scene = Cache::mapCache().getCurSceneInfo();
  if (!scene) return false;
  // Played for blocked tiles as well, but not without a scene.
  SoundManager::playSound(GROUND_TAP_SOUND);
  // An earlier blocked mark may still be running its three loops. Removing it leaves at most one
  // on the ground.
  removeNode(notMoveEffectNode_);
  const Point center = scene->tile2PixelPos(tilePos).point();

  if (!scene->isCanMove(tilePos)) {
    notMoveEffectNode_ = UIPublic::createOneAnimation({.pListName = ResDefine::ANIMATION_NOT_MOVE_PLIST,
                                                       .frameName = ResDefine::ANIMATION_NOT_MOVE_FRAME,
                                                       .endIndex = ResDefine::ANIMATION_NOT_MOVE_COUNT,
                                                       .loopCount = 3,
                                                       .callfunc = [] {},
                                                       .isRemoveSelf = true});
    notMoveEffectNode_->setName("blocked_mark");
    notMoveEffectNode_->setPosition(center);
    groundLayer_->addChild(notMoveEffectNode_);
    // The walk mark is merely hidden, because it is kept and reused for the next open tile.
    if (canMoveEffectNode_) canMoveEffectNode_->setVisible(false);
    return false;
  }

  // Created at the first open tile of a scene and then moved from tap to tap, until `releaseScene`
  // drops it.
  if (!canMoveEffectNode_) {
    canMoveEffectNode_ = UIPublic::createOneAnimation({.pListName = ResDefine::ANIMATION_CAN_MOVE_PLIST,
                                                       .frameName = ResDefine::ANIMATION_CAN_MOVE_FRAME,
                                                       .endIndex = ResDefine::ANIMATION_CAN_MOVE_COUNT});
    canMoveEffectNode_->setName("walk_mark");
    groundLayer_->addChild(canMoveEffectNode_);
  }
  canMoveEffectNode_->setPosition(center);
  canMoveEffectNode_->setVisible(true);
  updateSelectedEntity();
  return true;
}

void MapModule::updateTapPointSign(bool visible, bool foldsPanels) {
  if (foldsPanels) {
    dispatchEvent(VILLA_CIRCLESHOW);
    if (auto* mainUI = MainUI::shown()) mainUI->foldPanels();
  }
  // Showing is left to `kingCanMove`, which knows the tile. With `visible` set, this method does
  // no more than fold the panels, if asked to.
  if (visible) return;
  for (const Node::Ptr& mark : {canMoveEffectNode_, notMoveEffectNode_})
    if (mark) mark->setVisible(false);
}

void MapModule::updateSelectedEntity(const std::shared_ptr<EntityData>& entity, Sign sign) {
  if (!isShow()) return;
  // A sign that has left the scene is replaced by a new one. If there is no running sign and no
  // entity either, nothing needs hiding and none is made.
  if (!entitySelectedSign_ || !entitySelectedSign_->isRunning()) {
    if (!entity) return;
    entitySelectedSign_ = make<FollowerEntitySelectedSign>();
    effectLayer_->addChild(entitySelectedSign_);
  }
  // The entity may be null here: a running sign is then told to follow nothing, and the node is
  // kept for the next selection.
  entitySelectedSign_->setFollowEntity(entity, /*isMonster=*/sign == Sign::attack);
}

void MapModule::drawAStarPath() {
  // The line starts at the point the camera follows, since the path holds just the part still
  // ahead.
  if (tileMapLayer_)
    tileMapLayer_->drawAStarPath(MapCamera::getCameraFocusPos(), MapCamera::getCameraMovingPath());
}
