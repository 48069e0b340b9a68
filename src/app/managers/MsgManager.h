// Short floating messages (toasts) and the server's notices.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/core/Base.h"

namespace pv {
class Node;
}

namespace MsgManager {

/// Why something can't be done, or a warning: in red.
void showRollTipsMsg(std::string_view text);
/// What the player has gained, or that something has succeeded: in gold.
void showGainGodsRollTipsMsg(std::string_view text, std::optional<pv::Point> pos = {});
/// Shows an error code from the server.
void systemException(int code, std::string_view text = {});

// Notices. Each area shows one node at a time, for five seconds; the marquee takes longer for a long one. A
// full queue drops its oldest. While a scene loads, they wait. The node must have its size.

/// The marquee below the top bar. Windows cover it.
void showRollRadioMsg(const std::shared_ptr<pv::Node>& node);
/// A line that rises below the middle. Windows cover it, too.
void showBroadCastMsg(const std::shared_ptr<pv::Node>& node);
/// A red banner above the middle.
void showImportantMsg(const std::shared_ptr<pv::Node>& node);
/// The banner of a dungeon.
void showCopyNoticeMsg(const std::shared_ptr<pv::Node>& node);
/// Brush lettering in the middle, for two seconds.
void showMiddleStopTips(const std::string& text);
/// Removes the notices that are shown or waiting.
void clearNotices();

}  // namespace MsgManager
