/*
 * Takes pictures of the chat strip, the emote picker, the notices and the voice mask at two window
 * heights. The steps build on each other within a test, so each picture shows the state left by
 * the ones before.
 */
#include "ChatFixture.h"
#include "app/gamebase/mvc/Feature.h"
#include "app/modules/Chat/ChatUtils/ChatSpeechUtil.h"
#include "engine/scene/Scene.h"

namespace {

class ChatStripScreens : public ChatFixture, public testing::WithParamInterface<int> {
 protected:
  // Hides the base version to let animations settle and to add the height to the name, which keeps
  // the pictures of the two runs apart.
  void shoot(const std::string& name) {
    wait(0.5);
    GameTest::shoot("chat/" + name + "_" + std::to_string(GetParam()));
  }
};

}  // namespace

TEST_P(ChatStripScreens, WithEveryKindOfLine) {
  // Set before the game is entered, so that the layout is built for this height.
  pv::setWinSize({750, static_cast<double>(GetParam())});
  enterGame(demoRole());
  wait(2);
  hear("强化又失败了，谁借我一点银币，下个月一定还，不还是小狗，说到做到", {.name = "晒网的阿七", .sex = 1});
  hear("|emjoy|5", {.name = "桂花糕"});
  hear("address|2500", {.isVoice = 1, .name = "一苇", .sex = 1});
  hear("有人去旧磨坊吗？夜里一个人不敢走", {.name = "半篙春水"});
  hear("我去，渡口等你", {.name = "不系舟", .sex = 1});
  shoot("strip");
  tap("chat_expand");
  shoot("strip_expanded");
  tap("chat_expand");
  tap("btn_chat_img");
  shoot("emotes");
  // Drags upwards inside the picker to bring its lower rows into view.
  drag({400, find("emote_picker")->getPositionY() + 10}, {400, find("emote_picker")->getPositionY() + 190});
  wait(1);
  shoot("emotes_more");
}

TEST_P(ChatStripScreens, WithEveryKindOfNotice) {
  pv::setWinSize({750, static_cast<double>(GetParam())});
  enterGame(demoRole());
  Features::describe("Chat").testRows.front().open();
  wait(2);
  shoot("notices");
  wait(5);
  ChatSpeechUtil::download("a", {}, /*withMask=*/true);
  // Calls the base version to skip the half second of waiting, so the mask is captured right after
  // it appears.
  GameTest::shoot("chat/voice_mask_" + std::to_string(GetParam()));
}

INSTANTIATE_TEST_SUITE_P(Heights, ChatStripScreens, testing::Values(1334, 1624));
