#include "WorldTest.h"
#include "app/modules/Villa/VillaEvents.h"
#include "engine/scene/Touch.h"
#include "rules/Knights.h"

using namespace standin;

namespace {

constexpr int LOBBY = 1, INN = 2, STAGE = 8, SMITHY = 9;

class EstateScreens : public WorldTest {
 protected:
  void enterEstate(Role& played, pv::Point tile = {20, 27}) {
    moveToScene(played, ESTATE, tile);
    enterGame(played);
    wait(2.5);
  }
  void showWindow(const std::string& name, int index, int buildType = 0) {
    EventDispatcher::dispatchEvent(EventType::VILLA_OPENMODULE, {.index = index, .buildType = buildType});
    wait(1.5);
    shoot("estate/" + name);
  }
};

}  // namespace

TEST_F(EstateScreens, TheMapOfANewRole) {
  enterEstate(role());
  picture("estate/map_new.png");
}

TEST_F(EstateScreens, TheMapWithAllBuildings) {
  enterEstate(demoRole());
  wait(1.5);
  picture("estate/map.png");
  tap(find("building_1")->convertToWorldSpace({}));
  wait(0.3);
  picture("estate/menu.png");
  for (const pv::Point tile : {pv::Point{10, 27}, {30, 27}, {20, 13}, {25, 46}}) {
    moveToScene(role(), ESTATE, tile);
    wait(3);
    picture("estate/map_" + std::to_string(static_cast<int>(tile.x)) + "_" +
            std::to_string(static_cast<int>(tile.y)) + ".png");
  }
}

TEST_F(EstateScreens, TheWindowsOfANewRole) {
  enterEstate(role());
  showWindow("plan_new", 1);
}

TEST_F(EstateScreens, TheWindowsOfAGreatEstate) {
  enterEstate(demoRole());
  showWindow("upgrade_running", 8, SMITHY);
  tap("btn_close");
  wait();
  showWindow("upgrade_offer", 8, LOBBY);
  tap("btn_close");
  wait();
  showWindow("resident", 6, INN);
  tap("btn_close");
  wait();
  showWindow("no_resident", 6, STAGE);
  showWindow("picker", 7, STAGE);
  tap("knights/row_1");
  wait(0.3);
  shoot("estate/picker_chosen");
  tap("btn_choose");
  wait();
  tap("btn_close");
  wait();
  showWindow("plan", 1);
}
