#include "app/gamebase/pvui/basic/TextArea.h"
#include "app/modules/Test/UITests/UITests.h"

using namespace pv;

namespace UITests {

Node::Ptr TextAreaTest() {
  auto gallery = make<Gallery>();
  gallery->title("这是TextArea测试");
  gallery->frame("newTextArea", 220)
      ->addChild(PVUI::newTextArea({.x = Gallery::WIDTH / 2, .y = 110, .width = 200, .height = 200}));
  return gallery;
}

}  // namespace UITests
