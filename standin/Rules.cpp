// The features that the game server plays, one line each. Hooks are called in this order.
#include "GameServer.h"

/// Declares and calls the function of a file in rules/. Its name is saved: under another one it counts as a
/// new feature, whose hooks for new roles and worlds run on those that have had all it gives.
#define ADD(addItsRules)         \
  void addItsRules(GameServer&); \
  server.addFeature(#addItsRules, addItsRules)

namespace standin {

void addRules(GameServer& server) {
  ADD(addLoginRules);
  ADD(addPropertyRules);
  ADD(addBagRules);
  ADD(addProfileRules);
  ADD(addSettingRules);
  ADD(addTitleRules);
  ADD(addAchievementRules);
  ADD(addSkillRules);
  ADD(addItemUseRules);
  ADD(addEquipmentRules);
  ADD(addEnhancementRules);
  ADD(addFightRules);  // before the scene, which gives whoever leaves it what his foes have dropped
  ADD(addSceneRules);  // before dungeons, or it would look for that where a lost line has put him
  ADD(addWalkingRules);
  ADD(addRidingRules);
  ADD(addOccupationRules);
  ADD(addEncounterRules);
  ADD(addMapFightRules);
  ADD(addPeopleRules);
  ADD(addPlainPowerRules);
  ADD(addKnightRules);
  ADD(addKnightCommentRules);
  ADD(addFormationRules);
  ADD(addGuildRules);
  ADD(addGuildRiteRules);
  ADD(addRedPacketRules);
  ADD(addEstateRules);
  ADD(addErrandRules);
  ADD(addGroceryRules);
  ADD(addSmithyRules);
  ADD(addPracticeStageRules);
  ADD(addChatRules);
  ADD(addFriendRules);
  ADD(addPrivateChatRules);
  ADD(addMailRules);
  ADD(addQuestRules);
  ADD(addFightModeRules);
  ADD(addLifeSkillRules);
  ADD(addFishingRules);
  ADD(addGuideRules);
  ADD(addDungeonRules);
  ADD(addHangupRules);
  ADD(addMeditationRules);
  ADD(addLoveDateRules);
  ADD(addBossNewsRules);  // after dungeons: nobody hears of a winner before he is out of them
  ADD(addShopRules);
  ADD(addWorshipRules);
  ADD(addRankRules);
  ADD(addActivityRules);
}

}  // namespace standin
