/*
 * Leaves the game through its settings, once to the login of an account and once to the choice of
 * a role, and checks what has to be entered again. The first way closes the connection, so logIn
 * is needed before the next entry; the second ends at the role selection without it.
 */
#include "LoginTest.h"
#include "engine/scene/Keyboard.h"
#include "engine/widgets/ScrollView.h"

using SwitchAccount = Login;

TEST_F(SwitchAccount, FromTheSettingsLeadsToTheLoginAndBack) {
  enterGame();
  for (const auto platform : {pv::Device::Platform::Desktop, pv::Device::Platform::Android}) {
    settings().platform = platform;
    pv::Keyboard::key(pv::Key::F4, true);
    pv::Keyboard::key(pv::Key::F4, false);
    run(0.1);
    find<pv::ScrollView>("screens")->jumpToBottom();
    tap("screens/设置");
    wait();
    tap("基础");
    tap("切换账号");
    wait();
    EXPECT_FALSE(has("保存"));
    EXPECT_FALSE(has("king"));
    EXPECT_FALSE(server().hasClient());
    // The bool counts as 0 or 1: no logout of the sdk on Desktop, exactly one on Android.
    EXPECT_EQ(std::ranges::count(journal(), pv::Log::Entry{"sdk", "logout"}),
              platform == pv::Device::Platform::Android);

    logIn("demo");
    tap("role_hand_bg_2/btn_roleAdd");
    tap("btn_state_game");
    wait(3);  // the loading view
    EXPECT_TRUE(has("king"));
  }
}

TEST_F(SwitchAccount, AnotherRoleNeedsNoPasswordAgain) {
  start();
  wait();
  logIn("demo");
  tap("role_hand_bg_2/btn_roleAdd");
  tap("btn_state_game");
  waitFor("king");
  wait(3);
  press("btn_pack");
  press("pake_btn_7");
  press("settingBtn3");
  press("loginBtn");
  EXPECT_TRUE(has("btn_state_game"));
}
