/*
 * Collects a choice of experience items for one knight and sends it as a request to raise the
 * level. Set-up ties each button to a stack in the bag, taps change the counts in `chosen_`, and
 * `showChoice` redraws the counts and the bar from them. The knight is a copy, so level and
 * experience stay as they were when the page was made.
 */
#include "app/modules/Hero/Components/KnightLevelPage.h"

#include "app/common/langReader.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Hero/HeroEvents.h"
#include "app/modules/Hero/KnightWidgets.h"
#include "app/modules/Player/Pack/PackCache.h"

namespace {

constexpr int FIRST_ITEM = 29001, SLOTS = 5;

std::string levelText(int level) { return std::to_string(level) + langReader::getString(118202); }  // level

}  // namespace

KnightLevelPage::KnightLevelPage(Knight knight)
    : Component("0_UIEdit/heroframelayer_level.layout"), knight_(std::move(knight)) {}

void KnightLevelPage::setUp() {
  ui.setText("level_text_2", levelText(knight_.level));
  ui.setText("level_text_4", levelText(knight_.level + 1));
  ui.onTap("btn_level_up", [this] {
    if (chosen_.list().empty()) return;
    EventDispatcher::dispatchEvent(EventType::HERO_UP_LEVEL, {.id = knight_.id, .guidList = chosen_.list()});
  });
  ui.onTap("btn_select_again", [this] {
    chosen_.clear();
    showChoice();
  });
  for (int slot = 0; slot < SLOTS; ++slot)
    addSlot(ui.in("btn_elixir_" + std::to_string(slot + 1)), FIRST_ITEM + slot);
  showChoice();
}

void KnightLevelPage::addSlot(const Layout& button, int itemId) {
  const auto stacks = Cache::packCache().rolePackCache.getAllIdItemList(itemId);
  // A button without a stack gets no slot, so slot indexes can differ from button numbers: if the
  // first item is missing, the second button owns index 0.
  if (stacks.empty()) return;
  const auto& items = knighterrantconfig::get().upLevelItems;
  const std::size_t index = slots_.size();
  button.setPicture("ltem_node", ResDefine::getItemPath(itemId));
  button.onTap([this, index] { choose(index, 1); });
  button.onTap("btn_delete", [this, index] { choose(index, -1); });
  // One stack stands for the item, the last in the list, and `held` is the size of that stack
  // alone.
  slots_.push_back({.ui = button,
                    .guid = stacks.back().guid,
                    .held = stacks.back().count,
                    .experience = items.contains(itemId) ? items.at(itemId).addExp : 0});
}

void KnightLevelPage::choose(std::size_t index, int units) {
  const Slot& slot = slots_[index];
  // This guards the upper limit. For the lower one, the delete button is shown only while at least
  // one unit is chosen.
  if (chosen_.count(slot.guid) + units > slot.held) return;
  chosen_.add(slot.guid, units);
  showChoice();
}

void KnightLevelPage::showChoice() {
  // The sum starts from what the knight has already: 50 points and three units of 100 make 350. It
  // is 64 bits wide so that large stacks do not overflow it.
  std::int64_t experience = knight_.levelExp;
  for (const Slot& slot : slots_) {
    const int count = chosen_.count(slot.guid);
    experience += std::int64_t{slot.experience} * count;
    slot.ui.setText("item_num", formatText("%d/%d", count, slot.held));
    slot.ui.setVisible("btn_delete", count > 0);
  }
  showProgress(ui, "role_exp_bar", static_cast<double>(experience),
               knighterrantconfig::experienceNeeded(knight_.level));
}
