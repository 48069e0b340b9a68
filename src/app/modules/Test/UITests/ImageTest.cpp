/*
 * Builds the page of image samples: plain images, scrolling images, animated sprites and a clipped
 * layer. In the first two frames a local lambda creates the image and calls describe to put a
 * caption under it at the same x. Those lambdas capture the frame variable by reference, and the
 * variable is reassigned for every new section. Each lambda must therefore be called before the
 * next frame is requested, or its samples would land in the wrong section.
 */
#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamebase/pvui/basic/SpxSprite.h"
#include "app/gamedefine/client/ResType.h"
#include "app/gamedefine/client/UIType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Test/UITests/UITests.h"

using namespace pv;

namespace UITests {
namespace {

// Only x is given, so the text keeps the default y and, with its bottom centre as anchor, stands
// below the image that shares this x.
void describe(const Node::Ptr& frame, double x, const char* text) {
  frame->addChild(PVUI::newLabel({.x = x,
                                  .anchorPoint = PVUI::POINT_CENTER_BOTTOM,
                                  .text = text,
                                  .style = {.size = 16, .color = PVUI::getColorType("text_normal3")}}));
}

}  // namespace

Node::Ptr ImageTest() {
  auto gallery = make<Gallery>();
  const PVUI::SkinStyle window = PVUI::uiSkin(UIType::WINDOW, "bg_no_title"),
                        button = PVUI::uiSkin(UIType::BUTTON, "default_normal");
  // An empty handler given as both onClick and onTouch, so the samples have touch callbacks
  // without any effect on the page.
  const auto touches = [] {};

  auto frame = gallery->frame("newImage", 135);
  // Width and height are optional so that a sample can leave one out. The calls below cover both
  // sizes given, width alone and height alone with the same skin, which makes the results
  // comparable.
  const auto image = [&](const char* text, double x, std::optional<double> width,
                         std::optional<double> height, const PVUI::SkinStyle& skin) {
    frame->addChild(PVUI::newImage({.x = x,
                                    .y = 80,
                                    .width = width,
                                    .height = height,
                                    .style = skin,
                                    .onClick = touches,
                                    .onTouch = touches}));
    describe(frame, x, text);
  };
  image("100 × 100", 80, 100, 100, window);
  image("100 wide", 250, 100, {}, window);
  image("100 high", 420, {}, 100, window);
  // Gives a bare file name as the source, where the other samples use a skin built by uiSkin.
  image("missing", 590, 100, 100, {.src = "tip1.png"});

  frame = gallery->frame("newScrollImage", 215);
  const auto scroll = [&](const char* text, double x, std::optional<double> width,
                          std::optional<double> height, const PVUI::SkinStyle& skin,
                          ScrollView::Direction direction) {
    frame->addChild(PVUI::newScrollImage({.x = x,
                                          .y = 120,
                                          .width = width,
                                          .height = height,
                                          .style = skin,
                                          .direction = direction,
                                          .onClick = touches,
                                          .onTouch = touches}));
    describe(frame, x, text);
  };
  // The size given follows the direction of scrolling: the horizontal samples fix the width, the
  // vertical one the height, and the one that scrolls both ways fixes both.
  scroll("horizontal", 80, 100, {}, window, ScrollView::Horizontal);
  scroll("vertical", 260, {}, 100, window, ScrollView::Vertical);
  scroll("both", 440, 100, 100, window, ScrollView::Both);
  scroll("horizontal", 590, 100, {}, button, ScrollView::Horizontal);

  frame = gallery->frame("newScrollImage, newSpxSprite", 300);
  frame->addChild(PVUI::newScrollImage({.x = 220,
                                        .y = 150,
                                        .width = 440,
                                        .height = 300,
                                        .style = {.src = ResManager::getRes(ResType::LOGIN, "background")},
                                        .direction = ScrollView::Both}));
  // The same sprite file is used twice with different actions, one above the other at the same x.
  frame->addChild(PVUI::newSpxSprite({.x = 560, .y = 170, .src = "Model/fox.sprite", .action = "run_fr"}));
  frame->addChild(PVUI::newSpxSprite({.x = 560, .y = 30, .src = "Model/fox.sprite", .action = "stay_fl"}));

  frame = gallery->frame("newClippingNodeWithRegion", 130);
  // The circles are centred at y = 65, half the frame's height of 130. The larger one, with a
  // radius of 60, reaches from 5 to 125 and so stays inside the layer.
  const auto holes = PVUI::newClippingNodeWithRegion(
      {.rectData = {{40, 25, 160, 80}},
       .circleData = {{.cx = {335, 65}, .r = 45}, {.cx = {560, 65}, .r = 60}}});
  // The layer is a child of the clipping node and not of the frame, because the regions clip what
  // the node contains.
  holes->addChild(PVUI::newLayerColor({.width = Gallery::WIDTH, .height = 130, .color = Gallery::GROUND}));
  frame->addChild(holes);
  return gallery;
}

}  // namespace UITests
