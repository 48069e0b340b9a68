/*
 * Builds a gallery of shop widgets: drop-downs, article tiles, a login panel and four buttons that
 * open windows over the page. The article list feeds both the tiles and the purchase window and is
 * built anew for each request, so the windows share no article data. A button calls its creator at
 * the tap and adds the result to the gallery itself, not to the button's frame. The handlers for
 * buying and answering only show messages.
 */
#include "app/gamebase/pvui/public/ActivityAlertWindow.h"
#include "app/gamebase/pvui/public/BuyWindow.h"
#include "app/gamebase/pvui/public/DropDown.h"
#include "app/gamebase/pvui/public/LoginWindow.h"
#include "app/gamebase/pvui/public/MallWindow.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/MsgManager.h"
#include "app/managers/ResManager.h"
#include "app/modules/Public/Cache/PromptCache.h"
#include "app/modules/Test/WidgetTests/WidgetTests.h"

using namespace pv;
using namespace UIPublic;
using enum Proto::Public::EPriceUnit;

namespace WidgetTests {
namespace {

// Takes the cell, name and colour from the item with that id, and leaves price, unit and limits as
// the caller set them. The terms are a copy, so filling them in changes nothing for the caller.
MallArticle article(int id, MallArticle terms) {
  const ItemData item(id);
  terms.itemCellData = newItemCellData({.itemData = item});
  terms.itemName = item.getName();
  terms.nameColor = item.getNameColor();
  return terms;
}

// newPurchase picks entries 0 and 4 by index, so a change of order here changes what it offers.
std::vector<MallArticle> articles() {
  return {article(20301, {.price = 120, .unit = EPriceUnitGoldBind, .overlay = 20}),
          article(11345, {.price = 30, .offer = 24, .unit = EPriceUnitDiamond, .maxNum = 10}),
          article(20405, {.price = 128000, .unit = EPriceUnitGoldBind, .levelBuy = 60}),
          article(20049, {.price = 88, .unit = EPriceUnitDiamondBind, .maxNum = 0}),
          article(11121, {.price = 15, .unit = EPriceUnitReputation, .maxNum = 3}),
          article(20123, {.price = 600, .unit = EPriceUnitMerit})};
}

/// Adds the articles in two columns, from the top left corner of `area`.
void addArticles(Node& parent, const Rect& area) {
  // The remainder by 2 gives the column, the whole half gives the row. In the area {50, 0, 640,
  // 320}, place 3 is in column 1 and row 1: x is 50 + 320 = 370, and y is one and a half row
  // heights, 160, below the top. The area is cut into three rows, so a seventh article would land
  // below it.
  int place = 0;
  for (const MallArticle& value : articles()) {
    parent.addChild(newMallItem({.x = area.x + area.width / 2 * (place % 2),
                                 .y = area.top() - area.height / 3 * (place / 2 + 0.5),
                                 .isConvert = true,
                                 .value = value}));
    ++place;
  }
}

void addDropDowns(Node& frame) {
  const auto tell = [](auto&, std::optional<int>, const std::string* entry) {
    MsgManager::showRollTipsMsg(*entry);
  };
  const auto add = [&](int column, DropDownParams<> params) {
    // Taking off half the width centres the box on its column. Where the caller gives no width,
    // the default of the parameters counts.
    params.x = Gallery::column(column, 3) - params.width / 2;
    params.y = 35;
    params.onSelectedChanged = tell;
    frame.addChild(newDropDown(params));
  };
  add(0, {.dataProvider = {"柳汀村", "白石坡", "旧磨坊"}});
  // Eight entries with room for five, so this list has to scroll.
  add(1, {.dataProvider = {"沈鸥生", "祁小铛", "莫横舟", "乔百味", "岑素弦", "雷三斗", "温提灯", "段青锄"},
          .maxItemShow = 5});
  add(2, {.width = 142, .height = 39, .dataProvider = {"三石阵", "回汀阵", "六橹阵"}, .isUp = true});
}

Node::Ptr newShop() {
  const auto tab = [](const std::string& name, const char* redDotKey = "") {
    const auto [icon, text] = ResManager::getFunctionIcon(name);
    return MallTab{.icon = icon, .iconName = text, .redDotKey = redDotKey};
  };
  // The prompt type is the same string as the red dot key of the mount tab below, which ties the
  // two together. This runs each time the shop is opened.
  Cache::promptCache().addPrompt({.promptType = "galleryShop", .promptKey = "mount", .isDot = true});
  const auto [window, tabBar] =
      newMallWindow({.tabbarSrc = {tab("shop"), tab("skill"), tab("mount", "galleryShop"), tab("pet"),
                                   tab("wing"), tab("manor")},
                     .scalePer = 0.8,
                     .winParams = {.title = "商城", .blackScreen = true, .onClose = [](Node& self) {
                                     self.removeFromParent();
                                   }}});
  // Gives two columns 340 wide and three rows 170 high, in the window's own coordinates.
  addArticles(*window, {220, 50, 680, 510});
  return window;
}

// BUY_AND_USE_CATEGORY offers entry 4, at a price of 15; another category, such as 0, offers entry
// 0, at 120. Closing removes the window's parent with everything in it, whereas the window of
// newShop removes just itself.
Node::Ptr newPurchase(int buyCategory) {
  return newBuyWindow({.value = articles()[buyCategory == BUY_AND_USE_CATEGORY ? 4 : 0],
                       .buyCategory = buyCategory,
                       .onBuy =
                           [](PVUI::Button&, const MallArticle& bought) {
                             MsgManager::showGainGodsRollTipsMsg(
                                 formatText("%s×%d", bought.itemName, bought.amount));
                           },
                       .onClose = [](Node& window) { window.getParent()->removeFromParent(); }});
}

Node::Ptr newQuestion() {
  return newActivityAlertWindow(
      {.content = "花费<font style={color='#ffd84a'}>20元宝</font>补签昨天的奖励吗？",
       .onYes = [] { MsgManager::showRollTipsMsg("元宝不足"); }});
}

}  // namespace

Node::Ptr ShopTest() {
  auto gallery = make<Gallery>();
  addDropDowns(*gallery->frame("newDropDown: short, scrolling, upwards", 70));
  addArticles(*gallery->frame("newMallItem", 320), {50, 0, 640, 320});

  const auto buttons = gallery->frame("newMallWindow, newBuyWindow, newActivityAlertWindow", 70);
  // The creators are plain function pointers, so a lambda in this table cannot capture anything;
  // each has its category written in.
  const std::pair<const char*, Node::Ptr (*)()> windows[] = {
      {"商城", newShop},
      {"购买", [] { return newPurchase(0); }},
      {"买了就用", [] { return newPurchase(BUY_AND_USE_CATEGORY); }},
      {"活动提示", newQuestion}};
  int column = 0;
  for (const auto& [text, create] : windows)
    buttons->addChild(PVUI::newButton(
        {.x = Gallery::column(column++, 4), .y = 35, .text = text, .onClick = [&page = *gallery, create] {
           // The gallery is captured by reference, because a shared pointer would let it own
           // itself through its button and never be freed.
           page.addChild(create());
         }}));

  const auto panel =
      newLoginWindow({.x = Gallery::WIDTH / 2,
                      .y = 155,
                      .width = 520,
                      .height = 290,
                      .innerBack = true,
                      .closeText = "关闭",
                      .onClose = [] { MsgManager::showRollTipsMsg("onClose"); },
                      .titleSrc = ResManager::getRes(ResType::LOGIN, "skin_icon_account_safe")});
  // The label is placed inside the panel: x 260 is half the panel's width of 520, so the two have
  // to change together.
  panel->addChild(PVUI::newLabel(
      {.x = 260, .y = 165, .anchorPoint = PVUI::POINT_CENTER, .text = "绑定手机以后，忘了密码也能找回。"}));
  gallery->frame("newLoginWindow", 340)->addChild(panel);
  return gallery;
}

}  // namespace WidgetTests
