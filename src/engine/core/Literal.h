// Text that markup shows as it is.
#pragma once

#include <string>
#include <string_view>

namespace pv {

/// Escapes text from players so that markup shows it literally. Line breaks become spaces, so that nobody can
/// forge another player's line. Markup parsers unescape with `unliteral`.
std::string literal(std::string_view text);
std::string unliteral(std::string_view text);

}  // namespace pv
