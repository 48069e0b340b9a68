// Moves, jumps and teleports. A client reports each leg when it begins, but not every stop, so a role may be
// anywhere on its last leg.
#include "rules/scene/Walking.h"

#include "Rules.h"
#include "app/gamedefine/server/RuleDef.h"
#include "config/Items.h"
#include "config/Scenes.h"
#include "engine/core/Clock.h"
#include "rules/fight/Fights.h"
#include "rules/scene/Encounters.h"
#include "rules/scene/Riding.h"
#include "rules/scene/Stage.h"
#include "schema/binary/common.h"
#include "schema/binary/move.h"
#include "schema/remote/entityupdate.h"

using Proto::Public::EMoveStatus;
using pv::Point;

namespace standin {
namespace {

constexpr double LONGEST_LEG = 4000;  // pixels
constexpr double STRAY_TILES = 3;     // a leg may begin this far from the last: a report can be missing
/// Pixels that a role may be ahead of its speed, since reports come in bursts.
constexpr double HEAD_START = 1000;
constexpr double STOP_SECONDS = 0.3;  // without a further leg

struct Walk {
  Point from, to;
  double time = 0;             // of the last report, in milliseconds
  double credit = HEAD_START;  // pixels
  Timers::Id teleport = 0;
};

struct Jump {
  bool isInTheAir = false;
};

struct Posture {
  EMoveStatus status = EMoveStatus::EMoveStatusNormal;
};

void standStill(Role& role) {
  Walk& walk = role.session<Walk>();
  role.server().cancel(walk.teleport);
  walk = {.from = positionOf(role), .to = positionOf(role), .time = pv::steadyMilliseconds()};
}

/// Positions are cut to whole pixels on the wire, so one on the edge of an open tile counts.
bool canStandAt(const Terrain& terrain, Point point, bool byBoat) {
  constexpr Point corners[] = {{-2, -2}, {-2, 2}, {2, -2}, {2, 2}};
  return std::ranges::any_of(
      corners, [&](Point corner) { return terrain.isOpen(terrain.tileOf(point + corner), byBoat); });
}

/// A leg may cut the corner of a blocked tile, but not cross one.
bool isClear(const Terrain& terrain, Point from, Point to, bool byBoat) {
  Point lastOpen = from;
  for (const Point point : terrain.line(from, to)) {
    if (canStandAt(terrain, point, byBoat))
      lastOpen = point;
    else if (Point::distance(lastOpen, point) > 0.75 * terrain.tileWidth())
      return false;
  }
  return canStandAt(terrain, to, byBoat);
}

bool isNearLeg(const Terrain& terrain, const Walk& walk, Point start) {
  return std::ranges::any_of(terrain.line(walk.from, walk.to), [&](Point point) {
    return Point::distance(point, start) <= STRAY_TILES * terrain.tileWidth();
  });
}

std::string pointText(Point point) {
  return std::to_string(static_cast<int>(point.x)) + "," + std::to_string(static_cast<int>(point.y));
}

void land(Role& role) {
  role.session<Jump>().isInTheAir = false;
  setMoveStatus(role, EMoveStatus::EMoveStatusNormal);
  role.send(ServerResetActorPos{role.place.x, role.place.y});  // for a client that takes no pushes
  standStill(role);
}

void beginLeg(Role& role, Point from, Point to) {
  Walk& walk = role.session<Walk>();
  walk.from = from;
  walk.to = to;
  walk.time = pv::steadyMilliseconds();
  setPosition(role, to);
  role.notify(WalkBegan{from, to});  // before the others see it, since somebody may have to stand up first
  role.sendToNeighbours(legOf(role, from, to));
}

/// Only a role's own client can be told of a jump. The others see it run the same way.
void jump(Role& role, Point from, Point toTile) {
  const Stage& stage = stageOf(role);
  const Terrain& terrain = stage.terrain;
  const Point to = terrain.centreOf(stage.openTileNear(toTile));
  const ServerResetActorPos takeOff{static_cast<int>(from.x), static_cast<int>(from.y)};
  role.session<Jump>().isInTheAir = true;
  beginLeg(role, from, to);
  role.send(takeOff);  // ends the client's path
  setMoveStatus(role, EMoveStatus::EMoveStatusJump,
                pointText(terrain.toEnginePixels(from)) + "#" + pointText(terrain.toEnginePixels(to)));
  role.after(Point::distance(from, to) / JUMP_SPEED, land);
}

void pass(Role& role, const TeleportRow& teleport, Point from) {
  const auto& end = teleport.passTo.front();
  if (teleport.type == MapDefines::TeleportTypes::JUMP)
    jump(role, from, pointOf(end));
  else
    moveToScene(role, end.mapId, pointOf(end));
  role.notify(TeleportPassed{teleport.id});
}

/// No request asks for a teleport: a role passes when its leg comes within a tile of one. The owner of a
/// boat, who can cross what a jump point leads over, jumps only if he stops there.
void awaitTeleport(Role& role, const Stage& stage, Walk& walk, bool byBoat) {
  for (const Point point : stage.terrain.line(walk.from, walk.to)) {
    for (const TeleportRow& teleport : stage.scene.teleports) {
      if (!teleport.visible || teleport.passTo.empty()) continue;
      if (tilesBetween(stage.terrain.tileOf(point), teleport.tile()) > 1) continue;
      const bool mustStop = byBoat && teleport.type == MapDefines::TeleportTypes::JUMP;
      if (mustStop && point != walk.to) continue;
      const double seconds =
          Point::distance(walk.from, point) / std::max(1, role.actor.speed) + (mustStop ? STOP_SECONDS : 0);
      walk.teleport = role.after(seconds, [&teleport, point](Role& self) { pass(self, teleport, point); });
      return;
    }
  }
}

ServerEntityPropertyChange postureMessage(Role& role) {
  return {.handle = role.actor.handle,
          .propertyList = {{.propId = number(PropCreature::P_STATE),
                            .propValue = number(role.session<Posture>().status)}}};
}

void startMove(Role& role, const ClientStartMove& move) {
  if (role.session<Jump>().isInTheAir || isFighting(role)) return;  // sent before the client knew
  const Stage& stage = stageOf(role);
  Walk& walk = role.session<Walk>();
  const Point from = pointOf(move);
  const Point to{static_cast<double>(move.targetx), static_cast<double>(move.targety)};
  if (driverOf(role)) return keepInside(role, to);
  const double now = pv::steadyMilliseconds();
  const double earned = role.actor.speed * (now - walk.time) / 1000;
  const double credit = std::min(HEAD_START, walk.credit + 1.2 * earned - Point::distance(walk.from, from));

  const bool byBoat = ownsBoat(role);
  const bool isPossible = credit >= 0 && Point::distance(from, to) <= LONGEST_LEG &&
                          isNearLeg(stage.terrain, walk, from) && isClear(stage.terrain, from, to, byBoat);
  if (!isPossible) {
    setPosition(role, walk.from);
    putBackPassengers(role);
    role.server().cancel(walk.teleport);
    walk.to = walk.from;
    role.sendToNeighbours(ServerRapidMove{role.actor.handle, role.place.x, role.place.y});
    return role.send(ServerResetActorPos{role.place.x, role.place.y});
  }

  role.server().cancel(walk.teleport);
  walk.credit = credit;
  beginLeg(role, from, to);
  awaitTeleport(role, stage, walk, byBoat);
}

void turnAround(Role& role, const ClientTurnAround&) {
  role.sendToNeighbours(ServerTurnAround{role.actor.handle});
}

/// Takes a role to a place that an NPC of this scene offers. Testers go anywhere.
void travel(Role& role, const ClientTeleportScene& ask) {
  if (role.tester) return moveToScene(role, static_cast<int>(ask.sceneId), pointOf(ask));
  for (const NpcRow* npc : scenesReader::getNpcs(stageOf(role).scene.id)) {
    for (const NpcRow::Teleport& offer : npc->teleportParams) {
      if (offer.type == 0 && std::cmp_equal(offer.param1, ask.sceneId))
        return moveToScene(role, offer.param1,
                           {static_cast<double>(offer.param2), static_cast<double>(offer.param3)});
    }
  }
  refuse("从这里去不了那个地方");
}

/// Whoever has lost his boat on the water is put ashore.
void leaveWater(Role& role, const ItemLost& loss) {
  if (rowOf(loss.itemId).itemType != ETIMETYPE::itItemShip || ownsBoat(role) || driverOf(role)) return;
  const Terrain& terrain = stageOf(role).terrain;
  const Point tile = terrain.tileOf(positionOf(role));
  if (!terrain.isOpen(tile)) moveToScene(role, static_cast<int>(role.place.sceneId), tile);
}

}  // namespace

bool isWalking(Role& role) {
  constexpr double LATEST = 2;  // seconds
  const Walk& walk = role.session<Walk>();
  const double seconds = Point::distance(walk.from, walk.to) / std::max(1, role.actor.speed) + LATEST;
  return pv::steadyMilliseconds() - walk.time < 1000 * seconds;
}

bool isOnItsWay(Role& role, Point point) {
  return isWalking(role) && isNearLeg(stageOf(role).terrain, role.session<Walk>(), point);
}

ServerBroadCastEntityMove legOf(const Role& walker, Point from, Point to) {
  return {walker.actor.handle, static_cast<int>(from.x), static_cast<int>(from.y), static_cast<int>(to.x),
          static_cast<int>(to.y)};
}

void sendOnItsWay(Role& role, Point to) { role.send(legOf(role, positionOf(role), to)); }

bool ownsBoat(Role& role) {
  return std::ranges::any_of(
      bagOf(role).stacks, [](const Stack& stack) { return rowOf(stack).itemType == ETIMETYPE::itItemShip; });
}

void setMoveStatus(Role& role, EMoveStatus status, const std::string& jump) {
  pushAttribute(role, {Proto::Public::EEntityAttribute::EAttributeStatus, number(status), jump});
  // The others' message has no room for the ends of a jump.
  if (status != EMoveStatus::EMoveStatusJump &&
      std::exchange(role.session<Posture>().status, status) != status)
    role.sendToNeighbours(postureMessage(role));
}

std::optional<ServerEntityPropertyChange> postureOf(Role& role) {
  if (role.session<Posture>().status == EMoveStatus::EMoveStatusNormal) return {};
  return postureMessage(role);
}

void addWalkingRules(GameServer& server) {
  server.on(startMove);
  server.on(turnAround);
  server.on(travel);
  server.listen([](Role& role, const SceneEntered&) { standStill(role); });
  server.listen([](Role& role, const FightBegins&) { standStill(role); });
  server.listen(leaveWater);
}

}  // namespace standin
