/*
 * Plays effect files under one plain node, and opens the menu about a player. An effect that
 * doesn't loop is watched for the length of its longest file, then taken off its parent. The menu
 * turns each item into a caption and a handler that dispatches the item as an event.
 */
#include "app/gamebase/pvui/public/GlobalUtilUI.h"

#include "app/common/Lang.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/pvui/custom/ContextMenu.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Player/MenuEvents.h"
#include "engine/layout/EffectNode.h"
#include "engine/scene/Ending.h"

namespace GlobalUtil {

pv::Node::Ptr playEffect(const EffectParams& params) {
  const auto node = pv::make<pv::Node>();
  node->setPosition(params.x, params.y);
  node->setCascadeOpacityEnabled(true);
  auto files = params.src;
  if (files.empty()) files.push_back(ResManager::getRes(ResType::PUBLIC, "effect_stars"));
  double seconds = 0;
  for (const std::string& file : files) {
    const auto effect = pv::make<pv::EffectNode>(file);
    effect->setMaxLoop(params.isLoop ? 0 : 1);
    effect->startEffect();
    node->addChild(effect);
    // All files start together, so the longest decides: 0.8 and 1.5 seconds give 1.5.
    seconds = std::max(seconds, effect->duration());
  }
  // Without a father, the caller has to add the returned node.
  if (params.father) params.father->addChild(node);
  if (params.isLoop) return node;
  // Captures a plain reference, as a shared pointer would make the callback an owner of the node.
  pv::Ending::watch(node, seconds, [&played = *node, end = params.endCallback](pv::Ending::Cause cause) {
    // The parent must be read before the removal, after which there is none.
    const bool wanted = cause == pv::Ending::TimeOver && played.getParent();
    played.removeFromParent();
    if (wanted) end();
  });
  return node;
}

static std::string captionOf(MenuTipType type) {
  // The keys of the captions, in the order of `MenuTipType`.
  static constexpr const char* KEYS[] = {"check_info",     "private_chat",  "send_email",  "send_flower",
                                         "make_team",      "apply_team",    "make_friend", "defriend",
                                         "guild_invite",   "remove_friend", "goto_manor",  "marry_propose",
                                         "invite_inherit", "accept_inherit"};
  // Checks the number of keys but not their order, which must follow the enum by hand.
  static_assert(std::size(KEYS) == static_cast<std::size_t>(MenuTipType::ACCEPT_INHERIT) + 1);
  return Lang::text("MenuTip", KEYS[static_cast<int>(type)]);
}

void showMenu(const std::vector<EventType::ManuItemTip>& items, const std::shared_ptr<pv::Node>& anchor) {
  PVUI::ContextMenu::Params menu{.referNode = anchor, .miniPlayer = true};
  for (const auto& item : items) {
    // Copies the item, since the choice is made after this function has returned.
    const auto choose = [item] { EventDispatcher::dispatchEvent(EventType::MANU_ITEM_TIP, item); };
    menu.items.push_back({.caption = captionOf(item.type), .onSelect = choose});
  }
  PVUI::ContextMenu::show(menu);
}

}  // namespace GlobalUtil
