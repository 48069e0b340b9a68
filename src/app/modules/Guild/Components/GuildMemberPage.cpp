/*
 * Members from the guild cache are listed with their post, power, contribution and state. The
 * arrows sort the cache, and the list follows when `refill` reads it again. A tap on another
 * member opens a menu, which is told the posts of both players. The player's own row is marked and
 * opens nothing.
 */
#include "app/modules/Guild/Components/GuildMemberPage.h"

#include "app/common/TimeUtil.h"
#include "app/common/langReader.h"
#include "app/gamebase/pvui/custom/LayoutRows.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Guild/Components/GuildOperate.h"
#include "app/modules/Guild/Components/GuildWidgets.h"
#include "app/modules/Player/PlayerCache.h"

using Cache::guildCache;
using langReader::getString;
using Member = GuildCache::Member;

namespace {

// The widest that the text of the state may be before `fillRow` shrinks it.
constexpr double STATE_WIDTH = 144;
constexpr pv::Color ONLINE{0x6f, 0xdc, 0x7c}, OFFLINE{0xb0, 0x8a, 0x5c};

// `mPos` is the post of the player himself and `hPos` that of the member tapped. While the record
// of his own guild is missing, his post is given as 0.
void openMenu(const Member& member, pv::Point place) {
  const auto* info = guildCache().getOwnGuildInfo();
  GuildOperate::open({.type = GuildOperate::Type::member,
                      .id = member.data.actorId,
                      .name = member.data.name,
                      .mPos = info ? info->pos : 0,
                      .hPos = member.data.pos,
                      .clickPos = place});
}

}  // namespace

GuildMemberPage::GuildMemberPage() : Component("0_UIEdit/guild_member_page.layout") {}

void GuildMemberPage::setUp() {
  // The template holds `this`, and the page in turn owns the list, so the rows are filled with the
  // page's own `fillRow`.
  list_ = PVUI::newTileList<Member>(
      {.height = ui.get("ScrollView")->getContentSize().height,
       .colCount = 1,
       .itemTemplate = PVUI::rowsFrom<Member>(
           ResDefine::GUILD_MEMBER_LAYOUT_PATH,
           [this](const Layout& row, const Member& member) { fillRow(row, member); })});
  ui.setChild("ScrollView", list_);
  const auto sortBy = [this](const char* arrow, GuildMemberSort kind) {
    // `kind` is copied into the handler, which runs long after `sortBy` has returned.
    GuildWidgets::onSortTap(ui, arrow, [kind](SortDirection to) { guildCache().sortMemberList(kind, to); });
  };
  sortBy("arrow_power", GuildMemberSort::fight);
  sortBy("arrow_contribute", GuildMemberSort::contribution);
  sortBy("arrow_state", GuildMemberSort::online);
  refill();
}

void GuildMemberPage::refill() {
  list_->setDataProvider(guildCache().getMemberList());
  PVUI::showFerryBelow(ui, *list_);
}

void GuildMemberPage::fillRow(const Layout& row, const Member& member) const {
  const auto& data = member.data;
  const bool isSelf = data.actorId == Cache::playerCache().getActorId();
  row.setVisible("img_self", isSelf);
  row.setVisible("img_offLine", !member.isOnline);
  row.setText("txt_lv", "Lv." + std::to_string(data.level));
  row.setText("txt_job", GuildWidgets::postName(data.pos));
  row.setText("txt_name", data.name);
  row.setText("txt_power", data.fight);
  row.setText("txt_contribute", data.total_contrib);
  // offline for %s
  row.setText("txt_state", member.isOnline
                               ? getString(2082117)  // online
                               : getString(2082118, TimeUtil::getFormatOffsetTime(data.lastLogoutTime)));
  const auto state = row.get("txt_state");
  // The width is known only once the text is set, so this must come after it. A text 180 wide is
  // scaled by 144 / 180 = 0.8. A shorter one gets 1.0, which also undoes an earlier shrinking of
  // the same row.
  state->setScale(std::min(1.0, STATE_WIDTH / state->getContentSize().width));
  row.setColor("txt_state", member.isOnline ? ONLINE : OFFLINE);
  // The member is copied whole, so the menu can still be opened if the cache has replaced its list
  // since the row was filled.
  row.onTapAt("img_bg", [isSelf, member](pv::Point place) {
    if (!isSelf) openMenu(member, place);
  });
}
