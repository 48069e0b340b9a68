// Constants of the client that several features share.
#pragma once

#include <string>

namespace Define {

/// How a pop-up view opens and closes.
enum OpenType {
  OPEN_WINDOWS_NORMAL,  // at once
  OPEN_WINDOWS_SCALE,   // grows from small to full size
  OPEN_WINDOWS_RIGHT,   // slides in from the right
  OPEN_WINDOWS_LEFT,    // slides in from the left
};

/// The sides of a turn-based fight.
enum CombatStand { COMBAT_STAND_ME = 1, COMBAT_STAND_FOE = 2 };
inline constexpr int TURNBASE_SCENE_ID = 0;

/// The triggers that start a tutorial guide. The guide table uses these numbers.
enum class GAME_GUIDE_TRIGGER_TYPE {
  LEVEL = 1,
  GET_ITEM,
  ACCPECT_TASK,
  OPEN_VIEW,
  GET_XIAKE,  // a companion
  OPEN_FUNCTION,
  GET_SKILL,
  CLICK_NPC,
};
enum class GAME_GUIDE_TYPE { WEAK = 1, STRONG = 2 };

enum QuestState { QUEST_STATE_NULL, QUEST_STATE_CANACCEPT, QUEST_STATE_ACCEPTING, QUEST_STATE_FINISHING };
/// The tabs of the quest window: those under way, those to accept.
enum QuestClass { QUEST_CLASS_QUERY = 1, QUEST_CLASS_ACCEPT };
/// The tabs of the quest tracker.
enum QuestTag { QUEST_TAG_NORMAL = 1, QUEST_TAG_GODBOOK };

/// The pages of the NPC dialog. The quest pages have consecutive numbers.
enum TalkDialog {
  TALK_DIALOG_DEFULT,
  TALK_DIALOG_QUEST_1,
  TALK_DIALOG_QUEST_2,
  TALK_DIALOG_QUEST_3,
  TALK_DIALOG_QUEST_TARGET,
  TALK_DIALOG_RESUCE,
  TALK_DIALOG_ANSWER,
  TALK_DIALOG_BAISHI,
  TALK_DIALOG_ASSESS,
};

/// The quality frame of an item of this colour, 0 to 6; empty for any other.
inline std::string ITEM_COLOR_FRAME_BG(int color) {
  return color >= 0 && color <= 6 ? "UI/public/cell_frame_" + std::to_string(color + 1) + ".png" : "";
}

/// Names over heads, as markup: `formatText(NPC_NAME_STR, literal(name))`.
inline constexpr const char* ENTITY_TITLE_STR =
    "<font style={color='#22d9ff',size=26,outline=4,outlineColor='#020a44',flags=32}>%s</font>";
/// The player's title, then the name.
inline constexpr const char* PLAYER_NAME_STR =
    "<font style={color='#ebd300',size=24,outline=3,outlineColor='#443e02',flags=32}>%s</font>"
    "<font style={color='#36eb00',size=24,outline=3,outlineColor='#02440e',flags=32}>%s</font>";
inline constexpr const char* NPC_NAME_STR =
    "<font style={color='#f3cf00',size=24,outline=3,outlineColor='#000000',flags=32}>%s</font>";
inline constexpr const char* MONSTER_NAME_STR =
    "<font style={color='#ff2222',size=24,outline=3,outlineColor='#440202',flags=32}>%s</font>";
inline constexpr const char* COLLECT_NAME_STR =
    "<font style={color='#36eb00',size=24,outline=3,outlineColor='#02440e',flags=32}>%s</font>";
inline constexpr const char* TELPET_NAME_STR = "<font style={color='#663e1c',size=24}>%s</font>";

}  // namespace Define
