/*
 * Links passengers to a driver by the driver's id in each rider's session, with no list on the
 * driver's side. The driver's scene entries and walking legs arrive as events and are copied to
 * every passenger found through that link. Getting in sets the link and swaps the figures that
 * clients see; getting out clears it first and then shows the figures again.
 */
#include "rules/scene/Riding.h"

#include "Rules.h"
#include "rules/scene/People.h"
#include "rules/scene/Stage.h"
#include "rules/scene/Walking.h"
#include "schema/binary/move.h"

using pv::Point;

namespace standin {
namespace {

struct Ride {
  std::int64_t driver = 0;  // the role itself, or who takes it along; 0: none
  int modelId = 0;          // of the driver
};

// Scans the online roles for those linked to this driver. The result is a list of its own, so
// callers may clear links while they loop over it.
std::vector<Role*> passengersOf(Role& driver) {
  std::vector<Role*> roles = driver.world().onlineRoles();
  std::erase_if(roles,
                [&](Role* role) { return role == &driver || role->session<Ride>().driver != driver.id(); });
  return roles;
}

void putBeside(Role& passenger, const Role& driver) {
  setPosition(passenger, positionOf(driver));
  passenger.send(ServerResetActorPos{passenger.place.x, passenger.place.y});
}

void takeAlong(Role& driver, const SceneEntered&) {
  if (driver.instance != 0) return;
  for (Role* const passenger : passengersOf(driver)) {
    // moveToScene lands on the centre of an open tile, so putBeside must follow to copy the
    // driver's exact position, which isSeparated compares.
    if (!areTogether(*passenger, driver))
      moveToScene(*passenger, static_cast<int>(driver.place.sceneId),
                  stageOf(driver).terrain.tileOf(positionOf(driver)));
    putBeside(*passenger, driver);
  }
}

void takeOnLeg(Role& driver, const WalkBegan& leg) {
  for (Role* const passenger : passengersOf(driver)) {
    setPosition(*passenger, leg.to);
    // Passes the leg on as the passenger's own, so listeners to WalkBegan, such as those that
    // break off an occupation, act for him too.
    passenger->notify(leg);
    passenger->send(legOf(*passenger, leg.from, leg.to));
  }
}

}  // namespace

void drive(Role& role, int modelId) {
  // Only a role that was not riding gets in. A driver who calls this again with another model
  // already has his own id there, so just the model changes.
  if (std::exchange(role.session<Ride>(), {role.id(), modelId}).driver == 0) role.notify(GotIn{});
  transform(role, modelId);
}

void board(Role& passenger, Role& driver) {
  if (std::exchange(passenger.session<Ride>().driver, driver.id()) == driver.id()) return;
  passenger.notify(GotIn{});
  if (isSamplePerson(passenger)) return stepAside(passenger);
  passenger.sendToNeighbours(disappearanceOf(passenger));
  passenger.send(disappearanceOf(driver));
  putBeside(passenger, driver);
  transform(passenger, driver.session<Ride>().modelId);
}

void alight(Role& role) {
  if (!isRiding(role)) return;
  // Must be read before the link is cleared, because driverOf follows it.
  Role* const driver = driverOf(role);
  // The link goes before the figures are shown: while it is set, isSeenApart would hide both from
  // each other and reappear would show nothing.
  const bool hasDriven = std::exchange(role.session<Ride>(), {}).driver == role.id();
  transform(role, 0);
  if (!hasDriven && !isSamplePerson(role)) {
    // The jump on the spot lets his client go on with what he was about to do.
    if (role.instance == 0)
      moveToScene(role, static_cast<int>(role.place.sceneId), stageOf(role).terrain.tileOf(positionOf(role)));
    if (driver && areTogether(role, *driver)) show(*driver, role);
    reappear(role);
  }
  role.notify(GotOut{});
}

bool isRiding(Role& role) { return role.session<Ride>().driver != 0; }

Role* driverOf(Role& role) {
  const std::int64_t id = role.session<Ride>().driver;
  Role* const driver = id == 0 || id == role.id() ? nullptr : role.world().findRole(id);
  return driver && driver->isOnline() ? driver : nullptr;
}

bool isSeparated(Role& role) {
  Role* const driver = driverOf(role);
  return driver ? !areTogether(role, *driver) || positionOf(role) != positionOf(*driver)
                : isRiding(role) && role.instance != 0;
}

void putBackPassengers(Role& driver) {
  for (Role* const passenger : passengersOf(driver)) putBeside(*passenger, driver);
}

// The passenger must have an online driver, since the result of driverOf is dereferenced. Steps
// that end within half a tile of him or lie on his current way are let through.
void keepInside(Role& passenger, Point to) {
  // His client also reports the legs that it is shown.
  Role& driver = *driverOf(passenger);
  const bool isDriven = isWalking(driver);
  const bool isBesideDriver =
      Point::distance(positionOf(driver), to) < stageOf(passenger).terrain.tileWidth() / 2;
  if (isBesideDriver || (isDriven && isOnItsWay(driver, to))) return;
  passenger.send(ServerResetActorPos{driver.place.x, driver.place.y});
  if (!isDriven) passenger.tip(driver.name() + "在赶车，你只管看风景");
}

bool isSeenApart(Role& role, Role& viewer) {
  return !driverOf(role) && viewer.session<Ride>().driver != role.id();
}

void addRidingRules(GameServer& server) {
  server.listen(takeAlong);
  server.listen(takeOnLeg);
  server.listen([](Role& driver, const RoleLeft&) {
    for (Role* const passenger : passengersOf(driver)) alight(*passenger);
  });
}

}  // namespace standin
