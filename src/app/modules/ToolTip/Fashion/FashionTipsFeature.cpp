/*
 * Registers the four tooltips for looks, their equipment and their drugs, each under its type and
 * with samples to show it. The samples of a look differ in item and cell context, because the
 * context decides the levels and the button that the tooltip shows.
 */
#include "app/gamebase/mvc/Feature.h"
#include "app/gamebase/queries/FashionQueries.h"
#include "app/modules/ToolTip/Fashion/ToolTipFashion.h"
#include "app/modules/ToolTip/Fashion/ToolTipFashionEquip.h"
#include "app/modules/ToolTip/Fashion/ToolTipFashionView.h"
#include "app/modules/ToolTip/Fashion/ToolTipUpgradeDrug.h"
#include "app/modules/ToolTip/ToolTipSamples.h"

using namespace ToolTipSamples;
using enum ItemCellType;

static ItemCellContext offered(const FashionOffer& offer) {
  return {.cellType = FASHION_ILLUSION, .fashionOffer = std::make_shared<FashionOffer>(offer)};
}

FEATURE(FashionTips) {
  feature.toolTip<ToolTipFashion>(ToolTipType::FASHION);
  // The sample's lambda copies the context but just the pointers of the strings, so pass string
  // literals as `caption` and `extras`.
  const auto addLook = [&](const char* caption, int code, const ItemCellContext& context,
                           const char* extras = "") {
    feature.toolTipSample(caption, ToolTipType::FASHION,
                          [=] { return cell(item(code, 1, extras), context); });
  };
  addLook("时装", 12101001, {.cellType = PLAYER_BACK_PACK});
  // In a chat cell the levels come from the item's extras, so this one shows 4 enchantments, and
  // the figure can take the sender's career 1.
  addLook("神兵", 12031001, {.cellType = EQUIPMENT_CHAT_PANEL, .senderCareer = 1}, R"({"f_swnum":4})");
  addLook("羽翼", 12201002, {.cellType = FASHION_UPGRADE_PERFECTED});
  addLook("足迹", 12301001, offered({.btnType = FashionOffer::Obtain::quickShop}));
  addLook("光环", 12401001, offered({.hasActived = true}));
  // An empty context gives levels of 0 and no button of the look's own.
  addLook("法阵", 12501001, {});

  feature.toolTip<ToolTipFashionEquip>(ToolTipType::ToolTipFashionEquip);
  feature.toolTipSample("外观装备", ToolTipType::ToolTipFashionEquip,
                        [] { return cell(item(ItemGroup::fashionEquip)); });

  feature.toolTip<ToolTipFashionView>(ToolTipType::ToolTipFashionView);
  feature.toolTipSample("外观装备替换", ToolTipType::ToolTipFashionView,
                        [] { return FashionSlot{.fashionType = 14, .pos = 1}; });

  feature.toolTip<ToolTipUpgradeDrug>(ToolTipType::ToolTipUpgradeDrug);
  feature.toolTipSample("外观丹药", ToolTipType::ToolTipUpgradeDrug,
                        [] { return cell(item(ItemGroup::fashionUpgradeDrug)); });
  feature.toolTipSample("喂养坐骑", ToolTipType::ToolTipUpgradeDrug,
                        [] { return cell(item(28203, 6), {.cellType = MOUNT_EQUIP_PANEL}); });
}
