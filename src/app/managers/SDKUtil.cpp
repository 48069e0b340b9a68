#include "app/managers/SDKUtil.h"

#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamedefine/client/EventType.h"
#include "app/managers/FlowManager.h"
#include "app/modules/Player/PlayerCache.h"
#include "engine/device/UserSystemManager.h"
#include "engine/files/Json.h"

namespace SDKUtil {

static void call(const std::string& kind, const pv::Json& values = pv::Json::Record()) {
  pv::UserSystemManager::getInstance().extraAPI(kind, values.print());
}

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
  const auto& role = Cache::playerCache().getEntityInfo();
  call(kind, pv::Json().set("role", role.handle).set("level", role.level));
}

void ShareWx() { call("shareWx"); }
void ShareWxZone() { call("shareWxZone"); }
void ShareNewsLocal() { call("shareNewsLocal"); }
void ShareQZone() { call("shareQZone"); }
void FaceBookLogin() { call("facebookLogin"); }

}  // namespace SDKUtil
