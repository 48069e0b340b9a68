/*
 * Shows the owned titles as compact rows, with one detail item that serves whichever row is
 * expanded. The entries are a copy of the cached list and the expanded position is an index into
 * it, so a new list always starts collapsed. Taps in the detail item switch its own buttons and
 * send a request. Later updates then redraw the marks, the whole list or only the remaining time.
 */
#include "app/modules/Player/Title/HeroNameInfo.h"

#include "app/common/CountDownUtil.h"
#include "app/common/GameDefConfig.h"
#include "app/common/Lang.h"
#include "app/gamebase/pvui/custom/LayoutRows.h"
#include "app/gamedefine/client/NameList.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Player/PlayerEvents.h"
#include "app/modules/Player/Title/TitleName.h"
#include "app/modules/Public/Cache/ServerTimeCache.h"
#include "app/modules/Public/ViewEvents.h"
#include "config/Titles.h"

using Cache::playerCache;

namespace {

constexpr PVUI::UnfoldingRows ROWS{.rowHeight = 94, .detailHeight = 308};

// The member pointer picks which bonuses to list, those for the active title or those for owning
// it. Each is written as name, plus sign and value, with no separator between them. An unknown
// title gives an empty text.
std::string bonusText(int titleId, std::vector<AttrValue> Title::*list) {
  const Title* title = titleReader::find(titleId);
  if (!title) return {};
  std::string text;
  for (const AttrValue& bonus : title->*list)
    text += Define::PLAYER_PROPERTY_NAME(bonus.type) + "+" + GameDefConfig::getAttrText(bonus);
  return text;
}

TitleSwitch toSwitch(bool on) { return on ? TitleSwitch::on : TitleSwitch::off; }

}  // namespace

HeroNameInfo::HeroNameInfo() : Screen(ResDefine::HEROINFONAME_LAYOUT_PATH) {}

void HeroNameInfo::setUp(const std::any&) {
  ui.onTap("closeBtn", [this] {
    openDimmedView(UIMap::HERO_INFO);
    closeView();
  });
  createList();
}

void HeroNameInfo::updateView(const std::any& values) {
  switch (valuesOf<TitleViewUpdate>(values)) {
    case TitleViewUpdate::marks:
      return updateHeroInfo();
    case TitleViewUpdate::list:
      return createList();
    case TitleViewUpdate::countdown:
      return updataTitleTime();
  }
}

void HeroNameInfo::createList() {
  ui.get("ScrollView_1")->removeAllChildren();
  entries_.clear();
  for (const auto& title : playerCache().getHeroTitleList())
    entries_.push_back({title, createSmallItem(entries_.size(), title.id)});
  createBigItem();
  ui.setVisible("no_titles", entries_.empty());
  // Resets the position, which until here may still point into the previous list.
  expand(std::nullopt);
  updateHeroInfo();
}

Layout HeroNameInfo::createSmallItem(std::size_t position, int titleId) {
  const Layout item = Layout::load(ResDefine::HEROINFOONEITEM_LAYOUT_PATH);
  item.root()->setName("title_" + std::to_string(titleId));
  showTitleName(item, "nameText", titleId);
  item.setText("numText", bonusText(titleId, &Title::active));
  // Captures the position and not the entry, because the vector may move its entries while it
  // grows.
  item.onTap("frameBtn", [this, position] { expand(position); });
  ui.get("ScrollView_1")->addChild(item.root());
  return item;
}

// The handlers look up the expanded entry when tapped, so one set of them serves all titles.
void HeroNameInfo::createBigItem() {
  bigItem_ = Layout::load(ResDefine::HEROINFOTWOITEM_LAYOUT_PATH);
  bigItem_.onTap("leftBtn", [this] { requestActive(true); });
  bigItem_.onTap("leftBtnShow", [this] { requestActive(false); });
  // The names run opposite on the two sides: leftBtnShow switches activation off, while
  // rightBtnShow switches the display on.
  bigItem_.onTap("rightBtnShow", [this] { requestDisplayed(true); });
  bigItem_.onTap("rightBtn", [this] { requestDisplayed(false); });
  bigItem_.onTap("allBtn", [this] { expand(std::nullopt); });
  ui.get("ScrollView_1")->addChild(bigItem_.root());
}

// An id of 0 means that no title is displayed or active. The two are independent: with title 3
// displayed and title 5 active, the foot shows the name of 3 beside the bonuses of 5.
void HeroNameInfo::updateHeroInfo() {
  const int displayed = playerCache().getHeroTitleEquip();
  const int active = playerCache().getHeroTitleName();
  for (const auto& [title, compact] : entries_) {
    compact.setVisible("xianshiImg", displayed != 0 && title.id == displayed);
    compact.setVisible("jihuoImg", active != 0 && title.id == active);
  }
  const Layout foot = ui.in("showBg");
  showTitleName(foot, "nameShowText", displayed);
  foot.setText("numText",
               active == 0 ? Lang::ClientTexts("Title_notTip") : bonusText(active, &Title::active));
}

void HeroNameInfo::expand(std::optional<std::size_t> position) {
  // Must be set before the detail item is filled, which reads it.
  expanded_ = position;
  std::vector<Layout> rows;
  for (const Entry& entry : entries_) rows.push_back(entry.compact);
  ROWS.arrange(*ui.get<pv::ScrollView>("ScrollView_1"), rows, bigItem_, expanded_);
  if (expanded_) updataBigItemInfo();
}

// Call it only with an entry expanded, as the position is used unchecked.
void HeroNameInfo::updataBigItemInfo() {
  const int titleId = entries_[*expanded_].title.id;
  showDisplayed(titleId == playerCache().getHeroTitleEquip());
  showActive(titleId == playerCache().getHeroTitleName());
  showTitleName(bigItem_, "nameText", titleId);
  bigItem_.setText("oneText", bonusText(titleId, &Title::active));
  bigItem_.setText("allTimeNum", bonusText(titleId, &Title::obtain));
  // Written first as the default, which the call below replaces if the title has a time. Otherwise
  // the shared label would keep the countdown of the entry expanded before.
  bigItem_.setText("youxiaoNum", Lang::ClientTexts("title_allTime"));
  updataTitleTime();
}

void HeroNameInfo::updataTitleTime() {
  // Countdown updates also arrive while the list is collapsed, so the position is tested before it
  // is used. A time of 0 leaves the text alone.
  if (!expanded_ || entries_[*expanded_].title.time == 0) return;
  const auto& clock = Cache::serverTimeCache();
  const std::int64_t left = clock.getIntervalTime(clock.secondTimeToTime(entries_[*expanded_].title.time));
  bigItem_.setText("youxiaoNum", CountDownUtil::formatTime(left * 1000, "h:m:s"));
}

// Exactly one of the two buttons is visible, the one whose request would reverse the present
// state.
void HeroNameInfo::showActive(bool isActive) {
  bigItem_.setVisible("jihuoImg", isActive);
  bigItem_.setVisible("leftBtnShow", isActive);
  bigItem_.setVisible("leftBtn", !isActive);
}

void HeroNameInfo::showDisplayed(bool isDisplayed) {
  bigItem_.setVisible("xianshiImg", isDisplayed);
  bigItem_.setVisible("rightBtn", isDisplayed);
  bigItem_.setVisible("rightBtnShow", !isDisplayed);
}

// The expanded entry switches at once; the rest of the window follows the server's answer.

void HeroNameInfo::requestActive(bool isActive) {
  if (!expanded_) return;  // a second finger has collapsed the list
  showActive(isActive);
  EventDispatcher::dispatchEvent(EventType::ACTIVA_TITLE,
                                 {entries_[*expanded_].title.id, toSwitch(isActive)});
}

void HeroNameInfo::requestDisplayed(bool isDisplayed) {
  if (!expanded_) return;
  showDisplayed(isDisplayed);
  EventDispatcher::dispatchEvent(EventType::SHOW_HERO_TITLE,
                                 {entries_[*expanded_].title.id, toSwitch(isDisplayed)});
}
