/*
 * Serves queued requests for pop-up panels, one group at a time. `push` appends a request, and
 * `showNode` builds the panel for the entry at the head. When that panel is cleaned up, its
 * handler calls `pop`, which drops the entry and schedules the next `showNode`. An entry stays in
 * `entries_` for as long as its panel is open, so the same key cannot be queued twice.
 */
#include "app/modules/MainUI/Components/NodeStack.h"

#include "app/gamebase/mvc/OnStage.h"
#include "app/modules/MainUI/Components/GetTip.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Touch.h"

using namespace pv;

static constexpr double PAUSE_SECONDS = 0.1;  // between two panels

void NodeStack::setUp() {
  setName("nodeStack");
  setPositionX(winSize().width - 260);
  OnStage::listen(*this, EventType::PUBLIC_SHOW_NODE_TIP,
                  [this](const EventType::PublicShowNodeTip& request) { push(request); });
  OnStage::listen(*this, EventType::PUBLIC_REMOVE_NODE_TIP,
                  [this](const EventType::PublicRemoveNodeTip& request) { remove(request.key); });
}

void NodeStack::push(const EventType::PublicShowNodeTip& request) {
  if (request.key.empty() || find(request.key) != entries_.end()) return;
  entries_.push_back({request});
  showNode();
}

void NodeStack::remove(const std::string& key) {
  const auto entry = find(key);
  if (entry == entries_.end()) return;
  // An open panel is only detached; its cleanup handler reaches `pop`, which erases the entry. A
  // waiting entry has no such handler.
  if (const Ptr panel = entry->panel)
    panel->removeFromParent();
  else
    entries_.erase(entry);
}

void NodeStack::pop(const std::string& key) {
  if (const auto closed = find(key); closed != entries_.end()) entries_.erase(closed);
  if (!isRunning()) return;  // the whole interface is closing
  for (auto next = head(); next != entries_.end(); next = head()) {
    const auto& request = next->request;
    // Waiting entries whose `recheck` now fails are dropped until one may stay. An open panel ends
    // the search too.
    if (next->panel || !request.recheck || request.recheck(request.creatorParams.itemData)) break;
    entries_.erase(next);
  }
  scheduleOnce(PAUSE_SECONDS, [this] { showNode(); });
}

void NodeStack::showNode() {
  const auto entry = head();
  if (entry == entries_.end()) return;
  const auto& request = entry->request;
  const Ptr served = group(request.id);
  if (!entry->panel || !served->isVisible()) TouchDispatch::noteChange(*served);
  // If group 1 interrupts group 2, the panel of group 2 is only hidden. Once group 1 is empty,
  // this line shows it again.
  for (const Ptr& each : getChildren()) each->setVisible(each == served);
  if (entry->panel) return;

  entry->panel =
      request.creator ? request.creator(request.creatorParams) : make<GetTip>(request.creatorParams);
  if (!entry->panel) return pop(std::string(request.key));
  entry->panel->on(Cleanup, [this, key = request.key] { pop(key); });
  served->addChild(entry->panel);
}

NodeStack::Entries::iterator NodeStack::find(const std::string& key) {
  return std::ranges::find(entries_, key, [](const Entry& entry) { return entry.request.key; });
}

NodeStack::Entries::iterator NodeStack::head() {
  // `min_element` returns the first of equal ids, which is the oldest, as `push` appends.
  return std::ranges::min_element(entries_, {}, [](const Entry& entry) { return entry.request.id; });
}

Node::Ptr NodeStack::group(int id) {
  if (Ptr known = getChildByTag(id)) return known;
  const auto added = make<Node>();
  addChild(added, id, id);
  return added;
}
