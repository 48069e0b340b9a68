#pragma once

#include "GameTest.h"
#include "Heard.h"
#include "app/modules/Chat/ChatCache.h"
#include "app/modules/Chat/ChatEvents.h"
#include "engine/scene/Touch.h"

/// A game with helpers for the chat strip.
class ChatFixture : public GameTest {
 protected:
  using Texts = std::vector<std::string>;

  /// Lets the server send a line of 石头.
  void hear(const std::string& content, Protos::ServerSendChat line = {}) {
    line.content = content;
    if (line.name.empty()) line.name = "石头";
    server().push(line);
    wait(0.05);
  }
  /// The rows of the strip, oldest first: the texts of each joined by "/", an emote by its name.
  Texts rows() const {
    Texts all;
    for (const auto& row : find("chat_lines")->getChildren()) all.push_back(describe(*row));
    return all;
  }
  void holdVoiceButton(double seconds, std::string_view path = "btn_voice") {
    const pv::Rect button = find(path)->screenRect();
    const pv::Point middle{button.x + button.width / 2, button.y + button.height / 2};
    pv::TouchDispatch::down(0, middle);
    run(seconds);
    pv::TouchDispatch::up(0, middle);
    wait();
  }
  static Proto::Public::SPublicMiniPlayer cardOf(const standin::Role& role) {
    return {.entityId = {.id = static_cast<int>(role.id())}, .name = role.name()};
  }

 private:
  static std::string describe(const pv::Node& node) {
    std::string text = node.getName().starts_with("emote_") ? node.getName() : node.caption();
    for (const auto& child : node.getChildren())
      if (const std::string part = describe(*child); !part.empty()) text += (text.empty() ? "" : "/") + part;
    return text;
  }
};
