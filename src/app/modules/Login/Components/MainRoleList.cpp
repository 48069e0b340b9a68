/*
 * Lists the account's roles and, while there is no main role, lets the player choose one. A
 * selection leads through two questions: askMainRole() asks for the choice, and confirmMainRole()
 * tells whether the role is the highest and that the choice is final. Only the second yes stores
 * the role in the cache and enters the game with it. RoleRow draws one role, and setState() fills
 * it again whenever the list reuses it.
 */
#include "app/modules/Login/Components/MainRoleList.h"

#include "app/common/langReader.h"
#include "app/gamebase/mvc/Controller.h"
#include "app/gamebase/mvc/GameController.h"
#include "app/gamebase/mvc/GameProxy.h"
#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/basic/TileList.h"
#include "app/gamebase/pvui/basic/richText/RichText.h"
#include "app/gamebase/pvui/custom/CustomPhoto.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/AlertManager.h"
#include "app/managers/ResManager.h"
#include "app/modules/Login/LoginCache.h"
#include "app/modules/Login/LoginProxy.h"
#include "config/Careers.h"

using namespace pv;

namespace {

using Role = LoginCache::Role;

class RoleRow : public Node {
 public:
  void build() override {
    constexpr Size size{660, 88};
    constexpr double middle = size.height / 2;
    setContentSize(size);
    back_ = PVUI::newImage({.width = size.width,
                            .height = size.height,
                            .anchorPoint = PVUI::POINT_LEFT_BOTTOM,
                            .style = {.src = background(false), .scale9Rect = Insets{16, 16, 16, 16}}});
    photo_ = PVUI::CustomPhoto::createSquare({.x = 44, .y = middle, .scale = 0.85});
    const auto newText = [&](double x) {
      return PVUI::newLabel(
          {.x = x, .y = middle, .anchorPoint = PVUI::POINT_LEFT_CENTER, .style = {.size = 24}});
    };
    name_ = newText(100);
    level_ = newText(290);
    career_ = newText(410);
    mark_ =
        PVUI::newSprite({.x = 590, .y = middle, .src = ResManager::getRes(ResType::LOGIN, "main_role_text")});
    mark_->setName("main_role");
    for (const Ptr& part : std::initializer_list<Ptr>{back_, photo_, name_, level_, career_, mark_})
      addChild(part);
  }

  // Has to set everything that differs between roles, in both directions: whatever it left out
  // would still show the role that the row held before.
  void setState(const Role& role, int, bool selected) {
    const auto& cache = Cache::loginCache();
    name_->setString(role.actorName);
    level_->setString("Lv." + std::to_string(role.level));
    // Rows are reused, so a role without a career must not show that of another.
    const Career* const career = t_career::find(role.job);
    career_->setString(career ? career->actorName : "");
    photo_->updateInfo({.actorId = role.actorId,
                        .serverId = static_cast<int>(cache.getServerId()),
                        .playerName = role.actorName,
                        .photo = role.photo,
                        .defaultSrc = ResDefine::getHeadPath(role.modelId, role.hair)});
    // The first test protects the access after it: without a login player in the cache, no row
    // gets the mark.
    mark_->setVisible(cache.getLoginPlayer() && cache.getLoginPlayer()->actorId == role.actorId);
    setSelected(selected);
  }

 private:
  static std::string background(bool selected) {
    return selected ? ResManager::getRes(ResType::MOUNT, "box_select")
                    : ResManager::getRes(ResType::FRIEND, "cell");
  }

  // Also called for rows that are not selected, so that a reused row loses the bright text and the
  // selected background.
  void setSelected(bool selected) {
    for (const auto& label : {name_, level_, career_}) label->setColor(selected ? "#fff486" : "#99c652");
    back_->setSource(background(selected));
  }

  std::shared_ptr<PVUI::Image> back_;
  std::shared_ptr<PVUI::CustomPhoto> photo_;
  std::shared_ptr<PVUI::Label> name_, level_, career_;
  Ptr mark_;
};

/// The dialog lies on the login screen, and goes with it.
void ask(const std::string& markup, const std::function<void()>& onYes) {
  Controller& login = *GameController::getCtrl(ModuleType::LOGIN);
  // There may be no view at the moment, so it is checked before getRealView() is called; the
  // dialog then gets no father.
  const auto screen = login.getView();
  // A text of its own, since the dialog would centre the lines.
  const auto text = PVUI::newRichText(
      {.width = 430, .text = markup, .style = {.size = 20, .color = PVUI::COLOR_WHITE, .outline = 1}});
  AlertManager::show({.title = langReader::getString(108950),  // hint
                      .content = text,
                      .yes_no = true,
                      .mask = true,
                      .onYes = login.owned(onYes),
                      .father = screen ? screen->getRealView() : nullptr});
}

void confirmMainRole(const Role& role) {
  // The comparison is strict, so equal levels do not count as higher. With levels 40, 40 and 35,
  // both roles at 40 are called the highest and the one at 35 is not. The role needs no exclusion
  // from the list, as it is not higher than itself.
  const bool highest = std::ranges::none_of(Cache::loginCache().getActorList(),
                                            [&](const Role& other) { return other.level > role.level; });
  const std::string rank =
      langReader::getString(highest ? 101073 : 101074);  // is, or is not, the highest role
  // The role is captured by copy, because the answer comes after this function has returned and
  // the list's own entry may have gone by then.
  ask(langReader::getString(101072, literal(role.actorName), rank), [role] {  // this cannot be changed
    // The cache changes here and not at the selection, so a refusal at either question leaves it
    // as it was.
    Cache::loginCache().setLoginPlayer(role);
    GameProxy::getProxy<LoginProxy>(ModuleType::LOGIN)->reqEnterGame(role.actorId);
  });
}

void askMainRole(const Role& role) {
  ask(langReader::getString(101075, literal(role.actorName)),  // make this the main role?
      [role] { confirmMainRole(role); });
}

}  // namespace

Node::Ptr newMainRoleList(const MainRoleListParams& params) {
  // The flag is copied out because params is only a reference, while the handler lives as long as
  // the list.
  const auto onSelected = [hasMainRole = params.hasMainRole](const PVUI::TileSelection<Role>& change) {
    // Once a main role exists, the list is there to be read and a tap asks nothing. A change that
    // leaves no role selected is ignored too.
    if (hasMainRole || !change.selected.value) return;
    // Resets the selection before the question opens, so that a role which was refused can be
    // selected again.
    change.data->setSelected(0);
    askMainRole(*change.selected.value);
  };
  return PVUI::newTileList<Role>({.x = params.x,
                                  .y = params.y,
                                  .height = params.height,
                                  .anchorPoint = params.anchorPoint,
                                  .colCount = 1,
                                  .itemColGap = 8,
                                  .itemTemplate = [] { return make<RoleRow>(); },
                                  .dataProvider = Cache::loginCache().getActorList(),
                                  .onSelectedIndexChange = onSelected});
}
