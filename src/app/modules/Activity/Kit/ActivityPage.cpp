/*
 * Runs the life of an activity page and keeps the registry that finds a page or window for an
 * activity. On entering, a page fetches the current activity, starts listening, then calls shown
 * and refresh; later messages go through update. Once the activity is over, a page that was shown
 * stops listening and keeps its content, while one that never was shows a notice instead.
 * Registrations fill two lists, which find and findWindow search.
 */
#include "app/modules/Activity/Kit/ActivityPage.h"

#include "app/common/langReader.h"
#include "app/gamebase/mvc/OnStage.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Activity/ActivityCache.h"
#include "app/modules/Public/Cache/ServerTimeCache.h"
#include "app/modules/Public/ViewEvents.h"
#include "schema/remote/command.h"

using ActivityPages::Page;
using EventDispatcher::dispatchEvent;
using Proto::Command::EGateCommand;
using Proto::Command::EPublicCommand;

void claimReward(EActiveType code, const pv::Json& what, const pv::OwnedCallback<>& onSuccess) {
  // The request carries text: a null record becomes an empty string, anything else its printed
  // JSON.
  dispatchEvent(EventType::ACTIVITY_GET_REWARD_RES,
                {{.activeCode = code, .jsonStr = what.isNull() ? "" : what.print(), .onSuccess = onSuccess}});
}

static void openBeside(ModuleType moduleType) { openModule(moduleType, {.closeOthers = false}); }

void openRecharge() { openBeside(ModuleType::RECHARGE); }
void openShop() { openBeside(ModuleType::MALL_LIMITBUY); }

static bool isOver(const ActivityInfo& activity) {
  // Both parts are needed. An activity that isn't working before its end time, such as one yet to
  // begin, doesn't count as over.
  return activity.isNotWork && Cache::serverTimeCache().getServerTime() >= activity.serverValue.endDt;
}

void closeAtEnd(pv::Node& window, std::int64_t activityId) {
  OnStage::listen(window, EventType::ACTIVITY_GAIN_UPDATE_EVENT, [activityId] {
    // Looked up anew at each event by its id, as the cached object may have been replaced. Unlike
    // in findActivity, an activity missing from the cache doesn't count as ended here, so the
    // window stays.
    const ActivityPtr now = Cache::activityCache().getActivityById(activityId, ActivityCache::ignoreLevel);
    if (!now || !isOver(*now)) return;
    closeModule(ModuleType::ACTIVITY);
    MsgManager::showRollTipsMsg(langReader::getString(120412));  // it has ended
  });
}

void ActivityPage::claim(const pv::Json& what, const pv::OwnedCallback<>& onSuccess) const {
  claimReward(activity_->code, what, onSuccess);
}

void ActivityPage::enterFinished() {
  // showEnd has removed the children, so there is nothing left that shown or refresh could work
  // on.
  if (isTooLate_) return;
  if (!findActivity()) {
    // On a return to a page that was shown before, its last content stays, without listeners.
    if (!wasShown_) showEnd();
    return;
  }
  // Set before shown runs, because exited calls left only for pages with this mark.
  wasShown_ = true;
  listen(EGateCommand::ECmdGateActiveMsg, &ActivityPage::onProgress);
  listen(EPublicCommand::ECmdPublicActiveListToClient, &ActivityPage::update);
  shown();
  refresh();
}

/// Also after the end of the activity, since a tap may have begun something on the page that was left
/// standing.
void ActivityPage::exited() {
  cancelAll();
  if (wasShown_) left();
}

void ActivityPage::onProgress(const Proto::Public::SActiveMsg& message) {
  // The message is sent for other activities too; those must not refresh this page.
  if (message.activeId == activity_->id) update();
}

/// A page whose activity has ended stays as it is, so that players can read the final standings.
void ActivityPage::update() {
  if (findActivity()) return refresh();
  // No later message can revive the page while it stands. The call of left comes again from
  // exited, so it must tolerate repetition.
  cancelAll();
  left();
}

/// The server may have replaced the activity, or taken it away: it hides one that is over.
bool ActivityPage::findActivity() {
  const ActivityPtr now = Cache::activityCache().getActivityById(activity_->id, ActivityCache::ignoreLevel);
  if (!now || isOver(*now)) return false;
  // On success the page moves to the new object, and references taken from activity() or
  // viewData() earlier may dangle. On failure the old object is kept, which lets the page go on
  // showing its final data.
  activity_ = now;
  return true;
}

void ActivityPage::showEnd() {
  isTooLate_ = true;
  removeAllChildren();
  addChild(PVUI::newLabel({.x = ActivityComs::itemWidth / 2,
                           .y = ActivityComs::viewHeight / 2,
                           .anchorPoint = PVUI::POINT_CENTER,
                           .text = langReader::getString(120412),  // it has ended
                           .style = {.size = 30, .outline = 2}}));
}

namespace ActivityPages {
namespace {

struct Window {
  ActivityWindowKind kind;
  CreateWindow create;
};

std::vector<Page>& pages() {
  // Created on first use: registrations are static objects in several files, whose order of
  // construction isn't fixed, so a plain global might not exist yet.
  static std::vector<Page> all;
  return all;
}

std::vector<Window>& windows() {
  static std::vector<Window> all;
  return all;
}

/// 0: the page does not fit. Else the page for the fewest activities counts most.
int fitOf(const ActivityPageKind& kind, const ActivityInfo& activity) {
  if (kind.activeTemplate != activity.activeTemplate) return 0;
  if (!kind.codes.empty() && std::ranges::count(kind.codes, activity.code) == 0) return 0;
  if (kind.accepts && !kind.accepts(activity)) return 0;
  return 1 + (kind.accepts ? 1 : 0) + (kind.codes.empty() ? 0 : 2);
}

}  // namespace

Registration::Registration(Page page) { pages().push_back(std::move(page)); }

Registration::Registration(ActivityWindowKind kind, CreateWindow create) {
  windows().push_back({std::move(kind), create});
}

const Page* find(const ActivityInfo& activity) {
  const auto fit = [&](const Page& page) { return fitOf(page.kind, activity); };
  // A matching template alone scores 1, with accepts 2, with codes 3, with both 4. Of equal scores
  // the first registered page wins.
  const auto best = std::ranges::max_element(pages(), {}, fit);
  // With no fitting page the best score is 0, so it has to be checked as well. The pointer leads
  // into the list and would be invalid if a later registration made it grow.
  return best != pages().end() && fit(*best) > 0 ? &*best : nullptr;
}

CreateWindow findWindow(const std::string& activityType, const std::vector<ActivityPtr>& activities) {
  // The type takes precedence over any template. Empty types and default templates mean "not set"
  // and are passed over, or unrelated activities would match them.
  for (const Window& window : windows())
    if (!window.kind.activityType.empty() && window.kind.activityType == activityType) return window.create;
  for (const ActivityPtr& activity : activities)
    for (const Window& window : windows())
      if (window.kind.activeTemplate != EActiveTemplate{} &&
          window.kind.activeTemplate == activity->activeTemplate)
        return window.create;
  return nullptr;
}

}  // namespace ActivityPages
