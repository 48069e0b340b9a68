/*
 * Registers `PublicController` as the controller of the `PUBLIC` module.
 */
#include "app/gamebase/mvc/Feature.h"
#include "app/modules/Public/PublicController.h"

FEATURE(Public) { feature.controller<PublicController>(ModuleType::PUBLIC); }
