/*
 * Builds the window of notices around a tile list that reads the cache's own list. A row is a
 * button whose tap opens its notice through the cache, which may remove it and run its action.
 * When no notice is left after a tap, the row closes the window.
 */
#include "app/modules/InfoTip/InfoTipModule.h"

#include "app/common/langReader.h"
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/basic/TileList.h"
#include "app/gamebase/pvui/basic/Window.h"
#include "app/gamedefine/client/UIType.h"
#include "app/managers/LayerManager.h"
#include "app/modules/InfoTip/InfoTipCache.h"
#include "app/modules/Public/ViewEvents.h"

using namespace pv;

namespace {

using Notice = InfoTipCache::Notice;

// Rows are 20 narrower than the window, which leaves 10 on both sides when they are centred.
constexpr Size WINDOW{243, 293}, ROW{223, 50};

PVUI::Tile<Notice> newRow() {
  // Holds the notice that the row shows at the moment. The tap handler and the filler below share
  // it, because the list can fill the same row again with another notice.
  const auto shown = std::make_shared<Notice>();
  const auto open = [shown] {
    auto& cache = Cache::infoTipCache();
    cache.open(*shown);
    // The count is read after the action has run, so a notice that the action added keeps the
    // window open.
    if (cache.getInfoLength() == 0) closeModule(ModuleType::INFO_TIP);
  };
  const auto button = PVUI::newButton({.width = ROW.width,
                                       .height = ROW.height,
                                       .style = {.normal = {{.size = 22, .color = PVUI::COLOR_WHITE},
                                                            PVUI::uiSkin(UIType::BUTTON, "btn_tip")}},
                                       .onClick = open});
  // The row's filler. It has to store the notice as well as its name, or a tap would open the one
  // shown before.
  return {button, [button, shown](const Notice& notice) {
            *shown = notice;
            button->setText(notice.name);
          }};
}

}  // namespace

InfoTipModule::InfoTipModule() { setLayer(LayerManager::layers().windowLayer); }

Node::Ptr InfoTipModule::_initRealView(const std::any&) {
  const auto window = PVUI::newWindow({.width = WINDOW.width,
                                       .height = WINDOW.height,
                                       .title = langReader::getString(100102),  // notices
                                       .titleLayout = PVUI::WinTitleLayout::CENTER,
                                       .onClose = [] { closeModule(ModuleType::INFO_TIP); }});
  // Hung by its top edge, the list reaches from 243 down to 21 in a window 293 high. Rows of 50
  // without gaps show four in full and part of a fifth. The shared data provider makes new and
  // removed notices appear while the window is open.
  window->addChild(PVUI::newTileList<Notice>({.x = WINDOW.width / 2,
                                              .y = WINDOW.height - 50,
                                              .height = 222,
                                              .anchorPoint = PVUI::POINT_CENTER_TOP,
                                              .colCount = 1,
                                              .itemWidth = ROW.width,
                                              .itemHeight = ROW.height,
                                              .itemTemplate = newRow,
                                              .dataProvider = Cache::infoTipCache().getTileListData()}));
  return window;
}
