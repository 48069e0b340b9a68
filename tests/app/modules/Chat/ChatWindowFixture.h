#pragma once

#include "ChatFixture.h"
#include "app/modules/FirendSystem/FirendSystemCache.h"
#include "engine/widgets/TextField.h"

/// A game with helpers for the chat windows.
class ChatWindowFixture : public ChatFixture {
 protected:
  using MiniPlayer = Proto::Public::SPublicMiniPlayer;

  void open(ChatConfig::ViewType viewType, std::optional<MiniPlayer> partner = {}) {
    EventDispatcher::dispatchEvent(EventType::OPEN_CHAT_VIEW, {.viewType = viewType, .miniPlayer = partner});
    wait(1);
  }
  /// Types without return, which would send the line.
  void write(std::string_view text) {
    find<pv::TextField>("chat_field")->setString("");
    tap("chat_field");
    type(text);
  }
  void send(std::string_view text) {
    write(text);
    tap("input_bar/发送");
    wait();
  }
  std::string typed() const { return find<pv::TextField>("chat_field")->getString(); }
  /// Taps whatever lies at that node, such as the row around a label.
  void tapAt(std::string_view path) {
    tap(middleOf(path));
    wait();
  }
  void doubleTap(std::string_view path) {
    const pv::Point point = middleOf(path);
    tap(point);
    tap(point);
    wait();
  }
  void openInputPage(const std::string& tab) {
    tap("emotionEntrance");
    tapAt("panel_tabs/" + tab);
  }
  static void befriend(const std::vector<MiniPlayer>& players) {
    for (const MiniPlayer& player : players)
      Cache::firendSystemCache().addFirendInfo(
          {.actorId = player.entityId.id, .name = player.name, .isOnline = player.online == 1});
  }
};
