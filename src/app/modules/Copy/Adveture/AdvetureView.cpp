/*
 * Lists the floors that DestinationList offers for the highest adventure floor passed, one row
 * each. The action of a row raises the request event that CopyController sends on to the server,
 * and the list receives closeView as its way to close the screen.
 */
#include "app/modules/Copy/Adveture/AdvetureView.h"

#include "app/common/StringUtil.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Copy/CopyCache.h"
#include "app/modules/Copy/CopyEvents.h"
#include "app/modules/SceneTier/DestinationList.h"

AdvetureView::AdvetureView() : Screen(ResDefine::ADVETUREVIEW_LAYOUT_PATH) {}

void AdvetureView::setUp(const std::any&) {
  std::vector<DestinationList::Row> rows;
  for (const int floor : DestinationList::floorsOnOffer(Cache::copyCache().getQiYuMaxPassFloor())) {
    rows.push_back({formatText("第%d层", floor), [floor] {
                      EventDispatcher::dispatchEvent(EventType::FUBEN_REQ_ENTER_QIYUFUBEN, {floor});
                    }});
  }
  DestinationList::fill(ui, ResDefine::ADVETUREITEM_LAYOUT_PATH, rows, [this] { closeView(); });
}
