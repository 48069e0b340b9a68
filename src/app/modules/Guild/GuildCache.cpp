/*
 * Keeps and orders the guild data that the server sends and answers questions about the player's
 * own guild. The setters store lists, and the two sort methods reorder them in place and then
 * refresh the information window. Getters about the own guild go through `getOwnGuildInfo` or
 * `getMyInfo`, which check the player's guild id first, because data of a former guild may still
 * be stored.
 */
#include "app/modules/Guild/GuildCache.h"

#include <algorithm>
#include <tuple>
#include <utility>

#include "app/common/TimeUtil.h"
#include "app/common/langReader.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Public/ViewEvents.h"

using langReader::getString;

namespace {

// The greater post comes first, then the greater power, then the higher level: a leader with 100
// stands before a member with 900. The smaller id settles a full tie.
bool inDefaultOrder(const GuildCache::Member& a, const GuildCache::Member& b) {
  const auto rank = [](const Protos::CommGuildData& data) {
    return std::tuple(data.pos, data.fight, data.level);
  };
  if (rank(a.data) != rank(b.data)) return rank(a.data) > rank(b.data);
  return a.data.actorId < b.data.actorId;
}

/// Sorts records by a key. Equal ones are ordered by their ids, the smallest first.
template <class Record, class Key, class Id>
void sortBy(std::vector<Record>& list, SortDirection direction, Key key, Id id) {
  std::ranges::sort(list, [&](const Record& a, const Record& b) {
    // Equal keys must be settled first. In ascending order the line below would call each of two
    // equal records smaller than the other, which breaks the sort's contract. For keys 5 and 3 it
    // puts 5 first when descending and 3 first when ascending.
    if (key(a) == key(b)) return id(a) < id(b);
    return (key(a) > key(b)) == (direction == SortDirection::descending);
  });
}

void refreshWindow(GuildInfoUpdate update) { refreshView(UIMap::GUILD_INFO, update); }

}  // namespace

void GuildCache::clear() {
  // Copied out before the reset, which would set the day's counts to zero.
  const PocketCount today = pocketCount_;
  *this = {};
  pocketCount_ = today;
}

bool GuildCache::hasGuild() const { return Cache::playerCache().getGuildId() != 0; }

const Protos::ServerGuildInfo* GuildCache::getOwnGuildInfo() const {
  // The two ids may differ in signedness; `cmp_equal` compares their values without converting
  // either.
  const bool isOwn = guildInfo_ && std::cmp_equal(guildInfo_->guildId, Cache::playerCache().getGuildId());
  return hasGuild() && isOwn ? &*guildInfo_ : nullptr;
}

std::string GuildCache::getName() const {
  const auto* info = getOwnGuildInfo();
  return info ? info->guildName : "";
}

int GuildCache::getGuildLevel() const {
  const auto* info = getOwnGuildInfo();
  return info ? info->level : 0;
}

// The check for a guild comes first, as the list may still hold the player's record from a former
// one.
const Protos::CommGuildData* GuildCache::getMyInfo() const {
  if (!hasGuild()) return nullptr;
  const std::int64_t self = Cache::playerCache().getActorId();
  const auto found = std::ranges::find(memberList_, self, [](const Member& m) { return m.data.actorId; });
  return found == memberList_.end() ? nullptr : &found->data;
}

std::int64_t GuildCache::getContribution() const {
  const auto* me = getMyInfo();
  return me ? me->total_contrib : 0;
}

void GuildCache::setEmailTime(std::int64_t time) {
  // Without guild data there is nowhere to keep the time, and it is dropped.
  if (guildInfo_) guildInfo_->emailTime = static_cast<std::uint32_t>(time);
}

// Adds to the list instead of replacing it, so online and offline members can come in separate
// calls. Call `clearMemberList` before a fresh list, or members appear twice. Each call restores
// the default order.
void GuildCache::addMemberList(const std::vector<Protos::CommGuildData>& list, bool isOnline) {
  for (const auto& data : list) memberList_.push_back({data, isOnline});
  std::ranges::sort(memberList_, inDefaultOrder);
}

void GuildCache::sortMemberList(GuildMemberSort sortType, SortDirection direction) {
  const auto id = [](const Member& member) { return member.data.actorId; };
  if (sortType == GuildMemberSort::fight) {
    sortBy(
        memberList_, direction, [](const Member& member) { return member.data.fight; }, id);
  } else if (sortType == GuildMemberSort::contribution) {
    sortBy(
        memberList_, direction, [](const Member& member) { return member.data.total_contrib; }, id);
  } else if (sortType == GuildMemberSort::online) {
    // The default order is set first and the stable partition keeps it within both groups. With A
    // and C online and B not, descending gives A, C, B and ascending gives B, A, C.
    std::ranges::sort(memberList_, inDefaultOrder);
    std::ranges::stable_partition(memberList_, [=](const Member& member) {
      return member.isOnline == (direction == SortDirection::descending);
    });
  }
  refreshWindow(GuildInfoUpdate::memberSortComplete);
}

void GuildCache::sortApplyList(GuildApplySort sortType, SortDirection direction) {
  using Protos::CommApplyData;
  const auto id = [](const CommApplyData& player) { return player.actorId; };
  if (sortType == GuildApplySort::level)
    sortBy(
        applyList_, direction, [](const CommApplyData& player) { return player.level; }, id);
  else if (sortType == GuildApplySort::fight)
    sortBy(
        applyList_, direction, [](const CommApplyData& player) { return player.fight; }, id);
  refreshWindow(GuildInfoUpdate::applySortComplete);
}

void GuildCache::setGuildLogList(std::vector<Protos::CommGuildLogData> list) {
  logList_ = std::move(list);
  // Stable, so entries with the same time keep the order in which they were sent.
  std::ranges::stable_sort(logList_, std::greater(), &Protos::CommGuildLogData::time);
}

std::string GuildCache::formatGuildStr(GuildLogType type, const std::string& a, const std::string& b,
                                       const std::string& c, const std::string& d) {
  // Which arguments count depends on the type: a rise in level reads `b` alone, and an impeachment
  // takes its time span from the rules.
  switch (type) {
    case GuildLogType::founded:
      return getString(2082130, a);  // %s founded the guild
    case GuildLogType::joined:
      return getString(2082131, a);  // %s joined
    case GuildLogType::left:
    case GuildLogType::expelled:
      return getString(2082132, a);  // %s left
    case GuildLogType::postChanged:
      return getString(2082133, a, b, c, d);  // who, from which post, up or down, to which
    case GuildLogType::levelUp:
      return getString(2082134, b);  // the guild rose to level %s
    case GuildLogType::impeached:
      // %s was away for %s; %s takes over
      return getString(2082143, a, TimeUtil::getFormatTime(GuildConfig::rules().offlineTime), b);
  }
  return "";
}
