#include "app/gamebase/mvc/Feature.h"
#include "app/modules/Chat/ChatController.h"

FEATURE(Chat) { feature.controller<ChatController>(ModuleType::CHAT); }
