#include "app/modules/Login/Components/DeleteRoleView.h"

#include "app/common/Lang.h"
#include "app/gamebase/mvc/GameProxy.h"
#include "app/gamebase/pvui/basic/Waiting.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Login/LoginCache.h"
#include "app/modules/Login/LoginEvents.h"
#include "app/modules/Login/LoginProxy.h"
#include "engine/layout/LayoutFile.h"
#include "engine/nodes/Label.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/TextField.h"

using namespace pv;

namespace {

void tell(const char* text) {
  PVUI::tipsWindowShow({.text = Lang::ClientTexts(text), .rightText = Lang::ClientTexts("common_yes")});
}

void confirm(const std::string& typed) {
  const auto& role = Cache::loginCache().getDeleteRoleInfo();
  // An empty text would fit the name of a role that is not there.
  if (typed.empty()) return tell("delete_role_tips_1");
  if (typed != role.actorName) return tell("delete_role_tips_2");
  GameProxy::getProxy<LoginProxy>(ModuleType::LOGIN)->reqDeleteRole(role.actorId);
}

}  // namespace

Node::Ptr newDeleteRoleView() {
  const auto view = LayoutFile::load(ResDefine::DELETRROLE_LAYOUT_PATH_DELETRROLE);
  const auto panel = LayoutFile::child("delet_role_bg", view);
  if (const auto& name = Cache::loginCache().getDeleteRoleInfo().actorName; !name.empty())
    LayoutFile::child<pv::Label>("delet_role_name", panel)->setString(name);
  const auto field = LayoutFile::child<TextField>("TextField", panel);
  field->updatePlaceHolderStyle({.color = Color{162, 71, 7, 102}});
  LayoutFile::child<pv::Button>("btn_confirm", view)->onClick([weak = std::weak_ptr(field)](Widget&) {
    if (const auto typed = weak.lock()) confirm(typed->getString());
  });
  LayoutFile::child<pv::Button>("btn_cancel", view)->onClick([](Widget&) {
    EventDispatcher::dispatchEvent(EventType::LOGIN_COMMON, {LoginCommand::login});
  });
  return view;
}
