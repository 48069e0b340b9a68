/*
 * Ties the life-skill module into the client: one controller and one proxy under the same module
 * key, a view class for each window path, and the calls made when the player enters the game or
 * goes back to login.
 */
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/mvc/Feature.h"
#include "app/gamedefine/client/EventType.h"
#include "app/modules/HandArt/Components/ChangeFaceSkillLearn.h"
#include "app/modules/HandArt/Components/ChangeFaceTips.h"
#include "app/modules/HandArt/Components/ChangeFaceView.h"
#include "app/modules/HandArt/Components/EquipCompose.h"
#include "app/modules/HandArt/Components/FishBagView.h"
#include "app/modules/HandArt/Components/FishItemTips.h"
#include "app/modules/HandArt/Components/HandArtView.h"
#include "app/modules/HandArt/Components/WeaponMastery.h"
#include "app/modules/HandArt/HandArtController.h"

FEATURE(HandArt) {
  feature.controller<HandArtController>(ModuleType::HAND_ART);
  feature.proxy<HandArtProxy>(ModuleType::HAND_ART);
  feature.view<ChangeFaceSkillLearn>(UIMap::CHANGE_FACE_LEARN_SKILL);
  feature.view<ChangeFaceTips>(UIMap::CHANGE_FACE_TIPS);
  feature.view<ChangeFaceView>(UIMap::CHANGE_FACE_VIEW);
  feature.view<EquipCompose>(UIMap::EQUIP_COMPOSE_VIEW);
  feature.view<FishBagView>(UIMap::FISH_BAG_VIEW);
  feature.view<FishItemTips>(UIMap::FISH_ITEM_TIPS);
  feature.view<HandArtView>(UIMap::HAND_ART_VIEW);
  feature.view<WeaponMastery>(UIMap::WEAPON_MASTERY_VIEW);
  // Clears at entry as well as on the return to login, so a stay starts without the button, the
  // bar or the fishing area of an earlier one, whichever way that ended.
  feature.onEntry([] { HandArtController::get().reset(); });
  feature.onReturnToLogin([] { HandArtController::get().reset(); });
  feature.requestAtEntry([] { HandArtController::get().getLifeSkillInfo(); }, RequestOrder::lifeSkills);
  feature.testRow("技艺", [] { EventDispatcher::dispatchEvent(EventType::HAND_ART_OPEN_VIEW); });
  feature.testRow("学习易容", UIMap::CHANGE_FACE_LEARN_SKILL);
}
