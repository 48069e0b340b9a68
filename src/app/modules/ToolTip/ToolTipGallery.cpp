/*
 * Lists one button per registered tooltip sample and, on a tap, shows that sample's tooltip at the
 * button's place on screen. Sample queries are switched on in `setUp` and off again when the view
 * is destroyed.
 */
#include "app/modules/ToolTip/ToolTipGallery.h"

#include "app/gamebase/mvc/Feature.h"
#include "app/gamebase/queries/FeatureQueries.h"
#include "app/managers/ToolTipManager.h"

void ToolTipGallery::setUp(const std::any&) {
  useSampleQueries(true);
  ui.onTap("close", [this] { closeView(); });
  ui.setRows("samples", Features::all().toolTipSamples,
             {.layout = "0_UIEdit/test_screens_item.layout", .height = 76, .columns = 3, .width = 220},
             [](const Layout& row, const Features::ToolTipSample& sample) {
               row.setText("open", sample.caption);
               // A raw pointer, since a shared one held by the button's own handler would keep the
               // button alive.
               row.onTap("open", [sample, button = row.get("open").get()] {
                 ToolTipManager::show(
                     {.tipType = sample.tipType, .data = sample.input(), .rect = button->screenRect()});
               });
             });
}

void ToolTipGallery::_onRealViewDestroy() { useSampleQueries(false); }
