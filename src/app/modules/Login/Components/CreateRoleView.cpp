/*
 * Builds the role creation screen in one of two forms, which share the name field, the button for
 * a random name and the start button. In the looks form, taps change wish_, the request that will
 * be sent, and the same methods dress the model, so the screen and the request stay in step.
 * Choosing a sex replaces the model, puts the current looks on it and asks the proxy for a random
 * name. create() adds the typed name, stores the request in the login cache and passes it to the
 * proxy.
 */
#include "app/modules/Login/Components/CreateRoleView.h"

#include <random>

#include "app/common/Lang.h"
#include "app/gamebase/mvc/Component.h"
#include "app/gamebase/mvc/GameProxy.h"
#include "app/gamebase/pvui/basic/Waiting.h"
#include "app/gamebase/pvui/public/ShowEntity.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/gamedefine/server/RoleDef.h"
#include "app/modules/Login/Components/CareerPanel.h"
#include "app/modules/Login/Config.h"
#include "app/modules/Login/LoginCache.h"
#include "app/modules/Login/LoginEvents.h"
#include "app/modules/Login/LoginModule.h"
#include "app/modules/Login/LoginProxy.h"
#include "config/Models.h"
#include "engine/core/Utf8.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/TextField.h"

using namespace pv;

namespace {

constexpr int looks = 3;  // of each body part
constexpr std::size_t longestName = 6;

/// A body part whose look is chosen with two arrows.
struct Row {
  const ModelSkeleton::Attachment& part;
  const char *previous, *next, *caption;  // nodes
  const char* textKey;
  // A pointer to member: wish_.*row.look reads or writes the field that belongs to the row, so one
  // method serves hair, eyes and mouth.
  std::uint8_t Protos::ClientCreateActor::*look;
};
const Row rows[] = {{ModelSkeleton::SKL_ATTACHMENT_HAIR, "lift_btn_1", "right_btn_1", "up_text",
                     "createRole_text_hair", &Protos::ClientCreateActor::hair},
                    {ModelSkeleton::SKL_ATTACHMENT_EYES, "lift_btn_2", "right_btn_2", "mid_text",
                     "createRole_text_eye", &Protos::ClientCreateActor::eyes},
                    {ModelSkeleton::SKL_ATTACHMENT_MOUTH, "lift_btn_3", "right_btn_3", "down_text",
                     "createRole_text_mouth", &Protos::ClientCreateActor::mouth}};

constexpr const char* clothesButtons[looks] = {"btn_grey", "btn_black", "btn_white"};

LoginProxy& proxy() { return *GameProxy::getProxy<LoginProxy>(ModuleType::LOGIN); }

// An account without roles has nothing to select, so it returns to the login view. With at least
// one role in the cache, the selection view opens instead.
void goBack() {
  if (Cache::loginCache().getActorList().empty())
    EventDispatcher::dispatchEvent(EventType::LOGIN_COMMON, {LoginCommand::loginView});
  else
    Config::enter(LoginView::module_select_role_view);
}

class CreateRoleView : public Component, public RandNameTaker {
 public:
  enum class Form { looks, career };

  explicit CreateRoleView(Form form) : Component(ResDefine::CREATEROLE_LAYOUT_PATH_CREATEROLE), form_(form) {}

  void setRandName(const std::string& name) override {
    ui.setText("TextField", name);
    ui.setMeaning("btn_start", name);
  }

 private:
  void setUp() override {
    ui.centre();
    ui.onTap("close", goBack);
    ui.onTap("btn_start", [this] { create(); });
    ui.onTap("btn_dowm_randow", [this] { proxy().selectRandName(wish_.sex); });
    const auto name = ui.get<TextField>("TextField");
    name->updatePlaceHolderStyle({.color = Color{162, 71, 7, 102}});
    name->onEvent([this](TextField&, TextField::Event event) { onNameEvent(event); });
    if (form_ == Form::looks)
      setUpLooks();
    else
      setUpCareers();
  }

  void setUpCareers() {
    ui.setVisible("looks", false);
    // Must be set before _setRoleInfo() is called, which uses careers_ without a null check.
    careers_ = make<CareerPanel>([this](Define::EJobType career) { _setRoleInfo(career); });
    ui.setChild("careers", careers_);
    _setRoleInfo();
  }

  void _setRoleInfo(Define::EJobType career = Define::EJobType::enVocYY) {
    wish_.sex = static_cast<std::uint8_t>(Define::ESexType::enSexBoy);
    proxy().selectRandName(wish_.sex);
    careers_->show(career);
  }

  void setUpLooks() {
    // The captured row lies in the static table, so the reference outlives the loop. The current
    // look is read at the tap, not here.
    for (const Row& row : rows) {
      ui.onTap(row.previous, [this, &row] { choose(row, wish_.*row.look - 1); });
      ui.onTap(row.next, [this, &row] { choose(row, wish_.*row.look + 1); });
    }
    for (int look = 1; look <= looks; ++look)
      ui.onTap(clothesButtons[look - 1], [this, look] { chooseClothes(look); });
    ui.onTap("btn_man", [this] { chooseSex(Define::ESexType::enSexBoy); });
    ui.onTap("btn_woman", [this] { chooseSex(Define::ESexType::enSexGirl); });
    ui.onTap("btn_random", [this] { chooseAtRandom(); });
    // Creates the first model. choose() and chooseClothes() use model_ without a null check, so
    // this has to happen before a tap can reach them.
    chooseSex(Define::ESexType::enSexBoy);
  }

  // Wraps around at both ends: the next arrow on look 3 passes 4, which becomes 1, and the
  // previous arrow on look 1 passes 0, which becomes 3. The parameter is an int so that the range
  // is settled before the value is narrowed to the unsigned field.
  void choose(const Row& row, int look) {
    if (look > looks) look = 1;
    if (look < 1) look = looks;
    wish_.*row.look = static_cast<std::uint8_t>(look);
    ui.setText(row.caption, Lang::ClientTexts(row.textKey) + std::to_string(look));
    model_->changeSkin({{row.part, look}});
  }

  void chooseClothes(int look) {
    wish_.clothes = static_cast<std::uint8_t>(look);
    // Looks count from 1 and the array from 0, so look 3 puts the mark on btn_white at index 2.
    ui.get("clothes_mark")->setPosition(ui.get(clothesButtons[look - 1])->getPosition());
    model_->changeSkin({{ModelSkeleton::SKL_ATTACHMENT_CLOTHING, look}});
  }

  void chooseSex(Define::ESexType sex) {
    const bool girl = sex == Define::ESexType::enSexGirl;
    wish_.sex = static_cast<std::uint8_t>(sex);
    // The two buttons have opposite pictures, so the same style lights one and dims the other.
    for (const char* button : {"btn_man", "btn_woman"}) ui.get<pv::Button>(button)->setBrightStyle(girl);

    const std::int64_t model = Define::modelOf(wish_.sex);
    // The member has to be replaced before the looks are applied below, because choose() and
    // chooseClothes() dress whichever model it points to.
    model_ = UIPublic::newShowEntity({.modelId = model,
                                      .face = ModelSkeleton::SKL_FACE_TO_SIDE_WALK,
                                      .scale = modelResReader::getModelUIScale(model)});
    ui.setChild("roleNode", model_);
    // The new model wears the looks that will be sent.
    for (const Row& row : rows) choose(row, wish_.*row.look);
    chooseClothes(wish_.clothes);
    proxy().selectRandName(wish_.sex);
  }

  void chooseAtRandom() {
    static std::minstd_rand generator(std::random_device{}());
    // Both bounds are included, so the result is 1, 2 or 3 and choose() has nothing to wrap.
    const auto look = [] { return std::uniform_int_distribution(1, looks)(generator); };
    for (const Row& row : rows) choose(row, look());
    chooseClothes(look());
    model_->changeSkin({{ModelSkeleton::SKL_ATTACHMENT_WEAPON, wish_.clothes}});
  }

  void onNameEvent(TextField::Event event) {
    // No warning on focus or on deleting: it would keep the player from shortening the name.
    if (event == TextField::Attach || event == TextField::Delete) return;
    // Counts characters, not bytes: six Chinese characters usually take 18 bytes in UTF-8 and
    // still pass.
    if (utf8Chars(ui.getText("TextField")).size() <= longestName) return;
    // Further typing does not stack warnings while one is open. The pointer is weak, so this view
    // does not keep a closed warning alive.
    if (const auto shown = tooLong_.lock(); shown && shown->isRunning()) return;
    tooLong_ = PVUI::tipsWindowShow({.text = "名字最多六个字！"});
  }

  void create() {
    wish_.actorName = ui.getText("TextField");
    Cache::loginCache().setCreatrPlayerInfo(wish_);
    proxy().createActor(wish_);
  }

  Form form_;
  std::shared_ptr<CareerPanel> careers_;
  std::shared_ptr<UIPublic::ShowEntity> model_;
  std::weak_ptr<Node> tooLong_;  // the warning, while it is open
  // The starting looks must lie between 1 and 3: chooseSex() puts them on the first model, and
  // chooseClothes() uses its look as an array index.
  Protos::ClientCreateActor wish_{.hair = 2, .eyes = 2, .mouth = 2, .clothes = 2, .platfrom = "noplatfrom"};
};

}  // namespace

Node::Ptr newCreateRoleView() { return make<CreateRoleView>(CreateRoleView::Form::looks); }
Node::Ptr newCareerRoleView() { return make<CreateRoleView>(CreateRoleView::Form::career); }
