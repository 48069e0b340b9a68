#include "app/modules/Login/Components/SelectRoleView.h"

#include "app/common/HttpUtil.h"
#include "app/gamebase/mvc/GameProxy.h"
#include "app/gamebase/pvui/public/ShowEntity.h"
#include "app/gamedefine/client/NameList.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Login/LoginCache.h"
#include "app/modules/Login/LoginEvents.h"
#include "app/modules/Login/LoginProxy.h"
#include "config/Models.h"
#include "engine/layout/LayoutFile.h"
#include "engine/nodes/Label.h"
#include "engine/scene/Scene.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/ImageView.h"

using namespace pv;

namespace {

constexpr std::size_t slots = 4;

class SelectRoleView : public Node {
 public:
  void build() override {
    view_ = LayoutFile::load(ResDefine::SELECTROLE_LAYOUT_PATH_SELECTROLE);
    view_->setAnchorPoint({0.5, 0.5});
    view_->setPosition(winSize().width / 2, winSize().height / 2);
    addChild(view_);
    info_ = LayoutFile::child("role_info_bg", view_);
    onClick("close", [] {
      EventDispatcher::dispatchEvent(EventType::LOGIN_ENTER_VIEW, {LoginView::module_login_view});
    });
    onClick("btn_state_game", [this] { enterGame(); });
    onClick("btn_remove", [this] { remove(); });
    for (std::size_t place = 1; place <= slots; ++place) fillSlot(place);

    selected_ = static_cast<std::size_t>(Cache::loginCache().getRoleDefauit());
    show("role_level_text", "1");
    show("role_xiuwei_text", "1");
    light();
    if (const auto* role = chosen()) showRole(*role);
  }

 private:
  void onClick(const char* button, std::function<void()> call) {
    LayoutFile::child<pv::Button>(button, view_)->onClick([call = std::move(call)](Widget&) { call(); });
  }
  void show(const char* label, const std::string& text) {
    LayoutFile::child<pv::Label>(label, info_)->setString(text);
  }
  Node::Ptr slot(std::size_t place) const {
    return LayoutFile::child("role_hand_bg_" + std::to_string(place), view_);
  }
  const LoginCache::Role* role(std::size_t place) const {
    const auto& roles = Cache::loginCache().getActorList();
    return place >= 1 && place <= std::min(roles.size(), slots) ? &roles[place - 1] : nullptr;
  }
  const LoginCache::Role* chosen() const { return role(selected_); }
  static std::int64_t modelOf(const LoginCache::Role& role) { return role.modelId ? role.modelId : 1001; }

  void fillSlot(std::size_t place) {
    const auto parts = slot(place);
    LayoutFile::child<pv::Button>("btn_roleAdd", parts)->onClick([this, place](Widget&) { select(place); });
    const auto* filled = role(place);
    LayoutFile::child("role_add", parts)->setVisible(!filled);
    const auto head = LayoutFile::child<ImageView>("hand_item", parts);
    head->setVisible(filled);
    if (!filled) return;
    head->setSource(ResDefine::getHeadPath(modelOf(*filled), filled->hair));
    const auto caption = LayoutFile::child<pv::Label>("hand_level", parts);
    caption->setString("等级" + std::to_string(filled->level));
    caption->setColor({150, 91, 11});
  }

  void select(std::size_t place) {
    selected_ = place;
    light();
    if (const auto* role = chosen()) return showRole(*role);
    EventDispatcher::dispatchEvent(EventType::LOGIN_ENTER_VIEW, {LoginView::module_create_role_view});
    HttpUtil::reportStep(ReportStepType::STEP_8);
  }

  void light() {
    for (std::size_t place = 1; place <= slots; ++place) {
      LayoutFile::child("role_bg1", slot(place))->setVisible(place == selected_);
      LayoutFile::child("role_bg2", slot(place))->setVisible(place != selected_);
    }
  }

  void showRole(const LoginCache::Role& role) {
    show("role_name_text", role.actorName);
    show("role_level_text", std::to_string(role.level));
    show("role_xiuwei_text", std::to_string(role.fight));
    const std::string sect = Define::MARTITLLAYER(role.job);
    show("role_menpai_text", sect.empty() ? "无" : sect);

    removeNode(model_);
    model_ = UIPublic::newShowEntity({.modelId = modelOf(role),
                                      .face = ModelSkeleton::SKL_FACE_TO_SIDE_WALK,
                                      .scale = modelResReader::getModelUIScale(modelOf(role))});
    LayoutFile::child("roleNode", info_)->addChild(model_);
    if (role.clothes > 0) {
      model_->changeSkin({{ModelSkeleton::SKL_ATTACHMENT_CLOTHING, role.clothes}});
      model_->changeSkin({{ModelSkeleton::SKL_ATTACHMENT_WEAPON, role.weapon}});
    }
    model_->changeSkin({{ModelSkeleton::SKL_ATTACHMENT_EYES, role.eyes}});
    model_->changeSkin({{ModelSkeleton::SKL_ATTACHMENT_MOUTH, role.mouth}});
    model_->changeSkin({{ModelSkeleton::SKL_ATTACHMENT_HAIR, role.hair}});
  }

  void enterGame() {
    const auto* role = chosen();
    if (!role) return;
    Cache::loginCache().setLoginPlayer(*role);
    GameProxy::getProxy<LoginProxy>(ModuleType::LOGIN)->reqEnterGame(role->actorId);
  }

  void remove() {
    const auto* role = chosen();
    if (!role) return;
    Cache::loginCache().setDeleteRoleInfo(*role);
    EventDispatcher::dispatchEvent(EventType::LOGIN_DELETE_ROLE);
  }

  Node::Ptr view_, info_;
  std::shared_ptr<UIPublic::ShowEntity> model_;
  std::size_t selected_ = 0;  // place, from 1
};

}  // namespace

Node::Ptr newSelectRoleView() { return make<SelectRoleView>(); }
