/*
 * Registers the two kinds of tooltip, the gallery view with its test row, and the samples. These
 * are a plain text, one item for each pair in the table of variants, and two items chosen by other
 * conditions. An item sample holds only a condition; the search for a matching item happens inside
 * its callback, not during registration.
 */
#include "app/gamebase/mvc/Feature.h"
#include "app/gamebase/pvui/public/ToolTipText.h"
#include "app/modules/ToolTip/ToolTipGallery.h"
#include "app/modules/ToolTip/ToolTipItem.h"
#include "app/modules/ToolTip/ToolTipSamples.h"
#include "app/modules/ToolTip/ToolTipSimple.h"

namespace {

using enum ToolTipItem::Variant;

// Captions with the variant that each one shows. The registration loops over this table, so a new
// pair is enough to add a sample.
constexpr std::pair<const char*, ToolTipItem::Variant> variantSamples[] = {{"材料", TOOL_DES},
                                                                           {"道具", TOOL_USE},
                                                                           {"属性丹", TOOL_ATTRIBUT},
                                                                           {"礼包", TOOL_GIF},
                                                                           {"坐骑装备", TOOL_MOUNT_EQUIP},
                                                                           {"进阶丹", TOOL_MOUNT_DRUG},
                                                                           {"灵光装备", TOOL_PET_LIGHT_EQUIP},
                                                                           {"宠物丹", TOOL_PET_LIGHT_DRUG},
                                                                           {"神格", TOOL_GODSHIP},
                                                                           {"符文", TOOL_EQUIP_RUNE},
                                                                           {"过期物品", TOOL_TIME_OUT_ITEM}};

/// A stack of three in the bag, of the first item that fits.
void addItemSample(Feature& feature, const char* caption, const std::function<bool(const ItemData&)>& fits) {
  // `fits` is captured by value, because the parameter refers to a function that may be gone once
  // registration is over.
  feature.toolTipSample(caption, ToolTipType::ITEM, [fits] {
    return ToolTipSamples::cell(ToolTipSamples::item(ToolTipSamples::findItemCode(fits), 3));
  });
}

}  // namespace

FEATURE(ToolTip) {
  feature.toolTip<ToolTipSimple>(ToolTipType::SIMPLE);
  feature.toolTip<ToolTipItem>(ToolTipType::ITEM);
  feature.view<ToolTipGallery>(UIMap::TOOLTIP_GALLERY);
  feature.testRow("提示框", UIMap::TOOLTIP_GALLERY);

  feature.toolTipSample("纯文字", ToolTipType::SIMPLE, [] {
    return ToolTipText{.text = "每日清晨，渡口的<font style={color='#ffd98a'}>石老橹</font>会送来新的差事。",
                       .width = 320};
  });
  for (const auto& [caption, variant] : variantSamples)
    addItemSample(feature, caption, [variant](const ItemData& item) {
      // Equipment is ruled out whatever variant `_getType` gives it.
      return ToolTipItem::_getType(item) == variant && !item.getItemInfo().isEquipment();
    });
  // This condition and the next ignore the variant, so they may find an item that a sample above
  // shows too.
  addItemSample(feature, "限时物品", [](const ItemData& item) { return item.getExistTime() > 0; });
  addItemSample(feature, "伤药",
                [](const ItemData& item) { return ItemsUtil::is(item, ItemGroup::lifeDrug); });
}
