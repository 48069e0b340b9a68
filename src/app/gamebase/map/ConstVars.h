// The map's tuning constants. Times are seconds and distances pixels, unless noted.
#pragma once

namespace MapDefines::ConstVars {

inline constexpr double PASS_ACTION_TIME = 0.3;  // a player vanishing into a teleport, or coming out of it
inline constexpr double PASS_TIMEOUT_TIME = 3;
inline constexpr double JUMP_TIMEOUT_TIME = 6;
inline constexpr int AUTO_START_ZAZEN_TIME = 60'000;  // milliseconds without activity until meditation
inline constexpr double PROTECT_REMOVE_DEAD_ENTITY_TIME = 3;

inline constexpr double FIND_BOSS_ATTACK_RANGE = 500;
inline constexpr double MIN_CREATE_EFFECT_DIS = 60;   // nothing is thrown over a shorter distance
inline constexpr double SHOW_AUTO_RUN_MIN_DIS = 500;  // the HUD announces only longer paths
inline constexpr double SHOW_AUTO_RUN_MIN_DIS_IN_COPY = 900;
inline constexpr double ENTITY_DEAD_MOVE_SPEED = 1000;  // pixels per second of a killed entity's knockback
inline constexpr double MAX_JOYSTICK_MOVE_DIS = 300;    // how far the joystick probes ahead
inline constexpr double SHAKE_DIS_BASE = 750;           // times the strength of a shake

}  // namespace MapDefines::ConstVars
