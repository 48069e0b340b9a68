/*
 * Turns pushed messages and configuration into the tables that ActivityStores keeps. Toplists are
 * replaced as a whole with each message. The group of first charges is built from its
 * configuration first, and progress then marks the claimed offers in the tiers that exist by then.
 */
#include "app/modules/Activity/ActivityStores.h"

#include <algorithm>

#include "app/gamebase/map/EntityUtil.h"

using pv::Json;

void ActivityStores::setFlowerList(EActiveType code, const Proto::Game::SSeqKillBossInfo& message) {
  // Any code but that of the sent flowers fills the list of received ones.
  auto& list = code == EActiveType::EActiveTypeSendFlowerToplist ? sendFlowerList : recFlowerList;
  list.clear();
  for (const SKillBossInfo& entry : message.killBossInfos) list[entry.rank] = entry;
  myFlowerData[code] = message.killNum;
}

void ActivityStores::setRACToplistData(const Proto::Game::SSeqRACToplistData& message) {
  using MapDefines::EntityUtil::isSameEntity;
  const auto& own = message.myToplistData;
  RACToplist list{.mine = {.id = own.entityId, .name = own.name, .value = own.value, .isPlayer = true}};
  for (const auto& row : message.toplistDatas)
    list.rows.push_back({.id = row.entityId,
                         .name = row.name,
                         .value = row.value,
                         .isPlayer = isSameEntity(row.entityId, own.entityId)});
  // Equal values keep the order of the message but still get ranks of their own: 90, 70, 70 become
  // 1, 2, 3. A player who is not among the rows keeps rank 0.
  std::ranges::stable_sort(list.rows, std::greater(), &RACToplist::Row::value);
  int rank = 0;
  for (auto& row : list.rows) {
    row.rank = ++rank;
    if (row.isPlayer) list.mine.rank = rank;
  }
  RACToplistData[message.activeCode] = std::move(list);
}

void FirstChargeGroup::setFirstChargeGroupData(std::int64_t id, const Json& tiers, const Json& progress) {
  activityId = id;
  content.clear();
  for (const Json& tier : tiers.list()) {
    Tier& made = content.emplace_back();
    made.num = tier["num"].toInteger();
    for (const Json& offer : tier["rewards"].list())
      made.rewards.push_back(
          {.condt = offer["condt"].toInteger(), .reward = ActivityJson::rewardsOf(offer["reward"])});
  }
  hasProgress = !progress.isNull();
  markClaimed(progress["hadGet"]);
  updateRedDotFirstChargeGroup();
}

// The red dots stay as they were until updateRedDotFirstChargeGroup runs.
void FirstChargeGroup::setMsgInfo(const Json& progress) {
  cost = progress["cost"].toInteger();
  num = progress["num"].toInteger();
  hasProgress = true;
  markClaimed(progress["hadGet"]);
}

void FirstChargeGroup::markClaimed(const Json& hadGet) {
  for (Tier& tier : content) {
    // Progress names all claims anew, so the old marks go first. Entries for the same tier then
    // add up.
    for (Offer& offer : tier.rewards) offer.hadGet = false;
    for (const Json& claimed : hadGet.list()) {
      if (claimed["num"] != Json(tier.num)) continue;
      for (Offer& offer : tier.rewards)
        offer.hadGet |= ActivityJson::contains(claimed["hadGet"], Json(offer.condt));
    }
  }
}

bool FirstChargeGroup::updateRedDotFirstChargeGroup() {
  // With num 10 and condt 100, a tier lights up at 10 players and an own cost of 100, until that
  // offer is claimed. Every tier is updated before the result is taken, as stopping at the first
  // lit one would leave the others outdated.
  for (Tier& tier : content)
    tier.reddot = hasProgress && num >= tier.num &&
                  std::ranges::any_of(
                      tier.rewards, [&](const Offer& offer) { return cost >= offer.condt && !offer.hadGet; });
  return std::ranges::any_of(content, &Tier::reddot);
}
