/*
 * Gives a goal its text, its rewards, its control and the place it leads to, each chosen by the
 * behaviour type. findControl weighs progress against condt, and for some types also the claim
 * flag or whether today's tasks are used up. The text map and the switches are independent of each
 * other, so a new behaviour needs an entry in each that matters to it. Without one it has an empty
 * text, a control of go or get, and an open that does nothing.
 */
#include "app/modules/Activity/CollectWord/WordGoal.h"

#include <map>

#include "app/common/Date.h"
#include "app/common/langReader.h"
#include "app/gamebase/queries/SlotQueries.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Activity/ActivityCache.h"
#include "app/modules/Activity/KaiFuSevenDay/ContestEvents.h"
#include "app/modules/Activity/KaiFuSevenDay/Contests.h"
#include "app/modules/FirendSystem/FirendSystemCache.h"
#include "app/modules/Public/Cache/ServerTimeCache.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/ToolTip/ToolTipEvents.h"
#include "config/BossDrops.h"
#include "config/Targets.h"

using EventDispatcher::dispatchEvent;
using enum Proto::Public::EGameBehaviorDef;
using Proto::Game::EDailyTargetMinType;

namespace {

/// The daily target behind a behaviour; none for most.
EDailyTargetMinType targetOf(WordGoal::Behavior type) {
  using enum EDailyTargetMinType;
  switch (type) {
    case EGameBehaviorTransport:
      return EDailyTargetMinTypeEscortTask;
    case EGameBehaviorGuildMission:
      return EDailyTargetMinTypeGuildTask;
    case EGameBehaviorPassPetCopy:
      return EDailyTargetMinTypePetExploreCopy;
    case EGameBehaviorPassMaterialCopy:
      return EDailyTargetMinTypeMaterialCopy;
    default:
      // The value-initialised enumerator stands for no target. The callers below pass just the
      // four types handled above, so they don't meet it.
      return {};
  }
}

bool areDailyTasksDone() {
  // All three conditions are needed: without total > 0, a day with 0 of 0 tasks would count as
  // done, and a task that still has a name is one not yet finished.
  const auto task = featureQueries<SlotQueries>().getDailyTask();
  return task.total > 0 && task.takenToday == task.total && task.taskName.empty();
}

/// Whether the target can't be done again today.
bool isExhausted(EDailyTargetMinType target) {
  // With a maximum of 3, the third completion makes this true.
  return featureQueries<ActivityQueries>().getFinishedNum(target) >=
         DailyTargetConfig::getMaxTime(static_cast<int>(target));
}

void giveFlowers() {
  // Picks the last friend in the list. The check for an empty list must come first, since back()
  // on an empty container is undefined; without friends the player gets a message and the friend
  // module instead.
  const auto friends = Cache::firendSystemCache().getFriendList();
  if (!friends.empty())
    return dispatchEvent(EventType::FLOWER_OPEN_GIVE_EVENT, {.miniPlayer = friends.back()});
  MsgManager::showRollTipsMsg(langReader::getString(112532));  // no friends yet
  openModule(ModuleType::FRIEND, {.closeOthers = false, .playSound = false});
  dispatchEvent(EventType::FIREND_OPEN_VIEW);
}

/// What today's contest raises, from 1 to 8. Without one it is the mount.
int todaysKind() {
  const int today = createDate(Cache::serverTimeCache().getServerTime()).day;
  for (const ActivityPtr& activity : Cache::activityCache().getActivityInfoByType("kfsd")) {
    // Activities marked isNotWork are given no contest and are passed over, as are those whose
    // code has none. The first remaining one whose start day equals today's decides.
    const Contest* contest = activity->isNotWork ? nullptr : Contests::ofCode(activity->code);
    if (contest && createDate(activity->serverValue.startDt).day == today) return contest->kind;
  }
  return 1;
}

/// Opens the screen where that kind is raised.
void jumpDiffrentModel(int kind) {
  static const std::map<int, std::pair<ModuleType, GrowthPage>> PAGES = {
      {1, {ModuleType::FASHION, {.index = "mount"}}},
      {2, {ModuleType::FASHION, {.key = "fashionWeapon"}}},
      {3, {ModuleType::FASHION, {.key = "fashionWing"}}},
      {4, {ModuleType::FASHION, {.key = "fashionLight"}}},
      {5, {ModuleType::FASHION, {.key = "fashionHalo"}}},
      {6, {ModuleType::FASHION, {.key = "fashionTrace"}}},
      {7, {ModuleType::PET, {.index = 2}}},
      {8, {ModuleType::PET, {.index = 5}}}};
  // A kind outside the table opens nothing.
  const auto page = PAGES.find(kind);
  if (page != PAGES.end()) openModule(page->second.first, {.values = page->second.second});
}

}  // namespace

std::string WordGoal::description() const {
  static const std::map<Behavior, int> TEXTS = {
      {EGameBehaviorEquipCopy, 120401},       {EGameBehaviorGenMoney, 120402},
      {EGameBehaviorGenNimbus, 120403},       {EGameBehaviorOnline, 120404},
      {EGameBehaviorActivity, 120405},        {EGameBehaviorDailyTask, 120406},
      {EGameBehaviorPatrolTask, 120407},      {EGameBehaviorSendFlower, 120408},
      {EGameBehaviorUpgrade, 120409},         {EGameBehaviorTransport, 120413},
      {EGameBehaviorGuildMission, 120414},    {EGameBehaviorPassPetCopy, 120415},
      {EGameBehaviorPassMaterialCopy, 120416}};
  const auto text = TEXTS.find(type);
  if (text == TEXTS.end()) return {};
  // The online goal is shown divided by 60: a condt of 1800 reads as 30. The amount is a double,
  // so 90 gives 1.5 and isn't cut to 1.
  const auto amount = static_cast<double>(condt);
  return langReader::getString(text->second, type == EGameBehaviorOnline ? amount / 60 : amount);
}

std::vector<Reward> WordGoal::reward() const {
  // An ordinary goal has exactly one reward, made of code and num. For EGameBehaviorEquipCopy,
  // code is instead the key of a boss drop and num is not used.
  if (type != EGameBehaviorEquipCopy)
    return {{static_cast<int>(Proto::Public::EReward::ERewardItem), code, num}};
  const BossDrop* drop = T_boss_drop::getInfoByCode(code);
  return drop ? T_boss_drop::itemsOf(*drop) : std::vector<Reward>();
}

// The claim flag counts for the online and activity goals alone. The other types ignore it and
// offer get for as long as the progress is at or above condt.
WordGoal::Control WordGoal::findControl(bool isClaimed) const {
  using enum Control;
  const bool isReached = progress >= condt;
  switch (type) {
    case EGameBehaviorEquipCopy:
      return go;
    case EGameBehaviorOnline:
      // While the time is still running there is no button, because open has nowhere to lead for
      // this type.
      return isClaimed ? done : isReached ? get : none;
    case EGameBehaviorActivity:
      return isClaimed ? done : isReached ? get : go;
    case EGameBehaviorDailyTask:
      // Reached is tested before the tasks are, so a reward earned with the day's last task can
      // still be claimed. Done appears when the goal is short of condt and no task is left.
      return isReached ? get : areDailyTasksDone() ? done : go;
    case EGameBehaviorTransport:
    case EGameBehaviorGuildMission:
    case EGameBehaviorPassMaterialCopy:
      // The same order as for the daily task: progress 2 of 3 with the target exhausted gives
      // done, but 3 of 3 gives get even then.
      return isReached ? get : isExhausted(targetOf(type)) ? done : go;
    default:
      return isReached ? get : go;
  }
}

void WordGoal::open() const {
  switch (type) {
    case EGameBehaviorActivity:
      return openModule(ModuleType::DAILY_TARGET,
                        {.closeOthers = false, .playSound = false, .values = GrowthPage{.key = "grow"}});
    case EGameBehaviorDailyTask:
      return openModule(ModuleType::TASK_DAILY);
    case EGameBehaviorPatrolTask:
      return dispatchEvent(EventType::PATROL_GOTO_CASTELLAN_EVENT);
    case EGameBehaviorSendFlower:
      return giveFlowers();
    case EGameBehaviorUpgrade:
      return jumpDiffrentModel(todaysKind());
    case EGameBehaviorTransport:
    case EGameBehaviorGuildMission:
    case EGameBehaviorPassPetCopy:
    case EGameBehaviorPassMaterialCopy:
      return featureQueries<ActivityQueries>().jumpToDailyTarget(targetOf(type));
    default:
      // Types without a case open nothing. The row closes the activity after this call all the
      // same, so the player just leaves the page.
      return;
  }
}
