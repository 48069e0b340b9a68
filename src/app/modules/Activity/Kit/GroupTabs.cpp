/*
 * Joins a stack of pages to a bar of picture tabs. Each entry of `pages_` becomes one layer with
 * two faces, for the normal and the selected state, and the function that makes its page. The bar
 * takes its data from the stack and reports a change of tab back to it, so the stack has to exist
 * first. `mark` works on the finished bar.
 */
#include "app/modules/Activity/Kit/GroupTabs.h"

#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamebase/pvui/public/GameLabel.h"
#include "app/gamebase/pvui/public/RedDot.h"
#include "app/gamedefine/client/UIType.h"

namespace {

constexpr pv::Size TAB{150, 50};

pv::Node::Ptr newFace(const std::string& caption, const std::string& skin, const char* font) {
  const auto face = PVUI::newImage({.width = TAB.width, .style = PVUI::uiSkin(UIType::TAB_BAR, skin)});
  // The image is created with a width only; this gives the face the full size of a tab.
  face->setSize(TAB.width, TAB.height);
  face->addChild(PVUI::newBMFontLabel({.x = TAB.width / 2,
                                       .y = TAB.height / 2,
                                       .anchorPoint = PVUI::POINT_CENTER,
                                       .text = caption,
                                       .style = {.font = UIPublic::artFont(font)}}));
  return face;
}

}  // namespace

void GroupTabs::build() {
  std::vector<PVUI::LayerData> layers;
  for (const Page& page : pages_) {
    // `layers` is empty only in the first pass, so the first tab gets the plain skin names and the
    // later ones those ending in 1.
    const std::string shape = layers.empty() ? "" : "1";  // the first tab has a corner of its own
    layers.push_back(
        {.data =
             PVUI::TabBarParams::Nodes{
                 .normalNode = newFace(page.caption, "tab_active_normal" + shape, "group_purchasing2_off"),
                 .selectedNode = newFace(page.caption, "tab_active_sel" + shape, "group_purchasing_on")},
         .creator = page.creator});
  }
  // Without pages no bar is made and `tabs_` stays null, which `mark` allows for.
  if (layers.empty()) return;
  const auto pages = PVUI::newLayerStack({.layers = layers});
  addChild(pages);
  // The bar stands on its lower edge just above the page: at 406 for the usual height of 404, with
  // 4 free at either side.
  tabs_ = PVUI::newTabBar({.x = 4,
                           .y = pageHeight_ + 2,
                           .width = PAGE.width - 8,
                           .anchorPoint = PVUI::POINT_LEFT_BOTTOM,
                           .dataProvider = pages->toDataProvider(),
                           .itemWidth = TAB.width,
                           .itemHeight = TAB.height,
                           .itemGap = 2,
                           .barNode = pages->toBarNode(),
                           .onChange = [pages = pages.get()](PVUI::TabBar&, int index, auto&&...) {
                             // The handler holds a plain pointer, so it does not keep the stack
                             // alive. Both the stack and the bar are children of this node;
                             // whoever removes the stack alone must remove the bar too.
                             pages->setSelectedIndex(index);
                           }});
  addChild(tabs_);
}

void GroupTabs::mark(std::size_t place, bool isShown) {
  const auto tab = tabs_ ? tabs_->getItem(place) : nullptr;
  if (tab) UIPublic::markTab(*tab, isShown);  // else the server has added it since
}
