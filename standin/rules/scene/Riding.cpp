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
    if (!areTogether(*passenger, driver))
      moveToScene(*passenger, static_cast<int>(driver.place.sceneId),
                  stageOf(driver).terrain.tileOf(positionOf(driver)));
    putBeside(*passenger, driver);
  }
}

void showLeg(Role& driver, const WalkBegan& leg) {
  for (Role* const passenger : passengersOf(driver)) {
    setPosition(*passenger, leg.to);
    passenger->send(legOf(*passenger, leg.from, leg.to));
  }
}

}  // namespace

void drive(Role& role, int modelId) {
  if (std::exchange(role.session<Ride>(), {role.id(), modelId}).driver == 0) role.notify(RideBegins{});
  transform(role, modelId);
}

void board(Role& passenger, Role& driver) {
  if (std::exchange(passenger.session<Ride>().driver, driver.id()) == driver.id()) return;
  passenger.notify(RideBegins{});
  if (isSamplePerson(passenger)) return stepAside(passenger);
  passenger.sendToNeighbours(disappearanceOf(passenger));
  passenger.send(disappearanceOf(driver));
  putBeside(passenger, driver);
  transform(passenger, driver.session<Ride>().modelId);
}

void alight(Role& role) {
  Role* const host = hostOf(role);
  const std::int64_t driver = std::exchange(role.session<Ride>(), {}).driver;
  if (driver == 0) return;
  transform(role, 0);
  if (driver != role.id() && !isSamplePerson(role)) {
    // The jump on the spot lets his client go on with what he was about to do.
    if (role.instance == 0)
      moveToScene(role, static_cast<int>(role.place.sceneId), stageOf(role).terrain.tileOf(positionOf(role)));
    if (host && areTogether(role, *host)) show(*host, role);
    reappear(role);
  }
  role.notify(RideEnded{});
}

bool isRiding(Role& role) { return role.session<Ride>().driver != 0; }

Role* hostOf(Role& role) {
  const std::int64_t driver = role.session<Ride>().driver;
  Role* const host = driver == 0 || driver == role.id() ? nullptr : role.world().findRole(driver);
  return host && host->isOnline() ? host : nullptr;
}

bool isSeparated(Role& role) {
  Role* const host = hostOf(role);
  return host ? !areTogether(role, *host) || positionOf(role) != positionOf(*host)
              : isRiding(role) && role.instance != 0;
}

void keepInside(Role& passenger, Point to) {
  // His client also reports the legs that it is shown.
  Role& driver = *hostOf(passenger);
  const bool isDriven = isWalking(driver);
  const bool isAtHost = Point::distance(positionOf(driver), to) < stageOf(passenger).terrain.tileWidth() / 2;
  if (isAtHost || (isDriven && isOnItsWay(driver, to))) return;
  passenger.send(ServerResetActorPos{driver.place.x, driver.place.y});
  if (!isDriven) passenger.tip(driver.name() + "在赶车，你只管看风景");
}

bool isSeenApart(Role& role, Role& viewer) {
  return !hostOf(role) && viewer.session<Ride>().driver != role.id();
}

void addRidingRules(GameServer& server) {
  server.listen(takeAlong);
  server.listen(showLeg);
  server.listen([](Role& driver, const RoleLeft&) {
    for (Role* const passenger : passengersOf(driver)) alight(*passenger);
  });
}

}  // namespace standin
