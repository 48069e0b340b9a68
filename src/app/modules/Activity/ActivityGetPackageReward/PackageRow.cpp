/*
 * Draws a gift package with its contents, a claim button, the number of packages waiting and the
 * state of its conditions. setUp builds the parts from the activity's view data and calls show
 * with the message already at hand; between entered and exited, onProgress passes later messages
 * to the same show. An activity for spending has two more parts, the amount spent and a shop
 * button. They exist only if isConsume holds, so show must test it before it touches them.
 */
#include "app/modules/Activity/ActivityGetPackageReward/PackageRow.h"

#include "app/common/langReader.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Activity/Kit/ActivityPage.h"
#include "app/modules/Activity/Kit/GiftPanel.h"
#include "app/modules/Public/ViewEvents.h"
#include "schema/remote/command.h"

using langReader::getString;
using Proto::Public::EActiveTemplate5ConditionType;
using pv::Json;

namespace {

constexpr double MIDDLE = PackageRow::SIZE.width / 2, BUTTON_Y = 68;

// A type without wording of its own yields the bare number.
std::string textOf(EActiveTemplate5ConditionType type, std::int64_t value) {
  using enum EActiveTemplate5ConditionType;
  switch (type) {
    case EActiveTemplate5ConditionTypeOnlineTime:
      return getString(120239) + std::to_string(value) + getString(109742);  // online for … minutes
    case EActiveTemplate5ConditionTypeConsume:
      return getString(120241) + std::to_string(value);  // ingots spent:
    case EActiveTemplate5ConditionTypeRecharge:
      return getString(120242) + std::to_string(value);  // ingots charged:
    default:
      return std::to_string(value);
  }
}

std::shared_ptr<PVUI::Label> newText(pv::Point place, const std::string& text = "") {
  return PVUI::newLabel({.x = place.x,
                         .y = place.y,
                         .anchorPoint = PVUI::POINT_CENTER,
                         .text = text,
                         .style = {.size = 24, .outline = 2}});
}

}  // namespace

void PackageRow::setUp() {
  setContentSize(SIZE);
  addChild(newGiftGround(SIZE.height));
  const Json& viewData = activity_->viewData();
  // viewData.description is missing
  addChild(newGiftCaption(viewData["description"].toText(getString(120335)), {MIDDLE, 340}));
  const auto packages = ActivityJson::rewardsOf(viewData["rewards"]);
  // The panel shows what the first package contains. Without any package the empty list is passed
  // on, since front() needs at least one element.
  addChild(newGiftPanel({.x = MIDDLE,
                         .y = 230,
                         .size = {550, 160},
                         .items = packages.empty() ? packages : contentsOf(packages.front())}));
  addLabels();
  claim_ = ActivityComs::newGetButton(
      {.x = MIDDLE, .y = BUTTON_Y, .onClick = [this] { claimReward(activity_->code, {}); }});
  addChild(claim_);
  count_ = newText({MIDDLE, 18});
  addChild(count_);
  // This has to come after addLabels, whose first label it hides, and before show, which writes to
  // the labels made by both.
  if (isConsume()) addSpent();
  show(activity_->msg);
}

/// The progress takes the place of the button, and lists further conditions above it.
void PackageRow::addLabels() {
  double y = BUTTON_Y;
  for (const Json& condition : activity_->viewData()["data"].list()) {
    const auto type = static_cast<EActiveTemplate5ConditionType>(ActivityJson::intOf(condition["type"]));
    // A login condition ends the whole list: the conditions after it get no label either, and show
    // then skips them.
    if (type == EActiveTemplate5ConditionType::EActiveTemplate5ConditionTypeLogin) return;
    addChild(conditions_.emplace_back(type, newText({MIDDLE, y})).label);
    // The first label takes the button's height, 68. The next one is set 48 higher to clear the
    // button, at 116, and further ones follow in steps of 30, at 146 and 176.
    y += y == BUTTON_Y ? 48 : 30;
  }
}

/// The diamonds that were spent, and the way to spend more.
void PackageRow::addSpent() {
  const auto line = PVUI::newHBox(PVUI::centeredRow(6, 12, SIZE.height - 20, PVUI::POINT_LEFT_CENTER));
  line->addChild(PVUI::newLabel({.text = getString(120332), .style = {.size = 24, .outline = 2}}));  // spent
  line->addChild(
      PVUI::newImage({.style = {.src = ResManager::getRes(ResType::PUBLIC, "icon_money_diamond")}}));
  spent_ = PVUI::newLabel({.text = "0", .style = {.size = 24, .outline = 2}});
  line->addChild(spent_);
  line->forceDoLayout();
  addChild(line);
  shop_ = PVUI::newButton({.x = MIDDLE,
                           .y = BUTTON_Y,
                           .width = 150,
                           .height = 60,
                           .text = getString(120333),  // go shopping
                           .isOrangeStyle = true,
                           .onClick = [] { openModule(ModuleType::MALL_LIMITBUY); }});
  addChild(shop_);
  // The shop button covers the place of the first label. The label stays hidden, because show
  // returns for this kind before it reaches the visibility of the labels.
  if (!conditions_.empty()) conditions_.front().label->setVisible(false);
}

void PackageRow::entered() {
  listen(Proto::Command::EGateCommand::ECmdGateActiveMsg, &PackageRow::onProgress);
}

void PackageRow::exited() { cancelAll(); }

void PackageRow::onProgress(const Proto::Public::SActiveMsg& message) {
  const auto progress = pv::jsonDecode(message.extendJson);
  // Messages for other activities, and text that doesn't decode to a record, leave the row as it
  // is.
  if (message.activeId == activity_->id && progress && progress->isRecord()) show(*progress);
}

void PackageRow::show(const Json& progress) {
  const std::int64_t count = progress["num"].toInteger();
  const bool canClaim = count > 0;
  claim_->setVisible(canClaim);
  // A single waiting package is already announced by the claim button, so the number appears from
  // 2 on. For spending it appears from 1 on.
  count_->setVisible(count > (isConsume() ? 0 : 1));
  count_->setText(getString(120311) + std::to_string(count));  // packages left
  for (const auto& [type, label] : conditions_) {
    std::int64_t value = 0;
    // Entries are matched by type, not by position. A condition without an entry shows 0, and if a
    // type occurs twice, the last entry counts.
    for (const Json& own : progress["data"].list())
      if (own["type"] == Json(static_cast<int>(type))) value = own["num"].toInteger();
    label->setText(textOf(type, value));
  }
  if (isConsume()) {
    shop_->setVisible(!canClaim);
    // The amount is taken from the first entry, whatever its type.
    spent_->setText(progress["data"].at(0)["num"].toInteger());
    return;
  }
  // Labels and claim button share one place, so the labels show only while there is nothing to
  // claim, and not at all if the progress has "hide" set to 1.
  for (const auto& [type, label] : conditions_) label->setVisible(!canClaim && progress["hide"] != Json(1));
}
