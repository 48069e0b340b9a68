/*
 * Keeps one callback per role session that ends whatever the role is busy with, and calls it when
 * one of the events registered at the end arrives or a new occupation begins.
 */
#include "rules/scene/Occupation.h"

#include "GameServer.h"
#include "rules/fight/Fights.h"
#include "rules/scene/Riding.h"
#include "rules/scene/Stage.h"
#include "rules/scene/Walking.h"

namespace standin {
namespace {

struct Occupation {
  void (*breakOff)(Role&) = nullptr;
};

}  // namespace

void occupy(Role& role, void (*breakOff)(Role&)) {
  // The old callback has to run before the new one overwrites it.
  interrupt(role);
  role.session<Occupation>().breakOff = breakOff;
}

void interrupt(Role& role) {
  // The slot is emptied before the call, so a callback that itself calls interrupt or release
  // finds nothing to run twice.
  if (const auto breakOff = std::exchange(role.session<Occupation>().breakOff, nullptr)) breakOff(role);
}

void release(Role& role) { role.session<Occupation>().breakOff = nullptr; }

bool isOccupied(Role& role) { return role.session<Occupation>().breakOff != nullptr; }

void addOccupationRules(GameServer& server) {
  server.listen([](Role& role, const WalkBegan&) { interrupt(role); });
  server.listen([](Role& role, const SceneEntered&) { interrupt(role); });
  server.listen([](Role& role, const FightBegins&) { interrupt(role); });
  server.listen([](Role& role, const GotIn&) { interrupt(role); });
  server.listen([](Role& role, const RoleLeft&) { interrupt(role); });
}

}  // namespace standin
