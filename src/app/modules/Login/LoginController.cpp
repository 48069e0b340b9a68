#include "app/modules/Login/LoginController.h"

#include "app/common/HttpUtil.h"
#include "app/modules/Login/LoginModule.h"

std::shared_ptr<View> LoginController::_initViewClass() { return std::make_shared<LoginModule>(); }

void LoginController::_onShow(const std::any&) { HttpUtil::reportStep(ReportStepType::STEP_5); }
