/*
 * Draws one tier with its title, reward cells and a button, and keeps them in step with the
 * progress. `setUp` builds the parts once, and `refresh` fills in what can change: on entering and
 * after each progress message for this activity. State, caption and tap belong together:
 * `rewardStateOf` gives the state, `captionOf` words it, and `onTap` acts on the state that the
 * button shows. The activity's code decides the wording and where a tap leads.
 */
#include "app/modules/Activity/ActivityLevel/TierRow.h"

#include "app/common/langReader.h"
#include "app/gamebase/item/ItemCellReward.h"
#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamebase/pvui/extends/Particle.h"
#include "app/gamebase/queries/ActivityQueries.h"
#include "app/modules/Activity/ActivityCache.h"
#include "app/modules/Activity/ActivityComs.h"
#include "app/modules/Activity/ActivityUtil.h"
#include "app/modules/Activity/KaiFuSevenDay/Contests.h"
#include "app/modules/Activity/Kit/ActivityPage.h"
#include "app/modules/Public/ViewEvents.h"
#include "schema/remote/command.h"

using ActivityComs::picture;
using langReader::getString;
using enum EActiveType;

namespace {

// `PITCH` is the distance from one cell to the next, and `BUTTON` the strip kept free at the
// right.
constexpr double CELL = 72, PITCH = 88, PADDING = 24, BUTTON = 176;

}  // namespace

void TierRow::setUp() {
  setContentSize(SIZE);
  addChild(PVUI::newImage(
      {.width = SIZE.width,
       .height = SIZE.height,
       .anchorPoint = PVUI::POINT_LEFT_BOTTOM,
       .style = {.src = picture("recharge_item_bg"), .scale9Rect = pv::Insets{20, 20, 20, 20}}}));
  plate_ =
      PVUI::newImage({.x = 4,
                      .y = SIZE.height - 3,
                      .height = 32,
                      .anchorPoint = PVUI::POINT_LEFT_TOP,
                      .style = {.src = picture("recharge_text_bg"), .scale9Rect = pv::Insets{20, 20, 5, 5}}});
  addChild(plate_);
  title_ = PVUI::newRichText({.x = PADDING, .y = SIZE.height - 7, .style = {.size = 24}});
  addChild(title_);

  const bool isFirstHighlighted = activity_->code == EActiveTypeAccumulateRechargeShape;
  // Many cells shrink to the room left of the button.
  const double room = SIZE.width - PADDING - BUTTON, count = static_cast<double>(tier_.reward.size());
  // The room is 726 - 24 - 176 = 526. Five cells need 440 and keep their size; eight need 704, so
  // they shrink to about 0.75, or 54 each. Without rewards the division by a floating zero gives
  // infinity, and the scale stays 1.
  const double scale = std::min(1.0, room / (count * PITCH));
  // Half a cell is added to the padding, so the first cell is placed at 60 at full size.
  double x = PADDING + CELL * scale / 2;
  for (const Reward& reward : tier_.reward) {
    const auto cell = newItemCellReward({.x = x, .y = 44, .size = CELL * scale});
    cell->setReward(reward);
    addChild(cell);
    // Compares addresses, so a later reward with the same contents gets no particles.
    if (isFirstHighlighted && &reward == &tier_.reward.front()) PVUI::newParticleSquare({.node = cell});
    x += PITCH * scale;
  }
  button_ = newRewardButton({.x = SIZE.width - 88, .y = SIZE.height / 2, .onClick = [this] { onTap(); }});
  addChild(button_);
}

void TierRow::entered() {
  listen(Proto::Command::EGateCommand::ECmdGateActiveMsg, &TierRow::onProgress);
  // Catches up with progress that came while the row was not listening.
  refresh();
}

void TierRow::exited() { cancelAll(); }

void TierRow::onProgress(const Proto::Public::SActiveMsg& message) {
  // The same command reports progress for other activities too.
  if (message.activeId == activity_->id) refresh();
}

// The title must be set before the plate, which takes its visibility and width from the finished
// text.
void TierRow::refresh() {
  const RewardState state = rewardStateOf(activity_->id, tier_.condt);
  button_->setState(state, captionOf(state));
  // No money raises a level.
  button_->setVisible(state != RewardState::inProgress || activity_->code != EActiveTypePlayerLevel);
  title_->setText(title());
  plate_->setVisible(!title_->getText().empty());
  plate_->setContentSize({title_->getContentSize().width + 24, 32});
}

std::string TierRow::title() const {
  const auto numbers = ActivityJson::numbersOf(tier_.condt, "#");
  // The amount is a plain number or the first part of "100#5", here 100. A text without "#" gives
  // 0, which is why the titles for such tiers use `condt` instead.
  const double first = tier_.condt.isNumber() ? tier_.condt.toNumber() : numbers.size() > 1 ? numbers[0] : 0;
  const std::int64_t times = Cache::activityCache().getHaveGetTime(activity_->id, tier_.condt);
  const std::string condt = tier_.condt.isText() ? tier_.condt.toText() : tier_.condt.print();
  switch (activity_->code) {
    case EActiveTypePlayerLevel:
      return getString(120224, index_, condt);  // tier %s: level %s
    case EActiveTypeRechargeForOnce:
      return getString(120236, index_, first, times, tier_.value2);  // tier %s: %s ingots in one charge
    case EActiveTypeAccumulateForSevenDay:
      // tier %s: %s ingots charged, %s of %s times
      return getString(120296, index_, first, times, tier_.value2);
    case EActiveTypeContinueRecharge:
      return getString(120237, index_, first, times, tier_.value2);  // tier %s: %s ingots charged a day
    case EActiveTypeContinueConsume:
      return getString(120238, index_, first, times, tier_.value2);  // tier %s: %s ingots spent a day
    case EActiveTypeAccumulateRecharge:
      return getString(120254, index_, condt);  // tier %s: %s ingots charged
    case EActiveTypeAccumulateRechargeShape: {
      const int code = static_cast<int>(activity_->code);
      // tier %s: %s ingots charged
      return getString(120349, index_, condt, featureQueries<ActivityQueries>().getRechargeCrazyTotal(code),
                       condt);
    }
    case EActiveTypeAccumulateConsume:
      return getString(120253, index_, condt);  // tier %s: %s ingots spent
    default:
      // A contest packs stage and star into one number: 305 is stage 3, star 5. For other codes
      // the empty title hides the plate.
      if (!Contests::ofCode(activity_->code)) return {};
      // tier %s: stage %s, star %s
      return getString(120293, index_, tier_.condt.toInteger() / 100, tier_.condt.toInteger() % 100);
  }
}

// The order of the cases matters and matches `onTap`: a claim comes first, then the shop, then the
// text from `ActivityUtil`, and recharging is what remains.
std::string TierRow::captionOf(RewardState state) const {
  if (state == RewardState::claimable)
    return getString(activity_->code == EActiveTypeAccumulateRechargeShape ? 120450 : 120225);  // claim
  if (activity_->code == EActiveTypeAccumulateConsume) return getString(120452);                // go shopping
  return ActivityUtil::getBtnState2Str(*activity_).value_or(getString(120226));                 // recharge
}

// When `getBtnState2Str` supplies the caption, a tap that is no claim does nothing.
void TierRow::onTap() const {
  if (button_->getState() == RewardState::claimable)
    claimReward(activity_->code, pv::Json().set("condt", tier_.condt));
  else if (activity_->code == EActiveTypeAccumulateConsume)
    openModule(ModuleType::MALL_LIMITBUY);
  else if (!ActivityUtil::getBtnState2Str(*activity_))
    openModule(ModuleType::RECHARGE);
}
