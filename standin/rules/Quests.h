// A role's quests: what is offered, how targets are counted, and the rewards.
#pragma once

#include "Role.h"
#include "app/gamedefine/server/SystemParamDef.h"

namespace standin {

/// Adds to the open targets of that kind and id: a kill on the map, a purchase, an entry into a dungeon.
/// Talks, gathering, teleports, worn pieces and won fights are counted already.
void countForQuests(Role& role, Define::EQuestTargetType type, std::int64_t id, int amount = 1);
/// Notes a level for targets that ask for one, as that of a skill or the floor of a dungeon. It also counts
/// for quests accepted later.
void reachForQuests(Role& role, Define::EQuestTargetType type, int id, int level);

/// What a quest can ask a player to do in a window: the ids of targets of the kind `qtCustomizeMax`.
enum class Deed { companion = 1, secondArt, house };
/// Call it after a change that may be such a deed. What was done before the quest counts, too.
void noticeDeeds(Role& role);

bool isQuestAccepted(Role& role, int qid);
bool isQuestDone(Role& role, int qid);
/// Whether a quest that leads into that dungeon can be handed in.
bool hasFinishedQuestIn(Role& role, int dungeonId);

// For samples and tests. They check no conditions.

void acceptQuest(Role& role, int qid);
/// Meets all targets of an accepted quest.
void meetQuestTargets(Role& role, int qid);
/// Notes the quest as handed in, without its rewards.
void skipQuest(Role& role, int qid);

}  // namespace standin
