/*
 * Matches a pattern by moving a set of text positions forward, item by item, without ever going
 * back. `find` cuts off an item with `firstItem`, reads the repeat sign behind it and tests
 * characters with `fits`, which passes classes to `isOfClass` and sets to `isInSet`. Only whether
 * a match exists is reported, not its length, which is why "*" and "-" can behave alike.
 */
#include "app/modules/Chat/ChatUtils/TextPattern.h"

#include <algorithm>
#include <cctype>
#include <vector>

#include "engine/core/Utf8.h"

namespace TextPattern {
namespace {

using View = std::u32string_view;

/// `name` is what follows a "%".
bool isOfClass(char32_t c, char32_t name) {
  static constexpr std::pair<char, int (*)(int)> classes[] = {{'a', isalpha}, {'d', isdigit}, {'l', islower},
                                                              {'p', ispunct}, {'s', isspace}, {'u', isupper},
                                                              {'w', isalnum}, {'x', isxdigit}};
  for (const auto& [letter, test] : classes) {
    // Characters from 128 up are in no class, and so in each capital one: "é" fits %A but not %a.
    const bool isMember = c < 128 && test(static_cast<int>(c)) != 0;
    if (name == static_cast<char32_t>(letter)) return isMember;
    if (name == static_cast<char32_t>(std::toupper(letter))) return !isMember;
  }
  return c == name;
}

/// `set` is the text between the brackets.
bool isInSet(char32_t c, View set) {
  const bool negated = set.starts_with(U'^');
  bool found = false;
  for (std::size_t i = negated ? 1 : 0; i < set.size(); ++i) {
    if (set[i] == U'%' && i + 1 < set.size()) {
      found |= isOfClass(c, set[++i]);
    } else if (i + 2 < set.size() && set[i + 1] == U'-') {
      // A range needs a character on both sides of the dash. In "[a-]" the dash stands for itself.
      found |= c >= set[i] && c <= set[i + 2];
      i += 2;
    } else {
      found |= c == set[i];
    }
  }
  return found != negated;
}

/// The part at the front of the pattern that matches one character.
View firstItem(View pattern) {
  if (pattern[0] == U'%') return pattern.substr(0, 2);
  // A "]" right after the bracket doesn't close the set, so "[]a]" holds "]" and "a". An escaped
  // one is stepped over. A "[" that is never closed counts as a plain character.
  if (pattern[0] == U'[')
    for (std::size_t i = 1; i < pattern.size(); i += pattern[i] == U'%' ? 2 : 1)
      if (pattern[i] == U']' && i > 1) return pattern.substr(0, i + 1);
  return pattern.substr(0, 1);
}

bool fits(char32_t c, View item) {
  if (item.size() == 1) return item[0] == U'.' || item[0] == c;
  return item[0] == U'%' ? isOfClass(c, item[1]) : isInSet(c, item.substr(1, item.size() - 2));
}

}  // namespace

// It follows all ways through the text at once, so no player's text can make it slow.
bool find(std::string_view utf8Text, std::string_view utf8Pattern) {
  const std::u32string text = pv::fromUtf8(utf8Text);
  const std::u32string whole = pv::fromUtf8(utf8Pattern);
  View pattern = whole;
  const bool anchored = pattern.starts_with(U'^');
  pattern.remove_prefix(anchored ? 1 : 0);
  std::vector<bool> reached(text.size() + 1, !anchored);  // where the pattern so far can end
  reached[0] = true;

  while (!pattern.empty()) {
    // Only a "$" at the very end is an anchor; before that it is an ordinary item.
    if (pattern == U"$") return reached.back();
    const View item = firstItem(pattern);
    pattern.remove_prefix(item.size());
    if (item == U"(" || item == U")") continue;
    const char32_t count = !pattern.empty() && View(U"*-+?").find(pattern[0]) != View::npos ? pattern[0] : 0;
    pattern.remove_prefix(count != 0 ? 1 : 0);
    const bool isOptional = count != 0 && count != U'+';
    const bool repeats = count != 0 && count != U'?';

    std::vector<bool> next = isOptional ? reached : std::vector<bool>(reached.size());
    // Must run upwards, because a repeated item builds on the `next[i]` set in the same pass. With
    // "^a+b" and "aab", "a+" leads from position 0 to 1 and 2, then "b" leads from 2 to 3.
    for (std::size_t i = 0; i < text.size(); ++i)
      if ((reached[i] || (repeats && next[i])) && fits(text[i], item)) next[i + 1] = true;
    reached = std::move(next);
  }
  return std::ranges::count(reached, true) > 0;
}

}  // namespace TextPattern
