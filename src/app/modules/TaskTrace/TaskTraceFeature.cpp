#include "app/gamebase/mvc/Feature.h"
#include "app/modules/TaskTrace/TaskTraceController.h"

FEATURE(TaskTrace) { feature.controller<TaskTraceController>(ModuleType::TASK_TRACE); }
