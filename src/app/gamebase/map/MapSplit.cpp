/*
 * Places one piece of a map's ground, loads its picture and draws it only while it is on screen.
 * The constructor settles size and place; `build` then adds a label and starts the load, and the
 * arriving picture replaces the label.
 */
#include "app/gamebase/map/MapSplit.h"

#include "app/common/StringUtil.h"
#include "app/gamebase/map/TmxTileMap.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "engine/draw/TextureManager.h"
#include "engine/scene/Scene.h"

using namespace pv;

MapSplit::MapSplit(const TmxTileMap& map, int row, int col)
    : row_(row),
      col_(col),
      path_(formatText("Map/%s/%s_%d_%d.png", map.getSharedMapId(), map.getSharedMapId(), row, col)) {
  const Size piece = map.getSplitTileSize();
  Sprite::setAnchorPoint(PVUI::POINT_LEFT_TOP);
  Sprite::setContentSize(piece);
  // Rows count from the top but y runs upwards: with pieces 512 high on a map 2048 high, the top
  // edge of row 1 lies at 1536.
  setPosition(col * piece.width, map.getRealMapSize().height - row * piece.height);
}

void MapSplit::build() {
  const Size size = getContentSize();
  addChild(PVUI::newLabel({.x = size.width / 2,
                           .y = size.height / 2,
                           .anchorPoint = PVUI::POINT_CENTER,
                           .text = formatText("(%d, %d)", col_, row_),
                           .style = {.size = 30}}));
  setSource(path_);
}

void MapSplit::setSource(const std::string& path) {
  path_ = path;
  // `shared_from_this` needs an owning pointer, which does not exist yet in the constructor, so
  // the load has to start later.
  TextureManager::loadAsync(path_, shared_from_this(), owned([this](const TexturePtr& picture) {
                              // Set before the check below, so that a missing picture also ends
                              // the waiting in `isAwaited`; the label then stays.
                              hasArrived_ = true;
                              if (picture->missing()) return;
                              setTexture(picture);
                              useTextureSize();
                              removeAllChildren();  // the label
                            }));
}

bool MapSplit::isInSight(const Transform& toScreen) const {
  const Size size = getContentSize();
  const Rect onScreen = toScreen.apply(Rect{0, 0, size.width, size.height});
  return !onScreen.intersection({0, 0, winSize().width, winSize().height}).empty();
}

void MapSplit::draw(Canvas& canvas, const DrawState& state) {
  if (isInSight(state.transform)) Sprite::draw(canvas, state);
}

void MapSplit::cleanedUp() { TextureManager::remove(path_); }
