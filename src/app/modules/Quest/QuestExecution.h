// Auto-execution: sends the player to the next thing to do for a quest.
#pragma once

struct QuestEntry;

/// Gives the map one order: to hand the quest in, to accept it, or to go for its first open target that has
/// a place. Nothing is remembered, and nothing follows once the map has acted.
void executeQuest(const QuestEntry& entry);
/// Whether items are still to be turned in for the quest.
bool needsItems(int questId);
