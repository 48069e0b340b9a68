/*
 * Keeps an entity's pixel and tile positions in step and turns changes of its display state into
 * events on its own bus. Both position setters end in announceMove, which tells the node, unless
 * that is switched off, and then the subclass hook. The flag setters share changeFlag, so
 * repeating a value sends nothing. After destroy these events are dropped, while the fields still
 * change.
 */
#include "app/modules/Map/EntityData/EntityData.h"

#include <algorithm>
#include <climits>

#include "app/gamebase/map/MapConfig.h"
#include "app/gamebase/map/SceneInfo.h"
#include "app/modules/Map/EntityData/EntityWorld.h"

using namespace EventType;
using namespace MapDefines;

void EntityData::setPixelPos(MapPoint point) {
  // A point on map 0 passes even when unchanged, so a figure without a scene can still announce
  // its place.
  if (point.mapId != 0 && point == pixelPos_) return;
  // A figure in a window may exist before any scene does.
  const SceneInfo* scene = MapConfig::getSceneInfoById(point.mapId);
  gridPos_ = scene ? scene->pixel2TilePos(point) : MapPoint{.mapId = point.mapId};
  // Only map, x and y are copied, so a flag such as needPass does not stay with the position.
  pixelPos_ = {.mapId = gridPos_.mapId, .x = point.x, .y = point.y};
  announceMove();
}

void EntityData::setTilePos(MapPoint tile) {
  if (tile.mapId != 0 && tile == gridPos_) return;
  gridPos_.setTo(tile);
  if (const SceneInfo* scene = MapConfig::getSceneInfoById(tile.mapId))
    pixelPos_ = scene->tile2PixelPos(tile);
  // Without a scene the pixel x and y stay as they were and only the map changes.
  pixelPos_.mapId = tile.mapId;
  announceMove();
}

void EntityData::announceMove() {
  if (syncPos2View_) dispatchEvent(MAP_MOVE_ENTITY, {pixelPos_});
  _onPixelPosChange();
}

template <class Payload>
bool EntityData::changeFlag(bool& flag, bool value, const Event<Payload>& event) {
  // The new value is stored before the event goes out, so a listener that calls the getter already
  // sees it.
  if (std::exchange(flag, value) == value) return false;
  dispatchEvent(event, {value});
  return true;
}

void EntityData::setVisible(bool value) {
  if (changeFlag(visible_, value, MAP_SET_ENTITY_VISIBLE) && !value && EntityWorld::get().isSelected(*this))
    EventDispatcher::dispatchEvent(MAP_CHANGE_SELECTED_ENTITY, {.entity = nullptr});
}

void EntityData::resetVisible() { dispatchEvent(MAP_SET_ENTITY_VISIBLE, {visible_}); }

void EntityData::setBodyVisible(bool value) { changeFlag(bodyVisible_, value, MAP_SET_ENTITY_BODY_VISIBLE); }

void EntityData::setHeadwearVisible(bool value) {
  changeFlag(headwearVisible_, value, MAP_SET_ENTITY_HEADWEAR_VISIBLE);
}

void EntityData::setTouchable(bool value) { changeFlag(touchable_, value, MAP_SET_ENTITY_TOUCHABLE); }

void EntityData::setBodyShielded(bool value) {
  changeFlag(bodyShielded_, value, MAP_SET_ENTITY_BODY_SHIELDED);
}

void EntityData::setHeadwearShielded(bool value) {
  changeFlag(headwearBlocked_, value, MAP_SET_ENTITY_HEADWEAR_SHIELDED);
}

void EntityData::setBodyScale(double scale) {
  bodyScale_ = scale;
  dispatchEvent(MAP_SET_ENTITY_BODY_SCALE);
}

void EntityData::updateName() { dispatchEvent(MAP_UPDATE_ENTITY_NAME); }

void EntityData::updateTitle() { dispatchEvent(MAP_UPDATE_ENTITY_TITLE); }

void EntityData::destroy() {
  isDestroyed_ = true;
  events_.clear();
  cancelAll();
}

int EntityData::numberOf(const PropertyValue& value) {
  const auto* number = std::get_if<std::int64_t>(&value);
  // A number beyond the range of int is capped instead of wrapping: 3000000000 gives 2147483647.
  return number ? static_cast<int>(std::clamp<std::int64_t>(*number, INT_MIN, INT_MAX)) : 0;
}

std::string EntityData::textOf(const PropertyValue& value) {
  const auto* text = std::get_if<std::string>(&value);
  return text ? *text : std::to_string(std::get<std::int64_t>(value));
}
