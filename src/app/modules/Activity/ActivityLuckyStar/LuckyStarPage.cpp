/*
 * Adds star stages and a list of records to the prize wheel page. setUp() makes a box for each
 * stage that has a reward, showResults() sets the boxes by the progress, and a tap goes through
 * claimStage() to the requestStage() of the derived page. Stages count from 1 here but from 0 in
 * the data and in requests, so each access shifts by one. rowOf() turns a drawn reward into the
 * markup of a record.
 */
#include "app/modules/Activity/ActivityLuckyStar/LuckyStarPage.h"

#include "app/common/GameDefConfig.h"
#include "app/common/Lang.h"
#include "app/common/StringUtil.h"
#include "app/common/langReader.h"
#include "app/gamebase/item/ItemCell.h"
#include "app/gamebase/item/ItemsUtil.h"
#include "app/gamedefine/server/RuleDef.h"
#include "app/modules/Activity/ActivityComs.h"
#include "app/modules/Activity/Kit/Prizes.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Player/PlayerEvents.h"
#include "schema/remote/gamedef.h"

using ActivityComs::picture;
using EventDispatcher::dispatchEvent;
using Proto::Public::EReward;

namespace {

constexpr double ROW_WIDTH = 340, ROW_HEIGHT = 24;

// The values 0, 1 and 2 are compared directly with the state in the progress, so their order must
// stay.
enum StageState { notReached, claimable, claimed };

std::string nameOf(int stage) { return "stage_" + std::to_string(stage); }

/// The last field of "1,1,0,2". Nothing if there is none.
std::optional<double> stateOf(const pv::Json& text) {
  // A stage without an entry counts as not reached, unlike an entry that is too short, which has
  // no state at all.
  if (text.isNull()) return notReached;
  const auto fields = StringUtil::split(text.toText(), ",");
  // "1,1,0,2" has four fields, and the one at index 3 gives 2, claimed. With three fields or fewer
  // there is nothing to read.
  return fields.size() > 3 ? ActivityJson::numberOf(fields[3]) : std::nullopt;
}

PVUI::Tile<std::string> newRecordRow() {
  const auto row = PVUI::newNode({.width = ROW_WIDTH, .height = ROW_HEIGHT});
  const auto text = PVUI::newRichText({.y = ROW_HEIGHT, .width = ROW_WIDTH, .style = {.size = 20}});
  row->addChild(text);
  return {row, [text](const std::string& markup) { text->setText(markup); }};
}

}  // namespace

void LuckyStarPage::setUp() {
  PrizeWheelPage::setUp();
  ui.setPicture("poolHeading", picture(look_.heading));
  for (int stage = 1; stage <= Define::STAR_STAGES; ++stage) addStage(stage);
  records_ = PVUI::newTileList<std::string>(
      {.width = ROW_WIDTH, .height = 5 * ROW_HEIGHT, .colCount = 1, .itemTemplate = newRecordRow});
  ui.setChild("records", records_);
}

const pv::Json& LuckyStarPage::stageReward(int stage) const {
  return viewData()["star_reward"].at(static_cast<std::size_t>(stage - 1));
}

int LuckyStarPage::stageCode(int stage) const {
  // The item depends on the player's career: career 2 reads "code2".
  return ActivityJson::intOf(stageReward(stage)["code" + std::to_string(Cache::playerCache().getCareer())]);
}

void LuckyStarPage::addStage(int stage) {
  // Leaves the stage's place in the layout without children, which is how showStage() knows to
  // skip it.
  if (stageReward(stage).isNull()) return;
  const Layout box = Layout::load("0_UIEdit/activity_lucky_star_stage.layout");
  ui.setChild(nameOf(stage), box.root());
  box.setChild("reward", newItemCell({.item = {stageCode(stage), stageReward(stage)["num"].toInteger()}}));
  box.setText("need", langReader::getString(120338, stage));  // so many stars
  box.setText("claim", langReader::getString(120337));        // claim
  box.onTap("claim", [this, stage] { claimStage(stage); });
  const double width = box.root()->getContentSize().width;
  // Spreads as many stars as the stage's number evenly, with equal gaps at both ends: for stage 3
  // and a width of 200 they stand at 50, 100 and 150.
  for (int star = 1; star <= stage; ++star)
    box.get("stars")->addChild(PVUI::newSprite({.x = width * star / (stage + 1), .y = 0}));
}

void LuckyStarPage::showResults() {
  for (int stage = 1; stage <= Define::STAR_STAGES; ++stage) showStage(stage);
}

void LuckyStarPage::showStage(int stage) const {
  if (ui.get(nameOf(stage))->getChildrenCount() == 0) return;  // it has no reward
  const Layout box = ui.in(nameOf(stage));
  const auto state = stateOf(progress()["rewards"].at(static_cast<std::size_t>(stage - 1)));
  // Claimed stages count as reached too, so their stars stay lit.
  const bool isReached = state == claimable || state == claimed;
  for (const auto& star : box.get("stars")->getChildren())
    static_cast<PVUI::Sprite&>(*star).setSource(picture(isReached ? "icon_stars_able1" : "icon_stars_disa1"));
  // An unreadable or unknown state dims the stars but leaves the three labels as they were. Past
  // this line the state is one of the three, so exactly one label is visible.
  if (state != notReached && !isReached) return;
  box.setVisible("need", state == notReached);
  box.setVisible("claim", state == claimable);
  box.setVisible("claimed", state == claimed);
}

void LuckyStarPage::claimStage(int stage) {
  // Runs only when the claim succeeds. It looks the reward up again by its stage, so it tells the
  // same item that the box shows.
  const auto tellReward = [this, stage] {
    showPrizeTip(stageCode(stage), stageReward(stage)["num"].toInteger());
    onClaimed();
  };
  // The end of a draw on another wheel may have turned the usual tips on, which would tell it too.
  dispatchEvent(EventType::MSG_ROLL_GAIN_VISIBLE, {false});
  // The index counts from 0, so stage 1 is sent as 0.
  requestStage({.activeCode = activity().code,
                .jsonStr = pv::Json().set("index", stage - 1).print(),
                .onSuccess = owned(tellReward)});
}

/// Empty for an item that the client does not know.
std::string LuckyStarPage::rowOf(const std::string& name, const Proto::Public::SReward& reward) const {
  const bool isShare = reward.type == look_.poolReward;
  const bool isStar = reward.type == static_cast<int>(EReward::ERewardStar);
  // A share of the pool and a star are recognised by the type of the reward and get a fixed item
  // code; anything else brings its own. The share is tested first.
  const auto item = ItemsUtil::createItemData({.itemCode = isShare  ? poolCode_
                                                           : isStar ? STAR_CODE
                                                                    : reward.code});
  if (!item) return "";
  const std::string who = literal(name), colour = GameDefConfig::getColor(item->getColor());
  // Compares the code of the item, not the type of the reward, so a record that names the pool's
  // item directly reads like a share.
  if (item->getItemCode() == poolCode_) return Lang::ClientTexts(look_.poolText, who, reward.num, colour);
  if (item->getItemCode() == STAR_CODE)
    return Lang::ClientTexts("lucky_star_drew_star", who, colour, item->getName());
  // Other items are told with both name and number, while the text for a star above has no number.
  return Lang::ClientTexts("lucky_star_drew_item", who, colour, item->getName(), reward.num);
}
