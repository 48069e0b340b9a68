/*
 * Feeds chat lines and notices to the markup parser and compares the nodes it builds with a
 * compact text picture. Chat goes through parseChatContent and notices through
 * parseBrocastContent; each call fills a fresh holder, which stays available so that a test can
 * also measure sizes or read the rich text inside. The table tests pin down wrapping, elements,
 * templates and event notices. The last part generates random markup from fixed seeds and checks
 * rules that must hold for whatever comes out.
 */
#include <random>

#include "Heard.h"
#include "Lines.h"
#include "Toolkit.h"
#include "app/gamebase/item/ItemData.h"
#include "app/gamebase/pvui/basic/richText/RichHtmlReader.h"
#include "app/gamebase/pvui/basic/richText/RichText.h"
#include "app/gamedefine/client/EventType.h"
#include "app/modules/Chat/ChatUtils/EventMsgCreator.h"
#include "app/modules/Chat/ChatUtils/MessageParser.h"
#include "engine/core/Utf8.h"

using namespace Lines;
using namespace MessageParser;

namespace {

// Differs from the empty picture, because a text that is accepted but shows nothing is a valid
// result.
constexpr const char* REFUSED = "(refused)";

class ChatMarkup : public Toolkit {
 protected:
  // The talk and the items in params are overwritten with those of line(), so a case sets only the
  // layout. The holder of the previous call is replaced; measure it before calling again.
  std::string chat(const std::string& talk, ChatParams params = {.contentWidth = 500}) {
    const ChatLine message = line(talk);
    params.talk = talk;
    params.playerItems = message.playerItems;
    holder = pv::make<pv::Node>();
    return parseChatContent(*holder, params) ? picture(*holder) : REFUSED;
  }
  // The default notice has no broadcast form: its parts become separate pieces, while isBroadcast
  // puts them into rich text.
  std::string show(const SPublicNotice& message, const NoticeParams& params = {.contentWidth = 600}) {
    holder = pv::make<pv::Node>();
    return parseBrocastContent(*holder, message, params) ? picture(*holder) : REFUSED;
  }

  pv::Node::Ptr holder;
};

// At width 500 a line takes fifteen of these characters, so the sixteenth, 己, opens a second line,
// but a full stop in that place is dropped. An emote needs two digits: ##12#123#0#99 gives a plain
// #, emote 12, emote 12 again, the text 3#0 and emote 99. An item the sender does not carry, such
// as [3,8], stays as text, while a carried item with an unknown code refuses the whole message.
TEST_F(ChatMarkup, APlayersTextIsCutIntoPiecesAndLines) {
  const std::string fifteen = "一二三四五六七八九十甲乙丙丁戊";
  const std::pair<std::string, std::string> cases[] = {
      {"", ""},
      {fifteen, fifteen},
      {fifteen + "己", fifteen + "/己"},
      {fifteen + fifteen, fifteen + "/" + fifteen},
      {fifteen + "。", fifteen},
      {"##12#123#0#99", "#|☺|☺|3#0|☺"},
      {"#01，#02", "☺|☺"},
      {"看[3,9][3,10]和[3,9]", "看|紫电剑|金创药|和|紫电剑"},
      {"[3,8][4,9][x[3,9]", "[3,8][4,9][x[3,/9]"},
      {"[a,b,[3,9]", "[a,b,|紫电剑"},
      {"[3,11]", REFUSED},
      {tag("HTMLCOLOR,#ff0000,红,绿") + "字", "红|字"},
      {tag("HTMLCOLOR,#zzzzzz,字"), "字"},
      {tag("HTMLCOLOR,red,字"), REFUSED},
      {tag("HTMLCOLOR"), REFUSED},
      {tag("COORD,2000,7,25"), "竹下庄[7,25]"},
      {tag("COORD,1,7"), REFUSED},
      {tag("COORD,1,nan,1e99"), REFUSED},
      {tag("W_V,入队") + tag("W_V"), "入队|"},
      {"<NL>#01[3,9]</NL>", "#01[3,9]"},
      {"<NL>没完", "<NL>没完"},
      {tag("CHARGE"), "<MsgObj>CHARGE<//MsgObj>"},
      {tag("W_V," + tag("HTMLCOLOR,#ff0000,里")), "<MsgObj>W_V,|里|</MsgObj>"},
      {"甲\n乙", "甲 乙"},
      {"|emjoy|50", "☺"},
      {"|emjoy|51", "|emjoy|51"},
      {"甲\xE4\xB8", "甲\uFFFD"},
  };
  for (const auto& [talk, shown] : cases) EXPECT_EQ(chat(talk), shown) << talk;
  // In a narrow holder the question mark stays beside the item it follows, and only the words
  // after it go down.
  EXPECT_EQ(chat("谁卖[3,9]？急用", {.contentWidth = 105}), "谁卖|紫电剑|？/急用");
}

// wordsOf gives one plain string. An item becomes its name in brackets, a red packet replaces the
// whole text, and a COORD with too few fields stays as raw markup. HTMLCOLOR without fields simply
// vanishes here, although parseChatContent refuses it.
TEST_F(ChatMarkup, TheStripGetsTheWordsWithoutTheMarkup) {
  const std::pair<std::string, std::string> cases[] = {
      {"看[3,9]和[4,9]#07", "看[紫电剑]和[4,9]#07"},
      {tag("COORD,2000,7,25") + "集合", "竹下庄[7,25]集合"},
      {tag("COORD,1"), "<MsgObj>COORD,1</MsgObj>"},
      {tag("HTMLCOLOR,#ff0000,红") + tag("W_V,入队") + "<NL>另起</NL>", "红入队另起"},
      {"快抢" + tag("REDMONEY"), "发了一个红包"},
      {tag("HTMLCOLOR") + tag("W_V") + "[", "["}};
  for (const auto& [talk, words] : cases) EXPECT_EQ(wordsOf(line(talk)), words);
}

// Covers plain text, text with an emote, an NL element and a row of emotes alone, since each may
// break lines differently.
TEST_F(ChatMarkup, AMessageStaysInsideItsHolder) {
  const ChatParams narrow{.contentWidth = 226, .contentOffsetX = 10, .xOffset = 10, .fontSize = 18};
  for (const std::string& talk :
       {repeated("长", 40), std::string("今天天气真不错啊#01我们一起去打怪吧好不好"),
        "<NL>" + repeated("长", 80) + "</NL>", repeated("#01", 30)}) {
    chat(talk, narrow);
    const pv::Size size = holder->getContentSize();
    for (const auto& piece : holder->rawChildren()) {
      const pv::Point corner = piece->getPosition();
      // The right edge may pass the holder's width by the offset of 10, and the 0.01 absorbs
      // rounding.
      EXPECT_LE(corner.x + piece->getContentSize().width, size.width + 10.01) << talk;
      EXPECT_LE(corner.y + piece->getContentSize().height, 30) << talk;
      // Lines grow downwards from the first, so later ones have a negative y. A holder of one
      // lineH allows corners down to 0, a holder of two down to minus lineH.
      EXPECT_GE(corner.y, narrow.lineH - size.height - 0.01) << talk;
    }
  }
  // The number of pieces has to stay bounded however long the text is: 65535 letters may make 35
  // at most.
  chat(repeated("x", 65535));
  EXPECT_LE(holder->getChildrenCount(), 35u);
}

// Outside the small view the packet is a card between the other pieces and sets the height of 70.
// The small view replaces the whole message with one sentence, so the words before and the emote
// after it are gone too.
TEST_F(ChatMarkup, ARedPacketIsACardExceptInTheSmallView) {
  const std::string talk = "快抢" + tag("REDMONEY") + "#01";
  EXPECT_EQ(chat(talk, {.contentWidth = 500, .viewType = ChatConfig::unionChatView}), "快抢|▣|☺");
  EXPECT_EQ(holder->getContentSize().height, 70);
  EXPECT_EQ(chat(talk, {.contentWidth = 500, .viewType = ChatConfig::smallChatView}), "发了一个红包");
}

// The content is cut at each ampersand and the fifth field holds the words. With four fields there
// are none, which gives an empty picture and not a refusal. The holder is as wide as the voice
// offset even though 你好 is short.
TEST_F(ChatMarkup, AVoiceMessageShowsItsFifthField) {
  EXPECT_EQ(chat("f&r&a&3&你好", {.contentWidth = 500, .voiceXOffset = 120}), "你好");
  EXPECT_EQ(holder->getContentSize().width, 120);
  EXPECT_EQ(chat("f&r&a&3", {.contentWidth = 500, .voiceXOffset = 120}), "");
}

// A caption equal to the input proves that the tag was shown as letters; had it been read as rich
// text, the caption would lack it. The same string is tried bare and inside the elements that
// carry a player's words.
TEST_F(ChatMarkup, WhatAPlayerWritesIsNeverRichText) {
  const std::string attack = "<btn text='x'/>";
  EXPECT_EQ(chat(attack), attack);
  EXPECT_EQ(chat("<NL>" + attack + "</NL>"), attack);
  EXPECT_EQ(chat(tag("W_V," + attack)), attack);
  EXPECT_EQ(chat(tag("HTMLCOLOR,#ff0000," + attack)), attack);

  // The name comes from the player record and not from the notice text, so it must be treated as
  // plain words in both forms, including an element inside the name.
  SPublicNotice named = notice(tag("PLAYER,0"));
  named.publicMiniplayers[0].name = attack + tag("CHARGE");
  for (const bool isBroadcast : {false, true})
    EXPECT_EQ(show(named, {.contentWidth = 900, .isBroadcast = isBroadcast}), attack + tag("CHARGE"));

  for (const auto view : {ChatConfig::largeChatView, ChatConfig::unionChatView}) {
    const auto row = rowOf(*newChannel(ChatConfig::World, view), line("好", player(attack)));
    // Only the end is compared because the row may put something before the name.
    EXPECT_TRUE(row->findByName("name")->caption().ends_with(attack));
  }
}

// Commas separate fields except inside braces, which keeps the JSON of an item whole. The first
// closing brace ends the group, so nested braces are cut at the comma after the inner one. A
// trailing comma adds an empty field after 7 but none after a closing brace.
TEST_F(ChatMarkup, TheFieldsOfANoticeAreCutOutsideBraces) {
  const std::pair<std::string, Texts> cases[] = {
      {"GUILD,,7,", {"GUILD", "", "7", ""}},
      {R"(ITEM,1,{"a":1,"b":2},)", {"ITEM", "1", R"({"a":1,"b":2})"}},
      {R"(ITEM,1,{"a":{"b":1},"c":2})", {"ITEM", "1", R"({"a":{"b":1})", R"("c":2})"}},
      {"{", {"{"}},
      {"NL,<MsgObj>x", {"NL", "<MsgObj>x"}},
  };
  for (const auto& [element, fields] : cases) {
    const std::string content = "前" + tag(element) + "后";
    // value() throws when no element is found, which fails the test at once.
    const Info info = getInfo(content).value();
    EXPECT_EQ(info.fields, fields);
    EXPECT_EQ(info.before, "前");
    EXPECT_EQ(info.after, "后");
  }
}

// An inserted parameter is not scanned again: the text {$1} given as a parameter appears literally
// and 9 does not replace it. A missing parameter leaves a gap, a notice's own content wins over
// its key, and an unknown key shows nothing without being refused.
TEST_F(ChatMarkup, ATemplateTakesItsParametersInOrder) {
  EXPECT_TRUE(
      getContentByMsgKey({.msgKey = "copy_1_gate", .params = {"{$1}", "9"}}).starts_with("石门将在{$1}秒"));
  EXPECT_TRUE(getContentByMsgKey({.msgKey = "copy_1_gate"}).starts_with("石门将在秒"));
  EXPECT_EQ(getContentByMsgKey({.content = "自己的\n", .msgKey = "copy_1_gate"}), "自己的");
  EXPECT_EQ(show({.msgKey = "unknown"}), "");
}

// Every element runs alone as pieces and then between 前 and 后 as a broadcast, where the words join
// without a separator because they share one rich text. An index outside the three players, an
// unknown item or a missing caption gives no words. An unknown colour number or a broken colour
// costs only the colour and keeps the words.
TEST_F(ChatMarkup, EachElementOfANoticeHasTheSameWordsInBothForms) {
  const std::pair<std::string, std::string> cases[] = {
      {"PLAYER,1", "阿蘅"},
      {"PLAYER,3", ""},
      {"PLAYER,-1", ""},
      {"PLAYER", ""},
      {R"(ITEM,21011,{"a":1,"b":2})", "紫电剑"},
      {"ITEM,5", ""},
      {"COLOR,3,蓝", "蓝"},
      {"COLOR,99,蓝", "蓝"},
      {"HTMLCOLOR,'/><btn/>,字", "字"},
      {"GUILD,1,2,听雨楼", "听雨楼"},
      {"COPY,旧磨坊", "旧磨坊"},
      {"JOINT,加入", "加入"},
      {"BOSS,灰獾", "灰獾"},
      {"MAPPOINT,1,2,3,渡口", "渡口"},
      {"DATE,赴约", "赴约"},
      {"EnterCrossTreasureCopy", "EnterCrossTreasureCopy"},
      {"CONVEYPOINT,1,2,3,x,传送", "传送"},
      {"CHARGE,充值", "充值"},
      {"NL,另起", "另起"},
      {"COPY", ""},
      {"NPC,x", ""},
      {"", ""},
  };
  for (const auto& [fields, words] : cases) {
    EXPECT_EQ(show(notice(tag(fields))), words) << fields;
    EXPECT_EQ(show(notice("前" + tag(fields) + "后"), {.contentWidth = 600, .isBroadcast = true}),
              "前" + words + "后");
  }
  // Unlike notice(), this message brings no players, and JOINT then shows nothing.
  EXPECT_EQ(show({.content = tag("JOINT,加入")}), "");
  EXPECT_EQ(show(notice("前<MsgObj>COPY,x")), REFUSED);
}

// PLAYER,9 finds nobody and leaves no run, yet it uses up the first colour. The two visible names
// therefore get chat_player2 and chat_player3.
TEST_F(ChatMarkup, PlayersAreColouredByTheirOrderInTheNotice) {
  const SPublicNotice three = notice(tag("PLAYER,9") + tag("PLAYER,0") + tag("PLAYER,1"));
  show(three, {.contentWidth = 600, .isBroadcast = true});
  // The cast relies on a broadcast being laid out as a rich text in the first child.
  const auto runs = PVUI::decodeHtmlText(static_cast<PVUI::RichText&>(*holder->rawChildren()[0]).getText());
  ASSERT_EQ(runs.size(), 2u);
  EXPECT_EQ(runs[0].params["style"]["color"].color(), PVUI::getColorType("chat_player2"));
  EXPECT_EQ(runs[1].params["style"]["color"].color(), PVUI::getColorType("chat_player3"));
}

// The xOffset of 40 shortens the first line only: three characters fit there and four on the next.
// The full stop that would follow 灰獾王 is dropped, and the three lines make a height of 69, or 23
// each.
TEST_F(ChatMarkup, ANoticeWrapsAtItsWidth) {
  EXPECT_EQ(show(notice("一二三四五六七" + tag("BOSS,灰獾王") + "。"), {.contentWidth = 100, .xOffset = 40}),
            "一二三/四五六七/灰獾王");
  EXPECT_EQ(holder->getContentSize(), (pv::Size{100, 69}));
  EXPECT_EQ(show(notice(tag("BOSS,灰獾王") + "？快来打"), {.contentWidth = 65}), "灰獾王|？/快来打");
  // A contentOffsetX of 10 does not change where the lines break.
  EXPECT_EQ(show(notice("一二三四五六七八九"), {.contentWidth = 100, .contentOffsetX = 10, .xOffset = 40}),
            "一二三/四五六七/八九");
  show(notice(repeated("长", 12)), {.contentWidth = 200, .isBroadcast = true});
  EXPECT_EQ(holder->getContentSize().width, 200);
  EXPECT_GT(holder->getContentSize().height, 40);
}

// The sign selects 获得 or 消耗 and the number is shown without it, so -3 potions read 消耗3个. The
// measure word depends on the item: 把 for the sword, 双 for the boots.
TEST_F(ChatMarkup, EventNoticesTellGainsAndLossesWithoutShowingTheirTags) {
  using namespace EventMsgCreator;
  using enum Proto::Public::EPriceUnit;
  const std::pair<std::optional<Notice>, std::string> cases[] = {
      {createItemEventMsg(ItemData(POTION), -3), "消耗3个| 金创药"},
      {createItemEventMsg(ItemData(SWORD), 1), "获得1把| 紫电剑"},
      {createItemEventMsg(ItemData(21002), 1), "获得1个| 巡堤盔"},
      {createItemEventMsg(ItemData(21006), 2), "获得2双| 踏苇靴"},
      {createMoneyMsg(EPriceUnitGoldBind, -20), "消耗|20|银币"},
      {createMoneyMsg(EPriceUnitHonour, 5), "获得|5|点荣誉"},
      {createMoneyMsg(EPriceUnitCredit, 5), "获得|5|信誉"},
      {createExperienceMsg(0), "获得|0|点经验"},
      {createGuildContribution(8), "获得|8|点帮会贡献"},
  };
  for (const auto& [event, words] : cases) EXPECT_EQ(show(event.value()), "[08:00:00]|  " + words);
  // An amount of zero makes no notice for items and money, whereas createExperienceMsg(0) above
  // still makes one.
  EXPECT_FALSE(createItemEventMsg(ItemData(POTION), 0));
  EXPECT_FALSE(createMoneyMsg(EPriceUnitHonour, 0));
  // Set only after the table has been checked, because job 8 changes the sword's measure word from
  // 把 to 条.
  Cache::playerCache().getEntityInfo().job = 8;
  EXPECT_EQ(show(*createItemEventMsg(ItemData(SWORD), 1)), "[08:00:00]|  获得1条| 紫电剑");
}

// Fuzzing

std::string randomMarkup(std::mt19937& random) {
  // The list is split at spaces, so no word can contain one; the font tag uses a tab to survive
  // the split. MsgObj tags and commas are repeated to be drawn more often, and \xE4 and \xFF are
  // not valid UTF-8 on their own.
  static const Texts words = StringUtil::split(
      "<MsgObj> <MsgObj> </MsgObj> </MsgObj> , , , , <NL> </NL> [ ] [3,9] [3,11] # #07 #ff0000 & { } "
      "{$1} < > ' \" \n 0 1 -1 21011 2147483648 1e9 字 ， REDMONEY COORD <br/> <font> </font> <btn/> "
      "<font\tstyle={color=3}> %s \xE4 \xFF",
      " ");
  static const Texts kinds = StringUtil::split(
      "REDMONEY HTMLCOLOR COORD W_V PLAYER ITEM COLOR GUILD COPY JOINT BOSS MAPPOINT DATE CONVEYPOINT CHARGE "
      "NL",
      " ");
  const auto word = [&] { return words[random() % words.size()]; };
  std::string text;
  // Makes 0 to 11 parts. One in eight is a raw byte, which may be zero; a third of the rest, 7 in
  // 24, are closed elements, and the remaining 14 in 24 are single words.
  for (auto count = random() % 12; count > 0; --count) {
    if (random() % 8 == 0)
      text += static_cast<char>(random());
    else if (random() % 3 == 0)  // a well-formed element with random fields
      text += tag(kinds[random() % kinds.size()] + "," + word() + "," + word() + "," + word());
    else
      text += word();
  }
  return text;
}

/// Whether a rich text among the pieces holds more than plain words.
bool hasRichMarkup(const pv::Node& holder) {
  // Pieces of other types fail the cast and are passed over. Only direct children are looked at.
  return std::ranges::any_of(holder.rawChildren(), [](const pv::Node::Ptr& piece) {
    const auto* text = dynamic_cast<const PVUI::RichText*>(piece.get());
    return text && !PVUI::markupTags(text->getText()).empty();
  });
}

// Building pieces must send none of these events, since they belong to taps on links. The fixed
// seed repeats the same texts on each run, and the failing text is printed.
TEST_F(ChatMarkup, RandomChatTextNeitherBreaksNorActs) {
  std::mt19937 random(1);
  HeardNames acted(EventType::MAP_GOTO_AND_STAY, EventType::TEAM_APPLY_TEAM_EVENT,
                   EventType::PUBLIC_OPEN_MODULE, EventType::PUBLIC_OPEN_VIEW,
                   EventType::TREASURE_RECORD_EXIST_TIME_EVENT);
  for (int round = 0; round < 2000; ++round) {
    const std::string talk = randomMarkup(random);
    // Every eighth round is laid out as a voice message, and the view type goes through 1, 2 and
    // 3.
    const std::string shown = chat(talk, {.contentWidth = 226,
                                          .voiceXOffset = round % 8 == 0 ? 90.0 : 0.0,
                                          .viewType = static_cast<ChatConfig::ViewType>(1 + round % 3)});
    // mendUtf8 leaves a valid string as it is, so equality shows that broken bytes were mended
    // before display.
    ASSERT_EQ(shown, pv::mendUtf8(shown)) << talk;
    ASSERT_FALSE(hasRichMarkup(*holder)) << talk;
    if (round % 100 == 0) app.step();
  }
  EXPECT_EQ(acted.take(), Texts{});
}

TEST_F(ChatMarkup, ARandomNoticeIsRefusedOnlyForAnOpenElement) {
  std::mt19937 random(2);
  for (int round = 0; round < 1000; ++round) {
    const std::string content = randomMarkup(random);
    // The last opening tag decides. With a closing tag anywhere after it the notice must be
    // accepted, and a lone closing tag leaves nothing open. Anything else that is malformed may
    // lose words but must not refuse the notice.
    const std::size_t last = content.rfind("<MsgObj>");
    const bool isOpen = last != content.npos && content.find("</MsgObj>", last) == content.npos;
    ASSERT_EQ(show(notice(content), {.contentWidth = 250, .isBroadcast = round % 2 == 0}) == REFUSED, isOpen)
        << content;
    if (round % 100 == 0) app.step();
  }
}

}  // namespace
