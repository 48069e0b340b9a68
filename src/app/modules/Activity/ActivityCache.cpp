/*
 * Keeps the activities in groups by type, each sorted by priority, and keeps their prompts and
 * icons in step through events. Server messages add, replace or delete entries; a replacement
 * deletes the old entry first and then carries its progress over to the new one. The look-ups read
 * the groups and can hide activities above the player's level, so the code that maintains the
 * groups passes `ignoreLevel`. The prompt methods decide from an activity's state whether its red
 * dot is added or removed. The last part works out the time slots of the limited sale.
 */
#include "app/modules/Activity/ActivityCache.h"

#include <algorithm>

#include "app/common/GlobalUtil.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/queries/ActivityQueries.h"
#include "app/gamedefine/client/ActivityIconType.h"
#include "app/gamedefine/server/SystemParamDef.h"
#include "app/managers/Cache.h"
#include "app/modules/Activity/ActivityEvents.h"
#include "app/modules/MainUI/ActivityIconEvents.h"
#include "app/modules/MainUI/MainUICache.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Public/Cache/ServerTimeCache.h"
#include "app/modules/Public/PublicEvents.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/Rank/RankCache.h"

using EventDispatcher::dispatchEvent;
using pv::Json;
using enum EActiveType;

namespace {

bool isShown(const ActivityInfo& activity) {
  return Cache::playerCache().getLevel() >= activity.showMinLevel;
}

std::string promptTypeOf(const ActivityInfo& activity) {
  return MainUICache::getActivityPromptType(activity.activityType);
}

/// The icon that the main interface loses with the last activity of this type.
std::string iconOf(const ActivityInfo& activity) {
  if (activity.code == EActiveTypeReChargeBack) return ActivityIconType::RECHARGE_BACK;
  if (activity.code == EActiveTypeLevelFoundation && !featureQueries<ActivityQueries>().hasLevelUpFund())
    return FunctionIconType::LEVELUP_FUND;
  return activity.activityType;
}

void addPrompt(const ActivityInfo& activity) {
  // Holds the opening's values rather than the activity, which may have been replaced by the time
  // of the click.
  const auto open = [opening = openingOf(activity)] {
    openModule(ModuleType::ACTIVITY, {.values = opening});
  };
  dispatchEvent(EventType::PUBLIC_ADD_PROMPT, {.promptType = promptTypeOf(activity),
                                               .promptKey = std::to_string(activity.id),
                                               .isCircle = true,
                                               .name = activity.name,
                                               .onClick = open});
}

}  // namespace

ActivityCache& Cache::activityCache() { return ofRole<ActivityCache>(); }

// Look-ups

std::vector<ActivityPtr> ActivityCache::getActivityInfoByType(std::string_view type, Level level) const {
  const auto group = groups_.find(type);
  if (group == groups_.end()) return {};
  std::vector<ActivityPtr> activities = group->second;
  if (level == shown) std::erase_if(activities, [](const ActivityPtr& each) { return !isShown(*each); });
  return activities;
}

ActivityPtr ActivityCache::getActivityById(std::int64_t id, Level level) const {
  // Once the id is found the search ends: an activity hidden by its level gives null.
  for (const auto& [type, activities] : groups_)
    for (const ActivityPtr& activity : activities)
      if (activity->id == id) return level == ignoreLevel || isShown(*activity) ? activity : nullptr;
  return nullptr;
}

ActivityPtr ActivityCache::getActivityByCode(EActiveType code, Level level) const {
  for (const auto& [type, activities] : groups_) {
    // Looks only at the first match of each group. If that one is hidden by its level, the search
    // goes on with the next group.
    const auto first =
        std::ranges::find(activities, code, [](const ActivityPtr& each) { return each->code; });
    if (first != activities.end() && (level == ignoreLevel || isShown(**first))) return *first;
  }
  return nullptr;
}

std::string ActivityCache::getActivityTitleByType(std::string_view type) const {
  for (const ActivityPtr& activity : getActivityInfoByType(type))
    if (!activity->title.empty()) return activity->title;
  return {};
}

bool ActivityCache::canShowWindow(std::string_view type) const {
  return std::ranges::any_of(getActivityInfoByType(type),
                             [](const ActivityPtr& activity) { return !activity->isNotWork; });
}

std::string ActivityCache::getWebpayUrl() const {
  const auto activities = getActivityInfoByType("activity_webpay");
  return activities.empty() ? "" : activities.front()->viewData()["url"].toText();
}

// Joins the same type and id under which `addPrompt` files the prompt; empty for an unknown id.
std::string ActivityCache::getRedDotKeyById(std::int64_t id) const {
  const ActivityPtr activity = getActivityById(id);
  return activity ? promptTypeOf(*activity) + std::to_string(id) : "";
}

// Updates

void ActivityCache::setActivityData(const Proto::Public::SActiveListToClient& message) {
  for (const auto& record : message.actives) {
    if (static_cast<EActiveType>(record.code) == EActiveTypeLifetimeCards) continue;
    if (static_cast<EActiveType>(record.code) == EActiveTypeGiveStrength)
      continue;  // has a module of its own
    if (static_cast<Define::EUpdateType>(record.updateType) == Define::EUpdateType::EUpdateTypeDel)
      deleteActivityById(record.id);
    else
      addActivity(record);
  }
}

void ActivityCache::addActivity(const Proto::Public::SActiveToClient& record) {
  // Fetched before the deletion, as its progress is needed below, and regardless of level, so that
  // a hidden activity is replaced, too.
  const ActivityPtr old = getActivityById(record.id, ignoreLevel);
  deleteActivityById(record.id);
  const ActivityPtr activity = newActivityInfo(record);
  // The old activity is already gone at this point, so a record that yields no activity acts as a
  // deletion.
  if (!activity) return;
  if (old) {
    // The flags are slot indexes, which mean other times once the start has moved.
    if (old->code == EActiveTypeTimeLimitBuy && old->serverValue.startDt != record.startDt)
      seckillFlag.clear();  // its slots are new
    // The record doesn't supply these, so without the copy a mere change of settings would lose
    // the progress. It must precede the first charge step below, which passes `msg` on.
    activity->msg = old->msg;
    activity->treasureHunt = old->treasureHunt;
  }
  if (activity->rankCode) Cache::rankCache().setTemplateType(*activity->rankCode, activity->isNew);
  if (activity->activeTemplate == EActiveTemplate::EActiveTemplateFirstChargeGroup)
    firstChargeGroupData.setFirstChargeGroupData(activity->id, activity->viewData()["data"], activity->msg);
  if (activity->activeTemplate == EActiveTemplate::EActiveTemplateLevelFoundation)
    featureQueries<ActivityQueries>().setLevelUpFundId(activity->id);

  auto& group = groups_[activity->activityType];
  group.push_back(activity);
  // Ascending, with equal priorities in order of arrival. A replaced activity was appended anew,
  // so it ends up behind its equals.
  std::ranges::stable_sort(group, {}, [](const ActivityPtr& each) { return each->priority; });
  // The seven-day table holds pointers of its own, which would otherwise still lead to the
  // replaced activity.
  for (auto& [day, activities] : sevenDayInfo)
    for (auto& [code, known] : activities)
      if (known == old) known = activity;
}

void ActivityCache::deleteActivityById(std::int64_t id, Removal removal) {
  const ActivityPtr activity = getActivityById(id, ignoreLevel);
  if (!activity) return;
  auto& group = groups_[activity->activityType];
  // With `onlyDeleteIcon` the activity stays in its group and can still be looked up, but no
  // longer counts for the icon.
  if (removal == onlyDeleteIcon)
    activity->isNotWork = true;
  else
    std::erase(group, activity);
  removePromptTipByItem(*activity);
  // Also true for an empty group. Of two activities, deleting one keeps the icon while the other
  // works, and removes it if the other is marked `isNotWork`.
  if (std::ranges::all_of(
          group, &ActivityInfo::isNotWork, [](const ActivityPtr& each) -> auto& { return *each; }))
    dispatchEvent(EventType::ACTIVITY_ICON_REMOVE, {.iconType = iconOf(*activity)});
}

void ActivityCache::setSevenDayInfo(const std::vector<Proto::Game::SActiveInfo>& infos) {
  for (const auto& info : infos) {
    const ActivityPtr known = getActivityById(info.active.id, ignoreLevel);
    // An unchanged activity is not replaced, which would take its icon and its prompt away.
    if (!known || known->serverValue != info.active) addActivity(info.active);
    auto& day = sevenDayInfo[info.day];
    // Looked up again, because `addActivity` puts a new object in place and may also add none. A
    // later entry with the same day and code replaces the earlier one.
    if (const ActivityPtr activity = getActivityById(info.active.id, ignoreLevel))
      day[activity->code] = activity;
  }
}

void ActivityCache::removeAll() {
  // Iterates over a copy, since each deletion erases from the group being walked. Deleting one by
  // one sends the events that take prompts and icons away; `clear` alone sends none.
  for (const auto& [type, activities] : Groups(groups_))
    for (const ActivityPtr& activity : activities) deleteActivityById(activity->id);
  clear();
}

void ActivityCache::clear() {
  // These two flags outlive the reset that wipes everything else.
  const bool isDrawing = drawActionRunning, isRebating = rebateActionRunning;
  *this = {};
  drawActionRunning = isDrawing;
  rebateActionRunning = isRebating;
}

// Prompts

void ActivityCache::updatePrompt(const ActivityInfo& activity) const {
  // These two types share one prompt, so neither may be judged by its own state alone.
  if (activity.code == EActiveTypeContinueRechargeAgain || activity.code == EActiveTypeDailyReCharge)
    checkContinueCanGet();
  else if (isShown(activity))
    addPromptTipByItem(activity);
}

void ActivityCache::addPromptTipByItem(const ActivityInfo& activity) const {
  if (!activity.canGet()) return removePromptTipByItem(activity);
  addPrompt(activity);
  if (activity.activityType == "activity_seven") dispatchEvent(EventType::WELFARE_IS_REWARD_CAN_GET_EX);
}

void ActivityCache::removePromptTipByItem(const ActivityInfo& activity) const {
  dispatchEvent(EventType::PUBLIC_REMOVE_PROMPT, {promptTypeOf(activity), std::to_string(activity.id)});
}

// A reward in either activity shows the prompt of the continuous one. Without that activity
// nothing happens, even if the daily one has a reward.
void ActivityCache::checkContinueCanGet() const {
  const ActivityPtr continuous = getActivityByCode(EActiveTypeContinueRechargeAgain);
  if (!continuous) return;
  const ActivityPtr daily = getActivityByCode(EActiveTypeDailyReCharge);
  const auto hasReward = [](const ActivityPtr& activity) {
    return activity && !activity->isNotWork && activity->msg["hrc_get"] == Json(1);
  };
  if (hasReward(continuous) || hasReward(daily))
    addPrompt(*continuous);
  else
    removePromptTipByItem(*continuous);
}

std::vector<ActivityCache::SeckillSlot> ActivityCache::getSeckillSlots(const ActivityInfo& activity) {
  std::vector<SeckillSlot> slots;
  for (const Json& slot : activity.viewData()["data"].list()) {
    const std::int64_t start = GlobalUtil::getTimeByDateString(slot["begin_dt"].toText());
    // A slot ends where the next begins, and the last one with the activity. Starts at 10:00 and
    // 14:00 give 10:00 to 14:00 and 14:00 to the end. The data must be in ascending order.
    if (!slots.empty()) slots.back().endTime = start;
    slots.push_back({start, activity.serverValue.endDt});
  }
  return slots;
}

// The last slot that has begun: with starts 100, 200 and 300, a time of 250 gives index 1. Empty
// before the first start. End times are not looked at, so the last slot stays current.
std::optional<std::size_t> ActivityCache::getCurrentSeckillSlot(const std::vector<SeckillSlot>& slots) {
  const std::int64_t now = Cache::serverTimeCache().getServerTime();
  std::optional<std::size_t> current;
  for (std::size_t slot = 0; slot < slots.size(); ++slot)
    if (slots[slot].startTime <= now) current = slot;
  return current;
}

void ActivityCache::checkSecKillRedDot(bool isFromSecKill) {
  const ActivityPtr activity = getActivityByCode(EActiveTypeTimeLimitBuy);
  if (!activity || activity->isNotWork) return;
  const auto current = getCurrentSeckillSlot(getSeckillSlots(*activity));
  // Marks the slot as seen, which removes the red dot until another slot is current. If slot 1 has
  // stock and is marked, the dot goes; it returns with slot 2 if that has stock, too.
  if (current && isFromSecKill) seckillFlag.insert(*current);
  // The size test covers slots for which no stock information has arrived; they get no dot.
  if (current && *current < seckillInfo.size() && seckillInfo[*current].leftNum > 0 &&
      !seckillFlag.contains(*current))
    addPrompt(*activity);
  else
    removePromptTipByItem(*activity);
}
