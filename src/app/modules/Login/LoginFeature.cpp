/*
 * Registers the login's controller, proxy and two separately opened views, together with test rows
 * and samples.
 */
#include "app/gamebase/mvc/Feature.h"
#include "app/modules/Login/Components/NoticeView.h"
#include "app/modules/Login/Components/PrologueLayer.h"
#include "app/modules/Login/LoginController.h"
#include "app/modules/Login/LoginProxy.h"
#include "app/modules/Login/LoginSamples.h"

FEATURE(Login) {
  // Controller and proxy share this id, and LoginController::_initProxyInstance() looks the proxy
  // up by it.
  feature.controller<LoginController>(ModuleType::LOGIN);
  feature.proxy<LoginProxy>(ModuleType::LOGIN);
  feature.view<NoticeView>(UIMap::NOTICE_VIEW);
  feature.view<PrologueLayer>(UIMap::PROLOGUE_LAYER);
  feature.staysAtEntry(UIMap::PROLOGUE_LAYER);  // it is told only once
  feature.testRow("公告", UIMap::NOTICE_VIEW);
  feature.testRow("序章", UIMap::PROLOGUE_LAYER);
  addLoginSamples(feature);
}
