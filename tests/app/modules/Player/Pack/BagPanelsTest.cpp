/*
 * Checks the alert about a full bag, the panel that uses many items at once and the equipment
 * panel. openPanels enters with the demo role and opens the panels through the first test row of
 * the BagPanels feature, while the alert is raised by its event alone.
 */
#include "GameTest.h"
#include "app/gamebase/item/ItemCell.h"
#include "app/gamebase/item/ItemsUtil.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/mvc/Feature.h"
#include "app/managers/ModuleManager.h"
#include "app/modules/Player/Pack/PackCache.h"
#include "app/modules/Player/Pack/PackEvents.h"

using EventDispatcher::dispatchEvent;

namespace {

class BagPanelScreens : public GameTest {
 protected:
  void openPanels() {
    enterGame(demoRole());
    Features::describe("BagPanels").testRows.front().open();
    wait();
  }
  void press(std::string_view path) {
    tap(path);
    wait(0.7);
  }
};

}  // namespace

TEST_F(BagPanelScreens, TheFullBagAlertShowsOnceAndOpensTheBagOnYes) {
  enterGame();
  // The refusal comes first, since the bag must still be closed when the second round begins.
  for (const char* button : {"取消", "打开背包"}) {
    EXPECT_FALSE(ModuleManager::isOpened(ModuleType::PLAYER));
    dispatchEvent(EventType::PACK_BACK_PACK_CAPACITY_NOT_ENOUGH);
    // Raised twice on purpose: a second alert under the first would still show its button after
    // the press.
    dispatchEvent(EventType::PACK_BACK_PACK_CAPACITY_NOT_ENOUGH);
    wait();
    press(button);
    EXPECT_FALSE(has("打开背包"));
  }
  EXPECT_TRUE(ModuleManager::isOpened(ModuleType::PLAYER));
}

TEST_F(BagPanelScreens, UsingAllLeavesOnlyDrugsThatNobodyNeeds) {
  openPanels();
  shoot("bag/panels");
  press("一键使用");
  EXPECT_FALSE(has("role_equipment"));
  shoot("bag/panels_one_key");
  press("全部使用");
  for (const ItemData& left : Cache::packCache().backPackCache.getOneKeyItemData())
    EXPECT_TRUE(ItemsUtil::is(left, ItemGroup::lifeDrug)) << left.getName();
  press("one_key/返回");
  EXPECT_TRUE(has("role_equipment"));
}

TEST_F(BagPanelScreens, APieceThatIsTakenOffLeavesItsCell) {
  openPanels();
  press("装\n备");
  EXPECT_EQ(Cache::packCache().backPackCache.getBagIndex(), EPackItemType::EPackItemEquip);
  const ItemData* weapon = find<ItemCell>("worn_0")->getItemData();
  ASSERT_TRUE(weapon);
  // The event wants a guid, which is taken from the uid of the piece in the cell.
  dispatchEvent(EventType::EQUIPDIS_TAKEON_EQUIPDIS, {.guid = StackId(weapon->getUid()).guid});
  wait();
  EXPECT_FALSE(find<ItemCell>("worn_0")->getItemData());
}
