/*
 * Shows one sprite at a time: pushData queues an item and starts an idle player, and a timer calls
 * playNext until the queue is empty.
 */
#include "app/modules/Map/Components/QueueInteractEffectPlayer.h"

#include "app/gamebase/pvui/basic/SpxSprite.h"

namespace MapDefines {

void QueueInteractEffectPlayer::pushData(Item item) {
  // The check precedes the push: with maxLength_ 2 a third item still gets in to wait, and a
  // fourth drops the oldest.
  if (maxLength_ > 0 && waiting_.size() > maxLength_) waiting_.pop_front();
  waiting_.push_back(std::move(item));
  if (!playing_) playNext();
}

void QueueInteractEffectPlayer::playNext() {
  pv::removeNode(playing_);
  if (waiting_.empty()) return;
  const Item item = std::move(waiting_.front());
  waiting_.pop_front();
  playing_ = PVUI::newSpxSprite(
      {.x = item.pos.x, .y = item.pos.y, .src = item.actionName, .action = item.actionIndex});
  addChild(playing_);
  timer_ = scheduleOnce(item.time, [this] { playNext(); });
}

void QueueInteractEffectPlayer::exited() {
  // A timer left running would call playNext after the node has left.
  timer_.stop();
  waiting_.clear();
  pv::removeNode(playing_);
}

}  // namespace MapDefines
