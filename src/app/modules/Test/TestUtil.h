// A window that shows developers a text, such as an uncaught error, over whatever scene is running.
#pragma once

#include <string>

namespace TestUtil {

/// Opens the window in the next frame, or replaces the text in it. Does nothing unless `DEBUG` or `KVT_DEBUG`
/// is set. The text is plain, except that "<br>" marks are left out.
void Show(const std::string& text);

}  // namespace TestUtil
