#pragma once

/// What the player is doing, which decides what the main interface shows.
enum class MainUIModes {
  NORMAL,       // walking the map
  QIYU_FUBEN,   // in an adventure dungeon
  FUNCTION,     // a feature's screen has the focus
  FIGHT_COPY,   // in a dungeon
  QUESTION,     // in the quiz
  SPA,          // at the beach
  BOSS_FIGHT,   // fighting the cave boss
  TRUN_COMBAT,  // in a turn-based fight
  TASK_DIALOG,  // talking to an NPC
};
