// Who has no photo shows the face of the figure, in every window the same.
#include "GameTest.h"
#include "app/modules/Chat/ChatEvents.h"
#include "app/modules/Public/ViewEvents.h"
#include "engine/scene/Scene.h"
#include "engine/widgets/ImageView.h"
#include "rules/Profile.h"
#include "rules/friends/Friends.h"
#include "schema/binary/chat.h"

using namespace standin;
using namespace Protos;
using Define::PropActor;
using EventDispatcher::dispatchEvent;

namespace {

// Compares sets of picture names, so a face shown several times counts once, and a wrong face in a
// window shows up as an extra or a missing name.
class FaceScreens : public GameTest {
 protected:
  using Heads = std::set<std::string>;

  /// The pictures of players that are on the screen.
  static Heads heads() {
    Heads found;
    collect(*pv::Scene::running(), found);
    return found;
  }

 private:
  template <class Base>
  static std::string pictureOf(const pv::Node& node) {
    // A node may carry its picture as a plain node or as a widget, so both bases are tried. The
    // cast gives null for the wrong one, and the empty path matches no kind.
    const auto* shown = dynamic_cast<const pv::Pictured<Base>*>(&node);
    return shown && shown->texture() ? shown->texture()->path() : "";
  }
  static void collect(const pv::Node& node, Heads& found) {
    // A hidden node hides its whole branch, so its children aren't visited even if they are marked
    // visible themselves.
    if (!node.isVisible()) return;
    // std::size counts the closing zero of the literal, so it gives 10 for the nine letters of
    // Icon/Head. That cuts the slash too: Icon/Head/1001_3.png becomes 1001_3.png.
    for (const std::string& path : {pictureOf<pv::Node>(node), pictureOf<pv::Widget>(node)})
      for (const char* kind : {"Icon/Head/1001", "Icon/Head/1004", "Icon/Head/career"})
        if (path.starts_with(kind)) found.insert(path.substr(std::size("Icon/Head")));
    for (const auto& child : node.branch()) collect(*child, found);
  }
};

}  // namespace

TEST_F(FaceScreens, APlayerHasTheSameFaceInEveryWindow) {
  raiseToLevel(role(), 20);
  // The hair picks the face: 1 leads to 1001_1.png here, and 3 to 1001_3.png for the other player.
  setProperty(role(), PropActor::P_HAIR, 1);
  Role& reed = newRole("阿芦");
  raiseToLevel(reed, 20);
  // His school is one of women.
  setProperties(reed, {{PropActor::P_HAIR, 3}, {PropActor::P_JOB, 3}});
  befriend(role(), reed);
  enterGame();
  EXPECT_EQ(heads(), (Heads{"1001_1.png"}));  // the player's own

  const Heads both{"1001_1.png", "1001_3.png"};
  OtherPlayer& other = join(reed);
  openDimmedView(UIMap::FIREND_LIST);
  wait(1);
  EXPECT_EQ(heads(), both);
  tap("close_btn");
  wait(1);

  dispatchEvent(EventType::OPEN_CHAT_VIEW, {.viewType = ChatConfig::largeChatView});
  wait(1);
  other.send(ClientSendChat{.mjsonData = "渡口见"});
  waitFor("messages/渡口见");
  wait(1);
  EXPECT_EQ(heads(), both);
  shoot("faces/chat");
  tap("chat_close_panel");
  wait(1);
  other.send(ClientPrivateChat{.actorId = role().id(), .mjsonData = "在吗"});
  dispatchEvent(EventType::OPEN_CHAT_VIEW,
                {.viewType = ChatConfig::privateChatView, .miniPlayer = playerCardOf(reed)});
  wait(1);
  EXPECT_EQ(heads(), both);
  tap("chat_window/close");
  wait(1);

  drag({400, 500}, {400, 800});  // sits down
  waitFor("meditatePanel");
  tap("meditatePanel/双修");
  wait();
  // The partner must appear with his own face. career_3.png would be the picture for his job, 3,
  // and heads() collects that kind as well so that it would be noticed here.
  EXPECT_TRUE(heads().contains("1001_3.png"));
  EXPECT_FALSE(heads().contains("career_3.png"));
  shoot("faces/meditate");
}
