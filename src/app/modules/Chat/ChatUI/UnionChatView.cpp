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

ChatUtil::MiniPlayer cardOf(const Member& member) {
  ChatUtil::MiniPlayer card{.entityId = {.id = static_cast<int>(member.data.actorId)},
                            .name = member.data.name,
                            .online = member.isOnline};
  card.entityId.type = static_cast<decltype(card.entityId.type)>(Define::EEntityType::enActor);
  card.level = static_cast<decltype(card.level)>(std::min<int>(member.data.level, 127));
  return card;
}

class MemberRow : public pv::Node {
 public:
  void build() override {
    setContentSize({ChatPage::SIDE_WIDTH, HEIGHT});
    addChild(background_ = PVUI::newImage({.width = ChatPage::SIDE_WIDTH,
                                           .height = HEIGHT,
                                           .anchorPoint = PVUI::POINT_LEFT_BOTTOM,
                                           .style = {backgroundOf(true), pv::Insets{12, 12, 12, 12}}}));
    addChild(icon_ = PVUI::newSprite({.x = POSITION_WIDTH / 2}));
    addChild(title_ = PVUI::newSprite({.x = POSITION_WIDTH / 2, .y = 17}));
    addChild(name_ = PVUI::newLabel({.x = POSITION_WIDTH + NAME_WIDTH / 2,
                                     .y = HEIGHT / 2,
                                     .anchorPoint = PVUI::POINT_CENTER,
                                     .style = {.size = 22}}));
    addChild(highlight_ = newPlate("brighter_bg", {0, 0, ChatPage::SIDE_WIDTH, HEIGHT}));
  }

  void setState(const Member& member, int, bool selected) {
    const auto orBlank = [](const std::string& path) {
      return path.empty() ? ResDefine::UNPACK_NULL_EMPTY : path;
    };
    const bool isOnline = member.isOnline;
    const std::string title = ChatConfig::getGuildPositionText(isOnline, positionOf(member));
    background_->setSource(backgroundOf(isOnline));
    icon_->setSource(orBlank(ChatConfig::getGuildPositionIcon(isOnline, positionOf(member))));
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
                                              onRowTap(change.selected.pos, change.selected.node,
                                                       cardOf(*change.selected.value));
                                            }});
  members_->setName("members");
  addChild(members_);
  addMessageList(HEIGHT);
  OnStage::follow(*this, EventType::GUILD_MEMBERS_CHANGED, [this] { updateMembers(); });
  GuildController::get().getGuildMemberList();
}

void UnionChatView::addHeader() {
  const auto logo = PVUI::newButton(
      {.x = HEADER_TEXT_X / 2,
       .y = HEIGHT - HEADER_HEIGHT / 2,
       .style = {.normal = {.skin = {GuildConfig::getLogo(guildCache().getGuildLevel()), pv::Insets{}}}},
       .onClick = openGuild});
  logo->setName("guild_logo");
  logo->setScale(0.5);
  addChild(logo);
  const auto name = PVUI::newLabel({.x = HEADER_TEXT_X,
                                    .y = HEIGHT - 30,
                                    .anchorPoint = PVUI::POINT_LEFT_CENTER,
                                    .text = guildCache().getName(),
                                    .style = {.size = 24, .color = PVUI::getColorType("text_title2")}});
  fitWidth(*name, SIDE_WIDTH - HEADER_TEXT_X);
  addChild(name);
  addChild(count_ = PVUI::newRichText({.x = HEADER_TEXT_X,
                                       .y = HEIGHT - 60,
                                       .anchorPoint = PVUI::POINT_LEFT_CENTER,
                                       .style = {.size = 20, .color = PVUI::getColorType("qua_green")}}));
}

void UnionChatView::updateMembers() {
  std::vector<Member> members = guildCache().getMemberList();
  std::ranges::stable_sort(members, std::greater(), [](const Member& member) {
    const bool isSelf = member.data.actorId == Cache::playerCache().getActorId();
    return std::tuple(member.isOnline, member.data.pos, isSelf);
  });
  int online = 0;
  for (const Member& member : members) online += member.isOnline;
  count_->setText(langReader::getString(103378, online, members.size()));  // %s of %s are online
  setRows(*members_, std::move(members));
}
