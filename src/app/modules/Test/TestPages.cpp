#include "app/modules/Test/TestPages.h"

#include <map>

#include "app/gamebase/pvui/basic/Box.h"
#include "app/gamebase/pvui/basic/LayerStack.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamedefine/client/UIType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Test/UITests/UITests.h"
#include "engine/core/Runtime.h"
#include "engine/nodes/Label.h"
#include "engine/widgets/Button.h"

using namespace pv;
using namespace UITests;

namespace {

struct Page {
  const char* caption;
  int first;  // the gallery of the first visit
  struct Gallery {
    const char* caption;
    Node::Ptr (*create)();
  };
  std::vector<Gallery> galleries;
};

const std::vector<Page>& pages() {
  static const std::vector<Page> all = {
      {"基础组件",
       1,
       {{"Label", LabelTest},
        {"RichText", RichTextTest},
        {"TextInput", TextInputTest},
        {"TextArea", TextAreaTest},
        {"Image", ImageTest}}},
  };
  return all;
}

struct State {
  std::map<std::string, int> seenLast;  // tab by the caption of the page
};

/// A row of buttons, of which the chosen one stays down.
Node::Ptr newTabs(const std::vector<std::string>& captions, double y, int first,
                  std::function<void(int)> onChange) {
  auto row = PVUI::newHBox({.margin = 4, .autoSize = true});
  const auto tabs = std::make_shared<std::vector<std::weak_ptr<Button>>>();
  const auto choose = [tabs, onChange = std::move(onChange)](int index) {
    for (std::size_t i = 0; i < tabs->size(); ++i)
      if (const auto tab = (*tabs)[i].lock()) tab->setBrightStyle(static_cast<int>(i) + 1 == index);
    onChange(index);
  };
  for (const std::string& caption : captions) {
    const Insets borders{15, 15, 15, 15};
    auto tab = make<Button>(Skin(ResManager::getUIRes(UIType::TAB_BAR, "tab_sp_normal1"), borders),
                            Skin(ResManager::getUIRes(UIType::TAB_BAR, "tab_sp_sel1"), borders));
    tab->setTitleText(caption);
    tab->setContentSize({std::max(80.0, tab->getTitleRenderer()->getContentSize().width + 30), 40});
    tabs->push_back(tab);
    const int index = static_cast<int>(tabs->size());
    tab->onClick([choose, index](Widget&) { choose(index); });
    row->addChild(tab);
  }
  row->setPosition(winSize().width / 2, y);
  row->setAnchorPoint(PVUI::POINT_CENTER);
  row->setName("tabs");
  row->forceDoLayout();
  choose(first);
  return row;
}

/// Layers behind a tab bar whose middle lies `below` the upper edge of the screen.
Node::Ptr newTabbedLayers(const std::string& name, std::vector<PVUI::LayerData> layers, double below,
                          int first) {
  auto page = PVUI::newLayer();
  page->setName(name);
  const auto stack = PVUI::newLayerStack({.layers = std::move(layers)});
  page->addChild(stack, 998);
  const int last = moduleState<State>().seenLast[name];
  page->addChild(newTabs(stack->toDataProvider(), winSize().height - below, last > 0 ? last : first,
                         [stack, name](int index) {
                           stack->setSelectedIndex(index);
                           moduleState<State>().seenLast[name] = index;
                         }),
                 999);
  return page;
}

Node::Ptr newPage(const Page& page) {
  std::vector<PVUI::LayerData> galleries;
  for (const auto& [caption, create] : page.galleries) galleries.push_back({caption, create});
  return newTabbedLayers(page.caption, std::move(galleries), 78, page.first);
}

}  // namespace

Node::Ptr newTestPages() {
  std::vector<PVUI::LayerData> listed;
  for (const Page& page : pages()) listed.push_back({page.caption, [&page] { return newPage(page); }});
  return newTabbedLayers("", std::move(listed), 32, 1);
}
