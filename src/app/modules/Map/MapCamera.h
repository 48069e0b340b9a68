// The map's frame loop, in which entities walk and the joystick steers, and the camera that eases after the
// entity it follows. While the player has no entity, the camera follows a free spectator. Positions are
// engine pixels.
#pragma once

#include <functional>
#include <vector>

#include "app/gamebase/map/MapPoint.h"

class MoveableEntityData;

namespace MapCamera {

/// The followed point is shown this far from the middle of the view.
inline constexpr double CAMERA_CENTER_OFFSET_Y = -80;

void startFrameUpdate();
void stopFrameUpdate();
/// Stops the loop and leaves spectator mode. The camera stays where it is.
void clear();

/// The part of the map that the screen shows.
pv::Rect getCameraViewRect();
/// The view with a margin, whatever the zoom: the area that view update functions fill.
pv::Rect getObjectViewRect();
pv::Point getCameraFocusPos();
/// What is left of the player's path.
std::vector<pv::Point> getCameraMovingPath();

enum class Arrival {
  glide,
  atOnce,
  atOnceSilently,  // without `MAP_UPDATE_CAMERA_POSITION`
};
/// Sends the spectator to `position`. Outside spectator mode the camera keeps following its entity, and an
/// immediate arrival snaps to that.
void updateCameraTargetPos(pv::Point position, Arrival arrival = Arrival::glide);

void enterSpectatorMode();
void quitSpectatorMode();
bool getInSpectatorMode();
/// Sets the spectator's speed in pixels per second, until `restoreSpeed` or the end of spectator mode.
void setSpectatorSpeed(double speed);
void restoreSpeed();

/// Adds a callback for every 100 pixels that the camera travels.
void regUpdateViewFuncList(std::function<void()> function);

/// One frame's step along `angle` without a path, or along a straight facing beside it if that is barred.
void moveByAngle(MoveableEntityData& entity, double seconds, double angle);

}  // namespace MapCamera
