/*
 * Moves the map's layers so that the view follows an entity or a free spectator point, and drives
 * the walking of entities. Each frame entities walk first, then the spectator glides, the joystick
 * steers, and last the camera closes part of the gap to the followed point and announces its move.
 * All functions share one `State`, whose `mapPosition` is the negated lower left corner of the
 * view. Frames run only between `startFrameUpdate` and `stopFrameUpdate` or `clear`, but an
 * immediate `updateCameraTargetPos` moves the camera without them.
 */
#include "app/modules/Map/MapCamera.h"

#include "app/common/StringUtil.h"
#include "app/gamebase/map/MapUtil.h"
#include "app/gamebase/map/SceneInfo.h"
#include "app/globalvar/Settings.h"
#include "app/modules/Map/EntityData/KingPlayerEntityData.h"
#include "app/modules/Map/Joystick.h"
#include "app/modules/Map/MapCache.h"
#include "engine/core/App.h"
#include "engine/nodes/DrawNode.h"
#include "engine/scene/Scene.h"

using namespace MapDefines;
using namespace pv;

namespace MapCamera {
namespace {

// A gap of 100 pixels shrinks to 90, then 81. The step depends on the number of frames, not on
// their length.
constexpr double CAMERA_TWEEN_RATIO = 0.1;  // of the remaining distance, in each frame
// The margin in map pixels around the window within which objects count as near. The view update
// functions run again after the centre has moved by more than half of it.
constexpr double VIEW_RECT_EXTEND = 200;
// Pixels per second: a frame of 0.05 s moves the spectator by 20.
constexpr double SPECTATOR_SPEED = 400;

struct Spectator {
  Point position;
  std::optional<Point> target = {};
  Node::Ptr marker = {};  // only while the grid is shown
};

struct State : Owner {
  Timer frameTimer;
  Point mapPosition;     // where the layers are placed, before the zoom
  Point previousCenter;  // of the view, when the view update functions last ran
  // Used up by the next `followTarget` that has something to follow.
  bool arriveImmediately = false;
  std::optional<Spectator> spectator;
  double spectatorSpeed = SPECTATOR_SPEED;
  std::vector<std::function<void()>> viewUpdates;
  std::vector<EntityData::Ptr> walkers;  // of this frame; a member only to keep its capacity
};

State& state() { return moduleState<State>(); }

Point centerOf(const Rect& rect) { return {rect.x + rect.width / 2, rect.y + rect.height / 2}; }

/// Where the followed point lies, counted from the lower left of the view.
Point focusOffset() {
  const Rect view = getCameraViewRect();
  return {view.width / 2, view.height / 2 + CAMERA_CENTER_OFFSET_Y};
}

// A spectator takes precedence over the entity. With neither, the camera stays where it is.
std::optional<Point> followedPosition() {
  if (const auto& spectator = state().spectator) return spectator->position;
  if (const auto& entity = Cache::mapCache().cameraEntityData) return entity->getPixelPos().point();
  return std::nullopt;
}

/// Keeps the view inside the map. On a map smaller than the view the bounds cross, so this is no `clamp`.
Point formatSpectatorXY(Point position) {
  const SceneInfo* scene = Cache::mapCache().getCurSceneInfo();
  if (!scene) return position;
  const Size map{scene->getRealWidth(), scene->getRealHeight()};
  // Every comparison with NaN is false, so it would pass through `hold` and spoil the camera
  // position for good.
  if (std::isnan(position.x) || std::isnan(position.y)) {
    throw Error(formatText("error arguments, private.formatSpectatorXY(%s, %s) [%s, %s]", position.x,
                           position.y, map.width - winSize().width / 2, map.height - winSize().height / 2));
  }
  const auto hold = [](double value, double low, double high) {
    return value < low ? low : std::min(value, high);
  };
  const Rect view = getCameraViewRect();
  const Point low = focusOffset();
  // The bounds are those of the focus point, not of the view's corner. With a map 2000 wide and a
  // view of 1000, x is held between 500 and 1500.
  return {hold(position.x, low.x, low.x + map.width - view.width),
          hold(position.y, low.y, low.y + map.height - view.height)};
}

void placeSpectator(Spectator& spectator, Point position) {
  spectator.position = position;
  if (spectator.marker) spectator.marker->setPosition(position);
}

void stepSpectator(Spectator& spectator, double seconds, double angle) {
  const Point step = MapUtil::calculateXYDisByAngle(state().spectatorSpeed * seconds, angle);
  placeSpectator(spectator, formatSpectatorXY(spectator.position + step));
}

void glideSpectator(Spectator& spectator, double seconds) {
  if (!spectator.target) return;
  const Point target = *spectator.target;
  // The last step is shorter than a full one and lands exactly on the target, which would
  // otherwise be overshot back and forth. At 20 pixels a frame, a distance of 15 ends the glide.
  // The target was held inside the map when it was set.
  if (Point::distance(spectator.position, target) > state().spectatorSpeed * seconds)
    return stepSpectator(spectator, seconds, MapUtil::getAngleBy2Pos(spectator.position, target));
  placeSpectator(spectator, target);
  spectator.target.reset();
}

void dropSpectator() {
  auto& spectator = state().spectator;
  if (spectator) removeNode(spectator->marker);
  spectator.reset();
}

/// Returns whether the camera has moved.
bool followTarget() {
  State& camera = state();
  const auto followed = followedPosition();
  if (!followed) return false;
  // The wanted map position less the current one. With a focus offset of 500, a target at 700 and
  // the map at -150, this is -200 + 150 = -50, and a gliding camera goes to -155.
  const Point remaining = focusOffset() - *followed - camera.mapPosition;
  const bool snaps = std::exchange(camera.arriveImmediately, false);
  // Below one pixel the camera rests, which ends the endless approach and its events. A snap goes
  // through even then.
  if (!snaps && remaining.length() < 1) return false;
  if (snaps && camera.spectator) camera.spectator->target.reset();
  camera.mapPosition = camera.mapPosition + remaining * (snaps ? 1 : CAMERA_TWEEN_RATIO);

  const Point center = centerOf(getCameraViewRect());
  if (Point::distance(center, camera.previousCenter) > VIEW_RECT_EXTEND / 2) {
    camera.previousCenter = center;
    // Loops over a copy, so an update function may register another.
    for (const auto& update : std::vector(camera.viewUpdates)) update();
  }
  return true;
}

void announceMove() {
  EventDispatcher::dispatchEvent(EventType::MAP_UPDATE_CAMERA_POSITION, {state().mapPosition});
}

void walkEntities(double seconds) {
  // A snapshot, since an arrival may add or remove entities.
  auto& walkers = state().walkers;
  walkers.clear();
  for (const auto& [key, entity] : Cache::mapCache().getAllEntities())
    if (entity->getMoveable()) walkers.push_back(entity);
  for (const auto& walker : walkers)
    if (!walker->isDestroyed()) walker->move(seconds);
  // Lets go of the entities, so that removed ones do not live on until the next frame.
  walkers.clear();
}

void steer(double seconds, double angle) {
  if (auto& spectator = state().spectator) {
    // The joystick cancels a glide, which would otherwise pull against it in each frame.
    spectator->target.reset();
    stepSpectator(*spectator, seconds, angle);
  } else if (const auto king = Cache::mapCache().kingEntityData; king && king->getMoveable()) {
    king->moveByAngle(angle);
  }
}

// The camera comes last, so that it follows the positions of this frame and not of the one before.
void onFrame() {
  const double seconds = App::current().frameSeconds();
  walkEntities(seconds);
  if (auto& spectator = state().spectator) glideSpectator(*spectator, seconds);
  if (const auto angle = Joystick::getInstance()->getAngle()) steer(seconds, *angle);
  if (followTarget()) announceMove();
}

}  // namespace

void startFrameUpdate() {
  if (!state().frameTimer.isRunning()) state().frameTimer = state().schedule(onFrame, 0);
}

void stopFrameUpdate() { state().frameTimer.stop(); }

// The map position, the spectator speed and the registered update functions stay. With
// `previousCenter` at zero, the updates run at the next move that ends more than 100 pixels from
// the origin.
void clear() {
  stopFrameUpdate();
  dropSpectator();
  state().previousCenter = {};
  state().arriveImmediately = false;
}

// A larger scale shows less of the map: a window 1000 wide at scale 2 covers 500 map pixels.
Rect getCameraViewRect() {
  const double scale = Cache::mapCache().getMapScale();
  const Point position = state().mapPosition;
  return {-position.x, -position.y, winSize().width / scale, winSize().height / scale};
}

// With the map at x = -300 and a window 1000 wide, this spans 100 to 1500.
Rect getObjectViewRect() {
  const Point position = state().mapPosition;
  return {-position.x - VIEW_RECT_EXTEND, -position.y - VIEW_RECT_EXTEND + CAMERA_CENTER_OFFSET_Y,
          winSize().width + 2 * VIEW_RECT_EXTEND, winSize().height + 2 * VIEW_RECT_EXTEND};
}

Point getCameraFocusPos() {
  if (const auto followed = followedPosition()) return *followed;
  if (const auto& king = Cache::mapCache().kingEntityData) return king->getPixelPos().point();
  return centerOf(getCameraViewRect());
}

std::vector<Point> getCameraMovingPath() {
  std::vector<Point> path;
  if (const auto& king = Cache::mapCache().kingEntityData)
    for (const MapPoint& point : king->getMovingPath()) path.push_back(point.point());
  return path;
}

// Only a spectator uses `position`. Otherwise the followed entity decides where the camera goes,
// and `arrival` merely how. A glide also cancels a snap that is still pending.
void updateCameraTargetPos(Point position, Arrival arrival) {
  const bool isImmediate = arrival != Arrival::glide;
  if (auto& spectator = state().spectator) {
    spectator->target = formatSpectatorXY(position);
    if (isImmediate) placeSpectator(*spectator, position);
  }
  state().arriveImmediately = isImmediate;
  // The spectator must have been placed by now, since `followTarget` reads his position. Only
  // `atOnce` sends the event; the other immediate arrival moves silently.
  if (isImmediate && followTarget() && arrival == Arrival::atOnce) announceMove();
}

void enterSpectatorMode() {
  if (getInSpectatorMode()) return;
  // The inverse of the calculation in `followTarget`, so no gap remains and the view does not jump
  // on entering.
  const Point position = focusOffset() - state().mapPosition;
  state().spectator = Spectator{position};
  Cache::mapCache().cameraEntityData = nullptr;
  if (!settings().SHOW_MAP_GRID) return;
  const auto marker = make<DrawNode>();
  marker->drawDot({}, 5, {0, 0, 0, 191});
  marker->setPosition(position);
  state().spectator->marker = marker;
  EventDispatcher::dispatchEvent(EventType::MAP_ADD_NODE_TO_MAP, {marker, MapLayers::GROUND});
}

void quitSpectatorMode() {
  if (!getInSpectatorMode()) return;
  dropSpectator();
  restoreSpeed();
  // No snap is requested, so the camera glides back to the king over the next frames.
  Cache::mapCache().cameraEntityData = Cache::mapCache().kingEntityData;
}

bool getInSpectatorMode() { return state().spectator.has_value(); }

void setSpectatorSpeed(double speed) { state().spectatorSpeed = speed; }

void restoreSpeed() { setSpectatorSpeed(SPECTATOR_SPEED); }

// Functions add up and are not removed, so each should be registered once.
void regUpdateViewFuncList(std::function<void()> function) {
  state().viewUpdates.push_back(std::move(function));
}

void moveByAngle(MoveableEntityData& entity, double seconds, double angle) {
  const int wholeAngle = ModelUtil::formatAngle(angle);
  // The wanted direction is tried first, then the near faces, so an entity slides along an
  // obstacle instead of stopping at it.
  std::vector<int> directions{wholeAngle};
  if (const auto faces = ModelUtil::getNearFacesByAngle(wholeAngle))
    for (const ModelFaces face : *faces) directions.push_back(ModelUtil::getAngleByFace(face));

  for (const int direction : directions) {
    const Point step = MapUtil::calculateXYDisByAngle(entity.getSpeedLength() * seconds, direction);
    MapPoint next = entity.getPixelPos();
    next.offset(step.x, step.y);
    if (!MapUtil::isCrossablePixelPos(next, CrossTypes::WALK)) continue;
    // Keeps the requested angle even if a neighbouring direction was taken.
    entity.setSpeedAngle(angle);
    entity.setModelStatus(ModelStatus::RUN);
    entity.setPixelPos(next);
    return;
  }
  // Reached when every direction is blocked; the position has not changed.
  entity.setModelStatus(ModelStatus::STAY);
}

}  // namespace MapCamera
