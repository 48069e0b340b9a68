/*
 * Shows friends and recommended players as two tabs over the same area. Both lists exist from
 * setUp() on and tab_ says which one is visible; selectTab() sets it, and rebuild() fills that
 * list alone from the cache. Updates from outside either rebuild the current tab or, for a tick of
 * the countdown, change its numbers only. Taps on rows dispatch events or open another window, and
 * talkTo() prepares the cache before the chat opens.
 */
#include "app/modules/FirendSystem/Components/FirendList.h"

#include "app/common/CountDownUtil.h"
#include "app/common/Lang.h"
#include "app/gamebase/mvc/LayoutTabs.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/managers/MsgManager.h"
#include "app/modules/FirendSystem/Components/FirendWidgets.h"
#include "app/modules/FirendSystem/FirendSystemController.h"
#include "app/modules/FirendSystem/FirendSystemEvents.h"
#include "app/modules/Public/Cache/ServerTimeCache.h"
#include "app/modules/Public/ViewEvents.h"
#include "config/Consts.h"

using namespace EventType;
using Cache::firendSystemCache;
using EventDispatcher::dispatchEvent;
using Lang::ClientTexts;

namespace {

constexpr LayoutTabs TABS{"firendBtn", 2, "firendText1", "firendText2"};

void like(const FirendSystemCache::Friend& who) {
  constexpr std::int64_t DAY = 24 * 60 * 60;
  const std::int64_t since =
      Cache::serverTimeCache().getServerTime() - ServerTimeCache::secondTimeToTime(who.likeTime);
  // A likeTime of 0 means no like yet, whatever the subtraction gives. Otherwise a second like is
  // refused for a full day: at 86399 seconds the tip appears, at 86400 the like is sent.
  if (who.likeTime != 0 && since < DAY)
    MsgManager::showRollTipsMsg(ClientTexts("friendLike"));
  else
    dispatchEvent(SENDLIKEID, {who.actorId});
}

}  // namespace

// As the callback reads friends_ when it runs, the list need not exist yet.
FirendList::FirendList()
    : Screen(ResDefine::FIRENDVIEW_LAYOUT_PATH), swiped_([this] { friends_->updataAllItem(); }) {}

void FirendList::setUp(const std::any&) {
  const double height = ui.get("ScrollView")->getContentSize().height;
  friends_ = PVUI::newTileList<Friend>(
      {.height = height,
       .colCount = 1,
       .itemTemplate =
           PVUI::rowsFrom<Friend>(ResDefine::FIRENDVIEWITEM_LAYOUT_PATH,
                                  [this](const Layout& row, const Friend& who) { fillFriend(row, who); })});
  recommended_ = PVUI::newTileList<Applicant>(
      {.height = height,
       .colCount = 1,
       .itemTemplate = PVUI::rowsFrom<Applicant>(
           ResDefine::ADDFIRENDITEM_LAYOUT_PATH,
           [this](const Layout& row, const Applicant& player) { fillRecommended(row, player); })});
  // Both lists share one parent and place, so selectTab() must keep one of them hidden.
  ui.get("ScrollView")->addChild(friends_);
  ui.get("ScrollView")->addChild(recommended_);

  TABS.onTap(ui, [this](int tab) { selectTab(tab); });
  ui.onTap("close_btn", [this] { closeView(); });
  ui.onTap("applyListBtn", [this] {
    openDimmedView(UIMap::ADDFIREND_VIEW);
    closeView();
  });
  ui.onTap("addFirendBtn", [] { openDimmedView(UIMap::ADDFIRENDNAME); });
  ui.onTap("refeshBtn", [] { dispatchEvent(RECOMMEND); });
  selectTab(FRIENDS);
}

void FirendList::selectTab(int tab) {
  // Stored before rebuild(), which chooses the list by it.
  tab_ = tab;
  TABS.select(ui, tab);
  const bool isFriends = tab == FRIENDS;
  // Asks the server while no count is known. The optional is tested and not its number, so a known
  // count of any value prevents another request.
  if (!isFriends && !firendSystemCache().getRecommendCount())  // whoever comes from the applications
    FirendSystemController::get().clientRecommend();
  for (const char* name : {"firendNum", "applyListBtn", "addFirendBtn"}) ui.setVisible(name, isFriends);
  ui.setVisible("recomNode", !isFriends);
  friends_->setVisible(isFriends);
  recommended_->setVisible(!isFriends);
  // Rows swiped open on the tab being left would otherwise still count as open when it is shown
  // again.
  swiped_.closeAll();
  rebuild();
  isFriends ? friends_->jumpToTop() : recommended_->jumpToTop();
}

void FirendList::updateView(const std::any& values) {
  // A tick leaves the rows alone, and on the friends' tab it has nothing to show.
  if (valuesOf<FirendSystemCache::ListUpdate>(values) != FirendSystemCache::ListUpdate::countDown)
    rebuild();
  else if (tab_ == RECOMMENDED)
    showCountDown();
}

void FirendList::rebuild() {
  if (tab_ == RECOMMENDED) {
    showCountDown();
    ui.setText("emptyText", "");
    recommended_->setDataProvider(firendSystemCache().getRecommendList());
    return PVUI::showFerryBelow(ui, *recommended_);
  }
  // Clamped first, because a negative number would become a huge one as std::size_t and lift the
  // limit.
  const auto limit = static_cast<std::size_t>(std::max(consts().maxFriends, 0));
  const auto& all = firendSystemCache().getFirendList();
  // With 120 friends and a limit of 100, the label reads 100/100 and the first 100 of the cache's
  // order are listed.
  const std::size_t count = std::min(all.size(), limit);
  ui.setText("firendNum", ClientTexts("friendName") + std::to_string(count) + "/" + std::to_string(limit));
  ui.setText("emptyText", count == 0 ? ClientTexts("friend_empty") : "");
  friends_->setDataProvider(std::vector(all.begin(), all.begin() + static_cast<std::ptrdiff_t>(count)));
  PVUI::showFerryBelow(ui, *friends_);
}

void FirendList::showCountDown() {
  // Before the server's answer the defaults of Refreshes are shown. With 5 refreshes configured
  // and 2 used, the text gets 3 and 5.
  const auto refreshes = firendSystemCache().getRecommendCount().value_or(FirendSystemCache::Refreshes{});
  const std::int64_t time = refreshes.time;
  ui.setText("numText",
             ClientTexts("refreshCount", consts().friendRefresh - refreshes.count, consts().friendRefresh));
  // The time is kept in seconds and formatted from milliseconds: 90 becomes 90000.
  ui.setText("timeTextNum", CountDownUtil::formatTime(time * 1000, "h:m:s"));
  // The button waits for the countdown to reach exactly 0.
  ui.setEnabled("refeshBtn", time == 0);
}

void FirendList::fillRecommended(const Layout& row, const Applicant& player) {
  FirendWidgets::showPerson(row, {player.icon, player.sex, player.applyName, player.level});
  // The rows use the same layout as the applications, so the number and the button for declining
  // are hidden here.
  row.setVisible("firendNumText", false);
  row.setVisible("itemDelBtn", false);
  row.onTap("addFirendBtn", [id = player.actorId] { dispatchEvent(ADD_FIREND, {.actorId = id}); });
}

void FirendList::fillFriend(const Layout& row, const Friend& who) {
  FirendWidgets::showPerson(row, {who.icon, who.sex, who.name, who.level});
  row.setText("firendNumText", ClientTexts("firend_count") + std::to_string(who.friendly));
  swiped_.fill(row, "content", who.actorId);
  row.onTap("itemDelBtn", [id = who.actorId] { dispatchEvent(DELETE_FIREND, {id}); });
  // The friend is copied, so like() judges by the likeTime from when the row was filled. A new
  // like takes effect here once the row is filled again.
  row.onTap("likeBtn", [who] { like(who); });
  row.onTap("chatBtn", [this, who] { talkTo(who); });
  row.onTap("searchBtn", [this, id = who.actorId] {
    dispatchEvent(SEARCHFRIEND, {id});
    closeView();
  });
}

void FirendList::talkTo(const Friend& who) {
  // Must come before the chat opens: FirendChatView drops a partner for whom the cache has no
  // conversation, and would show none chosen.
  firendSystemCache().setOnlyFirendData({.actorId = who.actorId,
                                         .name = who.name,
                                         .icon = who.icon,
                                         .sex = who.sex,
                                         .job = who.job,
                                         .level = who.level,
                                         .isOnline = who.isOnline});
  openDimmedView(UIMap::FIREND_CHAT, who.actorId);
  closeView();
}
