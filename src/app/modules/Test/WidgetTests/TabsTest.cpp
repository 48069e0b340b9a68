/*
 * Builds two galleries: one with tab bars, a paged ranking and a window stack in place, the other
 * with whole tabbed windows. The ranking redraws its rows from the page number that its arrows
 * report, while the stack is driven by open and close events that carry a module and a page key.
 * The three windows opened by buttons share one builder, which makes a page for each tab and
 * connects the tab bar to them. The red dots in both galleries hang on a single prompt key.
 */
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamebase/pvui/custom/BorderFrame.h"
#include "app/gamebase/pvui/public/AccordingTarBar.h"
#include "app/gamebase/pvui/public/ChangePageButton.h"
#include "app/gamebase/pvui/public/GameLabel.h"
#include "app/gamebase/pvui/public/Plates.h"
#include "app/gamebase/pvui/public/TitleMenuBar.h"
#include "app/gamebase/pvui/public/WindowStack.h"
#include "app/gamebase/pvui/public/WindowWithTabbar.h"
#include "app/modules/Public/Cache/PromptCache.h"
#include "app/modules/Test/WidgetTests/WidgetTests.h"

using namespace pv;
using namespace PVUI;
using namespace UIPublic;

namespace WidgetTests {
namespace {

// Adds the prompt and returns its type for use as a red dot key. The string is the same for each
// caller, so the tabs marked with it cannot be told apart by key.
std::string litKey() {
  Cache::promptCache().addPrompt({.promptType = "galleryTab", .isDot = true});
  return "galleryTab";
}

// Three groups with 3, 6 and 2 rows, 11 in all. The accordion bars and the ranking window both use
// this list, and the indexes they select depend on its order.
std::vector<TabSource> rankings() {
  return {
      {.name = "个人", .redDotKey = litKey(), .content = {{"修为"}, {"等级", {}, litKey()}, {"江湖声望"}}},
      {.name = "门派榜", .content = {{"青岩门"}, {"松声观"}, {"素袖庵"}, {"竹杖会"}, {"芦汀谷"}, {"赤烛堂"}}},
      {.name = "帮会", .redDotKey = litKey(), .content = {{"汀上会"}, {"白石社", {}, litKey()}}}};
}

std::shared_ptr<PVUI::Label> newWords(double x, double y, const Text& text) {
  return newLabel({.x = x, .y = y, .anchorPoint = POINT_CENTER, .text = text});
}

// Bars

void addTabBars(Node& frame) {
  // The bars hang from the top edge by their top centre, so the frame needs its final height
  // before this is called.
  const double top = frame.getContentSize().height;
  const std::vector<TabSource> tabs = {
      {"行囊", {}, litKey()}, {"随身物"}, {"门客情缘", {}, litKey()}, {"称号"}, {"成就", {}, litKey()}};
  // Both bars get the same tabs and differ in the selected index: 1 in column 0 and 3 in column 1.
  for (const int column : {0, 1})
    frame.addChild(newRoleTabBar({.x = Gallery::column(column, 4),
                                  .y = top,
                                  .anchorPoint = POINT_CENTER_TOP,
                                  .direction = TABBAR_DIRECTION_VL,
                                  .itemGap = -4,
                                  .selectedIndex = 1 + 2 * column},
                                 {.tabarSrc = tabs}));
  // The height equals the y of the top edge, so a bar reaches exactly down to the bottom of the
  // frame: with a frame 390 high, from 387 to 0.
  for (const int column : {2, 3}) {
    const auto bar = newAccordingTarBar({.x = Gallery::column(column, 4),
                                         .y = top - 3,
                                         .height = top - 3,
                                         .anchorPoint = POINT_CENTER_TOP,
                                         .tabarSrc = rankings()});
    bar->setSelectedIndex(column == 2 ? 1 : 11);
    frame.addChild(bar);
  }
}

/// A list with its captions above and its arrows below.
void addRanking(Node& frame) {
  // Eight rows at two a page make the four pages named below. The place in the array is the rank
  // minus one.
  static constexpr const char* rows[][3] = {{"沈鸥生", "青岩门", "48213"}, {"祁小铛", "竹杖会", "45870"},
                                            {"莫横舟", "芦汀谷", "41026"}, {"乔百味", "赤烛堂", "39554"},
                                            {"岑素弦", "素袖庵", "36109"}, {"雷三斗", "松声观", "30482"},
                                            {"温提灯", "素袖庵", "28731"}, {"段青锄", "芦汀谷", "25016"}};
  // The widths fix where the cells of the list go, at the middle of each column: 110 / 2 = 55, 110
  // + 100 = 210, 310 + 90 = 400 and 490 + 90 = 580. A changed width moves the centres of its own
  // column and of those after it.
  frame.addChild(
      newTitleMenuBar({.y = 190,
                       .anchorPoint = POINT_LEFT_TOP,
                       .dataProvider = {{"名次", 110}, {"侠客", 200}, {"门派", 180}, {"修为", 180}}}));
  // The words have a node of their own, so that a page change can clear them without removing the
  // captions and the arrows.
  const auto list = newNode();
  frame.addChild(list);
  const auto show = [list](ChangePageButton&, int page) {
    list->removeAllChildren();
    // Pages count from 1. Page 2 shows ranks 3 and 4, taken from rows[2] and rows[3]; a page
    // outside 1 to 4 would read beyond the array. The odd rank stands on the upper line.
    for (const int rank : {2 * page - 1, 2 * page}) {
      const auto& [name, school, power] = rows[rank - 1];
      const double y = rank % 2 ? 122 : 82;
      for (const auto& cell :
           {newWords(55, y, rank), newWords(210, y, name), newWords(400, y, school), newWords(580, y, power)})
        list->addChild(cell);
    }
    // The page number is in the cleared node too, so it has to be written again each time.
    list->addChild(newWords(Gallery::WIDTH / 2, 26, Text(page).text() + " / 4"));
  };
  const auto arrows = newChangePageButton(
      {.x = Gallery::WIDTH / 2, .y = 26, .anchorPoint = POINT_CENTER, .margin = 110, .onChange = show});
  // The maximum has to agree with the number of rows and with the total written out in the page
  // text.
  arrows->updateByInfo({.max = 4, .curIndex = 2});
  frame.addChild(arrows);
}

void addStack(Node& frame) {
  constexpr ModuleType module = ModuleType::ITEM_SETTING;
  // Describes a page without building it. The creator copies the text, place and width, because it
  // is called after this function has returned.
  const auto page = [](const char* text, double x, double width, bool hideOther) {
    const auto create = [=](const WindowPageArgs& args) {
      auto sheet = newBorderFrame({{.x = x, .w = width, .h = 130, .style = 2}});
      sheet->addChild(newWords(width / 2, 96, text));
      // The key is copied, since the arguments are only a reference and the button may be pressed
      // much later.
      const auto back = [key = args.key] {
        EventDispatcher::dispatchEvent(EventType::PUBLIC_CLOSE_WINDOW_LAYER, {module, key});
      };
      // The bag is the page the stack starts with, so it gets no button to go back.
      if (args.key != "bag")
        sheet->addChild(newButton({.x = width / 2, .y = 44, .text = "返回", .onClick = back}));
      return sheet;
    };
    return WindowPage{create, hideOther};
  };
  // The bag and the forge take the same place, 0 to 280, and the forge hides the others. The
  // detail page covers 290 to 500 and hides nothing, so it stands beside the bag. The module here
  // has to be the one sent with the events.
  frame.addChild(newWindowStack({.moduleType = module,
                                 .dataProvider = {{"bag", page("行囊", 0, 280, true)},
                                                  {"forge", page("锻造", 0, 280, true)},
                                                  {"detail", page("旧铜铃", 290, 210, false)}},
                                 .args = {"bag"}}));
  // Adds the button and also returns its callback, so that the same action can be started without
  // a tap.
  const auto opener = [&](double y, const char* text, const char* key) {
    const auto open = [key] {
      EventDispatcher::dispatchEvent(EventType::PUBLIC_OPEN_WINDOW_LAYER, {module, key});
    };
    frame.addChild(newButton({.x = 594, .y = y, .text = text, .onClick = open}));
    return open;
  };
  opener(96, "盖住", "forge");
  // The capture is evaluated right away, so the button is there from the start and only the
  // opening waits for the next frame, when the stack has been added.
  frame.onNextFrame([open = opener(34, "并排", "detail")] { open(); });
}

// Windows

/// A window with a page for each tab, which tells the tab's name.
Node::Ptr newPagedWindow(WindowWithTabbarParams params, double middle) {
  // A tab without rows gets one page; a tab with rows gets one for each row and none for itself.
  // The rankings so give 3 + 6 + 2 = 11 pages. The order has to match the places that the tab bar
  // reports, as these are used directly as page indexes.
  std::vector<LayerData> layers;
  const auto addPage = [&](const std::string& name) {
    layers.push_back({.creator = [name, middle] {
      return newActivityNameLabel({.x = middle - 140, .y = 305, .anchorPoint = POINT_CENTER, .text = name});
    }});
  };
  for (const TabSource& tab : params.tabbarParams.tabarSrc) {
    if (tab.content.empty()) addPage(tab.name);
    for (const SubTab& row : tab.content) addPage(row.name);
  }
  const auto pages = newFixPosLayerStack({.layers = layers});
  // Both callbacks have to be in the parameters before the window is made from them.
  params.onChange = [pages](const TabChange& tab) { pages->setSelectedIndex(tab.place()); };
  params.winParams.onClose = [](Window& window) { window.removeFromParent(); };
  const auto window = newWindowWithTabbar(params);
  // Added before the pages, so that it lies behind them.
  if (params.isOrangeStyle)
    window->addChild(newBorderFrame(
        {{.x = 174, .y = 20, .w = 717, .h = 563, .style = 35, .scale9Rect = Insets{10, 10, 10, 10}}}));
  // A window with a plain tab bar has no accordion and keeps the selectedIndex of its parameters.
  if (const auto& accordion = window->getAccordion()) accordion->setSelectedIndex(5);
  window->addChild(pages);
  return window;
}

// Four tabs without rows make four pages. The page names are placed at 517 - 140 = 377.
Node::Ptr newSettings() {
  return newPagedWindow({.winParams = {.title = "设置"},
                         .tabbarParams = {.tabarSrc = {{"基础", {}, litKey()},
                                                       {"屏蔽", {}, litKey()},
                                                       {"快捷键"},
                                                       {"消息推送", {}, litKey()}},
                                          .selectedIndex = 2}},
                        517);
}

// The orange style also makes newPagedWindow add its border frame. The names are centred a little
// further right than in the other windows, at 534 - 140 = 394.
Node::Ptr newActivities() {
  return newPagedWindow({.winParams = {.orangeTitle = "渡口庆典",
                                       .titleLayout = WinTitleLayout::CENTER,
                                       .isBigInnerBorderFrame = true,
                                       .innerBorderFrameStyle = 36},
                         .isOrangeStyle = true,
                         .tabarOffsetY = -4,
                         .tabbarParams = {.x = 19,
                                          .tabarSrc = {{"每日首充"},
                                                       {"七日同游", {}, litKey()},
                                                       {"寻铃", {}, litKey()},
                                                       {"芦苇换好礼", {}, litKey()},
                                                       {"幸运星"},
                                                       {"花车巡游"},
                                                       {"限时抢购"},
                                                       {"成长基金"},
                                                       {"集字"}},
                                          .itemWidth = 156,
                                          .itemHeight = 72,
                                          .itemGap = 0,
                                          .selectedIndex = 2,
                                          .redDotPos = Point{130, 57}}},
                        534);
}

Node::Ptr newRankings() {
  return newPagedWindow(
      {.winParams = {.title = "排行榜"}, .tabbarParams = {.tabarSrc = rankings(), .isAccordingTabBar = true}},
      517);
}

}  // namespace

Node::Ptr TabsTest() {
  auto gallery = make<Gallery>();
  addTabBars(*gallery->frame("newRoleTabBar, newAccordingTarBar", 390));
  addRanking(*gallery->frame("newTitleMenuBar, newChangePageButton", 190));
  addStack(*gallery->frame("newWindowStack", 130));
  return gallery;
}

Node::Ptr TabWindowTest() {
  auto gallery = make<Gallery>();
  const auto buttons = gallery->frame("newWindowWithTabbar", 60);
  int column = 0;
  // The first pair fixes the type of the list, which lets the others be written as bare braces.
  for (const auto& [text, create] :
       {std::pair("普通窗口", &newSettings), {"活动窗口", &newActivities}, {"折叠页签", &newRankings}}) {
    // Holds a raw pointer, because the button belongs to the gallery and a shared one would close
    // a cycle. The order of 10 puts the window above the frames.
    const auto open = [gallery = gallery.get(), create] { gallery->addChild(create(), 10); };
    buttons->addChild(newButton({.x = Gallery::column(column++, 3), .y = 30, .text = text, .onClick = open}));
  }
  const auto heads = gallery->frame("The title chooses the icon", 960);
  int index = 0;
  for (const char* title :
       {"首领", "排行榜", "日常", "装备", "好友", "帮会", "小黑屋", "宠物", "角色", "设置", "福利", "行囊"}) {
    // Twelve titles in two columns make six rows of 160, which fill the 960 of the frame. The
    // halved index is a whole number, so y runs from 876 down to 876 - 800 = 76, and a height of
    // 144 leaves a gap of 16 between rows.
    heads->addChild(newWindowWithTabbar({.winParams = {.x = Gallery::column(index % 2, 2),
                                                       .y = 876 - 160 * (index / 2),
                                                       .width = 320,
                                                       .height = 144,
                                                       .title = title},
                                         .blackScreen = false,
                                         .tabbarParams = {.height = 80, .tabarSrc = {{"总览"}}}}));
    ++index;
  }
  return gallery;
}

}  // namespace WidgetTests
