/*
 * Sends named requests to the user system of the platform and turns its reports into game events.
 * Requests go out through `call` as a kind and a JSON text, and no result comes back from them.
 * Reports arrive through the callbacks that `init` registers, so it has to run before a logout or
 * a login event can reach the game.
 */
#include "app/managers/SDKUtil.h"

#include "app/common/Lang.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamedefine/client/EventType.h"
#include "app/managers/FlowManager.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Player/PlayerCache.h"
#include "engine/device/UserSystemManager.h"
#include "engine/files/Json.h"

namespace SDKUtil {

static void call(const std::string& kind, const pv::Json& values = pv::Json::Record()) {
  pv::UserSystemManager::getInstance().extraAPI(kind, values.print());
}

// There is no default case: an event without a case here is dropped silently.
static void tell(UserSystemManager::Event event) {
  switch (event) {
    using enum UserSystemManager::Event;
    case Inited:
      return EventDispatcher::dispatchEvent(EventType::LOGIN_SDK_INIT_SUCCESS);
    case LoginCanceled:
      return EventDispatcher::dispatchEvent(EventType::LOGIN_SDK_LOGIN_CANCELED);
    case Registered:
      return EventDispatcher::dispatchEvent(EventType::LOGIN_SDK_REGISTER_SUCCESS);
  }
}

void init() {
  auto& sdk = UserSystemManager::getInstance();
  sdk.registerLogoutCallback(FlowManager::switchAccount);
  sdk.registerEventCallback(tell);
}

void recordRoleInfo(const std::string& kind) {
  // Reads the role at the moment of the call, so the player cache must already hold the player.
  const auto& role = Cache::playerCache().getEntityInfo();
  call(kind, pv::Json().set("role", role.handle).set("level", role.level));
}

/// The bridge to the SDK of a desktop neither shares nor logs in anywhere, and the windows show no tip of
/// their own.
static void callInVain(const std::string& kind, const char* tip) {
  // The tip follows every call, since `call` returns nothing that could tell success from failure.
  // `tip` is a key of the client texts, not the text itself.
  call(kind);
  MsgManager::showRollTipsMsg(Lang::ClientTexts(tip));
}
static void share(const std::string& target) { callInVain(target, "share_no_app"); }

void ShareWx() { share("shareWx"); }
void ShareWxZone() { share("shareWxZone"); }
void ShareNewsLocal() { share("shareNewsLocal"); }
void ShareQZone() { share("shareQZone"); }
void FaceBookLogin() { callInVain("facebookLogin", "login_no_app"); }

}  // namespace SDKUtil
