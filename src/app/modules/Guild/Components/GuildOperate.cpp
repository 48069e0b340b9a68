/*
 * Builds and places the pop-up menu of actions on one guild member or applicant. `open` hands an
 * `Opening` to the view, `setUp` keeps it in `who_` and shows one of two panels, and `addEntries`
 * fills that panel with the entries that `entriesOfPosts` picks. An entry pairs a text id with a
 * function that gets `who_` when tapped, and the menu closes right after it. The functions either
 * call `GuildController` or dispatch an event.
 */
#include "app/modules/Guild/Components/GuildOperate.h"

#include "app/common/langReader.h"
#include "app/gamebase/pvui/basic/Waiting.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/FirendSystem/FirendSystemEvents.h"
#include "app/modules/Guild/GuildController.h"
#include "app/modules/Public/ViewEvents.h"
#include "engine/nodes/Label.h"
#include "engine/scene/Scene.h"
#include "engine/widgets/Button.h"

using EventDispatcher::dispatchEvent;
using langReader::getString;

namespace {

using Who = GuildOperate::Opening;

// `act` is a plain function pointer, which lets the entries below be constants. Their lambdas can
// therefore capture nothing and take what they need from `who`.
struct Entry {
  int textId;
  void (*act)(const Who& who);
  bool isDangerous = false;
};

void changePost(const Who& who, GuildPost post) { GuildController::get().changeGuildPos(who.id, post); }

// `change` keeps its own copy of `who`, because the menu that owns the original closes as soon as
// this returns, while the question is still open.
void handOver(const Who& who) {
  const auto change = [who] { changePost(who, GuildPost::leader); };
  // make %s the leader?
  PVUI::tipsWindowShow({.text = getString(2082138, literal(who.name)),
                        .btnNum = 2,
                        .callfunc = GuildController::get().ownedByPost(change)});
}

constexpr Entry VIEW{2082119, [](const Who& who) { dispatchEvent(EventType::SEARCHFRIEND, {who.id}); }};
constexpr Entry MAKE_FRIEND{
    2082120, [](const Who& who) { dispatchEvent(EventType::ADD_FIREND, {.actorId = who.id}); }};
constexpr Entry EXPEL{2082121, [](const Who& who) { GuildController::get().deleteMember(who.id); }, true};
constexpr Entry HAND_OVER{2082125, handOver};
constexpr Entry PROMOTE{2082123, [](const Who& who) { changePost(who, GuildPost::deputyLeader); }};
constexpr Entry DEMOTE{2082124, [](const Who& who) { changePost(who, GuildPost::member); }};
constexpr Entry APPROVE{2082126,
                        [](const Who& who) { GuildController::get().joinApplyResult(true, who.id); }};
constexpr Entry REFUSE{2082127,
                       [](const Who& who) { GuildController::get().joinApplyResult(false, who.id); }};

// The first line that matches decides. The `<` needs posts numbered by rank: a deputy who taps
// another deputy fails it and gets just the last line's two entries.
std::vector<Entry> entriesOfPosts(const Who& who) {
  if (who.type == GuildOperate::Type::applicant) return {VIEW, APPROVE, REFUSE};
  const auto own = static_cast<GuildPost>(who.mPos), theirs = static_cast<GuildPost>(who.hPos);
  if (own == GuildPost::leader && theirs == GuildPost::deputyLeader)
    return {VIEW, MAKE_FRIEND, HAND_OVER, DEMOTE, EXPEL};
  // Deputies were taken by the line above, so PROMOTE isn't offered for someone who already is
  // one.
  if (own == GuildPost::leader && theirs != GuildPost::leader) return {VIEW, MAKE_FRIEND, PROMOTE, EXPEL};
  if (own == GuildPost::deputyLeader && theirs < GuildPost::deputyLeader) return {VIEW, MAKE_FRIEND, EXPEL};
  return {VIEW, MAKE_FRIEND};
}

const pv::TextStyle LIGHT_TITLE{
    .color = pv::Color{0xf6, 0xf1, 0xe3}, .outline = 2, .outlineColor = pv::Color{0x14, 0x22, 0x30}};
constexpr double ENTRY_HEIGHT = 66, NAME_HEIGHT = 42, BORDER = 12;

}  // namespace

void GuildOperate::open(const Opening& opening) {
  openView(UIMap::GUILD_OPERATE_VIEW, {.openType = Define::OPEN_WINDOWS_NORMAL, .swallowTouch = false},
           opening);
}

GuildOperate::GuildOperate() : Screen(ResDefine::GUILD_OPERATE_LAYOUT_PATH) {}

void GuildOperate::setUp(const std::any& values) {
  who_ = valuesOf<Opening>(values);
  ui.onTap("clickLayer", [this] { closeView(); });
  const bool isMember = who_.type == Type::member;
  ui.setVisible("menus", isMember);
  ui.setVisible("menus2", !isMember);
  addEntries(ui.in(isMember ? "menus" : "menus2"));
}

void GuildOperate::addEntries(const Layout& menu) {
  const std::vector<Entry> entries = entriesOfPosts(who_);
  const bool isMember = who_.type == Type::member;
  const double nameHeight = isMember ? NAME_HEIGHT : 0;
  // Five entries for a member give 66 * 5 + 42 + 2 * 12 = 396; an applicant's three, without a
  // name, give 222.
  const pv::Size size{menu.root()->getContentSize().width,
                      ENTRY_HEIGHT * static_cast<double>(entries.size()) + nameHeight + 2 * BORDER};
  menu.root()->setContentSize(size);
  // The top edge of the first entry. At a height of 396 it is 342, and the fifth entry ends at 342
  // - 330 = 12, just the lower border.
  double y = size.height - BORDER - nameHeight;
  if (isMember) {  // his row may move on beneath the menu
    menu.setText("name", who_.name);
    menu.get("name")->setPositionY(y + nameHeight / 2);
  }
  for (const Entry& entry : entries) {
    const Layout row = Layout::load(ResDefine::GUILD_OPERATE_BTN_LAYOUT_PATH);
    row.setText("btn", getString(entry.textId));
    if (entry.isDangerous) {
      const auto button = row.get<pv::Button>("btn");
      button->setSkin(pv::Button::Normal, {ResDefine::COMMON_BTN_BLUE, {20, 20, 18, 18}});
      button->getTitleRenderer()->updateStyle(LIGHT_TITLE);
    }
    // The entry is captured by value, since `entries` is gone when the tap comes.
    row.onTap("btn", [this, entry] {
      entry.act(who_);
      closeView();
    });
    row.placeAt({BORDER, y -= ENTRY_HEIGHT});
    menu.root()->addChild(row.root());
  }
  // It opens below and to the right of the finger, as far as the screen has room.
  const pv::Size screen = pv::winSize();
  // The tap is brought into the root's coordinates. Subtracting the height puts the menu's top at
  // the finger; a tap at y 300 with a height of 396 would give -96 and is held at 0.
  const pv::Point place = ui.root()->convertToNodeSpace(who_.clickPos);
  menu.placeAt({std::min(place.x, screen.width - size.width), std::max(place.y - size.height, 0.0)});
}
