/*
 * Fills four cards from the cached role list and keeps one number, the selected slot, on which the
 * buttons act. `setUp` fills the cards first and then selects the default slot; a tap on a card
 * selects it and, if it is empty, goes on to the role creation. No role is kept here: each action
 * looks it up again through `roleIn`, so entering or deleting with an empty slot does nothing.
 */
#include "app/modules/Login/Components/SelectRoleView.h"

#include "app/common/HttpUtil.h"
#include "app/gamebase/mvc/Component.h"
#include "app/gamebase/mvc/GameProxy.h"
#include "app/gamebase/pvui/public/ShowEntity.h"
#include "app/gamedefine/client/NameList.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Login/Config.h"
#include "app/modules/Login/LoginCache.h"
#include "app/modules/Login/LoginEvents.h"
#include "app/modules/Login/LoginProxy.h"
#include "config/Models.h"

namespace {

using Role = LoginCache::Role;

constexpr std::size_t slotCount = 4;
constexpr std::int64_t defaultModel = 1001;
constexpr pv::Color levelColor{150, 91, 11};
constexpr pv::Color dimCardLevelColor{48, 30, 10};

/// Slots count from 1. Null for an empty one.
const Role* roleIn(std::size_t slot) {
  const auto& roles = Cache::loginCache().getActorList();
  // With 2 roles, slots 1 and 2 give a role and slots 3 and 4 give null; with 6 roles, the last
  // two are never reached. Slot 0 must be caught before `slot - 1` wraps round. The pointer leads
  // into the cached list, so use it at once and do not store it.
  return slot >= 1 && slot <= std::min(roles.size(), slotCount) ? &roles[slot - 1] : nullptr;
}

// A model id of 0 counts as not set and gives the default model.
std::int64_t modelOf(const Role& role) { return role.modelId ? role.modelId : defaultModel; }

class SelectRoleView : public Component {
 public:
  SelectRoleView() : Component(ResDefine::SELECTROLE_LAYOUT_PATH_SELECTROLE) {}

 private:
  void setUp() override {
    ui.centre();
    ui.onTap("close", [] { Config::enter(LoginView::module_login_view); });
    ui.onTap("btn_state_game", [this] { enterGame(); });
    ui.onTap("btn_remove", [this] { deleteRole(); });
    for (std::size_t slot = 1; slot <= slotCount; ++slot) fillSlot(slot);
    // A default outside 1 to 4 highlights no card, and the enter and remove buttons then do
    // nothing until a card is tapped.
    select(static_cast<std::size_t>(Cache::loginCache().getRoleDefauit()));
  }

  Layout card(std::size_t slot) const { return ui.in("role_hand_bg_" + std::to_string(slot)); }

  void fillSlot(std::size_t slot) {
    const Layout parts = card(slot);
    const Role* role = roleIn(slot);
    // Set before the early return below, because empty cards must react to taps too.
    parts.onTap("btn_roleAdd", [this, slot] { onSlotTapped(slot); });
    parts.setVisible("role_add", !role);
    parts.setVisible("hand_item", role);
    if (!role) return;
    parts.setPicture("hand_item", ResDefine::getHeadPath(modelOf(*role), role->hair));
    parts.setText("hand_level", "等级" + std::to_string(role->level));
  }

  void onSlotTapped(std::size_t slot) {
    select(slot);
    if (roleIn(slot)) return;
    Config::enter(LoginView::module_create_role_view);
    HttpUtil::reportStep(ReportStepType::STEP_8);
  }

  void select(std::size_t selected) {
    selected_ = selected;
    for (std::size_t slot = 1; slot <= slotCount; ++slot) {
      card(slot).setVisible("role_bg1", slot == selected);
      card(slot).setVisible("role_bg2", slot != selected);
      if (roleIn(slot)) card(slot).setColor("hand_level", slot == selected ? levelColor : dimCardLevelColor);
    }
    // An empty slot leaves the figure and the texts of the role shown before.
    if (const Role* role = roleIn(selected)) showRole(*role);
  }

  void showRole(const Role& role) {
    const std::string sect = Define::MARTITLLAYER(role.job);
    ui.setText("role_name_text", role.actorName);
    ui.setText("role_level_text", role.level);
    ui.setText("role_xiuwei_text", role.fight);
    ui.setText("role_menpai_text", sect.empty() ? "无" : sect);

    const auto model = UIPublic::newShowEntity({.modelId = modelOf(role),
                                                .face = ModelSkeleton::SKL_FACE_TO_SIDE_WALK,
                                                .scale = modelResReader::getModelUIScale(modelOf(role))});
    ui.setChild("roleNode", model);
    if (role.clothes > 0) {
      model->changeSkin({{ModelSkeleton::SKL_ATTACHMENT_CLOTHING, role.clothes}});
      model->changeSkin({{ModelSkeleton::SKL_ATTACHMENT_WEAPON, role.weapon}});
    }
    model->changeSkin({{ModelSkeleton::SKL_ATTACHMENT_EYES, role.eyes}});
    model->changeSkin({{ModelSkeleton::SKL_ATTACHMENT_MOUTH, role.mouth}});
    model->changeSkin({{ModelSkeleton::SKL_ATTACHMENT_HAIR, role.hair}});
  }

  void enterGame() {
    const Role* role = roleIn(selected_);
    if (!role) return;
    Cache::loginCache().setLoginPlayer(*role);
    // `role` still points into the cached list here, so `setLoginPlayer` must not change that
    // list.
    GameProxy::getProxy<LoginProxy>(ModuleType::LOGIN)->reqEnterGame(role->actorId);
  }

  void deleteRole() {
    const Role* role = roleIn(selected_);
    if (!role) return;
    Cache::loginCache().setDeleteRoleInfo(*role);
    // The event carries no role, so a listener has to take it from the cache, which is why the
    // cache is set first.
    EventDispatcher::dispatchEvent(EventType::LOGIN_DELETE_ROLE);
  }

  std::size_t selected_ = 0;  // slot
};

}  // namespace

pv::Node::Ptr newSelectRoleView() { return pv::make<SelectRoleView>(); }
