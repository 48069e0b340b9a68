// The mailbox, from the tap to the item in the bag.
#include "GameTest.h"
#include "Tampering.h"
#include "app/modules/MailBox/MailBoxCache.h"
#include "app/modules/MailBox/MailBoxEvents.h"
#include "app/modules/Public/Cache/PromptCache.h"
#include "rules/Mails.h"
#include "rules/guild/Guilds.h"
#include "schema/binary/mail.h"

using namespace Protos;
using namespace standin;
using Cache::mailBoxCache;

namespace {

class MailBox : public GameTest {
 protected:
  // btn_pack is pressed only while pake_btn_6 is not on show, so this works whether or not the row
  // of buttons is already out.
  void openMails() {
    if (!has("pake_btn_6")) press("btn_pack");
    press("pake_btn_6");
  }
  /// Leaves that many cells.
  void fillBag(std::size_t room) {
    // The room is added to the stacks instead of being taken from the capacity, because an
    // unsigned difference would wrap if the room were larger. A bag that is already full enough
    // stays as it is.
    while (bagOf(role()).stacks.size() + room < static_cast<std::size_t>(capacityOf(role())))
      putStack(role(), newStack(server().world, 21001));
  }
  // The titles as the server holds them, newest first. Each is followed by a space, so expected
  // strings end with one.
  std::string titles() {
    std::string all;
    for (const Mail& mail : mailsOf(role())) all += mail.title + " ";
    return all;
  }
};
using MailBoxScreens = MailBox;

// fillBag() puts in the same 21001, so a count of SWORD includes its fillers unless they are
// removed first.
constexpr int POTION = 30000301, SWORD = 21001;

}  // namespace

TEST_F(MailBox, ADotLeadsToTheLettersThatWait) {
  for (const char* title : {"一等奖", "二等奖"}) sendMail(role(), {.title = title, .items = {{POTION}}});
  enterGame();
  const auto isLit = [] { return Cache::promptCache().isDotPromptByKey(MAIL_PROMPT); };
  EXPECT_TRUE(isLit());
  openMails();
  press("初到柳汀村");
  press("openMail/get_btn");
  // Only one of three letters with items has been emptied, so the dot stays.
  EXPECT_TRUE(isLit());
  press("get_btn");  // all others
  EXPECT_FALSE(isLit());
  // A letter without items lights the dot too, simply by being unread.
  sendMail(role(), {.sender = "石老橹", .title = "渡口见", .text = "船修好了。"});
  wait();
  EXPECT_TRUE(isLit());
}

TEST_F(MailBoxScreens, TheItemsOfAMailArriveInTheBag) {
  enterGame(demoRole());
  openMails();
  shoot("mail/list");
  ASSERT_EQ(mailsOf(role()).size(), 5u);
  const std::int64_t before = bagOf(role()).count(POTION);
  press("汀上会的年礼");
  // Going back without taking the items leaves the letter read but still waiting; the two marks
  // are independent.
  press("openMail/back_btn");
  EXPECT_TRUE(has("汀上会的年礼/../yetRead") && has("汀上会的年礼/../itemsWait"));
  shoot("mail/read_with_items");
  press("汀上会的年礼");
  shoot("mail/opened");
  // There is no way to delete a letter while items are in it.
  EXPECT_FALSE(has("delete_btn"));
  tap("openMail/get_btn");
  waitFor("获得金创药×10");
  wait();
  EXPECT_EQ(bagOf(role()).count(POTION), before + 10);
  // This letter goes together with its items, unlike the three that get_btn empties further down.
  EXPECT_FALSE(has("openMail/get_btn") || has("汀上会的年礼"));

  press("庙会");
  shoot("mail/letter");
  EXPECT_FALSE(has("back_btn") || has("openMail/get_btn"));
  press("openMail/close_btn");
  EXPECT_TRUE(has("庙会/../yetRead") && !has("庙会/../itemsWait"));
  press("庙会");
  press("delete_btn");
  EXPECT_FALSE(has("庙会"));

  press("get_btn");
  // The letters that came with the items can still be read.
  EXPECT_EQ(titles(), "落在比武台上的东西 船钱 初到柳汀村 ");
  EXPECT_TRUE(has("初到柳汀村/../yetRead") && !has("unclaimed_btn"));
  // With nothing left to take, the button answers with a tip and changes nothing.
  press("get_btn");
  waitFor("没有可以领取的附件");
  for (const char* letter : {"落在比武台上的东西", "船钱", "初到柳汀村"}) {
    press(letter);
    press("delete_btn");
  }
  EXPECT_TRUE(has("信箱是空的"));
  EXPECT_FALSE(has("get_btn"));
  shoot("mail/empty");
}

/// Who comes back after months finds no heap of rewards that say the same.
TEST_F(MailBox, UnreadLettersThatSayTheSameComeAsOne) {
  const auto send = [&] {
    sendMail(role(), {.title = "榜单奖励", .text = "名列第一", .items = {{POTION, 2}, {SWORD}}});
  };
  sendMail(role(), {.title = "返还80元宝"});
  send();
  sendMail(role(), {.title = "返还80元宝"});
  send();
  // The two rewards have become one letter in the place of the newer. The two refunds are just as
  // equal but hold no items, and stay two.
  EXPECT_EQ(titles(), "榜单奖励 返还80元宝 返还80元宝 初到柳汀村 ");
  enterGame();
  openMails();
  press("榜单奖励/../unclaimed_btn");
  // The items are added up: 2 + 2 potions and 1 + 1 swords.
  EXPECT_EQ(bagOf(role()).count(POTION), 4);
  EXPECT_EQ(bagOf(role()).count(SWORD), 2);
  EXPECT_EQ(titles(), "返还80元宝 返还80元宝 初到柳汀村 ");
}

TEST_F(MailBox, NoAttachmentIsLostWhenTheBagIsFull) {
  sendMail(role(), {.title = "旧物", .items = {{99'999'999}}});  // which the game has no more
  sendMail(role(), {.title = "两把剑", .items = {{SWORD}, {SWORD}}});
  sendMail(role(), {.title = "一把剑", .items = {{SWORD}}});
  enterGame();
  openMails();
  fillBag(0);
  press("两把剑/../unclaimed_btn");
  press("get_btn");
  // Neither the button of one letter nor the one for all may remove a letter whose items found no
  // room.
  EXPECT_TRUE(titles().starts_with("一把剑 两把剑 "));

  const std::int64_t swords = bagOf(role()).count(SWORD);
  // The last stack is one of the fillers, so one sword leaves and one from the newest letter takes
  // its cell. That is why the count ends where it began.
  removeStack(role(), bagOf(role()).stacks.back().baseData.guid);
  press("get_btn");  // as much as there is room for
  EXPECT_EQ(bagOf(role()).count(SWORD), swords);
  EXPECT_EQ(mailsOf(role())[0].items.size(), 0u);
  // The single free cell went to the letter before, so this one keeps both swords.
  EXPECT_EQ(mailsOf(role())[1].items.size(), 2u);
  EXPECT_FALSE(has("一把剑/../unclaimed_btn"));
  press("两把剑");
  EXPECT_TRUE(has("openMail/get_btn"));

  // A client that asks for what it must not have gets nothing.
  const std::int64_t id = mailBoxCache().getData()[1].id;
  server().push(ServerGetMailList{});
  OtherPlayer& stone = join("石头");
  stone.send(ClientGetMailFile{id});
  stone.send(ClientDeleteMail{id});
  EXPECT_TRUE(titles().starts_with("一把剑 两把剑 "));
}

TEST_F(MailBox, ALetterThatHoldsMoreThanTheBagIsTakenInParts) {
  const auto cells = static_cast<std::size_t>(capacityOf(role()));
  // Equal letters merge, so this makes a single letter that holds cells + 10 swords.
  for (std::size_t i = 0; i < cells + 10; ++i) sendMail(role(), {.title = "落下的东西", .items = {{SWORD}}});
  enterGame();
  openMails();
  // With 40 cells, 20 are left free: of 50 swords 20 fit and 30 stay in the letter. Once the bag
  // is emptied, the 30 fit as well.
  fillBag(cells / 2);
  press("落下的东西");
  press("openMail/get_btn");
  EXPECT_EQ(bagOf(role()).stacks.size(), cells);
  EXPECT_EQ(mailsOf(role()).front().items.front().count, cells + 10 - cells / 2);
  // Walks over a copy, because removeStack() changes the list that is being walked.
  for (const Stack& sword : std::vector(bagOf(role()).stacks)) removeStack(role(), sword.baseData.guid);
  press("落下的东西/../unclaimed_btn");
  EXPECT_EQ(bagOf(role()).count(SWORD), cells + 10 - cells / 2);
  EXPECT_FALSE(has("落下的东西"));
}

TEST_F(MailBox, TheMailThatOpensIsTheOneThatWasTapped) {
  // The newest letter stands on top, so the rows read 甲, 乙, 丙.
  for (const char* title : {"丙", "乙", "甲"}) sendMail(role(), {.title = title, .text = "见字如面"});
  enterGame();
  openMails();
  sendMail(role(), {.title = "后来的"});  // the rows still show the old list
  wait();
  // The new letter has moved 乙 from the second place to the third. A row that remembered its place
  // instead of its letter would open 甲.
  press("ScrollView_mailbox/乙");
  EXPECT_EQ(find("matterTitle_text")->caption(), "乙");
  press("openMail/close_btn");
  EXPECT_TRUE(has("ScrollView_mailbox/后来的"));

  // An answer moves the rows up while the finger lies on one: the tap is lost, and opens no other mail.
  const pv::Rect row = find("ScrollView_mailbox/乙")->screenRect();
  pv::TouchDispatch::down(0, {row.x, row.y});
  server().push(ServerDeleteMail{mailBoxCache().getData()[0].id});
  wait();
  EXPECT_FALSE(has("ScrollView_mailbox/后来的"));
  pv::TouchDispatch::up(0, {row.x, row.y});
  wait();
  EXPECT_FALSE(has("matterTitle_text"));

  // The empty list leaves the row of 甲 with no letter behind it, so pressing it opens nothing.
  server().push(ServerGetMailList{});
  wait();
  press("ScrollView_mailbox/甲");
  EXPECT_FALSE(has("matterTitle_text"));
}

TEST_F(MailBox, OneLetterIsDeletedAfterTheOtherOnASlowLine) {
  for (const char* title : {"乙", "甲"}) sendMail(role(), {.title = title, .text = "见字如面"});
  enterGame();
  openMails();
  // The answer to the first comes just before the second tap on the button.
  server().transient<Tampering>().delayOf = [](pv::RecordRef) { return 0.6; };
  for (const char* title : {"甲", "乙"}) {
    tap(title);
    wait(0.3);
    tap("delete_btn");
    wait(0.3);
  }
  // The server has deleted both by now, while the client still waits for the second answer. Until
  // that comes, 乙 can be opened once more, and then it closes by itself.
  EXPECT_EQ(titles(), "初到柳汀村 ");
  tap("乙");
  EXPECT_TRUE(has("openMail/见字如面"));
  wait(2);
  EXPECT_FALSE(has("openMail/见字如面"));
}

TEST_F(MailBox, ALetterWhoseReadingIsAnsweredLateStaysUnderTheFinger) {
  enterGame();
  openMails();
  server().transient<Tampering>().delayOf = [](pv::RecordRef) { return 1; };
  press("初到柳汀村");
  press("openMail/back_btn");
  const pv::Point finger = middleOf("初到柳汀村");
  // The finger goes down before the answer and up after it. Here the answer only changes a mark
  // and moves no row, so the tap must still count.
  pv::TouchDispatch::down(0, finger);
  waitFor("初到柳汀村/../yetRead");
  pv::TouchDispatch::up(0, finger);
  wait();
  EXPECT_TRUE(has("openMail/get_btn"));
}

TEST_F(MailBoxScreens, ALongLetterScrolls) {
  std::string text = "见字如面。\n\n";
  for (int day = 1; day <= 30; ++day) text += "第" + std::to_string(day) + "天，雨还没停，船也还没来。";
  sendMail(role(), {.sender = "石老橹", .title = "渡口的三十天", .text = text, .items = {{POTION, 2}}});
  enterGame();
  openMails();
  shoot("mail/preview");
  press("渡口的三十天");
  shoot("mail/long_letter");
  const pv::Node& letter = *find("titleMatter_text");
  const pv::Rect paper = find("letter")->screenRect();
  EXPECT_NEAR(letter.screenRect().top(), paper.top(), 1);
  const pv::Point middle{paper.x + 100, paper.y + 100};
  // Five drags of 250 are meant to go past the end of the text; after the pause its lower edge
  // rests on that of the paper.
  for (int i = 0; i < 5; ++i) drag(middle, middle + pv::Point{0, 250});
  wait(1);
  EXPECT_NEAR(letter.screenRect().y, paper.y, 1);
}

TEST_F(MailBox, ALetterToTheGuildReachesThoseWhoAreAway) {
  Role& reader = newRole("读信人");
  // Sent before the role enters, so the letter has to wait for its reader.
  reader.notify(GuildLetter{.sender = "帮主", .title = "聚会", .text = "<b>都来喝酒"});
  enterGame(reader);
  openMails();
  press("聚会");
  // The tag is shown as plain text: what a player writes is not read as markup.
  EXPECT_TRUE(has("openMail/<b>都来喝酒") && has("openMail/帮主"));
}
