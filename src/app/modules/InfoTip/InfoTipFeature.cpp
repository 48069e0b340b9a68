#include "app/gamebase/mvc/Feature.h"
#include "app/modules/InfoTip/InfoTipCache.h"

// TODO(hud): add the controller that feeds the cache, the icon and the window.
FEATURE(InfoTip) { feature.cache(Cache::infoTipCache); }
