#include "app/modules/Loading/SceneUpdate.h"

#include "engine/core/MainQueue.h"

void SceneUpdate::run(std::function<void()> onUpdateEnd, bool) {
  pv::MainQueue::later(std::move(onUpdateEnd));
}
