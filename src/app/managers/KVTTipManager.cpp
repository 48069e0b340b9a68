/*
 * Compares what the player has with what something asks for, and puts the outcome into floating
 * text. Costs go through `holdingOf` and conditions through `judge`, which only read the caches;
 * the public checks add the tip. The two differ on kinds they don't know: an unknown cost fails,
 * an unknown condition passes. The award functions only display, and give the player nothing.
 */
#include "app/managers/KVTTipManager.h"

#include <optional>

#include "app/common/Lang.h"
#include "app/common/LanguageReader.h"
#include "app/gamebase/pvui/basic/Tips.h"
#include "app/gamedefine/client/NameList.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Hero/HeroCache.h"
#include "app/modules/Player/Cache/KingEntity.h"
#include "app/modules/Player/Pack/PackCache.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Skill/SkillCache.h"
#include "config/Quests.h"
#include "engine/core/Log.h"

namespace KVTTipManager {
namespace {

using Define::EAwardType;
using enum EAwardType;

const PackRoleCache& bag() { return Cache::packCache().rolePackCache; }

/// Nothing for a kind that can't be checked.
std::optional<std::int64_t> holdingOf(const Cost& cost) {
  const PlayerCache& player = Cache::playerCache();
  switch (EAwardType{cost.type}) {
    case qatItem:
      // Conditions count items with `getItemCountByItemId` instead, so the two checks ask the bag
      // differently.
      return bag().getItemAllCount(cost.id);
    case qatMoney:
      return player.getPlayerCoin();
    case qatYuanbao:
      return player.getPlayerYB();
    case qatExp:
      return player.getPlayerExp();
    case qatRenown:
      return player.getRenown();
    case qatLiLian:
      return player.getLilian();
    case qatRootExp:
      return player.getRootExp();
    default:
      return std::nullopt;
  }
}

struct Verdict {
  bool isMet = true;
  // A language key, read only when `isMet` is false.
  const char* tipKey = "";
};

Verdict judge(const Condition& condition) {
  using enum Define::ECondType;
  const PlayerCache& player = Cache::playerCache();
  const std::int64_t count = condition.count;
  switch (condition.type) {
    case ctLevel:
      return {player.getLevel() >= count, "common_level_tips"};
    case ctFight:
      return {player.getFightValue() >= count, "common_tips_fighting"};
    case ctJob:
      // Job and sex have to match exactly and share one tip, where levels and amounts are
      // minimums.
      return {player.getHeroJob() == count, "common_school_tips"};
    case ctSex:
      return {player.getSex() == count, "common_school_tips"};
    case ctRenown:
      return {player.getRenown() >= count, "common_tips_renown"};
    case ctLilian:
      return {player.getLilian() >= count, "common_tips_lilian"};
    case ctRootExp:
      return {player.getRootExp() >= count, "common_tips_xilian"};
    case ctSkillLevel:  // any level of a learned skill will do
      // With `count` 0 this is met even without the skill; with 3, a skill at level 1 passes.
      return {count <= 0 || Cache::skillCache().getSkillLevelByUid(condition.id) != 0, "skill_notlevel_tips"};
    case ctKeFriendly:
      return {Cache::heroCache().getKnigheFriendlyByUis(condition.id) >= count, "common_tips_friendly"};
    case ctItem:
      return {bag().getItemCountByItemId(condition.id) >= count, "common_tips_itemNum"};
    case ctMoney:
      return {player.getPlayerCoin() >= count, "common_tips_coin"};
    default:
      return {};
  }
}

}  // namespace

bool isHeroLvTips(int heroLv) {
  if (Cache::playerCache().getLevel() >= heroLv) return true;
  PVUI::tipsFlutterFontShow2({.text = Lang::ClientTexts("main_module_open_xilian")});
  return false;
}

bool isConsumeCountTips(const Cost& cost, const std::string& languageName) {
  const auto holding = holdingOf(cost);
  // Unknown is not the same as 0: a holding of 0 goes on to the comparison and can show a tip.
  if (!holding) return false;
  // Having exactly the price is enough: 5 of 5 passes, 4 of 5 goes on to the tip.
  if (*holding >= cost.count) return true;
  // `cost.id` is looked up only for items. Other kinds, and items without a row, are named by
  // their kind alone.
  const ItemRow* item = cost.type == qatItem ? srditemReader::getItemConfig(cost.id) : nullptr;
  // Only the kinds that `holdingOf` knows get this far, which limits the index.
  const std::string missing = (item ? item->name : "") + Define::AWARDITEMNAMELIST[cost.type];
  MsgManager::showGainGodsRollTipsMsg(missing + Lang::ClientTexts("not_enough") + languageName +
                                      Lang::ClientTexts("heroRenameDefeate"));
  return false;
}

bool getCondition(const Condition& condition) {
  const auto [isMet, tipKey] = judge(condition);
  // With `needTips` off the check is silent, and the result is the same.
  if (!isMet && condition.needTips)
    MsgManager::showRollTipsMsg(Lang::ClientTexts(tipKey, condition.count));  // only the level's has a place
  return isMet;
}

std::string getIconImgByType(const Cost& award) {
  if (award.type == qatItem) return ResDefine::getItemPath(award.id);
  if (award.type == qatMoney || award.type == qatYuanbao) return ResDefine::getCoinPath(award.type);
  return {};
}

void showAwardItemTips(int itemId) {
  const ItemRow* item = srditemReader::getItemConfig(itemId);
  if (!item) return;
  const std::string icon = ResDefine::getItemPath(itemId);
  // An ordinary item needs the player's figure on the map; without it nothing is shown.
  if (item->isSpecial)
    PVUI::showLeftItemTips(item->name, icon);
  else if (const auto king = Cache::playerCache().getKingEntity())
    king->showFlutterItem(icon);
}

void showAwardTips(const Cost& award) {
  switch (EAwardType{award.type}) {
    case qatItem:
      // The tip of an item leaves out `award.count`.
      return showAwardItemTips(award.id);
    case qatMoney:
    case qatYuanbao:
    case qatExp:
    case qatLiLian:
      // A count of 200 reads `+200`; the icon is chosen by the type.
      return PVUI::tipsFlutterFontShow({.text = "+" + std::to_string(award.count),
                                        .icon = formatText(ResDefine::UNPACK_AWARD_ICON, award.type),
                                        .iconTType = PVUI::TextureType::Local});
    default:
      return;
  }
}

void showTaskAwardTips(const std::vector<Cost>& awards) {
  // Each award is handled by itself, in list order; equal ones aren't added up.
  for (const Cost& award : awards) showAwardTips(award);
}

void showTaskStateTips(int questId, Define::QuestState state) {
  std::string word;
  // Any other state leaves the word empty, and the name is shown without one.
  if (state == Define::QUEST_STATE_ACCEPTING) word = Lang::ClientTexts("npc_dialog_jieshou");
  if (state == Define::QUEST_STATE_FINISHING) word = Lang::ClientTexts("npc_dialog_tijiao");
  const QuestRow* quest = QuestReader::getQuestInfo(questId);
  // An unknown quest goes to the log, not to the player.
  if (!quest) return pv::Log::line("there is no quest " + std::to_string(questId));
  const std::string& name = LanguageReader::getTaskNameLanguage(quest->name).name;
  MsgManager::showRollTipsMsg(word + " " + name);
}

}  // namespace KVTTipManager
