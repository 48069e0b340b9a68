/*
 * Builds a column of buttons for dealing with a friend. The input says which choices are allowed,
 * while the table of choices sets their order and captions. A click runs the choice for the copied
 * player and then hides the tooltip. Some choices have an event of their own, the rest are passed
 * on with their type in one common event. Removing a friend first asks for confirmation, and only
 * a yes sends the event.
 */
#include "app/modules/ToolTip/Social/ToolTipFriend.h"

#include "app/common/langReader.h"
#include "app/gamebase/map/EntityUtil.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamebase/queries/MarryQueries.h"
#include "app/gamedefine/client/UIType.h"
#include "app/managers/AlertManager.h"
#include "app/managers/ToolTipManager.h"
#include "app/modules/Chat/ChatEvents.h"
#include "app/modules/FirendSystem/FirendSystemCache.h"
#include "app/modules/FirendSystem/FirendSystemEvents.h"
#include "app/modules/Player/MenuEvents.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/ToolTip/ToolTipEvents.h"

using namespace pv;
using EventDispatcher::dispatchEvent;
using Proto::Public::SPublicMiniPlayer;

namespace {

constexpr double WIDTH = 135, BUTTON_STEP = 53, BUTTON_HEIGHT = 48, EDGE = 4;

struct Choice {
  MenuTipType type;
  int textId;
};
// Buttons appear in this order, whatever the order in the input's set. A type without an entry
// here gets no button, even if the input names it.
constexpr Choice CHOICES[] = {{MenuTipType::CHECK_INFO, 113068},    {MenuTipType::PRIVATE_CHAT, 102041},
                              {MenuTipType::SEND_FLOWER, 106021},   {MenuTipType::GOTO_MANOR, 106100},
                              {MenuTipType::MAKE_TEAM, 118574},     {MenuTipType::APPLY_TEAM, 118576},
                              {MenuTipType::REMOVE_FRIEND, 106025}, {MenuTipType::MARRY_PROPOSE, 2080117}};

// The question needs the friend's name, so an id that the cache doesn't know ends here: the
// tooltip is hidden and nothing is asked or sent. The id is passed by value and so doesn't depend
// on the button that was clicked.
void askToRemove(std::int64_t playerId) {
  ToolTipManager::hide();
  const auto* known = Cache::firendSystemCache().getFriendInfoById(playerId);
  if (!known) return;
  // The answer comes later, so the function keeps a copy of the id and not the pointer into the
  // cache, whose entry may have gone by then.
  AlertManager::showDefault(
      {.title = langReader::getString(106052),                              // remove a friend
       .contentText = langReader::getString(106051, literal(known->name)),  // really remove %s?
       .onYes = toolTipRequests().owned(
           [actorId = known->actorId] { dispatchEvent(EventType::DELETE_FIREND, {actorId}); })});
}

void act(MenuTipType type, const SPublicMiniPlayer& player) {
  using enum MenuTipType;
  // Sending flowers, both team choices and the proposal have no case of their own and take the
  // default.
  switch (type) {
    case CHECK_INFO:
      return dispatchEvent(EventType::LOOK_INFO_OPEN_MODULE_EVENT,
                           {.entityId = player.entityId,
                            .actorId = MapDefines::EntityUtil::getActorId(player),
                            .level = player.level});
    case PRIVATE_CHAT:
      closeModule(ModuleType::FIREND);
      return dispatchEvent(EventType::OPEN_PRIVATE_CHATVIEW, {player});
    case GOTO_MANOR:
      return dispatchEvent(EventType::MANOR_OTHER_OPEN_MANOR_EVENT,
                           {MapDefines::EntityUtil::getActorId(player)});
    case REMOVE_FRIEND:
      return askToRemove(MapDefines::EntityUtil::getActorId(player));
    default:  // as in every other menu about a player
      return dispatchEvent(EventType::MANU_ITEM_TIP, {type, player});
  }
}

Node::Ptr newColumn(const FriendTip& input) {
  std::vector<Choice> choices;
  for (const Choice& choice : CHOICES) {
    // The caller needn't know about the marriage: a proposal in the input is dropped here when the
    // player is married.
    if (choice.type == MenuTipType::MARRY_PROPOSE && featureQueries<MarryQueries>().isMarry()) continue;
    if (input.buttons.contains(choice.type)) choices.push_back(choice);
  }

  // Three choices give 3 * 53 + 2 * 4 = 167. The buttons then start at 110, 57 and 4 from top to
  // bottom, which leaves 4 below the last one and gaps of 5 between them, as each is 48 high.
  const double height = BUTTON_STEP * static_cast<double>(choices.size()) + 2 * EDGE;
  const auto column = PVUI::newNode({.width = WIDTH, .height = height});
  column->setName("choices");
  double bottom = height - EDGE;
  for (const auto& [type, textId] : choices) {
    PVUI::StateStyle style{.skin = PVUI::uiSkin(UIType::WINDOW, "border_frame26", {10, 10, 10, 10})};
    if (type == MenuTipType::SEND_FLOWER) style.label.color = PVUI::getColorType("text_title1");
    bottom -= BUTTON_STEP;
    column->addChild(PVUI::newButton({.x = WIDTH / 2,
                                      .y = bottom + BUTTON_HEIGHT / 2,
                                      .width = WIDTH,
                                      .height = BUTTON_HEIGHT,
                                      .text = langReader::getString(textId),
                                      .zoomScale = 0.05,
                                      .style = {.normal = style, .selected = style},
                                      .onClick = [type, player = input.miniPlayer] {
                                        // The action comes before the hiding, since it still uses
                                        // the player that this button's function holds.
                                        act(type, player);
                                        ToolTipManager::hide();
                                      }}));
  }
  return column;
}

}  // namespace

void ToolTipFriend::fill(const FriendTip& input, ToolTipProvider& tip) {
  if (!input.buttons.empty()) tip.content.add([input] { return newColumn(input); });
}
