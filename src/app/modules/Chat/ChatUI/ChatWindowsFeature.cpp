// The test window's ways into the chat windows.
#include "app/common/queries/FriendQueries.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/mvc/Feature.h"
#include "app/managers/LayerManager.h"
#include "app/modules/Chat/ChatCache.h"
#include "app/modules/Chat/ChatEvents.h"

using EventDispatcher::dispatchEvent;

namespace {

void open(ChatConfig::ViewType viewType) {
  dispatchEvent(EventType::CLOSE_CHAT_VIEW, {});
  dispatchEvent(EventType::OPEN_CHAT_VIEW, {.viewType = viewType});
}

/// With sample friends and a wedding, for as long as the window is open.
void openWithSamples(ChatConfig::ViewType viewType) {
  dispatchEvent(EventType::CLOSE_CHAT_VIEW, {});
  useSampleQueries(true);
  ChatCache::MiniPlayers guests;
  for (const auto& one : featureQueries<FriendQueries>().getFriendList())
    if (one.miniPlayer.online) guests.push_back(one.miniPlayer);
  Cache::chatCache().setActivityScenePlayers(guests);
  open(viewType);

  const auto dropSamples = [] {
    useSampleQueries(false);
    Cache::chatCache().setActivityScenePlayers({});
  };
  if (const auto window = LayerManager::layers().windowLayer->getChildByName("chat_window"))
    window->on(pv::Node::Cleanup, dropSamples);
  else
    dropSamples();
}

}  // namespace

FEATURE(ChatWindows) {
  feature.testRow("聊天侧栏", [] { open(ChatConfig::largeChatView); });
  feature.testRow("私聊窗口", [] { openWithSamples(ChatConfig::privateChatView); });
  feature.testRow("帮派聊天", [] { open(ChatConfig::unionChatView); });
  feature.testRow("婚宴聊天", [] { openWithSamples(ChatConfig::activityChatView); });
}
