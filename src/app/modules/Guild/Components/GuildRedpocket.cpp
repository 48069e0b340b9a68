/*
 * Runs the red packet window with its three pages: the guild's packets, those to send and those to
 * grab. `setUp` asks the server for both kinds of state and at once builds what the configuration
 * alone can fill. `updateView` then redraws either the guild's packets or the grab list, the log
 * and the day's counters, depending on the `Update` it gets. Rows send their requests through
 * `GuildController`, and state is read from `guildCache`, except for the guild's rows, which are
 * kept in `guildRows_` to be updated in place.
 */
#include "app/modules/Guild/Components/GuildRedpocket.h"

#include <algorithm>

#include "app/common/Lang.h"
#include "app/gamebase/item/ItemDetails.h"
#include "app/gamebase/pvui/basic/richText/RichText.h"
#include "app/gamedefine/client/NameList.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/gamedefine/server/SystemParamDef.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Guild/Components/GuildWidgets.h"
#include "app/modules/Guild/GuildController.h"
#include "app/modules/Public/ViewEvents.h"
#include "config/EntryAt.h"
#include "config/Items.h"
#include "engine/widgets/ScrollView.h"

namespace Protos {

/// Others take shares all the time.
static bool isSameEntry(const CommGuildPlayerPacketData& a, const CommGuildPlayerPacketData& b) {
  // The sid alone tells entries apart, so a packet whose `drawCount` or `flag` has changed still
  // counts as the same one. It stands in the namespace of its type so that argument-dependent
  // lookup can find it.
  return a.sid == b.sid;
}

}  // namespace Protos

using Cache::guildCache;
using Lang::ClientTexts;

namespace {

// Tabs count from 1, so the last one, GRAB, also serves as their number.
enum Tab { GUILD = 1, SEND, GRAB };
constexpr LayoutTabs TABS = GuildWidgets::tabs(GRAB);
// In the order of `Tab`; a tab's page is at its number less 1.
constexpr const char* PAGES[] = {"redPocketInfo", "sendRedPocket", "getRedPocket"};
constexpr pv::Color NOT_READY{0x78, 0x78, 0x78};

// May be null for a kind that the configuration lacks, so callers need a fallback.
const PlayerPacketRow* playerPacket(int kind) {
  return config::entryAt(GuildCache::getRedPocketConfig().playerPacket, kind);
}

// Level 1 stands in while the player's own guild data hasn't come, so that the list can be built
// when the window opens.
const std::vector<GuildPacketRow>& guildPackets() {
  const auto* info = guildCache().getOwnGuildInfo();
  return GuildCache::getRedPocketConfig().packetsOf(info ? info->level : 1);
}

void showKind(const Layout& row, const GuildPacketRow& kind) {
  row.setPicture("img_money", ResDefine::getCoinPath(kind.type));
  row.setPicture("img_money2", ResDefine::getCoinPath(kind.type));
  row.setText("txt_name", kind.name);
}

// Sending

void showGain(const Layout& row, const std::vector<Cost>& gains) {
  using Define::EAwardType;
  std::string counts;
  // Both are hidden first, so a kind with no gain that can be shown has neither picture, and its
  // count is empty.
  row.setVisible("panel_item", false);
  row.setVisible("img_gain", false);
  for (const Cost& gain : gains) {
    const bool isItem = gain.type == EAwardType::qatItem;
    // Gains other than items, money and yuanbao are left out, of the count too.
    if (!isItem && gain.type != EAwardType::qatMoney && gain.type != EAwardType::qatYuanbao) continue;
    counts += "x" + std::to_string(gain.count);
    row.setVisible("panel_item", isItem);
    row.setVisible("img_gain", !isItem);
    if (!isItem) {
      row.setPicture("img_gain", ResDefine::getCoinPath(gain.type));
      continue;
    }
    // An item missing from the configuration falls back to icon 0 and frame 0.
    const ItemRow* item = srditemReader::getItemConfig(gain.id);
    row.setPicture("img_icon", ResDefine::getItemPath(item ? item->icon : 0));
    row.setPicture("img_frame", ResDefine::getItemImgFrame(item ? item->color : 0));
    row.onTap("panel_item", [id = gain.id] { PVUI::showItemPreview(id); });
  }
  row.setText("txt_gain", counts);
}

void fillSendRow(const Layout& row, const PlayerPacketRow& kind, int number) {
  // `front` on an empty list is undefined, so a kind without a price gets a default `Cost`.
  const Cost cost = kind.consume.empty() ? Cost{} : kind.consume.front();
  showKind(row, kind);
  showGain(row, kind.gain);
  row.setText("txt_count", kind.count);
  row.setPicture("img_cost", ResDefine::getCoinPath(cost.type));
  row.setText("txt_cost", cost.count);
  row.setVisible("img_vip", kind.vipLimit > 0);
  row.setText("txt_vip", ClientTexts("guild_pocket_vip_limit", kind.vipLimit));
  // `number` is the row's place in the configuration, counted from 1, and is what the server is
  // told to send.
  row.onTap("btn_send", [number] { GuildController::get().reqSendGuildPlayerPacket(number); });
}

// Grabbing

void grab(std::uint32_t sid) {
  // At the day's limit the tap ends in a tip: no window opens and nothing is requested.
  const std::size_t limit = static_cast<std::size_t>(GuildCache::getRedPocketConfig().obtainCount);
  if (guildCache().getPlayerRecordInfo().size() >= limit)
    return MsgManager::showRollTipsMsg(ClientTexts("guild_today_is_max"));
  // The window opens before the request goes out, so it is already there, still closed, when the
  // answer comes.
  openDimmedView(UIMap::GUILD_POCKET_OPEN);
  GuildController::get().reqGetGuildPlayerPacket(sid);
}

void fillGrabRow(const Layout& row, const Protos::CommGuildPlayerPacketData& packet) {
  const PlayerPacketRow* kind = playerPacket(packet.type);
  // Shares drawn out of all, such as 3/10. An unknown kind shows 0 as its total.
  row.setText("txt_num", formatText("%s/%s", packet.drawCount, kind ? kind->num : 0));
  row.setText("txt_name", packet.name);
  row.setPicture("btn_get", packet.flag ? ResDefine::GUILD_HAS_GET_BTN_PATH : ResDefine::COMMON_BTN_NORMAL6);
  row.setPicture("img_get", packet.flag ? ResDefine::GUILD_HAS_GET_PATH : ResDefine::GUILD_NOT_GET_PATH);
  // The values are copied into the handler because `packet` belongs to a list that
  // `updateGrabList` drops when it returns.
  row.onTap("btn_get", [sid = packet.sid, isTaken = packet.flag] {
    if (!isTaken) grab(sid);
  });
}

}  // namespace

GuildRedpocket::GuildRedpocket() : Screen(ResDefine::GUILD_RED_POCKET_LAYOUT) {}

void GuildRedpocket::setUp(const std::any&) {
  GuildController::get().reqGuildPacketInfo();
  GuildController::get().reqGuildPlayerPacketInfo();
  const auto& time = GuildConfig::rules().sendTime;
  ui.onTap("close", [this] { closeView(); });
  ui.setText("txt_time", ClientTexts("guild_pocket_send_time", time.at(0), time.at(1)));
  TABS.onTap(ui, [this](int tab) { selectTab(tab); });
  selectTab(GUILD);
  buildSendList();
  buildGuildList();
}

void GuildRedpocket::selectTab(int tab) {
  TABS.select(ui, tab);
  // Shows the page of the chosen tab and hides the other two.
  for (int page = GUILD; page <= GRAB; ++page) ui.setVisible(PAGES[page - 1], page == tab);
}

void GuildRedpocket::updateView(const std::any& values) {
  if (!values.has_value()) return;
  // News of the guild's packets touches that page alone; the counters below belong to the packets
  // of members.
  if (valuesOf<Update>(values) == Update::guildPocket) return updateGuildList();
  updateGrabList();
  updateLog();
  const RedPacketRules& rules = GuildCache::getRedPocketConfig();
  const auto& today = guildCache().getPocketCount();
  // What is left for today: with 5 allowed and 2 sent the text gets 3 and 5.
  ui.setText("txt_sendTimes",
             ClientTexts("guild_pocket_times", rules.sendCount - today.sent, rules.sendCount));
  ui.setText("txt_getTimes",
             ClientTexts("guild_get_pocket_time", rules.obtainCount - today.taken, rules.obtainCount));
}

/// Until the server tells their state the packets are grey and can't be touched.
void GuildRedpocket::buildGuildList() {
  // The kept rows must match the ones on screen in number and order, so they are dropped before
  // the list is built anew.
  guildRows_.clear();
  ui.setRows(
      "ScrollView_info", guildPackets(),
      {.layout = ResDefine::GUILD_RED_POCKET_ITEM_LAYOUT_PATH, .height = 290, .columns = 2, .width = 296},
      [this](const Layout& row, const GuildPacketRow& kind) {
        showKind(row, kind);
        row.setText("txt_count", kind.count);
        row.setText("txt_num", formatText("0/%s", kind.num));
        row.setVisible("img_get", false);
        row.setColor("img_pocket", NOT_READY);
        guildRows_.push_back(row);
      });
}

void GuildRedpocket::updateGuildList() {
  const auto& packets = guildCache().getGuildPocketInfo();
  // The guild has risen, or the player has just joined it.
  if (guildRows_.size() != guildPackets().size()) buildGuildList();
  // The server's list and the rows may differ in length. With 3 packets and 4 rows the last row
  // stays as it was built.
  for (std::size_t i = 0; i < std::min(packets.size(), guildRows_.size()); ++i) {
    const Layout& row = guildRows_[i];
    const auto& packet = packets[i];
    // The kind comes from the packet's own type, not from its place. With an unknown type the row
    // keeps the name and pictures it had.
    if (const GuildPacketRow* kind = config::entryAt(guildPackets(), packet.packetTy)) showKind(row, *kind);
    // The mark shows on a packet that the player has taken or that has no shares left. If both
    // hold, the picture for an empty one wins.
    row.setVisible("img_get", packet.flag || packet.num == 0);
    row.setPicture("img_get",
                   packet.num == 0 ? ResDefine::GUILD_POCKET_ALL_GET : ResDefine::GUILD_HAS_GET_PATH);
    row.setText("txt_count", packet.total);
    row.setText("txt_num", formatText("%s/%s", packet.num, packet.amount));
    row.setColor("img_pocket", PVUI::COLOR_WHITE);
    row.onTap("img_pocket", [isTaken = packet.flag, type = packet.packetTy] {
      if (isTaken) return;
      openDimmedView(UIMap::GUILD_POCKET_OPEN);
      GuildController::get().reqGetGuildPacket(type);
    });
  }
}

void GuildRedpocket::buildSendList() {
  int number = 0;
  // The rows' function holds `number` by reference, so it has to run within this call and in the
  // order of the configuration.
  ui.setRows("ScrollView_send", GuildCache::getRedPocketConfig().playerPacket,
             {.layout = ResDefine::GUILD_SEND_POCKET_LAYOUT_PATH, .height = 196},
             [&](const Layout& row, const PlayerPacketRow& kind) { fillSendRow(row, kind, ++number); });
}

/// Lists the packets of members. Those that can still be grabbed come first.
void GuildRedpocket::updateGrabList() {
  // A copy, so that sorting leaves the cache's order alone. `false` sorts before `true`: sids 7
  // and 9 not yet taken come before a taken 3.
  auto packets = guildCache().getPlayerPocketInfo();
  std::ranges::sort(packets, {}, [](const auto& packet) { return std::pair(packet.flag, packet.sid); });
  ui.setRows("ScrollView_get", packets, {.layout = ResDefine::GUILD_PLAYER_POCKET_LAYOUT_PATH, .height = 96},
             fillGrabRow);
}

void GuildRedpocket::updateLog() {
  std::vector<std::string> lines;
  for (const auto& record : guildCache().getPlayerRecordInfo()) {
    // Records of type 0 get no line, so a log of nothing else shows `no_log`.
    if (record.ty == 0) continue;
    const PlayerPacketRow* kind = playerPacket(record.ty);
    lines.push_back(ClientTexts("guild_pocket_record", literal(record.name), record.count,
                                Define::AWARDITEMNAMELIST[kind ? kind->type : 0]));
  }
  ui.setVisible("no_log", lines.empty());
  constexpr double lineHeight = 34;
  const auto view = ui.get<pv::ScrollView>("ScrollView_log");
  view->removeAllChildren();
  view->setInnerContainerSize({view->getContentSize().width, lineHeight * static_cast<double>(lines.size())});
  // Lines are laid from the top down, starting at the height that the view reports. At 340 the
  // first stands at 306 and the second at 272.
  double y = view->getInnerContainerSize().height;
  for (const std::string& line : lines)
    view->addChild(PVUI::newRichText({.x = 12,
                                      .y = y -= lineHeight,
                                      .anchorPoint = PVUI::POINT_LEFT_BOTTOM,
                                      .text = line,
                                      .style = {.font = ResDefine::MINI_CHUHEI_TTF, .size = 22}}));
}
