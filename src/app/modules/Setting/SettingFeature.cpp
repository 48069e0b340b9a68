/*
 * Registers the controller, the proxy and the cache of the settings, and switches the local
 * advanced shielding flag off at each entry.
 */
#include "app/gamebase/mvc/Feature.h"
#include "app/modules/Setting/SettingCache.h"
#include "app/modules/Setting/SettingController.h"
#include "app/modules/Setting/SettingProxy.h"

FEATURE(Setting) {
  feature.controller<SettingController>(ModuleType::SETTING);
  feature.proxy<SettingProxy>(ModuleType::SETTING);
  feature.cache(Cache::settingCache);
  // The server's advanced shielding ends with the connection.
  feature.onEntry([] { Cache::settingCache().advanceShield = false; });
  feature.testRow("设置", ModuleType::SETTING);
}
