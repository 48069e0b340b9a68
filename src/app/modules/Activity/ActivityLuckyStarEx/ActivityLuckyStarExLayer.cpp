/*
 * Offers the lucky star wheel for credit, on top of the shared page that draws, spins and shows
 * the rewards. News of the pool, the records or the purse goes through `onNews`, which calls
 * `showResults` now or after the spin. Draws and claims leave as events, and the answer to a draw
 * returns to `showDrawn` or the handler from `onRefused`. The activity's prompt follows whether
 * the credit pays for one draw.
 */
#include "app/common/langReader.h"
#include "app/gamedefine/client/AlertType.h"
#include "app/modules/Activity/ActivityCache.h"
#include "app/modules/Activity/ActivityLuckyStar/LuckyStarPage.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Player/PlayerEvents.h"
#include "schema/remote/command.h"
#include "schema/remote/gamedef.h"

using EventDispatcher::dispatchEvent;
using Proto::Command::EGateCommand;

namespace {

/// The lucky star that is paid in credit, without free draws.
class ActivityLuckyStarExLayer : public LuckyStarPage {
 public:
  // The first two places are swapped against the default: the pool's share lies at 1 and the
  // second prize at 5.
  explicit ActivityLuckyStarExLayer(ActivityPtr activity)
      : LuckyStarPage(std::move(activity),
                      {.poolCode = CREDIT_CODE,
                       .secondCode = STAR_CODE,
                       .places = {1, 5, 3, 4, 2, 6, 7, 8},
                       .once = {AlertType::ACTIVITY_LUCKYSTAREX_LOTTERY, 202002},
                       .ten = {AlertType::ACTIVITY_LUCKYSTAREX_LOTTERYEX, 202001},
                       .hasFreeDraws = false},
                      {.heading = "img_text3",
                       .poolText = "lucky_star_drew_credit",
                       .poolReward = static_cast<int>(Proto::Public::EReward::ERewardCredit)}) {}

 private:
  void setUp() override {
    LuckyStarPage::setUp();
    const pv::Node& icon = *ui.get("poolIcon");
    // The text takes the room of the icon, which is hidden below. For an icon centred at 100 and
    // 40 wide it moves to 80.
    ui.get("pool")->setPositionX(icon.getPositionX() - icon.getContentSize().width / 2);
    ui.setVisible("poolIcon", false);
  }
  void shown() override {
    LuckyStarPage::shown();
    listen(EGateCommand::ECmdGateGetLuckyStarExCredit, &ActivityLuckyStarExLayer::onNews);
    listen(EGateCommand::ECmdGateLuckyStarExPushRecord, &ActivityLuckyStarExLayer::onNews);
    listen(EventType::MONEY_CREDIT, &ActivityLuckyStarExLayer::onCredit);
    // The purse may have changed before the page listened, so text and prompt are brought up to
    // date once here.
    onCredit();
  }
  void showResults() override {
    LuckyStarPage::showResults();
    showPool(Cache::activityCache().luckyStarExCredit);
    showRecords(Cache::activityCache().luckyStarExRecord);
    ui.setText("credit", langReader::getString(202003, credit()));  // my credit: %s
  }
  static std::int64_t credit() {
    return Cache::playerCache().getMoneyByUnit(Proto::Public::EPriceUnit::EPriceUnitCredit);
  }
  void onCredit() {
    onNews();
    // Unlike the text, the prompt does not wait for the end of a draw. Credit equal to the cost is
    // enough.
    if (credit() >= viewData()["lk_cost"].toInteger())
      Cache::activityCache().addPromptTipByItem(activity());
    else
      Cache::activityCache().removePromptTipByItem(activity());
  }

  void requestDraw(int times) override {
    dispatchEvent(EventType::LUCKYSTAREX_LOTTERY_AWARD,
                  {{.times = times,
                    .onSuccess = lasting([this](const auto& answer) { showDrawn(answer.indexSeq); }),
                    .onFailed = onRefused()}});
  }
  void requestStage(const ActivityClaim& claim) override {
    dispatchEvent(EventType::LUCKYSTAREX_GET_AWARD, {claim});
  }
};

ACTIVITY_PAGE(ActivityLuckyStarExLayer, {.activeTemplate = EActiveTemplate::EActiveTemplateLuckyStarEx});

}  // namespace
