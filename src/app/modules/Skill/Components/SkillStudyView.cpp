/*
 * Shows the books or the fragments from the bag in a grid of four columns. setUp marks the window
 * as open in the skill cache and chooses the first tab; _onRealViewDestroy takes the mark back.
 * The chosen tab is kept in the cache too: skillbtnClick stores it and updateView reads it from
 * there, so a later updateView lists the same tab again.
 */
#include "app/modules/Skill/Components/SkillStudyView.h"

#include "app/common/Lang.h"
#include "app/gamebase/item/ItemCell.h"
#include "app/gamebase/item/ItemDetails.h"
#include "app/gamebase/pvui/custom/LayoutRows.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Player/Pack/PackCache.h"
#include "app/modules/Skill/Components/SkillTabs.h"
#include "app/modules/Skill/SkillCache.h"

using Cache::skillCache;

namespace {

constexpr RowOptions ENTRIES{.layout = ResDefine::SKILLBOOKITEMLAYER_LAYOUT_PATH,
                             .height = 168,
                             .left = 2,
                             .columns = 4,
                             .width = 152};

void fillEntry(const Layout& row, const BagRecord& record) {
  // The item is made when the row is filled, and the callback keeps it rather than a reference to
  // the record.
  const auto showDetails = [item = PVUI::ownedItem(record)](ItemCell&) {
    PVUI::itemUseView(item);
    return true;  // no tooltip
  };
  row.setChild(
      "icon",
      newItemCell({.size = 96, .item = record.toItemData(), .isNeedAmount = true, .onClick = showDetails}));
  row.setText("name", record.row->name);
}

}  // namespace

SkillStudyView::SkillStudyView() : Screen(ResDefine::SKILLBOOKLAYER_LAYOUT_PATH) {}

void SkillStudyView::setUp(const std::any&) {
  skillCache().setSkillBookViewShow(true);
  ui.root()->setName("bookWindow");
  ui.onTap("close", [this] { closeView(); });
  // Positions count from 1 and are cast straight to BookTab, whose values must match.
  ui.setChild("tabs",
              newSkillTabs({Lang::ClientTexts("skill_book_tab"), Lang::ClientTexts("skill_debris_tab")}, 160,
                           [this](int index) { skillbtnClick(static_cast<BookTab>(index)); }));
  // The tab strip reports only taps, so the first list has to be asked for here.
  skillbtnClick(BookTab::books);
}

void SkillStudyView::skillbtnClick(BookTab tab) {
  skillCache().setBookViewType(tab);
  updateView({});
}

void SkillStudyView::updateView(const std::any&) {
  const PackRoleCache& bag = Cache::packCache().rolePackCache;
  const auto records =
      skillCache().getBookViewType() == BookTab::books ? bag.getXBoxData() : bag.getXBoxDebrisData();
  ui.setRows("list", records, ENTRIES, fillEntry);
  ui.setVisible("nothing", records.empty());
  PVUI::showFerryBelow(ui, *ui.get<pv::ScrollView>("list"));
}

void SkillStudyView::_onRealViewDestroy() { skillCache().setSkillBookViewShow(false); }
