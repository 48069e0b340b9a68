// Paths of pictures, sheets and layouts, so that screens don't hard-code them.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/draw/TextureManager.h"

namespace ResDefine {

// Icons by id. Without an id or a picture each gives its fallback.
std::string getHeadPath(std::int64_t modelId, int hairIndex = 0);
/// The face of a player without a photo, that of the figure. `head` is the hairstyle, from 1, or the id of
/// another head; without one the sex alone decides.
std::string getPlayerHead(int sex, std::int64_t head);
// Tries the item's own picture first, then the icon named in its configuration row, and last
// 11121. If item 500 has no picture and its row names icon 7, the result is Icon/Item/7.png,
// provided that picture exists.
std::string getItemPath(std::int64_t itemId);
// The id is the file name, so 1002 gives Icon/achievechain/1002.png. Id 0 and an id without a
// picture both end at 1001, so the result doesn't tell the caller which of them happened.
std::string getAchievePath(std::int64_t id);
// An id without a picture gives the path of 35005, so an unexpected icon on the screen may mean a
// missing file rather than a wrong id.
std::string getSkillPath(std::int64_t skillId);
// The fallback is the picture numbered 1, which is also what id 1 asks for, so the two cases can't
// be told apart by their path.
std::string getBuffIconPath(std::int64_t id);
// The id stands twice in the path, as folder and as file name: 6010 gives
// EntityModel/6010/6010.png. Both must match the id, or the picture of 6009 is given instead.
std::string getModelPath(std::int64_t modelId);
// Takes the bare file name, without folder or extension: "minimap_shan" gives
// Map/minimap/minimap_shan.png. That picture is also the answer for an empty name and for one
// without a file.
std::string getMinMapPath(std::string_view mapIcon);

/// The picture of ingots or of coins, by `EMoneyType`.
std::string getCoinPath(int moneyType);
/// The frame around an item, by its grade; null while the sheet is not loaded.
pv::TexturePtr getItemFrame(int color);
// Gives the path alone, while getItemFrame looks the same path up in the sheet cache. Grades run
// from 0 for white to 6 for gold, and any other number gives white.
std::string getItemImgFrame(int color);

// Loose pictures
inline constexpr const char* UNPACK_NULL_EMPTY = "unpack/unpack_img_empty.png";
// The loose pictures lie under unpack/ instead of Frame/, so none of the sheet folders below is a
// prefix of their paths. The actor pictures also lack the unpack_ stem that the others have in
// their file names.
inline constexpr const char* UNPACK_ACTOR_SHADOW = "unpack/actor_yingzi.png";
inline constexpr const char* UNPACK_ACTOR_RAFT = "unpack/actor_raft.png";
// A pattern and not yet a path: %d stands for an int, so 2 gives unpack/unpack_image_icon2.png. It
// has to be formatted before it is used to load anything.
inline constexpr const char* UNPACK_AWARD_ICON = "unpack/unpack_image_icon%d.png";
inline constexpr const char* UNPACK_IMG_WAITING = "unpack/unpack_image_waiting.png";
// Keep the capitals inside the file name. On a case-sensitive file system, npcnamebg would be
// another file.
inline constexpr const char* UNPACK_NPC_NAMEBG = "unpack/unpack_image_npcNameBg.png";
inline constexpr const char* UNPACK_TELPET_NAMEBG = "unpack/unpack_image_telpetNameBg.png";
// The stem is unpack_img_, unlike the unpack_image_ of the name backgrounds above, so this path
// can't be derived from a neighbour's.
inline constexpr const char* UNPACK_NPC_TALK_ICON = "unpack/unpack_img_npctalk.png";
inline constexpr const char* UNPACK_COMBAT_BUFF_BG = "unpack/unpack_img_buffBg.png";

// Sheets
inline constexpr const char* BACKPACK_PLIST = "Frame/backpack/";
// Like the other sheets here, the value is a folder with its closing slash, so a picture's file
// name can be appended directly. _PLIST in these names does not mean a .plist file, unlike in the
// animation constants further down. This constant alone writes the word in lower case.
inline constexpr const char* CLICKFLOOR_plist = "Frame/clickfloor/";
// The art font, art number and combat skill pictures below repeat this folder in full instead of
// building on the constant. Moving the folder means changing those strings too.
inline constexpr const char* COMBAT_PLIST = "Frame/combat/";
// Holds the frames by grade and the two coin pictures that getCoinPath chooses from. getItemFrame
// therefore depends on this sheet: until it is loaded the result is null, whatever the grade.
inline constexpr const char* COMMON_PLIST = "Frame/common/";
inline constexpr const char* EQUIPVIEW_PLIST = "Frame/equipview/";
// The folder is spelled firend, and so are the paths of the two chat pictures that lie in it.
// Changing only this string would part them from their sheet.
inline constexpr const char* FIREND_PLIST = "Frame/firend/";
inline constexpr const char* GUILD_PLIST = "Frame/guild/";
inline constexpr const char* HAND_ART_PLIST = "Frame/hand_art/";
// Has the same value as HERO_PATH further down. This one stands for the sheet and the other for
// the folder that file names are joined to, so a move of the folder has to reach both.
inline constexpr const char* HERO_PLIST = "Frame/hero/";
inline constexpr const char* LOGIN_PLIST = "Frame/login/";
inline constexpr const char* MAILBOX_PLIST = "Frame/mailbox/";
inline constexpr const char* MAINVIEW_PLIST = "Frame/mainview/";
inline constexpr const char* METHOD_PLIST = "Frame/method/";
inline constexpr const char* NPC_PLIST = "Frame/npc/";
inline constexpr const char* SCENECHOOSE_PLIST = "Frame/scenechoose/";
inline constexpr const char* SETTING_PLIST = "Frame/setting/";
inline constexpr const char* SHOP_PLIST = "Frame/shop/";
inline constexpr const char* SKILL_PLIST = "Frame/skill/";
inline constexpr const char* SMALLMAP_PLIST = "Frame/smallmap/";
inline constexpr const char* TASK_PLIST = "Frame/task/";
inline constexpr const char* TIANSHU_PLIST = "Frame/tianshu/";
inline constexpr const char* VILLA_PLIST = "Frame/villa/";

// Frame animations: a sheet, the pattern of its frames, and how many there are, counted from 1.
inline constexpr const char* ANIMATION_CAN_MOVE_PLIST = "animation/canMove/canMove.plist";
// The four zeros are plain text and only the end comes from the number: 1 and 2 give
// kexingzou_00001.png and kexingzou_00002.png. The pattern suits one digit, as 10 would give
// 000010 with six digits.
inline constexpr const char* ANIMATION_CAN_MOVE_FRAME = "animation/canMove/kexingzou_0000%d.png";
// The frames are 1 and 2, so a loop has to include this value. Starting at 0 with the same number
// of steps would ask for kexingzou_00000.png and leave out the last frame.
inline constexpr int ANIMATION_CAN_MOVE_COUNT = 2;
// A real .plist file, in contrast to the _PLIST folders above. Appending a picture's name to it
// gives no usable path; the frame pattern carries its own folder.
inline constexpr const char* ANIMATION_NOT_MOVE_PLIST = "animation/doNotMove/doNotMove.plist";
// Differs from the canMove frames in folder and in file stem, so code that switches between the
// two animations must change sheet, pattern and count together.
inline constexpr const char* ANIMATION_NOT_MOVE_FRAME = "animation/doNotMove/bukexingzou_0000%d.png";
// Equal to the canMove count but kept apart, so that either animation can gain frames without the
// other asking for frames it lacks.
inline constexpr int ANIMATION_NOT_MOVE_COUNT = 2;
inline constexpr const char* ANIMATION_BORN_EFFECT_PLIST = "animation/bornEffect/bornEffect.plist";
// The file names are bare digits, from 00001.png to 00007.png, so the folder in front is what
// tells these frames from others. Cutting the path down to the file name would lose that.
inline constexpr const char* ANIMATION_BORN_EFFECT_FRAME = "animation/bornEffect/0000%d.png";
// Seven frames still fit the fixed zeros of the pattern. From ten on it would have to pad by
// itself, for example with %05d, which gives 00007 and 00010.
inline constexpr int ANIMATION_BORN_EFFECT_COUNT = 7;
inline constexpr const char* ANIMATION_CAN_ATTACK_PLIST = "animation/canAttack/canAttack.plist";
inline constexpr const char* ANIMATION_CAN_ATTACK_FRAME = "animation/canAttack/kegongji_0000%d.png";
// The numbers run from 1 to 6, so the last frame is kegongji_00006.png. A count above what the
// sheet holds would ask for names that it doesn't have.
inline constexpr int ANIMATION_CAN_ATTACK_COUNT = 6;
inline constexpr const char* ANIMATION_TASKING_EFFECT_PLIST = "animation/taskingEffect/taskingEffect.plist";
inline constexpr const char* ANIMATION_TASKING_EFFECT_FRAME = "animation/taskingEffect/tasking_%d.png";
// Has to grow together with the sheet. The names are built from the number, so a ninth frame would
// not be asked for while this stays 8.
inline constexpr int ANIMATION_TASKING_EFFECT_COUNT = 8;

// Emotes of the chat strip. A frame's name is the first pattern with the number of the face, then the second
// with that of the frame, from 0. A face beyond the list has one frame.
inline constexpr const char* ANIMATION_CHAT_FACE_PLIST = "animation/chatFace/chatFace.plist";
// Has no extension because it is only the first half of the name. Face 3 gives
// animation/chatFace/face3, which names no frame until the second pattern is added.
inline constexpr const char* ANIMATION_CHAT_FACE_INDEX = "animation/chatFace/face%d";
// Frames count from 0 here, unlike the animations above, which start at 1. Face 3 and frame 0 join
// to animation/chatFace/face3_0.png.
inline constexpr const char* ANIMATION_CHAT_FACE_FRAME = "_%d.png";
// The length comes from the initializer, so a lookup should compare the face number with std::size
// of the list first; reading past its end is undefined behaviour. A face outside the list has the
// single frame 0, and one with more frames needs its own entry.
inline constexpr int ANIMATION_CHAT_FACE_COUNT[] = {1};

/// An animated layout is this folder, the effect's name and ".layout".
inline constexpr const char* ANIMATION_LAYOUT_PATH = "0_UIEdit/animation/";

// Pictures by number: gems, life skills, ways in, quest states, buttons, quests and books
inline constexpr const char* COMMON_IMG_GEM = "Frame/common/common_img_gem_%d.png";
// The word path belongs to the file name: 2 gives Frame/hand_art/hand_art_icon_path_2.png. In the
// _LAYOUT_PATH constants further down, that ending is no part of the file name.
inline constexpr const char* HAND_ART_ICON_PATH = "Frame/hand_art/hand_art_icon_path_%d.png";
// Each of these patterns takes one int. With printf-style formatting a 64-bit id has to be
// converted first, since an argument that doesn't fit %d is undefined behaviour.
inline constexpr const char* NPC_IMAGE_BTN_ENTERSCENE = "Frame/npc/npc_image_btn_enterscene_%d.png";
// The word format stays in the finished name, so state 1 gives
// Frame/npc/npc_image_state_format_1.png.
inline constexpr const char* NPC_IMAGE_STATE_FORMAT = "Frame/npc/npc_image_state_format_%d.png";
inline constexpr const char* NPC_IMAGE_TOP_BG = "Frame/npc/npc_image_top_bg_%d.png";
inline constexpr const char* TASK_IMAGE_ICON_FORMAT = "Frame/task/task_image_icon_format_%d.png";
// Formatting checks nothing: 0 or -1 also gives a path, such as tianshu_img_icon_0.png. The caller
// has to keep to numbers that have a picture.
inline constexpr const char* TIANSHU_IMG_ICON = "Frame/tianshu/tianshu_img_icon_%d.png";

// Pictures
inline constexpr const char* ART_FONT_IMG_BAOJI = "Frame/combat/art_font_img_baoji.png";
inline constexpr const char* ART_FONT_IMG_SHANBI = "Frame/combat/art_font_img_shanbi.png";
inline constexpr const char* ART_FONT_IMG_ZHAOJIA = "Frame/combat/art_font_img_zhaojia.png";
inline constexpr const char* ART_NUMBER_IMG_GREEN = "Frame/combat/art_number_img_green.png";
inline constexpr const char* ART_NUMBER_IMG_RED = "Frame/combat/art_number_img_red.png";
inline constexpr const char* ART_NUMBER_IMG_WHITE = "Frame/combat/art_number_img_white.png";
// In this list only green has an add picture and only red a jian one, so the partner of an art
// number can't be found by swapping the colour in its name.
inline constexpr const char* ART_NUMBER_ADD_GREEN = "Frame/combat/art_number_add_green.png";
inline constexpr const char* ART_NUMBER_JIAN_RED = "Frame/combat/art_number_jian_red.png";
// The stem is bag_ while the folder is backpack, so the sheet to load can't be read off the
// constant's name.
inline constexpr const char* BAG_FRAME_ICON_BG = "Frame/backpack/bag_frame_icon_bg.png";
inline constexpr const char* COMBAT_SKILL_ITEMBG = "Frame/combat/combat_skill_itembg.png";
inline constexpr const char* COMBAT_SKILL_NAMEBG = "Frame/combat/combat_skill_namebg.png";
inline constexpr const char* COMMON_ADDFRIEND = "Frame/common/common_addfriend.png";
inline constexpr const char* COMMON_BTN_BLUE = "Frame/common/common_btn_blue.png";
inline constexpr const char* COMMON_BTN_NORMAL6 = "Frame/common/common_btn_normal6.png";
// What getCoinPath gives for every money type except mtYuanbao. A new money type shows this
// picture until the function gets a case for it.
inline constexpr const char* COMMON_COIN_COINS = "Frame/common/common_coin_coins.png";
// Given by getCoinPath for mtYuanbao alone. COMMON_IMG_ICON_YUANBAO is a different file, so
// replacing one picture leaves the other as it was.
inline constexpr const char* COMMON_COIN_YUANBAO = "Frame/common/common_coin_yuanbao.png";
inline constexpr const char* COMMON_COLLECT_BG = "Frame/common/common_collect_bg.png";
inline constexpr const char* COMMON_COLLECT_HAND = "Frame/common/common_collect_hand.png";
inline constexpr const char* COMMON_COLLECT_TIMER = "Frame/common/common_collect_timer.png";
inline constexpr const char* COMMON_IMG_BG = "Frame/common/common_img_bg.png";
inline constexpr const char* COMMON_IMG_CLICK = "Frame/common/common_img_click.png";
inline constexpr const char* COMMON_IMG_ICON_EXP = "Frame/common/common_img_icon_exp.png";
// Not the picture that getCoinPath gives, which is COMMON_COIN_COINS. Code that must agree with
// getCoinPath should call it instead of naming this constant.
inline constexpr const char* COMMON_IMG_ICON_MONEY = "Frame/common/common_img_icon_money.png";
inline constexpr const char* COMMON_IMG_ICON_YUANBAO = "Frame/common/common_img_icon_yuanbao.png";
inline constexpr const char* COMMON_IMG_YELLOW = "Frame/common/common_img_yellow.png";
inline constexpr const char* COMMON_PROGRESS_ROUND = "Frame/common/common_progress_round.png";
inline constexpr const char* COMMON_RED_POINT = "Frame/common/common_red_point.png";
// The frame of grade 0 and of any grade outside 0 to 6. The grade is an index into the array in
// getItemImgFrame, so the order there decides, and reordering these declarations changes nothing.
inline constexpr const char* COMMON_WHITE_FRAME = "Frame/common/common_white_frame.png";
inline constexpr const char* COMMON_GREEN_FRAME = "Frame/common/common_green_frame.png";
inline constexpr const char* COMMON_BLUE_FRAME = "Frame/common/common_blue_frame.png";
inline constexpr const char* COMMON_PURPLE_FRAME = "Frame/common/common_purple_frame.png";
inline constexpr const char* COMMON_ORANGE_FRAME = "Frame/common/common_orange_frame.png";
inline constexpr const char* COMMON_RED_FRAME = "Frame/common/common_red_frame.png";
// The frame of grade 6, the highest. A further grade needs both a new entry in the array of
// getItemImgFrame and a higher bound in its check; with the array alone extended, 7 would still
// give white.
inline constexpr const char* COMMON_GOLD_FRAME = "Frame/common/common_gold_frame.png";
inline constexpr const char* EQUIP_IMG_PITCH_1 = "Frame/equipview/equip_img_pitch_1.png";
inline constexpr const char* FRIENDCHATWITHME = "Frame/firend/friendchatwithme.png";
// Frame/guide/ has no constant among the sheets above, so this string is the one place in the
// header that names the folder.
inline constexpr const char* GUIDE_IMG_WORD_BG = "Frame/guide/guide_img_word_bg.png";
// Both btn and path are part of the file name. GUILD_HAS_GET_PATH below differs by btn alone and
// is a separate picture, so the two are easily swapped.
inline constexpr const char* GUILD_HAS_GET_BTN_PATH = "Frame/guild/guild_has_get_btn_path.png";
inline constexpr const char* GUILD_HAS_GET_PATH = "Frame/guild/guild_has_get_path.png";
inline constexpr const char* GUILD_NOT_GET_PATH = "Frame/guild/guild_not_get_path.png";
inline constexpr const char* GUILD_POCKET_ALL_GET = "Frame/guild/guild_pocket_all_get.png";
inline constexpr const char* HAND_ART_FISHING_IMG = "Frame/hand_art/hand_art_fishing_img.png";
inline constexpr const char* HAND_ART_FISH_IMG = "Frame/hand_art/hand_art_fish_img.png";
inline constexpr const char* HERO_BLACK_IMG = "Frame/hero/hero_black_img.png";
// The six pictures have a constant each in place of a %d pattern. Code that starts from a number
// has to choose among the constants, and a seventh picture needs a change in that choice as well.
inline constexpr const char* HERO_FRIENDLY_1 = "Frame/hero/hero_friendly_1.png";
inline constexpr const char* HERO_FRIENDLY_2 = "Frame/hero/hero_friendly_2.png";
inline constexpr const char* HERO_FRIENDLY_3 = "Frame/hero/hero_friendly_3.png";
inline constexpr const char* HERO_FRIENDLY_4 = "Frame/hero/hero_friendly_4.png";
inline constexpr const char* HERO_FRIENDLY_5 = "Frame/hero/hero_friendly_5.png";
inline constexpr const char* HERO_FRIENDLY_6 = "Frame/hero/hero_friendly_6.png";
inline constexpr const char* HERO_IMG_BG = "Frame/hero/hero_img_bg.png";
inline constexpr const char* HERO_IMG_TEAM = "Frame/hero/hero_img_team.png";
inline constexpr const char* HERO_UNKNOW_IMG = "Frame/hero/hero_unknow_img.png";
// The png of the constant's name is in the file name too, which gives logo_notice_png.png.
// Dropping the seeming repetition would name another file. The folder Frame/logo/ has no sheet
// constant above, like Frame/guide/.
inline constexpr const char* LOGO_NOTICE_PNG = "Frame/logo/logo_notice_png.png";
inline constexpr const char* LOGO_MOSSEL_PNG = "Frame/logo/logo_mossel_png.png";
inline constexpr const char* MAIN_BTN_COPY_PNG = "Frame/mainview/main_btn_copy_png.png";
inline constexpr const char* MAIN_VOICE_ICON_FIGHT = "Frame/mainview/main_voice_icon_fight.png";
inline constexpr const char* MAIN_VOICE_ICON_GUILD = "Frame/mainview/main_voice_icon_guild.png";
inline constexpr const char* MAIN_VOICE_ICON_VOICE = "Frame/mainview/main_voice_icon_voice.png";
// Lies in the common sheet although the name speaks of a map, so Frame/common/ has to be loaded
// for it and not Frame/smallmap/.
inline constexpr const char* MAP_FIGHT_BG = "Frame/common/map_fight_bg.png";
// Stands far from FRIENDCHATWITHME because the list is sorted roughly by name, but both lie in the
// firend sheet.
inline constexpr const char* MECHATWITHFRIEND = "Frame/firend/mechatwithfriend.png";
inline constexpr const char* METHOD_BG = "Frame/method/method_bg.png";
inline constexpr const char* METHOD_BTN_RECRUIT = "Frame/method/method_btn_recruit.png";
inline constexpr const char* METHOD_BTN_RECRUITBG = "Frame/method/method_btn_recruitbg.png";
inline constexpr const char* METHOD_BTN_REDOCE = "Frame/method/method_btn_redoce.png";
inline constexpr const char* METHOD_FRAME_ICON_BG = "Frame/method/method_frame_icon_bg.png";
inline constexpr const char* METHOD_FRONT = "Frame/method/method_front.png";
inline constexpr const char* METHOD_ORDER = "Frame/method/method_order.png";
// The constant and the file are spelled mianview while the folder is mainview. A search for one
// spelling finds only a part of the name.
inline constexpr const char* MIANVIEW_DAZUO_PNG = "Frame/mainview/mianview_dazuo_png.png";
inline constexpr const char* NPC_IMAGE_BTN_ASSESS = "Frame/npc/npc_image_btn_assess.png";
inline constexpr const char* NPC_IMAGE_BTN_BAISHI = "Frame/npc/npc_image_btn_baishi.png";
inline constexpr const char* NPC_IMAGE_BTN_FIGHT = "Frame/npc/npc_image_btn_fight.png";
inline constexpr const char* NPC_IMAGE_BTN_TUTOR = "Frame/npc/npc_image_btn_tutor.png";
inline constexpr const char* NPC_IMAGE_BTN_ZHUZHA = "Frame/npc/npc_image_btn_zhuzha.png";
// Numbered in the file name but written out one by one, as with HERO_FRIENDLY. The numbers 1 to 5
// are fixed by the constants, and a sixth can't be reached by formatting.
inline constexpr const char* VILLA_QUEST_ICON_1 = "Frame/villa/villa_quest_icon_1.png";
inline constexpr const char* VILLA_QUEST_ICON_2 = "Frame/villa/villa_quest_icon_2.png";
inline constexpr const char* VILLA_QUEST_ICON_3 = "Frame/villa/villa_quest_icon_3.png";
inline constexpr const char* VILLA_QUEST_ICON_4 = "Frame/villa/villa_quest_icon_4.png";
inline constexpr const char* VILLA_QUEST_ICON_5 = "Frame/villa/villa_quest_icon_5.png";

/// The folder of the pictures "hero_img_love_1.png" and so on.
inline constexpr const char* HERO_PATH = "Frame/hero/";
// A .ttc file is a font collection that can hold several faces, whatever the _TTF of the name
// suggests. A loader that takes a face index needs one that exists in the collection, the first
// being 0.
inline constexpr const char* MINI_CHUHEI_TTF = "font/default.ttc";

// Layouts
inline constexpr const char* ACTIVITYVIEW_LAYOUT_PATH_MAINVIEW = "0_UIEdit/activityview_mainview.layout";
// The file name mirrors the constant: without _LAYOUT_PATH and in lower case, ADDFIRENDITEM
// becomes addfirenditem.layout. This is a habit of the strings only. No code derives one from the
// other, so a renamed constant keeps its path.
inline constexpr const char* ADDFIRENDITEM_LAYOUT_PATH = "0_UIEdit/addfirenditem.layout";
inline constexpr const char* ADDFIRENDNAME_LAYOUT_PATH = "0_UIEdit/addfirendname.layout";
// The constant ends in _PATN, so a search for _LAYOUT_PATH passes over it. The file name is formed
// like that of its neighbours.
inline constexpr const char* ADDFIRENDVIEW_LAYOUT_PATN = "0_UIEdit/addfirendview.layout";
inline constexpr const char* ADVETUREITEM_LAYOUT_PATH = "0_UIEdit/advetureitem.layout";
inline constexpr const char* ADVETUREVIEW_LAYOUT_PATH = "0_UIEdit/advetureview.layout";
// A word after _LAYOUT_PATH is joined to the first part with an underscore. BACKPACK stands on
// both sides here, which gives backpack_backpack.layout.
inline constexpr const char* BACKPACK_LAYOUT_PATH_BACKPACK = "0_UIEdit/backpack_backpack.layout";
inline constexpr const char* BAGITEMTEXT_LAYOUT_PATH_BAGITEMTEXT = "0_UIEdit/bagitemtext_bagitemtext.layout";
inline constexpr const char* BAGNODE_LAYOUT_PATH_BAGNODE = "0_UIEdit/bagnode_bagnode.layout";
inline constexpr const char* CHANGE_FACE_LAYOUT_PATH = "0_UIEdit/change_face.layout";
// Has _PATH without _LAYOUT, and the ending is left out of the file name all the same. Only the
// extension in the value shows that this is a layout and not a picture.
inline constexpr const char* CHANGE_FACE_ITEM_PATH = "0_UIEdit/change_face_item.layout";
inline constexpr const char* CHANGE_FACE_TIPS_PATH = "0_UIEdit/change_face_tips.layout";
inline constexpr const char* CLICKFLOOR_LAYOUT_PATH = "0_UIEdit/clickfloor.layout";
inline constexpr const char* COMBAT_CHAT_PANEL_PATH = "0_UIEdit/combat_chat_panel.layout";
inline constexpr const char* COMBAT_DEFEATE_PATH = "0_UIEdit/combat_defeate.layout";
inline constexpr const char* COMBAT_FOE_HEAD_PATH = "0_UIEdit/combat_foe_head.layout";
inline constexpr const char* COMBAT_ITEM_PATH = "0_UIEdit/combat_item.layout";
inline constexpr const char* COMBAT_LEFT_BAR_PATH = "0_UIEdit/combat_left_bar.layout";
inline constexpr const char* COMBAT_MY_HEAD_PATH = "0_UIEdit/combat_my_head.layout";
inline constexpr const char* COMBAT_RIGHT_BAR_PATH = "0_UIEdit/combat_right_bar.layout";
inline constexpr const char* COMBAT_SKILL_PANEL_PATH = "0_UIEdit/combat_skill_panel.layout";
inline constexpr const char* COMBAT_TOP_PANEL_PATH = "0_UIEdit/combat_top_panel.layout";
inline constexpr const char* COPYTAS_LAYOUT_PATH = "0_UIEdit/copytas.layout";
inline constexpr const char* COPYTAS_ITEM_LAYOUT_PATH = "0_UIEdit/copytas_item.layout";
inline constexpr const char* CREATEROLE_LAYOUT_PATH_CREATEROLE = "0_UIEdit/createrole_createrole.layout";
inline constexpr const char* DELETRROLE_LAYOUT_PATH_DELETRROLE = "0_UIEdit/deletrrole_deletrrole.layout";
inline constexpr const char* EQUIPITEMPANEL_LAYOUT_PATH = "0_UIEdit/equipitempanel.layout";
inline constexpr const char* EQUIPLAYERITEMONE_LAYOUT_PATH = "0_UIEdit/equiplayeritemone.layout";
// The list has a one and a three but no two, so the number word can't be built from a count.
inline constexpr const char* EQUIPLAYERITEMTHREE_LAYOUT_PATH = "0_UIEdit/equiplayeritemthree.layout";
inline constexpr const char* EQUIPLAYER_LAYOUT_PATH_EQUIPLAYER = "0_UIEdit/equiplayer_equiplayer.layout";
inline constexpr const char* EQUIP_COMPOSE_LAYOUT_PATH = "0_UIEdit/equip_compose.layout";
// The last word follows _LAYOUT_PATH here but stands before it in EQUIP_COMPOSE_LAYOUT_PATH, and
// both end up after equip_ in the file name. Look under both forms before adding another equip
// layout.
inline constexpr const char* EQUIP_LAYOUT_PATH_GEMCOMPOSITION = "0_UIEdit/equip_gemcomposition.layout";
inline constexpr const char* EQUIP_LAYOUT_PATH_INLAYLAYER = "0_UIEdit/equip_inlaylayer.layout";
inline constexpr const char* EQUIP_LAYOUT_PATH_ITEMTEXT = "0_UIEdit/equip_itemtext.layout";
inline constexpr const char* EQUIP_LAYOUT_PATH_WASHLAYER = "0_UIEdit/equip_washlayer.layout";
// The small i of iITEM belongs to the constant, while the file name is all in lower case. The
// string has to keep that form where file names are case-sensitive.
inline constexpr const char* EQUIP_LAYOUT_PATH_WASHLAYER_iITEM = "0_UIEdit/equip_washlayer_iitem.layout";
inline constexpr const char* EQUIP_LAYOUT_PATH_WASHTIPLAYER = "0_UIEdit/equip_washtiplayer.layout";
inline constexpr const char* FETE_SKY_LAYOUT_PATH = "0_UIEdit/fete_sky.layout";
inline constexpr const char* FIRENDCHATITEM_LAYOUT_PATH = "0_UIEdit/firendchatitem.layout";
inline constexpr const char* FIRENDCHATVIEW_LAYOUT_PATH = "0_UIEdit/firendchatview.layout";
inline constexpr const char* FIRENDVIEWITEM_LAYOUT_PATH = "0_UIEdit/firendviewitem.layout";
inline constexpr const char* FIRENDVIEW_LAYOUT_PATH = "0_UIEdit/firendview.layout";
inline constexpr const char* FISH_BAG_VIEW_LAYOUT_PATH = "0_UIEdit/fish_bag_view.layout";
inline constexpr const char* GUILD_APPLY_ITEM_LAYOUT_PATH = "0_UIEdit/guild_apply_item.layout";
inline constexpr const char* GUILD_BOSS_LAYOUT_PATH = "0_UIEdit/guild_boss.layout";
inline constexpr const char* GUILD_BOSS_ITEM_LAYOUT_PATH = "0_UIEdit/guild_boss_item.layout";
inline constexpr const char* GUILD_CHANGE_NAME_LAYOUT_PATH = "0_UIEdit/guild_change_name.layout";
inline constexpr const char* GUILD_CREATE_LAYOUT_PATH = "0_UIEdit/guild_create.layout";
inline constexpr const char* GUILD_EMAIL_LAYOUT_PATH = "0_UIEdit/guild_email.layout";
inline constexpr const char* GUILD_FETE_LAYOUT_PATH = "0_UIEdit/guild_fete.layout";
// The word animation stays in the file name, and the file lies directly in 0_UIEdit/. It is
// therefore not one of the effects that are found by joining ANIMATION_LAYOUT_PATH with a name.
inline constexpr const char* GUILD_HAND_CLICK_ANIMATION = "0_UIEdit/guild_hand_click_animation.layout";
inline constexpr const char* GUILD_INFO_LAYOUT_PATH = "0_UIEdit/guild_info.layout";
inline constexpr const char* GUILD_ITEM_LAYOUT_PATH = "0_UIEdit/guild_item.layout";
inline constexpr const char* GUILD_JOIN_LAYOUT_PATH = "0_UIEdit/guild_join.layout";
inline constexpr const char* GUILD_MEMBER_LAYOUT_PATH = "0_UIEdit/guild_member.layout";
inline constexpr const char* GUILD_MESSAGE_LAYOUT_PATH = "0_UIEdit/guild_message.layout";
inline constexpr const char* GUILD_OPERATE_BTN_LAYOUT_PATH = "0_UIEdit/guild_operate_btn.layout";
inline constexpr const char* GUILD_OPERATE_LAYOUT_PATH = "0_UIEdit/guild_operate.layout";
inline constexpr const char* GUILD_PLAYER_POCKET_LAYOUT_PATH = "0_UIEdit/guild_player_pocket.layout";
inline constexpr const char* GUILD_POCKET_OPEN_LAYOUT_PATH = "0_UIEdit/guild_pocket_open.layout";
// Without _PATH behind it the word layout stays in the file name, giving
// guild_red_pocket_layout.layout. The item below ends in _LAYOUT_PATH and loses the whole ending.
inline constexpr const char* GUILD_RED_POCKET_LAYOUT = "0_UIEdit/guild_red_pocket_layout.layout";
inline constexpr const char* GUILD_RED_POCKET_ITEM_LAYOUT_PATH = "0_UIEdit/guild_red_pocket_item.layout";
inline constexpr const char* GUILD_SEND_POCKET_LAYOUT_PATH = "0_UIEdit/guild_send_pocket.layout";
// Neither _LAYOUT nor _PATH marks this constant or some of the hand_art ones below. The extension
// in the value is what separates a layout such as HAND_ART_FISH_ITEM from a picture such as
// HAND_ART_FISH_IMG.
inline constexpr const char* HAND_ART_CHANGE_FACE_SKILL_ITEM =
    "0_UIEdit/hand_art_change_face_skill_item.layout";
inline constexpr const char* HAND_ART_CHANGE_FACE_SKILL_LEARN =
    "0_UIEdit/hand_art_change_face_skill_learn.layout";
inline constexpr const char* HAND_ART_EQUIP_COMPOSE_ITEM = "0_UIEdit/hand_art_equip_compose_item.layout";
inline constexpr const char* HAND_ART_FISH_ITEM = "0_UIEdit/hand_art_fish_item.layout";
inline constexpr const char* HAND_ART_FISH_ITEM_TIPS_PATH = "0_UIEdit/hand_art_fish_item_tips.layout";
inline constexpr const char* HAND_ART_ITEM_PATH = "0_UIEdit/hand_art_item.layout";
inline constexpr const char* HAND_ART_VIEW_LAYOUT_PATH = "0_UIEdit/hand_art_view.layout";
inline constexpr const char* HANG_LAYOUT_PATH_EXPEDITELAYER = "0_UIEdit/hang_expeditelayer.layout";
inline constexpr const char* HANG_LAYOUT_PATH_OFFDEPOT = "0_UIEdit/hang_offdepot.layout";
inline constexpr const char* HANG_LAYOUT_PATH_OFFHARVEST = "0_UIEdit/hang_offharvest.layout";
inline constexpr const char* HANG_LAYOUT_PATH_OFFLINE = "0_UIEdit/hang_offline.layout";
inline constexpr const char* HANG_LAYOUT_PATH_OFFLINEITEM = "0_UIEdit/hang_offlineitem.layout";
inline constexpr const char* HANG_LAYOUT_PATH_OFFSELECTITEM = "0_UIEdit/hang_offselectitem.layout";
// A file of its own beside hang_offlineitem and hang_offselectitem, so the prefix hang_ and the
// word item together don't identify one layout.
inline constexpr const char* HANG_ITEM_LAYOUT_PATH = "0_UIEdit/hang_item.layout";
inline constexpr const char* HEROACHIEVEMENTITEM_LAYOUT_PATH = "0_UIEdit/heroachievementitem.layout";
inline constexpr const char* HEROACHIEVEMENT_LAYOUT_PATH = "0_UIEdit/heroachievement.layout";
inline constexpr const char* HEROAPPRAISELAYER_LAYOUT_PATH = "0_UIEdit/heroappraiselayer.layout";
// Constant and file are both spelled with tiem at the end, so a search for names ending in item
// misses this one.
inline constexpr const char* HEROAPPRAISETIEM_LAYOUT_PATH = "0_UIEdit/heroappraisetiem.layout";
inline constexpr const char* HEROFRAMELAYER_LAYOUT_PATH_HEROFRAMELAYER =
    "0_UIEdit/heroframelayer_heroframelayer.layout";
inline constexpr const char* HEROGIFTCHECK_LAYOUT_PATH_HEROGIFTCHECK =
    "0_UIEdit/herogiftcheck_herogiftcheck.layout";
inline constexpr const char* HEROGIFTITEMLAYER_LAYOUT_PATH = "0_UIEdit/herogiftitemlayer.layout";
inline constexpr const char* HEROGIFTLAYER_LAYOUT_PATH_HEROGIFTLAYER =
    "0_UIEdit/herogiftlayer_herogiftlayer.layout";
inline constexpr const char* HEROINFOITEM_LAYOUT_PATH = "0_UIEdit/heroinfoitem.layout";
inline constexpr const char* HEROINFOLAYER_LAYOUT_PATH = "0_UIEdit/heroinfolayer.layout";
inline constexpr const char* HEROINFONAME_LAYOUT_PATH = "0_UIEdit/heroinfoname.layout";
// Differs from HEROINFOITEM by the word in the middle. The files heroinfoitem, heroinfooneitem,
// heroinfopreitem and heroinfotwoitem are four separate layouts.
inline constexpr const char* HEROINFOONEITEM_LAYOUT_PATH = "0_UIEdit/heroinfooneitem.layout";
inline constexpr const char* HEROINFOPREITEM_LAYOUT_PATH = "0_UIEdit/heroinfopreitem.layout";
inline constexpr const char* HEROINFOPRESTIGE_LAYOUT_PATH = "0_UIEdit/heroinfoprestige.layout";
inline constexpr const char* HEROINFOTWOITEM_LAYOUT_PATH = "0_UIEdit/heroinfotwoitem.layout";
inline constexpr const char* HEROLAYERITEM_LAYOUT_PATH_HEROLAYERITEM =
    "0_UIEdit/herolayeritem_herolayeritem.layout";
inline constexpr const char* HEROLAYER_LAYOUT_PATH_HEROLAYER = "0_UIEdit/herolayer_herolayer.layout";
inline constexpr const char* HEROLOTITEM_LAYOUT_PATH_HEROLOTITEM = "0_UIEdit/herolotitem_herolotitem.layout";
inline constexpr const char* HEROPEROERT_LAYOUT_PATH = "0_UIEdit/heroperoert.layout";
inline constexpr const char* HERORENAME_LAYOUT_PATH = "0_UIEdit/herorename.layout";
inline constexpr const char* HEROSKILLFRAME_LAYOUT_PATH = "0_UIEdit/heroskillframe.layout";
inline constexpr const char* HEROSKILLSTATE_LAYOUT_PATH = "0_UIEdit/heroskillstate.layout";
inline constexpr const char* HEROTITLELAYER_LAYOUT_PATH = "0_UIEdit/herotitlelayer.layout";
inline constexpr const char* HEROZIZHITIP_LAYOUT_PATH = "0_UIEdit/herozizhitip.layout";
inline constexpr const char* ITEMUSELAYER_LAYOUT_PATH_ITEMUSELAYER =
    "0_UIEdit/itemuselayer_itemuselayer.layout";
inline constexpr const char* LOADINGANIM_LAYOUT_PATH = "0_UIEdit/loadinganim.layout";
inline constexpr const char* LOADINGLAYER_LAYOUT_PATH = "0_UIEdit/loadinglayer.layout";
// The last word begins with a small l in the constant, and code has to write it that way because
// C++ names are case-sensitive. The file name is simply login_login.layout.
inline constexpr const char* LOGIN_LAYOUT_PATH_lOGIN = "0_UIEdit/login_login.layout";
inline constexpr const char* LOGIN_PROLOGUE_LAYOUT_PATH = "0_UIEdit/login_prologue.layout";
inline constexpr const char* MAILBOX_LAYOUT_PATH_MAILBOXLAYER = "0_UIEdit/mailbox_mailboxlayer.layout";
inline constexpr const char* MAILBOX_LAYOUT_PATH_MAILBOXLAYERITEM =
    "0_UIEdit/mailbox_mailboxlayeritem.layout";
inline constexpr const char* MAILBOX_LAYOUT_PATH_MAILBOXMATTERLAYER =
    "0_UIEdit/mailbox_mailboxmatterlayer.layout";
inline constexpr const char* MAINACTIVITYLAYER_LAYOUT_PATH = "0_UIEdit/mainactivitylayer.layout";
inline constexpr const char* MAINCHATLAYER_LAYOUT_PATH_MAINCHATLAYER =
    "0_UIEdit/mainchatlayer_mainchatlayer.layout";
// Has _PTH in the middle where its neighbours have _PATH, so a search for _LAYOUT_PATH doesn't
// list it.
inline constexpr const char* MAINDOWNLAYER_LAYOUT_PTH_MAINDOWNLAYER =
    "0_UIEdit/maindownlayer_maindownlayer.layout";
inline constexpr const char* MAINEXPLAYER_LAYOUT_PATH_MAINEXPLAYER =
    "0_UIEdit/mainexplayer_mainexplayer.layout";
inline constexpr const char* MAINVIEW_LAYOUT_PATH_MAINVIEW = "0_UIEdit/mainview_mainview.layout";
inline constexpr const char* MAINVIEW_TIMEBAG_LAYOUT_PATH = "0_UIEdit/mainview_timebag.layout";
// Lies directly in 0_UIEdit/ like GUILD_HAND_CLICK_ANIMATION, so joining its name to
// ANIMATION_LAYOUT_PATH would give a different path.
inline constexpr const char* MAIN_EXP_ANIMATION_PATH = "0_UIEdit/main_exp_animation.layout";
inline constexpr const char* MAIN_FUBEN_PROGRESS_VIEW = "0_UIEdit/main_fuben_progress_view.layout";
inline constexpr const char* MAIN_HANGLAYER_PATH = "0_UIEdit/main_hanglayer.layout";
inline constexpr const char* METHOD_LAYOUT_PATH_FIVELAYER = "0_UIEdit/method_fivelayer.layout";
inline constexpr const char* METHOD_LAYOUT_PATH_FIVELAYERITEM = "0_UIEdit/method_fivelayeritem.layout";
inline constexpr const char* METHOD_LAYOUT_PATH_FOURLAYER = "0_UIEdit/method_fourlayer.layout";
inline constexpr const char* METHOD_LAYOUT_PATH_HEADITEMLAY = "0_UIEdit/method_headitemlay.layout";
inline constexpr const char* METHOD_LAYOUT_PATH_ONELAYER = "0_UIEdit/method_onelayer.layout";
inline constexpr const char* METHOD_LAYOUT_PATH_ONELAYERDOWNITEM = "0_UIEdit/method_onelayerdownitem.layout";
inline constexpr const char* METHOD_LAYOUT_PATH_ONELAYERUPITEM = "0_UIEdit/method_onelayerupitem.layout";
inline constexpr const char* METHOD_LAYOUT_PATH_THREELAYER = "0_UIEdit/method_threelayer.layout";
inline constexpr const char* METHOD_LAYOUT_PATH_TROOPLAYER = "0_UIEdit/method_trooplayer.layout";
inline constexpr const char* METHOD_LAYOUT_PATH_TWOLAYER = "0_UIEdit/method_twolayer.layout";
inline constexpr const char* NOTICE_LAYOUT_PATH_NOTICE = "0_UIEdit/notice_notice.layout";
inline constexpr const char* NOTICE_LAYOUT_PATH_NOTICE_ITEM = "0_UIEdit/notice_notice_item.layout";
inline constexpr const char* NPC_DIALOG_LAYOUT_PATH = "0_UIEdit/npc_dialog.layout";
inline constexpr const char* NPC_HEADTOP_LAYOUT_PATH = "0_UIEdit/npc_headtop.layout";
inline constexpr const char* NPC_TOPBTN_LAYOUT_PATH = "0_UIEdit/npc_topbtn.layout";
inline constexpr const char* OTHER_ENTITY_PROBAR_PATH = "0_UIEdit/other_entity_probar.layout";
inline constexpr const char* PLAYERITEM_LAYOUT_PATH_PLAYERITEM = "0_UIEdit/playeritem_playeritem.layout";
// Several files end in _mainview: those of activityview, quest_item, questview and mainview
// itself. The part in front decides which layout is meant.
inline constexpr const char* QUESTVIEW_LAYOUT_PATH_MAINVIEW = "0_UIEdit/questview_mainview.layout";
inline constexpr const char* QUEST_ITEM_LAYOUT_PATH_MAINVIEW = "0_UIEdit/quest_item_mainview.layout";
inline constexpr const char* ROLEINFOLAYER_LAYOUT_PATH_ROLEINFOLAYER =
    "0_UIEdit/roleinfolayer_roleinfolayer.layout";
inline constexpr const char* SCENECHOOSEITEM_LAYOUT_PATH = "0_UIEdit/scenechooseitem.layout";
inline constexpr const char* SCENECHOOSE_LAYOUT_PATH = "0_UIEdit/scenechoose.layout";
inline constexpr const char* SEARCHEQUIPITEM_LAYOUT_PATH = "0_UIEdit/searchequipitem.layout";
inline constexpr const char* SEARCHFIREND_LAYOUT_PATH = "0_UIEdit/searchfirend.layout";
inline constexpr const char* SELECTROLE_LAYOUT_PATH_SELECTROLE = "0_UIEdit/selectrole_selectrole.layout";
inline constexpr const char* SERVER_LAYOUT_PATH_SERVER = "0_UIEdit/server_server.layout";
inline constexpr const char* SERVER_LAYOUT_PATH_SERVER_ITEM = "0_UIEdit/server_server_item.layout";
inline constexpr const char* SETTINGMUSIC_LAYOUT_PATH = "0_UIEdit/settingmusic.layout";
inline constexpr const char* SETTINGVIEW_LAYOUT_PATH = "0_UIEdit/settingview.layout";
inline constexpr const char* SHAREVIEW_LAYOUT_PATH = "0_UIEdit/shareview.layout";
inline constexpr const char* SHOP_CONFIRM_VIEW_LAYOUT_PATH = "0_UIEdit/shop_confirm_view.layout";
inline constexpr const char* SHOP_ITEM_LAYOUT_PATH = "0_UIEdit/shop_item.layout";
inline constexpr const char* SHOP_VIEW_LAYOUT_PATH = "0_UIEdit/shop_view.layout";
inline constexpr const char* SKILLBOOKITEMLAYER_LAYOUT_PATH = "0_UIEdit/skillbookitemlayer.layout";
inline constexpr const char* SKILLBOOKLAYER_LAYOUT_PATH = "0_UIEdit/skillbooklayer.layout";
inline constexpr const char* SKILLITEMLAYER_LAYOUT_PATH_SKILLITEMLAYER =
    "0_UIEdit/skillitemlayer_skillitemlayer.layout";
inline constexpr const char* SKILLLAYER_LAYOUT_PATH_SKILLLAYER = "0_UIEdit/skilllayer_skilllayer.layout";
inline constexpr const char* SKILLPRACTICEITEM_LAYOUT_PATH = "0_UIEdit/skillpracticeitem.layout";
inline constexpr const char* SKILLPRACTICELAYER_LAYOUT_PATH = "0_UIEdit/skillpracticelayer.layout";
inline constexpr const char* SKILLSTUDYONEITEM_LAYOUT_PATH = "0_UIEdit/skillstudyoneitem.layout";
inline constexpr const char* SKILLSTUDYTWOITEM_LAYOUT_PATH = "0_UIEdit/skillstudytwoitem.layout";
inline constexpr const char* SKILLSTUDY_LAYOUT_PATH = "0_UIEdit/skillstudy.layout";
inline constexpr const char* SMALLMAP_LAYOUT_PATH = "0_UIEdit/smallmap.layout";
inline constexpr const char* TASK_LAYOUT_PATH_MATERIAL_ITEM = "0_UIEdit/task_material_item.layout";
inline constexpr const char* TASK_LAYOUT_PATH_MATERIAL_LAYER = "0_UIEdit/task_material_layer.layout";
inline constexpr const char* TASK_LAYOUT_PATH_TASKITEM = "0_UIEdit/task_taskitem.layout";
inline constexpr const char* TASK_LAYOUT_PATH_TASKLAYER = "0_UIEdit/task_tasklayer.layout";
inline constexpr const char* TIANSHU_LAYOUT_PATH_TIANSHUITEM = "0_UIEdit/tianshu_tianshuitem.layout";
inline constexpr const char* TIANSHU_LAYOUT_PATH_TIANSHULAYER = "0_UIEdit/tianshu_tianshulayer.layout";
inline constexpr const char* TIANSHU_LAYOUT_PATH_TIANSHULEFTITEM = "0_UIEdit/tianshu_tianshuleftitem.layout";
inline constexpr const char* TIANSHU_LAYOUT_PATH_TIANSHURIGHTITEM =
    "0_UIEdit/tianshu_tianshurightitem.layout";
inline constexpr const char* TIP_LAYOUT_PATH_GET = "0_UIEdit/tip_get.layout";
// The 2 is plain text and not a number filled in later. tip_get and tip_get2 are two files, and a
// change to one doesn't reach the other.
inline constexpr const char* TIP_LAYOUT_PATH_GET2 = "0_UIEdit/tip_get2.layout";
inline constexpr const char* TIP_LAYOUT_PATH_LEFT_ITEM = "0_UIEdit/tip_left_item.layout";
inline constexpr const char* TIP_RECRUIT_LAYOUT_PATH = "0_UIEdit/tip_recruit.layout";
inline constexpr const char* TIP_THREE_LAYOUT_PATH = "0_UIEdit/tip_three.layout";
inline constexpr const char* UPGRADEVIEW_LAYOUT_PATH = "0_UIEdit/upgradeview.layout";
// Keeps the word layout in the file name, as GUILD_RED_POCKET_LAYOUT does, because no _PATH
// follows it. The value is villa_builduplayer_layout.layout, with the word once in the name and
// once as the extension.
inline constexpr const char* VILLA_BUILDUPLAYER_LAYOUT = "0_UIEdit/villa_builduplayer_layout.layout";
inline constexpr const char* VILLA_CIRLELAYER_LAYOUT_PATH = "0_UIEdit/villa_cirlelayer.layout";
inline constexpr const char* VILLA_GROCERYITEM_LAYOUT_PATH = "0_UIEdit/villa_groceryitem.layout";
inline constexpr const char* VILLA_GROCERYLAYER_LAYOUT_PATH = "0_UIEdit/villa_grocerylayer.layout";
inline constexpr const char* VILLA_HOUSE_ITEM_LAYOUT_PATH = "0_UIEdit/villa_house_item.layout";
inline constexpr const char* VILLA_HOUSE_LAYER_LAYOUT_PATH = "0_UIEdit/villa_house_layer.layout";
inline constexpr const char* VILLA_KNIGHT_ITEM_LAYOUT_PATH = "0_UIEdit/villa_knight_item.layout";
inline constexpr const char* VILLA_KNIGHT_SKILL_LAYOUT_PATH = "0_UIEdit/villa_knight_skill.layout";
inline constexpr const char* VILLA_QUEST_LAYER_LAYOUT_PATH = "0_UIEdit/villa_quest_layer.layout";
inline constexpr const char* VILLA_QUEST_QUEST_ITEM_LAYOUT_PATH = "0_UIEdit/villa_quest_quest_item.layout";
// Spelled quset in the constant and in the file, next to names with villa_quest. A search for that
// prefix passes over it, and correcting the string alone would point to another file.
inline constexpr const char* VILLA_QUSET_BIGITEM_LAYOUT_PATH = "0_UIEdit/villa_quset_bigitem.layout";
// Writes selectknightlayer as one word and keeps layout in the file name.
// VILLA_SELECT_KNIGHT_LAYOUT_PATH below, with its underscore, is another file despite the similar
// name.
inline constexpr const char* VILLA_SELECTKNIGHTLAYER_LAYOUT =
    "0_UIEdit/villa_selectknightlayer_layout.layout";
inline constexpr const char* VILLA_SELECT_KNIGHT_LAYOUT_PATH = "0_UIEdit/villa_select_knight.layout";
inline constexpr const char* VILLA_SELECT_KNIGHT_ITEN = "0_UIEdit/villa_select_knight_iten.layout";
inline constexpr const char* VILLA_SETTLELAYER_LAYOUT_PATH = "0_UIEdit/villa_settlelayer.layout";
inline constexpr const char* VILLA_SMITHYITEM_LAYOUT_PATH = "0_UIEdit/villa_smithyitem.layout";
inline constexpr const char* VILLA_SMITHYLAYER_LAYOUT_PATH = "0_UIEdit/villa_smithylayer.layout";
inline constexpr const char* VILLA_STAGEITEMVIEW_LAYOUT_PATH = "0_UIEdit/villa_stageitemview.layout";
inline constexpr const char* VILLA_STAGELAYER_LAYOUT_PATH = "0_UIEdit/villa_stagelayer.layout";
inline constexpr const char* VILLA_STAGESENDITEM_LAYOUT = "0_UIEdit/villa_stagesenditem_layout.layout";
// Ends like VILLA_STAGESENDITEM_LAYOUT above and differs from it only by knight in place of item.
// Both keep _layout before the extension.
inline constexpr const char* VILLA_STAGESENDKNIGHT_LAYOUT = "0_UIEdit/villa_stagesendknight_layout.layout";
inline constexpr const char* VILLA_TIMELAYER_CBS_PATH = "0_UIEdit/villa_timelayer_cbs.layout";
inline constexpr const char* WEAPON_MASTERY_LAYOUT_PATH = "0_UIEdit/weapon_mastery.layout";
inline constexpr const char* WEAPON_MASTERY_ITEM_PATH = "0_UIEdit/weapon_mastery_item.layout";

}  // namespace ResDefine
