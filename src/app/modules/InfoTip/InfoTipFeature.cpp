/*
 * Registers the controller of the notices and two test rows, one for the icon and one for the
 * window. Both rows send sample notices through the same event as real features, so the controller
 * must be listening by then.
 */
#include "app/gamebase/mvc/Feature.h"
#include "app/gamedefine/client/InfoTipType.h"
#include "app/managers/ModuleManager.h"
#include "app/modules/InfoTip/InfoTipController.h"
#include "app/modules/InfoTip/InfoTipIcon.h"
#include "app/modules/MainUI/MainUI.h"

static void addSampleNotices() {
  // The keys are fixed, so a second tap on a test row replaces these notices and adds none.
  for (const auto& [key, name] : {std::pair{InfoTipType::NEW_MAIL, "有一封新邮件"},
                                  {InfoTipType::TITLE_TIME_OUT, "称号已经过期"},
                                  {InfoTipType::EQUIPMENT_STRENGTHEN, "装备可以强化"}})
    EventDispatcher::dispatchEvent(EventType::TIP_INFO_ADD, {.key = key, .name = name});
}

FEATURE(InfoTip) {
  feature.controller<InfoTipController>(ModuleType::INFO_TIP);
  feature.testRow("消息图标", [] {
    addSampleNotices();
    if (auto* mainUI = MainUI::shown()) mainUI->fill(MainUISlot::infoTipIcon, pv::make<InfoTipIcon>());
  });
  feature.testRow("消息窗口", [] {
    addSampleNotices();
    ModuleManager::open(ModuleType::INFO_TIP);
  });
}
