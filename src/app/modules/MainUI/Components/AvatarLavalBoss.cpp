/*
 * Sets up and feeds the target avatar for a map whose boss has a big life bar, together with a
 * plate for the player with the most damage. Selections enter through `select`, which keeps the
 * chosen record in `target_` and passes monsters on to `selectMonster`. That method fills the boss
 * plate through `showBoss` and asks for the activities to be hidden. `hideBlood` answers an event
 * that may come at another time, so it works out from `target_` alone what may be seen. The damage
 * plate keeps only the id of its player and looks the entity up when tapped.
 */
#include "app/modules/MainUI/Components/AvatarLavalBoss.h"

#include "app/common/langReader.h"
#include "app/gamebase/map/EntityUtil.h"
#include "app/gamebase/mvc/OnStage.h"
#include "app/gamebase/pvui/basic/ControlButton.h"
#include "app/gamebase/pvui/public/GlobalUtilUI.h"
#include "app/gamebase/queries/SlotQueries.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/gamedefine/client/ResType.h"
#include "app/gamedefine/client/UIType.h"
#include "app/managers/MsgManager.h"
#include "app/managers/ResManager.h"
#include "app/modules/MainUI/AvatarEvents.h"
#include "app/modules/Map/EntityData/NpcEntityData.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Player/PlayerCache.h"
#include "config/Monsters.h"

using namespace pv;
using namespace AvatarParts;
using Define::EEntityType;
using EventDispatcher::dispatchEvent;
using ResManager::getHeadIcon;
using ResManager::getRes;

namespace {

std::string plainHead() { return getRes(ResType::MAIN_UI, "icon_monster_head2"); }

// The order of the layers matters, since `BossView::newBar` takes them by index: green goes in
// first and red fourth, and a fifth layer would be green again.
BossView::Skin bossSkin() {
  const auto layer = [](const char* fill, const char* trail) {
    return BossView::Layer{getRes(ResType::BOSS, fill), getRes(ResType::BOSS, trail)};
  };
  return {.back = getRes(ResType::BOSS, "boss_avatar"),
          .head = plainHead(),
          .layers = {layer("boss_green", "boss_green_deep"), layer("boss_orange", "boss_orang_deep"),
                     layer("boss_blue", "boss_blue_deep"), layer("boss_red", "boss_red_deep")}};
}

// Runs on a tap on the button that `setUp` adds to the boss plate. The return comes before the
// event, so a follower gets the tip and no request to travel is sent.
void leaveBoss() {
  if (Cache::playerCache().getIsFollow())
    return MsgManager::showRollTipsMsg(langReader::getString(111435));  // not while following somebody
  dispatchEvent(EventType::BOSS_MAP_GOTO_AND_STAY, {.mapPoint = {.mapId = 1104001, .x = 114, .y = 67}});
}

}  // namespace

void TopDamageView::build() {
  photo_ = newPhoto(monsterHead());
  addParts(getRes(ResType::MAIN_UI, "max_hurt_avatar"), photo_, [this] { selectPlayer(); });
  const PVUI::MultiProgressBarParams::Bar blood{
      .progressSkin = {.src = getRes(ResType::MAIN_UI, "max_hurt_blood")}};
  // One entry in `data.bar` makes one layer. Its fill and its trail share a skin here, whereas
  // `BossView::newBar` gives them two.
  life_ = PVUI::newMultiProgressBar({.data = {.bar = {{.bar1 = blood, .bar2 = blood}}}});
  addBar(life_);
}

// The id stored here is what a later tap on the head looks up, so the photo and the tap stay on
// the same player.
void TopDamageView::updateByInfo(const Info& info) {
  player_ = info.miniPlayer.entityId;
  photo_->updateInfo(photoOf(info.miniPlayer));
  setDisplayName(info.miniPlayer.name);
  life_->setValueByInfo({.value = static_cast<double>(info.life), .max = info.maxLife});
}

// The entity is fetched from the map cache at each tap, because the player may be absent from it
// by then. In that case, or if `getIsKing` holds, the current selection and the auto fight are
// left alone.
void TopDamageView::selectPlayer() const {
  const auto player = Cache::mapCache().getEntityDataByEntityId(player_);
  if (!player || player->getIsKing()) return;
  dispatchEvent(EventType::MAP_CHANGE_SELECTED_ENTITY, {player});
  dispatchEvent(EventType::AUTO_FIGHT_STOP);
}

void AvatarLavalBoss::setUp() {
  setName("avatarLavalBoss");
  // Reads `target_` when the head is tapped, not when the panel is built, so one callback serves
  // every later selection. Without a target, or with one that is not a player, the tap does
  // nothing.
  const auto openMenu = [this](Node& head) {
    if (!target_ || !MapDefines::EntityUtil::isPlayerEntityType(target_->entityType)) return;
    Menu menu = playerMenu(*target_);
    menu.push_back({MenuTipType::MARRY_PROPOSE, *target_});
    GlobalUtil::showMenu(menu, head.shared_from_this());
  };
  head_ = PVUI::newImage({.width = 54, .height = 54, .style = {.src = plainHead()}});
  topDamage_ = make<TopDamageView>();
  // The height is that of the background, which `Plate::addParts` takes over, so the plate must be
  // built by now. A plate 60 high lands at y = -64, which leaves a gap of 4.
  topDamage_->setPositionY(-topDamage_->getContentSize().height - 4);
  assemble(
      {.panel = make<TargetPanel>(TargetPanel::Params{.back = getRes(ResType::MAIN_UI, "icon_monster_di"),
                                                      .head = head_,
                                                      .lifeLabelSize = 16,
                                                      .onHeadTap = openMenu}),
       .boss = make<BossView>(bossSkin()),
       .topDamage = topDamage_,
       .slide = 180});

  // The button is placed relative to the boss plate: for a plate of 300 by 80 it goes to (334,
  // 40), past the right edge at half the height.
  const Size plate = parts_.boss->getContentSize();
  const auto leave = PVUI::newCtrlButton({.x = plate.width + 34,
                                          .y = plate.height / 2,
                                          .src = ResManager::getUIRes(UIType::BUTTON, "btn_exit1"),
                                          .onClick = &leaveBoss});
  leave->setName("leave");
  parts_.boss->addChild(leave);

  OnStage::listen(*this, EventType::BOSS_LAVAL_BOSS_HIDE_BLOOD,
                  [this](const EventType::BossLavalBossHideBlood& event) { hideBlood(event.hide); });
  dispatchEvent(EventType::BOSS_LAVAL_BOSS_HIDE_ACTIVITY, {.hide = false});
}

void AvatarLavalBoss::select(const std::shared_ptr<EntityData>& entity, const SEntityInfo* record) {
  // The target panel is kept up to date, but never shown on this map.
  if (const auto* npc = dynamic_cast<const NpcEntityData*>(entity.get())) {
    parts_.panel->fillNpc(npc->getData().name);
    head_->setSource(npcHead(npc->getNpcId(), plainHead()));
  }
  // An NPC does not return early, so a record that comes with it is still handled below. With no
  // record, or with the player's own pet, this method leaves `target_` as it is.
  if (!record || isOwnPet(*record)) return;
  const auto type = static_cast<EEntityType>(record->entityType);
  // Monsters branch off before `target_` is written, because `selectMonster` stores the record
  // only once it has accepted it. An ordinary monster therefore does not replace the target.
  if (type == EEntityType::enMonster) return selectMonster(*record);
  target_ = *record;
  parts_.panel->fill(*record);
  head_->setSource(type == EEntityType::enPet ? getHeadIcon(record->modelId, plainHead())
                                              : ResDefine::getHeadPath(record->modelId, record->hair));
}

void AvatarLavalBoss::selectMonster(const SEntityInfo& record) {
  const MonsterRow* row = monstersReader::getMonstersConfig(record.code);
  if (!row || !isBigBlood(*row)) return;
  target_ = record;
  // Only the first decimal digit of the id counts: 311001 gets the plain head, while 130001 gets
  // its own icon, with the monster head as the fallback.
  const bool isPetHead = std::to_string(row->avatarId).starts_with('3');
  showBoss(*row, {.src = isPetHead ? plainHead() : getHeadIcon(row->avatarId, monsterHead()), .scale = 0.85});
  dispatchEvent(EventType::BOSS_LAVAL_BOSS_HIDE_ACTIVITY, {.hide = true});
}

// A request to show is granted only if `target_` is a monster. With `hide` false and a player as
// the target, or none at all, both plates stay hidden.
void AvatarLavalBoss::hideBlood(bool hide) {
  const bool shown = !hide && target_ && target_->entityType == static_cast<int>(EEntityType::enMonster);
  parts_.boss->setVisible(shown);
  // While the bar was hidden, the life may have changed.
  if (shown) parts_.boss->updateByInfo({.life = target_->hp, .maxLife = target_->maxHp});
  // `shown` has to be tested first: it is true only if `target_` is set, which makes reading the
  // code from it valid.
  topDamage_->setVisible(shown && featureQueries<SlotQueries>().hasLavalBossMaxKillInfo(target_->code));
}
