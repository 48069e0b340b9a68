/*
 * Shows one item as a card near the tap that opened it, and lets rods and baskets be put on or
 * taken off. setUp keeps the opening values and the config row in params_ and row_, which
 * describe, place and use then read. A tap outside the card or on the button closes the view.
 */
#include "app/modules/HandArt/Components/FishItemTips.h"

#include "app/common/Lang.h"
#include "app/gamebase/pvui/GradeStyle.h"
#include "app/gamedefine/client/NameList.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/HandArt/HandArtCache.h"
#include "app/modules/HandArt/HandArtController.h"
#include "config/Items.h"
#include "engine/nodes/Label.h"
#include "engine/scene/Scene.h"

using Define::ETIMETYPE;

static constexpr double HEIGHT_WITHOUT_BUTTON = 400, BUTTON_ROOM = 121;

FishItemTips::FishItemTips() : Screen(ResDefine::HAND_ART_FISH_ITEM_TIPS_PATH) {}

void FishItemTips::setUp(const std::any& values) {
  params_ = valuesOf<Opening>(values);
  row_ = srditemReader::getItemConfig(params_.itemId);
  if (!row_) return;
  describe();
  ui.get("clickPnl")->setContentSize(pv::winSize());
  ui.onTap("clickPnl", [this] { closeView(); });
  ui.onTap("btnUse", [this] { use(); });
  ui.setText("txt_use", Lang::ClientTexts(params_.wornAs ? "hand_art_put_off" : "hand_art_use"));

  const auto type = static_cast<ETIMETYPE>(row_->itemType);
  const bool isTackle = type == ETIMETYPE::itFishRod || type == ETIMETYPE::itFishBasket;
  ui.setVisible("btnUse", isTackle);
  ui.setVisible("line", isTackle);
  // Without the button the background is cut to 400, and place lowers the card by the 121 that the
  // button row would have taken.
  if (const auto back = ui.get("img_bg"); !isTackle)
    back->setContentSize({back->getContentSize().width, HEIGHT_WITHOUT_BUTTON});
  place(isTackle ? 0 : BUTTON_ROOM);
}

// An item without a config row makes setUp return before it binds any tap, so nothing else here
// could close the view.
void FishItemTips::_showComplete() {
  if (!row_) closeView();
}

void FishItemTips::describe() {
  ui.setText("txt_title", row_->name);
  ui.get<pv::Label>("txt_title")->updateStyle(PVUI::gradeStyle(row_->color));
  ui.setText("txt_desc", row_->desc);
  ui.setText("txt_money", row_->sellPrice);
  ui.setPicture("img_icon", ResDefine::getItemImgFrame(row_->color));
  ui.setPicture("img_itemIcon", ResDefine::getItemPath(params_.itemId));
  ui.setText("equip_level", formatText("LV.%s", row_->level));
  ui.setText("LvNum_text", row_->level);
  ui.setText("equip_type_name", Define::ITEMTYPENAMELIST[row_->itemType]);
}

/// Places the card above the tap, as far as the screen allows. Its anchor is the upper left corner.
void FishItemTips::place(double lowering) {
  const auto content = ui.get("content");
  const pv::Size size = content->getContentSize();
  const pv::Size screen = pv::winSize();
  const pv::Point tap = params_.pos;
  // With a card 400 wide on a screen of 1280, a tap at 900 gives 880, flush with the right edge, a
  // tap at 500 gives 300, centred on it, and a tap at 100 gives 0.
  const double x =
      tap.x + size.width > screen.width ? screen.width - size.width : std::max(0.0, tap.x - size.width / 2);
  ui.placeAt({0, 0});
  content->setPosition(x, std::min(tap.y + size.height - lowering, screen.height));
}

// An item of the bag is named by its guid, a worn one by its slot number. If the slot has changed
// since the card opened, nothing is sent, but the card still closes.
void FishItemTips::use() {
  // Taking off names only the slot, which may hold another piece by now.
  if (!params_.wornAs)
    HandArtController::get().ReqFishingEquip(params_.guid, TackleMove::putOn);
  else if (Cache::handArtCache().getFishEquip(*params_.wornAs) == params_.itemId)
    HandArtController::get().ReqFishingEquip(static_cast<int>(*params_.wornAs), TackleMove::takeOff);
  closeView();
}
