// The twenty other people of the sample world. They are roles without an account, and never online.
#pragma once

#include <optional>
#include <vector>

#include "engine/core/Base.h"

namespace standin {

class Dice;
class GameServer;
class Role;
class World;

std::vector<Role*> samplePeople(World& world);
bool isSamplePerson(const Role& role);
/// Whether others can reach the role: the sample people have no connection, but stroll about and answer.
bool seemsOnline(const Role& role);
/// The end of a straight and open way to somewhere around that tile, where the role hides nobody. Nothing if
/// none turns up.
std::optional<pv::Point> findStroll(Role& role, pv::Point home, Dice& dice);
/// Puts them into their scenes and lets them stroll. `./play` does so; a test does if it wants company.
void startStrolling(GameServer& server);
/// A person walks to a tile beside the role, and waits there until `resumeStroll`. Returns the seconds of the
/// walk.
double walkUpTo(Role& person, Role& role);
void resumeStroll(Role& person);
/// Takes a person off the map until `resumeStroll`.
void stepAside(Role& person);

}  // namespace standin
