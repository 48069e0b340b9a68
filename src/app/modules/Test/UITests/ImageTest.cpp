#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamedefine/client/UIType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Test/UITests/UITests.h"

using namespace pv;

namespace UITests {

Node::Ptr ImageTest() {
  auto gallery = make<Gallery>();
  const PVUI::SkinStyle window{.src = ResManager::getUIRes(UIType::WINDOW, "bg_no_title")};
  const PVUI::SkinStyle button{.src = ResManager::getUIRes(UIType::BUTTON, "default_normal")};
  const auto touches = [] {};

  auto frame = gallery->frame("newImage", 130);
  const auto image = [&](double x, std::optional<double> width, std::optional<double> height,
                         const PVUI::SkinStyle& skin) {
    frame->addChild(PVUI::newImage({.x = x,
                                    .y = 65,
                                    .width = width,
                                    .height = height,
                                    .style = skin,
                                    .onClick = touches,
                                    .onTouch = touches}));
  };
  image(60, 100, 100, window);
  image(200, 100, {}, window);
  image(340, {}, 100, window);
  image(480, 100, 100, {.src = "tip1.png"});  // there is none

  frame = gallery->frame("newScrollImage", 200);
  const auto scroll = [&](double x, std::optional<double> width, std::optional<double> height,
                          const PVUI::SkinStyle& skin, ScrollView::Direction direction) {
    frame->addChild(PVUI::newScrollImage({.x = x,
                                          .y = 100,
                                          .width = width,
                                          .height = height,
                                          .style = skin,
                                          .direction = direction,
                                          .onClick = touches,
                                          .onTouch = touches}));
  };
  scroll(60, 100, {}, window, ScrollView::Horizontal);
  scroll(220, {}, 100, window, ScrollView::Vertical);
  scroll(400, 100, 100, window, ScrollView::Both);
  scroll(540, 100, {}, button, ScrollView::Horizontal);
  return gallery;
}

}  // namespace UITests
