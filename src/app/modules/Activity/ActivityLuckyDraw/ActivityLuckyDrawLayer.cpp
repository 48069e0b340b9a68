/*
 * Shows a raffle round by round, from the state that the activity cache holds. setUp() builds the
 * parts that come from the configured data; later each LUCKY_DRAW_UPDATE leads to showRound(),
 * which chooses between a sale, with a flickering number, and a break, with the lucky number and a
 * countdown. Both states write to the same two texts, so each first stops the timer of the other.
 * A tap on a box only sends a claim, and the items that fly come from a separate push, handled by
 * onRewards().
 */
#include <random>

#include "app/common/CountDownUtil.h"
#include "app/common/StringUtil.h"
#include "app/common/langReader.h"
#include "app/gamebase/item/ItemCellReward.h"
#include "app/gamebase/pvui/basic/TileList.h"
#include "app/gamebase/pvui/public/AnimationUtil.h"
#include "app/gamebase/pvui/public/GameButton.h"
#include "app/gamebase/pvui/public/GameLabel.h"
#include "app/gamedefine/client/ResType.h"
#include "app/gamedefine/server/RuleDef.h"
#include "app/managers/ResManager.h"
#include "app/modules/Activity/ActivityCache.h"
#include "app/modules/Activity/ActivityComs.h"
#include "app/modules/Activity/ActivityLuckyDraw/DrawBox.h"
#include "app/modules/Activity/Kit/ActivityPage.h"
#include "app/modules/Player/ItemUpdateEvents.h"

using ActivityComs::picture;
using langReader::getString;
using Proto::Game::SLuckyDrawInfo;
using Proto::Game::SLuckyDrawRecord;

namespace {

constexpr double FLICKER_TIME = 0.3;  // seconds
constexpr int USUAL_TICKETS = 25;     // shown until the server has told
constexpr pv::Size RECORD{233, 50}, TICKET{56, 46};

// Both ends are included, and `most` must be at least 1, or the distribution has no valid range.
// The generator is static, so it is seeded once and then continues its sequence from call to call.
int anyNumber(int most) {
  static std::minstd_rand random{std::random_device{}()};
  return std::uniform_int_distribution(1, most)(random);
}

/// A caption on a bar, between two ornaments.
pv::Node::Ptr newHeading(std::string_view caption) {
  constexpr double side = 84;
  const auto ornament = ResManager::getRes(ResType::PUBLIC, "text_title_dec5");
  const auto bar = PVUI::newNode();
  bar->addChild(PVUI::newSprite({.width = RECORD.width,
                                 .height = 34,
                                 .anchorPoint = PVUI::POINT_CENTER,
                                 .src = ResManager::getRes(ResType::PUBLIC, "text_bg7")}));
  for (const double direction : {-1.0, 1.0}) {
    const auto mark =
        PVUI::newSprite({.x = direction * side, .anchorPoint = PVUI::POINT_CENTER, .src = ornament});
    // The two ornaments use one picture. The left one, at -84, gets a scale of 1 and the right
    // one, at 84, gets -1, which mirrors it.
    mark->setScaleX(-direction);
    bar->addChild(mark);
  }
  bar->addChild(PVUI::newSprite({.anchorPoint = PVUI::POINT_CENTER, .src = picture(caption)}));
  return bar;
}

/// Who has drawn which ticket, and on which server.
PVUI::Tile<SLuckyDrawRecord> newRecordRow() {
  const auto row = PVUI::newWidget({.width = RECORD.width, .height = RECORD.height});
  const auto server =
      PVUI::newLabel({.x = 4, .y = 25, .style = {.size = 20, .color = PVUI::htmlColor2Rgb("#e6d9b8")}});
  const auto text = PVUI::newRichText({.x = 4, .y = 26, .width = RECORD.width, .style = {.size = 20}});
  row->addChild(server);
  row->addChild(text);
  // The tile pairs the row with the function that writes a record into it. The function holds the
  // two texts, so it need not look them up among the row's children.
  return {row, [server, text](const SLuckyDrawRecord& record) {
            server->setText(getString(2076708, record.serverId));                 // server %s
            text->setText(getString(2076709, literal(record.name), record.num));  // %s drew number %s
          }};
}

PVUI::Tile<int> newTicket() {
  const auto cell = PVUI::newWidget({.width = TICKET.width, .height = TICKET.height});
  const pv::Point middle{TICKET.width / 2, TICKET.height / 2};
  cell->addChild(PVUI::newSprite({.x = middle.x,
                                  .y = middle.y,
                                  .anchorPoint = PVUI::POINT_CENTER,
                                  .src = picture("plateBg"),
                                  .scale = 0.46}));
  const auto number = PVUI::newBMFontLabel({.x = middle.x,
                                            .y = middle.y,
                                            .anchorPoint = PVUI::POINT_CENTER,
                                            .style = {.font = UIPublic::artFont("answer_time")}});
  number->setScale(0.6);
  cell->addChild(number);
  return {cell, [number](int ticket) { number->setText(ticket); }};
}

/// Numbered tickets. When all are drawn, one of them wins the grand prize, and the next round begins after a
/// break.
class ActivityLuckyDrawLayer : public ActivityPage {
 public:
  explicit ActivityLuckyDrawLayer(ActivityPtr activity)
      : ActivityPage(std::move(activity), "0_UIEdit/activity_lucky_draw.layout") {}

 private:
  void setUp() override {
    ui.setChild("banner",
                ActivityComs::newCommonTop({.description = activity().description, .activity = &activity()}));
    setUpPlate();
    setUpRecords();
    // The boxes take their reward and price from the data at this moment. A later change of the
    // data does not reach them.
    once_ = newDrawBox(1, getString(2076705), "per_rewards", "per_cost");  // draw once
    ten_ = newDrawBox(10, getString(2076706), "ten_rewards", "ten_cost");  // draw ten times
    ui.setChild("drawOnce", once_);
    ui.setChild("drawTen", ten_);
  }

  void setUpPlate() {
    ui.setChild("help", UIPublic::newHelpButton({.width = 400, .text = getString(2076714)}));  // the rules
    number_ = PVUI::newBMFontLabel(
        {.anchorPoint = PVUI::POINT_CENTER, .text = 1, .style = {.font = UIPublic::artFont("vip_number")}});
    ui.setChild("number", number_);
    const auto prize = newItemCellReward({.isTouchAction = false});
    // The cell is placed even when no grand prize is configured; it then stays empty.
    if (const auto reward = rewardOf("super_rewards")) prize->setReward(*reward);
    ui.setChild("grandPrize", prize);
    // Stands until showRound() has a round to show, which replaces it with the server's count or
    // with the countdown.
    showTicketsLeft(USUAL_TICKETS);
  }

  void setUpRecords() {
    ui.setChild("recordHead", newHeading("record"));
    ui.setChild("lastHead", newHeading("last"));
    ui.setChild("myHead", newHeading("myNum"));
    ui.setText("winnerCaption", getString(2076711));  // winner
    ui.setText("numberCaption", getString(2076712));  // number
    records_ =
        PVUI::newTileList<SLuckyDrawRecord>({.height = 150, .colCount = 1, .itemTemplate = newRecordRow});
    ui.setChild("recordList", records_);
    tickets_ =
        PVUI::newTileList<int>({.height = 130, .colCount = 4, .itemColGap = 5, .itemTemplate = newTicket});
    ui.setChild("myList", tickets_);
  }

  const pv::Json& data() const { return viewData()["data"]; }
  // Takes the first reward of the list under the key, and nothing if the list is empty, so callers
  // must test the result before they use it.
  std::optional<Reward> rewardOf(const char* key) const {
    const std::vector<Reward> rewards = ActivityJson::rewardsOf(data()[key]);
    return rewards.empty() ? std::nullopt : std::optional(rewards.front());
  }

  std::shared_ptr<DrawBox> newDrawBox(int times, const std::string& caption, const char* reward,
                                      const char* cost) {
    // The same claim serves both boxes; only "num" differs, 1 or 10. The count must match the box,
    // because onRewards() later tells the two kinds of draw apart by 1 and 10.
    const auto draw = [this, times] { claim(pv::Json().set("num", times)); };
    return pv::make<DrawBox>(DrawBox::Offer{times, caption, rewardOf(reward), data()[cost].toInteger()},
                             draw);
  }

  void shown() override {
    listen(EventType::LUCKY_DRAW_UPDATE, &ActivityLuckyDrawLayer::showRound);
    listen(EventType::ACTIVITY_REWARD_PUSH, &ActivityLuckyDrawLayer::onRewards);
  }

  void showRound() {
    const auto& info = Cache::activityCache().luckyDrawData;
    // Without a round in the cache, the texts from setUp() stay.
    if (!info) return;
    // The time of the break decides the state: above 0 the round is over and the next one is
    // awaited, otherwise tickets are on sale.
    if (info->coldTime > 0)
      showBreak(*info);
    else
      showSale(*info);
    const std::string& winner = info->owerName;
    // the winner: %s; not drawn yet
    ui.setText("winner", getString(2076703, winner.empty() ? getString(2076710) : winner));
    const bool hasLast = !info->lastOwerName.empty();
    ui.setText("lastWinner", hasLast ? info->lastOwerName : getString(2076713));  // none yet
    // The number is blank without a last winner, so that a meaningless number does not stand
    // beside "none yet".
    ui.setText("lastNumber", hasLast ? std::to_string(info->lastLuckyNum) : "");
    records_->setDataProvider(info->records);
    tickets_->setDataProvider(info->myNums);
    ui.setText("noTickets", info->myNums.empty() ? getString(2076713) : "");  // none yet
  }

  void showSale(const SLuckyDrawInfo& info) {
    // A countdown that went on would overwrite the number of tickets left, since both use the text
    // "left".
    break_.stop();
    showTicketsLeft(info.leftNum);
    // Updates can come often during a sale. A flicker that runs is left alone, so they do not
    // restart its interval. The test for tickets keeps the first range given to anyNumber() from
    // being empty.
    if (!flicker_.isRunning() && mostTickets() > 0)
      flicker_ = schedule([this] { number_->setText(anyNumber(mostTickets())); }, FLICKER_TIME);
  }

  void showBreak(const SLuckyDrawInfo& info) {
    // Must come before the lucky number is written, or the next flicker would replace it with a
    // random one.
    flicker_.stop();
    number_->setText(info.luckyNum);
    const auto showTime = [this](std::int64_t left) {
      // next round: %s
      ui.setText("left", getString(2076707, CountDownUtil::formatTime(left * 1000, "mm:ss")));
    };
    showTime(info.coldTime);
    // Each update during the break starts again from the server's time. At the end the full number
    // of tickets appears without waiting for a message, but the flicker resumes only with the next
    // showSale().
    break_ = countDown(info.coldTime, showTime, [this] { showTicketsLeft(mostTickets()); });
  }

  int mostTickets() const { return ActivityJson::intOf(data()["max_num"]); }
  void showTicketsLeft(int count) { ui.setText("left", getString(2076702, count)); }  // %s numbers left

  // The push does not say which box was used, so the number of draws is worked out from the amount
  // gained, measured by the reward of a single draw.
  void onRewards(const EventType::ActivityRewardPush& push) {
    const auto reward = rewardOf("per_rewards");
    if (push.code != Define::DRAW_PRIZES || !reward) return;
    // At least 1, as it is the divisor below.
    const std::int64_t each = std::max<std::int64_t>(1, reward->amount);
    for (const auto& update : push.playerItemUpdates) {
      // Divides and rounds up. With 5 for each draw, 5 gives 1 and 50 gives 10; 48 gives 9 with a
      // remainder of 3, so 10 as well. Only the counts 1 and 10 belong to a box, and any other
      // lets nothing fly.
      const std::int64_t count = update.updateAmount / each + (update.updateAmount % each > 0 ? 1 : 0);
      if (count == 1) fly(*reward, 1, once_->rewardPoint());
      if (count == 10) fly(*reward, 10, ten_->rewardPoint());
    }
  }

  static void fly(const Reward& reward, int count, pv::Point from) {
    // Each cell starts a tenth of a second after the one before, so ten of them leave from 0.1 to
    // 1.0 seconds and form a trail instead of one heap.
    for (int i = 1; i <= count; ++i) {
      const auto cell = newItemCellReward();
      cell->setReward(reward);
      cell->setEnabled(false);
      AnimationUtil::SpriteFlyToAvatar(cell, from, {.scale = 0.75, .delay = 0.1 * i});
    }
  }

  std::shared_ptr<PVUI::Label> number_;
  std::shared_ptr<DrawBox> once_, ten_;
  std::shared_ptr<PVUI::TileList<SLuckyDrawRecord>> records_;
  std::shared_ptr<PVUI::TileList<int>> tickets_;
  // Kept as members so that a sale can stop the countdown, and a break the flicker.
  pv::Timer flicker_, break_;
};

ACTIVITY_PAGE(ActivityLuckyDrawLayer, {.activeTemplate = EActiveTemplate::EActiveTemplateLuckyDraw});

}  // namespace
