#include "Demo.h"

#include "Rules.h"

namespace standin {
namespace {

constexpr const char* ACCOUNT = "demo";
constexpr const char* VETERAN = "汀上客";

}  // namespace

void createDemoRoles(World& world) {
  world.createRole({.account = ACCOUNT, .name = "阿舟"})->tester = true;

  Role& veteran =
      *world.createRole({.account = ACCOUNT, .name = VETERAN, .sex = number(ESexType::enSexGirl)});
  veteran.tester = true;
  veteran.place.firstLogin = 0;  // no prologue
  raiseToLevel(veteran, 40);
  setProperty(veteran, PropActor::P_FIGHT_VALUE, 68000);
  give(veteran, {coins(200'000), ingots(5000), boundIngots(1000)});
}

Role* findDemoRole(World& world) {
  Role* const role = world.findRole(VETERAN);
  return role && role->tester ? role : nullptr;
}

Role& demoRole(World& world) {
  Role* const role = findDemoRole(world);
  if (!role) throw pv::Error("the demo role has been deleted");
  return *role;
}

}  // namespace standin
