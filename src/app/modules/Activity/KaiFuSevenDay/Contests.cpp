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
using enum RankKind;

namespace {

constexpr int WELFARE = 4053;
constexpr Contest KINDS[] = {
    {1, EActiveTypeMountUpgrade, 4008, WELFARE, RANK_MOUNT, 2071018, "icon_mount"},
    {2, EActiveTypeWeaponUpgrade, 4068, WELFARE, RANK_WEAPON_STAGE, 2071024, "icon_weapon"},
    {3, EActiveTypeWingUpgrade, 4039, WELFARE, RANK_WING_STAGE, 2071020, "icon_wing"},
    {4, EActiveTypeLightUpgrade, 4041, WELFARE, RANK_LIGHT_STAGE, 2071021, "icon_light"},
    {5, EActiveTypeHaloUpgrade, 4042, WELFARE, RANK_HALO_STAGE, 2071022, "icon_halo"},
    {6, EActiveTypeTrackUpgrade, 4040, WELFARE, RANK_FOOT_STAGE, 2071023, "icon_track"},
    {7, EActiveTypePetUpgrade, 4038, WELFARE, RANK_PET_STAGE, 2071019, "icon_pet"},
    {8, EActiveTypePetLightUpgrade, 4009, WELFARE, RANK_PET_LIGHT, 2072011, "icon_halopet"},
};

/// The pages of the fashion window for the kinds 1 to 6.
constexpr const char* FASHION_PAGES[] = {"mount",        "fashionWeapon", "fashionWing",
                                         "fashionLight", "fashionHalo",   "fashionTrace"};

struct OpenDays {
  std::map<int, Contest> contests;
  OpenDays() {
    for (const Contest& contest : KINDS) contests[contest.kind] = contest;
  }
};

void requireKind(int kind) {
  if (!Contests::ofKind(kind)) throw pv::Error("no contest of kind " + std::to_string(kind));
}

}  // namespace

std::string Contest::name() const { return langReader::getString(nameId); }

std::string Contest::icon() const { return ResManager::getRes(ResType::MAIN_UI, iconSrc); }

namespace Contests {

const Contest* ofKind(int kind) {
  const auto* contest = std::ranges::find(KINDS, kind, &Contest::kind);
  return contest == std::end(KINDS) ? nullptr : contest;
}

const Contest* ofCode(EActiveType code) {
  const auto* contest = std::ranges::find(KINDS, code, &Contest::code);
  return contest == std::end(KINDS) ? nullptr : contest;
}

std::map<int, Contest>& upgrade_open_list() { return pv::moduleState<OpenDays>().contests; }

int getDayCanClick(std::string_view activityType) {
  const int today = createDate(Cache::serverTimeCache().getServerTime()).day;
  for (const ActivityPtr& activity : Cache::activityCache().getActivityInfoByType(activityType)) {
    if (activity->isNotWork || createDate(activity->serverValue.startDt).day != today) continue;
    for (const auto& [day, contest] : upgrade_open_list())
      if (contest.code == activity->code) return day;
  }
  return 1;
}

bool isCurDay(int day) { return day == getDayCanClick("kfsd"); }

EActiveState getActiveState(int day) {
  const int current = getDayCanClick("kfsd");
  return day > current ? ENotOpen : day == current ? EOpenning : EClosed;
}

void jumpDiffrentModel(int kind) {
  requireKind(kind);
  const bool isFashion = kind <= std::ssize(FASHION_PAGES);
  GrowthPage page;
  if (isFashion)
    page.index = FASHION_PAGES[kind - 1];
  else
    page.index = kind == 7 ? 2 : 5;
  dispatchEvent(
      EventType::PUBLIC_OPEN_MODULE,
      {.moduleType = isFashion ? ModuleType::FASHION : ModuleType::PET, .opening = {.values = page}});
}

ActivityQueries::StageStarExp getStageStarExp(int kind) {
  requireKind(kind);
  return featureQueries<ActivityQueries>().getStageStarExp(kind);
}

}  // namespace Contests
