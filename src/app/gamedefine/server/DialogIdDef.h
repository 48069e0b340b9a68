// The windows that the server may ask the client to open.
#pragma once

namespace Define {

enum class DialogId {
  diItem,    // items
  diActor,   // character attributes
  diQuest,   // quests
  diSkill,   // skills
  diStrong,  // enhancement
  diGuild,
  diSell,  // consignment sale
  diSystem,
  diStore,            // mall
  diNormalFuben,      // entry of an ordinary dungeon
  diFubenList,        // list of all dungeon teams
  diBuyAnItem,        // purchase of one given item
  diFuncDia,          // custom function window
  diMemoDia,          // text dialog
  diRenown,           // renown shop
  diStartPlay,        // start of play: the first main-line quest is to be accepted
  diRefreshTask,      // refreshing the stars of a quest
  diQuickTelport,     // quick-teleport prompt
  diDepot,            // player warehouse
  diProtection,       // escort quest
  diProtectionTips,   // escort quest prompt
  diTianYuanInfo,     // rules of a battle
  diFlower,           // giving flowers
  diLiudao,           // mysterious merchant of the six paths
  diPayGuid,          // spending guide
  diAwardToDepot,     // prompt that a quest reward went to the warehouse
  diLotterySY,        // lottery
  diPet,              // pet main window
  diMountTip,         // mount prompt
  diGJGuid,           // hang-up guide
  diVipCard,          // use of a VIP trial card
  diWorldWar,         // world contest
  diDigongchuansong,  // underground palace teleport
  diwyyjLead,         // guidance to the ruins of ten thousand demons quest
  diMarryMarch,       // wedding parade
  diNpcDialog,
  diZhuanShengTips,     // rebirth tip
  diEqsign,             // inscription
  diQualitySign,        // raising the quality of an inscription
  diExclusiveSign,      // exclusive equipment
  diZhuanZhi,           // job change
  diMount,              // mount feeding
  diEscort = 44,        // escort of a beauty
  diRoutineQuest,       // daily quests
  diZhengBa,            // championship
  diJingjie,            // realm dungeon
  diQuestions = 49,     // quiz activity
  diBuyVip,             // immortal lord (VIP) window
  diPetJingJie,         // pet realm
  diInvestgate,         // investment
  diBuyPetSkill,        // purchase of a pet group-attack skill
  diZhuMoDian,          // demon-slaying hall
  diFirstCharge,        // first recharge
  diRaiders = 57,       // strategy guide
  diTreasureofGold,     // turning treasure into gold
  diFengQiangliBao,     // gift-pack rush
  diCangbaoge,          // treasure pavilion
  diRabbit,             // big activity window
  diSmashingEggs,       // egg smashing
  diAnHeiShendian,      // dark temple
  diAnHeiShendianMain,  // dark temple, main window
  diMarry = 67,         // marriage proposal
  diDivorce,
  diSealBoss = 78,  // sealed boss of the city war
};

}  // namespace Define
