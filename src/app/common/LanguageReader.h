// The texts of quests and dialogs, from `lang/tasks.json` and `lang/talk.json`.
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
  int talkNpc = 0;  // the speaker; 0: the dialog's own NPC
  // NPCs that appear and disappear after this line.
  std::vector<int> clientNpc, removeClient;
};
/// The line with the role's name and the words for its sex (`ESexType`) filled in.
DialogLine getNPCDialogParam(int id, std::string_view roleName, int sex);

}  // namespace LanguageReader
