// The keys of the global event bus, and of the private ones of map entities.
//
// Nearly every file includes this one, so payloads are only declared here. Each is defined once, in the
// `…Events.h` of the feature that handles it; events that one handler treats alike share their payload:
//   struct EventType::PackQueryItem { ... };
// UnusedEvents.inc has further names. An event of neither list is added in its feature's folder, with
// `FEATURE_EVENT`.
#pragma once

#include "app/managers/Event.h"

namespace EventType {

// Declared here, defined in EventType.cpp: a thousand definitions would cost every file a tenth of a second.
#ifndef EVENT
#define EVENT(NAME, Payload) \
  struct Payload;            \
  extern const Event<Payload> NAME
#endif

// Application state
EVENT(APP_ENTER_BACKGROUND, AppEnterBackground);
// The id is FIRST_EVENT plus the line of the declaration in this header, and blank lines and
// comments count too. A blank line and a heading separate this event from PUBLIC_MODULE_OPENED, so
// their ids are 3 apart. Adding or removing a line shifts the ids of the events below it, so an id
// holds for one build and must not be saved.
EVENT(APP_ENTER_FOREGROUND, AppEnterForeground);

// Modules, views, windows, prompts, red points, guide trigger and scene loading
EVENT(PUBLIC_MODULE_OPENED, PublicModuleOpened);
// Each declaration needs a line of its own. Two on the same line would get the same id, since
// nothing but the line tells the ids apart.
EVENT(PUBLIC_MODULE_CLOSED, PublicModuleClosed);
EVENT(PUBLIC_MODULE_OPENING, PublicModuleOpening);
// Word order tells the module events apart: PUBLIC_OPEN_MODULE is neither PUBLIC_MODULE_OPENED nor
// PUBLIC_MODULE_OPENING. The payload types differ likewise.
EVENT(PUBLIC_OPEN_MODULE, PublicOpenModule);
EVENT(PUBLIC_CLOSE_MODULE, PublicCloseModule);
EVENT(PUBLIC_WINDOW_DEL_TAB, PublicWindowDelTab);
EVENT(PUBLIC_WINDOW_TAB_WARNING, PublicWindowTabWarning);
EVENT(PUBLIC_WINDOW_TAB_JUMP, PublicWindowTabJump);
// Three keys of this group name a red mark: this one, PUBLIC_RED_POINT_SET and
// PUBLIC_RED_POINT_UPDATE. Each has its own id and payload, so none stands in for another.
// DAILY_TARGET_RED_DOT further down is separate again.
EVENT(PUBLIC_RED_DOT, PublicRedDot);
EVENT(PUBLIC_CIRCLE_EFFECT, PublicCircleEffect);
EVENT(PUBLIC_ADD_PROMPT, PublicAddPrompt);
EVENT(PUBLIC_REMOVE_PROMPT, PublicRemovePrompt);
// Opening and closing have a payload type each, here and in the pairs below, so one side can gain
// a field without touching the other.
EVENT(PUBLIC_OPEN_WINDOW_LAYER, PublicOpenWindowLayer);
EVENT(PUBLIC_CLOSE_WINDOW_LAYER, PublicCloseWindowLayer);
EVENT(PUBLIC_SHOW_NODE_TIP, PublicShowNodeTip);
EVENT(PUBLIC_REMOVE_NODE_TIP, PublicRemoveNodeTip);
EVENT(PUBLIC_OPEN_VIEW, PublicOpenView);
EVENT(PUBLIC_CLOSE_VIEW, PublicCloseView);
EVENT(PUBLIC_VIEW_UPDATE, PublicViewUpdate);
EVENT(PUBLIC_RED_POINT_SET, PublicRedPointSet);
EVENT(PUBLIC_RED_POINT_UPDATE, PublicRedPointUpdate);
// The payload is an incomplete type here. Code that only names a key can do with this header, but
// code that builds a payload or reads its fields must include the header that defines the struct.
EVENT(GAME_GUIDE_CHECK, GameGuideCheck);
EVENT(LOAD_SCENE_START, LoadSceneStart);
EVENT(LOAD_SCENE_COMPLETE, LoadSceneComplete);
// The macro turns the name into the text of the event, so a changed spelling changes that text as
// well as every use. The payload name is passed separately and does not follow by itself.
EVENT(ENTER_DUNGON, EnterDungon);

// Connection and login
EVENT(SESSION_CONNECT_SUCCESS, SessionConnectSuccess);
EVENT(SESSION_CONNECT_FAILED, SessionConnectFailed);
EVENT(SESSION_CONNECT_HEARTBEAT, SessionConnectHeartbeat);
EVENT(LOGIN_SHOW_TIPS, LoginShowTips);
// This event and the next are not the two outcomes of one step: this one names the login server,
// the next one the game server.
EVENT(LOGIN_LOGIN_SERVER_FAILED, LoginLoginServerFailed);
EVENT(LOGIN_LOGIN_GAME_SERVER_SUCCESS, LoginLoginGameServerSuccess);
EVENT(LOGIN_ENTER_VIEW, LoginEnterView);
EVENT(LOGIN_RECOMMEND_SERVER_UPDATED, LoginRecommendServerUpdated);
EVENT(LOGIN_SERVER_LIST_UPDATED, LoginServerListUpdated);
// LOGIN_COMMON, LOGIN_REGISTER_COMMON and LOGIN_BIND_CODE_COMMON share an ending but not a
// payload, so they are three types to a handler.
EVENT(LOGIN_COMMON, LoginCommon);
EVENT(LOGIN_REGISTER_COMMON, LoginRegisterCommon);
EVENT(LOGIN_BIND_CODE_COMMON, LoginBindCodeCommon);
EVENT(LOGIN_DELETE_ROLE, LoginDeleteRole);

// Back-end requests and channel login
EVENT(LOGIN_HTTP_GET_ENTRANCE_INFO, LoginHttpGetEntranceInfo);
// The server list also has LOGIN_SERVER_LIST_UPDATED in the group above, as the recommended server
// has both LOGIN_HTTP_RECOMMEND_SRV and LOGIN_RECOMMEND_SERVER_UPDATED. The HTTP keys stand with
// the back-end requests.
EVENT(LOGIN_HTTP_SERVERLIST, LoginHttpServerlist);
EVENT(LOGIN_HTTP_UPDATE_LOGIN_INFO, LoginHttpUpdateLoginInfo);
EVENT(LOGIN_HTTP_NOTICE, LoginHttpNotice);
EVENT(LOGIN_HTTP_RECOMMEND_SRV, LoginHttpRecommendSrv);
EVENT(LOGIN_HTTP_REGISTER, LoginHttpRegister);
// Binding a phone, unbinding it and finding a password have two keys each, one of them ending in
// _CODE. Changing a password has a single key.
EVENT(LOGIN_HTTP_PHONE_BIND_CODE, LoginHttpPhoneBindCode);
EVENT(LOGIN_HTTP_PHONE_BIND, LoginHttpPhoneBind);
EVENT(LOGIN_HTTP_PHONE_UNBIND_CODE, LoginHttpPhoneUnbindCode);
EVENT(LOGIN_HTTP_PHONE_UNBIND, LoginHttpPhoneUnbind);
EVENT(LOGIN_HTTP_CHECK_BIND, LoginHttpCheckBind);
EVENT(LOGIN_HTTP_CHECK_ACCOUNT_VALID, LoginHttpCheckAccountValid);
EVENT(LOGIN_HTTP_FIND_PASSWORD, LoginHttpFindPassword);
EVENT(LOGIN_HTTP_FIND_PASSWORD_CODE, LoginHttpFindPasswordCode);
EVENT(LOGIN_HTTP_CHANGE_PASSWORD, LoginHttpChangePassword);
EVENT(LOGIN_SDK_INIT_SUCCESS, LoginSdkInitSuccess);
EVENT(LOGIN_SDK_LOGIN_SUCCESS, LoginSdkLoginSuccess);
// A cancelled channel login has a key of its own, so code that waits for the login to end has this
// one to watch besides LOGIN_SDK_LOGIN_SUCCESS.
EVENT(LOGIN_SDK_LOGIN_CANCELED, LoginSdkLoginCanceled);
EVENT(LOGIN_SDK_REGISTER_SUCCESS, LoginSdkRegisterSuccess);

// Main interface and activity icons
EVENT(MAIN_UI_UPDATE_VISIBLE, MainUiUpdateVisible);
EVENT(MAIN_UI_SHOW_WARNING, MainUiShowWarning);
EVENT(MAIN_UI_SHOW_EXITCOPY, MainUiShowExitcopy);
EVENT(ACTIVITY_ICON_TAPPED, ActivityIconTapped);
EVENT(ACTIVITY_ICON_HIDE_SHOW, ActivityIconHideShow);
EVENT(ACTIVITY_ICON_COUNT_DOWN_FINISH, ActivityIconCountDownFinish);
EVENT(ACTIVITY_ICON_ADD, ActivityIconAdd);
// The definitions are constinit, so the events are ready before any dynamic initialization. A
// static object of another source file can use one in its constructor without depending on the
// order of initialization.
EVENT(ACTIVITY_ICON_COUNT_DOWN, ActivityIconCountDown);
EVENT(ACTIVITY_ICON_REMOVE, ActivityIconRemove);

// Skill bar, notice icons and main-screen modes
EVENT(SKILL_LEARN_SKILL_REQ, SkillLearnSkillReq);
EVENT(SKILL_UPGRADE_SKILL_REQ, SkillUpgradeSkillReq);
EVENT(SKILL_ROLE_SKILL_DATA_INITED, SkillRoleSkillDataInited);
EVENT(SKILL_UPDATE_SKILL_AT_INDEX, SkillUpdateSkillAtIndex);
EVENT(SKILL_BTN_TAPPED, SkillBtnTapped);
EVENT(SKILL_BTN_START_CD, SkillBtnStartCd);
EVENT(SKILL_BTN_CLEAR_CD, SkillBtnClearCd);
// The TIP_ICON_ keys are the notice icons; the TIP_INFO_ keys under the exclamation-mark tips are
// others. TIP_ICON_ADD and TIP_INFO_ADD are easy to mix up.
EVENT(TIP_ICON_ADD, TipIconAdd);
EVENT(TIP_ICON_BLINK, TipIconBlink);
EVENT(TIP_ICON_TAPPED, TipIconTapped);
EVENT(TIP_ICON_HIDE, TipIconHide);
EVENT(MAIN_SCREEN_SWITCH_MODE, MainScreenSwitchMode);
// The payload repeats the spelling of the key, and its definition must too: struct
// EventType::MainUpateFubenProgress compiles only because that very name is declared here.
EVENT(MAIN_UPATE_FUBEN_PROGRESS, MainUpateFubenProgress);
EVENT(JOYSTICK_MOVE_BEGAN, JoystickMoveBegan);
EVENT(JOYSTICK_MOVE_END, JoystickMoveEnd);
// This key starts like the MAIN_UI_ ones of the group above. Its place in the list affects nothing
// but its id.
EVENT(MAIN_UI_ON_SHOW, MainUiOnShow);
EVENT(PLAYER_OPEN_VIEW, PlayerOpenView);

// Quest tracker
EVENT(TASK_TRACE_UPDATE, TaskTraceUpdate);
EVENT(TASK_TRACE_TABBAR_CHANGE, TaskTraceTabbarChange);
EVENT(TASK_TRACE_PANEL_VISIBLE, TaskTracePanelVisible);
EVENT(TASK_TRACE_UPDATE_FINISHED, TaskTraceUpdateFinished);
EVENT(TASK_TRACE_CLICK, TaskTraceClick);
EVENT(TASK_TRACE_HANG_UP, TaskTraceHangUp);
EVENT(TASK_TRACE_MAIN_EFFECT, TaskTraceMainEffect);
EVENT(TASK_DIALOG_CLEAR, TaskDialogClear);
EVENT(TASK_DIALOG_FULL_SCREEN_CHANGE, TaskDialogFullScreenChange);
EVENT(TASK_DIALOG_FULL_SCREEN_CANCLE, TaskDialogFullScreenCancle);

// Character panel
EVENT(PLAYER_INFO, PlayerInfo);
// The character panel uses this key and PLAYER_EQUIP_SHOW, while PLAYER_EQUIP_UPDATED is listed
// with the character state.
EVENT(PLAYER_EQUIP_INFO, PlayerEquipInfo);
EVENT(PLAYER_EQUIP_SHOW, PlayerEquipShow);

// Bag contents and item counts
EVENT(ITEM_CELL_TAPPED, ItemCellTapped);
EVENT(PACK_BACK_PACK_CAPACITY_NOT_ENOUGH, PackBackPackCapacityNotEnough);
// PACK_UPDATE carries PackUpdate, whereas PACK_UPDATE_BACK and PACK_UPDATE_ROLE carry PackUpdated.
// The final letter makes another type, and the two cannot be exchanged.
EVENT(PACK_UPDATE, PackUpdate);
EVENT(PACK_INFO, PackInfo);
EVENT(PACK_INFO_MERGER, PackInfoMerger);
// The _BACK and _ROLE events share PackInited here and PackUpdated below. Declaring a struct again
// is legal, so the macro needs no special case for it. Keys that share a payload have the same C++
// type, though, so the compiler does not notice if one is used for the other; only the key tells
// which of them is meant.
EVENT(PACK_INITED_BACK, PackInited);
EVENT(PACK_UPDATE_BACK, PackUpdated);
EVENT(PACK_INITED_ROLE, PackInited);
EVENT(PACK_UPDATE_ROLE, PackUpdated);
// The lower-case t in these four names is part of the key, so a case-sensitive search for
// PACK_ITEM_AMOUNT misses them. Ten events share PackItemAmount: four spelled like this, five more
// in this group and PACK_ITEM_AMOUNT_UPGRADE_WEDDINGRING far below. A new field in that struct
// reaches the handlers of all ten.
EVENT(PACK_ITEM_AMOUNt_EQUIP_STRENGTH_THONE, PackItemAmount);
EVENT(PACK_ITEM_AMOUNt_EQUIP_PROMOTION_MATERIAL, PackItemAmount);
EVENT(PACK_ITEM_AMOUNt_EQUIP_RUNE, PackItemAmount);
EVENT(PACK_ITEM_AMOUNt_EQUIP_EMBED_MATERIAL, PackItemAmount);
// This one stands among the amount events but has its own payload, so a handler of PackItemAmount
// cannot take it.
EVENT(PACK_ITEM_REPAIR_EQUIP, PackItemRepairEquip);
EVENT(PACK_ITEM_AMOUNT_RLAYER_RENAME, PackItemAmount);
EVENT(PACK_ITEM_AMOUNT_OFFLINE_HANGUP_CLOCK, PackItemAmount);
EVENT(PACK_ITEM_AMOUNT_PICTURE_DEED, PackItemAmount);
EVENT(PACK_ITEM_AMOUNT_WEDDING_FIRE, PackItemAmount);
EVENT(PACK_ITEM_AMOUNT_TITLE_ITEM, PackItemAmount);

// Character state
EVENT(PLAYER_COMBAT_UPDATED, PlayerCombatUpdated);
EVENT(PLAYER_LEVEL_UPDATED, PlayerLevelUpdated);
// PLAYER_FIGHT_MODE_UPDATED and PLAYER_FIGHTING_UPDATED are separate keys with separate payloads,
// however close the names.
EVENT(PLAYER_FIGHT_MODE_UPDATED, PlayerFightModeUpdated);
EVENT(PLAYER_FIGHTING_UPDATED, PlayerFightingUpdated);
EVENT(PLAYER_LIFE_UPDATED, PlayerLifeUpdated);
EVENT(PLAYER_EQUIP_UPDATED, PlayerEquipUpdated);
EVENT(PLAYER_EXP_UPDATED, PlayerExpUpdated);
EVENT(PLAYER_TITLE_UPDATED, PlayerTitleUpdated);
EVENT(PLAYER_VIP_UPDATED, PlayerVipUpdated);
EVENT(PLAYER_EXP_ADD_UPDATED, PlayerExpAddUpdated);
EVENT(PLAYER_KILL_VALUE_UPDATED, PlayerKillValueUpdated);
// The other names of this group end in UPDATED, this one in UPDATE. AVATAR_NAME_UPDATE is the one
// for other players' figures.
EVENT(PLAYER_NAME_UPDATE, PlayerNameUpdate);

// Bag requests, head photo and item menu
EVENT(PACK_ITEM_USE, PackItemUse);
EVENT(PACK_ITEM_DRESS, PackItemDress);
EVENT(PACK_ITEM_RECYCLE, PackItemRecycle);
EVENT(PACK_ITEM_SELL, PackItemSell);
EVENT(PACK_MERGE, PackMerge);
EVENT(PACK_SPLIT, PackSplit);
EVENT(PACK_MOVE, PackMove);
EVENT(PACK_OPEN_SLOT, PackOpenSlot);
EVENT(PACK_ONE_KEY_USE, PackOneKeyUse);
EVENT(PACK_MOVE_BAG, PackMoveBag);
// A _REQ or _RES ending is only part of a name. The macro declares requests and replies alike, and
// nothing here ties a reply to its request, as with CUSTOM_PHOTO_UPLOAD_REQ and
// CUSTOM_PHOTO_UPLOAD_RES below.
EVENT(PACK_ITEM_VIP_LEFT_TIME_RES, PackItemVipLeftTimeRes);
EVENT(PACK_QUERY_ITEM, PackQueryItem);
EVENT(CUSTOM_PHOTO_UPLOAD_REQ, CustomPhotoUploadReq);
EVENT(CUSTOM_PHOTO_UPLOAD_RES, CustomPhotoUploadRes);
EVENT(MANU_ITEM_TIP, ManuItemTip);

// Currencies and VIP level
EVENT(MONEY_GOLD_BIND_UPDATED, MoneyUpdated);
// Ten currency events share MoneyUpdated, so one handler function or one array of keys can serve
// them all. Each is still a key of its own with its own id.
EVENT(MONEY_DIAMOND_UPDATED, MoneyUpdated);
EVENT(MONEY_DIAMOND_BIND_UPDATED, MoneyUpdated);
EVENT(MONEY_HONOUR, MoneyUpdated);
EVENT(MONEY_MERITEX, MoneyUpdated);
EVENT(MONEY_REPUTATION, MoneyUpdated);
EVENT(MONEY_NIMBUS, MoneyUpdated);
EVENT(MONEY_PET_EXP, MoneyUpdated);
// This event has its own payload and does not fit among the MoneyUpdated keys around it. The same
// goes for MONEY_COPYCRYSTAL and MONEY_COPYENERGY, which are listed with the dungeons.
EVENT(MONEY_DIAMOND_NOT_ENOUGH, MoneyDiamondNotEnough);
EVENT(MONEY_ARENA, MoneyUpdated);
EVENT(MONEY_CREDIT, MoneyUpdated);

// Rankings
EVENT(RANK_GET_RANK_DATA_RES, RankGetRankDataRes);

// Mall
EVENT(MALL_QUICK_BUY, MallQuickBuy);
EVENT(MALL_QUICK_SHOP, MallQuickShop);
EVENT(MALL_RECHARGE, MallRecharge);

// Chat
EVENT(CHAT_MSG, ChatMsg);
EVENT(CHAT_CHANNEL, ChatChannel);
EVENT(CHAT_SET_POS, ChatSetPos);
EVENT(CHAT_SET_EMJOY, ChatSetEmjoy);
// Several keys open some part of the chat: this one, OPEN_CHAT_PANEL and OPEN_PRIVATE_CHATVIEW in
// this group, COMBAT_OPEN_CHAT and MAINUI_OPEN_CHAT_IME in later ones. Each has its own payload.
EVENT(OPEN_CHAT_VIEW, OpenChatView);
EVENT(CLOSE_CHAT_VIEW, CloseChatView);
// A search for CHAT_ does not find this key, and its payload, CahtTargetChange, has the same
// spelling.
EVENT(CAHT_TARGET_CHANGE, CahtTargetChange);
EVENT(CHAT_PLAY_VOICE_MSG, ChatPlayVoiceMsg);
EVENT(PRIVATE_CHANNEL_CHANGE, PrivateChannelChange);
EVENT(CHAT_MESSAGE_UPDATE, ChatMessageUpdate);
EVENT(CHAT_SEND_MESSAGE, ChatSendMessage);
EVENT(OPEN_CHAT_PANEL, OpenChatPanel);
EVENT(UPDATE_COMMONLANGUAGE, UpdateCommonlanguage);
// CHAT_AUTO_INPUT_MESSAGE below is a separate key, not a variant of this one that a flag selects.
EVENT(CHAT_INPUT_MESSAGE, ChatInputMessage);
EVENT(CHAT_ICON_TAPPED, ChatIconTapped);
EVENT(CHAT_THROW_DICE, ChatThrowDice);
EVENT(CHAT_SEND_POSITION, ChatSendPosition);
EVENT(CHAT_RECEIVE_MESSAGE, ChatReceiveMessage);
EVENT(SHOW_NOTIFICATION_FLAG, ShowNotificationFlag);
EVENT(OPEN_PRIVATE_CHATVIEW, OpenPrivateChatview);
EVENT(CHAT_SEND_SPEECH_MESSAGE, ChatSendSpeechMessage);
EVENT(UPDATE_CHAT_VIEW, UpdateChatView);
EVENT(CHAT_SWITCH_CHANNEL, ChatSwitchChannel);
EVENT(CHAT_LEAVE_GUILD_PUSHDOWN, ChatLeaveGuildPushdown);
EVENT(CHAT_UPDATE_VOICE_STATE, ChatUpdateVoiceState);
EVENT(CHAT_AUTO_INPUT_MESSAGE, ChatAutoInputMessage);
EVENT(CHAT_GET_MAP_PLAYERINFO, ChatGetMapPlayerinfo);
// The broadcasts have a similar key, MSG_REMOVE_BROADCAST, with another payload.
EVENT(CHAT_REMOVE_BROADCAST, ChatRemoveBroadcast);

// Equipment
EVENT(EQUIPMENT_EQUIPPANEL_TAPPED, EquipmentEquippanelTapped);
EVENT(EQUIPMENT_STRENGTHEN, EquipmentStrengthen);
// AlertType has a constant of the same name, which is a storage key, and so it is with
// MARRY_INVITE_STATUS. The namespaces keep them apart; a file that opened both with
// using-directives would find the bare name ambiguous.
EVENT(EQUIPMENT_CULTIVATE, EquipmentCultivate);
EVENT(EQUIPMENT_EMBED, EquipmentEmbed);

// Tooltips
EVENT(TOOLTIP_UPDATE, TooltipUpdate);

// Broadcasts and rolling messages
EVENT(MSG_REMOVE_BROADCAST, MsgRemoveBroadcast);

// Friends
EVENT(FRIEND_APPLY_FRIEND, FriendApplyFriend);
// The friends have a second set of events much further down, where most names are spelled FIREND.
// Blacklisting, for example, has this key and ADDBLACK_FIREND, and neither is an alias of the
// other.
EVENT(FRIEND_ADD_IN_BACK_LIST, FriendAddInBackList);
EVENT(FRIEND_SHOW_LOCATION_SETTING, FriendShowLocationSetting);

// Guild
EVENT(GUILD_LAYER_JUMP, GuildLayerJump);
EVENT(GUILD_OPEN_BOSS_EVENT, GuildOpenBossEvent);
// A name can be declared once only. A second line with the same name and payload would pass in
// this header but be a redefinition in EventType.cpp; with another payload it would fail in every
// file that includes this one.
EVENT(GUILD_PARTY_MAIN_UI_PANEL_SHOW, GuildPartyMainUiPanelShow);
EVENT(GUILD_PARTY_ENV_UPDATE, GuildPartyEnvUpdate);

// Tasks: hand-in, availability, auto-path, daily and escort tasks
EVENT(TASK_TALK_TO_NPC, TaskTalkToNpc);
EVENT(TASK_DAILY_HANG_UP_CHANGE, TaskDailyHangUpChange);
EVENT(TASK_TRANSIT_ACTIVITY, TaskTransitActivity);

// Focus
EVENT(FOCUSMANAGE_CHANGE, FocusmanageChange);

// Estate (first generation)
EVENT(MANOR_OTHER_OPEN_MANOR_EVENT, ManorOtherOpenManorEvent);
// The estate has two sets of events, the MANOR_ ones here and the VILLA_ ones of the later
// generation.
EVENT(MANOR_OPEN_INNER_MODULE_EVENT, ManorOpenInnerModuleEvent);

// Small map
EVENT(SMALL_MAP_JUMP_TO_MAP, SmallMapJumpToMap);

// Daily activeness targets
EVENT(DAILY_TARGET_UPDATE, DailyTargetUpdate);
EVENT(DAILY_TARGET_MAIN_UI_EFFECT, DailyTargetMainUiEffect);
EVENT(DAILY_TARGET_RED_DOT, DailyTargetRedDot);
EVENT(DAILY_TARGET_OPEN_STRONG_WIN, DailyTargetOpenStrongWin);
EVENT(DAILY_TARGET_GROW_UPDATE, DailyTargetGrowUpdate);

// Dungeons: entry, rescue, encounter dungeons and defence
EVENT(SHOW_COPY_ENTRANCE, ShowCopyEntrance);
// Two letters separate this key from SHOW_COPY_ENTRANCE above. They are different events with
// different payloads.
EVENT(SHOWED_COPY_ENTRANCE, ShowedCopyEntrance);
EVENT(ENTER_COPY, EnterCopy);
EVENT(EXIT_COPY, ExitCopy);
EVENT(ENTER_SCENE, EnterScene);
// In the five FUBEN_REQ_ names the REQ follows the prefix, so a search for names that end in _REQ
// misses them.
EVENT(FUBEN_REQ_RESUCE_PEP, FubenReqResucePep);
EVENT(FUBEN_REQ_ENTER_QIYUFUBEN, FubenReqEnterQiyufuben);
EVENT(FUBEN_REQ_QIYU_YIRONG, FubenReqQiyuYirong);
EVENT(FUBEN_REQ_QIYU_SUBITEM, FubenReqQiyuSubitem);
EVENT(FUBEN_REQ_SELECT_ANSWER, FubenReqSelectAnswer);
EVENT(MONEY_COPYCRYSTAL, MoneyCopycrystal);
EVENT(COPY_SHOW_EXIT_ALERT, CopyShowExitAlert);
// OPEN_COPY_VIEW, far below, is another key, and so are ENTER_COPY and ENTER_SCENE above.
EVENT(OPEN_COPY, OpenCopy);

// Story dungeons: energy and sweeping
EVENT(MONEY_COPYENERGY, MoneyCopyenergy);
EVENT(COPY_SWEEP_OVER_NOTITY, CopySweepOverNotity);
EVENT(COPY_SWEEP_CLOSE_PANEL, CopySweepClosePanel);

// Tower
EVENT(MAGIC_TOWER_OPEN_REWARD_WINDOW, MagicTowerOpenRewardWindow);

// Constellation
EVENT(GALAXY_GET, GalaxyGet);

// Settings
EVENT(SETTING_SAVE_SETTING_REQ, SettingSaveSettingReq);
// This is the counterpart by name of SETTING_SAVE_SETTING_REQ. The later settings events start
// with SETTINF_, which a search for SETTING_ does not find.
EVENT(SETTING_SAVE_SETTING_RES, SettingSaveSettingRes);
EVENT(SETTING_SET_ADVANCE_SHIELD_REQ, SettingSetAdvanceShieldReq);

// Hang-up
EVENT(AUTO_FIGHT_START, AutoFightStart);
EVENT(AUTO_FIGHT_STOP, AutoFightStop);
EVENT(AUTO_FIGHT_HANGUP_TYPE_CHANGED, AutoFightHangupTypeChanged);
EVENT(AUTO_FIGHT_UPDATE_RANGE_CENTER, AutoFightUpdateRangeCenter);
// Hang-up is spelled in several ways: HANGUP in AUTO_FIGHT_HANGUP_TYPE_CHANGED, HUANGUP here and
// in the next name, HAANGUP in AUTO_GETHAANGUP_INFO, and HANG_UP in the task events. To find them
// all, search for each.
EVENT(AUTO_HUANGUP_GAIN_EVENT, AutoHuangupGainEvent);
EVENT(AUTO_HUANGUP_FORCE_VISIBLE_EVENT, AutoHuangupForceVisibleEvent);
EVENT(AUTO_GETHAANGUP_INFO, AutoGethaangupInfo);
EVENT(AUTO_UPLOADDATA, AutoUploaddata);
EVENT(AUTO_GETLOADDATA, AutoGetloaddata);
EVENT(AUTO_SPEEDUP, AutoSpeedup);
EVENT(AUTO_AWARD_GET, AutoAwardGet);

// Teams
EVENT(OPEN_TEAM_MODULE_EVENT, OpenTeamModuleEvent);
EVENT(TEAM_INVITE_PLAYER_EVENT, TeamInvitePlayerEvent);
EVENT(TEAM_APPLY_TEAM_EVENT, TeamApplyTeamEvent);

// Bosses
EVENT(BOSS_MAP_GOTO_AND_STAY, BossMapGotoAndStay);
EVENT(BOSS_LAVAL_BOSS_HIDE_ACTIVITY, BossLavalBossHideActivity);
EVENT(BOSS_LAVAL_BOSS_HIDE_BLOOD, BossLavalBossHideBlood);

// Mail
EVENT(MAIL_READ_SEND_EVENT, MailReadSendEvent);
EVENT(MAIL_DELETE_MAIL_EVENT, MailDeleteMailEvent);
EVENT(MAIL_TAKE_ATTACHMENT_EVENT, MailTakeAttachmentEvent);
EVENT(MAIL_TAKE_ALL_ATTACHMENT_EVENT, MailTakeAllAttachmentEvent);

// Titles
EVENT(TITLE_UPGRADE, TitleUpgrade);

// Exclamation-mark tips
EVENT(TIP_UPDATE_NUMBER, TipUpdateNumber);
EVENT(TIP_INFO_ADD, TipInfoAdd);
EVENT(TIP_INFO_REMOVE, TipInfoRemove);
EVENT(TIP_INFO_VISIBLE, TipInfoVisible);

// Resource loading before a window
EVENT(LOAD_RESOURCE_BEFORE_SHOW_WINDOW, LoadResourceBeforeShowWindow);

// Meditation
EVENT(MEDITATE_OPERATE_TYPE_EVENT, MeditateOperateTypeEvent);
EVENT(MEDITATE_INVITE_PLAYER_EVENT, MeditateInvitePlayerEvent);
EVENT(MEDITATE_REPLY_PLAYER_EVENT, MeditateReplyPlayerEvent);
// ZAZEN_ and MEDITATE_ names stand together in this group, and MAP_GOTO_AND_ZAZEN, PLAYER_DAZUO
// and ZAZEN_COIN_ADD stand elsewhere. Following meditation through the code means looking for all
// these words.
EVENT(ZAZEN_START, ZazenStart);
EVENT(ZAZEN_END, ZazenEnd);
EVENT(ZAZEN_STATUS_CHANGE, ZazenStatusChange);
EVENT(MEDITATE_OPEN_INVITE_EVENT, MeditateOpenInviteEvent);
EVENT(MEDITATE_OPEN_ASK_EVENT, MeditateOpenAskEvent);
EVENT(MEDITATE_ACCEPT_TIP_EVENT, MeditateAcceptTipEvent);
EVENT(MEDITATE_AUTO_AGREE_TIP_EVENT, MeditateAutoAgreeTipEvent);
EVENT(MEDITATE_QUICK_INVITE_EVENT, MeditateQuickInviteEvent);
EVENT(MEDITATE_REJECT_ALL_EVENT, MeditateRejectAllEvent);
EVENT(MEDITATE_CAN_DOUBLE_EVENT, MeditateCanDoubleEvent);
EVENT(MEDITATE_RECORD_MOUNT_EVENT, MeditateRecordMountEvent);
EVENT(MEDITATE_END_EXP_TIP_EVENT, MeditateEndExpTipEvent);
EVENT(MEDITATE_PANEL_UPDATE_EVENT, MeditatePanelUpdateEvent);
EVENT(MEDITATE_PANEL_VISIBLE_EVENT, MeditatePanelVisibleEvent);

// Story scenes
EVENT(MAP_ZOOM, MapZoom);
// A const object at namespace scope would be private to each source file by default. The extern
// gives the whole program one object per event, defined in EventType.cpp.
EVENT(MAP_SHOW_FOOT_SHADOW, MapShowFootShadow);

// Guide
EVENT(GUIDE_ADD_NAVBAR_MODULE, GuideAddNavbarModule);
EVENT(GUIDE_COMPLETE_FOR_TASK, GuideCompleteForTask);
EVENT(GUIDE_DATA_RECEIVED, GuideDataReceived);
EVENT(GUIDE_REACH_BOSS, GuideReachBoss);
EVENT(GUIDE_TASK_DIALOG_SHOW, GuideTaskDialogShow);
// The guide's keys are listed here except for GAME_GUIDE_CHECK, which is declared with the modules
// and views.
EVENT(GUIDE_ON_RESUME, GuideOnResume);

// Gameplay rewards
EVENT(MULTI_PLAY_IS_REWARD_CAN_GET_EX, MultiPlayIsRewardCanGetEx);

// Welfare
EVENT(WELFARE_IS_REWARD_CAN_GET_EX, WelfareIsRewardCanGetEx);
EVENT(WELFARE_TARBAR_WARNING, WelfareTarbarWarning);
EVENT(WELFARE_UPDATE_BARRIER_DATA, WelfareUpdateBarrierData);

// Viewing other players
EVENT(LOOK_INFO_OPEN_MODULE_EVENT, LookInfoOpenModuleEvent);
EVENT(LOOK_SEND_LOOKINFO_EVENT, LookSendLookinfoEvent);

// Resource package download
EVENT(RES_DOWNLOAD_HAS_NEXT, ResDownloadHasNext);
EVENT(RES_DOWNLOAD_WIN_OPEN, ResDownloadWinOpen);
EVENT(RES_DOWNLOAD_WIN_CLOSE, ResDownloadWinClose);
EVENT(RES_DOWNLOAD_START_REQ, ResDownloadStartReq);
// The reply ends in _REP here, not in _RES as in RANK_GET_RANK_DATA_RES. The RES_ in front is the
// prefix of this group, so a search for RES turns up both uses.
EVENT(RES_DOWNLOAD_START_REP, ResDownloadStartRep);
EVENT(RES_DOWNLOAD_STOP_REQ, ResDownloadStopReq);
// This is the only key of the group without the RES_ prefix, so a search by prefix passes over it.
EVENT(INTERFACE_CALLBACK_TIMEOUT, InterfaceCallbackTimeout);
EVENT(RES_COMPARE_CALLBACK, ResCompareCallback);
EVENT(RES_DOWNLOAD_CALLBACK, ResDownloadCallback);
EVENT(RES_DOWNLOAD_END, ResDownloadEnd);
EVENT(RES_DOWNLOAD_REWARD_SUCCESS, ResDownloadRewardSuccess);
EVENT(RES_DOWNLOAD_SEND_LOG, ResDownloadSendLog);
EVENT(RES_DOWNLOAD_NETWORK_TASK_STOP, ResDownloadNetworkTaskStop);
EVENT(RES_DOWNLOAD_MAINUI_TIPS, ResDownloadMainuiTips);

// Activities
EVENT(ACTIVITY_UPDATE, ActivityUpdate);
EVENT(ACTIVITY_MSG_RES, ActivityMsgRes);
EVENT(ACTIVITY_GET_REWARD_RES, ActivityGetRewardRes);
EVENT(ACTIVITY_LUCKY_GO, ActivityLuckyGo);
EVENT(ACTIVITY_BEGIN_FIND_TREASURE, ActivityBeginFindTreasure);
EVENT(ACTIVITY_BEGIN_BATCH_FIND_TREASURE, ActivityBeginBatchFindTreasure);
EVENT(ACTIVITY_BUY_PROMOTION_ITEM, ActivityBuyPromotionItem);
EVENT(ACTIVITY_SPECIAL_ADD_EVENT, ActivitySpecialAddEvent);
EVENT(ACTIVITY_SEVEN_UPDATE_SELECT_EVENT, ActivitySevenUpdateSelectEvent);
// ACTIVITY_UPDATE has many relatives, such as this key and ACTIVITY_WHEEL_UPDATE_EVENT further
// down. There is no hierarchy among them: an event consists of a name, an id and a payload type,
// and none of these links the general key to the special ones.
EVENT(ACTIVITY_GAIN_UPDATE_EVENT, ActivityGainUpdateEvent);
EVENT(ACTIVITY_KAI_FU_SEVEN_DAY_WANRNING_MAIN, ActivityKaiFuSevenDayWanrningMain);
EVENT(ACTIVITY_RACTOPLIST_UPDATE, ActivityRactoplistUpdate);
EVENT(ACTIVITY_TREASUREHUNT_UPDATE_EVENT, ActivityTreasurehuntUpdateEvent);
EVENT(ACTIVITY_SEVENDAY_NEW2, ActivitySevendayNew2);

// Beach
EVENT(BEACH_OPEN_ASK_EVENT, BeachOpenAskEvent);

// VIP dungeon
EVENT(VIP_COPY_ENTER_RES, VipCopyEnterRes);

// Treasure maps
EVENT(TREASURE_USE_MAP_EVENT, TreasureUseMapEvent);
EVENT(TREASURE_TASK_UPDATE_EVENT, TreasureTaskUpdateEvent);
EVENT(TREASURE_GOTO_TRANSFER_EVENT, TreasureGotoTransferEvent);
// Like the other keys, this one is const. An event holds no state that changes during the game;
// what changes travels in the payload.
EVENT(TREASURE_RECORD_EXIST_TIME_EVENT, TreasureRecordExistTimeEvent);

// Recharge
EVENT(RECHARGE_SWITCH_TABBAR, RechargeSwitchTabbar);

// Funds
EVENT(GIFT_ITEM_TIP_SHOW, GiftItemTipShow);

// VIP privileges
EVENT(VIP_GAIN_UPDATE_EVENT, VipGainUpdateEvent);

// Market
EVENT(MARKET_SEARCH_TIP, MarketSearchTip);

// Item showcase
EVENT(ITEMSHOW_UPDATE_EVENT, ItemshowUpdateEvent);

// Player-killing penalties
EVENT(PUNISH_ENTER_UPDATE_EVENT, PunishEnterUpdateEvent);

// Rank challenge
EVENT(TITLE_CHALLENGE_SWEEP_CD, TitleChallengeSweepCd);

// Offline hang-up
EVENT(OFFLINE_HANGUP_AWARD, OfflineHangupAward);

// Flowers
EVENT(FLOWER_OPEN_GIVE_EVENT, FlowerOpenGiveEvent);

// Mirror arena
EVENT(MIRROR_OPEN_MODULE_EVENT, MirrorOpenModuleEvent);

// Special gift
EVENT(GIFT_OPEN_EVENT, GiftOpenEvent);

// Patrol
EVENT(PATROL_GOTO_CASTELLAN_EVENT, PatrolGotoCastellanEvent);

// Other players' figures
EVENT(AVATAR_NAME_UPDATE, AvatarNameUpdate);

// Seven-day activity
EVENT(GET_SEVENDAY_ACTIVE_INFO, GetSevendayActiveInfo);

// Equipment cultivation and wearing (with two guild-bonfire replies)
EVENT(EQUIPMENT_TAKEON_EQUIP, EquipmentTakeonEquip);
// Four prefixes meet in this group: EQUIPMENT_, EQUIPDIS_, EQUIPVIEW_ and EQUIPINFO_. Only the
// first is also used by the other equipment groups.
EVENT(EQUIPDIS_TAKEON_EQUIPDIS, EquipdisTakeonEquipdis);
EVENT(EQUIPVIEW_UPDATA_EQUIPVIEW, EquipviewUpdataEquipview);
EVENT(EQUIPINFO_PLAYER_INFO, EquipinfoPlayerInfo);

// Meditation pose
EVENT(PLAYER_DAZUO, PlayerDazuo);

// Lucky star
EVENT(LUCKYSTAR_LOTTERY_AWARD, LuckystarLotteryAward);
// The Star of prosperity has the same two names with LUCKYSTAREX in front. The extra EX is easily
// overlooked, but it leads to another key and another payload, LuckystarexGetAward.
EVENT(LUCKYSTAR_GET_AWARD, LuckystarGetAward);

// Gold panning
EVENT(GOLDWASH_LOTTERY_AWARD, GoldwashLotteryAward);

// Guild bonfire
EVENT(MSG_ROLL_GAIN_VISIBLE, MsgRollGainVisible);

// Rebates and first-recharge gift bag
EVENT(RABATE_LOTTERY, RabateLottery);

// Daily recharge
EVENT(DAILY_RECHARGE_GET_DIAMOND, DailyRechargeGetDiamond);
// The update event of this activity stands beside its action, not with the general activity events
// above. Word collection and gift exchange do the same.
EVENT(ACTIVITY_DAILYRECHARGE_UPDATE_EVENT, ActivityDailyrechargeUpdateEvent);

// Word collection
EVENT(COLLECT_WORD, CollectWord);
EVENT(ACTIVITY_COLLECT_UPDATE_EVENT, ActivityCollectUpdateEvent);

// Gift exchange
EVENT(GIFT_EXCHANGE, GiftExchange);
EVENT(ACTIVITY_EXCHANGE_UPDATE_EVENT, ActivityExchangeUpdateEvent);

// Treasure-hunt points
EVENT(OPEN_GRID_TREASURE_HUNT, OpenGridTreasureHunt);

// Star of prosperity
EVENT(LUCKYSTAREX_LOTTERY_AWARD, LuckystarexLotteryAward);
EVENT(LUCKYSTAREX_GET_AWARD, LuckystarexGetAward);

// VIP limited purchase
EVENT(VIPLIMITBUY_GETREWARD, ViplimitbuyGetreward);
// A change in the number and the taking of a reward are separate keys here, as with
// FIRSTCHARGE_GROUP_UPDATE and FIRSTCHARGE_GROUP_GETREWARD below.
EVENT(VIPLIMITBUY_NUM_UPDATE, ViplimitbuyNumUpdate);

// First-recharge group buy
EVENT(FIRSTCHARGE_GROUP_GETREWARD, FirstchargeGroupGetreward);
EVENT(FIRSTCHARGE_GROUP_UPDATE, FirstchargeGroupUpdate);

// Lucky draw
EVENT(LUCKY_DRAW_UPDATE, LuckyDrawUpdate);
EVENT(ACTIVITY_REWARD_PUSH, ActivityRewardPush);

// Love-date cruise
EVENT(DATE_GET_LOVE_TASK, DateGetLoveTask);
EVENT(DATE_FIND_PARTNER, DateFindPartner);
EVENT(DATE_INVITE_PARTNER, DateInvitePartner);
EVENT(DATE_GET_INVITED_PARTNERS, DateGetInvitedPartners);
// DATE_PARTNER_REPLY and DATE_REPLY_PARTNER below consist of the same words in another order. They
// have separate ids and payloads, so check the order when using either.
EVENT(DATE_PARTNER_REPLY, DatePartnerReply);
EVENT(DATE_CHOOSE_CARRIAGE, DateChooseCarriage);
// Starting, joining and ending are spelled CURISE, giving up is spelled CRUISE in
// DATE_GIVEUP_CRUISE. A search for one spelling does not find the other.
EVENT(DATE_START_CURISE, DateStartCurise);
EVENT(DATE_JION_CURISE, DateJionCurise);
EVENT(DATE_END_CURISE, DateEndCurise);
EVENT(DATE_REACH_NPC, DateReachNpc);
EVENT(DATE_CALL_PARTNER, DateCallPartner);
EVENT(DATE_REPLY_PARTNER, DateReplyPartner);
EVENT(DATE_STAGE_CHANGE, DateStageChange);
EVENT(DATE_OPEN_CARRIAGE_PANEL, DateOpenCarriagePanel);
EVENT(DATE_GIVEUP_CRUISE, DateGiveupCruise);
EVENT(DATE_INTERACTIVE, DateInteractive);
EVENT(DATE_TELEPATHY, DateTelepathy);

// Marriage
EVENT(MARRY_INVITE_STATUS, MarryInviteStatus);
EVENT(MARRY_PROPOSE_OPEN, MarryProposeOpen);

// Marriage requests
EVENT(ENTER_ACTIVITY_SCENE, EnterActivityScene);

// Lovers' star
EVENT(LOVER_HEART_UPGRADE, LoverHeartUpgrade);

// Stamina meal
EVENT(GET_BIG_MEAL, GetBigMeal);
EVENT(BIG_MEAL_UPDATE, BigMealUpdate);

// Boss display, activity pages and career change
EVENT(BOSS_SHOW_BLOOD, BossShowBlood);
EVENT(ACTIVITY_CROSSBUY_UPDATE_EVENT, ActivityCrossbuyUpdateEvent);
EVENT(ACTIVITY_CUMULATIVE_UPDATE_EVENT, ActivityCumulativeUpdateEvent);
// The wheel has one key for its update and another for its result, each with its own payload.
EVENT(ACTIVITY_WHEEL_UPDATE_EVENT, ActivityWheelUpdateEvent);
EVENT(ACTIVITY_WHEEL_RESULT_EVENT, ActivityWheelResultEvent);
EVENT(BUY_LIMIT_TIME_ITEM, BuyLimitTimeItem);
EVENT(ACTIVITY_SECKILL_UPDATE_EVENT, ActivitySeckillUpdateEvent);
EVENT(ACTIVITY_FLOWER_RANK_UPDATE_EVENT, ActivityFlowerRankUpdateEvent);

// Wedding-ring material count
EVENT(PACK_ITEM_AMOUNT_UPGRADE_WEDDINGRING, PackItemAmount);

// Gold dungeon
EVENT(COPY_ENTER_GOLDCOPY, CopyEnterGoldcopy);
EVENT(COPY_BUYGOLD_TIME, CopyBuygoldTime);
// The gold dungeon spreads its information over three keys, this one and the two below, with three
// payload types. A handler that needs all of it has to take all three.
EVENT(COPY_GOLDCOPY_INFO, CopyGoldcopyInfo);
EVENT(COPY_GOLDCOPY_DETAIL, CopyGoldcopyDetail);
EVENT(COPY_GOLDCOPY_TIMEINFO, CopyGoldcopyTimeinfo);

// Turn-based combat
EVENT(COMBAT_START_COMBAT, CombatStartCombat);
EVENT(COMBAT_ENTER_FIGHT_SCENE, CombatEnterFightScene);
EVENT(COMBAT_ADD_ENTITY_INFO, CombatAddEntityInfo);
// Combat has its own entity events next to the MAP_ ones such as MAP_CREATE_ENTITY and
// MAP_REMOVE_ENTITY. Adding to or removing from a fight therefore goes by other keys than the map
// does.
EVENT(COMBAT_ADD_ENTITY, CombatAddEntity);
EVENT(COMBAT_ADD_ONCE_ENTITY, CombatAddOnceEntity);
EVENT(COMBAT_REMOVE_ALL_ENTITY, CombatRemoveAllEntity);
EVENT(COMBAT_REMOVE_ONCE_ENTITY, CombatRemoveOnceEntity);
EVENT(COMBAT_CHANGE_ENTITY_ATTR, CombatChangeEntityAttr);
// HP has a key apart from the other attributes, so a listener to COMBAT_CHANGE_ENTITY_ATTR alone
// is not listening to this one.
EVENT(COMBAT_CHANGE_ENTITY_HP, CombatChangeEntityHp);
EVENT(COMBAT_ENTITY_SKILL_ATTACK, CombatEntitySkillAttack);
EVENT(COMBAT_ENTITY_DIE, CombatEntityDie);
EVENT(COMBAT_EXIT_COMBAT, CombatExitCombat);
EVENT(COMBAT_CHANGE_DANMU, CombatChangeDanmu);
EVENT(COMBAT_OPEN_CHAT, CombatOpenChat);

// Quests (second generation)
EVENT(QUEST_REQ_QUEST_LIST, QuestReqQuestList);
// QUEST_ names belong to the second generation and TASK_ names to the earlier groups. Talking to
// an NPC has a key in both, QUEST_TALK_NPC and TASK_TALK_TO_NPC, with different payloads.
EVENT(QUEST_GIVEUP_ONCE_QUEST, QuestGiveupOnceQuest);
EVENT(QUEST_QUICK_FINISH, QuestQuickFinish);
EVENT(QUEST_NPC_ACCEPT_QUEST, QuestNpcAcceptQuest);
EVENT(QUEST_NPC_FINISH_QUEST, QuestNpcFinishQuest);
EVENT(QUEST_FLASH_MOVE, QuestFlashMove);
EVENT(QUEST_GET_HUAN_QUEST, QuestGetHuanQuest);
EVENT(QUEST_TALK_NPC, QuestTalkNpc);
EVENT(QUEST_TURNIN_ITEM, QuestTurninItem);
EVENT(QUEST_EXEC_TASK, QuestExecTask);
EVENT(QUEST_PANEL_UPDATE, QuestPanelUpdate);
// Each payload must have one definition in the whole program. If two headers defined this struct
// differently, a file that includes both would not compile, but two files with one each could
// disagree without any error.
EVENT(QUEST_OPEN_MATERIAL, QuestOpenMaterial);

// Knights-errant
EVENT(HERO_RECRUIT_HERO, HeroRecruitHero);
EVENT(HERO_GIVE_GIFT, HeroGiveGift);
EVENT(HERO_COMMENT_DATA, HeroCommentData);
EVENT(HERO_COMMENT_ERRANT, HeroCommentErrant);
EVENT(HERO_LIKE_COMMENT, HeroLikeComment);
EVENT(HERO_RECRUIT_KNIGHT, HeroRecruitKnight);
EVENT(HERO_UP_LEVEL, HeroUpLevel);
EVENT(HERO_BREAK_THROUGH, HeroBreakThrough);
// This is not the same key as HERO_UP_LEVEL above, and its payload is HeroKeupLevel.
EVENT(HERO_KEUP_LEVEL, HeroKeupLevel);
EVENT(HERO_EXERCISES, HeroExercises);
EVENT(HERO_SHOWEFFEC, HeroShoweffec);

// Martial skills
EVENT(SKILL_GET_INFO, SkillGetInfo);
EVENT(SKILL_LOADED_SKILL, SkillLoadedSkill);
EVENT(SKILL_UNLOAD_SKILL, SkillUnloadSkill);
EVENT(SKILL_COLUMN_SWITCH, SkillColumnSwitch);
// The SKILL_ prefix also belongs to the skill bar far above, where SKILL_UPGRADE_SKILL_REQ is
// another key than this one.
EVENT(SKILL_UPLEVEL_SKILL, SkillUplevelSkill);
EVENT(SKILL_RETRAIN_SKILL, SkillRetrainSkill);
EVENT(SKILL_EXERCISES_SKILL, SkillExercisesSkill);
EVENT(SKILL_BREAK_THROUGH, SkillBreakThrough);
EVENT(SKILL_SWITCH_SKILL, SkillSwitchSkill);
EVENT(SKILL_SHOW_CONSULT_VIEW, SkillShowConsultView);
EVENT(SKILL_CLOSE_CONSULT_VIEW, SkillCloseConsultView);
EVENT(SKILL_UPDATE_CONSULT_VIEW, SkillUpdateConsultView);
EVENT(SKILL_COLUMN_INFO_SKILL, SkillColumnInfoSkill);

// Equipment washing, refining, gems and crafting
EVENT(EQUIPMENT_WASH, EquipmentWash);
EVENT(EQUIPMENT_REFINE, EquipmentRefine);
EVENT(EQUIPMENT_INLAY, EquipmentInlay);
EVENT(EQUIPMENT_GEMREMOVE, EquipmentGemremove);
// ONCE in the middle is all that tells this key from EQUIPMENT_GEMREMOVE.
EVENT(EQUIPMENT_GEMONCEREMOVE, EquipmentGemonceremove);
EVENT(EQUIPMENT_CRAFTED, EquipmentCrafted);
EVENT(EQUIPMENT_GEMQUICK, EquipmentGemquick);
EVENT(EQUIPMENT_REPLACE, EquipmentReplace);

// Formations
EVENT(METHOD_ARRAYINFO, MethodArrayinfo);
EVENT(METHOD_ARRAYPOSINFO, MethodArrayposinfo);
EVENT(METHOD_ARRAYDATA, MethodArraydata);
// Learning and promoting have keys apart from the three METHOD_ARRAY ones above.
EVENT(METHOD_LEARN, MethodLearn);
EVENT(METHOD_PROMOTE, MethodPromote);

// Own character: attributes and position
EVENT(ACTOR_NATURE, ActorNature);
// Position has several keys: this one, MAP_KING_POSITION_UPDATED and MAP_POS_UPDATE. They differ
// in payload type, so a handler moved from one to another must be adapted.
EVENT(ACTOR_POS_CHANGED, ActorPosChanged);

// Villa estate
EVENT(VILLA_OPENMODULE, VillaOpenmodule);
EVENT(VILLA_REDBUILDLEVEL_UP, VillaRedbuildlevelUp);
EVENT(VILLA_HOUSE_INFO, VillaHouseInfo);
// Payload names take a capital after each underscore, not after each word, so VILLA_REQUPLOBBY
// gives VillaRequplobby and VILLA_HOUSE_INFO gives VillaHouseInfo. This is a habit of the list,
// not something the macro does, and events that share a payload depart from it.
EVENT(VILLA_REQUPLOBBY, VillaRequplobby);
EVENT(VILLA_GROCERY_INFO, VillaGroceryInfo);
EVENT(VILLA_REFSHFROCERY, VillaRefshfrocery);
EVENT(VILLA_REQSHOPPING, VillaReqshopping);
EVENT(VILLA_DISPATCHKNIGHT, VillaDispatchknight);
EVENT(VILLA_RECALLKNIGHT, VillaRecallknight);
EVENT(VILLA_MERGEITEM, VillaMergeitem);
EVENT(VILLA_BUILDSETTLED, VillaBuildsettled);
EVENT(VILLA_CIRCLESHOW, VillaCircleshow);
EVENT(VILLA_SINGLEINFO, VillaSingleinfo);
EVENT(VILLA_BUILDREAPING, VillaBuildreaping);
EVENT(VILLA_TASKINFO, VillaTaskinfo);
EVENT(VILLA_DISTASK, VillaDistask);
EVENT(VILLA_FINISHTASK, VillaFinishtask);
EVENT(VILLA_UPLEVEL, VillaUplevel);
EVENT(VILLA_STOPTIME, VillaStoptime);
EVENT(VILLA_REMOVELIST, VillaRemovelist);

// Guild (second generation)
EVENT(GUILD_OPEN_CREATE_OR_JOIN_GUILD, GuildOpenCreateOrJoinGuild);
// The guild events of the earlier generation have the same GUILD_ prefix, so the prefix does not
// tell which set a key is from.
EVENT(GUILD_CREATE_GUILD, GuildCreateGuild);
EVENT(GUILD_SEND_EMAIL, GuildSendEmail);
EVENT(GUILD_CHECK_NAME, GuildCheckName);

// Handcraft
EVENT(HAND_ART_OPEN_VIEW, HandArtOpenView);

// Main-interface chat keyboard
EVENT(MAINUI_OPEN_CHAT_IME, MainuiOpenChatIme);

// Dungeon view, revival, titles, achievements, companion list and temporary bag
EVENT(OPEN_COPY_VIEW, OpenCopyView);
// Revival has this key and, among the map events, MAP_KING_REVIVAL_REQ and
// MAP_KING_REVIVAL_SUCCESS.
EVENT(REQUESE_LIVE, RequeseLive);
EVENT(ACTIVA_TITLE, ActivaTitle);
EVENT(RENAME_HERO, RenameHero);
EVENT(SHOW_HERO_TITLE, ShowHeroTitle);
EVENT(ACHIEVEMENT_DATA, AchievementData);
EVENT(ACHIEVEMENT_AWARD, AchievementAward);
EVENT(UPDATA_HERO_LIST, UpdataHeroList);
EVENT(TIME_BAG, TimeBag);
// TIME_BAG has an underscore that SHOW_TIMEBAG lacks, and the payloads follow: TimeBag and
// ShowTimebag.
EVENT(SHOW_TIMEBAG, ShowTimebag);

// Friends (second generation)
EVENT(FIREND_OPEN_VIEW, FirendOpenView);
EVENT(REGIST_ALLFIREND, RegistAllfirend);
// SEARCHFRIEND, in the next group, is another key with the payload Searchfriend. The two differ in
// the underscore and in the order of two letters.
EVENT(SEARCH_FIREND, SearchFirend);
EVENT(ALLREFUSE_FIREND, AllrefuseFirend);
EVENT(DELBLACK_FIREND, DelblackFirend);
EVENT(DELETE_FIREND, DeleteFirend);
EVENT(ADDBLACK_FIREND, AddblackFirend);
EVENT(ADDRESBACK_FIREND, AddresbackFirend);
EVENT(ADD_FIREND, AddFirend);
// This name and the next carry no prefix of their feature. Qualified as EventType::RECOMMEND, they
// still cannot clash with names outside the namespace.
EVENT(RECOMMEND, Recommend);
EVENT(SENDLIKEID, Sendlikeid);
EVENT(SHOW_ADDFRIEND, ShowAddfriend);
EVENT(SHOW_CHATFRIEND, ShowChatfriend);

// Settings, sharing, joystick, notices and main-interface toggles
EVENT(SETTINF_OPENVIEW, SettinfOpenview);
// SETTINF is the spelling in both the key and its payload, SettinfShareview.
EVENT(SETTINF_SHAREVIEW, SettinfShareview);
EVENT(SHOW_JOYSTICK, ShowJoystick);
EVENT(NOTICE_UPDATE_DATA, NoticeUpdateData);
EVENT(SHOWACTIVEBG, Showactivebg);
EVENT(CHATWITHFIREND, Chatwithfirend);
EVENT(SEARCHFRIEND, Searchfriend);
EVENT(SHOWHANGDAZUO, Showhangdazuo);
EVENT(SHOWDAZUOBTN, Showdazuobtn);

// No listeners yet
EVENT(MAIL_OUT_WRITE_EVENT, MailOutWriteEvent);
// These keys cost a declaration and a definition even while nobody listens. EventType.cpp needs no
// complete payload for them, so a struct may stay undefined until something first builds it.
EVENT(MOUNT_SOUL_SET_SKILL_RES, MountSoulSetSkillRes);
EVENT(PET_DRESS_EQUIP, PetDressEquip);
EVENT(PET_LIGHT_SWALLOW, PetLightSwallow);
EVENT(PET_SELECT_ILLUSION, PetSelectIllusion);
EVENT(PET_UPGRADE_COLOR_SKILL, PetUpgradeColorSkill);
EVENT(ZAZEN_COIN_ADD, ZazenCoinAdd);
EVENT(LOOKUP_PLAYER_INFO_REQ, LookupPlayerInfoReq);
EVENT(PLAYER_USE_ITEM_REQ, PlayerUseItemReq);

// Map: touch, own character, entity creation, movement and display
EVENT(MAP_TAP_ENTITY, MapTapEntity);
EVENT(MAP_GROUND_GESTURE, MapGroundGesture);
EVENT(MAP_ENTER_MAP, MapEnterMap);
EVENT(MAP_KING_INFO_UPDATED, MapKingInfoUpdated);
EVENT(MAP_KING_RUN_BEGIN, MapKingRunBegin);
EVENT(MAP_KING_RUN_END, MapKingRunEnd);
EVENT(MAP_KING_ATTACK_START, MapKingAttackStart);
EVENT(MAP_KING_ATTACK_END, MapKingAttackEnd);
// The map entities have private buses besides the global one, and a declaration does not record
// which bus an event travels on. Before moving a sender or a listener, check that both use the
// same bus.
EVENT(MAP_CREATE_ENTITY, MapCreateEntity);
EVENT(MAP_REMOVE_ENTITY, MapRemoveEntity);
// This key is separate from MAP_REMOVE_ENTITY, and the pet dungeon has PET_COPY_REMOVE_ENTITY
// besides.
EVENT(MAP_REMOVE_ATTACKING_ENTITY, MapRemoveAttackingEntity);
EVENT(MAP_MOVE_ENTITY, MapMoveEntity);
EVENT(MAP_CHANGE_ENTITY_FACE, MapChangeEntityFace);
EVENT(MAP_CHANGE_ENTITY_STATUS, MapChangeEntityStatus);
EVENT(MAP_KING_POSITION_UPDATED, MapKingPositionUpdated);
EVENT(MAP_UPDATE_CAMERA_POSITION, MapUpdateCameraPosition);
EVENT(MAP_ADD_NODE_TO_MAP, MapAddNodeToMap);
EVENT(MAP_SET_LAYER_VISIBLE_TO_MAP, MapSetLayerVisibleToMap);
EVENT(MAP_ADD_NODE_TO_ENTITY, MapAddNodeToEntity);
EVENT(MAP_CHANGE_SELECTED_ENTITY, MapChangeSelectedEntity);
// This key and MAP_CHANGE_SELECTED_ENTITY above hold the same words in a different order, each
// with its own payload. Confusing them subscribes to the wrong one without a misspelling to give
// it away.
EVENT(MAP_SELECTED_ENTITY_CHANGED, MapSelectedEntityChanged);

// Map: tap mark, teleports, clearing, properties, bars and gathering
EVENT(MAP_UPDATE_TAP_POINT_SIGN, MapUpdateTapPointSign);
EVENT(MAP_PASS_REQ, MapPassReq);
EVENT(MAP_ENTITY_PASS_EFFECT, MapEntityPassEffect);
EVENT(MAP_CLEAR_ALL, MapClearAll);
// Team members have a key of their own for this, MAP_UPDATE_ENTITY_PROPERTY_FOR_TEAM_MEMBER. Its
// name begins with this one, so a search for the shorter name finds both.
EVENT(MAP_UPDATE_ENTITY_PROPERTY, MapUpdateEntityProperty);
EVENT(MAP_SET_ENTITY_LIFEBAR_VISIBLE, MapSetEntityLifebarVisible);
EVENT(MAP_SET_ENTITY_BLUEBAR_VISIBLE, MapSetEntityBluebarVisible);
EVENT(MAP_BEGIN_COLLECT_REQ, MapBeginCollectReq);
EVENT(MAP_END_COLLECT_REQ, MapEndCollectReq);

// Map: fight and movement requests, area data, position, progress bar, ground shaking and gestures
EVENT(MAP_FIGHT_REQ, MapFightReq);
EVENT(MAP_START_MOVE_REQ, MapStartMoveReq);
EVENT(MAP_STOP_MOVE_REQ, MapStopMoveReq);
EVENT(MAP_GRID_FUNC_DATA_CHANGED, MapGridFuncDataChanged);
EVENT(MAP_POS_UPDATE, MapPosUpdate);
EVENT(MAP_SHOW_DRAGON_PROGRESS_BAR, MapShowDragonProgressBar);
EVENT(MAP_HIDE_DRAGON_PROGRESS_BAR, MapHideDragonProgressBar);
EVENT(MAP_SHAKE_GROUND, MapShakeGround);
// The strength is not an option of MAP_SHAKE_GROUND but a second key with its own payload.
EVENT(MAP_SHAKE_GROUND_BY_STRENGTH, MapShakeGroundByStrength);

// Map: skills, entity placement, visibility, touch and size
EVENT(MAP_KING_USE_SKILL, MapKingUseSkill);
EVENT(MAP_TELEPORT_ENTITY_TO_POS, MapTeleportEntityToPos);
EVENT(MAP_SET_ENTITY_VISIBLE, MapSetEntityVisible);
// Showing and shielding are separate: body and headwear have a _VISIBLE key here and a _SHIELDED
// key further down.
EVENT(MAP_SET_ENTITY_BODY_VISIBLE, MapSetEntityBodyVisible);
EVENT(MAP_SET_ENTITY_HEADWEAR_VISIBLE, MapSetEntityHeadwearVisible);
EVENT(MAP_SET_ENTITY_TOUCHABLE, MapSetEntityTouchable);
EVENT(MAP_SET_ENTITY_BODY_SCALE, MapSetEntityBodyScale);

// Map: teleport points, names, titles, NPC quest marks, life, mana and buffs
EVENT(MAP_SET_PASS_POINT_VISIBLE, MapSetPassPointVisible);
EVENT(MAP_UPDATE_ENTITY_NAME, MapUpdateEntityName);
EVENT(MAP_UPDATE_ENTITY_TITLE, MapUpdateEntityTitle);
EVENT(MAP_UPDATE_NPC_TASK_STATUS, MapUpdateNpcTaskStatus);
EVENT(MAP_ENTITY_LIFE_CHANGED, MapEntityLifeChanged);
EVENT(MAP_ENTITY_UPDATE_BUFF, MapEntityUpdateBuff);
// Adding and removing an effect say BUFFER, while MAP_ENTITY_UPDATE_BUFF above says BUFF.
EVENT(MAP_ADD_BUFFER_EFFECT_TO_ENTITY, MapAddBufferEffectToEntity);
EVENT(MAP_REMOVE_BUFFER_EFFECT_FROM_ENTITY, MapRemoveBufferEffectFromEntity);

// Map: floating text, after-images, hit highlight, fight mode and revival
EVENT(MAP_PLAY_ATTR_TEXT_EFFECT, MapPlayAttrTextEffect);
EVENT(MAP_ENTITY_ADD_SHADOW_EFFECT, MapEntityAddShadowEffect);
EVENT(MAP_ENTITY_REMOVE_SHADOW_EFFECT, MapEntityRemoveShadowEffect);
EVENT(MAP_ENTITY_HIGHLIGHT_EFFECT, MapEntityHighlightEffect);
EVENT(MAP_SET_FIGHT_MODE_REQ, MapSetFightModeReq);
EVENT(MAP_KING_REVIVAL_REQ, MapKingRevivalReq);
EVENT(MAP_KING_REVIVAL_SUCCESS, MapKingRevivalSuccess);

// Map: go-to orders, interruptions and attack alerts
EVENT(MAP_GOTO_AND_STAY, MapGotoAndStay);
// The eight MAP_GOTO_AND_ keys differ in what follows the walk, and each has its own payload type.
// A new kind of order thus gets a key and a struct, and the handlers of the others stay as they
// are. BOSS_MAP_GOTO_AND_STAY, listed with the bosses, is separate from MAP_GOTO_AND_STAY.
EVENT(MAP_GOTO_AND_TALK, MapGotoAndTalk);
EVENT(MAP_GOTO_AND_PASS, MapGotoAndPass);
EVENT(MAP_GOTO_AND_COLLECT, MapGotoAndCollect);
EVENT(MAP_GOTO_AND_ATTACK, MapGotoAndAttack);
EVENT(MAP_GOTO_AND_OPENUI, MapGotoAndOpenui);
EVENT(MAP_GOTO_AND_FIND_BOSS_ATTACK, MapGotoAndFindBossAttack);
EVENT(MAP_GOTO_AND_ZAZEN, MapGotoAndZazen);
EVENT(MAP_ASK_TO_BREAK_STATUS, MapAskToBreakStatus);
EVENT(MAP_SOMEONE_ATTACKING_ME, MapSomeoneAttackingMe);
EVENT(MAP_LEADER_FIGHTING, MapLeaderFighting);

// Map: shielding, team members, head items, blocked tiles, name refresh, power passing, pick-up and reports
EVENT(MAP_SHIELD_SETTING_CHANGED, MapShieldSettingChanged);
EVENT(MAP_SET_ENTITY_BODY_SHIELDED, MapSetEntityBodyShielded);
EVENT(MAP_SET_ENTITY_HEADWEAR_SHIELDED, MapSetEntityHeadwearShielded);
EVENT(MAP_SHIELD_SETTING_UPDATE_TO_ENTITY, MapShieldSettingUpdateToEntity);
EVENT(MAP_UPDATE_ENTITY_PROPERTY_FOR_TEAM_MEMBER, MapUpdateEntityPropertyForTeamMember);
EVENT(MAP_PREVIEW_UPDATE_HEAD_ITEM, MapPreviewUpdateHeadItem);
EVENT(MAP_TILE_BLOCK_UPDATE, MapTileBlockUpdate);
EVENT(MAP_UPDATE_ALL_PLAYER_ENTITY_NAME, MapUpdateAllPlayerEntityName);
EVENT(MAP_SHOW_PASSPOWER_EFFECT, MapShowPasspowerEffect);
EVENT(MAP_HIDE_PASSPOWER_EFFECT, MapHidePasspowerEffect);
EVENT(MAP_PICKUP_ITEM_REQ, MapPickupItemReq);
EVENT(MAP_REP_NPC_TALK, MapRepNpcTalk);
// The two COMMON_REP_ keys lack the MAP_ prefix of their group.
EVENT(COMMON_REP_COLLECT_MONSTER, CommonRepCollectMonster);
EVENT(COMMON_REP_KING_BAISHI, CommonRepKingBaishi);

// Map of the pet dungeon
EVENT(PET_COPY_ADD_NODE_TO_MAP, PetCopyAddNodeToMap);
// A new group has to go above the #undef, where the macro still exists and the namespace is open.
// Without the #undef, the short name EVENT would remain a macro in every file that includes this
// one.
EVENT(PET_COPY_REMOVE_ENTITY, PetCopyRemoveEntity);

#undef EVENT

}  // namespace EventType
