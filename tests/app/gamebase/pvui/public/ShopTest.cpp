/*
 * Drives the shop widgets by taps on a headless stage: the buy window, the article tile, the
 * tabbed shop window, the activity alert and the login window. Customer fills the caches with
 * known money, guild contribution and discount cards, opens a buy window on the window layer and
 * collects in bought what it reports. The buy window tests then swap articles with updateItem,
 * type on the keypad and compare the "count: total" text or the collected purchases. Their numbers
 * rest on that purse, so changing Customer's amounts changes them too.
 */
#include "Toolkit.h"
#include "app/gamebase/mvc/OnStage.h"
#include "app/gamebase/pvui/public/ActivityAlertWindow.h"
#include "app/gamebase/pvui/public/BuyWindow.h"
#include "app/gamebase/pvui/public/LoginWindow.h"
#include "app/gamebase/pvui/public/MallWindow.h"
#include "app/gamedefine/client/EventType.h"
#include "app/managers/LayerManager.h"
#include "app/modules/Guild/GuildCache.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Test/WidgetTests/WidgetTests.h"
#include "engine/map/MapData.h"
#include "engine/map/MapGround.h"

using namespace pv;
using namespace UIPublic;
using enum Proto::Public::EPriceUnit;

namespace {

/// A player with 100 ingots, three discount cards and a guild.
struct Customer : Workbench {
  Customer() {
    LayerManager::init();
    // The order matters: chooseCard counts places in this list from 1, so 1 is no card, 2 the 90
    // card, 3 the 55 card and 4 the 85 card, which a discount window starts with.
    featureQueries<ShopQueries>().getDiscountCards.answer({{.name = "不使用", .isNoUsed = true},
                                                           {"九折卡", 90, 7090},
                                                           {"五五折卡", 55, 7055},
                                                           {"八五折卡", 85, 7085}});
    Cache::playerCache().setGuildId(7);
    // The entry carries the player's own actor id. 70 contribution pays for two pieces at 30 (60)
    // but not for three (90).
    Cache::guildCache().addMemberList({{.actorId = Cache::playerCache().getActorId(), .total_contrib = 70}},
                                      true);
    Cache::playerCache().setMoney(EPriceUnitDiamond, 100);
  }
  BuyWindow& open(BuyWindowParams params) {
    // The earlier window goes first, or find("count") could meet the old one. The window layer
    // keeps the new window alive, so the returned reference holds only until the next open or
    // removal.
    LayerManager::layers().windowLayer->removeAllChildren();
    // A caller's own onBuy takes the place of the recorder, and bought then stays as it was.
    if (!params.onBuy)
      params.onBuy = [this](PVUI::Button&, const MallArticle& article) { bought.push_back(article); };
    const auto window = newBuyWindow(params);
    LayerManager::add2WindowLayer(window);
    return *window;
  }
  // Taps the key whose caption equals the character, at (30, 30) in the button's own space. A
  // character without such a button is skipped silently.
  void press(std::string_view keys) {
    for (const char key : keys)
      for (const auto& button : app.find("keypad")->getChildren())
        if (button->caption() == std::string{key}) app.tap(button->convertToWorldSpace({30, 30}));
  }
  // Opens the card list and taps the middle of a row, counted from 1. Rows are 34 high and start 6
  // below the plate, so place 3 is tapped at plate.y - 6 - 34 * 2.5 = plate.y - 91.
  void chooseCard(int place) {
    const Rect plate = app.find("cards")->screenRect();
    app.tap("cards");
    app.tap(Point{plate.x + 50, plate.y - 6 - 34 * (place - 0.5)});
  }
  /// "count: total"
  std::string shown() const { return app.find("count")->caption() + ": " + app.find("total")->caption(); }
  // Any message counts, whatever its text, so this cannot tell which step put it there.
  static bool wasTold() { return LayerManager::layers().messageLayer->getChildrenCount() > 0; }

  std::vector<MallArticle> bought;
};

// The check in TearDown makes a logged error fail a test whose own expectations hold.
class Shop : public testing::Test, protected Customer {
  void TearDown() override { EXPECT_EQ(app.errors(), std::vector<std::string>{}); }
};

constexpr auto ingots = EPriceUnitDiamond;
// Two pieces, 8000000000000000002, still fit a signed 64-bit integer and three do not. The final 1
// is lost in a double, so a total computed in floating point would show other last digits.
constexpr std::int64_t huge = 4'000'000'000'000'000'001;

}  // namespace

TEST_F(Shop, TheBuyWindowProposesWhatThePlayerCanPayOfALimitedArticle) {
  // An explicit amount is kept even beyond the purse (5 * 30 = 150 of 100 ingots), while a maxNum
  // makes the window propose what the money allows: 100 / 30 gives 3. That proposal stays between
  // 1 and maxNum, so a price of 300 still gives 1, and 10 pieces at 10 are cut to 4. A getOffer
  // result of 0 means no offer and falls back to the full price, not to the offer of 20.
  const std::pair<MallArticle, const char*> cases[] = {
      {{}, "1: 0"},
      {{.price = 30, .unit = ingots, .amount = 5}, "5: 150"},
      {{.price = 30, .offer = 20, .amount = 2}, "2: 40"},
      {{.price = 30, .offer = 20, .getOffer = [] { return 0; }}, "1: 30"},
      {{.price = 30, .unit = ingots, .maxNum = 10}, "3: 90"},
      {{.price = 30, .unit = ingots, .maxNum = 10, .defaultNum = 2}, "2: 60"},
      {{.price = 10, .unit = ingots, .maxNum = 4}, "4: 40"},
      {{.price = 300, .unit = ingots, .maxNum = 10}, "1: 300"},
      {{.price = 0, .unit = ingots, .maxNum = 10}, "10: 0"},
      {{.price = 30, .unit = EPriceUnitGuildContribution, .maxNum = 10}, "2: 60"},
      {{.price = 30, .unit = EPriceUnitDiamondBind, .maxNum = 10, .amount = 7}, "7: 210"},
      {{.price = huge, .amount = 5}, "2: 8000000000000000002"}};
  BuyWindow& window = open({});
  for (const auto& [article, expected] : cases) {
    // One window serves the whole table, so anything left over from the previous article would
    // spoil the next result.
    window.updateItem(article);
    EXPECT_EQ(shown(), expected);
  }
  EXPECT_EQ(app.problems(), std::vector<std::string>{});
}

TEST_F(Shop, TheKeypadKeepsWithinTheLimitOfTheArticle) {
  // Eight digits overrun each limit and the count settles on it: 9999999 by default, 99 with an
  // overlay, maxNum where one is given, even above 99. A maxNum of -1 leaves 0, and the huge price
  // stops at the 2 pieces whose total still fits.
  const std::pair<MallArticle, const char*> cases[] = {
      {{.price = 2}, "9999999: 19999998"},
      {{.price = 2, .overlay = 20}, "99: 198"},
      {{.price = 2, .maxNum = 150, .overlay = 20}, "150: 300"},
      {{.price = 2, .maxNum = -1}, "0: 0"},
      {{.price = huge}, "2: 8000000000000000002"}};
  BuyWindow& window = open({});
  for (const auto& [article, expected] : cases) {
    window.updateItem(article);
    press("12345678");
    EXPECT_EQ(shown(), expected);
  }
  open({.value = {.price = 2}, .enableInput = false});
  press("5");
  EXPECT_EQ(shown(), "1: 2");
}

TEST_F(Shop, WhatIsBoughtIsWhatIsShownAndNeverNothing) {
  BuyWindow& window = open({.value = {.itemName = "碎玉", .price = 5}});
  press("4");
  // The new article starts the entry afresh: typing 12 after the earlier 4 gives 12, not 412.
  window.updateItem({.itemName = "残卷", .price = 8});
  press("12");
  app.tap("buy");
  ASSERT_EQ(bought.size(), 1u);
  EXPECT_EQ(bought[0].itemName, "残卷");
  EXPECT_EQ(bought[0].amount, 12);
  EXPECT_FALSE(bought[0].useDiscountCard || bought[0].discountCardCode || wasTold());

  // After C a tap on buy adds no purchase and brings up a message instead.
  press("C");
  app.tap("buy");
  EXPECT_EQ(bought.size(), 1u);
  EXPECT_TRUE(wasTold());
}

TEST_F(Shop, IngotsThatThePlayerLacksStopThePurchase) {
  int refusals = 0;
  // Five pieces cost 125 of the 100 ingots, so the first tap raises the event and reports no
  // purchase. Four cost exactly 100, which is enough.
  BuyWindow& window =
      open({.value = {.price = 25, .unit = ingots, .amount = 5}, .buyCategory = BUY_AND_USE_CATEGORY});
  OnStage::listen(window, EventType::MONEY_DIAMOND_NOT_ENOUGH, [&] { ++refusals; });
  app.tap("购买并使用");
  EXPECT_TRUE(bought.empty());
  press("4");
  app.tap("购买并使用");
  EXPECT_EQ(bought.size(), 1u);
  EXPECT_EQ(refusals, 1);
}

TEST_F(Shop, ADiscountCardHoldsForOnePieceAndRoundsUp) {
  // With a card in use the amount of 3 gives way to 1, and the keypad cannot raise it.
  BuyWindow& window = open({.value = {.price = 100, .amount = 3}, .isDiscount = true});
  EXPECT_EQ(shown(), "1: 85");
  press("7");
  EXPECT_EQ(shown(), "1: 85");
  EXPECT_TRUE(wasTold());
  chooseCard(3);
  // In doubles 100 * 0.55 lies just above 55, so plain rounding up would charge 56.
  EXPECT_EQ(shown(), "1: 55") << "100 * 0.55 is a little more";
  // The offer of 5 is the base: 90 percent of it is 4.5, rounded up to 5. Without a card the count
  // is free again and goes to maxNum, 9 * 5 = 45, which 100 ingots cover.
  window.updateItem({.price = 7, .offer = 5, .unit = ingots, .maxNum = 9});
  chooseCard(2);
  EXPECT_EQ(shown(), "1: 5");
  chooseCard(1);
  EXPECT_EQ(shown(), "9: 45");
  app.tap("buy");
  ASSERT_EQ(bought.size(), 1u);
  EXPECT_FALSE(bought[0].useDiscountCard);
}

TEST_F(Shop, ACardIsSpentOnlyAfterAYesToTheArticleThatIsShown) {
  BuyWindow& window = open({.value = {.price = 100}, .isDiscount = true});
  app.tap("buy");
  app.tap("再想想");
  app.tap("buy");
  // A new article withdraws the open question, so a yes meant for the price of 100 cannot buy the
  // one at 900.
  window.updateItem({.price = 900});
  EXPECT_FALSE(app.has("继续"));
  EXPECT_TRUE(bought.empty());

  app.run(0.4);
  app.tap("buy");
  app.tap("继续");
  ASSERT_EQ(bought.size(), 1u);
  EXPECT_TRUE(bought[0].useDiscountCard);
  EXPECT_EQ(bought[0].discountCardCode, 7085);

  app.tap("buy");
  // The question must leave with its window, or its yes would answer for a window that is gone.
  window.removeFromParent();
  app.step();
  EXPECT_FALSE(app.has("继续"));

  app.run(0.4);
  // This handler removes the window from inside its own purchase callback, so the code after the
  // callback must cope with a window already off the stage.
  open({.isDiscount = true, .onBuy = [] { LayerManager::layers().windowLayer->removeAllChildren(); }});
  app.tap("buy");
  app.tap("继续");
  EXPECT_FALSE(app.has("buy") || app.has("继续"));
}

TEST_F(Shop, AnArticleShowsItsPriceAndWhatKeepsThePlayerFromBuyingIt) {
  Cache::playerCache().getEntityInfo().level = 20;
  // A maxNum of 0 still shows the limit line, with 0 left and the soldOut mark.
  const auto item =
      newMallItem({.x = 100, .y = 600, .value = {.price = 100, .offer = 80, .unit = ingots, .maxNum = 0}});
  LayerManager::add2WindowLayer(item);
  EXPECT_TRUE(app.has("80") && app.has("限购：") && app.has("0") && app.has("soldOut"));
  // Level 20 meets levelBuy 20, so no level line appears. With levelBuy 21 below, that line
  // replaces the price, the limit and the mark.
  item->updateItem({.price = 100, .unit = ingots, .levelBuy = 20});
  EXPECT_TRUE(app.has("100") && app.has("soldOut"));
  EXPECT_FALSE(app.has("限购：") || app.has("需要等级："));
  item->updateItem({.price = 100, .offer = 80, .getOffer = [] { return 60; }, .unit = ingots});
  EXPECT_TRUE(app.has("60"));
  item->updateItem({.price = 100, .maxNum = 5, .levelBuy = 21});
  EXPECT_TRUE(app.has("需要等级：") && app.has("21"));
  EXPECT_FALSE(app.has("100") || app.has("限购：") || app.has("soldOut"));
}

TEST_F(Shop, TheTabsOfTheShopWindowReportTheirKeys) {
  std::vector<PVUI::Key> keys;
  int icons = 0;
  // "goods" is reported by the opening itself, "books" by the tap at (73, 422) in window space.
  // The second icon is a function because a node can have only one parent and each face needs its
  // own.
  const auto [window, tabBar] = newMallWindow(
      {.tabbarSrc = {{.icon = ResManager::getItemIcon(11121)},
                     {.icon =
                          [&] {
                            ++icons;
                            return make<Node>();
                          }}},
       .winParams = {.width = 700},
       .tabbarParams = {.tabBarKey = {"goods", "books"},
                        .onChange = [&](auto&, int, auto, const PVUI::Key& key) { keys.push_back(key); }}});
  LayerManager::add2WindowLayer(window);
  app.step();
  app.tap(window->convertToWorldSpace({17 + 56, 636 - 49 - 110 - 55}));
  EXPECT_EQ(keys, (std::vector<PVUI::Key>{"goods", "books"}));
  EXPECT_EQ(icons, 2) << "one for each face";
}

TEST_F(Shop, TheCallersTabOptionsHoldOverThoseOfTheShopWindow) {
  const MallTab tab{.icon = ResManager::getItemIcon(11121)};
  const auto shop = newMallWindow({.tabbarSrc = {tab, tab, tab},
                                   .winParams = {.width = 700},
                                   .tabbarParams = {.x = 20,
                                                    .y = 30,
                                                    .width = 200,
                                                    .anchorPoint = PVUI::POINT_LEFT_BOTTOM,
                                                    .direction = PVUI::TABBAR_DIRECTION_HB,
                                                    .itemWidth = 80,
                                                    .itemHeight = 60}});
  LayerManager::add2WindowLayer(shop.window);
  app.step();
  EXPECT_EQ(shop.tabBar->getContentSize(), (Size{200, 60}));
  // x = 20 + 80 + 40 is the middle of the second 80-wide tab, counted from the bar's left edge at
  // 20. The selected index counts from 1.
  app.tap(shop.window->convertToWorldSpace({20 + 80 + 40, 30 + 30}));
  EXPECT_EQ(shop.tabBar->getSelectedIndex(), 2);
}

TEST_F(Toolkit, OnlyNoAndTheCloseButtonCloseAnActivityAlert) {
  std::string answers;
  Owner asker;
  // Yes leaves the alert open, so the same window can still take the no, which gives "yn". The
  // close button adds no answer, and the last alert clears the scene from inside its own onNo.
  const ActivityAlertWindowParams question{.onYes = asker.owned([&] { answers += "y"; }),
                                           .onNo = asker.owned([&] { answers += "n"; })};
  put(newActivityAlertWindow(question));
  app.tap("确定");
  app.tap("取消");
  put(newActivityAlertWindow(question));
  app.tap("close");
  put(newActivityAlertWindow({.onNo = asker.owned([&] { scene->removeAllChildren(); })}));
  app.tap("取消");
  EXPECT_EQ(answers, "yn");
  EXPECT_EQ(scene->getChildrenCount(), 0u);
}

TEST_F(Toolkit, TheButtonOfALoginWindowRemovesItUnlessSomebodyListens) {
  put(newLoginWindow({.closeText = "关闭"}));
  app.tap("关闭");
  EXPECT_EQ(scene->getChildrenCount(), 0u);
  bool told = false;
  // With an onClose the window stays after the tap, and removing it is up to the listener.
  put(newLoginWindow({.closeText = "知道了", .onClose = [&] { told = true; }}));
  app.tap("知道了");
  EXPECT_TRUE(told && app.has("知道了"));
}

TEST(Screens, Shop) {
  // No fixture stands behind this test, so it builds its own Customer and compares the errors
  // itself at the end.
  Customer customer;
  Headless& app = customer.app;
  const auto picture = [&](const std::string& name) {
    app.run(0.5);
    EXPECT_EQ(app.problems(), std::vector<std::string>{}) << name;
    app.picture("widgets/" + name + ".png");
  };
  LayerManager::add2MapLayer(make<MapGround>(MapData::read("Map/mapData/1.tmx"), 0.7));
  LayerManager::add2WindowLayer(WidgetTests::ShopTest());
  app.tap("沈鸥生");
  picture("drop_down");
  app.tap(Point{5, 5});
  // The leading std::pair fixes the element type for the bare braces after it. Each sample is
  // closed before the next button is tapped.
  for (const auto& [button, name] : {std::pair{"商城", "mall"},
                                     {"购买", "buy"},
                                     {"买了就用", "buy_and_use"},
                                     {"活动提示", "activity_alert"}}) {
    app.tap(button);
    picture(name);
    app.tap("close");
  }

  customer.open({.value = {.itemCellData = newItemCellData({.itemData = 11345}),
                           .itemName = "无名丹",
                           .nameColor = PVUI::getColorType("qua_blue"),
                           .price = 30,
                           .unit = ingots,
                           .maxNum = 10},
                 .isDiscount = true});
  picture("buy_cards");
  app.tap("cards");
  picture("buy_cards_open");
  // A tap in the corner closes the card list, so that the next tap reaches buy.
  app.tap(Point{5, 5});
  app.tap("buy");
  picture("buy_question");
  EXPECT_EQ(app.errors(), std::vector<std::string>{});
}
