// From the finger through the stand-in's rules to the cache, the cells, the balances and the floating tips.
#include "PackTest.h"
#include "app/managers/ModuleManager.h"
#include "app/modules/InfoTip/InfoTipEvents.h"
#include "schema/binary/chat.h"

using namespace standin;

namespace {

// Both test names share one fixture; the alias only sets the suite under which a test is listed.
struct PlainBag : PackTest {
  void openBag() {
    ModuleManager::open(ModuleType::PLAYER);
    wait();
  }
  /// Counts from 0, along the first row.
  void tapSlot(int column) {
    // Cells are 94 wide, so column 1 is tapped at x = 47 + 94 = 141, the middle of the cell. The
    // height is 9 * 94 - 47 = 799, the middle of the row at the upper edge.
    tap(find("slots")->convertToWorldSpace({47 + 94.0 * column, 9 * 94 - 47}));
    wait();
  }
};
using PlainBagScreens = PlainBag;

}  // namespace

TEST_F(PlainBagScreens, ItemsAreGainedUsedAndDropped) {
  // Without this mark the server refuses the gift button, as the end of the next test shows.
  role().tester = true;
  enterGame();
  openBag();
  tap("获得行囊");
  waitFor("获得渡口行囊×1");
  wait(2);

  tapSlot(0);
  tap("使用");
  waitFor("获得铜钱×500");
  wait(0.3);
  EXPECT_TRUE(has("coins/500"));
  EXPECT_TRUE(has("slots/5"));
  shoot("player/bag_gain");
  wait(3);

  // Read before the drop, because the slot gives null afterwards. The cache counts slots from 1,
  // tapSlot() from 0.
  const int dropped = slots().getItemByIndex(1)->getItemCode();
  tapSlot(0);
  tap("coins");  // closes the tooltip
  wait();
  tap("丢弃所选");
  wait();
  EXPECT_EQ(live().getItemAllCount(dropped), 0);
  EXPECT_EQ(slots().getItemByIndex(1), nullptr);
}

TEST_F(PlainBag, RefusalsFloatButATipWithoutATypeDoesNot) {
  give(role(), {item(SWORD)});
  enterGame();
  push(Protos::ServerSendTipMsg{.tipMsg = "无声", .type = -1});
  wait(0.1);
  EXPECT_FALSE(has("无声"));
  ask(EventType::EQUIPMENT_TAKEON_EQUIP, {.guid = live().getGuidByUid(SWORD)});
  EXPECT_TRUE(has("等级不足"));

  openBag();
  tap("获得行囊");
  waitFor("没有权限");
}

TEST_F(PlainBag, OpensFromTheNoticeOfAnUpgradeDrug) {
  constexpr int CLOVER = 28217;
  enterGame();
  Heard notices(EventType::TIP_INFO_ADD);
  // The notice is raised within this call, so no wait is needed before it is counted.
  PackCache::judgeItemCode(CLOVER);
  ASSERT_EQ(notices.size(), 1u);
  notices[0].onClick();
  waitFor("背包");
}

TEST_F(PlainBag, APieceThatIsPutOnMovesToTheWornRow) {
  give(role(), {item(SABRE)});
  enterGame();
  openBag();
  EXPECT_TRUE(has("nothingWorn"));
  tapSlot(0);
  tap("装备");
  wait();
  EXPECT_FALSE(has("nothingWorn"));
  EXPECT_EQ(slots().getItemByIndex(1), nullptr);
}
