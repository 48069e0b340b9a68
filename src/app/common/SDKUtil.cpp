/*
 * Sends requests to the SDK through `extraAPI`, each as a kind and a record of values printed as
 * JSON.
 */
#include "app/common/SDKUtil.h"

#include "app/managers/FlowManager.h"
#include "app/modules/Player/PlayerCache.h"
#include "engine/device/UserSystemManager.h"
#include "engine/files/Json.h"

namespace SDKUtil {

static void call(const std::string& kind, const pv::Json& values = pv::Json::Record()) {
  pv::UserSystemManager::getInstance().extraAPI(kind, values.print());
}

void init() { pv::UserSystemManager::getInstance().registerLogoutCallback(FlowManager::switchAccount); }

// Reads the handle and level from the player cache at the moment of the call, so the cache must
// hold the role by then.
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
