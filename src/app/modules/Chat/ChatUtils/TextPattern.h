// The search patterns of the advertisement rules and of notice keys.
#pragma once

#include <string_view>

namespace TextPattern {

/// Whether the pattern matches anywhere in the text. Both are read as UTF-8.
///
///     .        any character
///     %a %d %l %p %s %u %w %x   a letter, digit, lower-case letter, punctuation mark, space, upper-case
///     letter,
///              letter or digit, hexadecimal digit; the capital stands for all others
///     %.       that character itself
///     [a-f%d]  one of a set; [^…] any other
///     * -      the item before, any number of times;  +  once or more;  ?  at most once
///     ^ $      the start and the end of the text
///     ( )      are ignored
bool find(std::string_view text, std::string_view pattern);

}  // namespace TextPattern
