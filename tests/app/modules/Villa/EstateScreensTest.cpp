/*
 * Takes pictures of the estate's map and windows in the states worth looking at: empty for a new
 * role, full for the demo role. A test first prepares the role, then enters the estate, and opens
 * windows by event or by tapping through them. The waits matter, since a picture is taken at once
 * and would otherwise catch a window half open. Few values are checked, but each tap needs its
 * target to be there.
 */
#include "WorldTest.h"
#include "app/modules/Villa/VillaEvents.h"
#include "engine/scene/Touch.h"
#include "rules/Knights.h"
#include "rules/estate/Estate.h"

using namespace standin;

namespace {

constexpr int LOBBY = 1, INN = 2, STAGE = 8, SMITHY = 9;

class EstateScreens : public WorldTest {
 protected:
  // The role is moved before the game is entered, so the client starts on the estate and needs no
  // change of scene.
  void enterEstate(Role& played, pv::Point tile = {20, 27}) {
    moveToScene(played, ESTATE, tile);
    enterGame(played);
    wait(2.5);
  }
  // `index` picks the window and `buildType` the building it is about; 0 serves the windows that
  // need none, such as the plan (1) or the quests (9).
  void showWindow(const std::string& name, int index, int buildType = 0) {
    EventDispatcher::dispatchEvent(EventType::VILLA_OPENMODULE, {.index = index, .buildType = buildType});
    wait(1.5);
    shoot("estate/" + name);
  }
  void press(const std::string& path, const std::string& name, double seconds = 1) {
    tap(path);
    wait(seconds);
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
  // The role is moved while the game runs, so the view has to follow. The tile names the picture:
  // {10, 27} gives "map_10_27".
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
  // Frees the knights from their quests before the client reads them, so that they count as being
  // at home.
  for (Protos::CommVillageTaskInfo& quest : estateOf(demoRole()).quests) quest.dispatchList.clear();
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
  // The picker opens over the resident's window, which is why that one is not closed first. After
  // the choice, `btn_close` is tapped for the window below.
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

TEST_F(EstateScreens, TheGrocery) {
  enterEstate(demoRole(), {27, 27});
  tap(find("building_3")->convertToWorldSpace({}));
  press("btn_villa_plaint", "grocery", 1.5);
  press("btn_shop_2", "grocery_ingots");
  for (int times = 0; times < 3; ++times) {
    tap("btn_refresh");
    wait();
  }
  // A sold item loses its button, so `btn_buy[1]` is the next one still on sale. The role must be
  // able to pay for all of them: a refused purchase would keep its button, and the loop would not
  // end.
  while (has("btn_buy[1]")) {
    tap("btn_buy[1]");
    wait();
  }
  wait(3);
  EXPECT_TRUE(has("货架已空，稍后会有新货") && has("ferry"));
  shoot("estate/grocery_empty");
}

TEST_F(EstateScreens, TheSmithy) {
  // Enough for the first item of the list but not for the fourth, which gives both pictures.
  give(demoRole(), {item(20123, 5), {10, 0, 45}});
  enterEstate(demoRole());
  showWindow("smithy", 5);
  press("items/row_1", "smithy_enough");
  press("items/row_4", "smithy_lacking");
}

TEST_F(EstateScreens, ThePracticeStage) {
  for (const int knight : {1016, 1017}) recruitKnight(demoRole(), knight);
  enterEstate(demoRole());
  showWindow("stage", 3);
  press("btn_post[2]", "stage_picker");
  tap("knights/row_2");
  tap("btn_ok");
  wait();
  shoot("estate/stage_two");
  drag({375, 300}, {375, 1000});
  wait(2);
  shoot("estate/stage_closed_row");
}

TEST_F(EstateScreens, TheQuests) {
  for (const int knight : {1016, 1017, 1018}) recruitKnight(demoRole(), knight);
  enterEstate(demoRole());
  showWindow("quests", 9);
  press("quest_1", "quest_open");
  press("btn_add[1]", "quest_picker");
  press("knights/row_1", "quest_one_knight");
  // The first knight's place has lost its button, so the same path now means the next free place.
  tap("btn_add[1]");
  wait();
  tap("knights/row_1");
  wait();
  press("btn_go", "quests_less_one");
  press("btn_tab_2", "quests_taken");
  press("quest_1", "quest_running");
  tap("quest_1/top");
  wait();
  press("已归来", "quest_finished");
  press("btn_tab_3", "roster");
  press("knights/row_2", "roster_chosen");
  press("btn_grade_2", "roster_away");
  press("btn_grade_5", "roster_empty");
}

TEST_F(EstateScreens, TheQuestsOfANewRole) {
  enterEstate(role());
  showWindow("quests_new", 9);
  // A new role has sent nobody out, so this tab shows its empty state.
  press("btn_tab_2", "quests_none");
  press("btn_tab_3", "roster_new");
}
