// The live bag under single messages of the server, sound and unsound.
#include "PackTest.h"
#include "app/managers/SoundManager.h"
#include "app/modules/GameGuide/GuideEvents.h"
#include "app/modules/InfoTip/InfoTipEvents.h"
#include "schema/binary/equip.h"

using namespace Protos;
using Define::ETIMETYPE;
using testing::ElementsAre;
using testing::FieldsAre;
using testing::IsEmpty;

namespace {

// The constructor enters the game, so a test body starts with a running client and only pushes
// messages; a push of page 0 then replaces whatever bag the entry brought.
struct LiveBag : PackTest {
  LiveBag() { enterGame(); }

  void add(const CommEquipData& added) { push(ServerAddItem{.userItem = added}); }
};

}  // namespace

// Equipment comes before gems and gems before cake, whichever page a stack arrived on, so sword 4
// of page 3 moves ahead of sabre 3 of page 0.
TEST_F(LiveBag, IsSortedByTypeAndFallingIdOverAllPages) {
  pushPage(0, {stack(1, CAKE), stack(2, RED_GEM), stack(3, SABRE)});
  pushPage(3, {stack(4, SWORD), stack(5, BLUE_GEM)});
  EXPECT_THAT(guids(), ElementsAre(4, 3, 5, 2, 1));
  EXPECT_EQ(live().getGemItemInfo().size(), 2);

  // Page 0 starts the bag anew, so stacks 4 and 5 of page 3 vanish too, while page 3 above was
  // added to what was there.
  pushPage(0, {stack(6, JADE, 4)});
  EXPECT_THAT(guids(), ElementsAre(6));
  EXPECT_EQ(slots().getItem().size(), 1);
  EXPECT_EQ(slots().getItemAmountByCode(SABRE), 0);
}

TEST_F(LiveBag, GainedStacksComeFirstInTheNextFullBagWithTheirFreshCount) {
  pushPage(0, {stack(1, SWORD), stack(3, CAKE)});
  add(stack(2, SABRE));
  add(stack(4, JADE, 1));
  EXPECT_THAT(guids(), ElementsAre(1, 2, 3, 4));
  // Neither the sabre nor the jade counts as added yet; both wait for the next full bag.
  EXPECT_EQ(live().getAddItemNum(), 0);

  const std::vector full{stack(1, SWORD), stack(2, SABRE), stack(3, CAKE), stack(4, JADE, 9)};
  pushPage(0, full);
  // Stacks 4 and 2 were gained since the last full bag and lead it. Among them the order by type
  // doesn't hold, or the sabre would precede the jade.
  EXPECT_THAT(guids(), ElementsAre(4, 2, 1, 3));
  EXPECT_EQ(live().getAddItemNum(), 2);
  EXPECT_EQ(live().getItemCountByItemId(JADE), 9);
  push(ServerDelItem{.guid = 4});
  EXPECT_EQ(live().getAddItemNum(), 1);

  // The first full bag used up the marks, so the same list now sorts plainly: jade 4 goes back to
  // the end and nothing counts as added.
  pushPage(0, full);
  push(ServerDelItem{.guid = 1});
  EXPECT_THAT(guids(), ElementsAre(2, 3, 4));
  EXPECT_EQ(live().getAddItemNum(), 0);
  add(stack(5, RED_GEM));
  EXPECT_EQ(live().getAddItemNum(), 1) << "a gem counts at once";
}

TEST_F(LiveBag, BadMessagesLeaveTheRestRight) {
  auto oddPiece = stack(3, SWORD);
  // Washed attributes travel as a flat list of type and value in turn. The 7 has no value and is
  // dropped, which leaves (5, 100).
  oddPiece.bapList = {5, 100, 7};
  oddPiece.inlayCanCount = 255;
  const std::vector first{stack(1, JADE, 5), stack(2, UNKNOWN), oddPiece, stack(9, -1)};
  pushPage(0, first);
  // Both pages are sent twice, because a repeated page must not double its stacks.
  pushPage(0, first);
  const std::vector second{stack(4, JADE, 65535), stack(5, CAKE, 0)};
  pushPage(4, second);
  pushPage(4, second);
  pushPage(-7, {});
  // Stack 4 comes again under another page number and still counts once: jade is 5 + 65535 =
  // 65540, not 131075, and the sum must not be cut to 16 bits.
  pushPage(INT32_MAX, {stack(4, JADE, 65535)});
  add(stack(6, RED_GEM, 2));
  add(stack(6, RED_GEM, 2));
  add(stack(7, UNKNOWN));
  push(ServerDelItem{.guid = 77});
  push(ServerItemCountChange{.guid = 77, .count = 3});
  push(ServerItemInfoChange{.userEquip = oddPiece, .type = 200});
  // Stack 1 exists in the main bag, but this removal names bag 1, so the jade has to stay.
  push(ServerDelItem{.guid = 1, .type = 1});
  push(ServerTakeOnEquip{.guid = 77});

  EXPECT_THAT(guids(), ElementsAre(3, 6, 5, 1, 4));
  EXPECT_EQ(live().getAddItemNum(), 1);
  EXPECT_EQ(live().getItemAllCount(JADE), 65540);
  EXPECT_EQ(slots().getItemAmountByCode(JADE), 65540);
  EXPECT_EQ(slots().getItem().size(), 4);
  EXPECT_THAT(live().getXiLianDataByUid(3), ElementsAre(FieldsAre(5, 100)));
  EXPECT_EQ(live().getEquipGemCountByGuid(3), 0);
  EXPECT_THAT(live().getEquipData(), IsEmpty());
}

TEST_F(LiveBag, EveryBagChecksTheGuideAndSoundsButOnlyTheMainOneIsStored) {
  Heard checks(EventType::GAME_GUIDE_CHECK);
  HeardNames marks(EventType::PACK_NEW_ITEM);
  // The volume gets a known value first, so that a change left behind by the gain sound would
  // show; the journal is cleared afterwards to count only sounds of the two pushes.
  SoundManager::setSoundVolume(20);
  journal().clear();
  push(ServerInitBagItem{.type = 1, .userItem_list = {stack(1, JADE), stack(2, JADE)}});
  push(ServerAddItem{.type = 1, .userItem = stack(3, CAKE)});

  const auto getItem = Define::GAME_GUIDE_TRIGGER_TYPE::GET_ITEM;
  EXPECT_THAT(checks,
              ElementsAre(FieldsAre(getItem, JADE), FieldsAre(getItem, JADE), FieldsAre(getItem, CAKE)));
  EXPECT_THAT(guids(), IsEmpty());
  EXPECT_THAT(marks.take(), IsEmpty());
  EXPECT_EQ(SoundManager::getSoundVolume(), 20);
  EXPECT_EQ(std::ranges::count(journal(), "sound", &pv::Log::Entry::kind), 1);
}

// Only a removal looks for boats again. With boat 2 left the path stays; the full bag without
// boats doesn't end it, but removing the jade does.
TEST_F(LiveBag, WaterPathsLastUntilARemovalLeavesNoBoat) {
  pushPage(0, {stack(1, BOAT), stack(2, BOAT)});
  push(ServerDelItem{.guid = 1});
  EXPECT_TRUE(live().canFindWaterPath());
  pushPage(0, {stack(3, JADE)});
  EXPECT_TRUE(live().canFindWaterPath());
  push(ServerDelItem{.guid = 3});
  EXPECT_FALSE(live().canFindWaterPath());
}

TEST_F(LiveBag, DetailsAreKeptOnceForWornPiecesAndThoseInTheBag) {
  auto sword = stack(1, SWORD);
  sword.dura = sword.maxDura = 80;
  sword.inlayCanCount = 3;
  sword.hole = {RED_GEM, 0, BLUE_GEM};
  sword.bapList = {5, 100, 7, 30};
  auto necklace = sword;
  necklace.baseData = stack(2, NECKLACE).baseData;
  pushPage(0, {sword, stack(4, SABRE)});
  const ServerGetUserEquip worn{.userEquipList = {necklace, stack(3, AMULET), stack(5, UNKNOWN)}};
  push(worn);
  // The repeated message must replace the details, or the necklace would show four washed
  // attributes instead of two.
  push(worn);
  EXPECT_THAT(live().getXiLianDataByUid(2), ElementsAre(FieldsAre(5, 100), FieldsAre(7, 30)));
  EXPECT_EQ(live().getEquipGemCountByGuid(1), 2);
  // The sabre came without holes and answers -1, unlike a piece that has room for gems but holds
  // none, which answers 0.
  EXPECT_EQ(live().getEquipGemCountByGuid(4), -1);
  EXPECT_TRUE(live().getItemBoolByGuid(2));
  EXPECT_FALSE(live().getItemBoolByGuid(1));
  EXPECT_EQ(live().getItem().size(), 2) << "necklace and amulet have a slot each";
  EXPECT_EQ(live().getItemCodeByDressPos(ItemData(NECKLACE).toDressPos()), NECKLACE);

  // A change reaches the holes of both pieces, but the durability only of the worn necklace: the
  // sword in the bag stays at 80 of 80.
  for (auto piece : {sword, necklace}) {
    piece.dura = 10;
    piece.hole = {0, 0, RED_GEM};
    piece.bapList = {9, 1};
    push(ServerItemInfoChange{.userEquip = piece});
    EXPECT_THAT(live().getHoleDataByGuid(piece.baseData.guid), ElementsAre(0, 0, RED_GEM));
  }
  EXPECT_THAT(live().getEquipDuraIndex(1), FieldsAre(80, 80));
  EXPECT_THAT(live().getEquipDuraIndex(2), FieldsAre(10, 80));
  EXPECT_EQ(live().getEquipXilianData(SWORD).size(), 2) << "as the bag first came";

  // An empty list is a full answer too: it undresses the player.
  push(ServerGetUserEquip{});
  EXPECT_THAT(live().getEquipData(), IsEmpty());
  EXPECT_THAT(live().getItem(), IsEmpty());
}

// Five jade are wanted and stack 2 has them, but stack 1 comes first with 3, so jade isn't offered
// at all.
TEST_F(LiveBag, AQuestTakesOnlyFromTheFirstStack) {
  pushPage(0, {stack(1, JADE, 3), stack(2, JADE, 5), stack(3, CAKE, 2)});
  const auto found = live().getQuestSubmitItemInfo({{JADE, 5}, {CAKE, 2}, {SABRE, 1}});
  ASSERT_EQ(found.size(), 1);
  EXPECT_EQ(found[0].data.guid, 3);
  EXPECT_EQ(found[0].needCount, 2);

  // The new count goes to each stack of the item, hence 2 * 7 = 14; a count of 0 removes the
  // stack.
  live().updataItemData(JADE, 7);
  live().updataItemData(CAKE, 0);
  EXPECT_EQ(live().getItemAllCount(JADE), 14);
  EXPECT_THAT(guids(), ElementsAre(1, 2));
}

using UpgradeDrugs = PackTest;

TEST_F(UpgradeDrugs, RaiseANoticeUnderTheirName) {
  writeTable("items/test.json", R"([{"id": 9001, "name": "升阶丹", "type": 242}])");
  enterGame();
  Heard notices(EventType::TIP_INFO_ADD);
  // JADE and UNKNOWN raise nothing; only the item of type 242 does, with its name in the key.
  for (const int code : {JADE, UNKNOWN, 9001}) PackCache::judgeItemCode(code);
  ASSERT_EQ(notices.size(), 1);
  EXPECT_EQ(notices[0].key, "upgrade_bag升阶丹");
  notices[0].onClick();
  EXPECT_TRUE(has("player_window"));
}
