/*
 * Builds the panel of input pages, and opens and closes it for an input bar. The panel puts a
 * plate and a dividing line behind a column of tabs and a stack of pages; a tab change hands its
 * index on to the stack, and an edited phrase reaches its page by event. Touches inside the panel
 * are claimed, those outside are reported to a callback, through which the switch closes the
 * panel. Opening again creates a new panel.
 */
#include "app/modules/Chat/InputPanel/InputPanel.h"

#include "app/common/langReader.h"
#include "app/gamebase/mvc/OnStage.h"
#include "app/gamebase/pvui/custom/BorderFrame.h"
#include "app/gamedefine/client/UIType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Chat/ChatUI/ChatWidgets.h"
#include "app/modules/Chat/ChatUtils/ChatUtil.h"
#include "app/modules/Chat/InputPanel/InputBar.h"
#include "app/modules/Chat/InputPanel/InputPages.h"
#include "engine/scene/Touch.h"

namespace {

constexpr double DIVIDER_X = 116;
// Has to name the phrase page among the layers that `addPages` lists, because `build` casts the
// page at this index without a check of its type.
constexpr int PHRASE_PAGE = 3;
constexpr int ABOVE_THE_WINDOW = 100;

}  // namespace

void InputPanel::build() {
  setName("input_panel");
  setPosition(params_.x, params_.y);
  setContentSize({params_.width, params_.height});
  addChild(ChatWidgets::newPlate("background", {0, 0, params_.width, params_.height}, 20));
  addChild(PVUI::newBorderFrame(
      {{.x = DIVIDER_X, .y = 8, .h = params_.height - 16, .type = BorderFrame::VerticalLine}}));
  takeTouches();
  addPages();
  OnStage::listen(*this, EventType::UPDATE_COMMONLANGUAGE,
                  [this](const EventType::UpdateCommonlanguage& edit) {
                    if (const Ptr page = pages_->getLayerAtIndex(PHRASE_PAGE))
                      static_cast<CommonLanguageLayer&>(*page).updateDataProvider(edit);
                  });
}

void InputPanel::takeTouches() {
  const auto listener = std::make_shared<pv::TouchListener>();
  // True claims the touch. Outside, the callback may take this panel off the stage, so no member
  // is used after it.
  listener->began = [this](pv::Touch& touch) {
    if (hitTest(touch.point)) return true;
    params_.touchOutSide(*this, touch.point);
    return false;
  };
  setTouchListener(listener);
}

void InputPanel::addPages() {
  const auto tab = [](int textId) {
    const auto faces =
        ChatUtil::largeChatViewTabBars({.name = langReader::getString(textId),
                                        .normalRes = ResManager::getUIRes(UIType::TAB_BAR, "tab_sp_normal4"),
                                        .selectedRes = ResManager::getUIRes(UIType::TAB_BAR, "tab_sp_sel4"),
                                        .scale9Size = pv::Size{106, 50}});
    return PVUI::TabBarParams::Nodes{.normalNode = faces.normalNode, .selectedNode = faces.selectedNode};
  };
  // phrases
  pages_ = PVUI::newLayerStack({.x = DIVIDER_X - 4,
                                .layers = {{tab(103325), [] { return EmotionLayer::create(); }},  // emotes
                                           {tab(103326), [] { return ItemLayer::create(); }},     // items
                                           {tab(103327), [] { return CommonLanguageLayer::create(); }}}});
  addChild(pages_);
  // Tabs and pages come from the same stack, so the index of a tab selects its page without
  // conversion.
  const auto tabs = PVUI::newTabBar(
      {.x = 6,
       .y = params_.height - 10,
       .anchorPoint = PVUI::POINT_LEFT_TOP,
       .dataProvider = pages_->toDataProvider(),
       .direction = PVUI::TABBAR_DIRECTION_VL,
       .itemWidth = 110,
       .itemHeight = 50,
       .itemGap = 3,
       .barNode = pages_->toBarNode(),
       .onChange = [this](PVUI::TabBar&, int index, auto&&...) { pages_->setSelectedIndex(index); }});
  tabs->setName("panel_tabs");
  addChild(tabs);
}

// The callback keeps a reference to `bar`, so the bar must outlive the open panel.
void InputPanelSwitch::toggle(const InputBar& bar, pv::Point position) {
  if (panel_) return close();
  // A touch on the emote button is left to the button, which would otherwise open the panel again.
  panel_ = InputPanel::create(
      {.x = position.x, .y = position.y, .touchOutSide = [this, &bar](InputPanel&, pv::Point point) {
         if (!bar.isOnEmotionButton(point)) close();
       }});
  panel_->setScale(bar.getScale());
  bar.getParent()->addChild(panel_, ABOVE_THE_WINDOW);
}
