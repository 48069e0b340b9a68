/*
 * Shows the pet button with head, level and life, and runs a countdown over the head when the pet
 * dies. `setUp` builds the face, listens for life changes on the map and decides whether the
 * button is visible. `onEnterScene` then fills in the level, the look and the current life. Life
 * from either source goes through `showLife`, which compares it with the value still in the bar to
 * detect a death. Visibility goes through `setNodeVisible`, so that the cache and the gift icon
 * follow it.
 */
#include "app/modules/MainUI/Components/AvatarPet.h"

#include "app/common/langReader.h"
#include "app/gamebase/map/EntityUtil.h"
#include "app/gamebase/mvc/OnStage.h"
#include "app/gamebase/pvui/basic/ControlButton.h"
#include "app/gamebase/pvui/public/RedDot.h"
#include "app/gamebase/queries/PetQueries.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "app/modules/MainUI/MainUI.h"
#include "app/modules/MainUI/MainUICache.h"
#include "app/modules/MainUI/SlotArea.h"
#include "app/modules/MainUI/Unlocks.h"
#include "app/modules/Map/EntityData/MoveableEntityData.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/Quest/QuestCache.h"
#include "engine/scene/Action.h"

using namespace pv;
using ResManager::getRes;

namespace {

constexpr double HEAD_SIZE = 63;
constexpr Point HEAD_CENTER{40, 40};
constexpr double REVIVAL_SECONDS = 15;

bool isOwnPet(const MoveableEntityData& entity) {
  return MapDefines::EntityUtil::isPetABelongToB(entity.getEntityId(), Cache::playerCache().getEntityId());
}

}  // namespace

void AvatarPet::setUp() {
  setName("avatarPet");
  setPosition(SlotArea::LEFT + 50, SlotArea::top() - 145);
  buildFace();
  // `face_` is the button's picture, so `buildFace` must have run before this.
  addChild(PVUI::newControlButton({.anchorPoint = PVUI::POINT_CENTER, .curFaceNode = face_, .onClick = [] {
                                     openModule(ModuleType::PET);
                                   }}));
  OnStage::listen(*this, EventType::MAP_ENTITY_LIFE_CHANGED,
                  [this](const EventType::MapEntityLifeChanged& event) {
                    // The event reports any entity whose life changes, so all but the player's own
                    // pet are filtered out here.
                    if (event.entity && isOwnPet(*event.entity)) showLife(*event.entity);
                  });
  updateAvatarPet();
}

void AvatarPet::buildFace() {
  const auto [x, y] = HEAD_CENTER;
  face_ = PVUI::newSprite({.src = getRes(ResType::MAIN_UI, "pet_back")});
  face_->setName("pet");
  // `showPetAvatar` fades only the face. With this set, the parts added to it fade along instead
  // of standing there at full strength.
  face_->setCascadeOpacityEnabled(true);
  head_ = PVUI::newImage({.x = x,
                          .y = y,
                          .width = HEAD_SIZE,
                          .height = HEAD_SIZE,
                          .style = {ResManager::getHeadIcon("311001")}});
  // Starts at 50 of 50, so that the bar counts as alive before the first report. If that report
  // says 0, `showLife` sees a change from 50 to 0 and starts the countdown.
  life_ = PVUI::newProgressBar(
      {.x = 82,
       .y = y,
       .value = 50,
       .maxValue = 50,
       .style = {.bgSkin = {.src = ""}, .progressSkin = {getRes(ResType::MAIN_UI, "pet_blood")}}});
  life_->setName("life");
  // Turned a quarter so that the bar stands upright beside the head.
  life_->setRotation(-90);
  life_->setCascadeOpacityEnabled(true);
  sweep_ = PVUI::newProgressTimer({.x = x,
                                   .y = y,
                                   .width = HEAD_SIZE,
                                   .height = HEAD_SIZE,
                                   .anchorPoint = PVUI::POINT_CENTER,
                                   .style = {getRes(ResType::MAIN_UI, "skill_btn_cdbig")},
                                   .isReverse = true});
  sweep_->setName("sweep");
  level_ = PVUI::newLabel({.x = 10, .y = 7, .text = "0", .style = {.size = 18, .outline = 2}});
  dead_ = PVUI::newLabel({.x = x,
                          .y = y + 4,
                          .anchorPoint = PVUI::POINT_CENTER,
                          .text = langReader::getString(102047),  // dead
                          .style = {.size = PVUI::FONT_SIZE_SMALL, .outline = 2}});
  dead_->setVisible(false);
  const auto dot = UIPublic::newRedDot(
      {.x = 70, .y = 72, .key = std::string(moduleName(ModuleType::PET)), .isCircleOrDot = true});
  // The order is the drawing order: the sweep covers the head, and the label for a dead pet comes
  // last, on top of the sweep.
  for (const Ptr& part : std::vector<Ptr>{head_, life_, sweep_, level_, dot, dead_}) face_->addChild(part);
}

void AvatarPet::onEnterScene() {
  const auto& player = Cache::playerCache();
  level_->setText(player.getLevel());
  // Zero means that no illusion is in use, and the head from `buildFace` stays.
  if (const int look = featureQueries<PetQueries>().getUsingIllusion())
    head_->setSource(ResManager::getHeadIcon(look));
  const auto pet = Cache::mapCache().getPetDataByEntityId(player.getEntityId());
  // The pet is looked up by its owner's id and may be absent. The cast of a null pointer gives
  // null, so that case ends here and the bar keeps its value.
  if (const auto* pushed = dynamic_cast<const MoveableEntityData*>(pet.get()); pushed && isOwnPet(*pushed))
    showLife(*pushed);
}

// Any one of three things shows the button: the level has been passed, the quest is finished, or
// the level is reached and the guide completed. As long as there is no last main task in the
// cache, it stays hidden.
void AvatarPet::updateAvatarPet() {
  using namespace Unlocks;
  if (!Cache::questCache().getLastMainTask()) return setNodeVisible(false);
  const GuideItem pet = find("pet");
  setNodeVisible(isPastLevel(pet) || hasFinishedQuest(pet) || (hasLevel(pet) && hasCompletedGuide(pet)));
}

// Shown first and made transparent at once, so that the fade over 1.5 seconds starts from nothing.
// It does not check the conditions of `updateAvatarPet`.
void AvatarPet::showPetAvatar() {
  setNodeVisible(true);
  face_->setOpacity(0);
  face_->runAction(Act::fadeIn(1.5), FADE_ACTION_TAG);
}

// Use this instead of `setVisible`, or the cache would keep the old state. The main UI or its gift
// bag may not exist yet; then only the icon update is left out.
void AvatarPet::setNodeVisible(bool visible) {
  setVisible(visible);
  Cache::mainUICache().setPetVisible(visible);
  const MainUI* mainUI = MainUI::shown();
  if (auto* gifts = mainUI ? mainUI->getGiftBag() : nullptr) gifts->updateGiftIcon();
}

void AvatarPet::showLife(const MoveableEntityData& pet) {
  // Must be read before `refresh` overwrites the value: a death is the step from above zero to
  // zero, such as 30 and then 0.
  const bool wasAlive = life_->getValue() > 0;
  life_->refresh(pet.getData()->hp, pet.getData()->maxHp);
  const bool hasDied = wasAlive && life_->getValue() <= 0;
  dead_->setVisible(hasDied);
  // A countdown that is still running would go on writing its own percentage, so it is stopped
  // before a new one is set. This is also how a pet that revives early loses its sweep.
  sweep_->stopAllActions();
  sweep_->setPercentage(hasDied ? 100 : 0);
  // The sweep goes from fully covered to clear in `REVIVAL_SECONDS`.
  if (hasDied)
    sweep_->runAction(
        Act::value(REVIVAL_SECONDS, 100, 0, [this](double left) { sweep_->setPercentage(left); }));
}
