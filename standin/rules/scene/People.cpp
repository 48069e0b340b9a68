#include "rules/scene/People.h"

#include "Rules.h"
#include "config/Scenes.h"
#include "rules/Equipment.h"
#include "rules/scene/Stage.h"
#include "rules/scene/Walking.h"
#include "schema/binary/move.h"

using pv::Point;

namespace standin {
namespace {

constexpr int VILLAGE = 1, HILL = 1100001, SPRINGS = 1104001, BORDER = 1106001;
constexpr int HOME_TILES = 6;  // how far they stroll
constexpr int LOOKS = 3;       // of each part of a figure

struct Person {
  const char* name;
  ESexType sex;
  int level, scene;
  Point home;  // a tile
};

constexpr ESexType BOY = ESexType::enSexBoy, GIRL = ESexType::enSexGirl;
/// The sample people, at most six to a scene: a client shows the figures of ten others, and real players must
/// be among them. Saved worlds know them by their rows.
constexpr Person PEOPLE[] = {
    {"半篙春水", GIRL, 38, VILLAGE, {11, 24}}, {"晒网的阿七", BOY, 12, VILLAGE, {27, 19}},
    {"一苇", BOY, 45, VILLAGE, {19, 18}},      {"桂花糕", GIRL, 7, VILLAGE, {9, 18}},
    {"不系舟", BOY, 33, SPRINGS, {21, 22}},    {"小满", GIRL, 21, VILLAGE, {14, 17}},
    {"青团", GIRL, 3, VILLAGE, {10, 10}},      {"三更灯", BOY, 41, BORDER, {21, 22}},
    {"烟波钓叟", BOY, 36, HILL, {21, 22}},     {"山楂", GIRL, 15, HILL, {16, 24}},
    {"踏歌行", BOY, 24, HILL, {24, 18}},       {"云深处", GIRL, 48, SPRINGS, {14, 14}},
    {"拾柴郎", BOY, 11, HILL, {27, 23}},       {"野蔷薇", GIRL, 29, HILL, {39, 18}},
    {"打酱油", BOY, 9, BORDER, {8, 20}},       {"采菱", GIRL, 18, HILL, {12, 20}},
    {"竹夫子", BOY, 52, SPRINGS, {24, 18}},    {"白露", GIRL, 30, SPRINGS, {16, 24}},
    {"斜风客", BOY, 27, BORDER, {24, 18}},     {"归雁", GIRL, 43, BORDER, {16, 24}},
};

struct SamplePeople {
  std::map<int, std::int64_t> idByRow;
  SAVED(SamplePeople, idByRow);
};

/// The ids of the people by their rows. If a save has lost the list, their names still tell who they are.
const std::map<int, std::int64_t>& peopleByRow(World& world) {
  auto& idByRow = world.state<SamplePeople>().idByRow;
  if (!idByRow.empty()) return idByRow;
  for (int row = 0; row < std::ssize(PEOPLE); ++row)
    if (const Role* const role = world.findRole(PEOPLE[row].name); role && isSamplePerson(*role))
      idByRow[row] = role->id();
  return idByRow;
}

/// Where the sample people walk. It has dice of its own, so that it doesn't change what a seeded test draws.
struct Strolls {
  Dice dice{20};
  std::map<std::int64_t, Point> leftAt;  // by id, of those who are visiting somebody
};

void createPeople(World& world) {
  for (int row = 0; row < std::ssize(PEOPLE); ++row) {
    const Person& person = PEOPLE[row];
    Role* const role = world.createRole({.name = person.name, .sex = number(person.sex)});
    if (!role) continue;  // a player has taken the name
    world.state<SamplePeople>().idByRow[row] = role->id();
    raiseToLevel(*role, person.level);
    outfit(*role);  // before the looks, which differ from person to person
    setProperties(*role, {{PropertyIndex::P_JOB, 1 + row % 6},
                          {PropertyIndex::P_SPEED, 150 + row % 4 * 20},
                          {PropertyIndex::P_HAIR, 1 + row % LOOKS},
                          {PropertyIndex::P_CLOTHES, 1 + row / 2 % LOOKS},
                          {PropertyIndex::P_EYES, 1 + row / 3 % LOOKS},
                          {PropertyIndex::P_MOUTH, 1 + row / 5 % LOOKS},
                          {PropertyIndex::P_WEAPON, 1 + row / 4 % LOOKS}});
    role->place.firstLogin = 0;
  }
}

bool isPleasant(const Stage& stage, Point from, Point to) {
  return std::ranges::all_of(stage.terrain.line(from, to), [&](Point point) {
    const Point tile = stage.terrain.tileOf(point);
    const auto isNear = [tile](const TeleportRow& teleport) {
      return teleport.visible && tilesBetween(tile, teleport.tile()) <= 1;
    };
    return stage.terrain.isOpen(tile) && !stage.isTaken(tile) &&
           std::ranges::none_of(stage.scene.teleports, isNear);
  });
}

/// Whether nobody's name would print over that of a person who rests there.
bool hasRoom(Role& person, const Stage& stage, Point tile) {
  const auto isClose = [&](Point point) { return namesOverlap(stage.terrain.tileOf(point), tile); };
  return std::ranges::none_of(stage.entities(), isClose,
                              [](const auto& entry) { return pointOf(entry.second); }) &&
         std::ranges::none_of(companyOf(person), [&](const Role* other) {
           return other != &person && isClose(positionOf(*other));
         });
}

/// Returns the seconds that it takes.
double walk(Role& role, Point to) {
  const Point from = positionOf(role);
  setPosition(role, to);
  stageOf(role).send(legOf(role, from, to));
  return Point::distance(from, to) / role.actor.speed;
}

bool isOnWater(const Terrain& terrain, Point point) {
  const Point tile = terrain.tileOf(point);
  return !terrain.isOpen(tile) && terrain.isOpen(tile, /*byBoat=*/true);
}

/// The people know no paths: where the straight way is blocked, they appear at its end. For a visit to
/// somebody on the water they have a boat.
double walkOrLeap(Role& role, Point to) {
  const Stage& stage = stageOf(role);
  const bool byBoat = isOnWater(stage.terrain, positionOf(role)) || isOnWater(stage.terrain, to);
  const auto isOpen = [&](Point point) { return stage.terrain.isOpen(stage.terrain.tileOf(point), byBoat); };
  if (std::ranges::all_of(stage.terrain.line(positionOf(role), to), isOpen)) return walk(role, to);
  setPosition(role, to);
  stage.send(ServerRapidMove{role.actor.handle, role.place.x, role.place.y});
  return 0;
}

/// One straight leg, then a rest. Returns the seconds that the leg takes.
double takeAStep(Role& role, Point home, Dice& dice) {
  if (stageOf(role).players().empty()) return 0;
  const std::optional<Point> to = findStroll(role, home, dice);
  return to ? walk(role, *to) : 0;
}

void strollAfter(GameServer& server, double seconds, std::int64_t id, Point home) {
  server.after(seconds, [&server, id, home] {
    Role* const role = server.world.findRole(id);
    if (!role) return;
    auto& [dice, leftAt] = server.transient<Strolls>();
    const double walking = leftAt.contains(id) ? 0 : takeAStep(*role, home, dice);
    strollAfter(server, walking + dice.between(10, 70) / 10.0, id, home);
  });
}

}  // namespace

std::vector<Role*> samplePeople(World& world) {
  std::vector<Role*> people;
  for (const auto& [row, id] : peopleByRow(world))
    if (Role* const role = world.findRole(id)) people.push_back(role);
  return people;
}

std::optional<Point> findStroll(Role& role, Point home, Dice& dice) {
  const Stage& stage = stageOf(role);
  const std::vector<Point> tiles = stage.terrain.openTilesNear(home, HOME_TILES);
  const Point from = positionOf(role);
  for (int tries = 0; tries < 8 && !tiles.empty(); ++tries) {
    const Point tile = dice.pick(tiles), to = stage.terrain.centreOf(tile);
    if (Point::distance(from, to) >= 2 * stage.terrain.tileWidth() && isPleasant(stage, from, to) &&
        stage.isInView(tile) && hasRoom(role, stage, tile))
      return to;
  }
  return {};
}

bool isSamplePerson(const Role& role) { return role.account.empty(); }

bool seemsOnline(const Role& role) { return role.isOnline() || isSamplePerson(role); }

void startStrolling(GameServer& server) {
  for (const auto& [row, id] : peopleByRow(server.world)) {
    Role* const role = server.world.findRole(id);
    if (!role || row >= std::ssize(PEOPLE)) continue;
    setProperty(*role, PropertyIndex::P_HP, role->actor.maxHp);  // which their clothes have raised
    moveToScene(*role, PEOPLE[row].scene, PEOPLE[row].home);
    Stage& stage = stageOf(*role);
    stage.strollers.insert(id);
    stage.send(appearanceOf(*role));
    strollAfter(server, 0.25 * row, id, PEOPLE[row].home);
  }
}

double walkUpTo(Role& person, Role& role) {
  const Stage& stage = stageOf(role);
  const Point hostTile = stage.terrain.tileOf(positionOf(role));
  person.server().transient<Strolls>().leftAt.try_emplace(person.id(), positionOf(person));
  std::vector<Point> tiles =
      stage.terrain.openTilesNear(hostTile, 2, isOnWater(stage.terrain, positionOf(role)));
  // First those where both are seen, and of them those beside the host, where no name prints over another.
  std::ranges::stable_sort(tiles, {}, [&](Point tile) {
    const bool isSeen = stage.isInView(tile) && !figuresOverlap(tile, hostTile);
    return std::pair(!isSeen, tile.y != hostTile.y || tilesBetween(tile, hostTile) != 2);
  });
  for (const Point tile : tiles)
    if (tile != hostTile && !stage.isTaken(tile)) return walkOrLeap(person, stage.terrain.centreOf(tile));
  return 0;
}

void resumeStroll(Role& person) {
  const auto place = person.server().transient<Strolls>().leftAt.extract(person.id());
  if (!place) return;
  Stage& stage = stageOf(person);
  if (!stage.strollers.insert(person.id()).second) {
    walkOrLeap(person, place.mapped());
    return;
  }
  setPosition(person, place.mapped());
  stage.send(appearanceOf(person));
}

void stepAside(Role& person) {
  Stage& stage = stageOf(person);
  if (stage.strollers.erase(person.id()) == 0) return;
  person.server().transient<Strolls>().leftAt.try_emplace(person.id(), positionOf(person));
  stage.send(disappearanceOf(person));
}

void addPeopleRules(GameServer& server) { server.onNewWorld(createPeople); }

}  // namespace standin
