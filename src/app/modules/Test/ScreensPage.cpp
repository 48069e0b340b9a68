/*
 * Lists the screens that features offer for testing, each as a row with a button. The buttons work
 * just while the map is open, which is checked once when the page is set up; a tap closes the test
 * window and then opens the screen.
 */
#include "app/modules/Test/ScreensPage.h"

#include "app/gamebase/mvc/Component.h"
#include "app/gamebase/mvc/Feature.h"
#include "app/managers/ModuleManager.h"
#include "app/modules/Player/PlayerCache.h"

namespace {

class ScreensPage : public Component {
 public:
  ScreensPage() : Component("0_UIEdit/test_screens.layout") {}

 private:
  void setUp() override {
    ui.centre();
    const bool playing = ModuleManager::isOpened(ModuleType::MAP);
    if (playing) ui.setText("hint", "为 " + Cache::playerCache().getEntityInfo().entityName + " 打开");
    ui.setRows("screens", Features::testRows(),
               {.layout = "0_UIEdit/test_screens_item.layout", .height = 76, .columns = 3, .width = 220},
               [playing](const Layout& row, const Features::TestRow& screen) {
                 row.setText("open", screen.caption);
                 row.setEnabled("open", playing);
                 // Copies the function, since `screen` is a reference that needn't outlive the
                 // building of the row.
                 row.onTap("open", [open = screen.open] {
                   ModuleManager::close(ModuleType::TEST);
                   open();
                 });
               });
  }
};

}  // namespace

pv::Node::Ptr newScreensPage() { return pv::make<ScreensPage>(); }
