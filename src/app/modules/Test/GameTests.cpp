/*
 * Builds the test pages for requests and for the connection to the game server. `InterfaceTest`
 * lays out fields whose texts live in the module's `State`, outside the page, so they outlast it.
 * `SocketTest` starts with the address held by the login cache and connects to whatever its two
 * fields hold at the tap. Both pages place their controls with `addRow`.
 */
#include "app/modules/Test/GameTests.h"

#include "app/export/PimNetEngine.h"
#include "app/gamebase/mvc/GameProxy.h"
#include "app/gamebase/pvui/basic/Box.h"
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamebase/pvui/basic/TextInput.h"
#include "app/modules/Login/LoginCache.h"
#include "app/modules/Login/LoginProxy.h"
#include "engine/core/Runtime.h"
#include "engine/scene/Scene.h"

using namespace pv;

namespace GameTests {
namespace {

// Kept as text, just as typed, so a half-typed number survives too; nothing here checks it.
struct State {
  std::string itemId, count = "1", level;
};

/// Adds a row of controls below the tabs. `row` counts from 1.
void addRow(const Node::Ptr& page, int row, std::initializer_list<Node::Ptr> controls) {
  // Rows are 55 apart: on a screen 720 high, row 1 is at 720 - 110 - 55 = 555 and row 2 at 500.
  const auto box = PVUI::newHBox({.x = 30,
                                  .y = winSize().height - 110 - 55 * row,
                                  .autoSize = true,
                                  .linearGravity = Gravity::CenterVertical});
  for (const auto& control : controls) box->addChild(control);
  // The box sizes itself, so the layout runs once all its controls are in.
  box->forceDoLayout();
  page->addChild(box);
}

Node::Ptr newButton(const char* text, std::function<void()> onClick = {}) {
  return PVUI::newButton({.width = 100, .height = 45, .text = text, .onClick = std::move(onClick)});
}

// `kept` names the member of `State` that the field shows at first and writes on each change. It
// is a pointer to a member, so the callback looks the state up afresh and holds no reference into
// it.
Node::Ptr newField(const char* placeHolder, double width, std::string State::*kept) {
  return PVUI::newTextInput(
      {.width = width,
       .text = moduleState<State>().*kept,
       .placeHolder = placeHolder,
       .onChange = [kept](PVUI::TextInput& input) { moduleState<State>().*kept = input.getString(); }});
}

void enterGame() {
  // Does nothing while the login cache has no player.
  if (const auto& role = Cache::loginCache().getLoginPlayer())
    dynamic_cast<LoginProxy&>(*GameProxy::getProxy(ModuleType::LOGIN)).reqEnterGame(role->actorId);
}

}  // namespace

Node::Ptr InterfaceTest() {
  auto page = PVUI::newLayer();
  addRow(page, 1, {newButton("查询任务")});
  addRow(page, 2,
         {newField("物品ID", 100, &State::itemId), newField("数量", 100, &State::count), newButton("加物品"),
          newField("1", 70, &State::level), newButton("调等级")});
  return page;
}

Node::Ptr SocketTest() {
  auto page = PVUI::newLayer();
  // There may be no address yet; both fields then start empty.
  const auto address = Cache::loginCache().getLoginIpAndPort();
  const auto host = PVUI::newTextInput({.width = 150, .text = address ? address->ip : ""});
  const auto port = PVUI::newTextInput({.width = 150, .text = address ? std::to_string(address->port) : ""});
  // Shares ownership of the two fields and reads them at each tap, so one function serves both
  // connecting buttons. A port that is no number becomes 0.
  const auto connect = [host, port] {
    PimNetEngine::connect(host->getString(),
                          static_cast<int>(StringUtil::toNumber(port->getString()).value_or(0)));
  };
  addRow(page, 1, {host, port});
  addRow(page, 2,
         {newButton("连接", connect), newButton("重连", connect), newButton("关闭", PimNetEngine::close),
          newButton("进入游戏", enterGame)});
  return page;
}

Node::Ptr HttpTest() { return PVUI::newLayer(); }

}  // namespace GameTests
