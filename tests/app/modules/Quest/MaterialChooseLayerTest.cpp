#include "GameTest.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/modules/Player/Pack/PackCache.h"
#include "app/modules/Quest/QuestEvents.h"
#include "rules/Quests.h"
#include "schema/binary/quest.h"

using namespace standin;
using Protos::ClientTurnInQuestItem;

namespace {

constexpr int COLLECTOR = 900;

class MaterialChooser : public GameTest {
 protected:
  MaterialChooser() {
    writeTable("quests/collector.json",
               R"([{"id": 900, "targets": [
        {"type": 9, "id": 20049, "count": 5}, {"type": 9, "id": 21011, "count": 1}, {"type": 9, "id": 21001, "count": 1},
        {"type": 9, "id": 20301, "count": 1}, {"type": 9, "id": 20405, "count": 1}, {"type": 9, "id": 20123, "count": 2}]}])");
  }
  void open(int questId) { EventDispatcher::dispatchEvent(EventType::QUEST_OPEN_MATERIAL, {questId}); }
};
using MaterialChooserScreens = MaterialChooser;

}  // namespace

TEST_F(MaterialChooserScreens, OffersWhatSufficesAndSendsTheLastChoice) {
  // Three of 20049 are too few for the five asked for, so it is left out. The other five items
  // fill the first row with four and put 20123 alone into the second.
  give(role(), {item(20049, 3), item(21011), item(21001), item(20301), item(20405), item(20123, 7)});
  server().ignore<ClientTurnInQuestItem>();
  enterGame();
  open(COLLECTOR);
  open(4);                                 // ignored while it is shown
  EXPECT_TRUE(has("row_1/item1/lvIcon"));  // the sword has holes
  EXPECT_FALSE(has("row_1/item3/lvIcon"));
  EXPECT_FALSE(has("row_2/item2"));
  // The second tap takes the choice away from the first; a single mark is left, on 20123.
  tap("row_1/item3");
  tap("row_2/item1");
  EXPECT_EQ(find("material_chooser/selectImg"), find("row_2/item1/selectImg"));
  shoot("quest/chooser");

  tap("Material_btn");
  settle();
  const auto sent = server().last<ClientTurnInQuestItem>().guidDatalist;
  ASSERT_EQ(sent.size(), 1U);
  // The two that the target asks for are sent, not the seven in the bag.
  EXPECT_EQ(sent[0].count, 2);
  EXPECT_EQ(sent[0].guid,
            Cache::packCache().rolePackCache.getQuestSubmitItemInfo({{20123, 1}}).at(0).data.guid);
  EXPECT_FALSE(has("material_chooser"));
}

TEST_F(MaterialChooserScreens, ClosesWhenTheQuestHasWhatItNeeds) {
  // Two quests are under way, so that progress in 5 can show that it leaves the chooser of 4 open.
  for (const int qid : {4, 5}) acceptQuest(role(), qid);
  enterGame();
  open(4);
  meetQuestTargets(role(), 5);
  wait();
  EXPECT_TRUE(has("material_chooser"));
  meetQuestTargets(role(), 4);
  wait();
  EXPECT_FALSE(has("material_chooser"));
}

TEST_F(MaterialChooserScreens, WithoutAnItemItSendsNothingAndCanBeClosed) {
  enterGame();
  // An empty bag and an id that the table written above lacks must end the same way: a tip, and no
  // message.
  for (const int questId : {COLLECTOR, 4711}) {
    open(questId);
    shoot("quest/chooser_empty");
    tap("Material_btn");
    waitFor("请先选择要交付的物品");
    tap("Material_btn_close");
    EXPECT_FALSE(has("material_chooser"));
    wait(2);
  }
  EXPECT_TRUE(server().received.all<ClientTurnInQuestItem>().empty());
}
