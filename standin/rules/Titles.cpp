// Titles: owning, activating, displaying and expiring. Other rules grant one as an award of kind `qatTitle`.
#include "config/Titles.h"

#include "Rules.h"
#include "rules/Mails.h"
#include "schema/binary/title.h"

namespace standin {
namespace {

constexpr std::uint32_t SECONDS_A_DAY = 24 * 60 * 60;
constexpr int SWITCH_ON = 1;  // the `type` of both requests

/// The displayed title is the role's property `P_JINGJIE_TITLE`.
struct Titles {
  std::vector<CommTitleData> owned;
  std::uint32_t active = 0;
  int power = 0;  // what they have added to the role's
  SAVED(Titles, owned, active, power);

  // Points into `owned`, so adding or erasing a title can leave it dangling.
  CommTitleData* find(std::uint32_t id) {
    const auto title = std::ranges::find(owned, id, &CommTitleData::id);
    return title == owned.end() ? nullptr : &*title;
  }
};

enum Sign { REMOVE = -1, APPLY = 1 };

// The member pointer picks the row's list: `obtain` for owning a title, `active` for having it on.
// An id without a row changes nothing.
void changeBonuses(Role& role, std::uint32_t titleId, std::vector<AttrValue> Title::*list, Sign sign) {
  if (const Title* title = titleReader::find(titleId)) addAttributes(role, title->*list, sign);
}

/// Older saves have titles that added nothing.
void updatePower(Role& role) {
  // Counts the total afresh and adds only the difference from the last one. If 120 was stored and
  // the titles now come to 150, the role gains 30, and a second call adds 0. It must follow each
  // change of `owned` or `active`.
  auto& titles = role.state<Titles>();
  int power = 0;
  const auto count = [&power](std::uint32_t titleId, std::vector<AttrValue> Title::*list) {
    if (const Title* title = titleReader::find(titleId))
      power += static_cast<int>(propCfgsReader::getPower(title->*list));
  };
  for (const CommTitleData& title : titles.owned) count(title.id, &Title::obtain);
  count(titles.active, &Title::active);
  const int change = power - std::exchange(titles.power, power);
  addAttributes(role, {{number(PropertyIndex::P_FIGHT_VALUE), change}});
}

// An id of 0 means that no title is on. The exchange stores the new id and hands back the old one,
// whose bonuses have to go; for the same id the two changes cancel out.
void setActive(Role& role, std::uint32_t titleId) {
  changeBonuses(role, std::exchange(role.state<Titles>().active, titleId), &Title::active, REMOVE);
  changeBonuses(role, titleId, &Title::active, APPLY);
  updatePower(role);
}

// A title can be active, displayed, both or neither, so each is undone on its own. The power is
// updated again after the erasing, because `setActive` still counts the title as owned and doesn't
// run for an inactive one.
void lose(Role& role, std::uint32_t titleId) {
  auto& titles = role.state<Titles>();
  if (titles.active == titleId) setActive(role, 0);
  if (role.actor.jingjieTitle == titleId) setProperty(role, PropActor::P_JINGJIE_TITLE, 0);
  changeBonuses(role, titleId, &Title::obtain, REMOVE);
  std::erase_if(titles.owned, [titleId](const CommTitleData& title) { return title.id == titleId; });
  updatePower(role);
  role.send(ServerSendLostTitle{.titleId = titleId});
  if (const Title* row = titleReader::find(titleId))
    sendMail(role, {.sender = "村长杜守田",
                    .title = "称号到期",
                    .text = "“" + row->name + "”的期限到了，称号已经收回。牌子旧了，情分还在。"});
}

/// Takes the title away once its time is up. An offline role's titles are checked at its next entry.
void watchExpiry(Role& role, std::uint32_t titleId) {
  const CommTitleData* title = role.state<Titles>().find(titleId);
  // The timer carries only the id and looks again when it fires: a title that is gone ends the
  // watch, and one extended meanwhile is waited for anew. A time of 0 never runs out.
  if (!title || title->time == 0 || !role.isOnline()) return;
  if (title->time <= shortTime()) return lose(role, titleId);
  role.after(title->time - shortTime(), [titleId](Role& owner) { watchExpiry(owner, titleId); });
}

/// A timed title that is owned already is extended.
void grant(Role& role, const Cost& award) {
  const Title* row = titleReader::find(award.id);
  if (!row) throw pv::Error("there is no title " + std::to_string(award.id));
  auto& titles = role.state<Titles>();
  const auto titleId = static_cast<std::uint32_t>(row->id);
  if (!titles.find(titleId)) {
    titles.owned.push_back({.id = titleId});
    changeBonuses(role, titleId, &Title::obtain, APPLY);
    updatePower(role);
  }
  CommTitleData& title = *titles.find(titleId);
  // Counts from the later of the old end and now. With two days left, a grant of seven makes nine;
  // a new title starts at 0 and gets seven days from now.
  if (row->days > 0)
    title.time = std::max(title.time, shortTime()) + static_cast<std::uint32_t>(row->days) * SECONDS_A_DAY;
  role.send(ServerSendGetTitle{.titleId = titleId, .expired_time = title.time});
  role.tip("获得了称号：" + row->name);
  watchExpiry(role, titleId);
}

/// The title that is on after a request to switch `titleId` on or off.
std::uint32_t afterSwitch(Role& role, std::uint32_t current, std::uint32_t titleId, int type) {
  require(role.state<Titles>().find(titleId), "还没有这个称号");
  if (type == SWITCH_ON) return titleId;
  // Switching off a title that isn't on leaves the current one: with 5 on, switching off 3 returns
  // 5, and switching off 5 returns 0.
  return current == titleId ? 0 : current;
}

ServerRepActiveTitle activate(Role& role, const ClientReqActiveTitle& ask) {
  const std::uint32_t active = afterSwitch(role, role.state<Titles>().active, ask.titleId, ask.type);
  setActive(role, active);
  return {.titleId = active};
}

ServerSendDisplayTitle display(Role& role, const ClientSetTitleDisplay& ask) {
  setProperty(role, PropActor::P_JINGJIE_TITLE,
              afterSwitch(role, role.actor.jingjieTitle, ask.titleId, ask.type));
  return {};
}

// The list goes out before expiry is checked, so the client hears of a title that ran out as owned
// first, then as lost.
void pushTitles(Role& role) {
  updatePower(role);
  const Titles titles = role.state<Titles>();  // a copy, since expiring changes the list
  role.send(ServerSendTitleData{
      .title_active = titles.active, .title_equip = role.actor.jingjieTitle, .title_list = titles.owned});
  for (const CommTitleData& title : titles.owned) watchExpiry(role, title.id);
}

void giveAllTitles(Role& role, const DemoRoleCreated&) {
  if (!role.state<Titles>().owned.empty()) return;
  for (const Title& title : titleReader::all()) give(role, {{number(EAwardType::qatTitle), title.id, 1}});
  const std::uint32_t first = role.state<Titles>().owned.front().id;
  setActive(role, first);
  setProperty(role, PropActor::P_JINGJIE_TITLE, first);
}

}  // namespace

void addTitleRules(GameServer& server) {
  addAwardKind(server, EAwardType::qatTitle, grant);
  server.on(activate);
  server.on(display);
  server.onEntry(Entry::other, pushTitles);
  server.listen(giveAllTitles);
}

}  // namespace standin
