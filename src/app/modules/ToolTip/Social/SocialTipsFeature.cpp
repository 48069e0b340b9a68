/*
 * Registers six social tooltips under their types and gives each at least one sample. The samples
 * are functions, so an input is made when one is called for. The heart and the ring have two
 * samples each, because their content depends on the level and on the pack that holds the item.
 */
#include "app/gamebase/mvc/Feature.h"
#include "app/modules/ToolTip/Social/MarryTips.h"
#include "app/modules/ToolTip/Social/ToolTipDateCopyRank.h"
#include "app/modules/ToolTip/Social/ToolTipFriend.h"
#include "app/modules/ToolTip/Social/ToolTipWeddingEquip.h"
#include "app/modules/ToolTip/ToolTipSamples.h"

namespace {

// Names all eight choices that the friend tooltip has a button for, so the sample shows the full
// column, except that the proposal is left out for a married player.
FriendTip sampleFriend() {
  using enum MenuTipType;
  return {.miniPlayer = {.name = "柳听澜", .level = 38},
          .buttons = {CHECK_INFO, PRIVATE_CHAT, SEND_FLOWER, GOTO_MANOR, MAKE_TEAM, APPLY_TEAM, REMOVE_FRIEND,
                      MARRY_PROPOSE}};
}

// The cell type decides the buttons: in the role pack the ring offers raising its stars, in the
// back pack wearing or recycling.
std::shared_ptr<ItemCell> sampleRing(ItemCellType cellType) {
  const ItemData ring = ToolTipSamples::item(ItemGroup::weddingItem, 1, R"({"me_level": 2, "me_star": 3})");
  return ToolTipSamples::cell(ring, {.cellType = cellType});
}

// The second couple, with 80, is faster than the first, with 95, so the two change places when the
// tooltip sorts them. Six rows of 70 need 420, more than the 343 that the list is high.
Proto::Game::SSMarryCopyToplistInfoEx sampleRanking() {
  return {{{1, "沈孤舟", "柳听澜", 95},
           {2, "陆青崖", "苏晚照", 80},
           {3, "石敢当", "白露", 132},
           {4, "江上客", "阮小荷", 171},
           {5, "韩秋水", "温如玉", 204},
           {6, "莫问", "叶知秋", 260}}};
}

}  // namespace

FEATURE(SocialTips) {
  feature.toolTip<ToolTipFriend>(ToolTipType::ToolTipFriend);
  feature.toolTip<ToolTipLoverHeart>(ToolTipType::ToolTipLoverHeart);
  feature.toolTip<ToolTipMarryExplain>(ToolTipType::ToolTipMarryExplain);
  feature.toolTip<ToolTipMarryRecord>(ToolTipType::ToolTipMarryRecord);
  feature.toolTip<ToolTipWeddingEquip>(ToolTipType::ToolTipWeddingEquip);
  feature.toolTip<ToolTipDateCopyRank>(ToolTipType::ToolTipDateCopyRank);

  feature.toolTipSample("好友", ToolTipType::ToolTipFriend, sampleFriend);
  feature.toolTipSample("同心", ToolTipType::ToolTipLoverHeart, [] { return LoverHeartTip{3}; });
  feature.toolTipSample("同心满级", ToolTipType::ToolTipLoverHeart, [] { return LoverHeartTip{10}; });
  feature.toolTipSample("结缘须知", ToolTipType::ToolTipMarryExplain, [] { return NoInput{}; });
  feature.toolTipSample("姻缘簿", ToolTipType::ToolTipMarryRecord, [] { return NoInput{}; });
  feature.toolTipSample("婚戒", ToolTipType::ToolTipWeddingEquip,
                        [] { return sampleRing(ItemCellType::PLAYER_BACK_PACK); });
  feature.toolTipSample("婚戒升星", ToolTipType::ToolTipWeddingEquip,
                        [] { return sampleRing(ItemCellType::PLAYER_ROLE_PACK); });
  feature.toolTipSample("情缘榜", ToolTipType::ToolTipDateCopyRank, sampleRanking);
}
