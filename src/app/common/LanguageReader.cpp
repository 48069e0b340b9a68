/*
 * Serves quest texts and dialog lines from two tables that are read together when the state is
 * built. Quest texts are returned by reference, as stored. A dialog line is built anew for each
 * call, since `personal` fills in the role's name and the words for its sex.
 */
#include "app/common/LanguageReader.h"

#include "app/common/StringUtil.h"
#include "app/gamedefine/server/SystemParamDef.h"
#include "config/Table.h"
#include "engine/core/Log.h"

namespace LanguageReader {
namespace {

struct Talk {
  std::string text;
  std::optional<int> who;  // 0 the player, else an NPC
  std::vector<int> add, remove;
};

void readFields(config::Fields& field, Talk& talk) {
  field("text", talk.text);
  field("who", talk.who);
  field("add", talk.add);
  field("remove", talk.remove);
}

struct State {
  State() {
    config::readFile("lang/tasks.json", tasks);
    config::readFile("lang/talk.json", talks);
  }
  std::map<int, Task> tasks;
  std::map<int, Talk> talks;
};

/// Replaces {name} and {him|her}. Other braces are markup, and stay.
std::string personal(std::string_view text, std::string_view name, bool girl) {
  std::string out;
  while (true) {
    // The search for "}" starts at "{", so a stray "}" before it is plain text. Without an opening
    // brace `close` is `npos` as well.
    const std::size_t open = text.find('{'), close = text.find('}', open);
    // An unclosed brace ends the replacing: the rest is copied as it stands.
    out += text.substr(0, close == text.npos ? text.npos : open);
    if (close == text.npos) return out;
    const std::string_view inside = text.substr(open + 1, close - open - 1);
    // Exactly two words make a choice, and `girl` is the index: "{him|her}" gives "him" for false
    // and "her" for true.
    if (const auto words = StringUtil::split(inside, "|"); words.size() == 2)
      out += words[girl];
    else if (inside == "name")
      out += literal(name);
    else
      out += text.substr(open, close - open + 1);
    // Only the remaining input is scanned, so braces in an inserted name are not replaced in turn.
    text.remove_prefix(close + 1);
  }
}

}  // namespace

static void readFields(config::Fields& field, Task& task) {
  field("name", task.name);
  field("desc", task.desc);
  field("targets", task.targets);
}

const Task& getTaskNameLanguage(int id) {
  auto& tasks = config::cached<State>().tasks;
  // A missing id is stored as a placeholder. That gives the returned reference something to point
  // to and logs the error only at the first request while the table stays cached.
  const auto [task, missing] = tasks.try_emplace(id, Task{.name = "#" + std::to_string(id)});
  if (missing) pv::Log::error("lang/tasks.json has no " + std::to_string(id));
  return task->second;
}

DialogLine getNPCDialogParam(int id, std::string_view roleName, int sex) {
  const auto& talks = config::cached<State>().talks;
  const auto found = talks.find(id);
  if (found == talks.end()) {
    pv::Log::error("lang/talk.json has no " + std::to_string(id));
    return {.text = "#" + std::to_string(id)};
  }
  const Talk& talk = found->second;
  // `talkNpc` is 0 both for the player and for a line without `who`; `isPlayer` tells them apart,
  // as an empty optional does not equal 0.
  return {.text = personal(talk.text, roleName, sex == Define::ESexType::enSexGirl),
          .isPlayer = talk.who == 0,
          .talkNpc = talk.who.value_or(0),
          .clientNpc = talk.add,
          .removeClient = talk.remove};
}

}  // namespace LanguageReader
