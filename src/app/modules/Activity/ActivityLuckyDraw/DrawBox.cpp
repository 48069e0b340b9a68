/*
 * Fills the layout of one draw offer with its count, reward, price and button. The box knows
 * nothing of the draw itself: a tap runs the function that its creator passed in, and the creator
 * asks rewardPoint() where the gained items should start to fly.
 */
#include "app/modules/Activity/ActivityLuckyDraw/DrawBox.h"

#include "app/common/langReader.h"
#include "app/gamebase/item/ItemCellReward.h"
#include "app/gamebase/pvui/public/MoneyText.h"
#include "app/gamebase/pvui/public/PictureButton.h"

DrawBox::DrawBox(Offer offer, std::function<void()> onDraw)
    : Component("0_UIEdit/activity_lucky_draw_box.layout"),
      offer_(std::move(offer)),
      onDraw_(std::move(onDraw)) {}

void DrawBox::setUp() {
  ui.setText("times", langReader::getString(2076704, offer_.times));  // draw %s times
  const auto cell = newItemCellReward();
  // Without a reward the cell stays empty, but it is still set as the child "reward", because
  // rewardPoint() takes its position from that child.
  if (offer_.reward) cell->setReward(*offer_.reward);
  ui.setChild("reward", cell);
  ui.setChild("button", UIPublic::newButtonType2({.width = 150,
                                                  .height = 50,
                                                  .anchorPoint = PVUI::POINT_CENTER,
                                                  .text = offer_.caption,
                                                  .onClick = onDraw_}));
  ui.setChild("price", UIPublic::newMoneyText({.anchorPoint = PVUI::POINT_CENTER,
                                               .unit = UIPublic::EPriceUnit::EPriceUnitDiamond,
                                               .price = offer_.price,
                                               .isRight = true,
                                               .margin = 6,
                                               .style = {.moneyTextStyle = {.size = 22}}}));
}
