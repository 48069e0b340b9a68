/*
 * Shows two text areas, one with default settings and one larger, with a bigger font and a letter
 * in it.
 */
#include "app/gamebase/pvui/basic/TextArea.h"
#include "app/modules/Test/UITests/UITests.h"

using namespace pv;

namespace UITests {

Node::Ptr TextAreaTest() {
  auto gallery = make<Gallery>();
  gallery->title("这是TextArea测试");
  const auto frame = gallery->frame("newTextArea", 210);
  frame->addChild(PVUI::newTextArea({.x = 100, .y = 105}));
  const auto letter =
      PVUI::newTextArea({.x = 450, .y = 105, .width = 400, .height = 200, .style = {.text = {.size = 24}}});
  // The literals join into one string without a line break, so new lines come from the area's own
  // wrapping.
  letter->setText(
      "阿谷：渡口的铜铃又响了三声，可是水上没有船。我把灯笼挂在老柳树下，你若从磨坊回来，顺着灯走就不会踩进芦"
      "苇荡。"
      "锅里温着姜汤，包子在竹屉里，别又说不饿。石老橹让我问你，那根桨究竟藏在哪里。");
  frame->addChild(letter);
  return gallery;
}

}  // namespace UITests
