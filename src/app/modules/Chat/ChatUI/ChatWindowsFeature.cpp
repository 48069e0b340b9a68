// The test window's ways into the chat windows.
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/mvc/Feature.h"
#include "app/gamebase/queries/ChatQueries.h"
#include "app/gamebase/queries/MarryQueries.h"
#include "app/managers/LayerManager.h"
#include "app/modules/Chat/ChatCache.h"
#include "app/modules/Chat/ChatEvents.h"
#include "app/modules/FirendSystem/FirendSystemCache.h"

using EventDispatcher::dispatchEvent;

namespace {

void open(ChatConfig::ViewType viewType) {
  dispatchEvent(EventType::CLOSE_CHAT_VIEW, {});
  dispatchEvent(EventType::OPEN_CHAT_VIEW, {.viewType = viewType});
}

/// Opens the chat of a wedding, or of a scene that several servers share. For as long as the window is open,
/// the player is there with the friends.
void openGathering(ChatConfig::ViewType viewType, Query<bool()>& isThere) {
  dispatchEvent(EventType::CLOSE_CHAT_VIEW, {});
  isThere.answer(true);
  ChatCache::MiniPlayers guests;
  for (const auto& card : Cache::firendSystemCache().getFriendList())
    if (card.online) guests.push_back(card);
  const auto invite = [](const ChatCache::MiniPlayers& players) {
    Cache::chatCache().setActivityScenePlayers(players);
    Cache::chatCache().setCrossServerPlayers(players);
  };
  invite(guests);
  open(viewType);

  const auto end = [invite, &isThere] {
    isThere.answer(false);
    invite({});
  };
  if (const auto window = LayerManager::layers().windowLayer->getChildByName("chat_window"))
    window->on(pv::Node::Cleanup, end);
  else
    end();
}

}  // namespace

FEATURE(ChatWindows) {
  feature.testRow("聊天侧栏", [] { open(ChatConfig::largeChatView); });
  feature.testRow("私聊窗口", [] { open(ChatConfig::privateChatView); });
  feature.testRow("帮会聊天", [] { open(ChatConfig::unionChatView); });
  feature.testRow("婚宴聊天", [] {
    openGathering(ChatConfig::activityChatView, featureQueries<MarryQueries>().isInWedding);
  });
  feature.testRow("跨服聊天", [] {
    openGathering(ChatConfig::crossChatView, featureQueries<ChatQueries>().isInCrossScene);
  });
}
