/*
 * Supplies the shared star page with what is particular to the diamond variant: its alerts, texts,
 * pool reward, cached results and requests. Server messages lead to onNews(), draws and stage
 * claims go out as events, and the page logic stays in the base class.
 */
#include "app/gamedefine/client/AlertType.h"
#include "app/modules/Activity/ActivityCache.h"
#include "app/modules/Activity/ActivityLuckyStar/LuckyStarPage.h"
#include "schema/remote/command.h"
#include "schema/remote/gamedef.h"

using EventDispatcher::dispatchEvent;
using Proto::Command::EGateCommand;

namespace {

/// The lucky star that is paid in diamonds, with some draws for free.
class ActivityLuckyStarLayer : public LuckyStarPage {
 public:
  explicit ActivityLuckyStarLayer(ActivityPtr activity)
      : LuckyStarPage(std::move(activity),
                      {.secondCode = STAR_CODE,
                       .once = {AlertType::ACTIVITY_LUCKYSTAR_LOTTERY, 120343},
                       .ten = {AlertType::ACTIVITY_LUCKYSTAR_LOTTERYEX, 120341}},
                      {.heading = "img_text1",
                       .poolText = "lucky_star_drew_diamonds",
                       .poolReward = static_cast<int>(Proto::Public::EReward::ERewardDiamond)}) {}

 private:
  void shown() override {
    LuckyStarPage::shown();
    listen(EGateCommand::ECmdGateGetLuckyStarDiamond, &ActivityLuckyStarLayer::onNews);
    listen(EGateCommand::ECmdGateLuckyStarPushRecord, &ActivityLuckyStarLayer::onNews);
    // Called once by hand, so that the page need not wait for a message to take up the news.
    onNews();
  }
  void showResults() override {
    // The base class shows the stages; the pool and the records are added here from the cache of
    // this variant.
    LuckyStarPage::showResults();
    showPool(Cache::activityCache().luckyStarDiamond);
    showRecords(Cache::activityCache().luckyStarRecord);
  }

  void requestDraw(int times) override {
    dispatchEvent(EventType::LUCKYSTAR_LOTTERY_AWARD,
                  {{.times = times,
                    .onSuccess = lasting([this](const auto& answer) { showDrawn(answer.indexSeq); }),
                    .onFailed = onRefused()}});
  }
  void requestStage(const ActivityClaim& claim) override {
    // The claim already carries its index and its callback from claimStage(), so it is passed on
    // unchanged.
    dispatchEvent(EventType::LUCKYSTAR_GET_AWARD, {claim});
  }
};

ACTIVITY_PAGE(ActivityLuckyStarLayer, {.activeTemplate = EActiveTemplate::EActiveTempLateLuckyStar});

}  // namespace
