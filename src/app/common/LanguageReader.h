// The texts of quests and of what is said in dialogs, from `lang/tasks.json` and `lang/talk.json`.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace LanguageReader {

struct Task {
  std::string name, desc;
  std::vector<std::string> targets;  // in the order of the quest's targets
};
/// An unknown id shows as "#1", with an error in the log.
const Task& getTaskNameLanguage(int id);

/// One line of a dialog.
struct DialogLine {
  std::string text;  // markup
  bool isPlayer = false;
  int talkNpc = 0;  // another NPC that says it; 0 for the one whose dialog it is
  // NPCs that come and go when the player leaves this line.
  std::vector<int> clientNpc, removeClient;
};
/// With the name of the player's role in it, and the words that go with its sex (`ESexType`).
DialogLine getNPCDialogParam(int id, std::string_view roleName, int sex);

}  // namespace LanguageReader
