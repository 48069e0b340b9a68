/*
 * Draws a contest's countdown, first prize and three leaders from the `State` handed to `show`.
 * `show` clears what belongs to an earlier toplist, stores the new state and then lets the
 * subclass fill its part through `showStages`. `prize_` and `leaders_` remember what is on screen,
 * so that models and rows are rebuilt only when their data changes. A timer started in `entered`
 * keeps the countdown going between calls.
 */
#include "app/modules/Activity/KaiFuSevenDay/ContestPage.h"

#include <algorithm>

#include "app/common/GlobalUtil.h"
#include "app/common/langReader.h"
#include "app/gamebase/item/ItemCellData.h"
#include "app/gamebase/item/ItemConfig.h"
#include "app/gamebase/pvui/custom/CustomPhoto.h"
#include "app/gamebase/pvui/public/BossNode.h"
#include "app/gamebase/pvui/public/GlobalUtilUI.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "app/managers/ToolTipManager.h"
#include "app/modules/Activity/ActivityComs.h"
#include "app/modules/Player/MenuEvents.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/ToolTip/Fashion/FashionPreview.h"

using ActivityComs::picture;
using ActivityJson::intOf;
using langReader::getString;
using pv::Json;

namespace {

// `PLACES` must match the `leader_1` to `leader_3` slots that `forgetToplist` clears. A reward
// list of exactly `CAREERS` entries is read as one reward for each career.
constexpr std::size_t PLACES = 3, CAREERS = 4;

// Power contests take their value from `valueOne` and their threshold from `condt`; the others use
// `valueTwo` and `welfare`. The texts differ by the same test.
bool isPower(const Contest& contest) { return contest.ranking() == RankKind::RANK_POWER; }

/// The prize of the first place. The list holds one reward for all, or one for each career.
std::optional<Reward> prizeOf(const Json& firstPlace) {
  const std::vector<Reward> rewards = ActivityJson::rewardsOf(firstPlace["rewards"]);
  if (rewards.empty()) return {};
  // Any other count means that the first reward goes to everyone: of two rewards, the second is
  // ignored.
  if (rewards.size() != CAREERS) return rewards.front();
  const auto suits = [](const Reward& reward) {
    const ItemRow* item = ItemConfig::getInfoByCode(reward.id);
    return item && item->career == Cache::playerCache().getCareer();
  };
  const auto own = std::ranges::find_if(rewards, suits);
  // If none of the four suits the player's career, the first still stands for the prize.
  return own == rewards.end() ? rewards.front() : *own;
}

// The contest's ranking, not the item, decides how `effect` is read. Rankings without a case of
// their own are previewed as fashion.
pv::Node::Ptr newModel(const Contest& contest, const ItemRow& item) {
  switch (contest.ranking()) {
    case RankKind::RANK_MOUNT:
    case RankKind::RANK_PET_LIGHT: {
      const auto mount = UIPublic::newMountModel({.modelId = item.effect, .isHideBg = true});
      mount->setScale(0.8);
      return mount;
    }
    case RankKind::RANK_PET_STAGE:
      return UIPublic::newSpxSpriteByBossId({.id = item.effect, .scale = 1.5});
    default:
      break;
  }
  const auto look = newFashionPreview(item, {});
  look->setAnchorPoint({0.5, 0.17});  // its pedestal stands on the base
  return look;
}

/// A place of the toplist. Null or a value below `needFight`: nobody holds it.
pv::Node::Ptr newLeader(int rank, const RankEntry* entry, std::int64_t needFight,
                        const ContestPage::State& state) {
  const Contest& contest = state.contest;
  const Layout row = Layout::load("0_UIEdit/seven_day_leader.layout");
  row.setPicture("medal", ResManager::getRes(ResType::RANK, "rank_" + std::to_string(rank)));
  const std::int64_t value = !entry ? 0 : isPower(contest) ? entry->valueOne : entry->valueTwo;
  // The test for `entry` is needed besides the value: with a threshold of 0, the value 0 of a
  // missing entry would pass, and the code below would read through null.
  const bool isHeld = entry && value >= needFight;
  row.setVisible("player", isHeld);
  row.setText("vacant", isHeld ? "" : getString(2071047));  // still vacant
  if (!isHeld) return row.root();

  const auto photo =
      PVUI::CustomPhoto::createSquare({.defaultSrc = ResDefine::getPlayerHead(entry->sex, entry->avatarId),
                                       .actorId = entry->ownerId,
                                       .serverId = entry->serverId,
                                       .playerName = entry->ownerName,
                                       .photo = entry->photo});
  photo->updateInfo({.isVIP = entry->vip > 0});
  row.setChild("photo", photo);
  row.setText("name", entry->ownerName);
  row.setText("value", getString(isPower(contest) ? 2071064 : 2071048, contest.name(), value));
  row.setPicture("badge", picture(state.isOver ? "topMail" : "topHead"));
  // The tap handler keeps its own copy of the player, because `entry` points into a list that ends
  // with `showLeaders`.
  Proto::Public::SPublicMiniPlayer player;
  player.entityId = entry->entityId;
  player.name = entry->ownerName;
  // The row holds the handler, so a strong pointer captured there would form a cycle and keep the
  // row alive.
  const std::weak_ptr<pv::Node> anchor = row.root();
  row.onTap("row", [player, anchor] {
    GlobalUtil::showMenu({{.type = MenuTipType::CHECK_INFO, .data = player}}, anchor.lock());
  });
  return row.root();
}

}  // namespace

void ContestPage::setUp() {
  setVisible(false);
  ui.onTap("showcase", [this] { showTip(); });
}

// `exited` cancels the timers, so each entry starts a new one. The direct call fills the countdown
// without waiting a second.
void ContestPage::entered() {
  schedule([this] { tick(); }, 1);
  tick();
}

void ContestPage::show(const State& state) {
  const bool isOther = state.contest.kind != state_.contest.kind;
  // If the stages are missing but the contest is the same, the page keeps what it shows. For
  // another contest it goes on, clears the old toplist and hides.
  if (!state.stages && !isOther) return;
  if (isOther || !state.toplist) forgetToplist();
  // Must come before `tick` and `showStages`, which read the stored state.
  state_ = state;
  setVisible(state.stages != nullptr);
  if (!state.stages) return;
  ui.setText("title", getString(2071045, state.day, state.contest.name()));  // day %s: %s
  tick();
  showStages();
  if (!state.toplist) return;
  const Json& firstPlace = state.toplist->viewData()["rewards"].at(0);
  showPrize(firstPlace);
  showLeaders(firstPlace);
}

// Clearing the two memories belongs with clearing the widgets. Otherwise an equal prize or list
// would count as already shown, and its place would stay blank.
void ContestPage::forgetToplist() {
  for (const char* text : {"left", "threshold", "item"}) ui.setText(text, "");
  for (const char* child : {"model", "leader_1", "leader_2", "leader_3"}) ui.setChild(child, nullptr);
  prize_.reset();
  leaders_.reset();
}

void ContestPage::tick() {
  if (!state_.toplist) return;
  const std::int64_t seconds = GlobalUtil::getLeftTime(state_.toplist->serverValue.endDt);
  const GlobalUtil::Span left = GlobalUtil::getTime(seconds);
  // days, hours, minutes, seconds left
  ui.setText("left", seconds == 0 ? getString(2071058)  // it is over
                                  : getString(2072007, left.day, left.hour, left.min, left.sec));
}

void ContestPage::showPrize(const Json& firstPlace) {
  const std::optional<Reward> prize = prizeOf(firstPlace);
  // `show` may run often with the same prize; returning here spares building the model again.
  if (prize == prize_) return;
  prize_ = prize;
  // A prize without a row in the item table leaves only the label, with no name and no model.
  const ItemRow* item = prize ? ItemConfig::getInfoByCode(prize->id) : nullptr;
  ui.setText("item", getString(2071053) + (item ? item->name : ""));  // prize of the first:
  ui.setChild("model", item ? newModel(state_.contest, *item) : nullptr);
}

void ContestPage::showLeaders(const Json& firstPlace) {
  const Contest& contest = state_.contest;
  const int threshold = intOf(firstPlace[isPower(contest) ? "condt" : "welfare"]);
  ui.setText("threshold", getString(isPower(contest) ? 2071063 : 2071049, contest.name(), threshold));
  const RankList* ranking = Cache::rankCache().getRandDataByKey(contest.ranking());
  // A copy: other pages read the shared ranking in its own order.
  RankList list = ranking ? *ranking : RankList();
  // Highest first, and equal values keep the order of the ranking: 5, 9, 9 becomes 9, 9, 5 with
  // the two nines in their old order. This must precede the cut to three, or a higher value
  // further down would be lost.
  if (!firstPlace["use_lv"].isNull())
    std::ranges::stable_sort(list.entries, std::greater(), &RankEntry::valueTwo);
  if (list.entries.size() > PLACES) list.entries.resize(PLACES);
  // Compared after the cut, so a change in fourth place rebuilds nothing. `isOver` is included
  // because it selects the badge.
  const Leaders leaders{list.entries, threshold, state_.isOver};
  if (leaders == leaders_) return;
  leaders_ = leaders;
  for (int rank = 1; rank <= static_cast<int>(PLACES); ++rank)
    ui.setChild("leader_" + std::to_string(rank), newLeader(rank, list.at(rank), threshold, state_));
}

// The tip needs a known prize; after `forgetToplist` a tap does nothing.
void ContestPage::showTip() {
  if (!prize_) return;
  const auto data = newItemCellData({.itemData = *prize_});
  if (data->isTrueItemData())
    ToolTipManager::show({.tipType = data->getTipType(), .data = data, .referNode = ui.get("showcase")});
}
