/*
 * Shows the faces that one NPC teaches as cards, and lets the player pick one and ask to learn it.
 * setUp requests fresh data but draws at once from the cache; each updateView builds the cards
 * again and restores the selection. The selection is a pointer to a face's row, shared by select,
 * updateView and learn.
 */
#include "app/modules/HandArt/Components/ChangeFaceSkillLearn.h"

#include <algorithm>

#include "app/common/Lang.h"
#include "app/gamebase/map/EntityUtil.h"
#include "app/gamedefine/client/NameList.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/managers/MsgManager.h"
#include "app/modules/HandArt/Components/HandArtWidgets.h"
#include "app/modules/HandArt/HandArtController.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Player/PlayerEvents.h"

using MapDefines::EntityUtil::getNpcName;

namespace {

constexpr int FULL_STUDY_POINTS = 10000;
constexpr pv::Color MET{120, 75, 43}, UNMET{255, 0, 0};

void showRequirement(const Layout& card, std::string_view name, std::int64_t required, int level) {
  card.setText(name, required);
  // Reaching the level is enough: level 30 meets a requirement of 30.
  card.setColor(name, level >= required ? MET : UNMET);
}

void fillCard(const Layout& card, const FaceRow& face) {
  using enum Define::ECondType;
  const HandArtCache& cache = Cache::handArtCache();
  HandArtWidgets::showFace(card, face.npcId);
  card.setVisible("img_learned", cache.hasFace(face.npcId));
  card.setText("txt_desc", Lang::ClientTexts("hand_art_change_face_to", getNpcName(face.npcId)));
  showRequirement(card, "txt_roleLvNum", face.required(static_cast<int>(ctLevel)),
                  Cache::playerCache().getLevel());
  showRequirement(card, "txt_skillLvNum", face.required(static_cast<int>(ctChangeFace)),
                  cache.getProgress(LifeSkill::CHANGE_FACE).level);
}

}  // namespace

ChangeFaceSkillLearn::ChangeFaceSkillLearn() : Screen(ResDefine::HAND_ART_CHANGE_FACE_SKILL_LEARN) {}

void ChangeFaceSkillLearn::setUp(const std::any& values) {
  HandArtController::get().reqChangeFaceData();
  // Has to be set before updateView, which looks up the faces by it.
  npcId_ = valuesOf<Opening>(values).npcId;
  ui.onTap("close", [this] { closeView(); });
  ui.onTap("btn_learn", [this] { learn(); });
  // Study points can change while the screen is open, and only their bar needs drawing again then.
  listen(EventType::ACTOR_NATURE, &ChangeFaceSkillLearn::showStudyPoints);
  updateView({});
}

void ChangeFaceSkillLearn::updateView(const std::any&) {
  const HandArtCache& cache = Cache::handArtCache();
  auto faces = cache.getChangeSkillsByNpcid(npcId_);
  // An NPC without faces leaves the screen as its layout has it.
  if (faces.empty()) return;
  ui.setText("txt_name", getNpcName(npcId_));
  showStudyPoints();

  // False sorts before true, so faces still to be learned come first, each group by NPC id. With
  // 101 learned and 102 and 103 not, the order is 102, 103, 101.
  std::ranges::sort(faces, {},
                    [&](const FaceRow* face) { return std::pair(cache.hasFace(face->npcId), face->npcId); });
  ui.setRows("ScrollView", faces,
             {.layout = ResDefine::HAND_ART_CHANGE_FACE_SKILL_ITEM, .height = 165, .left = 5},
             [this](const Layout& card, const FaceRow* face) {
               fillCard(card, *face);
               card.onTap("img_bg", [this, face] { select(*face); });
               // Replaces the card of an earlier build, so that select marks the one now shown.
               cards_[face->npcId] = card;
             });
  // The new cards do not know of the earlier choice, so it is applied again.
  if (selected_) select(*selected_);
}

void ChangeFaceSkillLearn::showStudyPoints() {
  HandArtWidgets::showProgress(ui, {.exp = Cache::playerCache().getLilian(), .need = FULL_STUDY_POINTS});
}

void ChangeFaceSkillLearn::select(const FaceRow& face) {
  // Only the address is kept, so the row must outlive the screen's use of it. Never pass a
  // temporary.
  selected_ = &face;
  for (const auto& [id, card] : cards_) card.setVisible("img_selected", id == face.npcId);
  ui.setVisible("txt_cost", !face.consumes.empty());
  if (face.consumes.empty()) return;
  // Only the first cost is shown.
  const Cost& cost = face.consumes.front();
  ui.setText("txt_cost", Lang::ClientTexts("hand_art_learn_need_skill_point", cost.count,
                                           Define::AWARD_TYPE_NAME[cost.type]));
}

void ChangeFaceSkillLearn::learn() {
  if (!selected_) return MsgManager::showRollTipsMsg("请选择需要学习的易容技能");
  HandArtController::get().reqLearnChangeFace(selected_->npcId);
}
