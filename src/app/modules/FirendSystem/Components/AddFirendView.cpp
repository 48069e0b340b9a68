/*
 * Lists the applicants for friendship and answers them singly or all at once. setUp() builds the
 * list and ends in updateView(), which takes the applicants from the cache, newest first, and sets
 * the state of the button for all. The taps change nothing here themselves: they dispatch events,
 * and the rows change with the next update.
 */
#include "app/modules/FirendSystem/Components/AddFirendView.h"

#include <algorithm>
#include <set>

#include "app/common/Lang.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/FirendSystem/Components/FirendWidgets.h"
#include "app/modules/FirendSystem/FirendSystemEvents.h"
#include "app/modules/MainUI/MainUIEvents.h"
#include "app/modules/Public/ViewEvents.h"

using namespace EventType;
using Cache::firendSystemCache;
using EventDispatcher::dispatchEvent;

// The callback reads list_ when it runs, so it may be given here although the list is created in
// setUp().
AddFirendView::AddFirendView()
    : Screen(ResDefine::ADDFIRENDVIEW_LAYOUT_PATN), swiped_([this] { list_->updataAllItem(); }) {}

void AddFirendView::setUp(const std::any&) {
  list_ = PVUI::newTileList<Applicant>(
      {.height = ui.get("ScrollView")->getContentSize().height,
       .colCount = 1,
       .itemTemplate = PVUI::rowsFrom<Applicant>(
           ResDefine::ADDFIRENDITEM_LAYOUT_PATH,
           [this](const Layout& row, const Applicant& player) { fillRow(row, player); })});
  ui.setChild("ScrollView", list_);
  // Looked up while the list still has no rows, since it gets its data in updateView().
  acceptAll_ = ui.get<pv::Widget>("addFirendBtn");
  acceptAll_->onClick([](pv::Widget&) { dispatchEvent(REGIST_ALLFIREND); });
  ui.onTap("close_btn", [this] {
    openDimmedView(UIMap::FIREND_LIST);
    closeView();
  });
  updateView({});
}

void AddFirendView::updateView(const std::any&) {
  dispatchEvent(SHOW_ADDFRIEND, {.shown = false});  // the player sees them here
  // Sorted before the list is read, so that the rows below already follow the new order.
  firendSystemCache().sortApplyList();
  const auto& players = firendSystemCache().getApplyList();
  ui.setVisible("emptyText", players.empty());
  acceptAll_->setEnabled(!players.empty());
  const auto ids = players | std::views::transform(&Applicant::actorId);
  // std::ranges::includes needs sorted ranges, which the sets provide: {3, 5, 8} includes {3, 8}.
  ui.setMeaning("addFirendBtn", std::set(ids.begin(), ids.end()), std::ranges::includes);
  list_->setDataProvider(players);
  PVUI::showFerryBelow(ui, *list_);
  list_->jumpToTop();
}

void AddFirendView::fillRow(const Layout& row, const Applicant& player) {
  FirendWidgets::showPerson(row, {player.icon, player.sex, player.applyName, player.level});
  row.setVisible("firendNumText", false);
  row.setText("addFirendBtn", Lang::ClientTexts("friend_accept"));
  swiped_.fill(row, "content", player.actorId);
  // Holds the id by value, because the applicant is just a reference for the time of this call.
  const auto answer = [id = player.actorId](bool agrees) { dispatchEvent(ADDRESBACK_FIREND, {id, agrees}); };
  row.onTap("addFirendBtn", [answer] { answer(true); });
  row.onTap("itemDelBtn", [answer] { answer(false); });
}
