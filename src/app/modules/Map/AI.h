// The map's AI. It walks the player to a target, across scenes if need be, and does one thing there. It runs
// one job at a time; other features order jobs with the events of MapGotoEvents.h.
//
// Before an NPC the player stops on the tile that the NPC faces, or on the nearest beside him if that can't
// be reached. He stops as soon as a plant or a teleport is in reach. Who else stands there doesn't matter.
#pragma once

#include "app/gamebase/map/AIData.h"

namespace MapDefines::AI {

/// Replaces the current job. False if no walk was started: the player cannot move, is already under way for
/// the same job, stood in range and has acted at once, there is no path, or a fight or talk must end first.
bool run(AIData job);
/// Resumes the current job from where the player stands now. Dropped instead are a walk with nothing to do
/// at its end, one to a teleport that he has passed, and a job that would lead him in circles: its target
/// lies at a jump point, or he has been taken out of its scene twice.
void rerun();
/// Ends the job and stops the player.
void kill();
/// Ends the job and lets the player walk on.
void clear();

/// Asks to be sent to another map, and resumes the job once the player's record has been updated.
void fly2Map(int mapId);

}  // namespace MapDefines::AI
