/*
 * Builds the tappable and coloured nodes that message and notice layouts put into their rows, and
 * reads the colours and map points in their markup. Player names and items both go through the
 * same link builder, which takes its look and its response to taps from the style. The tap
 * callbacks hold copies of the player or item, so they do not depend on the message data after the
 * node is built. The two readers check their input fully and return nothing for a malformed one.
 */
#include "app/modules/Chat/ChatUtils/MessageObjCreator.h"

#include "app/gamebase/item/ItemCellData.h"
#include "app/gamebase/pvui/basic/richText/RichText.h"
#include "app/managers/ToolTipManager.h"
#include "app/modules/Chat/ChatUtils/ChatUtil.h"
#include "app/modules/Player/PlayerCache.h"

namespace MessageObjCreator {
namespace {

using Proto::Public::SPublicMiniPlayer;

// Role equipment from another player opens the comparison tooltip; the player's own, or that of a
// notice without a sender, keeps the item's usual type. A fashion item also gets the sender's
// career, if there is a sender.
void showToolTip(const pv::Node& link, const ItemData& item, const std::optional<SPublicMiniPlayer>& sender) {
  ToolTipType tipType = item.getTipType();
  const bool isForeign = sender && sender->entityId != Cache::playerCache().getEntityId();
  if (isForeign && ItemsUtil::is(item, ItemGroup::roleEquip)) tipType = ToolTipType::EQUIP_COMP_TIP;

  const auto cellData = newItemCellData({.itemData = item, .isDisplayUseBtn = false});
  if (tipType == ToolTipType::FASHION) {
    cellData->exData.cellType = ItemCellType::EQUIPMENT_CHAT_PANEL;
    if (sender) cellData->exData.senderCareer = sender->career;
  }
  ToolTipManager::show({.tipType = tipType, .data = cellData, .rect = link.screenRect()});
}

}  // namespace

pv::Node::Ptr createLink(const Link& link, const Style& style) {
  const PVUI::TextStyle look = style.text(link.color);
  const auto label = PVUI::newLinkLabel({.text = link.text,
                                         .style = {look, look, look},
                                         .hideLine = !link.underlined.value_or(style.isEnabled),
                                         .onClick = link.onClick});
  label->setTouchEnabled(style.isEnabled);  // a disabled one would turn grey
  return label;
}

pv::Node::Ptr createPlayerName(const SPublicMiniPlayer& miniPlayer, const Style& style, int playerCount) {
  return createLink({.text = StringUtil::unliteral(literal(miniPlayer.name)),  // on one line
                     .color = PVUI::getColorType(playerCount <= 1 ? "chat_player1" : "chat_player2"),
                     .underlined = false,
                     .onClick = [miniPlayer](pv::Node& link) { ChatUtil::showPlayerMenu(link, miniPlayer); }},
                    style);
}

pv::Node::Ptr createItem(const ItemData& item, const SPublicMiniPlayer* sender, const Style& style) {
  if (!item.isKnown()) return nullptr;
  // The sender is copied because the callback runs at a later tap, when the pointer may no longer
  // be valid.
  const auto owner = sender ? std::optional(*sender) : std::nullopt;
  return createLink({.text = item.getName(),
                     .color = item.getNameColor(),
                     .onClick = [item, owner](pv::Node& link) { showToolTip(link, item, owner); }},
                    style);
}

pv::Node::Ptr createRichText(const std::string& markup, pv::Color color, const Style& style, double width) {
  return PVUI::newRichText({.width = width,
                            .text = markup,
                            .style = {.size = style.fontSize,
                                      .color = color,
                                      .outline = style.outline,
                                      .flags = style.shadow ? PVUI::RICH_TEXT_SHADOW_FLAG : 0}});
}

std::optional<pv::Color> readColor(std::string_view text) {
  // The search starts at index 1, behind the "#": "#12AB3F" passes, while "#12AB3G" and the
  // shorter "#12A" give nothing.
  if (text.size() != 7 || text[0] != '#' || text.find_first_not_of("0123456789abcdefABCDEF", 1) != text.npos)
    return std::nullopt;
  return PVUI::htmlColor2Rgb(text);
}

std::optional<MapPoint> readMapPoint(std::span<const std::string> fields) {
  // Index 0 holds the kind, so four fields are the least: COORD,12,30,45 is map 12, tile 30, 45.
  // Further fields are ignored.
  if (fields.size() < 4) return std::nullopt;
  const auto mapId = StringUtil::toNumber(fields[1]);
  const auto x = StringUtil::toNumber(fields[2]);
  const auto y = StringUtil::toNumber(fields[3]);
  if (!mapId || !x || !y) return std::nullopt;
  // The ranges are checked before the casts, so a number that is too large rejects the point
  // instead of being cut down to another one.
  if (!std::in_range<int>(*mapId) || !std::in_range<short>(*x) || !std::in_range<short>(*y))
    return std::nullopt;
  return MapPoint{static_cast<int>(*mapId), static_cast<double>(*x), static_cast<double>(*y)};
}

}  // namespace MessageObjCreator
