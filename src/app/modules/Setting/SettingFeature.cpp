#include "app/gamebase/mvc/Feature.h"
#include "app/modules/Setting/SettingCache.h"

FEATURE(Setting) { feature.cache(Cache::settingCache, CacheOrder::settingCache); }
