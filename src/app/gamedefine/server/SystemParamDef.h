// The numbers that the game server and its tables share with the client.
#pragma once

#include "app/gamedefine/server/Number.h"

namespace Define {

inline constexpr int MALE_ACTOR = 0;
inline constexpr int FEMALE_ACTOR = 1;
inline constexpr int JOB_COUNT = 4;
inline constexpr int CAMP_COUNT = 3;
inline constexpr int MAX_ACTOR_LEVEL = 255;
inline constexpr int MAX_FUBEN = 512;
inline constexpr int MAX_REINCARNATION = 4;
inline constexpr int INT_MAX_NUM = 2147483647;
inline constexpr int MAX_WING_SKILL_STORE = 100;

/// Kinds of values.
enum class EDataType {
  dtChar,
  dtUChar,
  dtByte,
  dtShort,
  dtUShort,
  dtWord,
  dtInt,
  dtUInt,
  dtInt64,
  dtUInt64,
  dtBool,
  dtFloat,
  dtDouble,
  dtString,
  dtPointer,
  dtItem,  // item pointer
};

enum class ESexType {
  enAsexuality,  // no sex
  enSexBoy,      // male
  enSexGirl,     // female
};

/// The martial schools.
enum class EJobType {
  enVocNone,  // no school
  enVocSL,
  enVocWD,
  enVocEM,
  enVocGB,
  enVocXY,
  enVocMJ,
  enVocALL,  // every school
  enMaxVocCount,
  // Referenced by code, but no role belongs to these schools.
  enVocSS = -1,
  enVocTL = -2,
  enVocYH = -3,
  enVocYY = -4,
};

enum class EPlayerStateType {
  tpStateNormal,   // normal
  tpStateCollect,  // gathering
  tpStateDaZuo,    // meditating
};

enum class EMapType {
  mapNone,     // ordinary map
  mapFuben,    // dungeon map
  mapDungeon,  // random underground palace
  mapMax,
};

/// What NPCs are for: the bits of their `type`. One without a bit only talks.
enum NpcType {
  NPC_TYPE_DIALOG = 0,
  NPC_TYPE_FIGHT = 1,
  NPC_TYPE_ASSESS = 2,
  NPC_TYPE_COMPARE = 4,  // sparring
  NPC_TYPE_TUTOR = 8,
  NPC_TYPE_ZHUZHA = 16,  // stationed
  NPC_TYPE_TELEPORT = 32,
  NPC_TYPE_OPENUI = 64,  // opens a view from the dialog
  NPC_TYPE_ENTERSCENE = 128,
  NPC_TYPE_NPCOPENUI = 256,  // opens a view when touched
  NPC_TYPE_RESCUE = 512,
  NPC_TYPE_ANSWER = 1024,
};

/// Where an NPC takes the player.
enum class ETelportNpcType {
  tpScene,    // an ordinary map
  tpFuben,    // a dungeon map
  tpDungeon,  // a random underground palace
  teleQiyu,   // an adventure
};

enum class ETeleportType {
  teleNormal,  // ordinary teleport array
  teleFuben,   // dungeon teleport array
  teleJump,    // jump point
  teleMax,
};

enum class EEntityType {
  enActor,            // player
  enMonster,          // monster that fights
  enGatherMonster,    // gatherable monster
  enTurnBaseMonster,  // turn-based monster
  enPet,
  enNpc,       // NPC, a monster with dialog and fighting
  enTeleport,  // teleport gate
  enDropBag,   // dropped bag
};

enum class EMoneyType {
  mtBindMoney = 1,  // bound money, not in use
  mtMoney,          // coins
  mtBindYuanbao,    // bound ingots
  mtYuanbao,        // ingots bought by recharge
  mtMoneyTypeCount,
};

/// A condition is a kind, an id and a value.
enum class ECondType {
  ctLevel,
  ctFight,  // fighting power
  ctJob,
  ctSex,
  ctRenown,
  ctLilian,         // training points
  ctRootExp,        // smelting value
  ctSkillLevel,     // skill level; id = skill id
  ctKeFriendly,     // companion friendliness; id = companion id
  ctItem,           // item; id = item id
  ctMoney,          // money; id = money kind
  ctFish,           // fishing gear
  ctChangeFace,     // disguise; id = comparison kind
  ctStrength = 30,  // strength; id = comparison kind
  ctAgility,        // agility; id = comparison kind
  ctSavvy,          // savvy; id = comparison kind
  ctHumble,         // fortune; id = comparison kind
  ctVeins,          // meridians; id = comparison kind
  ctTalent,         // bone talent; id = comparison kind
  ctMax = 999,      // largest kind
};

/// Chat channels.
enum class EChannelId {
  ciChannelAll,      // general
  ciChannelWorld,    // world
  ciChannelGuild,    // guild
  ciChannelDanmaku,  // bullet comments
  ciChannelMax,
};

/// Where a server notice is shown. These are bit flags.
enum class ETipMsgType {
  ttInvalidTmType = -1,       // invalid
  ttTipmsgWindow = 1,         // prompt board at the lower right
  ttScreenCenter = 2,         // screen centre, notice board 2
  ttDialog = 4,               // pop-up box
  ttHearsay = 8,              // rumour
  ttMessage = 16,             // text floating upwards
  ttWarmTip = 32,             // friendly reminder
  ttGmTip = 64,               // GM message
  ttChatWindow = 128,         // chat column on the left, for system notices
  ttScreenMarquee = 256,      // marquee at the screen centre, notice board 1
  ttScreenCenterDown = 512,   // below the screen centre, line by line
  ttRedPopupWindow = 1024,    // pop-up at the left on red
  ttGreenPopupWindow = 2048,  // pop-up at the left on green
};

/// Bit numbers in the value of `P_SOCIAL`.
enum class ESocialMask {
  smGuildCommon,        // guild elite
  smGuildJy,            // guild incense master
  smGuildHufa,          // guild hall master
  smGuildAssistLeader,  // guild vice leader
  smGuildLeader,        // guild leader
  smTeamMember,         // ordinary team member
  smTeamCaptin,         // team captain
};

/// Who hears a monster speak.
enum class EMonSayType {
  mssInvalid,
  mssNear,  // nearby
  mssScene,
  mssFuben,  // dungeon
  mssWorld,
  mssNearScene,     // over the head and to the scene
  mssScreencenter,  // screen centre
  mssSelf,          // to the player alone
  mssMax,
};

/// Where a monster's words are shown.
enum class EMonSayPos {
  mspLt,      // chat channel
  mspHead,    // over the monster's head
  mspCenter,  // screen centre
};

enum class EColor {
  EColorGray,
  EColorWhite,
  EColorGreen,
  EColorBlue,
  EColorPurple,
  EColorGold,
  EColorOrange,
  EColorRed,
};

/// What happened to a row of a list.
enum class EUpdateType {
  EUpdateTypeAdd = 1,
  EUpdateTypeDel,
  EUpdateTypeUpdate,
};

/// Dungeon kinds.
enum class ECopyType {
  ECopyNormal = 1,
  ECopyTest,
  ECopyGold,
  ECopyVipCopy,
  // Referenced by code, but no dungeon has these kinds.
  ECopyDefense = -1,
  ECopyEliteCopy = -2,
  ECopyGuild = -3,
  ECopyMaterial = -4,
  ECopyStromField = -5,
  ECopyTower = -6,
};

/// Pages of the bag.
enum class EItemBagType {
  btMin,
  btEquip,     // equipment
  btItem,      // listed on the page of all items only
  btMaterial,  // materials
  btOther,
  btMax,
};

enum class EQuestType {
  qtMain,        // main line
  qtSub,         // side quest
  qtGodBook,     // heavenly book
  qtMaster,      // school quest
  qtDayLoop,     // daily loop
  qtMasterLoop,  // school loop
  qtGuild,       // guild quest
  qtKe,          // companion quest
  qtJiXiong,     // manhunt
  qtMaxQuestType,
};

/// A target is a kind, an id and a count.
enum class EQuestTargetType {
  qtMonster,       // kill monsters; id = monster, count
  qtCollect,       // collect; id = monster, count
  qtTalk,          // talk; id = NPC, count 1
  qtFight,         // fight; id = monster, count
  qtFightNpc,      // win a turn-based fight against an NPC; id = NPC, count 1
  qtBuy,           // buy items; id = item, count
  qtTeleport,      // walk into or out of a teleport array; id = teleport, count 1
  qtSkillLevel,    // learn a martial art; id = skill, count = skill level
  qtMasterShip,    // join a school; id 0, count 0
  qtTurnInItem,    // hand in items; id = item, count
  qtEnterFuben,    // enter a dungeon; id = dungeon, count
  qtTakeOnEquip,   // wear the given equipment of at least a level; id = item, count = level
  qtCustomizeMax,  // end of the custom targets, whose ids are unique non-zero values of at most 65000
  qtNoTarget,      // no target
  qtTimeOut,       // timed out
};

enum class EAwardType {
  qatItem,  // item or equipment
  unknow1,  // not defined
  qatMoney,
  unknow3,     // not defined
  qatYuanbao,  // ingots
  qatExp,      // experience
  qatRenown,
  qatLiLian,    // training points
  qatViplevel,  // VIP level
  qatVipExp,    // VIP experience
  qatRootExp,   // decomposition value
  qatKe,        // companion
  qatSkill,
  qatTitle,
  qatHonor,      // honour
  qatAnger,      // rage
  qatLifeSkill,  // life skill
  qatFish,       // fishing gear
};

/// Kinds of heavenly-book quests.
enum class ETianShuType {
  tsQian = 1,  // hidden, new
  tsFuo,       // Buddha
  tsMo,        // demon
  tsDao,       // Tao
  tsJian,      // sword
  tsYuan,      // fate
  tsYin,       // recluse
  qtXia,       // knight
};

/// Item types.
enum class ETIMETYPE {
  itUndefinedType,  // no type
  itWeapon,
  itHelmet,
  itDress,
  itCuff,
  itGirdle,
  itShoes,
  itCloak,
  itNecklace,
  itRing,
  itProtect,  // amulet
  itGem,
  itGift,
  itMaterials,
  itVessel,      // container
  itXbox,        // secret manual
  itXboxdebris,  // manual fragment
  itProp,        // usable prop
  itTitle,
  itFishRod,
  itFishBasket,
  itFishBait,
  itFish,
  itFishRubbish,  // underwater rubbish
  itFishBox,      // underwater chest
  itWing,
  itFashionDress,  // fashion dress; no longer equipment, the number is left free
  itItemShip,      // boat; its owner can walk on water
  itItemQuest,     // quest item
  itEquipMax,      // largest equipment type
};

enum class ESkillType {
  skillPassivity,   // passive
  skillInitiative,  // active
};

/// Skill classes.
enum class ESkillMethodType {
  smMethodDao = 1,   // sabre
  smMethodJian,      // sword
  smMethodQuan,      // fist
  smMethodGun,       // staff
  smMethodQiMen,     // special weapons
  smMethodNeiGong,   // inner art
  smMethodQingGong,  // lightness art
  smMethodNull,      // none
};

/// What a skill's area lies around.
enum class ESkillCenterType {
  scTarget,       // the target entity
  scKing,         // the player's own character
  scDestination,  // the release point
};

/// A skill's area; from `scSudoku` on those of turn-based fights.
enum class ESkillRangeType {
  srTargetSingle,        // the target alone
  srSelfSingle,          // oneself alone
  scCenterRect,          // rectangle around the centre
  scKingSector,          // sector from the player's position
  scSudoku,              // nine-cell grid
  scNumRow,              // row n
  scNumColumn,           // column n
  scNotNumRow,           // all rows but n
  scNotNumColumn,        // all columns but n
  scCenterNumRow,        // row of the centre
  scCenterNumColumn,     // column of the centre
  scCenterRowColumnTen,  // upright cross through the centre
  scCenterLeftOblique,   // left diagonal through the centre
  scCenterRightOblique,  // right diagonal through the centre
  scCenterRowColumnX,    // diagonal cross through the centre
  scOppositeRow,         // row facing the centre
};

/// What a skill costs or needs.
enum class ESkillRleConsumeType {
  srConsumeNull,         // none
  srConsumeHP,           // HP
  srConsumeHPPercent,    // percentage of HP
  srConsumeMP,           // MP
  srConsumeMPPercent,    // percentage of MP
  srConsumeRage,         // rage
  srConsumeRagePercent,  // percentage of rage
  srConsumeBuff,         // a buff must be present
  srConsumeNotBuff,      // no buff of a given kind may be present
};

enum class ESkillEffectType {
  seEffectNull,          // none
  seEffectHuiSa,         // sweep
  seEffectTouZheng,      // throw
  seEffectFeiXing,       // flight
  seEffectBoom,          // explosion
  seEffectFootContinue,  // lasting at the feet
  seEffectContinue,      // lasting
};

/// Buildings of the estate.
enum class EVILLAHOUSETYPE {
  lobby = 1,  // hall
  inn,
  grocery,
  distillery,
  kitchen,
  flower,  // flower market
  altar,
  stage,  // training stage
  smithy,
  desk,   // command desk
  kiosk,  // pavilion
  lamp,   // street lamp
  statue,
};

/// The player's stores.
enum class EBagType {
  ipBag,
  ipDepot,    // warehouse
  ipLottery,  // lottery store
  ipFish,     // fishing store
  ipTemp,     // temporary store
};

enum class EWeaponType {
  Knife = 1,  // sabre
  Sword,
  Gloves,   // fist gloves
  Stick,    // staff
  Special,  // special weapon
};

/// Whether somebody in a dungeon can be rescued.
enum class EFubenResuceStatus {
  fbNotResuce = 1,  // cannot be rescued
  fbCanResuce,      // can be rescued
  fbResuced,        // rescued
};

}  // namespace Define
