/*
 * Registers the chat's controller and proxy under `ModuleType::CHAT`. On entry it clears the daily
 * words and fills two slots of the main interface, the strip and the emote picker. A test row
 * pushes sample notices through `ChatBroadcastHandler`, without the server.
 */
#include "app/gamebase/mvc/Feature.h"
#include "app/modules/Chat/ChatController.h"
#include "app/modules/Chat/ChatProxy.h"
#include "app/modules/Chat/ChatUtils/ChatBroadcastHandler.h"
#include "app/modules/Chat/ChatView.h"
#include "app/modules/Chat/EmjoyView.h"
#include "config/Notices.h"

namespace {

/// A notice for each area of the screen.
void showSampleNotices() {
  // The area comes from the notice's own row, so a key that the table lacks is skipped.
  for (const char* key : {"world_welcome", "world_treasure", "copy_1_gate", "stormFieldBaseBeAttack"})
    if (const NoticeRow* row = PropertyMessageConfig::getInfoByKey(key))
      ChatBroadcastHandler::handleBroadCast({.area = row->broadcastArea,
                                             .publicMiniplayers = {{.name = "半篙春水"}},
                                             .msgKey = key,
                                             .params = {"30"}});
  using enum Proto::Public::EShowArea;
  // Plain content has no key and thus no row to look up, so the area is given by hand.
  ChatBroadcastHandler::handleBroadCast(
      {.content = "服务器将在十分钟后维护", .area = static_cast<int>(EShowAreaMiddleCenter)});
  ChatBroadcastHandler::handleBroadCast(
      {.content = "<Art>风雨将至", .area = static_cast<int>(EShowAreaMiddleTop)});
}

}  // namespace

FEATURE(Chat) {
  feature.controller<ChatController>(ModuleType::CHAT);
  feature.proxy<ChatPoxy>(ModuleType::CHAT);
  feature.onEntry([] {
    ChatConfig::forgetDailyWords();
    MainUISlots::provide<ChatView>(MainUISlot::chatStrip);
    MainUISlots::provide<EmjoyView>(MainUISlot::emotePicker);
  });
  feature.testRow("系统公告", showSampleNotices);
}
