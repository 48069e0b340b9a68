#include "app/common/langReader.h"
#include "app/gamebase/queries/PetQueries.h"
#include "app/modules/Activity/ActivityRank/ActivityRankTemplate.h"
#include "app/modules/Activity/ActivityRank/RankItem.h"
#include "app/modules/Activity/KaiFuSevenDay/Contests.h"
#include "app/modules/Activity/Kit/ActivityPage.h"
#include "app/modules/Guild/GuildCache.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/Rank/RankEvents.h"

using langReader::getString;
using enum RankKind;

namespace {

/// The player's own value, below the list.
std::string ownValueText(RankKind kind) {
  switch (kind) {
    case RANK_POWER:
      return getString(120207, Cache::playerCache().getCombat());  // my power: %s
    case RANK_LEVEL:
      return getString(120217, Cache::playerCache().getLevel());  // my level: %s
    case RANK_GUILD: {
      const GuildCache& guild = Cache::guildCache();
      return guild.hasGuild() ? getString(120216, guild.getGuildLevel()) : "";  // our guild: level %s
    }
    case RANK_PET_LIGHT: {
      if (!featureQueries<PetQueries>().getPetInfo()) return {};
      const auto light =
          Contests::getStageStarExp(Contests::ofCode(EActiveType::EActiveTypePetLightUpgrade)->kind);
      return getString(120215, light.stage, light.star);  // my light: stage %s, star %s
    }
    default:
      return {};
  }
}

/// What the holder of a place has reached, or what the place still needs.
std::string targetText(RankKind kind, const RankEntry* holder, double condt) {
  switch (kind) {
    case RANK_POWER:
      // power %s; power %s needed
      return holder ? getString(118504, holder->valueTwo) : getString(120321, condt);
    case RANK_LEVEL:
      // level %s; level %s needed
      return holder ? getString(120317, holder->level) : getString(120320, condt);
    case RANK_GUILD:
      // level %s; level %s needed
      return holder ? getString(120312, holder->number) : getString(120316, condt);
    case RANK_PET_LIGHT:
      return (holder ? std::to_string(holder->level) : "--") + "/" + stageText(condt);
    default:
      return holder ? std::to_string(holder->valueTwo) + "/" + numberText(condt) : "--/" + stageText(condt);
  }
}

/// A toplist that compares power, levels or guilds.
EventType::ActivityUpdate plainToplist(const ActivityInfo& activity, const RankList& list) {
  const RankKind kind = *activity.rankCode;
  const bool isGuild = kind == RANK_GUILD;
  EventType::ActivityUpdate update{.id = activity.id,
                                   .noReachText = getString(isGuild ? 120314 : 120206),
                                   .myValueText = ownValueText(kind)};
  int position = 0;
  for (const auto& [place, reward] : activity.rankRewards) {
    if (place != ++position) break;
    const auto reaches = [&](const RankEntry& entry) {
      return static_cast<double>(entry.valueOne) >= reward.condt;
    };
    const RankEntry* holder = list.at(place);
    if (holder && !reaches(*holder)) holder = nullptr;
    RankRowValue row{
        .rank = place, .powerTarget = targetText(kind, holder, reward.condt), .reward = reward.reward};
    if (holder) {
      row.rank = holder->rank;
      row.roleName = isGuild ? holder->guildName : holder->ownerName;
    }
    update.itemData.push_back(newToplistRow(kind, std::move(row)));
    if (!list.mine || list.mine->rank != place) continue;
    update.isReach = reaches(*list.mine);
    if (kind != RANK_PET_LIGHT) update.myRankText = getString(isGuild ? 120310 : 120205, place);
  }
  return update;
}

EventType::ActivityUpdate stageToplist(const ActivityInfo& activity) {
  const RankItem item(activity.id);
  const RankItem::MyRank mine = item.getMyRank();
  return {.id = activity.id,
          .itemData = item.getNodeItemData(),
          .isReach = item.isReach(),
          .myRankText = mine.text,
          .noReachText = mine.noReachText,
          .myValueText = item.getMyInfoText()};
}

/// The header, the button and the size of the list.
ActivityRankTemplate::Params frameOf(const ActivityInfo& activity) {
  if (!activity.rankCode || RankCache::hasType(*activity.rankCode)) return {};
  ActivityRankTemplate::Params frame{.buttonText = getString(120315)};  // grow stronger
  const bool hasModel = Cache::rankCache().getTemplateType(*activity.rankCode) == 2;
  switch (*activity.rankCode) {
    case RANK_POWER:
      frame.header = {.titleSrc = "fight_rank_title", .conditionId = 120306, .hasModel = hasModel};
      frame.onButton = [] { EventDispatcher::dispatchEvent(EventType::DAILY_TARGET_OPEN_STRONG_WIN); };
      break;
    case RANK_LEVEL:
      frame.header = {.titleSrc = "level_rank_title", .conditionId = 120313, .hasModel = hasModel};
      break;
    case RANK_GUILD:
      frame.header = {.height = 60, .titleSrc = "guild_rank_title"};
      frame.listTop = 792;
      frame.listHeight = 695;
      frame.onButton = [] {
        openModule(ModuleType::GUILD);
        EventDispatcher::dispatchEvent(EventType::GUILD_OPEN_CREATE_OR_JOIN_GUILD);
      };
      break;
    default:
      break;
  }
  return frame;
}

/// Who leads by power, level or stage, and what each place earns.
class ActivityPowerRankLayer : public ActivityPage {
 public:
  using ActivityPage::ActivityPage;

 private:
  void setUp() override { addChild(pv::make<ActivityRankTemplate>(shareActivity(), frameOf(activity()))); }

  void shown() override {
    ranking_.reset();
    if (!activity().rankCode) return;
    const auto show = [this](const RankList& list) {
      ranking_ = list;
      refresh();
    };
    EventDispatcher::dispatchEvent(EventType::RANK_GET_RANK_DATA_RES,
                                   {.key = *activity().rankCode, .onSuccess = owned(show)});
  }

  void refresh() override {
    if (!ranking_) return;
    const bool isStages = RankCache::hasType(*activity().rankCode);
    EventDispatcher::dispatchEvent(EventType::ACTIVITY_UPDATE,
                                   isStages ? stageToplist(activity()) : plainToplist(activity(), *ranking_));
  }

  std::optional<RankList> ranking_;  // none until the answer to a showing
};

ACTIVITY_PAGE(ActivityPowerRankLayer, {.activeTemplate = EActiveTemplate::EActiveTemplateToplist,
                                       .height = ActivityComs::listHeight,
                                       .asksProgress = false});

}  // namespace
