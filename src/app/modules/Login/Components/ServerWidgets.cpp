/*
 * Supplies styles and small nodes for showing servers and the roles on them. The nodes create
 * their children in `build` and keep pointers to those that change later; calls such as `setState`
 * or `updateByInfo` fill these in, so `build` has to run first. The look of a server status comes
 * from one table, shared by the list item and `stateText`. Only `ServerInfoFace` reads the login
 * cache itself; the other nodes are handed their data.
 */
#include "app/modules/Login/Components/ServerWidgets.h"

#include "app/common/langReader.h"
#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/custom/CustomPhoto.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Login/LoginEvents.h"

using namespace pv;

namespace ServerWidgets {
namespace {

std::string res(std::string_view name) { return ResManager::getRes(ResType::LOGIN, name); }
// Nine-slice scaling: the outer 10 on each side keep their thickness and the middle stretches, so
// borders and corners are not distorted when the node is resized.
PVUI::SkinStyle nineSlice(std::string_view name) {
  return {.src = res(name), .scale9Rect = Insets{10, 10, 10, 10}};
}

// `badge` is a picture name for `res`; `text` is a language id, left empty for a status that has a
// badge but no wording.
struct StateLook {
  ServerStatus status;
  const char* badge;
  std::optional<int> text;
};
constexpr StateLook stateLooks[] = {
    {ServerStatus::server_state_hot, "state_hot", 101027},        // hot
    {ServerStatus::server_state_smooth, "state_normal", 101029},  // smooth
    {ServerStatus::server_state_recommended, "state_recommened", {}},
    {ServerStatus::server_state_fixed, "state_fix", 101028},  // maintenance
};

// Null for a status without a row in the table, so callers must check. The table is constant, so
// the pointer stays valid.
const StateLook* findLook(ServerStatus status) {
  const auto found = std::ranges::find(stateLooks, status, &StateLook::status);
  return found == std::end(stateLooks) ? nullptr : found;
}

// Returns the child under its own type, so that a field can keep it and call its methods without a
// cast.
template <class Child>
std::shared_ptr<Child> add(Node& parent, const char* name, std::shared_ptr<Child> child) {
  child->setName(name);
  parent.addChild(child);
  return child;
}

void showRole(PVUI::CustomPhoto& photo, const LoginCache::RoleInfo& role) {
  photo.updateInfo({.actorId = role.actorId,
                    .serverId = role.serverId,
                    .playerName = role.name,
                    .photo = role.photo,
                    .defaultSrc = ResManager::getCareerHeadIcon(role.career)});
}

class ServerItem : public Node {
 public:
  void build() override {
    const auto [width, height] = sever_name_back_size;
    const double middle = height / 2;
    setContentSize(sever_name_back_size);
    const auto newCover = [&](const char* skin) {
      return PVUI::newImage(
          {.x = width / 2, .y = middle, .width = width, .height = height, .style = nineSlice(skin)});
    };
    addChild(newCover("list_back"));
    badge_ = add(*this, "state",
                 PVUI::newImage(
                     {.y = height, .anchorPoint = PVUI::POINT_LEFT_TOP, .style = {.src = res("state_hot")}}));
    dot_ = add(*this, "dot", PVUI::newImage({.x = 24, .y = middle, .style = {.src = res("dot")}}));
    name_ = add(*this, "name",
                PVUI::newLabel(
                    {.x = width / 2, .y = middle, .anchorPoint = PVUI::POINT_CENTER, .style = font_green()}));
    head_ = add(
        *this, "head",
        PVUI::newImage(
            {.x = 203, .y = middle, .anchorPoint = PVUI::POINT_LEFT_CENTER, .style = {.src = res("head")}}));
    frame_ = add(*this, "selected", newCover("selected"));
  }

  // Sets every part that varies, also back to its plain look, so one item can show different
  // servers in turn. A status without a look just hides the badge.
  void setState(const LoginCache::Server& server, int, bool selected) {
    const StateLook* const look = findLook(server.status());
    badge_->setVisible(look != nullptr);
    if (look) badge_->setSource(res(look->badge));
    dot_->setDiscolored(server.status() == ServerStatus::server_state_fixed);
    name_->setString(langReader::getString(101071, server.id(), server.name()));  // number and name
    name_->updateStyle(selected ? font_yellow() : font_green());
    head_->setVisible(server.roleInfo().has_value());
    frame_->setVisible(selected);
  }

 private:
  std::shared_ptr<PVUI::Image> badge_, dot_, head_, frame_;
  std::shared_ptr<PVUI::Label> name_;
};

}  // namespace

PVUI::TextStyle font_server_title() { return {.size = 24, .outline = 1}; }
PVUI::TextStyle font_recommended() { return {.size = 26}; }
PVUI::TextStyle font_yellow() { return {.size = 21, .color = parseColor("#fff486")}; }
PVUI::TextStyle font_green() { return {.size = 21, .color = parseColor("#99c652")}; }
PVUI::TextStyle font_server_name() { return {.size = 21, .color = parseColor("#a4beff")}; }

PVUI::WindowStyle win_style() {
  return {.bgSkin = nineSlice("skin_back_role_out"),
          .closeBtnSkin = {.normal = {.skin = {.src = res("skin_btn_close")}}}};
}

PVUI::TabBarStyle server_area_style() {
  return {.normal = {.label = font_server_name(), .skin = nineSlice("tarBar_normal")},
          .pressed = {.label = font_yellow(), .skin = {.src = res("tarBar_selected")}}};
}

// Empty for a status missing from the table and also for the recommended one, which has only a
// badge. A hot server gives text 101027.
std::string stateText(ServerStatus status) {
  const StateLook* const look = findLook(status);
  return look && look->text ? langReader::getString(*look->text) : "";
}

PVUI::Tile<LoginCache::Server> serverItemTemplate() { return make<ServerItem>(); }

void RecommendNode::build() {
  const auto title =
      PVUI::newLabel({.text = langReader::getString(101025), .style = font_yellow()});  // recommended
  addChild(title);
  value_ = add(*this, "recommended",
               PVUI::newLabel({.x = title->getContentSize().width + 10, .style = font_yellow()}));
  setContentSize(title->getContentSize());
}

void RecommendNode::setText(const std::string& value) {
  value_->setString(value);
  // The width runs to the end of the value: with a title 60 wide and a value 100 wide, the value
  // starts at 70 and the node becomes 170 wide. Until the first call, the node is only as wide as
  // its title.
  setContentSize({value_->getPositionX() + value_->getContentSize().width, getContentSize().height});
}

std::shared_ptr<RecommendNode> newRecommendNode(const NodeParams& params) {
  return PVUI::newControl<RecommendNode>(params);
}

void LastLoginNode::build() {
  constexpr double height = 52, middle = height / 2;
  // The columns build on each other: the level starts at 63 + 190 = 253 and the picture at 253 +
  // 90 = 343, so moving the name moves all that follows it.
  constexpr double nameX = 63, levelX = nameX + 190, recentX = levelX + 90;
  const auto newText = [&](double x) {
    return PVUI::newLabel(
        {.x = x, .y = middle, .anchorPoint = PVUI::POINT_LEFT_CENTER, .style = font_server_name()});
  };
  photo_ = add(
      *this, "last_photo",
      PVUI::CustomPhoto::createSquare({.y = middle, .anchorPoint = PVUI::POINT_LEFT_CENTER, .scale = 0.7}));
  name_ = add(*this, "last_name", newText(nameX));
  level_ = add(*this, "last_level", newText(levelX));
  const auto recent = PVUI::newImage(
      {.x = recentX, .y = middle, .anchorPoint = PVUI::POINT_LEFT_CENTER, .style = {.src = res("recent")}});
  addChild(recent);
  setContentSize({recentX + recent->getContentSize().width, height});
}

void LastLoginNode::updateByInfo(const std::optional<LoginCache::RoleInfo>& role) {
  // Without a role, the node keeps what it showed before.
  if (!role) return;
  showRole(*photo_, *role);
  name_->setString(role->name);
  // A missing level leaves the label empty, while a level of 0 reads "Lv.0".
  level_->setString(role->level ? "Lv." + std::to_string(*role->level) : "");
}

std::shared_ptr<LastLoginNode> newLastLoginNode(const NodeParams& params) {
  return PVUI::newControl<LastLoginNode>(params);
}

void ServerInfoFace::build() {
  const Color cream = PVUI::htmlColor2Rgb("#ffecbd");
  back_ =
      add(*this, "back",
          PVUI::newImage({.anchorPoint = PVUI::POINT_LEFT_BOTTOM, .style = nineSlice("skin_btn_server")}));
  status_ = add(*this, "server_status",
                PVUI::newLabel({.anchorPoint = PVUI::POINT_CENTER, .style = {.size = 24, .color = cream}}));
  // Groups the parts that need a chosen server, so that one switch shows or hides them together.
  // It stays hidden until `updateServerInfo` finds a server.
  server_ = add(*this, "server_info", make<Node>());
  server_->setVisible(false);
  photo_ = add(*server_, "server_photo", PVUI::CustomPhoto::createSquare({.x = 40, .scale = 0.4}));
  caption_ = add(*server_, "server_caption",
                 PVUI::newLabel({.anchorPoint = PVUI::POINT_CENTER, .style = {.size = 28, .color = cream}}));
  change_ = add(*server_, "server_change",
                PVUI::newLabel({.anchorPoint = PVUI::POINT_RIGHT_CENTER,
                                .text = langReader::getString(101001),  // change the server
                                .style = {.size = 20, .color = parseColor("#d8e3ff")}}));
  arrow_ = add(*server_, "server_arrow", PVUI::newImage({.style = {.src = res("change_server_arrow")}}));
  // Has to come after the children are made, because `setContentSize` uses their pointers to place
  // them.
  setContentSize({430, back_->getContentSize().height});
}

// Places the children anew for each size. At 430 wide, the status and the caption centre on 215,
// the change label ends at 390 and the arrow sits at 410; the photo keeps its x of 40.
void ServerInfoFace::setContentSize(Size size) {
  Node::setContentSize(size);
  back_->setContentSize(size);
  status_->setPosition(size.width / 2, size.height / 2);
  server_->setPositionY(size.height / 2);
  caption_->setPositionX(size.width / 2);
  change_->setPositionX(size.width - 40);
  arrow_->setPositionX(size.width - 20);
}

void ServerInfoFace::updateServerInfo() {
  // Goes out before the cache is read, so that changes its listeners make at once are already
  // shown.
  EventDispatcher::dispatchEvent(EventType::LOGIN_HTTP_UPDATE_LOGIN_INFO);
  const auto& server = Cache::loginCache().getLoginServerInfo();
  status_->setVisible(!server);
  server_->setVisible(static_cast<bool>(server));
  caption_->setString(server.caption());
  const auto role = server.roleInfo();
  photo_->setVisible(role.has_value());
  if (role) showRole(*photo_, *role);
}

// Changes just the text; whether it is seen is up to `updateServerInfo`, which hides it once a
// server is chosen.
void ServerInfoFace::updateStatus(int textId) { status_->setString(langReader::getString(textId)); }

std::shared_ptr<ServerInfoFace> newServerInfoFace(const NodeParams& params) {
  return PVUI::newControl<ServerInfoFace>(params);
}

}  // namespace ServerWidgets
