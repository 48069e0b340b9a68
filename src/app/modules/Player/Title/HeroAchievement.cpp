/*
 * Splits the cached achievements into the unmet ones and the rest, and draws one of the two lists
 * as cards. Every update rebuilds both lists, whatever the tab, because the counter, the bar and
 * the mark on the second tab need them. A tap on a card either previews the reward or asks for it
 * through ACHIEVEMENT_AWARD. Nothing here alters an achievement's state: a claim shows once
 * updateView reads it from the cache.
 */
#include "app/modules/Player/Title/HeroAchievement.h"

#include <algorithm>

#include "app/common/Date.h"
#include "app/common/Lang.h"
#include "app/gamebase/item/ItemDetails.h"
#include "app/gamebase/mvc/LayoutTabs.h"
#include "app/gamebase/pvui/public/RedDot.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/managers/KVTTipManager.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Player/PlayerEvents.h"
#include "app/modules/Public/ViewEvents.h"
#include "config/Achieves.h"
#include "config/Items.h"
#include "engine/core/Utf8.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Sprite.h"
#include "engine/scene/Scene.h"
#include "engine/widgets/ScrollView.h"

namespace {

using enum AchieveInfo::State;

constexpr LayoutTabs TABS{"finishBtn", 2, "finishText1", "finishText2"};

struct Entry {
  const Achieve* row;
  AchieveInfo info;
  // Goes by the row alone, so an entry stays the same one when its count or state changes.
  friend bool isSameEntry(const Entry& a, const Entry& b) { return a.row == b.row; }
};

/// Null for money and other rewards that are no items.
const ItemRow* itemOf(const Cost& reward) {
  return reward.type == static_cast<int>(Define::EAwardType::qatItem)
             ? srditemReader::getItemConfig(reward.id)
             : nullptr;
}

/// Unlike the bag, this window treats type 10 as an ordinary item.
bool showsAsEquipment(const ItemRow& item) { return item.itemType > 0 && item.itemType < 10; }

// The label's present text is the measure: its length counts as one full line and its height as
// the height of one line. Both must be read before setString replaces them. With 20 characters in
// the label, a text of 45 takes (45 + 19) / 20 = 3 lines. An empty text takes none, and the
// minimum of 1 prevents a division by zero when the label is empty.
void showDescription(pv::Label& label, const std::string& text) {
  const std::size_t lineLength = std::max<std::size_t>(1, pv::utf8Chars(label.getString()).size());
  const std::size_t lines = (pv::utf8Chars(text).size() + lineLength - 1) / lineLength;
  const pv::Size line = label.getContentSize();
  label.setString(text);
  label.setContentSize({line.width, line.height * static_cast<double>(lines)});
}

void showReward(const Layout& button, const Cost& reward) {
  if (const std::string icon = KVTTipManager::getIconImgByType(reward); !icon.empty()) {
    button.setPicture("iconImg", icon);
    button.get("iconImg")->setContentSize({60, 60});
  }
  const ItemRow* item = itemOf(reward);
  const bool showsLevel = item && showsAsEquipment(*item);
  // Item types 1 to 9 show their level here, everything else, money included, its count. This
  // comes before the return below, since money has a count but no item colour for a frame.
  button.setText("iconText", showsLevel ? "LV." + std::to_string(item->level) : std::to_string(reward.count));
  if (!item) return;
  const auto frame = pv::make<pv::Sprite>(ResDefine::getItemImgFrame(item->color));
  frame->setContentSize({70, 70});
  button.setChild("iconNode", frame);
}

// Only the first award is previewed, as it is the one on the card. No award, money or an item of
// type 0 opens nothing.
void previewReward(const Achieve& row) {
  const ItemRow* item = row.awards.empty() ? nullptr : itemOf(row.awards.front());
  if (!item || item->itemType == 0) return;
  const Cost& reward = row.awards.front();
  const pv::Size screen = pv::winSize();
  const double y = screen.height / 2 + 120;
  if (showsAsEquipment(*item))
    PVUI::equipBtnClick({.wItemId = reward.id, .position = pv::Point{220, y}}, PVUI::EquipMode::wear);
  else
    PVUI::itemUseView({.wItemId = reward.id,
                       .count = static_cast<int>(reward.count),
                       .position = pv::Point{screen.width / 2 - 160, y}});
}

// An unmet achievement shows its progress, such as "3/10" for a count of 3 and a value of 10.
std::string stateText(const AchieveInfo& info) {
  if (info.state == reached) return Lang::ClientTexts("achievement_text");
  if (info.state == claimed) return createDate(info.time).asString("YYYY.MM.DD");
  return std::to_string(info.count) + "/" + std::to_string(info.value);
}

void fillEntry(const Layout& item, const Entry& entry) {
  const auto& [row, info] = entry;
  item.setPicture("achieveIconImg", ResDefine::getAchievePath(row->icon));
  item.setText("achieveName", row->name);
  showDescription(*item.get<pv::Label>("achieveInfoText"), row->desc);
  if (!row->awards.empty()) showReward(item.in("iconBtn"), row->awards.front());
  item.setText("clickGetText", stateText(info));
  item.setColor("clickGetText", info.state == reached ? pv::Color{209, 27, 26} : pv::Color{118, 60, 38});
  item.setVisible("iconBtn", info.state != claimed);
  item.setVisible("finishImg", info.state == claimed);
  // The two handlers share out the states: the button answers while unmet, the card once reached,
  // and neither after the claim. They hold copies of the entry because the lists die with
  // updateView.
  item.onTap("iconBtn", [entry] {
    if (entry.info.state == unmet) previewReward(*entry.row);
  });
  // All of the card, since the invitation to tap stands below the button.
  item.onTap("itemBg", [entry] {
    if (entry.info.state == reached)
      EventDispatcher::dispatchEvent(EventType::ACHIEVEMENT_AWARD,
                                     {.achieveType = entry.info.type, .id = entry.row->id});
  });
}

}  // namespace

HeroAchievement::HeroAchievement() : Screen(ResDefine::HEROACHIEVEMENT_LAYOUT_PATH) {}

void HeroAchievement::setUp(const std::any&) {
  TABS.onTap(ui, [this](int tab) { selectTab(tab); });
  ui.onTap("closeBtn", [this] {
    openDimmedView(UIMap::HERO_INFO);
    closeView();
  });
  selectTab(UNMET);
}

// The tab is stored first, since updateView reads it to choose the list.
void HeroAchievement::selectTab(int tab) {
  tab_ = tab;
  TABS.select(ui, tab);
  updateView({});
}

void HeroAchievement::updateView(const std::any&) {
  std::vector<Entry> open, achieved;
  // An achievement without a row in the table is left out of the lists and of the total.
  for (const auto& [award, info] : Cache::playerCache().getAchieveData())
    if (const Achieve* row = achieveReader::find(award))
      (info.state == unmet ? open : achieved).push_back({row, info});
  std::ranges::stable_sort(open, {}, [](const Entry& entry) { return entry.row->order; });
  // The mark below looks at the front entry alone, so it depends on reached entries sorting before
  // claimed ones.
  std::ranges::stable_sort(achieved, {},
                           [](const Entry& entry) { return std::pair(entry.info.state, entry.info.type); });
  UIPublic::markTab(*ui.get("finishBtn2"), !achieved.empty() && achieved.front().info.state == reached);

  const std::size_t total = open.size() + achieved.size();
  // Counts the reached ones too, even before their reward is claimed: 3 of 12 gives "3/12" and a
  // bar at 25.
  ui.setText("loadText", std::to_string(achieved.size()) + "/" + std::to_string(total));
  ui.setPercent("LoadingBar",
                total == 0 ? 0 : 100 * static_cast<double>(achieved.size()) / static_cast<double>(total));

  const std::vector<Entry>& shown = tab_ == UNMET ? open : achieved;
  ui.setRows("ScrollView_1", shown,
             {.layout = ResDefine::HEROACHIEVEMENTITEM_LAYOUT_PATH, .height = 168, .left = 1}, fillEntry);
  ui.get<pv::ScrollView>("ScrollView_1")->scrollToTop(0.02);
  ui.setVisible("no_entries", shown.empty());
}
