// The pop-up views that open by name: from code, from the rows of NPCs and from guides.
#pragma once

#include <optional>
#include <string_view>

enum class UIMap {
  SHARE_VIEW,               // Share/ShareView
  CREATE_GUILD,             // Guild/Components/CreateGuild
  JOIN_GUILD,               // Guild/Components/JoinGuild
  GUILD_INFO,               // Guild/Components/GuildInfo
  GUILD_EMAIL,              // Guild/Components/GuildEmail
  GUILD_CHANGE_NAME,        // Guild/Components/GuildChangeName
  GUILD_OPERATE_VIEW,       // Guild/Components/GuildOperate
  GUILD_FATE_VIEW,          // Guild/Components/GuildFete
  GUILD_RED_POCKET_VIEW,    // Guild/Components/GuildRedpocket
  GUILD_POCKET_OPEN,        // Guild/Components/GuildPocketOpen
  CREATR_VILLA,             // Villa/Components/VillaHouseLayer
  GTOCERY_VILLA,            // Villa/Components/VillaGroceryLayer
  STAGE_VILLA,              // Villa/Components/VillaStageLayer
  STAGE_SEND_VILLA,         // Villa/Components/VillaStageSendView
  SMITHY_VILLA,             // Villa/Components/VillaSmithyLayer
  SETTLED_VILLA,            // Villa/Components/VillaSettledLayer
  ENTER_VILLA,              // Villa/Components/VillaEnterKnight
  BUILDUP_VILLA,            // Villa/Components/villaBuildUpLevelLayer
  QUEST_VILLA,              // Villa/Components/VillaQuestLayer
  HERO_INFO,                // Player/Title/HeroInfo
  HERO_NAME_INFO,           // Player/Title/HeroNameInfo
  HERO_TITLE_INFO,          // Player/Title/HeroTitleInfo
  HERO_PRE_INFO,            // Player/Title/HeroPrestigeInfo
  HERO_RENAME,              // Player/Title/HeroRename
  HERO_ACHIEVEMENT,         // Player/Title/HeroAchievement
  UPGRADE_INFO,             // Player/Upgrade/UpgradeView
  PROLOGUE_LAYER,           // Login/Components/PrologueLayer
  SKILL_HERO,               // Hero/Components/HeroSkillStudyView
  HERO_GIVE_GIFT_VIEW,      // Hero/Components/HeroGiveGiftView
  HAND_ART_VIEW,            // HandArt/Components/HandArtView
  WEAPON_MASTERY_VIEW,      // HandArt/Components/WeaponMastery
  FISH_BAG_VIEW,            // HandArt/Components/FishBagView
  EQUIP_COMPOSE_VIEW,       // HandArt/Components/EquipCompose
  CHANGE_FACE_VIEW,         // HandArt/Components/ChangeFaceView
  CHANGE_FACE_TIPS,         // HandArt/Components/ChangeFaceTips
  CHANGE_FACE_LEARN_SKILL,  // HandArt/Components/ChangeFaceSkillLearn
  FISH_ITEM_TIPS,           // HandArt/Components/FishItemTips
  LOGIN_HANG,               // AutoFight/Components/AutoFightLoginHang
  BREAD_HANG,               // AutoFight/Components/AutoFightBreakHang
  EQUIP_GEMCOMPOSITION,     // Player/Equip/GemComposition
  EQUIP_INLAY,              // Player/Equip/EquipInlayLayer
  EQUIP_WASH,               // Player/Equip/EquipWashLayer
  COMBAT_DEFRATE,           // Combat/CombatDefeate
  WARE_HOUSE,               // AutoFight/Components/AutoFightWarehouse
  COPYTRANSCRIPT,           // Copy/CopyTranscript/CopyTranscriptLayer
  FIREND_LIST,              // FirendSystem/Components/FirendList
  ADDFIREND_VIEW,           // FirendSystem/Components/AddFirendView
  ADDFIRENDNAME,            // FirendSystem/Components/AddFirendNameView
  SEARCH_FIREND,            // FirendSystem/Components/SearchFirendView
  FIREND_CHAT,              // FirendSystem/Components/FirendChatView
  SYSTEMSETUP,              // SystemSetup/Components/SystemSetupView
  MUSICSETUP,               // SystemSetup/Components/MusicSetupView
  NOTICE_VIEW,              // Login/Components/NoticeView
  METHODLAYER,              // Method/MethodItem/MethodOnceLayer
  METHOD_NOTENOUGH,         // Method/MethodItem/MethodOnceNotEnough
  METHOD_ENOUGH,            // Method/MethodItem/MethodOnceEnough
  METHOD_REDOUCE,           // Method/MethodItem/MethodRedouce
  METHOD_EXE,               // Method/MethodItem/MethodExe
  METHODRECRUIT,            // Method/MethodItem/MethodRecruit
  FETE_SKY_VIEW,            // FeteSky/Components/FeteSkyView
  SCENECHOOSE,              // SceneTier/SceneTierModule
  ADVETUREVIEW,             // Copy/Adveture/AdvetureView
  SKILL_CONSULT_VIEW,       // Skill/Components/SkillConsultView
  SKILL_STUDY_VIEW,         // Skill/Components/SkillStudyView
  SHOP_VIEW,                // Shop/Components/ShopView
  SHOP_BUY_CONFIRM,         // Shop/Components/ShopBuyConfirm
  SHARE_OPENVIEW = SHARE_VIEW,
};

std::string_view viewName(UIMap view);
std::optional<UIMap> findView(std::string_view name);
