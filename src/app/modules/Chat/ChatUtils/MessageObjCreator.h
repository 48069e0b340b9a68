// The elements that chat messages and notices share.
#pragma once

#include <span>

#include "app/gamebase/map/MapPoint.h"
#include "app/gamebase/pvui/basic/LinkLabel.h"
#include "schema/remote/gamepublic.h"

class ItemData;

namespace MessageObjCreator {

struct Style {
  double fontSize = 20;
  bool isEnabled = true;  // links respond to taps
  bool shadow = false;
  double outline = 0;

  PVUI::TextStyle text(pv::Color color) const {
    return {.size = fontSize, .color = color, .outline = outline, .shadow = shadow};
  }
};

struct Link {
  std::string text = {};
  pv::Color color = PVUI::getColorType("chat_copy");
  std::optional<bool> underlined = {};  // default: while it is enabled
  PVUI::Callback<PVUI::LinkLabel&> onClick = {};
};
pv::Node::Ptr createLink(const Link& link, const Style& style);

/// Opens the player's menu. The first player of a notice has one colour, all further ones another.
pv::Node::Ptr createPlayerName(const Proto::Public::SPublicMiniPlayer& miniPlayer, const Style& style = {},
                               int playerCount = 1);

/// Opens the item's tooltip. Null for an unknown item. `sender` is null in a notice.
pv::Node::Ptr createItem(const ItemData& item, const Proto::Public::SPublicMiniPlayer* sender,
                         const Style& style);

/// Rich text that wraps at `width`, unless that is 0.
pv::Node::Ptr createRichText(const std::string& markup, pv::Color color, const Style& style,
                             double width = 0);

/// `nullopt` unless the text is "#" and six hexadecimal digits.
std::optional<pv::Color> readColor(std::string_view text);
/// The map id and the tile that follow the kind of an element; `nullopt` unless they are whole numbers.
std::optional<MapPoint> readMapPoint(std::span<const std::string> fields);

}  // namespace MessageObjCreator
