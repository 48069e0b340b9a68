/*
 * Shows the selected entity on one of two plates: the target panel for players, their doubles,
 * other people's pets and NPCs, or the boss view for certain monsters. `select` sorts the
 * selection by kind and stores the record in `target_`, which `selectMonster` and the menu read
 * later. Monsters that do not qualify for the boss view are handed on with a `BOSS_SHOW_BLOOD`
 * event. The menu is put together only when the head is tapped, so it fits the target of that
 * moment.
 */
#include "app/modules/MainUI/Components/AvatarOther.h"

#include "app/common/langReader.h"
#include "app/gamebase/map/EntityUtil.h"
#include "app/gamebase/mvc/OnStage.h"
#include "app/gamebase/pvui/public/GlobalUtilUI.h"
#include "app/gamebase/queries/SlotQueries.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "app/modules/MainUI/AvatarEvents.h"
#include "app/modules/Map/EntityData/NpcEntityData.h"
#include "config/Consts.h"
#include "config/Monsters.h"

using namespace pv;
using namespace AvatarParts;
using Define::EEntityType;
using ResManager::getRes;

namespace {

// Values of a monster's `showType`
constexpr int SHOWN_AS_BOSS = 4, SHOWN_AS_RARE = 8;

// The trail's picture is named after the fill: "bar_green" is paired with "bar_green_deep". A new
// colour needs both pictures under such names.
BossView::Skin bossSkin() {
  const auto layer = [](const std::string& name) {
    return BossView::Layer{getRes(ResType::MAIN_UI, name), getRes(ResType::MAIN_UI, name + "_deep")};
  };
  return {.back = getRes(ResType::MAIN_UI, "boss_di"),
          .head = monsterHead(),
          .layers = {layer("bar_green"), layer("bar_orange"), layer("bar_blue"), layer("bar_red")}};
}

// The state is recognised by its wording: the description must equal one of the two language
// strings exactly. Any other text gives an empty result and so no menu entry.
std::optional<MenuTipType> inheritanceWith(const Proto::BroadCast::SEntityInfo& player) {
  const std::string desc = featureQueries<SlotQueries>().getInheritDesc(player);
  if (desc == langReader::getString(2076100)) return MenuTipType::INVITE_INHERIT;  // invite to inherit
  if (desc == langReader::getString(2076101)) return MenuTipType::ACCEPT_INHERIT;  // invitations received
  return {};
}

}  // namespace

void AvatarOther::setUp() {
  setName("avatarOther");
  // An empty menu means that the target has none, and then nothing opens.
  const auto openMenu = [this](Node& head) {
    if (const Menu menu = menuOfTarget(); !menu.empty()) GlobalUtil::showMenu(menu, head.shared_from_this());
  };
  photo_ = newPhoto(monsterHead());
  topDamage_ = PVUI::newLabel({.x = 90, .anchorPoint = PVUI::POINT_LEFT_TOP, .style = {.outline = 2}});
  assemble({.panel = make<TargetPanel>(TargetPanel::Params{
                .back = getRes(ResType::MAIN_UI, "hp_back_common"), .head = photo_, .onHeadTap = openMenu}),
            .boss = make<BossView>(bossSkin()),
            .topDamage = topDamage_,
            .slide = 116,
            .priority = 2});
  OnStage::listen(*this, EventType::AVATAR_NAME_UPDATE, [this](const EventType::AvatarNameUpdate& event) {
    parts_.boss->setDisplayName(event.name);
  });
}

void AvatarOther::showTopDamage(const std::string& name) {
  topDamage_->setText(langReader::getString(111573, name));  // most damage: %s
  topDamage_->setVisible(true);
}

void AvatarOther::select(const std::shared_ptr<EntityData>& entity, const SEntityInfo* record) {
  // An NPC is recognised by the class of its entity, so it is shown even when there is no record.
  // This test must therefore come before the check of `record`.
  if (const auto* npc = dynamic_cast<const NpcEntityData*>(entity.get())) return selectNpc(npc->getNpcId());
  if (!record) return;
  // Must precede `selectMonster`, which reads the monster's code from `target_`.
  target_ = *record;
  const auto type = static_cast<EEntityType>(record->entityType);
  if (type == EEntityType::enMonster) return selectMonster(entity);

  // The player's own pet fails this test and the next one too, so it ends at the return and the
  // panel is neither filled nor shown.
  if (type == EEntityType::enPet && !isOwnPet(*record))
    photo_->updateInfo({.photo = 0, .defaultSrc = ResManager::getHeadIcon(record->modelId, monsterHead())});
  else if (type == EEntityType::enActor || type == EEntityTypePlayerMirror)
    photo_->updateInfo(photoOf(MapDefines::EntityUtil::toSPublicMiniPlayer(*record)));
  else
    return;
  parts_.panel->fill(*record);
  parts_.panel->setVisible(true);
}

void AvatarOther::selectMonster(const std::shared_ptr<EntityData>& entity) {
  const MonsterRow* row = monstersReader::getMonstersConfig(target_->code);
  // Both conditions must hold for the boss view: no big life bar, and a `showType` of 4 or 8. A
  // monster of type 4 with a big bar still goes out by event, as does one without a row in the
  // table.
  if (!row || isBigBlood(*row) || (row->showType != SHOWN_AS_BOSS && row->showType != SHOWN_AS_RARE))
    return EventDispatcher::dispatchEvent(EventType::BOSS_SHOW_BLOOD, {.show = true, .data = entity});
  // `avatarScale` is a percentage, so 85 becomes 0.85.
  showBoss(*row,
           {.src = ResManager::getHeadIcon(row->avatarId, monsterHead()), .scale = row->avatarScale / 100.0});
}

// The NPC whose id is set in the constants gets no panel; the return comes before anything is
// drawn.
void AvatarOther::selectNpc(int npcId) {
  if (npcId == ConstConfig::getConstValueByName("SiegeCastellanNpcId")) return;
  photo_->updateInfo({.photo = 0, .defaultSrc = npcHead(npcId, monsterHead())});
  parts_.panel->fillNpc(MapDefines::EntityUtil::getNpcName(npcId));
  parts_.panel->setVisible(true);
}

TargetAvatar::Menu AvatarOther::menuOfTarget() const {
  if (!target_) return {};
  const auto type = static_cast<EEntityType>(target_->entityType);
  Menu menu;
  if (type == EEntityType::enActor) {
    menu = playerMenu(*target_);
  } else if (type == EEntityTypePlayerMirror && target_->hook) {
    using enum MenuTipType;
    // The double's type exists only on the client, so the first entry gets a copy of the record
    // that is marked as a real player. The other entries keep what `menuAbout` gave them, and
    // `target_` itself is not changed.
    SEntityInfo owner = *target_;
    owner.entityType = static_cast<int>(EEntityType::enActor);
    menu = menuAbout(*target_, {CHECK_INFO, SEND_EMAIL, APPLY_TEAM, MAKE_FRIEND, DEFRIEND});
    menu.front().data = owner;
  } else {
    return {};
  }
  // The entry goes in third place, which requires that the menu already has at least two entries.
  if (const auto inheritance = inheritanceWith(*target_))
    menu.insert(menu.begin() + 2, {*inheritance, *target_});
  return menu;
}
