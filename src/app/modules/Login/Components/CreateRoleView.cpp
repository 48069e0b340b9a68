#include "app/modules/Login/Components/CreateRoleView.h"

#include <random>

#include "app/common/Lang.h"
#include "app/gamebase/mvc/GameProxy.h"
#include "app/gamebase/pvui/basic/Waiting.h"
#include "app/gamebase/pvui/public/ShowEntity.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/gamedefine/server/SystemParamDef.h"
#include "app/modules/Login/LoginCache.h"
#include "app/modules/Login/LoginEvents.h"
#include "app/modules/Login/LoginModule.h"
#include "app/modules/Login/LoginProxy.h"
#include "config/Models.h"
#include "engine/core/Utf8.h"
#include "engine/layout/LayoutFile.h"
#include "engine/nodes/Label.h"
#include "engine/scene/Scene.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/TextField.h"

using namespace pv;

namespace {

constexpr int looks = 3;  // of each part
constexpr std::size_t longestName = 6;

/// One of the parts that are chosen by arrows.
struct Row {
  const ModelSkeleton::Attachment& part;
  const char *node, *previous, *next, *caption, *text;
  std::uint8_t Protos::ClientCreateActor::*look;
};
const Row rows[] = {{ModelSkeleton::SKL_ATTACHMENT_HAIR, "btn_up_node", "lift_btn_1", "right_btn_1",
                     "up_text", "createRole_text_hair", &Protos::ClientCreateActor::hair},
                    {ModelSkeleton::SKL_ATTACHMENT_EYES, "btn_mid_node", "lift_btn_2", "right_btn_2",
                     "mid_text", "createRole_text_eye", &Protos::ClientCreateActor::eyes},
                    {ModelSkeleton::SKL_ATTACHMENT_MOUTH, "btn_down_node", "lift_btn_3", "right_btn_3",
                     "down_text", "createRole_text_mouth", &Protos::ClientCreateActor::mouth}};

class CreateRoleView : public Node, public RandNameTaker {
 public:
  void build() override {
    view_ = LayoutFile::load(ResDefine::CREATEROLE_LAYOUT_PATH_CREATEROLE);
    view_->setAnchorPoint({0.5, 0.5});
    view_->setPosition(winSize().width / 2, winSize().height / 2);
    addChild(view_);

    onClick("close", [] {
      if (Cache::loginCache().getActorList().empty())
        EventDispatcher::dispatchEvent(EventType::LOGIN_COMMON, {LoginCommand::loginView});
      else
        EventDispatcher::dispatchEvent(EventType::LOGIN_ENTER_VIEW, {LoginView::module_select_role_view});
    });
    onClick("btn_start", [this] { create(); });
    for (const Row& row : rows) {
      onClick(row.previous, [this, &row] { choose(row, wish_.*row.look - 1); });
      onClick(row.next, [this, &row] { choose(row, wish_.*row.look + 1); });
    }
    onClick("btn_grey", [this] { chooseClothes(1); });
    onClick("btn_black", [this] { chooseClothes(2); });
    onClick("btn_white", [this] { chooseClothes(3); });
    onClick("btn_man", [this] { chooseSex(Define::ESexType::enSexBoy); });
    onClick("btn_woman", [this] { chooseSex(Define::ESexType::enSexGirl); });
    onClick("btn_dowm_randow", [this] { proxy().selectRandName(wish_.sex); });
    onClick("btn_random", [this] { chooseByChance(); });

    name_ = LayoutFile::child<TextField>("TextField", view_);
    name_->updatePlaceHolderStyle({.color = Color{162, 71, 7, 102}});
    name_->onEvent([this](TextField&, TextField::Event event) { nameChanged(event); });
    chooseSex(Define::ESexType::enSexBoy);
  }

  void setRandName(const std::string& name) override { name_->setString(name); }

 private:
  static LoginProxy& proxy() { return *GameProxy::getProxy<LoginProxy>(ModuleType::LOGIN); }
  void onClick(const char* button, std::function<void()> call) {
    LayoutFile::child<pv::Button>(button, view_)->onClick([call = std::move(call)](Widget&) { call(); });
  }

  void choose(const Row& row, int look) {
    look = look > looks ? 1 : look < 1 ? looks : look;
    wish_.*row.look = static_cast<std::uint8_t>(look);
    LayoutFile::child<pv::Label>(row.caption, LayoutFile::child(row.node, view_))
        ->setString(Lang::ClientTexts(row.text) + std::to_string(look));
    model_->changeSkin({{row.part, look}});
  }

  void chooseClothes(int look) {
    wish_.clothes = static_cast<std::uint8_t>(look);
    model_->changeSkin({{ModelSkeleton::SKL_ATTACHMENT_CLOTHING, look}});
  }

  void chooseSex(Define::ESexType sex) {
    const bool girl = sex == Define::ESexType::enSexGirl;
    wish_.sex = static_cast<std::uint8_t>(sex);
    // The pictures of the two are made so that one looks chosen in each style.
    for (const char* button : {"btn_man", "btn_woman"})
      LayoutFile::child<pv::Button>(button, view_)->setBrightStyle(girl);

    const std::int64_t model = girl ? 1004 : 1001;
    removeNode(model_);
    model_ = UIPublic::newShowEntity({.modelId = model,
                                      .face = ModelSkeleton::SKL_FACE_TO_SIDE_WALK,
                                      .scale = modelResReader::getModelUIScale(model)});
    LayoutFile::child("roleNode", view_)->addChild(model_);
    // What was chosen holds for the other sex, too: players get what they see.
    for (const Row& row : rows) choose(row, wish_.*row.look);
    chooseClothes(wish_.clothes);
    proxy().selectRandName(wish_.sex);
  }

  void chooseByChance() {
    static std::minstd_rand chance(std::random_device{}());
    const auto look = [] { return std::uniform_int_distribution(1, looks)(chance); };
    for (const Row& row : rows) choose(row, look());
    chooseClothes(look());
    model_->changeSkin({{ModelSkeleton::SKL_ATTACHMENT_WEAPON, wish_.clothes}});
  }

  void nameChanged(TextField::Event event) {
    // Whoever goes to the field or deletes is about to shorten the name: nothing may stand in the way.
    if (event == TextField::Attach || event == TextField::Delete) return;
    if (utf8Chars(name_->getString()).size() <= longestName || !tooLong_.expired()) return;
    tooLong_ = PVUI::tipsWindowShow({.text = "名字最多六个字！"});
  }

  void create() {
    wish_.actorName = name_->getString();
    Cache::loginCache().setCreatrPlayerInfo(wish_);
    proxy().createActor(wish_);
  }

  Node::Ptr view_;
  std::shared_ptr<UIPublic::ShowEntity> model_;
  std::shared_ptr<TextField> name_;
  std::weak_ptr<Node> tooLong_;  // the message that tells so
  Protos::ClientCreateActor wish_{.hair = 2, .eyes = 2, .mouth = 2, .clothes = 2, .platfrom = "noplatfrom"};
};

}  // namespace

Node::Ptr newCreateRoleView() { return make<CreateRoleView>(); }
