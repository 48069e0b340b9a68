/*
 * Shows the player's guild: its logo and name, the member list, and the guild's messages beside
 * them. The data comes from the guild cache, and two events tell when to read it again, one for
 * the header and one for the members. Each update of the members also requests fuller player data,
 * kept in `players_`. A tap on a row combines that data with the member's entry into a card and
 * passes it on to `onRowTap`.
 */
#include "app/modules/Chat/ChatUI/UnionChatView.h"

#include "app/common/langReader.h"
#include "app/gamebase/mvc/OnStage.h"
#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/gamedefine/client/UIType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Chat/ChatEvents.h"
#include "app/modules/Chat/ChatUI/ChatWidgets.h"
#include "app/modules/Guild/GuildController.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Public/ViewEvents.h"

using namespace ChatWidgets;
using Cache::guildCache;
using EventDispatcher::dispatchEvent;
using Member = GuildCache::Member;

namespace {

constexpr double HEADER_HEIGHT = 88, HEADER_TEXT_X = 78;

/// The pictures count the positions from 1, the leader's being 5.
int positionOf(const Member& member) { return member.data.pos + 1; }

class MemberRow : public pv::Node {
 public:
  void build() override {
    setContentSize({ChatPage::SIDE_WIDTH, HEIGHT});
    addChild(background_ = PVUI::newImage({.width = ChatPage::SIDE_WIDTH,
                                           .height = HEIGHT,
                                           .anchorPoint = PVUI::POINT_LEFT_BOTTOM,
                                           .style = {backgroundOf(true), pv::Insets{12, 12, 12, 12}}}));
    // Has no height yet, because that depends on whether the member has a title; `setState` sets
    // it.
    addChild(icon_ = PVUI::newSprite({.x = POSITION_WIDTH / 2}));
    addChild(title_ = PVUI::newSprite({.x = POSITION_WIDTH / 2, .y = 17}));
    addChild(name_ = PVUI::newLabel({.x = POSITION_WIDTH + NAME_WIDTH / 2,
                                     .y = HEIGHT / 2,
                                     .anchorPoint = PVUI::POINT_CENTER,
                                     .style = {.size = 22}}));
    addChild(highlight_ = newPlate("brighter_bg", {0, 0, ChatPage::SIDE_WIDTH, HEIGHT}));
  }

  void setState(const Member& member, int, bool selected) {
    // A position may have no picture. The blank one then replaces whatever the row showed for an
    // earlier member.
    const auto orBlank = [](const std::string& path) {
      return path.empty() ? ResDefine::UNPACK_NULL_EMPTY : path;
    };
    const bool isOnline = member.isOnline;
    const std::string title = ChatConfig::getGuildPositionText(isOnline, positionOf(member));
    background_->setSource(backgroundOf(isOnline));
    icon_->setSource(orBlank(ChatConfig::getGuildPositionIcon(isOnline, positionOf(member))));
    // With a title below it, at 17, the icon moves up to 47. Without one it stands in the middle,
    // at 72 / 2 = 36.
    icon_->setPositionY(title.empty() ? HEIGHT / 2 : 47);
    title_->setSource(orBlank(title));
    name_->setText(member.data.name);
    name_->setColor(PVUI::getColorType(isOnline ? "text_normal1" : "text_normal4"));
    fitWidth(*name_, NAME_WIDTH);
    highlight_->setVisible(selected);
  }

 private:
  static constexpr double HEIGHT = 72, POSITION_WIDTH = 76, NAME_WIDTH = 110;

  static std::string backgroundOf(bool isOnline) {
    return isOnline ? ResManager::getUIRes(UIType::WINDOW, "border_frame2")
                    : ResManager::getUIRes(UIType::TAB_BAR, "tab_info_disa1");
  }

  std::shared_ptr<PVUI::Image> background_;
  std::shared_ptr<PVUI::Sprite> icon_, title_;
  std::shared_ptr<PVUI::Label> name_;
  Ptr highlight_;
};

// Leaves the chat for the guild module. The module is opened before the event that asks for its
// page to create or join a guild.
void openGuild() {
  dispatchEvent(EventType::CLOSE_CHAT_VIEW, {.viewType = ChatConfig::unionChatView});
  openModule(ModuleType::GUILD);
  dispatchEvent(EventType::GUILD_OPEN_CREATE_OR_JOIN_GUILD);
}

}  // namespace

void UnionChatView::build() {
  addHeader();
  members_ = PVUI::newTileList<Member>({.height = HEIGHT - HEADER_HEIGHT,
                                        .colCount = 1,
                                        .itemColGap = 4,
                                        .itemTemplate = [] { return pv::make<MemberRow>(); },
                                        .isForce = true,
                                        .onSelectedIndexChange =
                                            [this](const PVUI::TileSelection<Member>& change) {
                                              // The card is made at the moment of the tap, so it
                                              // uses the newest player data received by then.
                                              onRowTap(change.selected.pos, change.selected.node,
                                                       cardOf(*change.selected.value));
                                            }});
  members_->setName("members");
  addChild(members_);
  addMessageList(HEIGHT);
  OnStage::follow(*this, EventType::GUILD_INFO_CHANGED, [this] { updateHeader(); });
  OnStage::follow(*this, EventType::GUILD_MEMBERS_CHANGED, [this] { updateMembers(); });
  // Comes after both subscriptions, so that even an immediate answer finds its handler.
  GuildController::get().getGuildMemberList();
}

void UnionChatView::addHeader() {
  // The logo is also the way to the guild module. It gets its picture in `updateHeader`, as that
  // depends on the guild's level.
  addChild(logo_ = PVUI::newButton(
               {.x = HEADER_TEXT_X / 2, .y = HEIGHT - HEADER_HEIGHT / 2, .onClick = openGuild}));
  logo_->setName("guild_logo");
  logo_->setScale(0.5);
  addChild(name_ = PVUI::newLabel({.x = HEADER_TEXT_X,
                                   .y = HEIGHT - 30,
                                   .anchorPoint = PVUI::POINT_LEFT_CENTER,
                                   .style = {.size = 24, .color = PVUI::getColorType("text_title2")}}));
  addChild(count_ = PVUI::newRichText({.x = HEADER_TEXT_X,
                                       .y = HEIGHT - 60,
                                       .anchorPoint = PVUI::POINT_LEFT_CENTER,
                                       .style = {.size = 20, .color = PVUI::getColorType("qua_green")}}));
}

void UnionChatView::updateHeader() {
  const std::string logo = GuildConfig::getLogo(guildCache().getGuildLevel());
  logo_->updateSkinStyle({.normal = {.skin = {logo, pv::Insets{}}}});
  name_->setText(guildCache().getName());
  // The name starts at 78, so it may take what is left of the side column.
  fitWidth(*name_, SIDE_WIDTH - HEADER_TEXT_X);
}

void UnionChatView::updateMembers() {
  // Sorts a copy, which leaves the cache's own order alone.
  std::vector<Member> members = guildCache().getMemberList();
  std::ranges::stable_sort(members, std::greater(), [](const Member& member) {
    const bool isSelf = member.data.actorId == Cache::playerCache().getActorId();
    // Compared from left to right, higher first: online members, then the higher position, then
    // the player himself among equals. So an online member with position 0 stands above an offline
    // one with position 4.
    return std::tuple(member.isOnline, member.data.pos, isSelf);
  });
  int online = 0;
  for (const Member& member : members) online += member.isOnline;
  // Must be done before the next line, which moves the members away.
  count_->setText(langReader::getString(103378, online, members.size()));  // %s of %s are online
  setRows(*members_, std::move(members));
  // The rows do not wait for this answer. Until it arrives, `cardOf` works with the earlier player
  // data, or with none.
  GuildController::get().getGuildPlayerInfo(
      {.onSuccess = owned([this](const auto& results) { players_ = results.guildPlayers; }),
       .isSilent = true});
}

// Starts from the fuller card if the player is in `players_`, else from an empty one. The member's
// own data is written over it afterwards, so identity, name, level and online state are right in
// both cases.
ChatUtil::MiniPlayer UnionChatView::cardOf(const Member& member) const {
  ChatUtil::MiniPlayer card;
  const auto id = static_cast<int>(member.data.actorId);
  for (const auto& player : players_)
    if (player.miniPlayer.entityId.id == id) card = player.miniPlayer;
  card.entityId = {.type = static_cast<std::int8_t>(Define::EEntityType::enActor), .id = id};
  card.actorId = member.data.actorId;
  card.name = member.data.name;
  // The field holds one signed byte, so higher levels are capped: 150 becomes 127, where a plain
  // cast would give -106.
  card.level = static_cast<std::int8_t>(std::min<int>(member.data.level, INT8_MAX));
  card.online = member.isOnline;
  return card;
}
