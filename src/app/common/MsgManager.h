// Short messages to the player, over whatever is open.
#pragma once

#include <string>
#include <string_view>

namespace MsgManager {

/// Something can't be done, or has changed; with `gain`, something was won.
void showRollTipsMsg(std::string_view text, bool gain = false);
void showGainGodsRollTipsMsg(std::string_view text);
/// An error that the server sent.
void systemException(int code, std::string_view text = {});

}  // namespace MsgManager
