// How the automatic fight of a scene works. The numbers stand in the rows of scenes.
#pragma once

enum class HangupType {
  NO_HANGUP,     // not allowed
  RANGE,         // around the point where it began, and back to it when there is nothing to fight
  SCENE,         // from spawn point to spawn point, over and over
  SPECIAL_BOSS,  // a given boss first, else as `RANGE`
  TASK,          // at the target of a quest, until the number is reached
};
