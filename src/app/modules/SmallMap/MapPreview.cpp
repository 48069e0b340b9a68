/*
 * Draws a scrollable small map with its markers, the player's head and the dots of his walk, and
 * turns taps into walking orders. `changeSceneInfo` is the entry: it settles `scale_` and the
 * picture, then a timer adds the markers in batches. Positions come in map pixels and are
 * multiplied by `scale_` to place nodes; a tap goes the other way. Walk events are listened to
 * only while the preview is on stage and shows the player's current map. `destMapId_` remembers
 * the map of the last destination, so that the flag can reappear when that map is shown again.
 */
#include "app/modules/SmallMap/MapPreview.h"

#include <cmath>

#include "app/gamebase/map/MapConfig.h"
#include "app/gamebase/map/MapUtil.h"
#include "app/gamebase/map/SceneInfo.h"
#include "app/gamebase/map/TmxTileMap.h"
#include "app/gamebase/pvui/basic/BaseButton.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/public/ColumnPlate.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/gamedefine/client/ResType.h"
#include "app/gamedefine/client/clientDefine.h"
#include "app/gamedefine/server/SystemParamDef.h"
#include "app/managers/ResManager.h"
#include "app/modules/Map/EntityData/KingPlayerEntityData.h"
#include "app/modules/Map/EntityData/NpcEntityData.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Map/MapGotoEvents.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/SmallMap/SmallMapEvents.h"
#include "app/modules/Villa/HousesOnMap.h"
#include "config/Estate.h"
#include "config/Monsters.h"
#include "engine/draw/TextureManager.h"
#include "engine/scene/Action.h"
#include "engine/widgets/ScrollView.h"

using namespace pv;
using namespace EventType;
using Cache::mapCache;
using EventDispatcher::dispatchEvent;

namespace {

constexpr double BATCH_INTERVAL = 0.1;
// Must cover the cases of `createMapItems`, which take one tick each.
constexpr int BATCH_COUNT = 3;
constexpr double DOT_GAP = 80;    // map pixels
// Measured in the scaled preview, unlike `DOT_GAP`, since head and dots are compared after
// scaling.
constexpr double DOT_REACH = 10;  // a dot this near to the head is removed
constexpr double TAP_SLOP = 10;
// Both apply to the scaled preview. The longest glide has a duration of 200 / 80 = 2.5; a head
// with farther to go jumps.
constexpr double GLIDE_REACH = 200, GLIDE_SPEED = 80;
constexpr double HEAD_SCALE = 0.5, NPC_SCALE = 0.7, DUNGEON_CHEST_SCALE = 0.3, DUNGEON_BOSS_SCALE = 1.25;
constexpr Point FLAG_FOOT{0.25, 0.125};
constexpr int MAP_WITH_NAMES = 1;
constexpr Color ROCK{17, 19, 29};
constexpr const char* CHEST = "EntityModel/5104/5104.png";

std::string picturePath(std::string_view name) { return ResManager::getRes(ResType::SMALL_MAP, name); }

bool isRandomDungeon(const SceneInfo* scene) {
  return scene && scene->getMapType() == Define::EMapType::mapDungeon;
}

/// The picture keeps its own size, unless it must grow to cover the view.
double scaleForPicture(Size picture, Size map, Size view) {
  // Example: a picture of 1000 x 500 for a map of 4000 x 2000 in a view of 800 x 600. The height
  // covers 500 / 600 = 0.83 of the view, so the scale grows from 0.25 to 0.3 and the map is shown
  // at 1200 x 600. Only the width sets the base scale, so picture and map need the same
  // proportions.
  const double covered = std::min({1.0, picture.width / view.width, picture.height / view.height});
  return picture.width / map.width / covered;
}

/// Points `DOT_GAP` apart along the path. The first lies at the first corner, if that is nearer.
std::vector<Point> dotsAlong(Point start, const std::vector<MapPoint>& path) {
  std::vector<Point> dots;
  // `path` must not be empty; `drawMovingPath` checks that.
  double next = std::min(DOT_GAP, Point::distance(start, path.front().point()));
  for (const MapPoint& corner : path) {
    const double length = Point::distance(start, corner.point());
    // `next` is the distance to the next dot from the start of this leg. On a first leg of 200 the
    // dots lie at 80 and 160, and 240 - 200 = 40 carries over, so the gap runs on around the
    // corner. `next` does not fall below 0, so a leg of length 0 skips the loop and its division.
    for (; next < length; next += DOT_GAP) dots.push_back(start + (corner.point() - start) * (next / length));
    next -= length;
    start = corner.point();
  }
  return dots;
}

Node::Ptr newKingHead() {
  const auto head = PVUI::newSprite({.src = Cache::playerCache().getHeadPath(), .scale = HEAD_SCALE});
  const Size size = head->getContentSize();
  // The frame is centred by the head's unscaled size, since as a child it shares the head's scale.
  // Order -1 puts it behind.
  head->addChild(
      PVUI::newSprite({.x = size.width / 2, .y = size.height / 2, .src = picturePath("head_frame")}), -1);
  return head;
}

}  // namespace

std::shared_ptr<MapPreview> MapPreview::create(Size size, ScrollView& view) {
  // The size is needed before a map is shown, because `showPicture` and `scrollToHead` read it
  // back from the view.
  view.setContentSize(size);
  view.setDirection(ScrollView::Both);
  view.setBounceEnabled(false);
  const auto preview = make<MapPreview>(view);
  view.addChild(preview);
  return preview;
}

void MapPreview::build() {
  setName("preview");
  // With the anchor in the corner, a child's position is simply its map pixel times `scale_`.
  setAnchorPoint(PVUI::POINT_LEFT_BOTTOM);
  setTouchEnabled(true);
  onClick([this](Widget&) { onTap(); });

  const auto add = [this](const char* name, const Ptr& node) {
    node->setName(name);
    addChild(node);
    return node;
  };
  // Added from back to front: the dots lie over the picture, the markers over the dots, and flag
  // and head on top.
  pictureLayer_ = add("preview_picture", make<Node>());
  pathLayer_ = add("preview_path", make<Node>());
  markerLayer_ = add("preview_markers", make<Node>());
  flag_ =
      add("preview_flag", PVUI::newSprite({.anchorPoint = FLAG_FOOT, .src = picturePath("path_end_img")}));
  flag_->setVisible(false);
  head_ = add("preview_head", newKingHead());
  head_->setVisible(false);
}

void MapPreview::entered() {
  Widget::entered();
  updateListeners();
}

void MapPreview::exited() {
  Widget::exited();
  // Batches still due are dropped, so no markers are made for a preview that has left the stage.
  markerTimer_.stop();
  unlistenAll();
}

const SceneInfo* MapPreview::shownScene() const {
  return shownMapId_ != 0 ? MapDefines::MapConfig::getSceneInfoById(shownMapId_) : nullptr;
}

bool MapPreview::showsCurrentScene() const {
  const SceneInfo* current = mapCache().getCurSceneInfo();
  return current && current->getMapId() == shownMapId_;
}

void MapPreview::updateListeners() {
  // Clearing first lets this run repeatedly without doubling a listener, and frees a preview that
  // has turned to another map from the walk's events.
  unlistenAll();
  if (!showsCurrentScene()) return;
  listen(MAP_KING_RUN_BEGIN, &MapPreview::drawMovingPath);
  listen(MAP_KING_RUN_END, &MapPreview::onRunEnd);
  listen(MAP_PREVIEW_UPDATE_HEAD_ITEM, &MapPreview::onHeadUpdate);
  if (const auto king = mapCache().kingEntityData)
    listen(king->events(), MAP_MOVE_ENTITY, &MapPreview::kingMoveHandler);
}

void MapPreview::changeSceneInfo(const SceneInfo* sceneInfo) {
  if (!sceneInfo) return;
  // For the map already shown, picture and markers stay; only path, flag, head and scroll position
  // are renewed below.
  if (sceneInfo->getMapId() != shownMapId_) {
    shownMapId_ = sceneInfo->getMapId();
    showPicture(*sceneInfo);
    markerLayer_->removeAllChildren();
    // The counter is shared because a lambda cannot change a plain captured copy. The ticks see 0,
    // 1 and 2, which choose the batches.
    const auto next = std::make_shared<int>(0);
    markerTimer_ = schedule([this, next] { createMapItems(Batch{(*next)++}); }, BATCH_INTERVAL, BATCH_COUNT);
  }
  pathLayer_->removeAllChildren();
  flag_->setVisible(destMapId_ == shownMapId_);
  head_->setVisible(showsCurrentScene());
  if (showsCurrentScene()) {
    // The order matters: this places the head, `scrollToHead` reads its position, and the dots are
    // drawn onto the layer emptied above.
    if (const auto king = mapCache().kingEntityData) kingMoveHandler({king->getPixelPos()});
    scrollToHead();
    drawMovingPath();
  }
  // Off the stage nothing is listened to; `entered` makes up for it later.
  if (isRunning()) updateListeners();
}

void MapPreview::showPicture(const SceneInfo& scene) {
  const Size map{scene.getRealWidth(), scene.getRealHeight()};
  const Size view = view_.getContentSize();
  pictureLayer_->removeAllChildren();
  // Guards the divisions by the map's size below.
  if (map.width <= 0 || map.height <= 0) return;

  // The larger ratio makes the map cover the view: 4000 x 2000 in 800 x 600 gives max(0.2, 0.3) =
  // 0.3. This scale stands for random dungeons and for maps whose picture has no size.
  scale_ = std::max(view.width / map.width, view.height / map.height);
  if (isRandomDungeon(&scene)) {
    const Ptr rooms = scene.getTmxMap() ? scene.getTmxMap()->getRandSmallMap(scale_) : nullptr;
    // The dark shows until the rooms are painted.
    pictureLayer_->addChild(
        PVUI::newLayerColor({.width = map.width * scale_, .height = map.height * scale_, .color = ROCK}));
    if (rooms) pictureLayer_->addChild(rooms);
  } else if (const Size picture = TextureManager::size(scene.getSmallMapPath());
             picture.width > 0 && picture.height > 0) {
    // Replaces the scale before anything is placed with it; markers, dots and heads have to agree
    // with the picture.
    scale_ = scaleForPicture(picture, map, view);
    const auto image = make<Sprite>();
    image->setAnchorPoint(PVUI::POINT_LEFT_BOTTOM);
    // The size is set by hand, as the texture may arrive later.
    image->setContentSize({map.width * scale_, map.height * scale_});
    pictureLayer_->addChild(image);
    // The picture loads in the background, so that opening the window does not hold up a walk.
    TextureManager::loadAsync(
        scene.getSmallMapPath(), image,
        [sprite = image.get()](const TexturePtr& texture) { sprite->setTexture(texture); });
  }
  if (shownMapId_ == villaconfig::MAP_ID) pictureLayer_->addChild(newHousesOnMap(scale_));
  setContentSize({map.width * scale_, map.height * scale_});
  // The scroll range has to follow the new size, or `scrollToHead` would work with the wrong
  // range.
  view_.setInnerContainerSize(getContentSize());
}

void MapPreview::scrollToHead() {
  const Size view = view_.getContentSize(), content = getContentSize();
  const auto percent = [](double hidden, double range) {
    // Rounds to whole percent and stops at the edges. With content 1200 wide, a view of 800 and
    // the head at 700, 300 of 400 hidden pixels lie to the left, which gives 75. Content no larger
    // than the view gives 0, without a division.
    return range > 0 ? std::clamp(std::floor(100 * hidden / range + 0.5), 0.0, 100.0) : 0;
  };
  const Point head = head_->getPosition();
  view_.jumpToPercentHorizontal(percent(head.x - view.width / 2, content.width - view.width));
  // Vertical percent counts from the top while y grows upwards, hence the subtraction from the
  // height.
  view_.jumpToPercentVertical(
      percent(content.height - head.y - view.height / 2, content.height - view.height));
}

void MapPreview::createMapItems(Batch batch) {
  // Looked up at each tick, since the batches run some time after the map was chosen.
  const SceneInfo* scene = shownScene();
  if (!scene) return;
  switch (batch) {
    case Batch::npcs:
      for (const NpcRow* npc : scene->getNpcs()) addNpc(*npc);
      break;
    case Batch::teleports:
      for (const TeleportRow& teleport : scene->getTeleports()) addTeleport(teleport);
      break;
    case Batch::monsterCenters:
      for (const MonsterCenter& center : scene->getMonsterCenters()) addMonsterCenter(center);
      break;
  }
}

void MapPreview::addNpc(const NpcRow& npc) {
  const bool leadsElsewhere = npc.hasType(Define::NPC_TYPE_TELEPORT);
  // He begins to talk when no window is open, and what he offers must not lie over this one.
  const std::function<void()> makeRoom = owned([] { closeModule(ModuleType::SMALL_MAP); });
  const auto marker =
      addMarker(npc, picturePath(leadsElsewhere ? "passpoint_vortex" : "npc_point"),
                [this, leadsElsewhere, place = MapPlace::of(npc), makeRoom] {
                  // Tells `onTap`, which gets the same touch because this marker does not swallow
                  // it, that the walk belongs to a marker.
                  isMarkerTapped_ = true;
                  if (leadsElsewhere)
                    dispatchEvent(MAP_GOTO_AND_PASS, {.teleport = place, .onReach = makeRoom});
                  else
                    dispatchEvent(MAP_GOTO_AND_TALK, {.npc = place, .onReach = makeRoom});
                });
  if (!leadsElsewhere) marker->setScale(NPC_SCALE);
  if (leadsElsewhere && !npc.dynamic) addName(*marker, npc.name);
  marker->setName("npc_" + std::to_string(npc.id));
  // A dynamic NPC starts out hidden, which is also why it gets no name above: the name is a
  // separate node and would stay visible.
  marker->setVisible(!npc.dynamic);
  marker->setSwallowTouches(false);  // the picture is tapped, too
}

void MapPreview::addTeleport(const TeleportRow& teleport) {
  // Entrances get no marker.
  if (teleport.type == MapDefines::TeleportTypes::ENTRANCE) return;
  const auto marker =
      addMarker(teleport, picturePath("passpoint_vortex"),
                [tile = MapPlace::of(teleport).tile] { dispatchEvent(MAP_GOTO_AND_STAY, {.tile = tile}); });
  marker->setName("teleport_" + std::to_string(teleport.id));
  addName(*marker, teleport.name);
}

/// The monster of a centre. Guards of a dungeon are NPCs, and the first that fights for one tells its kind.
static const MonsterRow* monsterOf(const MonsterCenter& center) {
  const bool isNpc = static_cast<Define::EEntityType>(center.entityType) == Define::EEntityType::enNpc;
  const NpcRow* npc = isNpc ? scenesReader::findNpcInfo(center.entityId) : nullptr;
  // An NPC with fighters 301 and 302 yields the row of 301. Other entities, and an NPC without a
  // row or fighters, are looked up by the centre's own id, which may find nothing.
  return monstersReader::getMonstersConfig(npc && !npc->fighters.empty() ? npc->fighters.front()
                                                                         : center.entityId);
}

void MapPreview::addMonsterCenter(const MonsterCenter& center) {
  const auto type = static_cast<Define::EEntityType>(center.entityType);
  const MonsterRow* monster = monsterOf(center);
  std::string picture = picturePath("monster_img");
  double dungeonScale = 1;
  // Being a boss outranks the entity type, so a gatherable boss shows the boss picture and not the
  // chest.
  if (monster && monster->boss) {
    picture = picturePath("boss_point");
    dungeonScale = DUNGEON_BOSS_SCALE;
  } else if (type == Define::EEntityType::enGatherMonster) {
    picture = CHEST;
    dungeonScale = DUNGEON_CHEST_SCALE;
  } else if (type == Define::EEntityType::enTeleport) {
    picture = picturePath("passpoint_vortex");
  }
  const auto marker = addMarker(center, picture);
  marker->setName("center_" + std::to_string(center.entityId));
  // These markers just inform: they have no action and take no taps.
  marker->setEnabled(false);
  // Decided by the map that the player is on, not by the one shown.
  if (isRandomDungeon(mapCache().getCurSceneInfo())) marker->setScale(dungeonScale);
}

std::shared_ptr<Widget> MapPreview::addMarker(const SceneItem& item, const std::string& picture,
                                              std::function<void()> sendPlayer) {
  // `shownScene` is dereferenced without a test, as `createMapItems` has already made sure of it.
  const Point position = shownScene()->getSceneItemPixelPos(item, scale_).point();
  const auto marker = PVUI::newSimpleButton({.x = position.x,
                                             .y = position.y,
                                             .anchorPoint = PVUI::POINT_CENTER,
                                             .normalNode = PVUI::newSprite({.src = picture}),
                                             .onClick = [this, sendPlayer = std::move(sendPlayer)] {
                                               // Set before the player is sent, since the walk may
                                               // raise events at once.
                                               destMapId_ = shownMapId_;
                                               if (sendPlayer) sendPlayer();
                                             }});
  // The order comes from the position, so that overlapping markers are layered by their place and
  // not by their batch.
  markerLayer_->addChild(marker,
                         MapDefines::MapUtil::getZOrderByPixelPos({shownMapId_, position.x, position.y}));
  return marker;
}

void MapPreview::addName(const Node& marker, const std::string& name) {
  // The test is on the player's current map, not the shown one.
  if (mapCache().getCurMapID() != MAP_WITH_NAMES) return;
  const auto [label, plate] = PVUI::newColumnPlate(
      name, {.color = Color{74, 42, 16}, .outline = 1, .outlineColor = Color{250, 240, 214}});
  // Puts the plate against the marker's right edge: widths of 40 and 60 set the centres 50 apart,
  // which is 20 for half the marker and 30 for half the plate.
  const Point centre =
      marker.getPosition() + Point{(marker.getContentSize().width + plate->getContentSize().width) / 2, 0};
  plate->setPosition(centre);
  label->setPosition(centre);
  markerLayer_->addChild(plate);
  markerLayer_->addChild(label);
}

void MapPreview::drawMovingPath() {
  const auto king = mapCache().kingEntityData;
  // Without a path the layer is left as it is; clearing it at the end of a run is the task of
  // `onRunEnd`.
  if (!king || king->getMovingPath().empty()) return;
  const std::vector<MapPoint>& path = king->getMovingPath();
  const std::string picture = picturePath("path_img");
  pathLayer_->removeAllChildren();
  for (const Point dot : dotsAlong(king->getPixelPos().point(), path))
    pathLayer_->addChild(PVUI::newSprite({.x = dot.x * scale_, .y = dot.y * scale_, .src = picture}));
  if (showsCurrentScene()) showFlag(path.back());
}

void MapPreview::showFlag(const MapPoint& pixel) {
  flag_->setPosition(pixel.point() * scale_);
  flag_->setVisible(true);
}

void MapPreview::onRunEnd() {
  // 0 stands for no destination, so a later `changeSceneInfo` keeps the flag hidden.
  destMapId_ = 0;
  flag_->setVisible(false);
  pathLayer_->removeAllChildren();
}

void MapPreview::kingMoveHandler(const MapMoveEntity& move) {
  const Point head = move.pixelPos.point() * scale_;
  const auto dots = pathLayer_->getChildren();  // in the order of the walk
  const auto reached = std::ranges::find_if(dots, [&](const Ptr& dot) {
    // Tests a square around the head, each axis by itself. With dots at x 24, 48 and 72 on a level
    // path and the head at 50, the second matches, and the first goes with it.
    return std::abs(std::floor(dot->getPositionX()) - head.x) < DOT_REACH &&
           std::abs(std::floor(dot->getPositionY()) - head.y) < DOT_REACH;
  });
  if (reached != dots.end())  // a long frame may have passed some before it
    for (auto dot = dots.begin(); dot <= reached; ++dot) (*dot)->removeFromParent();
  // Runs for a hidden head too, so its position is right once it is shown.
  head_->setPosition(head);
}

static bool isUnderFoe(const MapPoint& tile) {
  return std::ranges::any_of(
      mapCache().getSpecifiedEntities(Define::EEntityType::enNpc), [&](const EntityData::Ptr& npc) {
        // The cast relies on the query, which asks for NPCs only.
        return npc->getTilePos() == tile && static_cast<const NpcEntityData&>(*npc).isFightNPC();
      });
}

/// Where nobody can stand, a tap leads to the nearest place that can be reached.
static MapPoint reachableTile(const SceneInfo& scene, const MapPoint& tapped, const MapPoint& player) {
  std::vector<MapPoint> tiles;
  for (double y = 0; y < scene.getNumTileRow(); ++y)
    for (double x = 0; x < scene.getNumTileCol(); ++x) tiles.push_back({tapped.mapId, x, y});
  std::ranges::sort(tiles, {}, [&](const MapPoint& tile) {
    // The tapped tile has distance 0 and comes first, so it wins if it qualifies. Among equally
    // near tiles, such as the four beside it, the one closest to the player is tried first.
    return std::pair(MapPoint::distance(tile, tapped), MapPoint::distance(tile, player));
  });
  const auto nearest = std::ranges::find_if(tiles, [&](const MapPoint& tile) {
    // The path search stands last, so it is run only for tiles that pass the simpler tests.
    return scene.isCanMove(tile) && !isUnderFoe(tile) && !scene.findPath(player, tile).empty();
  });
  // If no tile can be reached, the tapped one is returned unchanged and the order still goes out.
  return nearest == tiles.end() ? tapped : *nearest;
}

void MapPreview::onTap() {
  // Reset before the early returns, so that a drag begun on a marker cannot mark the next tap.
  const bool followsMarker = std::exchange(isMarkerTapped_, false);
  const SceneInfo* scene = shownScene();
  // A touch that moved 10 or more was a scroll and not a tap.
  if (!scene || Point::distance(getTouchBeganPosition(), getTouchEndPosition()) >= TAP_SLOP) return;
  destMapId_ = shownMapId_;
  // Back to map pixels: 150 in the preview at scale 0.3 is pixel 500.
  const Point pixel = convertToNodeSpace(getTouchEndPosition()) * (1 / scale_);
  MapPoint tile = scene->pixel2TilePos({shownMapId_, pixel.x, pixel.y});
  // The search needs the player's own tile on the same map, so for another map the tapped tile is
  // sent as it is.
  if (const auto king = mapCache().kingEntityData; king && showsCurrentScene())
    tile = reachableTile(*scene, tile, king->getTilePos());
  // On the current map the flag comes with the path, once the walk has begun.
  if (!showsCurrentScene()) showFlag(scene->tile2PixelPos(tile));
  dispatchEvent(MAP_GOTO_AND_STAY,
                {.tile = tile, .showPointSign = true, .triggerByUser = true, .followsMarker = followsMarker});
}

void MapPreview::onHeadUpdate(const MapPreviewUpdateHeadItem& update) {
  if (update.action == MapPreviewUpdateHeadItem::Action::del) {
    // `extract` takes the entry out and hands over its node in one step; an unknown key is
    // ignored.
    if (auto entry = keyedHeads_.extract(update.key)) removeNode(entry.mapped());
    return;
  }
  if (!keyedHeads_.contains(update.key)) {
    const Ptr made = update.headTemplate ? update.headTemplate() : nullptr;
    // Nothing is stored when no head can be made, so a later update with the same key may try
    // again.
    if (!made) return;
    addChild(made);
    keyedHeads_.emplace(update.key, made);
  }
  if (!update.pos) return;
  Node& head = *keyedHeads_.at(update.key);
  // A glide still running would go on pulling the head towards the old target.
  head.stopAllActions();
  const Point target = *update.pos * scale_;
  const double distance = Point::distance(head.getPosition(), target);
  if (update.isAction && distance <= GLIDE_REACH)
    head.runAction(Act::moveTo(distance / GLIDE_SPEED, target));
  else
    head.setPosition(target);
}
