/*
 * Shows the standings of the day's contest, the player's own standing and the extra prize for
 * first place. Entering the page asks for the contest's ranking, and both its answer and later
 * activity messages lead to refresh, which looks up the day's activity in the cache and passes it
 * to show. There the reward tiers are matched by position with a private copy of the ranking,
 * sorted again where power decides. Until one of those two triggers arrives, the page has only its
 * fixed texts.
 */
#include <algorithm>

#include "app/common/langReader.h"
#include "app/gamebase/item/ItemConfig.h"
#include "app/gamebase/pvui/public/GameLabel.h"
#include "app/modules/Activity/ActivityCache.h"
#include "app/modules/Activity/KaiFuSevenDay/Contests.h"
#include "app/modules/Activity/KaiFuSevenDay/SevenDayPages.h"
#include "app/modules/Activity/Kit/PacedList.h"
#include "app/modules/Activity/Kit/RankRow.h"
#include "app/modules/Activity/Kit/ToplistHeader.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Rank/RankCache.h"
#include "app/modules/Rank/RankEvents.h"
#include "engine/scene/Action.h"
#include "schema/remote/command.h"

using ActivityJson::intOf;
using Contests::stageText;
using langReader::getString;
using pv::Json;

namespace {

constexpr std::size_t MOST_REWARDS = 2;  // that a row has room for

// A nonzero use_lv means that the tier is judged by power, held in valueTwo of a ranking entry and
// demanded by the tier's welfare. Otherwise the stage in valueOne counts against condt.
bool ranksByPower(const Json& reward) { return intOf(reward["use_lv"]) != 0; }

// One row of the list, reduced to what is displayed, so that two sets of standings can be compared
// before any node is built.
struct Place {
  int rank = 0;
  std::string name, value;
  std::vector<Reward> rewards;

  bool operator==(const Place&) const = default;
};

// The day and its contest are fixed at construction. What changes is places_, which mirrors the
// rows last given to list_.
class ToplistPage : public Component {
 public:
  explicit ToplistPage(int day)
      : Component("0_UIEdit/seven_day_toplist.layout"), day_(day), contest_(Contests::ofDay(day)) {}

 private:
  void setUp() override {
    list_ = pv::make<PacedList>(pv::Size{721, 507});
    ui.setChild("places", list_);
    ui.setText("hint", getString(2071034));  // when the places are settled
    ui.setText("go", getString(2071014));    // go
    // The handler holds a copy of the kind and not the page, so it doesn't depend on the page's
    // lifetime.
    ui.onTap("go", [kind = contest_.kind] { Contests::jumpDiffrentModel(kind); });
    // The two moves cancel out, 20 up and 20 down, so the picture doesn't drift however often they
    // repeat.
    ui.get("gift")->runAction(pv::Act::repeatForever(
        pv::Act::sequence({pv::Act::moveBy(1.5, {0, 20}), pv::Act::moveBy(1.5, {0, -20})})));
  }
  void entered() override {
    listen(Proto::Command::EGateCommand::ECmdGateActiveMsg, &ToplistPage::refresh);
    // The answer is ignored as an argument: refresh reads the ranking from the cache, the same way
    // as after an activity message. The callback goes through owned, which ties it to this page.
    EventDispatcher::dispatchEvent(
        EventType::RANK_GET_RANK_DATA_RES,
        {.key = contest_.ranking(), .onSuccess = owned([this](const RankList&) { refresh(); })});
  }
  void exited() override { cancelAll(); }

  void refresh() {
    // Type, code and day must all match, since activities of several days and kinds share this
    // type. Without a match the page keeps what it showed before.
    for (const ActivityPtr& activity : Cache::activityCache().getActivityInfoByType(SevenDayPages::TYPE))
      if (!activity->isNotWork && activity->code == contest_.tCode &&
          activity->content["svn_day_which_day"] == Json(day_))
        show(*activity);
    ui.setVisible("go", Contests::isCurDay(day_));
  }

  void show(const ActivityInfo& activity) {
    const auto& tiers = activity.viewData()["rewards"].list();
    const Json& extra = activity.viewData()["exRewards"].at(0);
    // The last tier decides for the whole list how the player's own rank is counted; placeOf still
    // looks at each tier by itself.
    const bool isByPower = !tiers.empty() && ranksByPower(tiers.back());
    // A copy: other pages read the shared ranking in its own order.
    const RankList* ranking = Cache::rankCache().getRandDataByKey(contest_.ranking());
    RankList list = ranking ? *ranking : RankList();
    // Highest power first. The sort is stable, so entries of equal power keep the order of the
    // ranking.
    if (isByPower || ranksByPower(extra))
      std::ranges::stable_sort(list.entries, std::greater(), &RankEntry::valueTwo);

    std::vector<Place> places;
    // Positions count from 1 and follow the order of the tiers: the third tier describes place 3.
    for (const Json& tier : tiers) places.push_back(placeOf(tier, static_cast<int>(places.size()) + 1, list));
    showPlaces(places);
    showOwn(list, isByPower);
    showExtra(extra, extra.isNull() && !tiers.empty() ? tiers.back() : extra);
  }

  /// Who holds that position, or what it takes.
  Place placeOf(const Json& tier, int position, const RankList& list) const {
    const std::int64_t condt = intOf(tier["condt"]), welfare = intOf(tier["welfare"]);
    // Before the contest opens nobody holds a place, even if the ranking already has entries, so
    // the rows show what is required.
    const RankEntry* holder =
        Contests::getActiveState(day_) == Contests::ENotOpen ? nullptr : list.at(position);
    const std::int64_t stage = holder ? holder->valueOne : 0, power = holder ? holder->valueTwo : 0;
    // Both demands must be met, and a missing holder counts as 0 for each. With condt 305, a
    // holder at stage value 210 leaves the place vacant, and the row names 305 as the goal instead
    // of his 210.
    const bool isVacant = stage < condt || power < welfare;
    Place place{.rank = position,
                .rewards = ActivityJson::rewardsOf(tier["rewards"], Cache::playerCache().getCareer())};
    if (place.rewards.size() > MOST_REWARDS) place.rewards.resize(MOST_REWARDS);
    // The rank stored in an entry belongs to the ranking's own order. After sorting by power it no
    // longer fits, so such tiers keep their position.
    if (holder && holder->rank > 0 && !ranksByPower(tier)) place.rank = holder->rank;
    place.name = isVacant ? getString(120331) : holder ? holder->ownerName : getString(2071071);  // nobody
    // power %s; %s to be listed
    if (ranksByPower(tier))
      place.value = getString(2071042, power < welfare ? getString(2071070, welfare) : std::to_string(power));
    else
      place.value =
          getString(2071031,  // %s
                    holder && stage >= condt ? stageText(stage) : getString(2071070, stageText(condt)));
    return place;
  }

  void showPlaces(const std::vector<Place>& places) {
    // Activity messages may arrive without any change in the standings; then the rows stay and
    // needn't be built again.
    if (places == places_) return;
    places_ = places;
    std::vector<ActivityRow> rows;
    // The creator may run after this function has returned, so it captures the place by value.
    for (const Place& place : places)
      rows.push_back({.creator = [place] {
        return newRankRow({rankCell(72, place.rank), textCell(170, place.name), textCell(200, place.value),
                           textCell(60, getString(2071074)), rewardCell(214, place.rewards)});  // rewards
      }});
    list_->setRows(rows);
  }

  void showOwn(const RankList& list, bool isByPower) const {
    const RankEntry mine = list.mine.value_or(RankEntry());
    int rank = mine.rank;
    // The stored rank doesn't follow power, so the player is searched by ownerId in the sorted
    // list. Found at index 4 he is fifth; if he isn't among the entries, the rank is 0 and the
    // text for being unlisted appears.
    if (isByPower && list.mine) {
      const auto found = std::ranges::find(list.entries, mine.ownerId, &RankEntry::ownerId);
      rank = found == list.entries.end() ? 0 : static_cast<int>(found - list.entries.begin()) + 1;
    }
    ui.setText("rank",
               getString(2071032, rank > 0 ? std::to_string(rank) : getString(2071041)));  // not on it
    // power of my %s: %s; my %s: %s
    ui.setText("standing", isByPower ? getString(2071044, contest_.name(), mine.valueTwo)
                                     : getString(2071033, contest_.name(), stageText(mine.valueOne)));
  }

  /// What the first place earns in addition. Without such a reward the last place's power is shown.
  void showExtra(const Json& extra, const Json& needed) const {
    const std::string plain = UIPublic::artFont("active_text1"), bright = UIPublic::artFont("active_text3"),
                      name = contest_.name();
    // condt packs stage and star into one number: 305 gives stage 3 (305 / 100) and star 5 (305 %
    // 100).
    const std::int64_t condt = intOf(extra["condt"]);
    // whose %s has a power of %s; whose %s has stage %s, star %s
    const std::string condition = ranksByPower(needed) ? getString(2071043, name, intOf(needed["welfare"]))
                                                       : getString(2071026, name, condt / 100, condt % 100);
    ui.setChild("condition", newArtLine({{getString(2071025), bright}, {condition, plain}}));  // the first
    const std::vector<Reward> reward = ActivityJson::rewardsOf(extra["rewards"]);
    // The line and picture have room for a single item. With no reward, several, or an unknown
    // item, both are left as they are.
    const ItemRow* item = reward.size() == 1 ? ItemConfig::getInfoByCode(reward.front().id) : nullptr;
    if (!item) return;
    // also gets; a piece of
    ui.setChild("reward",
                newArtLine({{getString(2071027), plain}, {item->name, bright}, {getString(2071028), plain}}));
    ui.setPicture("gift", ItemInfoUtil::getIconURL(*item));
  }

  int day_;
  Contest contest_;
  std::vector<Place> places_;
  std::shared_ptr<PacedList> list_;
};

}  // namespace

pv::Node::Ptr SevenDayPages::newToplist(int day) {
  // Tested before the page is made, because ToplistPage takes for granted that its day has a
  // contest.
  if (Contests::ofDay(day).kind == 0) return newNoContest();
  return pv::make<ToplistPage>(day);
}
