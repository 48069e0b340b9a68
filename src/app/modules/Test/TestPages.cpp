/*
 * Builds the content of the test window as tab bars in two levels, both made by `newTabbedLayers`:
 * the outer bar picks a page from the table, the inner one a gallery of that page. Each layer is
 * handed to a stack as a caption with a function that makes it, and the bar's callback switches
 * the stack. The callback also records the tab in a state that outlives the window, from which the
 * next bar with the same name takes its first selection.
 */
#include "app/modules/Test/TestPages.h"

#include <map>

#include "app/gamebase/pvui/basic/LayerStack.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamebase/pvui/basic/TabBar.h"
#include "app/globalvar/Settings.h"
#include "app/managers/ModuleManager.h"
#include "app/modules/Test/EffectsPage.h"
#include "app/modules/Test/GameTests.h"
#include "app/modules/Test/OtherTests/OtherTests.h"
#include "app/modules/Test/ScreensPage.h"
#include "app/modules/Test/UITests/UITests.h"
#include "app/modules/Test/WidgetTests/WidgetTests.h"
#include "engine/core/Runtime.h"

using namespace pv;
using namespace UITests;

namespace {

struct Page {
  const char* caption;
  // Counted from 1, as the tabs are: 7 opens "Box" among the containers, 2 opens "Alert" among the
  // extensions.
  int first;  // the gallery of the first visit
  struct Gallery {
    const char* caption;
    Node::Ptr (*create)();
  };
  std::vector<Gallery> galleries;
  Node::Ptr (*create)() = nullptr;  // instead of galleries
  bool forgets = false;             // always begins with the first gallery
};

const std::vector<Page>& pages() {
  // Static, because `newTestPages` hands out functions that hold references to these rows and may
  // run after it has returned.
  static const std::vector<Page> all = {
      {"测试",
       1,
       {{"接口测试", GameTests::InterfaceTest},
        {"Socket测试", GameTests::SocketTest},
        {"Http测试", GameTests::HttpTest}}},
      {"基础组件",
       1,
       {{"Label", LabelTest},
        {"RichText", RichTextTest},
        {"TextInput", TextInputTest},
        {"TextArea", TextAreaTest},
        {"Image", ImageTest}}},
      {"按钮组件",
       1,
       {{"Button", ButtonTest},
        {"ControlButton", ControlButtonTest},
        {"ToggleButton", ToggleButtonTest},
        {"CheckBox", CheckBoxTest},
        {"RadioButton", RadioButtonTest},
        {"TabBar", TabBarTest},
        {"LayerStack", LayerStackTest}}},
      {"容器组件",
       7,
       {{"ScrollView", ScrollViewTest},
        {"PageView", PageViewTest},
        {"PageTileView", PageTileViewTest},
        {"TileList", TileListTest},
        {"AdaptList", AdaptListTest},
        {"Accordion", AccordionTest},
        {"Box", BoxTest}}},
      {"扩展组件",
       2,
       {{"Window", WindowTest},
        {"Alert", AlertTest},
        {"ProgressBar", ProgressBarTest},
        {"NumericKeypad", NumericKeypadTest},
        {"Slider", SliderTest},
        {"ScrollBar", ScrollBarTest},
        {"SlideSwitch", SlideSwitchTest},
        {"UIPublic", UIPublicTest},
        {"Tips", TipsTest}}},
      {"公用类",
       1,
       {{"SoundManager", OtherTests::SoundManagerTest},
        {"DragManager", OtherTests::DragManagerTest},
        {"Class", OtherTests::ClassTest},
        {"TopTipManager", OtherTests::TopTipManagerTest},
        {"MapEntity", OtherTests::MapEntityTest},
        {"ContextMenu", OtherTests::ContextMenuTest},
        {"Particle", OtherTests::ParticleTest}}},
      {"特效", 1, {}, newEffectsPage},
      {"其它",
       1,
       {{"Shader", OtherTests::ShaderTest},
        {"跳跃测试", OtherTests::JumpTest},
        {"gravity", OtherTests::GravityTest},
        {"FntEditor", OtherTests::FntEditor}},
       nullptr,
       true},
      {"游戏组件",
       1,
       {{"GameLabel", WidgetTests::GameLabelTest},
        {"Money", WidgetTests::MoneyTest},
        {"Counter", WidgetTests::CounterTest},
        {"Plate", WidgetTests::PlateTest},
        {"GameButton", WidgetTests::GameButtonTest}}},
      {"物品格", 1, {{"ItemCell", WidgetTests::ItemCellTest}, {"ItemVariant", WidgetTests::ItemVariantTest}}},
      {"游戏窗口",
       1,
       {{"Tabs", WidgetTests::TabsTest},
        {"TabWindow", WidgetTests::TabWindowTest},
        {"Shop", WidgetTests::ShopTest},
        {"ResultTitle", WidgetTests::ResultTitleTest}}},
      {"游戏特效",
       1,
       {{"Effect", WidgetTests::EffectTest},
        {"SkillEffect", WidgetTests::SkillEffectTest},
        {"RollEffect", WidgetTests::RollEffectTest}}},
      {"游戏模型",
       1,
       {{"Person", WidgetTests::PersonTest},
        {"Beast", WidgetTests::BeastTest},
        {"ShowEntity", WidgetTests::ShowEntityTest},
        {"Photo", WidgetTests::PhotoTest},
        {"Head", WidgetTests::HeadTest}}},
  };
  return all;
}

struct State {
  // The caption is the key, so two pages with the same caption would share one remembered tab.
  std::map<std::string, int> seenLast;  // tab by the caption of the page
};

/// Layers behind a tab bar whose middle lies `below` the upper edge of the screen.
Node::Ptr newTabbedLayers(const std::string& name, std::vector<PVUI::LayerData> layers, double below,
                          int first, double outline) {
  auto page = PVUI::newLayer();
  page->setName(name);
  const auto stack = PVUI::newLayerStack({.layers = std::move(layers)});
  page->addChild(stack, 998);
  const Size screen = winSize();
  // Read before the bar is made, since its callback writes the same entry. A name not seen yet
  // gets the entry 0, which is no tab number and lets `first` decide.
  const int last = moduleState<State>().seenLast[name];
  const auto captions = stack->toDataProvider();
  // Long strips scroll, and leave the close button free.
  const auto width = captions.size() > 5 ? std::optional(screen.width - 120) : std::nullopt;
  const auto tabs = PVUI::newTabBar({.x = screen.width / 2,
                                     .y = screen.height - below,
                                     .width = width,
                                     .dataProvider = captions,
                                     .itemHeight = 40,
                                     .itemGap = 0,
                                     .selectedIndex = last > 0 ? last : first,
                                     .style = {.normal = {.label = {.outline = outline}}},
                                     .onChange = [stack, name](PVUI::TabBar&, int index, auto&&...) {
                                       // The stack gets no index of its own above; it follows the
                                       // bar from here.
                                       stack->setSelectedIndex(index);
                                       moduleState<State>().seenLast[name] = index;
                                     }});
  tabs->setName("tabs");
  // Scrolls a long strip to the selected tab. With 14 captions, tab 1 gives 0 percent, tab 7 about
  // 46 and tab 14 gives 100. A width means at least 6 captions, so the divisor is not zero.
  if (width)
    tabs->jumpToPercentHorizontal(100.0 * (tabs->getSelectedIndex().value_or(1) - 1) /
                                  static_cast<double>(captions.size() - 1));
  page->addChild(tabs, 999);
  return page;
}

Node::Ptr newPage(const Page& page) {
  // A page with a `create` of its own is returned without a second tab bar. It still gets the
  // caption as its name, as the tabbed pages do.
  if (page.create) {
    auto made = page.create();
    made->setName(page.caption);
    return made;
  }
  // Without its entry the page falls back to `first`. This has to happen before `newTabbedLayers`
  // looks the entry up.
  if (page.forgets) moduleState<State>().seenLast.erase(page.caption);
  std::vector<PVUI::LayerData> galleries;
  for (const auto& [caption, create] : page.galleries) galleries.push_back({caption, create});
  // The outer bar lies at 28 and this one at 78; with tabs 40 high, 10 remain free between them.
  return newTabbedLayers(page.caption, std::move(galleries), 78, page.first, 0);
}

}  // namespace

Node::Ptr newTestPages() {
  std::vector<PVUI::LayerData> listed;
  // The empty list lets the first page through whatever `TEST_PAGES` says; later rows need the
  // setting. The function holds a reference to the row, not a copy.
  for (const Page& page : pages())
    if (listed.empty() || settings().TEST_PAGES)
      listed.push_back({page.caption, [&page] { return newPage(page); }});
  if (!settings().TEST_PAGES) return newTabbedLayers("", std::move(listed), 28, 1, 1);
  listed.push_back({"界面", newScreensPage});
  // Whoever plays a role is most likely to come for the screens.
  const int first = ModuleManager::isOpened(ModuleType::MAP) ? static_cast<int>(listed.size()) : 1;
  return newTabbedLayers("", std::move(listed), 28, first, 1);
}
