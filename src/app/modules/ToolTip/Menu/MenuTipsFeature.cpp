/*
 * Registers the HUD menus, the notice list and the market search under their tooltip types, and
 * gives each a gallery sample. A sample pairs a type with a function that supplies the input for
 * showing it.
 */
#include "app/gamebase/mvc/Feature.h"
#include "app/gamedefine/client/InfoTipType.h"
#include "app/modules/InfoTip/InfoTipCache.h"
#include "app/modules/ToolTip/Menu/IconMenus.h"
#include "app/modules/ToolTip/Menu/ToolTipInfoTip.h"
#include "app/modules/ToolTip/Menu/ToolTipMarketSearch.h"

namespace {

NoInput noInput() { return {}; }

// The notice list reads its rows from `ToolTipInfoTip::notices()` and not from its input. The
// sample therefore fills that cache as a side effect and returns an empty input.
NoInput addSampleNotices() {
  auto& notices = ToolTipInfoTip::notices();
  notices.insertData({.key = InfoTipType::NEW_MAIL, .name = "收到新邮件"});
  notices.insertData({.key = InfoTipType::TITLE_TIME_OUT, .name = "称号已到期"});
  notices.insertData({.key = InfoTipType::TIMELIMIT_GIFTBAG, .name = "限时礼包可开启"});
  notices.insertData({.key = InfoTipType::EQUIPMENT_EMBED, .name = "有宝石可镶嵌"});
  notices.insertData({.key = InfoTipType::MANOR_OFFICE_GAINS, .name = "山庄有收成"});
  return {};
}

// The outer braces are the event, the next its vector, the inner ones a candidate each. No
// candidate has an `onClick`, so choosing one just closes the tooltip.
EventType::MarketSearchTip sampleSearch() {
  return {{{"一品赤砂石"}, {"二品赤砂石"}, {"三品赤砂石"}, {"一品碧波石"}, {"二品碧波石"}, {"三品碧波石"}}};
}

}  // namespace

FEATURE(MenuTips) {
  feature.toolTip<ToolTipAssist>(ToolTipType::ToolTipAssist);
  feature.toolTip<ToolTipWelfareEntrance>(ToolTipType::ToolTipWelfareEntrance);
  feature.toolTip<ToolTipMultiPlay>(ToolTipType::ToolTipMultiPlay);
  feature.toolTip<ToolTipInfoTip>(ToolTipType::ToolTipInfoTip);
  feature.toolTip<ToolTipMarketSearch>(ToolTipType::MARKET_SEARCH_TIP);

  feature.toolTipSample("助手菜单", ToolTipType::ToolTipAssist, noInput);
  feature.toolTipSample("福利菜单", ToolTipType::ToolTipWelfareEntrance, noInput);
  feature.toolTipSample("玩法菜单", ToolTipType::ToolTipMultiPlay, noInput);
  feature.toolTipSample("待办消息", ToolTipType::ToolTipInfoTip, addSampleNotices);
  feature.toolTipSample("集市搜索", ToolTipType::MARKET_SEARCH_TIP, sampleSearch);
}
