/*
 * Shows a toplist of flowers, given or received, depending on the activity's code. The configured
 * rewards determine the places, and the cache supplies who holds them; a place without a holder
 * shows what it takes to get there. `setUp` builds the frame and the list once, and `showPlaces`
 * fills the list when the page is shown and again at each update of its own toplist. It also sends
 * the player's own rank and flowers to the frame by an event.
 */
#include "app/common/langReader.h"
#include "app/gamebase/map/EntityUtil.h"
#include "app/gamebase/pvui/basic/TileList.h"
#include "app/modules/Activity/ActivityCache.h"
#include "app/modules/Activity/ActivityRank/ActivityRankTemplate.h"
#include "app/modules/Activity/Kit/ActivityPage.h"
#include "app/modules/Activity/Kit/RankRow.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/ToolTip/ToolTipEvents.h"

using langReader::getString;
using SKillBossInfo = ActivityStores::SKillBossInfo;
using enum EActiveType;

namespace {

constexpr double ROW_HEIGHT = 96;

/// Giving and receiving flowers have a toplist each.
struct Texts {
  // These are text ids. The two constants below fill them by position, so a change of the order
  // here must be made there too.
  int title, condition;
  int held, vacant;  // the flowers at a place, and those that it needs
  int own;           // the player's own flowers
};
constexpr Texts GIVING = {120480, 120478, 120472, 120470, 120476},
                RECEIVING = {120481, 120479, 120473, 120471, 120477};

struct Place {
  int index = 0;  // from 1
  Proto::Public::SPublicMiniPlayer holder;
  std::string count;
  std::vector<Reward> reward;  // one at most

  bool operator==(const Place&) const = default;
};

PVUI::Tile<Place> newRow() {
  const auto row = PVUI::newNode({.width = ActivityComs::itemFullWidth, .height = ROW_HEIGHT});
  return {row, [row](const Place& place) {
            // Clears the row and builds its cells anew, so that the same node can show one place
            // after another.
            row->removeAllChildren();
            const auto cells =
                newRankRow({rankCell(80, place.index), playerCell(260, place.holder),
                            textCell(190, place.count), textCell(70, getString(120304)),  // reward
                            rewardCell(90, place.reward)});
            // Centres the cells in the row: cells 60 high are put at (96 - 60) / 2 = 18.
            cells->setPositionY((ROW_HEIGHT - cells->getContentSize().height) / 2);
            row->addChild(cells);
          }};
}

/// Who has given, or received, the most flowers.
class FlowerRankLayer : public ActivityPage {
 public:
  using ActivityPage::ActivityPage;

 private:
  // Any other code counts as receiving, which is enough because the page is registered for these
  // two codes alone.
  bool isGiving() const { return activity().code == EActiveTypeSendFlowerToplist; }
  const Texts& texts() const { return isGiving() ? GIVING : RECEIVING; }

  void setUp() override {
    ActivityRankTemplate::Params frame{.header = {.height = 143,
                                                  .src = "toplist_flower",
                                                  .title = getString(texts().title),
                                                  .conditionId = texts().condition},
                                       .listTop = 709,
                                       .listHeight = 611};
    list_ = PVUI::newTileList<Place>({.width = ActivityComs::itemFullWidth,
                                      .height = frame.listHeight,
                                      .colCount = 1,
                                      .itemTemplate = newRow});
    // The list has to be in the frame's parameters before the template is made from them below.
    frame.list = list_;
    // The toplist of receivers gets no button, since there is nothing the player could open for it
    // here.
    if (isGiving()) {
      frame.buttonText = getString(2071014);  // go there
      frame.onButton = [] { EventDispatcher::dispatchEvent(EventType::FLOWER_OPEN_GIVE_EVENT); };
    }
    addChild(pv::make<ActivityRankTemplate>(shareActivity(), frame));
  }

  void shown() override {
    listen(EventType::ACTIVITY_FLOWER_RANK_UPDATE_EVENT, &FlowerRankLayer::onFlowers);
    showPlaces();
  }

  void onFlowers(const EventType::ActivityFlowerRankUpdateEvent& event) {
    // Both toplists share this event, so news of the other one is skipped.
    if (event.code == activity().code) showPlaces();
  }

  void showPlaces() {
    const ActivityCache& cache = Cache::activityCache();
    const auto& holders = isGiving() ? cache.sendFlowerList : cache.recFlowerList;
    std::vector<Place> places;
    // Goes by the configuration rather than by the holders, so vacant places appear too, while a
    // holder beyond the last configured place gets no row.
    for (const pv::Json& row : viewData()["rewards"].list()) {
      Place& place = places.emplace_back();
      // Taken after the place was added, so the first one is 1, which is also how the holders are
      // keyed.
      place.index = static_cast<int>(places.size());
      place.reward = ActivityJson::rewardsOf(row["rewards"]);
      // The row has room for a single reward; further ones are cut off.
      if (place.reward.size() > 1) place.reward.resize(1);
      const auto holder = holders.find(place.index);
      if (holder != holders.end()) {
        place.holder = holder->second.minPlayer;
        place.count = getString(texts().held, holder->second.killNum);
      } else {
        place.holder.name = getString(2071047);  // vacant
        place.count = getString(texts().vacant, viewData()["condt"].toInteger());
      }
    }
    list_->setDataProvider(places);

    // Searches all holders, not just the rows shown, so a player ranked below the last configured
    // place still learns the rank.
    const auto mine = std::ranges::find_if(holders, [](const auto& each) {
      return MapDefines::EntityUtil::isSameEntity(each.second.minPlayer.entityId,
                                                  Cache::playerCache().getEntityId());
    });
    const auto own = cache.myFlowerData.find(activity().code);
    const bool isListed = mine != holders.end();
    // The toplist's count goes before the player's own record: listed with 30 and recorded with 25
    // shows 30. Without either it is 0.
    const int count = isListed ? mine->second.killNum : own != cache.myFlowerData.end() ? own->second : 0;
    // my rank: %s
    EventDispatcher::dispatchEvent(EventType::ACTIVITY_UPDATE,
                                   {.id = activity().id,
                                    .isReach = true,
                                    .myRankText = isListed ? getString(120474, mine->second.rank)
                                                           : getString(120475),  // not on the list
                                    .myValueText = getString(texts().own, count)});
  }

  std::shared_ptr<PVUI::TileList<Place>> list_;
};

// The template alone does not settle which activities belong here, hence the two codes.
ACTIVITY_PAGE(FlowerRankLayer, {.activeTemplate = EActiveTemplate::EActiveTemplateKillBossToplist,
                                .codes = {EActiveTypeSendFlowerToplist, EActiveTypeRecvFlowerToplist},
                                .height = ActivityComs::listHeight,
                                .asksProgress = false});

}  // namespace
