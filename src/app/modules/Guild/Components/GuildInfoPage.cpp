/*
 * The page mixes the guild's record with edits that have not been saved. `refill` passes each new
 * record to `showMemo`, which compares it with the last one told and overwrites an edit only where
 * the record itself has changed. The condition buttons alter `conditions_` alone; nothing leaves
 * the page before `save`. `showButtons` then offers what the player's post allows and closes the
 * gaps in the bar.
 */
#include "app/modules/Guild/Components/GuildInfoPage.h"

#include "app/common/langReader.h"
#include "app/gamebase/map/MapConfig.h"
#include "app/gamebase/pvui/basic/Waiting.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Guild/Components/GuildWidgets.h"
#include "app/modules/Guild/GuildController.h"
#include "app/modules/Map/MapGotoEvents.h"
#include "app/modules/Public/ViewEvents.h"
#include "engine/widgets/TextField.h"

using langReader::getString;

namespace {

constexpr int STEWARD = 626;  // NPC
constexpr int FIGHT_STEP = 1000;
enum Condition { LEVEL = 1, FIGHT, APPROVAL };
/// The buttons of a condition, and where each leads.
constexpr std::pair<const char*, int> STEPS[] = {{"btn_reduce", -1}, {"btn_add", 1}};
/// The buttons of the bar, in the order of its slots.
constexpr const char* BAR[] = {"btn_save", "btn_mail", "btn_enter", "btn_exit"};

// The values of `Condition` are part of the layout's names: `FIGHT` leads to "condition2".
Layout rowOf(const Layout& ui, int condition) { return ui.in("condition" + std::to_string(condition)); }

}  // namespace

GuildInfoPage::GuildInfoPage(std::function<void()> closeWindow)
    : Component("0_UIEdit/guild_info_page.layout"), closeWindow_(std::move(closeWindow)) {}

void GuildInfoPage::setUp() {
  // The places are taken before `showButtons` moves any button. They serve as fixed slots from
  // then on.
  for (const char* button : BAR) slots_.push_back(ui.get(button)->getPosition());
  ui.onTap("btn_changeName", [] { openDimmedView(UIMap::GUILD_CHANGE_NAME); });
  ui.onTap("btn_mail", [] { openDimmedView(UIMap::GUILD_EMAIL); });
  ui.onTap("btn_save", [this] { save(); });
  ui.onTap("btn_enter", [this] { goToSteward(); });
  ui.onTap("btn_dissolve", [this] { askAndLeave(2082136); });  // dissolve the guild?
  ui.onTap("btn_exit", [this] { askAndLeave(2082137); });      // leave the guild?
  for (const int condition : {LEVEL, FIGHT, APPROVAL})
    for (const auto& [button, direction] : STEPS)
      rowOf(ui, condition).onTap(button, [=, this] {
        // `changed` returns a copy within the limits, so a tap at a limit leaves everything as it
        // was.
        conditions_ = changed(condition, direction);
        showConditions();
      });
  showButtons();
}

void GuildInfoPage::refill() {
  const auto* info = Cache::guildCache().getGuildInfo();
  if (!info) return;
  // A level missing from the table gives an empty bar and a 0 for both maximums, and avoids a
  // division by an unknown `exp`.
  const GuildLevelRow* level = GuildCache::getLvConfig(info->level);
  const int fullExp = level ? level->exp : 0;
  ui.setPercent("bar_exp", level ? 100.0 * info->exp / level->exp : 0);
  ui.setText("txt_exp", formatText("%s/%s", info->exp, fullExp));
  ui.setText("txt_guildName", getString(2082100, info->guildName));              // %s
  ui.setText("txt_guildID", getString(2082101, info->guildId));                  // number: %s
  ui.setText("txt_guildOwner", getString(2082102, info->leaderName));            // leader: %s
  ui.setText("txt_job", getString(2082103, GuildWidgets::postName(info->pos)));  // post: %s
  // members: %s of %s
  ui.setText("txt_member", getString(2082104, info->memCount, level ? level->maxMember : 0));
  ui.setText("txt_lv", getString(2082105, info->level));  // level %s
  showMemo({info->notice, {info->levelLimit, info->fightLimit, info->approveLimit}});
  showButtons();
}

void GuildInfoPage::showMemo(const Memo& told) {
  // What was written stays when a new record tells of something else, such as a new member.
  if (!told_ || told_->notice != told.notice)
    ui.get<pv::TextField>("TextField_notice")->setString(told.notice);
  // Notice and conditions are compared apart, so a new notice doesn't undo an edited limit. If the
  // record said level 10 and the player has set 12, another record with 10 keeps the 12, while one
  // with 15 replaces it.
  if (!told_ || told_->conditions != told.conditions) conditions_ = told.conditions;
  // This must follow both comparisons, which need the record told before.
  told_ = told;
  // no notice yet
  ui.get<pv::TextField>("TextField_notice")->setPlaceHolder(told.notice.empty() ? getString(2082139) : "");
  showConditions();
}

// Without a record of the player's own guild, both flags are false and all the buttons governed by
// them are hidden. Later calls bring them back according to his post.
void GuildInfoPage::showButtons() {
  const auto* info = Cache::guildCache().getOwnGuildInfo();
  const bool isOfficer = info && GuildWidgets::isOfficer(info->pos);
  const bool isLeader = info && info->pos == static_cast<int>(GuildPost::leader);
  ui.get<pv::TextField>("TextField_notice")->setTouchEnabled(isOfficer);
  ui.setVisible("btn_changeName", isLeader);
  // Dissolving is offered only to a leader who is the last member. A leader has no button to
  // leave.
  ui.setVisible("btn_dissolve", isLeader && info->memCount == 1);
  ui.setVisible("btn_save", isOfficer);
  ui.setVisible("btn_mail", isOfficer);
  ui.setVisible("btn_exit", info && !isLeader);
  for (const int condition : {LEVEL, FIGHT, APPROVAL})
    for (const auto& [button, direction] : STEPS) rowOf(ui, condition).setVisible(button, isOfficer);
  // Visible buttons take the slots from the first on, in the order of `BAR`. For an ordinary
  // member "btn_enter" and "btn_exit" move to the first two. Nothing here hides "btn_enter", so at
  // least one slot is used and `std::prev` below has an element to point to.
  auto slot = slots_.begin();
  for (const char* button : BAR)
    if (ui.get(button)->isVisible()) ui.get(button)->setPosition(*slot++);
  // The middle of the row stays in the middle. The last slot may be taken by the button that dissolves.
  const pv::Point last = ui.get("btn_dissolve")->isVisible() ? slots_.back() : *std::prev(slot);
  // Half of the unused width goes to the left. With slots at 0, 100, 200 and 300 and two buttons
  // shown, the row moves by (300 - 100) / 2 = 100, and they stand at 100 and 200.
  ui.get("bottomBtns")->setPositionX((slots_.back().x - last.x) / 2);
}

void GuildInfoPage::showConditions() {
  rowOf(ui, LEVEL).setText("txt_condition", getString(2082109, conditions_.levelLimit));  // level %s
  rowOf(ui, FIGHT).setText("txt_condition", conditions_.fightLimit);
  rowOf(ui, APPROVAL).setText("txt_condition", GuildWidgets::approvalText(conditions_.approveLimit));
  // Each button is tried out with `changed`: if the result equals the present conditions, a limit
  // is reached and the button turns grey. Approval can always switch, so its buttons keep their
  // colour.
  for (const int condition : {LEVEL, FIGHT, APPROVAL})
    for (const auto& [button, direction] : STEPS)
      rowOf(ui, condition).get(button)->setDiscolored(changed(condition, direction) == conditions_);
}

// Approval has two values, 1 and 2, and both of its buttons switch between them whatever the
// direction.
GuildInfoPage::Conditions GuildInfoPage::changed(int condition, int direction) const {
  Conditions result = conditions_;
  if (condition == LEVEL) result.levelLimit += direction;
  if (condition == FIGHT) result.fightLimit += direction * FIGHT_STEP;
  if (condition == APPROVAL) result.approveLimit = result.approveLimit == 1 ? 2 : 1;
  // The upper limits are those of the message's fields.
  const auto& lowest = GuildConfig::rules().joinLimit;
  // `std::clamp` needs a lower limit that is not above the upper one, so the configured minimums
  // must stay within these ranges.
  result.levelLimit = std::clamp(result.levelLimit, lowest.at(0), 65'535);
  // The sum is made in 64 bits and then cut: 4,294,967,000 plus a step of 1000 ends at
  // 4,294,967,295.
  result.fightLimit = std::clamp<std::int64_t>(result.fightLimit, lowest.at(1), 4'294'967'295);
  return result;
}

// All four values go out together, so saving a new notice also writes the conditions as they stand
// on the page.
void GuildInfoPage::save() {
  GuildController::get().updateGuildMemo(ui.getText("TextField_notice"), conditions_.levelLimit,
                                         conditions_.fightLimit, conditions_.approveLimit);
}

// Dissolving and leaving end in the same call, `leftGuild`. Only the question put to the player
// differs.
void GuildInfoPage::askAndLeave(int textId) {
  GuildController& guild = GuildController::get();
  PVUI::tipsWindowShow({.text = getString(textId), .btnNum = 2, .callfunc = guild.ownedByPost([] {
                          GuildController::get().leftGuild();
                        })});
}

void GuildInfoPage::goToSteward() {
  const NpcRow* steward = scenesReader::findNpcInfo(STEWARD);
  // If the NPC isn't found, the window stays open and nothing else happens.
  if (!steward) return;
  if (MapDefines::MapConfig::isOutOfReach(steward->scene))
    MsgManager::showRollTipsMsg(getString(2082144));  // after this dungeon
  // This is sent even after the message above, which only tells the player of the delay. Closing
  // comes last, because the window owns this page.
  EventDispatcher::dispatchEvent(EventType::MAP_GOTO_AND_TALK, {MapPlace::of(*steward)});
  closeWindow_();
}
