// Short floating messages (toasts), shown above all windows.
#pragma once

#include <string>
#include <string_view>

namespace MsgManager {

/// Shows a warning or, with `gain`, a reward.
void showRollTipsMsg(std::string_view text, bool gain = false);
void showGainGodsRollTipsMsg(std::string_view text);
/// Shows an error code from the server.
void systemException(int code, std::string_view text = {});

}  // namespace MsgManager
