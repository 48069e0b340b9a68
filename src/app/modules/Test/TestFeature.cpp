/*
 * Registers the controller and the proxy of the test module under `ModuleType::TEST`.
 */
#include "app/gamebase/mvc/Feature.h"
#include "app/modules/Test/TestController.h"
#include "app/modules/Test/TestProxy.h"

FEATURE(Test) {
  feature.controller<TestController>(ModuleType::TEST);
  feature.proxy<TestProxy>(ModuleType::TEST);
}
