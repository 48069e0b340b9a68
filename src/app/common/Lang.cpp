/*
 * Looks texts up by group and key in tables read from a file when the state is built. `find` is
 * the silent lookup; `text` and `ActorMgr` build on it.
 */
#include "app/common/Lang.h"

#include <cstdlib>
#include <map>

#include "config/Table.h"
#include "engine/core/Log.h"

namespace Lang {
namespace {

using Group = std::map<std::string, std::string>;

struct State {
  State() { config::readFile("lang/client.json", groups); }
  std::map<std::string, Group> groups;
};

}  // namespace

const std::string& find(std::string_view group, std::string_view key) {
  // Gives a miss something lasting to refer to, as the result is a reference.
  static const std::string none;
  const auto& groups = config::cached<State>().groups;
  const auto texts = groups.find(std::string(group));
  if (texts == groups.end()) return none;
  const auto text = texts->second.find(std::string(key));
  return text == texts->second.end() ? none : text->second;
}

const std::string& text(std::string_view group, std::string_view key) {
  const std::string& text = find(group, key);
  // A text that is present but empty is logged as missing too.
  if (text.empty()) pv::Log::error("lang/client/ has no " + std::string(group) + ", " + std::string(key));
  return text;
}

std::string ActorMgr(int result) {
  // Widened first, because the lowest `int` has no positive counterpart.
  const std::string code = std::to_string(std::abs(std::int64_t{result}));
  // Uses `find`, since a code without its own text is no error: -5 tries "accountErr5", then puts
  // "5" into the general "accountErr" text.
  const std::string& known = find("ActorMgr", "accountErr" + code);
  return known.empty() ? formatText(text("ActorMgr", "accountErr"), code) : known;
}

}  // namespace Lang
