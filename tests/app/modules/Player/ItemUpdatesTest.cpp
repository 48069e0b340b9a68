/*
 * Pushes item updates into a running game and checks what follows: tips, events, amounts in the
 * pack cache and prompt dots. An update built by slot goes through push, which lets old tips fade
 * before it sends the batch and then leaves a moment for the answer. Amounts are carried from one
 * push to the next within a test, so the order of the pushes matters. The last test changes the
 * role's bag with give and take instead.
 */
#include "GameTest.h"
#include "Heard.h"
#include "app/gamebase/queries/GodShipQueries.h"
#include "app/modules/Player/ItemUpdateEvents.h"
#include "app/modules/Player/Pack/PackCache.h"
#include "app/modules/Player/PlayerEvents.h"
#include "app/modules/Public/Cache/PromptCache.h"
#include "schema/remote/command.h"

using namespace EventType;
using namespace standin;
using EventDispatcher::dispatchEvent;
using Proto::Game::SPlayerItemUpdate;
using testing::ElementsAre;

namespace {

constexpr int JADE = 20049, TITLE_TOKEN = 28121, RENAME_CARD = 28216;
constexpr int CODE_BAG_MOVE = 1, CODE_SHOWN_GAIN = 4, CODE_EGG_SMASHING = 1704;

// The amount is the new total of the stack, not a difference. The uid is the index as text, so a
// later update with the same index speaks of the same stack.
SPlayerItemUpdate slot(int index, int itemCode, int amount) {
  return {.posIndex = index,
          .updateAmount = 1,
          .playerItem = {.uid = std::to_string(index), .itemCode = itemCode, .itemAmount = amount}};
}

class ItemUpdates : public GameTest {
 protected:
  /// The tips of earlier updates are gone when it is sent.
  void push(const std::vector<SPlayerItemUpdate>& updates, int code = 0) {
    wait(2);
    role().push(Proto::Command::EGateCommand::ECmdGatePlayerItemUpdate,
                Proto::Game::SSeqPlayerItemUpdate{.code = code, .playerItemUpdates = updates});
    wait(0.1);
  }
};

}  // namespace

TEST_F(ItemUpdates, TipsTellTheNetChangeOfEachItem) {
  enterGame();
  // 3 + 4 = 7: the piece at index 9999 is left out of the tip, and out of the bag's amount at the
  // end.
  push({slot(1, JADE, 3), slot(2, JADE, 4), slot(9999, JADE, 1)});
  EXPECT_TRUE(has("获得碎玉×7"));
  // One stack goes from 3 to 0 and the other from 4 to 5, so the net change is -3 + 1 = -2.
  push({slot(1, JADE, 0), slot(2, JADE, 5)});
  EXPECT_TRUE(has("失去碎玉×2"));

  // The amount does rise from 5 to 6, but under this code no tip may tell it.
  push({slot(2, JADE, 6)}, CODE_BAG_MOVE);
  EXPECT_FALSE(has("获得碎玉×1"));
  dispatchEvent(MSG_ROLL_GAIN_VISIBLE, {false});
  push({slot(2, JADE, 7)});
  EXPECT_FALSE(has("获得碎玉×1"));
  dispatchEvent(MSG_ROLL_GAIN_VISIBLE);
  // From 7 to 8 is one again: what was gained while tips were hidden is not told later.
  push({slot(2, JADE, 8)});
  EXPECT_TRUE(has("获得碎玉×1"));
  EXPECT_EQ(Cache::packCache().backPackCache.getItemAmountByCode(JADE), 8);
}

TEST_F(ItemUpdates, FeaturesHearOfTheirItemsAndPrizes) {
  enterGame();
  HeardNames events(PACK_UPDATE_BACK, PACK_ITEM_AMOUNT_TITLE_ITEM, PACK_ITEM_AMOUNT_RLAYER_RENAME,
                    ACTIVITY_REWARD_PUSH);
  auto unchanged = slot(3, TITLE_TOKEN, 1);
  // The update still counts as a change of the bag, hence three PACK_UPDATE_BACK below, but raises
  // no second title event.
  unchanged.updateAmount = 0;
  push({slot(1, TITLE_TOKEN, 1), slot(2, RENAME_CARD, 1), unchanged});
  EXPECT_THAT(events.take(),
              ElementsAre("PACK_UPDATE_BACK", "PACK_ITEM_AMOUNT_TITLE_ITEM", "PACK_UPDATE_BACK",
                          "PACK_ITEM_AMOUNT_RLAYER_RENAME", "PACK_UPDATE_BACK"));
  push({slot(4, /*unknown*/ 5, 1)}, CODE_EGG_SMASHING);
  EXPECT_THAT(events.take(), ElementsAre("PACK_UPDATE_BACK", "ACTIVITY_REWARD_PUSH"));
}

TEST_F(ItemUpdates, GainsOfAShownCodeAreListedInPlaceOfATip) {
  enterGame();
  Heard shown(ITEMSHOW_UPDATE_EVENT);
  // Sets the known amount to 3, so that the next push is a gain of 5 - 3 = 2.
  push({slot(1, JADE, 3)});
  push({slot(1, JADE, 5)}, CODE_SHOWN_GAIN);
  ASSERT_EQ(shown.size(), 1u);
  EXPECT_EQ(shown[0].items.at(0).getItemAmount(), 2);
  EXPECT_FALSE(has("获得碎玉×2"));
}

TEST_F(ItemUpdates, GodHoodItemsSetTheirDotAndTreasureMapsTellTheirTask) {
  constexpr int KEEL = 28214, TREASURE_MAP = 9001;
  writeTable("items/test.json", R"([{"id": 9001, "name": "图", "groups": ["taskTreasureMap"]}])");
  enterGame();
  HeardNames events(TREASURE_TASK_UPDATE_EVENT);
  for (const bool canOperate : {true, false}) {
    featureQueries<GodShipQueries>().getIsHaveOneCanOperate.answer(canOperate);
    push({slot(1, KEEL, canOperate ? 1 : 0)});
    EXPECT_EQ(Cache::promptCache().isDotPromptByKey("player"), canOperate);
  }
  push({slot(2, TREASURE_MAP, 1)});
  EXPECT_THAT(events.take(), ElementsAre("TREASURE_TASK_UPDATE_EVENT"));
}

TEST_F(ItemUpdates, ThreeItemsToUseAtOnceLightTheDots) {
  const auto dots = [] {
    return std::vector{Cache::promptCache().isDotPromptByKey("playerbag"),
                       Cache::promptCache().isDotPromptByKey("player")};
  };
  // Two of these count as usable and the jade does not. The item given later is the third, and
  // taking one away puts the dots out again.
  give(role(), {item(30000301), item(30000401), item(JADE)});
  enterGame();
  EXPECT_THAT(dots(), ElementsAre(false, false));
  give(role(), {item(28181)});
  wait();
  EXPECT_THAT(dots(), ElementsAre(true, true));
  take(role(), {item(30000301)});
  wait();
  EXPECT_THAT(dots(), ElementsAre(false, false));
}
