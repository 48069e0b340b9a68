/*
 * Builds a chat page with a title, a list of the players who are present and the messages, for two
 * channels that differ in the source of their players and in the event sent on entering. build()
 * creates the labels and the list, then fills them through chatPlayerUpdate(), which reads the
 * ChatCache afresh on each call. entered() dispatches the channel's event before it shows the
 * channel.
 */
#include "app/modules/Chat/ChatUI/CrossChatView.h"

#include "app/common/Lang.h"
#include "app/gamebase/map/SceneInfo.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/modules/Chat/ChatCache.h"
#include "app/modules/Chat/ChatEvents.h"
#include "app/modules/Map/MapCache.h"

using ChatUtil::MiniPlayer;

namespace {

constexpr double HEADER_HEIGHT = 52;

struct PresentPlayerRow : ChatPlayerRow {
  void setState(const MiniPlayer& player, int, bool selected) {
    show(player, Lang::ClientTexts("chat_player_present"), selected);
  }
};

}  // namespace

void CrossChatView::build() {
  const auto addTitle = [this](double x, const std::string& text) {
    const auto label = PVUI::newLabel({.x = x,
                                       .y = HEIGHT - HEADER_HEIGHT / 2,
                                       .anchorPoint = PVUI::POINT_LEFT_CENTER,
                                       .text = text,
                                       .style = {.size = 22, .color = PVUI::getColorType("text_title3")}});
    addChild(label);
    return label;
  };
  const SceneInfo* scene = Cache::mapCache().getCurSceneInfo();
  const auto name = addTitle(12, scene ? scene->getSceneName() : "");
  // The count starts 6 to the right of the name, so a name 100 wide puts it at 12 + 100 + 6 = 118.
  // Its left anchor lets it grow to the right when the number gets longer.
  count_ = addTitle(name->getPositionX() + name->getContentSize().width + 6, "");

  players_ = PVUI::newTileList<MiniPlayer>({.height = HEIGHT - HEADER_HEIGHT,
                                            .colCount = 1,
                                            .itemColGap = 4,
                                            .itemTemplate = [] { return pv::make<PresentPlayerRow>(); },
                                            .isForce = true,
                                            .onSelectedIndexChange =
                                                [this](const PVUI::TileSelection<MiniPlayer>& change) {
                                                  onRowTap(change.selected.pos, change.selected.node,
                                                           *change.selected.value);
                                                }});
  players_->setName("players");
  addChild(players_);
  // Needs count_ and players_, so it can run only after both have been made.
  chatPlayerUpdate();
  addMessageList(HEIGHT);
}

void CrossChatView::entered() {
  if (channelType_ == ChatType::EChatTypeCross)
    EventDispatcher::dispatchEvent(EventType::CHAT_GET_MAP_PLAYERINFO, {.num = 0});
  else
    EventDispatcher::dispatchEvent(EventType::ENTER_ACTIVITY_SCENE, {.isEnter = true});
  showGroupChannel(channelType_);
}

void CrossChatView::chatPlayerUpdate() {
  const ChatCache& cache = Cache::chatCache();
  // Every channel type other than the cross-server one reads the activity scene's players, just as
  // entered() treats it.
  const auto& players = channelType_ == ChatType::EChatTypeCross ? cache.getCrossServerPlayers()
                                                                 : cache.getActivityScenePlayers();
  count_->setText(formatText("(%d)", players.size()));
  setRows(*players_, players);
}
