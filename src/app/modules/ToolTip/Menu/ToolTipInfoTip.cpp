/*
 * Shows the pending notices as a scrolling column of buttons and hides the tooltip once none is
 * left. The rows, the clicks and the check for emptiness all go through
 * `ToolTipInfoTip::notices()`, so they see the same cache. The check runs after a notice is opened
 * and whenever the number of notices is reported as changed.
 */
#include "app/modules/ToolTip/Menu/ToolTipInfoTip.h"

#include "app/gamebase/mvc/OnStage.h"
#include "app/gamebase/pvui/basic/TileList.h"
#include "app/gamebase/queries/FeatureQueries.h"
#include "app/gamedefine/client/UIType.h"
#include "app/managers/ToolTipManager.h"
#include "app/modules/InfoTip/InfoTipCache.h"

using namespace pv;

namespace {

using Notice = InfoTipCache::Notice;

constexpr Size ROW{206, 73};
constexpr double MIN_HEIGHT = 3 * ROW.height;
// One notice (73) is raised to the minimum of 219, four fit exactly in 292, and five (365) are cut
// to 327, which leaves 35 of the fifth row visible.
constexpr double MAX_HEIGHT = 327;  // part of a fifth row shows that the list scrolls

void hideIfEmpty() {
  if (ToolTipInfoTip::notices().getInfoLength() == 0) ToolTipManager::hide();
}

void open(const Notice& notice) {
  ToolTipInfoTip::notices().open(notice);
  hideIfEmpty();
}

PVUI::Tile<Notice> newRow() {
  // Shared by the button and the fill function below. A row can be filled again with another
  // notice, and the click then opens the one stored last.
  const auto shown = std::make_shared<Notice>();
  const TextStyle caption{
      .size = 20, .color = Color{0xd4, 0xd7, 0xe7}, .outline = 1, .outlineColor = Color{0x07, 0x4d, 0x9f}};
  const auto button =
      PVUI::newButton({.width = ROW.width,
                       .height = ROW.height,
                       .style = {.normal = {caption, PVUI::uiSkin(UIType::BUTTON, "btn_tip")}},
                       .onClick = [shown] { open(*shown); }});
  return {button, [button, shown](const Notice& notice) {
            *shown = notice;
            button->setText(notice.name);
          }};
}

Node::Ptr newNoticeList() {
  const auto& cache = ToolTipInfoTip::notices();
  const auto list = PVUI::newTileList<Notice>(
      {.height = std::clamp(ROW.height * cache.getInfoLength(), MIN_HEIGHT, MAX_HEIGHT),
       .anchorPoint = PVUI::POINT_CENTER_TOP,
       .colCount = 1,
       .itemWidth = ROW.width,
       .itemHeight = ROW.height,
       .itemTemplate = newRow,
       .dataProvider = cache.getTileListData()});
  list->setName("notices");
  // Notices can also change without a click in this list, so the event triggers the same check as
  // `open`.
  OnStage::listen(*list, EventType::TIP_UPDATE_NUMBER, hideIfEmpty);
  return list;
}

}  // namespace

ToolTipInfoTip::ToolTipInfoTip()
    : ToolTipFor({.minWidth = 0,
                  .paddingLeft = 2,
                  .paddingRight = 2,
                  .paddingTop = 5,
                  .paddingBottom = 20,
                  .bgOpacity = 0.8 * 255}) {}

InfoTipCache& ToolTipInfoTip::notices() {
  // The local type adds no members. It only gives `moduleState` a type of its own to ask for,
  // which keeps the samples apart from the player's notices.
  struct Samples : InfoTipCache {};
  return usesSampleQueries() ? moduleState<Samples>() : Cache::infoTipCache();
}

void ToolTipInfoTip::fill(const NoInput&, ToolTipProvider& tip) { tip.content.add(newNoticeList); }
