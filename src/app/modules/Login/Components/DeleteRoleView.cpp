/*
 * Shows the name of the role marked for deletion in the login cache and asks the player to type
 * it. An empty or different text brings up a message; a match sends the request, which carries the
 * role's id and not its name. Cancel leaves through the common login event.
 */
#include "app/modules/Login/Components/DeleteRoleView.h"

#include "app/common/Lang.h"
#include "app/gamebase/mvc/Component.h"
#include "app/gamebase/mvc/GameProxy.h"
#include "app/gamebase/pvui/basic/Waiting.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Login/LoginCache.h"
#include "app/modules/Login/LoginEvents.h"
#include "app/modules/Login/LoginProxy.h"
#include "engine/widgets/TextField.h"

namespace {

void showMessage(const char* key) {
  PVUI::tipsWindowShow({.text = Lang::ClientTexts(key), .rightText = Lang::ClientTexts("common_yes")});
}

class DeleteRoleView : public Component {
 public:
  DeleteRoleView() : Component(ResDefine::DELETRROLE_LAYOUT_PATH_DELETRROLE) {}

 private:
  void setUp() override {
    ui.centre();
    ui.setText("delet_role_name", Cache::loginCache().getDeleteRoleInfo().actorName);
    ui.get<pv::TextField>("TextField")->updatePlaceHolderStyle({.color = pv::Color{162, 71, 7, 102}});
    ui.onTap("btn_confirm", [this] { confirm(); });
    ui.onTap("btn_cancel",
             [] { EventDispatcher::dispatchEvent(EventType::LOGIN_COMMON, {LoginCommand::login}); });
  }

  void confirm() {
    // Read from the cache at each tap, so that the name compared and the id sent come from the
    // same entry.
    const auto& role = Cache::loginCache().getDeleteRoleInfo();
    const std::string typed = ui.getText("TextField");
    // Checked first: an empty text would match when no role is chosen.
    if (typed.empty()) return showMessage("delete_role_tips_1");            // type the name
    // The comparison is exact: a trailing space or a letter in another case counts as a wrong
    // name.
    if (typed != role.actorName) return showMessage("delete_role_tips_2");  // wrong name
    GameProxy::getProxy<LoginProxy>(ModuleType::LOGIN)->reqDeleteRole(role.actorId);
  }
};

}  // namespace

pv::Node::Ptr newDeleteRoleView() { return pv::make<DeleteRoleView>(); }
