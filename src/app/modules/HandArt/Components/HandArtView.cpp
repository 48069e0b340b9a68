/*
 * Lists the life skills as cards and sends a tap on a card to the window or hint that belongs to
 * the skill. setUp builds the cards at level 0 and keeps their layouts in cards_; updateView later
 * writes the learned levels into the same cards.
 */
#include "app/modules/HandArt/Components/HandArtView.h"

#include "app/common/Lang.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/managers/MsgManager.h"
#include "app/modules/HandArt/Components/HandArtWidgets.h"
#include "app/modules/HandArt/HandArtController.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Public/ViewEvents.h"

namespace {

void showLevel(const Layout& card, int level, const HandArt& art) {
  card.setText("level", formatText("(%s/%s)", level, art.lvMax));
}

// A skill counts as learned once the cache has an entry for it, whatever its level; otherwise a
// hint with its name appears.
void openIfLearned(const HandArt& art, UIMap viewPath) {
  if (Cache::handArtCache().getLifeSkillInfoById(art.id)) return openDimmedView(viewPath);
  MsgManager::showRollTipsMsg(Lang::ClientTexts("hand_art_has_not_learn_skill", art.name));
}

// Masteries depend on the player's level, not on the skill being learned, and share one window.
void openMastery() {
  const int openLevel = lifeskillconfig::weaponLimit();
  if (Cache::playerCache().getLevel() >= openLevel) return openDimmedView(UIMap::WEAPON_MASTERY_VIEW);
  MsgManager::showRollTipsMsg(Lang::ClientTexts("hand_art_lv_limit_tips", openLevel));
}

void openWindowOf(const HandArt& art) {
  if (art.id == LifeSkill::REPAIR)
    return MsgManager::showRollTipsMsg(Lang::ClientTexts("hand_art_where_to_repair"));
  if (LifeSkill::isMastery(art.id)) return openMastery();
  if (art.id == LifeSkill::DECOMPOSE) return openIfLearned(art, UIMap::EQUIP_COMPOSE_VIEW);
  if (art.id == LifeSkill::CHANGE_FACE) return openIfLearned(art, UIMap::CHANGE_FACE_VIEW);
  if (art.id != LifeSkill::FISHING) return;
  // The bag window draws the worn tackle when the answer to this request arrives as an
  // equipUpdate. Fishing needs no learned skill here.
  HandArtController::get().reqFishingEquipinfo();
  openDimmedView(UIMap::FISH_BAG_VIEW);
}

}  // namespace

HandArtView::HandArtView() : Screen(ResDefine::HAND_ART_VIEW_LAYOUT_PATH) {}

void HandArtView::setUp(const std::any&) {
  ui.onTap("close", [this] { closeView(); });
  ui.setRows("ScrollView", Cache::handArtCache().getAllHandArt(),
             {.layout = ResDefine::HAND_ART_ITEM_PATH, .height = 210, .left = 30, .columns = 3, .width = 150},
             [this](const Layout& card, const HandArt& art) {
               HandArtWidgets::showSkillIcon(card, art.id);
               card.setText("name", art.name);
               showLevel(card, 0, art);
               card.onTap("img_iconBg", [art] { openWindowOf(art); });
               cards_.push_back(card);
             });
}

void HandArtView::updateView(const std::any&) {
  const HandArtCache& cache = Cache::handArtCache();
  // Card i belongs to skill i, because setUp appended the cards in the order of getAllHandArt.
  // That order must not change while the view is open.
  for (std::size_t i = 0; i < cards_.size(); ++i) {
    const HandArt& art = cache.getAllHandArt()[i];
    const auto* learned = cache.getLifeSkillInfoById(art.id);
    showLevel(cards_[i], learned ? learned->level : 0, art);
  }
}
