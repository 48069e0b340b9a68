/*
 * Puts finished message rows on a sheet above the running game, taps them and checks the events,
 * menus, tips and requests that follow. A record goes through the current channel to become a row,
 * add() stacks the rows downwards, and taps find them by name or caption. Server replies are
 * prepared before the taps that need them, and the journal tells what was requested or recorded.
 * The final class reuses the same helpers to fill the sheet with samples and take pictures.
 */
#include "GameTest.h"
#include "Heard.h"
#include "Lines.h"
#include "app/gamebase/item/ItemData.h"
#include "app/gamebase/pvui/basic/Widget.h"
#include "app/gamebase/queries/ChatQueries.h"
#include "app/managers/LayerManager.h"
#include "app/managers/ToolTipManager.h"
#include "app/modules/Chat/ChatEvents.h"
#include "app/modules/Chat/ChatUtils/ChatUtil.h"
#include "app/modules/Chat/ChatUtils/EventMsgCreator.h"
#include "app/modules/Chat/ChatUtils/NoticeEvents.h"
#include "app/modules/Chat/ChatUtils/SpeechUtil.h"
#include "app/modules/Date/DateEvents.h"
#include "app/modules/FirendSystem/FirendSystemCache.h"
#include "app/modules/Map/MapGotoEvents.h"
#include "app/modules/Player/MenuEvents.h"
#include "app/modules/Public/ViewEvents.h"
#include "engine/files/EngineUtil.h"
#include "engine/nodes/ColorLayer.h"
#include "schema/remote/command.h"
#include "schema/remote/entityupdate.h"

using namespace Lines;
using namespace ChatConfig;
using namespace EventType;

namespace {

/// Shows rows on a sheet that covers the game.
class MessageRows : public GameTest {
 protected:
  // The game must be entered first, since the sheet goes into its window layer. It swallows
  // touches so that a tap on a row does not reach the map below.
  void SetUp() override {
    enterGame(demoRole());
    sheet = PVUI::newWidget(
        {.width = 750, .height = 1334, .anchorPoint = {}, .touchEnabled = true, .swallowTouches = true});
    LayerManager::add2WindowLayer(sheet);
    clear();
  }
  // Removes the backdrop along with the rows, so it is added again, and the column returns to its
  // default place.
  void clear() {
    sheet->removeAllChildren();
    sheet->addChild(pv::make<pv::ColorLayer>(pv::Color{24, 30, 35}, pv::Size{750, 1334}));
    column(40, 638);
  }
  // Starts again at the top, so call it before adding the rows of that column.
  void column(double left, double width) {
    left_ = left;
    width_ = width;
    top_ = 1320;
  }
  void add(const MessageRow::Ptr& row) {
    // Leaves only this helper when the row is null; the test itself goes on.
    ASSERT_TRUE(row);
    // The position is the row's lower edge, so the height comes off first. A row 46 high moves the
    // top from 1320 to 1270.
    top_ -= row->height() + 4;
    // An own row is set against the right edge only in a layout with an avatar. In the default
    // column a row 300 wide starts at 40 + 638 - 300 = 378.
    const bool onTheRight = row->fromSelf && row->findByName("avatar");
    row->setPosition(onTheRight ? left_ + width_ - row->getContentSize().width : left_, top_);
    sheet->addChild(row);
  }
  void add(ChatRecord record) { add(rowOf(*channel, std::move(record))); }
  void showOnly(ChatRecord record) {
    clear();
    add(std::move(record));
  }
  // Counts over the whole journal, so a test that needs a difference must take a count beforehand.
  std::size_t count(const std::string& kind, const std::string& text) {
    return std::ranges::count_if(journal(), [&](const pv::Log::Entry& entry) {
      return entry.kind == kind && entry.text.find(text) != entry.text.npos;
    });
  }

  // Tests may assign another channel; rows added later are built by that one.
  std::shared_ptr<MessageChannel> channel = newChannel(Union, unionChatView);
  pv::Node::Ptr sheet;

 private:
  double left_ = 0, width_ = 0, top_ = 0;
};

// Uses an item that really is in the role's bag, because the line travels to the server and back
// before it is shown. The menu of an own row offers the information but not a friend request to
// oneself.
TEST_F(MessageRows, ALineFromTheServerShowsItsItemAndKnowsItsSender) {
  Heard received(CHAT_MSG);
  const auto& stack = standin::bagOf(demoRole()).stacks.front();
  EventDispatcher::dispatchEvent(CHAT_SEND_MESSAGE, {.content = formatText("看[3,%s]", stack.baseData.guid),
                                                     .chatType = ChatType::EChatTypeWorld});
  settle();
  ASSERT_FALSE(received.empty());
  add(received.back().record);
  EXPECT_TRUE(find<MessageRow>("message")->fromSelf);
  tap("message/" + ItemData(static_cast<int>(stack.baseData.wItemId)).getName());
  EXPECT_TRUE(ToolTipManager::getCurToolTip());
  ToolTipManager::hide();
  tap("message/avatar");
  EXPECT_TRUE(has("查看信息"));
  EXPECT_FALSE(has("加为好友"));
}

// Adding 2 to the power 40 leaves the lower 32 bits unchanged. A comparison cut to 32 bits would
// take both speakers for the player, while only the one with the full id may count.
TEST_F(MessageRows, AnOwnLineIsKnownByTheWholeId) {
  auto& player = Cache::playerCache().getEntityInfo();
  const std::int64_t namesake = player.actorId;
  player.actorId += 1LL << 40;
  for (const std::int64_t speaker : {player.actorId, namesake})
    EXPECT_EQ(rowOf(*channel, ChatLine::from(Protos::ServerSendChat{.actorId = speaker, .content = "在"}))
                  ->fromSelf,
              speaker == player.actorId);
  // A message by remote call names its sender through the entity id and not through an actorId, so
  // this way is checked separately.
  const Proto::Game::SChatMsg byRemoteCall{.fromPlayer = {.entityId = Cache::playerCache().getEntityId()},
                                           .content = "在"};
  EXPECT_TRUE(rowOf(*channel, ChatLine::from(byRemoteCall))->fromSelf);
}

TEST_F(MessageRows, TheLinksOfAPlayerActWhenTapped) {
  Heard walks(MAP_GOTO_AND_STAY);
  Heard applications(TEAM_APPLY_TEAM_EVENT);
  add(line(tag("COORD,1,7,25") + tag("W_V,入队") + tag("COORD,404,-9,30000") + "[3,9]"));
  wait();
  // Showing the links must not start a walk; only the tap does.
  EXPECT_TRUE(walks.empty());
  tap("柳汀村[7,25]");
  ASSERT_EQ(walks.size(), 1u);
  EXPECT_EQ(walks[0].tile, (MapPoint{1, 7, 25}));
  EXPECT_TRUE(walks[0].showPointSign && walks[0].triggerByUser);
  tap("柳汀村[-9,30000]");  // an unknown map has the name of the current one
  wait();
  tap("入队");
  // The application goes to the player who wrote the line.
  EXPECT_EQ(applications.at(0).entityId, player().entityId);
  tap("message/紫电剑");
  EXPECT_EQ(ToolTipManager::getCurToolTip()->getTipType(), ToolTipType::EQUIP_COMP_TIP);
}

TEST_F(MessageRows, TheLinksOfANoticeActWhenTapped) {
  Heard walks(MAP_GOTO_AND_STAY);
  // The caption is the last field, so the same tap works for each kind of element. The row is
  // shown alone to keep the caption unique on the sheet.
  const auto follow = [this](const std::string& fields, const std::string& msgKey = "") {
    showOnly(notice(tag(fields + ",点这里"), msgKey));
    run(0.3);
    tap("点这里");
  };
  follow("MAPPOINT,1,7,25");
  follow("CONVEYPOINT,1,8,24");
  // With this key the link leads to a map and not to a tile. On the current map it only tells the
  // player so; for map 2000 the walk gets -1, -1 as its tile. That is why four taps give three
  // walks.
  follow("MAPPOINT,1,7,25", "call_boss_in_cross");
  EXPECT_TRUE(has("你已经在这张地图上了"));
  follow("MAPPOINT,2000,7,25", "call_boss_in_cross");
  ASSERT_EQ(walks.size(), 3u);
  EXPECT_EQ(walks[0].tile, (MapPoint{1, 7, 25}));
  EXPECT_EQ(walks[1].tile, (MapPoint{1, 8, 24}));
  EXPECT_EQ(walks[2].tile, (MapPoint{2000, -1, -1}));

  Heard replies(DATE_PARTNER_REPLY);
  follow("DATE");
  // 77 is the first player of the notice.
  EXPECT_EQ(replies.at(0).actorId, 77);

  Heard opened(PUBLIC_OPEN_MODULE);
  follow("CHARGE");
  EXPECT_EQ(opened.at(0).moduleType, ModuleType::RECHARGE);

  HeardNames treasure(TREASURE_RECORD_EXIST_TIME_EVENT);
  Heard transfers(TREASURE_GOTO_TRANSFER_EVENT);
  follow("EnterCrossTreasureCopy,5");
  EXPECT_EQ(treasure.take().size(), 1u);
  // The element's fields are handed on unchanged, with its name and its caption.
  EXPECT_EQ(transfers.at(0).fields, (Texts{"EnterCrossTreasureCopy", "5", "点这里"}));

  Heard closed(CLOSE_CHAT_VIEW);
  follow("JOINT");
  // A tap 0.3 seconds after the row appears has no effect yet. After another 0.6 seconds the first
  // of two taps closes the chat and the second adds nothing.
  EXPECT_TRUE(closed.empty());
  wait(0.6);
  tap("点这里");
  tap("点这里");
  EXPECT_EQ(closed.size(), 1u);
}

TEST_F(MessageRows, ThePlayerMenuOffersWhatFitsAndCarriesItOut) {
  // Asks for the menu's captions directly, which shows their order and what is absent.
  const auto captions = [](const ChatUtil::MenuOptions& options) {
    std::string all;
    for (const auto& item : ChatUtil::getChatMenuItemData(player(), options))
      all += item.caption.text() + " ";
    return all;
  };
  add(notice(tag("PLAYER,0")));
  HeardNames chosen(LOOK_INFO_OPEN_MODULE_EVENT, MAIL_OUT_WRITE_EVENT, FLOWER_OPEN_GIVE_EVENT,
                    TEAM_INVITE_PLAYER_EVENT, FRIEND_APPLY_FRIEND, FRIEND_ADD_IN_BACK_LIST,
                    MARRY_PROPOSE_OPEN, OPEN_CHAT_VIEW);
  // The proposal entry depends on this answer, which comes from another feature through the
  // queries.
  featureQueries<ChatQueries>().canPropose.answer(true);
  const std::pair<const char*, const char*> entries[] = {{"查看信息", "LOOK_INFO_OPEN_MODULE_EVENT"},
                                                         {"发送邮件", "MAIL_OUT_WRITE_EVENT"},
                                                         {"赠送鲜花", "FLOWER_OPEN_GIVE_EVENT"},
                                                         {"邀请组队", "TEAM_INVITE_PLAYER_EVENT"},
                                                         {"加为好友", "FRIEND_APPLY_FRIEND"},
                                                         {"拉入黑名单", "FRIEND_ADD_IN_BACK_LIST"},
                                                         {"求婚", "MARRY_PROPOSE_OPEN"},
                                                         {"私聊", "OPEN_CHAT_VIEW"}};
  for (const auto& [caption, event] : entries) {
    tap("message/石头");
    tap(caption);
    // Exactly one event may follow each choice. take() also empties the list for the next entry.
    EXPECT_EQ(chosen.take(), Texts{event});
    wait();
  }

  // A friend is no longer offered a friend request, and the friend list also leaves out the
  // private chat. Once the player is blacklisted that entry goes as well, and a non-empty
  // inheritance text adds one of its own.
  Cache::firendSystemCache().addFirendInfo({.actorId = 77, .name = "石头"});
  EXPECT_EQ(captions({.isInFriendList = true}), "查看信息 发送邮件 赠送鲜花 邀请组队 拉入黑名单 求婚 ");
  Cache::firendSystemCache().addBlackInfo({77, "石头"});
  featureQueries<ChatQueries>().getInheritDesc.answer("传功");
  EXPECT_EQ(captions({.isInPrivateChatList = true}),
            "查看信息 发送邮件 赠送鲜花 邀请组队 传功 移出列表 求婚 ");
}

TEST_F(MessageRows, AVoiceIsFetchedOnceAndThenHeard) {
  int status = 404;
  answer(given.agent.speechDownloadURL,
         [&](const auto&) { return pv::Http::Answer{.status = status, .body = "x"}; });
  // The record is kept so that it can be parsed a second time at the end.
  const auto message = std::make_shared<ChatRecord>(voice("file&r&audio&12&你好"));
  add(channel->parseMessage(message));
  EXPECT_EQ(find("voice_bar")->getContentSize().width, 127);
  EXPECT_TRUE(has("unread"));
  // The status changes after each tap: the first gets 404, the second fetches the file with 200
  // and the third plays what is stored. Three taps therefore make two requests.
  for (const int next : {200, 200, 200}) {
    tap("voice_bar");
    wait();
    status = next;
  }
  EXPECT_EQ(count("request", "down_voice"), 2u);
  EXPECT_FALSE(has("unread"));
  // A new row from the same record has no mark either, so having been heard is kept with the
  // record and not with the row.
  EXPECT_FALSE(channel->parseMessage(message)->findByName("unread"));
}

// Both messages name the same file but different audio. Two files on disk show that the second was
// stored beside the first.
TEST_F(MessageRows, AVoiceCannotReplaceAnotherByItsFileName) {
  answer(given.agent.speechDownloadURL,
         [](const auto&) { return pv::Http::Answer{.status = 200, .body = "x"}; });
  for (const char* talk : {"file&r&genuine&12&", "file&r&forged&12&"}) {
    showOnly(voice(talk));
    tap("voice_bar");
    wait();
  }
  EXPECT_EQ(EngineUtil::filesBelow(SpeechUtil::getDownloadDir()).size(), 2u);
}

// A path in either id, a missing fifth field and a foreign address all lead to a length of zero
// and no request.
TEST_F(MessageRows, AnInvalidVoiceFetchesNothing) {
  for (const char* talk :
       {"../x&r&audio&3&", "file&r&../x&3&", "file&r&audio&3", "http://elsewhere/x|3000"}) {
    showOnly(voice(talk));
    EXPECT_TRUE(has("0\"")) << talk;
    tap("voice_bar");
    wait();
  }
  EXPECT_EQ(count("request", "voice") + count("request", "elsewhere"), 0u);
  showOnly(voice("file&r&audio&-1&"));
  EXPECT_TRUE(has("0\""));
  // The bar grows with the length, so an absurd number must still leave the row narrower than the
  // column.
  showOnly(voice("file&r&audio&99999&"));
  EXPECT_LT(find("message")->getContentSize().width, 638);
}

// The row is still on the sheet when the channel has gone. Its taps must do no harm, and the menu
// that needs the channel does not open.
TEST_F(MessageRows, ARowOutlivesItsChannel) {
  add(voice("file&r&audio&12&你好"));
  channel.reset();
  tap("voice_bar");
  tap("message/avatar");
  EXPECT_FALSE(has("查看信息"));
}

TEST_F(MessageRows, TheVoiceButtonRecordsOnlyALongPress) {
  using enum pv::TouchPhase;
  // Compares the journal before and after, so earlier recordings do not count. The wait after the
  // release gives delayed work time to run.
  const auto hold = [this](double seconds, pv::TouchPhase end = Ended) {
    const std::size_t before = count("sdk", "record");
    ChatUtil::sendVoiceMessage(Began);
    run(seconds);
    ChatUtil::sendVoiceMessage(end);
    wait(0.6);
    return count("sdk", "record") > before;
  };
  answer(given.agent.speechUploadURL, [](const auto&) { return pv::Http::Answer{.status = 500}; });
  // The combined channel is active at first and takes no voice; the large view opened next does.
  EXPECT_FALSE(hold(0.6));
  EXPECT_TRUE(has("综合频道不能发送语音"));
  EventDispatcher::dispatchEvent(OPEN_CHAT_VIEW, {.viewType = largeChatView});
  // The order of the presses matters. 0.3 seconds is no long press, 0.6 seconds so soon after it
  // is turned down as too fast, and 0.8 seconds records but is too short to send.
  EXPECT_FALSE(hold(0.3));
  EXPECT_FALSE(hold(0.6));
  EXPECT_TRUE(has("操作太快了，请稍候"));
  EXPECT_TRUE(hold(0.8));
  EXPECT_TRUE(has("说话时间太短"));
  wait();
  EXPECT_TRUE(hold(2, Cancelled));
  // A cancelled recording sends nothing. The next one is uploaded once and, though the server
  // answers 500, not tried again.
  EXPECT_EQ(count("request", "up_voice"), 0u);
  EXPECT_TRUE(hold(2));
  EXPECT_EQ(count("request", "up_voice"), 1u);
}

// Follows an experience gain from the server's attribute update to the CHAT_MSG event, then shows
// the record that arrived.
TEST_F(MessageRows, GainsReachTheChatAsEventNotices) {
  Heard received(CHAT_MSG);
  using namespace Proto::Public;
  demoRole().push(Proto::Command::EGateCommand::ECmdGateRoleUpdate,
                  SSeqAttributeUpdate{.updates = {{EEntityAttribute::EAttributeExperienceAdd, 7}}});
  settle();
  ASSERT_FALSE(received.empty());
  add(received.back().record);
  EXPECT_TRUE(has("message/点经验"));
}

// Pictures

class MessageRowsScreens : public MessageRows {
 protected:
  // Adds to whatever channel and column are current, which lets one set of samples serve several
  // views.
  void addLines() {
    ChatLine elder = line("晚上八点帮会宴席，都来啊#03");
    elder.extend = {"3#"};
    elder.plat_vip = 1;
    add(elder);
    ChatLine own = line("好，我带一坛酒去", myself());
    own.extend = {"5#"};
    add(own);
    add(line("刚在旧磨坊得了[3,9]，还有几瓶[3,10]，有谁要吗#12#21"));
    add(line("渡口的灰獾又下山了，菜畦全给拱坏了，哪位大侠得空来帮一把", myself()));
    add(line(tag("COORD,1,7,25"), player(), ChatType::EChatTypeSendPos));
    add(line("掷出了88点", myself(), ChatType::EChatTypeGuildRoll));
    add(line(tag("HTMLCOLOR,#ff9a2e,三缺一") + tag("W_V,申请入队"), player(), ChatType::EChatTypeTrumpet));
    add(voice("f&r&a&12&我在村口等你"));
    add(voice("f&r&a&3&", myself()));
    add(line(tag("REDMONEY")));
  }
  void addNotices() {
    add(notice("天色将晚"));
    add(notice(tag("PLAYER,0") + "与" + tag("PLAYER,1") + "在" + tag("COPY,旧磨坊") + "击败了" +
               tag("BOSS,灰獾") + "，得到" + tag("ITEM,21011") + tag("JOINT,我也要去")));
    add(notice(tag("GUILD,1,2,听雨楼") + "召来了" + tag("COLOR,5,铁背山猪") +
               tag("MAPPOINT,1,7,25,前往村口")));
    add(notice(tag("PLAYER,1") + "邀你" + tag("HTMLCOLOR,#ff9ecb,同游柳汀") + tag("DATE,接受邀请")));
    add(notice("宝库已经开启" + tag("EnterCrossTreasureCopy,1,进入宝库") + "或" +
               tag("CONVEYPOINT,1,7,25,传送过去")));
    add(notice("首充有礼" + tag("CHARGE,去看看") + tag("NL,活动到本月底为止，每位大侠限领一次，过期不候")));
    // Dereferencing is valid because only an amount of zero gives no notice.
    add(*EventMsgCreator::createItemEventMsg(ItemData(SWORD), 1));
    add(EventMsgCreator::createExperienceMsg(1200));
  }
};

TEST_F(MessageRowsScreens, GuildView) {
  addLines();
  add(line(tag("REDMONEY"), myself()));
  shoot("chat/rows_guild");
  clear();
  addNotices();
  // Built without a channel, as an event row, while the private lines below use their own parser.
  add(MessageChannel::parseEvent(
      *EventMsgCreator::createMoneyMsg(Proto::Public::EPriceUnit::EPriceUnitGoldBind, -20)));
  for (const ChatLine& said :
       {line("在吗#05"), line(tag("COORD,1,7,25"), myself(), ChatType::EChatTypeSendPos),
        voice("f&r&a&8&我这就过来，你先别走开，等我把菜收完")})
    add(channel->parseChatPrivate(std::make_shared<ChatLine>(said)));
  shoot("chat/rows_notices_and_private");
}

TEST_F(MessageRowsScreens, LargeAndSmallView) {
  // Both channels live to the end of the test, so the rows of the first keep working while the
  // second is in use.
  const auto large = newChannel(World, largeChatView), small = newChannel(World, smallChatView);
  channel = large;
  column(10, 385);
  addLines();
  channel = small;
  // The first column ends at 395 and this one at 735, so both fit the sheet of 750.
  column(425, 310);
  addLines();
  addNotices();
  shoot("chat/rows_large_and_small");

  clear();
  channel = large;
  column(10, 385);
  addNotices();
  double top = 1200;
  // Draws the tab once without a given size and once at 105 by 50, each pair 100 below the last.
  for (const auto& size : {std::optional<pv::Size>(), std::optional<pv::Size>({105, 50})}) {
    const auto [normal, selected] = ChatUtil::largeChatViewTabBars({.name = "世界", .scale9Size = size});
    normal->setPosition(480, top);
    selected->setPosition(600, top);
    sheet->addChild(normal);
    sheet->addChild(selected);
    top -= 100;
  }
  shoot("chat/rows_large_notices");
}

TEST_F(MessageRowsScreens, MenuAndItem) {
  add(line("刚刚在旧磨坊里面得了一把[3,9]"));
  tap("message/avatar");
  wait();
  shoot("chat/player_menu");
  // Hidden first so that the menu is not in the second picture.
  PVUI::ContextMenu::hide();
  tap("message/紫电剑");
  wait();
  shoot("chat/item_link");
}

}  // namespace
