/*
 * Answers which contest belongs to which day, and whether that day is over, open or still to come.
 * upgrade_open_list() turns the codes in the activity cache into one contest per day. ofDay() and
 * getDayCanClick() read that map, and getActiveState() compares a day with the one that
 * getDayCanClick() finds. Only constant tables live here: each answer is worked out anew from the
 * activity cache and the server's clock, so two calls may differ once either has changed.
 */
#include "app/modules/Activity/KaiFuSevenDay/Contests.h"

#include <algorithm>

#include "app/common/Date.h"
#include "app/common/langReader.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Activity/ActivityCache.h"
#include "app/modules/Activity/KaiFuSevenDay/ContestEvents.h"
#include "app/modules/Public/Cache/ServerTimeCache.h"
#include "app/modules/Public/ViewEvents.h"

using EventDispatcher::dispatchEvent;
using enum EActiveType;

namespace {

// ofKind() and ofCode() return pointers into this table, so these stay valid for the whole run and
// nobody has to free them.
constexpr Contest KINDS[] = {
    {1, EActiveTypeMountUpgrade, Define::TOPLIST_MOUNT, 2071018, "icon_mount"},
    {2, EActiveTypeWeaponUpgrade, Define::TOPLIST_WEAPON, 2071024, "icon_weapon"},
    {3, EActiveTypeWingUpgrade, EActiveTypeToplistWingUpgrade, 2071020, "icon_wing"},
    {4, EActiveTypeLightUpgrade, EActiveTypeToplistLightUpgrade, 2071021, "icon_light"},
    {5, EActiveTypeHaloUpgrade, EActiveTypeToplistHaloUpgrade, 2071022, "icon_halo"},
    {6, EActiveTypeTrackUpgrade, EActiveTypeToplistTrackUpgrade, 2071023, "icon_track"},
    {7, EActiveTypePetUpgrade, EActiveTypeToplistPetUpgrade, 2071019, "icon_pet"},
    {8, EActiveTypePetLightUpgrade, EActiveTypeToplistPetLight, 2072011, "icon_halopet"},
};

// It stands outside KINDS, so ofKind(9) is null and requireKind(9) throws. Code that can meet this
// kind has to test for it first.
constexpr Contest POWER{9, static_cast<EActiveType>(4091), EActiveTypeToplistPlayerWarfare, 105010};

/// The pages of the fashion window for the kinds 1 to 6.
constexpr const char* FASHION_PAGES[] = {"mount",        "fashionWeapon", "fashionWing",
                                         "fashionLight", "fashionHalo",   "fashionTrace"};

/// The server names three activities for a day, in any order. A code that is no contest is the day's welfare,
/// or unknown.
Contest contestOf(const std::vector<int>& codes) {
  // Keeps kind 0 unless one of the codes is that of staged rewards.
  Contest made;
  for (const int number : codes) {
    const auto code = static_cast<EActiveType>(number);
    if (const Contest* contest = Contests::ofCode(code)) {
      // made.tCode is passed on because the toplist's code may have come first. With the codes
      // welfare, wing toplist, wing stages, the second sets tCode and the third makes this kind 3
      // with that tCode kept.
      made = {contest->kind, code, made.tCode, contest->nameId, contest->iconSrc};
    } else if (const auto* ranked = std::ranges::find(KINDS, code, &Contest::tCode);
               ranked != std::end(KINDS)) {
      // The toplist alone sets no kind, so a day with only this code still counts as one without a
      // contest.
      made.tCode = code;
    }
  }
  return made;
}

void requireKind(int kind) {
  if (!Contests::ofKind(kind)) throw pv::Error("no contest of kind " + std::to_string(kind));
}

}  // namespace

// DayPage takes the empty name as the sign that the day has no contest.
std::string Contest::name() const { return nameId == 0 ? "" : langReader::getString(nameId); }

std::string Contest::icon() const { return kind == 0 ? "" : ResManager::getRes(ResType::MAIN_UI, iconSrc); }

namespace Contests {

const Contest* ofKind(int kind) {
  const auto* contest = std::ranges::find(KINDS, kind, &Contest::kind);
  return contest == std::end(KINDS) ? nullptr : contest;
}

const Contest* ofCode(EActiveType code) {
  const auto* contest = std::ranges::find(KINDS, code, &Contest::code);
  return contest == std::end(KINDS) ? nullptr : contest;
}

const Contest& power() { return POWER; }

std::map<int, Contest> upgrade_open_list() {
  std::map<int, Contest> days;
  const auto& dealt = Cache::activityCache().sevenCodeMap;
  // An empty map means that nothing has been dealt yet. Each kind then stands for the day of the
  // same number, which gives eight entries.
  if (dealt.empty())
    for (const Contest& contest : KINDS) days[contest.kind] = contest;
  // An entry outside days 1 to 7, or with other than three codes, is left out. ofDay() then
  // returns a contest of kind 0 for that day.
  for (const auto& [day, codes] : dealt)
    if (day >= 1 && day <= DAYS && codes.size() == 3) days[day] = contestOf(codes);
  return days;
}

Contest ofDay(int day) {
  const auto days = upgrade_open_list();
  const auto contest = days.find(day);
  return contest == days.end() ? Contest() : contest->second;
}

int getDayCanClick(std::string_view activityType) {
  const int today = createDate(Cache::serverTimeCache().getServerTime()).day;
  const auto days = upgrade_open_list();
  for (const ActivityPtr& activity : Cache::activityCache().getActivityInfoByType(activityType)) {
    if (activity->isNotWork || createDate(activity->serverValue.startDt).day != today) continue;
    // The check of the kind keeps a day without a contest, whose code is zero, from matching an
    // activity. Days come in ascending order, so the earliest wins if two share a contest.
    for (const auto& [day, contest] : days)
      if (contest.kind > 0 && contest.code == activity->code) return day;
  }
  return 1;
}

/// The server hides all activities of the seven days at once.
static bool areOver() {
  // An empty list doesn't count as over; otherwise all days would look closed before the
  // activities have arrived.
  const auto activities = Cache::activityCache().getActivityInfoByType("kfsd");
  return !activities.empty() && !Cache::activityCache().canShowWindow("kfsd");
}

bool isCurDay(int day) { return getActiveState(day) == EOpenning; }

EActiveState getActiveState(int day) {
  const int current = getDayCanClick("kfsd");
  // If day 3 is current, day 2 is closed, day 3 open and day 4 not open yet. areOver() closes the
  // current day too, which matters because getDayCanClick() falls back to 1 when nothing starts
  // today.
  if (day < current || areOver()) return EClosed;
  return day == current ? EOpenning : ENotOpen;
}

void jumpDiffrentModel(int kind, ModuleManager::Opening opening) {
  // This has to come before requireKind(), which throws for the contest of power. `opening` plays
  // no part here.
  if (kind == POWER.kind) return dispatchEvent(EventType::DAILY_TARGET_OPEN_STRONG_WIN);
  requireKind(kind);
  // Kinds 1 to 6 have a page in the fashion window, found at kind - 1. Kinds 7 and 8 open the pet
  // window on page 2 or 5.
  const bool isFashion = kind <= std::ssize(FASHION_PAGES);
  GrowthPage page;
  if (isFashion)
    page.index = FASHION_PAGES[kind - 1];
  else
    page.index = kind == 7 ? 2 : 5;
  // Replaces whatever values the caller has put into `opening`; its other settings are kept.
  opening.values = page;
  openModule(isFashion ? ModuleType::FASHION : ModuleType::PET, opening);
}

// stage %s, star %s
std::string stageText(std::int64_t value) { return langReader::getString(120460, value / 100, value % 100); }

ActivityQueries::StageStarExp getStageStarExp(int kind) {
  requireKind(kind);
  return featureQueries<ActivityQueries>().getStageStarExp(kind);
}

}  // namespace Contests
