/*
 * Registers the window for the VIP level tooltip and the one that opens VIP gifts, each with
 * something to try it on: a sample level of 3, and the uid of the bag's first gift stack.
 */
#include "app/gamebase/mvc/Feature.h"
#include "app/modules/Player/Pack/PackCache.h"
#include "app/modules/ToolTip/ToolTipSamples.h"
#include "app/modules/ToolTip/Vip/ToolTipVip.h"
#include "app/modules/ToolTip/Vip/ToolTipVipGiftView.h"

/// Empty if the bag holds no VIP gift.
static std::string firstGiftUid() {
  const int code = ToolTipSamples::item(ItemGroup::vipGift).getItemCode();
  const auto stacks = Cache::packCache().backPackCache.getItemsByCode(code);
  return stacks.empty() ? "" : stacks[0].getUid();
}

FEATURE(VipTips) {
  feature.toolTip<ToolTipVip>(ToolTipType::ToolTipVip);
  feature.toolTipSample("贵宾等级", ToolTipType::ToolTipVip, [] { return VipLevel{3}; });

  feature.view<ToolTipVipGiftView>(UIMap::VIP_GIFT_VIEW);
  feature.testRow("贵宾礼盒", UIMap::VIP_GIFT_VIEW, firstGiftUid);
}
