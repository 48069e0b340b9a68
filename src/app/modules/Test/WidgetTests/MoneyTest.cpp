/*
 * Builds a page of price texts, currency plates, power figures and VIP badges. Most samples are
 * pinned to fixed values, with automatic updating switched off where a widget would otherwise
 * follow the player; a few are left on it deliberately for comparison. Two power figures are kept
 * in variables because a button raises both of them together. That button holds the running total
 * itself and does not read it back from the widgets.
 */
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/public/MoneyText.h"
#include "app/gamebase/pvui/public/Plates.h"
#include "app/gamebase/pvui/public/PowerInfo.h"
#include "app/gamebase/pvui/public/VipNode.h"
#include "app/modules/Test/WidgetTests/WidgetTests.h"

using namespace pv;
using namespace UIPublic;
using enum Proto::Public::EPriceUnit;

namespace WidgetTests {

Node::Ptr MoneyTest() {
  auto gallery = make<Gallery>();
  // Created empty and then filled by updateByInfo, so it is prepared before the grid that shows
  // it.
  const auto rewards = createExpCoin();
  rewards->updateByInfo({.exp = 12500, .money = 860});
  // The autoUpdate sample gets no price, since its figure is meant to come from elsewhere.
  gallery->grid(
      "newMoneyText, createExpCoin",
      {{"price", newMoneyText({.price = 2500, .margin = 4})},
       {"isConvert",
        newMoneyText({.unit = EPriceUnitDiamond, .price = 1234567, .isConvert = true, .margin = 4})},
       {"isName, isColon", newMoneyText({.unit = UNIT_EXP, .price = 360, .isColon = true, .isName = true})},
       {"isRight, isRedLine",
        newMoneyText(
            {.unit = EPriceUnitDiamondBind, .price = 680, .isRight = true, .isRedLine = true, .margin = 4})},
       {"autoUpdate", newMoneyText({.margin = 4, .autoUpdate = true})},
       {"createExpCoin", rewards}},
      3, 66);

  // noAutoUpdate keeps the given value on the plate instead of the player's own holdings. The last
  // plate of the grid bypasses this helper: it passes no value and leaves updating on.
  const auto plate = [](EPriceUnit unit, std::int64_t value, bool isLeft = false) {
    return newDiamondNode({.type = unit, .value = value, .isLeft = isLeft, .noAutoUpdate = true});
  };
  gallery->grid("newDiamondNode",
                {{"diamond", plate(EPriceUnitDiamond, 1280)},
                 {"diamondBind", plate(EPriceUnitDiamondBind, 66)},
                 {"goldBind", plate(EPriceUnitGoldBind, 1234567)},
                 {"honour", plate(EPriceUnitHonour, 940)},
                 {"merit", plate(EPriceUnitMerit, 5200)},
                 {"reputation", plate(EPriceUnitReputation, 18)},
                 {"nimbus, isLeft", plate(EPriceUnitNimbus, 77000, true)},
                 {"the player's own", newDiamondNode({.type = EPriceUnitGoldBind})}},
                4, 72);

  // Both figures start from 48213, which must also be the starting total of the button below. With
  // another number there, the first tap would jump by more than the gain.
  const auto power = newPowerInfo({.text = 48213, .ignoreAutoUpdate = true});
  const auto flying = newFlyPowerInfo({.text = 48213, .ignoreAutoUpdate = true});
  gallery->grid("Power",
                {{"newPowerInfo", power},
                 {"colon, isPlus",
                  newPowerInfo({.text = 360, .colon = false, .isPlus = true, .ignoreAutoUpdate = true})},
                 {"newGodShipPowerInfo", newGodShipPowerInfo()},
                 {"newLostPowerInfo", newLostPowerInfo({.text = 128})},
                 {"newPowerInfoMini", newPowerInfoMini({}, 1520)},
                 {"withBack", newMainUIPowerLabel({.text = "+360"}, withBack)}},
                3, 100);
  const auto frame = gallery->frame("newFlyPowerInfo", 56);
  // Placed by hand because it goes into a bare frame and not into a grid.
  flying->setPosition(236, 50);
  frame->addChild(flying);
  // The total sits behind a shared pointer, so it lives on between taps and copies of the handler
  // count on together. A draw of 250 on the first tap turns 48213 into 48463.
  frame->addChild(PVUI::newButton(
      {.x = 570, .y = 28, .text = "变强", .onClick = [power, flying, now = std::make_shared<int>(48213)] {
         *now += UITests::randomNumber(100, 999);
         // Both widgets receive the new total, not the gain, so they stay equal from tap to tap.
         power->setString(*now, true);
         flying->setString(*now, true);
       }}));

  // The same level, 12, in three forms, so that the badges can be compared directly.
  gallery->grid("VIP",
                {{"newVipNode", newVipNode({.text = 12})},
                 {"newMainUIVipNode", newMainUIVipNode(12)},
                 {"newMainUIVipLabelNode", newMainUIVipLabelNode({.text = 12})}},
                3, 66);
  return gallery;
}

}  // namespace WidgetTests
